// What an extrude tells other products about itself.
#include "document/ZELSpecExtensions.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"

// Adds nothing to its base; it exists so that the base's behaviour can be registered for extrudes.
class ZELJov_GenerativeExtrudeImpl : public ZELSHM_NewGenerativeImpl {};

ZEL_DIRECT(ZELISHM_NewGenerative, ZELJov_GenerativeExtrudeImpl, "ZELJov_Extrude")

class ZELJov_ExtrudeVisibleChild : public virtual ZELISpecVisibleChild
{
public:
  HRESULT IsVisibleChild(const ZELISpecObject_var&, const ZELISpecObject_var& child, int& visibility) override
  {
    if (!child) return E_FAIL;
    // The first match decides, so a child of both types gets 2. Without a child the call fails and
    // visibility keeps its old value.
    visibility = child->IsOfLateType("SHM_NewGenTool") ? 2 : child->IsOfLateType("SHM_NewRelay") ? 1 : 0;
    return S_OK;
  }
};

ZEL_DIRECT(ZELISpecVisibleChild, ZELJov_ExtrudeVisibleChild, "ZELJov_Extrude")
