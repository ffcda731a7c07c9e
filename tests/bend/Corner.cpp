#include "Corner.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "object-modeler/ZELError.h"
#include <gtest/gtest.h>
#include <numbers>

static void Join(const ZELIJovBend_var& bend, const ZELISpecObject_var& first, const ZELISpecObject_var& second)
{
  ASSERT_TRUE(bend) << ZELError::ZELGetLastError()->GetNLSMessage();
  EXPECT_EQ(bend->SetFirstSupport(first), S_OK);
  EXPECT_EQ(bend->SetSecondSupport(second), S_OK);
}

Corner::Corner(const CornerShape& shape, const Sheet& sheet) : SheetPart(sheet)
{
  const double angle = shape.openAngle * std::numbers::pi / 180;
  base = AddWall(shape.base);
  const std::array<double, 3> upwards{-std::cos(angle), 0, std::sin(angle)};
  wall = AddWall(Rectangle(shape.end - shape.start, 40), {.origin = {100, shape.end, 0}, .horizontal = {0, -1, 0}, .vertical = upwards});
}

ZELISpecObject_var Corner::AddBend(const ZELISpecObject_var& first, const ZELISpecObject_var& second)
{
  ZELISpecObject_var bend;
  GetFactory()->CreateCylindricalBend(GetPart(), bend);
  Join(bend, first, second);
  return bend;
}

ZELISpecObject_var Corner::AddConicalBend(const ZELISpecObject_var& first, const ZELISpecObject_var& second, double radius1, double radius2)
{
  ZELISpecObject_var bend;
  GetFactory()->CreateConicalBend(GetPart(), bend);
  Join(bend, first, second);
  const ZELIJovInternalConicalBend_var cone = bend;
  EXPECT_EQ(cone->SetFirstRadius(radius1), S_OK);
  EXPECT_EQ(cone->SetSecondRadius(radius2), S_OK);
  return bend;
}
