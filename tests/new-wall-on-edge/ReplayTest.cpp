#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/EdgeWalls.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <numbers>

// Two walls that meet at a corner.
TEST(WallsOnEdgesReplay, GivesTheSameSkins)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "walls";
  {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})});
    const ZELHVTRecorder recorder(path);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  }
  std::map<ZELUnicodeString, std::vector<double>> areas;
  ZELUnicodeString message;
  for (int position = 1;; ++position) {
    ZELGeoFactory_var factory;
    const std::unique_ptr<ZELTopOperator> recorded(ZELHVTRecorder::Replay(path, position, factory, message));
    if (!recorded) break;
    if (!recorded->GetOperatorId().starts_with("ZELJovNewWallOnEdge")) continue;
    EXPECT_EQ(recorded->Run(), 0) << recorded->GetOperatorId();
    areas[recorded->GetOperatorId()].push_back(ZELMeasure(recorded->GetResult()).area);
  }
  // A wall is drawn from the plate's lower skin up: 30 mm high. At the corner each ends where the other's inner skin begins.
  ASSERT_EQ(areas["ZELJovNewWallOnEdgeOperator"].size(), 2u) << message;
  EXPECT_NEAR(areas["ZELJovNewWallOnEdgeOperator"][0], 60 * 30, 1e-6);
  EXPECT_NEAR(areas["ZELJovNewWallOnEdgeOperator"][1], 100 * 30, 1e-6);
  ASSERT_EQ(areas["ZELJovNewWallOnEdgeRelimitOperator"].size(), 1u);
  EXPECT_NEAR(areas["ZELJovNewWallOnEdgeRelimitOperator"][0], 160 * 30, 1e-6);
  ASSERT_EQ(areas["ZELJovNewWallOnEdgeFPShapeOperator"].size(), 1u);
  const double bends = (97 + 57) * 3.8 * std::numbers::pi / 2;
  EXPECT_NEAR(areas["ZELJovNewWallOnEdgeFPShapeOperator"][0], bends + 160 * 25, 1e-6);
}
