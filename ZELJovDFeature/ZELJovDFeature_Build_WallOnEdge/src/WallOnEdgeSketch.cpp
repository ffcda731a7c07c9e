// The sketch that holds the wall's profile, and the plane under it.
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecObject.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"

namespace {

// As sketches and planes take and give them.
using Triple = std::array<double, 3>;

template <class T> Triple TripleOf(const T& coordinates)
{
  return {coordinates.x, coordinates.y, coordinates.z};
}

struct Placement
{
  explicit Placement(const ZELMathAxis& frame) :
    origin(TripleOf(frame.GetOrigin())), horizontal(TripleOf(frame.GetFirstDirection())), vertical(TripleOf(frame.GetSecondDirection())) {}
  explicit Placement(const ZELISketch_var& sketch) { sketch->GetAbsoluteAxis(origin.data(), horizontal.data(), vertical.data()); }

  bool IsNear(const Placement& other) const
  {
    const auto isNear = [](double a, double b) { return std::abs(a - b) <= ZELGetDefaultTolerance().GetToleranceValue(); };
    return std::ranges::equal(origin, other.origin, isNear) && std::ranges::equal(horizontal, other.horizontal, isNear) &&
           std::ranges::equal(vertical, other.vertical, isNear);
  }

  Triple origin, horizontal, vertical;
};

}

ZELISpecObject_var ZELJov_WallOnEdge_BuildToolsImpl::CreateWallSketch(const ZELMathAxis& frame, const Corners& corners) const
{
  const Placement place(frame);
  const ZELISpecObject_var sketch = ZELISketchFactory_var(feature->GetFeatContainer())
                                      ->CreateSketch(place.origin.data(), place.horizontal.data(), place.vertical.data());
  generator->AppendInTool(sketch);
  ZELISketch_var(sketch)->SetSupport(CreateSupport(frame));

  const ZELI2DWFFactory_var drawing = sketch;
  std::array<ZELI2DCurve_var, 4> sides;
  for (int side = 0; side < 4; ++side) sides[side] = drawing->CreateLine(corners[side].data(), corners[(side + 1) % 4].data());
  for (int side = 0; side < 4; ++side) {
    ZELI2DPoint_var corner;
    sides[(side + 1) % 4]->GetStartPoint(corner);
    sides[side]->SetEndPoint(corner);
  }
  return sketch;
}

ZELISpecObject_var ZELJov_WallOnEdge_BuildToolsImpl::CreateSupport(const ZELMathAxis& frame) const
{
  const Placement place(frame);
  const ZELISpecObject_var plane = ZELIGSMFactory_var(feature->GetFeatContainer())
                                     ->CreatePlane(place.origin.data(), place.horizontal.data(), place.vertical.data());
  generator->AppendInTool(plane);
  return plane;
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::UpdateWallSketch(const ZELISpecObject_var& profile, const ZELMathAxis& frame,
                                                           const Corners& corners) const
{
  const ZELISketch_var sketch = profile;
  const ZELListValZELISpecObject_var lines = sketch ? sketch->GetComponents(ZELI2DLine::ClassName()) : ZELListValZELISpecObject_var();
  const int before = lines.Size() - 4;                     // the sketch may begin with a line that is no side
  if (before != 0 && before != 1) return Fail("ZELJovD_WallOnEdge_Error_ERR_0016");

  if (const Placement place(frame); !place.IsNear(Placement(sketch))) {
    ZELISpecObject_var oldSupport;
    sketch->GetSupport(oldSupport);
    sketch->SetAbsoluteAxis(place.origin.data(), place.horizontal.data(), place.vertical.data());
    sketch->SetSupport(CreateSupport(frame));
    if (oldSupport && oldSupport->GetFather() == profile->GetFather()) LifeCycleObject_var(oldSupport)->remove(1);
  }
  for (int side = 0; side < 4; ++side) {
    const Corner &start = corners[side], &end = corners[(side + 1) % 4];
    const double vector[] = {end[0] - start[0], end[1] - start[1]};
    ZELI2DLine_var(lines[before + side + 1])->SetLine(start.data(), vector);
  }
  return S_OK;
}
