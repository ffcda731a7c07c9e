#pragma once
#include "sheet-metal/PartParameters.h"

// The sheet-metal parameters that apply to a feature, those of bend ends included.
class ZEL_EXPORT ZELJovSMParameters : public ZELSmSMParameters
{
public:
  using ZELSmSMParameters::ZELSmSMParameters;

  // Fails for a part that has none; one that is missing is null.
  HRESULT GetBendExtremities(ZELISpecObject_var& type, ZELISpecObject_var& radialLength, ZELISpecObject_var& axialLength) const;
};
