#include "foundation/src/PlaneDrawing.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELGeoFactory.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <cmath>

PlaneDrawing::PlaneDrawing(const ZELIContainer_var& container, const ZELMathPoint& from, const ZELMathVector& first, const ZELMathVector& second) :
  origin(from), horizontal(first), vertical(second)
{
  const double place[] = {from.x, from.y, from.z}, h[] = {first.x, first.y, first.z}, v[] = {second.x, second.y, second.z};
  if (const ZELISketchFactory_var sketches = container) sketch = sketches->CreateSketch(place, h, v);
}

std::array<double, 2> PlaneDrawing::Write(const ZELMathVector& vector) const
{
  return {vector * horizontal, vector * vertical};
}

std::array<double, 2> PlaneDrawing::Write(const ZELMathPoint& point) const
{
  ZELMathPoint place = point;
  for (const auto& [border, shift] : stretched)
    if (border.DistanceTo(point) < ZELGetDefaultTolerance().GetLength()) place = place + shift;
  return Write(place - origin);
}

ZELISpecObject_var PlaneDrawing::Draw(const ZELEdge& edge, bool backwards) const
{
  ZELMathPoint start, end, middle;
  edge.EvalPoint(edge.GetStartParam(), start);
  edge.EvalPoint(edge.GetEndParam(), end);
  edge.GetPoint(middle);
  if (backwards) std::swap(start, end);
  const std::array<double, 2> from = Write(start), to = Write(end);
  const ZELI2DWFFactory_var drawing = sketch;
  if (ZELLine_var(edge.GetCurve())) return drawing->CreateLine(from.data(), to.data());
  if (!edge.GetCurve()->IsATypeOf(ZELGeometryType::Circle) || start.DistanceTo(end) < ZELGetDefaultTolerance().GetLength()) return {};

  // The centre is as far from both ends as from the middle.
  const auto [um, vm] = Write(middle);
  const double a = to[0] - from[0], b = to[1] - from[1], c = um - from[0], d = vm - from[1], twice = 2 * (a * d - b * c);
  const double s = a * a + b * b, m = c * c + d * d;
  const double centre[] = {from[0] + (d * s - b * m) / twice, from[1] + (a * m - c * s) / twice};
  double first = std::atan2(from[1] - centre[1], from[0] - centre[0]), last = std::atan2(to[1] - centre[1], to[0] - centre[0]);
  if (twice > 0) std::swap(first, last);                   // arcs are drawn counterclockwise
  if (last < first) last += 2 * ZELPI;
  return drawing->CreateArc(centre, std::hypot(from[0] - centre[0], from[1] - centre[1]), first, last);
}

void PlaneDrawing::Constrain() const
{
  ZELISketchAutoConstraint_var(sketch)->Constrain(ZELISketch_var(sketch)->GetComponents(ZELI2DWFGeometry::ClassName()));
}
