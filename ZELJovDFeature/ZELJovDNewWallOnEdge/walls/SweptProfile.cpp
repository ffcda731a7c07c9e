/*
 * Checks a drawn profile and prepares the wire that is swept from it. Read finds the chain of
 * edges first, then FindSide puts the drawn lines in order from the edge on, Sharpen replaces arcs
 * by corners where bends are to be made, and FindFirstLine measures the first line and has it
 * redrawn if it must begin elsewhere. The order matters, as each step uses members that the one
 * before has set, such as chain, lines, rises and swept. Changes to the wire are recorded in
 * shapeJournal, so that walls can later be traced back to firstLine.
 */
#include "ZELJovDNewWallOnEdge/walls/SweptProfile.h"
#include "geometry/TopCreation.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include "sheet-metal/ModelTools.h"

static constexpr double kNearlyFlat = 0.01;                // a wall that leaves no angle for its bend at the part, in radians

// The chain's first edge is looked up among the tools' edges, and its position there selects the
// data. This needs the chain, so it must not be called before Read has found it.
const ZELJovNewWallOnEdgeDataMembers& SweptProfile::GetFirstEdge() const { return *tools->GetData(tools->GetEdges().Locate(chain.edges[1])); }

HRESULT SweptProfile::Read()
{
  double radius = 0;
  feature->GetBendRadius(radius);
  // A radius is needed only with a bend; without one its value is not looked at.
  if (feature->IsWithBend() && radius <= resolution) return Fail("ZELJovNewWallOnEdgeError_NoRadius", {radius});
  if (FAILED(feature->GetWallProfile(element)) || !element) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(element, drawn);
  if (!drawn) return AddSickFeature({element});
  const ZELWire_var wire = drawn->GetDomain(1);
  if (drawn->GetNumberOfDomains() != 1 || !wire || wire->IsClosed()) return Refuse("ZELJovNewWallOnEdgeError_ProfileNotOpen");
  if (FAILED(tools->SketchHaveAutoIntersection(element))) return Refuse("ZELJovNewWallOnEdgeError_ERR_0280");

  const auto found = tools->FindChain();
  if (!found) return Refuse("ZELJovNewWallOnEdgeError_ProfileApart");
  chain = *found;
  int reason = 0;
  if (FAILED(tools->SketchIsOnTheValidSide(chain.edges[1], element, reason))) {
    const bool areSeveral = reason == ZELJovNewWallOnEdgeBuildTools::SeveralOutlines;
    return Refuse(areSeveral ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  }
  // The chain has to take in all picked edges; one that is left out would get no wall.
  if (chain.edges.Size() != tools->GetEdges().Size()) return Fail("ZELJovNewWallOnEdgeError_NoChain");
  FindSide();
  return Sharpen();
}

// The first line or arc decides on which skin the walls stand.
void SweptProfile::FindSide()
{
  const ZELWire_var wire = drawn->GetDomain(1);
  ZELVertex_var start, end;
  wire->GetExtremities(start, end);
  // The wire may have been drawn towards the edge. If its start is not at the foot, the lines are
  // taken from the last to the first: of three, position 1 reads number 3.
  const bool isReversed = PointOf(start).DistanceTo(chain.foot.drawn) > resolution;
  const int count = wire->GetNumberOfEdges();
  for (int position = 1; position <= count; ++position) lines.Append(wire->GetEdge(isReversed ? count + 1 - position : position).Get());
  rises = chain.foot.onwards * GetFirstEdge().upwards > 0;

  int material = ZELIJovNewWallOnEdge::OutsidePlane;
  feature->GetMaterialDir(material);
  const bool startsWithArc = tools->IsEdgeAnArc(ZELEdge_var(lines[1])) != 0;        // goes on from the picked skin
  // With an arc at the start the direction alone decides and the material setting is ignored; with
  // a line the setting decides.
  isInnerSkin = startsWithArc ? rises : material == ZELIJovNewWallOnEdge::InsidePlane;
}

// Only then a sheet can follow them.
bool SweptProfile::HasTangentArcs() const
{
  constexpr double angle = 0.5 * ZELDegreeToRadian;
  // Neighbours are compared in pairs, and two straight lines may meet at any angle. A pair with an
  // arc has to share exactly one vertex and run on smoothly there, with half a degree as
  // tolerance.
  for (int position = 2; position <= lines.Size(); ++position) {
    const ZELEdge_var before(lines[position - 1]), line(lines[position]);
    ZELListPtrZELCell common;
    if (!tools->IsEdgeAnArc(before) && !tools->IsEdgeAnArc(line)) continue;
    before->GetCommonCells(line, 0, 0, common);
    if (common.Size() != 1 || before->GetContinuity(ZELVertex_var(common[1]), line, angle) != 2) return false;
  }
  return true;
}

// The lines beside an arc go on to a sharp corner, which gets the arc's radius as a bend. Along one edge other arcs are swept as they
// are; without bends all are.
HRESULT SweptProfile::Sharpen()
{
  const auto isArc = [&](int position) { return tools->IsEdgeAnArc(ZELEdge_var(lines[position])) != 0; };
  const int count = lines.Size();
  bool hasArcs = false;
  for (int position = 1; position <= count; ++position) hasArcs = hasArcs || isArc(position);
  swept = drawn;
  // One empty entry for each drawn line. These stay in place on the paths below that sweep the
  // profile as drawn, so that no corner takes a radius from an arc that is still there.
  arcs.assign(static_cast<std::size_t>(count), std::nullopt);
  if (hasArcs && !HasTangentArcs()) return Refuse("ZELJovNewWallOnEdgeError_ArcNotRounded");
  if (!hasArcs || !feature->IsWithBend()) return FindFirstLine();
  // An arc becomes a corner between the lines on its two sides, and after the last one there is no
  // line.
  if (isArc(count)) return Refuse("ZELJovNewWallOnEdgeError_ArcAtEnd");
  const ZELPCircle_var first = lines[1]->GetCurve()->GetSupport();
  // An arc close to a half turn is refused here, since the directions on its two sides are then
  // almost parallel. With radius 10 the limit is a length of about 31.3.
  if (first && lines[1]->GetLength() > (ZELPI - kNearlyFlat) * first->GetRadius()) return Refuse("ZELJovNewWallOnEdgeError_HemAtStart");

  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELTopData topData(configuration, journal.get());
  ZELBody_var sharpened;
  // A single edge whose profile starts with a line can still sweep the arcs themselves: swept is
  // still the drawn wire and arcs holds no radius. Otherwise the profile is refused.
  if (FAILED(tools->ProcessArcProfile(drawn, &topData, sharpened)))
    return tools->GetEdges().Size() == 1 && !isArc(1) ? FindFirstLine() : Refuse("ZELJovNewWallOnEdgeError_ArcNotRounded");
  sharp = sharpened;
  swept = sharp;
  ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  shapeJournal.InsertJournal(journal.release());

  arcs.clear();                                            // before each line that is left
  // The radius waits until the next straight line takes it, and the exchange clears it for the one
  // after. A line, an arc of radius 5 and a line give two entries: none, then 5.
  std::optional<double> radius;
  for (ZELEdge* const line : lines) {
    if (const ZELPCircle_var arc = line->GetCurve()->GetSupport()) radius = arc->GetRadius();
    else arcs.push_back(std::exchange(radius, std::nullopt));
  }
  return FindFirstLine();
}

HRESULT SweptProfile::FindFirstLine()
{
  const ZELWire_var wire = swept->GetDomain(1);
  ZELVertex_var ends[2];
  if (!wire || FAILED(wire->GetExtremities(ends[0], ends[1]))) return E_FAIL;
  const ZELMathPoint places[] = {PointOf(ends[0]), PointOf(ends[1])};
  // The nearer end is taken instead of one within the resolution, because after sharpening an arc
  // at the start is gone and the wire may begin away from the foot.
  const bool isReversed = places[0].DistanceTo(chain.foot.drawn) > places[1].DistanceTo(chain.foot.drawn);
  firstLine = wire->GetEdge(isReversed ? wire->GetNumberOfEdges() : 1);
  const ZELMathPoint& drawnBegin = places[isReversed];
  ZELVertex_var start, end;
  firstLine->GetVertices(start, end);
  const ZELMathPoint next = PointOf(start == ends[isReversed] ? end : start);
  const ZELMathDirection along = next - drawnBegin;
  ZELMathPoint begin = drawnBegin;
  toEdge = chain.foot.onEdge - chain.foot.drawn;
  // The shift to the edge is split: the share along the line moves its beginning, and only the
  // rest is left to move the whole profile. A shift of (3, 4) with a line along (1, 0) makes it
  // begin 3 further on and leaves (0, 4) in toEdge.
  if (!tools->IsEdgeAnArc(ZELEdge_var(lines[1]))) {                            // a line begins earlier or later instead, as far as it can
    const ZELMathVector onLine = along * (toEdge * along);
    begin += onLine;
    toEdge -= onLine;
  }
  const ZELJovNewWallOnEdgeDataMembers& values = GetFirstEdge();
  out = along * values.outwards;
  up = along * values.upwards;
  if (feature->IsWithBend()) {
    // Besides leaving no angle for the bend, a direction so flat would make the division by up in
    // GetMissingLength useless, so this test has to come before that call.
    if (std::abs(up) <= kNearlyFlat) return Refuse("ZELJovNewWallOnEdgeError_ProfileFlat");
    begin = begin - along * GetMissingLength();
  }
  return begin.DistanceTo(drawnBegin) > resolution ? RedrawFirstLine(begin, next) : S_OK;
}

// With a bend the first wall begins on the skin on which this lies: where the wall leans outwards, they touch below the edge.
double SweptProfile::GetMissingLength() const
{
  // With thickness 2, a rising wall on the outer skin that stands upright gives (0 + 2) / 1 = 2.
  // On the inner skin, leaning outwards with out 0.6 and up 0.8, it gives (-1.2 + 2) / 0.8 = 1.
  // Negative results become 0, so the line is never shortened here.
  const double sense = rises ? 1 : -1, start = isInnerSkin ? -thickness * out * sense : 0;
  return std::max(0., (start + (rises ? thickness : 0)) / up);
}

HRESULT SweptProfile::RedrawFirstLine(const ZELMathPoint& begin, const ZELMathPoint& end)
{
  const ZELWire_var wire = swept->GetDomain(1);
  const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopLine(factory, ZELTopData(configuration), begin, end));
  draw->Run();
  const ZELJovWorkingBody line(draw->GetResult());
  ZELVertex_var ends[2];
  firstLine->GetVertices(ends[0], ends[1]);
  // Tells whether the old line runs the same way as the new one. Its vertices are paired by place,
  // so that the old vertex at the far end is reported for the new one there, whichever way the old
  // line runs.
  const bool fromStart = PointOf(ends[1]).DistanceTo(end) <= resolution;
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  // The new line is made apart from the wire, so the journal has to be told what it replaces. The
  // search for the image of firstLine below relies on it.
  for (const int dimension : {1, 0}) {
    const ZELListPtrZELCell made = CellsOf(line, dimension);
    if (dimension == 1) journal->ReportCreation({firstLine.Get()}, {made[1]});
    else
      for (ZELCell* const vertex : made)
        journal->ReportCreation({ends[(PointOf(ZELVertex_var(vertex)).DistanceTo(end) <= resolution) == fromStart].Get()}, {vertex});
  }

  // Keeps the bodies of the other lines until they are joined, as the list beside it holds bare
  // pointers.
  std::vector<ZELJovWorkingBody> others;
  ZELListPtrZELBody bodies{line.Get().Get()};
  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    if (wire->GetEdge(position) == firstLine) continue;
    ZELListPtrZELCell cells{wire->GetEdge(position).Get()};
    ZELBody_var body;
    if (const HRESULT status = tools->CreateBodyFromCells(cells, body); FAILED(status)) return status;
    others.emplace_back(body);
    bodies.Append(body.Get());
  }
  ZELSHMBaseHVTTopOperators join(factory, ZELTopData(configuration, journal.get()));
  if (const HRESULT status = join.CreateAssembleBodies(bodies, {}); FAILED(status)) return status;
  sharp = join.GetResult();
  swept = sharp;
  journal->Tass();
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindChildren(journal.get(), firstLine, images);
  // The journal may also name cells that are not in the joined wire, so only an edge that swept
  // contains is taken. From here on firstLine has to belong to swept, or the first wall could not
  // be found after the sweep.
  const auto image = std::ranges::find_if(images, [&](ZELCell* cell) { return swept->IsCellIn(cell) && cell->GetDimension() == 1; });
  if (image == images.end()) return E_FAIL;
  firstLine = ZELEdge_var(*image);
  ZELSmModelJournalTools::ChangeItemCreation(journal.get());
  shapeJournal.InsertJournal(journal.release());
  return S_OK;
}
