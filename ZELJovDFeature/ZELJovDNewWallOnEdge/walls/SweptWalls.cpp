/*
 * Sweeps a profile along a chain of edges and later rounds the corners between the walls this
 * gives. Place has to run first: it reads the profile, sorts the strips along the chain and finds
 * where each begins, ends and goes on. For each strip SweepAlong then brings the profile to the
 * edge, finds the span, sweeps, turns the skin to the right side of the sheet and divides it into
 * parts. AddCorners works through those parts in order and joins them to the piece it is given.
 * The steps share the strips and shapeJournal, in which later steps trace the faces of earlier
 * ones.
 */
#include "ZELJovDNewWallOnEdge/walls/SweptWalls.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/edges/WallKFactor.h"
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeProfileBasedOperator.h"
#include "foundation/src/ZELJov_KeepSideAttribute.h"
#include "geometry/TopBoolean.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TurnSkins.h"

namespace {

bool IsPlanar(ZELCell* face) { return ZELSHMBaseSurface(ZELFace_var(face)->GetSurface()).IsPlanar(); }

// Mitres that cross within a profile leave a triangle of a wall, or nothing.
bool HasAllWalls(const ZELBody_var& skin, int count)
{
  // Each line of the profile has to leave one face with four borders. A mitre that cuts through a
  // neighbouring one leaves a face with three, or removes it and so changes the number.
  const ZELListPtrZELCell faces = FacesOf(skin);
  return faces.Size() == count && std::ranges::all_of(faces, [](ZELCell* face) {
    const ZELListPtrZELCell borders = CellsOf(face, 1);
    return borders.Size() == 4;
  });
}

std::pair<double, double> FindEnds(ZELCell* face, const ZELMathDirection& along)
{
  const ZELListPtrZELCell corners = CellsOf(face, 0);
  // Heights are measured from the origin along the given direction, so two results can be compared
  // only if both were found with the same direction.
  const auto heightOf = [&](ZELCell* corner) { return (PointOf(corner) - ZELMathPoint()) * along; };
  const auto [low, high] = std::ranges::minmax_element(corners, {}, heightOf);
  return {heightOf(*low), heightOf(*high)};
}

// Beside a narrower bend a wall keeps feet. Where it is too short for the next bend, that may still find it there, and only there.
bool JoinsMiddles(const ZELBody_var& bend, ZELCell* wall, const ZELMathDirection& along)
{
  const auto [start, end] = FindEnds(wall, along);
  const ZELListPtrZELCell faces = FacesOf(bend);
  // The middle of the wall has to lie strictly within every face of the bend. For a wall from 0 to
  // 100 a bend from 10 to 90 passes, and one from 60 to 100 does not.
  return std::ranges::all_of(faces, [&, middle = (start + end) / 2](ZELCell* face) {
    const auto [low, high] = FindEnds(face, along);
    return low < middle && high > middle;
  });
}

}

HRESULT SweptWalls::Place()
{
  // Everything below uses the profile's chain, lines and sides, so nothing is placed if it can't
  // be read.
  if (const HRESULT status = profile.Read(); FAILED(status)) return status;
  const ZELListValZELISpecObject_var& sorted = profile.chain.edges;
  // Afterwards the first strip is the one at which the profile stands. CopyProfile, DrawOutline
  // and FindNeighbour count on this order.
  std::ranges::sort(strips, {}, [&](const EdgeStrip& strip) { return sorted.Locate(strip.reference); });
  FindWay();

  const ZELPCircle_var arc = profile.lines[1]->GetCurve()->GetSupport();
  for (EdgeStrip& strip : strips) {
    // The strip's radius is that of the outer skin. An arc of radius 3 drawn on the inner skin of
    // a sheet of thickness 2 gives 5.
    if (arc) strip.radius = arc->GetRadius() + (profile.isInnerSkin ? thickness : 0);
    // A strip may have been set up for the other direction. Then its support and side belong to
    // the wrong face and are looked up again.
    if (strip.isRisen == profile.rises) continue;
    strip.isRisen = profile.rises;
    if (FAILED(tools->GetSupportOfEdge(strip.reference, strip.isRisen, strip.support, strip.side))) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
  }
  return S_OK;
}

