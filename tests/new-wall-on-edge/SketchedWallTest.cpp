#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kBendArea = 4 * kPi, kDeveloped = (3 + 0.4 * 2) * kPi / 2;    // radius 3, thickness 2

}

// The outline stands on the upper right edge of the plate, 40 wide, with a hole in it.
TEST(SketchedWall, HasItsOutlineFoldedAndFlat)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const SketchPlane upright = {.origin = {100, 10, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
  const ZELISpecObject_var sketch = part.AddSketch(Rectangle(40, 30).WithHole({20, 20}, 5), upright);
  const ZELISpecObject_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  const ZELIJovNewWallOnEdge_var feature = wall;
  feature->SetType(ZELIJovNewWallOnEdge::SketchBased);
  feature->SetEdge(PickEdge(plate, {100, 30, 2}));
  ASSERT_EQ(feature->SetWallProfile(sketch), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);

  const double hole = 2 * kPi * 25;
  ExpectSolid(part.Folded(), {.volume = 2 * (6000 - 3 * 40) + 40 * kBendArea + 40 * 27 * 2 - hole, .size = {102, 60, 32}});
  const double length = 97 + kDeveloped + 27;
  ExpectSolid(part.Flat(), {.volume = 2 * (6000 + 40 * (length - 100)) - hole, .size = {length, 60, 2}});

  Rectangle(40, 35).WithHole({20, 20}, 5).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, 37, 1e-4);
}
