#include "Corner.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/PartParameters.h"
#include "support/Measure.h"
#include <gtest/gtest.h>
#include <cmath>
#include <numbers>

namespace {

// A flange of 2 mm sheet on an edge of a plate, with a bend of 3 mm and K 0.4.
struct Bent
{
  double length;                                           // along the edge
  double height;                                           // of the flange, from the outer corner of the bend
  double openAngle = 90;
  double inset = 0;                                        // how far the plate ends before that corner
};

double GetStraightArea(const Bent& flange)
{
  const double setback = 5 * std::tan((180 - flange.openAngle) * std::numbers::pi / 360);
  return flange.length * (flange.height - 2 * setback + flange.inset);
}

void ExpectBent(SheetPart& part, const ZELISpecObject_var& bend, double plate, const Bent& flange)
{
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  const double walls = 2 * (plate + GetStraightArea(flange)), angle = (180 - flange.openAngle) * std::numbers::pi / 180;
  for (const auto& [body, volume] : {std::pair(part.Folded(), angle / 2 * (25 - 9)), {part.Flat(), angle * 3.8 * 2}}) {
    ASSERT_EQ(body->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(body).volume, walls + flange.length * volume, 1e-3);
  }
}

void SetReliefs(const ZELISpecObject_var& bend, ZELSmBendEnd::Type type)
{
  ZELListValZELISpecObject_var ends;
  ZELIJovBend_var(bend)->GetExtremities(ends);
  ::SetReliefs(ends, type);
}

}

// Where the walls overlap at a sharp corner, a bend would fit on their inner skins too.
TEST(BendPlaces, AreOnTheOutsideOfSharpCorners)
{
  for (const double openAngle : {20., 30., 45., 50., 56., 90.}) {
    SCOPED_TRACE(openAngle);
    const double angle = openAngle * std::numbers::pi / 180;
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60).WithHole({40, 30}, 5));
    const SketchPlane downwards{.origin = {100, 0, 2}, .horizontal = {0, 1, 0}, .vertical = {-std::cos(angle), 0, -std::sin(angle)}};
    const ZELIJov_Wall_var wall = part.AddWall(Rectangle(60, 40), downwards);
    const ZELISpecObject_var bend = part.AddBend(plate, wall);
    const double area = 6000 - 25 * std::numbers::pi;
    ExpectBent(part, bend, area, {60, 40, openAngle});
    int side;
    wall->GetMaterialDir(side);
    wall->SetMaterialDir(-side);
    part.Update();
    wall->SetMaterialDir(side);
    ExpectBent(part, bend, area, {60, 40, openAngle});
  }
}

TEST(BendPlaces, NeedNoMoreWallThanTheBendTakes)
{
  const SketchPlane upright{.origin = {100, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};        // its sheet is outside the plate
  for (const double height : {5.1, 8., 20.}) {
    SCOPED_TRACE(height);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60).WithHole({93, 30}, 3));
    const ZELISpecObject_var bend = part.AddBend(plate, part.AddWall(Rectangle(60, height), upright));
    ExpectBent(part, bend, 6000 - 9 * std::numbers::pi, {60, height, 90, 2});
  }
}

// Beside the flange the plate goes on. Where it reaches 5 mm beyond the corner, the middle of the cut between both lies in the flange's plane.
TEST(BendPlaces, CutOffWhatReachesBeyondTheCorner)
{
  for (const double excess : {3, 5, 8, 80}) {
    SCOPED_TRACE(excess);
    Corner part({.start = 10, .base = Rectangle(100 + excess, 60)});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    ExpectBent(part, bend, 6000 + 10 * excess, {50, 40});
    const ZELUnicodeString warning = "Bend.1 cuts off what Wall.1 has beyond its corner with Wall.2: let Wall.1 end there, or choose another wall.";
    EXPECT_EQ(WarningsOf(bend).Locate(warning), excess > 5);
  }
}

