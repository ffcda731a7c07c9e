// The profile that a wall on edges sweeps: its arcs, and its place at each edge.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

namespace {

// Prepares a drawn profile for the walls that are swept from it. Arcs are checked and then left
// out: the lines beside them are prolonged to sharp corners and joined into one body. Further
// methods extrude an open sketch along an edge, fill an outline to a face, carry a profile from
// one edge to another and sort the selected edges along a chain. While the arcs are processed,
// arcJournal and workBodies hold the caller's journal and the finished pieces, and both are reset
// when that call ends.
constexpr double kTangentAngle = 0.5 * ZELDegreeToRadian;

ZELWire_var WireOf(const ZELBody_var& body) { return body ? ZELWire_var(body->GetDomain(1)) : nullptr; }

}

// A null edge or one without a curve counts as no arc. Only the type of the supporting curve is
// looked at, so a full circle counts as well.
unsigned char ZELJovNewWallOnEdgeBuildTools::IsEdgeAnArc(ZELEdge_var edge)
{
  const ZELCurve_var curve = edge ? edge->GetCurve() : nullptr;
  return curve && curve->GetSupport()->IsATypeOf(ZELGeometryType::Circle);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::IsFirstorLastProfileEdgeAnArc(unsigned char& first, unsigned char& last, ZELEdge_var& firstSegment)
{
  first = last = 0;
  firstSegment = nullptr;
  ZELISpecObject_var profile;
  if (!feature || FAILED(feature->GetWallProfile(profile))) return E_FAIL;
  const std::optional<ProfileChain> chain = FindChain();
  if (!chain) return E_FAIL;
  const ZELWire_var wire = WireOf(ZELSmModelTools::GetBodyFromSpec(profile));
  ZELVertex_var start, end;
  wire->GetExtremities(start, end);
  // The wire may have been drawn towards the part or away from it, so first and last are told by
  // the foot of the chain. If a wire of three edges ends at the foot, firstSegment is edge 3 and
  // last speaks of edge 1.
  const bool isStart = PointOf(start).DistanceTo(chain->foot.drawn) <= resolution;
  const int count = wire->GetNumberOfEdges();
  firstSegment = wire->GetEdge(isStart ? 1 : count);
  first = IsEdgeAnArc(firstSegment);
  last = IsEdgeAnArc(wire->GetEdge(isStart ? count : 1));
  return S_OK;
}

// The reason is written only when a rule is broken: 1 for an arc at the far end, 2 for two arcs in
// a row, 3 for an arc that is the whole profile, 4 for an arc that does not run smoothly into its
// line. A null profile fails without a reason.
HRESULT ZELJovNewWallOnEdgeBuildTools::CheckArcProfileValidity(ZELBody_var& profile, ZELBody_var& reference, int& reason)
{
  if (!profile) return E_FAIL;
  const auto refuse = [&](int why) {
    reason = why;
    return E_FAIL;
  };
  ZELMathPoint contact;
  unsigned char first = 0, last = 0;
  ZELEdge_var firstSegment;
  // This rule holds only with a reference that the profile meets; without one, a profile may end
  // in an arc. The last edge is looked up in the feature's own profile, not in the body that was
  // passed.
  if (reference && GetIntersectionPoint(profile, reference, contact) && SUCCEEDED(IsFirstorLastProfileEdgeAnArc(first, last, firstSegment)) &&
      last)
    return refuse(1);

  const ZELWire_var wire = WireOf(profile);
  const int count = wire ? wire->GetNumberOfEdges() : 0;
  for (int position = 1; position <= count; ++position) {
    const ZELEdge_var arc = wire->GetEdge(position);
    if (!IsEdgeAnArc(arc)) continue;
    if (count == 1) return refuse(3);
    // Both neighbours are tested, and a place beyond either end of the wire is passed over, so an
    // arc at an end needs only one line beside it.
    for (const int beside : {position + 1, position - 1}) {
      if (beside < 1 || beside > count) continue;
      const ZELEdge_var line = wire->GetEdge(beside);
      if (IsEdgeAnArc(line)) return refuse(2);
      ZELListPtrZELCell common;
      line->GetCommonCells(arc, 0, 0, common);
      if (common.Size() == 1 && line->GetContinuity(ZELVertex_var(common[1]), arc, kTangentAngle) != 2) return refuse(4);
    }
  }
  return S_OK;
}

// The step is recorded in a journal of its own, which goes into arcJournal only after success.
// Without an arcJournal it is dropped here.
HRESULT ZELJovNewWallOnEdgeBuildTools::ExtrapolateProfile(ZELBody_var& profile, ZELVertex* end, ZELBody_var& limit, ZELEdge_var& edge,
                                                          ZELBody_var& extrapolated)
{
  if (!profile || !end || !limit || !edge) return E_FAIL;
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELSHMBaseHVTTopOperators lengthen(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = lengthen.CreateExtrapolWire(profile, end, 1, nullptr, limit, 0); FAILED(status)) return status;
  extrapolated = lengthen.GetResult();
  if (arcJournal) arcJournal->InsertJournal(journal.release());
  return S_OK;
}

// One line of the profile, and on beyond the arcs beside it until it meets the next lines.
HRESULT ZELJovNewWallOnEdgeBuildTools::ProlongOverArcs(const ZELWire_var& wire, int position, ZELJovWorkingBody& piece)
{
  ZELEdge_var line = wire->GetEdge(position);
  ZELListPtrZELCell cells{line.Get()};
  ZELBody_var made;
  if (const HRESULT status = CreateBodyFromCells(cells, made); FAILED(status)) return status;
  piece = made;
  for (const int step : {-1, 1}) {
    const int behind = position + 2 * step;
    // The range is tested first, which keeps position + step within the wire too. An arc at the
    // end of the profile has no line behind it, so the piece is not lengthened there. In line,
    // arc, line, arc, line the third edge is lengthened towards edges 1 and 5.
    if (behind < 1 || behind > wire->GetNumberOfEdges() || !IsEdgeAnArc(wire->GetEdge(position + step))) continue;
    const ZELEdge_var arc = wire->GetEdge(position + step), next = wire->GetEdge(behind);
    ZELListPtrZELCell atArc, atNext, nextLine{next.Get()};
    line->GetCommonCells(arc, 0, 0, atArc);
    next->GetCommonCells(arc, 0, 0, atNext);
    if (atArc.Size() != 1 || atNext.Size() != 1) return E_FAIL;
    ZELBody_var limit;
    // The next line, made infinite, is where the piece stops. For two lines at right angles with
    // an arc of radius 5 between them, each grows by 5 to the sharp corner.
    if (const HRESULT status = CreateInfiniteIntersectingLine(nextLine, ZELVertex_var(atNext[1]).Get(), limit); FAILED(status)) return status;
    const ZELJovWorkingBody ownedLimit(limit);

    const ZELMathPoint corner = PointOf(atArc[1]);         // the piece may have been lengthened at its other end
    ZELListPtrZELCell ends = CellsOf(piece, 0);
    // The end is found by its place, since the piece is a body of its own and its vertices are not
    // those of the wire.
    const auto end = std::ranges::find_if(ends, [&](ZELCell* vertex) { return PointOf(vertex).DistanceTo(corner) <= resolution; });
    if (end == ends.end()) return E_FAIL;
    ZELBody_var body = piece, extended;
    if (const HRESULT status = ExtrapolateProfile(body, ZELVertex_var(*end).Get(), limit, line, extended); FAILED(status)) return status;
    // The second pass works on this result, so a line between two arcs is lengthened at both ends.
    piece = extended;
  }
  return S_OK;
}

// Lines on both sides of an arc go on until they meet; the arc comes back as a bend. One beside the part has no line before it.
HRESULT ZELJovNewWallOnEdgeBuildTools::ProcessArcProfile(ZELBody_var& profile, ZELTopData* topData, ZELBody_var& processed)
{
  const ZELWire_var wire = WireOf(profile);
  if (!wire || !topData) return E_FAIL;
  ZELBody_var noReference;
  int reason = 0;
  // No reference is given, so an arc at the far end is not refused here. The check has to come
  // first: ProlongOverArcs takes for granted that a line follows behind each arc.
  if (const HRESULT status = CheckArcProfileValidity(profile, noReference, reason); FAILED(status)) return status;
  std::vector<ZELJovWorkingBody> lines;
  // Clears the shared members on every way out. It is declared after the lines, so it is destroyed
  // before them and workBodies does not outlive the pieces it points to.
  const struct Ending
  {
    ZELJovNewWallOnEdgeBuildTools& tools;
    ~Ending() { tools.arcJournal = nullptr, tools.workBodies.RemoveAll(); }
  } ending{*this};
  arcJournal = topData->GetJournal();

  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    // Arcs get no piece, so line, arc, line gives two pieces that touch at the corner.
    if (IsEdgeAnArc(wire->GetEdge(position))) continue;
    ZELJovWorkingBody& piece = lines.emplace_back();
    if (const HRESULT status = ProlongOverArcs(wire, position, piece); FAILED(status)) return status;
    workBodies.Append(piece.Get().Get());
  }
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(workBodies, {}); FAILED(status)) return status;
  if (arcJournal) arcJournal->InsertJournal(journal.release());
  processed = join.GetResult();
  return S_OK;
}

