#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "support/EdgeWalls.h"
#include "support/Measure.h"
#include <BRepClass3d_SolidClassifier.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

}

// A window of 50 x 1. Flat, the wall on its edge lies over the plate behind it.
TEST(BendEnds, LeaveThePlateBehindASlit)
{
  SheetPart part({2, 2});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 140) + Polygon({{75, 60}, {125, 60}, {125, 61}, {75, 61}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 60, 2})}, {.length = 10});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  ExpectSolid(part.Flat(), {.volume = 2 * 200 * 140, .size = {200, 140, 2}});
  EXPECT_EQ(WarningsOf(wall).Size(), 2);
}

// The wall goes 1 mm into the arms beside its notch. They lose what it takes from 58 to 62 mm, where its outer side stands, and reliefs 4 mm deeper.
TEST(BendEnds, LeaveTheArmsBesideANotch)
{
  SheetPart part({2, 2});
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 30}, {60, 30}, {60, 70}, {100, 70}, {100, 100}, {0, 100}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {60, 50, 2})}, {.length = 20, .offsets = {1, 1}});
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
  for (const ZELSmBendEnd::Type type : {ZELSmBendEnd::Minimum, ZELSmBendEnd::Maximum, ZELSmBendEnd::SquareRelief}) {
    SetReliefs(ends, type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    const double reliefs = type == ZELSmBendEnd::SquareRelief ? 2 * 2.5 * 8 : 0;
    ExpectSolid(part.Folded(), {.volume = 2 * (100 * 100 - 40 * 42 - 2 * 4 - reliefs) + 42 * (3 * kPi + 2 * 16), .size = {100, 100, 20}});
    EXPECT_EQ(WarningsOf(wall).Size(), 1);
  }
}

// A gate in the foot of the wall, over a notch in the plate: both are 20 wide. The bend goes 2 mm into the plate, and 2 mm into the wall above it.
TEST(BendEnds, LeaveAGateWhereThePlateIsOpenToo)
{
  struct Case
  {
    double notch, gate;
    bool isOpen, warns;
  };
  for (const auto& [notch, gate, isOpen, warns] : {Case{0, 15, false, true}, {2, 15, true, false}, {5, 15, true, false}, {1, 0, false, true},
                                                   {2, 0, false, true}, {0, 1, false, true}, {0, 0, false, false}}) {
    SCOPED_TRACE(testing::Message() << notch << " and " << gate);
    SheetPart part({2, 2});
    const Drawing notched = Polygon({{0, 0}, {100, 0}, {100, 30}, {100 - notch, 30}, {100 - notch, 50}, {100, 50}, {100, 80}, {0, 80}});
    const ZELISpecObject_var plate = part.AddWall(notch > 0 ? notched : Rectangle(100, 80));
    ASSERT_EQ(part.Update(), 0);
    const ZELIJovNewWallOnEdge_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    const Drawing gated = Polygon({{0, 0}, {30, 0}, {30, gate}, {50, gate}, {50, 0}, {80, 0}, {80, 40}, {0, 40}});
    wall->SetType(ZELIJovNewWallOnEdge::SketchBased);
    wall->SetEdge(PickEdge(plate, {100, 10, 2}));
    const SketchPlane plane{.origin = {100, 0, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
    wall->SetWallProfile(part.AddSketch(gate > 0 ? gated : Rectangle(80, 40), plane));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    const double bend = isOpen ? 60 : 80, walls = 98 * 80 - 20 * std::max(0., notch - 2) + 38 * 80 - 20 * std::max(0., gate - 2);
    ExpectSolid(part.Folded(), {.volume = 2 * walls + bend * 3 * kPi, .size = {102, 80, 42}});
    EXPECT_EQ(WarningsOf(wall).Size(), warns ? 1 : 0);
  }
}

// The corner of the plate is cut away by an arc: beside the bend the wall has no foot.
TEST(BendEnds, LeaveNothingUnderThePlate)
{
  for (const double angle : {90, 110, 135}) {
    SCOPED_TRACE(angle);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Polyline({{92, 60}, {0, 60}, {0, 0}, {100, 0}, {100, 56}}) +
                                                  Arc({97, 60}, 5, 180, 360 - std::acos(3 / 5.) * ZELRadianToDegree));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.angle = angle});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    ExpectHeights(part.Folded(), 0, 30);
  }
}

