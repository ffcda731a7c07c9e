/*
 * Builds sheet metal plates with walls folded up along their edges and checks the folded part
 * against its flat pattern. Each test draws a plate, updates the part, picks edges by a point on
 * them, adds walls and updates again. What is expected is worked out by hand from thickness, bend
 * radius, angle and K factor, mostly as volumes, sizes and areas, or as the text of errors and
 * warnings. The parts default to 2 mm thickness, 3 mm radius and a K factor of 0.4, and much of
 * the arithmetic rests on these.
 */
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/Measure.h"
#include <BRepCheck_Analyzer.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

// The upper edges of a plate of 2 mm, in the order of its corners.
ZELListValZELISpecObject_var PickAround(const ZELISpecObject_var& plate, const std::vector<Drawing::Point>& corners)
{
  // The height 2 below is that of the upper face, so this only suits plates 2 mm thick that stand
  // on z = 0.
  ZELListValZELISpecObject_var edges;
  for (std::size_t index = 0; index < corners.size(); ++index) {
    // The remainder closes the outline: the last corner is joined to the first, so there are as
    // many edges as corners.
    const Drawing::Point &start = corners[index], &end = corners[(index + 1) % corners.size()];
    // The middle of a side is far from both corners, so the point belongs to one edge only.
    edges.Append(PickEdge(plate, {(start.u + end.u) / 2, (start.v + end.v) / 2, 2}));
  }
  return edges;
}

// Anticlockwise from the origin. For 100 by 60 PickAround then picks at (50, 0), (100, 30), (50,
// 60) and (0, 30).
std::vector<Drawing::Point> Corners(double length, double width) { return {{0, 0}, {length, 0}, {length, width}, {0, width}}; }

std::vector<Drawing::Point> Hexagon(double side)
{
  // Distance from the centre to a side: 86.6 for a side of 100, so the hexagon measures 200 by
  // 173.2 and touches both axes.
  const double half = side * std::sqrt(3) / 2;
  return {{side / 2, 0}, {side * 3 / 2, 0}, {side * 2, half}, {side * 3 / 2, 2 * half}, {side / 2, 2 * half}, {0, half}};
}

}

// Plate between the bends, bends from corner to corner, walls up to their sides.
TEST(Tray, IsExactFoldedAndFlat)
{
  struct Case
  {
    const char* what;
    std::vector<Drawing::Point> plate;
    double gap;
    EdgeWalls walls;
    // Volumes. Their difference is the total width of the bends times 4 * pi / 2 * 0.1, which is
    // 0.6283 for each millimetre.
    double folded, flat;
    std::array<double, 2> size;
  };
  // A side of 100 grows to 155.938 when flat: at each end the bend begins 3 mm inside, is 3.8 * pi
  // / 2 = 5.969 long and is followed by 25 mm of straight wall. A clearance of 13 adds 26 to that.
  // For the rectangle the volumes differ by 185.983, which means 296 mm of bends, or 2 * (94 +
  // 54). The gap of 0.5 does not shorten them: the square has 376 mm, or 4 * 94.
  const Case cases[] = {
    {"rectangle", Corners(100, 60), 0, {}, 29871.646, 29685.663, {155.938, 115.938}},
    {"square with gap", Corners(100, 100), 0.5, {}, 42255.534, 42019.286, {155.938, 155.938}},
    {"hexagon", Hexagon(100), 0.5, {}, 85529.308, 85165.376, {248.155, 229.143}},
    {"lengthened", Corners(100, 100), 0.5, {.clearanceType = 1, .clearance = 13}, 59890.437, 59588.844, {181.938, 181.938}},
  };
  for (const Case& tray : cases) {
    SCOPED_TRACE(tray.what);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Polygon(tray.plate));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, tray.plate), tray.walls);
    SetGap(walls, tray.gap);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    const ZELBody_var folded = part.Folded(), flat = part.Flat();
    // Without both bodies the measurements below would go through null pointers, so the test ends
    // here.
    ASSERT_TRUE(folded && flat);
    // One domain means that no wall and no corner has come off the plate.
    EXPECT_EQ(folded->GetNumberOfDomains(), 1);
    EXPECT_EQ(flat->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(folded).volume, tray.folded, 0.01);
    EXPECT_NEAR(ZELMeasure(flat).volume, tray.flat, 0.01);
    EXPECT_NEAR(ZELMeasure(flat).size.x, tray.size[0], 0.001);
    EXPECT_NEAR(ZELMeasure(flat).size.y, tray.size[1], 0.001);
  }
}

// A bend is shorter flat than its middle is folded, in proportion to its width. So both volumes tell how wide all bends are together.
TEST(Tray, StandsOnOneFaceOfALengthenedPlate)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // The clearance moves the bends outwards by 8 mm, so that the plate has to grow to reach them.
  const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, Corners(100, 60)), {.clearanceType = 1, .clearance = 8});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
    ZELListPtrZELCell faces = CellsOf(body, 2);
    // Between the bends the plate is 100 + 2 * (8 - 3) = 110 long and 60 + 2 * (8 - 3) = 70 wide.
    // Exactly two faces of that size, the upper and the lower one, show that the added strips have
    // merged with the plate and left no seam.
    EXPECT_EQ(std::ranges::count_if(faces, [](ZELCell* face) { return std::abs(Area(face->GetShape()) - 110 * 70) < 0.001; }), 2);
  }
}

