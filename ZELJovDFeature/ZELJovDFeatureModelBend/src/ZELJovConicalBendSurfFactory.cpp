/*
 * Gives a new cone its starting radii and angle, after the base class has prepared the surface.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovConicalBendSurfFactory.h"
#include "interfaces/ZELIJovConicalBendSurf.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"

HRESULT ZELJovConicalBendSurfFactory::InitSurface()
{
  if (const HRESULT status = ZELJovBendSurfFactory::InitSurface(); FAILED(status)) return status;
  // A length of 4, scaled for the container, applies unless the part's default replaces it. A
  // radius of 4 makes a cone from 2 to 4.
  double radius = ZELExtremeScaleServices::ScaleTheValue(4, container);
  if (usesDefaults) ZELSmSMParameters(surface->GetFather()).GetDefaultRadius(radius);
  const ZELIJovConicalBendSurf_var cone = surface;
  if (const HRESULT status = cone->SetFirstRadius(radius / 2); FAILED(status)) return status;
  if (const HRESULT status = cone->SetSecondRadius(radius); FAILED(status)) return status;
  return cone->SetAngle(90);
}
