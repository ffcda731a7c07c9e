/*
 * Manages the K factor, develop type, bend allowance, bend deduction and radius of a feature, and
 * their ties to the standards of the part. CreateKFactor makes the parameters that are missing; a
 * Follower then joins a parameter to its names and to the getter of its standard, so that Tie and
 * IsTied serve the K factor, the type and the radius alike. The develop type decides which value
 * counts, and GetDevelopTypeKFactor turns that value into a K factor. The names given to the
 * constructor say which attributes a feature has.
 */
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuParm.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendLength.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/UserValue.h"

namespace {

// Looks only at the direct father. IsTied uses it to recognise a parameter that belongs to the
// part itself.
bool IsPartParm(const ZELISpecObject_var& parameter)
{
  return parameter && parameter->GetFather() && parameter->GetFather()->IsOfLateType("SHM_PartParameters");
}

// The K factor and the develop type that the features of a part follow.
class PartKFactor : public ZELSmManageKFactorRootImpl
{
public:
  PartKFactor() : ZELSmManageKFactorRootImpl({.kFactor = {"KFactor", "KFactor"}, .developType = {"DevelopType", "DevelopType"}}) {}
};

}

ZEL_DIRECT(ZELISmRootManageKFactor, PartKFactor, "SHM_PartParameters")

ZELISpecObject_var ZELSmManageKFactorRootImpl::GetRadiusFeature()
{
  // Radius() looks for the radius here first. A feature whose radius lies elsewhere overrides
  // this.
  return ZELISpecObject_var(this);
}

HRESULT ZELSmManageKFactorRootImpl::GetAngle(double&)
{
  // Failure means that there is no angle to offer; ShowLength then takes 90.
  return E_FAIL;
}

HRESULT ZELSmManageKFactorRootImpl::UpgradeParms()
{
  // Used when no standard is found. Parameters that exist already keep their values, since
  // CreateKFactor adds only the missing ones.
  double kFactor = 0.5;
  ZELISpecObject_var standard;
  if (SUCCEEDED(GetStandardKFactorParam(1, standard))) GetParmValue(standard, kFactor);
  return CreateKFactor(kFactor, ZELISpecObject_var(), {}, GetDevelopType());
}

HRESULT ZELSmManageKFactorRootImpl::GetStandardKFactorParam(const unsigned char& local, ZELISpecObject_var& parameter)
{
  parameter = GetStandard(KFactor(), local);
  return parameter ? S_OK : E_FAIL;
}

HRESULT ZELSmManageKFactorRootImpl::GetParmValue(const ZELISpecObject_var& parameter, double& stored)
{
  return ZELSmParameterTools::GetLengthValue(parameter, stored);
}

// The parameter becomes a child of the feature, but the attribute does not point to it yet:
// SetKFactorParm has to follow.
HRESULT ZELSmManageKFactorRootImpl::CreateOnlyKFactorParm(const double& kFactor, ZELISpecObject_var& parameter)
{
  ZELIPwuParmFactory_var factory;
  if (const HRESULT status = GetParmFactory(factory); FAILED(status)) return status;
  const ZELIPwuParm_var created = factory->CreateReal(names.kFactor.parameter, kFactor);
  created->SetRange(ZELPwuRange::Between(0, 1));
  parameter = created;
  return ZELIDescendants_var(this)->Append(parameter);
}

HRESULT ZELSmManageKFactorRootImpl::SetKFactorParm(const ZELISpecObject_var& parameter)
{
  ZELISpecAttrKey_var key;
  const HRESULT status = GetKeyWithAttrName(names.kFactor.attribute, key);
  return FAILED(status) ? status : ZELISpecAttrAccess_var(this)->SetSpecObject(key, parameter);
}

ZELISpecObject_var ZELSmManageKFactorRootImpl::GetParm(const ZELSmParmNames& parameter)
{
  const ZELISpecAttrAccess_var access(this);
  return access ? access->GetSpecObject(access->GetAttrKey(parameter.attribute)) : nullptr;
}

HRESULT ZELSmManageKFactorRootImpl::CreateParm(const ZELSmParmNames& parameter, const ZELIPwuParm_var& created)
{
  ZELISpecAttrKey_var key;
  // The key is fetched first, so that an unknown attribute fails before the parameter is appended.
  if (const HRESULT status = GetKeyWithAttrName(parameter.attribute, key); FAILED(status)) return status;
  ZELIDescendants_var(this)->Append(created);
  return ZELISpecAttrAccess_var(this)->SetSpecObject(key, created);
}

