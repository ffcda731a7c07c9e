// Walls that a profile draws when it is swept along edges. Each straight part is a wall, each corner and each arc a bend.
#include "ZELJovDNewWallOnEdge/profile/ZELJovNewWallOnEdgeProfileBasedOperator.h"
#include "ZELJovDNewWallOnEdge/relimitation/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "foundation/src/ZELJov_KeepSideAttribute.h"
#include "geometry/TopCreation.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include "sheet-metal/ModelTools.h"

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
  ZELListPtrZELCell faces;
  if (body) body->GetAllCells(faces, 2);
  return faces;
}

}

// A fault of the profile: the designer looks there first.
HRESULT ZELJovNewWallOnEdge::FailOnProfile(const char* key, const std::vector<double>& values) const
{
  const HRESULT status = Fail(key, values);
  const auto error = ZELMake<ZELMfErrUpdate>(ZELError::ZELGetLastError(status));
  error->AddSickFeature(profile.element);
  return ZELError::GetReturn(2, error);
}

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

HRESULT ZELJovNewWallOnEdge::ReadProfile()
{
  profile = {};
  double radius = 0;
  feature->GetBendRadius(radius);
  if (feature->IsWithBend() && radius <= resolution) return Fail("ZELJovNewWallOnEdgeError_NoRadius", {radius});
  if (FAILED(feature->GetWallProfile(profile.element)) || !profile.element) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(profile.element, profile.drawn);
  if (!profile.drawn) return AddSickFeature({profile.element});
  const ZELWire_var wire = profile.drawn->GetDomain(1);
  if (profile.drawn->GetNumberOfDomains() != 1 || !wire || wire->IsClosed()) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileNotOpen");
  if (FAILED(tools->SketchHaveAutoIntersection(profile.element))) return FailOnProfile("ZELJovNewWallOnEdgeError_ERR_0280");

  const auto isTouched = [&](EdgeStrip& strip) { return tools->AnalyzeValidityOfEdge(strip.reference, profile.element) != 0; };
  const auto first = std::ranges::find_if(strips, isTouched);
  if (first == strips.end()) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileApart");
  std::rotate(strips.begin(), first, first + 1);

  EdgeStrip& begin = strips.front();
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(begin.number);
  if (!tools->GetIntersectionPoint(profile.drawn, begin.edge, profile.contact)) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileApart");
  if (std::min(profile.contact.DistanceTo(values.start), profile.contact.DistanceTo(values.end)) > resolution)
    return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileInside");
  int reason = 0;
  if (FAILED(tools->SketchIsOnTheValidSide(begin.reference, profile.element, reason)))
    return FailOnProfile(reason == 2 ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");

  // From the edge on: its first line or arc, which decides on which skin the walls stand.
  ZELVertex_var start, end;
  wire->GetExtremities(start, end);
  const bool isReversed = start->GetPoint()->GetMathPoint().DistanceTo(profile.contact) > resolution;
  const int count = wire->GetNumberOfEdges();
  for (int position = 1; position <= count; ++position) profile.lines.Append(wire->GetEdge(isReversed ? count + 1 - position : position).Get());
  ZELVertex_var ends[2];
  profile.lines[1]->GetVertices(ends[0], ends[1]);
  const ZELMathPoint places[] = {ends[0]->GetPoint()->GetMathPoint(), ends[1]->GetPoint()->GetMathPoint()};
  profile.rises = ((places[0].DistanceTo(profile.contact) <= resolution ? places[1] - places[0] : places[0] - places[1]) * values.upwards) > 0;

  int material = 1;
  feature->GetMaterialDir(material);
  const bool startsWithArc = tools->IsEdgeAnArc(ZELEdge_var(profile.lines[1])) != 0;        // goes on from the picked skin
  profile.isInnerSkin = startsWithArc ? profile.rises : material == -1;
  if (const ZELPCircle_var arc = profile.lines[1]->GetCurve()->GetSupport())
    for (EdgeStrip& strip : strips) strip.radius = arc->GetRadius() + (profile.isInnerSkin ? thickness : 0);
  for (EdgeStrip& strip : strips) {
    if (strip.isRisen == profile.rises) continue;
    strip.isRisen = profile.rises;
    if (FAILED(tools->GetSupportOfEdge(strip.reference, strip.isRisen, strip.support, strip.side))) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
  }
  return S_OK;
}

// In the order in which the profile runs along them.
HRESULT ZELJovNewWallOnEdge::SortStrips()
{
  if (strips.size() == 1) return S_OK;
  ZELListValZELISpecObject_var stored, sorted;
  ZELListPtrZELCell chain;
  unsigned char hasOthers = 0;
  feature->GetEdgeList(stored);
  if (const HRESULT status = tools->EdgePropagation(strips.front().reference, part, stored, profile.contact, chain); FAILED(status)) return status;
  tools->SortSelectedProfileEdges(chain, sorted, hasOthers);
  if (hasOthers || sorted.Size() != stored.Size()) return Fail("ZELJovNewWallOnEdgeError_NoChain");

  std::ranges::sort(strips, {}, [&](const EdgeStrip& strip) { return sorted.Locate(strip.reference); });
  if (isPreview || sorted == stored) return S_OK;
  feature->SetEdgeList(sorted);
  globalData->UpdateData(feature);
  for (EdgeStrip& strip : strips) strip.number = sorted.Locate(strip.reference);
  return S_OK;
}

// For dialogs.
void ZELJovNewWallOnEdge::KeepEnds()
{
  const auto endsOf = [&](const EdgeStrip& strip) {
    const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
    return std::array{values.start, values.end};
  };
  const EdgeStrip& last = strips.back();
  const auto isBehind = [&](const ZELMathPoint& end) {     // where the chain came from
    if (strips.size() == 1) return end.DistanceTo(profile.contact) <= resolution;
    const auto before = endsOf(strips[strips.size() - 2]);
    return std::ranges::any_of(before, [&](const ZELMathPoint& other) { return other.DistanceTo(end) <= resolution; });
  };
  const auto ends = endsOf(last);
  profileWire = last.edge->GetDomain(1);
  profileEnds = {profile.contact, isBehind(ends[0]) ? ends[1] : ends[0]};
}

// Only then a sheet can follow them.
bool ZELJovNewWallOnEdge::HasTangentArcs() const
{
  constexpr double angle = 0.5 * ZELDegreeToRadian;
  for (int position = 2; position <= profile.lines.Size(); ++position) {
    const ZELEdge_var before(profile.lines[position - 1]), line(profile.lines[position]);
    ZELListPtrZELCell common;
    if (!tools->IsEdgeAnArc(before) && !tools->IsEdgeAnArc(line)) continue;
    before->GetCommonCells(line, 0, 0, common);
    if (common.Size() != 1 || before->GetContinuity(ZELVertex_var(common[1]), line, angle) != 2) return false;
  }
  return true;
}

// The lines beside an arc go on to a sharp corner, which gets the arc's radius as a bend. Along one edge other arcs are swept as they
// are; without bends all are.
HRESULT ZELJovNewWallOnEdge::SharpenProfile()
{
  const auto isArc = [&](int position) { return tools->IsEdgeAnArc(ZELEdge_var(profile.lines[position])) != 0; };
  const int count = profile.lines.Size();
  bool hasArcs = false;
  for (int position = 1; position <= count; ++position) hasArcs = hasArcs || isArc(position);
  profile.swept = profile.drawn;
  profile.arcs.assign(static_cast<std::size_t>(count), std::nullopt);
  if (hasArcs && !HasTangentArcs()) return FailOnProfile("ZELJovNewWallOnEdgeError_ArcNotRounded");
  if (!hasArcs || !feature->IsWithBend()) return FindFirstLine();
  if (isArc(count)) return FailOnProfile("ZELJovNewWallOnEdgeError_ArcAtEnd");

  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELTopData topData(configuration, journal.get());
  ZELBody_var sharp;
  if (FAILED(tools->ProcessArcProfile(profile.drawn, &topData, sharp)))
    return strips.size() == 1 && !isArc(1) ? FindFirstLine() : FailOnProfile("ZELJovNewWallOnEdgeError_ArcNotRounded");
  profile.sharp = sharp;
  profile.swept = sharp;
  ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  shapeJournal->InsertJournal(journal.release());

  profile.arcs.clear();                                    // before each line that is left
  std::optional<double> radius;
  for (ZELEdge* const line : profile.lines) {
    if (const ZELPCircle_var arc = line->GetCurve()->GetSupport()) radius = arc->GetRadius();
    else profile.arcs.push_back(std::exchange(radius, std::nullopt));
  }
  return FindFirstLine();
}

HRESULT ZELJovNewWallOnEdge::FindFirstLine()
{
  const ZELWire_var wire = profile.swept->GetDomain(1);
  ZELVertex_var ends[2];
  if (!wire || FAILED(wire->GetExtremities(ends[0], ends[1]))) return E_FAIL;
  const ZELMathPoint places[] = {PointOf(ends[0]), PointOf(ends[1])};
  const bool isReversed = places[0].DistanceTo(profile.contact) > places[1].DistanceTo(profile.contact);
  profile.firstLine = wire->GetEdge(isReversed ? wire->GetNumberOfEdges() : 1);
  ZELVertex_var start, end;
  profile.firstLine->GetVertices(start, end);
  const bool startsHere = start == ends[isReversed];
  const ZELMathDirection along = startsHere ? PointOf(end) - PointOf(start) : PointOf(start) - PointOf(end);
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strips.front().number);
  profile.out = along * values.outwards;
  profile.up = along * values.upwards;
  if (!feature->IsWithBend()) return S_OK;
  return std::abs(profile.up) > 0.01 ? LengthenFirstLine(startsHere) : FailOnProfile("ZELJovNewWallOnEdgeError_ProfileFlat");
}

