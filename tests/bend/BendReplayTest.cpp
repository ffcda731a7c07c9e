#include "Corner.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>

// The skins of the second wall are exchanged on the way: that too is recorded.
TEST(BendReplay, GivesTheSameSheets)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "bend";
  {
    Corner part;
    LifeCycleObject_var(part.wall)->remove(0);
    part.wall = part.AddWall(Rectangle(60, 40), {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    const ZELHVTRecorder recorder(path);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  }
  std::map<ZELUnicodeString, double> volumes;
  ZELUnicodeString message;
  for (int position = 1;; ++position) {
    ZELGeoFactory_var factory;
    const std::unique_ptr<ZELTopOperator> recorded(ZELHVTRecorder::Replay(path, position, factory, message));
    if (!recorded) break;
    if (!recorded->GetOperatorId().starts_with("ZELJovBend")) continue;
    EXPECT_EQ(recorded->Run(), 1);
    volumes[recorded->GetOperatorId()] = ZELMeasure(recorded->GetResult()).volume;
  }
  EXPECT_NEAR(volumes["ZELJovBendFDOperator"], 16353.982237, 1e-3) << message;
  EXPECT_NEAR(volumes["ZELJovBendFPOperator"], 16316.283125, 1e-3) << message;
}
