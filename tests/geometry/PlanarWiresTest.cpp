/*
 * Reads plane wires of lines and arcs and checks their signed areas, which wire lies inside which,
 * and whether they keep clear of themselves and each other. Outline builds wires from short lists
 * of sides; PlanarWires::Read takes a list of wires at once, and later questions name them by
 * their position in it.
 */
#include "geometry/PlanarWires.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <GC_MakeArcOfCircle.hxx>
#include <gtest/gtest.h>
#include <cmath>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

// Where a side starts is not stored: it is the end of the side before it.
struct Side                                                // a line to its end, or an arc through another point
{
  gp_XY end;
  std::optional<gp_XY> through = {};
};

TopoDS_Wire Outline(const std::vector<Side>& sides)
{
  const auto at = [](const gp_XY& place) { return gp_Pnt(place.X(), place.Y(), 0); };
  BRepBuilderAPI_MakeWire wire;
  // The first side starts where the last one ends, so the outline closes by itself and the list
  // must not be empty.
  gp_XY start = sides.back().end;
  for (const Side& side : sides) {
    if (side.through) wire.Add(BRepBuilderAPI_MakeEdge(GC_MakeArcOfCircle(at(start), at(*side.through), at(side.end)).Value()));
    else wire.Add(BRepBuilderAPI_MakeEdge(at(start), at(side.end)));
    start = side.end;
  }
  return wire;
}

// 40 long between its round ends, with a radius of 10. Lines and arcs are tangent.
const std::vector<Side> kSlot = {{{40, 0}}, {{40, 20}, gp_XY(50, 10)}, {{0, 20}}, {{0, 0}, gp_XY(-10, 10)}};

// A circle of 10 around the origin, and a neck of 12 down to -30.
const std::vector<Side> kKeyhole = {{{6, -8}, gp_XY(0, 10)}, {{6, -30}}, {{-6, -30}}, {{-6, -8}}};

}

TEST(PlanarWires, KnowWhatTheyEnclose)
{
  const std::vector<TopoDS_Wire> wires = {Outline(kSlot), Outline(kKeyhole), RoundHole(46, 10, 2), RoundHole(0, -20, 3), RoundHole(9, -10, 1)};
  const auto drawn = PlanarWires::Read(wires);
  ASSERT_TRUE(drawn);
  const double corner = std::asin(0.6);                    // of the neck, seen from the middle of the circle
  EXPECT_NEAR(drawn->GetArea(0), 40 * 20 + kPi * 100, 1e-9);
  // The neck's upper corners (6, -8) and (-6, -8) are 10 from the origin. The circle without the
  // sector between them gives (pi - corner) * 100, the two triangles up to the origin 6 * 8, and
  // the neck from -8 to -30 gives 12 * 22.
  EXPECT_NEAR(drawn->GetArea(1), -((kPi - corner) * 100 + 6 * 8 + 12 * 22), 1e-9);       // it runs clockwise
  EXPECT_NEAR(drawn->GetArea(2), kPi * 4, 1e-9);

  // The last hole lies within the keyhole's bounding box but beside its neck, 13.5 from the
  // origin.
  const struct { std::size_t hole; bool inSlot, inKeyhole; } holes[] = {{2, true, false}, {3, false, true}, {4, false, false}};
  for (const auto& [hole, inSlot, inKeyhole] : holes) {
    EXPECT_EQ(drawn->IsInside(hole, 0), inSlot) << hole;
    EXPECT_EQ(drawn->IsInside(hole, 1), inKeyhole) << hole;
  }
}

TEST(PlanarWires, AreClearWhenNothingComesNear)
{
  // The two slots in one ring have arcs on the same circles, but in opposite quarters, so they
  // stay clear. In the bent triangles the long side passes (5, 2): an arc through (1, 2) stays
  // before it, one through (8, 2) cuts it.
  const struct
  {
    const char* drawing;
    std::vector<TopoDS_Wire> wires;
    bool clear;
  } cases[] = {
    {"holes in a slot", {Outline(kSlot), RoundHole(0, 10, 9.9), RoundHole(40, 10, 9.9)}, true},
    {"slots in one ring", {Outline({{{10, 0}}, {{0, 10}, gp_XY(6, 8)}, {{0, 9}}, {{9, 0}, gp_XY(5.4, 7.2)}}),
                           Outline({{{-10, 0}}, {{0, -10}, gp_XY(-6, -8)}, {{0, -9}}, {{-9, 0}, gp_XY(-5.4, -7.2)}})}, true},
    {"hole touches a side", {Outline(kSlot), RoundHole(20, 5, 5)}, false},
    {"hole touches an arc from inside", {Outline(kSlot), RoundHole(45, 10, 5)}, false},
    {"hole crosses a side", {Outline(kSlot), RoundHole(20, 1, 5)}, false},
    {"holes cross", {RoundHole(0, 0, 5), RoundHole(8, 0, 5)}, false},
    {"the same hole twice", {RoundHole(0, 0, 5), RoundHole(0, 0, 5)}, false},
    {"corner on a side", {Outline({{{10, 0}}, {{10, 10}}, {{5, 0}}, {{0, 10}}, {{0, 0}}})}, false},
    {"sides on each other", {Outline({{{10, 0}}, {{4, 0}}, {{4, 5}}, {{0, 0}}})}, false},
    {"side bent inwards", {Outline({{{10, 0}}, {{0, 4}}, {{0, 0}, gp_XY(1, 2)}})}, true},
    {"side bent through another one", {Outline({{{10, 0}}, {{0, 4}}, {{0, 0}, gp_XY(8, 2)}})}, false},
  };
  for (const auto& [drawing, wires, clear] : cases) {
    const auto drawn = PlanarWires::Read(wires);
    ASSERT_TRUE(drawn) << drawing;
    EXPECT_EQ(drawn->AreClear(), clear) << drawing;
  }
}
