#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJovConicalBend)
ZEL_DECLARE(ZELISpecObject)

// What a bend on a cone knows of it. Every bend answers this; one on another surface fails.
class ZEL_EXPORT ZELIJovConicalBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovConicalBend)
public:
  virtual HRESULT GetConeAngle(double& halfAngle) { return E_NOTIMPL; }        // in radians
};

// Whether the surface of a built bend is a cone or a cylinder, whatever has made it.
ZEL_EXPORT int IsAConicalBend(const ZELISpecObject_var& bend);
ZEL_EXPORT int IsACylindricalBend(const ZELISpecObject_var& bend);
