// What a bend makes of the part: one sheet of the bend and its walls, folded and flat.
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendFDOperator.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendFPOperator.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendImpl.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BooleanTool.h"

namespace {

// The part must be null on entry, as both callers make it: a body left in it would pass for a
// result after a failed run. A run that gives neither a part nor an error ends in E_FAIL.
HRESULT Run(ZELJovBendVolumeOperator& join, ZELBody_var& part)
{
  if (join.Run()) part = join.GetResult();
  if (part) return S_OK;
  return join.GetError() ? ZELError::GetReturn(2, join.GetError()) : E_FAIL;
}

}

// Whether the bend goes from the one skin of its first wall to the other skin of its second one.
bool ZELJovBendImpl::AreOnOtherSkins()
{
  // The comparison with the second side serves as the index: 0 for the first wall, 1 for the
  // second. If a support is missing or its faces cannot be found, the answer is false, as for a
  // bend that stays on one skin.
  std::array<int, 2> sides{};
  for (const Side* const side : {&first, &second}) {
    ZELISpecObject_var support;
    int orientation;
    GetSupport(*side, support);
    GetOrientation(*side, orientation);
    if (!support || FAILED(GetBendFaces(support, orientation, sides[side == &second]))) return false;
  }
  return sides[0] != sides[1];
}

// Joins the given skin, thickened, with its supports. The skin is a parameter because the two
// callers bring different ones: the surface's own body, or one made for another opening. The tool
// is checked before any geometry is made, and result1 and result2 come from the surface along with
// the faces to join.
HRESULT ZELJovBendImpl::ComputeVolumeFD(const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELBody_var& skin,
                                        ZELBody_var& part, ZELISpecObject_var& result1, ZELISpecObject_var& result2, bool warns)
{
  part = nullptr;
  result1 = result2 = nullptr;
  const ZELISmPrtBooleanOperator_var tool(this);
  const ZELIJovBendSurf_var surface = GetBendSurface();
  if (const HRESULT status = tool && surface ? tool->CheckTool() : E_FAIL; FAILED(status)) return status;

  ZELBody_var supports;
  ZELListPtrZELFace inverseFaces;
  double thickness;
  if (const HRESULT status = surface->GetFacesOfSupports(AreOnOtherSkins(), result1, result2, supports, inverseFaces); FAILED(status))
    return status;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  ZELJovBendFDOperator join(factory, topData, supports, skin, thickness, inverseFaces);
  const HRESULT status = Run(join, part);
  // Warnings need a part that was built, a caller that wants them and a journal, since the walls
  // are named by tracing faces back through it.
  if (FAILED(status) || !warns || !topData.GetJournal()) return status;
  const ZELSmTrimByThick::Findings& findings = join.GetFindings();
  WarnOfClosedHoles(ZELISpecObject_var(this), findings.closedHoles);
  WarnOfCollisions(ZELISpecObject_var(this), findings.collisions, *topData.GetJournal());
  WarnOfLosses(ZELISpecObject_var(this), skin, thickness, findings.lostCorners);
  return status;
}

// The usual way in: it takes the skin as the surface has it and asks for warnings.
HRESULT ZELJovBendImpl::ComputeVolumeFD(const ZELGeoFactory_var& factory, const ZELTopData& topData, ZELBody_var& part,
                                        ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  part = nullptr;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  ZELBody_var skin;
  if (const HRESULT status = surface ? surface->GetBody(skin) : E_FAIL; FAILED(status)) return status;
  return ComputeVolumeFD(factory, topData, skin, part, result1, result2, true);
}

// Up to mode 2 the result is the skin alone. From mode 3 on, the whole part is built from that
// skin and the faces that the bend created are taken out of it as a body.
HRESULT ZELJovBendImpl::ComputeVolumeFDWithJournal(const ZELGeoFactory_var& factory, const ZELTopData& topData, const int& mode,
                                                   ZELBody_var& bend)
{
  bend = nullptr;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  ZELBody_var made;
  if (const HRESULT status = surface ? surface->GetOpenAngleFromGeometry(factory, topData, 0, made) : E_FAIL; FAILED(status)) return status;
  ZELJovWorkingBody skin(made);
  if (mode <= 2) {
    bend = skin.HandOut();
    return S_OK;
  }

  // A journal of its own, so that the creations found below are those of this join and nothing
  // from the caller's journal is among them.
  ZELHVTJournalList journal(topData.GetSoftwareConfiguration());
  ZELISpecObject_var result1, result2;
  ZELBody_var joined;
  // Warnings are turned off here; the journal alone would otherwise be enough to bring them about.
  if (const HRESULT status = ComputeVolumeFD(factory, {topData.GetSoftwareConfiguration(), &journal}, skin, joined, result1, result2, false);
      FAILED(status))
    return status;
  const ZELJovWorkingBody part(joined);
  journal.Tass();
  ZELListPtrZELHVTJournalItem creations;
  journal.SearchReportsAbout(ZELHVTJournalItem::Creation, creations);
  ZELListPtrZELCell faces;
  for (const ZELHVTJournalItem* const creation : creations)
    for (ZELGeometry* const cell : creation->GetLastObjs())
      if (const ZELFace_var face(cell); face && part->IsCellIn(face)) faces.Append(face.Get());
  return ZELSHMBaseBody(part.Get()).CreateBody(faces, bend);
}

// The flat counterpart: walls, skin, strip, notModified and cuttingEdges have the same names and
// order as the results of ZELJovBendSurfImpl::Unfold. The folded bend and its folded supports are
// fetched from the surface and given to the operator along with them.
HRESULT ZELJovBendImpl::ComputeVolumeFP(const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELBody_var& walls,
                                        const ZELBody_var& skin, const ZELBody_var& strip, const ZELBody_var& notModified,
                                        const ZELListPtrZELSmCuttingEdge& cuttingEdges, ZELBody_var& part)
{
  part = nullptr;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  double thickness;
  ZELBody_var foldedBend, foldedPart;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  if (const HRESULT status = surface ? surface->GetBody(foldedBend) : E_FAIL; FAILED(status)) return status;
  if (const HRESULT status = surface->GetSupportShapesFD(factory, foldedPart); FAILED(status)) return status;
  ZELJovBendFPOperator join(factory, topData, walls, strip, thickness, foldedBend, foldedPart, skin, cuttingEdges, notModified);
  const HRESULT status = Run(join, part);
  // Here the warnings depend only on success and a journal; there is no switch as in the folded
  // case.
  if (SUCCEEDED(status) && topData.GetJournal()) WarnOfFlatPattern(ZELISpecObject_var(this), join.GetFindings(), *topData.GetJournal());
  return status;
}
