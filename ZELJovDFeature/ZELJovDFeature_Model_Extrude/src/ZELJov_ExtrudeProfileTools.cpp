/*
 * Reads the curves of a sketch and decides from them whether an extrude can take it, what kind of
 * profile it is and how its arcs bend. GetOrderedEdges is the base of both FindFault and
 * ComputeSketchType: it gives three lists of equal length that are read side by side, counted from
 * 1. The static helpers work on single edges and need no profile.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_CollinearEdgesOperator.h"
#include "geometry/ZELGeoFactory.h"
#include "knowledge/ZELPwuParm.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <memory>

namespace {

constexpr double kSameCircle = 0.01;                       // in millimetres, of radii and centres

// Null when the edge has no curve or one of another type; GetEdgeKind and GetArcData rely on that
// to tell the types apart.
ZELGeometry_var CurveOf(ZELIn<ZELEdge> edge, unsigned code)
{
  const std::unique_ptr<ZELSHMBaseCurve> curve(ZELSHMBaseEdge(edge).GetCurve());
  return curve ? curve->GetGeometry(code) : nullptr;
}

// Needs a list of exactly two arcs. Radii of 50 and 50.008 with centres 0.005 apart count as one
// circle.
bool AreOnOneCircle(const ZELListPtrZELCell& arcs)
{
  ZELMathPoint centre1, centre2;
  double radius1, radius2, angle;
  ZELJov_ExtrudeProfileTools::GetArcData(ZELEdge_var(arcs[1]), centre1, radius1, angle);
  ZELJov_ExtrudeProfileTools::GetArcData(ZELEdge_var(arcs[2]), centre2, radius2, angle);
  return std::abs(radius1 - radius2) <= kSameCircle && centre1.DistanceTo(centre2) <= kSameCircle;
}

// The vertex at a position joins that edge to the next, so the position must be below the number
// of edges; the last vertex is null.
bool GoesOnSmoothly(const ZELListPtrZELCell& edges, const ZELListPtrZELVertex& vertices, int position)
{
  return ZELEdge_var(edges[position])->GetContinuity(vertices[position], ZELEdge_var(edges[position + 1]), ZELJov_ExtrudeProfileTools::kSmooth) == 2;
}

// Where a cell lies in the coordinates of the sketch: "(40, 5)".
ZELUnicodeString PlaceOf(const ZELCell& cell, const ZELISketch_var& sketch)
{
  double origin[3], horizontal[3], vertical[3];
  sketch->GetAbsoluteAxis(origin, horizontal, vertical);
  ZELMathPoint point;
  cell.GetPoint(point);
  const ZELMathVector place = point - ZELMathPoint(origin[0], origin[1], origin[2]);
  const auto along = [&](const double (&axis)[3]) {
    // Rounds to three decimals, 12.34567 to 12.346. Adding 0. turns a negative zero into a plain
    // one: -0.0001 would otherwise be shown as -0.
    return ZELPwuNumberText(std::round(place * ZELMathVector(axis[0], axis[1], axis[2]) * 1000) / 1000 + 0.);
  };
  return "(" + along(horizontal) + ", " + along(vertical) + ")";
}

}

ZELJov_ExtrudeProfileTools::EdgeKind ZELJov_ExtrudeProfileTools::GetEdgeKind(ZELIn<ZELEdge> edge)
{
  return CurveOf(edge, ZELGeometryType::Line) ? Line : CurveOf(edge, ZELGeometryType::Circle) ? Circle : OtherCurve;
}

HRESULT ZELJov_ExtrudeProfileTools::GetArcData(ZELIn<ZELEdge> edge, ZELMathPoint& centre, double& radius, double& angle)
{
  radius = angle = 0;
  const ZELPCircle_var circle = CurveOf(edge, ZELGeometryType::Circle);
  if (!circle) return E_FAIL;
  centre = circle->GetCenter();
  radius = circle->GetRadius();
  // Arc length over radius gives radians: a quarter of a circle of radius 10 is 15.708 long, which
  // makes 1.5708.
  angle = edge->GetLength() / radius;
  return S_OK;
}

double ZELJov_ExtrudeProfileTools::GetPartInside(ZELIJov_Extrude& sheet, ZELIn<ZELEdge> arc, short orientation)
{
  int type = ZELIJov_Extrude::Top;
  double radius = 0, angle = 0;
  ZELMathVector normal, along;
  ZELMathPoint centre, start;
  sheet.GetExtrudeType(type);
  if (type == ZELIJov_Extrude::Middle) return 0.5;
  sheet.GetProfileNormal(normal);
  GetArcData(arc, centre, radius, angle);
  arc->EvalPoint(arc->GetStartParam(), start);
  arc->EvalTangent(arc->GetStartParam(), along);
  // The normal crossed with the tangent points to the left of the edge, and orientation turns that
  // round when the wire runs against it. With normal (0, 0, 1), tangent (1, 0, 0) and the centre
  // at (0, 10, 0) from the start, the product is 10, so the arc turns left: a Bottom sheet then
  // gives 1 and a Top sheet 0.
  const bool turnsLeft = (normal ^ along) * (centre - start) * orientation > 0;
  return turnsLeft == (type == ZELIJov_Extrude::Bottom) ? 1 : 0;
}

HRESULT ZELJov_ExtrudeProfileTools::GetOrderedEdges(ZELListPtrZELCell& edges, ZELRawCollint& kinds, ZELListPtrZELVertex& vertices) const
{
  edges.RemoveAll();
  kinds.RemoveAll();
  vertices.RemoveAll();
  ZELBody_var body;
  if (!profile || FAILED(ZELSmModelTools::GetBodyFromSpec(profile, body)) || !body || body->GetNumberOfDomains() != 1) return E_FAIL;
  const ZELWire_var wire = body->GetDomain(1);
  if (!wire) return E_FAIL;
  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    short orientation;
    const ZELEdge_var edge = wire->GetCell(position, orientation);
    ZELVertex_var start, end;
    edge->GetVertices(start, end);
    edges.Append(edge.Get());
    kinds.Append(GetEdgeKind(edge));
    // An edge that runs against the wire is left at its own start, not its end. The last edge gets
    // a null entry, which keeps the three lists equally long.
    vertices.Append(position == wire->GetNumberOfEdges() ? nullptr : (orientation == 1 ? end : start).Get());
  }
  return edges.Size() ? S_OK : E_FAIL;
}

// The tests go from coarse to fine and the first fault is the one reported. The later ones need
// the single open wire that the earlier ones establish.
ZELJov_ExtrudeProfileTools::Fault ZELJov_ExtrudeProfileTools::FindFault() const
{
  const ZELISketch_var sketch = profile;
  ZELBody_var body;
  if (!sketch || FAILED(ZELSmModelTools::GetBodyFromSpec(profile, body)) || !body || body->GetNumberOfDomains() == 0)
    return {"ZELJovD_Extrude_Error_ERR_0101"};
  if (body->GetNumberOfDomains() > 1) return {"ZELJovD_Extrude_Error_ERR_0102", {std::to_string(body->GetNumberOfDomains())}};
  const ZELWire_var wire = body->GetDomain(1);
  if (!wire) return {"ZELJovD_Extrude_Error_ERR_0101"};
  if (wire->IsClosed()) return {"ZELJovD_Extrude_Error_ERR_0103"};

  ZELListPtrZELCell edges;
  ZELRawCollint kinds;
  ZELListPtrZELVertex vertices;
  GetOrderedEdges(edges, kinds, vertices);
  // Locate counts from 1 and gives 0 when nothing is found.
  if (const int other = kinds.Locate(OtherCurve)) return {"ZELJovD_Extrude_Error_ERR_0104", {PlaceOf(*edges[other], sketch)}};
  // A single open arc ends here, although a rolled wall accepts it.
  if (!kinds.Locate(Line)) return {"ZELJovD_Extrude_Error_ERR_0105"};
  for (int position = 1; position < edges.Size(); ++position) {
    // Two lines may meet at any angle; only joints with an arc must be smooth. For line, line, arc
    // the first joint is skipped and the second is tested.
    if (kinds[position] == Line && kinds[position + 1] == Line) continue;
    if (!GoesOnSmoothly(edges, vertices, position))
      return {"ZELJovD_Extrude_Error_ERR_0106", {PlaceOf(*vertices[position], sketch)}};
  }
  return {};
}

HRESULT ZELJov_ExtrudeProfileTools::ComputeSketchType(int& kind) const
{
  ZELListPtrZELCell edges;
  ZELRawCollint kinds;
  ZELListPtrZELVertex vertices;
  if (const HRESULT status = GetOrderedEdges(edges, kinds, vertices); FAILED(status)) return status;
  const int lines = std::ranges::count(kinds, Line), circles = std::ranges::count(kinds, Circle);
  // Any curve that is neither line nor circle decides the kind alone. Without lines, one arc or
  // two matching ones give OneCircle, but three arcs give Circles even if they share a circle,
  // since only pairs are compared.
  if (lines + circles < edges.Size()) kind = OtherCurves;
  else if (lines) kind = circles ? LinesAndCircles : Lines;
  else kind = circles == 1 || (circles == 2 && AreOnOneCircle(edges)) ? OneCircle : Circles;
  return S_OK;
}

HRESULT ZELJov_ExtrudeProfileTools::GetReferenceLine(ZELMathPoint& start, ZELMathPoint& end) const
{
  const ZELISketch_var sketch = profile;
  const ZELPlane_var plane = sketch ? ZELPlane_var(sketch->GetAxis()) : nullptr;
  if (!plane) return E_FAIL;
  // Takes a point from the sketch's own coordinates into space, where the edges lie that it is
  // compared with.
  const auto place = [&](const ZELI2DPoint_var& point) {
    double uv[2];
    point->GetCoordinates(uv);
    ZELMathPoint inSpace;
    plane->Evaluate({uv[0], uv[1]}, inSpace);
    return inSpace;
  };
  for (const ZELISpecObject_var& line : sketch->GetComponents(ZELI2DLine::ClassName())) {
    int construction = 0;
    // A line without these properties counts as a real one, because construction stays 0.
    if (const ZELI2DProperties_var properties = line) properties->GetConstruction(construction);
    if (construction) continue;
    ZELI2DPoint_var first, last;
    const ZELI2DCurve_var curve = line;
    curve->GetStartPoint(first);
    curve->GetEndPoint(last);
    start = place(first);
    end = place(last);
    return S_OK;
  }
  return E_FAIL;
}

bool ZELJov_ExtrudeProfileTools::IsEdgeOnSegment(ZELIn<ZELEdge> edge, const ZELMathPoint& start, const ZELMathPoint& end)
{
  const ZELMathPoint middle = Middle(start, end);
  ZELVertex_var first, last;
  edge->GetVertices(first, last);
  ZELMathPoint from, to;
  first->GetPoint(from);
  last->GetPoint(to);
  // The way over the segment's middle is no longer than the direct one only if that middle lies
  // between the edge's ends. For an edge from 0 to 10 and a middle at 4 the difference is 4 + 6 -
  // 10 = 0; for a middle at 14 it is 14 + 4 - 10 = 8. Only the ends of the edge are used, so it
  // should be straight.
  return from.DistanceTo(middle) + middle.DistanceTo(to) - from.DistanceTo(to) < edge->GetFactory()->GetResolution();
}

HRESULT ZELJov_ExtrudeProfileTools::MergeCollinearEdges(const ZELTopData& topData, ZELBody_var& simplified) const
{
  simplified = nullptr;
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(profile);
  if (!body) return E_FAIL;
  ZELJov_CollinearEdgesOperator merge(body->GetFactory(), body, topData);
  merge.Run();
  // The operator returns the same body when it merged nothing, also when the copy could not be
  // made. S_OK with a null result therefore means that the profile's own body is to be used.
  if (merge.GetResult() != body) simplified = merge.GetResult();
  return S_OK;
}
