/*
 * Tests whether a wire is flat by sampling points along its edges. The start point, the start
 * tangent and the point farthest from the tangent line span a plane, and each sample must lie
 * within the resolution of it. The caller's plane is changed only on success.
 */
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELGeoFactory.h"
#include <algorithm>

namespace {

// Close enough together to show the form of any curve.
std::vector<ZELMathPoint> GetPointsOf(const ZELWire& wire)
{
  std::vector<ZELMathPoint> points;
  for (int position = 1; position <= wire.GetNumberOfEdges(); ++position) {
    const ZELEdge_var edge = wire.GetEdge(position);
    // Two ends fix a line. Another curve gives 33 points, both ends included, so edges that meet
    // repeat their shared point.
    const int steps = ZELLine_var(edge->GetCurve()) ? 1 : 32;
    for (int step = 0; step <= steps; ++step)
      edge->EvalPoint(std::lerp(edge->GetStartParam(), edge->GetEndParam(), double(step) / steps), points.emplace_back());
  }
  return points;
}

}

int ZELGSMUtilitiesBody::IsAPlanarWire(ZELIn<ZELGeoFactory>, ZELIn<ZELBody> body, ZELMathPlane& plane, int, int, int)
{
  const ZELWire_var wire = OnlyWireOf(body);
  if (!wire) return 0;

  const double resolution = ZELGetDefaultTolerance().GetLength();
  ZELVertex_var vertex;
  ZELEdge_var edge;
  ZELMathVector tangent;
  ZELMathPoint start;
  wire->GetExtremity(0, vertex, edge, tangent);
  vertex->GetPoint(start);

  const ZELMathLine ahead(start, tangent);
  const std::vector<ZELMathPoint> points = GetPointsOf(*wire);
  // The farthest point makes the plane least sensitive to small errors. For a half circle of
  // radius 10 it is the other end, 20 from the tangent line.
  const ZELMathPoint farthest = std::ranges::max(points, {}, [&](const ZELMathPoint& point) { return ahead.DistanceTo(point); });
  if (ahead.DistanceTo(farthest) <= resolution) return 0;  // straight

  const ZELMathPlane found(start, tangent, farthest - start);
  const auto isOff = [&](const ZELMathPoint& point) { return std::abs(found.DistanceTo(point)) > resolution; };
  if (std::ranges::any_of(points, isOff)) return 0;
  plane = found;
  return 1;
}

int ZELGmoUtilitiesBody::IsAPlanarWire(const ZELISpecObject_var& element, ZELMathPlane& plane, int, int,
                                       ZELIn<ZELSoftwareConfiguration>)
{
  const ZELIGeometricalElement_var geometry = element;
  return geometry ? ZELGSMUtilitiesBody::IsAPlanarWire(nullptr, geometry->GetBodyResult(), plane) : 0;
}
