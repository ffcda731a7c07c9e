/*
 * Tells where points lie relative to a planar face, without asking the kernel each time. The
 * constructor cuts the border into slopes, each a line or a part of an arc that does not turn back
 * in Y, and Find counts how many of them a line to the right crosses. One edge of another kind is
 * enough to hand the whole face to the kernel's classifier, and then the slopes collected so far
 * are not used.
 */
#include "geometry/PlanarRegion.h"
#include "geometry/KernelTools.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepTools.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <ElSLib.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <algorithm>

PlanarRegion::PlanarRegion(const TopoDS_Shape& face, double near) :
  tolerance(near), plane(BRepAdaptor_Surface(TopoDS::Face(face), false).Plane())
{
  const auto project = [&](const gp_Pnt& point) { return PlaceIn(plane, point); };
  VisitEdges(face, [&](const TopoDS_Edge& edge) {
    if (classifier) return;
    // The vertices are the same numbers for both edges that meet there: no line passes between them.
    gp_XY start, end;
    for (TopoDS_Iterator vertex(edge, false); vertex.More(); vertex.Next())
      (vertex.Value().Orientation() == TopAbs_FORWARD ? start : end) = project(BRep_Tool::Pnt(TopoDS::Vertex(vertex.Value())));
    if (RunsOnLine(edge)) {
      border.push_back({start, end, {}, 0});
      return;
    }
    const BRepAdaptor_Curve curve(edge);
    if (curve.GetType() != GeomAbs_Circle) {
      classifier = std::make_shared<BRepTopAdaptor_FClass2d>(TopoDS::Face(face), tolerance);
      return;
    }
    const gp_Circ circle = curve.Circle();
    const double first = curve.FirstParameter(), last = curve.LastParameter();
    // With the angle measured from the plane's X axis, a full circle from 0 to 2 pi is cut at pi/2
    // and 3 pi/2 into three slopes: right, left and right of the center. Each height then meets a
    // slope at most once.
    std::vector<double> turns{first, last};                // at the highest and at the lowest point
    for (const int side : {1, -1}) {
      const gp_Pnt point = circle.Location().Translated(gp_Vec(plane.YAxis().Direction()) * side * circle.Radius());
      // Brings the angle into the turn that begins at first, so that it can be compared with the
      // arc's own range, which may go past 2 pi.
      const double turn = ElCLib::InPeriod(ElCLib::Parameter(circle, point), first, first + 2 * M_PI);
      if (turn > first && turn < last) turns.push_back(turn);
    }
    std::ranges::sort(turns);
    const gp_XY center = project(circle.Location());
    gp_XY from = start;
    for (std::size_t turn = 1; turn < turns.size(); ++turn) {
      // The last part ends at the vertex itself and not at a computed point, so that it meets the
      // next edge in equal numbers.
      const gp_XY to = turn == turns.size() - 1 ? end : project(curve.Value(turns[turn]));
      const bool isRight = project(curve.Value((turns[turn - 1] + turns[turn]) / 2)).X() > center.X();
      border.push_back({from, to, center, isRight ? circle.Radius() : -circle.Radius()});
      from = to;
    }
  });
}

PlanarRegion PlanarRegion::WithoutHoles(const TopoDS_Shape& face, double tolerance)
{
  // Keeps the surface and the location, but none of the wires.
  TopoDS_Shape outline = face.EmptyCopied();
  BRep_Builder().Add(outline, BRepTools::OuterWire(TopoDS::Face(face)));
  return PlanarRegion(outline, tolerance);
}

inline bool PlanarRegion::IsOn(const Slope& slope, const gp_XY& point) const
{
  const auto& [start, end, center, radius] = slope;
  if (point.Y() < std::min(start.Y(), end.Y()) - tolerance || point.Y() > std::max(start.Y(), end.Y()) + tolerance) return false;
  // Height and side of the center are enough to tell the slope from the rest of its circle. On the
  // arc from (2, 0) to (0, 2) around the origin, the point (-1.41, 1.41) has the right distance
  // and height, but -1.41 * 2 is negative.
  if (radius != 0) return std::abs((point - center).Modulus() - std::abs(radius)) < tolerance && (point - center).X() * radius > -tolerance;
  const gp_XY along = end - start;
  const double length = along.Modulus(), place = (point - start) * along / length;
  return std::abs((point - start) ^ along) < tolerance * length && place > -tolerance && place < length + tolerance;
}

inline std::optional<double> PlanarRegion::Slope::CrossAt(double y) const
{
  // An end at height y counts as below it. Of two slopes from 0 to 1 and from 1 to 2, only the
  // second is crossed at y = 1, so a corner is not counted twice. Level lines are not crossed at
  // all.
  if ((start.Y() > y) == (end.Y() > y)) return {};
  const double rise = y - center.Y();
  // The maximum guards the root against rounding at the top and bottom of the circle.
  return radius != 0 ? center.X() + std::copysign(std::sqrt(std::max(0., radius * radius - rise * rise)), radius)
                     : start.X() + (end.X() - start.X()) * (y - start.Y()) / (end.Y() - start.Y());
}

// A line to the right crosses the border of what it starts in an odd number of times.
TopAbs_State PlanarRegion::Find(const gp_Pnt& point) const
{
  const gp_Pnt2d place = PlaceIn(plane, point);
  if (classifier) return classifier->Perform(place);
  bool isInside = false;
  for (const Slope& slope : border) {
    // Tested before the crossing, so that rounding beside the border cannot decide between inside
    // and outside.
    if (IsOn(slope, place.XY())) return TopAbs_ON;
    if (const std::optional<double> x = slope.CrossAt(place.Y()); x && place.X() < *x) isInside = !isInside;
  }
  return isInside ? TopAbs_IN : TopAbs_OUT;
}

// The kernel finds the same one. No stretch is halved: lines from one such point to another should not run through corners.
std::optional<gp_Pnt> PlanarRegion::FindInside() const
{
  constexpr double part = 0.43213918;
  if (classifier) return {};
  double low = RealLast(), high = RealFirst();
  for (const Slope& slope : border) {
    low = std::min({low, slope.start.Y(), slope.end.Y()});
    high = std::max({high, slope.start.Y(), slope.end.Y()});
  }
  // In a rectangle from (0, 0) to (4, 10) this gives y = 4.32; the crossings are 0 and 4, and the
  // point found is at x = 1.73.
  const double y = std::lerp(low, high, part);
  std::vector<double> crossings;
  for (const Slope& slope : border)
    if (const std::optional<double> x = slope.CrossAt(y)) crossings.push_back(*x);
  std::ranges::sort(crossings);
  // Between the first and the second crossing lies the face. Nothing is returned when this stretch
  // is narrower than two tolerances, even if a wider one follows, or when the border has no
  // slopes.
  if (crossings.size() < 2 || crossings[1] - crossings[0] < 2 * tolerance) return {};
  return ElSLib::Value(std::lerp(crossings[0], crossings[1], part), y, plane);
}