// With a bend the first wall begins on the skin on which this lies: where the wall leans outwards, they touch below the edge.
HRESULT ZELJovNewWallOnEdge::LengthenFirstLine(bool fromStart)
{
  const ZELWire_var wire = profile.swept->GetDomain(1);
  const double sense = profile.rises ? 1 : -1, start = profile.isInnerSkin ? -thickness * profile.out * sense : 0;
  const double missing = (start + (profile.rises ? thickness : 0)) / profile.up;
  if (missing <= resolution) return S_OK;
  ZELVertex_var ends[2];
  profile.firstLine->GetVertices(ends[0], ends[1]);
  const ZELMathPoint begin = PointOf(ends[fromStart ? 0 : 1]), end = PointOf(ends[fromStart ? 1 : 0]);
  const std::unique_ptr<ZELTopOperator> draw(
    ZELCreateTopLine(factory, ZELTopData(configuration), begin - ZELMathDirection(end - begin) * missing, end));
  draw->Run();
  const ZELJovWorkingBody line(draw->GetResult());
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  for (const int dimension : {1, 0}) {
    ZELListPtrZELCell made;
    line->GetAllCells(made, dimension);
    if (dimension == 1) journal->ReportCreation({profile.firstLine.Get()}, {made[1]});
    else
      for (ZELCell* const vertex : made)
        journal->ReportCreation({ends[(PointOf(vertex).DistanceTo(end) <= resolution) == fromStart].Get()}, {vertex});
  }

  std::vector<ZELJovWorkingBody> others;
  ZELListPtrZELBody bodies{line.Get().Get()};
  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    if (wire->GetEdge(position) == profile.firstLine) continue;
    ZELListPtrZELCell cells{wire->GetEdge(position).Get()};
    ZELBody_var body;
    if (const HRESULT status = tools->CreateBodyFromCells(cells, body); FAILED(status)) return status;
    others.emplace_back(body);
    bodies.Append(body.Get());
  }
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(bodies, {}); FAILED(status)) return status;
  profile.sharp = join.GetResult();
  profile.swept = profile.sharp;
  journal->Tass();
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindChildren(journal.get(), profile.firstLine, images);
  const auto image = std::ranges::find_if(images, [&](ZELCell* cell) { return profile.swept->IsCellIn(cell) && cell->GetDimension() == 1; });
  if (image == images.end()) return E_FAIL;
  profile.firstLine = ZELEdge_var(*image);
  ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}

