#pragma once
#include "interfaces/ZELIJovCanonicalBendSurf.h"

ZEL_DECLARE(ZELIJovConicalBendSurf)

// A bend whose inner radius grows from one end to the other. The first radius belongs to the bend's first end.
class ZEL_EXPORT ZELIJovConicalBendSurf : public virtual ZELIJovCanonicalBendSurf
{
  ZEL_INTERFACE(ZELIJovConicalBendSurf)
public:
  virtual HRESULT SetFirstRadius(const double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT SetSecondRadius(const double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT SetAngle(const double& degrees) { return E_NOTIMPL; }
  virtual HRESULT GetFirstRadius(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT GetSecondRadius(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT GetFirstRadiusParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetSecondRadiusParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetAngleParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetAngle(double& degrees) { return E_NOTIMPL; }
};
