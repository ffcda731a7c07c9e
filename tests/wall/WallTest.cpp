#include "interfaces/ZELIJov_Wall.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

constexpr double kPi = std::numbers::pi;

TEST(Wall, IsBuiltFoldedAndFlat)
{
  SheetPart part{{.thickness = 2}};
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60).WithHole({30, 30}, 10));
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  const Solid plate{.volume = 2 * (100 * 60 - kPi * 100), .size = {100, 60, 2}};
  ExpectSolid(part.Folded(), plate);
  ExpectSolid(part.Flat(), plate);
}
