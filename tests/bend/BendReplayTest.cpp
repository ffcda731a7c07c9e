#include "Corner.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/Replay.h"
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
  auto sheets = ReplayOperators(path, "ZELJovBend", 1);
  for (const char* const state : {"ZELJovBendFDOperator", "ZELJovBendFPOperator"}) ASSERT_FALSE(sheets[state].empty()) << state;
  EXPECT_NEAR(sheets["ZELJovBendFDOperator"].back().volume, 16353.982237, 1e-3);
  EXPECT_NEAR(sheets["ZELJovBendFPOperator"].back().volume, 16316.283125, 1e-3);
}
