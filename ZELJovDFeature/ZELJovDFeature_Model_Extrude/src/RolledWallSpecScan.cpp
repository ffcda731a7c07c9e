// The inputs and values of a rolled wall, with the roles that they play for it.
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetSpecScan.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/LightPreview.h"
#include "sheet-metal/ParameterManagers.h"

class ZELEJovRolledWallSmSpecScan : public SweptSheetSpecScan
{
public:
  ZELEJovRolledWallSmSpecScan() : SweptSheetSpecScan("ZELEJovRolledWallSmSpecScan") {}

  void GetFeatureNLSName(ZELUnicodeString& name) override { name = ZELJov_FeatureDefs("JovRolledWall").GetNLSPublicName(); }

protected:
  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    ZELISpecObject_var kFactor, point;
    if (const ZELISmManageKFactor_var manager{this}) manager->GetKFactorParm(kFactor);
    if (parents.Locate(kFactor)) parents.ModifyRoleOfGivenAttr(kFactor, GetText("KFactor"), {});
    else parents.Append(kFactor, GetText("KFactor"));

    DescribeProfile(parents);
    for (const int side : {0, 1}) DescribeLimit(side, parents);
    ZELIJov_RolledWall_var(this)->GetFixedPoint(point);
    parents.ModifyRoleOfGivenAttr(point, GetText("ZELEJovRolledWallSmSpecScan.UnfoldRefPoint"), {});
    return S_OK;
  }

  HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    if (direction != ZELAttrInOut::In) return S_OK;
    int side = -1, reference = -1;
    ZELIJov_Extrude_var(this)->GetExtrudeType(side);
    ZELIJov_RolledWall_var(this)->GetUnfoldReference(reference);
    Describe(values, "Extrude_ExtrudeType", side == ZELIJov_Extrude::Middle ? "true" : "false",
             GetText("ZELEJovRolledWallSmSpecScan.Symmetrical"));
    Describe(values, "RolledWall_UnfoldReference", NameOf(reference), GetText("ZELEJovRolledWallSmSpecScan.UnfoldRef"));
    DescribeLimitTypes(values);
    return S_OK;
  }

private:
  static ZELUnicodeString NameOf(int reference)
  {
    switch (reference) {
      case ZELIJov_RolledWall::Start: return GetText("ZELEJovRolledWallSmSpecScan.UnfoldRef.Start");
      case ZELIJov_RolledWall::End: return GetText("ZELEJovRolledWallSmSpecScan.UnfoldRef.End");
      case ZELIJov_RolledWall::Middle: return GetText("ZELEJovRolledWallSmSpecScan.UnfoldRef.Middle");
      case ZELIJov_RolledWall::Point: return GetText("ZELEJovRolledWallSmSpecScan.UnfoldRef.UserDefined");
      default: return {};
    }
  }
};

ZEL_DIRECT(ZELISmSpecScan, ZELEJovRolledWallSmSpecScan, "ZELJov_RolledWall")
