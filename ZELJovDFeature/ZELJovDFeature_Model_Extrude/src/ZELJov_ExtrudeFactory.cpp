/*
 * Creates an extrude from the catalogue and fills it step by step; the caller gets either a
 * complete feature or null.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeFactory.h"
#include "document/ZELLifeCycleObject.h"

HRESULT ZELJov_ExtrudeFactory::CreateExtrude(ZELISpecObject_var& extrude)
{
  extrude = nullptr;
  if (!parameters || !container) return E_FAIL;
  created = InstanciateSHMGenerativeStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_Extrude",
                                                 "`ZELJov_Extrude_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                                 "`ZELJov_Extrude_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  if (!created) return E_FAIL;
  HRESULT status = LinkThicknessToSheetMetalParameters();
  if (SUCCEEDED(status)) status = CreateLitterals();
  if (SUCCEEDED(status)) status = SetDefaultTypes();
  if (SUCCEEDED(status)) status = InitFromDefaultValues();
  // The first failing step skips the rest. The member is emptied before the feature is removed, so
  // that the factory does not go on pointing to it.
  if (SUCCEEDED(status)) extrude = created;
  else LifeCycleObject_var(std::exchange(created, nullptr))->remove(0);
  return status;
}
