/*
 * Finds, reads and writes a part's bending and stamping parameters, whichever way the part stores
 * them. GetParametersFeature finds the feature that holds them, and its type decides between a set
 * below the feature and a named attribute on it. The value methods build on the parameter queries,
 * so they need not know the difference, except for SetBendExtremityType. InitParameterSets adds
 * the sets that are missing and, for a new part, takes over the company's rules and then its
 * default values.
 */
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Factory.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/SetParameters.h"
#include "parameters/src/ZELJovSetupDataManagementTools.h"
#include "runtime/ZELSettings.h"
#include "setup-data/ZELISetupDataFormatChecker.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"
#include "sheet-metal/StandardTables.h"

namespace {

// These two types tell the ways of storing apart: below kRoot there are sets, while kOlderPart has
// the parameters as its own attributes.
constexpr char kRoot[] = "ZELSheetMetalRootParameters", kOlderPart[] = "ShePart";

// What lies below the parameters feature, by interface and type.
template <class Set> HRESULT FindSet(const ZELISpecObject_var& feature, const char* lateType, ZELHandle<Set>& set)
{
  set = nullptr;
  ZELListValZELISpecObject_var sets;
  // A feature that cannot list its descendants leaves the list empty, which ends in E_FAIL like a
  // set that was not found.
  if (const ZELINewDescendants_var descendants = feature) descendants->GetDescendants(Set::ClassName(), sets);
  // The interface alone is not enough, since sets of other types may offer it too. If several
  // match, the first one is kept.
  for (const ZELISpecObject_var& each : sets)
    if (!set && each->IsOfLateType(lateType)) set = each;
  return set ? S_OK : E_FAIL;
}

}

// Newer parts keep these parameters in sets below the parameters feature, older ones in attributes of their own.
class ZELEJovParameter : public virtual ZELIJovParameter
{
public:
  HRESULT InitParameterSets() override;

  HRESULT GetBendExtremityTypeParm(ZELISpecObject_var& parm) override
  {
    return Find(&ZELISmBendingParameters::GetBendExtremityTypeParm, "BendExtremityType", parm);
  }
  HRESULT GetBendExtremityType(int& type) override;
  HRESULT SetBendExtremityType(int type) override;

  HRESULT GetReliefRadialLengthParm(ZELISpecObject_var& parm) override
  {
    return Find(&ZELISmBendingParameters::GetReliefRadialLengthParm, "ReliefRadialLength", parm);
  }
  HRESULT GetReliefRadialLength(double& millimetres) override
  {
    return Read(&ZELIJovParameter::GetReliefRadialLengthParm, ZELSmParameterTools::GetLengthValue, millimetres);
  }
  HRESULT SetReliefRadialLength(double millimetres) override { return SetLength(&ZELIJovParameter::GetReliefRadialLengthParm, millimetres); }

  HRESULT GetReliefAxialLengthParm(ZELISpecObject_var& parm) override
  {
    return Find(&ZELISmBendingParameters::GetReliefAxialLengthParm, "ReliefAxialLength", parm);
  }
  HRESULT GetReliefAxialLength(double& millimetres) override
  {
    return Read(&ZELIJovParameter::GetReliefAxialLengthParm, ZELSmParameterTools::GetLengthValue, millimetres);
  }
  HRESULT SetReliefAxialLength(double millimetres) override { return SetLength(&ZELIJovParameter::GetReliefAxialLengthParm, millimetres); }

  HRESULT GetBendTableParmParameter(ZELISpecObject_var& parm) override
  {
    // The names cross here. The string with the table's name is GetBendTableParm in a set but the
    // attribute BendTableParm in an older part; the table itself, below, is GetBendTableParamParm
    // in a set but the attribute BendTable.
    return Find(&ZELISmBendingParameters::GetBendTableParm, "BendTableParm", parm);
  }
  HRESULT GetBendTableParm(ZELUnicodeString& name) override
  {
    return Read(&ZELIJovParameter::GetBendTableParmParameter, ZELSmParameterTools::GetStringValue, name);
  }
  HRESULT GetBendTable(ZELISpecObject_var& table) override
  {
    return Find(&ZELISmBendingParameters::GetBendTableParamParm, "BendTable", table);
  }

