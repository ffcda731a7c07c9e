/*
 * Turns the surfaces of the walls into sheet and leaves the part with the walls in result, and
 * what became of the cells in journal. Build chooses between two ways: walls with a bend, or
 * tangent to their support, are joined by an operator that also cuts the part; others are
 * thickened and appended as they are. Joining depends on FindCuts, which fills cuts; the skins and
 * the splitting edges given to the operator both come from there.
 */
#include "ZELJovDNewWallOnEdge/builds/WallSheet.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetBuild.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal-geometry/StackedSheets.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

HRESULT WallSheet::Build()
{
  // A ZELError thrown below leaves here as a status, so a caller has to test only the HRESULT for
  // it.
  try {
    return feature->IsWithBend() || feature->IsTangentToSupport() ? JoinToPart() : ThickenAlone();
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

// Without a bend the walls stand beside the part. Their outer skins are of the same kind as those of the part.
HRESULT WallSheet::ThickenAlone()
{
  ZELListPtrZELCell supports;
  if (const HRESULT status = tools->GetShellSupportOnResultIn(supports, 0); FAILED(status)) return status;
  ZELBody_var made;
  if (const HRESULT status = ZELThickenSheet(built.shape.Get(), 0, thickness, ZELTopData(configuration, journal.get()), made, true); FAILED(status))
    return status;
  const ZELJovWorkingBody thick(made);
  // Walls that run into each other give a warning and no failure. The flat pattern is not searched
  // for this.
  if (const auto place = isFlat ? std::nullopt : FindOwnCollision(thick->GetShape(), resolution))
    WarnOfCollisions(specification, {{*place, {}, ZELSmTrimByThick::Collision::RunsIntoItself}}, *journal);
  const ZELListPtrZELCell faces = CellsOf(thick, 2);
  // The first support decides for all faces of the walls.
  if (SheetSkins::GetKind(supports[1]) == ZELSmSecondSkin)
    for (ZELCell* const face : faces) SheetSkins::Exchange(face);
  if (isFlat) ZELMapContainer::Follow(journal.get());
  ZELSHMBaseBody whole(part);
  whole.Append(thick.Get());
  result = whole.GetBody();
  return S_OK;
}

// Which skin an edge cuts is seen on the folded part: in the flat pattern other sheets may lie in the same place.
HRESULT WallSheet::FindCuts()
{
  // Folded, the shape and the part at hand will do. For the flat pattern their folded counterparts
  // are fetched, and the cuts found there are carried over below.
  ZELBody_var folded = built.shape, foldedPart = part;
  ZELISpecObject_var foldedInput = input;
  if (isFlat) {
    const ZELISHMBaseComponent_var component = specification;
    ZELISpecObject_var holder;
    component->GetShape(holder, ZELMfView::Folded);
    component->GetResultIN(foldedInput, ZELMfView::Folded);
    ZELSmModelTools::GetBodyFromSpec(holder, folded);
    ZELSmModelTools::GetBodyFromSpec(foldedInput, foldedPart);
  }
  std::vector<std::pair<ZELDomain*, ZELShell_var>> skins;
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(folded)) {
    ZELListPtrZELCell under, images{edge};
    ZELSHMEdge(edge).GetFaces(foldedPart, ZELSmFirstSkin | ZELSmSecondSkin, under);
    if (under.Size() == 0) return Fail("ZELJovNewWallOnEdgeError_NotJoined");
    if (isFlat) {
      // The folded faces move out and under is empty again, so that it ends up with faces of the
      // flat part only.
      const ZELListPtrZELCell faces = std::exchange(under, {});
      for (ZELCell* const face : faces) ZELMfBRepServices::GetCellsOfSameLabel(face, foldedInput, input, under);
      images.RemoveAll();
      // One folded edge can have several images in the flat shape; each becomes a cut of its own,
      // with the same side and skin.
      ZELMfJournalToolsBox::FindNewCells(built.shapeJournal.get(), {edge}, 1, images);
      if (under.Size() == 0 || images.Size() == 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0101");
    }
    const ZELDomain_var sheet = ZELSHMBaseBody(part).GetDomain(under[1]);
    // One skin is kept for a sheet of the part. The first edge found on a sheet decides which skin
    // that is, and later edges on it share the same shell.
    auto skin = std::ranges::find(skins, sheet.Get(), &decltype(skins)::value_type::first);
    if (skin == skins.end()) skin = skins.insert(skin, {sheet.Get(), SheetSkins::GetSkin(sheet, SheetSkins::GetKind(under[1]))});
    for (ZELCell* const image : images) cuts.push_back({image, side, skin->second});
  }
  return cuts.empty() ? E_FAIL : S_OK;
}

// Other walls can stand on the same side of the part, beside this one. Where that side is lengthened, they stand at its new end.
void WallSheet::NameNewEnds()
{
  for (const EdgeStrip& strip : built.strips) {
    if (!strip.extension) continue;
    // A strip 30 long with a setback of 4 ends at 26: a border counts only if all its corners lie
    // 26 from the first end, measured along the strip's direction and within the resolution.
    const double length = strip.length - tools->GetData(strip.number)->GetSetback(), width = strip.ends[0].DistanceTo(strip.ends[1]);
    const auto isAtNewEnd = [&](ZELCell* corner) { return std::abs((PointOf(corner) - strip.ends[0]) * strip.direction - length) < resolution; };
    ZELListPtrZELCell skins, borders;
    ZELMfJournalToolsBox::FindNewCells(built.shapeJournal.get(), FacesOf(strip.extension), 2, skins);
    for (ZELCell* const skin : skins) skin->GetAllCells(borders, 1);
    for (ZELCell* const border : borders) {
      ZELListPtrZELCell corners, made;
      border->GetAllCells(corners, 0);
      const double along = (PointOf(border) - strip.ends[0]) * strip.GetAlong();         // another strip around the corner is the same face
      if (along < 0 || along > width || !std::ranges::all_of(corners, isAtNewEnd)) continue;
      ZELMfJournalToolsBox::FindChildren(journal.get(), border, made);
      // Only side faces made from that border are recorded as coming from the side of the strip;
      // its skins keep the history they have.
      for (ZELCell* const face : made)
        if (face->GetDimension() == 2 && SheetSkins::GetKind(face) == ZELSmSideFace) journal->ReportCreation({strip.side.Get()}, {face});
    }
  }
}

HRESULT WallSheet::JoinToPart()
{
  // This has to come first: the loops below read the cuts that it collects.
  if (const HRESULT status = FindCuts(); FAILED(status)) return status;
  const ZELJovWorkingBody skins(factory->CreateBody());
  for (const Cut& cut : cuts) skins->AddDomain(cut.skin);

  const ZELTopData topData(configuration, journal.get());
  const std::unique_ptr<ZELSmTrimByThick> trim(ZELSmCreateTrimByThick(part, topData, built.shape.Get(), 1, skins.Get(), {}, {}, thickness, 0));
  if (!trim) return E_FAIL;
  for (const Cut& cut : cuts) trim->SetSideForSplittingEdge(cut.edge, cut.skin, static_cast<short>(cut.side));
  trim->SetReportTransformation(isFlat);
  if (built.isLengthened) trim->SetSimplifyAroundBorderLyingOn(kMergesFaces);
  const bool done = trim->Run() != 0;
  // result is set before the test, so it counts only when S_OK comes back.
  result = trim->GetResult();
  if (!done || !result) return Fail("ZELJovNewWallOnEdgeError_NotJoined");
  if (!isFlat) NameNewEnds();
  // What the cuts take from an earlier wall is no part of the overlap: so its area is not told.
  if (isFlat) WarnOfFlatPattern(specification, trim->GetFindings(), *journal, "ZELJovD_Wall_Warning_Overlap");
  else {
    WarnOfCollisions(specification, trim->GetFindings().collisions, *journal);
    // Holes closed while the shape was built and holes closed by the operator are added up, so
    // that 1 and 2 still give a single warning.
    if (built.closedHoles + trim->GetFindings().closedHoles > 0)
      Warn(ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "ClosedHole_Warning_Message"));
  }

  if (built.isLengthened && !isFlat) {
    auto* const attribute = new ZELSHMSimplifyAttribute;   // the body takes it over; the flat build reads it
    attribute->SetSimplifyMode(kMergesFaces);
    built.shape->PutAttribute(attribute);
  }
  return S_OK;
}
