#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "support/EdgeWalls.h"
#include <gtest/gtest.h>

namespace {

void SetGap(const ZELISpecObject_var& walls, double gap)
{
  ZELISpecObject_var parameter;
  ZELIJovNewWallOnEdge_var(walls)->GetGapValueParm(parameter);
  ZELIPwuParm_var(parameter)->Valuate(gap / 1000);
}

// The upper edges of a plate of 2 mm, in the order of its corners.
ZELListValZELISpecObject_var PickAround(const ZELISpecObject_var& plate, const std::vector<Drawing::Point>& corners)
{
  ZELListValZELISpecObject_var edges;
  for (std::size_t index = 0; index < corners.size(); ++index) {
    const Drawing::Point &start = corners[index], &end = corners[(index + 1) % corners.size()];
    edges.Append(PickEdge(plate, {(start.u + end.u) / 2, (start.v + end.v) / 2, 2}));
  }
  return edges;
}

std::vector<Drawing::Point> Corners(double length, double width) { return {{0, 0}, {length, 0}, {length, width}, {0, width}}; }

std::vector<Drawing::Point> Hexagon(double side)
{
  const double half = side * std::sqrt(3) / 2;
  return {{side / 2, 0}, {side * 3 / 2, 0}, {side * 2, half}, {side * 3 / 2, 2 * half}, {side / 2, 2 * half}, {0, half}};
}

}

// Plate between the bends, bends from corner to corner, walls up to their sides.
TEST(Tray, IsExactFoldedAndFlat)
{
  struct Case
  {
    const char* what;
    std::vector<Drawing::Point> plate;
    double gap;
    EdgeWalls walls;
    double folded, flat;
    std::array<double, 2> size;
  };
  const Case cases[] = {
    {"rectangle", Corners(100, 60), 0, {}, 29871.646, 29685.663, {155.938, 115.938}},
    {"square with gap", Corners(100, 100), 0.5, {}, 42255.534, 42019.286, {155.938, 155.938}},
    {"hexagon", Hexagon(100), 0.5, {}, 85529.308, 85165.376, {248.155, 229.143}},
    {"lengthened", Corners(100, 100), 0.5, {.clearanceType = 1, .clearance = 13}, 59890.437, 59588.844, {181.938, 181.938}},
  };
  for (const Case& tray : cases) {
    SCOPED_TRACE(tray.what);
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Polygon(tray.plate));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var walls = AddEdgeWalls(part, PickAround(plate, tray.plate), tray.walls);
    SetGap(walls, tray.gap);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    const ZELBody_var folded = part.Folded(), flat = part.Flat();
    ASSERT_TRUE(folded && flat);
    EXPECT_EQ(folded->GetNumberOfDomains(), 1);
    EXPECT_EQ(flat->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(folded).volume, tray.folded, 0.01);
    EXPECT_NEAR(ZELMeasure(flat).volume, tray.flat, 0.01);
    EXPECT_NEAR(ZELMeasure(flat).size.x, tray.size[0], 0.001);
    EXPECT_NEAR(ZELMeasure(flat).size.y, tray.size[1], 0.001);
  }
}
