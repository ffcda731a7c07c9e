// The folded shape of a wall on edges: the skins of its walls, each with its bend.
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/corners/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/TopBoolean.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/LayOn.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

namespace {

constexpr int kBend = 3;                                   // numbers the faces of bends among those that come from two walls

// A line that cuts the part goes on to do so when an operation has made it anew.
void KeepSide(ZELCell* line, int side, ZELHVTJournalList& journal)
{
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindNewCells(&journal, {line}, 1, images);
  for (ZELCell* const image : images)
    if (image != line) ZELJov_KeepSideUtilities(ZELGeometry_var(image)).CreateIntegerAttribute(side);
}

// The lines at which a bend cuts its supports tell which side of them stays.
void KeepSides(const ZELSmCylindricalFilletOperator& bend)
{
  ZELListPtrZELGeometry edges;
  ZELRawCollint sides;
  bend.GetSplittingElements(edges, sides);
  for (int position = 1; position <= edges.Size(); ++position)
    ZELJov_KeepSideUtilities(ZELGeometry_var(edges[position])).CreateIntegerAttribute(sides[position]);
}

void NumberBends(ZELHVTJournalList& journal)
{
  const auto areFaces = [](const ZELListPtrZELGeometry& objects) {
    return std::ranges::all_of(objects, [](ZELGeometry* object) { return static_cast<bool>(ZELFace_var(object)); });
  };
  journal.Tass();
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item))
    if (item->GetFirstObjs().Size() == 2 && item->GetLastObjs().Size() == 1 && areFaces(item->GetFirstObjs()) && areFaces(item->GetLastObjs()))
      item->SetAssociatedInfo(new ZELHVTJournalInfo(kBend));
}

}

ZELBody_var ZELJovNewWallOnEdge::BodyOf(const ZELBody_var& whole, int domain)
{
  const ZELBody_var body = whole->GetFactory()->CreateBody();
  body->AddDomain(whole->GetDomain(domain));
  return body;
}

HRESULT ZELJovNewWallOnEdge::BuildFoldedShape(bool onlyOutline)
{
  if (const HRESULT status = FindStrips(); FAILED(status)) return status;
  short lengthens = 0;
  feature->IsSupportExtrapolationRequired(lengthens);
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type;
  tools->GetNewWallOnEdgeType(type);
  isLengthened = lengthens != 0 && type != ZELIJovNewWallOnEdge::Profile;      // that stands on the edge, whatever its clearance is
  if (type == ZELIJovNewWallOnEdge::Profile) {
    if (const HRESULT status = DrawSweptWalls(onlyOutline); FAILED(status) || onlyOutline) return status;
  }
  else {
    if (type == ZELIJovNewWallOnEdge::SketchBased) strips.resize(1);
    for (EdgeStrip& strip : strips) {
      if (const HRESULT status = DrawWall(strip, onlyOutline); FAILED(status)) return status;
      if (onlyOutline) return S_OK;
    }
    if (const HRESULT status = RelimitWalls(); FAILED(status)) return status;
  }
  return isExploding ? SeparateWalls() : JoinWalls();
}

HRESULT ZELJovNewWallOnEdge::FindStrips()
{
  ZELListValZELISpecObject_var edges;
  ZELISpecObject_var single;
  if (isMultiEdge) feature->GetEdgeList(edges);
  else if (SUCCEEDED(feature->GetEdge(single))) edges.Append(single);
  for (const ZELISpecObject_var& edge : edges) {
    EdgeStrip& strip = strips.emplace_back();
    strip.number = static_cast<int>(strips.size());
    strip.reference = edge;
    ZELSmModelTools::GetBodyFromSpec(edge, strip.edge);
    if (const ZELJovNewWallOnEdgeDataMembers* const values = tools->GetData(strip.number)) {
      strip.radius = values->bendRadius + thickness;
      strip.isRisen = values->position == ZELIJovNewWallOnEdge::PickedSide;
    }
    if (FAILED(tools->GetSupportOfEdge(edge, strip.support, strip.side))) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
    const ZELJovNewWallOnEdgeDataMembers* const values = tools->GetData(strip.number);
    if (!values) return E_FAIL;
    strip.ends = {values->start, values->end};
    if (const HRESULT status = CheckTouchingSheet(strip); FAILED(status)) return status;
    if (const HRESULT status = tools->GetExtrapolationData(strip.isLengthened, strip.length, strip.basis, strip.direction, strip.isOpposite,
                                                           strip.number);
        FAILED(status))
      return status;
    strip.isLengthened = strip.isLengthened && values->withBend;
    strip.length += values->GetSetback();
  }
  FindReaches();
  return S_OK;
}

