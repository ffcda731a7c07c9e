/*
 * Builds the folded walls in stages. Each picked edge becomes a strip; the walls are then drawn,
 * or swept along a profile, cut to their neighbours and joined with their bends. The strips are
 * the shared state: each stage replaces the bodies in them with those it has made, so the order of
 * the stages is fixed. Operators that cut, join or lay the walls write to a journal of their own,
 * which goes into the shape journal after the run. A build of the outline alone stops after
 * drawing.
 */
#include "ZELJovDNewWallOnEdge/builds/FoldedWalls.h"
#include "ZELJovDNewWallOnEdge/builds/EdgeBends.h"
#include "ZELJovDNewWallOnEdge/corners/BendCorners.h"
#include "ZELJovDNewWallOnEdge/corners/SeparatedWalls.h"
#include "ZELJovDNewWallOnEdge/corners/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "foundation/src/SheetEdge.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/TopBoolean.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/LayOn.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

// A line that cuts the part goes on to do so when an operation has made it anew.
static void KeepSide(ZELCell* line, int side, ZELHVTJournalList& journal)
{
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindNewCells(&journal, {line}, 1, images);
  // A line that is its own image still has its side. The others are new cells and would no longer
  // be known as lines that cut the part.
  for (ZELCell* const image : images)
    if (image != line) ZELJov_KeepSideUtilities(ZELGeometry_var(image)).CreateIntegerAttribute(side);
}

HRESULT FoldedWalls::Build(bool onlyOutline)
{
  if (const HRESULT status = FindStrips(); FAILED(status)) return status;
  short lengthens = 0;
  feature->IsSupportExtrapolationRequired(lengthens);
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type;
  tools->GetNewWallOnEdgeType(type);
  isLengthened = lengthens != 0 && type != ZELIJovNewWallOnEdge::Profile;      // that stands on the edge, whatever its clearance is
  // A sketch gives one wall however many edges are picked. The first strip has number 1, so the
  // numbering still holds.
  if (type == ZELIJovNewWallOnEdge::SketchBased) strips.resize(1);
  const HRESULT status = type == ZELIJovNewWallOnEdge::Profile ? DrawSweptWalls(onlyOutline) : DrawWalls(onlyOutline);
  if (FAILED(status) || onlyOutline) return status;
  // This check needs the walls as they are after cutting, so it cannot come earlier.
  for (const EdgeStrip& strip : strips)
    if (const HRESULT covered = CheckTouchingSheet(strip); FAILED(covered)) return covered;
  return isExploding ? SeparateWalls(*this, strips) : JoinWalls();
}

HRESULT FoldedWalls::FindStrips()
{
  const ZELListValZELISpecObject_var edges = tools->GetEdges();
  for (const ZELISpecObject_var& edge : edges) {
    EdgeStrip& strip = strips.emplace_back();
    // Numbers count from 1 in the order of the picked edges, and the same number fetches the
    // values of that edge.
    strip.number = static_cast<int>(strips.size());
    strip.reference = edge;
    ZELSmModelTools::GetBodyFromSpec(edge, strip.edge);
    const ZELJovNewWallOnEdgeDataMembers* const values = tools->GetData(strip.number);
    if (!values) return E_FAIL;
    // The strip's radius includes the sheet: a bend radius of 3 and a thickness of 2 give 5.
    strip.radius = values->bendRadius + thickness;
    strip.isRisen = values->position == ZELIJovNewWallOnEdge::PickedSide;
    // On failure the side tells the cause: when it is set, another sheet touches the skin there,
    // otherwise no support was found.
    if (FAILED(tools->GetSupportOfEdge(edge, strip.support, strip.side)))      // a sheet that lies against the skin may part it
      return strip.side ? Fail("ZELJovNewWallOnEdgeError_TouchingSheet", {double(strip.number)}) : Fail("ZELJovNewWallOnEdgeError_ERR_0170");
    strip.ends = {values->start, values->end};
    if (const HRESULT status = tools->GetExtrapolationData(strip.isLengthened, strip.length, strip.basis, strip.direction, strip.isOpposite,
                                                           strip.number);
        FAILED(status))
      return status;
    // Without a bend the part is not lengthened, whatever the data say.
    strip.isLengthened = strip.isLengthened && values->withBend;
    // The setback is added after the length has been read, or the reading would overwrite it.
    strip.length += values->GetSetback();
  }
  // Each strip is compared with all others here, so every one of them must have been read before.
  FindReaches();
  return S_OK;
}

