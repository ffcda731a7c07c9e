// The sketch of an exploded wall, and the plane that keeps it in place.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/SheetEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuParm.h"
#include "mechanical/ZELVisibility.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"

namespace {

std::array<ZELMathPoint, 2> EndsOf(const ZELCell* cell)
{
  ZELVertex_var start, end;
  ZELEdge_var(const_cast<ZELCell*>(cell))->GetVertices(start, end);
  return {PointOf(start), PointOf(end)};
}

bool IsParallel(ZELCell* edge, ZELCell* other)
{
  const auto [start, end] = EndsOf(edge);
  const auto [otherStart, otherEnd] = EndsOf(other);
  return SheetEdge::IsStraight(ZELEdge_var(edge)) && (end - start).IsParallel(otherEnd - otherStart);
}

// The position of the line with which the wall stands at the edge: of the parallel ones the nearest.
int LocateKeepEdge(const ZELEdge_var& edge, const ZELListPtrZELCell& edges)
{
  int keep = 0;
  double nearest = ZELMathInfinite;
  for (int position = 1; position <= edges.Size(); ++position) {
    if (!IsParallel(edges[position], edge.Get())) continue;
    const double distance = PointOf(edges[position]).DistanceTo(PointOf(edge));
    if (distance >= nearest) continue;
    nearest = distance;
    keep = position;
  }
  return keep;
}

// Of the lines that run like this one the farthest.
int LocateOppositeEdge(const ZELListPtrZELCell& edges, int keep)
{
  int opposite = 0;
  double farthest = ZELGetDefaultTolerance().GetLength();
  const auto [start, end] = EndsOf(edges[keep]);
  for (int position = 1; position <= edges.Size(); ++position) {
    if (!IsParallel(edges[position], edges[keep])) continue;
    const double distance = ZELMathLine(start, end).DistanceTo(EndsOf(edges[position])[0]);
    if (distance <= farthest) continue;
    farthest = distance;
    opposite = position;
  }
  return opposite;
}

}

HRESULT ZELJovNewWallOnEdgeExplode::CreateSketch(const ZELFace_var& face, const ZELEdge_var& edge, ZELISpecObject_var& sketch)
{
  const ZELPlane_var plane = PlaneOf(face);
  if (!plane) return E_FAIL;
  ZELMathPoint place;
  ZELMathVector horizontal, vertical;
  plane->GetAxis(place, horizontal, vertical);
  const PlaneDrawing drawing(container, place, horizontal, vertical);
  sketch = drawing.GetSketch();
  if (!sketch) return E_FAIL;
  made.Add(sketch);
  ZELListValZELISpecObject_var elements;
  for (ZELCell* const line : CellsOf(face, 1)) elements.Append(drawing.Draw(*ZELEdge_var(line)));
  if (const HRESULT status = Constrain(sketch, face, elements, edge); FAILED(status)) return status;
  if (const ZELIGraphicProperties_var properties = sketch) properties->SetShowMode(0);
  return UpdateSpec(sketch);
}

// The line beside the part's edge keeps its distance and its ends, the lines next to it their angles, the one opposite its distance.
// What else an outline has stays where it is.
HRESULT ZELJovNewWallOnEdgeExplode::Constrain(const ZELISpecObject_var& sketch, const ZELFace_var& face,
                                              const ZELListValZELISpecObject_var& elements, const ZELEdge_var& edge)
{
  if (!edge) return ConstrainStrip(sketch, face, elements);
  const ZELI2DWFFactory_var drawing = sketch;
  const ZELINewDescendants_var children = sketch;
  ZELListPtrZELCell edges = CellsOf(face, 1);
  const int keep = LocateKeepEdge(edge, edges);
  if (!keep) return E_FAIL;

  const auto refer = [&](ZELIn<ZELCell> cell) {
    const ZELISpecObject_var reference = FeaturizeCell(cell);
    if (reference) children->Append(reference);
    return reference;
  };
  const int opposite = LocateOppositeEdge(edges, keep);
  const ZELISpecObject_var line = elements[keep];
  ZELListValZELISpecObject_var others;
  const ZELISpecObject_var whole = SheetEdge::FindAsMade(refer(edge));
  if (!whole) return E_FAIL;
  made.Add(whole);
  children->Append(whole);
  drawing->CreateConstraint(line, whole, 1);
  for (int position = 1; position <= edges.Size(); ++position) {
    if (position == keep) continue;
    ZELListPtrZELCell common;
    edges[position]->GetCommonCells(edges[keep], 1, 0, common);
    if (position == opposite) drawing->CreateConstraint(line, elements[position], 1);
    else if (common.Size() == 1 && ZELI2DLine_var(elements[position])) drawing->CreateConstraint(line, elements[position], 2);
    else others.Append(elements[position]);
  }
  ZELISketchAutoConstraint_var(sketch)->Constrain(others);

  ZELI2DPoint_var ends[2];
  const ZELI2DCurve_var curve = line;
  curve->GetStartPoint(ends[0]);
  curve->GetEndPoint(ends[1]);
  ZELVertex_var vertices[2];
  edge->GetVertices(vertices[0], vertices[1]);
  const auto [lineStart, lineEnd] = EndsOf(edges[keep]);
  const auto [edgeStart, edgeEnd] = EndsOf(edge.Get());
  const bool runsAlike = (lineEnd - lineStart) * (edgeEnd - edgeStart) > 0;
  for (const int end : {0, 1}) drawing->CreateConstraint(ends[end], refer(vertices[runsAlike ? end : 1 - end]), 1);
  return S_OK;
}

