/*
 * Checks which supports a bend accepts, using plain blocks that are given the links Support1 and
 * Support2. One helper sets both links and returns the reason of the refusal, or an empty text if
 * the tool agrees. The order in which the blocks are added matters, since it decides what lies
 * before and behind the bend.
 */
#include "MetalBlocks.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BooleanTool.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

TEST(Bend, ChecksItsSupports)
{
  MetalBlocks part, other;
  const auto first = part.AddBlock(Rectangle(100, 60), 2), second = part.AddBlock(Rectangle(10, 10), 5),
             deleted = part.AddBlock(Rectangle(1, 1), 1);
  const auto bend = part.AddBlock(Rectangle(5, 5), 5), behind = part.AddBlock(Rectangle(1, 1), 1),
             elsewhere = other.AddBlock(Rectangle(1, 1), 1);
  // Faces can be picked only from built blocks; the one of the doomed block is picked before that
  // block is deleted.
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var face = PickFace(first, {50, 0, 1}), lost = PickFace(deleted, {0, 0, 0.5});
  ZELSpecObject_var(deleted)->Delete();

  const ZELISpecAttrAccess_var attributes = bend;
  for (const char* const attribute : {"Support1", "Support2"}) attributes->AddAttribute(attribute, ZELAttrKind::Link);
  const ZELISmPrtBooleanOperator_var tool = bend;
  const auto check = [&] {
    // Keeps the errors of one check away from the next.
    const ZELErrorScope scope;
    const HRESULT status = tool->CheckTool();
    return SUCCEEDED(status) ? "" : Reason(status);
  };
  const auto checkWith = [&](const ZELISpecObject_var& one, const ZELISpecObject_var& two) {
    attributes->SetSpecObject(Key("Support1"), one);
    attributes->SetSpecObject(Key("Support2"), two);
    return check();
  };
  EXPECT_EQ(checkWith(face, {}), "");                          // a bend can wait for its second support
  EXPECT_EQ(checkWith({}, second), "1");
  EXPECT_EQ(checkWith(face, lost), "2");
  EXPECT_EQ(checkWith(first, elsewhere), "3");
  EXPECT_EQ(checkWith(first, second), "");
  // Puts the second support behind a block that itself follows the bend. The links are unchanged,
  // so this order alone makes the check fail.
  ZELMechanicalTool::Of(bend)->Insert(second, behind);
  EXPECT_EQ(check(), "4");

  EXPECT_TRUE(tool->IsAllowedSupport(face));
  // The bend itself, a later feature and a feature of another part are refused.
  for (const ZELISpecObject_var& support : {bend, behind, elsewhere}) EXPECT_FALSE(tool->IsAllowedSupport(support));
}
