/*
 * Builds single walls from sketches and checks their shape, position, faces, error texts and
 * warnings. Most tests follow one pattern: change the sketch or an option, update the part, then
 * measure the folded and flat bodies. Others take references to faces and edges and look them up
 * again after a change or in the other view. Failures are provoked by bad outlines, and the rest
 * of the part must remain intact beside them.
 */
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELVisibility.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

}

TEST(Wall, IsBuiltFoldedAndFlat)
{
  SheetPart part{{.thickness = 2}};
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60).WithHole({30, 30}, 10));
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  // The hole of radius 10 takes 100 pi from the area of 6000, which leaves about 11371.7 of volume
  // at a thickness of 2.
  const Solid plate{.volume = 2 * (100 * 60 - kPi * 100), .size = {100, 60, 2}};
  ExpectSolid(part.Folded(), plate);
  ExpectSolid(part.Flat(), plate);
}

TEST(Wall, FollowsItsOptionsAndThePart)
{
  SheetPart part{{.thickness = 2}};
  const ZELIJov_Wall_var wall = part.AddWall(Rectangle(100, 60));
  ZELISpecObject_var offset;
  wall->GetOffsetParm(offset);

  struct Case
  {
    const char* what;
    int side, position;
    double offset, thickness, low, high;
  };
  // The offset runs along the material side: 5 on side 1 gives 5 to 7, and on side -1 it gives -5
  // down to -7. In the middle, half the thickness lies on each side of the sketch.
  const Case cases[] = {{"as created", 1, 0, 0, 2, 0, 2},   {"other side", -1, 0, 0, 2, -2, 0}, {"in the middle", 1, 1, 0, 2, -1, 1},
                        {"moved", 1, 0, 5, 2, 5, 7},        {"moved, other side", -1, 0, 5, 2, -7, -5}, {"thicker", 1, 0, 0, 3, 0, 3}};
  // The cases share one wall, so each sets all four options and nothing remains from the case
  // before.
  for (const Case& option : cases) {
    SCOPED_TRACE(option.what);
    wall->SetMaterialDir(option.side);
    wall->SetPosition(option.position);
    // The table holds millimetres, and the parameter is set in metres.
    ZELIPwuParm_var(offset)->Valuate(option.offset / 1000);
    part.SetThickness(option.thickness);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
      ExpectSolid(body, {.volume = 6000 * option.thickness, .size = {100, 60, option.thickness}});
      ExpectHeights(body, option.low, option.high);
    }
  }
}

TEST(Wall, StandsBesideOtherWalls)
{
  SheetPart part{{.thickness = 2}};
  part.AddWall(Rectangle(100, 60));
  part.AddWall(Rectangle(100, 60), {.origin = {0, 0, 50}});
  EXPECT_EQ(part.Update(), 0);
  // The upper wall starts at 50 and is 2 thick, so the whole part is 52 high.
  for (const ZELBody_var& body : {part.Folded(), part.Flat()})
    ExpectSolid(body, {.volume = 24000, .size = {100, 60, 52}, .solids = 2});
}

TEST(Wall, KeepsItsFacesWhenItIsDrawnAnewAndMoved)
{
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const ZELISpecObject_var side = PickFace(wall, {100, 30, 1}), edge = PickEdge(wall, {50, 60, 2});
  // The references are placed under the wall before it changes. Afterwards they must lead to the
  // same side and edge of the new shape.
  ZELIDescendants_var(wall)->Append(side);
  ZELIDescendants_var(wall)->Append(edge);

  ZELISpecObject_var sketch, offset;
  ZELIJov_Wall_var(wall)->GetProfile(sketch);
  ZELIJov_Wall_var(wall)->GetOffsetParm(offset);
  Rectangle(120, 80).Redraw(sketch);
  ZELIPwuParm_var(offset)->Valuate(0.005);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const ZELISpecObject_var result = ZELMfResult::ResultOf(wall, ZELMfView::Folded);
  // The right side moves from x = 100 to 120 and the far edge from y = 60 to 80. The offset of 5
  // lifts the plate to 5 to 7, so the side spans both heights while the upper edge lies at 7.
  for (const auto& [reference, low, high] : {std::tuple(side, ZELMathPoint(120, 0, 5), ZELMathPoint(120, 80, 7)),
                                             {edge, ZELMathPoint(0, 80, 7), ZELMathPoint(120, 80, 7)}}) {
    // The cells are looked up in the result fetched after the update, not in the one from which
    // they were picked.
    const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(reference)->GetCells(result));
    ASSERT_EQ(cells->Size(), 1);
    ZELMathBox box;
    ZELMathPoint lowest, highest;
    (*cells)[1]->GetBoundingBox(box);
    box.GetLowHigh(lowest, highest);
    EXPECT_LT(lowest.DistanceTo(low), 1e-4);
    EXPECT_LT(highest.DistanceTo(high), 1e-4);
  }
}

