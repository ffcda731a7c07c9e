#include "sheet-metal/UserValue.h"
#include "document/ZELSpecAlias.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ParameterManagers.h"

HRESULT ZELSmSetUserValue(const ZELISpecObject_var& object, double value)
{
  const ZELIPwuParm_var parameter = object;
  if (!parameter) return E_FAIL;
  const ZELIPwuRelation_var driving = parameter->GetDrivingRelation();
  const bool isDriven = driving && driving->IsActive();
  if (isDriven && !ZELSmPwuRelation(driving).IsInternalRelation())
    return ZELError::GetReturn(0, ZELMake<ZELSmModelInputError>("DrivenParameter", "ZELSmModelInputError",
                                                                std::vector{ZELSpecNameOf(object), ZELSpecNameOf(driving)}));
  const HRESULT status = parameter->Valuate(value);
  return FAILED(status) || !isDriven ? status : driving->Deactivate();
}
