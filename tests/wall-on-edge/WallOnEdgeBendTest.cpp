/*
 * Checks flanges that a bend joins to a plate, folded and unrolled, against volumes and sizes
 * worked out by hand. The fixture builds a plate 2 thick. Its tests put a flange on the right
 * edge, change it, update the part and then compare the solids, the radius or the error text.
 * Results are read after an update, which gives 0 when the part is good and 1 when a feature
 * fails. The later tests build parts of their own, where two flanges meet or cover each other in
 * the flat pattern and must warn of it.
 */
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELIPwuRelation.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/PartParameters.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kRadius = 3, kOuter = 5, kDeveloped = (3 + 0.4 * 2) * kPi / 2;

// A plate of 100 x 60 x 2, and the middle of its edge on the upper right.
class WallWithBend : public testing::Test
{
protected:
  // The members are initialised before this body runs, so the plate is already in the part at this
  // first update. ASSERT_EQ cannot be used in a constructor, because it returns a value-less
  // return.
  WallWithBend() { EXPECT_EQ(part.Update(), 0); }

  ZELISpecObject_var AddFlange(const Flange& flange) { return part.AddFlange(PickEdge(plate, {100, 30, 2}), flange); }

  // Both walls are measured from their inner corner.
  void ExpectBent(double width, double height)
  {
    // The bend takes one inner radius from each wall. With 100 and 18, 112 stay straight and the
    // flat length is about 117.97.
    const double straight = width + height - 2 * kRadius, flat = straight + kDeveloped;
    // The cross-section is two straight pieces, 2 thick, and a quarter ring between both radii.
    // The outer skins lie 2 beyond the inner corner, hence the sizes + 2.
    ExpectSolid(part.Folded(), {.volume = 60 * (2 * straight + kPi / 4 * (kOuter * kOuter - kRadius * kRadius)), .size = {width + 2, 60, height + 2}});
    // 120 is the section of the flat sheet, 60 * 2, so this also proves that the unrolled bend has
    // the full thickness.
    ExpectSolid(part.Flat(), {.volume = 120 * flat, .size = {flat, 60, 2}});
  }

  // Must stay before the plate, whose initialiser already uses the part; members are initialised
  // in the order of their declaration.
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
};

// Goes from the flange to its bend and from there to the cylindrical surface, so the flange must
// have been given a bend.
ZELIJovCylindricalBendSurf_var BendSurfaceOf(const ZELISpecObject_var& flange)
{
  ZELISpecObject_var bend, surface;
  ZELIJov_WallOnEdge_var(flange)->GetBend(bend);
  ZELIJovBend_var(bend)->GetSurface(surface);
  return surface;
}

}

TEST_F(WallWithBend, IsRightFoldedAndFlat)
{
  struct Case
  {
    const char* what;
    Flange flange;
    double width, height;
  };
  // The default height of 20 is measured from the outer skin, which leaves 18 above the inner
  // corner; from inside it is the full 20. On the part the wall takes 2 of the plate's width. With
  // clearance the bend begins at the edge, so the inner corner lies one radius further out, at
  // 103, and the material side no longer matters.
  const Case cases[] = {
    {"up", {}, 100, 18},
    {"up, from inside", {.fromInside = true}, 100, 20},
    {"up, on the part", {.material = -1}, 98, 18},
    {"down", {.side = -1}, 100, 18},
    {"down, from inside", {.side = -1, .fromInside = true}, 100, 20},
    {"down, on the part", {.side = -1, .material = -1}, 98, 18},
    {"clearance", {.clearance = true}, 103, 18},
    {"clearance, on the part", {.material = -1, .clearance = true}, 103, 18},
    {"clearance, down", {.side = -1, .clearance = true}, 103, 18},
  };
  const ZELISpecObject_var flange = AddFlange({});
  // A copy, because the bend is switched on in it below. One flange runs through all cases, so
  // each change must also undo the one before.
  for (Case option : cases) {
    SCOPED_TRACE(option.what);
    option.flange.withBend = true;
    Change(flange, option.flange);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
    ExpectBent(option.width, option.height);
  }
}

TEST_F(WallWithBend, LeansOutwards)
{
  const ZELISpecObject_var flange = AddFlange({.withBend = true});
  for (const double angle : {120., 135., 160.})
    for (const int material : {1, -1}) {
      SCOPED_TRACE(std::to_string(angle) + " degrees, material " + std::to_string(material));
      Change(flange, {.height = 30, .angle = angle, .material = material, .withBend = true});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
      const ZELMeasure folded(part.Folded());
      EXPECT_NEAR(folded.size.z, 30, 1e-4);
      // The angle is the one between the walls, so 120 degrees turn the sheet by 60. The straight
      // length is won from the folded volume: divided by the section of 120, less the ring
      // sector's share. The flat pattern must then have this length plus 3.8 per radian of turn.
      const double turn = kPi * (1 - angle / 180), straight = folded.volume / 120 - turn / 4 * (kOuter * kOuter - kRadius * kRadius);
      ExpectSolid(part.Flat(), {.volume = 120 * (straight + 3.8 * turn), .size = {straight + 3.8 * turn, 60, 2}});
    }
}

