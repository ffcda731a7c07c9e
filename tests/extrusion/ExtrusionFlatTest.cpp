#include "extrusion/ExtrusionPart.h"
#include "interfaces/ZELIJov_Wall.h"
#include "support/FeatureResults.h"
#include <gtest/gtest.h>

// Drawn on the front of the part, where x runs to the right and z upwards. The sheet goes to the back, and lies on the left of the profile.
static ZELIJov_Extrude_var AddFromFront(SheetPart& part, const Drawing& drawing, double width)
{
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing, {.vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  extrusion->SetLength(0, width);
  extrusion->SetLength(1, 0);
  return extrusion;
}

TEST(ExtrusionFlat, IsAsLongAsItsMiddle)
{
  const struct
  {
    Drawing drawing;
    int type;
    double length;
  } cases[] = {{Hook(), ZELIJov_Extrude::Top, 99.07964}, {Hook(), ZELIJov_Extrude::Bottom, 91.93805},
               {Zed(), ZELIJov_Extrude::Top, 105.93805},
               {Zed(), ZELIJov_Extrude::Bottom, 105.93805}};
  for (const auto& [drawing, type, length] : cases) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
    extrusion->SetExtrudeType(type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    ExpectSolid(part.Flat(), {.volume = 2 * 60 * length, .size = {length, 2, 60}});
  }
}

TEST(ExtrusionFlat, GoesOnFromAPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {120, 0}, {120, 30}}), 60);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 17553.982, 1e-3);
  ExpectSolid(part.Flat(), {.volume = 2 * 60 * 145.96903, .size = {145.96903, 60, 2}});
}

TEST(ExtrusionFlat, CarriesTheSecondPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELIJov_Wall_var standing = part.AddWall(Rectangle(60, 40), {.origin = {122, 0, 40}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  standing->SetMaterialDir(-1);
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {122, 0}, {122, 40}}), 40);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 21462.655, 1e-3);
  const double strip = 197.96903 - 140;
  ExpectSolid(part.Flat(), {.volume = 2 * (6000 + 2400 + 40 * strip), .size = {197.96903, 60, 2}});
}
