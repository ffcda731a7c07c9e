// What decides how long a rolled wall is in the flat pattern: its K factor and the company's bend table.
#include "ZELJovDFeature_Model_Extrude/src/RolledSheet.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

// Its length always follows from the K factor.
const ZELSmKFactorNames& GetNames()
{
  static const ZELSmKFactorNames names = [] {
    ZELSmKFactorNames own = ZELSmNewRootManageKFactorImpl::GetDefaultNames();
    own.kFactor.formula = "RolledWall_KFactorFormula";
    own.kFactor.comment = "RolledWall KFactor computation formula";
    own.kFactorRadius = {"", "RolledWall_KFactorRadius", "DefaultValue", "Default value for feature parameter is SheetMetal parameter"};
    own.developType = own.allowance = own.deduction = {};
    return own;
  }();
  return names;
}

// Up to the level before this one tables list rolled walls by the radius of their profile.
constexpr short kListsInnerRadius = 112;

}

class ZELJov_RolledWallManageKFactorImpl : public ZELSmNewRootManageKFactorImpl
{
public:
  ZELJov_RolledWallManageKFactorImpl() : ZELSmNewRootManageKFactorImpl(GetNames()) {}
};

class ZELEJov_RolledWallManageDesignTableImpl : public ZELSmManageDesignTableImpl
{
protected:
  ZELUnicodeString GetBendTableAttrName() override { return "RolledWall_DeductionTable"; }
  bool MustBeListed() override { return false; }           // it may have any radius
};

// One K factor holds for the whole wall, whatever the face.
class ZELJovRolledWallReadValuesImpl : public virtual ZELISmFeatureReadValues
{
public:
  HRESULT GetKFactor(double& kFactor, const ZELISpecObject_var&, ZELIn<ZELFace>) override
  {
    const ZELISpecObject_var wall(this);
    const ZELISmManageDesignTable_var table = wall;
    const ZELISmManageKFactor_var own = wall;
    const std::optional<RolledSheet> sheet = RolledSheet::Of(wall);
    if (!sheet || !table || !own) return E_FAIL;

    const bool isOld = ZELSHMSoftwareConfiguration(wall).GetLevel() < kListsInnerRadius;
    const double listed = isOld ? sheet->profile.GetRadius() : sheet->innerRadius;
    const double openAngle = 180 - sheet->profile.GetAngle() * ZELRadianToDegree;
    unsigned char found = 0;
    const HRESULT status = table->GetKFactor(listed, sheet->thickness, openAngle, kFactor, found);
    return FAILED(status) || found ? status : own->GetKFactor(sheet->innerRadius, openAngle, kFactor);
  }
};

ZEL_CHAINED(ZELISmManageKFactor, ZELJov_RolledWallManageKFactorImpl, "ZELJov_RolledWall")
ZEL_CHAINED(ZELISmRootManageKFactor, ZELJov_RolledWallManageKFactorImpl, "ZELJov_RolledWall")
ZEL_DIRECT(ZELISmManageDesignTable, ZELEJov_RolledWallManageDesignTableImpl, "ZELJov_RolledWall")
ZEL_DIRECT(ZELISmFeatureReadValues, ZELJovRolledWallReadValuesImpl, "ZELJov_RolledWall")
