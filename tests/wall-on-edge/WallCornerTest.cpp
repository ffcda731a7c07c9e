#include "ZELJovDNewWallOnEdge/corners/WallCorner.h"
#include <cmath>
#include <gtest/gtest.h>

// Upright walls around a corner of a plate. Seen from above the walls leave the corner at the angle; both stand 20 from it.
TEST(WallCorner, IsPartedOnTheSkinsThatFaceEachOther)
{
  const double thickness = 2;
  for (const double degrees : {30., 60., 90., 120., 170.}) {
    const double angle = degrees * ZELDegreeToRadian;
    const ZELMathVector first(1, 0, 0), second(std::cos(angle), std::sin(angle), 0);
    const ZELMathVector left(0, 1, 0), right(std::sin(angle), -std::cos(angle), 0);      // both point between the walls
    for (const double gap : {0., 0.5}) {
      for (const bool inner : {false, true}) {             // the sheet lies between the walls, or outside
        const double side = inner ? -1 : 1;
        const auto corner = WallCorner::Between({{{}, left * side}, ZELMathPoint() + first * 20},
                                                {{{}, right * side}, ZELMathPoint() + second * 20}, thickness);
        ASSERT_TRUE(corner);
        EXPECT_EQ(corner->IsInner(), inner);
        const double toTheGap = gap / (2 * std::sin(angle / 2)), toTheSkin = inner ? 0 : thickness / std::tan(angle / 2);
        for (const int wall : {0, 1}) {
          EXPECT_NEAR(corner->GetSide(wall, gap).GetDistance({}), -(toTheSkin + toTheGap), 1e-9) << degrees << (inner ? " inner" : " outer");
          EXPECT_NEAR(corner->GetSide(wall, gap).inwards * (wall ? second : first), 1, 1e-9);
        }
        EXPECT_NEAR(corner->GetDistance(-toTheGap, -toTheGap), gap, 1e-9);
      }
    }
  }
}

TEST(WallCorner, BendsOfAPlateCrossWhereBothBegin)
{
  // Upright outside the ends of a plate, 2 thick, inner radius 3: both bends begin 3 inside.
  const ZELMathPlane lowerSkin({0, 0, 0}, {0, 0, 1});
  const auto crossing = FindBendCrossing(lowerSkin, {{-2, 0, 0}, {1, 0, 0}}, {{0, -2, 0}, {0, 1, 0}}, 5);
  ASSERT_TRUE(crossing);
  EXPECT_NEAR(crossing->DistanceTo({3, 3, 0}), 0, 1e-9);
  EXPECT_FALSE(FindBendCrossing(lowerSkin, {{-2, 0, 0}, {1, 0, 0}}, {{102, 0, 0}, {-1, 0, 0}}, 5));
}
