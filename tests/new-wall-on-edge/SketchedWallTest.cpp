/*
 * Checks walls whose outline is drawn as a sketch on the edge of a plate, by comparing volume,
 * extents and messages with values worked out by hand. A fixture builds the plate and the wall but
 * leaves the wall's first update to the test, which can change settings before it. After the
 * update the tests look at the folded body, the flat one or the texts reported for the wall. Two
 * tests assemble their part themselves, because another feature has to be there before the wall.
 */
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;
// Per mm of bend width, for a right angle. The folded section is the middle radius 4 times the
// angle pi / 2 times the thickness 2, so 4 pi. Flat, the length is taken at 0.4 of the thickness
// from the inner side, about 5.97 mm.
constexpr double kBendArea = 4 * kPi, kDeveloped = (3 + 0.4 * 2) * kPi / 2;    // radius 3, thickness 2

// A plate of 100 x 60 x 2, and a sketch that stands on its upper right edge.
struct PlateWithSketch
{
  // With the default plane, a sketch's first coordinate runs along the edge from y = 10 and its
  // second upwards from z = 2. A width of 40 thus covers y = 10 to 50 and leaves 10 mm of edge
  // free at both ends.
  PlateWithSketch(const Drawing& drawing, const SketchPlane& plane = {.origin = {100, 10, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}}) :
    plate(part.AddWall(Rectangle(100, 60)))
  {
    // A constructor cannot hold an ASSERT, which returns from its function, hence EXPECT here and
    // below.
    EXPECT_EQ(part.Update(), 0);
    sketch = part.AddSketch(drawing, plane);
    wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    wall->SetType(ZELIJovNewWallOnEdge::SketchBased);
    wall->SetEdge(PickEdge(plate, {100, 30, 2}));
    EXPECT_EQ(wall->SetWallProfile(sketch), S_OK);
  }

  // Has to stay before the plate: members are initialized in this order, and the plate's
  // initializer already uses the part.
  SheetPart part;
  const ZELISpecObject_var plate;
  ZELISpecObject_var sketch;
  ZELIJovNewWallOnEdge_var wall;
};

}

// 40 wide, with a hole, which may touch the bend; drawn closed, or open down to the edge.
TEST(SketchedWall, HasItsOutlineFoldedAndFlat)
{
  const Drawing open = Polyline({{0, 0}, {0, 30}, {40, 30}, {40, 0}});
  const Drawing closed = Rectangle(40, 30);
  // Holes are taken off as radius squared x pi x thickness: 25 x 2 = 50 pi and 4 x 2 = 8 pi. The
  // second hole reaches down to 5 - 2 = 3 in the sketch, exactly where the bend ends.
  for (const auto& [drawing, hole] : {std::pair{closed.WithHole({20, 20}, 5), 50 * kPi}, {closed.WithHole({20, 5}, 2), 8 * kPi}, {open, 0.}}) {
    PlateWithSketch made(drawing);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
    // The bend takes the last 3 mm of the plate over the wall's width, and the lowest 3 of the 30
    // mm drawn, which leaves 27. The sheet lies outside the sketch, so the part is 102 long.
    ExpectSolid(made.part.Folded(), {.volume = 2 * (6000 - 3 * 40) + 40 * (kBendArea + 2 * 27) - hole, .size = {102, 60, 32}});
    const double length = 97 + kDeveloped + 27;
    // Beside the wall the plate still ends at 100; only a strip 40 wide goes on to the full length
    // of about 129.97.
    ExpectSolid(made.part.Flat(), {.volume = 2 * (6000 + 40 * (length - 100)) - hole, .size = {length, 60, 2}});
  }
}

TEST(SketchedWall, WarnsOfAHoleInItsBend)
{
  // The hole spans 0.5 to 2.5 above the edge, within the 3 mm of the bend. The wall is still made,
  // with a warning.
  PlateWithSketch made(Rectangle(40, 30).WithHole({20, 1.5}, 1));
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
  EXPECT_EQ(WarningsOf(made.wall).Size(), 1);
}

