/*
 * Keeps the standard for circular cutouts in an attribute of the hole set and answers E_FAIL for
 * any other kind of hole, in reading as in writing.
 */
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/ParameterSetFactories.h"
#include "parameters/src/SetParameters.h"

class ZELEJovHolePropertiesParameters : public ZELSmHolePropertiesParametersAdapter
{
public:
  HRESULT SetStandardParm(const int& kind, const ZELISpecObject_var& parameter) override
  {
    return kind == ZELJovCircularCutout ? SetSetParm(this, kStandard, parameter) : E_FAIL;
  }

  HRESULT GetStandardParm(const int& kind, ZELISpecObject_var& parameter) override
  {
    // Cleared before the kind is tested, so a refused kind does not leave the caller with the
    // parameter of an earlier query.
    parameter = nullptr;
    return kind == ZELJovCircularCutout ? GetSetParm(this, kStandard, parameter) : E_FAIL;
  }

private:
  static constexpr ZELJovAttributes::Key kStandard =
    ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_HolePropertiesParametersHolePropertiesParameters_CircularCutOutStd;
};
ZEL_FORWARDING(ZELISmHolePropertiesParameters, ZELEJovHolePropertiesParameters, "ZELJov_HolePropertiesParameters")
