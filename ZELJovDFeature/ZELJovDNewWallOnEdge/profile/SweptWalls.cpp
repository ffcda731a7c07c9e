// Walls that a profile draws when it is swept along edges. Each straight part is a wall, each corner and each arc a bend.
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/profile/ZELJovNewWallOnEdgeProfileBasedOperator.h"
#include "ZELJovDNewWallOnEdge/relimitation/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "ZELJovDNewWallOnEdge/src/WallKFactor.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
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

ZELMathVector NormalOf(const ZELBody_var& skin, ZELCell* face)
{
  ZELMathVector normal;
  ZELSmBody(skin).GetNormalFaceInShell(ZELFace_var(face), normal);
  return normal;
}

ZELMathPoint PointOf(ZELIn<ZELCell> cell)
{
  ZELMathPoint point;
  cell->GetPoint(point);
  return point;
}

ZELListPtrZELCell FacesOf(const ZELBody_var& body)
{
  // A null body gives an empty list. The 2 is the dimension of faces.
  ZELListPtrZELCell faces;
  if (body) body->GetAllCells(faces, 2);
  return faces;
}

// Mitres that cross within a profile leave a triangle of a wall, or nothing.
bool HasAllWalls(const ZELBody_var& skin, int count)
{
  // A line or arc swept between two limits leaves a face with four edges. A profile of 3 lines
  // must therefore give 3 faces with 4 borders each; a missing face, or one with 3 borders, shows
  // that mitres have crossed.
  const ZELListPtrZELCell faces = FacesOf(skin);
  return faces.Size() == count && std::ranges::all_of(faces, [](ZELCell* face) {
    ZELListPtrZELCell borders;
    face->GetAllCells(borders, 1);
    return borders.Size() == 4;
  });
}

}

// Prepares the profile and the chain of strips once, then sweeps the profile along each edge and
// parts the results. SweepAlong reads both profile and strips, so the preparing steps have to come
// first. With onlyOutline the first strip is enough: its wire is left in outline and no wall is
// made.
HRESULT ZELJovNewWallOnEdge::DrawSweptWalls(bool onlyOutline)
{
  if (const HRESULT status = ReadProfile(); FAILED(status)) return status;
  if (const HRESULT status = SortStrips(); FAILED(status)) return status;
  KeepEnds();
  if (const HRESULT status = SharpenProfile(); FAILED(status)) return status;
  for (EdgeStrip& strip : strips) {
    if (const HRESULT status = SweepAlong(strip, onlyOutline); FAILED(status)) return status;
    if (onlyOutline) return S_OK;
  }
  return RelimitSweptWalls();
}

// Without bends a profile of several lines or arcs keeps its corners, and its sheets end in the planes between neighbouring edges.
bool ZELJovNewWallOnEdge::IsMitred() const { return !feature->IsWithBend() && strips.size() > 1 && profile.lines.Size() > 1; }

// The direction in which the next edge goes on from the end of an edge; none at a free end.
std::optional<ZELMathDirection> ZELJovNewWallOnEdge::FindNeighbour(const EdgeStrip& strip, const ZELMathPoint& end) const
{
  // The neighbour may touch the point with its start or its end, and the vector leads away from
  // the point in both cases. For a neighbour from (0,0) to (0,50), the point (0,50) gives the
  // direction (0,-1). The strip itself is passed over, as it would match its own end.
  for (const EdgeStrip& other : strips) {
    if (&other == &strip) continue;
    const ZELJovNewWallOnEdgeDataMembers& neighbour = *tools->GetData(other.number);
    if (neighbour.start.DistanceTo(end) <= resolution) return neighbour.end - neighbour.start;
    if (neighbour.end.DistanceTo(end) <= resolution) return neighbour.start - neighbour.end;
  }
  return std::nullopt;
}

// Half the gap before the bisector of the corner; none at a free end.
ZELPlane_var ZELJovNewWallOnEdge::GetMitre(const EdgeStrip& strip, const ZELMathPoint& end, const ZELMathDirection& outwards) const
{
  const std::optional<ZELMathDirection> onwards = IsMitred() ? FindNeighbour(strip, end) : std::nullopt;
  if (!onwards) return nullptr;
  double gap = 0;
  feature->GetGapValue(gap);
  // The normal of the corner's bisector, pointing to this strip's side. With outwards (1,0) and
  // onwards (0,1) it runs along (-1,-1). A gap of 2 puts the plane 1 before the bisector; the
  // neighbour does the same from its side, so the sheets end 2 apart.
  const ZELMathDirection backwards = -outwards - *onwards;
  return factory->CreatePlane({end + backwards * (gap / 2), backwards});
}