// How far a wall has to reach past the end of its edge to meet the one of the neighbouring edge; 0 at a free end.
double ZELJovNewWallOnEdge::GetOverlap(const EdgeStrip& strip, const ZELMathPoint& end, const ZELMathDirection& outwards) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  double gap = 0;
  feature->GetGapValue(gap);
  const ZELMathBox box = [&] {
    ZELMathBox size;
    profile.swept->GetBoundingBox(size);
    return size;
  }();
  ZELMathPoint low, high;
  box.GetLowHigh(low, high);
  for (const EdgeStrip& other : strips) {
    if (&other == &strip) continue;
    const ZELJovNewWallOnEdgeDataMembers& neighbour = *tools->GetData(other.number);
    const bool atStart = neighbour.start.DistanceTo(end) <= resolution;
    if (!atStart && neighbour.end.DistanceTo(end) > resolution) continue;
    const ZELMathVector away = atStart ? neighbour.end - neighbour.start : neighbour.start - neighbour.end;
    const double angle = ZELMathVector(-outwards).GetAngleTo(away);
    return 1 + (low.DistanceTo(high) + 2 * values.thickness + gap) / std::tan(angle / 2);
  }
  return 0;
}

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
  if (&strip == &first && (offset1 < 0 || from == 0)) from = -offset1;
  if (&strip == &strips.back() && (offset2 < 0 || to == length)) to = length + offset2;
  if (to - from <= resolution) return Fail("ZELJovNewWallOnEdgeError_NothingLeft", {offset1, offset2, length});

  const std::unique_ptr<ZELJovNewWallOnEdgeProfileBasedOperator> sweep(
    ZELJovCreateNewWallOnEdgeProfileBasedOperator(factory, ZELTopData(configuration, journal.get()), strip.edge, thickness));
  sweep->SetResultINBody(part);
  sweep->SetWallProfile(placed, ZELMathTransformation());
  sweep->SetExtrusionDirection(along);
  sweep->SetWireOnlyMode(onlyOutline);
  sweep->SetExtrusionLimits(from, to, nullptr, nullptr);
  if (sweep->Run() != 0) return FAILED(sweep->GetDiagnosis()) ? sweep->GetDiagnosis() : E_FAIL;
  if (onlyOutline) {
    outline = sweep->HandOutWire();
    return S_OK;
  }
  strip.drawn = sweep->GetResult();
  strip.hasNeighbour[fromStart ? 0 : 1] = from < 0;
  strip.hasNeighbour[fromStart ? 1 : 0] = to > length;
  if (const HRESULT status = TurnToSheet(strip, *journal); FAILED(status)) return status;
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}

