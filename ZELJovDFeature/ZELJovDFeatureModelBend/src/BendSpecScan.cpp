// The inputs and values of a bend, with the roles that they play for it.
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "interfaces/ZELIJovConicalBendSurf.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/LightPreview.h"
#include "sheet-metal/ParameterManagers.h"

// Describes a bend to the specification scan: its public name, its parents with their roles, its
// supports as readable text, and the child features to look into. FilterOutParentListByFeature
// takes out entries that are internal or merely stand behind a chosen face, and
// UpdateParentsWithRoles labels the chosen supports and adds the parameters. The class keeps no
// data: its methods ask the bend afresh, and get the shape and the angle from the surface that
// ZELJovBendSurfaceOf finds.
class ZELEJovBendSpecScan : public ZELSmSpecScanAdaptor
{
public:
  void GetFeatureNLSName(ZELUnicodeString& name) override
  {
    // The general name stands unless the surface proves to be cylindrical or conical, so a bend
    // without a surface still gets a name.
    ZELJov_FeatureDefs kind("ShmBend");
    const ZELIJovLightBendSurf_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this));
    if (surface && surface->IsCylindrical()) kind.SetName("ShmCylindricalBend");
    else if (surface && surface->IsConical()) kind.SetName("ShmConicalBend");
    name = kind.GetNLSPublicName();
  }

protected:
  // The supports are listed as the faces that were chosen, not as the features behind them.
  HRESULT FilterOutParentListByFeature(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJovBend_var bend(this);
    if (!bend) return E_FAIL;
    ZELISpecObject_var first, second, chosenFirst, chosenSecond, input, angle;
    bend->GetFSurSupport1(first);
    bend->GetFSurSupport2(second);
    bend->GetRSurSupport1(chosenFirst);
    bend->GetRSurSupport2(chosenSecond);
    // The two differ when a face was picked: for a face of Wall.1 the maker Wall.1 is removed and
    // the face stays. If Wall.1 itself was chosen, both are the same object, and removing it would
    // lose the support.
    if (first != chosenFirst) parents.RemoveGivenAttrEntry(first);
    if (second != chosenSecond) parents.RemoveGivenAttrEntry(second);
    const ZELISpecObject_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this));
    if (const ZELIJovBendSurf_var geometry = surface) geometry->GetSupportIN(input);
    if (const ZELIJovConicalBendSurf_var cone = surface) cone->GetAngleParm(angle);
    // The input of the surface, the surface itself and the angle of a cone serve the construction
    // of the bend and are not parents that the user gave it.
    for (const ZELISpecObject_var& internal : {input, surface, angle}) parents.RemoveGivenAttrEntry(internal);
    return S_OK;
  }

  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJovBend_var bend(this);
    if (!bend) return E_FAIL;
    ZELISpecObject_var first, second, kFactor, angle;
    bend->GetRSurSupport1(first);
    bend->GetRSurSupport2(second);
    // These are the chosen elements that the filter above leaves in the list, so the labels must
    // be set on them and not on their makers.
    parents.ModifyRoleOfGivenAttr(first, GetText("ZELEJovBendSpecScan.Support1Face"), {});
    parents.ModifyRoleOfGivenAttr(second, GetText("ZELEJovBendSpecScan.Support2Face"), {});
    if (const ZELISmManageKFactor_var manager = bend) manager->GetKFactorParm(kFactor);
    // The K factor can already be among the parents. It then gets a new role in place, as
    // appending it would list it twice.
    if (parents.Locate(kFactor)) parents.ModifyRoleOfGivenAttr(kFactor, GetText("KFactor"), {});
    else parents.Append(kFactor, GetText("KFactor"));
    // The opening angle is a parameter of the surface, so it has to be fetched there and not from
    // the bend.
    if (const ZELIJovBendSurf_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this))) surface->GetOpenAngleParm(angle);
    parents.Append(angle, GetText("ZELEJovBendSpecScan.Angle"));
    return S_OK;
  }

  HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    const ZELIJovBend_var bend(this);
    if (!bend) return E_FAIL;
    // The supports are inputs; for another direction the list stays as it came.
    if (direction != ZELAttrInOut::In) return S_OK;
    ZELISpecObject_var first, second;
    bend->GetRSurSupport1(first);
    bend->GetRSurSupport2(second);
    values.Append({"Support_1", GetSupportDisplayName(first), GetText("ZELEJovBendSpecScan.Support1")});
    values.Append({"Support_2", GetSupportDisplayName(second), GetText("ZELEJovBendSpecScan.Support2")});
    return S_OK;
  }

  HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    // These orientations are sides stored as numbers, which the bend computes from its geometry,
    // so they would tell the reader of the inputs nothing.
    if (direction == ZELAttrInOut::In)
      RemoveAttrFromPrimitiveAttrInfoList(
        values, {"Bend_FirstOrientation", "Bend_SecondOrientation", "BendSurf_FirstOrientation", "BendSurf_SecondOrientation"});
    return S_OK;
  }

  void GetChildSpecsToConsiderForMoreAttrInfo(ZELListValZELISpecObject_var& children) override
  {
    // The surface has parameters of its own, such as the opening angle, which a scan of the bend
    // alone would miss.
    if (const ZELISpecObject_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this))) children.Append(surface);
    GetListOfBendExtremityToExport(children);
  }

  void GetListOfBendExtremityToExport(ZELListValZELISpecObject_var& ends) override
  {
    // The ends are gathered in a separate list, so that entries which the caller already has
    // survive whatever GetExtremities does to its argument.
    ZELListValZELISpecObject_var own;
    if (const ZELIJovBend_var bend{this}) bend->GetExtremities(own);
    ends.Append(own);
  }

private:
  static ZELUnicodeString GetText(const char* key) { return GetResourceValueFromKey("ZELJovSpecScan", key); }

  // "Wall.1", "Wall.1/Face", and before them the place of a wall that does not stand beside the bend.
  ZELUnicodeString GetSupportDisplayName(const ZELISpecObject_var& support) const
  {
    const ZELISpecObject_var bend(this);
    if (!bend || !support) return {};
    const ZELISpecObject_var maker = ZELMfMakerOf(support);
    // Without a maker there is no feature to name, so the plain word for a face has to do.
    if (!maker) return GetText("ZELEJovBendSpecScan.Face");
    const ZELISpecObject_var place = maker->GetFather();
    // A face of Wall.1 that stands in Body.2, while the bend stands in Body.1, gives
    // "Body.2/Wall.1/Face". The whole Wall.1 in the same body as the bend gives "Wall.1", since
    // its place is the same and the maker is the support itself.
    return (place && place != bend->GetFather() ? ZELSpecNameOf(place) + "/" : "") + ZELSpecNameOf(maker) +
           (maker != support ? "/" + GetText("ZELEJovBendSpecScan.Face") : "");
  }
};
ZEL_DIRECT(ZELISmSpecScan, ZELEJovBendSpecScan, "ZELJov_Bend")
