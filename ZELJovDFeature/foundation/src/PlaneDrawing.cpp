/*
 * Draws points and edges of the part in a new sketch, in coordinates measured from its origin
 * along its two directions. The constructor makes the sketch that all later calls write to. Draw
 * takes lines by their ends, arcs by their centre and other curves by projection; DrawWall builds
 * on it and ties the outline to an edge of the part. Stretch has to be called before drawing,
 * because points are shifted at the moment they are written.
 */
#include "foundation/src/PlaneDrawing.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "foundation/src/SheetEdge.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELPrtDocument.h"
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
  // Plain products give true lengths only if both directions are unit vectors at a right angle.
  // What points out of the plane is dropped: with (1, 0, 0) and (0, 0, 1) the vector (3, 5, 4)
  // becomes {3, 4}.
  return {vector * horizontal, vector * vertical};
}

std::array<double, 2> PlaneDrawing::Write(const ZELMathPoint& point) const
{
  ZELMathPoint place = point;
  // Borders are compared with the point as given, not as shifted so far, so their order does not
  // matter. Where two borders cross, both shifts add up: (2, 0, 0) and (0, 3, 0) move the corner
  // by (2, 3, 0).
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
  const ZELI2DWFFactory_var drawing = sketch;
  if (ZELLine_var(edge.GetCurve())) return drawing->CreateLine(Write(start).data(), Write(end).data());

  // The difference to the origin is written as a vector, which is never stretched, while the point
  // itself is. The two differ exactly where a border shifts this end, and the line bridges that
  // gap.
  for (const ZELMathPoint& point : {start, end})
    if (const std::array<double, 2> from = Write(point - origin), to = Write(point); from != to) drawing->CreateLine(from.data(), to.data());
  // A closed circle has one point for both ends, from which no centre follows, so it is projected.
  const bool isArc = edge.GetCurve()->IsATypeOf(ZELGeometryType::Circle) && start.DistanceTo(end) > ZELGetDefaultTolerance().GetLength();
  return isArc ? DrawArc(Write(start - origin), Write(middle - origin), Write(end - origin)) : Project(edge);
}

// The centre is as far from both ends as from the middle.
ZELISpecObject_var PlaneDrawing::DrawArc(const std::array<double, 2>& from, const std::array<double, 2>& middle,
                                         const std::array<double, 2>& to) const
{
  // `twice` is positive when the middle lies left of the way from start to end, so the arc runs
  // clockwise. For (0, 0), (1, 1), (2, 0) it is 4, the centre is (1, 0), and the angles pi and 0
  // are swapped to run from 0 to pi. With the middle at (1, -1) it is -4, nothing is swapped, and
  // the last angle 0 is raised to 2 pi.
  const double a = to[0] - from[0], b = to[1] - from[1], c = middle[0] - from[0], d = middle[1] - from[1], twice = 2 * (a * d - b * c);
  const double s = a * a + b * b, m = c * c + d * d;
  const double centre[] = {from[0] + (d * s - b * m) / twice, from[1] + (a * m - c * s) / twice};
  double first = std::atan2(from[1] - centre[1], from[0] - centre[0]), last = std::atan2(to[1] - centre[1], to[0] - centre[0]);
  if (twice > 0) std::swap(first, last);                   // arcs are drawn counterclockwise
  if (last < first) last += 2 * ZELPI;
  return ZELI2DWFFactory_var(sketch)->CreateArc(centre, std::hypot(from[0] - centre[0], from[1] - centre[1]), first, last);
}

// Any other curve is drawn by way of a feature that holds it for the moment.
ZELISpecObject_var PlaneDrawing::Project(const ZELEdge& edge) const
{
  const ZELIContainer_var container = sketch->GetFeatContainer();
  const ZELGeoFactory_var factory = ZELIPrtContainer_var(container)->GetGeometricContainer();
  // The limits are set on a copy, so that the curve of the part keeps its own.
  const ZELCurve_var curve = factory->GetCurve(Handle(Geom_Curve)::DownCast(edge.GetCurve()->GetCurve()->Copy()));
  curve->SetLimits({edge.GetStartParam(), edge.GetEndParam()});
  const ZELISpecObject_var datum = ZELIDatumFactory_var(container)->CreateDatum({curve.Get()});
  factory->Remove(curve, 0);
  datum->Update();
  ZELListValZELISpecObject_var drawn;
  ZELI2DWFFactory_var(sketch)->Project(datum, drawn);
  // The datum may go only after the projection has read it.
  LifeCycleObject_var(datum)->remove(0);
  return drawn[1];
}

