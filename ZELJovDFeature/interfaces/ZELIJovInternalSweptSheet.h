#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIPwuParm)
class ZELMathPoint;
class ZELMathVector;

// What other products read and write on every sheet that is swept by a profile; `ZELIJov_Extrude` explains the values. A value that
// is not known here leaves the argument as it is, and to set one chooses the first.
class ZEL_EXPORT ZELIJovInternalSweptSheet : public virtual ZELBaseUnknown
{
public:
  virtual HRESULT GetProfile(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetExtrudeType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetExtrudeType(int) { return E_NOTIMPL; }

  virtual HRESULT GetStartLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetStartLength(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetStartLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetStartLimit(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetStartLimit(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetStartLimitType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetStartLimitType(int) { return E_NOTIMPL; }

  virtual HRESULT GetEndLength(double&) { return E_NOTIMPL; }
  virtual HRESULT SetEndLength(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetEndLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetEndLimit(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetEndLimit(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetEndLimitType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetEndLimitType(int) { return E_NOTIMPL; }

  virtual HRESULT IsMirroredExtent(bool&) { return E_NOTIMPL; }
  virtual HRESULT SetMirroredExtent(bool) { return E_NOTIMPL; }

  // Both ends of the profile, each with the direction across it in which the material lies. Of a sheet with the profile in its
  // middle this is the left side, seen against the profile's normal.
  virtual HRESULT GetMaterialSideDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2]) { return E_NOTIMPL; }

  // Where the lengths are measured from, and in which direction. Fails when no side ends at a length.
  virtual HRESULT GetLimitReference(ZELMathPoint& start, ZELMathPoint& end, ZELMathVector& startDirection,
                                    ZELMathVector& endDirection) { return E_NOTIMPL; }
};
