#pragma once
#include "foundation/src/ZELJovAttributes.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/BendExtremity.h"

// The parameters that a set holds. One that is missing is a failure; without a parameter nothing is stored.
inline HRESULT GetSetParm(const ZELBaseUnknown* set, ZELJovAttributes::Key key, ZELISpecObject_var& parameter)
{
  const HRESULT status = ZELJovAttributes(set).Get(key, parameter);
  return SUCCEEDED(status) && !parameter ? E_FAIL : status;
}

inline HRESULT SetSetParm(const ZELBaseUnknown* set, ZELJovAttributes::Key key, const ZELISpecObject_var& parameter)
{
  return parameter ? ZELJovAttributes(set).Set(key, parameter) : E_FAIL;
}

// A part counts the types of bend ends from 0, its parameter from 1. Any other number means the first one.
inline int ReadBendExtremityType(const ZELIPwuParm_var& parameter)
{
  const int stored = parameter->GetValue()->AsInteger();
  return ZELSmBendEnd::IsType(stored) ? stored - 1 : 0;
}