// Around a corner of the part that is lengthened on both sides, the walls go on to the corner of the larger part.
void FoldedWalls::FindReaches()
{
  for (EdgeStrip& strip : strips) {
    for (const EdgeStrip& other : strips) {
      if (&strip == &other || !strip.isLengthened || !other.isLengthened) continue;
      for (const int side : {0, 1}) {
        const ZELMathPoint& corner = strip.ends[side];
        // The strips meet where this end lies on either end of the other one, whichever way the
        // two edges run.
        if (corner.DistanceTo(other.ends[0]) > resolution && corner.DistanceTo(other.ends[1]) > resolution) continue;
        const double slope = strip.GetOutwards(side) * other.direction;
        if (slope < 1e-5) continue;                        // a corner that goes inwards, or none
        // Where the far borders of both strips cross, measured along this edge from the corner.
        // With unit directions at a right angle the slope is 1 and the product 0, so lengths 5 and
        // 8 give this strip a reach of 8. At 60 degrees between the directions and lengths of 10
        // it is (10 - 5) / 0.866, about 5.77.
        strip.reach[side] = (other.length - strip.direction * other.direction * strip.length) / slope;
      }
    }
  }
}

HRESULT FoldedWalls::DrawWalls(bool onlyOutline)
{
  // WallInputs is a private base. The conversion is allowed in this class but not inside
  // make_unique, so it is done beforehand.
  const WallInputs& inputs = *this;
  drawn = std::make_unique<DrawnWalls>(inputs, *shapeJournal, outline);
  // For the outline the loop ends after the first strip, and nothing is cut.
  for (EdgeStrip& strip : strips)
    if (const HRESULT status = drawn->Draw(strip, isLengthened, onlyOutline); FAILED(status) || onlyOutline) return status;
  return RelimitWalls();
}

// Neighbouring walls are cut to stand the gap apart. What lengthens the part below them is mitred.
HRESULT FoldedWalls::RelimitWalls()
{
  ZELSHMBaseBody all;
  for (const EdgeStrip& strip : strips) {
    all.Append(strip.wall.Get());
    all.Append(strip.extension.Get());
  }
  // A single wall has no neighbour and keeps this body. With several walls, Relimit puts its own
  // result here.
  walls = all.GetBody();
  if (strips.size() < 2) return S_OK;
  ZELBody_var ofWalls, ofExtensions;
  if (const HRESULT status = Relimit(walls, {}, ofWalls, ofExtensions); FAILED(status)) return status;
  const ZELJovWorkingBody ownedWalls(ofWalls), ownedExtensions(ofExtensions);
  int extension = 0;
  for (EdgeStrip& strip : strips) {
    // Walls are found by the number of their strip. Extensions are counted apart, because not
    // every strip has one: if only strips 1 and 3 do, that of strip 3 is the second body.
    strip.wall = BodyOf(ofWalls, strip.number);
    if (strip.extension) strip.extension = BodyOf(ofExtensions, ++extension);
  }
  return S_OK;
}

HRESULT FoldedWalls::DrawSweptWalls(bool onlyOutline)
{
  const WallInputs& inputs = *this;
  swept = std::make_unique<SweptWalls>(inputs, strips, *shapeJournal);
  // The outline and the sweep both build on this placing.
  if (const HRESULT status = swept->Place(); FAILED(status)) return status;
  if (onlyOutline) return swept->DrawOutline(outline);
  if (const HRESULT status = swept->Sweep(); FAILED(status)) return status;
  return RelimitSweptWalls();
}

