// The parameters that an extrusion shows: those that count for it.
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Publishers.h"

// Thins out the parameters in two places: GetDirectChildren takes away those that come from the
// sketch of the profile, and ValidChildren those that have no effect with the present settings.
class ZELEJovExtrusionParmPublisher : public ZELSmKFactorParmPublisher
{
public:
  HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var& children) override
  {
    const HRESULT status = ZELSmKFactorParmPublisher::GetDirectChildren(type, children);
    ZELISpecObject_var profile;
    if (const ZELIJov_Extrude_var extrusion{this}) extrusion->GetProfile(profile);
    if (profile) RemoveSketchChildren(profile, type, children);
    return status;
  }

  // The unused values go before the base class gets the list, so its own checks see only the rest.
  // Without the extrusion or its K factor interface the list reaches it unchanged.
  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    const ZELIJov_Extrude_var extrusion(this);
    const ZELISmRootManageKFactor_var kFactor(this);
    if (extrusion && kFactor) {
      ZELListValZELISpecObject_var ends;
      extrusion->GetBendExtremities(ends);
      Remove(ZELJovUnusedValuesOf(ends), parameters);
      for (const int kind : {1, 2, 3}) {                   // of the values of a single bend one is used
        ZELListValZELISpecObject_var bends, unused;
        // For the kind in use nothing is asked, so the list stays empty and nothing is hidden.
        // With develop type 2, the values of kinds 1 and 3 are removed and those of kind 2 stay.
        if (kind != kFactor->GetDevelopType()) extrusion->GetLocalParameters(bends, unused, kind);
        Remove(unused, parameters);
      }
    }
    return ZELSmKFactorParmPublisher::ValidChildren(parameters);
  }

private:
  static void Remove(const ZELListValZELISpecObject_var& hidden, ZELListValZELISpecObject_var& parameters)
  {
    for (const ZELISpecObject_var& parameter : hidden) parameters.RemoveValue(parameter);
  }
};
ZEL_CHAINED(ZELIParmPublisher, ZELEJovExtrusionParmPublisher, "ZELJov_Extrusion")
ZEL_CHAINED(ZELIAllowUserInfo, ZELEJovExtrusionParmPublisher, "ZELJov_Extrusion")
