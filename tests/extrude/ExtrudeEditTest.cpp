// What becomes of the walls and bends when their profile is edited.
#include "document/ZELLifeCycleObject.h"
#include "extrude/ExtrudePart.h"
#include "sheet-metal/ParameterManagers.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr int kNew = -1;

// Curve by curve, the drawing takes the place of what is in the sketch: `kept` tells which curve moves there, counted from 0. An arc
// keeps its angle. What is not kept is deleted.
void Edit(const ZELISpecObject_var& sketch, const Drawing& drawing, const std::vector<int>& kept)
{
  const ZELListValZELISpecObject_var old = ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName());
  const ZELISpecObject_var model = drawing.In(sketch->GetFeatContainer());
  const ZELListValZELISpecObject_var wanted = ZELISketch_var(model)->GetComponents(ZELI2DCurve::ClassName());
  for (int index = 0; index < old.Size(); ++index)
    if (std::ranges::find(kept, index) == kept.end()) LifeCycleObject_var(old[index + 1])->remove(0);

  for (std::size_t position = 0; position < kept.size(); ++position) {
    const ZELI2DCurve_var target = wanted[position + 1];
    ZELI2DPoint_var ends[2], places[2];
    target->GetStartPoint(places[0]);
    target->GetEndPoint(places[1]);
    double uv[2][2];
    for (const int end : {0, 1}) places[end]->GetCoordinates(uv[end]);
    if (kept[position] == kNew) {
      ZELI2DWFFactory_var(sketch)->CreateLine(uv[0], uv[1]);
      continue;
    }
    const ZELI2DCurve_var curve = old[kept[position] + 1];
    curve->GetStartPoint(ends[0]);
    curve->GetEndPoint(ends[1]);
    for (const int end : {0, 1}) ends[end]->SetCoordinates(uv[end]);
  }
  LifeCycleObject_var(model)->remove(0);
}

}

// A channel whose bends have the K factor 0.3 and 0.5. Whatever still has its line or arc in the sketch is the same feature afterwards.
TEST(EditedExtrude, KeepsWhatItsProfileStillHas)
{
  using enum ZELIJov_Extrude::ExtrudeType;
  constexpr double quarter = std::numbers::pi / 2;
  const Drawing channel = Path().Line(25).Arc(5, 90).Line(35).Arc(5, 90).Line(25);
  struct Case
  {
    const char* what;
    Drawing drawing;
    std::vector<int> kept;
    int stay, all, solids;                                 // features, and sheets
    double length;                                         // flat, together
  };
  const Case cases[] = {
    {"longer", Path().Line(30).Arc(5, 90).Line(40).Arc(5, 90).Line(20), {0, 1, 2, 3, 4}, 5, 5, 1, 90 + 11.6 * quarter},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    ExtrudePart part;
    const ZELISpecObject_var extrude = part.AddExtrude(channel);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    const ZELListValZELISpecObject_var before = GeneratedBy(extrude);

    ZELISpecObject_var sketch;
    ZELIJov_Extrude_var(extrude)->GetProfile(sketch);
    Edit(sketch, test.drawing, test.kept);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    const ZELListValZELISpecObject_var after = GeneratedBy(extrude);
    EXPECT_EQ(after.Size(), test.all);
    EXPECT_EQ(std::ranges::count_if(after, [&](const ZELISpecObject_var& feature) { return before.Locate(feature) > 0; }), test.stay);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), test.solids);
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * test.length, 1e-3);
  }
}