// The wire is swept from where it was drawn, by the vector from the start to the end of the edge:
// an edge of 40 gives a prism from 0 to 40. A closed wire, or an element that is not a sketch,
// gives null.
ZELBody* ZELJovNewWallOnEdgeBuildTools::ExtrudeProfile(ZELISpecObject_var edge, ZELISpecObject_var sketch)
{
  const ZELBody_var profile = ZELSmModelTools::GetBodyFromSpec(sketch);
  const ZELWire_var wire = WireOf(profile);
  ZELMathPoint start, end;
  if (!factory || !ZELISketch_var(sketch) || !wire || wire->IsClosed()) return nullptr;
  feature->GetStartAndEndPointsOfEdge(edge, start, end);
  const ZELJovWorkingBody single(factory->CreateBody());
  single->AddDomain(wire);
  ZELSHMBaseHVTTopOperators sweep(factory, ZELTopData(configuration));
  sweep.CreatePrism(single.Get(), end - start, 0, start.DistanceTo(end), 6, false);
  return sweep.GetResult().Get();
}

// An open outline that begins and ends at the edge is closed along it. Any other is given as it was drawn.
HRESULT ZELJovNewWallOnEdgeBuildTools::CloseOutline(const ZELBody_var& drawn, const ZELTopData& topData, ZELJovWorkingBody& closed)
{
  const ZELWire_var wire = OnlyWireOf(drawn);
  ZELMathPoint start, end;
  // S_OK with closed left empty means that nothing had to be added, and FillProfile then takes the
  // drawn body.
  if (!wire || wire->IsClosed() || FAILED(feature->GetStartAndEndPoints(start, end))) return S_OK;
  ZELVertex_var first, last;
  wire->GetExtremities(first, last);
  const ZELMathPoint ends[] = {PointOf(first), PointOf(last)};
  const ZELMathLine edge(start, end);
  // Both ends have to lie on the line of the edge and apart from each other. With the edge along
  // x, an outline from (20, 0) to (80, 0) is closed by a line from 80 back to 20; one that ends at
  // (80, 5) stays open.
  if (std::max(edge.DistanceTo(ends[0]), edge.DistanceTo(ends[1])) > resolution || ends[0].DistanceTo(ends[1]) <= resolution) return S_OK;

  const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopLine(factory, ZELTopData(configuration), ends[1], ends[0]));
  draw->Run();
  const ZELJovWorkingBody line(draw->GetResult());
  ZELSHMBaseHVTTopOperators join(factory, topData);
  const HRESULT status = join.CreateAssembleBodies({drawn.Get(), line.Get().Get()}, {});
  closed = join.GetResult();
  return status;
}