// The skin gets the sheet on the right side. With bends, a profile that draws the inner side of the first one is moved to the outer side,
// where they are made.
HRESULT ZELJovNewWallOnEdge::TurnToSheet(EdgeStrip& strip, ZELHVTJournalList& journal)
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  const auto findFirst = [&](const ZELBody_var& skin) -> ZELCell* {
    ZELListPtrZELCell made;
    ZELMfJournalToolsBox::FindChildren(&journal, profile.firstLine, made);
    const auto face = std::ranges::find_if(made, [&](ZELCell* cell) { return cell->GetDimension() == 2 && skin->IsCellIn(cell); });
    return face == made.end() ? nullptr : *face;
  };
  ZELCell* first = findFirst(strip.drawn);
  if (!first) return E_FAIL;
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

HRESULT ZELJovNewWallOnEdge::RelimitSweptWalls()
{
  if (strips.size() == 1) ReportOverlaps({});
  else {
    const ZELJovWorkingBody all(factory->CreateBody());
    ZELListPtrZELFace starts;
    for (EdgeStrip& strip : strips) {
      all->AddDomain(strip.drawn->GetDomain(1));
      starts.Append(ZELFace_var(FacesOf(strip.parts.front())[1]).Get());
    }
    ZELBody_var parted, none;
    if (const HRESULT status = Relimit(all, starts, parted, none); FAILED(status)) return status;
    int domain = 0;
    for (std::size_t part = 0; part < strips.front().parts.size(); ++part)
      for (EdgeStrip& strip : strips) {
        const ZELBody_var single = factory->CreateBody();
        single->AddDomain(parted->GetDomain(++domain));
        strip.parts[part] = single;
      }
  }
  ZELSHMBaseBody all;
  for (EdgeStrip& strip : strips) {
    if (feature->IsWithBend()) {
      strip.wall = std::move(strip.parts.front());
      strip.parts.erase(strip.parts.begin());
    }
    else if (const HRESULT status = JoinParts(strip); FAILED(status)) return status;
    all.Append(strip.wall.Get());
  }
  walls = all.GetBody();
  return S_OK;
}

