/*
 * Wraps an Open CASCADE surface and answers for points, tangents, normals, projections and the
 * untrimmed basis. EvalNormal builds on Evaluate, and GetParam on the limits set in the
 * constructor. ZELPlane and ZELCylinder read their data from the kernel class of the same kind, so
 * each must wrap a surface of that class.
 */
#include "geometry/ZELSurface.h"
#include "geometry/ZELGeoFactory.h"
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <Geom_Plane.hxx>
#include <Geom_RectangularTrimmedSurface.hxx>

ZELSurface::ZELSurface(ZELGeoFactory& owner, const Handle(Geom_Surface)& kernelSurface) :
  ZELGeometry(owner, kernelSurface.get()), surface(kernelSurface)
{
  ZELSurParam low, high;
  surface->Bounds(low.u, high.u, low.v, high.v);
  // A plane is unbounded in the kernel; clamped limits give GetParam finite ends to work between.
  const auto limited = [](const ZELSurParam& end) {
    return ZELSurParam{std::clamp(end.u, -DefaultLimit, DefaultLimit), std::clamp(end.v, -DefaultLimit, DefaultLimit)};
  };
  limits = {limited(low), limited(high)};
}

ZELSurParam ZELSurface::GetParam(double u, double v) const
{
  // The arguments are fractions of the limits: with u from 0 to 2 pi, 0.25 gives pi / 2.
  return {std::lerp(limits.GetLow().u, limits.GetHigh().u, u), std::lerp(limits.GetLow().v, limits.GetHigh().v, v)};
}

void ZELSurface::Evaluate(const ZELSurParam& at, ZELMathPoint& point, ZELMathVector* alongU, ZELMathVector* alongV) const
{
  gp_Pnt place;
  gp_Vec u, v;
  surface->D1(at.u, at.v, place, u, v);
  point = place;
  if (alongU) *alongU = u;
  if (alongV) *alongV = v;
}

HRESULT ZELSurface::EvalNormal(const ZELSurParam& at, ZELMathVector& normal) const
{
  ZELMathPoint point;
  ZELMathVector u, v;
  Evaluate(at, point, &u, &v);
  const ZELMathVector product = u ^ v;
  // Parallel or vanishing tangents, as at the pole of a sphere, give no normal. Without this test
  // a zero product would be normalised to (1, 0, 0).
  if (product.Norm() <= gp::Resolution()) return E_FAIL;
  normal = ZELMathDirection(product);
  return S_OK;
}

HRESULT ZELSurface::ProjectParam(const ZELMathPoint& point, ZELSurParam& nearest) const
{
  // Projects onto the kernel surface itself, so the result may lie outside the limits.
  const GeomAPI_ProjectPointOnSurf projection(point, surface);
  if (projection.NbPoints() == 0) return E_FAIL;
  projection.LowerDistanceParameters(nearest.u, nearest.v);
  return S_OK;
}

ZELSurface_var ZELSurface::GetSupport(int) const
{
  const auto trimmed = Handle(Geom_RectangularTrimmedSurface)::DownCast(surface);
  return trimmed.IsNull() ? ZELSurface_var(this) : GetFactory()->GetSurface(trimmed->BasisSurface());
}

ZELMathPlane ZELPlane::GetMathPlane() const
{
  return ZELMathPlane(Handle(Geom_Plane)::DownCast(GetSurface())->Position());
}

void ZELPlane::GetAxis(ZELMathPoint& origin, ZELMathVector& first, ZELMathVector& second) const
{
  const ZELMathPlane plane = GetMathPlane();
  origin = plane.GetOrigin();
  plane.GetDirections(first, second);
}

void ZELCylinder::GetAxis(ZELMathAxis& axis) const
{
  const gp_Ax3& position = Handle(Geom_CylindricalSurface)::DownCast(GetSurface())->Position();
  // All three directions are handed over because a gp_Ax3 may be left-handed.
  axis = {position.Location(), position.XDirection(), position.YDirection(), position.Direction()};
}

double ZELCylinder::GetRadius() const
{
  return Handle(Geom_CylindricalSurface)::DownCast(GetSurface())->Radius();
}
