// A library that makes a recorded operator again.
#include "object-modeler/ZELRegistration.h"
#include "support/RecordedSweep.h"

ZEL_MODULE(ZELTestOperators)

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadRecordedSweep(ZELHVTStream& stream, void*, short version)
{
  ZELGeoFactory_var factory;
  ZELTopData topData;
  int freezeMode = 0;
  ZELListPtrZELGeometry inputs, outputs;
  ZELBody_var result;
  ZELTopOperator::LoadInOutput(stream, factory, topData, freezeMode, inputs, outputs, result);
  if (version != 3) return nullptr;
  const auto sweep = new RecordedSweep(factory, topData);
  sweep->DefineInputAndOutputObjects(inputs, outputs, result);
  sweep->ReadInput(stream);
  return sweep;
}
