#include "geometry/ZELHVTRecorder.h"
#include "support/EdgeWalls.h"
#include "support/Replay.h"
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
  auto skins = ReplayOperators(path, "ZELJovNewWallOnEdge");
  // A wall is drawn from the plate's lower skin up: 30 mm high. At the corner each ends where the other's inner skin begins.
  ASSERT_EQ(skins["ZELJovNewWallOnEdgeOperator"].size(), 2u);
  EXPECT_NEAR(skins["ZELJovNewWallOnEdgeOperator"][0].area, 60 * 30, 1e-6);
  EXPECT_NEAR(skins["ZELJovNewWallOnEdgeOperator"][1].area, 100 * 30, 1e-6);
  ASSERT_EQ(skins["ZELJovNewWallOnEdgeRelimitOperator"].size(), 1u);
  EXPECT_NEAR(skins["ZELJovNewWallOnEdgeRelimitOperator"][0].area, 160 * 30, 1e-6);
  ASSERT_EQ(skins["ZELJovNewWallOnEdgeFPShapeOperator"].size(), 1u);
  const double bends = (97 + 57) * 3.8 * std::numbers::pi / 2;
  EXPECT_NEAR(skins["ZELJovNewWallOnEdgeFPShapeOperator"][0].area, bends + 160 * 25, 1e-6);
}
