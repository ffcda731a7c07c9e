/*
 * Checks what a finished bend reports about itself: its axis, lines and faces in the folded and
 * the flat view, and its preview. The first two tests update the part before they ask, as the
 * results are read from the built bend. The last updates only the walls and asks for the preview
 * of a bend that was added afterwards. Expected places follow from the radius, the thickness of 2
 * mm and the factor 0.4.
 */
#include "Corner.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBendDraftingTools.h"
#include "interfaces/ZELIJovConicalBend.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/PartParameters.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

void ExpectPoint(const ZELMathPoint& point, const ZELMathPoint& expected)
{
  EXPECT_LT(point.DistanceTo(expected), 1e-6) << point.x << " " << point.y << " " << point.z;
}

// Where the axis lies in the flat pattern.
double FlatAxisOf(const ZELISpecObject_var& bend)
{
  ZELBody_var axis;
  EXPECT_EQ(ZELISHM_BendResults_var(bend)->GetBendAxis_FP(bend, Flat(bend)->GetFactory(), axis), S_OK);
  // A failed EXPECT does not end the function, so a missing axis has to be caught before its box
  // is read.
  if (!axis) return 0;
  ZELMathBox box;
  ZELMathPoint low, high;
  axis->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  // This is the axis's place only because the bends measured here run along y, where the box has
  // hardly any width in x.
  return low.x;
}

}

// A wall from 10 to 45, with a bend of 3 mm: its axis lies 5 mm inside the outer corner.
TEST(BendResults, GiveAxesLinesAndFacesInBothViews)
{
  Corner part({.start = 10, .end = 45});
  const ZELISpecObject_var feature = part.AddBend(part.base, part.wall);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  EXPECT_TRUE(IsACylindricalBend(feature));
  EXPECT_FALSE(IsAConicalBend(feature));

  const ZELIJovBendDraftingTools_var drafting = feature;
  ZELMathPoint start, end;
  ASSERT_EQ(drafting->GetBendAxisFD(feature, start, end), S_OK);
  // The ends may come in either order, so they are sorted along y before they are compared.
  if (start.y > end.y) std::swap(start, end);
  ExpectPoint(start, {95, 10, 5});
  ExpectPoint(end, {95, 45, 5});

  const ZELISHM_BendResults_var results = feature;
  const ZELGeoFactory_var factory = part.Folded()->GetFactory();
  ZELBody_var axis, line1, line2;
  ASSERT_EQ(results->GetBendAxis_FP(feature, factory, axis), S_OK);
  EXPECT_NEAR(Length(axis->GetShape()), 35, 1e-6);
  // The strip begins at 95 and is π/2 · (3 + 0.4 · 2) = 5.969026 wide, which puts its middle at
  // 97.984513.
  EXPECT_NEAR(FlatAxisOf(feature), 95 + 5.969026 / 2, 1e-5);                   // in the middle of the strip
  for (const auto lines : {&ZELISHM_BendResults::GetBTLs_FD, &ZELISHM_BendResults::GetBTLs_FP}) {
    ASSERT_EQ(((*results).*lines)(feature, factory, line1, line2), S_OK);
    for (const ZELBody_var& line : {line1, line2}) EXPECT_NEAR(Length(line->GetShape()), 35, 1e-6);
  }
  ZELMathPlane plane;
  EXPECT_EQ(results->GetBendMAPPlane(feature, factory, plane), S_OK);
  EXPECT_TRUE(plane.GetNormal().IsParallel({0, 0, 1}));

  // The first three lists are faces of the folded sheet, the last three their counterparts in the
  // flat one, in the same order. All six must lie on the same skin.
  std::array<ZELListPtrZELCell, 6> faces;
  ASSERT_EQ(drafting->GetFaces(faces[0], faces[1], faces[2], faces[3], faces[4], faces[5]), S_OK);
  for (const ZELListPtrZELCell& each : faces) {
    ASSERT_EQ(each.Size(), 1);
    EXPECT_EQ(SheetSkins::GetKind(each[1]), SheetSkins::GetKind(faces[0][1]));
  }
  const ZELISpecObject_var folded = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
  const ZELISpecObject_var flat = ZELMfResult::ResultOf(feature, ZELMfView::Flat);
  // Labels link the views: looking up a folded face's label in the flat result must give just the
  // list three places on.
  for (int place = 0; place < 3; ++place) {
    ZELListPtrZELCell counterparts;
    ZELMfBRepServices::GetCellsOfSameLabel(faces[place][1], folded, flat, counterparts);
    EXPECT_EQ(counterparts, faces[place + 3]);
  }

  ZELListPtrZELCell beside1, beside2;
  EXPECT_EQ(ZELISmBendingFeature_var(feature)->RetrieveBendingCells(nullptr, beside1, beside2), S_OK);
  EXPECT_EQ(beside1.Size(), 1);
  EXPECT_EQ(beside2.Size(), 1);
}

// A bend without radius has no face on the inner side of its folded sheet. Upwards that is the one skin, downwards the other.
TEST(BendResults, GiveTheAxisOfSharpBends)
{
  for (const double upwards : {1, -1}) {
    SheetPart part;
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(0);
    const ZELISpecObject_var base = part.AddWall(Rectangle(100, 60));
    // Upwards the wall starts at y = 60 and z = 0, downwards at y = 0 and z = 2. With the
    // horizontal reversed too, both cover the plate's whole edge and their planes face the same
    // way.
    const double start = 30 + 30 * upwards, outside = 1 - upwards;
    const ZELISpecObject_var bend = part.AddBend(
      base, part.AddWall(Rectangle(60, 40), {.origin = {100, start, outside}, .horizontal = {0, -upwards, 0}, .vertical = {0, 0, upwards}}));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    // Without a radius the strip begins one thickness inside the corner, at 98, and is π/2 · 0.8
    // wide. Half of that gives 98.628319.
    EXPECT_NEAR(FlatAxisOf(bend), 98 + 0.4 * 2 * 3.14159265358979 / 4, 1e-6);
    std::array<ZELListPtrZELCell, 6> faces;
    ASSERT_EQ(ZELIJovBendDraftingTools_var(bend)->GetFaces(faces[0], faces[1], faces[2], faces[3], faces[4], faces[5]), S_OK);
    for (const ZELListPtrZELCell& each : faces) {
      ASSERT_EQ(each.Size(), 1);
      EXPECT_EQ(SheetSkins::GetKind(each[1]), SheetSkins::GetKind(faces[0][1]));
    }
  }
}

// The wall stands inside the end of the base: the bend finds its sides as when it is built.
TEST(BendResults, PreviewTheSheetOfTheBend)
{
  Corner part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(60, 40), {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  // Only the walls are built here. The bend comes later and is not updated, so the preview has to
  // work from the walls alone.
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var bend = part.AddBend(part.base, wall);
  const int bodies = part.CountBodies();
  ZELBody_var preview;
  ASSERT_EQ(ZELISmPreview_var(bend)->ComputePreview(ZELMfView::Folded, preview), S_OK);
  // Two curved skins with radii 5 and 3 give 753.98 and the two quarter rings at the ends 25.13.
  // The 2 x 60 faces where the bend would join the walls are not part of the preview.
  EXPECT_NEAR(Area(preview->GetShape()), 60 * 3.14159265358979 / 2 * (5 + 3) + 2 * 3.14159265358979 / 4 * (25 - 9), 1e-6);
  // The preview itself is the one body that may be added: helper bodies must not stay behind.
  EXPECT_EQ(part.CountBodies(), bodies + 1);
}