TEST_F(WallWithBend, FollowsThePartAndLosesItsBend)
{
  const ZELISpecObject_var flange = AddFlange({.withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  // The wider profile moves the edge from x = 100 to 120, and flange and bend have to move with
  // it.
  Rectangle(120, 60).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  ExpectBent(120, 18);

  Change(flange, {});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // Without the bend the wall only touches the plate: two solids, with the plate at its full 120
  // and the wall 18 above it.
  ExpectSolid(part.Folded(), {.volume = 120 * (120 + 18), .size = {122, 60, 20}, .solids = 2});
  Change(flange, {.withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  ExpectBent(120, 18);
}

// Also where nothing is left between both bends.
TEST_F(WallWithBend, StandsOnAnother)
{
  const ZELISpecObject_var flange = AddFlange({.withBend = true});
  for (const double height : {20., 8.}) {
    Change(flange, {.height = height, .withBend = true});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
    const ZELISpecObject_var second = part.AddFlange(PickEdge(flange, {100, 30, height}), {.withBend = true});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
    // The plate keeps 97 and the second wall 20 - 5 = 15. Between the bends the first wall loses 5
    // at the plate and 3 at the top, where the second one lies on its end: 12 are left of 20, and
    // 0 of 8.
    const double straight = 97 + (height - 8) + 15, flat = straight + 2 * kDeveloped;
    ExpectSolid(part.Folded(), {.volume = 120 * straight + 60 * kPi / 2 * 16, .size = {102, 60, height + 2}});
    ExpectSolid(part.Flat(), {.volume = 120 * flat, .size = {flat, 60, 2}});
    // The next height changes the first flange, which must stand alone again by then.
    LifeCycleObject_var(second)->remove(0);
  }
}

// The reliefs beside a tab take the rest of the plate's end. Another tab stands on the edge that one of them has made.
TEST_F(WallWithBend, StandsInTheNotchBesideAnother)
{
  // The limits leave a tab 30 wide in the middle of the 60, with 15 free on either side.
  const ZELISpecObject_var tab = AddFlange({.withBend = true, .limits = {15, 15}});
  ZELISpecObject_var bend;
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tab);
  ZELIJov_WallOnEdge_var(tab)->GetBend(bend);
  ZELListValZELISpecObject_var ends;
  ZELIJovBend_var(bend)->GetExtremities(ends);
  SetReliefs(ends, ZELSmBendEnd::SquareRelief);
  for (const ZELISpecObject_var& end : ends) ZELISmBendExtremityRelief2L_var(end)->SetAxialLength(15);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tab);
  // The reliefs have cut the plate's end back to x = 93 beside the tab, and this is the new edge.
  const ZELISpecObject_var second = part.AddFlange(PickEdge(tab, {93, 7, 2}), {.withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
  // The plate is whole up to 93, and a neck of 4 * 30 leads to the tab's bend at 97. The second
  // tab's bend begins 3 inside its own edge and takes 3 * 15. Both walls are straight for 20 - 5 =
  // 15.
  const double plate = 93 * 60 + 4 * 30 - 3 * 15, walls = 15 * (30 + 15);
  ExpectSolid(part.Folded(), {.volume = 2 * (plate + walls) + (30 + 15) * kPi / 4 * 16, .size = {102, 60, 20}});
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
}

TEST_F(WallWithBend, KeepsATypedRadiusUntilAClearanceIsFilled)
{
  const ZELISpecObject_var flange = AddFlange({.withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  const ZELIJovCylindricalBendSurf_var surface = BendSurfaceOf(flange);
  ZELISpecObject_var radius;
  surface->GetRadiusParm(radius);
  // As long as the relation is active it drives the radius, so it has to go before a value can be
  // typed.
  ZELIPwuParm_var(radius)->GetDrivingRelation()->Deactivate();
  surface->SetRadiusValue(5);

  struct Step
  {
    bool clearance;
    double radius;
  };
  // The typed 5 lasts until the clearance asks for 3. Taking the clearance away again does not
  // bring the 5 back.
  for (const Step& step : {Step{false, 5}, {true, 3}, {false, 3}}) {
    Change(flange, {.clearance = step.clearance, .withBend = true});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
    double value;
    BendSurfaceOf(flange)->GetRadius(value);
    EXPECT_DOUBLE_EQ(value, step.radius);
  }
}

TEST_F(WallWithBend, FillsItsClearanceWithAnyRadiusOfThePart)
{
  const ZELISpecObject_var flange = AddFlange({.clearance = true, .withBend = true});
  // Zero comes twice, so the way back from a radius to a sharp bend is tried as well.
  for (const double radius : {0., 2., 0.}) {
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(radius);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
    const double straight = 100 + 20 - 2 - radius;         // the bend begins at the edge
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, straight + (radius + 0.4 * 2) * kPi / 2, 1e-4);
  }
}

TEST_F(WallWithBend, SaysWhenItsBendWouldBeginBehindThePart)
{
  const ZELISpecObject_var flange = AddFlange({.withBend = true});
  Change(flange, {.height = 30, .angle = 135, .side = -1, .withBend = true});
  EXPECT_EQ(part.Update(), 1);
  // At 135 degrees the wall's inner skin, which starts at the upper edge, meets the lower skin 2
  // beyond the plate's end. The bend begins radius * tan(22.5) before that point, which reaches
  // the plate only from 2 / 0.41421 = 4.82843 on. A radius of 3 gives 1.24, and 4.83 just
  // suffices.
  EXPECT_NE(ErrorOf(flange).find("a radius of at least 4.82843 mm"), ZELUnicodeString::npos) << ErrorOf(flange);
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4.83);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(3);
  // With clearance the bend starts at the edge whatever the angle, so the radius of 3 is enough
  // again.
  Change(flange, {.height = 30, .angle = 135, .side = -1, .clearance = true, .withBend = true});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
}

TEST_F(WallWithBend, SaysHowHighItMustBe)
{
  const ZELISpecObject_var flange = AddFlange({.height = 4, .withBend = true});
  EXPECT_EQ(part.Update(), 1);
  // The bend alone takes the thickness and the radius, 2 + 3, of a height measured from outside.
  EXPECT_NE(ErrorOf(flange).find("it must be more than 5 mm"), ZELUnicodeString::npos) << ErrorOf(flange);
  ExpectSolid(part.Folded(), {.volume = 12000, .size = {100, 60, 2}});
}

// Two flanges in an inner corner share a place, folded and flat. The flat side of the first one touches the line where the other bends.
struct FlangesInACorner
{
  // The plate is an L, 1 thick, with its inner corner at (50, 40). The leg and the 70 of the other
  // edge must be at least as long as the strip computed below, or the shared square would not fit.
  FlangesInACorner(double leg, double radius, double height) :
    part({1, radius, 0.5}), plate(part.AddWall(Polygon({{0, 0}, {50 + leg, 0}, {50 + leg, 40}, {50, 40}, {50, 110}, {0, 110}})))
  {
    EXPECT_EQ(part.Update(), 0);
    const Flange high{.height = height, .clearance = true, .withBend = true};
    part.AddFlange(PickEdge(plate, {50 + leg / 2, 40, 1}), high);
    second = part.AddFlange(PickEdge(plate, {50, 75, 1}), high);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(second);
    // The flat width of a flange: what stays straight above the bend, and the unrolled bend. As
    // both start from the same corner they share a square of this width, which counts once. At
    // thickness 1 the area is the volume.
    const double strip = height - (radius + 1) + (radius + 0.5) * kPi / 2;
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, (50 + leg) * 40 + 50 * 70 + (leg + 70) * strip - strip * strip, 1e-3);
  }

  SheetPart part;
  const ZELISpecObject_var plate;
  ZELISpecObject_var second;
};

TEST(WallsWithBends, LeaveANarrowOneBesideThemInTheFlatPattern)
{
  // The strip is about 7.5 wide here, so little of the leg of 10 remains beside the shared square.
  // The constructor does the checks.
  FlangesInACorner(10, 3, 6);
}

// There the second wall is as wide as the flat side of the first one.
TEST(WallsWithBends, LeaveOneOfTheirWidthBesideThemInTheFlatPattern)
{
  SheetPart part({1, 3, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {110, 0}, {110, 40}, {50, 40}, {50, 110}, {0, 110}}));
  ASSERT_EQ(part.Update(), 0);
  part.AddFlange(PickEdge(plate, {80, 40, 1}), {.clearance = true, .withBend = true});
  const double developed = 3.5 * kPi / 2;
  // Placed so that, unrolled about x = 50, it covers y from 40 + developed on for 16. That is just
  // the flat side of the first flange, 20 - 4.
  const ZELISpecObject_var wall = part.AddWall(Rectangle(16, 17), {.origin = {53, 40 + developed, 3}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var bend = part.AddBend(plate, wall);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // The second wall adds nothing, since its flat pattern lies wholly within that of the first.
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 110 * 40 + 50 * 70 + 60 * (16 + developed), 1e-3);
  EXPECT_EQ(WarningsOf(bend).Size(), 2);
}

// The bend is part of the wall on the edge, and so are its warnings.
TEST(WallsWithBends, WarnOfEachOtherAsLongAsTheyAreThere)
{
  FlangesInACorner corner(90, 1, 12);
  SheetPart& part = corner.part;
  const ZELISpecObject_var second = corner.second;
  ASSERT_EQ(WarningsOf(second).Size(), 2);
  // The list of warnings is counted from 1.
  EXPECT_NE(WarningsOf(second)[1].find("Wall On Edge.1 runs into the part beside it, Wall On Edge.2,"), ZELUnicodeString::npos) << WarningsOf(second)[1];
  EXPECT_NE(WarningsOf(second)[2].find("Wall On Edge.1 and Wall On Edge.2 cover each other"), ZELUnicodeString::npos) << WarningsOf(second)[2];

  const ZELIPwuParm_var activity = ZELIPwuParmFactory_var(part.GetContainer())->CreateBoolean("Activity", false);
  ZELISpecAttrAccess_var(second)->SetActivityParameter(activity);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(WarningsOf(second).Size(), 0);
  activity->ValuateBoolean(true);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(WarningsOf(second).Size(), 2);
  // Limits of 40 and 40 use up the edge of 70, so the flange fails, and a failed one must not keep
  // old warnings.
  Change(second, {.height = 12, .clearance = true, .withBend = true, .limits = {40, 40}});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(WarningsOf(second).Size(), 0);
}

// It stands on the strip of the plate beside the bend. Long ends leave that, wide reliefs do not. A small flange goes then. Flat, both flanges
// touch: that is told too.
TEST(WallsWithBends, WarnOfAFlangeThatTheyCutOff)
{
  for (const double height : {12., 37.5}) {
    SheetPart part({3, 1});
    const ZELISpecObject_var plate = part.AddWall(Rectangle(77, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var first = part.AddFlange(PickEdge(plate, {77, 30, 0}), {.height = height, .angle = 150, .withBend = true, .limits = {20, 20}});
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var second = part.AddFlange(PickEdge(first, {77, 10, 0}), {.height = 38, .angle = 30, .material = -1, .withBend = true});
    ASSERT_EQ(part.Update(), 0);
    // Taken before the ends change, as the measure for the long ends that must leave the flat
    // pattern alone.
    const double volume = ZELMeasure(part.Flat()).volume;
    ZELISpecObject_var bend;
    ZELIJov_WallOnEdge_var(second)->GetBend(bend);
    ZELListValZELISpecObject_var ends;
    ZELIJovBend_var(bend)->GetExtremities(ends);
    for (const ZELSmBendEnd::Type type : kLongEnds) {
      SetReliefs(ends, type);
      EXPECT_EQ(part.Update(), 0);
      EXPECT_EQ(WarningsOf(second).Size(), 1);
      EXPECT_NEAR(ZELMeasure(part.Flat()).volume, volume, 1e-3);
    }

    SetReliefs(ends, ZELSmBendEnd::SquareRelief);
    // The first flange stands from y = 20 to 40. A relief of 25 that starts at the end of the
    // strip, at 20, reaches 45 and so cuts through its whole foot.
    for (const ZELISpecObject_var& end : ends) ZELISmBendExtremityRelief2L_var(end)->SetAxialLength(25);
    EXPECT_EQ(part.Update(), 0);
    ASSERT_EQ(WarningsOf(second).Size(), 2);
    EXPECT_TRUE(WarningsOf(second)[1].starts_with("Wall On Edge.2 cuts off a piece of Wall On Edge.1, near (")) << WarningsOf(second)[1];
  }
}

// A step that is as high as the two sheets that it joins, or little higher.
TEST(WallsWithBends, FollowEachOtherCloselyWithoutRadius)
{
  for (const double height : {4., 5.}) {
    SheetPart part;
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(0);
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var step = part.AddFlange(PickEdge(plate, {100, 30, 2}), {.height = height, .material = -1, .withBend = true});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(step);
    const ZELISpecObject_var flange = part.AddFlange(PickEdge(step, {100, 30, height}), {.material = -1, .withBend = true});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
    // The three lengths are outer ones. Each sharp bend takes the thickness from both its sides
    // and gives back 0.8 * pi / 2, about 1.26. With a height of 4 nothing straight is left between
    // the bends.
    const double length = 100 + height + 20 - 2 * (2 * 2 - 0.4 * 2 * kPi / 2);
    ExpectSolid(part.Flat(), {.volume = 120 * length, .size = {length, 60, 2}});
  }
}