// An extrusion carries the plate on. One wall stands beside both.
TEST(Tray, LengthensTwoSheetsInOnePlane)
{
  // A K factor of 0.5 puts the neutral line in the middle of the sheet, so one volume serves for
  // both the folded and the flat part.
  SheetPart part({2, 3, 0.5});
  part.AddWall(Rectangle(60, 60));
  const ZELISpecObject_var sheet = AddExtrusion(part, Polyline({{0, 0}, {20, 0}}), {.origin = {60, 60, 2}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(sheet);
  // The first two edges lie in one line along y = 0, one on the plate and one on the extrusion.
  // The third is on the other side, where only the extrusion gets a wall.
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(sheet, {30, 0, 2}), PickEdge(sheet, {70, 0, 2}), PickEdge(sheet, {70, 60, 2})},
                                                {.clearanceType = 1, .clearance = 8});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  // A strip is what a wall adds beyond the old edge: 5 mm of plate, a bend of 4 * pi / 2 = 2 * pi,
  // and 25 mm of straight wall. It is 60 + 20 = 80 wide on one side and 20 on the other.
  const double strip = 30 + 2 * std::numbers::pi, volume = 2 * (80 * 60 + (80 + 20) * strip);
  ExpectSolid(part.Folded(), {.volume = volume, .size = {80, 80, 30}});
  ExpectSolid(part.Flat(), {.volume = volume, .size = {80, 60 + 2 * strip, 2}});
}

// Beside the plate they touch.
// What a corner leaves of the walls' borders gives narrow faces of their own.
TEST(Tray, HasANameForEachFace)
{
  // Walls leaning inwards over the plate, then walls leaning outwards on a lengthened plate. Their
  // corners are cut in different ways.
  for (const EdgeWalls& values : {EdgeWalls{.angle = 60}, {.angle = 120, .clearanceType = 1, .clearance = 10}}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, Corners(100, 60)), values);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    const ZELISpecObject_var result = ZELMfResult::ResultOf(walls, ZELMfView::Folded);
    for (ZELCell* const face : CellsOf(part.Folded(), 2)) {
      // There and back: the face is turned into a reference within the result of the walls, and
      // the reference is then resolved again in the same result.
      const ZELIMfBRep_var reference = ZELIFeaturize_var(ZELBRepDecode(face, result))->Featurize(MfPermanentBody);
      // Two faces sharing a name would give a longer list, and a name that is lost an empty one.
      // Either way the comparison fails.
      EXPECT_EQ(*std::unique_ptr<ZELListPtrZELCell>(reference->GetCells(result)), ZELListPtrZELCell{face});
    }
  }
}

TEST(Tray, CanLieFlat)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls =
    AddEdgeWalls(part, PickAround(plate, Corners(100, 60)), {.length = 25, .angle = 180, .withBend = false, .offsets = {4, 0}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
    EXPECT_TRUE(IsValid(body->GetShape()));
    // The plate has 100 * 60 * 2 = 12000. Each wall has a section of 25 * 2 = 50 and is 4 mm
    // longer than its edge, at one end only, so that neighbours do not overlap in the corner. The
    // size grows by 25 on each side, and the height stays at 2 because there is no bend.
    ExpectSolid(body, {.volume = 12000 + 50 * (2 * 104 + 2 * 64), .size = {150, 110, 2}});
  }
}

