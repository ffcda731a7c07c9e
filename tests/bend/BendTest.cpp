#include "interfaces/ZELIJovBend.h"
#include "object-modeler/ZELError.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

// A base of 100 x 60 with a wall of 40 mm height on its far edge, drawn up to their common outer corner.
struct Corner : SheetPart
{
  explicit Corner(double openAngle = 90)
  {
    const double angle = openAngle * kPi / 180;
    base = AddWall(Rectangle(100, 60));
    const std::array<double, 3> upwards{-std::cos(angle), 0, std::sin(angle)};
    wall = AddWall(Rectangle(60, 40), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = upwards});
  }

  ZELISpecObject_var base, wall;
};

}

TEST(Bend, JoinsTwoWalls)
{
  Corner part;
  ZELISpecObject_var feature;
  const HRESULT status = part.GetFactory()->CreateCylindricalBend(part.GetPart(), feature);
  ASSERT_EQ(status, S_OK) << (ZELError::ZELGetLastError(status) ? ZELError::ZELGetLastError(status)->GetNLSMessage() : "");
  const ZELIJovBend_var bend = feature;
  EXPECT_EQ(bend->SetFirstSupport(part.base), S_OK);
  EXPECT_EQ(bend->SetSecondSupport(part.wall), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  ExpectSolid(part.Folded(), {.volume = 16353.982237, .size = {100, 60, 40}});
  ExpectSolid(part.Flat(), {.volume = 16316.283125, .size = {135.969026, 60, 2}});
}