// How far a wall has to reach past the end of its edge to meet the one of the neighbouring edge; 0 at a free end.
double ZELJovNewWallOnEdge::GetOverlap(const EdgeStrip& strip, const ZELMathPoint& end, const ZELMathDirection& outwards) const
{
  const std::optional<ZELMathDirection> onwards = FindNeighbour(strip, end);
  if (!onwards) return 0;
  double gap = 0;
  feature->GetGapValue(gap);
  const ZELMathBox box = [&] {
    ZELMathBox size;
    profile.swept->GetBoundingBox(size);
    return size;
  }();
  ZELMathPoint low, high;
  box.GetLowHigh(low, high);
  // The angle between both edges at the corner. At a distance d from the edge, the bisector lies d
  // / tan(angle / 2) from the corner; the diagonal of the profile's box stands for the greatest d.
  // A diagonal of 30, a thickness of 2, a gap of 1 and a right angle give 1 + 35 / 1 = 36. The
  // added 1 keeps the result above 0 even for edges in line, so that 0 can stand for a free end.
  const double angle = ZELMathVector(-outwards).GetAngleTo(*onwards);
  return 1 + (low.DistanceTo(high) + 2 * thickness + gap) / std::tan(angle / 2);
}

// Leaves the skin in strip.drawn and its single faces in strip.parts. The first strip uses the
// profile where it was drawn; the others use a copy moved to their edge, with the contact point
// moved along. The journal enters shapeJournal only after the last check, so a failed strip leaves
// no trace there.
HRESULT ZELJovNewWallOnEdge::SweepAlong(EdgeStrip& strip, bool onlyOutline)
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  EdgeStrip& first = strips.front();
  ZELBody_var placed = profile.swept;
  ZELMathPoint begin = profile.contact;
  ZELJovWorkingBody moved;
  if (&strip != &first) {
    ZELTopData topData(configuration, journal.get());
    ZELBody_var copy;
    if (const HRESULT status = tools->GetTransformedSketchProfile(topData, 0, first.reference, profile.swept, profile.contact, strip.reference,
                                                                  copy, begin);
        FAILED(status))
      return status;
    moved = placed = copy;
    ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  }
  // The profile may stand at either end of the edge. From here on positions are measured from
  // begin in the direction along, whichever end that is.
  const bool fromStart = begin.DistanceTo(values.start) <= resolution;
  const ZELMathPoint end = fromStart ? values.end : values.start;
  const ZELMathDirection along = end - begin;
  const double length = begin.DistanceTo(end);

  // The offsets shorten the ends of the whole chain.
  double offset1 = 0, offset2 = 0;
  feature->GetWidthOffset(offset1, 1);
  feature->GetWidthOffset(offset2, 2);
  if (offset1 > 0 || offset2 > 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0408");
  double from = -GetOverlap(strip, begin, -along), to = length + GetOverlap(strip, end, along);
  // A strip alone takes both offsets. With a length of 100, offsets of -10 and -5 sweep from 10 to
  // 95. A negative offset also replaces the overlap with a neighbour at that end. Offsets of -60
  // and -50 would give 60 to 50, which the next test refuses.
  if (&strip == &first && (offset1 < 0 || from == 0)) from = -offset1;
  if (&strip == &strips.back() && (offset2 < 0 || to == length)) to = length + offset2;
  if (to - from <= resolution) return Fail("ZELJovNewWallOnEdgeError_NothingLeft", {offset1, offset2, length});

  const std::unique_ptr<ZELJovNewWallOnEdgeProfileBasedOperator> sweep(
    ZELJovCreateNewWallOnEdgeProfileBasedOperator(factory, ZELTopData(configuration, journal.get()), strip.edge, thickness));
  sweep->SetResultINBody(part);
  sweep->SetWallProfile(placed, ZELMathTransformation());
  sweep->SetExtrusionDirection(along);
  sweep->SetWireOnlyMode(onlyOutline);
  // A limit lies beyond the edge only where a neighbour was found, as offsets cannot lengthen a
  // wall. There the mitre plane ends the sheet; without mitres the plane is null, and the overlap
  // is left for RelimitSweptWalls.
  sweep->SetExtrusionLimits(from, to, from < 0 ? GetMitre(strip, begin, -along) : nullptr, to > length ? GetMitre(strip, end, along) : nullptr);
  // A run may fail although its diagnosis is no failure code; E_FAIL keeps that from passing as
  // success.
  if (sweep->Run() != 0) return FAILED(sweep->GetDiagnosis()) ? sweep->GetDiagnosis() : E_FAIL;
  if (onlyOutline) {
    outline = sweep->HandOutWire();
    return S_OK;
  }
  strip.drawn = sweep->GetResult();
  // Index 0 belongs to values.start and 1 to values.end, so a sweep that begins at the end has to
  // swap the flags. RoundCorner uses them to choose how its bends end.
  strip.hasNeighbour[fromStart ? 0 : 1] = from < 0;
  strip.hasNeighbour[fromStart ? 1 : 0] = to > length;
  if (IsMitred() && !HasAllWalls(strip.drawn, profile.lines.Size()))
    return Fail("ZELJovNewWallOnEdgeError_MitresCross", {static_cast<double>(strip.number)});
  if (const HRESULT status = TurnToSheet(strip, *journal); FAILED(status)) return status;
  if (const HRESULT status = IsMitred() ? CheckArcs(strip) : S_OK; FAILED(status)) return status;
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}

