/*
 * Records the operators that run while a bent corner updates, replays them from the file and
 * compares the last folded and flat sheets with the expected volumes. The same record then gets
 * NaN for each stored 2, and the bend's operators must refuse to be replayed from it.
 */
#include "Corner.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/Replay.h"
#include "support/TemporaryFolder.h"
#include <cmath>
#include <gtest/gtest.h>
#include <sstream>

// The skins of the second wall are exchanged on the way: that too is recorded.
TEST(BendReplay, GivesTheSameSheets)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "bend";
  {
    // The recorder lives only in this block, so it is gone before the file is read.
    Corner part;
    LifeCycleObject_var(part.wall)->remove(0);
    part.wall = part.AddWall(Rectangle(60, 40), {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    const ZELHVTRecorder recorder(path);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  }
  auto sheets = ReplayOperators(path, "ZELJovBend", 1);
  for (const char* const state : {"ZELJovBendFDOperator", "ZELJovBendFPOperator"}) ASSERT_FALSE(sheets[state].empty()) << state;
  EXPECT_NEAR(sheets["ZELJovBendFDOperator"].back().volume, BentCorner().folded, 1e-3);
  EXPECT_NEAR(sheets["ZELJovBendFPOperator"].back().volume, BentCorner().flat, 1e-3);

  // A damaged thickness is found before anything is built with it.
  std::ostringstream content;
  content << std::ifstream(path, std::ios::binary).rdbuf();
  std::string record = content.str();
  const auto stored = [](double value) { return "d" + std::string(reinterpret_cast<const char*>(&value), sizeof value); };
  // A stored number is a "d" and the raw bytes of the double. The replacement is as long, so
  // nothing behind it moves.
  for (std::size_t at; (at = record.find(stored(2))) != record.npos;) record.replace(at, stored(2).size(), stored(std::nan("")));
  folder.Write("bend", record);
  int damaged = 0;
  ZELUnicodeString message;
  // Positions rise until the message says "no record", so the number of recorded operators need
  // not be known.
  for (int position = 1; message.find("no record") == message.npos; ++position) {
    ZELGeoFactory_var factory;
    const std::unique_ptr<ZELTopOperator> replayed(ZELHVTRecorder::Replay(path, position, factory, message));
    if (replayed) EXPECT_FALSE(replayed->GetOperatorId().starts_with("ZELJovBendF"));
    else damaged += message.ends_with("is damaged.");
  }
  EXPECT_EQ(damaged, 2);
}
