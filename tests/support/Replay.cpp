/*
 * Walks through a record from position 1, runs the operators whose identifier has the prefix and
 * collects their measures under that identifier.
 */
#include "support/Replay.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include <gtest/gtest.h>

std::map<ZELUnicodeString, std::vector<ZELMeasure>> ReplayOperators(const ZELUnicodeString& record, const char* prefix, int success)
{
  std::map<ZELUnicodeString, std::vector<ZELMeasure>> results;
  ZELUnicodeString message;
  for (int position = 1;; ++position) {
    ZELGeoFactory_var factory;
    const std::unique_ptr<ZELTopOperator> recorded(ZELHVTRecorder::Replay(record, position, factory, message));
    // Null ends the walk, at the end of the record or at a failure; the message is shown only if
    // nothing was collected.
    if (!recorded) break;
    if (!recorded->GetOperatorId().starts_with(prefix)) continue;
    EXPECT_EQ(recorded->Run(), success) << recorded->GetOperatorId();
    results[recorded->GetOperatorId()].emplace_back(recorded->GetResult());
  }
  EXPECT_FALSE(results.empty()) << message;
  return results;
}
