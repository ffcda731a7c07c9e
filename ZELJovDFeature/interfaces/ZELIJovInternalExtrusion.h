#pragma once
#include "interfaces/ZELIJovInternalSweptSheet.h"

ZEL_DECLARE(ZELIJovInternalExtrusion)
ZEL_DECLARE(ZELISpecObject)

// An extrusion for other products. A query for elements fails when there are none.
class ZEL_EXPORT ZELIJovInternalExtrusion : public virtual ZELIJovInternalSweptSheet
{
  ZEL_INTERFACE(ZELIJovInternalExtrusion)
public:
  virtual HRESULT SetProfile(const ZELIMmiMechanicalFeature_var&, bool aggregate) { return E_NOTIMPL; }

  virtual HRESULT AddTearFace(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetTearFaces(ZELListValZELIMmiMechanicalFeature_var& faces) { return E_NOTIMPL; }
  virtual HRESULT RemoveTearFace(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }

  virtual HRESULT InvertDirection() { return E_NOTIMPL; }
  virtual HRESULT SetAutomaticBend(bool) { return E_NOTIMPL; }
  virtual HRESULT GetAutomaticBend(bool&) { return E_NOTIMPL; }
  virtual HRESULT SetFixedPoint(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetFixedPoint(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }

  // Single bends with their own K factor, or their own allowance or deduction where the extrusion works with these.
  virtual HRESULT SetLocalKFactor(const ZELIMmiMechanicalFeature_var& bend, const double& value, ZELISpecObject_var& parameter)
  {
    return E_NOTIMPL;
  }
  virtual HRESULT RemoveLocalValues(const ZELIMmiMechanicalFeature_var& bend) { return E_NOTIMPL; }
  virtual HRESULT GetLocalKFactorParameters(ZELListValZELIMmiMechanicalFeature_var& bends, ZELListValZELISpecObject_var& parameters)
  {
    return E_NOTIMPL;
  }
  virtual HRESULT GetBendExtremities(ZELListValZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
};