// Along the border of the part, which may be round between the edges.
void SweptWalls::FindWay()
{
  ZELMathPoint place = profile.chain.start;
  for (ZELCell* const border : profile.chain.border) {
    ZELVertex_var first, last;
    ZELEdge_var(border)->GetVertices(first, last);
    std::array ends = {PointOf(first), PointOf(last)};
    // Each border edge is turned so that it begins where the last one ended, which gives all
    // strips the same sense along the chain. Edges between the strips only carry the place
    // onwards.
    if (ends[0].DistanceTo(place) > resolution) std::swap(ends[0], ends[1]);
    place = ends[1];
    const auto strip = std::ranges::find_if(strips, [&](const EdgeStrip& each) { return each.edge->IsCellIn(border); });
    if (strip != strips.end()) strip->ends = ends;
  }
  // A second loop, because FindNeighbour compares the ends of two strips and needs those of all.
  // Within the chain a strip goes on even if the border is round there; at the chain's outer ends
  // it does so only where the chain closes.
  for (EdgeStrip& strip : strips)
    for (const int end : {0, 1})
      strip.goesOn[end] = &strip != &(end == 0 ? strips.front() : strips.back()) || FindNeighbour(strip, end);
}

// The outline takes the same steps as a wall up to the sweep, so it shows the same offsets and
// mitres, but only for the first edge.
HRESULT SweptWalls::DrawOutline(ZELJovWorkingBody& outline) { return SweepAlong(strips.front(), &outline); }

HRESULT SweptWalls::Sweep()
{
  for (EdgeStrip& strip : strips)
    if (const HRESULT status = SweepAlong(strip, nullptr); FAILED(status)) return status;
  return S_OK;
}

// A closed chain that is shortened at one end is open there.
bool SweptWalls::IsShortened() const
{
  double offset1 = 0, offset2 = 0;
  feature->GetWidthOffset(offset1, 1);
  feature->GetWidthOffset(offset2, 2);
  return offset1 != 0 || offset2 != 0;
}

// The direction in which the next edge goes on from the end of an edge; none at a free end.
std::optional<ZELMathDirection> SweptWalls::FindNeighbour(const EdgeStrip& strip, int end) const
{
  // The index comes from the address, so the strip has to be an element of strips and not a copy.
  const std::size_t count = strips.size(), index = &strip - strips.data();
  if (index == (end == 0 ? 0 : count - 1) && IsShortened()) return std::nullopt;
  // The index wraps round: of four strips, the one before number 0 is (0 + 3) % 4 = 3. A single
  // strip finds itself, and its two ends lie apart by the length of the edge, so it has no
  // neighbour.
  const EdgeStrip& neighbour = strips[(index + (end == 0 ? count - 1 : 1)) % count];
  if (neighbour.ends[1 - end].DistanceTo(strip.ends[end]) > resolution) return std::nullopt;
  // The neighbour touches with its other end, so the direction out of its far end leads away from
  // the corner.
  return neighbour.GetOutwards(end);
}

// Half the gap before the bisector of the corner.
ZELPlane_var SweptWalls::GetMitre(const EdgeStrip& strip, int end, const ZELMathDirection& onwards) const
{
  if (!IsMitred()) return nullptr;
  double gap = 0;
  feature->GetGapValue(gap);
  // The sum points back into the strip, square to the bisector. At a right-angled corner with
  // outwards (1, 0) and onwards (0, 1) it runs along (-1, -1). With a gap of 2 the plane stands 1
  // before the corner, and the neighbour's plane does the same from its side.
  const ZELMathDirection backwards = -strip.GetOutwards(end) - onwards;
  return factory->CreatePlane({strip.ends[end] + backwards * (gap / 2), backwards});
}

// How far a wall has to reach past the end of its edge to meet the one of the neighbouring edge.
double SweptWalls::GetOverlap(const EdgeStrip& strip, int end, const ZELMathDirection& onwards) const
{
  double gap = 0;
  ZELMathBox box;
  ZELMathPoint low, high;
  feature->GetGapValue(gap);
  profile.swept->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  // The angle is the one between the two edges at the corner, and the sharper it is, the further
  // the walls have to reach. With a diagonal of 50, thickness 2 and gap 1, a right angle gives 1 +
  // 55 / 1 = 56 and 60 degrees about 96. A mitre then cuts off what is too long.
  const double angle = ZELMathVector(strip.GetOutwards(1 - end)).GetAngleTo(onwards);
  return 1 + (low.DistanceTo(high) + 2 * thickness + gap) / std::tan(angle / 2);
}

