/*
 * Stores and reads the sheet-metal parameters of a part. A holder feature below the part carries
 * them, both as children and through named attributes. Requests to the part or to the holder first
 * look up the holder that applies, then follow an attribute to the parameter, and only then read
 * or set its value. CreateParameters has to run before values can be set, and parameter sets are
 * added below the holder afterwards. ZELSmSMParameters does the same lookup once for a feature and
 * keeps the result for its reads.
 */
#include "sheet-metal/PartParameters.h"
#include "geometry/ZELMath.h"
#include "knowledge/ZELIDesignTable.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELIPwuRelation.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

constexpr char kHolder[] = "SHM_PartParameters";           // the type of what holds parameters
constexpr char kStandards[] = "StandardsTable";            // its table, on which each set depends too

// Returns the first descendant of the given type, or null if there is none or the father is null.
ZELISpecObject_var FindBelow(const ZELISpecObject_var& father, const char* lateType)
{
  ZELListValZELISpecObject_var children;
  if (const ZELINewDescendants_var descendants = father) descendants->GetDescendants(ZELISpecObject::ClassName(), children);
  const auto found =
    std::find_if(children.begin(), children.end(), [&](const auto& child) { return child->IsOfLateType(lateType); });
  return found == children.end() ? nullptr : *found;
}

// What holds the parameters that apply to the object: the nearest holder above it, or else that of its part.
ZELISpecObject_var FindParameters(const ZELISpecObject_var& object)
{
  // The walk begins with the object itself, so a holder finds itself at once. At each step an
  // extended feature goes before the father, so a feature that extends another is led to the
  // parameters of that one.
  for (ZELISpecObject_var above = object; above;
       above = above->GetExtendedFeature() ? above->GetExtendedFeature() : above->GetFather())
    if (above->IsOfLateType(kHolder)) return above;
  const ZELISpecObject_var part = PartOf(object);
  return part && part->IsOfLateType(kHolder) ? part : FindBelow(part, kHolder);
}

// Clears the caller's handle on failure, so that no parameter from an earlier call is left in it.
HRESULT ReadParm(const ZELISpecObject_var& holder, const char* attribute, ZELISpecObject_var& parameter)
{
  const ZELISpecAttrAccess_var access = holder;
  parameter = access ? access->GetSpecObject(access->GetAttrKey(attribute)) : nullptr;
  return parameter ? S_OK : E_FAIL;
}

HRESULT ReadValue(const ZELISpecObject_var& holder, const char* attribute, double& stored)
{
  ZELISpecObject_var parameter;
  // The status needs no check: a failed lookup leaves a null parameter, on which GetLengthValue
  // fails without touching the caller's value. The K factor is read this way too, as the stored
  // value is passed on unscaled.
  ReadParm(holder, attribute, parameter);
  return ZELSmParameterTools::GetLengthValue(parameter, stored);
}

class PartParameters : public virtual ZELISmParameter, public virtual ZELISHMPartRequest
{
public:
  HRESULT CheckParameters() override { return Holder() ? S_OK : E_FAIL; }
  HRESULT CreateParameters() override;
  // The comma runs the assignment first; the status then comes from CheckParameters, so a missing
  // holder gives a null object and E_FAIL.
  HRESULT GetKFactorObject(ZELISpecObject_var& object) override { return object = Holder(), CheckParameters(); }

