// What the application reads of a bend end: its name, its parameters, and what it follows after a paste.
#include "ZELJovDFeatureModelBend/src/FixedInputs.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovManageAttributesAdaptor.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/Publishers.h"

class ZELJovBendExtremityParmPublisher : public ZELSmParmPublisher
{
public:
  // The parameters that the end does not use are taken out first, and the inherited method then
  // works on the shorter list. If the object does not offer the interface for its parameters,
  // unused stays empty and nothing is taken out here.
  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    ZELListValZELISpecObject_var unused;
    if (const ZELISmBendExtremityManageParam_var end{this}) end->GetUnusedParms(unused);
    for (const ZELISpecObject_var& parameter : unused) parameters.RemoveValue(parameter);
    SetActivityNotSeen();
    return ZELSmParmPublisher::ValidChildren(parameters);
  }
};
ZEL_CHAINED(ZELIParmPublisher, ZELJovBendExtremityParmPublisher, "ZELJov_BendExtremity")
ZEL_CHAINED(ZELIAllowUserInfo, ZELJovBendExtremityParmPublisher, "ZELJov_BendExtremity")

// The ends of a bend are its left and its right one; any other end has the usual name.
class ZELJovBendExtremityWykCustomNamingImpl : public virtual ZELIWykCustomNaming
{
public:
  // Place 0 stands for an end without a side, so this is true exactly when GetName gives an empty
  // text.
  bool HasUsualName() override { return GetPlace() == 0; }
  bool CanBeRenamed() override { return false; }
  // The name is read from the message catalogue at each call and not stored, so it follows the
  // position of the end in its bend. This fits with CanBeRenamed, which refuses a name of the
  // user's own.
  ZELUnicodeString GetName() override
  {
    const int place = GetPlace();
    return place ? ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", place == 1 ? "LeftExtremity" : "RightExtremity") : "";
  }

private:
  // The place counts from 1 in the bend's own list of ends: the first is the left one, the second
  // the right one. An end at place 3 gives 0, just like an end that is not in the list or has no
  // bend as its father. The order of GetExtremities therefore decides the names.
  int GetPlace() const
  {
    const ZELISpecObject_var end(this);
    const ZELISmBendingFeature_var bend = end ? end->GetFather() : nullptr;
    ZELListValZELISpecObject_var ends;
    if (bend) bend->GetExtremities(ends);
    const int place = ends.Locate(end);
    return place <= 2 ? place : 0;
  }
};
ZEL_DIRECT(ZELIWykCustomNaming, ZELJovBendExtremityWykCustomNamingImpl, "ZELJov_BendExtremity")

class ZELJovBendExtremityManageAttributesImpl : public ZELJovManageAttributesAdaptor
{
protected:
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    // The status of the inherited update is dropped; the caller learns only whether the attributes
    // of the end could be updated.
    ZELSmManageAttributesAdaptor::UpdateAttributesOnSMP(local);
    return UpdateBendExtremityAttribute(local);
  }

  using Keys = ZELKeySetZELJovCatalogueStartUps;
  // This getter and the two after it tell the base class under which keys a bend end keeps its
  // type and its two lengths.
  HRESULT GetExtremityTypeAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_BendExtremityBendExtremity_Type); }
  HRESULT GetRadialLengthAttrKey(ZELISpecAttrKey_var& key) override
  {
    return Find(key, Keys::GetKeyZELJov_BendExtremityBendExtremity_RadialLength);
  }
  HRESULT GetAxialLengthAttrKey(ZELISpecAttrKey_var& key) override
  {
    return Find(key, Keys::GetKeyZELJov_BendExtremityBendExtremity_AxialLength);
  }

private:
  HRESULT Find(ZELISpecAttrKey_var& key, ZELJovAttributes::Key find) const { return ZELJovAttributes(this).GetKey(find, key); }
};
ZEL_DIRECT(ZELISmManageAttributes, ZELJovBendExtremityManageAttributesImpl, "ZELJov_BendExtremity")

class ZELJovBendExtremityCutAndPastable : public ZELJovCutAndPastable {};
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELJovBendExtremityCutAndPastable, "ZELJov_BendExtremity")

static const ZELSmReplaceTable kInputs{
  .rows = {}, .excludedFromUserFeature = {"BendExtremity_Type", "BendExtremity_RadialLength", "BendExtremity_AxialLength"}};

// An end has no inputs that could be replaced, as the rows of kInputs are empty. These types add
// nothing to their bases; only the external view is given the table, for the three parameters it
// excludes.
struct ZELJovBendExtremityReplaceAbilityImpl : FixedReplaceAbility {};
struct ZELJovBendExtremityReplaceAttrBehaviorImpl : ZELSHMReplaceAttrBehavior {};
struct ZELJovBendExtremityReplaceImpl : FixedReplace {};
struct ZELJovBendExtremityReplaceUIImpl : ZELSHMReplaceUI {};
struct ZELJovBendExtremityReplaceUdfExternalView : FixedExternalView
{
  // The view gets the address of the table and not a copy. kInputs is static, so the pointer holds
  // for as long as the program runs.
  ZELJovBendExtremityReplaceUdfExternalView() : FixedExternalView(&kInputs) {}
};
ZEL_DIRECT(ZELIReplacable, ZELJovBendExtremityReplaceAbilityImpl, "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIAttrBehavior, ZELJovBendExtremityReplaceAttrBehaviorImpl, "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIReplace, ZELJovBendExtremityReplaceImpl, "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIReplaceUI, ZELJovBendExtremityReplaceUIImpl, "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIUdfExternalView, ZELJovBendExtremityReplaceUdfExternalView, "ZELJov_BendExtremity")
