#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELISmManageAttributes)
class ZELSmSMParameters;

// Keeps a feature in step when other sheet-metal parameters apply to it: after a paste, or when it comes under secondary ones.
//
// The flag is set when the parameters that apply to the feature count, and not the part's.
class ZEL_EXPORT ZELISmManageAttributes : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmManageAttributes)
public:
  virtual HRESULT UpdateAttributes(const unsigned char& local) { return E_NOTIMPL; }
  virtual HRESULT UpdateAttributesWithSubs(const unsigned char& local) { return E_NOTIMPL; }           // and the features below it
  virtual HRESULT UpdateAttributesWithSubsOnGlobalSMP(const unsigned char& local) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmManageAttributesAdaptor : public virtual ZELISmManageAttributes
{
public:
  // Kinds of parameters of a part.
  enum Type
  {
    NoType = 0, Thickness = 1, KFactor = 2, DefaultRadius = 3, ExtremityType = 4, ReliefAxialLength = 5, ReliefRadialLength = 6,
    DevelopType = 7
  };

  HRESULT UpdateAttributes(const unsigned char& local) override;
  HRESULT UpdateAttributesWithSubs(const unsigned char& local) override;
  HRESULT UpdateAttributesWithSubsOnGlobalSMP(const unsigned char& local) override;

protected:
  // What a feature says of itself: the updates that it needs, the features below it, the attributes that follow the part.
  virtual HRESULT UpdateAttributesOnSMP(const unsigned char& local) { return S_OK; }
  virtual HRESULT GetSubsFeatures(ZELListValZELISpecObject_var& features);
  virtual HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetRadiusAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetAllowanceAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetDeductionAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetDevelopLengthTypeAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }

  virtual HRESULT GetAggregateRelation(ZELListValZELISpecObject_var& relations);         // under the feature
  virtual Type GetParamTypeForSMP(const ZELISpecObject_var& feature, const unsigned char& local,
                                  const ZELISpecObject_var& parameter);

  HRESULT UpdateThicknessAttribute(const unsigned char& local);
  HRESULT UpdateDefaultRadiusAttribute(const unsigned char& local);
  HRESULT UpdatekFactorAttribute(const unsigned char& local);                  // with allowance, deduction and develop type
  HRESULT UpdateDesignTableAttribute(const unsigned char& local);

  HRESULT GetShePart(ZELISpecObject_var&);
  HRESULT GetSHMFeature(ZELISpecObject_var&);
  HRESULT GetSMPKFactor(const unsigned char& local, ZELISpecObject_var&);
  HRESULT GetSMPThickness(const unsigned char& local, ZELISpecObject_var&);
  HRESULT GetSMPDefaultRadius(const unsigned char& local, ZELISpecObject_var&);

  // An attribute that holds a part's parameter itself gets the new one. A parameter of the feature's own stays, and its relations
  // use the new one from now on. Without key or standard there is nothing to do.
  HRESULT UpdateAttributeOnSMParameters(const unsigned char& local, const ZELISpecAttrKey_var&, const ZELISpecObject_var& standard,
                                        Type, const ZELListValZELISpecObject_var& relations);
  HRESULT UpdateAttributeOnSMParameters(const unsigned char& local, const ZELISpecAttrKey_var&,
                                        const ZELListValZELISpecObject_var& standards, const ZELRawCollint& types,
                                        const ZELListValZELISpecObject_var& relations);

private:
  using KeyQuery = HRESULT (ZELSmManageAttributesAdaptor::*)(ZELISpecAttrKey_var&);
  HRESULT Update(KeyQuery, unsigned char local);
  ZELSmSMParameters GetParameters(bool local);             // that apply to the feature, or the part's
};
