/*
 * Tells by samples whether a vertex, edge or face lies on another, and finds the place on an edge
 * nearest to a point. The cell is reduced to points, which a face tests by distance and by its
 * border, an edge or vertex by distance alone. Two edges are compared over the stretch that they
 * share, if need be from both sides. Nothing is kept between calls.
 */
#include "geometry/LyingOn.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepTopAdaptor_FClass2d.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <Extrema_ExtPC.hxx>
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <algorithm>
#include <vector>

namespace {

struct Nearest
{
  double parameter;
  double distance;
};

// The two ends are candidates from the start, so a point beyond an edge gets the nearer end, and
// the start wins a tie. Where the kernel's search for extrema fails, the ends alone remain.
Nearest NearestOn(const BRepAdaptor_Curve& curve, const gp_Pnt& point)
{
  Nearest nearest{curve.FirstParameter(), point.Distance(curve.Value(curve.FirstParameter()))};
  const auto compare = [&](double parameter, double distance) {
    if (distance < nearest.distance) nearest = {parameter, distance};
  };
  compare(curve.LastParameter(), point.Distance(curve.Value(curve.LastParameter())));

  const auto compareWithin = [&](double parameter) {
    if (parameter > curve.FirstParameter() && parameter < curve.LastParameter()) compare(parameter, point.Distance(curve.Value(parameter)));
  };
  // A circle's parameter comes between 0 and 2 pi and has to be moved into the edge's own period.
  // On an arc from 4.71 to 7.85, a point at 0.1 becomes 6.38, which is within; unmoved it would be
  // passed over.
  if (curve.GetType() == GeomAbs_Line) compareWithin(ElCLib::Parameter(curve.Line(), point));
  else if (curve.GetType() == GeomAbs_Circle)
    compareWithin(ElCLib::InPeriod(ElCLib::Parameter(curve.Circle(), point), curve.FirstParameter(), curve.FirstParameter() + 2 * M_PI));
  else {
    const Extrema_ExtPC extrema(point, curve);
    for (int number = 1; extrema.IsDone() && number <= extrema.NbExt(); ++number)
      compare(extrema.Point(number).Parameter(), std::sqrt(extrema.SquareDistance(number)));
  }
  return nearest;
}

std::vector<gp_Pnt> InnerPoints(const BRepAdaptor_Curve& curve, double first, double last)
{
  std::vector<gp_Pnt> points;
  for (const double part : {0.25, 0.5, 0.75}) points.push_back(curve.Value(std::lerp(first, last, part)));
  return points;
}

// Looks at the stretch of the one between the ends of the other.
bool RunsAlong(const BRepAdaptor_Curve& curve, const BRepAdaptor_Curve& other, double tolerance)
{
  double first = NearestOn(curve, other.Value(other.FirstParameter())).parameter;
  double last = NearestOn(curve, other.Value(other.LastParameter())).parameter;
  // Both ends of the other fall on one place when the edges just touch, as 0 to 10 and 10 to 20 do
  // at 10, or when the other is closed. In the second case the whole curve is examined.
  if (curve.Value(first).Distance(curve.Value(last)) <= tolerance) {
    if (!other.IsClosed()) return false;
    first = curve.FirstParameter();
    last = curve.LastParameter();
  }
  return std::ranges::all_of(InnerPoints(curve, first, last),
                             [&](const gp_Pnt& point) { return NearestOn(other, point).distance <= tolerance; });
}

bool AreIn(const TopoDS_Face& face, const std::vector<gp_Pnt>& points, double tolerance)
{
  if (const BRepAdaptor_Surface surface(face, false); surface.GetType() == GeomAbs_Plane) {
    if (std::ranges::any_of(points, [&](const gp_Pnt& point) { return surface.Plane().Distance(point) > tolerance; })) return false;
    const PlanarRegion region(face, tolerance);
    return std::ranges::all_of(points, [&](const gp_Pnt& point) { return region.Find(point) != TopAbs_OUT; });
  }
  std::vector<gp_Pnt2d> parameters;
  for (const gp_Pnt& point : points) {
    const GeomAPI_ProjectPointOnSurf projection(point, BRep_Tool::Surface(face));
    if (projection.NbPoints() == 0 || projection.LowerDistance() > tolerance) return false;
    double u = 0, v = 0;
    projection.LowerDistanceParameters(u, v);
    parameters.emplace_back(u, v);
  }
  const BRepTopAdaptor_FClass2d face2d(face, tolerance);   // making it costs as much as a question without it
  return std::ranges::all_of(parameters, [&](const gp_Pnt2d& point) { return face2d.Perform(point) != TopAbs_OUT; });
}

std::vector<gp_Pnt> InnerPoints(const TopoDS_Shape& cell)
{
  if (cell.ShapeType() == TopAbs_VERTEX) return {BRep_Tool::Pnt(TopoDS::Vertex(cell))};
  std::vector<gp_Pnt> points;
  // Points of the border are not enough: a disc that exactly fills a hole has its whole border on
  // the support, where the border counts as in. The point inside the disc tells the difference.
  if (cell.ShapeType() == TopAbs_FACE) {
    gp_Pnt2d parameters;
    FindInside(TopoDS::Face(cell), points.emplace_back(), parameters);
  }
  for (TopExp_Explorer edge(cell, TopAbs_EDGE); edge.More(); edge.Next()) {
    if (BRep_Tool::Degenerated(TopoDS::Edge(edge.Current()))) continue;
    const BRepAdaptor_Curve curve(TopoDS::Edge(edge.Current()));
    for (const gp_Pnt& point : InnerPoints(curve, curve.FirstParameter(), curve.LastParameter())) points.push_back(point);
  }
  return points;
}

}

bool LiesOn(const TopoDS_Shape& cell, const TopoDS_Shape& support, double tolerance)
{
  if (support.ShapeType() == TopAbs_FACE) {
    return AreIn(TopoDS::Face(support), InnerPoints(cell), tolerance);
  }
  if (cell.ShapeType() == TopAbs_VERTEX) {
    const gp_Pnt point = BRep_Tool::Pnt(TopoDS::Vertex(cell));
    if (support.ShapeType() == TopAbs_VERTEX) return point.Distance(BRep_Tool::Pnt(TopoDS::Vertex(support))) <= tolerance;
    return NearestOn(BRepAdaptor_Curve(TopoDS::Edge(support)), point).distance <= tolerance;
  }
  if (BRep_Tool::Degenerated(TopoDS::Edge(cell)) || BRep_Tool::Degenerated(TopoDS::Edge(support))) return false;
  const BRepAdaptor_Curve curve(TopoDS::Edge(cell)), other(TopoDS::Edge(support));
  // Either order may miss what the other finds. For a full circle and an arc from 270 to 450
  // degrees, the first samples the circle between 270 and 90, whose middle is 180, off the arc.
  // The second finds both ends of the circle at 360 on the arc, so it samples the whole arc and
  // succeeds.
  return RunsAlong(curve, other, tolerance) || RunsAlong(other, curve, tolerance);
}

double NearestParameter(const TopoDS_Edge& edge, const gp_Pnt& point)
{
  return NearestOn(BRepAdaptor_Curve(edge), point).parameter;
}
