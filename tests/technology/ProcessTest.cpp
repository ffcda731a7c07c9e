/*
 * Checks that a technological bend finds its cells again after a later feature. Its cell and
 * supports are set on a plate, it is cloned for a pad, and LocalUpdate carries them over to the
 * faces of the pad's state. The cases that must fail come last.
 */
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "support/BlockPart.h"
#include "technology/ZELStmTechnologicalProcess.h"
#include <gtest/gtest.h>

namespace {

ZELListPtrZELCell FaceAt(const ZELISpecObject_var& feature, const ZELMathPoint& point)
{
  // The list belongs to the caller, so it is deleted after the copy.
  const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(PickFace(feature, point))->GetCells());
  return *cells;
}

}

TEST(Process, FindsItsCellsBehindLaterFeatures)
{
  BlockPart part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 5);
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var pad = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 20, .width = 10, .height = 30});
  ASSERT_EQ(part.Update(), 0);

  const auto process = ZELMake<ZELStmTechnologicalBend>(plate);
  ZELListPtrZELCell cells, first, second;
  // No cell has been set yet.
  EXPECT_EQ(process->GetCells(ZELMfView::Folded, cells), E_FAIL);
  process->SetCell(ZELMfView::Folded, FaceAt(plate, {50, 30, 5}));
  process->SetSupports(ZELMfView::Folded, FaceAt(plate, {0, 30, 2}), FaceAt(plate, {100, 30, 2}));

  ZELStmTechnologicalBend* copy = nullptr;
  ASSERT_EQ(ZELStmTechnologicalBend::Clone(pad, process.Get(), copy), S_OK);
  // Takes over the raw pointer. The clone has the pad as its context but stays associated with the
  // plate.
  const auto clone = ZELHandle<ZELStmTechnologicalBend>::Adopt(copy);
  EXPECT_EQ(clone->GetContext(), pad);
  EXPECT_EQ(clone->GetAssociatedFeature(), plate);
  EXPECT_EQ(clone->LocalUpdate(pad, plate), S_OK);
  clone->GetCells(ZELMfView::Folded, cells);
  EXPECT_EQ(cells, FaceAt(pad, {10, 10, 5}));              // the same face, now with a pad on it
  clone->GetSupports(ZELMfView::Folded, first, second);
  EXPECT_EQ(first, FaceAt(pad, {0, 30, 2}));

  // This takes the supports away too, and LocalUpdate has nothing left to carry over.
  clone->RemoveAllCell(ZELMfView::Folded);
  EXPECT_EQ(clone->GetSupports(ZELMfView::Folded, first, second), E_FAIL);
  EXPECT_EQ(clone->LocalUpdate(pad, plate), E_FAIL);
  const auto freeForm = ZELMake<ZELStmTechnologicalFreeForm>(plate);
  // A process of another kind cannot be cloned as a bend.
  EXPECT_EQ(ZELStmTechnologicalBend::Clone(pad, freeForm.Get(), copy), E_FAIL);
}