// One after the other, each as a feature of its own. With this K factor both states are equal.
TEST(BendEnds, MeetInWideCorners)
{
  for (const bool isClassic : {false, true}) {
    for (const auto& order : {std::array{0, 1, 2}, {1, 0, 2}, {2, 0, 1}}) {
      SCOPED_TRACE(testing::Message() << (isClassic ? "classic, " : "") << testing::PrintToString(order));
      const ZELMathPoint edges[] = {{120, 30, 2}, {110, 70, 2}, {50, 80, 2}};
      SheetPart part({.kFactor = 0.5});
      const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {120, 0}, {120, 60}, {100, 80}, {0, 80}}));
      ASSERT_EQ(part.Update(), 0);
      for (const int edge : order) {
        const ZELISpecObject_var picked = PickEdge(plate, edges[edge]);
        const ZELISpecObject_var wall = isClassic ? part.AddFlange(picked, {.withBend = true}) : AddEdgeWalls(part, {picked}, {.length = 20});
        ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
        EXPECT_EQ(WarningsOf(wall).Size(), 0);
      }
      EXPECT_TRUE(IsValid(part.Folded()->GetShape()) && IsValid(part.Flat()->GetShape()));
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 0.01);
    }
  }
}

// In corners of nearly 90 degrees, with a radius below the thickness, between two others in acute corners, and set back in one.
TEST(BendEnds, FitBesideEarlierOnes)
{
  struct Case
  {
    Sheet sheet;
    std::vector<Drawing::Point> plate;
    double length;
    std::vector<ZELMathPoint> edges;
    double setBack = 0;
  };
  const Case cases[] = {
    {{3, 5, 0.5}, {{0, 0}, {100, 0}, {100, 100}, {-0.1, 100}}, 25, {{50, 0, 3}, {-0.05, 50, 3}}},
    {{2, 0.5, 0.5}, {{60, 0}, {60, 80}, {0, 80}, {-20, 0}}, 12, {{-10, 40, 2}, {30, 80, 2}}},
    {{1, 0.5, 0.5}, {{0, 0}, {120, 0}, {40, 60}}, 16, {{80, 30, 1}, {20, 30, 1}, {60, 0, 1}}},
    {{2, 3, 0.5}, {{0, 0}, {100, 0}, {100, 90}, {50, 90}}, 15, {{25, 45, 2}, {50, 0, 2}}, 4},
  };
  for (const auto& [sheet, outline, length, edges, setBack] : cases) {
    SCOPED_TRACE(length);
    SheetPart part(sheet);
    const ZELISpecObject_var plate = part.AddWall(Polygon(outline));
    ASSERT_EQ(part.Update(), 0);
    for (const ZELMathPoint& edge : edges) {
      const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, edge)}, {.length = length, .offsets = {-setBack, -setBack}});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
      EXPECT_EQ(WarningsOf(wall).Size(), 0);
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 0.01);
    }
  }
}

