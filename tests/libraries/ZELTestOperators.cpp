// A library that makes a recorded operator again.
#include "object-modeler/ZELRegistration.h"
#include "support/RecordedSweep.h"

// Makes a sweep from a stream through a factory callback, then reads its input and gives up
// ownership to the caller; a version other than 3 yields null.
ZEL_MODULE(ZELTestOperators)

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadRecordedSweep(ZELHVTStream& stream, void*, short version)
{
  auto sweep = ZELTopOperator::LoadRecorded(
    stream, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) { return new RecordedSweep(factory, topData); });
  if (version != 3) return nullptr;
  sweep->ReadInput(stream);
  return sweep.release();
}