  HRESULT GetThicknessParm(ZELISpecObject_var& parameter) override { return ReadParm(Holder(), "Thickness", parameter); }
  HRESULT GetThickness(double& value) override { return ReadValue(Holder(), "Thickness", value); }
  // Callers give millimetres but Valuate takes metres, so 2 becomes 0.002. The getter returns the
  // stored value, which is already in millimetres, and must not be scaled back. The K factor has
  // no unit and is passed on as it is.
  HRESULT SetThickness(const double& value) override { return SetValue("Thickness", value / 1000); }
  HRESULT GetKFactorParm(ZELISpecObject_var& parameter) override { return ReadParm(Holder(), "KFactor", parameter); }
  HRESULT GetKFactor(double& value) override { return ReadValue(Holder(), "KFactor", value); }
  HRESULT SetKFactor(const double& value) override { return SetValue("KFactor", value); }
  HRESULT GetDefaultBendRadiusParm(ZELISpecObject_var& parameter) override
  {
    return ReadParm(Holder(), "DefaultBendRadius", parameter);
  }
  HRESULT GetDefaultBendRadius(double& value) override { return ReadValue(Holder(), "DefaultBendRadius", value); }
  HRESULT SetDefaultBendRadius(const double& value) override { return SetValue("DefaultBendRadius", value / 1000); }

  HRESULT GetDesignTable(ZELIDesignTable_var&) override;
  HRESULT GetBendingParameters(ZELISmBendingParameters_var& set) override { return FindSet(set); }
  HRESULT GetHoleStandard(ZELUnicodeString& standard, const int& kind) override;
  HRESULT GetStampingStandardParm(const int& kind, ZELISpecObject_var&) override;
  HRESULT CheckCompatibility(const unsigned char&, const unsigned char&) override;

  HRESULT AppendParameterSet(const ZELISpecObject_var& set) override;
  HRESULT GetObjects(const ZELIID&, ZELListValZELISpecObject_var&) override;

private:
  // Looked up anew for each request and not cached, so a holder created in the meantime is found.
  ZELISpecObject_var Holder() const { return FindParameters(ZELISpecObject_var(this)); }
  HRESULT SetValue(const char* attribute, double value);

  // Finds a set by the interface it answers, anywhere below the holder. If several answer, the
  // first is taken; lists count from 1. Without a holder the list stays empty and the call fails.
  template <class Set> HRESULT FindSet(ZELHandle<Set>& set)
  {
    set = nullptr;
    ZELListValZELISpecObject_var sets;
    if (const ZELINewDescendants_var descendants = Holder()) descendants->GetDescendants(Set::ClassName(), sets);
    if (sets.Size()) set = sets[1];
    return set ? S_OK : E_FAIL;
  }
};

// The parameter becomes a child of the holder and the target of its attribute. ReadParm goes by
// the attribute, so the child alone would not be found.
void CreateParm(const ZELISpecObject_var& holder, const char* attribute, const ZELIPwuParm_var& parameter, const ZELPwuRange& range)
{
  parameter->SetRange(range);
  ZELIDescendants_var(holder)->Append(parameter);
  const ZELISpecAttrAccess_var access = holder;
  access->SetSpecObject(access->GetAttrKey(attribute), parameter);
}

}

ZEL_DIRECT(ZELISmParameter, PartParameters, "SHM_PartParameters", "MechanicalPart")
ZEL_DIRECT(ZELISHMPartRequest, PartParameters, "SHM_PartParameters", "MechanicalPart")

HRESULT PartParameters::CreateParameters()
{
  // Makes repeated calls harmless: existing parameters are kept with their values, and no second
  // holder appears.
  if (Holder()) return S_OK;
  const ZELISpecObject_var part(this);
  const ZELIContainer_var container = part->GetFeatContainer();
  const ZELIPwuParmFactory_var factory = container;
  if (!factory) return E_FAIL;
  const ZELISpecObject_var holder = ZELSHM_ForAllFactory().InstanciateSHMParameterStartUpByOsm(
    "ZELSmNewCatalogueStartUps.feat", "ZELSheetMetalRootParameters", container);

  const double resolution = ZELGetDefaultTolerance().GetLength();                 // a thinner sheet has no two sides
  // Initial lengths are in metres: 0.002 is 2 mm and 0.004 is 4 mm. The thickness must lie above
  // the tolerance, whereas a bend radius of exactly 0 is allowed.
  CreateParm(holder, "Thickness", factory->CreateLength("Thickness", 0.002), {resolution, ZELPwuRange::Excluded});
  CreateParm(holder, "DefaultBendRadius", factory->CreateLength("DefaultBendRadius", 0.004), {0, ZELPwuRange::Included});
  CreateParm(holder, "KFactor", factory->CreateReal("KFactor", 0.5), ZELPwuRange::Between(0, 1));
  CreateParm(holder, "DevelopType", factory->CreateInteger("DevelopType", ZELISmRootManageKFactor::ByKFactor),
             ZELPwuRange::Between(ZELISmRootManageKFactor::ByKFactor, ZELISmRootManageKFactor::ByDeduction));
  // The holder is attached only after its parameters are in place, and the container is
  // initialised only if attaching succeeded.
  if (const HRESULT status = ZELIDescendants_var(part)->Append(holder); FAILED(status)) return status;
  if (const ZELISHMContainerInit_var first = container) first->InitContainer();          // it holds sheet metal from now on
  return S_OK;
}

