// The sketch that holds the wall's profile, and the plane under it.
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecObject.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <algorithm>
#include <cmath>

namespace {

// Origin, horizontal and vertical direction, as sketches and planes take them.
using Placement = std::array<std::array<double, 3>, 3>;

// Both overloads give origin, horizontal and vertical in the same order, so a frame and an
// existing sketch can be compared number by number.
Placement PlacementOf(const ZELMathAxis& frame)
{
  const ZELMathPoint& origin = frame.GetOrigin();
  const ZELMathVector &u = frame.GetFirstDirection(), &v = frame.GetSecondDirection();
  return {{{origin.x, origin.y, origin.z}, {u.x, u.y, u.z}, {v.x, v.y, v.z}}};
}

Placement PlacementOf(const ZELISketch_var& sketch)
{
  Placement place;
  sketch->GetAbsoluteAxis(place[0].data(), place[1].data(), place[2].data());
  return place;
}

// Directions must agree well: a thousandth is a millimetre at the end of a long wall.
bool IsSame(const Placement& a, const Placement& b)
{
  // One tolerance serves the coordinates of the origin and the directions. A direction that is off
  // by 1e-7 moves a point 10000 away by 0.001.
  const auto isNear = [](double x, double y) { return std::abs(x - y) < 1e-7; };
  return std::ranges::equal(a, b, [&](const auto& x, const auto& y) { return std::ranges::equal(x, y, isNear); });
}

}

ZELISpecObject_var ZELJov_WallOnEdge_BuildToolsImpl::CreateWallSketch(const ZELMathAxis& frame, const Corners& corners) const
{
  const auto [origin, horizontal, vertical] = PlacementOf(frame);
  const ZELISketchFactory_var sketches = feature->GetFeatContainer();
  const ZELISpecObject_var sketch = sketches->CreateSketch(origin.data(), horizontal.data(), vertical.data());
  generator->AppendInTool(sketch);
  ZELISketch_var(sketch)->SetSupport(CreateSupport(frame));

  const ZELI2DWFFactory_var drawing = sketch;
  std::array<ZELI2DCurve_var, 4> sides;
  for (int side = 0; side < 4; ++side) sides[side] = drawing->CreateLine(corners[side].data(), corners[(side + 1) % 4].data());
  // Each line is drawn with end points of its own, so here the end of each side becomes the very
  // point at which the next side starts. Side 3 takes the start of side 0, which closes the
  // outline.
  for (int side = 0; side < 4; ++side) {
    ZELI2DPoint_var corner;
    sides[(side + 1) % 4]->GetStartPoint(corner);
    sides[side]->SetEndPoint(corner);
  }
  return sketch;
}

ZELISpecObject_var ZELJov_WallOnEdge_BuildToolsImpl::CreateSupport(const ZELMathAxis& frame) const
{
  const auto [origin, horizontal, vertical] = PlacementOf(frame);
  const ZELIGSMFactory_var planes = feature->GetFeatContainer();
  const ZELISpecObject_var plane = planes->CreatePlane(origin.data(), horizontal.data(), vertical.data());
  generator->AppendInTool(plane);
  return plane;
}

// Moves the four lines that the sketch already has instead of drawing new ones, so they stay the
// same objects from build to build.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::UpdateWallSketch(const ZELISpecObject_var& profile, const ZELMathAxis& frame,
                                                           const Corners& corners) const
{
  const ZELISketch_var sketch = profile;
  const ZELListValZELISpecObject_var lines = sketch ? sketch->GetComponents(ZELI2DLine::ClassName()) : ZELListValZELISpecObject_var();
  // Four or five lines pass, with before as 0 or 1. A missing sketch gives an empty list and thus
  // -4, so it fails here before anything is called on it.
  const int before = lines.Size() - 4;                     // the sketch may begin with a line that is no side
  if (before != 0 && before != 1) return Fail("ZELJovD_WallOnEdge_Error_ERR_0016");

  if (const Placement place = PlacementOf(frame); !IsSame(place, PlacementOf(sketch))) {
    ZELISpecObject_var oldSupport;
    sketch->GetSupport(oldSupport);
    sketch->SetAbsoluteAxis(place[0].data(), place[1].data(), place[2].data());
    sketch->SetSupport(CreateSupport(frame));
    // The old plane goes only after the sketch has its new one, and only if it has the same father
    // as the profile. A support that sits elsewhere is left alone.
    if (oldSupport && oldSupport->GetFather() == profile->GetFather()) LifeCycleObject_var(oldSupport)->remove(1);
  }
  for (int side = 0; side < 4; ++side) {
    const Corner &start = corners[side], &end = corners[(side + 1) % 4];
    const double vector[] = {end[0] - start[0], end[1] - start[1]};
    ZELI2DLine_var(lines[before + side + 1])->SetLine(start.data(), vector);
  }
  return S_OK;
}
