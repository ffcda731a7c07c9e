// The radius of a bend follows the default radius of the part into which it is pasted.
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/CopyPaste.h"

class ZELJovCylindricalBendSurfManageAttributesImpl : public ZELSmManageAttributesAdaptor
{
protected:
  // Names the same key under which the surface stores its radius, so both sides speak of one
  // parameter.
  HRESULT GetRadiusAttrKey(ZELISpecAttrKey_var& key) override
  {
    return ZELJovAttributes(this).GetKey(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_CylindricalBendSurfCylindricalBendSurf_Radius, key);
  }
  // The general attributes are updated first, then the default radius, whose status is the one
  // returned.
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    ZELSmManageAttributesAdaptor::UpdateAttributesOnSMP(local);
    return UpdateDefaultRadiusAttribute(local);
  }
};

// Adds nothing to its base class, but gives the registration below a class to name.
class ZELJovCylindricalBendSurfCutAndPastable : public ZELSmCutAndPastable {};

ZEL_DIRECT(ZELISmManageAttributes, ZELJovCylindricalBendSurfManageAttributesImpl, "ZELJov_CylindricalBendSurf")
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELJovCylindricalBendSurfCutAndPastable, "ZELJov_CylindricalBendSurf")
