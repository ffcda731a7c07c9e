#pragma once
#include "interfaces/ZELIJovInternalSweptSheet.h"

ZEL_DECLARE(ZELIJovInternalRolledWall)

// A rolled wall for other products.
class ZEL_EXPORT ZELIJovInternalRolledWall : public virtual ZELIJovInternalSweptSheet
{
  ZEL_INTERFACE(ZELIJovInternalRolledWall)
public:
  // Only the references that need no point: start, end and middle.
  virtual HRESULT GetUnfoldReference(int&) { return E_NOTIMPL; }
  virtual HRESULT SetUnfoldReference(const int&) { return E_NOTIMPL; }

  virtual HRESULT SetProfile(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
};
