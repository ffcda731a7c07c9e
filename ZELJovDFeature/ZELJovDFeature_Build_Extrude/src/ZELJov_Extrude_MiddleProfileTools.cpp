/*
 * Shifts the drawn profile by half the sheet thickness and keeps the result in an object below the
 * extrude. ComputeMiddleThicknessProfile splits the pieces into runs, moves each run with
 * TopParallelize and writes the moved edges back into the pieces, so that a later sweep starts
 * from them. StoreMiddleThicknessProfile is a separate step because it changes the part, while the
 * computation works on the pieces and the journal behind the given data.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_MiddleProfileTools.h"
#include "foundation/src/ParallelWire.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

HRESULT ZELJov_Extrude_MiddleProfileTools::ComputeMiddleThicknessProfile(
  const ZELTopData& topData, const std::vector<std::unique_ptr<ZELJov_Extrude_Feature_Provider>>& pieces, ZELBody_var& moved) const
{
  double thickness;
  if (const HRESULT status = data.extrude->GetThickness(thickness); FAILED(status)) return status;

  ZELSHMBaseBody all;
  std::vector<ZELJovWorkingBody> runs;                     // of pieces that bends connect
  for (std::size_t first = 0, next; first < pieces.size(); first = next) {
    ZELListPtrZELCell edges;
    ZELRawCollint orientations;
    for (next = first; next < pieces.size(); ++next) {
      // A run ends between two walls that touch without a bend. Wall, bend, wall, wall gives a run
      // of three pieces and a run of one. The test on `next > first` lets each run take at least
      // one piece, so the outer loop moves on.
      const bool isCorner = next > first && pieces[next]->kind == ZELJov_Extrude_Feature_Provider::Wall
                            && pieces[next - 1]->kind == ZELJov_Extrude_Feature_Provider::Wall;
      if (isCorner) break;
      edges.Append(pieces[next]->element.edge.Get());
      orientations.Append(pieces[next]->element.orientation);
    }
    ZELBody_var run;
    // A thickness of 3 gives a shift of 1.5.
    if (const HRESULT status = TopParallelize(topData, edges, orientations, thickness / 2, run); FAILED(status)) return status;
    runs.emplace_back(run);
    all.Append(run);
    const ZELWire_var wire = run->GetDomain(1);
    // The moved edges are matched to the pieces by position alone. If the move dropped or split an
    // edge, later pieces would get the wrong one, so a different count is a failure.
    if (!wire || wire->GetNumberOfEdges() != edges.Size()) return E_FAIL;
    for (int position = 1; position <= edges.Size(); ++position) {
      ZELJov_Extrude_Element& element = pieces[first + position - 1]->element;
      // Edge and orientation are replaced together, as the moved wire may run along its edges
      // differently. Positions count from 1 and pieces from 0: in a run that starts at piece 3,
      // position 1 is piece 3.
      element.edge = wire->GetCell(position, element.orientation);
    }
  }
  moved = all.GetBody();
  return S_OK;
}

HRESULT ZELJov_Extrude_MiddleProfileTools::TopParallelize(const ZELTopData& topData, const ZELListPtrZELCell& edges,
                                                          const ZELRawCollint& orientations, double distance, ZELBody_var& moved) const
{
  ZELBody_var made;
  if (const HRESULT status = ZELSHMBaseBody::CreateBody(data.factory, edges, orientations, 0, made); FAILED(status)) return status;
  const ZELJovWorkingBody wire(made);
  constexpr int left = 1;
  // The axis system of the sketch gives the plane of the move, so the profile has to be a sketch.
  moved = ZELJovMoveInPlane(topData, wire, ZELPlane_var(ZELISketch_var(data.profile)->GetAxis()), left, distance).HandOut();
  return moved ? S_OK : E_FAIL;
}

HRESULT ZELJov_Extrude_MiddleProfileTools::StoreMiddleThicknessProfile(const ZELBody_var& profile,
                                                                       const ZELHVTJournalList& fromSketch) const
{
  static constexpr char name[] = "Extrude_MiddleThicknessProfile";
  const ZELISpecAttrAccess_var attributes = data.feature;
  ZELISpecAttrKey* key = attributes->GetAttrKey(name);
  ZELISpecObject_var storage = key ? attributes->GetSpecObject(key) : nullptr;
  // An extrude of another type than `Middle` comes here with a null profile. What an earlier build
  // stored is then deleted; if there is nothing, there is nothing to do.
  if (!profile) {
    const ZELIPrtContainer_var part = data.container;
    return storage ? ZELMfDeleteScope(part->GetGeometricContainer(), storage) : S_OK;
  }

  if (!storage) {
    ZELBaseUnknown_var unused;
    if (const HRESULT status = ZELISHM_Factory_var(data.container)->CreateTopoStorage(storage, unused); FAILED(status)) return status;
    ZELINewDescendants_var(data.feature)->Append(storage);
    attributes->AddAttribute(name, ZELAttrKind::Link, 0, ZELAttrInOut::Neutral);
    key = attributes->GetAttrKey(name);
    if (const HRESULT status = attributes->SetSpecObject(key, storage); FAILED(status)) return status;
  }
  // The report takes over the journal it is given, so it gets a copy and the caller's history
  // stays complete.
  auto journal = std::make_unique<ZELHVTJournalList>(data.configuration);
  fromSketch.Copy(journal.get());
  return ZELSmModelTools::CreateProcReport(storage, profile, data.configuration, std::move(journal), {}, {data.profile}, false);
}
