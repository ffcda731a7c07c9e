// The type and the relief lengths of a bend end, which follow those of the part until they are set on the end.
#include "ZELJovDFeatureModelBend/src/BendExtremityParameters.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovSMParameters.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Settings.h"

// An own parameter can be tied to its standard by a relation that is active or switched off. The
// type leads: a type that follows the standard makes the lengths follow too, and a type set on the
// end leaves them with ties that are switched off or with none. GetStandards collects both sides
// of the ties for the other methods.
class ZELJovBendExtremityManageParamImpl : public ZELSmManageParamRoot, public virtual ZELISmBendExtremityManageParam
{
public:
  HRESULT GetSHMFeature(ZELISpecObject_var& bend) override { return GetSHMFeatureByFather(bend); }

  HRESULT InitDefaultParms() override;
  HRESULT SetType(const int& type) override;
  int GetType() override;
  HRESULT CreateTypeFormula(const unsigned char& on) override;
  unsigned char IsTypeStandard(const unsigned char& local) override;
  HRESULT DeactivateStandardParms() override;
  HRESULT UpdateFromStandard(const unsigned char& local) override;
  HRESULT GetUnusedParms(ZELListValZELISpecObject_var& parameters) override;
  HRESULT GetLocalParms(ZELListValZELISpecObject_var& parameters) override;

private:
  // A length, and what it follows.
  struct Length
  {
    // The parameter of the end and the one it can follow. Own stays null while the end has no such
    // length.
    ZELISpecObject_var own, standard;
    const char *formula, *comment;
  };
  struct Standards
  {
    ZELISpecObject_var type;
    std::array<Length, 2> lengths;                         // radial, axial
  };
  Standards GetStandards(bool local);
  static int TypeOf(const ZELISpecObject_var& parameter);  // 0 for none

  // With keepsSwitchedOff a tie that exists is left as it is, so a length set by the user is not
  // overwritten.
  void FollowLengths(bool on, bool local, bool keepsSwitchedOff);
  void AllowLengths(int type, bool local);
};

ZEL_FORWARDING(ZELISmBendExtremityManageParam, ZELJovBendExtremityManageParamImpl, "ZELJov_BendExtremity")

namespace {

// Lengths then follow the part whatever the type is.
bool KeepsAllLengths()
{
  // Read once, at the first call. A later change of the variable has no effect in the running
  // process.
  static const bool keeps = ZELSHMInfraEnvValue("SmBendExtremityReliefEnhancement") > 0;
  return keeps;
}

// Also one that is switched off.
bool HasTie(const ZELISpecObject_var& parameter, const ZELISpecObject_var& standard)
{
  // Looks for a link to the standard whatever the state of the relation, so a tie that the user
  // switched off is told apart from one that was never made.
  const ZELListValZELIPwuRelation_var relations = ZELSmPwuParm({}, parameter).GetInternalRelations();
  return std::ranges::any_of(relations, [&](const ZELIPwuRelation_var& relation) {
    return ZELSmPwuRelation(relation).IsRelationLinkToParm(standard);
  });
}

}

ZELJovBendExtremityManageParamImpl::Standards ZELJovBendExtremityManageParamImpl::GetStandards(bool local)
{
  ZELISpecObject_var part, bend;
  GetPart(part);
  ZELJovSMParameters parameters(part);
  // With local the bend that owns the end is taken into account for the standards. If it is not
  // found, those of the part are used alone.
  if (local && SUCCEEDED(GetSHMFeature(bend))) parameters.SetFeature(bend);
  Standards standards{{}, {{{{}, {}, "ReliefRadialLengthFormula", "ReliefRadialLengthFormulaComment"},
                            {{}, {}, "ReliefAxialLengthFormula", "ReliefAxialLengthFormulaComment"}}}};
  // The order radial, then axial must match the formula names above and the own lengths below.
  parameters.GetBendExtremities(standards.type, standards.lengths[0].standard, standards.lengths[1].standard);
  BendExtremityRadialLength(this).Get(standards.lengths[0].own);
  BendExtremityAxialLength(this).Get(standards.lengths[1].own);
  return standards;
}

int ZELJovBendExtremityManageParamImpl::TypeOf(const ZELISpecObject_var& object)
{
  const ZELIPwuParm_var parameter = object;
  // A missing parameter gives 0, and so does a number that is not a known type, so callers need
  // one test for both.
  const int type = parameter ? parameter->GetValue()->AsInteger() : 0;
  return ZELSmBendEnd::IsType(type) ? type : 0;
}

HRESULT ZELJovBendExtremityManageParamImpl::InitDefaultParms()
{
  ZELISpecObject_var parameter;
  // What exists is left alone, so the method can be called again. A second call finds the type and
  // both lengths, changes no value and returns S_FALSE, which still counts as success.
  const bool isNew = FAILED(BendExtremityType(this).Get(parameter));
  if (isNew)
    if (const HRESULT status = BendExtremityType(this).MakeInteger(ZELSmBendEnd::Minimum, ZELSmBendEnd::kLast); FAILED(status)) return status;
  // Lengths that are missing start at 1 mm radial and 2 mm axial.
  for (const auto& [length, millimetres] : {std::pair(BendExtremityRadialLength(this), 1), {BendExtremityAxialLength(this), 2}})
    if (FAILED(length.Get(parameter)))
      if (const HRESULT status = length.SetLength(millimetres); FAILED(status)) return status;
  if (const ZELIParmRestore_var follower{this}) follower->Restore();           // calls when the part's type changes
  return isNew ? S_OK : S_FALSE;
}

