/*
 * Makes a rolled wall in two stages that share the member created: CreateRolledWall instantiates
 * the feature, and CreateRolledWallSpecs then fills it. The second must therefore be called on the
 * same factory, after the first has succeeded.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_RolledWallFactory.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "sheet-metal/ParameterManagers.h"

HRESULT ZELJov_RolledWallFactory::CreateRolledWall(ZELISpecObject_var& rolledWall)
{
  rolledWall = nullptr;
  if (!parameters || !container) return E_FAIL;
  created = InstanciateSHMGenerativeStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_RolledWall",
                                                 "`ZELJov_RolledWall_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                                 "`ZELJov_RolledWall_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  if (!created) return E_FAIL;
  if (const ZELISmManageDesignTable_var table = created) table->CreateBendTableAttr();
  rolledWall = created;
  return S_OK;
}

HRESULT ZELJov_RolledWallFactory::CreateRolledWallSpecs()
{
  // A failing step ends the chain, but the wall is not removed as a failed extrude is; that is
  // left to the caller.
  HRESULT status = LinkThicknessToSheetMetalParameters();
  if (SUCCEEDED(status)) status = CreateLitterals();
  if (SUCCEEDED(status)) status = SetDefaultTypes();
  if (SUCCEEDED(status)) status = InitKFactor();
  return SUCCEEDED(status) ? InitFromDefaultValues() : status;
}

HRESULT ZELJov_RolledWallFactory::InitKFactor()
{
  const ZELISmManageKFactor_var kFactor = created;
  const ZELIJov_RolledWall_var wall = created;
  if (!kFactor || !wall) return E_FAIL;
  // The factor is created with a value of 0.5 before it is switched to the standard one, and only
  // the status of that last call is returned.
  wall->SetUnfoldReference(ZELIJov_RolledWall::Start);
  kFactor->CreateKFactor(0.5, ZELISpecObject_var(), {}, ZELISmRootManageKFactor::ByKFactor);
  return kFactor->SetStandardKFactor(1);
}
