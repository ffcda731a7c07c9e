/*
 * Updates the generated features one after another and holds back a thrown error until the loop
 * has ended.
 */
#include "sheet-metal-geometry/GenerativeBuild.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"

HRESULT ZELSHM_NewGenerative_BuildImpl::Build()
{
  const ZELISHM_NewGenerative_var generator(this);
  ZELListValZELISpecObject_var features;
  // Without the list nothing is updated, and the failure comes back as a status instead of being
  // thrown.
  if (const HRESULT status = generator->GetAllGeneratedFeatures(features); FAILED(status)) return status;

  ZELError_var firstError;
  for (const ZELISpecObject_var& feature : features) {
    try {
      generator->UpdateInsertedFeature(feature);
    }
    catch (const ZELError_var& error) {
      if (!firstError) firstError = error;
    }
  }
  if (firstError) ZELError::Throw(firstError);
  return S_OK;
}