// A T beside an earlier wall: what it has above its bend does not concern the plate.
TEST(SketchedWall, CanBeWiderAboveItsBend)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var beside = AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(beside);
  // The foot is 30 wide; from 20 up the T is 90 wide and reaches 20 mm past the plate's corner,
  // above the earlier wall.
  const Drawing drawing = Polygon({{10, 0}, {40, 0}, {40, 20}, {70, 20}, {70, 30}, {-20, 30}, {-20, 20}, {10, 20}});
  const ZELIJovNewWallOnEdge_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  wall->SetType(ZELIJovNewWallOnEdge::SketchBased);
  wall->SetEdge(PickEdge(beside, {100, 30, 2}));
  wall->SetWallProfile(part.AddSketch(drawing, {.origin = {100, 0, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  // Each bend takes 3 mm of the plate along its width. Of the earlier wall's 15 mm, 10 are left
  // above its bend; the foot keeps 20 - 3 = 17.
  const double ofPlate = 100 * 57 - 3 * 30, ofWalls = 100 * 10 + 30 * 17 + 90 * 10;
  ExpectSolid(part.Folded(), {.volume = 2 * (ofPlate + ofWalls) + 130 * kBendArea, .size = {102, 90, 32}});
}

// A bend as long as the plate would cut off the extrusion that goes on from it.
TEST(SketchedWall, StandsBesideASheetInThePlane)
{
  for (const ZELSmBendEnd::Type type : kLongEnds) {
    SCOPED_TRACE(type);
    SheetPart part;
    part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELIJov_Extrude_var tongue =
      AddExtrusion(part, Polyline({{0, 0}, {30, 0}}), {.origin = {0, 60, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(tongue);
    const ZELISpecObject_var edge = PickEdge(tongue, {80, 60, 2});
    const ZELIJovNewWallOnEdge_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    wall->SetType(ZELIJovNewWallOnEdge::SketchBased);
    wall->SetEdge(edge);
    // Runs from x = 65 to 100, so 5 mm stay free beside the tongue, which is 60 wide.
    wall->SetWallProfile(part.AddSketch(Rectangle(35, 30), {.origin = {65, 60, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}}));
    ZELListValZELISpecObject_var ends;
    wall->GetBendExtremities(ends);
    SetReliefs(ends, type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    // The same for every type of end: none may cut into the plate or the tongue.
    ExpectSolid(part.Folded(), {.volume = 2 * (6000 + 60 * 30 - 3 * 35) + 35 * (kBendArea + 2 * 27), .size = {100, 90, 32}});
  }
}

TEST(SketchedWall, FollowsItsSketchAndCarriesTheNextWall)
{
  PlateWithSketch made(Rectangle(40, 30));
  SheetPart& part = made.part;
  ASSERT_EQ(part.Update(), 0) << ErrorOf(made.wall);
  const ZELISpecObject_var next = AddEdgeWalls(part, {PickEdge(made.wall, {100, 30, 32})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(next);
  // A failed ASSERT leaves only this lambda, so the test goes on with its next step.
  const auto expect = [&](double height) {
    ASSERT_EQ(part.Update(), 0) << ErrorOf(made.wall) << ErrorOf(next);
    // The 4 mm are the plate's thickness below the sketch and the next wall's above it: 50 drawn
    // gives 54.
    EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, height + 4, 1e-4);         // the next wall stands outside its edge
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  };
  // First the same sketch gets another outline, then the wall gets another sketch. The next wall
  // has to find its edge again both times.
  Rectangle(45, 50).Redraw(made.sketch);
  expect(50);
  made.wall->SetWallProfile(part.AddSketch(Rectangle(45, 60), {.origin = {100, 10, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}}));
  expect(60);
}

// Drawn below the plate, away from its end, without a bend, and after it had another plane: then only the sketch counts.
TEST(SketchedWall, StandsAsItIsPlaced)
{
  {
    PlateWithSketch made(Rectangle(40, 30), {.origin = {100, 10, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, -1}});
    made.wall->SetPosition(-1);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
    // The bend now starts at the upper skin and takes 5 of the 30 mm drawn, its radius and the
    // thickness.
    ExpectSolid(made.part.Folded(), {.volume = 2 * (6000 - 3 * 40) + 40 * (kBendArea + 2 * (30 - 5)), .size = {102, 60, 30}});
  }
  for (const int lengthened : {0, 1}) {                    // the plate, along its whole edge or below the wall
    // The sketch stands 13 mm beyond the plate, which is lengthened to 113 - 3 = 110, where the
    // bend begins. As it is as wide as the plate, both ways of lengthening give the same volume.
    PlateWithSketch made(Rectangle(60, 30), {.origin = {113, 0, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
    made.wall->SetSupportExtrapolType(lengthened);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
    ExpectSolid(made.part.Folded(), {.volume = 60 * (2 * 110 + kBendArea + 2 * 27), .size = {115, 60, 32}});
  }
  {
    PlateWithSketch made(Rectangle(40, 30));
    made.wall->SetWithBend(0);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
    // Nothing is taken off for a bend: the plate keeps its 12000 and the wall its full 30 mm, as
    // separate solids.
    ExpectSolid(made.part.Folded(), {.volume = 12000 + 40 * 30 * 2, .size = {102, 60, 32}, .solids = 2});
  }
  {
    PlateWithSketch made(Rectangle(40, 30));
    made.wall->SetMaterialDir(-1);
    made.wall->SetPlaneSupport(PickFace(made.plate, {100, 30, 1}));
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
    // With the sheet on the inner side the length stays 100, and the bend takes 5 mm of the plate
    // instead of 3.
    ExpectSolid(made.part.Folded(), {.volume = 2 * (6000 - 5 * 40) + 40 * (kBendArea + 2 * 27), .size = {100, 60, 32}});
    made.wall->SetPlaneSupport({});
    made.wall->SetOrientationType(1);
    EXPECT_EQ(made.part.Update(), 0) << ErrorOf(made.wall);
  }
}

TEST(SketchedWall, SaysWhatIsWrong)
{
  const struct
  {
    Drawing drawing;
    const char* message;
    // A slope of 0.0003 moves the sketch only 0.012 mm away from the edge over its width of 40,
    // and is refused already.
    double slope = 0;                                      // of its plane beside the edge
  } cases[] = {
    {Polygon({{0, 0}, {40, 30}, {40, 0}, {0, 30}}), "crosses or touches itself"},
    {Rectangle(10, 30) + Polygon({{20, 0}, {40, 0}, {40, 30}, {20, 30}}), "several separate outlines"},
    {Polyline({{0, 0}, {0, 30}, {40, 30}, {40, 5}}), "open"},
    {Polygon({{0, 5}, {40, 5}, {40, 30}, {0, 30}}), "down to the edge"},
    {Rectangle(40, 30), "not parallel to its edge", 0.0003},
  };
  for (const auto& [drawing, message, slope] : cases) {
    PlateWithSketch made(drawing, {.origin = {100, 10, 2}, .horizontal = {slope, 1, 0}, .vertical = {0, 0, 1}});
    EXPECT_EQ(made.part.Update(), 1);
    EXPECT_NE(ErrorOf(made.wall).find(message), std::string::npos) << ErrorOf(made.wall);
    // A wall that fails leaves the plate as it was: 100 x 60 x 2.
    EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, 12000, 1e-6);
  }
}

// With the sheet inside, a wall that leans far outwards has its bend below the edge.
TEST(SketchedWall, SaysHowFarDownItHasToBeDrawn)
{
  const double lean = kPi / 6;
  // Going down 2 mm through the plate takes 2 / sin 30° = 4 mm along the leaning sketch, so an
  // outline that starts at -4 just reaches the lower skin.
  for (const auto& [start, failures] : {std::pair{0., 1}, {-4., 0}}) {         // 2 mm of sheet, at 30 degrees
    PlateWithSketch made(Polygon({{0, start}, {40, start}, {40, 30}, {0, 30}}),
                         {.origin = {100, 10, 2}, .horizontal = {0, 1, 0}, .vertical = {std::cos(lean), 0, std::sin(lean)}});
    made.wall->SetMaterialDir(-1);
    EXPECT_EQ(made.part.Update(), failures);
    // Covers both cases: the message has to be there when the update fails, and absent when it
    // succeeds.
    EXPECT_EQ(ErrorOf(made.wall).find("the outer skin of the part, 4 mm below the edge") != std::string::npos, failures == 1) << ErrorOf(made.wall);
  }
}
