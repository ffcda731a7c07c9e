/*
 * Sweeps a profile along z through a prism operator, and lets a recorder write its input to a
 * stream and read it back. WriteInput and ReadInput must treat the profile and the length in the
 * same order.
 */
#pragma once
#include "geometry/TopCreation.h"
#include "geometry/ZELMathStream.h"
#include <cstring>

// An operator as a library has them, that can be recorded; the library ZELTestOperators loads it again.
class RecordedSweep : public ZELTopOperator
{
public:
  RecordedSweep(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body = nullptr, double sweepLength = 0) :
    ZELTopOperator(factory, topData), profile(body.Get()), length(sweepLength)
  {
    SetOperatorId("RecordedSweep");
  }

  ZELIHVTStreamFactory* IsRecordable(short& level, short& version) override
  {
    level = 1;
    version = 3;
    return new Library;
  }

  void RequireDefinitionOfInputAndOutputObjects() override { AddInputBody(profile); }

  void WriteInput(ZELHVTStream& stream) override
  {
    ZELTopOperator::WriteInput(stream);
    stream.StreamGeometry(profile);
    stream.WriteDouble(length);
  }

  // Replaces the profile and the length, so an operator made with the constructor's defaults can
  // be filled from a record.
  void ReadInput(ZELHVTStream& stream)
  {
    profile = ZELGeometry_var(stream.UnStreamGeometry());
    stream.ReadDouble(length);
  }

protected:
  int RunOperator() override
  {
    // The prism works in this operator's factory; its result is taken over before the pointer
    // deletes it.
    const std::unique_ptr<ZELTopOperator> prism(ZELCreateTopPrism(GetFactory(), GetTopData(), profile, {0, 0, 1}, 0, length));
    const int status = prism->Run();
    SetResult(prism->GetResult());
    return status;
  }

private:
  class Library : public ZELCXSHMStreamFactory
  {
  public:
    Library() : ZELCXSHMStreamFactory(1) {}
    // 16 characters and the terminating null; a longer name needs a larger array.
    char* GetLibraryName(const char*, char*& name) override { return name = std::strcpy(new char[17], "ZELTestOperators"); }
  };

  ZELBody_var profile;
  double length;
};
