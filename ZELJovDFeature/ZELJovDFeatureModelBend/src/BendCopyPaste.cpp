// A copied bend follows the parameters of the part into which it is pasted.
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovManageAttributesAdaptor.h"
#include "interfaces/ZELIJovBend.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/PartParameters.h"

class ZELJovBendManageAttributesImpl : public ZELSmManageAttributesAdaptor
{
protected:
  // Gives the surface first and the ends after it; positions in these lists count from 1. The ends
  // are fetched before the surface is inserted. An object that is no bend gives an empty list and
  // still succeeds.
  HRESULT GetSubsFeatures(ZELListValZELISpecObject_var& features) override
  {
    features.RemoveAll();
    const ZELIJovBend_var bend(this);
    ZELISpecObject_var surface;
    if (!bend) return S_OK;
    bend->GetExtremities(features);
    bend->GetSurface(surface);
    features.InsertAt(1, surface);
    return S_OK;
  }

  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    // The status of the inherited update is not looked at. The four updates after it run in order,
    // and the first that fails ends the method, so later attributes then stay as they were.
    ZELSmManageAttributesAdaptor::UpdateAttributesOnSMP(local);
    if (const HRESULT status = UpdateThicknessAttribute(local); FAILED(status)) return status;
    if (const HRESULT status = UpdatekFactorAttribute(local); FAILED(status)) return status;
    if (const HRESULT status = UpdateDesignTableAttribute(local); FAILED(status)) return status;
    return UpdateDeductionAttribute(local);
  }

  using Keys = ZELKeySetZELJovCatalogueStartUps;
  HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_BendBend_Thickness); }
  HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_BendBend_KFactor); }
  HRESULT GetAllowanceAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_BendBend_Allowance); }
  // This is the deduction that belongs to the flat length mode. Bend_Deduction is another
  // attribute, with a formula, and UpdateDeductionAttribute below looks it up by its own key.
  HRESULT GetDeductionAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_BendBend_FLCM_Deduction); }
  HRESULT GetDevelopLengthTypeAttrKey(ZELISpecAttrKey_var& key) override
  {
    return Find(key, Keys::GetKeyZELJov_BendBend_FlatLengthComputeMode);
  }

private:
  // The getters above differ only in the catalogue function they pass in; the lookup on this bend
  // is done here for all of them.
  HRESULT Find(ZELISpecAttrKey_var& key, ZELJovAttributes::Key find) const { return ZELJovAttributes(this).GetKey(find, key); }

  // The formula of the deduction uses three parameters of the part.
  HRESULT UpdateDeductionAttribute(const unsigned char& local)
  {
    ZELISpecAttrKey_var key;
    if (const HRESULT status = Find(key, Keys::GetKeyZELJov_BendBend_Deduction); FAILED(status)) return status;
    ZELISpecObject_var kFactor, thickness, radius;
    GetSMPKFactor(local, kFactor);
    GetSMPThickness(local, thickness);
    GetSMPDefaultRadius(local, radius);
    ZELListValZELISpecObject_var relations;
    GetAggregateRelation(relations);
    // The two lists belong together by position: kFactor goes with KFactor, thickness with
    // Thickness, radius with DefaultRadius. Whoever changes the order of one must change the other
    // too.
    return UpdateAttributeOnSMParameters(local, key, {kFactor, thickness, radius}, {KFactor, Thickness, DefaultRadius}, relations);
  }
};
ZEL_DIRECT(ZELISmManageAttributes, ZELJovBendManageAttributesImpl, "ZELJov_Bend")

class ZELJovBendCutAndPastable : public ZELJovCutAndPastable
{
public:
  HRESULT PostProcessAfterPaste() override
  {
    // An object that does not offer the boolean operator interface is passed over, and the paste
    // still succeeds.
    if (const ZELISmPrtBooleanOperator_var tool{this}) tool->SetToolVisu(0);
    return S_OK;
  }
};
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELJovBendCutAndPastable, "ZELJov_Bend")

class ZELJovBendCutAndPastableImpl : public ZELSmCutAndPastableAdapter
{
public:
  int BoundaryRemove(ZELListValZELBaseUnknown_var& removed, ZELListValZELBaseUnknown_var* optional, int format) override
  {
    const ZELISpecObject_var bend(this);
    const ZELISmLightPrtBooleanOperator_var light = bend;
    const ZELSmSMParameters parameters;
    ZELISpecObject_var tool;
    // The tests stand in this order because light must not be null when it is asked for its
    // operator. Only a bend whose father has secondary sheet metal parameters gets its tool
    // updated, and this happens before the inherited method collects what is to be removed.
    if (light && parameters.IsSecondarySheetMetalParameters(bend->GetFather()) && SUCCEEDED(light->GetBooleanOperator(tool)))
      parameters.UpdateParametersOnTool(tool, 0);
    return ZELSmCutAndPastableAdapter::BoundaryRemove(removed, optional, format);
  }
};
ZEL_DIRECT(ZELICutAndPastable, ZELJovBendCutAndPastableImpl, "ZELJov_Bend")
