#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJovCylindricalBend)

// What a bend on a cylinder knows of its radius. Every bend answers this; one on another surface fails.
class ZEL_EXPORT ZELIJovCylindricalBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovCylindricalBend)
public:
  virtual HRESULT ComputeDeduction() { return E_NOTIMPL; } // anew, for the user to read
  virtual HRESULT GetDeduction(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT GetCylinderData(double& innerRadius) { return E_NOTIMPL; }
};
