#pragma once
#include "knowledge/ZELIPwuParm.h"

ZEL_DECLARE(ZELIJovInternalParameter)

// All sheet-metal parameters of a part in one place, for other products. Lengths are millimetres; ends of bends have the types of
// `ZELIJovParameter`.
class ZEL_EXPORT ZELIJovInternalParameter : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalParameter)
public:
  virtual HRESULT GetThicknessParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetThickness(double&) { return E_NOTIMPL; }
  virtual HRESULT SetThickness(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactorParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactor(double&) { return E_NOTIMPL; }
  virtual HRESULT SetKFactor(const double&) { return E_NOTIMPL; }
  virtual HRESULT DeactivateStandardKFactor() { return E_NOTIMPL; }
  virtual HRESULT SetStandardKFactor() { return E_NOTIMPL; }
  virtual HRESULT GetDefaultBendRadiusParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetDefaultBendRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT SetDefaultBendRadius(double) { return E_NOTIMPL; }

  // Makes what is missing of the parameters and their sets. S_FALSE when the part had its parameters already.
  virtual HRESULT InitSheetMetalParameters() { return E_NOTIMPL; }

  virtual HRESULT GetBendExtremityTypeParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetBendExtremityType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetBendExtremityType(int) { return E_NOTIMPL; }              // an unknown type becomes 0
  virtual HRESULT GetReliefRadialLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefRadialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefRadialLength(double) { return E_NOTIMPL; }
  virtual HRESULT GetReliefAxialLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefAxialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefAxialLength(double) { return E_NOTIMPL; }
};