// A mitred sheet needs an inner side.
HRESULT ZELJovNewWallOnEdge::CheckArcs(const EdgeStrip& strip) const
{
  for (ZELCell* const face : FacesOf(strip.drawn))
    if (!IsPlanar(face) && GetInnerRadius(strip.drawn, ZELFace_var(face), thickness) <= resolution)
      return FailOnProfile("ZELJovNewWallOnEdgeError_ArcTooSmall", {ZELSmRevolFace(ZELFace_var(face)).GetMinusRadius(), thickness});
  return S_OK;
}

// The skin gets the sheet on the right side. With bends, a profile that draws the inner side of the first one is moved to the outer side,
// where they are made.
HRESULT ZELJovNewWallOnEdge::TurnToSheet(EdgeStrip& strip, ZELHVTJournalList& journal)
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  // Finds the face that the profile's first line made in the given skin. The journal may also name
  // faces of another skin, hence the test with IsCellIn, and the search is repeated once the skin
  // has been moved.
  const auto findFirst = [&](const ZELBody_var& skin) -> ZELCell* {
    ZELListPtrZELCell made;
    ZELMfJournalToolsBox::FindChildren(&journal, profile.firstLine, made);
    const auto face = std::ranges::find_if(made, [&](ZELCell* cell) { return cell->GetDimension() == 2 && skin->IsCellIn(cell); });
    return face == made.end() ? nullptr : *face;
  };
  ZELCell* first = findFirst(strip.drawn);
  if (!first) return E_FAIL;
  // A vector across the direction outwards * out + upwards * up. With out 0 and up 1 it is
  // -outwards if profile.rises is set, and outwards if not. An inner skin without bends changes
  // the sign once more; with bends it does not, because that skin is moved to the outer side
  // below.
  const ZELMathVector intoSheet = (values.upwards * profile.out - values.outwards * profile.up) * (profile.rises != (profile.isInnerSkin && !feature->IsWithBend()) ? 1 : -1);
  ZELJovWorkingBody turned;
  if (NormalOf(strip.drawn, first) * intoSheet < 0) {
    ZELBody_var reversed;
    if (const HRESULT status = ZELSHMBaseBody(strip.drawn.Get()).CreateReversedBody(reversed); FAILED(status)) return status;
    turned = reversed;
  }
  const ZELBody_var& skin = turned ? turned : strip.drawn;
  if (profile.isInnerSkin && feature->IsWithBend()) {
    ZELSHMBaseHVTTopOperators move(factory, ZELTopData(configuration, &journal));
    if (FAILED(move.CreateThick(skin, -thickness, 1, 0))) return FailOnProfile("ZELJovNewWallOnEdgeError_NoOtherSide");
    strip.drawn = move.GetResult();
    journal.Tass();
    first = findFirst(strip.drawn);
    if (!first) return E_FAIL;
  }
  else if (turned) strip.drawn = turned.HandOut();

  // One body for each part, from the edge on.
  ZELListPtrZELCell chain{first};
  // Walks from face to adjacent face until no neighbour is new. Faces A, B, C in a row are found
  // in this order from A; from B the walk would stop after two, and the count below would fail.
  // The order matters later: the first part becomes the wall at the edge, and AddCorners joins the
  // others one after another.
  for (bool goesOn = true; goesOn;) {
    ZELListPtrZELCell neighbours;
    chain[chain.Size()]->GetAdjacentCells(strip.drawn.Get(), neighbours);
    const auto next = std::ranges::find_if(neighbours, [&](ZELCell* cell) { return chain.Locate(cell) == 0; });
    goesOn = next != neighbours.end();
    if (goesOn) chain.Append(*next);
  }
  if (chain.Size() != FacesOf(strip.drawn).Size()) return E_FAIL;
  for (ZELCell* const face : chain) {
    ZELBody_var part;
    if (const HRESULT status = ZELSHMBaseBody(strip.drawn.Get()).CreateBody({face}, part); FAILED(status)) return status;
    strip.parts.emplace_back(part);
  }
  return S_OK;
}