// A conical bend turns its wall a little, which when flat lies on a corner of the plate beside it. The next bend still finds the plate.
TEST(BendPlaces, LayWallsAtAPlateThatAnotherOneCovers)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{-3, 0}, {100, 0}, {100, 60}, {-3, 60}}));
  const ZELISpecObject_var narrow = part.AddWall(Rectangle(40, 30), {.origin = {0, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var wide = part.AddWall(Rectangle(60, 40), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  AddConicalBend(part, plate, narrow, 1, 4);
  part.AddBend(plate, wide);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  ExpectHeights(part.Flat(), 0, 2);
  ZELMathBox box;
  ZELMathPoint low, high;
  part.Flat()->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  EXPECT_NEAR(high.x, 135.969026, 1e-5);
}

// A longer bend beside the flange would cut it off.
TEST(BendPlaces, LeaveAFlangeOnAConicalBend)
{
  SheetPart part;
  const SketchPlane leaning{.origin = {100, 45, 0}, .horizontal = {0, -1, 0}, .vertical = {0.8, 0, 0.6}};
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60)), flange = part.AddWall(Rectangle(20, 30), leaning);
  const ZELISpecObject_var wall = part.AddWall(Rectangle(20, 30), {.origin = {100, 20, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  AddConicalBend(part, plate, flange, 1, 1.5);
  const ZELISpecObject_var bend = part.AddBend(plate, wall);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  const double volume = ZELMeasure(part.Folded()).volume;
  for (const ZELSmBendEnd::Type type : kLongEnds) {
    SetReliefs(bend, type);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(bend);
    EXPECT_EQ(WarningsOf(bend).Size(), 0);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-3);
  }
}

// Both flanges stand up from one hole and cover each other when flat. The wall behind one of them goes on from there.
TEST(BendPlaces, LayWallsAtAFlangeThatAnotherOneCovers)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60) + Polygon({{30, 20}, {70, 20}, {70, 40}, {30, 40}}));
  const ZELISpecObject_var right = part.AddWall(Rectangle(20, 30), {.origin = {70, 40, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var left = part.AddWall(Rectangle(20, 30), {.origin = {30, 20, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var roof = part.AddWall(Rectangle(25, 20), {.origin = {72, 20, 30}});
  part.AddBend(plate, right);
  part.AddBend(plate, left);
  part.AddBend(right, roof);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  ExpectHeights(part.Flat(), 0, 2);
}

// That reaches the corner from a wall that is set back. The foot of the second wall touches its slanted end.
TEST(BendPlaces, CanBeBesideAnEarlierBend)
{
  Corner part({.start = 20});
  SetReliefs(part.AddBend(part.base, part.wall), ZELSmBendEnd::Linear);
  const ZELISpecObject_var bend = part.AddBend(part.base, part.AddWall(Rectangle(100, 30), {.vertical = {0, 0, 1}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  EXPECT_TRUE(IsValid(part.Folded()->GetShape()));
}

// Nearly touching faces are hard for the kernel: a hole that ends beside the bend, and the end of a bend that is hardly conical.
TEST(BendPlaces, AllowNeighboursThatNearlyTouch)
{
  for (const double gap : {1e-5, 1e-4, 5e-4}) {
    SCOPED_TRACE(gap);
    Corner part({.base = Rectangle(100, 60).WithHole({97 + gap, 30}, 2)});
    ExpectBent(part, part.AddBend(part.base, part.wall), 6000, {60, 40});
  }
  Corner part({.start = 7, .end = 60}, {.thickness = 0.5});
  const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, 1.008, 1.135);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(bend);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
}

TEST(BendPlaces, CanBeOnTheBorderOfAHole)
{
  const Drawing hole = Polygon({{30, 20}, {70, 20}, {70, 40}, {30, 40}});
  const SketchPlane upright{.origin = {70, 20, 0}, .horizontal = {-1, 0, 0}, .vertical = {0, 0, 1}};       // its sheet stands in the hole
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60) + hole);
  const ZELISpecObject_var bend = part.AddBend(plate, part.AddWall(Rectangle(40, 10), upright));
  ExpectBent(part, bend, 5200, {40, 10, 90, 2});
}

// The plate goes on beside the flange. The slots begin at the border of the cut-out and end 4 mm behind the bend.
TEST(BendPlaces, HaveTheirReliefsInACutOut)
{
  const Drawing hole = Rectangle(100, 60) + Polygon({{30, 20}, {70, 20}, {70, 40}, {30, 40}});
  const Drawing notch = Polygon({{0, 0}, {100, 0}, {100, 60}, {0, 60}, {0, 40}, {70, 40}, {70, 20}, {0, 20}});
  for (const auto& [outline, area] : {std::pair(hole, 5200), {notch, 4600}}) {
    for (const double gap : {0, 1}) {                      // between the flange and the sides of the cut-out
      for (const double inset : {2, 0}) {
        SCOPED_TRACE(testing::Message() << area << ", gap " << gap << ", inset " << inset);
        SheetPart part;
        const ZELISpecObject_var plate = part.AddWall(outline);
        const double width = 20 - 2 * gap;
        const SketchPlane inside{.origin = {70, 40 - gap, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
        const SketchPlane atBorder{.origin = {70, 20 + gap, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
        const ZELISpecObject_var bend = part.AddBend(plate, part.AddWall(Rectangle(width, 30), inset ? inside : atBorder));
        SetReliefs(bend, ZELSmBendEnd::SquareRelief);
        ExpectBent(part, bend, area - 2 * (9 - inset) * 2.5, {width, 30, 90, inset});
      }
    }
  }
}

// A bend as long as the plate would cut off what lies beyond the corner. At the plate's end it is as long as that.
TEST(BendPlaces, AreNoLongerThanTheWallInAnInnerCorner)
{
  for (const ZELSmBendEnd::Type type : kLongEnds) {
    for (const bool isNarrow : {false, true}) {
      SheetPart part;
      const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}}));
      const double width = isNarrow ? 40 : 50;
      const SketchPlane upright{.origin = {100, 50, 0}, .horizontal = {-1, 0, 0}, .vertical = {0, 0, 1}};
      const ZELISpecObject_var bend = part.AddBend(plate, part.AddWall(Rectangle(width, 30), upright));
      SetReliefs(bend, type);
      ExpectBent(part, bend, 7500, {width, 30, 90, 2});
    }
  }
}

// The ends of a cone lean a little and miss the corners of the cut-out.
TEST(BendPlaces, CanBeConicalInACutOut)
{
  for (const double gap : {0, 1}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60) + Polygon({{30, 20}, {70, 20}, {70, 40}, {30, 40}}));
    const SketchPlane upright{.origin = {70, 40, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
    for (const auto& [first, second] : {std::pair(1, 2), {2, 1}}) {
      const ZELISpecObject_var wall = part.AddWall(Rectangle(20 - gap, 30), upright), bend = AddConicalBend(part, plate, wall, first, second);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
      EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
      EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
      LifeCycleObject_var(bend)->remove(0);
      LifeCycleObject_var(wall)->remove(0);
    }
  }
}

// Slots of 9 x 2.5 mm beside two flanges that end near a corner. What they cut free there is gone.
TEST(BendPlaces, MayHaveReliefsThatMeetAtACorner)
{
  const struct
  {
    double first, second;                                  // from the corner to the flanges
    double common, free;                                   // of the slots, and the corner behind them
  } cases[] = {{8, 8, 2.5 * 2.5, 5.5 * 5.5}, {10, 10, 1.5 * 1.5, 7.5 * 7.5}, {6, 10, 1.5 * 2.5, 3.5 * 7.5}};
  for (const auto& [first, second, common, free] : cases) {
    SCOPED_TRACE(testing::Message() << first << " and " << second);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    const SketchPlane side{.origin = {100, 60 - first, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
    const SketchPlane front{.origin = {0, 60, 0}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}};
    for (const ZELISpecObject_var& wall : {part.AddWall(Rectangle(60 - first, 30), side), part.AddWall(Rectangle(100 - second, 30), front)})
      SetReliefs(part.AddBend(plate, wall), ZELSmBendEnd::SquareRelief);
    ASSERT_EQ(part.Update(), 0);
    const double length = 160 - first - second, walls = 2 * (6000 + length * (30 - 10) - (2 * 2.5 * 9 - common + free));
    for (const auto& [body, bends] : {std::pair(part.Folded(), std::numbers::pi / 4 * (25 - 9)), {part.Flat(), std::numbers::pi * 3.8}}) {
      EXPECT_EQ(body->GetNumberOfDomains(), 1);
      EXPECT_NEAR(ZELMeasure(body).volume, walls + length * bends, 1e-3);
    }
  }
}

// An edge or a face that was picked is found once: the next flange stands where it was put.
TEST(BendPlaces, HaveNamesOfTheirOwn)
{
  Corner part({.start = 10, .end = 45});
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  SetReliefs(bend, ZELSmBendEnd::RoundRelief);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  const ZELISpecObject_var result = ZELMfResult::ResultOf(bend, ZELMfView::Folded);
  for (const int dimension : {1, 2}) {
    for (ZELCell* const cell : CellsOf(part.Folded(), dimension)) {
      const ZELISpecObject_var picked = ZELIFeaturize_var(ZELBRepDecode(cell, result))->Featurize(MfPermanentBody);
      const std::unique_ptr<ZELListPtrZELCell> found(ZELIMfBRep_var(picked)->GetCells(result));
      const ZELMathPoint point = PointOf(cell);
      EXPECT_EQ(found->Size(), 1) << (dimension == 1 ? "edge at " : "face at ") << point.x << ' ' << point.y << ' ' << point.z;
    }
  }
}

// Both flanges stand up from one hole, 36 mm apart. Flat they meet in its middle.
TEST(BendPlaces, WarnOfWallsThatCoverEachOtherWhenFlat)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60) + Polygon({{30, 15}, {70, 15}, {70, 45}, {30, 45}}));
  const ZELIJov_Wall_var right =
    part.AddWall(Rectangle(20, 30), {.origin = {70, 40, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var left = part.AddWall(Rectangle(20, 30), {.origin = {30, 20, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  part.AddBend(plate, right);
  const ZELISpecObject_var bend = part.AddBend(plate, left);
  ASSERT_EQ(part.Update(), 0);
  ASSERT_EQ(WarningsOf(bend).Size(), 1);
  const double overlap = 20 * (2 * (30 - 10 + 5.969026) - 36);
  EXPECT_EQ(WarningsOf(bend)[1], "In the flat pattern Wall.2 and Wall.3 cover each other on " +
                                   std::to_string(std::lround(overlap)) + " mm²: make one of them smaller.");
  ZELISpecObject_var sketch;
  right->GetProfile(sketch);
  Rectangle(20, 14.08).Redraw(sketch);                     // 0.4 mm² are left
  ASSERT_EQ(part.Update(), 0);
  ASSERT_EQ(WarningsOf(bend).Size(), 1);
  EXPECT_NE(WarningsOf(bend)[1].find("on 1 mm²"), ZELUnicodeString::npos);
  Rectangle(20, 10).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(WarningsOf(bend).Size(), 0);
}

// Beyond its bend a hopper of thick sheet has a crumb of 0.0007 mm³ in both of its walls. Both lean outwards, by 5 to 3 and by 10 to 3.
TEST(BendPlaces, MayLeaveACrumbInBothWalls)
{
  SheetPart part({3, 1});
  const double length = 20 * std::sqrt(34.), otherLength = 20 * std::sqrt(109.);
  const SketchPlane plane{.origin = {50, -50, 0}, .horizontal = {0, 1, 0}, .vertical = {5 / std::sqrt(34.), 0, 3 / std::sqrt(34.)}};
  const SketchPlane otherPlane{.origin = {50, 50, 0}, .horizontal = {-1, 0, 0}, .vertical = {0, 10 / std::sqrt(109.), 3 / std::sqrt(109.)}};
  const ZELISpecObject_var wall = part.AddWall(Polygon({{0, 0}, {100, 0}, {300, length}, {0, length}}), plane);
  const ZELISpecObject_var other = part.AddWall(Polygon({{0, 0}, {100, 0}, {200, otherLength}, {-100, otherLength}}), otherPlane);
  for (const ZELIJov_Wall_var side : {wall, other}) side->SetMaterialDir(-1);
  const ZELISpecObject_var bend = part.AddBend(wall, other);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  EXPECT_EQ(WarningsOf(bend).Size(), 0);
}

// Two rims lead inwards over a channel that is 40 wide, drawn in the sense of the sheet that is 2 thick. They meet, or one lies on the other.
TEST(BendPlaces, WarnOfWallsThatRunIntoEachOther)
{
  for (const auto& [height, warning] :
       {std::pair(30., "Wall.4 runs into the part beside it, Wall.5, near"), {32., "Wall.4 and Wall.5 lie on each other near"}}) {
    SheetPart part;
    const auto at = [](double y) { return SketchPlane{.origin = {0, y, 0}, .vertical = {0, 0, 1}}; };
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 40)), front = part.AddWall(Rectangle(100, 30), at(0)),
                             back = part.AddWall(Rectangle(100, height), at(40));
    const ZELIJov_Wall_var rim = part.AddWall(Rectangle(100, 25), {.origin = {0, 0, 30}});
    const ZELISpecObject_var other = part.AddWall(Rectangle(100, 25), {.origin = {0, 15, height}});
    for (const auto& [first, second] : {std::pair(plate, front), {plate, back}, {front, ZELISpecObject_var(rim)}}) part.AddBend(first, second);
    const ZELISpecObject_var last = part.AddBend(back, other);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(last);
    ASSERT_EQ(WarningsOf(last).Size(), 1);
    EXPECT_NE(WarningsOf(last)[1].find(warning), ZELUnicodeString::npos) << WarningsOf(last)[1];

    ZELISpecObject_var sketch;
    rim->GetProfile(sketch);
    Rectangle(100, 10).Redraw(sketch);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(last);
    EXPECT_EQ(WarningsOf(last).Size(), 0);
  }
}

// The bend goes 5 mm into each wall, and fills a shallow notch without a trace.
TEST(BendPlaces, WarnOfANotchThatOnlyOneWallHas)
{
  const auto draw = [](double width, double height, double notch) {            // in the lower border
    return Polygon({{0, 0}, {20, 0}, {20, notch}, {40, notch}, {40, 0}, {width, 0}, {width, height}, {0, height}});
  };
  for (const auto& [inPlate, inWall, count] : {std::tuple(20., 0., 1), {20., 10., 0}, {5., 5., 0}, {5., 0., 1}, {1., 0., 1}, {0., 4., 1}}) {
    SCOPED_TRACE(testing::Message() << inPlate << " and " << inWall);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(inPlate > 0 ? draw(60, 100, inPlate) : Rectangle(60, 100));
    const ZELISpecObject_var wall =
      part.AddWall(inWall > 0 ? draw(60, 40, inWall) : Rectangle(60, 40), {.horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
    const ZELISpecObject_var bend = part.AddBend(plate, wall);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    EXPECT_EQ(WarningsOf(bend).Size(), count);
  }
}

TEST(BendPlaces, WarnOfHolesThatTheBendCloses)
{
  for (const double place : {96.3, 95.}) {                 // wholly, and half in the bend
    Corner part({.base = Rectangle(100, 60).WithHole({place, 30}, 1)});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    ASSERT_EQ(part.Update(), 0);
    ASSERT_EQ(WarningsOf(bend).Size(), 1);
    EXPECT_TRUE(WarningsOf(bend)[1].starts_with("Bend.1 closes a hole"));
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(0.5);
    part.Update();
    EXPECT_EQ(WarningsOf(bend).Size(), 0);
  }
}