// The offsets shorten the ends of the whole chain.
HRESULT SweptWalls::FindSpan(const EdgeStrip& strip, Span& span) const
{
  std::array<double, 2> offsets = {0, 0}, beyond = {0, 0};
  for (const int end : {0, 1}) {
    feature->GetWidthOffset(offsets[end], static_cast<short>(end + 1));
    // An offset may only shorten. This is tested before the neighbours are looked at, so a
    // positive one is refused for every strip.
    if (offsets[end] > 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0408");
    // An offset counts only at a free end of the chain. Where a strip goes on without touching a
    // neighbour, as beside a round border, the wall ends with its edge.
    if (const std::optional<ZELMathDirection> onwards = FindNeighbour(strip, end)) {
      beyond[end] = GetOverlap(strip, end, *onwards);
      span.mitres[end] = GetMitre(strip, end, *onwards);
    }
    else if (!strip.goesOn[end]) beyond[end] = offsets[end];
  }
  const double length = strip.ends[0].DistanceTo(strip.ends[1]);
  // Measured from the start of the edge. With length 100 and offsets -10 and 0 the span runs from
  // 10 to 100; with -60 and -50 it would run from 60 to 50, and nothing is left.
  span.from = -beyond[0];
  span.to = length + beyond[1];
  return span.to - span.from > resolution ? S_OK : Fail("ZELJovNewWallOnEdgeError_NothingLeft", {offsets[0], offsets[1], length});
}

// The first edge has the profile itself.
HRESULT SweptWalls::CopyProfile(EdgeStrip& strip, ZELHVTJournalList& journal, ZELJovWorkingBody& copy, ZELMathPoint& place)
{
  place = profile.chain.foot.onEdge;
  // The copy stays empty here, which tells SweepAlong to use the profile itself and move it by
  // toEdge.
  if (&strip == &strips.front()) return S_OK;
  ZELTopData topData(configuration, &journal);
  ZELBody_var moved;
  // FindFirstLine may have put part of the shift into the first line. This is therefore the point
  // that the remaining toEdge moves onto the edge, not always the place where the foot was drawn.
  ZELMathPoint drawn = profile.chain.foot.onEdge - profile.toEdge;
  const HRESULT status =
    tools->GetTransformedSketchProfile(topData, 0, strips.front().reference, profile.swept, drawn, strip.reference, moved, place);
  copy = moved;
  ZELSmModelJournalTools::ChangeItemCreation(&journal);
  return status;
}

// With an outline, this is all that is drawn.
HRESULT SweptWalls::SweepAlong(EdgeStrip& strip, ZELJovWorkingBody* outline)
{
  // The strip's own journal reaches shapeJournal only at the very end, so a wall that fails, or an
  // outline, leaves no entries there.
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELJovWorkingBody copy;
  ZELMathPoint place;
  Span span;
  if (const HRESULT status = CopyProfile(strip, *journal, copy, place); FAILED(status)) return status;
  if (const HRESULT status = FindSpan(strip, span); FAILED(status)) return status;
  // The span counts from the start of the edge, but the sweep counts from where the profile
  // stands. For a span from 0 to 100 and a copy at 100, the limits become -100 and 0.
  const double behind = (place - strip.ends[0]) * strip.GetAlong();            // the copy may stand at the other end
  const std::unique_ptr<ZELJovNewWallOnEdgeProfileBasedOperator> sweep(
    ZELJovCreateNewWallOnEdgeProfileBasedOperator(factory, ZELTopData(configuration, journal.get()), strip.edge, thickness));
  sweep->SetResultINBody(part);
  // A copy already stands at its own edge and must not be moved again.
  sweep->SetWallProfile(copy ? copy.Get() : profile.swept, copy ? ZELMathTransformation() : ZELMathTransformation(profile.toEdge));
  sweep->SetExtrusionDirection(strip.GetAlong());
  sweep->SetWireOnlyMode(outline != nullptr);
  sweep->SetExtrusionLimits(span.from - behind, span.to - behind, span.mitres[0], span.mitres[1]);
  if (sweep->Run() != 0) return FAILED(sweep->GetDiagnosis()) ? sweep->GetDiagnosis() : E_FAIL;
  if (outline) {
    *outline = sweep->HandOutWire();
    return S_OK;
  }
  strip.drawn = sweep->GetResult();
  if (IsMitred() && !HasAllWalls(strip.drawn, profile.lines.Size()))
    return Fail("ZELJovNewWallOnEdgeError_MitresCross", {static_cast<double>(strip.number)});
  // The skin has to be in its final place before it is divided, as the parts are cut from
  // strip.drawn and the bends are made on them.
  if (const HRESULT status = TurnToSheet(strip, *journal); FAILED(status)) return status;
  if (const HRESULT status = Divide(strip, *journal); FAILED(status)) return status;
  if (const HRESULT status = IsMitred() ? CheckArcs(strip) : S_OK; FAILED(status)) return status;
  shapeJournal.InsertJournal(journal.release());
  return S_OK;
}

// A mitred sheet needs an inner side.
HRESULT SweptWalls::CheckArcs(const EdgeStrip& strip) const
{
  for (ZELCell* const face : FacesOf(strip.drawn))
    if (!IsPlanar(face) && GetInnerRadius(strip.drawn, ZELFace_var(face), thickness) <= resolution)
      return profile.Refuse("ZELJovNewWallOnEdgeError_ArcTooSmall", {ZELSmRevolFace(ZELFace_var(face)).GetMinusRadius(), thickness});
  return S_OK;
}

// The skin of the profile's first line.
ZELCell* SweptWalls::FindFirstFace(const ZELBody_var& skin, ZELHVTJournalList& journal) const
{
  // The line may have left edges or faces of earlier bodies in the journal as well, so only a face
  // that the skin still contains is taken. Without one the result is null.
  ZELListPtrZELCell made;
  ZELMfJournalToolsBox::FindChildren(&journal, profile.firstLine, made);
  const auto face = std::ranges::find_if(made, [&](ZELCell* cell) { return cell->GetDimension() == 2 && skin->IsCellIn(cell); });
  return face == made.end() ? nullptr : *face;
}

// The skin gets the sheet on the right side. With bends, a profile that draws the inner side of the first one is moved to the outer side,
// where they are made.
HRESULT SweptWalls::TurnToSheet(EdgeStrip& strip, ZELHVTJournalList& journal) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  ZELCell* const first = FindFirstFace(strip.drawn, journal);
  if (!first) return E_FAIL;
  const bool isMoved = profile.isInnerSkin && feature->IsWithBend();
  // The direction of the first line, turned by a quarter within the profile's plane. An upright
  // wall, with out 0 and up 1, gives the reverse of outwards; a falling one, with up -1, gives the
  // same because of the sign at the end.
  const ZELMathVector inwards = (values.upwards * profile.out - values.outwards * profile.up) * (profile.rises ? 1 : -1);
  // The point is taken before the skin may be moved, so the plane stays on the skin that was
  // drawn, and its normal points into the sheet.
  strip.plane = {PointOf(first), profile.isInnerSkin ? -inwards : inwards};
  const ZELMathVector intoSheet = isMoved ? inwards : ZELMathVector(strip.plane.GetNormal());
  ZELJovWorkingBody turned;
  // The normal has to be right before the skin is moved, since the negative thickness is counted
  // against it. A skin that faces the other way would be moved to the wrong side.
  if (NormalOf(strip.drawn, first) * intoSheet < 0) {
    ZELBody_var reversed;
    if (const HRESULT status = ZELSHMBaseBody(strip.drawn.Get()).CreateReversedBody(reversed); FAILED(status)) return status;
    turned = reversed;
  }
  if (!isMoved) {
    if (turned) strip.drawn = turned.HandOut();
    return S_OK;
  }
  ZELSHMBaseHVTTopOperators move(factory, ZELTopData(configuration, &journal));
  // The reversed skin is used if there is one. The move fails, for example, where an arc is too
  // small to be drawn at this distance.
  if (FAILED(move.CreateThick(turned ? turned.Get() : strip.drawn.Get(), -thickness, 1, 0)))
    return profile.Refuse("ZELJovNewWallOnEdgeError_NoOtherSide");
  strip.drawn = move.GetResult();
  journal.Tass();
  return S_OK;
}