HRESULT ZELSmManageKFactorRootImpl::SetParm(const ZELISpecObject_var& parameter, double value)
{
  return ZELSmSetUserValue(parameter, value);
}

HRESULT ZELSmManageKFactorRootImpl::Renew(HRESULT status)
{
  // A failed change does not ask for an update, and the status is passed on unchanged.
  if (SUCCEEDED(status)) ZELISpecObject_var(this)->SetToBeUpdated();
  return status;
}

ZELSmManageKFactorRootImpl::Follower ZELSmManageKFactorRootImpl::KFactor()
{
  return {GetParm(names.kFactor), names.kFactor, &ZELSmSMParameters::GetKFactorParm};
}

ZELSmManageKFactorRootImpl::Follower ZELSmManageKFactorRootImpl::Type()
{
  return {GetParm(names.developType), names.developType, &ZELSmSMParameters::GetDevelopLengthTypeParm};
}

// The radius itself may lie on another feature: on the surface of a bend.
ZELSmManageKFactorRootImpl::Follower ZELSmManageKFactorRootImpl::Radius()
{
  // The radius on the carrier wins. Only without it does the feature fall back on its own K factor
  // radius, under other names but with the same standard.
  const ZELISpecAttrAccess_var carrier = GetRadiusFeature();
  const ZELISpecObject_var radius = carrier ? carrier->GetSpecObject(carrier->GetAttrKey(names.radius.attribute)) : nullptr;
  if (radius) return {radius, names.radius, &ZELSmSMParameters::GetDefaultRadiusParm};
  return {GetParm(names.kFactorRadius), names.kFactorRadius, &ZELSmSMParameters::GetDefaultRadiusParm};
}

ZELISpecObject_var ZELSmManageKFactorRootImpl::GetStandard(const Follower& follower, bool local)
{
  ZELISpecObject_var part, standard;
  GetPart(part);
  ZELSmSMParameters parameters(part);
  // Has to come before the getter is called, since it tells the lookup for which feature the
  // standard is wanted.
  if (local) parameters.SetFeature(ZELISpecObject_var(this));
  (parameters.*follower.getStandard)(standard);
  return standard;
}

// A feature without a parameter of its own follows the standard anyway, and the part has nothing to follow.
HRESULT ZELSmManageKFactorRootImpl::Tie(const Follower& follower, bool on, bool local)
{
  const ZELISpecObject_var standard = GetStandard(follower, local);
  // A parameter that is the standard itself must not be tied, or it would follow itself.
  if (!follower.parameter || follower.parameter == standard) return S_OK;
  return SetStandardParm(local, follower.parameter, {}, standard, follower.names.formula, follower.names.comment, "", on);
}

unsigned char ZELSmManageKFactorRootImpl::IsTied(const Follower& follower, const ZELISpecObject_var& standard)
{
  // Without a parameter of its own, or with one of the part, the feature has nothing that could
  // differ from the standard, so it counts as tied.
  if (!follower.parameter || IsPartParm(follower.parameter)) return 1;
  return IsParmStandard({}, 0, follower.parameter, {}, standard);
}

// Marks the feature for update after a successful change, which SetStandardKFactorLocalUpdate
// leaves to its caller.
HRESULT ZELSmManageKFactorRootImpl::SetStandardKFactor(const unsigned char& on) { return Renew(Tie(KFactor(), on)); }
HRESULT ZELSmManageKFactorRootImpl::SetStandardKFactorLocalUpdate(const unsigned char& on, const unsigned char& local)
{
  return Tie(KFactor(), on, local);
}
unsigned char ZELSmManageKFactorRootImpl::IsSetToStandard() { return IsTied(KFactor(), GetStandard(KFactor(), true)); }
HRESULT ZELSmManageKFactorRootImpl::DeactivateStandardKFactor() { return Tie(KFactor(), false); }

HRESULT ZELSmManageKFactorRootImpl::SetStandardDevelopType(const unsigned char& on, const unsigned char& local)
{
  return Tie(Type(), on, local);
}
unsigned char ZELSmManageKFactorRootImpl::IsDevelopTypeSetToStandard() { return IsTied(Type(), GetStandard(Type(), true)); }
HRESULT ZELSmManageKFactorRootImpl::DeactivateStandardDevelopType() { return Tie(Type(), false); }