// Gives each strip its wall and gathers them in walls. Mitred sheets and a single strip already
// have their extent and are only tested for overlaps; the others still reach past their corners
// and go through Relimit.
HRESULT ZELJovNewWallOnEdge::RelimitSweptWalls()
{
  const bool isParted = strips.size() > 1 && !IsMitred();
  if (!isParted) ReportOverlaps(FindOverlaps());
  else {
    const ZELJovWorkingBody all(factory->CreateBody());
    ZELListPtrZELFace starts;
    for (EdgeStrip& strip : strips) {
      all->AddDomain(strip.drawn->GetDomain(1));
      starts.Append(ZELFace_var(FacesOf(strip.parts.front())[1]).Get());
    }
    ZELBody_var parted, none;
    if (const HRESULT status = Relimit(all, starts, parted, none); FAILED(status)) return status;
    const ZELJovWorkingBody owned(parted);
    int domain = 0;
    // The domains are read part by part, and within a part strip by strip. With 2 strips of 3
    // parts, domains 1 and 2 are the first parts, 3 and 4 the second, 5 and 6 the third. This
    // needs the same number of parts in each strip.
    for (std::size_t part = 0; part < strips.front().parts.size(); ++part)
      for (EdgeStrip& strip : strips) strip.parts[part] = BodyOf(parted, ++domain);
  }
  const bool isWhole = !isParted && !feature->IsWithBend();                    // one skin, as it was drawn
  ZELSHMBaseBody all;
  for (EdgeStrip& strip : strips) {
    // The chosen body is moved away, so FindOverlaps, which reads strip.drawn, has to run before.
    // What stays in parts is what AddCorners still has to attach; for a whole skin that is
    // nothing, and it returns at once.
    strip.wall = std::move(isWhole ? strip.drawn : strip.parts.front());
    if (isWhole) strip.parts.clear();
    else strip.parts.erase(strip.parts.begin());
    all.Append(strip.wall.Get());
  }
  walls = all.GetBody();
  return S_OK;
}

// Mitres part the walls of neighbouring edges, but not those that meet across the part.
ZELListValZELUnicodeString ZELJovNewWallOnEdge::FindOverlaps() const
{
  ZELListValZELUnicodeString warnings;
  const auto haveCorner = [&](const EdgeStrip& strip, const EdgeStrip& other) {
    const ZELJovNewWallOnEdgeDataMembers &values = *tools->GetData(strip.number), &others = *tools->GetData(other.number);
    return std::min({values.start.DistanceTo(others.start), values.start.DistanceTo(others.end), values.end.DistanceTo(others.start),
                     values.end.DistanceTo(others.end)}) <= resolution;
  };
  for (auto strip = strips.begin(); strip != strips.end(); ++strip)
    for (auto other = strip + 1; other != strips.end(); ++other) {
      ZELMathBox box, otherBox;
      strip->drawn->GetBoundingBox(box);
      other->drawn->GetBoundingBox(otherBox);
      // The boxes spare the intersection for walls that lie apart. Walls with a common corner are
      // left out, as the mitre there parts them.
      if (!box.IsMeeting(otherBox) || haveCorner(*strip, *other)) continue;
      const std::unique_ptr<ZELTopOperator> cross(
        ZELCreateTopIntersect(factory, ZELTopData(configuration), strip->drawn.Get(), other->drawn.Get()));
      cross->Run();
      const ZELJovWorkingBody common(cross->GetResult());
      if (common && ZELWire_var(common->GetDomain(1)))
        warnings.Append(ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "Overlap_Warning_Message1",
                                                    {std::to_string(strip->number), std::to_string(other->number)}));
    }
  return warnings;
}

