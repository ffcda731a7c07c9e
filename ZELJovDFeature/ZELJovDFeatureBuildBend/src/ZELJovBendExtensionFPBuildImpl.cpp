/*
 * Makes the flat sheet of a bend in two steps that share the private members. Unfold has the
 * surface unrolled and keeps the bodies, the cutting edges and the journal of moves; Join makes
 * one volume of them and needs Unfold to have succeeded first. Both pass their status through
 * Explain, and Clean drops whatever the steps have left.
 */
#include "ZELJovDFeatureBuildBend/src/ZELJovBendExtensionFPBuildImpl.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"

ZEL_FORWARDING(ZELIBuild, ZELJovBendExtensionFPBuildImpl, "ZELJov_Bend_ExtFP")

HRESULT ZELJovBendExtensionFPBuildImpl::BuildSlaveShape()
{
  return Explain(Unfold());
}

HRESULT ZELJovBendExtensionFPBuildImpl::Unfold()
{
  const ZELISHMBaseComponent_var component = _Feature;
  const ZELIJovBendSurf_var surface = ZELJovBendSurfaceOf(_Feature);
  if (!component || !surface) return E_FAIL;
  // The unfolding is written to a journal of its own, apart from _Journal. It has to outlive this
  // method, because Join continues the same journal when it computes the volume.
  moves = std::make_unique<ZELHVTJournalList>(_Configuration);
  ZELBody_var flatWalls, ofWalls, others;
  if (const HRESULT status = surface->Unfold(_Factory, ZELTopData(_Configuration, _Journal.get()), ZELTopData(_Configuration, moves.get()),
                                             flatWalls, ofWalls, _ShapeBody, others, cuttingEdges);
      FAILED(status))
    return status;
  walls = flatWalls;
  skin = ofWalls;
  notModified = others;

  // The names come from the folded shape: so they are the same in both views.
  ZELISpecObject_var folded;
  if (const HRESULT status = component->GetShape(folded, ZELMfView::Folded); FAILED(status)) return status;
  _FirstInputs.Append(folded);
  return component->GetShape(_CurrentSpec, ZELMfView::Flat);
}

HRESULT ZELJovBendExtensionFPBuildImpl::BuildSlaveResult()
{
  return Explain(Join());
}

HRESULT ZELJovBendExtensionFPBuildImpl::Join()
{
  const ZELIJovBend_var bend = _Feature;
  if (const HRESULT status = bend->ComputeVolumeFP(_Factory, ZELTopData(_Configuration, moves.get()), walls, skin, _ShapeBody, notModified,
                                                   cuttingEdges, _ResultBody);
      FAILED(status))
    return status;
  ZELISpecObject_var result1, result2;
  if (const HRESULT status = ZELIJovBendSurf_var(ZELJovBendSurfaceOf(bend))->GetSupportResultsFP(result1, result2); FAILED(status)) return status;
  _FirstInputs.Append(result1);
  if (result2 && result2 != result1) _FirstInputs.Append(result2);
  // The journal of moves takes the place of _Journal only after the volume and both support
  // results were obtained. From here on moves is null, so Join cannot run again without a new
  // Unfold.
  _Journal = std::move(moves);
  return ZELISHMBaseComponent_var(_Feature)->GetResultOUT(_CurrentSpec, ZELMfView::Flat);
}

// A success, or a failure for which an error is already recorded, passes unchanged, so a more
// exact reason is not overwritten. Otherwise the message names the second support, or the first if
// the second cannot be had.
HRESULT ZELJovBendExtensionFPBuildImpl::Explain(HRESULT status)
{
  if (SUCCEEDED(status) || ZELError::ZELGetLastError(status)) return status;
  ZELISpecObject_var support;
  if (const ZELIJovBend_var bend = _Feature; bend && FAILED(bend->GetFSurSupport2(support))) bend->GetFSurSupport1(support);
  return ZELJovFail(_Feature, "ZELJovD_Bend_Error_ERR_0002", kBendErrors, {ZELSpecNameOf(support)});
}

void ZELJovBendExtensionFPBuildImpl::Clean()
{
  moves.reset();
  for (ZELJovWorkingBody* const made : {&walls, &skin, &notModified}) *made = ZELBody_var();
  // The list holds bare pointers and this class owns the edges, so they are deleted before the
  // list is emptied. RemoveAll leaves no dangling pointers for a later Unfold or Clean.
  for (const ZELSmCuttingEdge* const edge : cuttingEdges) delete edge;
  cuttingEdges.RemoveAll();
  ZELSHMBaseBuild::Clean();
}
