#pragma once
#include "knowledge/ZELIPwuParm.h"

ZEL_DECLARE(ZELIPwuRelation)
ZEL_DECLARE(ZELIWykActivable)

// Keeps parameters in step with others. It evaluates at once when it is activated and whenever an argument changes.
//
// At most one active relation constrains a parameter: activating one deactivates the others. Relations never form a loop.
class ZEL_EXPORT ZELIPwuRelation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuRelation)
public:
  virtual HRESULT Activate() { return E_NOTIMPL; }                     // an active relation evaluates again
  virtual HRESULT Deactivate() { return E_NOTIMPL; }                   // the value stays
  virtual bool IsActive() { return false; }
  virtual HRESULT Evaluate() { return E_NOTIMPL; }

  virtual ZELListValZELISpecObject_var GetConstrained() { return {}; }
  virtual ZELListValZELISpecObject_var GetArguments() { return {}; }
  virtual ZELListValZELISpecObject_var GetParameters() { return {}; }  // the constrained ones, then the arguments

  // Uses another parameter from now on. An active relation evaluates; it is switched off when that would close a loop.
  virtual HRESULT ReplaceArgument(const ZELISpecObject_var& old, const ZELISpecObject_var& other) { return E_NOTIMPL; }

  virtual void SetShown(bool) {}                                       // in the tree; it has no other effect
  virtual bool IsShown() { return true; }
};

class ZEL_EXPORT ZELIWykActivable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIWykActivable)
public:
  virtual HRESULT GetActivity(ZELISpecObject_var& parameter) { return E_NOTIMPL; }       // null for a relation
};
