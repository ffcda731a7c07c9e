/*
 * Cuts the walls of a feature back where they overlap, run into each other or leave too little gap
 * at a corner. RunOperator resets the results and calls Relimit, which either follows chains of
 * faces pass by pass or sorts the domains by their origin; both ways lead to RelimitWallsPairwise.
 * There Describe makes an EdgeWall of each domain, and the walls are compared in pairs. A cut
 * changes the EdgeWall itself, so later pairs see what earlier ones left. The cuts are written to
 * workJournal, which joins the operator's journal only when the run succeeds.
 */
#include "ZELJovDNewWallOnEdge/corners/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "ZELJovDNewWallOnEdge/corners/DividingLine.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELHVTJournal.h"
#include "knowledge/ZELPwuParm.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

// Null for a missing body and for one that holds no edge or several.
ZELEdge_var SingleEdgeOf(ZELIn<ZELBody> body)
{
  ZELListPtrZELCell edges;
  if (body) body->GetAllCells(edges, 1);
  return ZELEdge_var(edges.Size() == 1 ? edges[1] : nullptr);
}

}

ZELJovNewWallOnEdgeRelimitOperator::ZELJovNewWallOnEdgeRelimitOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                       ZELBody_var bodyToRelimit) :
  RecordedOperator(factory, topData), bodyToRelimit(bodyToRelimit)
{
  SetOperatorId("ZELJovNewWallOnEdgeRelimitOperator");
}

ZELJovNewWallOnEdgeRelimitOperator::~ZELJovNewWallOnEdgeRelimitOperator() = default;

// The plain pointer leaves ownership to the caller.
ZELJovNewWallOnEdgeRelimitOperator* ZELJovCreateNewWallOnEdgeRelimitOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                             ZELBody_var bodyToRelimit)
{
  return new ZELJovNewWallOnEdgeRelimitOperator(factory, topData, bodyToRelimit);
}

int ZELJovNewWallOnEdgeRelimitOperator::RunOperator()
{
  // Nothing is reset before this test, so the results of an earlier run stay when an input is
  // missing.
  if (!bodyToRelimit || !GetFactory() || !wallShapeJournal) return 1;
  workJournal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  firstRelimitedBody = secondRelimitedBody = nullptr;
  for (ZELListPtrZELDomain* const domains : {&firstDomains, &secondDomains}) domains->RemoveAll();
  relimitCells.RemoveAll();
  warningMessages.RemoveAll();
  specialCaseList.RemoveAll();
  specialCaseFlag = 0;
  currentPass = 0;
  failureCause = None;

  const HRESULT status = Relimit();
  if (SUCCEEDED(status)) {
    workJournal->Tass();
    // release() ends the ownership here: after a successful run workJournal is empty.
    GetJournal()->InsertJournal(workJournal.release());
  }
  else if (failureCause == None) failureCause = Generic;
  // A failure that runStatus already holds stays; only a success is replaced.
  if (SUCCEEDED(runStatus)) runStatus = status;
  return FAILED(status) ? 1 : 0;
}

