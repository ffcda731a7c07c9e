// Lets the end of a bend follow the type that the part gives to all ends.
#include "interfaces/ZELIJovParameter.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

// Watches the standard type and updates the bend end when that type changes. Restore starts the
// watching, SuppressEvents ends it, and the callback number is the only state between them.
class ZELJovBendExtremityParmRestoreImpl : public ZELSmParmRestoreRoot
{
public:
  HRESULT Restore() override
  {
    SuppressEvents();                                      // one callback, also when this is called twice
    const ZELIParmEvents_var type = GetStandardType();
    // Without a standard type nothing is watched, and Restore still succeeds.
    if (type) callback = AddCallback(type, type->GetNotification(), [this] { Follow(); });
    return S_OK;
  }
  HRESULT SuppressEvents() override
  {
    RemoveCallback(callback);
    // Zero stands for no callback, so a further call does not remove the old number again.
    callback = 0;
    return S_OK;
  }

private:
  ZELISpecObject_var GetStandardType()
  {
    ZELISpecObject_var part, holder, type;
    GetPart(part);
    ZELSmSMParameters parameters(part);
    // In a local update the feature's own parameters are used; if it cannot be found, those of the
    // part remain.
    if (ZELISpecObject_var feature; IsLocalUpdate() && SUCCEEDED(GetSHMFeature(feature))) parameters.SetFeature(feature);
    parameters.GetShePart(holder);
    if (const ZELIJovParameter_var standards = holder) standards->GetBendExtremityTypeParm(type);
    return type;
  }
  void Follow()
  {
    // The same local flag is passed on, so the update matches the source chosen in
    // GetStandardType.
    if (const ZELISmBendExtremityManageParam_var manager{this}) manager->UpdateFromStandard(static_cast<unsigned char>(IsLocalUpdate()));
  }

  int callback = 0;
};

ZEL_KEPT(ZELIParmRestore, ZELJovBendExtremityParmRestoreImpl, "ZELJov_BendExtremity")
ZEL_KEPT(ZELIPwuManageUndo, ZELJovBendExtremityParmRestoreImpl, "ZELJov_BendExtremity")