  HRESULT GetStampingStandardParm(int kind, ZELISpecObject_var& parm) override;
  HRESULT GetStampingStandard(int kind, ZELUnicodeString& standard) override
  {
    standard.clear();
    ZELISpecObject_var parm;
    const HRESULT status = GetStampingStandardParm(kind, parm);
    return FAILED(status) ? status : ZELSmParameterTools::GetStringValue(parm, standard);
  }
  HRESULT ForwardToSmParameter(int holeKind, ZELUnicodeString& standard) override
  {
    // Cleared first, so the caller has an empty name if the object offers no ZELISmParameter.
    standard.clear();
    const ZELISmParameter_var parameters(this);
    return parameters ? parameters->GetHoleStandard(standard, holeKind) : E_FAIL;
  }

private:
  using ParmQuery = HRESULT (ZELIJovParameter::*)(ZELISpecObject_var&);

  // This object may extend the parameters feature itself or the part above it. The result is empty
  // if neither it nor anything listed below it is such a feature.
  ZELISpecObject_var GetParametersFeature() const;
  static HRESULT GetNamedParameter(const ZELISpecObject_var& olderPart, const char* name, ZELISpecObject_var& parm);
  HRESULT Find(HRESULT (ZELISmBendingParameters::*inSet)(ZELISpecObject_var&), const char* olderName, ZELISpecObject_var& parm) const;

  // The value is reset first, so a failing query leaves 0 or an empty string rather than what the
  // caller had. The query goes through the public interface method and thus covers both ways of
  // storing.
  template <class Value> HRESULT Read(ParmQuery query, HRESULT (*read)(const ZELISpecObject_var&, Value&), Value& value)
  {
    value = {};
    ZELISpecObject_var parm;
    const HRESULT status = (this->*query)(parm);
    return FAILED(status) ? status : read(parm, value);
  }
  HRESULT SetLength(ParmQuery query, double millimetres)
  {
    ZELISpecObject_var parm;
    const HRESULT status = (this->*query)(parm);
    return FAILED(status) ? status : ZELSmParameterTools::SetLengthValueInMM(parm, millimetres);
  }
};
ZEL_DIRECT(ZELIJovParameter, ZELEJovParameter, "ZELSheetMetalRootParameters", "ShePart", "MechanicalPart")

ZELISpecObject_var ZELEJovParameter::GetParametersFeature() const
{
  const auto isParameters = [](const ZELISpecObject_var& object) { return object->IsOfLateType(kRoot) || object->IsOfLateType(kOlderPart); };
  const ZELISpecObject_var extended(this);
  // An object that is the feature already is returned as it is; otherwise its descendants are
  // searched.
  if (!extended || isParameters(extended)) return extended;
  ZELListValZELISpecObject_var children;
  ZELINewDescendants_var(extended)->GetDescendants(ZELISpecObject::ClassName(), children);
  // The first match in the order of the list wins.
  const auto found = std::ranges::find_if(children, isParameters);
  return found == children.end() ? nullptr : *found;
}

HRESULT ZELEJovParameter::GetNamedParameter(const ZELISpecObject_var& olderPart, const char* name, ZELISpecObject_var& parm)
{
  const ZELISpecAttrAccess_var access = olderPart;
  parm = access->GetSpecObject(access->GetAttrKey(name));
  return parm ? S_OK : E_FAIL;
}

// The common path of the bending parameters: inSet is the query for a newer part's set, and
// olderName is the attribute for an older part. A new parameter needs both.
HRESULT ZELEJovParameter::Find(HRESULT (ZELISmBendingParameters::*inSet)(ZELISpecObject_var&), const char* olderName,
                               ZELISpecObject_var& parm) const
{
  parm = nullptr;
  const ZELISpecObject_var feature = GetParametersFeature();
  if (!feature) return E_FAIL;
  // Decided before any search for sets, because an older part holds the parameter on the feature
  // itself.
  if (feature->IsOfLateType(kOlderPart)) return GetNamedParameter(feature, olderName, parm);
  ZELISmBendingParameters_var set;
  const HRESULT status = FindSet(feature, "ZELJov_BendingParameters", set);
  return FAILED(status) ? status : (set.Get()->*inSet)(parm);
}

