/*
 * Declares the interfaces through which a client reads and sets how a bend unfolds, its radius and
 * the shape of its ends. The virtual methods have default bodies, so an implementation overrides
 * what it supports and the rest still answers. An HRESULT default returns E_NOTIMPL and leaves its
 * output argument unwritten, so a caller has to test the result before it reads the output. The
 * flag queries return 0 by default.
 */
#pragma once
#include "knowledge/ZELIPwuParm.h"

ZEL_DECLARE(ZELIStmInternalBendExtremity)
ZEL_DECLARE(ZELIStmInternalClosedCorner)
ZEL_DECLARE(ZELIStmInternalJog)
ZEL_DECLARE(ZELIStmInternalKFactor)

// Access to sheet-metal features for other products. Values are in millimetres and degrees.

struct ZELStmInternal
{
  // Counts from 1, so a variable set to zero holds none of these types.
  enum ZELStmInternalDevelopType { ByKFactor = 1, ByAllowance = 2, ByDeduction = 3 };
};

// The bends of one feature share these, so their number is not read.
class ZEL_EXPORT ZELIStmInternalKFactor : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmInternalKFactor)
public:
  // The methods ending in Parm hand out the parameter object itself, while their counterparts
  // exchange the plain value.
  virtual HRESULT GetDevelopTypeParm(ZELIPwuParm_var&, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetDevelopType(ZELStmInternal::ZELStmInternalDevelopType&, int bend) { return E_NOTIMPL; }
  virtual HRESULT SetDevelopType(ZELStmInternal::ZELStmInternalDevelopType, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetKFactorParm(ZELIPwuParm_var&, int bend) { return E_NOTIMPL; }
  virtual HRESULT SetKFactor(double, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetKFactor(double&, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetAllowanceParm(ZELIPwuParm_var&, int bend) { return E_NOTIMPL; }
  virtual HRESULT SetAllowance(double, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetAllowance(double&, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetDeductionParm(ZELIPwuParm_var&, int bend) { return E_NOTIMPL; }
  virtual HRESULT SetDeduction(double, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetDeduction(double&, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetRadiusParm(ZELIPwuParm_var&, int bend) { return E_NOTIMPL; }
  virtual HRESULT SetRadius(double, int bend) { return E_NOTIMPL; }
  virtual HRESULT GetRadius(double&, int bend) { return E_NOTIMPL; }

  // The standard is the part's.
  virtual HRESULT ActivateStandardKFactor(int bend) { return E_NOTIMPL; }
  // There is no error code here: 0 comes both from a value that is not set to the standard and
  // from an implementation that leaves this method out.
  virtual unsigned char IsSetToStandard(int bend) { return 0; }
  virtual HRESULT DeactivateStandardKFactor(int bend) { return E_NOTIMPL; }
  virtual HRESULT ActivateStandardDevelopType(int bend) { return E_NOTIMPL; }
  // K factor, develop type and radius have separate switches, so one can follow the standard while
  // another has its own value.
  virtual unsigned char IsDevelopTypeSetToStandard(int bend) { return 0; }
  virtual HRESULT DeactivateStandardDevelopType(int bend) { return E_NOTIMPL; }
  virtual HRESULT ActivateStandardRadius(int bend) { return E_NOTIMPL; }
  virtual unsigned char IsRadiusSetToStandard(int bend) { return 0; }
  virtual HRESULT DeactivateStandardRadius(int bend) { return E_NOTIMPL; }
};

// The end of a bend, with a type of 1 to 8.
class ZEL_EXPORT ZELIStmInternalBendExtremity : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmInternalBendExtremity)
public:
  virtual HRESULT SetType(int) { return E_NOTIMPL; }
  virtual HRESULT CreateTypeFormula() { return E_NOTIMPL; }
  // As a plain flag, the default 0 cannot be told from a real "no".
  virtual unsigned char IsTypeStandard() { return 0; }
  virtual HRESULT GetType(int&) { return E_NOTIMPL; }
  virtual HRESULT GetTypeParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT SetRadialLength(double) { return E_NOTIMPL; }
  virtual HRESULT SetAxialLength(double) { return E_NOTIMPL; }
  virtual HRESULT GetRadialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT GetAxialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT GetRadialLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetAxialLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
};

// It has no methods of its own, so what a query for it tells is whether the object answers it.
class ZEL_EXPORT ZELIStmInternalClosedCorner : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIStmInternalClosedCorner) };

// The ends of both bends of a jog.
class ZEL_EXPORT ZELIStmInternalJog : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmInternalJog)
public:
  // Takes no bend or end number, so a caller cannot choose a single end through it.
  virtual HRESULT CreateExtremityTypeFormulas() { return E_NOTIMPL; }
  virtual HRESULT InitExtremityParameters() { return E_NOTIMPL; }
};
