/*
 * Tells from the faces that meet at an edge whether a sheet ends there, and builds references and
 * planes on such an edge. Find reads a referenced edge into the object's own members, while the
 * static functions keep no state and work on the body they are given. FindEnd relies on
 * IsInnerCorner, and FindPartner applies FindEnd to the neighbouring edges. CreatePlane takes the
 * ends from GetEnds and the earlier state of the edge from FindAsMade. The ZEL lists count from 1.
 */
#include "foundation/src/SheetEdge.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELPlacement.h"

namespace {

// Of the faces on one surface the one that the edge bounds.
ZELFace_var FaceAt(ZELCell& edge, ZELIRSur& surface)
{
  ZELListPtrZELFace faces;
  surface.GetFaces(faces);
  // GetBounded gives the faces around the edge, so the first face of the surface that is also
  // among them is taken; null when they share none.
  const auto face = std::ranges::find_first_of(faces, edge.GetBounded());
  return face == faces.end() ? nullptr : ZELFace_var(*face);
}

}

bool SheetEdge::IsStraight(ZELIn<ZELEdge> edge)
{
  // The curve belongs to the caller and is freed here. An edge without a curve counts as not
  // straight.
  const std::unique_ptr<ZELSHMBaseCurve> curve(ZELSHMBaseEdge(edge).GetCurve());
  return curve && curve->IsATypeOf(ZELGeometryType::Line);
}

bool SheetEdge::IsInnerCorner(ZELIn<ZELBody> part, ZELIn<ZELCell> edge)
{
  short convexity[2] = {0, 0};
  // Only the second entry decides, and a failing query counts as no inner corner.
  return SUCCEEDED(ZELSHMBaseEdge(edge).GetConvexity(part, convexity)) && convexity[1] == -1;
}

SheetEdge::End SheetEdge::FindEnd(ZELIn<ZELBody> part, ZELIn<ZELCell> edge)
{
  ZELListPtrZELCell skins, sides;
  if (!part || !edge || FAILED(ZELSHMBody(part).GetSkinAndSideFaces(edge, skins, sides))) return {};
  // Exactly one face of each kind is required: two narrow faces mean that another sheet adjoins,
  // and two skins that the sheet goes on.
  if (skins.Size() != 1 || sides.Size() != 1 || IsInnerCorner(part, edge)) return {};
  return {edge, ZELFace_var(skins[1]).Get(), ZELFace_var(sides[1]).Get()};
}

ZELCell* SheetEdge::FindPartner(ZELIn<ZELBody> part, const End& end)
{
  const ZELListPtrZELCell edges = end.side ? CellsOf(end.side, 1) : ZELListPtrZELCell();
  // An edge for which FindEnd comes back empty has a null side and cannot match, since edges are
  // only listed when end.side is set.
  const auto isPartner = [&](ZELCell* edge) { return edge != end.edge && FindEnd(part, edge).side == end.side; };
  const auto partner = std::ranges::find_if(edges, isPartner);
  return partner == edges.end() ? nullptr : *partner;
}

SheetEdge::Covered SheetEdge::IsCoveredBehind(ZELIn<ZELBody> part, ZELIn<ZELFace> side, const ZELMathPoint& start, const ZELMathPoint& end,
                                              const ZELBody_var& wall, const std::array<bool, 2>& isLong)
{
  const double length = start.DistanceTo(end), resolution = ZELGetDefaultTolerance().GetLength();
  const ZELMathDirection along = end - start;
  // The signed distance from start along the line: 0 at start, length at end, negative before
  // start.
  const auto getPlace = [&](const ZELMathPoint& point) { return (point - start) * along; };
  std::pair stretch(0., length);
  if (wall) {
    // The wall's corners narrow the stretch, except at an end marked long. On a line of 100 with
    // corners from 10 to 90 and only the second end long, the stretch runs from 10 to 100.
    const ZELListPtrZELCell corners = CellsOf(wall, 0);
    const auto [first, last] = std::ranges::minmax_element(corners, {}, [&](ZELCell* corner) { return getPlace(PointOf(corner)); });
    if (!isLong[0]) stretch.first = getPlace(PointOf(*first));
    if (!isLong[1]) stretch.second = getPlace(PointOf(*last));
  }
  bool isCovered = false, isFree = false;
  for (ZELCell* const border : CellsOf(side, 1)) {
    ZELVertex_var first, last;
    ZELMathPoint low, high;
    if (!IsStraight(ZELEdge_var(border)) || FAILED(ZELEdge_var(border)->GetVertices(first, last))) continue;
    first->GetPoint(low);
    last->GetPoint(high);
    const auto [from, to] = std::minmax({getPlace(low), getPlace(high)});
    // Overlap has to exceed the resolution, so touching does not count: a border from 20 to 50
    // beside a stretch from 50 to 100 gives 50 - 50 = 0.
    const auto isBeside = [&](double begin, double finish) { return std::min(to, finish) - std::max(from, begin) > resolution; };
    // The cross product with the unit direction is the distance from the line. A border at
    // distance zero is the edge itself and says nothing about what lies behind the face.
    if (!along.IsParallel(high - low) || !isBeside(0, length) || ((low - start) ^ along).Norm() < resolution) continue;
    ZELListPtrZELCell skins, sides;
    ZELSHMBody(part).GetSkinAndSideFaces(border, skins, sides);
    // A free border counts along the whole line, a covering one only within the stretch. Without a
    // covering border the answer is Not, whatever is free.
    if (sides.Size() != 2 && !IsInnerCorner(part, border)) isFree = true;
    else if (isBeside(stretch.first, stretch.second)) isCovered = true;
  }
  return !isCovered ? Covered::Not : isFree ? Covered::Partly : Covered::Wholly;
}

