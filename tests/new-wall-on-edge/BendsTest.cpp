/*
 * Builds a wall on the right edge of a 100 by 60 plate and asks it about its bend: the K factor,
 * the faces beside it, its ends, the unfolded length and a preview. The part is updated once to
 * have a plate to pick the edge from, and again with the wall. The expected sizes follow from
 * sheet 2, radius 3 and wall height 30.
 */
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"
#include "support/EdgeWalls.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

class BendsOfWalls : public testing::Test
{
protected:
  BendsOfWalls()
  {
    EXPECT_EQ(part.Update(), 0);
    wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ZELISpecObject_var wall;
};

}

TEST_F(BendsOfWalls, TellTheirKFactorAndTheFacesBeside)
{
  ZELISmManageKFactor_var(wall)->SetKFactor(0.3);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  const ZELISpecObject_var result = ZELMfResult::ResultOf(wall, ZELMfView::Folded);
  ZELListPtrZELCell before, behind;
  const ZELListPtrZELCell faces = CellsOf(part.Folded(), 2);
  int bends = 0;
  for (ZELCell* const face : faces) {
    if (!ZELSmRevolFace(ZELFace_var(face)).IsCylindrical()) continue;
    ++bends;
    double kFactor = 0;
    EXPECT_EQ(ZELISmFeatureReadValues_var(wall)->GetKFactor(kFactor, result, ZELFace_var(face)), S_OK);
    EXPECT_NEAR(kFactor, 0.3, 1e-12);
    EXPECT_EQ(ZELISmBendingFeature_var(wall)->RetrieveBendingCells(face, before, behind), S_OK);
    EXPECT_EQ(before.Size(), 2);
    EXPECT_EQ(behind.Size(), 2);
  }
  // One bend shows two cylindrical faces, its inner and its outer skin.
  EXPECT_EQ(bends, 2);
  ZELListValZELISpecObject_var ends;
  EXPECT_EQ(ZELISmBendingFeature_var(wall)->GetExtremities(ends), S_OK);
  EXPECT_EQ(ends.Size(), 2);
  // The plate is flat up to 100 - 3, the wall is straight for 30 - 5, and the neutral line between
  // them has the radius 3 + 0.3 * 2 = 3.6.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 97 + 25 + 3.6 * std::numbers::pi / 2, 1e-6);
}

TEST_F(BendsOfWalls, AreShownBeforeTheyAreBuilt)
{
  const int before = part.CountBodies();
  Change(wall, {.length = 40});
  {
    ZELBody_var preview;
    EXPECT_EQ(ZELISmPreview_var(wall)->ComputePreview("", preview), S_OK);
    // Height 40 less the outer radius 5 leaves 35, and the quarter ring of the bend has the area
    // (25 - 9) * pi / 4 = 4 * pi. The plate is not part of the preview.
    EXPECT_NEAR(ZELMeasure(preview).volume, 60 * (2 * 35 + 4 * std::numbers::pi), 0.01);
    preview->GetFactory()->Remove(preview);
  }
  EXPECT_EQ(part.CountBodies(), before);
  // Shorter than the 5 that the bend takes, so no body may come back.
  Change(wall, {.length = 3});
  ZELBody_var preview;
  EXPECT_LT(ZELISmPreview_var(wall)->ComputePreview("", preview), 0);
  EXPECT_FALSE(preview);
}
