/*
 * Checks walls that stand on a plate's edge without a bend: where they end, how they follow the
 * part, and what they say when they cannot be built. The fixture makes a plate with a hole, and
 * the tests add a flange, change its form or its inputs, update the part and measure the folded
 * solid. Failing flanges are put right or given another edge afterwards, to show that they
 * recover. The last tests watch for objects left over after changes and for a form that must
 * survive another way of measuring its length.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "support/SheetPart.h"
#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

namespace {

// The plate's area less the hole of radius 10, about 5685.84; the tests multiply it by the
// thickness.
constexpr double kPi = std::numbers::pi, kPlate = 100 * 60 - 100 * kPi;

// A plate of 100 x 60 x 2 with a hole, and the middle of its edge on the upper right.
class WallOnEdge : public testing::Test
{
protected:
  WallOnEdge() { EXPECT_EQ(part.Update(), 0); }

  ZELISpecObject_var AddFlange(const Flange& flange) { return part.AddFlange(PickEdge(plate, {100, 30, 2}), flange); }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60).WithHole({30, 30}, 10));
};

// The right end in x and the lowest and highest z. The left end is the plate's own and is not
// compared.
struct Extent
{
  double right, low, high;
};

void ExpectExtent(const ZELBody_var& body, const Extent& expected)
{
  ZELMathBox box;
  ZELMathPoint low, high;
  body->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  EXPECT_NEAR(high.x, expected.right, 1e-4);
  EXPECT_NEAR(low.z, expected.low, 1e-4);
  EXPECT_NEAR(high.z, expected.high, 1e-4);
}

}

TEST_F(WallOnEdge, IsAsHighAsItIsMeasured)
{
  const double s = std::sqrt(3) / 2, cot = 1 / std::sqrt(3);                   // of 60 degrees; the cosine is 1/2
  struct Case
  {
    const char* what;
    Flange flange;
    Extent extent;
  };
  // The flange is put on the upper edge, at z = 2. Upwards its 20 count from the lower skin,
  // downwards from the upper one, which gives -18; from inside they count from the other skin.
  // Leaning outwards by 120 degrees, the inner skin rises 18 from the edge, and the outer one lies
  // 2 * s further right: 112.12. With clearance the outer skin leaves a circle of radius 5 about
  // (100, 5) at z = 2.5 and rises 16.5 to its end at 19.
  const Case cases[] = {
    {"up", {}, {102, 0, 20}},
    {"up, from inside", {.fromInside = true}, {102, 0, 22}},
    {"up, on the part", {.material = -1}, {100, 0, 20}},
    {"down", {.side = -1}, {102, -18, 2}},
    {"down, from inside", {.side = -1, .fromInside = true}, {102, -20, 2}},
    {"down, on the part", {.side = -1, .material = -1}, {100, -18, 2}},
    {"clearance", {.clearance = true}, {105, 0, 20}},
    {"clearance, on the part", {.material = -1, .clearance = true}, {105, 0, 20}},
    {"clearance, down", {.side = -1, .clearance = true}, {105, -18, 2}},
    {"clearance, down, from inside", {.side = -1, .fromInside = true, .clearance = true}, {105, -20, 2}},
    {"leaning outwards", {.angle = 120}, {100 + 18 * cot + 2 * s, 0, 20}},
    {"leaning outwards, on the part", {.angle = 120, .material = -1}, {100 + 17 * cot, 0, 20}},
    {"leaning inwards", {.angle = 60}, {100 + 2 * s, 0, 20}},
    {"leaning inwards, on the part", {.angle = 60, .material = -1}, {100, 0, 20}},
    {"leaning outwards, down", {.angle = 120, .side = -1}, {100 + 20 * cot + 2 * s, -18, 3}},
    {"leaning outwards, clearance", {.angle = 120, .clearance = true}, {100 + 5 * s + 16.5 * cot, 0, 20}},
    {"leaning outwards, on the part, clearance", {.angle = 120, .material = -1, .clearance = true}, {100 + 5 * s + 16.5 * cot, 0, 20}},
  };
  // One flange takes all forms in turn, so nothing of an earlier form may remain.
  const ZELISpecObject_var flange = AddFlange({});
  for (const Case& option : cases) {
    SCOPED_TRACE(option.what);
    Change(flange, option.flange);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
    ExpectExtent(part.Folded(), option.extent);
  }
}

TEST_F(WallOnEdge, FollowsThePart)
{
  const ZELISpecObject_var flange = AddFlange({.limits = {5, 10}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  const ZELISpecObject_var second = part.AddFlange(PickEdge(flange, {102, 30, 20}), {.height = 15, .fromInside = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
  // The limits leave 60 - 15 = 45 of the edge. The first wall has 18 above the plate, and the
  // second reaches 15 out from its outer skin at 102. Without bends the three walls stay separate
  // solids.
  ExpectSolid(part.Folded(), {.volume = 2 * (kPlate + 45 * 18 + 45 * 15), .size = {117, 60, 22}, .solids = 3});

  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  // The hole stays in the sketch although this rectangle has none, as the volume below shows.
  Rectangle(120, 80).Redraw(sketch);
  part.SetThickness(3);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
  // Now 80 - 15 = 65 are left of the edge, and 20 - 3 = 17 of the height. The width is 120 + 3 +
  // 15.
  ExpectSolid(part.Folded(), {.volume = 3 * (120 * 80 - 100 * kPi + 65 * 17 + 65 * 15), .size = {138, 80, 23}, .solids = 3});
}

TEST_F(WallOnEdge, EndsOnPlanes)
{
  const ZELISpecObject_var flange = AddFlange({.limits = {0, 2}});
  const ZELIJov_WallOnEdge_var wall = flange;
  const double origin[] = {0, 40, 20}, along[] = {1, 0, 0}, up[] = {0, 3, 4};  // the side is 5/4 as long as high
  const ZELISpecObject_var slope = ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up);
  wall->SetRefPlane(slope, 2);
  wall->SetRefLimit(1, 2);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // The plane crosses the wall at y = 26.5 at its foot, z = 2, and at y = 40 at its top, z = 20.
  // The limit of 2 is measured square to the plane, which makes 2.5 along the edge. The mean width
  // is 33.25 - 2.5 = 30.75.
  ExpectSolid(part.Folded(), {.volume = 2 * (kPlate + 18 * ((26.5 + 40) / 2 - 2 * 5 / 4.)), .size = {102, 60, 20}, .solids = 2});
}

TEST_F(WallOnEdge, SaysWhatIsWrong)
{
  struct Case
  {
    ZELMathPoint edge;
    Flange flange;
    const char* reason;
  };
  // In turn: a length within the thickness of 2, limits that exceed the edge of 60, the upright
  // edge at the plate's corner, and the rim of the hole, which is round.
  const Case cases[] = {
    {{100, 30, 2}, {.height = 1}, "Its length of 1 mm leaves nothing of the wall: it must be more than 2 mm."},
    {{100, 30, 2}, {.limits = {40, 40}}, "Its limits of 40 mm and 40 mm leave nothing of the wall."},
    {{100, 60, 1}, {}, "It cannot stand on this edge: choose one where the sheet ends."},
    {{20, 30, 2}, {}, "Its edge is not one straight line"},
  };
  for (const Case& bad : cases) {
    const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, bad.edge), bad.flange);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(flange).find(bad.reason), ZELUnicodeString::npos) << ErrorOf(flange);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);                         // the part stands without it

    // With a good edge and the default form the same flange must recover. It is then removed, so
    // that the next case starts from the bare plate.
    ZELIJov_WallOnEdge_var(flange)->SetEdge(PickEdge(plate, {100, 30, 2}));
    Change(flange, {});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
    LifeCycleObject_var(flange)->remove(0);
  }
}

TEST_F(WallOnEdge, MissesItsEdge)
{
  const ZELISpecObject_var other = part.AddWall(Rectangle(10, 10), {.origin = {0, 0, 50}});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(other, {10, 5, 52}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // Takes away the wall that owns the edge, while the flange stays in the part.
  LifeCycleObject_var(other)->remove(0);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(flange).find("Its edge no longer exists: choose another one."), ZELUnicodeString::npos) << ErrorOf(flange);

  const ZELISpecAttrAccess_var attributes = flange;
  const ZELUnicodeString edge = "WallOnEdge_Edge";
  ZELBaseUnknown_var picked = PickEdge(plate, {100, 30, 2});
  // The first pair is spelled out to give the list its type; the second is converted to it. An
  // edge is accepted, a face is not.
  for (const auto& [element, expected] : {std::pair(ZELISpecObject_var(picked), 1), {PickFace(plate, {100, 30, 1}), 0}}) {
    ZELUnicodeString message;
    // Neither of the expected answers, so a call that leaves it untouched is noticed.
    int valid = -1;
    EXPECT_EQ(ZELIReplace_var(flange)->IsElementValidForReplace(edge, element, message, valid, {}), S_OK);
    EXPECT_EQ(valid, expected);
  }
  ASSERT_EQ(ZELIReplace_var(flange)->Replace(edge, picked, attributes->GetSpecObject(attributes->GetAttrKey(edge))), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
  ExpectExtent(part.Folded(), {102, 0, 20});
}

TEST_F(WallOnEdge, LeavesNothingBehindWhenItMoves)
{
  const auto countObjects = [&] {
    ZELListValZELBaseUnknown_var objects;
    part.GetContainer()->ListMembers(ZELISpecObject::ClassName(), objects);
    return objects.Size();
  };
  const ZELISpecObject_var flange = AddFlange({});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // Counted after the first update, so that whatever the flange needs for itself is already
  // included.
  const int objects = countObjects();
  // The angles pass from leaning inwards to leaning outwards, which changes the construction and
  // not just its numbers.
  for (const double angle : {80, 100, 120}) {
    Change(flange, {.angle = angle});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  }
  EXPECT_EQ(countObjects(), objects);
}

TEST_F(WallOnEdge, KeepsItsFormWhenItsLengthIsMeasuredAlongIt)
{
  // Leaning walls, because on these the height and the length along the wall differ by more than
  // at a right angle.
  for (const Flange& form : {Flange{.angle = 120}, {.angle = 60, .side = -1, .material = -1}, {.angle = 70, .side = -1, .clearance = true}}) {
    const ZELISpecObject_var flange = AddFlange(form);
    const ZELIJov_WallOnEdge_var wall = flange;
    ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
    const double volume = ZELMeasure(part.Folded()).volume;

    for (const int reference : {1, 0}) {
      // The number is converted before the reference is switched, and both come before the update.
      // With only one of the two done, the wall would get another size.
      reference ? wall->ConvertLengthToWallLength(2) : wall->ConvertWallLengthToLength(2);
      wall->SetReference(reference);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
    }
    double height;
    wall->GetLength(height);
    // After the way there and back the length must again be the one that was first given.
    EXPECT_NEAR(height, form.height, 1e-9);
    LifeCycleObject_var(flange)->remove(0);
  }
}
