#include "sheet-metal/LightPreview.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"

namespace {

class LightBend : public ZELJovLightBendAdapter, public virtual ZELIJovLightBend
{
public:
  HRESULT GetSurface(ZELISpecObject_var& surface) override { return ZELJovLightBendAdapter::GetSurface(surface); }
  HRESULT GetRSurSupport1(ZELISpecObject_var& support) override { return ZELJovLightBendAdapter::GetRSurSupport1(support); }
  HRESULT GetRSurSupport2(ZELISpecObject_var& support) override { return ZELJovLightBendAdapter::GetRSurSupport2(support); }
};

class LightBendSurface : public virtual ZELIJovLightBendSurf
{
public:
  unsigned char IsCylindrical() override { return ZELISpecObject_var(this)->IsOfLateType("ZELJov_CylindricalBendSurf"); }
  unsigned char IsConical() override { return ZELISpecObject_var(this)->IsOfLateType("ZELJov_ConicalBendSurf"); }
};

HRESULT Read(const ZELISpecAttrAccess_var& bend, const char* attribute, ZELISpecObject_var& found)
{
  found = bend ? bend->GetSpecObject(bend->GetAttrKey(attribute)) : nullptr;
  return found ? S_OK : E_FAIL;
}

}

ZEL_DIRECT(ZELIJovLightBend, LightBend, "ZELJov_Bend")
ZEL_DIRECT(ZELIJovLightBendSurf, LightBendSurface, "ZELJov_BendSurf")

HRESULT ZELJovLightBendAdapter::GetSurface(ZELISpecObject_var& surface) const
{
  return Read(ZELISpecAttrAccess_var(this), "Bend_Surface", surface);
}

HRESULT ZELJovLightBendAdapter::GetRSurSupport1(ZELISpecObject_var& support) const
{
  return Read(ZELISpecAttrAccess_var(this), "Bend_FirstSupport", support);
}

HRESULT ZELJovLightBendAdapter::GetRSurSupport2(ZELISpecObject_var& support) const
{
  return Read(ZELISpecAttrAccess_var(this), "Bend_SecondSupport", support);
}

ZELUnicodeString ZELJov_FeatureDefs::GetNLSPublicName() const
{
  return ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", name, {}, name);
}
