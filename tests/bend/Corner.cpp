/*
 * Builds the corner shared by the bend tests and works out what the finished bend must measure.
 * Corner adds the base first and the wall second, so error messages call them Wall.1 and Wall.2.
 */
#include "Corner.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalBend.h"
#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

Corner::Corner(const CornerShape& shape, const Sheet& sheet) : SheetPart(sheet)
{
  const double angle = shape.openAngle * std::numbers::pi / 180;
  base = AddWall(shape.base);
  // At 90 degrees this points straight up, at 60 it leans back over the base, and at 180 it goes
  // on in the plane of the base.
  const std::array<double, 3> upwards{-std::cos(angle), 0, std::sin(angle)};
  wall = AddWall(Rectangle(shape.end - shape.start, 40), {.origin = {100, shape.end, 0}, .horizontal = {0, -1, 0}, .vertical = upwards});
}

BentCorner::BentCorner(double openAngle)
{
  // The bend takes (3 + 2) * tan(turn / 2) from each wall: 5 mm at 90 degrees, 8.66 mm at 60.
  const double turn = (180 - openAngle) * std::numbers::pi / 180, straight = 100 + 40 - 2 * (3 + 2) * std::tan(turn / 2);
  flatLength = straight + turn * (3 + 0.4 * 2);
  folded = 60 * 2 * (straight + turn * (3 + 2 / 2.));
  flat = 60 * 2 * flatLength;
}

ZELISpecObject_var AddConicalBend(SheetPart& part, const ZELISpecObject_var& first, const ZELISpecObject_var& second, double radius1,
                                  double radius2)
{
  ZELISpecObject_var bend;
  part.GetFactory()->CreateConicalBend(part.GetPart(), bend);
  EXPECT_EQ(ZELIJovBend_var(bend)->SetFirstSupport(first), S_OK);
  EXPECT_EQ(ZELIJovBend_var(bend)->SetSecondSupport(second), S_OK);
  const ZELIJovInternalConicalBend_var cone = bend;
  EXPECT_EQ(cone->SetFirstRadius(radius1), S_OK);
  EXPECT_EQ(cone->SetSecondRadius(radius2), S_OK);
  return bend;
}