TEST(Tray, HasBendsFromCornerToCorner)
{
  // These must agree with the defaults of SheetPart, as the part below is made without any values.
  const double thickness = 2, radius = 3, kFactor = 0.4;
  for (const int sides : {3, 4, 6})
    for (const double angle : {70., 90., 120., 150.})
      for (const int position : {1, -1})
        for (const int material : {1, -1}) {
          SCOPED_TRACE(testing::Message() << sides << " sides, angle " << angle << ", position " << position << ", side " << material);
          // Half the angle that a side covers from the centre, and the distance from the centre to
          // a side. The sides are 100 long; for a square the distance is 50.
          const double turn = std::numbers::pi / sides, inner = 50 / std::tan(turn);
          std::vector<Drawing::Point> corners;
          for (int index = 0; index < sides; ++index)
            corners.push_back({50 / std::sin(turn) * std::cos(2 * turn * index), 50 / std::sin(turn) * std::sin(2 * turn * index)});
          SheetPart part;
          const ZELISpecObject_var plate = part.AddWall(Polygon(corners));
          ASSERT_EQ(part.Update(), 0);
          ZELListValZELISpecObject_var edges = PickAround(plate, corners);
          // The list counts from 1, so index 3 exists even for a triangle. The edges then no
          // longer come in their order around the plate, and the result must not depend on that.
          if (position == 1) std::swap(edges[1], edges[3]);
          const EdgeWalls values{.length = 20, .angle = angle, .cotation = 2, .position = position, .material = material};
          const ZELISpecObject_var walls = AddEdgeWalls(part, edges, values);
          EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);

          // The angle is the opening between plate and wall, so the sheet turns by the rest of 180
          // degrees: 70 open means a bend of 110.
          const double open = angle * std::numbers::pi / 180, bend = std::numbers::pi - open;
          // Where the outer faces of plate and wall would meet if there were no bend, measured
          // outwards from the picked edge. At 90 degrees the cosine vanishes, leaving 2 or 0
          // depending on the side of the material.
          const double corner = ((material == 1 ? 1 : 0) + (position == 1 ? std::cos(open) : 0)) * thickness / std::sin(open);
          // From that corner the bend reaches back by the tangent length of its outer radius. At
          // 90 degrees with the material outside this gives 2 - 5 * 1 = -3, so the bend begins 3
          // mm inside the edge.
          const double start = corner - (radius + thickness) * std::tan(bend / 2);
          // The bends run from corner to corner, so together they are as long as the outline of a
          // smaller polygon. For the square with a start of -3 that is 2 * 47 * 1 * 4 = 376.
          const double width = 2 * (inner + start) * std::tan(turn) * sides;
          const ZELBody_var folded = part.Folded(), flat = part.Flat();
          ASSERT_TRUE(folded && flat);
          EXPECT_TRUE(BRepCheck_Analyzer(folded->GetShape()).IsValid());
          EXPECT_TRUE(BRepCheck_Analyzer(flat->GetShape()).IsValid());
          EXPECT_EQ(folded->GetNumberOfDomains(), 1);
          EXPECT_EQ(flat->GetNumberOfDomains(), 1);
          // The middle of the bent sheet has the radius 3 + 0.5 * 2, the flat length is taken at 3
          // + 0.4 * 2. Times the thickness, this difference gives the volume that is lost in
          // flattening.
          EXPECT_NEAR(ZELMeasure(folded).volume - ZELMeasure(flat).volume, width * thickness * thickness * bend * (0.5 - kFactor), 0.02);
        }
}

TEST(Tray, IsPartedInInnerCornersAndStandsBesideNotches)
{
  // An L of 100 x 100 with a notch of 50 x 50; a plate whose corners are cut out exactly to the bends.
  const std::vector<Drawing::Point> angled{{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}};
  const std::vector<Drawing::Point> notched{{3, 0}, {97, 0}, {97, 3}, {100, 3}, {100, 57}, {97, 57}, {97, 60},
                                            {3, 60}, {3, 57}, {0, 57}, {0, 3}, {3, 3}};
  for (const double gap : {0., 0.5}) {
    SCOPED_TRACE(gap);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Polygon(angled));
    ASSERT_EQ(part.Update(), 0);
    // The first two edges meet in the outer corner at (100, 50), the last two in the inner one at
    // (50, 50), so one feature has both kinds.
    const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 25, 2}), PickEdge(plate, {75, 50, 2}), PickEdge(plate, {50, 75, 2})});
    SetGap(walls, gap);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    ASSERT_TRUE(part.Folded() && part.Flat());
    EXPECT_TRUE(BRepCheck_Analyzer(part.Folded()->GetShape()).IsValid());
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  }
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon(notched));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls =
    AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2}), PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2}), PickEdge(plate, {0, 30, 2})});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
  // The edges between the notches are 94 and 54 long, and each bend takes the whole of its edge.
  // The 4 is the thickness squared, the 0.1 is 0.5 less the K factor of 0.4.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume - ZELMeasure(part.Flat()).volume, 2 * (94 + 54) * 4 * std::numbers::pi / 2 * 0.1, 0.01);
}

// Beside an inner corner the plate is longer than before, as far as there is a wall. The next wall has no foot there.
TEST(Tray, LengthensThePlateInAnInnerCorner)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 30}, {50, 30}, {50, 60}, {0, 60}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {75, 30, 2}), PickEdge(plate, {50, 45, 2})});
  // One end of both walls is moved back by 0, 3 and 7 mm, the last as far as the plate is
  // lengthened. The same feature is rebuilt each time.
  for (const double offset : {0, -3, -7}) {
    Change(walls, {.clearanceType = 1, .clearance = 7, .offsets = {offset, -15}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    EXPECT_TRUE(IsValid(part.Folded()->GetShape()));
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  }
}

// Each bend ends where an earlier one begins.
TEST(Tray, CanBeMadeOfOneFeatureForEachEdge)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon(Corners(100, 60)));
  ASSERT_EQ(part.Update(), 0);
  for (const ZELMathPoint& edge : {ZELMathPoint{50, 0, 2}, {100, 30, 2}, {50, 60, 2}, {0, 30, 2}}) {
    // Picked on the plate, not on the wall before it, so an edge must still be found after its
    // neighbours have been bent.
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, edge)});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
      EXPECT_TRUE(BRepCheck_Analyzer(body->GetShape()).IsValid());
      EXPECT_EQ(body->GetNumberOfDomains(), 1);
    }
  }
  // The first bend has the full 100. The second loses 3 to the first, the third 3 to the second,
  // and the fourth 3 at both ends. These four meetings each cost a gap as well.
  const double bends = 100 + 57 + 97 + 54 - 4 * kBendGap;
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume - ZELMeasure(part.Flat()).volume, bends * 4 * std::numbers::pi / 2 * 0.1, 0.01);
}

