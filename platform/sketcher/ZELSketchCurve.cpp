/*
 * Makes pieces of plane curves from points and angles, or from an edge seen along the normal of a
 * plane. Circles are treated as ellipses with equal radii, so that one calculation serves both; it
 * keeps the parameters of the edge in step with the projected curve. Curves of other kinds go
 * through the projection of the kernel.
 */
#include "sketcher/ZELSketchCurve.h"
#include <BRepAdaptor_Curve.hxx>
#include <Geom2d_Circle.hxx>
#include <Geom2d_Ellipse.hxx>
#include <Geom2d_Line.hxx>
#include <GeomAPI.hxx>
#include <GeomProjLib.hxx>
#include <Geom_Plane.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <Precision.hxx>
#include <ProjLib.hxx>
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double Pi = std::numbers::pi;

// Needs start <= end. The cosine is 1 if a multiple of a whole turn lies in the range, else the
// highest value is at one of the ends. From 300 to 420 degrees the multiple 360 lies within, which
// gives 1; from 30 to 90 degrees there is none, which gives cos 30 = 0.87.
double HighestCosine(double start, double end)
{
  return std::floor(end / (2 * Pi)) * 2 * Pi >= start ? 1 : std::max(std::cos(start), std::cos(end));
}

gp_Vec2d Project(const gp_Dir& direction, double length, const gp_Ax3& plane)
{
  // An axis is shortened by its tilt against the plane; one along the normal becomes a zero
  // vector.
  return gp_Vec2d(direction.Dot(plane.XDirection()), direction.Dot(plane.YDirection())) * length;
}

// The kernel's own projection gives the other part of an arc whose normal is opposed to the plane's.
ZELSketchCurve Project(const gp_Elips& ellipse, double start, double end, const gp_Ax3& plane, double resolution)
{
  const gp_Pnt2d centre = ProjLib::Project(gp_Pln(plane), ellipse.Location());
  const gp_Vec2d a = Project(ellipse.XAxis().Direction(), ellipse.MajorRadius(), plane);
  const gp_Vec2d b = Project(ellipse.YAxis().Direction(), ellipse.MinorRadius(), plane);
  // Equal and normal axes make a circle with the same parameters. The axis system takes its sense
  // from a and b, so a circle seen from behind runs clockwise and its piece stays the right one.
  if (std::abs(a.Magnitude() - b.Magnitude()) <= Precision::Confusion() && a.IsNormal(b, Precision::Angular()))
    return {new Geom2d_Circle(gp_Ax22d(centre, a, b), a.Magnitude()), start, end};

  // The curve is centre + a cos t + b sin t. Its axes are those values of a' and b' that are normal to each other.
  const double turn = std::atan2(2 * a * b, a.SquareMagnitude() - b.SquareMagnitude()) / 2;
  // The half angle makes major the longer one. With a = (1, 0) and b = (0, 2) the turn is 90
  // degrees, major is (0, 2) and minor (-1, 0).
  const gp_Vec2d major = a * std::cos(turn) + b * std::sin(turn), minor = b * std::cos(turn) - a * std::sin(turn);
  // The parameters now count from the major axis, so they go back by the same turn.
  start -= turn;
  end -= turn;
  if (minor.Magnitude() > resolution)
    return {new Geom2d_Ellipse(gp_Ax22d(centre, major, minor), major.Magnitude(), minor.Magnitude()), start, end};

  // The curve has shrunk to a line along major, from its lowest to its highest cosine. The lowest
  // is found half a turn further on, with the sign changed. An arc from 0 to 90 degrees gives 0
  // and 1, from the centre to the tip; one from 0 to 180 degrees gives -1 and 1.
  const double lowest = -HighestCosine(start + Pi, end + Pi);                  // seen from its side
  return ZELSketchCurve::Line(centre.Translated(major * lowest), centre.Translated(major * HighestCosine(start, end)));
}

}

ZELSketchCurve ZELSketchCurve::Line(const gp_Pnt2d& start, const gp_Pnt2d& end)
{
  const double length = start.Distance(end);
  // A direction cannot be made from two points at one place, so the horizontal one stands in. The
  // parameter of a line is the distance from its start, hence 0 to length.
  return {new Geom2d_Line(start, length > gp::Resolution() ? gp_Dir2d(gp_Vec2d(start, end)) : gp::DX2d()), 0, length};
}

ZELSketchCurve ZELSketchCurve::Arc(const gp_Pnt2d& centre, double radius, double startAngle, double endAngle)
{
  return {new Geom2d_Circle(gp_Ax2d(centre, gp::DX2d()), radius), startAngle, endAngle};
}

std::optional<ZELSketchCurve> ZELSketchCurve::Project(const TopoDS_Edge& edge, const gp_Ax3& plane, double resolution)
{
  const gp_Pln surface(plane);
  const BRepAdaptor_Curve curve(edge);
  const double start = curve.FirstParameter(), end = curve.LastParameter();
  switch (curve.GetType()) {
  case GeomAbs_Line: {
    const ZELSketchCurve line = Line(ProjLib::Project(surface, curve.Value(start)), ProjLib::Project(surface, curve.Value(end)));
    // Since Line begins at 0, its end is the length that is seen.
    return line.end > resolution ? std::optional(line) : std::nullopt;
  }
  case GeomAbs_Circle: {
    const gp_Circ circle = curve.Circle();
    return ::Project(gp_Elips(circle.Position(), circle.Radius(), circle.Radius()), start, end, plane, resolution);
  }
  case GeomAbs_Ellipse:
    return ::Project(curve.Ellipse(), start, end, plane, resolution);
  default:
    const Handle(Geom_Curve) piece = new Geom_TrimmedCurve(curve.Curve().Curve(), start, end);
    const Handle(Geom2d_Curve) projected = GeomAPI::To2d(
      GeomProjLib::ProjectOnPlane(piece, new Geom_Plane(plane), plane.Direction(), false), surface);
    return ZELSketchCurve{projected, projected->FirstParameter(), projected->LastParameter()};
  }
}
