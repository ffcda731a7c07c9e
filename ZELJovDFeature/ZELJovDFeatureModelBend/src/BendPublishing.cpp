// What a bend shows of itself: the parameters that count for it, and its sheet before it is built.
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCanonicalBendSurf.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Publishers.h"

class ZELJovBendParmPublisher : public ZELSmKFactorParmPublisher
{
public:
  // The radius for the K factor and the values that the ends do not use are removed before the
  // inherited method sees the list. If the radius parameter cannot be found, it is simply not
  // hidden, and the rest goes on.
  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    ZELListValZELISpecObject_var hidden, ends;
    ZELISpecObject_var radius;
    if (const ZELISmManageKFactor_var kFactor{this}; kFactor && SUCCEEDED(kFactor->GetKFactorRadiusParm(radius))) hidden.Append(radius);
    if (const ZELIJovBend_var bend{this}) bend->GetExtremities(ends);
    hidden.Append(ZELJovUnusedValuesOf(ends));
    for (const ZELISpecObject_var& parameter : hidden) parameters.RemoveValue(parameter);
    return ZELSmKFactorParmPublisher::ValidChildren(parameters);
  }
};
ZEL_CHAINED(ZELIParmPublisher, ZELJovBendParmPublisher, "ZELJov_Bend")
ZEL_CHAINED(ZELIAllowUserInfo, ZELJovBendParmPublisher, "ZELJov_Bend")

class ZELJovBendPreview : public ZELSmPreviewAdaptor
{
public:
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var& body) override
  {
    // The body is emptied first, so a preview that fails does not hand back an old shape.
    body = nullptr;
    const ZELIJovBend_var bend(this);
    ZELGeoFactory_var factory;
    GetGeoFactory(factory);
    const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(ZELISpecObject_var(this)).GetConfiguration();
    // Only canonical surfaces need this, as their build also updates the orientations first.
    // Without it the preview could join the walls on other sides than the build does. Its status
    // is ignored: the volume below is tried in any case, and its status is the one returned.
    if (ZELIJovCanonicalBendSurf_var(ZELJovBendSurfaceOf(bend))) bend->UpdateOrientations();           // as its build will do
    return bend ? bend->ComputeVolumeFDWithJournal(factory, ZELTopData(configuration), 3, body) : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmPreview, ZELJovBendPreview, "ZELJov_Bend")
