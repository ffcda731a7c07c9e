#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

HRESULT ZELSmManageKFactorImpl::SetKFactor(const double& kFactor)
{
  ZELISpecObject_var own = GetParm(names.kFactor);
  if (own && own->GetFather() == ZELISpecObject_var(this)) return Renew(SetParm(own, kFactor));
  const HRESULT status = CreateOnlyKFactorParm(kFactor, own);
  return FAILED(status) ? status : SetKFactorParm(own);
}

HRESULT ZELSmManageKFactorImpl::SetKFactorRadius(const double& radius)
{
  return SetParm(GetParm(names.kFactorRadius), radius / 1000);
}

HRESULT ZELSmManageKFactorImpl::SetKFactorRadius(const ZELUnicodeString& formula, const ZELListValZELISpecObject_var& arguments)
{
  const ZELIPwuParm_var radius = GetParm(names.kFactorRadius);
  if (!radius) return E_FAIL;
  const ZELSmPwuParm relations({}, radius);
  const ZELListValZELIPwuRelation_var old = relations.GetInternalRelations();
  if (!relations.CreateFormula(names.kFactorRadius.formula, names.kFactorRadius.comment, formula, arguments, ZELISpecObject_var(this),
                               names.radiusFormulaHidden))
    return E_FAIL;
  for (const ZELIPwuRelation_var& relation : old) ZELSmPwuRelation(relation).Remove();
  return S_OK;
}

HRESULT ZELSmManageKFactorImpl::SetKFactorRadius(const ZELISpecObject_var& parameter)
{
  return SetKFactorRadius(names.formulaBody, {parameter});
}

HRESULT ZELSmManageKFactorImpl::SetAllowance(const double& allowance)
{
  return Renew(SetParm(GetParm(names.allowance), allowance / 1000));
}
HRESULT ZELSmManageKFactorImpl::SetDeduction(const double& deduction)
{
  return Renew(SetParm(GetParm(names.deduction), deduction / 1000));
}

HRESULT ZELSmManageKFactorImpl::GetKFactor(const double& radius, const double& angle, double& kFactor)
{
  if (const ZELIPwuParm_var length = GetLength(); length && length->HasBeenValuated()) {
    double value = 0;
    const HRESULT status = GetParmValue(length, value);
    return FAILED(status) ? status : GetDevelopTypeKFactor(value, radius, angle, kFactor);
  }
  ShowLength();
  ZELISpecObject_var parameter;
  GetKFactorParm(parameter);
  return GetParmValue(parameter, kFactor);
}

HRESULT ZELSmManageKFactorImpl::GetKFactor(double& kFactor)
{
  double radius = 0, angle = 180;
  if (GetDevelopType() != ByKFactor && SUCCEEDED(GetAngle(angle)) && SUCCEEDED(GetKFactorRadius(radius)))
    return GetKFactor(radius, angle, kFactor);
  ZELISpecObject_var parameter;
  GetKFactorParm(parameter);
  return GetParmValue(parameter, kFactor);
}

HRESULT ZELSmManageKFactorImpl::GetKFactorParm(ZELISpecObject_var& parameter)
{
  parameter = GetParm(names.kFactor);
  return parameter ? S_OK : GetStandardKFactorParam(1, parameter);
}

unsigned char ZELSmManageKFactorImpl::IsSetToStandardForSMP(const ZELISpecObject_var& parameters)
{
  ZELISpecObject_var standard, own = GetParm(names.kFactor);
  ZELSmSMParameters(parameters).GetKFactorParm(standard);
  return !own || own == standard || IsParmStandard({}, 0, own, {}, standard);
}

const ZELSmKFactorNames& ZELSmNewRootManageKFactorImpl::GetDefaultNames()
{
  static const ZELSmKFactorNames names{
    .kFactor = {"SHM_KFacteur", "SHM_KFacteur", "KFactorFormula", "KFactor computation formula"},
    .developType = {"SHM_DevelopType", "SHM_DevelopType", "DevelopTypeFormula", "Develop type computation formula"},
    .allowance = {"SHM_Allowance", "SHM_Allowance"},
    .deduction = {"SHM_Deduction", "SHM_Deduction"}};
  return names;
}