TEST(Tray, SaysWhatCannotBeCutOrFolded)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {75, 50, 2}), PickEdge(plate, {50, 75, 2})});
  // Walls that would overlap give a warning, but they do not make the update fail.
  EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
  const ZELListValZELUnicodeString warnings = WarningsOf(walls);
  ASSERT_EQ(warnings.Size(), 1);
  EXPECT_NE(warnings[1].find("edges 1 and 2 cover each other"), ZELUnicodeString::npos) << warnings[1];
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(walls)->GetBendExtremities(ends);
  // This kind of bend end cannot be made in an inner corner, so the update has to fail, and the
  // message has to name the kinds that can be chosen instead.
  for (const ZELISpecObject_var& end : ends) ZELISmBendExtremityManageParam_var(end)->SetType(5);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(walls).find("minimum ends, square reliefs or round reliefs"), ZELUnicodeString::npos) << ErrorOf(walls);
}

// The foot of the wider wall would touch the earlier bend.
TEST(Tray, KeepsClearOfEarlierBends)
{
  SheetPart part({1.5, 1, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(120, 80));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {60, 0, 0})}, {.length = 17, .angle = 120, .material = -1});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(first);
  const EdgeWalls wider{.length = 25, .cotation = 2, .material = -1, .offsets = {1.7, 2.4}};
  // Picked on the first wall's result, where the plate's edge has already been shortened by that
  // bend.
  const ZELISpecObject_var second = AddEdgeWalls(part, {PickEdge(first, {120, 40, 1.5})}, wider);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(second);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 0.01);         // with this K factor both are equal
}

// Each wall leans outwards, and its foot would touch the plate, which gets narrower behind the bend.
TEST(Tray, ConsistsOfSingleWallsAroundATriangle)
{
  for (const auto& [radius, angle] : {std::pair(0.1, 105.), {0.5, 120.}, {1., 135.}}) {
    SCOPED_TRACE(angle);
    SheetPart part({2, radius, 0.5});
    ZELISpecObject_var last = part.AddWall(Polygon({{0, 0}, {100, 0}, {50, 86}}));
    ASSERT_EQ(part.Update(), 0);
    for (const ZELMathPoint& edge : {ZELMathPoint(50, 0, 2), {25, 43, 2}, {75, 43, 2}}) {
      // Each wall is picked on the one before, so the chain of features grows and a later wall has
      // to cope with the earlier bends.
      last = AddEdgeWalls(part, {PickEdge(last, edge)}, {.length = 15, .angle = angle});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(last);
      EXPECT_EQ(WarningsOf(last).Size(), 0);
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 0.01);     // with this K factor both are equal
    }
  }
}

// Where each bend leaves the plate's border, its arc misses the upper corner by half a micrometre.
TEST(Tray, IsValidWhereBendsNearlyTouchItsCorners)
{
  SheetPart part({2, 5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(160, 110));
  ASSERT_EQ(part.Update(), 0);
  for (const ZELMathPoint& edge : {ZELMathPoint(80, 0, 2), {160, 55, 2}}) {
    AddEdgeWalls(part, {PickEdge(plate, edge)}, {.length = 20, .angle = 135, .cotation = 2, .material = -1, .offsets = {-6, -6}});
    ASSERT_EQ(part.Update(), 0);
    // Checked after the first wall and again after the second, so a bad solid shows at the step
    // that made it.
    EXPECT_TRUE(IsValid(part.Folded()->GetShape()));
  }
}

// The new bend begins behind that of the flange beside it.
TEST(Tray, LeavesAFlangeBesideALongBend)
{
  SheetPart part({3, 1, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(77, 60.5));
  ASSERT_EQ(part.Update(), 0);
  // The limits leave 20 mm of the edge free at one end and 18.5 at the other, so the flange itself
  // is 60.5 - 38.5 = 22 mm wide.
  const Flange outwards{.height = 37.5, .angle = 150, .withBend = true, .limits = {20, 18.5}};
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {77, 30.25, 0}), outwards);
  ASSERT_EQ(part.Update(), 0);
  // The free piece runs from 0 to 18.5, with its middle at 9.25. An opening of 30 degrees turns
  // the sheet by 150, and such a bend reaches far into the plate.
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(flange, {77, 9.25, 0})}, {.length = 38, .angle = 30, .cotation = 3, .material = -1});
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
  // The ends are fetched once and then changed in place, so each kind of relief is a rebuild of
  // the same wall.
  for (const ZELSmBendEnd::Type type : kLongEnds) {
    SetReliefs(ends, type);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 0.01);       // with this K factor both are equal
  }
}

