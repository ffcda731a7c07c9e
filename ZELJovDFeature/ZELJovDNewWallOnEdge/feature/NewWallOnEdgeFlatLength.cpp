// What decides how long the bends of a wall on several edges are in the flat pattern, and how these values follow the part's.
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeKeys.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/TechnologyAdaptors.h"

namespace {

// Starts from the default names and replaces the four groups that this wall keeps in attributes of
// its own; the rest stay as the root class has them.
ZELSmKFactorNames GetNames()
{
  ZELSmKFactorNames names = ZELSmNewRootManageKFactorImpl::GetDefaultNames();
  names.kFactorRadius = {"NewWallOnEdge_BendRadiusValue", "Radius", "BendRadiusPartRadiusWallOnEdge", ""};
  names.developType = {"NewWallOnEdge_FlatLengthComputeMode", "NewWallOnEdge_FlatLengthComputeMode",
                       "WallOnEdgeFlatLengthComputeModeFormula", "Wall On Edge Flat Length Compute Mode computation formula"};
  names.allowance = {"NewWallOnEdge_Allowance", "NewWallOnEdge_Allowance", "WallOnEdgeAllowanceFormula",
                     "Wall On Edge Allowance computation formula"};
  names.deduction = {"NewWallOnEdge_Deduction", "NewWallOnEdge_Deduction", "WallOnEdgeDeductionFormula",
                     "Wall On Edge Deduction computation formula"};
  return names;
}

}

class ZELEJovNewWallOnEdgeSmManageKFactor : public ZELSmNewRootManageKFactorImpl
{
public:
  // The names come from a free function because the base class needs them before this object is
  // built.
  ZELEJovNewWallOnEdgeSmManageKFactor() : ZELSmNewRootManageKFactorImpl(GetNames()) {}

protected:
  HRESULT GetAngle(double& degrees) override
  {
    // The angle is set before the wall is asked for, so a caller that ignores E_FAIL still reads
    // 0.
    degrees = 0;
    const ZELIJovNewWallOnEdge_var wall(this);
    return wall ? wall->GetEffectiveAngle(degrees) : E_FAIL;
  }
};

ZEL_CHAINED(ZELISmManageKFactor, ZELEJovNewWallOnEdgeSmManageKFactor, "ZELJov_NewWallOnEdge")
ZEL_CHAINED(ZELISmRootManageKFactor, ZELEJovNewWallOnEdgeSmManageKFactor, "ZELJov_NewWallOnEdge")

// A bend that follows the part again no longer fills the clearance.
class ZELEJovWallOnEdgeInternalKFactorImpl : public ZELEStmInternalKFactorImplAdapter
{
public:
  HRESULT ActivateStandardRadius(int) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    const ZELISmManageKFactor_var lengths(this);
    if (!wall || !lengths) return E_FAIL;
    // The radius goes back to the standard first, and the clearance is checked only afterwards, so
    // that the check meets the new radius. The int passed in is not used.
    const HRESULT status = lengths->SetStandardRadius(1);
    if (FAILED(status)) return status;
    // A failed check does not fail the call: the radius has already been changed, so the error is
    // flushed and the status of the radius is returned.
    if (const HRESULT released = wall->CheckClearanceAgainstSupport(); FAILED(released)) ZELError::Flush(released);
    return status;
  }
};

ZEL_CHAINED(ZELIStmInternalKFactor, ZELEJovWallOnEdgeInternalKFactorImpl, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeManageDesignTable : public ZELSmManageDesignTableImpl
{
protected:
  ZELUnicodeString GetBendTableAttrName() override { return "NewWallOnEdge_BendTable"; }
};

ZEL_DIRECT(ZELISmManageDesignTable, ZELEJovNewWallOnEdgeManageDesignTable, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeManageAttributes : public ZELSmManageAttributesAdaptor
{
  using Keys = NewWallOnEdgeKeys;

protected:
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    // The adaptor's part runs first and its status is not looked at. Then radius, K factor, design
    // table and clearance follow in this order, and the first failure ends the chain: if the K
    // factor fails, table and clearance are not updated.
    ZELSmManageAttributesAdaptor::UpdateAttributesOnSMP(local);
    HRESULT status = UpdateDefaultRadiusAttribute(local);
    if (SUCCEEDED(status)) status = UpdatekFactorAttribute(local);
    if (SUCCEEDED(status)) status = UpdateDesignTableAttribute(local);
    return SUCCEEDED(status) ? UpdateClearanceAttribute(local) : status;
  }
  HRESULT GetSubsFeatures(ZELListValZELISpecObject_var& features) override
  {
    // The bend extremities are what this wall has as sub-features. The list is emptied first, and
    // S_OK comes back even when there are none.
    features.RemoveAll();
    if (const ZELIJovNewWallOnEdge_var wall{this}) wall->GetBendExtremities(features);
    return S_OK;
  }
  HRESULT GetRadiusAttrKey(ZELISpecAttrKey_var& key) override { return GetKey(Keys::BendRadius, key); }
  HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var& key) override
  {
    // This key comes from the key set of the common sheet-metal root, while the other keys here
    // are the wall's own.
    return GetKey(ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_NewRootSHM_KFacteur, key);
  }
  HRESULT GetAllowanceAttrKey(ZELISpecAttrKey_var& key) override { return GetKey(Keys::Allowance, key); }
  HRESULT GetDeductionAttrKey(ZELISpecAttrKey_var& key) override { return GetKey(Keys::Deduction, key); }
  HRESULT GetDevelopLengthTypeAttrKey(ZELISpecAttrKey_var& key) override { return GetKey(Keys::FlatLengthComputeMode, key); }
  // Virtual like the getters above, so a derived class can name another attribute;
  // UpdateClearanceAttribute asks for the key only through it.
  virtual HRESULT GetClearanceAttrKey(ZELISpecAttrKey_var& key) { return GetKey(Keys::Clearance, key); }

private:
  HRESULT GetKey(ZELJovAttributes::Key attribute, ZELISpecAttrKey_var& key) { return ZELJovAttributes(this).GetKey(attribute, key); }

  HRESULT UpdateClearanceAttribute(unsigned char local)
  {
    ZELISpecAttrKey_var key;
    if (const HRESULT status = GetClearanceAttrKey(key); FAILED(status)) return status;
    ZELISpecObject_var standard;
    ZELListValZELISpecObject_var relations;
    // The clearance has no standard of its own: it is updated against the part's default radius
    // and passed on as DefaultRadius. Both calls are made without a look at their status, so
    // standard may stay null and relations empty. Only a missing key stops the update earlier.
    GetSMPDefaultRadius(local, standard);
    GetAggregateRelation(relations);
    return UpdateAttributeOnSMParameters(local, key, standard, DefaultRadius, relations);
  }
};

ZEL_DIRECT(ZELISmManageAttributes, ZELEJovNewWallOnEdgeManageAttributes, "ZELJov_NewWallOnEdge")