// The strip goes on from these edges.
HRESULT ZELJovNewWallOnEdgeExplode::ConstrainStrip(const ZELISpecObject_var& sketch, const ZELFace_var& strip,
                                                   const ZELListValZELISpecObject_var& elements)
{
  const ZELMathVector normal = PlaneOf(strip)->GetMathPlane().GetNormal();
  const ZELListPtrZELCell lines = CellsOf(strip, 1);
  for (const ZELISpecObject_var& edge : lengthened) {
    ZELMathPoint start, end;
    if (const HRESULT status = SheetEdge::GetEnds(edge, start, end); FAILED(status)) return status;
    const auto isOnEdge = [&](ZELCell* line) {             // or beside it on the other skin
      const ZELMathVector place = PointOf(line) - start, along = end - start;
      const double ratio = place * along / along.SquareNorm(), tolerance = ZELGetDefaultTolerance().GetLength();
      return ratio > 0 && ratio < 1 && (place - along * ratio - normal * (place * normal)).Norm() < tolerance;
    };
    const auto line = std::ranges::find_if(lines, isOnEdge);
    if (line == lines.end()) continue;
    ZELINewDescendants_var(sketch)->Append(edge);
    ZELI2DWFFactory_var(sketch)->CreateConstraint(elements[1 + (line - lines.begin())], edge, 7);
  }
  return ZELISketchAutoConstraint_var(sketch)->Constrain(elements);
}

// The narrow face at the edge, turned about the edge and moved to the sketch. With thickness and radius it moves as the old wall did.
HRESULT ZELJovNewWallOnEdgeExplode::CreatePlane(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& edge,
                                                const ZELISpecObject_var& side, const OldWall& before)
{
  const ZELMathPlane drawn = ZELPlane_var(sketch->GetAxis())->GetMathPlane();
  const ZELMathDirection normal = drawn.GetNormal();
  ZELMathPoint first, last;
  const ZELISpecObject_var turned = SheetEdge::CreatePlane(edge, side, normal);
  if (!turned || FAILED(SheetEdge::GetEnds(edge, first, last))) return E_FAIL;
  if (const HRESULT status = LayOn(wall, nullptr, turned); FAILED(status)) return status;

  double radius = 0;
  ZELISpecObject_var thicknessParm, radiusParm;
  ZELSmSMParameters(wall).GetThicknessParm(thicknessParm);
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadiusParm(radiusParm);
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadius(radius);
  const ZELMathVector byThickness = before.byThickness - before.skin.GetNormal() * (before.skin.DistanceTo(first) / thickness);
  const auto create = [&](const char* name, double now, const ZELMathVector& way) {
    const ZELIPwuParm_var length = ZELIPwuParmFactory_var(container)->CreateLength(name, now / 1000);
    const auto term = [](const char* parameter, double value, double factor) {
      return ZELUnicodeString(" + (") + parameter + " - " + ZELPwuNumberText(value) + "mm) * " + ZELPwuNumberText(factor);
    };
    const ZELUnicodeString formula =
      ZELPwuNumberText(now) + "mm" + term("a1", thickness, byThickness * way) + term("a2", radius, before.byRadius * way);
    ZELSmPwuParm({}, length).CreateFormula(name, "", formula, {thicknessParm, radiusParm}, wall);
    return length;
  };
  ZELMathVector along, upwards;
  ZELPlane_var(turned)->GetMathPlane().GetDirections(along, upwards);
  const ZELIPwuParm_var length = create("Length", normal * (drawn.GetOrigin() - first), normal), height = create("Height", 0, upwards);
  return LayOn(wall, sketch, ZELIGSMFactory_var(container)->CreatePlaneOffset(turned, length, height));
}

HRESULT ZELJovNewWallOnEdgeExplode::CreatePlane(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& support)
{
  const ZELIPwuParm_var length = ZELIPwuParmFactory_var(container)->CreateLength("Length", 0);
  return LayOn(wall, sketch, ZELIGSMFactory_var(container)->CreatePlaneOffset(support, length));
}

// The plane is the wall's own, so the designer does not see it.
HRESULT ZELJovNewWallOnEdgeExplode::LayOn(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& plane)
{
  if (!plane) return E_FAIL;
  ZELINewDescendants_var(wall)->Append(plane);
  if (const ZELIGraphicProperties_var properties = plane) properties->SetShowMode(0);
  if (const HRESULT status = UpdateSpec(plane); FAILED(status)) return status;
  return sketch ? sketch->SetSupport(plane) : S_OK;
}
