/*
 * Sets parameter values with regard to the relation that may drive them. ZELSmSetUserValue decides
 * whether the relation forbids the change, and hands the rest to ZELSmSetLocalValue, which also
 * turns a null object into E_FAIL.
 */
#include "sheet-metal/UserValue.h"
#include "document/ZELSpecAlias.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ParameterManagers.h"

HRESULT ZELSmSetLocalValue(const ZELISpecObject_var& object, double value)
{
  const ZELIPwuParm_var parameter = object;
  if (!parameter) return E_FAIL;
  const ZELIPwuRelation_var driving = parameter->GetDrivingRelation();
  const HRESULT status = parameter->Valuate(value);
  // Deactivated only after the value was accepted; its own status is then the result.
  return SUCCEEDED(status) && driving && driving->IsActive() ? driving->Deactivate() : status;
}

HRESULT ZELSmRefuseDriven(const ZELISpecObject_var& parameter)
{
  const ZELIPwuRelation_var driving = ZELIPwuParm_var(parameter)->GetDrivingRelation();
  return ZELError::GetReturn(0, ZELMake<ZELSmModelInputError>("DrivenParameter", "ZELSmModelInputError",
                                                              std::vector{ZELSpecNameOf(parameter), ZELSpecNameOf(driving)}));
}

HRESULT ZELSmSetUserValue(const ZELISpecObject_var& object, double value)
{
  const ZELIPwuParm_var parameter = object;
  const ZELIPwuRelation_var driving = parameter ? parameter->GetDrivingRelation() : nullptr;
  // An active internal relation does not refuse: it gives way in ZELSmSetLocalValue.
  if (driving && driving->IsActive() && !ZELSmPwuRelation(driving).IsInternalRelation()) return ZELSmRefuseDriven(object);
  return ZELSmSetLocalValue(object, value);
}