// Without bends the wall is one skin, as it was drawn.
HRESULT ZELJovNewWallOnEdge::JoinParts(EdgeStrip& strip)
{
  std::vector<ZELJovWorkingBody> parts = std::exchange(strip.parts, {});
  if (strips.size() == 1) strip.wall = std::move(strip.drawn);
  else if (parts.size() == 1) strip.wall = std::move(parts.front());
  if (strip.wall) return S_OK;
  ZELListPtrZELBody bodies;
  for (const ZELJovWorkingBody& part : parts) bodies.Append(part.Get().Get());
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(bodies, {}); FAILED(status)) return status;
  strip.wall = join.GetResult();
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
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
    const std::optional<double> arc = index + 1 < profile.arcs.size() ? profile.arcs[index + 1] : std::nullopt;
    if (const HRESULT status = RoundCorner(strip, before, next, arc, topData, corner); FAILED(status)) return status;
    if (!corner) {                                         // both lie in one plane: the wall runs on
      faces.Append(face);
      last = face;
      holder = next;
      continue;
    }
    journal->Tass();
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

HRESULT ZELJovNewWallOnEdge::RoundCorner(const EdgeStrip& strip, const ZELBody_var& before, const ZELBody_var& next, std::optional<double> arc,
                                         const ZELTopData& topData, ZELJovWorkingBody& corner)
{
  ZELCell *const first = FacesOf(before)[1], *const second = FacesOf(next)[1];
  const ZELMathVector normal1 = NormalOf(before, first), normal2 = NormalOf(next, second);
  if (normal1.IsParallel(normal2)) return S_OK;
  const bool isOuter = (PointOf(second) - PointOf(first)) * normal1 > 0;       // the sheet lies inside the corner

  double radius = 0;
  feature->GetBendRadius(radius);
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
  const std::unique_ptr<ZELSmExtremity> owned1(ends[1]), owned2(ends[2]);
  ZELSmMinExtremity shortest;                              // where neighbouring walls meet
  const ZELMathVector ofFirst = values.upwards ^ -values.outwards;             // to the end of the first one
  const bool startsThere = ofFirst * (values.end - values.start) < 0;
  if (strip.hasNeighbour[startsThere ? 0 : 1]) ends[1] = &shortest;
  if (strip.hasNeighbour[startsThere ? 1 : 0]) ends[2] = &shortest;
  const double sense = isOuter ? 1 : -1;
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
  for (int position = 1; position <= made.front()->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = made.front()->GetDomain(position)) piece->AddDomain(wire);
  shapeJournal->InsertJournal(journal.release());
  return piece->GetDomain(1) ? S_OK : E_FAIL;
}
