/*
 * Builds extrudes from drawn profiles and compares the folded and the flat sheet with values
 * worked out by hand. The folded volume counts an arc at its mean radius, the flat one at its
 * neutral radius, so the two differ wherever there is a bend. Further tests cover the warnings
 * about walls that hang together by no bend, and profiles whose coordinates were rounded or lie
 * far from the origin.
 */
#include "extrude/ExtrudePart.h"
#include <gtest/gtest.h>
#include <numbers>

// A sheet of 2 mm with the K factor 0.4: an arc of the inner radius r is (r + 0.8) x angle long.
TEST(Extrude, BecomesWallsAndBends)
{
  using enum ZELIJov_Extrude::ExtrudeType;
  constexpr double pi = std::numbers::pi;
  struct Piece
  {
    // The radius on the inside of the sheet, not the drawn one: a drawn 5 becomes 3 when the sheet
    // of 2 mm lies inside the turn, and 4 when the profile is its middle.
    double innerRadius, angle;                             // of a bend
  };
  struct Case
  {
    const char* what;
    Drawing profile;
    int type;
    double straight;
    std::vector<Piece> bends;
  };
  const Drawing angle = Path().Line(40).Arc(5, 90).Line(25), channel = Path().Line(25).Arc(5, 90).Line(35).Arc(5, 90).Line(25);
  const Case cases[] = {
    {"one wall", Path().Line(40), Top, 40, {}},
    {"sheet outside the turn", angle, Top, 65, {{5, pi / 2}}},
    {"sheet inside the turn", angle, Bottom, 65, {{3, pi / 2}}},
    {"turn to the right", Path().Line(40).Arc(5, -90).Line(25), Top, 65, {{3, pi / 2}}},
    {"bend at the end", Path().Line(40).Arc(5, 90), Top, 40, {{5, pi / 2}}},
    {"bends at both ends", Path().Corner(-90).Arc(5, 90).Line(40).Arc(7, -60), Bottom, 40, {{3, pi / 2}, {7, pi / 3}}},
    {"channel", channel, Top, 85, {{5, pi / 2}, {5, pi / 2}}},
    {"channel with the profile in its middle", channel, Middle, 85, {{4, pi / 2}, {4, pi / 2}}},
    {"two arcs in a row", Path().Line(40).Arc(5, 90).Arc(7, -90).Line(28), Top, 68, {{5, pi / 2}, {5, pi / 2}}},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    ExtrudePart part;
    const ZELISpecObject_var extrude = part.AddExtrude(test.profile, test.type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    double volume = 120 * test.straight, length = test.straight;
    for (const Piece& bend : test.bends) {
      // For an inner radius of 5 and a quarter turn the mean radius 6 adds 1131 cubic mm, while
      // the neutral radius 5.8 below adds 9.11 mm of flat length, or 1093 cubic mm.
      volume += 120 * bend.angle * (bend.innerRadius + 1);
      length += (bend.innerRadius + 0.8) * bend.angle;
    }
    const ZELBody_var folded = part.Folded();
    ASSERT_TRUE(folded);
    const ZELMathVector size = ZELMeasure(folded).size;
    // The sizes in x and y are the measured ones, so of the size just the height of 60 is tested
    // here.
    ExpectSolid(folded, {.volume = volume, .size = {size.x, size.y, 60}});
    ExpectSolid(part.Flat(), {.volume = 120 * length, .size = {length, 2, 60}});
  }
}

TEST(Extrude, WarnsOfWallsWithoutABend)
{
  // Three walls with two sharp corners give one warning, not one for each corner. Two lines in a
  // row are one wall and give none.
  const std::pair<Drawing, int> cases[] = {{Polyline({{0, 30}, {0, 0}, {60, 0}, {60, 30}}), 1}, {Polyline({{0, 0}, {30, 0}, {60, 0}}), 0},
                                           {Path().Line(40).Arc(5, 90).Line(25), 0}};
  for (const auto& [profile, warnings] : cases) {
    ExtrudePart part;
    const ZELISpecObject_var extrude = part.AddExtrude(profile, ZELIJov_Extrude::Top);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    EXPECT_EQ(WarningsOf(extrude).Size(), warnings);
  }
}

TEST(Extrude, WarnsOfLooseWallsUntilBendsJoinThemAll)
{
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Polyline({{0, 30}, {0, 0}, {60, 0}, {60, 30}}), ZELIJov_Extrude::Top);
  part.Update();
  const ZELListValZELISpecObject_var walls = GeneratedBy(extrude);
  // The list counts from 1: the bends join walls 1 and 2, then 2 and 3. After the first there are
  // 2 sheets and still 1 warning, after the second 1 sheet and none.
  for (const int corner : {1, 2}) {
    part.AddBend(walls[corner], walls[corner + 1]);
    ASSERT_EQ(part.Update(), 0);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 3 - corner);
    EXPECT_EQ(WarningsOf(extrude).Size(), 2 - corner);
  }
}

// Drawings from elsewhere have a few digits, and lie anywhere. The kernel offsets the profile when it is the middle of the sheet.
TEST(Extrude, IsTheSameWithRoundedCoordinates)
{
  const double slope = std::sqrt(.5);
  const SketchPlane places[] = {{}, {.origin = {1000, -2000, 500}, .horizontal = {0.6, 0, 0.8}, .vertical = {0, 1, 0}}};
  for (const SketchPlane& place : places)
    for (const double steps : {1e3, 1e4, 1e6}) {           // of a millimetre
      SCOPED_TRACE(testing::Message() << steps << " steps, " << place.origin[0] << " mm away");
      const auto round = [&](double exact) { return std::round(exact * steps) / steps; };
      // Arc and first line are exact, the last line is rounded: at 1000 steps it starts at
      // (45.657, 2.343) and misses the arc's end by a fraction of a micrometre. The extrude must
      // still take them as joined.
      const Drawing profile = Polyline({{0, 0}, {40, 0}}) + Arc({40, 8}, 8, -90, -45)
                              + Polyline({{round(40 + 8 * slope), round(8 - 8 * slope)}, {round(40 + 38 * slope), round(8 + 22 * slope)}});
      ExtrudePart part;
      const ZELISpecObject_var extrude = part.AddExtrude(profile, ZELIJov_Extrude::Middle, place);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 120 * (70 + 8 * std::numbers::pi / 4), 0.1);
      EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * (70 + 7.8 * std::numbers::pi / 4), 0.1);
    }
}