// A thrown ZELError becomes a failed status here, so RunOperator treats thrown and returned errors
// alike and sets the cause to Generic where none was stored.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::Relimit()
try {
  if (useRelimitingFaces) {
    if (const HRESULT status = ComputeFaceChains(); FAILED(status)) return status;
    if (const HRESULT status = RelimitFaceChains(firstRelimitedBody); FAILED(status)) return status;
  }
  else {
    if (const HRESULT status = SortDomainsByOrigin(); FAILED(status)) return status;
    if (const HRESULT status = RelimitWallsPairwise(firstDomains, firstRelimitedBody); FAILED(status)) return status;
    if (secondDomains.Size())
      if (const HRESULT status = RelimitEdgeWallsPairwise(secondDomains, secondRelimitedBody); FAILED(status)) return status;
  }
  const ZELBody_var result = GetFactory()->CreateBody();
  // The second body is null when there are no lengthenings or when face chains were used; it is
  // passed over then.
  for (const ZELBody_var& body : {firstRelimitedBody, secondRelimitedBody})
    for (int position = 1; body && position <= body->GetNumberOfDomains(); ++position) result->AddDomain(body->GetDomain(position));
  SetResult(result);
  return S_OK;
}
catch (const ZELError_var& error) {
  return ZELError::GetReturn(2, error);
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::SortDomainsByOrigin()
{
  for (int position = 1; position <= bodyToRelimit->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = bodyToRelimit->GetDomain(position);
    ZELListPtrZELCell parents;
    const ZELListPtrZELCell faces = CellsOf(domain, 2);
    if (faces.Size() == 0) continue;
    // The first parent of the first face decides for the whole domain: an edge puts it into the
    // second list, anything else into the first.
    ZELMfJournalToolsBox::FindParents(wallShapeJournal, faces[1], parents);
    if (parents.Size() == 0) return Fail(WallNotUnderstood);
    (ZELEdge_var(parents[1]) ? secondDomains : firstDomains).Append(domain.Get());
  }
  return firstDomains.Size() ? S_OK : E_FAIL;
}

// Each run begins at its relimiting face and goes on from face to face.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::ComputeFaceChains()
{
  faceChains.clear();
  // There has to be one relimiting face for each domain. Another count fails without a cause of
  // its own.
  if (relimitingFaces.Size() != bodyToRelimit->GetNumberOfDomains()) return E_FAIL;
  for (ZELFace* const start : relimitingFaces) {
    ZELListPtrZELDomain domains;
    ZELListPtrZELCell faces;
    ZELListPtrZELFace chain;
    bodyToRelimit->GetDomainsOf(start, domains);
    if (domains.Size()) domains[1]->GetAllCells(faces, 2);
    // A face that lies in no domain leaves `faces` empty, which GetFaceChain refuses.
    if (const HRESULT status = GetFaceChain(faces, start, chain); FAILED(status)) return Fail(WallNotUnderstood);
    faceChains.push_back(chain);
  }
  return S_OK;
}

// Steps from the start to the first neighbour not reached yet, until there is none. It never turns
// back, so the faces must form one row with the start at its end: from the middle of three faces
// it reaches only two, the count differs and it fails. `chain` is written only on success.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::GetFaceChain(const ZELListPtrZELCell& wallFaces, ZELIn<ZELFace> start,
                                                         ZELListPtrZELFace& chain) const
{
  if (!start || wallFaces.Size() == 0) return E_FAIL;
  ZELListPtrZELFace reached{start.Get()};
  for (bool goesOn = true; goesOn;) {
    ZELListPtrZELCell neighbours;
    reached[reached.Size()]->GetAdjacentCells(bodyToRelimit, neighbours);
    goesOn = false;
    for (ZELCell* const cell : neighbours) {
      const ZELFace_var neighbour(cell);
      if (!neighbour || reached.Locate(neighbour.Get())) continue;
      reached.Append(neighbour.Get());
      goesOn = true;
      break;
    }
  }
  if (reached.Size() != wallFaces.Size()) return E_FAIL;
  chain = reached;
  return S_OK;
}

// Pass n parts the nth faces of the chains from each other, and a chain that has no such face sits
// out. Chains of 3 and 1 faces take three passes: the first with two walls, the others with one.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitFaceChains(ZELBody_var& result)
{
  std::size_t passes = 0;
  for (const ZELListPtrZELFace& chain : faceChains) passes = std::max<std::size_t>(passes, chain.Size());
  ZELListPtrZELDomain relimited;
  for (currentPass = 1; currentPass <= static_cast<int>(passes); ++currentPass) {
    ZELListPtrZELFace faces;
    for (const ZELListPtrZELFace& chain : faceChains)
      if (chain.Size() >= currentPass) faces.Append(chain[currentPass]);
    firstDomains.RemoveAll();
    ZELBody_var parted;
    if (const HRESULT status = CreateDomainsFromFaces(faces, firstDomains); FAILED(status)) return status;
    if (const HRESULT status = RelimitWallsPairwise(firstDomains, parted); FAILED(status)) return status;
    // This has to come after the parting, which puts the cut domains in place of the ones in
    // firstDomains.
    relimited.Append(firstDomains);
    GetFactory()->Remove(parted);
  }
  result = CreateBody(relimited);
  return S_OK;
}

