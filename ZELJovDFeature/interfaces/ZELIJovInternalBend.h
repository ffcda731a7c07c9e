/*
 * Lets other products read and edit a bend through three separate interfaces: one for its supports
 * and ends, one for the two radii of a conical bend, one for the single radius of a cylindrical
 * bend. None derives from another, so a caller that holds one must ask the object for the next.
 * The bodies here only return E_NOTIMPL and leave the arguments untouched, so an output counts
 * only after its status is checked.
 */
#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJovInternalBend)
ZEL_DECLARE(ZELIJovInternalConicalBend)
ZEL_DECLARE(ZELIJovInternalCylindricalBend)
ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIPwuParm)
ZEL_DECLARE(ZELISpecObject)
class ZELMathPoint;
// Declared only, which is enough for references; callers need the full definitions to make the
// objects they pass.
class ZELMathVector;

// Bends for other products, which speak of mechanical features. An unsuitable support is refused and changes nothing.
class ZEL_EXPORT ZELIJovInternalBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalBend)
public:
  virtual HRESULT GetFirstSupport(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetFirstOrientation(int& side) { return E_NOTIMPL; }
  virtual HRESULT GetFirstSupportDirection(ZELMathPoint&, ZELMathVector& normal) { return E_NOTIMPL; }
  virtual HRESULT SetFirstSupport(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetFirstOrientation(const int& side) { return E_NOTIMPL; }

  virtual HRESULT GetSecondSupport(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetSecondOrientation(int& side) { return E_NOTIMPL; }
  virtual HRESULT GetSecondSupportDirection(ZELMathPoint&, ZELMathVector& normal) { return E_NOTIMPL; }
  virtual HRESULT SetSecondSupport(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetSecondOrientation(const int& side) { return E_NOTIMPL; }

  // The ends can be read here but not replaced.
  virtual HRESULT GetFirstExtremity(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetSecondExtremity(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
};

// The inner radii, in millimetres. To set one ends the formula that drives it. Bends on another surface fail.
class ZEL_EXPORT ZELIJovInternalConicalBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalConicalBend)
public:
  virtual HRESULT GetFirstRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT GetFirstRadiusParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  // No call sets both radii: going from 2 and 4 to 6 and 8 passes through 6 and 4.
  virtual HRESULT SetFirstRadius(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetSecondRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT GetSecondRadiusParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT SetSecondRadius(const double&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIJovInternalCylindricalBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalCylindricalBend)
public:
  virtual HRESULT GetRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT GetRadiusParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT SetRadius(const double&) { return E_NOTIMPL; }
};

// The kind of a bend, known before it is built.
ZEL_EXPORT int IsAInternalConicalBend(const ZELISpecObject_var& bend);
// Unlike `IsACylindricalBend`, which needs the surface of a built bend.
ZEL_EXPORT int IsAInternalCylindricalBend(const ZELISpecObject_var& bend);