HRESULT FoldedWalls::RelimitSweptWalls()
{
  // Walls that are already mitred fit each other and are not cut again. They are only searched for
  // overlaps.
  const bool isParted = strips.size() > 1 && !swept->IsMitred();
  if (isParted) {
    const ZELJovWorkingBody all(factory->CreateBody());
    ZELListPtrZELFace starts;
    for (const EdgeStrip& strip : strips) {
      // Lists count from 1, so this is the first face of the wall's first part, from which the
      // cutting starts.
      const ZELListPtrZELCell first = CellsOf(strip.parts.front(), 2);
      all->AddDomain(strip.drawn->GetDomain(1));
      starts.Append(ZELFace_var(first[1]).Get());
    }
    ZELBody_var parted, none;
    if (const HRESULT status = Relimit(all, starts, parted, none); FAILED(status)) return status;
    const ZELJovWorkingBody owned(parted);
    int domain = 0;
    // The cut bodies come part by part, and within a part strip by strip. With two strips of three
    // parts, bodies 1 and 2 are the first parts and 3 and 4 the second. All strips must therefore
    // have as many parts as the first.
    for (std::size_t part = 0; part < strips.front().parts.size(); ++part)
      for (EdgeStrip& strip : strips) strip.parts[part] = BodyOf(parted, ++domain);
  }
  else
    for (const ZELUnicodeString& warning : swept->FindOverlaps()) Warn(warning);

  const bool isWhole = !isParted && !feature->IsWithBend();                    // one skin, as it was drawn
  ZELSHMBaseBody all;
  for (EdgeStrip& strip : strips) {
    // The first part becomes the wall and then leaves the list, so that only those beyond it
    // remain there.
    strip.wall = std::move(isWhole ? strip.drawn : strip.parts.front());
    if (isWhole) strip.parts.clear();
    else strip.parts.erase(strip.parts.begin());
    all.Append(strip.wall.Get());
  }
  walls = all.GetBody();
  return S_OK;
}

// With the first faces of walls of several faces, these are parted one after the other.
HRESULT FoldedWalls::Relimit(const ZELBody_var& all, const ZELListPtrZELFace& starts, ZELBody_var& ofWalls, ZELBody_var& ofExtensions)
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
  // An empty list switches this off, as for walls that were drawn one by one.
  relimit->SetRelimitingFaces(starts, starts.Size() != 0);
  // The operator's own status goes first, then its error, and the general message only when it
  // gives neither.
  if (relimit->Run() != 0 || !relimit->GetResult()) {
    if (FAILED(relimit->GetRunStatus())) return relimit->GetRunStatus();
    return relimit->GetError() ? ZELError::GetReturn(2, relimit->GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
  }
  walls = relimit->GetResult();
  relimit->GetRelimitedBodies(ofWalls, ofExtensions);
  unsigned char isInner = 0;
  relimit->GetSpecialCaseFlag(isInner);
  // JoinWalls reads this later to decide whether the ends of the bends need a check.
  hasInnerCorner = isInner != 0;
  ZELListValZELUnicodeString warnings;
  relimit->GetWarningMessages(warnings);
  // The journal changes hands here. On the early returns above it is still owned by the pointer
  // and goes with it.
  shapeJournal->InsertJournal(journal.release());
  for (const ZELUnicodeString& warning : warnings) Warn(warning);
  return S_OK;
}

// A bend takes the place of the sheet's end, also on the skin against which the other sheet lies. With long ends it may go on beside the wall.
HRESULT FoldedWalls::CheckTouchingSheet(const EdgeStrip& strip) const
{
  // Without a bend nothing takes the place of the sheet's end, and without a side no other sheet
  // touches.
  if (!feature->IsWithBend() || !strip.side) return S_OK;
  BendEnds ends;
  if (const HRESULT status = ends.Read(feature, strip); FAILED(status)) return status;
  const SheetEdge::Covered covered =
    SheetEdge::IsCoveredBehind(part, strip.side, strip.ends[0], strip.ends[1], strip.wall.Get(), {ends.MayBeLonger(0), ends.MayBeLonger(1)});
  if (covered == SheetEdge::Covered::Wholly) return Fail("ZELJovNewWallOnEdgeError_TouchingSheet", {double(strip.number)});
  if (covered == SheetEdge::Covered::Not) return S_OK;
  // What is left is a bend that is covered in part. The wall is built all the same, with a
  // warning.
  Warn(ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "Touching_Warning_Message", {std::to_string(strip.number)}));
  return S_OK;
}