// One for each face, in its orientation: faces of neighbouring walls can have a common edge.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::CreateDomainsFromFaces(const ZELListPtrZELFace& faces, ZELListPtrZELDomain& domains)
{
  for (ZELFace* const face : faces) {
    short orientation = 1;
    bodyToRelimit->GetOrientation(face, orientation);
    ZELBody_var single;
    if (const HRESULT status = ZELSHMBaseBody::CreateBody(GetFactory(), {face}, {orientation}, 0, single); FAILED(status)) return status;
    domains.Append(single->GetDomain(1).Get());
    // The domain is used on after this method, so the body it comes from is held in workingBodies.
    workingBodies.emplace_back(single);
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitWallsPairwise(ZELListPtrZELDomain& walls, ZELBody_var& result)
{
  std::vector<EdgeWall> parted;
  if (const HRESULT status = Describe(walls, parted); FAILED(status)) return status;
  // Entry n stands for the corner between walls n and n + 1 of the list, counted from 1.
  ZELRawCollint innerCorners(std::max(0, walls.Size() - 1), 0);

  // Walls of neighbouring edges first: what reaches past their corner then meets no other wall.
  for (const bool beside : {true, false}) {
    for (std::size_t first = 0; first < parted.size(); ++first) {
      for (std::size_t second = first + 1; second < parted.size(); ++second) {
        if (parted[first].StandsBeside(parted[second]) != beside) continue;
        bool isInner = false;
        if (const HRESULT status = RelimitPair(parted[first], parted[second], isInner); FAILED(status)) return status;
        if (!isInner) continue;
        specialCaseFlag = 1;
        // `second` counts from 0, the list from 1: for the third wall `second` is 2, and entry 2
        // is its corner with the wall before. Pairs that do not follow each other only set the
        // flag.
        if (second == first + 1) innerCorners[static_cast<int>(second)] = 1;
      }
    }
  }
  // Later passes leave the list as the first one filled it. Without face chains currentPass is 0
  // and the list stays empty.
  if (currentPass == 1) specialCaseList = innerCorners;
  // Describe adds one wall for each domain in the same order, so the positions match. The caller's
  // list holds the cut domains from here on.
  for (std::size_t index = 0; index < parted.size(); ++index) walls[static_cast<int>(index) + 1] = parted[index].GetDomain();
  result = CreateBody(walls);
  return S_OK;
}

// Lengthenings are parted with a gap of 0: those that only touch stay whole, those that overlap
// are divided without any room between them. As relimitCells is emptied first, it keeps only the
// points where lengthenings touch, not those of the walls.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitEdgeWallsPairwise(ZELListPtrZELDomain& lengthenings, ZELBody_var& result)
{
  relimitCells.RemoveAll();
  const double wanted = std::exchange(gap, 0);
  const HRESULT status = RelimitWallsPairwise(lengthenings, result);
  gap = wanted;
  return status;
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::Describe(const ZELListPtrZELDomain& domains, std::vector<EdgeWall>& walls)
{
  for (ZELDomain* const domain : domains) {
    const ZELListPtrZELCell faces = CellsOf(domain, 2);
    // A wall is one face; a domain with several or none is refused in the same way as one without
    // a base edge.
    const ZELFace_var face(faces.Size() == 1 ? faces[1] : nullptr);
    const int edge = face ? FindBaseEdge(face) : 0;
    if (edge == 0) return Fail(WallNotUnderstood);

    short orientation = 1;
    ZELSurParam inside;
    ZELMathVector normal;
    // EdgeWall expects a normal that points into the sheet, so the face's own normal is turned by
    // its orientation in the domain.
    domain->GetOrientation(face, orientation);
    face->GetParam(inside);
    face->EvalNormal(inside, normal);
    const std::optional<EdgeWall> wall = EdgeWall::Of(domain, face, normal * orientation, SingleEdgeOf(neighbourBodies[edge]), edge);
    if (!wall) return Fail(WallNotUnderstood, edge);
    walls.push_back(*wall);
  }
  return S_OK;
}

// The edge itself, or the side face of the part on which it lies, made the wall. Two edges of one side face have a wall each: the wall's
// own is the nearer one.
int ZELJovNewWallOnEdgeRelimitOperator::FindBaseEdge(ZELIn<ZELFace> face) const
{
  ZELListPtrZELCell parents;
  ZELMfJournalToolsBox::FindParents(wallShapeJournal, face, parents);
  const ZELListPtrZELCell borders = CellsOf(face, 1);
  // A position in neighbourBodies, counted from 1; 0 says that no edge was found.
  int found = 0;
  double smallest = ZELMathInfinite;
  for (int position = 1; position <= neighbourBodies.Size(); ++position) {
    const ZELEdge_var edge = SingleEdgeOf(neighbourBodies[position]);
    // A body without a single edge is passed over but still counts, so the numbers stay those of
    // the feature's list.
    if (!edge) continue;
    ZELListPtrZELCell origins{edge.Get()};
    if (resultInBody) ZELSmTopoTools::GetBoundedFaces(resultInBody, edge, origins);
    if (std::ranges::none_of(origins, [&](ZELCell* origin) { return parents.Locate(origin) != 0; })) continue;
    for (ZELCell* const border : borders) {
      const double distance = PointOf(edge).DistanceTo(PointOf(border));
      // At equal distances the earlier edge stays.
      if (distance >= smallest) continue;
      smallest = distance;
      found = position;
    }
  }
  return found;
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitPair(EdgeWall& first, EdgeWall& second, bool& isInner)
{
  // A cheap test before the geometry: with thickness 2 and gap 1, walls that are not within 5 of
  // each other are left alone.
  if (!first.IsNear(second, 2 * thickness + gap)) return S_OK;
  const WallCorner::Wall walls[] = {{first.GetSkin(), first.GetFootBeside(second)}, {second.GetSkin(), second.GetFootBeside(first)}};
  if (const std::optional<WallCorner> corner = WallCorner::Between(walls[0], walls[1], thickness))
    return RelimitCorner(first, second, *corner, isInner);
  // Without a corner the planes are parallel, and only walls in the same plane can still overlap.
  if (std::abs(first.GetSkin().DistanceTo(second.GetFootMiddle())) > Resolution()) return S_OK;
  return RelimitFlatPair(first, second);
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitCorner(EdgeWall& first, EdgeWall& second, const WallCorner& corner, bool& isInner)
{
  // Taken without the gap, where the sheets would just touch, so that what follows measures the
  // walls as they are now.
  const WallSide touching[] = {corner.GetSide(0, 0), corner.GetSide(1, 0)};
  double low[2], high[2];
  first.GetHeights(touching[0], low[0], high[0]);
  second.GetHeights(touching[1], low[1], high[1]);
  const double from = std::max(low[0], low[1]), to = std::min(high[0], high[1]);
  // Walls with no common stretch along the corner line, such as one that begins above the other,
  // do not meet there.
  if (to - from <= Resolution()) return S_OK;

  const double beyond[] = {first.GetBeyond(touching[0], from, to), second.GetBeyond(touching[1], from, to)};
  const bool runInto = std::min(beyond[0], beyond[1]) > Resolution();
  // Walls that do not run into each other can still be too close: at right angles, two that end
  // 0.5 before the corner are 0.707 apart, and a gap of 1 needs a cut. With gap 0 only walls that
  // run into each other are cut.
  if (!runInto && corner.GetDistance(beyond[0], beyond[1]) >= gap - Resolution()) return S_OK;

  // At a common corner both edges end alike. Elsewhere one wall can meet the middle of the other.
  const double edgesBeyond[] = {first.GetEdgeBeyond(touching[0]), second.GetEdgeBeyond(touching[1])}, room = thickness + gap + Resolution();
  // With thickness 2 and gap 1, an edge that goes on by 10 where the other one stops is taken as
  // passing by, and only the other wall is cut. If it goes on by 3, both walls are cut as at a
  // common corner.
  if (!first.StandsBeside(second)) {
    if (edgesBeyond[0] > std::max(0., edgesBeyond[1]) + room) return EndAtWall(second, first);
    if (edgesBeyond[1] > std::max(0., edgesBeyond[0]) + room) return EndAtWall(first, second);
  }
  // Set only where both walls are cut: a wall that ends at another one does not count as an inner
  // corner.
  isInner = corner.IsInner();
  if (const HRESULT status = CutWall(first, corner.GetSide(0, gap), second); FAILED(status)) return status;
  return CutWall(second, corner.GetSide(1, gap), first);
}

// The other wall goes on to both sides: of the two corners the farther one counts.
HRESULT ZELJovNewWallOnEdgeRelimitOperator::EndAtWall(EdgeWall& ending, const EdgeWall& through)
{
  const ZELMathDirection along = through.GetFootDirection();
  std::optional<WallSide> side;
  // The foot only chooses the side of the corner, so a point far out on either side stands for one
  // half of the wall.
  for (const double way : {-1e6, 1e6}) {
    const WallCorner::Wall half{through.GetSkin(), through.GetFootMiddle() + along * way};
    const std::optional<WallCorner> corner = WallCorner::Between({ending.GetSkin(), ending.GetFootMiddle()}, half, thickness);
    if (!corner) return S_OK;
    WallSide end = corner->GetSide(0, 0);
    // The gap is measured at right angles to the other wall. Where the walls meet at 30 degrees
    // the product is 0.5, and a gap of 1 takes 2 along the ending wall.
    end.origin += end.inwards * (gap / std::abs(through.GetSkin().GetNormal() * end.inwards));           // all of it from this wall
    // Both sides point the same way, as they come from the same foot. The one farther in keeps the
    // wall clear of both halves; at right angles the two are the same.
    if (!side || side->GetDistance(end.origin) > 0) side = end;
  }
  return CutWall(ending, *side, through);
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::RelimitFlatPair(EdgeWall& first, EdgeWall& second)
{
  const ZELJovWorkingBody bodies[] = {ZELJovWorkingBody(CreateBody({first.GetDomain()})), ZELJovWorkingBody(CreateBody({second.GetDomain()}))};
  const std::unique_ptr<ZELTopOperator> intersect(ZELCreateTopIntersect(GetFactory(), ZELTopData(), bodies[0].Get(), bodies[1].Get()));
  intersect->Run();
  ZELJovWorkingBody common(intersect->GetResult());
  if (!common) return S_OK;
  ZELListPtrZELCell corners = CellsOf(common, 0);
  // Walls that touch in one point are not cut. The vertex is handed on in relimitCells, and its
  // body is kept because the vertex belongs to it.
  if (corners.Size() == 1) {
    relimitCells.Append(corners);
    workingBodies.push_back(std::move(common));
    return S_OK;
  }

  const ZELWire_var wire = common->GetDomain(1);
  // A closed wire runs around an area that both walls cover. Otherwise they only touch along a
  // line, which needs a cut only if a gap is wanted.
  const bool overlaps = wire && wire->IsClosed();
  if (!overlaps && gap == 0) return S_OK;
  std::vector<ZELMathPoint> places;
  for (ZELCell* const corner : corners) places.push_back(PointOf(corner));
  const std::optional<DividingLine> line = DividingLine::Between(first, second, places, overlaps);
  // Without a dividing line both walls stay as they are: the run goes on and succeeds, with a
  // warning that names the two edges.
  if (!line) {
    warningMessages.Append(ZELMsgCatalog::BuildMessage(
      kNewWallOnEdgeErrors, "Overlap_Warning_Message1", {std::to_string(first.GetEdgeNumber()), std::to_string(second.GetEdgeNumber())}));
    return S_OK;
  }
  const auto sideOf = [&](const EdgeWall& wall) {
    // Both walls are measured from the same line; each foot picks the side that stays, and each
    // wall gives half of the gap.
    return SideOfFlatWall(line->origin, line->along, wall.GetSkin().GetNormal(), wall.GetFootMiddle(), gap);
  };
  if (const HRESULT status = CutWall(first, sideOf(first), second); FAILED(status)) return status;
  return CutWall(second, sideOf(second), first);
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::CutWall(EdgeWall& wall, const WallSide& side, const EdgeWall& other)
{
  // The wall is changed in place. It fails when nothing of its foot would stay, and the error then
  // names this wall's edge first and the other one second.
  if (wall.Cut(side, GetFactory(), *workJournal, workingBodies)) return S_OK;
  return Fail(WallTooShort, wall.GetEdgeNumber(), other.GetEdgeNumber());
}

HRESULT ZELJovNewWallOnEdgeRelimitOperator::Fail(FailureCause cause, int edge, int otherEdge)
{
  // Stored before the error is made, so that RunOperator does not replace it with Generic.
  failureCause = cause;
  // A wall that becomes too short has two messages: one where a gap was asked for, one where there
  // is none, as with lengthenings.
  const char* const tooShort = gap > Resolution() ? "ZELJovNewWallOnEdgeError_ERR_0370" : "ZELJovNewWallOnEdgeError_NoPlaceBeside";
  const char* const key = cause == WallTooShort ? tooShort : "ZELJovNewWallOnEdgeError_ERR_0360";
  const std::vector<ZELUnicodeString> details{"", std::to_string(edge), std::to_string(otherEdge), ZELPwuNumberText(gap)};
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInternalError>(key, kNewWallOnEdgeErrors, details));
}

ZELBody_var ZELJovNewWallOnEdgeRelimitOperator::CreateBody(const ZELListPtrZELDomain& domains) const
{
  const ZELBody_var body = GetFactory()->CreateBody();
  for (ZELDomain* const domain : domains) body->AddDomain(domain);
  return body;
}

// The part and the edges are optional, so those that are null are not declared as inputs.
void ZELJovNewWallOnEdgeRelimitOperator::RequireDefinitionOfInputAndOutputObjects()
{
  if (bodyToRelimit) AddInputBody(bodyToRelimit, 33);
  if (resultInBody) AddInputObject(resultInBody);
  for (ZELBody* const edge : neighbourBodies)
    if (edge) AddInputObject(edge);
  ZELSHMVirtualTopOperator::RequireDefinitionOfInputAndOutputObjects();
}

// The order of the calls is the order of the values in the record: one that was written in this
// order has to be read in the same order.
template <class Record> void ZELJovNewWallOnEdgeRelimitOperator::Exchange(Record& record)
{
  record(thickness);
  record(gap);
  record(bodyToRelimit);
  record(resultInBody);
  record(neighbourBodies);
  record(wallShapeJournal, ownWallShapeJournal);
}

void ZELJovNewWallOnEdgeRelimitOperator::Dump(ZELHVTOutput& output)
{
  ZELTopOperator::Dump(output);
  output << "\n\nSHM Thickness: " << thickness << "\n\tThe Gap value specified: " << gap << '\n';
  DumpTag(output, "Body To Relimit : ", bodyToRelimit);
  DumpTag(output, "Result In Body : ", resultInBody);
  output << "Wall Shape Journal : \n------------------------------------------ \n";
  if (wallShapeJournal) wallShapeJournal->Dump(output);
}

// The operator starts without a body to relimit, and RunOperator returns 1 until it has one.
extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovNewWallOnEdgeRelimitOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovNewWallOnEdgeRelimitOperator(factory, topData, nullptr);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovNewWallOnEdgeRelimitOperator(ZELHVTStream& stream, void*, short version)
{
  // LoadRecord gets a way to make an empty operator, since the factory and the settings it needs
  // are known only there.
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovNewWallOnEdgeRelimitOperator(factory, topData, nullptr);
  });
}