// One body for each part, from the edge on.
HRESULT SweptWalls::Divide(EdgeStrip& strip, ZELHVTJournalList& journal) const
{
  ZELListPtrZELCell chain{FindFirstFace(strip.drawn, journal)};
  for (bool goesOn = chain[1] != nullptr; goesOn;) {
    // From the last face found, the walk goes on to a neighbour that is not yet in the chain and
    // ends when there is none. AddCorners relies on this order, as it bends each part to the one
    // before.
    ZELListPtrZELCell neighbours;
    chain[chain.Size()]->GetAdjacentCells(strip.drawn.Get(), neighbours);
    const auto next = std::ranges::find_if(neighbours, [&](ZELCell* cell) { return chain.Locate(cell) == 0; });
    goesOn = next != neighbours.end();
    if (goesOn) chain.Append(*next);
  }
  // A face that the walk did not reach would lose its wall without notice, so the numbers have to
  // agree.
  if (chain.Size() != FacesOf(strip.drawn).Size()) return E_FAIL;
  for (ZELCell* const face : chain) {
    ZELBody_var part;
    if (const HRESULT status = ZELSHMBaseBody(strip.drawn.Get()).CreateBody({face}, part); FAILED(status)) return status;
    strip.parts.emplace_back(part);
  }
  return S_OK;
}

