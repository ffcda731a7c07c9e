#include "interfaces/ZELIJov_Wall.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/Measure.h"
#include "support/Path.h"
#include <BRepCheck_Analyzer.hxx>
#include <gtest/gtest.h>
#include <numbers>

// The sheet ends in a quarter of a tube, upright at its end. Only a strip that lengthens it is plane there.
TEST(WallOnExtrusion, StandsBehindTheEndOfACurvedSheet)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{0, 0}, {40, 0}}) + Arc({40, 20}, 20, 270, 360));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  const double curved = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).size.x;
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(extrusion, {60, 20, 30})}, {.clearanceType = 1, .clearance = 10});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  EXPECT_TRUE(BRepCheck_Analyzer(part.Folded()->GetShape()).IsValid());
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume - curved, 60 * (2 * (7 + 25) + 4 * std::numbers::pi), 0.01);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x - flat, 7 + 25 + 3.8 * std::numbers::pi / 2, 1e-4);
  Change(wall, EdgeWalls{});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("a clearance in one direction of more than 3 mm"), ZELUnicodeString::npos) << ErrorOf(wall);
}

// The roof that it makes over a channel ends on the rim of the other side.
TEST(WallOnExtrusion, WarnsWhenItLiesOnTheSheet)
{
  SheetPart part;
  const ZELIJov_Extrude_var channel = AddExtrusion(part, Polyline({{20, 30}, {0, 30}, {0, 0}, {60, 0}, {60, 34}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(channel);
  const ZELISpecObject_var roof = AddEdgeWalls(part, {PickEdge(channel, {60, 34, 30})}, {.length = 50, .material = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(roof);
  ASSERT_EQ(WarningsOf(roof).Size(), 1);
  EXPECT_TRUE(WarningsOf(roof)[1].starts_with("Folded, Extrusion.1 and Wall On Edge.1 lie on each other near (")) << WarningsOf(roof)[1];
}

// Its long sides consist of two lines each, one behind the other.
TEST(WallOnExtrusion, StandsBesideTwoLinesInARow)
{
  SheetPart part({.kFactor = 0.5});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Path().Line(30).Line(16));
  part.Update();
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(extrusion, {23, 0, 60})}, {.length = 20});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const double length = 60 + 15 - 3 + 4 * std::numbers::pi / 2;                // the wall stands outside the edge
  ExpectSolid(part.Flat(), {.volume = 2 * 46 * length, .size = {46, 2, length}});
}

// With four digits the arc is not quite level with the wall at its end. In the flat pattern both become one face.
TEST(WallOnExtrusion, GoesOnFromAnArcWithRoundedCoordinates)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Arc({0, 0}, 6, -90, -45) + Polyline({{4.2426, -4.2427}, {34.2426, 25.7573}}));
  const ZELIJov_Wall_var wall = part.AddWall(Rectangle(60, 20), {.origin = {0, -6, 0}, .horizontal = {0, 0, 1}, .vertical = {-1, 0, 0}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  wall->AddTangentTo(PickFace(extrusion, {0.2, -6, 30}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  EXPECT_TRUE(IsValid(part.Flat()->GetShape()));
}
