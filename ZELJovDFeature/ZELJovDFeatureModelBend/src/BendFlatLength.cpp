// What decides how long a bend is in the flat pattern: its K factor, allowance or deduction, and the company's bend table.
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

// Each entry gives the names of a parameter and then the name and comment of its formula. The
// radius is the exception in that its names belong to the cylindrical surface, not to the bend,
// which is why GetRadiusFeature below returns the surface.
const ZELSmKFactorNames kNames{
  .kFactor = {"Bend_KFactor", "Bend_KFactor", "BendKFactorFormula", "Bend KFactor computation formula"},
  .kFactorRadius = {"Bend_KFactorRadius", "Bend_KFactorRadius", "BendKFactorRadiusFormula", "Bend KFactor Radius computation formula"},
  .developType = {"Bend_FlatLengthComputeMode", "Bend_FlatLengthComputeMode", "BendFlatLengthComputeModeFormula",
                  "Bend Flat Length Compute Mode computation formula"},
  .allowance = {"Bend_Allowance", "Bend_Allowance", "BendAllowanceFormula", "Bend Allowance computation formula"},
  .deduction = {"Bend_FLCM_Deduction", "Bend_FLCM_Deduction", "BendFLCMDeductionFormula", "Bend FLCM Deduction computation formula"},
  .radius = {"CylindricalBendSurf_Radius", "CylindricalBendSurf_Radius", "CylindricalBendRadiusFormula",
             "CylindricalBendSurfFormulaComment"},
  .radiusFormulaHidden = true,
  .radiusAccess = 1,
};

}

class ZELJovBendManageKFactorImpl : public ZELSmManageKFactorImpl
{
public:
  ZELJovBendManageKFactorImpl() : ZELSmManageKFactorImpl(kNames) {}

protected:
  // Null for a surface that is not cylindrical, and for an object that is no bend.
  ZELISpecObject_var GetRadiusFeature() override
  {
    ZELISpecObject_var surface;
    if (const ZELIJovBend_var bend{this}) bend->GetSurface(surface);
    return ZELIJovCylindricalBendSurf_var(surface) ? surface : nullptr;
  }
  HRESULT GetAngle(double& degrees) override
  {
    degrees = 0;
    const ZELIJovBend_var bend(this);
    return bend ? bend->GetOpenAngle(degrees) : E_FAIL;
  }
};

// A cone has no single radius that a table could list. Of generated bends only that of a classic wall on edge has a table.
class ZELJovBendManageDesignTableImpl : public ZELSmManageDesignTableImpl
{
public:
  bool IsBendTableAllowed() override
  {
    const ZELISHM_InsideGenerative_var generated(this);
    // A bend that is not generated may have a table unless it is conical. For a generated one the
    // type of its generator decides, and if no generator is found the answer is no.
    if (!generated) return !IsAInternalConicalBend(ZELISpecObject_var(this));
    ZELISpecObject_var generator;
    generated->GetGenerativeFeature(generator);
    return generator && generator->IsOfLateType("ZELJov_WallOnEdge");
  }

protected:
  ZELUnicodeString GetBendTableAttrName() override { return "Bend_BendTable"; }
  ZELUnicodeString GetBendTableComment() override { return "Bend Table computation formula"; }
};

class ZELJovBendReadValuesImpl : public virtual ZELISmFeatureReadValues
{
public:
  // The bend table comes before the bend's own K factor. The table is asked only if radius,
  // thickness and angle are all known; a conical bend fails at GetCylinderData and so goes
  // straight to its own value. The feature and the face passed in are not used.
  HRESULT GetKFactor(double& kFactor, const ZELISpecObject_var&, ZELIn<ZELFace>) override
  {
    const ZELIJovBend_var bend(this);
    const ZELIJovCylindricalBend_var cylinder(this);
    const ZELISmManageDesignTable_var table(this);
    double radius, thickness, angle;
    // The order of these tests matters: the pointers are checked before they are used, and the
    // three values are read only after each call has succeeded, since they have no initial value.
    if (bend && cylinder && table && SUCCEEDED(cylinder->GetCylinderData(radius)) && SUCCEEDED(bend->GetThickness(thickness)) &&
        SUCCEEDED(bend->GetOpenAngle(angle))) {
      unsigned char found = 0;
      const HRESULT status = table->GetKFactor(radius, thickness, angle, kFactor, found);
      // Once the table has an entry its status is final, even a failure. If found stays 0, for
      // instance because the table has no row for this radius, the bend's own K factor below is
      // used instead.
      if (found) return status;
    }
    const ZELISmManageKFactor_var own(this);
    return own ? own->GetKFactor(kFactor) : E_FAIL;
  }
};

ZEL_CHAINED(ZELISmManageKFactor, ZELJovBendManageKFactorImpl, "ZELJov_Bend")
ZEL_CHAINED(ZELISmRootManageKFactor, ZELJovBendManageKFactorImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELISmManageDesignTable, ZELJovBendManageDesignTableImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELISmFeatureReadValues, ZELJovBendReadValuesImpl, "ZELJov_Bend")
