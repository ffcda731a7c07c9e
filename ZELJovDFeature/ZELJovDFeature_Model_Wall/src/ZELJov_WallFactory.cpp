/*
 * Makes a wall in two steps: CreateWall instantiates the feature from its catalogue start-up, and
 * CreateWallSpecs gives it the part's thickness parameter, a material direction, a position from
 * the default settings and an offset parameter. Both need the container and the parameters given
 * to the constructor and fail without them.
 */
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallFactory.h"
#include "ZELJovDFeature_Model_Wall/src/WallOffset.h"
#include "interfaces/ZELIJov_Wall.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"

ZELJov_WallFactory::ZELJov_WallFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features) :
  parameters(partParameters), container(features) {}

HRESULT ZELJov_WallFactory::CreateWall(ZELISpecObject_var& wall)
{
  if (!container || !parameters) return E_FAIL;
  wall = InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_Wall", "`ZELJov_Wall_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                    "`ZELJov_Wall_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  return wall ? S_OK : E_FAIL;
}

HRESULT ZELJov_WallFactory::CreateWallSpecs(const ZELISpecObject_var& wall)
{
  const ZELIJov_Wall_var plate = wall;
  // The handle is null for a feature that is no wall, which is refused before anything is set.
  if (!container || !parameters || !plate) return E_FAIL;

  ZELSmSMParameters partParameters(parameters);
  partParameters.SetFeature(wall);
  ZELISpecObject_var thickness;
  if (const HRESULT status = partParameters.GetThicknessParm(thickness); FAILED(status)) return status;
  plate->SetThickness(thickness);                          // the part's own parameter: the wall follows it

  plate->SetMaterialDir(1);
  int position = 0;
  ZELSm_DefaultValues(wall).GetDefaultValue("Jov_Wall_SketchPosition", position);
  plate->SetPosition(position);

  if (const ZELIAlgorithmConfiguration_var algorithms = wall) algorithms->Init();
  // Made here so that GetOffsetParm finds the parameter and need not create it on first reading.
  return CreateWallOffset(wall) ? S_OK : E_FAIL;
}
