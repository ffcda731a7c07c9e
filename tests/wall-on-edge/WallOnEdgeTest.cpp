#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "support/SheetPart.h"
#include <cmath>
#include <gtest/gtest.h>

namespace {

// A plate of 100 x 60 x 2, and the middle of its edge on the upper right.
class WallOnEdge : public testing::Test
{
protected:
  WallOnEdge() { EXPECT_EQ(part.Update(), 0); }

  ZELISpecObject_var AddFlange(const Flange& flange) { return part.AddFlange(PickEdge(plate, {100, 30, 2}), flange); }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
};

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
  ExpectSolid(part.Folded(), {.volume = 2 * (100 * 60 + 45 * 18 + 45 * 15), .size = {117, 60, 22}, .solids = 3});

  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  Rectangle(120, 80).Redraw(sketch);
  part.SetThickness(3);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
  ExpectSolid(part.Folded(), {.volume = 3 * (120 * 80 + 65 * 17 + 65 * 15), .size = {138, 80, 23}, .solids = 3});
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
  ExpectSolid(part.Folded(), {.volume = 2 * (100 * 60 + 18 * ((26.5 + 40) / 2 - 2 * 5 / 4.)), .size = {102, 60, 20}, .solids = 2});
}

TEST_F(WallOnEdge, SaysWhatIsWrong)
{
  struct Case
  {
    ZELMathPoint edge;
    Flange flange;
    const char* reason;
  };
  const Case cases[] = {
    {{100, 30, 2}, {.height = 1}, "Its length of 1 mm leaves nothing of the wall: it must be more than 2 mm."},
    {{100, 30, 2}, {.limits = {40, 40}}, "Its limits of 40 mm and 40 mm leave nothing of the wall."},
    {{100, 60, 1}, {}, "It cannot stand on this edge"},
  };
  for (const Case& bad : cases) {
    const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, bad.edge), bad.flange);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(flange).find(bad.reason), ZELUnicodeString::npos) << ErrorOf(flange);
    ExpectSolid(part.Folded(), {.volume = 12000, .size = {100, 60, 2}});       // the part stands without it
    LifeCycleObject_var(flange)->remove(0);
  }
}
