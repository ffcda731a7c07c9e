/*
 * Checks vectors, lines, planes and transformations against values that can be worked out by hand.
 * The cases lie mostly at the borders: zero vectors, tolerances just met or just missed, window
 * ends, coincident planes and the order in which motions are combined.
 */
#include "geometry/ZELMath.h"
#include <gtest/gtest.h>

namespace {

constexpr double kExact = 1e-12;

void ExpectNear(const ZELMathPoint& point, const ZELMathPoint& expected)
{
  EXPECT_LT(point.DistanceTo(expected), kExact) << point.x << ' ' << point.y << ' ' << point.z;
}

}

TEST(Math, ZeroAndUnitVectorsStayDefinite)
{
  EXPECT_EQ(ZELMathDirection(ZELMathVector()).x, 1);
  EXPECT_EQ(ZELMathDirection(0, 3, 4).z, 0.8);
  EXPECT_TRUE(ZELMathVector().IsParallel({0, 0, 1}));
  // Opposite directions count as parallel, and the length does not matter. The limit for the sine
  // of the angle lies between 9e-6 and 2e-5.
  EXPECT_TRUE(ZELMathVector(0, 0, -2).IsParallel({0, 9e-6, 1}));
  EXPECT_FALSE(ZELMathVector(0, 0, 2).IsParallel({0, 2e-5, 1}));
}

TEST(Math, AnglesAreOrientedAboutTheAxis)
{
  const ZELMathVector x(2, 0, 0), diagonal(-1, 1, 0);
  EXPECT_NEAR(x.GetAngleTo(diagonal), 0.75 * ZELPI, kExact);
  EXPECT_NEAR(x.GetAngleTo(diagonal, {0, 0, 1}), 0.75 * ZELPI, kExact);
  EXPECT_NEAR(x.GetAngleTo(diagonal, {0, 0, -1}), -0.75 * ZELPI, kExact);
  // This cross product is the zero vector, which gives no sense of turning. The angle must still
  // be pi, not 0 or a negative value.
  EXPECT_NEAR(x.GetAngleTo(-x, x ^ -x), ZELPI, kExact);           // as callers make the axis of parallel directions
}

TEST(Math, LinesMeetInsideTheirWindows)
{
  struct
  {
    const char* name;
    ZELMathLine other;
    double low, high, otherLow, otherHigh;
    bool meets;
    double onOther, onThis;
  } const cases[] = {
    {"crossing", {{4, -1, 0}, ZELMathPoint(4, 1, 0)}, 0, 1, 0, 1, true, 0.5, 0.4},
    {"just above", {{4, -1, 0.0009}, ZELMathPoint(4, 1, 0.0009)}, 0, 1, 0, 1, true, 0.5, 0.4},
    {"too far above", {{4, -1, 0.0011}, ZELMathPoint(4, 1, 0.0011)}, 0, 1, 0, 1, false, 7, 7},
    {"beyond the end", {{12, -1, 0}, ZELMathPoint(12, 1, 0)}, 0, 1, 0, 1, false, 7, 7},
    {"beyond the end of an endless one", {{12, -1, 0}, ZELMathPoint(12, 1, 0)}, -ZELMathInfinite, ZELMathInfinite, 0, 1, true, 0.5, 1.2},
    {"end to end", {{10, 0, 0}, ZELMathPoint(15, 0, 0)}, 0, 1, 0, 1, true, 0, 1},
    {"parallel", {{0, 1, 0}, ZELMathPoint(10, 1, 0)}, 0, 1, 0, 1, false, 7, 7},
  };
  const ZELMathLine line({0, 0, 0}, ZELMathPoint(10, 0, 0));
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    // The value 7 is a marker that no hit gives: after a miss both parameters must be untouched.
    // The parameters are fractions of each line's length, so the crossing at x = 4 is 0.4 on this
    // line of 10 and 0.5 on the other. The ends of a window belong to it.
    double onOther = 7, onThis = 7;
    EXPECT_EQ(line.Intersect(test.other, test.low, test.high, test.otherLow, test.otherHigh, 0.001, onOther, onThis), test.meets);
    EXPECT_NEAR(onOther, test.onOther, kExact);
    EXPECT_NEAR(onThis, test.onThis, kExact);
  }
}