// Bends between the parts of a profile, from the bend at the part on. Of each wall the last cut counts.
HRESULT ZELJovNewWallOnEdge::AddCorners(EdgeStrip& strip, ZELJovWorkingBody& piece)
{
  if (strip.parts.empty()) return S_OK;
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const ZELTopData topData(configuration, journal.get());
  ZELListPtrZELCell faces = FacesOf(piece), images;
  ZELMfJournalToolsBox::FindNewCells(shapeJournal.get(), FacesOf(strip.wall), 2, images);
  if (images.Size() != 1) return E_FAIL;
  // The face that the next part joins. It changes with each step, and holder follows it with the
  // body in which it lies, while faces gathers what the final skin will consist of. The piece as
  // it came stays first in made, because JoinFaces takes the wires from there.
  ZELCell* last = images[1];
  std::vector<ZELJovWorkingBody> made;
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
    if (const HRESULT status = ZELSHMBaseBody(holder).CreateBody({last}, before); FAILED(status)) return status;
    const ZELJovWorkingBody owned(before);
    ZELJovWorkingBody corner;
    // The wall has already left parts, so parts[index] is part index + 1 of the profile, and its
    // arc is read at that place. Without a drawn arc RoundCorner falls back on the feature's
    // radius.
    const std::optional<double> arc = index + 1 < profile.arcs.size() ? profile.arcs[index + 1] : std::nullopt;
    if (const HRESULT status = RoundCorner(strip, before, next, arc, topData, corner); FAILED(status)) return status;
    if (!corner) {                                         // both lie in one plane: the wall runs on
      faces.Append(face);
      last = face;
      holder = next;
      continue;
    }
    journal->Tass();
    // The bend cuts both walls, so the uncut face gives way to those of the corner. The image of
    // the next wall then becomes last and is replaced in turn: W becomes W', B1, P1', and the next
    // corner puts P1'', B2, P2' in place of P1'.
    faces.RemoveValue(last);
    faces.Append(FacesOf(corner));
    images.RemoveAll();
    ZELMfJournalToolsBox::FindNewCells(journal.get(), {face}, 2, images);
    if (images.Size() != 1) return E_FAIL;
    last = images[1];
    holder = corner;
    made.push_back(std::move(corner));
  }
  return JoinFaces(faces, made, std::move(journal), piece);
}

