/*
 * Creates the extrusion feature from its catalogue start-up and fills it, in two calls on the same
 * object. `CreateExtrusion` keeps the new feature in `created`, on which `CreateExtrusionSpecs`
 * works, so it has to come first. Filling ties thickness, radius and bend values to the part's
 * parameters, then makes literals, types and bend extremities, and ends with the default values.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionFeatureFactory.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "sheet-metal/ParameterManagers.h"

using Keys = ZELKeySetZELJovCatalogueStartUps;

HRESULT ZELJovExtrusionFeatureFactory::CreateExtrusion(ZELISpecObject_var& extrusion)
{
  extrusion = nullptr;
  if (!container || !parameters) return E_FAIL;
  created = InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_Extrusion",
                                       "`ZELJov_Extrusion_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                       "`ZELJov_Extrusion_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  extrusion = created;
  return created ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionFeatureFactory::CreateExtrusionSpecs()
{
  LinkToSheetMetalParameters();
  if (const HRESULT status = CreateLitterals(ZELJovLongestLength, ZELPwuRange::None); FAILED(status)) return status;
  if (const HRESULT status = SetDefaultTypes(); FAILED(status)) return status;
  if (const ZELIJov_Extrude_var extrusion = created) extrusion->CreateBendExtremities();
  return InitFromDefaultValues();
}

// Where the part has a develop type, the extrusion gets bend values of its own that follow the part's.
HRESULT ZELJovExtrusionFeatureFactory::LinkToSheetMetalParameters()
{
  if (!created) return E_FAIL;
  const ZELSmSMParameters part = GetPartParameters();
  ZELISpecObject_var radius, kFactor, developType;
  // Radius and K factor are tied to the part only if the thickness could be; the bend table
  // attribute below does not depend on it.
  if (SUCCEEDED(LinkThicknessToSheetMetalParameters())) {
    part.GetDefaultRadiusParm(radius);
    ZELJovAttributes(created).Set(Keys::GetKeyZELJov_ExtrusionExtrude_Radius, radius);
    part.GetDevelopLengthTypeParm(developType);
    const ZELISmManageKFactor_var own = created;
    if (developType && own) {
      own->CreateKFactor(0.5, ZELISpecObject_var(), ZELISpecObject_var(), ZELISmRootManageKFactor::ByKFactor);
      own->SetStandardKFactor(1);
    }
    else if (!developType) {
      // Without a develop type the extrusion refers to the part's K factor parameter itself, so a
      // change in the part reaches it directly.
      part.GetKFactorParm(kFactor);
      ZELJovAttributes(created).Set(ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_NewRootSHM_KFacteur, kFactor);
    }
  }
  if (const ZELISmManageDesignTable_var table = created) table->CreateBendTableAttr();
  return S_OK;
}