TEST(Math, PlanesTellPointLineAndCoincidence)
{
  // The normal has a length of 2 and must be reduced to 1, or the distance would come out as 4.
  const ZELMathPlane plane({0, 0, 5}, {0, 0, 2});
  EXPECT_EQ(plane.DistanceTo({3, 4, 7}), 2);

  double parameter = 0;
  // The result is 1 for a crossing, 2 for lying in the plane and 0 for none. The plane at 5 cuts
  // this line of 20 at 5 / 20 = 0.25.
  EXPECT_EQ(plane.Intersect(ZELMathLine({1, 0, 0}, ZELMathPoint(1, 0, 20)), 0.001, parameter), 1);
  EXPECT_NEAR(parameter, 0.25, kExact);
  EXPECT_EQ(plane.Intersect(ZELMathLine({1, 0, 5}, ZELMathPoint(9, 0, 5)), 0.001, parameter), 2);
  EXPECT_EQ(plane.Intersect(ZELMathLine({1, 0, 4}, ZELMathPoint(9, 0, 4)), 0.001, parameter), 0);

  ZELMathLine common;
  // The planes z = 5 and x + z = 7 share the line x = 2, z = 5, which runs along y.
  EXPECT_EQ(plane.Intersect(ZELMathPlane({7, 0, 0}, {1, 0, 1}), common), 1);
  EXPECT_NEAR(common.DistanceTo(ZELMathPoint(2, 9, 5)), 0, kExact);
  EXPECT_TRUE(common.GetDirection().IsParallel({0, 1, 0}));
  EXPECT_EQ(plane.Intersect(ZELMathPlane({7, 3, 5}, {0, 0, -1}), common), 2);
  EXPECT_EQ(plane.Intersect(ZELMathPlane({7, 3, 6}, {0, 0, 1}), common), 0);
}

TEST(Math, MotionCarriesOneFrameOntoTheOther)
{
  // The second direction is not square to the first and the third is not of unit length, so both
  // have to be put right. The point is (2, 3, 4) from the origin of the frame, hence (3, 2, -4) in
  // it.
  const ZELMathAxis frame({10, 0, 0}, {0, 1, 0}, {1, 1, 0}, {0, 0, -3});       // right-handed: x' = y, y' = x, z' = -z
  const ZELMathTransformation toFrame(frame, ZELMathOIJK);
  ExpectNear(toFrame * ZELMathPoint(12, 3, 4), {3, 2, -4});
  ExpectNear(toFrame.Inverse() * ZELMathPoint(3, 2, -4), {12, 3, 4});
  ExpectNear(ZELMathTransformation(gp_Trsf(toFrame)) * ZELMathPoint(12, 3, 4), {3, 2, -4});

  const ZELMathTransformation turn(ZELPIBY2, ZELMathLine({0, 0, 0}, ZELMathVector(0, 0, 1)));
  const ZELMathTransformation move = ZELMathVector(5, 0, 0);
  // The right-hand factor acts first: the move takes the point to (6, 0, 0), and the quarter turn
  // then to (0, 6, 0).
  ExpectNear(turn * move * ZELMathPoint(1, 0, 0), {0, 6, 0});                  // moved first
  EXPECT_TRUE(ZELMathTransformation().IsIdentity());
  EXPECT_FALSE(move.IsIdentity());

  ZELMathAxis axis;
  EXPECT_EQ(axis.SetDirections({1, 0, 0}, {0, 1, 0}, {1, 1, 0}), E_FAIL);      // all in one plane
}
