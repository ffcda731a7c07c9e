// Where the walls of a wall on edges stand: edges, skins and borders of the part.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

namespace {

bool AreSame(const ZELMathPoint& a, const ZELMathPoint& b, double resolution) { return a.DistanceTo(b) <= resolution; }

// Both ends of an edge, in its own sense.
HRESULT GetEnds(const ZELEdge_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  ZELVertex_var first, last;
  // A null edge is answered with E_FAIL too; EdgePropagation relies on this for an element that
  // has no edge.
  if (!edge || FAILED(edge->GetVertices(first, last)) || !first || !last) return E_FAIL;
  first->GetPoint(start);
  last->GetPoint(end);
  return S_OK;
}

}

// A null result stands for a missing factory, a missing operator or a thrown error; Crosses and
// GetIntersectionPoint both take it as nothing in common.
ZELBody_var ZELJovNewWallOnEdgeBuildTools::IntersectBodyBody(ZELBody_var a, ZELBody_var b)
{
  const std::unique_ptr<ZELTopOperator> cut(factory ? ZELCreateTopIntersect(factory, ZELTopData(configuration), a, b) : nullptr);
  if (!cut) return nullptr;
  try {
    cut->Run();
    return cut->GetResult();
  }
  catch (const ZELError_var&) {
    return nullptr;
  }
}

// Where the bodies share several vertices, the first in the list is taken; nothing tells the
// caller that there were more.
unsigned char ZELJovNewWallOnEdgeBuildTools::GetIntersectionPoint(ZELBody_var& a, ZELBody_var& b, ZELMathPoint& point)
{
  const ZELJovWorkingBody common(IntersectBodyBody(a, b));
  ZELListPtrZELCell vertices;
  if (common) common->GetAllCells(vertices, 0);
  return vertices.Size() && SUCCEEDED(vertices[1]->GetPoint(point));
}

