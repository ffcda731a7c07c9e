/*
 * Answers questions about a face from the kernel shape that it stands for. The surface object is
 * fetched on first need and then kept, while loops, bounds and inner points are worked out anew at
 * each call. GetPoint takes its parameters from GetParam and lets the surface turn them into a
 * point in space.
 */
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepTools.hxx>
#include <BRep_Tool.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Wire.hxx>

namespace {

const TopoDS_Face& ShapeOf(const ZELFace& face)
{
  return TopoDS::Face(face.GetShape());
}

}

HRESULT ZELFace::GetPoint(ZELMathPoint& inside) const
{
  ZELSurParam parameter;
  if (FAILED(GetParam(parameter))) return E_FAIL;
  GetSurface()->Evaluate(parameter, inside);
  return S_OK;
}

ZELSurface_var ZELFace::GetSurface(short* sense) const
{
  if (sense) *sense = 1;
  // Held as a ZELKept, so that a purge leaves the surface alone as long as the face lives.
  if (!surface) surface = ZELKept(GetFactory()->GetSurface(BRep_Tool::Surface(ShapeOf(*this))).Get());
  return ZELSurface_var(surface.Get());
}

HRESULT ZELFace::GetLoops(ZELListPtrZELWire& loops) const
{
  const TopoDS_Wire outer = BRepTools::OuterWire(ShapeOf(*this));
  if (outer.IsNull()) return E_FAIL;
  const auto append = [&](const TopoDS_Shape& wire) { loops.Append(ZELWire_var(GetFactory()->GetDomain(wire)).Get()); };
  append(outer);
  for (TopoDS_Iterator wire(GetShape()); wire.More(); wire.Next()) {
    // IsSame ignores orientation, so the outer wire, already first in the list, is not added
    // twice.
    if (wire.Value().ShapeType() == TopAbs_WIRE && !wire.Value().IsSame(outer)) append(wire.Value());
  }
  return S_OK;
}

HRESULT ZELFace::GetParam(ZELSurParam& inside) const
{
  gp_Pnt point;
  gp_Pnt2d parameter;
  if (!FindInside(ShapeOf(*this), point, parameter)) return E_FAIL;
  inside = {parameter.X(), parameter.Y()};
  return S_OK;
}

HRESULT ZELFace::EvalNormal(const ZELSurParam& at, ZELMathVector& normal, int) const
{
  return GetSurface()->EvalNormal(at, normal);
}

HRESULT ZELFace::GetExactParamBox(ZELSurLimits& box) const
{
  ZELSurParam low, high;
  BRepTools::UVBounds(ShapeOf(*this), low.u, high.u, low.v, high.v);
  box = {low, high};
  return S_OK;
}

bool ZELFace::IsInfinite() const
{
  if (!ZELPlane_var(GetSurface())) return false;
  ZELSurLimits box;
  GetExactParamBox(box);
  const double limit = ZELSurface::DefaultLimit - GetFactory()->GetResolution();
  // All four sides must reach the limit: with low u at -limit and low v at 0 the larger is 0, and
  // the face counts as finite.
  return std::max(box.GetLow().u, box.GetLow().v) <= -limit && std::min(box.GetHigh().u, box.GetHigh().v) >= limit;
}
