#pragma once
#include "interfaces/ZELIJovBendSurf.h"

ZEL_DECLARE(ZELIJovOffsetBendSurf)

// A bend on a surface that another feature gives.
class ZEL_EXPORT ZELIJovOffsetBendSurf : public virtual ZELIJovBendSurf
{
  ZEL_INTERFACE(ZELIJovOffsetBendSurf)
public:
  // With the flag the K factor then follows the part's.
  virtual HRESULT SetSurface(const ZELISpecObject_var& surface, const unsigned char& standardKFactor) { return E_NOTIMPL; }
  virtual HRESULT GetSurface(ZELISpecObject_var& surface) { return E_NOTIMPL; }
};
