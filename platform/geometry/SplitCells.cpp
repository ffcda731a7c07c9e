/*
 * Tells where points lie on edges and faces by closed formulas for lines, circles, planes and
 * cylinders. The constructors read the surface and its bounds once, and the later questions build
 * on them. FindParameter, GetCylinder and AreTouching throw Unclear where the formulas do not
 * apply or a distance is neither exact nor clearly apart.
 */
#include "geometry/SplitCells.h"
#include "geometry/Boxes.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepTools.hxx>
#include <ElCLib.hxx>
#include <ElSLib.hxx>

namespace SplitCells {

// With a reach of 1e-5, a distance of 2e-5 is apart, 1e-8 is together, and 1e-6 throws.
bool AreTouching(double distance, double reach)
{
  if (distance > reach) return false;
  if (distance > Exact) throw Unclear();
  return true;
}

Edge::Edge(const TopoDS_Edge& forward, int itsShape) : edge(forward), shape(itsShape), curve(forward), box(LooseBox(forward)) {}

std::optional<double> Edge::FindParameter(const gp_Pnt& point) const
{
  if (!IsStraight() && !IsRound()) throw Unclear();
  double parameter = IsStraight() ? ElCLib::Parameter(curve.Line(), point) : ElCLib::Parameter(curve.Circle(), point);
  // The angle comes between 0 and a full turn, but an arc may start later: on one from 6 to 7, 0.5
  // becomes 6.78.
  if (IsRound()) parameter = ElCLib::InPeriod(parameter, curve.FirstParameter(), curve.FirstParameter() + 2 * M_PI);
  if (parameter <= curve.FirstParameter() || parameter >= curve.LastParameter()) return {};
  return parameter;
}

bool Edge::RunsThrough(const gp_Pnt& point, double reach) const
{
  const double parameter = IsStraight() ? ElCLib::Parameter(curve.Line(), point) : ElCLib::Parameter(curve.Circle(), point);
  return AreTouching(curve.Value(parameter).Distance(point), reach);
}

Face::Face(const TopoDS_Face& forward, int itsShape) : face(forward), shape(itsShape), box(LooseBox(forward))
{
  const BRepAdaptor_Surface surface(face, false);
  if (surface.GetType() == GeomAbs_Plane) plane = surface.Plane();
  if (surface.GetType() != GeomAbs_Cylinder) return;
  cylinder = surface.Cylinder();
  BRepTools::UVBounds(face, bounds[0], bounds[1], bounds[2], bounds[3]);
}

const gp_Cylinder& Face::GetCylinder() const
{
  if (!cylinder) throw Unclear();
  return *cylinder;
}

double Face::DistanceToSurface(const gp_Pnt& point) const
{
  if (IsPlane()) return plane->Distance(point);
  return std::abs(gp_Lin(GetCylinder().Axis()).Distance(point) - GetCylinder().Radius());
}

gp_Pnt Face::GetMiddle(const gp_Pnt& start, const gp_Pnt& end) const
{
  if (IsPlane()) return gp_Pnt((start.XYZ() + end.XYZ()) / 2);
  const auto [u, v] = GetParameters(start);
  const auto [otherU, otherV] = GetParameters(end);
  // The mean of the parameters stays on the surface, while that of the points could lie inside the
  // cylinder.
  return ElSLib::Value((u + otherU) / 2, (v + otherV) / 2, GetCylinder());
}

std::pair<double, double> Face::GetParameters(const gp_Pnt& point) const
{
  double u = 0, v = 0;
  ElSLib::Parameters(GetCylinder(), point, u, v);
  // The period begins a little before the border, so that a point there which rounding puts just
  // below it is not sent a full turn on.
  return {ElCLib::InPeriod(u, bounds[0] - Exact, bounds[0] - Exact + 2 * M_PI), v};
}

bool Face::Contains(const gp_Pnt& point) const
{
  if (IsPlane()) {
    if (!region) region = std::make_shared<PlanarRegion>(face);
    return region->Contains(point);
  }
  const auto [u, v] = GetParameters(point);
  return u > bounds[0] + Exact && u < bounds[1] - Exact && v > bounds[2] + Exact && v < bounds[3] - Exact;
}

}
