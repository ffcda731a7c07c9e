#pragma once
#include "geometry/ZELMathStream.h"
#include "geometry/ZELTopOperator.h"
#include "sheet-metal-geometry/CuttingEdge.h"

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

// Operators override how their values are written and read, in the same order, and give a stream factory when they can be recorded.
class ZEL_EXPORT ZELSmInternalTopoOperator : public ZELSHMVirtualTopOperator
{
public:
  using ZELSHMVirtualTopOperator::ZELSHMVirtualTopOperator;

  void WriteInput(ZELHVTStream&) override;
  void ReadInput(ZELHVTStream&, short version) override;

  virtual void AppendVariables() {}

  // The edges that are read are new and the caller's.
  static void Stream(ZELHVTStream&, const ZELListPtrZELSmCuttingEdge&);
  static void UnStream(ZELHVTStream&, ZELListPtrZELSmCuttingEdge&);

protected:
  virtual void WriteInputValues(ZELHVTStream&) {}
  virtual void ReadInputValues(ZELHVTStream&, short version) {}
};

// Base of operators that make and unfold bends. Unlike others `Run` answers non-zero for success; a failure is not thrown, but left in
// `GetError`.
class ZEL_EXPORT ZELSmBendTopoOperator : public ZELSmInternalTopoOperator
{
public:
  using ZELSmInternalTopoOperator::ZELSmInternalTopoOperator;
  int Run() override;
};