// The reliefs of both sides meet in the middle of the narrow plate, or run past each other. Lips that lie against the walls may hold its ends,
// but in the flat pattern nothing does.
TEST(Tray, WarnsOfEndsThatItsReliefsCutOff)
{
  struct Case
  {
    double width;
    bool hasHole, hasLips;                                 // the hole reaches into a bend, which is told too
    const char* warning;
  };
  // The names carry the number of the feature in the part. The third wall feature only exists
  // where lips are made first, which is why they have to be added before the walls with the
  // reliefs.
  const char* const cutOff = "Wall On Edge.1 cuts off a piece of Wall.1, near (";
  const char* const flatCutOff = "In the flat pattern Wall On Edge.3 cuts off a piece of Wall On Edge.1, near (";
  for (const auto& [width, hasHole, hasLips, warning] :
       {Case{10, false, false, cutOff}, {9, false, false, cutOff}, {9, true, false, cutOff}, {10, false, true, flatCutOff}}) {
    SheetPart part({2, 1});
    // The bend begins 2 - (1 + 2) = -1, thus 1 mm inside the edge. The hole reaches from 0.4 to
    // 2.0 and so crosses that line.
    const ZELISpecObject_var plate = part.AddWall(hasHole ? Rectangle(60, width).WithHole({30, 1.2}, 0.8) : Rectangle(60, width));
    ASSERT_EQ(part.Update(), 0);
    if (hasLips) {
      // Walls on the two short ends, then lips on top of these. Folded, the lips rest against the
      // long walls added below.
      const ZELISpecObject_var ends = AddEdgeWalls(part, {PickEdge(plate, {0, 5, 2}), PickEdge(plate, {60, 5, 2})}, {.length = 20});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(ends);
      AddEdgeWalls(part, {PickEdge(ends, {0, 5, 20}), PickEdge(ends, {60, 5, 20})}, {.length = 15});
      ASSERT_EQ(part.Update(), 0);
    }
    const ZELIJovNewWallOnEdge_var walls =
      AddEdgeWalls(part, {PickEdge(plate, {30, 0, 2}), PickEdge(plate, {30, width, 2})}, {.length = 22, .offsets = {-10, -10}});
    ZELListValZELISpecObject_var reliefs;
    walls->GetBendExtremities(reliefs);
    SetReliefs(reliefs, ZELSmBendEnd::SquareRelief);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    // Must stop the test if it fails, since the first warning is read next. The hole's warning
    // comes after the one about the piece cut off.
    ASSERT_EQ(WarningsOf(walls).Size(), hasHole ? 2 : 1);
    EXPECT_TRUE(WarningsOf(walls)[1].starts_with(warning)) << WarningsOf(walls)[1];
  }
}

// One after the other, on the plate. They meet beside small corners as they do at sharp ones: the later wall begins behind the earlier bend.
TEST(Tray, KeepsSingleWallsApartAtSmallCorners)
{
  // The outer bend radius is 2 + 2 = 4. With the material inside and an angle of 90 degrees, it is
  // also how far inside the edge each bend begins.
  const double cut = 1, outerBend = 4;
  SheetPart part({2, 2, 0.5});
  ZELISpecObject_var last = part.AddWall(
    Polygon({{cut, 0}, {100 - cut, 0}, {100, cut}, {100, 60 - cut}, {100 - cut, 60}, {cut, 60}, {0, 60 - cut}, {0, cut}}));
  ASSERT_EQ(part.Update(), 0);
  for (const ZELMathPoint& edge : {ZELMathPoint(50, 0, 2), {100, 30, 2}, {50, 60, 2}, {0, 30, 2}}) {
    last = AddEdgeWalls(part, {PickEdge(last, edge)}, {.length = 20, .material = -1});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(last);
    EXPECT_EQ(WarningsOf(last).Size(), 0);
  }
  // In the order of building: 98 between the small corners, then 60 - 1 - 4 = 55, 100 - 1 - 4 =
  // 95, and 60 - 8 = 52 between two earlier bends. The four places where a later bend meets an
  // earlier one cost a gap each.
  const double widths = (100 - 2 * cut) + (60 - cut - outerBend) + (100 - cut - outerBend) + (60 - 2 * outerBend) - 4 * kBendGap;
  // The plate between the bends is 92 by 52. Each wall has 20 - 4 = 16 straight, and its bend is a
  // quarter circle with the middle radius 2 + 0.5 * 2 = 3.
  const double volume = 2 * ((100 - 2 * outerBend) * (60 - 2 * outerBend) + widths * (20 - outerBend + 3 * std::numbers::pi / 2));
  EXPECT_NEAR(Volume(part.Folded()->GetShape()), volume, 0.01);
  EXPECT_NEAR(Volume(part.Flat()->GetShape()), volume, 0.01);
}

