#include "interfaces/ZELIJov_Extrude.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

namespace {

// Line 40, arc of radius 5 and 90 degrees to the left, line 20, a corner to the left, line 30.
Drawing Hook()
{
  return Drawing({Drawing::Line{{0, 0}, {40, 0}}, Drawing::Arc{{40, 5}, 5, -90, 0}, Drawing::Line{{45, 5}, {45, 25}},
                  Drawing::Line{{45, 25}, {15, 25}}});
}

Drawing Zed() { return Polyline({{0, 0}, {40, 0}, {40, 30}, {80, 30}}); }

// 60 wide, from the plane of the sketch.
ZELIJov_Extrude_var AddExtrusion(SheetPart& part, const Drawing& drawing, const SketchPlane& plane = {})
{
  ZELISpecObject_var made;
  part.GetFactory()->CreateExtrusion(part.GetPart(), made);
  const ZELIJov_Extrude_var extrusion = made;
  extrusion->SetProfile(part.AddSketch(drawing, plane), true, true, true);
  extrusion->SetLength(0, 0);
  extrusion->SetLength(1, 60);
  return extrusion;
}

}

TEST(Extrusion, IsABentSheet)
{
  const struct
  {
    Drawing drawing;
    int type;
    double volume;
  } cases[] = {{Hook(), ZELIJov_Extrude::Top, 11964.956}, {Hook(), ZELIJov_Extrude::Bottom, 11107.964}, {Zed(), ZELIJov_Extrude::Top, 12787.964}};
  for (const auto& [drawing, type, volume] : cases) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
    extrusion->SetExtrudeType(type);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-3);
  }
}