// Mitres part the walls of neighbouring edges, but not those that meet across the part.
ZELListValZELUnicodeString SweptWalls::FindOverlaps() const
{
  ZELListValZELUnicodeString warnings;
  const auto haveCorner = [&](const EdgeStrip& strip, const EdgeStrip& other) {
    return std::min(strip.ends[0].DistanceTo(other.ends[1]), strip.ends[1].DistanceTo(other.ends[0])) <= resolution;
  };
  // The second strip starts behind the first, so each pair is tested once and gives at most one
  // warning.
  for (auto strip = strips.begin(); strip != strips.end(); ++strip)
    for (auto other = strip + 1; other != strips.end(); ++other) {
      ZELMathBox box, otherBox;
      strip->drawn->GetBoundingBox(box);
      other->drawn->GetBoundingBox(otherBox);
      // The boxes are compared first, because an intersection is costly. Walls that share a corner
      // of the chain are left out.
      if (!box.IsMeeting(otherBox) || haveCorner(*strip, *other)) continue;
      const std::unique_ptr<ZELTopOperator> cross(
        ZELCreateTopIntersect(factory, ZELTopData(configuration), strip->drawn.Get(), other->drawn.Get()));
      cross->Run();
      const ZELJovWorkingBody common(cross->GetResult());
      // Only a common line counts as an overlap, not a contact at a point.
      if (common && ZELWire_var(common->GetDomain(1)))
        warnings.Append(ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "Overlap_Warning_Message1",
                                                    {std::to_string(strip->number), std::to_string(other->number)}));
    }
  return warnings;
}

// The outer skin of a sheet outside a falling profile meets the part's one behind the edge.
HRESULT SweptWalls::CheckSheetAtBend(const EdgeStrip& strip) const
{
  // With thickness 2, radius 3, out 0.6 and up -0.8, bent is 0.4 and 2 - 1.2 = 0.8 is missing. The
  // message then gets 0.8 / 0.8 = 1 and 2 / 0.4 - 2 = 3, the inner radius at which nothing would
  // be missing: 5 * 0.4 = 2.
  const double bent = 1 - profile.out, missing = thickness - strip.radius * bent;
  if (profile.rises || !profile.isInnerSkin || missing <= 0) return S_OK;
  return profile.Refuse("ZELJovNewWallOnEdgeError_BendBehindEdge", {-missing / profile.up, thickness / bent - thickness});
}