// Walls of different features are not parted.
TEST(Tray, WarnsOfWallsThatRunIntoEachOther)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  const ZELISpecObject_var second = AddEdgeWalls(part, {PickEdge(plate, {50, 60, 2})});
  // Sets both walls alike, rebuilds, and joins the warnings of the second. That one is built later
  // and is the one expected to tell of the clash. Without warnings the text is empty.
  const auto warningOf = [&](const EdgeWalls& both) {
    Change(first, both);
    Change(second, both);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(first) << ErrorOf(second);
    ZELUnicodeString all;
    for (const ZELUnicodeString& warning : WarningsOf(second)) all += warning;
    return all;
  };
  EXPECT_EQ(warningOf({.offsets = {-5, -5}}), "");
  // Walls that lean inwards meet above the corner; upright ones do so when they are lengthened
  // past it.
  for (const EdgeWalls& walls : {EdgeWalls{.angle = 60}, {.material = -1, .offsets = {5, 5}}})
    EXPECT_NE(warningOf(walls).find("runs into the part beside it"), ZELUnicodeString::npos);
  const ZELUnicodeString longer = warningOf({.angle = 120, .offsets = {8, 8}});
  EXPECT_NE(longer.find("Wall On Edge.1 and Wall On Edge.2 cover each other:"), ZELUnicodeString::npos) << longer;
  // The same values as at the start, now after three clashes: earlier warnings must be gone.
  EXPECT_EQ(warningOf({.offsets = {-5, -5}}), "");
}

// Three walls side by side along a front whose middle is set back: folded they stand 5 mm apart, flat they lie against each other.
TEST(Tray, WarnsOfWallsThatNeedACutBetweenThem)
{
  SheetPart part;
  // The front lies at y = 0, in the middle third at y = 5. The three edges share their ends in x,
  // at 50 and 100, so the unfolded walls have no space between their sides.
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {50, 0}, {50, 5}, {100, 5}, {100, 0}, {150, 0}, {150, 100}, {0, 100}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {25, 0, 2}), PickEdge(plate, {75, 5, 2}), PickEdge(plate, {125, 0, 2})});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  const ZELListValZELUnicodeString warnings = WarningsOf(walls);
  for (const char* const pair : {"1 and 2", "2 and 3"}) {
    const ZELUnicodeString text = "In the flat pattern the walls on its edges " + ZELUnicodeString(pair) + " touch each other near (";
    // Exactly once for each pair: a warning repeated for the same two walls would fail as well.
    EXPECT_EQ(std::ranges::count_if(warnings, [&](const ZELUnicodeString& warning) { return warning.starts_with(text); }), 1) << pair;
  }
}