// Makes the bend between two planar walls. S_OK with an empty corner means that their normals are
// parallel and no bend is needed, so callers have to test the corner as well as the status.
HRESULT ZELJovNewWallOnEdge::RoundCorner(const EdgeStrip& strip, const ZELBody_var& before, const ZELBody_var& next, std::optional<double> arc,
                                         const ZELTopData& topData, ZELJovWorkingBody& corner)
{
  ZELCell *const first = FacesOf(before)[1], *const second = FacesOf(next)[1];
  const ZELMathVector normal1 = NormalOf(before, first), normal2 = NormalOf(next, second);
  if (normal1.IsParallel(normal2)) return S_OK;
  const bool isOuter = (PointOf(second) - PointOf(first)) * normal1 > 0;       // the sheet lies inside the corner

  double radius = 0;
  feature->GetBendRadius(radius);
  // The feature's radius is that of the inner side. With a radius of 3 and a thickness of 2, the
  // skin gets 5 where it lies outside the bend and 3 otherwise. A drawn arc replaces this; if it
  // was drawn on the inner skin, an arc of 5 becomes 7 or 3, because TurnToSheet has moved the
  // skin by the thickness.
  if (isOuter) radius += thickness;
  if (arc) radius = *arc + (profile.isInnerSkin ? (isOuter ? thickness : -thickness) : 0);
  if (radius < (isOuter ? thickness : 0) - resolution) return FailOnProfile("ZELJovNewWallOnEdgeError_ArcTooSmall", {*arc, thickness});

  // The bend's skin is its outer side: on the other side of the sheet it is made from the reversed walls, and turned back.
  ZELBody_var supports[] = {before, next};
  ZELJovWorkingBody reversed[2];
  for (const int side : {0, 1}) {
    if (isOuter) break;
    if (const HRESULT status = ZELSHMBaseBody(side ? next : before).CreateReversedBody(supports[side]); FAILED(status)) return status;
    reversed[side] = supports[side];
  }
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  ZELListPtrZELSmExtremity ends;
  if (const HRESULT status = tools->GetBendExtremities(ends, strip.number); FAILED(status)) return status;
  // These take ownership before entries of the list are replaced, so the original ends are freed
  // on each return and the local shortest is never deleted.
  const std::unique_ptr<ZELSmExtremity> owned1(ends[1]), owned2(ends[2]);
  ZELSmMinExtremity shortest;                              // where neighbouring walls meet
  const ZELMathVector ofFirst = values.upwards ^ -values.outwards;             // to the end of the first one
  // Tells which end of the edge ends[1] belongs to. If ofFirst is (-1,0,0) and the edge runs from
  // x = 0 to x = 100, the product is negative, and ends[1] lies at the start, index 0 of
  // hasNeighbour.
  const bool startsThere = ofFirst * (values.end - values.start) < 0;
  if (strip.hasNeighbour[startsThere ? 0 : 1]) ends[1] = &shortest;
  if (strip.hasNeighbour[startsThere ? 1 : 0]) ends[2] = &shortest;
  const double sense = isOuter ? 1 : -1;
  // The order of the ends has to follow the bend's axis, which is the cross product of the
  // normals; if it runs against ofFirst, they change places.
  if (((normal1 * sense) ^ (normal2 * sense)) * ofFirst < 0) std::swap(ends[1], ends[2]);

  ZELSmCylindricalFilletOperator bend(factory, topData, supports[0], supports[1], ZELDynCutsSupport, ZELDynCutsSupport, radius);
  bend.SetExtremities(ends);
  if (!bend.Run() || !bend.GetFilletBody()) return bend.GetError() ? ZELError::GetReturn(2, bend.GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
  corner = bend.GetFilletBody();
  if (isOuter) return S_OK;
  ZELBody_var turned;
  if (const HRESULT status = ZELSHMBaseBody(corner.Get()).CreateReversedBody(turned); FAILED(status)) return status;
  corner = turned;
  return S_OK;
}

// One skin of all faces, beside the wires that cut the part.
HRESULT ZELJovNewWallOnEdge::JoinFaces(const ZELListPtrZELCell& faces, const std::vector<ZELJovWorkingBody>& made,
                                       std::unique_ptr<ZELHVTJournalList> journal, ZELJovWorkingBody& piece)
{
  std::vector<ZELJovWorkingBody> singles;
  ZELListPtrZELBody bodies;
  const auto holds = [](ZELCell* face) { return [face](const ZELJovWorkingBody& body) { return body && body->IsCellIn(face); }; };
  for (ZELCell* const face : faces) {
    // A face lies either in a body of made or, if no bend has cut it, in a part as it was drawn.
    // It is copied out alone, since its body may also hold faces that a later cut has replaced.
    auto holder = std::ranges::find_if(made, holds(face));
    ZELBody_var body;
    if (holder != made.end()) body = *holder;
    for (const EdgeStrip& strip : strips)
      for (const ZELJovWorkingBody& part : strip.parts)
        if (!body && part && part->IsCellIn(face)) body = part;
    ZELBody_var single;
    if (const HRESULT status = ZELSHMBaseBody(body).CreateBody({face}, single); FAILED(status)) return status;
    singles.emplace_back(single);
    bodies.Append(single.Get());
  }
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(bodies, {}); FAILED(status)) return status;
  piece = join.GetResult();
  journal->Tass();
  ZELHVTAttribute::Follow(&ZELJov_KeepSideAttribute::_UAID, journal.get());
  // Only faces went into the assembly, so the wires of the original piece have to be added again.
  for (int position = 1; position <= made.front()->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = made.front()->GetDomain(position)) piece->AddDomain(wire);
  shapeJournal->InsertJournal(journal.release());
  return piece->GetDomain(1) ? S_OK : E_FAIL;
}
