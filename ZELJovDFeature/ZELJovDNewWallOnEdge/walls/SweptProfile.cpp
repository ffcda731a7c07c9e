// The profile that a designer draws for swept walls: where it stands, how it runs, and what of it is swept.
#include "ZELJovDNewWallOnEdge/walls/SweptWalls.h"
#include "geometry/TopCreation.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include "sheet-metal/ModelTools.h"

static constexpr double kNearlyFlat = 0.01;                // a wall that leaves no angle for its bend at the part, in radians

HRESULT SweptWalls::Place()
{
  for (const auto step : {&SweptWalls::ReadProfile, &SweptWalls::FindChain, &SweptWalls::FindSide, &SweptWalls::SharpenProfile})
    if (const HRESULT status = (this->*step)(); FAILED(status)) return status;
  return S_OK;
}

HRESULT SweptWalls::ReadProfile()
{
  double radius = 0;
  feature->GetBendRadius(radius);
  if (feature->IsWithBend() && radius <= resolution) return Fail("ZELJovNewWallOnEdgeError_NoRadius", {radius});
  if (FAILED(feature->GetWallProfile(profile.element)) || !profile.element) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(profile.element, profile.drawn);
  if (!profile.drawn) return AddSickFeature({profile.element});
  const ZELWire_var wire = profile.drawn->GetDomain(1);
  if (profile.drawn->GetNumberOfDomains() != 1 || !wire || wire->IsClosed()) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileNotOpen");
  return SUCCEEDED(tools->SketchHaveAutoIntersection(profile.element)) ? S_OK : FailOnProfile("ZELJovNewWallOnEdgeError_ERR_0280");
}

HRESULT SweptWalls::FindChain()
{
  const auto chain = tools->FindChain();
  if (!chain) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileApart");
  profile.foot = chain->foot;
  profile.start = chain->start;
  int reason = 0;
  if (FAILED(tools->SketchIsOnTheValidSide(chain->edges[1], profile.element, reason)))
    return FailOnProfile(reason == 2 ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  if (chain->edges.Size() != static_cast<int>(strips.size())) return Fail("ZELJovNewWallOnEdgeError_NoChain");
  std::ranges::sort(strips, {}, [&](const EdgeStrip& strip) { return chain->edges.Locate(strip.reference); });
  FindWay(chain->border);
  return S_OK;
}

// The first line or arc decides on which skin the walls stand.
HRESULT SweptWalls::FindSide()
{
  const ZELWire_var wire = profile.drawn->GetDomain(1);
  ZELVertex_var start, end;
  wire->GetExtremities(start, end);
  const bool isReversed = PointOf(start).DistanceTo(profile.foot.drawn) > resolution;
  const int count = wire->GetNumberOfEdges();
  for (int position = 1; position <= count; ++position) profile.lines.Append(wire->GetEdge(isReversed ? count + 1 - position : position).Get());
  profile.rises = profile.foot.onwards * tools->GetData(strips.front().number)->upwards > 0;

  int material = ZELIJovNewWallOnEdge::OutsidePlane;
  feature->GetMaterialDir(material);
  const bool startsWithArc = tools->IsEdgeAnArc(ZELEdge_var(profile.lines[1])) != 0;        // goes on from the picked skin
  profile.isInnerSkin = startsWithArc ? profile.rises : material == ZELIJovNewWallOnEdge::InsidePlane;
  if (const ZELPCircle_var arc = profile.lines[1]->GetCurve()->GetSupport())
    for (EdgeStrip& strip : strips) strip.radius = arc->GetRadius() + (profile.isInnerSkin ? thickness : 0);
  for (EdgeStrip& strip : strips) {
    if (strip.isRisen == profile.rises) continue;
    strip.isRisen = profile.rises;
    if (FAILED(tools->GetSupportOfEdge(strip.reference, strip.isRisen, strip.support, strip.side))) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
  }
  return S_OK;
}

// Along the border of the part, which may be round between the edges.
void SweptWalls::FindWay(const ZELListPtrZELCell& chain)
{
  ZELMathPoint place = profile.start;
  for (ZELCell* const border : chain) {
    ZELVertex_var first, last;
    ZELEdge_var(border)->GetVertices(first, last);
    std::array ends = {PointOf(first), PointOf(last)};
    if (ends[0].DistanceTo(place) > resolution) std::swap(ends[0], ends[1]);
    place = ends[1];
    const auto strip = std::ranges::find_if(strips, [&](const EdgeStrip& each) { return each.edge->IsCellIn(border); });
    if (strip != strips.end()) strip->ends = ends;
  }
  for (EdgeStrip& strip : strips)
    for (const int end : {0, 1})
      strip.goesOn[end] = &strip != &(end == 0 ? strips.front() : strips.back()) || FindNeighbour(strip, end);
}

// Only then a sheet can follow them.
bool SweptWalls::HasTangentArcs() const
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
HRESULT SweptWalls::SharpenProfile()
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
  const ZELPCircle_var first = profile.lines[1]->GetCurve()->GetSupport();
  if (first && profile.lines[1]->GetLength() > (ZELPI - kNearlyFlat) * first->GetRadius()) return FailOnProfile("ZELJovNewWallOnEdgeError_HemAtStart");

  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELTopData topData(configuration, journal.get());
  ZELBody_var sharp;
  if (FAILED(tools->ProcessArcProfile(profile.drawn, &topData, sharp)))
    return strips.size() == 1 && !isArc(1) ? FindFirstLine() : FailOnProfile("ZELJovNewWallOnEdgeError_ArcNotRounded");
  profile.sharp = sharp;
  profile.swept = sharp;
  ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  shapeJournal.InsertJournal(journal.release());

  profile.arcs.clear();                                    // before each line that is left
  std::optional<double> radius;
  for (ZELEdge* const line : profile.lines) {
    if (const ZELPCircle_var arc = line->GetCurve()->GetSupport()) radius = arc->GetRadius();
    else profile.arcs.push_back(std::exchange(radius, std::nullopt));
  }
  return FindFirstLine();
}

