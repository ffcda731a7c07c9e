/*
 * Gives a new cylindrical bend surface its first radius, either by a formula on the default radius
 * or as a plain 4 millimetres.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovCylindricalBendSurfFactory.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"

HRESULT ZELJovCylindricalBendSurfFactory::InitSurface()
{
  if (const HRESULT status = ZELJovBendSurfFactory::InitSurface(); FAILED(status)) return status;
  const ZELIJovCylindricalBendSurf_var cylinder = surface;
  return usesDefaults ? cylinder->SetRadius() : cylinder->SetRadiusValue(4);
}
