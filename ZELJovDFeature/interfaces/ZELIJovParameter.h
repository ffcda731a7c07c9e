#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJovParameter)

// The sheet-metal parameters of a part beyond thickness, radius and K factor; answered by the part and by its parameters feature.
//
// Lengths are millimetres. The type of a bend's end is a `ZELSmBendEnd::Type` less one.
class ZEL_EXPORT ZELIJovParameter : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovParameter)
public:
  // Makes the missing sets of bending, stamping and hole parameters, with the company's standards and default values.
  virtual HRESULT InitParameterSets() { return E_NOTIMPL; }

  virtual HRESULT GetBendExtremityTypeParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetBendExtremityType(int& type) { return E_NOTIMPL; }
  virtual HRESULT SetBendExtremityType(int type) { return E_NOTIMPL; }
  virtual HRESULT GetReliefRadialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefRadialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefRadialLength(double) { return E_NOTIMPL; }
  virtual HRESULT GetReliefAxialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefAxialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefAxialLength(double) { return E_NOTIMPL; }

  // The name of the bend table, and the table itself.
  virtual HRESULT GetBendTableParmParameter(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetBendTableParm(ZELUnicodeString& name) { return E_NOTIMPL; }
  virtual HRESULT GetBendTable(ZELISpecObject_var&) { return E_NOTIMPL; }

  virtual HRESULT GetStampingStandardParm(int stampKind, ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetStampingStandard(int stampKind, ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT ForwardToSmParameter(int holeKind, ZELUnicodeString& standard) { return E_NOTIMPL; }
};