// The caller's own list loses its duplicates as well.
HRESULT ZELJovNewWallOnEdgeBuildTools::CreateBodyFromCells(ZELListPtrZELCell& cells, ZELBody_var& body)
{
  cells.RemoveDuplicates();
  return ZELSHMBaseBody::CreateBody(factory, cells, body);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreateInfiniteIntersectingLine(ZELListPtrZELCell& cells, ZELVertex* end, ZELBody_var& line)
{
  ZELMathPoint start, finish, point;
  if (cells.Size() == 0 || !end || FAILED(GetEnds(ZELEdge_var(cells[1]), start, finish))) return E_FAIL;
  end->GetPoint(point);
  // Points out of the edge at the given vertex: for an edge from x = 0 to x = 10 that is -x for a
  // vertex at 0 and +x for one at 10. The line itself runs through the vertex both ways, as far as
  // DefaultLimit.
  const ZELMathDirection onwards = AreSame(point, start, resolution) ? start - finish : finish - start;
  const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopLine(factory, ZELTopData(configuration), point - onwards * ZELSurface::DefaultLimit,
                                                              point + onwards * ZELSurface::DefaultLimit));
  draw->Run();
  line = draw->GetResult();
  return line ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetSupportOfEdge(const ZELISpecObject_var& edge, ZELFace_var& support, ZELFace_var& side)
{
  // A wall on the picked side counts as risen, so its support is the skin opposite the picked
  // face; this also holds if the feature gives no position.
  int position = ZELIJovNewWallOnEdge::PickedSide;
  if (feature) feature->GetPosition(position);
  return GetSupportOfEdge(edge, position == ZELIJovNewWallOnEdge::PickedSide, support, side);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetSupportOfEdge(const ZELISpecObject_var& edge, bool isRisen, ZELFace_var& support, ZELFace_var& side)
{
  // Cleared first, so that a failure does not leave the caller with an old face.
  support = nullptr;
  ZELIRSur_var support1, support2;
  ZELMathDirection upwards, outwards;
  ZELFace_var picked;
  if (!feature || FAILED(feature->GetCharacteristicFacesOfEdge(edge, support1, picked, upwards, support2, side, outwards)) || !picked) return E_FAIL;
  if (!isRisen) {
    support = picked;
    return S_OK;
  }
  const ZELSmFaceType opposite = SheetSkins::GetKind(picked) == ZELSmFirstSkin ? ZELSmSecondSkin : ZELSmFirstSkin;
  ZELListPtrZELCell neighbours, found;
  if (side) side->GetAdjacentCells(foldedBody, neighbours);
  for (ZELCell* const face : neighbours)
    if (SheetSkins::GetKind(face) == opposite) found.Append(face);
  // Only a single neighbour of the opposite skin is a clear answer; with none or several, the face
  // linked to the picked one is taken.
  if (found.Size() != 1) return ZELSmExtractTools::GetLinkedFace(picked, support);
  support = ZELFace_var(found[1]);
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetShellSupportOnResultIn(ZELListPtrZELCell& faces, unsigned char allEdges)
{
  if (!feature) return E_FAIL;
  ZELListValZELISpecObject_var edges;
  if (allEdges) feature->GetEdgeList(edges);
  else {
    ZELISpecObject_var edge;
    feature->GetEdge(edge);
    edges.Append(edge);
  }
  for (const ZELISpecObject_var& edge : edges) {
    ZELFace_var support, side;
    // One edge without a support fails the whole request, though faces found before it stay in the
    // list.
    if (!edge || FAILED(GetSupportOfEdge(edge, support, side))) return E_FAIL;
    faces.Append(support.Get());
  }
  faces.RemoveDuplicates();
  return S_OK;
}

// The bend of a swept profile lies on the skin from which the profile turns away.
HRESULT ZELJovNewWallOnEdgeBuildTools::GetShellSupportForProfileBased(ZELISpecObject_var& given, ZELListPtrZELCell& faces)
{
  if (!feature) return E_FAIL;
  const std::optional<ProfileChain> chain = FindChain();
  if (!chain) return E_FAIL;
  ZELIRSur_var support1, support2;
  ZELFace_var picked, side, support;
  ZELMathDirection upwards, outwards;
  const ZELISpecObject_var edge = given ? given : chain->edges[1];
  if (FAILED(feature->GetCharacteristicFacesOfEdge(edge, support1, picked, upwards, support2, side, outwards))) return E_FAIL;
  // A profile that goes upwards puts its bend on the skin opposite the picked face, any other on
  // the picked face itself. The foot is that of the chain's own edge, even when another edge is
  // given.
  if (const HRESULT status = GetSupportOfEdge(edge, chain->foot.onwards * upwards > 0, support, side); FAILED(status)) return status;
  faces.Append(support.Get());
  return S_OK;
}

// Tries both ends of the open wire and keeps the one with the smaller height over the edge; equal
// heights keep the first. The answer is empty when the profile is closed, is not at right angles
// to the edge or has no end in line with it.
std::optional<ZELJovNewWallOnEdgeBuildTools::ProfileFoot>
ZELJovNewWallOnEdgeBuildTools::FindFoot(const ZELISpecObject_var& edge, const ZELISpecObject_var& profile)
{
  const ZELISketch_var sketch = profile;
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  const ZELWire_var wire = drawn ? drawn->GetDomain(1) : nullptr;
  ZELMathPoint start, end;
  if (!sketch || !wire || wire->IsClosed() || FAILED(feature->GetStartAndEndPointsOfEdge(edge, start, end))) return std::nullopt;
  const ZELPlane_var plane{ZELSurface_var(sketch->GetAxis())};
  if (!plane || !plane->GetMathPlane().GetNormal().IsParallel(end - start)) return std::nullopt;
  ZELIRSur_var support1, support2;
  ZELFace_var face1, face2;
  ZELMathDirection upwards, outwards;
  if (FAILED(feature->GetCharacteristicFacesOfEdge(edge, support1, face1, upwards, support2, face2, outwards))) return std::nullopt;

  std::optional<ProfileFoot> nearest;
  ZELVertex_var ends[2];
  wire->GetExtremities(ends[0], ends[1]);
  for (const int side : {0, 1}) {
    ZELMathPoint first, last;
    ProfileFoot foot;
    ends[side]->GetPoint(foot.drawn);
    GetEnds(wire->GetEdge(side == 0 ? 1 : wire->GetNumberOfEdges()), first, last);
    // Not normalised: its length is the distance between the ends of the wire's outermost edge,
    // and the height is held against it below.
    foot.onwards = (AreSame(first, foot.drawn, resolution) ? last : first) - foot.drawn;
    const double height = (foot.drawn - start) * upwards;
    foot.onEdge = foot.drawn - upwards * height;
    const bool isInLine = ZELMathLine(start, end).DistanceTo(foot.onEdge) <= resolution;
    // How far the foot lies past the nearer end: on an edge from 0 to 10 a foot at 13 gives (13 +
    // 3 - 10) / 2 = 3, and a foot between the ends gives 0.
    foot.beyond = (start.DistanceTo(foot.onEdge) + end.DistanceTo(foot.onEdge) - start.DistanceTo(end)) / 2;
    if (!isInLine || std::abs(height) >= foot.onwards.Norm()) continue;
    if (!nearest || std::abs(height) < nearest->drawn.DistanceTo(nearest->onEdge)) nearest = foot;
  }
  return nearest;
}

// The first edge begins at its own beginning unless the profile stands near its end. These may have moved since that was drawn: so a profile in
// the middle must not turn round when the edge becomes a little longer. From there it can go either way.
std::optional<ZELJovNewWallOnEdgeBuildTools::ProfileChain> ZELJovNewWallOnEdgeBuildTools::FindChain()
{
  ZELListValZELISpecObject_var selected = GetEdges();
  ZELISpecObject_var profile, first;
  std::optional<ProfileFoot> foot;
  feature->GetWallProfile(profile);
  // The edge that the foot overshoots least wins; with equal values the one selected first stays.
  for (const ZELISpecObject_var& edge : selected)
    if (const auto found = FindFoot(edge, profile); found && (!foot || found->beyond < foot->beyond)) foot = found, first = edge;
  if (!foot) return std::nullopt;

  std::array<ZELMathPoint, 2> ends;
  feature->GetStartAndEndPointsOfEdge(first, ends[0], ends[1]);
  const auto isNear = [&](int end) {
    const ZELMathVector way = ends[1 - end] - ends[end];
    // True within the quarter next to that end. On an edge from 0 to 100 a foot at 20 gives 20 *
    // 100 = 2000, less than 2500, so it is near end 0; a foot at 50 is near neither.
    return (foot->onEdge - ends[end]) * way < way.SquareNorm() / 4;
  };
  ProfileChain chain{*foot, ends[isNear(1)], {first}, {}};
  const auto follow = [&] {
    ZELListValZELISpecObject_var sorted;
    unsigned char hasOthers = 0;
    if (FAILED(EdgePropagation(first, foldedBody, selected, chain.start, chain.border))) return false;
    SortSelectedProfileEdges(chain.border, sorted, hasOthers);
    // Only a chain that holds the whole selection is taken over; otherwise edges keeps the first
    // edge alone.
    if (hasOthers || sorted.Size() != selected.Size()) return false;
    chain.edges = sorted;
    return true;
  };
  if (selected.Size() == 1) chain.border.Append(EdgeOf(first).Get());
  else if (!follow() && !isNear(0) && !isNear(1)) {
    chain.start = ends[1];
    // What the failed first try appended would otherwise stay in front of the second border. If
    // this try fails as well, the chain still comes back, with just the first edge in edges.
    chain.border.RemoveAll();
    follow();
  }
  return chain;
}

// The list of selected edges is not read: the walk follows the border as far as it goes, and
// FindChain compares the result with the selection afterwards.
HRESULT ZELJovNewWallOnEdgeBuildTools::EdgePropagation(ZELISpecObject_var& edge, ZELBody_var& support, ZELListValZELISpecObject_var&,
                                                       ZELMathPoint& from, ZELListPtrZELCell& chain)
{
  const ZELEdge_var first = edge && support ? EdgeOf(edge) : nullptr;
  ZELMathPoint start, end;
  if (FAILED(GetEnds(first, start, end))) return E_FAIL;
  if (!AreSame(start, from, resolution) && !AreSame(end, from, resolution)) return E_FAIL;
  ZELMathPoint current = AreSame(end, from, resolution) ? start : end;

  ZELListPtrZELCell visited{first.Get()}, border;
  support->GetAllCells(border, 1);
  const auto continues = [&](ZELCell* candidate) {
    ZELListPtrZELCell faces;
    ZELMathPoint at, away;
    if (visited.Locate(candidate) || FAILED(GetEnds(ZELEdge_var(candidate), at, away))) return false;
    if (!AreSame(at, current, resolution) && !AreSame(away, current, resolution)) return false;
    ZELSmTopoTools::GetBoundedFaces(support, candidate, faces, 1);
    return faces.Size() == 1;                              // of the one skin
  };
  // Each search starts again at the front, since the next edge can stand anywhere in the list. The
  // walk ends even on a closed border, because visited cells are refused.
  for (auto next = std::ranges::find_if(border, continues); next != border.end(); next = std::ranges::find_if(border, continues)) {
    visited.Append(*next);
    GetEnds(ZELEdge_var(*next), start, end);
    // Edges may run against the walk: with current at 10, an edge from 20 to 10 moves it to 20.
    current = AreSame(end, current, resolution) ? start : end;
  }
  // An edge with no continuation leaves chain untouched, yet the status is S_OK.
  if (visited.Size() > 1) chain.Append(visited);
  return S_OK;
}