HRESULT ZELJovBendExtremityManageParamImpl::SetType(const int& type)
{
  // The type is written first, and the ties of the lengths are adapted only if that worked.
  if (const HRESULT status = BendExtremityType(this).SetInteger(type); FAILED(status)) return status;
  AllowLengths(type, true);
  return S_OK;
}

int ZELJovBendExtremityManageParamImpl::GetType()
{
  ZELISpecObject_var own;
  BendExtremityType(this).Get(own);
  return TypeOf(own);
}

HRESULT ZELJovBendExtremityManageParamImpl::CreateTypeFormula(const unsigned char& on)
{
  ZELISpecObject_var own;
  BendExtremityType(this).Get(own);
  // The same call ties the type or, with on at 0, switches the tie off. The lengths get the same
  // state afterwards, including those the user had switched off before, since this is an explicit
  // request.
  const HRESULT status = SetStandardParm(1, own, {}, GetStandards(true).type, "BendExtremityTypeFormula",
                                         "BendExtremityTypeFormulaComment", "", on);
  if (SUCCEEDED(status)) FollowLengths(on, true, false);
  return status;
}

unsigned char ZELJovBendExtremityManageParamImpl::IsTypeStandard(const unsigned char& local)
{
  ZELISpecObject_var own;
  BendExtremityType(this).Get(own);
  return IsParmStandard({}, local, own, {}, GetStandards(local).type);
}

HRESULT ZELJovBendExtremityManageParamImpl::DeactivateStandardParms()
{
  const Standards standards = GetStandards(true);
  ZELISpecObject_var type;
  BendExtremityType(this).Get(type);
  // The lengths are switched off as well, but the returned status is that of the type.
  for (const Length& length : standards.lengths) DeactivateStandardParm(1, length.own, {}, length.standard);
  return DeactivateStandardParm(1, type, {}, standards.type);
}

HRESULT ZELJovBendExtremityManageParamImpl::UpdateFromStandard(const unsigned char& local)
{
  const int type = GetType();
  // An end without a valid type has nothing to bring up to date. S_FALSE tells this without being
  // a failure.
  if (!type) return S_FALSE;
  // This must respect what the user has set, hence the last argument. CreateTypeFormula passes
  // false there.
  if (IsTypeStandard(local)) FollowLengths(true, local, true);
  else AllowLengths(type, local);
  return S_OK;
}

// While the part has reliefs the lengths follow it. One that the user has set keeps its value, unless he gives it back to the part.
void ZELJovBendExtremityManageParamImpl::FollowLengths(bool on, bool local, bool keepsSwitchedOff)
{
  const Standards standards = GetStandards(local);
  // When the part changes to a type without relief, both ties are removed. When it changes back,
  // HasTie finds none and they are made again, so the lengths follow once more.
  const bool hasReliefs = KeepsAllLengths() || ZELSmBendEnd::IsRelief(TypeOf(standards.type));
  for (const auto& [own, standard, formula, comment] : standards.lengths) {
    if (!hasReliefs) RemoveStandardRelation(own, standard);
    else if (!keepsSwitchedOff || !HasTie(own, standard)) SetStandardParm(local, own, {}, standard, formula, comment, "", on);
  }
}

// An end with a type of its own has lengths of its own, which can be given back to the part.
void ZELJovBendExtremityManageParamImpl::AllowLengths(int type, bool local)
{
  // Here the lengths follow the part whatever the type is, so a change of type must not touch
  // their ties.
  if (KeepsAllLengths()) return;
  const Standards standards = GetStandards(local);
  // Both types have to be reliefs. Otherwise one side has no use for the lengths and the tie is
  // removed.
  const bool canFollow = ZELSmBendEnd::IsRelief(TypeOf(standards.type)) && ZELSmBendEnd::IsRelief(type);
  for (const auto& [own, standard, formula, comment] : standards.lengths) {
    // A tie that exists is kept in its present state. A new one is made switched off, so the
    // length keeps its own value until it is given back.
    if (!canFollow) RemoveStandardRelation(own, standard);
    else if (!HasTie(own, standard)) CreateDeactivateStandardLengthParm(local, own, formula, comment, standard);
  }
}

HRESULT ZELJovBendExtremityManageParamImpl::GetUnusedParms(ZELListValZELISpecObject_var& parameters)
{
  parameters.RemoveAll();
  // The lengths matter for reliefs alone, so with another type they are reported as unused. The
  // list still stays empty when all lengths are kept.
  return ZELSmBendEnd::IsRelief(GetType()) ? S_OK : GetLocalParms(parameters);
}

HRESULT ZELJovBendExtremityManageParamImpl::GetLocalParms(ZELListValZELISpecObject_var& parameters)
{
  parameters.RemoveAll();
  if (KeepsAllLengths()) return S_OK;
  // Reports the lengths that exist on the end. One that was never made is left out.
  for (const OwnParameter& length : {BendExtremityRadialLength(this), BendExtremityAxialLength(this)})
    if (ZELISpecObject_var own; SUCCEEDED(length.Get(own))) parameters.Append(own);
  return S_OK;
}
