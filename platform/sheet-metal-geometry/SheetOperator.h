#pragma once
#include "geometry/ZELMathStream.h"
#include "geometry/ZELTopOperator.h"

// Base of the sheet-metal operators that can be recorded: reading is the inverse of `WriteInput`, after the base's own inputs.
class ZEL_EXPORT ZELSHMCXBaseTopOperator : public ZELTopOperator
{
public:
  using ZELTopOperator::ZELTopOperator;
  virtual void ReadInput(ZELHVTStream&, short version) {}
  virtual bool IsValidUseCase() { return true; }
};

class ZEL_EXPORT ZELSHMVirtualTopOperator : public ZELSHMCXBaseTopOperator
{
public:
  ZELSHMVirtualTopOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELTopOperator* delegate = nullptr) :
    ZELSHMCXBaseTopOperator(factory, topData) {}
};