TEST(Wall, EachSkinFaceHasItsFlatCounterpart)
{
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60).WithHole({30, 30}, 10));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const ZELISpecObject_var folded = ZELMfResult::ResultOf(wall, ZELMfView::Folded), flat = ZELMfResult::ResultOf(wall, ZELMfView::Flat);
  for (const ZELSmFaceType kind : {ZELSmFirstSkin, ZELSmSecondSkin}) {
    ZELListPtrZELFace faces;
    ZELSmExtractTools::GetFaces(folded, kind, faces);
    ASSERT_EQ(faces.Size(), 1);
    ZELFace_var facing;
    ASSERT_EQ(ZELSmExtractTools::GetLinkedFace(faces[1], facing), S_OK);
    // The linked face lies on the opposite skin of the same folded sheet.
    EXPECT_NE(SheetSkins::GetKind(facing), kind);

    ZELListPtrZELCell counterparts;
    // The label leads from the folded to the flat view and, unlike the link, must stay on the same
    // skin.
    ZELMfBRepServices::GetCellsOfSameLabel(faces[1], folded, flat, counterparts);
    ASSERT_EQ(counterparts.Size(), 1);
    EXPECT_EQ(SheetSkins::GetKind(counterparts[1]), kind);
  }
}

TEST(Wall, SaysWhatIsWrongWithItsProfile)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  struct Case
  {
    Drawing drawing;
    const char* reason;
  };
  // The circle of radius 5 around (20, 5) reaches down to y = 0 and so touches the outline, which
  // counts like a crossing. The last drawing has a gap of 10 between its two outlines.
  const Case cases[] = {
    {Polyline({{0, 0}, {40, 0}, {40, 12}, {0, 12}}), "The profile is open between (0, 12, 0) and (0, 0, 0)."},
    {Polygon({{0, 0}, {40, 40}, {40, 0}, {0, 40}}), "The profile crosses or touches itself"},
    {Rectangle(40, 40).WithHole({20, 5}, 5), "The profile crosses or touches itself"},
    {Drawing({}), "The profile is empty."},
    {Rectangle(10, 10) + Polygon({{20, 0}, {30, 0}, {30, 10}}), "The profile encloses several separate plates"},
  };
  for (const Case& bad : cases) {
    const ZELISpecObject_var wall = part.AddWall(bad.drawing);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find(bad.reason), ZELUnicodeString::npos) << ErrorOf(wall);
    ExpectSolid(part.Folded(), {.volume = 12000, .size = {100, 60, 2}});       // the part stands without it

    // A new profile must be enough to cure the wall. It lies at z = 20, clear of the plate.
    ZELIJov_Wall_var(wall)->SetProfile(part.AddSketch(Rectangle(10, 10), {.origin = {0, 0, 20}}));
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    // Removed so that the next case again finds the plate alone and a single error.
    LifeCycleObject_var(wall)->remove(0);
  }
  const ZELISpecObject_var wall = part.GetFactory()->CreateWall(part.GetPart(), 0);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("The wall has no profile"), ZELUnicodeString::npos) << ErrorOf(wall);
}

TEST(Wall, GivesItsSketchBackWhenItIsDeleted)
{
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(wall)->GetProfile(sketch);
  // The wall hides the sketch it uses; the mode must return to 1 once the wall is gone.
  EXPECT_EQ(ZELIGraphicProperties_var(sketch)->GetShowMode(), 0);
  LifeCycleObject_var(wall)->remove(0);
  EXPECT_TRUE(sketch->GetFather());                        // it is in the part
  EXPECT_EQ(ZELIGraphicProperties_var(sketch)->GetShowMode(), 1);
}

// Walls that meet at an angle may be drawn up to their common corner.
TEST(Wall, WarnsOfAParallelWallInItsPlace)
{
  // A warning needs parallel sheets that share space. At z = 1 the second wall fills 1 to 3 and
  // cuts into the first one's 0 to 2; at z = 2 it only rests on it. The upright one at x = 98
  // shares a strip with the plate but stands at an angle.
  const struct
  {
    const char* what;
    SketchPlane plane;
    int warnings;
  } cases[] = {
    {"half over it", {.origin = {50, 30, 0}}, 1},
    {"the same", {}, 1},
    {"half as high", {.origin = {0, 0, 1}}, 1},
    {"lies on it", {.origin = {0, 0, 2}}, 0},
    {"beside it", {.origin = {100, 0, 0}}, 0},
    {"up from its end", {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}}, 0},
  };
  for (const auto& [what, plane, warnings] : cases) {
    SCOPED_TRACE(what);
    // A new part for each case starts the wall names again, so the text expected below fits them
    // all.
    SheetPart part;
    part.AddWall(Rectangle(100, 60));
    const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60), plane);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_EQ(WarningsOf(wall).Size(), warnings);
    for (const ZELUnicodeString& warning : WarningsOf(wall))
      EXPECT_NE(warning.find("Wall.1 runs into the part beside it, Wall.2,"), ZELUnicodeString::npos) << warning;
  }
}