HRESULT SheetEdge::GetEnds(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  const ZELIMfBRep_var reference = edge;
  return reference ? GetEnds(reference->GetBody(), start, end) : E_FAIL;
}

HRESULT SheetEdge::GetEnds(const ZELBody_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  const ZELWire_var wire = OnlyWireOf(edge);
  ZELVertex_var first, last;
  if (!wire || FAILED(wire->GetExtremities(first, last)) || !first || !last) return E_FAIL;
  const HRESULT status = first->GetPoint(start);
  return FAILED(status) ? status : last->GetPoint(end);
}

// The members are cleared first, so nothing of an earlier edge survives. After a failure they can
// hold part of a result, so the status has to be checked before they are used.
HRESULT SheetEdge::Find(const ZELISpecObject_var& part, const ZELISpecObject_var& edge)
{
  *this = {};
  const ZELIMfBRep_var reference = edge;
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(part);
  ZELMathPoint start, end;
  if (!reference || !body || FAILED(GetEnds(edge, start, end))) return E_FAIL;

  const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(part));
  const std::unique_ptr<ZELListPtrZELIRSur> surfaces(reference->GetSupportSurfaces(part));
  for (ZELCell* const cell : *cells) {
    if (IsInnerCorner(body, cell)) return E_FAIL;
    for (ZELIRSur* const surface : *surfaces) {
      const ZELFace_var face = FaceAt(*cell, *surface);
      if (!face) continue;
      const bool isSide = SheetSkins::GetKind(face) == ZELSmSideFace;
      (isSide ? sideFaces : skinFaces).Append(face.Get());
      // The first face of each kind gives the surface and the direction, measured at the start of
      // the edge; later ones only join the list.
      if (isSide ? side : skin) continue;
      ZELMathVector outwards;
      if (const HRESULT status = ZELSmNewTopoTools().GetVectorInverseMatter(face, start, body, outwards); FAILED(status)) return status;
      (isSide ? side : skin) = ZELIRSur_var(surface);
      (isSide ? sideDirection : skinDirection) = outwards;
    }
  }
  // An edge in several pieces can meet the same face more than once, which would list it twice.
  skinFaces.RemoveDuplicates();
  sideFaces.RemoveDuplicates();
  // Parallel directions would mean that skin and narrow face form no corner.
  return skin && side && !skinDirection.IsParallel(sideDirection) ? S_OK : E_FAIL;
}

ZELISpecObject_var SheetEdge::FindAsMade(const ZELISpecObject_var& edge)
{
  const ZELIMfBRep_var reference = edge;
  const ZELISpecObject_var result = ZELMfResult::ResultOf(reference->GetFeature(), ZELMfView::Folded);
  // Without a folded result the list stays empty, so the test for exactly one cell also covers
  // this case. An edge that was in several pieces there counts as lost too.
  const std::unique_ptr<ZELListPtrZELCell> cells(result ? reference->GetCells(result) : new ZELListPtrZELCell);
  if (cells->Size() != 1) return {};
  const ZELIMfBRep_var made = ZELIFeaturize_var(ZELBRepDecode((*cells)[1], result))->Featurize(MfPermanentBody);
  made->StayInSupport();
  return made;
}

// The part of the edge's length at which no bend of the feature that made it moves it.
static double FindFixedPlace(const ZELIMfBRep_var& made)
{
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(made->GetSupport());
  const std::unique_ptr<ZELListPtrZELCell> cells(made->GetCells());
  // An end lies at a bend when one of the borders around its vertex does.
  const auto isAtBend = [&](const ZELVertex_var& end) {
    return std::ranges::any_of(CellsAround(*end, part), [&](const ZELCell* border) { return SheetSkins::IsAtBend(part, *border); });
  };
  ZELVertex_var start, end;
  ZELEdge_var((*cells)[1])->GetVertices(start, end);
  // The start is preferred: 0 when it is clear of bends, 1 when only the end is clear, and 0.5
  // when both are at bends.
  return !isAtBend(start) ? 0 : isAtBend(end) ? 0.5 : 1;
}

ZELISpecObject_var SheetEdge::CreatePlane(const ZELISpecObject_var& edge, const ZELISpecObject_var& side, const ZELMathDirection& normal)
{
  const std::optional<ZELSupportPlane> narrow = ZELFindPlane(side, {});
  ZELMathPoint first, last;
  if (!narrow || FAILED(GetEnds(edge, first, last))) return nullptr;
  const ZELIContainer_var container = edge->GetFeatContainer();
  // The angle is measured about the edge from start to end, so its sign depends on the direction
  // that GetEnds reports. Because it is counted from the narrow face, the plane turns with that
  // face.
  const ZELIPwuParm_var angle = ZELIPwuParmFactory_var(container)->CreateAngle("Angle", narrow->normal.GetAngleTo(normal, last - first));
  const ZELISpecObject_var made = FindAsMade(edge);
  return ZELIGSMFactory_var(container)->CreatePlaneAngle(side, edge, angle, made, made ? FindFixedPlace(made) : 0);
}