HRESULT ZELSmManageKFactorRootImpl::SetStandardRadius(const unsigned char& on) { return Tie(Radius(), on); }
unsigned char ZELSmManageKFactorRootImpl::IsRadiusSetToStandard() { return IsTied(Radius(), GetStandard(Radius(), true)); }
HRESULT ZELSmManageKFactorRootImpl::DeactivateStandardRadius() { return Tie(Radius(), false); }

unsigned char ZELSmManageKFactorRootImpl::IsDevelopTypeSetToStandardForSMP(const ZELISpecObject_var& parameters)
{
  // Compares with the standard of the given parameters instead of the one found through the
  // feature's own part.
  ZELISpecObject_var standard;
  ZELSmSMParameters(parameters).GetDevelopLengthTypeParm(standard);
  return IsTied(Type(), standard);
}

HRESULT ZELSmManageKFactorRootImpl::UpdateStandardDevelopType()
{
  // Ties again only what is tied already, so a type that the user chose is not overwritten.
  return IsDevelopTypeSetToStandard() ? Tie(Type(), true) : S_OK;
}

HRESULT ZELSmManageKFactorRootImpl::CreateKFactor(const double& kFactor, const double& radius, const ZELISpecObject_var&,
                                                  const DevelopType& type)
{
  ZELIPwuParmFactory_var factory;
  if (const HRESULT status = GetParmFactory(factory); FAILED(status)) return status;
  // An empty attribute name means that the feature does not use this parameter. Those that exist
  // are skipped, so the method can be called again without losing values.
  const auto isMissing = [&](const ZELSmParmNames& parameter) { return *parameter.attribute && !GetParm(parameter); };

  if (isMissing(names.kFactor)) {
    ZELISpecObject_var own;
    if (const HRESULT status = CreateOnlyKFactorParm(kFactor, own); FAILED(status)) return status;
    // Without this, GetParm would not find the new parameter and the next call would create a
    // second one.
    SetKFactorParm(own);
  }
  if (isMissing(names.developType)) {
    const ZELIPwuParm_var own = factory->CreateInteger(names.developType.parameter, type);
    // The range runs from ByKFactor to ByDeduction, so a new type needs a value between them to be
    // accepted.
    own->SetRange(ZELPwuRange::Between(ByKFactor, ByDeduction));
    CreateParm(names.developType, own);
  }
  if (isMissing(names.allowance)) CreateParm(names.allowance, factory->CreateLength(names.allowance.parameter, 0.005));
  if (isMissing(names.deduction)) CreateParm(names.deduction, factory->CreateLength(names.deduction.parameter, -0.005));
  if (isMissing(names.kFactorRadius)) {
    // The radius comes in millimetres and is stored in metres: 3 becomes 0.003.
    const ZELIPwuParm_var own = factory->CreateLength(names.kFactorRadius.parameter, radius / 1000);
    // Zero is allowed, negative values are not, and there is no upper bound.
    own->GetRange()->SetBounds(0, ZELPwuRange::Included, 0, ZELPwuRange::None);
    own->SetAccess(names.radiusAccess);
    CreateParm(names.kFactorRadius, own);
  }
  return S_OK;
}

HRESULT ZELSmManageKFactorRootImpl::CreateKFactor(const double& kFactor, const ZELISpecObject_var& radius,
                                                  const ZELISpecObject_var& parameters, const DevelopType& type)
{
  double value = 0;
  // Without a given radius, the standard one supplies the starting value; 0 remains if nothing can
  // be read.
  GetParmValue(radius ? radius : GetStandard(Radius(), true), value);
  if (const HRESULT status = CreateKFactor(kFactor, value, parameters, type); FAILED(status) || !radius) return status;
  const ZELISpecObject_var own = GetParm(names.kFactorRadius);
  // A given radius is followed from now on, not just copied once. A feature without a K factor
  // radius has nothing to tie, which is a success.
  return own ? SetStandardParm(1, own, {}, radius, names.kFactorRadius.formula, names.kFactorRadius.comment, "", 1) : S_OK;
}

ZELISmRootManageKFactor::DevelopType ZELSmManageKFactorRootImpl::GetDevelopType()
{
  // A feature without this parameter develops by K factor. The value is read as a number and then
  // cast to the type.
  double type = ByKFactor;
  GetParmValue(GetParm(names.developType), type);
  return static_cast<DevelopType>(type);
}

