// What stands on a wall or beside another one stays in its place when these change, or says that it cannot.
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "support/EdgeWalls.h"
#include <functional>
#include <gtest/gtest.h>

namespace {

// Where the edge of a wall begins.
ZELMathPoint StartOf(const ZELIJovNewWallOnEdge_var& wall)
{
  ZELMathPoint start, end;
  EXPECT_EQ(wall->GetStartAndEndPoints(start, end), S_OK);
  return start;
}

}

// Each end moves by a few millimetres, and the other one is far away.
TEST(WallOnATray, StartsAtTheSameEndWhateverItsNeighboursDo)
{
  // Each case gets a tray of its own, since a change stays in the part.
  struct Case
  {
    const char* what;
    double gap;
    std::function<void(const ZELISpecObject_var& walls, const ZELISpecObject_var& front, const ZELISpecObject_var& plate)> change;
  };
  // Change receives a complete set of values, and those not named in the braces take their
  // defaults. That is why the length of 40 is repeated in each case: without it the walls would
  // change their height as well.
  const auto give = [](const EdgeWalls& values) { return [=](const auto& walls, auto&...) { Change(walls, values); }; };
  const Case cases[] = {
    {"no gap", 0.2, [](const auto& walls, auto&...) { SetGap(walls, 0); }},
    {"leaning out", 0.2, give({.length = 40, .angle = 100})},
    {"clearance filled", 0.2, give({.length = 40, .clearanceType = 2, .clearance = 1})},
    {"inside", 0, give({.length = 40, .material = -1})},
    {"without front", 0.2, [](const auto& walls, const auto& front, auto&) { ZELIJovNewWallOnEdge_var(walls)->RemoveEdge(front); }},
    {"downwards", 0, [](auto&, auto&, const auto& plate) { ZELIJov_Wall_var(plate)->SetMaterialDir(-1); }},
  };
  for (const Case& tray : cases) {
    SCOPED_TRACE(tray.what);
    SheetPart part({1, 1, 0.5});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 120));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var front = PickEdge(plate, {100, 0, 1});
    const ZELISpecObject_var walls =
      AddEdgeWalls(part, {front, PickEdge(plate, {200, 60, 1}), PickEdge(plate, {100, 120, 1}), PickEdge(plate, {0, 60, 1})}, {.length = 40});
    SetGap(walls, tray.gap);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    // The reference to the vertex is taken before the change and resolved again after it, so it
    // tests the naming of corners just as the lip tests that of edges.
    const ZELIMfBRep_var corner = PickVertex(walls, {201, 0, 40});
    // The two offsets differ on purpose: a lip that mistook one end for the other would leave its
    // 25 mm free on the wrong side.
    const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(walls, {201, 60, 40})}, {.length = 10, .position = -1, .offsets = {-25, 0}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
    const double start = StartOf(lip).y;

    tray.change(walls, front, plate);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(lip);
    // A tolerance of 10 allows for a wall that moves or loses its neighbour. Confused ends would
    // differ by about the whole depth of the tray, 120.
    EXPECT_NEAR(StartOf(lip).y, start, 10);
    // The list belongs to the caller. Exactly one cell may answer to the reference, and the size
    // is asserted before the first cell is used.
    const std::unique_ptr<ZELListPtrZELCell> found(corner->GetCells(ZELMfResult::ResultOf(walls, ZELMfView::Folded)));
    ASSERT_EQ(found->Size(), 1);
    ZELMathPoint point;
    (*found)[1]->GetPoint(point);
    EXPECT_NEAR(point.y, 0, 10);
  }
}

// Only the upper corners of the walls are cut off. Turned to the other side, their borders run the other way round.
TEST(WallOnATray, StartsAtTheSameEndOfALeaningWall)
{
  SheetPart part({1, 1, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 120));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls =
    AddEdgeWalls(part, {PickEdge(plate, {100, 0, 1}), PickEdge(plate, {200, 60, 1}), PickEdge(plate, {100, 120, 1})}, {.length = 40, .angle = 60});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(walls, {178, 60, 41})}, {.length = 10, .offsets = {-25, 0}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
  const double start = StartOf(lip).y;
  // Turning the plate's sheet over leaves the upper edge's ends where they are, so unlike above
  // nothing may move, and the tolerance can be tight.
  ZELIJov_Wall_var(plate)->SetMaterialDir(-1);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(lip);
  EXPECT_NEAR(StartOf(lip).y, start, 1e-6);
}