// Bends between the parts of a profile, from the bend at the part on. Of each wall the last cut counts.
HRESULT SweptWalls::AddCorners(const EdgeStrip& strip, ZELJovWorkingBody& piece)
{
  if (strip.parts.empty()) return S_OK;
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const ZELTopData topData(configuration, journal.get());
  ZELListPtrZELCell faces = FacesOf(piece), images;
  // The wall may have been cut since it was made, so its present face is traced through
  // shapeJournal. The first corner needs exactly one, as a wall in several pieces has no single
  // face to bend from.
  ZELMfJournalToolsBox::FindNewCells(&shapeJournal, FacesOf(strip.wall), 2, images);
  if (images.Size() != 1) return E_FAIL;
  ZELCell* last = images[1];
  std::vector<ZELJovWorkingBody> made;
  // The piece is given away here and filled again by JoinFaces. It has to stay first in made,
  // since JoinFaces takes the wires from there.
  made.push_back(std::move(piece));
  ZELBody_var holder = made.back();

  for (std::size_t index = 0; index < strip.parts.size(); ++index) {
    const ZELJovWorkingBody& next = strip.parts[index];
    ZELCell* const face = FacesOf(next)[1];
    if (!IsPlanar(last) || !IsPlanar(face)) {              // an arc as it was drawn
      faces.Append(face);
      last = face;
      holder = next;
      continue;
    }
    ZELBody_var before;
    // The corner is made from a single face, because RoundCorner reads just the first one of each
    // body. The holder is the body in which the last face lies at present.
    if (const HRESULT status = ZELSHMBaseBody(holder).CreateBody({last}, before); FAILED(status)) return status;
    const ZELJovWorkingBody owned(before);
    ZELJovWorkingBody corner;
    // The first entry of arcs belongs to the line before the first part, hence the 1. Without an
    // entry or a radius in it, the feature's radius is used.
    const std::optional<double> arc = index + 1 < profile.arcs.size() ? profile.arcs[index + 1] : std::nullopt;
    if (const HRESULT status = RoundCorner(strip, before, next, arc, topData, corner); FAILED(status)) return status;
    if (!corner) {                                         // both lie in one plane: the wall runs on
      faces.Append(face);
      last = face;
      holder = next;
      continue;
    }
    journal->Tass();
    // The corner brings both walls as it has cut them, so the older face of the last wall must go
    // or it would be there twice. After wall A and parts B and C, the list holds A cut once, the
    // first bend, B cut twice, the second bend and C.
    faces.RemoveValue(last);
    faces.Append(FacesOf(corner));
    images.RemoveAll();
    // The next corner has to start from the wall as this one has left it, not from the part as it
    // was swept.
    ZELMfJournalToolsBox::FindNewCells(journal.get(), {face}, 2, images);
    if (images.Size() != 1) return E_FAIL;
    last = images[1];
    holder = corner;
    made.push_back(std::move(corner));
  }
  return JoinFaces(strip, faces, made, std::move(journal), piece);
}