// Their blank has a cut up to the end of the earlier bend, or they could not be folded. The longer ends reach the corner from walls that are set
// back. A wall that leans can begin beside the earlier bend when flat.
TEST(BendEnds, ArePartedFromEarlierOnes)
{
  const struct
  {
    const char* what;
    bool isClassic;
    double setBack = 0, angle = 90;
    int material = 1;
  } cases[] = {{"upright", false},
               {"set back", false, 20},
               {"classic", true},
               {"classic, over the plate", true, 0, 60},
               {"away from the plate, below it", false, 0, 150, -1}};
  for (const auto& [what, isClassic, setBack, angle, material] : cases) {
    SCOPED_TRACE(what);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    for (const bool isSecond : {false, true}) {
      const ZELISpecObject_var picked = PickEdge(plate, isSecond ? ZELMathPoint(50, 60, 2) : ZELMathPoint(100, 30, 2));
      const double ownAngle = isSecond ? angle : 90;
      const ZELISpecObject_var wall =
        isClassic ? part.AddFlange(picked, {.angle = ownAngle, .withBend = true})
                  : AddEdgeWalls(part, {picked}, {.angle = ownAngle, .material = isSecond ? material : 1, .offsets = {-setBack, -setBack}});
      ZELListValZELISpecObject_var ends;
      if (setBack > 0) ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
      SetReliefs(ends, ZELSmBendEnd::Maximum);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    }
    const gp_Pnt between(97 - kBendGap / 2, 58.5, 1);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()})
      EXPECT_EQ(BRepClass3d_SolidClassifier(body->GetShape(), between, 1e-4).State(), TopAbs_OUT);
  }
}

// The wall goes 1 mm beyond the plate at both ends. It keeps its foot at the free one.
TEST(BendEnds, LeaveNoFootInAnEarlierBend)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 20});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {50, 60, 2})}, {.length = 20, .offsets = {1, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * (97 * 57 + 15 * (60 + 99) + 5) + (60 + 97 - kBendGap) * 4 * kPi, 0.01);
}

// Each flange is set back by 0.2 mm, for a gap in the corner.
TEST(BendEnds, KeepAGapInTheCorner)
{
  SheetPart part({3, 5, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 160));
  ASSERT_EQ(part.Update(), 0);
  for (const ZELMathPoint& edge : {ZELMathPoint(0, 80, 3), {100, 0, 3}}) {
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, edge)}, {.length = 15.5, .offsets = {-0.2, -0.2}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  }
  const double walls = 195 * 155 + 2 * 0.2 * 5 + 7.5 * (159.6 + 199.6), bends = 159.6 + 194.8 - kBendGap;
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) EXPECT_NEAR(ZELMeasure(body).volume, 3 * (walls + bends * 6.5 * kPi / 2), 0.01);
}

// The wall is as wide as the edge, and the plate a little narrower where the bend begins, or wider.
TEST(BendEnds, AreCleanWhereThePlateGetsNarrower)
{
  for (const auto& [sheet, lean] : {std::pair(Sheet{1.5, 1, 0.38}, 2.), {{1.6, 1}, 8.}, {{2, 1}, 0.5}, {{0.3, 0.15}, 5.}, {{1, 0.5, 0.44}, -0.5}}) {
    SCOPED_TRACE(testing::Message() << sheet.thickness << ", leaning by " << lean);
    SheetPart part(sheet);
    const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {300, 0}, {300 - lean, 200}, {lean, 200}}));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {150, 0, sheet.thickness})}, {.length = 30, .material = lean < 0 ? -1 : 1});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_TRUE(IsValid(part.Folded()->GetShape()) && IsValid(part.Flat()->GetShape()));
  }
}

// The classic wall is wider than the plate, and has its foot beside the earlier bend. The kernel sees their borders apart only when it looks closer.
TEST(BendEnds, MayNearlyTouchAnEarlierBend)
{
  SheetPart part({1, 3, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {200, 0}, {190, 180}, {0, 180}}));
  ASSERT_EQ(part.Update(), 0);
  const Flange down{.height = 26, .angle = 75, .side = -1, .fromInside = true, .withBend = true};
  const ZELISpecObject_var first = part.AddFlange(PickEdge(plate, {100, 0, 1}), down);
  ASSERT_EQ(part.Update(), 0);
  part.AddFlange(PickEdge(first, {195, 90, 1}), {.height = 15.5, .angle = 75, .material = -1, .withBend = true, .limits = {-5, 0}});
  EXPECT_EQ(part.Update(), 0);
  EXPECT_TRUE(IsValid(part.Folded()->GetShape()) && IsValid(part.Flat()->GetShape()));
}
