#pragma once
#include "geometry/ZELTopOperator.h"

// While it lives, on the stack, every recordable operator that runs is appended to a file, with all that it needs to run again.
class ZEL_EXPORT ZELHVTRecorder
{
public:
  explicit ZELHVTRecorder(const ZELUnicodeString& path);   // throws when the file cannot be written
  ~ZELHVTRecorder();
  ZELHVTRecorder(const ZELHVTRecorder&) = delete;

  // The operator at a position from 1, the caller's, ready to run in a new factory. Null with the reason when it cannot be made.
  static ZELTopOperator* Replay(const ZELUnicodeString& path, int position, ZELGeoFactory_var&, ZELUnicodeString& message);

private:
  friend class ZELTopOperator;

  static void Record(ZELTopOperator&);

  ZELUnicodeString path;
  ZELHVTRecorder* outer;                                   // the one that this one stands in for
};
