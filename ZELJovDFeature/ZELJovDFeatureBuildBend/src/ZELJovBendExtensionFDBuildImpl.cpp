/*
 * Makes the folded sheet of a bend from its surface. BuildMasterResult runs ComputeFoldedPart and
 * turns an exception into a status, so thrown and returned failures take one path.
 * ComputeFoldedPart fills the result body, then the lists of inputs and the current spec, and
 * changes the extension only at the end.
 */
#include "ZELJovDFeatureBuildBend/src/ZELJovBendExtensionFDBuildImpl.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovBend.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELModelEvents.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"

ZEL_FORWARDING(ZELIBuild, ZELJovBendExtensionFDBuildImpl, "ZELJov_Bend_ExtFD")

HRESULT ZELJovBendExtensionFDBuildImpl::BuildMasterResult()
{
  const ZELIJovBend_var bend = _Feature;
  if (!bend) return S_OK;                                  // another feature's extension
  HRESULT status;
  try {
    bend->GetBooleanOperator();
    status = ComputeFoldedPart();
  }
  catch (const ZELError_var& error) {
    // A thrown error becomes an ordinary HRESULT here, so the test below needs to know nothing of
    // exceptions.
    status = ZELError::GetReturn(2, error);
  }
  if (SUCCEEDED(status)) return status;
  ZELISpecObject_var support1, support2;
  bend->GetRSurSupport1(support1);
  bend->GetRSurSupport2(support2);
  ZELJovFailBuild(_Feature, "ZELJovD_Bend_Error_ERR_0001", kBendErrors, {support1, support2});
}

HRESULT ZELJovBendExtensionFDBuildImpl::ComputeFoldedPart()
{
  const ZELIJovBend_var bend = _Feature;
  ZELISpecObject_var surface, result1, result2;
  if (const HRESULT status = bend->GetSurface(surface); FAILED(status)) return status;
  if (const HRESULT status = bend->ComputeVolumeFD(_Factory, ZELTopData(_Configuration, _Journal.get()), _ResultBody, result1, result2);
      FAILED(status))
    return status;
  _FirstInputs.Append(result1);
  // Both walls may already belong to one feature. Then result2 equals result1 and is listed once;
  // a null result2 is left out as well.
  if (result2 && result2 != result1) _FirstInputs.Append(result2);
  _SecondInputs.Append(surface);
  const ZELISHMBaseComponent_var component = _Feature;
  if (const HRESULT status = component->GetResultOUT(_CurrentSpec, ZELMfView::Folded); FAILED(status)) return status;

  // From now on the surface is the bend's own shape.
  const ZELISpecAttrAccess_var extension = _Extension;
  // This comes after each step that can return a failure, so a failed computation leaves the
  // attribute as it was. The event follows it, so that listeners find the new shape in place.
  extension->SetSpecObject(ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeOut(extension), surface);
  if (const ZELIModelEvents_var events = _Feature) events->Dispatch(ZELModify(_Feature, ZELBaseUnknown::ClassId(), 1));
  return S_OK;
}
