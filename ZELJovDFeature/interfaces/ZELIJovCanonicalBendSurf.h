#pragma once
#include "interfaces/ZELIJovBendSurf.h"

ZEL_DECLARE(ZELIJovCanonicalBendSurf)

// A bend surface that its radii describe: a cylinder or a cone.
class ZEL_EXPORT ZELIJovCanonicalBendSurf : public virtual ZELIJovBendSurf
{
  ZEL_INTERFACE(ZELIJovCanonicalBendSurf)
public:
  virtual HRESULT SetOpenAngleFromDirections(const ZELMathVector& first, const ZELMathVector& second) { return E_NOTIMPL; }
};