HRESULT SweptWalls::FindFirstLine()
{
  const ZELWire_var wire = profile.swept->GetDomain(1);
  ZELVertex_var ends[2];
  if (!wire || FAILED(wire->GetExtremities(ends[0], ends[1]))) return E_FAIL;
  const ZELMathPoint places[] = {PointOf(ends[0]), PointOf(ends[1])};
  const bool isReversed = places[0].DistanceTo(profile.foot.drawn) > places[1].DistanceTo(profile.foot.drawn);
  profile.firstLine = wire->GetEdge(isReversed ? wire->GetNumberOfEdges() : 1);
  const ZELMathPoint& drawn = places[isReversed];
  ZELVertex_var start, end;
  profile.firstLine->GetVertices(start, end);
  const ZELMathPoint next = PointOf(start == ends[isReversed] ? end : start);
  const ZELMathDirection along = next - drawn;
  ZELMathPoint begin = drawn;
  profile.toEdge = profile.foot.onEdge - profile.foot.drawn;
  if (!tools->IsEdgeAnArc(ZELEdge_var(profile.lines[1]))) {                    // a line begins earlier or later instead, as far as it can
    const ZELMathVector onLine = along * (profile.toEdge * along);
    begin += onLine;
    profile.toEdge -= onLine;
  }
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strips.front().number);
  profile.out = along * values.outwards;
  profile.up = along * values.upwards;
  if (feature->IsWithBend()) {
    if (std::abs(profile.up) <= kNearlyFlat) return FailOnProfile("ZELJovNewWallOnEdgeError_ProfileFlat");
    begin = begin - along * GetMissingLength();
  }
  return begin.DistanceTo(drawn) > resolution ? RedrawFirstLine(begin, next) : S_OK;
}

// With a bend the first wall begins on the skin on which this lies: where the wall leans outwards, they touch below the edge.
double SweptWalls::GetMissingLength() const
{
  const double sense = profile.rises ? 1 : -1, start = profile.isInnerSkin ? -thickness * profile.out * sense : 0;
  return std::max(0., (start + (profile.rises ? thickness : 0)) / profile.up);
}

HRESULT SweptWalls::RedrawFirstLine(const ZELMathPoint& begin, const ZELMathPoint& end)
{
  const ZELWire_var wire = profile.swept->GetDomain(1);
  const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopLine(factory, ZELTopData(configuration), begin, end));
  draw->Run();
  const ZELJovWorkingBody line(draw->GetResult());
  ZELVertex_var ends[2];
  profile.firstLine->GetVertices(ends[0], ends[1]);
  const bool fromStart = PointOf(ends[1]).DistanceTo(end) <= resolution;
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  for (const int dimension : {1, 0}) {
    const ZELListPtrZELCell made = CellsOf(line, dimension);
    if (dimension == 1) journal->ReportCreation({profile.firstLine.Get()}, {made[1]});
    else
      for (ZELCell* const vertex : made)
        journal->ReportCreation({ends[(PointOf(ZELVertex_var(vertex)).DistanceTo(end) <= resolution) == fromStart].Get()}, {vertex});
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
  shapeJournal.InsertJournal(journal.release());
  return S_OK;
}