// It runs up to the next wall, level with its upper edge or a millimetre below.
TEST(WallOnATray, SaysThatALipPartsItsEdge)
{
  for (const double height : {40, 41}) {
    SheetPart part({2, 2, 0.5});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 100));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var right = AddEdgeWalls(part, {PickEdge(plate, {200, 50, 2})}, {.length = 40});
    ASSERT_EQ(part.Update(), 0);
    // The upper edge of the first wall is picked through the newest feature each time, because
    // that one holds the current shape.
    const ZELISpecObject_var back = AddEdgeWalls(part, {PickEdge(right, {100, 100, 2})}, {.length = height});
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(back, {200, 50, 40})}, {.length = 18, .offsets = {-20, -20}});
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var other = AddEdgeWalls(part, {PickEdge(lip, {100, 100, height})}, {.length = 18, .offsets = {-20, -20}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(other);
    // The lip loses the 20 mm that it left free at both ends and now reaches the next wall. Just
    // one feature may fail: the one whose edge is divided.
    Change(lip, {.length = 18});
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(other).find("Its edge 1 is in several pieces"), ZELUnicodeString::npos) << ErrorOf(other);
  }
}

// The first wall is on the middle of the edge, or begins at its corner.
TEST(WallBesideAnother, StaysOnItsPieceOfTheEdge)
{
  // On the edge of 200 this takes 20 to 120 and leaves the pieces 0 to 20 and 120 to 200. From the
  // corner it takes 0 to 120, to the corner 20 to 200.
  const EdgeWalls first{.length = 30, .material = -1, .offsets = {-20, -80}};
  EdgeWalls fromCorner = first, toCorner = first;
  fromCorner.offsets[0] = 0;
  toCorner.offsets[1] = 0;
  for (const EdgeWalls& begun : {first, fromCorner}) {
    SheetPart part({2, 2, 0.5});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 100));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var earlier = AddEdgeWalls(part, {PickEdge(plate, {100, 0, 2})}, begun);
    ASSERT_EQ(part.Update(), 0);
    // The pick at 160 chooses the piece from 120 on, which the check of the start confirms.
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(earlier, {160, 0, 2})}, {.length = 50});
    ASSERT_EQ(part.Update(), 0);
    const double start = StartOf(wall).x;
    EXPECT_GE(start, 120 - 1e-6);

    // In the second round this opens a new piece from 0 to 20. The wall must not jump to it,
    // though both pieces belong to the same edge of the plate.
    Change(earlier, first);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_NEAR(StartOf(wall).x, start, 1e-6);
    // Over to the other side and back again, so that the next step starts from the plate as it
    // was.
    for (const int side : {-1, 1}) {
      ZELIJov_Wall_var(plate)->SetMaterialDir(side);
      EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
      EXPECT_NEAR(StartOf(wall).x, start, 1e-6);
    }
    // Now the first wall covers 120 to 200 as well. The wall has to report the loss instead of
    // moving to the piece that is left at 0 to 20.
    Change(earlier, toCorner);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find("is no longer there"), ZELUnicodeString::npos) << ErrorOf(wall);
  }
}

TEST(WallBesideAnother, KeepsItsEndsBetweenTwo)
{
  SheetPart part({2, 2, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 100));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var left = AddEdgeWalls(part, {PickEdge(plate, {100, 0, 2})}, {.offsets = {-20, -150}});
  ASSERT_EQ(part.Update(), 0);
  // Offsets count from the ends of the chosen piece. The first wall takes 20 to 50, this one 160
  // to 180 of the piece from 50 to 200, and 50 to 160 stays free for the third.
  const ZELISpecObject_var right = AddEdgeWalls(part, {PickEdge(left, {150, 0, 2})}, {.offsets = {-110, -20}});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(right, {100, 0, 2})}, {.length = 50, .offsets = {-5, -25}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const double start = StartOf(wall).x;
  ZELIJov_Wall_var(plate)->SetMaterialDir(-1);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(StartOf(wall).x, start, 1e-6);
}
