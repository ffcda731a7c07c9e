#pragma once
#include "interfaces/ZELIJovCanonicalBendSurf.h"

ZEL_DECLARE(ZELIJovCylindricalBendSurf)

// A bend of one radius, the inner one. It follows the part's default radius until it gets another value or another formula.
class ZEL_EXPORT ZELIJovCylindricalBendSurf : public virtual ZELIJovCanonicalBendSurf
{
  ZEL_INTERFACE(ZELIJovCylindricalBendSurf)
public:
  virtual HRESULT SetRadius() { return E_NOTIMPL; }        // follows the part's default radius again
  virtual HRESULT SetRadiusParm() { return E_NOTIMPL; }    // makes a missing radius, and removes formulas that lost their use
  virtual HRESULT SetRadiusValue(const double& millimetres) { return E_NOTIMPL; }        // refused while a formula drives the radius
  HRESULT GetRadiusFormula(const double& millimetres) { return SetRadiusValue(millimetres); }
  virtual HRESULT CreateRadiusFormula(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }       // the radius follows it
  virtual HRESULT GetRadius(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT GetRadiusParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
};
