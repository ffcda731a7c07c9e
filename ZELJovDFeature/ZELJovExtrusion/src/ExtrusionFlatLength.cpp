// What decides how long the bends of an extrusion are in the flat pattern: K factor, allowance or deduction, and the company's bend table.
#include "ZELJovExtrusion/src/ExtrusionFlatLength.h"
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ParameterManagers.h"

// From these levels of the sheet-metal software on, bend tables list the open angle, not the one by which a bend turns, and the value of a
// single bend counts before them.
constexpr short kListsOpenAngle = 332, kPrefersOwnValues = 412;

HRESULT GetKFactorOfExtrusion(const ZELISpecObject_var& extrusion, double thickness, double radius, double angle, const double* ownValue,
                              double& kFactor)
{
  const ZELSHMSoftwareConfiguration software(extrusion);
  const bool byOpenAngle = software.GetLevel() >= kListsOpenAngle || software.GetLevelFrom(ZELSmModifExtrusion1) >= 1;
  const double degrees = (byOpenAngle ? ZELPI - angle : angle) * ZELRadianToDegree;
  const bool prefersOwn = ownValue && software.GetLevel() >= kPrefersOwnValues;
  kFactor = 0;
  unsigned char isInTable = 0;
  if (const ZELISmManageDesignTable_var table = extrusion; table && !prefersOwn)
    if (const HRESULT status = table->GetKFactor(radius, thickness, degrees, kFactor, isInTable); FAILED(status)) return status;
  const ZELISmManageKFactor_var manager = extrusion;
  if (ownValue && !isInTable) {
    kFactor = *ownValue;
    if (manager && manager->GetDevelopType() != ZELISmRootManageKFactor::ByKFactor)
      return manager->GetDevelopTypeKFactor(*ownValue, radius, degrees, kFactor);
  }
  else if (!isInTable && manager) return manager->GetKFactor(radius, degrees, kFactor);
  return S_OK;
}

static const ZELSmKFactorNames& GetNames()
{
  static const ZELSmKFactorNames names = [] {
    ZELSmKFactorNames changed = ZELSmNewRootManageKFactorImpl::GetDefaultNames();
    changed.kFactor.formula = "Kfacteur_Part_vs_Local";
    changed.kFactorRadius = {};
    changed.developType = {"Extrude_FlatLengthComputeMode", "Extrude_FlatLengthComputeMode", "ExtrusionFlatLengthComputeModeFormula",
                           "Extrusion Flat Length Compute Mode computation formula"};
    changed.allowance = {"Extrude_Allowance", "Extrude_Allowance", "ExtrusionAllowanceFormula", "Extrusion Allowance computation formula"};
    changed.deduction = {"Extrude_Deduction", "Extrude_Deduction", "ExtrusionDeductionFormula", "Extrusion Deduction computation formula"};
    changed.radiusFormulaHidden = false;
    return changed;
  }();
  return names;
}

class ZELEJovExtrusionKFactorImpl : public ZELSmNewRootManageKFactorImpl
{
public:
  ZELEJovExtrusionKFactorImpl() : ZELSmNewRootManageKFactorImpl(GetNames()) {}

protected:
  // An old extrusion shares the part's K factor: it gets one of its own, with the same value.
  HRESULT UpgradeParms() override
  {
    const ZELISpecObject_var extrusion(this);
    ZELISpecObject_var kFactor, standard, made;
    GetKFactorParm(kFactor);
    if (!kFactor || kFactor->GetFather() != extrusion) {
      double value = 0.5;
      if (SUCCEEDED(GetStandardKFactorParam(1, standard)) && standard) GetParmValue(standard, value);
      if (SUCCEEDED(CreateOnlyKFactorParm(value, made)) && made) SetKFactorParm(made);
    }
    const HRESULT status = ZELSmNewRootManageKFactorImpl::UpgradeParms();
    const ZELIJov_Extrude_var bends = extrusion;
    return bends ? bends->CreateLocalAllowanceAndDeduction() : status;
  }
};

class ZELEJovExtrusionManageDesignTableImpl : public ZELSmManageDesignTableImpl
{
protected:
  ZELUnicodeString GetBendTableAttrName() override { return "Extrude_DeductionTable"; }
};

ZEL_CHAINED(ZELISmManageKFactor, ZELEJovExtrusionKFactorImpl, "ZELJov_Extrusion")
ZEL_CHAINED(ZELISmRootManageKFactor, ZELEJovExtrusionKFactorImpl, "ZELJov_Extrusion")
ZEL_DIRECT(ZELISmManageDesignTable, ZELEJovExtrusionManageDesignTableImpl, "ZELJov_Extrusion")
