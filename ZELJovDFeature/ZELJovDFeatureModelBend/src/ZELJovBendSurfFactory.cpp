/*
 * Builds the surface feature of a bend in three calls that share the member surface: instantiate,
 * initialise, connect. Between the first and the last the caller must attach the surface to its
 * bend, as CreateSurface does, because the connection looks for the bend in the father of the
 * surface.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfFactory.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "knowledge/ZELIPwuParm.h"

ZELJovBendSurfFactory::ZELJovBendSurfFactory(const char* type, const ZELISpecObject_var& ofBend, const ZELIContainer_var& features,
                                             unsigned char useDefaults) :
  startUp(type), part(ofBend), container(features), usesDefaults(useDefaults != 0) {}

HRESULT ZELJovBendSurfFactory::InstanciateSurface(ZELISpecObject_var& made)
{
  // Kept in the member as well as returned, since the later steps take no argument.
  made = surface = InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", startUp, {}, {}, container);
  return surface ? S_OK : E_FAIL;
}

HRESULT ZELJovBendSurfFactory::InitSurface()
{
  const ZELIJovBendSurf_var bendSurface = surface;
  if (!bendSurface) return E_FAIL;
  // Comes before the next line, which uses the activity parameter without testing it.
  SetActivityBidouille(surface);
  ZELIPwuParm_var(ZELISpecAttrAccess_var(surface)->GetActivityParameter())->SetAccess(0);              // the bend's own one counts
  return bendSurface->SetOpenAngle(90);
}

HRESULT ZELJovBendSurfFactory::ConnectToBend()
{
  const ZELIJovBendSurf_var bendSurface = surface;
  const ZELISpecObject_var bend = surface ? surface->GetFather() : nullptr;
  if (!bendSurface || !bend) return E_FAIL;
  // Runs the connections in this order and stops at the first failure. Those already made are not
  // undone here; CreateSurface removes the whole surface instead.
  for (const auto connect : {&ZELIJovBendSurf::ConnectSupportIN, &ZELIJovBendSurf::ConnectExtremities, &ZELIJovBendSurf::ConnectThickness,
                             &ZELIJovBendSurf::ConnectFirstSupport, &ZELIJovBendSurf::ConnectFirstOrientation,
                             &ZELIJovBendSurf::ConnectSecondSupport, &ZELIJovBendSurf::ConnectSecondOrientation,
                             &ZELIJovBendSurf::ConnectSupportTool})
    if (const HRESULT status = ((*bendSurface).*connect)(bend); FAILED(status)) return status;
  return S_OK;
}
