/*
 * Evaluates curves through their kernel handle, finds the curve under a trimmed one, and reads
 * line and circle data by casting that handle to its concrete kind.
 */
#include "geometry/ZELCurve.h"
#include "geometry/ZELGeoFactory.h"
#include <Geom_Circle.hxx>
#include <Geom_Line.hxx>
#include <Geom_TrimmedCurve.hxx>

// A kernel line is practically endless, so each end is cut to DefaultLimit; a bounded curve within
// that range keeps its own ends.
ZELCurve::ZELCurve(ZELGeoFactory& owner, const Handle(Geom_Curve)& kernelCurve) :
  ZELGeometry(owner, kernelCurve.get()), curve(kernelCurve),
  limits(std::max(curve->FirstParameter(), -ZELSurface::DefaultLimit), std::min(curve->LastParameter(), ZELSurface::DefaultLimit))
{
}

void ZELCurve::Evaluate(ZELCrvParam at, ZELMathPoint& point, ZELMathVector* tangent) const
{
  gp_Pnt place;
  gp_Vec along;
  curve->D1(at, place, along);
  point = place;
  if (tangent) *tangent = along;
}

ZELCurve_var ZELCurve::GetSupport(int) const
{
  const auto trimmed = Handle(Geom_TrimmedCurve)::DownCast(curve);
  return trimmed.IsNull() ? ZELCurve_var(this) : GetFactory()->GetCurve(trimmed->BasisCurve());
}

ZELMathPoint ZELLine::GetOrigin() const
{
  // The cast gives null for any other kind, even a trimmed line, so a ZELLine must stand on a
  // Geom_Line itself.
  return Handle(Geom_Line)::DownCast(GetCurve())->Position().Location();
}

ZELMathDirection ZELLine::GetDirection() const
{
  return Handle(Geom_Line)::DownCast(GetCurve())->Position().Direction();
}

double ZELPCircle::GetRadius() const
{
  return Handle(Geom_Circle)::DownCast(GetCurve())->Radius();
}

ZELMathPoint ZELPCircle::GetCenter() const
{
  return Handle(Geom_Circle)::DownCast(GetCurve())->Location();
}

ZELPoint::ZELPoint(ZELGeoFactory& owner, const Handle(Geom_Point)& kernelPoint) :
  ZELGeometry(owner, kernelPoint.get()), point(kernelPoint)
{
}