HRESULT PartParameters::SetValue(const char* attribute, double value)
{
  const ZELISpecObject_var holder = Holder();
  if (!holder) return ZELError::GetReturn(0, ZELMake<ZELSmModelInputError>("NoSheetMetalParameters", "ZELSmModelInputError"));
  ZELISpecObject_var object;
  if (const HRESULT status = ReadParm(holder, attribute, object); FAILED(status)) return status;
  const ZELIPwuParm_var parameter = object;
  // The value is set before the driving relation is looked at. If Valuate fails, that relation
  // stays active and its status is returned; if it succeeds, a formula or rule is switched off so
  // that it cannot write over the new value.
  const HRESULT status = parameter->Valuate(value);
  const ZELIPwuRelation_var driving = SUCCEEDED(status) ? parameter->GetDrivingRelation() : nullptr;
  if (driving && !ZELIDesignTable_var(driving)) driving->Deactivate();         // a table keeps driving the others
  return status;
}

HRESULT PartParameters::GetDesignTable(ZELIDesignTable_var& standards)
{
  ZELISpecObject_var table;
  const HRESULT status = ReadParm(Holder(), kStandards, table);
  standards = table;
  return status;
}

HRESULT PartParameters::GetHoleStandard(ZELUnicodeString& standard, const int& kind)
{
  // Cleared first, so that a failure leaves no old text. A missing hole set is an error, but a
  // kind without a standard is not: the call returns S_OK and the text stays empty.
  standard.clear();
  ZELISmHolePropertiesParameters_var set;
  if (const HRESULT status = FindSet(set); FAILED(status)) return status;
  ZELISpecObject_var parameter;
  if (SUCCEEDED(set->GetStandardParm(kind, parameter))) ZELSmParameterTools::GetStringValue(parameter, standard);
  return S_OK;
}

HRESULT PartParameters::GetStampingStandardParm(const int& kind, ZELISpecObject_var& parameter)
{
  // Cleared here because the set, which would otherwise fill it, may be missing. Unlike for holes,
  // the status of the set's own lookup is passed on.
  parameter = nullptr;
  ZELISmStampingParameters_var set;
  const HRESULT status = FindSet(set);
  return FAILED(status) ? status : set->GetStandardParm(kind, parameter);
}

HRESULT PartParameters::CheckCompatibility(const unsigned char&, const unsigned char&)
{
  // Starting from 0 makes a failed read count as incompatible, since GetThickness then leaves the
  // value alone. Neither argument affects the answer.
  double thickness = 0;
  GetThickness(thickness);
  return thickness > 0 ? S_OK : E_FAIL;
}