HRESULT ZELEJovParameter::GetBendExtremityType(int& type)
{
  type = 0;
  ZELISpecObject_var parm;
  if (const HRESULT status = GetBendExtremityTypeParm(parm); FAILED(status)) return status;
  type = ReadBendExtremityType(parm);
  return S_OK;
}

// Type is counted from 0. Unlike the setter of the internal interface, this one refuses an unknown
// type and leaves the parameter unchanged.
HRESULT ZELEJovParameter::SetBendExtremityType(int type)
{
  if (!ZELSmBendEnd::IsType(type + 1)) return E_FAIL;
  ZELISpecObject_var object;
  if (const HRESULT status = GetBendExtremityTypeParm(object); FAILED(status)) return status;
  const ZELIPwuParm_var parm = object;
  // The feature cannot be empty here, since GetBendExtremityTypeParm has just succeeded and needs
  // it. In a newer part the factory gave the parameter a range up to the last type, so the value
  // can be stored directly.
  if (!GetParametersFeature()->IsOfLateType(kOlderPart)) return parm->Valuate(type + 1);

  const int stored = type + 1;
  // The range has to grow before the value is stored, or the value would lie outside it. Type 6 is
  // stored as 7: if the range ends at 6, its upper bound becomes 7, while the lower bound and the
  // kinds of both bounds stay. Up to a stored 6, or without a range, nothing is adjusted.
  if (ZELPwuRange* const range = stored > 6 ? parm->GetRange() : nullptr) {    // made when there were six types
    double lowest, highest;
    int kindOfLowest, kindOfHighest;
    range->GetBounds(lowest, kindOfLowest, highest, kindOfHighest);
    if (stored > highest) range->SetBounds(lowest, kindOfLowest, stored, kindOfHighest);
  }
  const HRESULT status = parm->Valuate(stored);
  // A relation that drives the parameter is switched off once the new value is stored. If storing
  // fails, the relation stays as it was.
  const ZELIPwuRelation_var driving = SUCCEEDED(status) ? parm->GetDrivingRelation() : nullptr;
  if (driving) driving->Deactivate();
  return status;
}

HRESULT ZELEJovParameter::GetStampingStandardParm(int kind, ZELISpecObject_var& parm)
{
  parm = nullptr;
  const ZELISpecObject_var feature = GetParametersFeature();
  if (!feature) return E_FAIL;
  if (feature->IsOfLateType(kOlderPart)) {
    const auto& kinds = ZELSmGetStampKinds();
    // An older part has one attribute for each kind of stamp, and the table gives its name. A kind
    // that is not in the table is E_FAIL.
    const auto known = std::ranges::find(kinds, kind, &ZELSmStampKind::kind);
    return known == kinds.end() ? E_FAIL : GetNamedParameter(feature, known->standard, parm);
  }
  ZELISmStampingParameters_var set;
  const HRESULT status = FindSet(feature, "ZELJov_StampingParameters", set);
  return FAILED(status) ? status : set->GetStandardParm(kind, parm);
}