// In a corner that goes inwards, an end as far as the longer wall would lie in the other wall's bend.
HRESULT FoldedWalls::CheckBendEnds() const
{
  BendEnds ends;
  if (const HRESULT status = ends.Read(feature, strips.front()); FAILED(status)) return status;
  return ends.MayBeLonger() ? Fail("ZELJovNewWallOnEdgeError_ERR_0390") : S_OK;
}

HRESULT FoldedWalls::JoinWalls()
{
  const bool isLengthenedAnywhere = std::ranges::any_of(strips, [](const EdgeStrip& strip) { return static_cast<bool>(strip.extension); });
  // Only drawn walls that were cut in an inner corner are checked, and only if no strip lengthens
  // the part.
  if (feature->IsWithBend() && hasInnerCorner && !isLengthenedAnywhere && !swept)
    if (const HRESULT status = CheckBendEnds(); FAILED(status)) return status;
  // The corners are found for all strips before the first bend is made.
  if (feature->IsWithBend())
    if (const HRESULT status = FindBendCorners(*this, strips); FAILED(status)) return status;
  EdgeBends bends(*this, *this, swept.get(), keepsClear);
  std::vector<ZELJovWorkingBody> pieces;
  for (EdgeStrip& strip : strips) {
    // The reference holds only until the next piece is added, so it is not used beyond this pass.
    // Without a bend the piece stays the plain wall.
    ZELJovWorkingBody& piece = pieces.emplace_back(BodyOf(strip.wall, 1));
    if (!feature->IsWithBend()) continue;
    if (const HRESULT status = bends.Add(strip, piece); FAILED(status)) return status;
    if (const HRESULT status = swept ? swept->AddCorners(strip, piece) : S_OK; FAILED(status)) return status;
  }
  if (const HRESULT status = JoinPieces(pieces); FAILED(status)) return status;
  // This works on the joined shape, so it comes last. Other walls do not need it.
  return isLengthenedAnywhere || feature->IsTangentToSupport() ? LayOnPart() : S_OK;
}

// The strips that lengthen the part around a corner become one face, and so do walls in its plane that touch beside it.
HRESULT FoldedWalls::JoinPieces(const std::vector<ZELJovWorkingBody>& pieces)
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
  // One face has nothing to merge with, so the pieces are just gathered in one body.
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
  // KeepSide above still reads this step's own journal, so it is handed over only afterwards.
  shapeJournal->InsertJournal(journal.release());
  return shape ? S_OK : E_FAIL;
}

// Finds where the strips, or walls in the part's plane, begin on the part.
HRESULT FoldedWalls::LayOnPart()
{
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  // The lines are read before the shape is replaced, since their images are looked up from the old
  // ones.
  const auto reliefs = ZELJov_KeepSideUtilities::GetSplittingElements(shape.Get());
  ZELListPtrZELCell supports;
  for (const EdgeStrip& strip : strips) supports.Append(strip.support.Get());
  // Two edges of the same face would name it twice.
  supports.RemoveDuplicates();
  const std::unique_ptr<ZELSmMerge> lay(ZELSmCreateMerge(factory, ZELTopData(configuration, journal.get()), shape.Get(), part, {}));
  lay->SetCoveredFaces(supports);
  lay->Run();
  ZELListPtrZELCell edges;
  ZELRawCollint sides;
  lay->GetLyingOnEdges(edges, sides, true);
  // Walls that lie nowhere on the part cannot be joined with it, so this is an error even if there
  // is a result.
  if (!lay->GetResult() || edges.Size() == 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0320");
  shape = lay->GetResult();
  // Edges and sides run side by side and count from 1. Side 0 means that the edge gets no mark.
  for (int position = 1; position <= edges.Size(); ++position)
    if (sides[position] != 0) ZELJov_KeepSideUtilities(ZELGeometry_var(edges[position])).CreateIntegerAttribute(sides[position]);
  for (const auto& [line, side] : reliefs) KeepSide(line, side, *journal);
  shapeJournal->InsertJournal(journal.release());
  return S_OK;
}
