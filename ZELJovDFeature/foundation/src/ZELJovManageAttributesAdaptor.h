#pragma once
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/CopyPaste.h"

// Lets a bend end follow other sheet-metal parameters in its type and relief lengths too.
class ZEL_EXPORT ZELJovManageAttributesAdaptor : public ZELSmManageAttributesAdaptor
{
protected:
  Type GetParamTypeForSMP(const ZELISpecObject_var& feature, const unsigned char& local, const ZELISpecObject_var& parameter) override;
  HRESULT GetSMPBendExtremities(const unsigned char& local, const ZELISpecObject_var& feature, ZELISpecObject_var& type,
                                ZELISpecObject_var& radialLength, ZELISpecObject_var& axialLength);
  HRESULT UpdateBendExtremityAttribute(const unsigned char& local);

  // Where the feature keeps the three.
  virtual HRESULT GetExtremityTypeAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetRadialLengthAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
  virtual HRESULT GetAxialLengthAttrKey(ZELISpecAttrKey_var&) { return E_FAIL; }
};

// The new part gets its parameter sets first: a pasted feature follows them.
class ZEL_EXPORT ZELJovCutAndPastable : public ZELSmCutAndPastable
{
public:
  HRESULT CheckSheetMetalParameters() override;
};
