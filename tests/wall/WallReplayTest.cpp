/*
 * Records the operators of one wall update to a folder, replays them and compares areas with the
 * expected ones. Recording covers only the rebuild after the tangency was set, since the recorder
 * is created just before it.
 */
#include "geometry/ZELHVTRecorder.h"
#include "interfaces/ZELIJov_Wall.h"
#include "support/Replay.h"
#include "support/SheetPart.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <memory>

// What a support engineer does with a recorded part: the operators run again, in another factory, and give the same shapes.
TEST(WallReplay, GivesTheSameShapes)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "walls";
  {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60).WithHole({30, 30}, 10));
    const ZELISpecObject_var extension = part.AddWall(Rectangle(40, 60), {.origin = {100, 0, 0}});
    ASSERT_EQ(part.Update(), 0);
    ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(plate, {50, 30, 0}));
    // The recorder lives until the end of this block, so it is closed before the replay reads the
    // folder.
    const ZELHVTRecorder recorder(path);
    plate->SetToBeUpdated();
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extension);
  }
  const std::pair<const char*, double> expected[] = {
    {"ZELJovWallFDShapeOperator", 6000 - 100 * 3.14159265358979}, {"ZELJovWallFPShapeOperator", 2400}, {"ZELJovWallFDShapeOperator", 2400}};
  auto shapes = ReplayOperators(path, "ZELJovWall");
  // An operator may have run more than once, so it is enough that one of its replayed shapes has
  // the expected area.
  for (const auto& [identifier, area] : expected)
    EXPECT_TRUE(std::ranges::any_of(shapes[identifier], [&](const ZELMeasure& found) { return std::abs(found.area - area) < 1e-6; })) << identifier;
}