void PlaneDrawing::Constrain() const
{
  ZELISketchAutoConstraint_var(sketch)->Constrain(ZELISketch_var(sketch)->GetComponents(ZELI2DWFGeometry::ClassName()));
}

// The line beside the part's edge keeps its distance and its ends, the lines next to it their angles, the one opposite its distance: both get
// as much longer as the edge.
HRESULT PlaneDrawing::DrawWall(const ZELListPtrZELCell& lines, const ZELISpecObject_var& part, const ZELEdge_var& edge) const
{
  const auto findWay = [](ZELCell* line) {
    ZELVertex_var start, end;
    ZELEdge_var(line)->GetVertices(start, end);
    return PointOf(end) - PointOf(start);
  };
  ZELListPtrZELCell parallels;
  for (ZELCell* const line : lines)
    if (SheetEdge::IsStraight(ZELEdge_var(line)) && findWay(line).IsParallel(findWay(edge.Get()))) parallels.Append(line);
  if (!parallels.Size()) return E_FAIL;
  ZELCell* const keep = *std::ranges::min_element(parallels, {}, [&](ZELCell* line) { return PointOf(line).DistanceTo(PointOf(edge)); });
  const ZELMathLine foot(PointOf(keep), findWay(keep));
  ZELCell* const opposite = *std::ranges::max_element(parallels, {}, [&](ZELCell* line) { return foot.DistanceTo(PointOf(line)); });

  const ZELI2DWFFactory_var drawing = sketch;
  const auto refer = [&](ZELIn<ZELCell> cell) {
    const ZELISpecObject_var reference = ZELIFeaturize_var(ZELBRepDecode(cell, part))->Featurize(MfPermanentBody);
    ZELINewDescendants_var(sketch)->Append(reference);
    return reference;
  };
  const ZELISpecObject_var whole = SheetEdge::FindAsMade(refer(edge)), line = Draw(*ZELEdge_var(keep));
  if (!whole) return E_FAIL;
  ZELINewDescendants_var(sketch)->Append(whole);
  drawing->CreateConstraint(line, whole, ZELI2DWFFactory::Distance);
  for (ZELCell* const other : lines) {
    if (other == keep) continue;
    const ZELISpecObject_var element = Draw(*ZELEdge_var(other));
    ZELListPtrZELCell common;
    other->GetCommonCells(keep, 1, 0, common);
    // The opposite line is sorted out first. A line that shares one corner with `keep` holds its
    // angle; curves at that corner and lines farther off are left to the automatic constraints.
    if (other == opposite) drawing->CreateConstraint(line, element, ZELI2DWFFactory::Distance);
    else if (common.Size() == 1 && ZELI2DLine_var(element)) drawing->CreateConstraint(line, element, ZELI2DWFFactory::Angle);
    else ZELISketchAutoConstraint_var(sketch)->Constrain({element});
  }

  ZELI2DPoint_var ends[2];
  ZELI2DCurve_var(line)->GetStartPoint(ends[0]);
  ZELI2DCurve_var(line)->GetEndPoint(ends[1]);
  ZELVertex_var vertices[2];
  edge->GetVertices(vertices[0], vertices[1]);
  // Each end must be held to the vertex on its own side, also when line and edge run opposite
  // ways. A line from 2 to 98 beside an edge of 100 keeps 2 at both ends, so it grows from 96 to
  // 146 when the edge grows to 150.
  if (findWay(keep) * findWay(edge.Get()) < 0) std::swap(vertices[0], vertices[1]);
  for (const int end : {0, 1}) drawing->CreateConstraint(ends[end], refer(vertices[end]), ZELI2DWFFactory::Distance);
  return S_OK;
}