HRESULT ZELSmManageKFactorRootImpl::SetDevelopType(const DevelopType& type)
{
  const HRESULT status = SetParm(GetParm(names.developType), type);
  // The length that belongs to the new type may never have had a value, so it is filled in once
  // the type is stored.
  if (SUCCEEDED(status)) ShowLength();
  return status;
}

ZELISpecObject_var ZELSmManageKFactorRootImpl::GetLength()
{
  const DevelopType type = GetDevelopType();
  // Null for ByKFactor, as no length is entered then. ShowLength relies on this to stop early.
  return type == ByKFactor ? nullptr : GetParm(type == ByAllowance ? names.allowance : names.deduction);
}

// Bends without an angle of their own show the length of a square one.
void ZELSmManageKFactorRootImpl::ShowLength()
{
  const ZELIPwuParm_var length = GetLength();
  // A length that already has a value is left alone, so switching between the types does not lose
  // what was entered.
  if (!length || length->HasBeenValuated()) return;
  const auto read = [&](const Follower& follower) {
    double value = 0;
    // The feature's own parameter comes first, then the standard, as for a feature that has no
    // parameter to tie.
    GetParmValue(follower.parameter ? follower.parameter : GetStandard(follower, true), value);
    return value;
  };
  double thickness = 0, angle;
  ZELSmSMParameters(ZELISpecObject_var(this)).GetThickness(thickness);
  if (FAILED(GetAngle(angle))) angle = 90;
  const BendLength bend(read(Radius()), thickness, angle);
  const double kFactor = read(KFactor());
  // Written as a stored value and not through SetParm, which sets values as the user's.
  ZELIParmAsStored_var(length)->SetStoredValue(GetDevelopType() == ByAllowance ? bend.GetAllowance(kFactor) : bend.GetDeduction(kFactor));
}

HRESULT ZELSmManageKFactorRootImpl::GetDevelopTypeKFactor(const double& value, const double& radius, const double& angle,
                                                          double& kFactor)
{
  const DevelopType type = GetDevelopType();
  // What the value means depends on the type. By K factor it is the result itself: 0.4 gives 0.4,
  // and no thickness is needed.
  if (type == ByKFactor) return kFactor = value, S_OK;
  double thickness = 0;
  ZELSmSMParameters(ZELISpecObject_var(this)).GetThickness(thickness);
  if (thickness <= 0) return E_FAIL;
  const BendLength length(radius, thickness, angle);
  // A flat bend has no arc from which a K factor could be worked out, so the stored one is taken.
  if (length.IsFlat()) return GetParmValue(GetParm(names.kFactor), kFactor);
  const bool isAllowance = type == ByAllowance;
  // Checked before the conversion, because a length outside this range belongs to no possible K
  // factor. The error names the quantity, the value and the range, and the caller's K factor is
  // left untouched.
  if (const ZELPwuRange possible = isAllowance ? length.GetAllowances() : length.GetDeductions(); !possible.Allows(value)) {
    const std::vector<ZELUnicodeString> words = {isAllowance ? "Bend allowance" : "Bend deduction", ZELPwuNumberText(value) + " mm",
                                                 possible.GetText(" mm")};
    return ZELError::GetReturn(2, ZELMake<ZELInputError>("Range", "ZELPwuError", words));
  }
  kFactor = isAllowance ? length.GetKFactorOfAllowance(value) : length.GetKFactorOfDeduction(value);
  return S_OK;
}

HRESULT ZELSmManageKFactorRootImpl::GetElementsToHide(ZELListValZELISpecObject_var& parameters, ZELListValZELISpecObject_var& ties)
{
  parameters.RemoveAll();
  ties.RemoveAll();
  const DevelopType type = GetDevelopType();
  // Each value is paired with the type that uses it, and those of the other types are hidden. With
  // ByAllowance, the K factor and the deduction are listed and the allowance is not.
  for (const auto& [user, parameter] :
       {std::pair(ByKFactor, names.kFactor), {ByAllowance, names.allowance}, {ByDeduction, names.deduction}})
    if (const ZELISpecObject_var hidden = type == user ? nullptr : GetParm(parameter)) {
      parameters.Append(hidden);
      // The relations of a hidden parameter go into a list of their own, so that its formulas can
      // be hidden along with it.
      for (const ZELISpecObject_var relation : ZELSmPwuParm({}, hidden).GetInternalRelations()) ties.Append(relation);
    }
  return S_OK;
}