// Also by a wall on one edge that follows a profile, and only as long as it does.
TEST(Tray, ForgetsWarningsThatNoLongerHold)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 50, .angle = 45});
  const ZELIJovNewWallOnEdge_var swept = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  const ZELISpecObject_var profile = part.AddSketch(Polyline({{0, 0}, {90, 60}}), {.origin = {0, 0, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
  swept->SetType(ZELIJovNewWallOnEdge::Profile);
  swept->SetEdge(PickEdge(plate, {0, 30, 2}));
  swept->SetWallProfile(profile);
  struct Case
  {
    double reach;
    int edges, count;                                      // with the same edge twice it cannot be built
  };
  // The rounds build on each other, as one feature is changed again and again. The doubled edge
  // stays in it, so that round has to be the last.
  for (const auto& [reach, edges, count] : {Case{90, 1, 1}, {80, 1, 1}, {20, 1, 0}, {90, 1, 1}, {90, 2, 0}}) {
    Polyline({{0, 0}, {reach, 60}}).Redraw(profile);
    // A second call adds to the edges instead of replacing the first.
    if (edges == 2) swept->SetEdge(PickEdge(plate, {0, 30, 2}));
    // With one edge the update succeeds and gives 0, with the doubled one it fails and gives 1.
    EXPECT_EQ(part.Update(), edges - 1) << ErrorOf(swept);
    // In the last round the warning of the round before must not survive, although this time the
    // wall could not be built.
    EXPECT_EQ(WarningsOf(swept).Size(), count);
  }
}

// On two neighbouring edges: where a bend begins behind the middle of the plate, and where walls are set back and their bends are not.
TEST(Tray, EndsItsBendsWhereTheyMeet)
{
  struct Case
  {
    double length, width, radius, setBack;
    int end;
  };
  // In the first case the bend along the length begins at 19 - 10 = 9, which is less than half of
  // 19. In the second the walls lose 5 mm at each end, while their bends still have to reach the
  // point where they meet.
  for (const auto& [length, width, radius, setBack, end] : {Case{80, 19, 10, 0, 1}, {100, 60, 3, 5, 6}}) {
    SheetPart part({.bendRadius = radius});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(length, width));
    ASSERT_EQ(part.Update(), 0);
    const EdgeWalls walls{.length = 15, .cotation = 2, .offsets = {-setBack, -setBack}};         // above their bends
    const ZELISpecObject_var both = AddEdgeWalls(part, {PickEdge(plate, {length, width / 2, 2}), PickEdge(plate, {length / 2, width, 2})}, walls);
    ZELListValZELISpecObject_var ends;
    ZELIJovNewWallOnEdge_var(both)->GetBendExtremities(ends);
    for (const ZELISpecObject_var& chosen : ends) ZELISmBendExtremityManageParam_var(chosen)->SetType(end);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(both);
    const double x = length - radius, y = width - radius;  // there the bends begin
    // The plate up to the bends and two straight walls 15 high, times the thickness. There are
    // four wall ends to set back. The first case gives 2 * (70 * 9 + 15 * 99) = 4230.
    const double straight = 2 * (x * y + 15 * (length + width - 4 * setBack));
    // A quarter bend has the section 2 * pi / 2 * (radius + 1). The bends are as wide as the plate
    // left between them, x and y. The part grows by one thickness sideways, and its height is 2 +
    // radius + 15.
    ExpectSolid(part.Folded(), {.volume = straight + (x + y) * std::numbers::pi * (radius + 1), .size = {length + 2, width + 2, radius + 17}});
  }
}

// Walls that lean outwards get wider above their feet. Whatever gap their bends leave, the corners of the plate would be in their way.
TEST(Tray, LosesTheCornersBelowItsWalls)
{
  for (const auto& [angle, radius, gap] : {std::tuple(140., 1., 1.), {120., 1., 2.}, {120., 2., 3.}}) {
    SCOPED_TRACE(testing::Message() << angle << ", " << radius);
    SheetPart part({.bendRadius = radius});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, Corners(100, 60)), {.angle = angle, .material = -1});
    SetGap(walls, gap);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    EXPECT_EQ(WarningsOf(walls).Size(), 0);
    // The distance from the edge to where the bend begins. For 120 degrees and a radius of 1 it is
    // 3 * 0.577 + 2 / 1.732 = 2.887.
    const double turn = (180 - angle) * ZELDegreeToRadian, toBend = (radius + 2) * std::tan(turn / 2) + 2 / std::tan(turn);
    const ZELBody_var bottom = ZELSmModelTools::GetBodyFromSpec(PickFace(walls, {50, 30, 0}));
    // The bottom must be a plain rectangle between the bends, about 94.23 by 54.23 in that case.
    // Corners left standing would make it larger.
    EXPECT_NEAR(Area(bottom->GetShape()), (100 - 2 * toBend) * (60 - 2 * toBend), 1e-6);
  }
}

// Around an opening, whose own border is not meant.
TEST(Tray, WarnsOfHolesInItsBends)
{
  SheetPart part;
  const std::vector<Drawing::Point> opening = {{30, 30}, {90, 30}, {90, 90}, {30, 90}};
  // The small hole reaches from 25.3 to 27.3 in y, just beside the opening's border at y = 30.
  const ZELISpecObject_var plate = part.AddWall(Rectangle(120, 120) + Polygon(opening) + Circle({60, 26.3}, 1));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, opening), {.length = 15, .material = -1});
  for (const double radius : {3., 0.5}) {
    // Changes the default of the part after the walls exist, so they have to follow it at the next
    // update.
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(radius);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    const auto isOfHole = [](const ZELUnicodeString& warning) { return warning.starts_with("One of its bends closes a hole"); };
    // With a radius of 3 the bend takes 5 mm, from y = 25 on, and swallows the hole. With 0.5 it
    // takes 2.5 mm, from 27.5 on, and just misses it. The opening itself must not be counted in
    // either case.
    EXPECT_EQ(std::ranges::count_if(WarningsOf(walls), isOfHole), radius == 3 ? 1 : 0);
  }
}

// Drilled where the bends cross, 3 mm inside, or a little off. A quarter of the hole stays, or what lies in the plate.
TEST(Tray, MayHaveReliefHolesInItsCorners)
{
  const double pi = std::numbers::pi, bend = 4 * pi, wall = 2 * 17;            // with their thickness, for each millimetre of the edge
  // The bends cross at (97, 57). With offset 0 a quarter of the hole lies in the plate: pi * 4 / 4
  // = pi for a radius of 2. At -2 the centre is (99, 59) and the hole vanishes with the corner. At
  // 3 it is (94, 54), and the whole hole of 4 * pi stays.
  for (const auto& [offset, radius, left] : {std::tuple(0., 2., pi), {0., 1., pi / 4}, {-2., 0.5, 0.}, {3., 2., 4 * pi}}) {
    SCOPED_TRACE(testing::Message() << offset << ", radius " << radius);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60).WithHole({97 - offset, 57 - offset}, radius));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls =
      AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})}, {.length = 17, .cotation = 2});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    // The walls have the full length of their edges, 100 and 60, while plate and bends end at 97
    // and 57.
    const double straight = 2 * (97 * 57 - left) + wall * (100 + 60);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, straight + bend * (97 + 57), 0.01);
    // A flat bend is (3 + 0.4 * 2) * pi / 2 long and 2 thick, which gives 3.8 * pi instead of 4 *
    // pi.
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, straight + 3.8 * pi * (97 + 57), 0.01);
    // At offset 3 the hole ends at 96 and 56, short of both bends, so nothing is told.
    EXPECT_EQ(WarningsOf(walls).Size(), offset < 3 ? 1 : 0);
  }
}