namespace {

// The sets that a part does not have yet. They follow its standards, if it has any.
HRESULT AddMissingSets(const ZELISpecObject_var& feature, const ZELISHMPartRequest_var& request, bool& isNewPart)
{
  const ZELIJov_Factory_var factory = feature->GetFeatContainer();
  // Appends a set to the part and then lets it connect its standard table. Appending decides the
  // result; a set that manages no tables is simply left without one, and a null set from the
  // factory is a failure.
  const auto add = [&](const ZELISpecObject_var& set) {
    const HRESULT status = set ? request->AppendParameterSet(set) : E_FAIL;
    ZELIDesignTable_var unused;
    if (const ZELISmManageStandardTables_var tables = SUCCEEDED(status) ? set : nullptr) tables->ConnectStandardTable(unused);
    return status;
  };
  ZELISmBendingParameters_var bending;
  ZELISmStampingParameters_var stamping;
  ZELISmHolePropertiesParameters_var holes;
  // The bending set marks a new part. A part that has it but lacks another set gets that set below
  // without counting as new, so its values are not preset again.
  isNewPart = FAILED(FindSet(feature, "ZELJov_BendingParameters", bending));
  // Appended directly and not through add, so no standard table is connected for this set.
  if (isNewPart)
    if (const HRESULT status = request->AppendParameterSet(factory->CreateBendingParameters(1)); FAILED(status)) return status;
  if (FAILED(FindSet(feature, "ZELJov_StampingParameters", stamping)))
    if (const HRESULT status = add(factory->CreateStampingParameters(1)); FAILED(status)) return status;
  if (FAILED(FindSet(feature, "ZELJov_HolePropertiesParameters", holes)))
    if (const HRESULT status = add(factory->CreateHolePropertiesParameters(1)); FAILED(status)) return status;
  return S_OK;
}

// What the company presets for a new part. The designer is told what cannot be used, and goes on without it.
void TakePresets(const ZELISpecObject_var& feature, const ZELISHMPartRequest_var& request, const ZELISpecObject_var& part)
{
  ZELMfWarn(feature, ZELSm_DefaultValues::GetFaults());
  // Offline, neither rules nor default values are taken. The designer is warned if the setting for
  // a folder is present all the same.
  if (!ZELOmyOnlineOfflineSwitch::IsOnline()) {
    if (const char* const folder = ZELGetEnv("ZELSmSetupData"))
      ZELMfWarn(feature, ZELUnicodeString("The setting \"ZELSmSetupData\" names no folder: \"") + folder + "\"");
    return;
  }
  ZELJovSetupDataManagementTools company;
  ZELUnicodeString message;
  // The rules must come before the default values. SetDefaultValues leaves alone what a rule
  // drives; in the reverse order ImportRules would take the default values for changes made to the
  // part, write them back and so switch the rules off.
  company.ImportRules(part, message);
  ZELMfWarn(feature, message);
  ZELListValZELISpecObject_var others;
  request->GetObjects(ZELISHMParameter::ClassId(), others);
  // A part with such parameters has its rules by now but gets no default values.
  if (std::ranges::any_of(others, [](const auto& object) { return object->GetLateType() == "ZELKel_JoggleParameters"; })) return;
  const ZELISpecObject_var father = feature->GetFather();
  // Below a tool's feature the values belong to that feature and not to the part. A failure here
  // can also mean that usable values were set and others were not, so it becomes a warning and
  // does not stop the part.
  const HRESULT status = company.SetDefaultValues(father && father->IsOfLateType("ZELSmParametersFeatureForTool") ? father : part);
  if (const ZELError_var reason = FAILED(status) ? ZELError::ZELGetLastError(status) : nullptr) ZELMfWarn(feature, reason->GetNLSMessage());
}

}

HRESULT ZELEJovParameter::InitParameterSets()
{
  const ZELISpecObject_var feature = GetParametersFeature();
  // An older part has no sets to add, and a part without the feature has nowhere to put them. Both
  // are a success, so callers need not test for them.
  if (!feature || !feature->IsOfLateType(kRoot)) return S_OK;
  const ZELISpecObject_var part = ZELIMechanicalFeature_var(feature)->GetPart(), father = feature->GetFather();
  // The sets are appended to the feature's father if it has one, otherwise to the part.
  const ZELISHMPartRequest_var request = father ? father : part;
  if (!request || !ZELIJov_Factory_var(feature->GetFeatContainer())) return S_OK;
  bool isNewPart = false;
  if (const HRESULT status = AddMissingSets(feature, request, isNewPart); FAILED(status)) return status;
  // Presets are taken once, when the bending set is first added. Later calls find that set and
  // leave the part's values alone. What goes wrong with presets does not change the result.
  if (isNewPart && part) TakePresets(feature, request, part);
  return S_OK;
}
