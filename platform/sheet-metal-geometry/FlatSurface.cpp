/*
 * Lays parameter places and curves of a cylinder or cone into the plane touching it along an entry
 * line. The base class builds that plane from the derivatives there; each subclass maps points
 * with one Lay and curves with the other, choosing an exact segment, arc or spline where the shape
 * allows it. The cone falls back on interpolation for the rest.
 */
#include "sheet-metal-geometry/FlatSurface.h"
#include <GCE2d_MakeArcOfCircle.hxx>
#include <GCE2d_MakeSegment.hxx>
#include <Geom2dAPI_Interpolate.hxx>
#include <Geom2dConvert.hxx>
#include <Geom2d_BSplineCurve.hxx>
#include <Geom2d_Line.hxx>
#include <Geom2d_TrimmedCurve.hxx>
#include <Geom_ConicalSurface.hxx>
#include <TColgp_HArray1OfPnt2d.hxx>

namespace {

class FlatCylinder : public FlatSurface
{
public:
  FlatCylinder(const Handle(Geom_Surface)& surface, double entryLine, double radian) :
    FlatSurface(surface, entryLine), entry(entryLine), scale(radian) {}

  // With the entry at 0.5 and 10 for a radian, the place (0.7, 3) goes to (2, 3).
  gp_Pnt2d Lay(const gp_Pnt2d& place) const override { return {(place.X() - entry) * scale, place.Y()}; }

  // Stretching a spline's poles stretches the spline.
  Handle(Geom2d_Curve) Lay(const Handle(Geom2d_Curve)& curve, double first, double last) const override
  {
    if (curve->IsKind(STANDARD_TYPE(Geom2d_Line))) return Segment(Lay(curve->Value(first)), Lay(curve->Value(last)));
    // The trimmed curve holds a copy of its basis, so moving the poles leaves the caller's curve
    // alone.
    const Handle(Geom2d_BSplineCurve) spline = Geom2dConvert::CurveToBSplineCurve(new Geom2d_TrimmedCurve(curve, first, last));
    for (int pole = 1; pole <= spline->NbPoles(); ++pole) spline->SetPole(pole, Lay(spline->Pole(pole)));
    return spline.get();
  }

private:
  double entry, scale;
};

class FlatCone : public FlatSurface
{
public:
  // At this second parameter the cone's radius is the reference radius plus 1, so the derivatives
  // are never taken at the apex, where the one along U vanishes.
  FlatCone(const Handle(Geom_ConicalSurface)& surface, double entryLine, double excess) :
    FlatSurface(surface, entryLine, 1 / std::sin(surface->SemiAngle())), entry(entryLine), sine(std::abs(std::sin(surface->SemiAngle())))
  {
    // With reference radius 10 and a half angle of 30 degrees the apex is at -20. An excess of 1
    // puts the centre at -21, so the place at 0 has a flat radius of 21 and still lies at 0 on the
    // entry line.
    const double apex = -surface->RefRadius() / std::sin(surface->SemiAngle());
    away = apex < 0 ? 1 : -1;
    centre = apex - away * excess;
  }

  gp_Pnt2d Lay(const gp_Pnt2d& place) const override
  {
    const double angle = (place.X() - entry) * sine, radius = place.Y() - centre;
    // The radius is negative when the apex lies above. Its size alone goes into the first
    // coordinate, so that this still grows with U.
    return {std::abs(radius) * std::sin(angle), centre + radius * std::cos(angle)};
  }

  Handle(Geom2d_Curve) Lay(const Handle(Geom2d_Curve)& curve, double first, double last) const override
  {
    const gp_Pnt2d start = curve->Value(first), middle = curve->Value((first + last) / 2), end = curve->Value(last);
    if (curve->IsKind(STANDARD_TYPE(Geom2d_Line))) {
      // A line of constant U is a ray from the centre, and one of constant V an arc about it. A
      // slanting line is neither and gets interpolated.
      if (std::abs(start.X() - end.X()) < 1e-9) return Segment(Lay(start), Lay(end));
      if (std::abs(start.Y() - end.Y()) < 1e-9) return GCE2d_MakeArcOfCircle(Lay(start), Lay(middle), Lay(end)).Value().get();
    }
    return Interpolate(curve, first, last);
  }

private:
  double entry, sine;
  double centre;                                           // of the arcs in the plane, which lies on its second axis
  int away;                                                // the sense of that axis seen from there
};

}

FlatSurface::FlatSurface(const Handle(Geom_Surface)& surface, double entry, double regular)
{
  gp_Pnt point;
  gp_Vec alongU, alongV;
  surface->D1(entry, regular, point, alongU, alongV);
  // The point is moved back to where V is 0, so the plane's second coordinate equals V along the
  // entry line.
  plane = gp_Ax3(point.Translated(alongV * -regular), alongU ^ alongV, alongU);
}

Handle(Geom2d_Curve) FlatSurface::Interpolate(const Handle(Geom2d_Curve)& curve, double first, double last) const
{
  constexpr int kPoints = 65;
  const Handle(TColgp_HArray1OfPnt2d) points = new TColgp_HArray1OfPnt2d(1, kPoints);
  for (int point = 1; point <= kPoints; ++point)
    points->SetValue(point, Lay(curve->Value(std::lerp(first, last, (point - 1.0) / (kPoints - 1)))));
  // The kernel refuses neighbouring points closer than this tolerance, so the stretch must not be
  // degenerate.
  Geom2dAPI_Interpolate spline(points, false, 1e-9);
  spline.Perform();
  return spline.Curve().get();
}

Handle(Geom2d_Curve) FlatSurface::Segment(const gp_Pnt2d& start, const gp_Pnt2d& end)
{
  // The points must differ, or Value throws.
  return GCE2d_MakeSegment(start, end).Value().get();
}

std::unique_ptr<FlatSurface> FlatSurface::OfCylinder(const Handle(Geom_Surface)& surface, double entry, double radian)
{
  return std::make_unique<FlatCylinder>(surface, entry, radian);
}

std::unique_ptr<FlatSurface> FlatSurface::OfCone(const Handle(Geom_Surface)& surface, double entry, double excess)
{
  // The surface must itself be a conical one: the cast gives null for others, and the constructor
  // reads it at once.
  return std::make_unique<FlatCone>(Handle(Geom_ConicalSurface)::DownCast(surface), entry, excess);
}