HRESULT PartParameters::AppendParameterSet(const ZELISpecObject_var& set)
{
  const ZELISpecObject_var holder = Holder();
  if (!holder || !set) return E_FAIL;
  if (const HRESULT status = ZELIDescendants_var(holder)->Append(set); FAILED(status)) return status;
  const ZELISpecAttrAccess_var access = set;
  // The attribute must be on the set before its key can be fetched. Connecting it to the holder's
  // attribute of the same name makes the set depend on the standards table as well.
  access->AddAttribute(kStandards, ZELAttrKind::Link);
  return access->Connect(access->GetAttrKey(kStandards), holder, ZELISpecAttrAccess_var(holder)->GetAttrKey(kStandards));
}

// Goes up to the part first, so the holder gives the same objects as the part and not just those
// below itself.
HRESULT PartParameters::GetObjects(const ZELIID& id, ZELListValZELISpecObject_var& objects)
{
  objects.RemoveAll();
  ZELIDescendants_var(PartOf(ZELISpecObject_var(this)))->GetAllChildren(id.name, objects);
  return S_OK;
}

// The holder is looked up once, here. If the feature later comes under other parameters,
// SetFeature must be called to notice it.
ZELSmSMParameters::ZELSmSMParameters(const ZELISpecObject_var& anything) : parameters(FindParameters(anything)) {}

// Keeps the previous parameters when none apply to the new feature, so a successful read
// afterwards does not prove that the feature has parameters of its own.
void ZELSmSMParameters::SetFeature(const ZELISpecObject_var& feature)
{
  if (const ZELISpecObject_var applying = FindParameters(feature)) parameters = applying;
}

HRESULT ZELSmSMParameters::GetThickness(double& millimetres) const
{
  return ReadValue(parameters, "Thickness", millimetres);
}

HRESULT ZELSmSMParameters::GetDefaultRadius(double& millimetres) const
{
  return ReadValue(parameters, "DefaultBendRadius", millimetres);
}

HRESULT ZELSmSMParameters::GetThicknessParm(ZELISpecObject_var& parameter) const
{
  return ReadParm(parameters, "Thickness", parameter);
}

HRESULT ZELSmSMParameters::GetDefaultRadiusParm(ZELISpecObject_var& parameter) const
{
  return ReadParm(parameters, "DefaultBendRadius", parameter);
}

HRESULT ZELSmSMParameters::GetKFactorParm(ZELISpecObject_var& parameter) const
{
  return ReadParm(parameters, "KFactor", parameter);
}

HRESULT ZELSmSMParameters::GetDevelopLengthTypeParm(ZELISpecObject_var& parameter) const
{
  return ReadParm(parameters, "DevelopType", parameter);
}

HRESULT ZELSmSMParameters::GetShePart(ZELISpecObject_var& holder) const { return holder = parameters, holder ? S_OK : E_FAIL; }

// Tests the type of the object itself, not of what lies above it; null gives 0.
unsigned char ZELSmSMParameters::IsSecondarySheetMetalParameters(const ZELISpecObject_var& object) const
{
  return object && object->IsOfLateType("ZELSmParametersFeatureForTool");
}

// Gives the number as stored, without conversion, and leaves the caller's variable alone on
// failure, so a default set beforehand survives.
HRESULT ZELSmParameterTools::GetLengthValue(const ZELISpecObject_var& parameter, double& stored)
{
  const ZELIParmAsStored_var value = parameter;
  if (!value) return E_FAIL;
  stored = value->GetStoredValue();
  return S_OK;
}

// Divides by 1000 because Valuate takes metres: 1.5 mm is passed as 0.0015. Unlike
// PartParameters::SetValue, it leaves a driving relation active.
HRESULT ZELSmParameterTools::SetLengthValueInMM(const ZELISpecObject_var& parameter, double millimetres)
{
  const ZELIPwuParm_var value = parameter;
  return value ? value->Valuate(millimetres / 1000) : E_FAIL;
}

HRESULT ZELSmParameterTools::GetStringValue(const ZELISpecObject_var& parameter, ZELUnicodeString& text)
{
  const ZELIPwuParm_var value = parameter;
  if (!value) return E_FAIL;
  text = value->GetValue()->AsString();
  return S_OK;
}