// Around a corner of the part that is lengthened on both sides, the walls go on to the corner of the larger part.
void ZELJovNewWallOnEdge::FindReaches()
{
  for (EdgeStrip& strip : strips) {
    for (const EdgeStrip& other : strips) {
      if (&strip == &other || !strip.isLengthened || !other.isLengthened) continue;
      for (const int side : {0, 1}) {
        const ZELMathPoint& corner = strip.ends[side];
        if (corner.DistanceTo(other.ends[0]) > resolution && corner.DistanceTo(other.ends[1]) > resolution) continue;
        const double slope = strip.GetOutwards(side) * other.direction;
        if (slope < 1e-5) continue;                        // a corner that goes inwards, or none
        strip.reach[side] = (other.length - strip.direction * other.direction * strip.length) / slope;
      }
    }
  }
}

// Neighbouring walls are cut to stand the gap apart. What lengthens the part below them is mitred.
HRESULT ZELJovNewWallOnEdge::RelimitWalls()
{
  ZELSHMBaseBody all;
  for (const EdgeStrip& strip : strips) {
    all.Append(strip.wall.Get());
    all.Append(strip.extension.Get());
  }
  walls = all.GetBody();
  if (strips.size() < 2) return S_OK;
  ZELBody_var ofWalls, ofExtensions;
  if (const HRESULT status = Relimit(walls, {}, ofWalls, ofExtensions); FAILED(status)) return status;
  const ZELJovWorkingBody ownedWalls(ofWalls), ownedExtensions(ofExtensions);
  int extension = 0;
  for (EdgeStrip& strip : strips) {
    strip.wall = BodyOf(ofWalls, strip.number);
    if (strip.extension) strip.extension = BodyOf(ofExtensions, ++extension);
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdge::DrawSweptWalls(bool onlyOutline)
{
  const WallInputs& inputs = *this;
  swept = std::make_unique<SweptWalls>(inputs, strips, *shapeJournal);
  if (const HRESULT status = swept->Place(); FAILED(status)) return status;
  if (onlyOutline) return swept->DrawOutline(outline);
  if (const HRESULT status = swept->Sweep(); FAILED(status)) return status;
  return RelimitSweptWalls();
}

HRESULT ZELJovNewWallOnEdge::RelimitSweptWalls()
{
  const bool isParted = strips.size() > 1 && !swept->IsMitred();
  if (isParted) {
    const ZELJovWorkingBody all(factory->CreateBody());
    ZELListPtrZELFace starts;
    for (const EdgeStrip& strip : strips) {
      const ZELListPtrZELCell first = CellsOf(strip.parts.front(), 2);
      all->AddDomain(strip.drawn->GetDomain(1));
      starts.Append(ZELFace_var(first[1]).Get());
    }
    ZELBody_var parted, none;
    if (const HRESULT status = Relimit(all, starts, parted, none); FAILED(status)) return status;
    const ZELJovWorkingBody owned(parted);
    int domain = 0;
    for (std::size_t part = 0; part < strips.front().parts.size(); ++part)
      for (EdgeStrip& strip : strips) strip.parts[part] = BodyOf(parted, ++domain);
  }
  else ReportOverlaps(swept->FindOverlaps());

  const bool isWhole = !isParted && !feature->IsWithBend();                    // one skin, as it was drawn
  ZELSHMBaseBody all;
  for (EdgeStrip& strip : strips) {
    strip.wall = std::move(isWhole ? strip.drawn : strip.parts.front());
    if (isWhole) strip.parts.clear();
    else strip.parts.erase(strip.parts.begin());
    all.Append(strip.wall.Get());
  }
  walls = all.GetBody();
  return S_OK;
}

HRESULT ZELJovNewWallOnEdge::ReportOverlaps(const ZELListValZELUnicodeString& warnings)
{
  if (isPreview || isExploding || !failureReports) return S_OK;
  for (const ZELUnicodeString& warning : warnings) failureReports->AddReport(specification, warning);
  return S_OK;
}

// With the first faces of walls of several faces, these are parted one after the other.
HRESULT ZELJovNewWallOnEdge::Relimit(const ZELBody_var& all, const ZELListPtrZELFace& starts, ZELBody_var& ofWalls, ZELBody_var& ofExtensions)
{
  double gap = 0;
  ZELListPtrZELBody edges;
  feature->GetGapValue(gap);
  for (int number = 1; number <= static_cast<int>(strips.size()); ++number)    // as the designer counts them
    edges.Append(std::ranges::find(strips, number, &EdgeStrip::number)->edge.Get());
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const std::unique_ptr<ZELJovNewWallOnEdgeRelimitOperator> relimit(
    ZELJovCreateNewWallOnEdgeRelimitOperator(factory, ZELTopData(configuration, journal.get()), all));
  relimit->SetWallShapeJournal(shapeJournal.get());
  relimit->SetResultInBody(part);
  relimit->SetThicknessAndGap(thickness, gap);
  relimit->SetNeighbourBodies(edges);
  relimit->SetRelimitingFaces(starts, starts.Size() != 0);
  if (relimit->Run() != 0 || !relimit->GetResult()) {
    if (FAILED(relimit->GetRunStatus())) return relimit->GetRunStatus();
    return relimit->GetError() ? ZELError::GetReturn(2, relimit->GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
  }
  walls = relimit->GetResult();
  relimit->GetRelimitedBodies(ofWalls, ofExtensions);
  unsigned char isInner = 0;
  relimit->GetSpecialCaseFlag(isInner);
  hasInnerCorner = isInner != 0;
  ZELListValZELUnicodeString warnings;
  relimit->GetWarningMessages(warnings);
  shapeJournal->InsertJournal(journal.release());
  return ReportOverlaps(warnings);
}

// In a corner that goes inwards, an end as far as the longer wall would lie in the other wall's bend.
HRESULT ZELJovNewWallOnEdge::CheckBendEnds() const
{
  BendEnds ends;
  if (const HRESULT status = ends.Read(feature, strips.front()); FAILED(status)) return status;
  return ends.MayBeLonger() ? Fail("ZELJovNewWallOnEdgeError_ERR_0390") : S_OK;
}

HRESULT ZELJovNewWallOnEdge::JoinWalls()
{
  const bool isLengthenedAnywhere = std::ranges::any_of(strips, [](const EdgeStrip& strip) { return static_cast<bool>(strip.extension); });
  if (feature->IsWithBend() && hasInnerCorner && !isLengthenedAnywhere && !swept)
    if (const HRESULT status = CheckBendEnds(); FAILED(status)) return status;
  if (feature->IsWithBend())
    if (const HRESULT status = FindCorners(); FAILED(status)) return status;
  std::vector<ZELJovWorkingBody> pieces;
  for (EdgeStrip& strip : strips) {
    ZELJovWorkingBody& piece = pieces.emplace_back(BodyOf(strip.wall, 1));
    if (!feature->IsWithBend()) continue;
    if (const HRESULT status = AddBend(strip, piece); FAILED(status)) return status;
    if (const HRESULT status = swept ? swept->AddCorners(strip, piece) : S_OK; FAILED(status)) return status;
  }
  if (const HRESULT status = JoinPieces(pieces); FAILED(status)) return status;
  return isLengthenedAnywhere || feature->IsTangentToSupport() ? LayOnPart() : S_OK;
}

// The strips that lengthen the part around a corner become one face, and so do walls in its plane that touch beside it.
HRESULT ZELJovNewWallOnEdge::JoinPieces(const std::vector<ZELJovWorkingBody>& pieces)
{
  ZELListPtrZELBody bodies;
  ZELListPtrZELCell inPlane;
  ZELSHMBaseBody all;
  for (const ZELJovWorkingBody& piece : pieces) {
    bodies.Append(piece.Get().Get());
    all.Append(piece.Get());
    if (feature->IsTangentToSupport()) piece->GetAllCells(inPlane, 2);
  }
  for (const EdgeStrip& strip : strips) inPlane.Append(strip.extensionFaces);
  if (inPlane.Size() < 2) {
    shape = all.GetBody();
    return S_OK;
  }
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const std::unique_ptr<ZELHybAssemble> join(ZELCreateTopAssemble(factory, ZELTopData(configuration, journal.get()), bodies));
  join->SetCellsToMerge(inPlane);
  join->Run();
  shape = join->GetResult();
  for (const ZELJovWorkingBody& piece : pieces)
    for (const auto& [line, side] : ZELJov_KeepSideUtilities::GetSplittingElements(piece.Get())) KeepSide(line, side, *journal);
  shapeJournal->InsertJournal(journal.release());
  return shape ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdge::AddBend(EdgeStrip& strip, ZELJovWorkingBody& piece)
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  if (!strip.extension && !ZELSmFilletOperator::IsValidSupportCell(strip.support.Get()))
    return swept ? Fail("ZELJovNewWallOnEdgeError_ProfileOnCurve")
                 : Fail("ZELJovNewWallOnEdgeError_CurvedSupport", {values.GetSetback() - values.GetCorner()});
  BendEnds ends;
  if (const HRESULT status = ends.Read(feature, strip); FAILED(status)) return status;
  const ZELJovWorkingBody support(CreateSupportOfBend(strip, ends));

  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const ZELTopData topData(configuration, journal.get());
  const bool isSupportFirst = strip.isRisen;
  const ZELDynSegmentationMode mode = strip.extension ? ZELDynCutsSupport : ZELDynKeepsSupport;
  const ZELBody_var &first = isSupportFirst ? support : strip.wall, &second = isSupportFirst ? strip.wall : support;
  ZELSmCylindricalFilletOperator bend(factory, topData, first, second,
                                      isSupportFirst ? mode : ZELDynCutsSupport, isSupportFirst ? ZELDynCutsSupport : mode, strip.radius);
  const ZELMathVector axis = values.outwards ^ values.upwards;
  const int firstEnd = strip.GetEndTowards(axis);
  bend.SetExtremities(ends.Arrange(strip, axis));
  BendSurroundings surroundings{.thickness = thickness,
                                .part = part,
                                .crossings = {strip.crossings[firstEnd], strip.crossings[1 - firstEnd]},
                                .newWall = isSupportFirst ? 2 : 1,
                                .keepsClear = keepsClear};
  if (strip.extension) surroundings.inPart = {strip.support.Get()};
  bend.SetSurroundings(surroundings);
  if (!bend.Run() || !bend.GetFilletBody()) return FailOnBend(bend, strip);
  piece = bend.GetFilletBody();
  closedHoles += bend.GetClosedHoles();
  if (isPreview) bend.GetMinSupportIntersection(supportIntersection[0], supportIntersection[1]);

  KeepSides(bend);
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindNewCells(journal.get(), FacesOf(strip.extension), 2, images);
  for (ZELCell* const face : images)
    if (piece->IsCellIn(face)) strip.extensionFaces.Append(face);
  NumberBends(*journal);
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}

// The strip that lengthens the part, and the part itself where there is none or a relief is deeper. A longer bend must not cut off a sheet that
// goes on from the part beside the wall.
ZELBody_var ZELJovNewWallOnEdge::CreateSupportOfBend(const EdgeStrip& strip, const BendEnds& ends) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  ZELBody_var skin;
  if (!strip.extension || ends.GetReliefDepth() > strip.length - values.GetSetback() - resolution) {
    ZELListPtrZELCell faces{strip.support.Get()}, neighbours;
    const ZELSHMBaseSurface surface(strip.support->GetSurface());
    if (ends.MayBeLonger()) strip.support->GetAdjacentCells(part, neighbours);
    for (ZELCell* const face : neighbours) {
      const bool isBeside = (PointOf(face) - values.start) * values.outwards > resolution;
      if (isBeside && surface.IsSame(ZELSHMBaseSurface(ZELFace_var(face)->GetSurface()))) faces.Append(face);
    }
    ZELSHMBaseBody(part).CreateBody(faces, skin);
  }
  const ZELJovWorkingBody owned(skin);
  ZELSHMBaseBody skins(strip.extension.Get());
  skins.Append(skin);
  return skins.GetBody();
}

HRESULT ZELJovNewWallOnEdge::FailOnBend(const ZELSmCylindricalFilletOperator& bend, const EdgeStrip& strip) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  const bool missesWall = bend.GetError() && bend.GetError()->GetKey() == "BendMissesWall";
  if (missesWall && swept)
    if (const HRESULT status = swept->CheckSheetAtBend(strip); FAILED(status)) return status;
  using Wall = ZELIJovNewWallOnEdge;
  if (missesWall && values.type == Wall::SketchBased) {
    const double toOuterSkin = thickness / std::sin(values.angle * ZELDegreeToRadian);       // in the sketch, below the edge
    if (values.position == Wall::PickedSide && values.materialSide == Wall::InsidePlane && values.GetSetback() < toOuterSkin)
      return Fail("ZELJovNewWallOnEdgeError_SketchAboveBend", {toOuterSkin});
    ZELISpecObject_var sketch;
    feature->GetWallProfile(sketch);
    const auto isAboveEdge = [&](ZELCell* corner) { return (PointOf(corner) - values.start) * values.upwards * values.position > resolution; };
    if (std::ranges::all_of(CellsOf(ZELSmModelTools::GetBodyFromSpec(sketch), 0), isAboveEdge)) return Fail("ZELJovNewWallOnEdgeError_ERR_0150");
  }
  return bend.GetError() ? ZELError::GetReturn(2, bend.GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
}

// Finds where the strips, or walls in the part's plane, begin on the part.
HRESULT ZELJovNewWallOnEdge::LayOnPart()
{
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const auto reliefs = ZELJov_KeepSideUtilities::GetSplittingElements(shape.Get());
  ZELListPtrZELCell supports;
  for (const EdgeStrip& strip : strips) supports.Append(strip.support.Get());
  supports.RemoveDuplicates();
  const std::unique_ptr<ZELSmMerge> lay(ZELSmCreateMerge(factory, ZELTopData(configuration, journal.get()), shape.Get(), part, {}));
  lay->SetCoveredFaces(supports);
  lay->Run();
  ZELListPtrZELCell edges;
  ZELRawCollint sides;
  lay->GetLyingOnEdges(edges, sides, true);
  if (!lay->GetResult() || edges.Size() == 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0320");
  shape = lay->GetResult();
  for (int position = 1; position <= edges.Size(); ++position)
    if (sides[position] != 0) ZELJov_KeepSideUtilities(ZELGeometry_var(edges[position])).CreateIntegerAttribute(sides[position]);
  for (const auto& [line, side] : reliefs) KeepSide(line, side, *journal);
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}
