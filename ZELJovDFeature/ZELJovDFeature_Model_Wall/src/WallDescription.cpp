// What a wall tells other products about itself.
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/FeatureDescription.h"
#include "sketcher/ZELISketch.h"

// Names the profile as the wall's parent. The offset parameter and the neighbours are not reported
// here, but UpdateParentsWithRoles below does deal with them.
class ZELJov_WallAncestry : public virtual ZELIAncestry
{
public:
  using ZELIAncestry::GetParents;
  // The using declaration above keeps the other overloads of the base visible, which this one
  // would otherwise hide. The list is added to, not cleared.
  HRESULT GetParents(ZELListValZELBaseUnknown_var& parents) override
  {
    ZELISpecObject_var profile;
    ZELIJov_Wall_var(this)->GetProfile(profile);
    parents.Append(profile);
    return S_OK;
  }
};
ZEL_DIRECT(ZELIAncestry, ZELJov_WallAncestry, "ZELJov_Wall")

// A wall stands on a sketch, or on a face that another feature has made.
class ZELJovWallShapeFeatureProperties : public ZELESmShapeFeaturePropertiesAdaptor
{
public:
  HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var& sketches) override { return GiveProfile<ZELISketch>(sketches); }
  HRESULT GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var& faces) override { return GiveProfile<ZELIMfBRep>(faces); }
  // These two forms return the list without the status, so a profile of the wrong kind shows only
  // as an empty list.
  ZELListValZELISpecObject_var GiveMeYourSketches() override
  {
    ZELListValZELISpecObject_var sketches;
    GiveProfile<ZELISketch>(sketches);
    return sketches;
  }
  ZELListValZELISpecObject_var GiveMeYourBRepSpecifications() override
  {
    ZELListValZELISpecObject_var faces;
    GiveProfile<ZELIMfBRep>(faces);
    return faces;
  }

private:
  // Shared by the four queries above. Kind is the interface the profile must have, while Handle
  // follows from the list the caller passes. The result is at most one entry.
  template <class Kind, class Handle> HRESULT GiveProfile(ZELList<Handle>& list) const
  {
    // Cleared before the test, so a failure leaves an empty list and no entries from an earlier
    // call.
    list.RemoveAll();
    ZELISpecObject_var profile;
    ZELIJov_Wall_var(this)->GetProfile(profile);
    if (!ZELHandle<Kind>(profile)) return E_FAIL;
    list.Append(profile);
    return S_OK;
  }
};
// One class answers for both property interfaces, so a change to it shows in each.
ZEL_DIRECT(ZELIShapeFeatureProperties, ZELJovWallShapeFeatureProperties, "ZELJov_Wall")
ZEL_FORWARDING(ZELIShapeFeaturePropertiesPro, ZELJovWallShapeFeatureProperties, "ZELJov_Wall")

class ZELEJovWallFeatureToPattern : public ZELSmFeatureToPatternAdapter
{
public:
  // Patterns are supported for any wall, whatever its profile or position.
  HRESULT IsPatternSupported(unsigned char& supported) override { return supported = 1, S_OK; }
  // Hands on the wall's own direction and position unchanged, the same two values from which
  // CreateThickBody works out where the sheet lies.
  HRESULT GetShapeThickeningInfo(int& materialDirection, int& position) override
  {
    const ZELIJov_Wall_var wall(this);
    wall->GetMaterialDir(materialDirection);
    wall->GetPosition(position);
    return S_OK;
  }
};
ZEL_FORWARDING(ZELISmFeatureToPattern, ZELEJovWallFeatureToPattern, "ZELJov_Wall")

class ZELEJovWallSpecScan : public ZELSmSpecScanAdaptor
{
public:
  // The name is looked up in the message catalogue, so it can be translated without touching the
  // code.
  void GetFeatureNLSName(ZELUnicodeString& name) override { name = ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", "ShmWall"); }

protected:
  // Gives a readable role to what the wall depends on: one for the profile, one for the offset,
  // and a common one for all the neighbours. Every role is set by object, so the order of the list
  // does not matter.
  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJov_Wall_var wall(this);
    ZELISpecObject_var profile, offset;
    ZELListValZELISpecObject_var neighbours;
    wall->GetProfile(profile);
    wall->GetOffsetParm(offset);
    wall->GetListTangentTo(neighbours);
    parents.ModifyRoleOfGivenAttr(profile, GetText("ZELEJovWallSpecScan.Profile"), {});
    parents.ModifyRoleOfGivenAttr(offset, GetText("ZELEJovWallSpecScan.Offset"), {});
    for (const ZELISpecObject_var& neighbour : neighbours) parents.ModifyRoleOfGivenAttr(neighbour, GetText("ZELEJovWallSpecScan.FacesToConnect"), {});
    return S_OK;
  }

  // Replaces the bare number of the position by words. A list without that attribute is no error
  // and stays as it is.
  HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut) override
  {
    int position;
    const int place = LocateAttrInsidePrimitiveAttrInfoList(values, "Wall_Position");
    // Places count from 1, so 0 means that the attribute is not in the list and must not be used
    // as an index.
    if (place == 0 || FAILED(ZELIJov_Wall_var(this)->GetPosition(position))) return S_OK;
    values[place].ReplaceAttrRole(GetText("ZELEJovWallSpecScan.SketchPosition"));
    // OnSkin gets the text for the extreme position; any other value is shown as the middle.
    values[place].ReplaceAttrValueStr(
      GetText(position == ZELIJov_Wall::OnSkin ? "ZELEJovWallSpecScan.SketchPosition.Extreme" : "ZELEJovWallSpecScan.SketchPosition.Middle"));
    return S_OK;
  }

  HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut) override
  {
    // The material direction is taken out of the list by name, so renaming the attribute means
    // changing this string as well.
    RemoveAttrFromPrimitiveAttrInfoList(values, {"Wall_MaterialDir"});
    return S_OK;
  }

private:
  static ZELUnicodeString GetText(const char* key) { return GetResourceValueFromKey("ZELJovSpecScan", key); }
};
ZEL_DIRECT(ZELISmSpecScan, ZELEJovWallSpecScan, "ZELJov_Wall")

class ZELJovWallPreview : public ZELSmPreviewAdaptor
{
public:
  // The plate is made afresh from the wall's present values by CreateThickBody and does not depend
  // on a finished build. The text argument has no influence, and the status is passed on as it
  // comes.
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var& plate) override
  {
    return ZELIJov_Wall_var(this)->CreateThickBody(GetFeatureGeoFactory(this), plate);
  }
};
ZEL_DIRECT(ZELISmPreview, ZELJovWallPreview, "ZELJov_Wall")

class ZELJovWallBaseFeatureForSurfacicFlangeImpl : public ZELSmBaseFeatureForSurfacicFlangeAdpt {};
// Takes all its behaviour from the adapter; a wall needs no answers of its own here.
ZEL_DIRECT(ZELISmBaseFeatureForSurfacicFlange, ZELJovWallBaseFeatureForSurfacicFlangeImpl, "ZELJov_Wall")