HRESULT SweptWalls::RoundCorner(const EdgeStrip& strip, const ZELBody_var& before, const ZELBody_var& next, std::optional<double> arc,
                                const ZELTopData& topData, ZELJovWorkingBody& corner) const
{
  ZELCell *const first = FacesOf(before)[1], *const second = FacesOf(next)[1];
  const ZELMathVector normal1 = NormalOf(before, first), normal2 = NormalOf(next, second);
  if (normal1.IsParallel(normal2)) return S_OK;
  // The normals point into the sheet. If the second wall lies on that side of the first, the
  // corner closes round the sheet and the skin is its outer side.
  const bool isOuter = (PointOf(second) - PointOf(first)) * normal1 > 0;       // the sheet lies inside the corner

  double radius = 0;
  feature->GetBendRadius(radius);
  if (isOuter) radius += thickness;
  // A drawn radius belongs to the skin on which it was drawn. If that was the inner one,
  // TurnToSheet has moved the skin by the thickness: with thickness 2, an arc of 5 becomes 7 at an
  // outer corner and 3 at an inner one. Otherwise it stays 5.
  if (arc) radius = *arc + (profile.isInnerSkin ? (isOuter ? thickness : -thickness) : 0);
  // The inner radius must not fall below zero: at an outer corner with thickness 2, a radius of 1
  // is refused. The feature's own radius passes as long as it is not negative, so arc has a value
  // where the message reads it.
  if (radius < (isOuter ? thickness : 0) - resolution) return profile.Refuse("ZELJovNewWallOnEdgeError_ArcTooSmall", {*arc, thickness});

  // The bend's skin is its outer side: on the other side of the sheet it is made from the reversed walls, and turned back.
  ZELBody_var supports[] = {before, next};
  // Owns the reversed walls until the bend is made; an outer corner leaves both empty.
  ZELJovWorkingBody reversed[2];
  for (const int side : {0, 1}) {
    if (isOuter) break;
    if (const HRESULT status = ZELSHMBaseBody(side ? next : before).CreateReversedBody(supports[side]); FAILED(status)) return status;
    reversed[side] = supports[side];
  }
  BendEnds ends;
  double gap = 0;
  if (const HRESULT status = ends.Read(feature, strip); FAILED(status)) return status;
  feature->GetGapValue(gap);
  for (const int end : {0, 1})                             // beside it the wider wall goes on to the corner
    if (strip.goesOn[end] && gap > resolution) ends[end] = std::make_unique<ZELSmSquareReliefExtremity>(0, gap, thickness);
  ZELSmCylindricalFilletOperator bend(factory, topData, supports[0], supports[1], ZELDynCutsSupport, ZELDynCutsSupport, radius);
  bend.SetExtremities(ends.Arrange(strip, normal1 ^ normal2));
  const bool isMade = bend.Run() && bend.GetFilletBody(), missesWall = bend.GetError() && bend.GetError()->GetKey() == "BendMissesWall";
  // A bend that was made can still have met only a foot of the next wall, so it is tested as well.
  // Both cases give the same message, with the inner radius; other errors keep their own text.
  if (isMade ? !JoinsMiddles(bend.GetFilletBody(), second, strip.GetAlong()) : missesWall)
    return profile.Refuse("ZELJovNewWallOnEdgeError_NoRoomBetweenLines", {isOuter ? radius - thickness : radius});
  if (!isMade) return bend.GetError() ? ZELError::GetReturn(2, bend.GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
  corner = bend.GetFilletBody();
  if (isOuter) return S_OK;
  ZELBody_var turned;
  // Turned back so that its normals agree with those of the walls again, which the test for the
  // next corner depends on.
  if (const HRESULT status = ZELSHMBaseBody(corner.Get()).CreateReversedBody(turned); FAILED(status)) return status;
  corner = turned;
  return S_OK;
}

// One skin of all faces, beside the wires that cut the part.
HRESULT SweptWalls::JoinFaces(const EdgeStrip& strip, const ZELListPtrZELCell& faces, const std::vector<ZELJovWorkingBody>& made,
                              std::unique_ptr<ZELHVTJournalList> journal, ZELJovWorkingBody& piece) const
{
  std::vector<ZELJovWorkingBody> singles;
  ZELListPtrZELBody bodies;
  const auto holds = [](ZELCell* face) { return [face](const ZELJovWorkingBody& body) { return body && body->IsCellIn(face); }; };
  for (ZELCell* const face : faces) {
    // Faces that were cut lie in the corners and those of the piece in the first body, so made is
    // searched first. Parts that ran on without a bend are found only among the strip's parts.
    // Each face has to be in one of the two, as the holder is used without a test.
    auto holder = std::ranges::find_if(made, holds(face));
    if (holder == made.end()) holder = std::ranges::find_if(strip.parts, holds(face));
    ZELBody_var single;
    if (const HRESULT status = ZELSHMBaseBody(holder->Get()).CreateBody({face}, single); FAILED(status)) return status;
    // Keeps the single faces until they are joined, since the list of bodies holds bare pointers.
    singles.emplace_back(single);
    bodies.Append(single.Get());
  }
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(bodies, {}); FAILED(status)) return status;
  piece = join.GetResult();
  journal->Tass();
  ZELHVTAttribute::Follow(&ZELJov_KeepSideAttribute::_UAID, journal.get());
  // Only faces were joined, so the wires of the original piece, which stands first in made, have
  // to be added again.
  for (int position = 1; position <= made.front()->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = made.front()->GetDomain(position)) piece->AddDomain(wire);
  shapeJournal.InsertJournal(journal.release());
  return piece->GetDomain(1) ? S_OK : E_FAIL;
}