ZELBody* ZELJovNewWallOnEdgeBuildTools::FillProfile(ZELISpecObject_var element)
{
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(element);
  ZELJovWorkingBody closed;
  if (!factory || !drawn || FAILED(CloseOutline(drawn, ZELTopData(configuration), closed))) return nullptr;
  const ZELBody_var& profile = closed ? closed : drawn;
  const ZELISketch_var sketch = element;
  // A sketch brings its own plane, on which the face is made. For other elements the fill operator
  // has to find the surface itself.
  const std::unique_ptr<ZELTopOperator> fill(
    sketch ? ZELCreateShellFromClosedWire(factory, ZELTopData(configuration), profile, ZELSurface_var(sketch->GetAxis()))
           : ZELCreateTopologicalAutomaticFill(factory, ZELTopData(configuration), {profile.Get()}));
  if (!fill) return nullptr;
  try {
    fill->Run();
    return fill->GetResult().Get();
  }
  catch (const ZELError_var&) {
    // An outline that cannot be filled gives null like missing input, so callers need to test only
    // the result.
    return nullptr;
  }
}

// Two edges are alike seen from their start: the frame looks into the part and out of the picked skin.
HRESULT ZELJovNewWallOnEdgeBuildTools::GetTransformedSketchProfile(ZELTopData& topData, unsigned char, ZELISpecObject_var& source,
                                                                   ZELBody_var profile, ZELMathPoint& sourcePoint, ZELISpecObject_var& target,
                                                                   ZELBody_var& moved, ZELMathPoint& targetPoint)
{
  if (!source || !target || !profile || !EdgeOf(source) || !EdgeOf(target)) return E_FAIL;
  const auto frameOf = [&](const ZELISpecObject_var& edge, const ZELMathPoint& origin, ZELMathAxis& frame) {
    ZELIRSur_var support1, support2;
    ZELListPtrZELCell faces1, faces2;
    ZELMathDirection upwards, outwards;
    const HRESULT status = feature->ComputeCharacteristicFaces(edge, support1, faces1, upwards, support2, faces2, outwards);
    // The third axis follows from the other two, which keeps the frame right-handed. A point 10
    // outside the start of the source edge therefore lands 10 outside the start of the target
    // edge, whichever way the two edges run.
    if (SUCCEEDED(status)) frame = ZELMathAxis(origin, -outwards ^ upwards, -outwards, upwards);
    return status;
  };
  ZELMathPoint end;
  ZELMathAxis from, to;
  if (const HRESULT status = feature->GetStartAndEndPointsOfEdge(target, targetPoint, end); FAILED(status)) return status;
  if (const HRESULT status = frameOf(source, sourcePoint, from); FAILED(status)) return status;
  if (const HRESULT status = frameOf(target, targetPoint, to); FAILED(status)) return status;
  ZELSHMBaseHVTTopOperators move(factory, topData);
  if (const HRESULT status = move.CreateDynTransfo(profile, ZELMathTransformation(from, to)); FAILED(status)) return status;
  // The body gathers the copies: an empty one takes the first result, and later calls with the
  // same body add their domains to it. It has to be null before the first edge.
  if (!moved) {
    moved = move.GetResult();
    return S_OK;
  }
  const ZELJovWorkingBody copy(move.GetResult());
  for (int position = 1; position <= copy->GetNumberOfDomains(); ++position) moved->AddDomain(copy->GetDomain(position));
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::SortSelectedProfileEdges(ZELListPtrZELCell& chain, ZELListValZELISpecObject_var& ordered,
                                                                unsigned char& hasOthers)
{
  ZELListValZELISpecObject_var selected, sorted;
  if (!feature || chain.Size() == 0 || FAILED(feature->GetEdgeList(selected))) return E_FAIL;
  ZELListPtrZELCell edges;
  for (const ZELISpecObject_var& reference : selected) {
    const ZELEdge_var edge = EdgeOf(reference);
    if (!edge) return E_FAIL;
    edges.Append(edge.Get());
  }
  hasOthers = 0;
  for (ZELCell* const cell : chain) {
    // Edges of the chain after the last selected one do not matter. With the chain a, b, c and b,
    // a selected, the order becomes a, b and c is not reached; with a, c selected, b is reported
    // through hasOthers and the call fails.
    if (sorted.Size() == selected.Size()) break;
    const ZELEdge_var edge(cell);
    if (!edge) return E_FAIL;
    if (!feature->CheckEdgeCurveType(edge)) continue;      // walls run round curved borders only from end to end
    // Positions count from 1, and 0 means that the edge was not selected.
    const int position = edges.Locate(cell);
    if (position == 0) {
      hasOthers = 1;
      return E_FAIL;
    }
    sorted.Append(selected[position]);
  }
  // The caller's list is replaced only here, so it stays as it was after a failure or when nothing
  // was found. Edges passed over for their curve are missing from it, even if they were selected.
  if (sorted.Size()) ordered = sorted;
  return S_OK;
}