// The holes lie in the corners of notches that are smaller than the bends, and open into them.
TEST(Tray, MayHaveReliefHolesInItsNotches)
{
  constexpr double length = 200, width = 150, notch = 3, radius = 2;
  std::vector<Drawing::Curve> outline;
  // One entry for each corner: the centre of its hole and the direction of the side that follows,
  // anticlockwise.
  for (const auto& [x, y, turn] : {std::tuple(notch, notch, 0.), {length - notch, notch, 90.}, {length - notch, width - notch, 180.},
                                   {notch, width - notch, 270.}}) {
    // Written once for the first corner and turned for the others. With turn 0 the point at(0, 3)
    // is (3, 0), and at(-3, 0) is (0, 3).
    const auto at = [&](double ahead, double aside) {       // from the hole towards the next corner, and out of the plate
      const double angle = turn * ZELDegreeToRadian;
      return Drawing::Point{x + ahead * std::cos(angle) + aside * std::sin(angle), y + ahead * std::sin(angle) - aside * std::cos(angle)};
    };
    const double side = (turn == 0 || turn == 180 ? length : width) - 2 * notch;
    // Three quarters of a circle, open towards the notch. At the first corner it runs from (3, 1)
    // through the plate to (1, 3), where the two short lines join it to the notch.
    outline.push_back(Drawing::Arc{{x, y}, radius, turn - 90, turn + 180});
    outline.push_back(Drawing::Line{at(-radius, 0), at(-notch, 0)});
    outline.push_back(Drawing::Line{at(0, radius), at(0, notch)});
    // Ends where the next corner's notch begins: from (3, 0) to (197, 0), which is at(-3, 0) of
    // the second corner. So the four groups close into one outline.
    outline.push_back(Drawing::Line{at(0, notch), at(side, notch)});
  }
  SheetPart part({.bendRadius = 4});
  const ZELISpecObject_var plate = part.AddWall(outline);
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, Corners(length, width)));
  SetGap(walls, 0.2);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  EXPECT_EQ(WarningsOf(walls).Size(), 0);
  // Bends with a radius of 4 begin 4 mm inside, beyond the notches of 3. They are 192 and 142
  // long, and nothing is taken off for the holes.
  const double bends = 2 * (length + width - 4 * 4);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume - ZELMeasure(part.Flat()).volume, bends * 4 * std::numbers::pi / 2 * 0.1, 0.01);
}

// The walls end exactly where their bends meet, and the corner between these goes.
TEST(Tray, EndsItsBendsAtARoundedCorner)
{
  SheetPart part;
  const Drawing straight = Polyline({{97, 60}, {0, 60}, {0, 0}, {100, 0}, {100, 57}});
  // The arc's centre (97, 57) is the point where both bends begin, so the straight edges end level
  // with it, at 57 and at 97.
  const ZELISpecObject_var plate = part.AddWall(straight + Arc({97, 57}, 3, 0, 90));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls =
    AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})}, {.length = 17, .cotation = 2});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  // Here walls and bends have the same widths, 97 and 57. Nothing is counted for the quarter disc
  // between them.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * 97 * 57 + (97 + 57) * (2 * 17 + 4 * std::numbers::pi), 0.01);
}

// On the narrow piece of a wall that stands out beside its bend there is no room for another bend.
TEST(Tray, SaysWhereThereIsNoRoomForABend)
{
  SheetPart part({2, 3, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(120, 80));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {60, 0, 2})}, {.length = 28, .cotation = 2, .offsets = {5.5, 3.8}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(first);
  // The wall stands out 3.8 mm beside the plate, but a bend with the material inside needs 3 + 2 =
  // 5 mm. It would run into the first bend.
  const ZELISpecObject_var second = AddEdgeWalls(part, {PickEdge(first, {123.8, 0, 16.5})}, {.length = 21.5, .material = -1});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(second).find("choose a relief"), ZELUnicodeString::npos) << ErrorOf(second);
  // Set back by 6 mm at both ends, the same wall can be built. The feature that failed has to
  // recover by a change of its values.
  Change(second, {.length = 21.5, .material = -1, .offsets = {-6, -6}});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(second);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
}

TEST(Tray, NeedsAPlateThatIsWiderThanItsBends)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 5));
  ASSERT_EQ(part.Update(), 0);
  // The bends on the two long sides begin 3 mm inside each, which takes 6 mm of a plate that has
  // only 5.
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2}), PickEdge(plate, {100, 2.5, 2}), PickEdge(plate, {50, 5, 2})});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(walls).find("leave no room for a bend with a radius of 3 mm"), ZELUnicodeString::npos) << ErrorOf(walls);
}
