#include "sheet-metal/AttributeManager.h"
#include "knowledge/ZELIPwuRelation.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

HRESULT ZELSmManageAttributesAdaptor::UpdateAttributes(const unsigned char& local)
{
  return UpdateAttributesOnSMP(local);
}

HRESULT ZELSmManageAttributesAdaptor::UpdateAttributesWithSubs(const unsigned char& local)
{
  const HRESULT status = UpdateAttributesOnSMP(local);
  ZELListValZELISpecObject_var below;
  GetSubsFeatures(below);
  for (const ZELISmManageAttributes_var feature : below)
    if (feature) feature->UpdateAttributesWithSubs(local);
  return status;
}

HRESULT ZELSmManageAttributesAdaptor::UpdateAttributesWithSubsOnGlobalSMP(const unsigned char&)
{
  return UpdateAttributesWithSubs(0);
}

HRESULT ZELSmManageAttributesAdaptor::GetSubsFeatures(ZELListValZELISpecObject_var& features)
{
  features.RemoveAll();
  return S_OK;
}

HRESULT ZELSmManageAttributesAdaptor::GetAggregateRelation(ZELListValZELISpecObject_var& relations)
{
  relations.RemoveAll();
  if (const ZELINewDescendants_var feature{this}) feature->GetDescendants(ZELIPwuRelation::ClassName(), relations);
  return S_OK;
}

ZELSmManageAttributesAdaptor::Type ZELSmManageAttributesAdaptor::GetParamTypeForSMP(const ZELISpecObject_var& feature,
                                                                                    const unsigned char& local,
                                                                                    const ZELISpecObject_var& parameter)
{
  if (!feature || !parameter) return NoType;
  ZELSmSMParameters parameters(feature);
  if (ZELISpecObject_var own; local && SUCCEEDED(GetSHMFeature(own))) parameters.SetFeature(own);
  using Query = HRESULT (ZELSmSMParameters::*)(ZELISpecObject_var&) const;
  const std::pair<Type, Query> kinds[] = {{Thickness, &ZELSmSMParameters::GetThicknessParm},
                                          {KFactor, &ZELSmSMParameters::GetKFactorParm},
                                          {DefaultRadius, &ZELSmSMParameters::GetDefaultRadiusParm},
                                          {DevelopType, &ZELSmSMParameters::GetDevelopLengthTypeParm}};
  for (const auto& [type, query] : kinds)
    if (ZELISpecObject_var standard; SUCCEEDED((parameters.*query)(standard)) && standard == parameter) return type;
  return NoType;
}

HRESULT ZELSmManageAttributesAdaptor::UpdateThicknessAttribute(const unsigned char& local)
{
  return Update(&ZELSmManageAttributesAdaptor::GetThicknessAttrKey, local);
}

HRESULT ZELSmManageAttributesAdaptor::UpdateDefaultRadiusAttribute(const unsigned char& local)
{
  return Update(&ZELSmManageAttributesAdaptor::GetRadiusAttrKey, local);
}

HRESULT ZELSmManageAttributesAdaptor::UpdatekFactorAttribute(const unsigned char& local)
{
  for (const KeyQuery attribute :
       {&ZELSmManageAttributesAdaptor::GetKFactorAttrKey, &ZELSmManageAttributesAdaptor::GetAllowanceAttrKey,
        &ZELSmManageAttributesAdaptor::GetDeductionAttrKey, &ZELSmManageAttributesAdaptor::GetDevelopLengthTypeAttrKey})
    if (const HRESULT status = Update(attribute, local); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELSmManageAttributesAdaptor::UpdateDesignTableAttribute(const unsigned char&)
{
  const ZELISmManageDesignTable_var table(this);
  return table ? table->CreateBendTableAttr() : S_OK;
}

HRESULT ZELSmManageAttributesAdaptor::Update(KeyQuery attribute, unsigned char local)
{
  ZELISpecAttrKey_var key;
  (this->*attribute)(key);
  ZELListValZELISpecObject_var relations;
  GetAggregateRelation(relations);
  const ZELSmSMParameters parameters = GetParameters(local);
  ZELISpecObject_var thickness, kFactor, radius, type;
  parameters.GetThicknessParm(thickness);
  parameters.GetKFactorParm(kFactor);
  parameters.GetDefaultRadiusParm(radius);
  parameters.GetDevelopLengthTypeParm(type);
  return UpdateAttributeOnSMParameters(local, key, {thickness, kFactor, radius, type},
                                       {Thickness, KFactor, DefaultRadius, DevelopType}, relations);
}

ZELSmSMParameters ZELSmManageAttributesAdaptor::GetParameters(bool local)
{
  ZELSmSMParameters parameters(PartOf(ZELISpecObject_var(this)));
  if (ZELISpecObject_var feature; local && SUCCEEDED(GetSHMFeature(feature))) parameters.SetFeature(feature);
  return parameters;
}

HRESULT ZELSmManageAttributesAdaptor::GetShePart(ZELISpecObject_var& holder) { return GetParameters(false).GetShePart(holder); }

HRESULT ZELSmManageAttributesAdaptor::GetSHMFeature(ZELISpecObject_var& feature)
{
  feature = SheetMetalFeatureOf(ZELISpecObject_var(this));
  return feature ? S_OK : E_FAIL;
}

HRESULT ZELSmManageAttributesAdaptor::GetSMPKFactor(const unsigned char& local, ZELISpecObject_var& parameter)
{
  return GetParameters(local).GetKFactorParm(parameter);
}

HRESULT ZELSmManageAttributesAdaptor::GetSMPThickness(const unsigned char& local, ZELISpecObject_var& parameter)
{
  return GetParameters(local).GetThicknessParm(parameter);
}

HRESULT ZELSmManageAttributesAdaptor::GetSMPDefaultRadius(const unsigned char& local, ZELISpecObject_var& parameter)
{
  return GetParameters(local).GetDefaultRadiusParm(parameter);
}

HRESULT ZELSmManageAttributesAdaptor::UpdateAttributeOnSMParameters(const unsigned char& local, const ZELISpecAttrKey_var& key,
                                                                    const ZELISpecObject_var& standard, Type type,
                                                                    const ZELListValZELISpecObject_var& relations)
{
  return UpdateAttributeOnSMParameters(local, key, ZELListValZELISpecObject_var{standard}, {type}, relations);
}

HRESULT ZELSmManageAttributesAdaptor::UpdateAttributeOnSMParameters(const unsigned char&, const ZELISpecAttrKey_var& key,
                                                                    const ZELListValZELISpecObject_var& standards,
                                                                    const ZELRawCollint& types,
                                                                    const ZELListValZELISpecObject_var& relations)
{
  const ZELISpecAttrAccess_var access(this);
  if (!access || !key) return S_OK;

  // A parameter of another part tells by its own part which one it is.
  const auto findNew = [&](const ZELISpecObject_var& old) {
    const Type type = GetParamTypeForSMP(old, 0, old);
    const int place = type == NoType ? 0 : types.Locate(type);
    return place ? standards[place] : ZELISpecObject_var();
  };
  const ZELISpecObject_var parameter = access->GetSpecObject(key);
  if (const ZELISpecObject_var standard = findNew(parameter)) return access->SetSpecObject(key, standard);

  for (const ZELIPwuRelation_var relation : relations) {
    if (!relation || !relation->GetConstrained().Locate(parameter)) continue;
    for (const ZELISpecObject_var& argument : relation->GetArguments())
      if (const ZELISpecObject_var standard = findNew(argument); standard && standard != argument)
        relation->ReplaceArgument(argument, standard);
  }
  return S_OK;
}
