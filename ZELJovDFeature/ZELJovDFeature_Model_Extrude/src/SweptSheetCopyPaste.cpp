// A copied extrude or rolled wall follows the parameters of the part into which it is pasted.
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/Generative.h"

class ZELJovExtrudeManageAttributesImpl : public ZELSmManageAttributesAdaptor
{
protected:
  // The walls and bends of an extrude follow the new part too.
  HRESULT GetSubsFeatures(ZELListValZELISpecObject_var& features) override
  {
    const ZELISHM_NewGenerative_var generator(this);
    return generator ? generator->GetAllGeneratedFeatures(features) : ZELSmManageAttributesAdaptor::GetSubsFeatures(features);
  }

  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    if (const HRESULT status = UpdateThicknessAttribute(local); FAILED(status) || !IsRolled()) return status;
    const HRESULT status = UpdateDesignTableAttribute(local);
    return FAILED(status) ? status : UpdatekFactorAttribute(local);
  }

  HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var& key) override
  {
    return ZELJovAttributes(this).GetKey(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrudeExtrude_Thickness, key);
  }
  HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var& key) override
  {
    key = nullptr;
    return IsRolled() ? ZELJovAttributes(this).GetKey(ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_NewRootSHM_KFacteur, key) : E_FAIL;
  }

private:
  bool IsRolled() const { return static_cast<bool>(ZELIJov_RolledWall_var(this)); }
};

class ZELJovExtrudeCutAndPastable : public ZELSmCutAndPastable {};

ZEL_DIRECT(ZELISmManageAttributes, ZELJovExtrudeManageAttributesImpl, "ZELJov_Extrude", "ZELJov_RolledWall")
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELJovExtrudeCutAndPastable, "ZELJov_Extrude", "ZELJov_RolledWall")
