/*
 * Builds walls on edges and compares the folded and the flat body with volumes and sizes worked
 * out by hand. A test picks an edge on the current shape, adds or changes a wall, updates the part
 * and then measures it. Update returns the number of features that failed, so an expected 1 means
 * that one wall was refused while the rest was built. References are picked from the shape as it
 * is at that moment, so an update has to come before each pick on a new wall. The figures rest on
 * the part's default thickness, radius and K factor unless a test brings its own.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "support/EdgeWalls.h"
#include <BRepCheck_Analyzer.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

// They have to match the defaults of SheetPart, since the formulas below use them and not the
// part's own values.
constexpr double kPi = std::numbers::pi, kThickness = 2, kRadius = 3, kKFactor = 0.4;

// A plate of 100 x 60 with a bent wall on its edge of 60, by the lengths from the outer sharp corner.
void ExpectBent(SheetPart& part, double plate, double wall, double angle, double width = 60)
{
  // The angle lies between plate and wall, so the sheet turns by 180 less that. Each leg stops a
  // setback before the outer sharp corner: 5 * tan(45) = 5 at a right angle, 5 * tan(60) = 8.66 at
  // 60 degrees.
  const double bend = (180 - angle) * kPi / 180, setback = (kRadius + kThickness) * std::tan(bend / 2);
  // With a plate of 102 and a wall of 30 at right angles, 132 - 10 = 122 stays straight. The bend
  // adds 3.8 * pi / 2 = 5.969, so the flat sheet is 127.969 long.
  const double straight = plate + wall - 2 * setback, flat = straight + (kRadius + kKFactor * kThickness) * bend;
  const double beside = (60 - width) * kThickness * (plate - setback);         // of the plate, where the wall is narrower
  const ZELBody_var folded = part.Folded(), laid = part.Flat();
  ASSERT_TRUE(folded && laid);
  EXPECT_EQ(folded->GetNumberOfDomains(), 1);
  // The folded bend is measured along the middle of the sheet, by radius + 1, whatever the K
  // factor is. So folded and flat volumes differ unless that factor is 0.5.
  EXPECT_NEAR(ZELMeasure(folded).volume, width * kThickness * (straight + (kRadius + kThickness / 2) * bend) + beside, 0.01);
  ExpectSolid(laid, {.volume = width * kThickness * flat + beside, .size = {flat, 60, kThickness}});
}

class WallOnOneEdge : public testing::Test
{
protected:
  // The plate is there already, being a member initialiser. Tests can pick its edges at once
  // because of this update.
  WallOnOneEdge() { EXPECT_EQ(part.Update(), 0); }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));

  // At the edge of 60, with this angle by itself or by a plane through the edge.
  ZELISpecObject_var AddLeaningWall(double angle, bool isOnPlane, EdgeWalls values)
  {
    const double turned = angle * kPi / 180, origin[] = {100, 0, kThickness}, along[] = {0, 1, 0};
    // The direction in which the wall rises, or hangs for position -1: at 60 degrees it is (-0.5,
    // 0, 0.87), leaning back over the plate.
    const double up[] = {-std::cos(turned), 0, values.position * std::sin(turned)};
    if (!isOnPlane) values.angle = angle;
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, kThickness})}, values);
    // The plane brings the direction, and the angle in values keeps its default. The caller has to
    // update the part, and can change more values before that.
    if (isOnPlane) ZELIJovNewWallOnEdge_var(wall)->SetPlaneSupport(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up));
    return wall;
  }
};

}

TEST_F(WallOnOneEdge, IsAsLongAsItIsMeasured)
{
  for (const double angle : {90., 60., 135.}) {
    // The last value is the distance along the wall from the outer to the inner sharp corner: 2 at
    // a right angle, 3.464 at 60 degrees.
    const double turned = angle * kPi / 180, sine = std::sin(turned), cosine = std::cos(turned), corner = kThickness / std::tan(turned / 2);
    const double setback = (kRadius + kThickness) * std::tan((kPi - turned) / 2);
    // What the nominal 30 comes to from the outer sharp corner, for each way of measuring. The
    // first two are heights square to the plate, then come the lengths from the beginning of the
    // setback, from the outer corner and from the inner one. At 90 degrees they are 30, 32, 35, 30
    // and 32; at 60 degrees 35.80, 38.11, 38.66, 30 and 33.46.
    const double lengths[] = {(30 + kThickness * cosine) / sine, (30 + kThickness + kThickness * cosine) / sine, 30 + setback, 30, 30 + corner};
    for (const bool isOnPlane : {false, true})
      for (const int position : {1, -1})
        for (const int material : {1, -1}) {
          const ZELISpecObject_var wall = AddLeaningWall(angle, isOnPlane, {.position = position, .material = material});
          for (int cotation = 0; cotation < 5; ++cotation) {
            SCOPED_TRACE(testing::Message() << "angle " << angle << ", on a plane " << isOnPlane << ", position " << position << ", side "
                                            << material << ", length " << cotation);
            ZELIJovNewWallOnEdge_var(wall)->SetLengthCotation(cotation);
            EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
            const bool isOutside = (material == 1) != isOnPlane;               // a chosen plane is the sheet's other side
            // How far the outer corner lies beyond the edge at 100. For a wall of its own angle at
            // 60 degrees this is (1 + 0.5) * 2 / 0.866 = 3.464 upwards and 2.309 downwards, as the
            // edge is then on the outer side of the plate. With the sheet on the inside the 1
            // drops out.
            const double ofPlate = ((isOutside ? 1 : 0) + (position == 1 ? cosine : 0)) * kThickness / sine;
            ExpectBent(part, 100 + ofPlate, lengths[cotation], angle);
          }
          // The next wall needs the plain plate again, with its edge free.
          LifeCycleObject_var(wall)->remove(0);
        }
  }
}

// A level plane meets one skin; at right angles to a point both end alike.
TEST_F(WallOnOneEdge, EndsWhereItsSkinMeetsTheLimit)
{
  // It lends its corners as limits. It lies beside the wall in y, so the two do not meet, and its
  // top at 37 stays below the heights expected here.
  const ZELISpecObject_var other = part.AddWall(Rectangle(180, 10), {.origin = {-30, -20, 35}});
  ASSERT_EQ(part.Update(), 0);
  const double origin[] = {0, 0, 40}, along[] = {1, 0, 0}, across[] = {0, 1, 0};
  const ZELISpecObject_var level = ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, across);
  for (const double angle : {70., 120.})
    for (const bool isOnPlane : {false, true})
      for (const int material : {1, -1})
        for (const int skin : {0, 1}) {
          SCOPED_TRACE(testing::Message() << "angle " << angle << ", on a plane " << isOnPlane << ", side " << material << ", skin " << skin);
          const double turned = angle * kPi / 180;
          // Square to the wall and pointing away from the plate. Its z is the height that the
          // wall's square end gains or loses per millimetre of thickness.
          const ZELMathVector normal(std::sin(turned), 0, std::cos(turned));
          // The end lies at the foot of the perpendicular from the point to the wall. At 120
          // degrees a point at x = -30 would have that foot about 30 below zero, so the point is
          // taken outside.
          const ZELMathPoint edge(100, -20, kThickness), point(angle < 90 ? -30 : 150, -20, 35);
          const ZELISpecObject_var wall = AddLeaningWall(angle, isOnPlane, {.material = material});
          const ZELIJovNewWallOnEdge_var values = wall;
          const auto expectTop = [&](double height) {
            EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
            ZELMathBox box;
            ZELMathPoint low, high;
            part.Folded()->GetBoundingBox(box);
            box.GetLowHigh(low, high);
            EXPECT_NEAR(high.z, height, 1e-3);
          };
          values->SetHeightLimitPosition(skin);
          values->SetHeightLimitType(ZELIJovNewWallOnEdge::UpToElement);
          values->SetHeightLimit(level);
          // Skin 0 faces the plate. At 70 degrees the outer skin ends 2 * cos(70) = 0.684 higher,
          // so the top is 40.684 if skin 0 meets the plane and 40 if skin 1 does. At 120 degrees
          // it is the other way round: 40 and 41.
          const double toOtherSkin = (skin == 0 ? 1 : -1) * kThickness * normal.z;
          expectTop(40 + std::max(0., toOtherSkin));

          values->SetHeightLimitType(ZELIJovNewWallOnEdge::UpToVertex);
          values->SetUpToVertexMode(ZELIJovNewWallOnEdge::AtRightAngles);
          values->SetHeightLimit(PickVertex(other, point));
          // The distance from the point to the outer skin along the normal. At 70 degrees with the
          // sheet outside it is 110.87 + 2 = 112.87, and the top comes to 35 + 112.87 * 0.342 =
          // 73.6. The inner skin is 2 less, and wins where the normal points down.
          const double outer = (edge - point) * normal + ((material == 1) != isOnPlane ? kThickness : 0);
          expectTop(point.z + std::max(outer * normal.z, (outer - kThickness) * normal.z));
          LifeCycleObject_var(wall)->remove(0);
        }
}

// The wall's ends lie beside the plate there and touch its own bend.
TEST(WallOnASharpPlate, IsOneSheet)
{
  SheetPart part({1.5, 0.5, 0.5});
  // The plate gets narrower behind the edge at x = 100, from 60 to 10. The bend line inside it is
  // therefore shorter than the wall, whose ends stick out there.
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 30}, {100, 0}, {100, 60}, {0, 40}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 1.5})}, {.length = 25, .angle = 120, .material = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, ZELMeasure(part.Flat()).volume, 1e-3);   // by a K factor of 0.5
}

TEST_F(WallOnOneEdge, LengthensThePlateToItsBend)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  struct Case
  {
    double clearance, ofPlate;
  };
  // The outer corner lies at 102 plus the clearance and the bend begins 5 before it. At 1 that is
  // inside the plate, at 3 exactly on its end, at 3.005 just 0.005 behind it and at 13 a full 10.
  for (const auto& [clearance, ofPlate] : {Case{1, 103}, {3, 105}, {3.005, 105.005}, {13, 115}}) {
    SCOPED_TRACE(clearance);
    Change(wall, {.length = 40, .clearanceType = 1, .clearance = clearance});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    ExpectBent(part, ofPlate, 40, 90);
  }
  // The last case once more as a plain number, which does not depend on the helper: 120 * (145 + 2
  // * pi).
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 18153.982, 0.001);

  // A small radius at a wide angle: the bend begins behind the plate's end without any clearance.
  Change(wall, {.angle = 120, .cotation = 3, .position = -1});
  ZELISpecObject_var radius;
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadiusParm(radius);
  ZELIPwuParm_var(radius)->Valuate(0.001);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  // With a radius of 1 the setback is 3 * tan(30) = 1.732 and the outer corner lies at 102.309.
  // The bend thus begins at 100.577, and the plate has to grow by 0.577.
  const double bend = kPi / 3, setback = 3 * std::tan(bend / 2);
  const double straight = 100 + 2 / std::sin(2 * kPi / 3) + 30 - 2 * setback;
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 120 * (straight + 2 * bend), 0.01);
}

// Older walls have a single edge in the place of a list.
TEST_F(WallOnOneEdge, LeavesNoSeamWhereItLengthensThePlate)
{
  for (const bool isOld : {false, true}) {
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.clearanceType = 1, .clearance = 8});
    if (isOld) {
      const ZELISpecAttrAccess_var attributes = wall;
      // The list has to go first. With a list, SetEdge would add to it, and the wall would not be
      // read as one with a single edge.
      attributes->Unset(attributes->GetAttrKey("NewWallOnEdge_EdgeList"));
      attributes->Unset(attributes->GetAttrKey("NewWallOnEdge_GapValue"));
      ZELIJovNewWallOnEdge_var(wall)->SetEdge(PickEdge(plate, {100, 30, 2}));
    }
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    ZELListPtrZELCell faces = CellsOf(part.Folded(), 2);
    // Two skins each for plate, bend and wall. A border left between the plate and the 5 mm added
    // to it would divide its skins and raise the count.
    EXPECT_EQ(std::ranges::count_if(faces, [](ZELCell* face) { return SheetSkins::GetKind(face) != ZELSmSideFace; }), 6);
    LifeCycleObject_var(wall)->remove(0);
  }
}

// Both are 15 high, and the first one is 25 wide. It lengthens the plate by 1 mm.
TEST_F(WallOnOneEdge, StandsBesideOneThatMovesOutwards)
{
  struct Case
  {
    std::array<double, 2> offsets;                         // of the first one
    double place, width;                                   // of the second one
  };
  // The edge of 60 less both offsets leaves 25 for the first wall. The second one fills a piece
  // that is free: with offsets of 20 and 15 these are 0 to 20 and 45 to 60, hence the widths of 20
  // and 15.
  for (const auto& [offsets, place, width] : {Case{{-35, 0}, 10, 35}, {{0, -35}, 50, 35}, {{-20, -15}, 10, 20}, {{-20, -15}, 50, 15}}) {
    SCOPED_TRACE(testing::Message() << offsets[0] << ", " << place);
    const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 15, .offsets = offsets});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(first);
    const ZELIJovNewWallOnEdge_var second = AddEdgeWalls(part, {PickEdge(first, {100, place, 2})}, {.length = 15});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
    ZELMathPoint start, end, newStart;
    second->GetStartAndEndPoints(start, end);
    Change(first, {.length = 15, .clearanceType = 1, .clearance = 4, .offsets = offsets});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(second);
    // The plate now ends at 101. Each wall has 15 - 5 = 10 above its bend; the second one's bend
    // also takes the last 3 of the plate, which the first one's does not.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * 101 * 60 + 25 * (4 * kPi + 2 * 10) + width * (4 * kPi + 2 * (10 - 3)), 0.01);
    second->GetStartAndEndPoints(newStart, end);
    // The second wall goes along with the edge by 1 mm. A reference that had slipped to another
    // piece would be much further away.
    EXPECT_NEAR(newStart.DistanceTo(start), 1, 1e-6);
    // The second wall goes first, since its edge was picked on the shape that the first one left.
    for (const ZELISpecObject_var& wall : {ZELISpecObject_var(second), first}) LifeCycleObject_var(wall)->remove(0);
    ASSERT_EQ(part.Update(), 0);
  }
}

// A narrower wall is away from the plate: beside it, the plate ends where the bend begins.
TEST_F(WallOnOneEdge, LengthensThePlateNoFurtherThanItsBend)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  for (const int position : {1, -1})
    for (const double angle : {60., 90., 120.}) {
      SCOPED_TRACE(testing::Message() << "position " << position << ", angle " << angle);
      Change(wall, {.length = 40, .angle = angle, .cotation = 3, .position = position, .clearanceType = 1, .clearance = 13, .offsets = {-10, -15}});
      EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
      const double turned = angle * kPi / 180, ofPlate = (1 + (position == 1 ? std::cos(turned) : 0)) * kThickness / std::sin(turned);
      // The wall is 60 - 10 - 15 = 35 wide. The helper counts the other 25 of the plate up to the
      // setback, at 90 degrees 115 - 5 = 110, and so fails if the plate runs on beside the bend.
      ExpectBent(part, 113 + ofPlate, 40, angle, 35);
    }

  const double before = ZELMeasure(part.Folded()).volume;
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
  SetReliefs(ends, ZELSmBendEnd::SquareRelief);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  // Two cuts of 2.5 by 4 in a sheet of 2 take away 40. Nothing of the bend's own depth is added,
  // because the plate beside the wall ends where the bend begins.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, before - 2 * kThickness * 4 * 2.5, 0.01);
}

// The plate is lengthened by 1 mm, and the reliefs are 4 mm deep.
TEST_F(WallOnOneEdge, HasReliefsThatReachIntoThePlate)
{
  const EdgeWalls values{.length = 40, .clearanceType = 1, .clearance = 4, .offsets = {-10, -15}};
  // One edge, then two at opposite ends, so that lengthening the plate at one of them cannot undo
  // the reliefs at the other.
  for (const std::vector<ZELMathPoint>& places : {std::vector<ZELMathPoint>{{100, 30, 2}}, {{100, 30, 2}, {0, 30, 2}}}) {
    ZELListValZELISpecObject_var edges, ends;
    for (const ZELMathPoint& place : places) edges.Append(PickEdge(plate, place));
    const ZELISpecObject_var walls = AddEdgeWalls(part, edges, values);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    // With one edge, 2 ends * 4 deep * 2.5 wide * 2 thick = 40, with two edges 80. The bend begins
    // at 101, so 3 of the 4 mm lie in the plate as it was drawn.
    const double folded = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).volume, reliefs = places.size() * 2 * 4 * 2.5 * 2;
    ZELIJovNewWallOnEdge_var(walls)->GetBendExtremities(ends);
    SetReliefs(ends, ZELSmBendEnd::SquareRelief);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, folded - reliefs, 0.01);
    // The flat pattern has to lose just as much as the folded part; the reliefs do not touch the
    // bend, where the two differ.
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, flat - reliefs, 0.01);
    LifeCycleObject_var(walls)->remove(0);
    EXPECT_EQ(part.Update(), 0);
  }
}

// There a longer bend would cut off the other leg of the plate.
TEST(WallInAnInnerCorner, HasAShortBend)
{
  SheetPart part;
  // An L of 7500: 100 by 50 and 50 by 50. The walls stand on the edge from the inner corner at
  // (50, 50) to (100, 50).
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}}));
  ASSERT_EQ(part.Update(), 0);
  for (const int position : {1, -1}) {
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {75, 50, 2})}, {.position = position});
    ZELListValZELISpecObject_var ends;
    ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
    using enum ZELSmBendEnd::Type;
    // The four kinds end the bend differently elsewhere, but here they must give the same body.
    for (const ZELSmBendEnd::Type type : {Minimum, Linear, Tangent, Maximum}) {
      SetReliefs(ends, type);
      EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
      // The bend takes 3 off the plate along 50 mm and nothing from the other leg. The wall has 30
      // - 5 = 25 above it.
      ExpectSolid(part.Folded(), {.volume = 2 * (7500 - 50 * 3) + 50 * (4 * kPi + 2 * 25), .size = {100, 100, 30}});
    }
    LifeCycleObject_var(wall)->remove(0);
  }

  // The line of its bend goes on to another one of the same feature.
  const ZELISpecObject_var both = AddEdgeWalls(part, {PickEdge(plate, {75, 50, 2}), PickEdge(plate, {0, 50, 2})});
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(both)->GetBendExtremities(ends);
  SetReliefs(ends, ZELSmBendEnd::Maximum);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(both);
  // The second edge is the whole left side of 100, so 150 mm are bent. Its wall stands outside and
  // makes the part 102 wide; the one in the corner adds nothing to the 100 in y.
  ExpectSolid(part.Folded(), {.volume = 2 * (7500 - 150 * 3) + 150 * (4 * kPi + 2 * 25), .size = {102, 100, 30}});
}

// Drawings are often turned and written with six digits: then the corner's sides are not quite square.
TEST(WallInAnInnerCorner, StandsOnATurnedPlateWithRoundedCoordinates)
{
  for (const double turn : {0.7434, 1.1151}) {
    // Turns a point about the origin and rounds it to 1e-6. Each corner is off by up to half of
    // that in each direction, which is enough to spoil the right angles.
    const auto at = [&](double x, double y) {
      const auto round = [](double exact) { return std::round(exact * 1e6) / 1e6; };
      return Drawing::Point{round(x * std::cos(turn) - y * std::sin(turn)), round(x * std::sin(turn) + y * std::cos(turn))};
    };
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Polygon({at(0, 0), at(120, 0), at(120, 50), at(50, 50), at(50, 100), at(0, 100)}));
    ASSERT_EQ(part.Update(), 0);
    const Drawing::Point middle = at(85, 50);
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {middle.u, middle.v, 2})}, {.length = 20});
    ASSERT_EQ(part.Update(), 0) << turn << ErrorOf(wall);
    // From the edge outwards: the outer corner is 2 beyond it, the wall adds 20, both setbacks
    // take 5, and the arc along the middle of the sheet adds 4 * pi / 2. That makes 18.283 for
    // each of the 70 mm of the edge.
    const double added = kThickness + 20 - 2 * (kRadius + kThickness) + (kRadius + kThickness / 2) * kPi / 2;      // along the section
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, kThickness * (120 * 50 + 50 * 50 + 70 * added), 0.01);
  }
}

// The round end of the notch beside it begins a tenth of a millimetre before the bend does, at 97 mm.
TEST(WallBesideANotch, CutsOffNoCrumbs)
{
  SheetPart part;
  // The notch is 6 wide with straight sides from 100 to 97.11, closed by a half circle. Where the
  // bend begins at 97, the arc has drawn away from the straight line by just 0.002, so a careless
  // cut would leave a sliver there.
  const Drawing outline = Polyline({{97.11, 30}, {100, 30}, {100, 0}, {0, 0}, {0, 60}, {100, 60}, {100, 36}, {97.11, 36}});
  const ZELISpecObject_var plate = part.AddWall(outline + Arc({97.11, 33}, 3, 90, 270));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 15, 2})}, {.length = 20});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  EXPECT_EQ(WarningsOf(wall).Size(), 0);
}

// A wall as wide as its window lies against the plate on both sides when flat. A narrower one does so only where its own bend has cut the plate.
TEST(WallInAWindow, NeedsCutsBesideIt)
{
  const struct
  {
    const char* what;
    double angle, inset;
    // The narrow wall at 30 degrees has its bend begin about 11 mm inside the plate. Flat, it lies
    // between the borders that this bend has cut, and they must not count as contact.
    int warnings;
  } cases[] = {{"as wide as the window", 90, 0, 1}, {"with a gap", 90, 0.5, 0}, {"leaning back over the plate", 30, 20, 0}};
  for (const auto& [what, angle, inset, warnings] : cases)
    for (const bool isClassic : {false, true}) {
      SCOPED_TRACE(std::string(what) + (isClassic ? ", with a bend of its own" : ""));
      SheetPart part;
      const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 140) + Polygon({{50, 40}, {150, 40}, {150, 100}, {50, 100}}));
      ASSERT_EQ(part.Update(), 0);
      const ZELISpecObject_var edge = PickEdge(plate, {100, 40, 2});
      // The two kinds count the same inset with opposite signs: positive limits for the one,
      // negative offsets for the other.
      const ZELISpecObject_var wall = isClassic ? part.AddFlange(edge, {.height = 30, .angle = angle, .withBend = true, .limits = {inset, inset}})
                                                : AddEdgeWalls(part, {edge}, {.length = 30, .angle = angle, .offsets = {-inset, -inset}});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
      // The count is asserted before the texts are compared, as the loop would pass over an empty
      // list without a word.
      ASSERT_EQ(WarningsOf(wall).Size(), warnings);
      for (const ZELUnicodeString& warning : WarningsOf(wall))
        EXPECT_TRUE(warning.starts_with("In the flat pattern Wall On Edge.1 and Wall.1 touch each other near (")) << warning;
    }
}

// The wall leans by 1 to 2 and gets wider upwards. Flat, it touches the foot of the rim beside the bend within little more than the resolution.
TEST(WallOnALeaningWall, IsWholeInTheFlatPattern)
{
  SheetPart part({1.5, 2, 0.42});
  // Rising by atan(2) = 63.4 degrees, a length of 50 * sqrt(5) ends at x = 50 and z = 100, which
  // is where the rim's edge is picked.
  const double height = 50 * std::sqrt(5.), angle = std::atan(2.);
  const ZELISpecObject_var wall = part.AddWall(Polygon({{0, 0}, {120, 0}, {180, height}, {0, height}}),
                                               {.horizontal = {0, 1, 0}, .vertical = {std::cos(angle), 0, std::sin(angle)}});
  ZELIJov_Wall_var(wall)->SetMaterialDir(-1);
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var rim =
    AddEdgeWalls(part, {PickEdge(wall, {50, 90, 100})}, {.length = 20, .angle = 180 - angle / ZELDegreeToRadian, .position = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(rim);
  EXPECT_EQ(WarningsOf(rim).Size(), 0);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
  // The bend turns by 1.107, and its neutral line lies 0.08 * 1.5 further in than the middle. That
  // shortens the flat part by 0.133 along the 180 mm of the upper edge.
  const double shorter = angle * (0.5 - 0.42) * 1.5;       // the bend
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, ZELMeasure(part.Folded()).volume - shorter * 1.5 * 180, 0.1);
}

// A flap that lies on another one: the next bend begins on skin that is partly covered.
TEST(WallOnACoveredFlap, IsWholeInTheFlatPattern)
{
  // With a factor of 0.5 bends are as long flat as along their middle, so the folded and the flat
  // volume can be compared directly.
  SheetPart part({.kFactor = 0.5});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(80, 80));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var upright = AddEdgeWalls(part, {PickEdge(plate, {80, 40, 2})}, {.length = 80});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(upright);
  const ZELISpecObject_var outer = AddEdgeWalls(part, {PickEdge(upright, {78, 0, 45})}, {.length = 18, .offsets = {-4, -6}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(outer);
  // With its sheet inside, this flap stands at y from 0 to 2 and the outer one at -2 to 0, so they
  // lie flat on each other. It is just 23 high, so the outer one is covered in its lower part and
  // free above.
  const ZELISpecObject_var inner = AddEdgeWalls(part, {PickEdge(plate, {40, 0, 2})}, {.length = 23, .material = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(inner);
  const ZELISpecObject_var last = AddEdgeWalls(part, {PickEdge(outer, {62, -2, 45})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(last);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, ZELMeasure(part.Folded()).volume, 0.01);
}

// A tab that lies flat against the next wall, as high as that.
TEST(WallOnACoveredFlap, SaysThatTheSheetsTouch)
{
  SheetPart part({1, 1});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(120, 80));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var right = AddEdgeWalls(part, {PickEdge(plate, {120, 40, 1})}, {.length = 40});
  ASSERT_EQ(part.Update(), 0);
  // The tab runs back from the right wall along the outside of the plate, and the back wall has
  // its sheet inside. So the two share the plane y = 80.
  const ZELISpecObject_var tab = AddEdgeWalls(part, {PickEdge(right, {120, 80, 20})}, {.length = 15});
  const ZELISpecObject_var back = AddEdgeWalls(part, {PickEdge(plate, {60, 80, 1})}, {.length = 40, .material = -1});
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Folded()).volume;
  const ZELISpecObject_var end = PickEdge(tab, {106, 81, 20}), corner = PickEdge(back, {106, 80, 20});
  // All three are made before the update below, which then has to count each of them as failed.
  const std::pair<ZELISpecObject_var, const char*> refused[] = {
    {AddEdgeWalls(part, {end}, {.length = 8}), "Another sheet lies against"},
    {part.AddFlange(end, {.height = 8, .withBend = true}), "Another sheet lies against"},
    {AddEdgeWalls(part, {corner}, {.length = 8}), "no straight edge at an end"},
  };
  EXPECT_EQ(part.Update(), 3);
  // A wall that fails must hand on the shape it was given, or the later ones would be built on a
  // damaged part.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
  for (const auto& [flange, reason] : refused) {
    EXPECT_NE(ErrorOf(flange).find(reason), ZELUnicodeString::npos) << ErrorOf(flange);
    LifeCycleObject_var(flange)->remove(0);
  }

  // The tab ends 15 mm beside the corner.
  for (const bool isClassic : {false, true}) {
    // The pick is made again in each round, after the rim of the former round is gone.
    const ZELISpecObject_var edge = PickEdge(back, {60, 79, 40});
    const ZELISpecObject_var rim = isClassic ? part.AddFlange(edge, {.height = 8, .withBend = true}) : AddEdgeWalls(part, {edge}, {.length = 8});
    // Updates the part first, so each change below has to be made before the call. It also expects
    // success: lying close to the tab is a warning here and not a failure.
    const auto isWarned = [&] {
      EXPECT_EQ(part.Update(), 0) << ErrorOf(rim);
      const ZELListValZELUnicodeString warnings = WarningsOf(rim);
      return std::ranges::any_of(warnings, [](const ZELUnicodeString& text) { return text.find("another sheet lies against") != text.npos; });
    };
    EXPECT_TRUE(isWarned());
    // The 20 mm left free at each end are more than the 15 mm of the tab, so the rim itself is
    // clear of it. The type of the values chooses which kind of wall Change works on.
    if (isClassic) Change(rim, Flange{.height = 8, .withBend = true, .limits = {20, 20}});
    else Change(rim, EdgeWalls{.length = 8, .offsets = {-20, -20}});
    EXPECT_FALSE(isWarned());
    ZELListValZELISpecObject_var ends;
    // The one kind has a bend as an object of its own that holds the ends; the other keeps the
    // ends itself.
    if (isClassic) {
      ZELISpecObject_var bend;
      ZELIJov_WallOnEdge_var(rim)->GetBend(bend);
      ZELIJovBend_var(bend)->GetExtremities(ends);
    }
    else ZELIJovNewWallOnEdge_var(rim)->GetBendExtremities(ends);
    SetReliefs({ends[2]}, ZELSmBendEnd::Maximum);
    EXPECT_FALSE(isWarned());                              // away from the tab
    SetReliefs(ends, ZELSmBendEnd::Maximum);
    EXPECT_TRUE(isWarned());                               // the bend goes on beside the rim
    LifeCycleObject_var(rim)->remove(0);
  }
}

// It reaches up to the edge in the middle of the skin.
TEST(WallOnACoveredFlap, SaysThatALeaningWallTouchesIt)
{
  SheetPart part({.bendRadius = 2});
  const ZELISpecObject_var plate = part.AddWall(Rectangle(120, 80));
  ASSERT_EQ(part.Update(), 0);
  // The wall is as wide as the plate and leans over it, so its end comes to lie against the inside
  // of the next one, which is given the same length of 15.
  AddEdgeWalls(part, {PickEdge(plate, {60, 0, 2})}, {.length = 15, .angle = 60, .material = -1});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var upright = AddEdgeWalls(part, {PickEdge(plate, {120, 40, 2})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var rim = AddEdgeWalls(part, {PickEdge(upright, {122, 40, 15})});
  // One failure only: the two lower walls may touch, and the rim is the one that cannot be bent
  // from a covered edge.
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(rim).find("Another sheet lies against"), ZELUnicodeString::npos) << ErrorOf(rim);
}

// Its edge was whole when it was chosen.
TEST(WallOnACoveredFlap, SaysThatALeaningWallPartsItsEdge)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var front = AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2})});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var upright = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 20});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var rim = AddEdgeWalls(part, {PickEdge(upright, {100, 30, 20})}, {.length = 12});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(rim);
  // Upright, this wall stood outside the plate and touched nothing. Leaning inwards, its end lies
  // against the next wall, and with its 30 it reaches past that one's upper edge at 20 and divides
  // it.
  ZELIJovNewWallOnEdge_var(front)->SetAngle(60);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(rim).find("Its edge 1 is in several pieces"), ZELUnicodeString::npos) << ErrorOf(rim);
}

// As a host's last handler reads it.
TEST(FailedWall, KeepsItsNameAfterItsDocument)
{
  // Declared outside the block, so that it outlives the part. Its text is read after the part is
  // gone and therefore cannot be looked up in the document at that time.
  ZELError_var error;
  {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 5});
    // Calls the wall itself and not the part, whose Update returns a number and lets nothing
    // through to the caller. The length of 5 is no more than the setback, so this throws.
    try { wall->Update(); }
    catch (const ZELError_var& thrown) { error = thrown; }
  }
  ASSERT_TRUE(error);
  EXPECT_EQ(error->GetNLSRequest(), "Wall On Edge.1 cannot be built.");
}

TEST_F(WallOnOneEdge, EndsAtItsOffsets)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 40, .offsets = {-10, -15}});
  for (const short sign : {1, -1}) {                       // counted from either end of the edge
    ZELIJovNewWallOnEdge_var(wall)->SetSwapLimits(sign);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    // Above the bend are 40 - 5 = 35, and the bend takes 3 off the plate, hence 32. Swapping the
    // ends exchanges 10 and 15, so the width stays 35.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * 100 * 60 + 35 * (2 * 32 + 4 * kPi), 0.01);
  }
  // Exactly nothing is left of the 60, the smallest case that has to be refused.
  Change(wall, {.offsets = {-30, -30}});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(ErrorOf(wall), "Wall On Edge.1 cannot be built.\nIts limits leave nothing of an edge of 60 mm: its width offsets are -30 and -30 mm.");
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000, 1e-6);
  // The offsets are back at their defaults, so the next message can concern the length alone. A
  // length of 5 equals the setback, and the bound itself is refused too.
  Change(wall, {.length = 5});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(ErrorOf(wall), "Wall On Edge.1 cannot be built.\nIts length of 5 mm is too small: with these values it must be more than 5 mm.");
  // Without a bend there is no setback, and the least length falls to 0, which is itself still too
  // small.
  Change(wall, {.length = 0, .cotation = 1, .material = -1, .withBend = false});
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("it must be more than 0 mm"), ZELUnicodeString::npos) << ErrorOf(wall);
}

TEST_F(WallOnOneEdge, StandsWithoutBendAndContinuesThePlate)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.withBend = false});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  // The wall reaches from the upper side at 2 to 30, so it adds 28. It touches the plate along a
  // line only, which is why two solids are expected, and without a bend the flat part looks the
  // same.
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = 12000 + 28 * 60 * 2, .size = {102, 60, 30}, .solids = 2});
  Change(wall, {.position = -1, .material = -1, .withBend = false});           // it hangs below the plate
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  ExpectSolid(part.Folded(), {.volume = 12000 + 28 * 60 * 2, .size = {100, 60, 30}, .solids = 2});
  // Not updated on purpose: it leaves a clearance behind that the next Change has to switch off.
  // If it still worked, the wall at 180 degrees would stand 5 mm off and not join the plate.
  Change(wall, {.clearanceType = 1, .clearance = 5, .withBend = false});       // without effect once it is switched off
  for (const int position : {1, -1}) {
    Change(wall, {.length = 20, .angle = 180, .position = position, .withBend = false});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = 120 * 60 * 2, .size = {120, 60, 2}});
  }
}

TEST_F(WallOnOneEdge, HasASecondEdgeFarAway)
{
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {0, 30, 2})}, {.length = 40});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
  // Each bend takes 3 off the plate, leaving 94, and each wall keeps 35. The two quarter turns
  // make pi together, times radius + 1 when folded and times 3.8 when flat.
  const double straight = 94 + 2 * 35, bends = kPi;
  ExpectSolid(part.Folded(), {.volume = 120 * (straight + 4 * bends), .size = {104, 60, 40}});
  ExpectSolid(part.Flat(), {.volume = 120 * (straight + 3.8 * bends), .size = {straight + 3.8 * bends, 60, 2}});
}

TEST_F(WallOnOneEdge, EndsAtFacesPlanesAndVertices)
{
  // A second plate 40 mm above, with one corner beside the wall.
  const ZELISpecObject_var other = part.AddWall(Rectangle(30, 10), {.origin = {120, 0, 40}});
  EXPECT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  const ZELIJovNewWallOnEdge_var values = wall;
  const auto expectHeight = [&](double height, double width = 60) {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    const double beside = (60 - width) * 2 * 100;
    // 600 is the second plate. Along the wall's width the plate goes to 97 and the wall has its
    // height less 5. The plate keeps its full 100 beside a narrower wall.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 600 + beside + width * (2 * (97 + height - 5) + 4 * kPi), 0.01);
    // The second plate is joined to nothing and stays a piece of its own.
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 2);
  };
  expectHeight(30);
  values->SetHeightLimitType(1);
  EXPECT_EQ(part.Update(), 1);                             // no element yet
  values->SetHeightLimit(PickFace(other, {135, 5, 40}));
  expectHeight(40);
  values->SetHeightLimitType(2);
  values->SetHeightLimit(PickVertex(other, {120, 0, 42}));
  expectHeight(42);
  values->SetHeightLimitType(0);
  // The limit is taken away again so that the next checks concern the width alone. The face and
  // the vertex both lie at y = 10, and leave 50 of the 60.
  values->SetHeightLimit({});
  values->SetWidthLimit(PickFace(other, {135, 10, 41}), 1, 1);
  expectHeight(30, 50);
  values->SetWidthLimit(PickVertex(other, {120, 10, 42}), 1, 1);
  expectHeight(30, 50);
}

// The kernel divides a half tube at its crown, which lies over the middle of the edge.
TEST_F(WallOnOneEdge, EndsAtATubeAboveIt)
{
  ZELISpecObject_var tube;
  part.GetFactory()->CreateRolledWall(part.GetPart(), tube);
  const ZELIJov_Extrude_var roof = tube;
  // The arc has its centre over y = 30, halfway along the edge, so each half of the tube covers
  // just 30 of the wall's 60 mm.
  roof->SetProfile(part.AddSketch(Arc({30, 0}, 100, 0, 180), {.horizontal = {0, 1, 0}, .vertical = {0, 0, 1}}), true, true, true);
  roof->SetLength(0, 150);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tube);
  const double before = ZELMeasure(part.Folded()).volume;
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.withBend = false});
  ZELIJovNewWallOnEdge_var(wall)->SetHeightLimitType(1);
  // The pick at y = 40 is 10 from the axis, at a height of sqrt(100 * 100 - 10 * 10). It names one
  // half, and the wall has to go on to the other to find an end over its whole width.
  ZELIJovNewWallOnEdge_var(wall)->SetHeightLimit(PickFace(tube, {50, 40, std::sqrt(9900.)}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  // The area below a circle of radius 100 from -30 to 30, about 5908.7, less the 60 by 2 that the
  // plate fills below the wall.
  const double section = 30 * std::sqrt(9100.) + 10000 * std::asin(0.3) - 60 * kThickness;
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, before + kThickness * section, 0.01);
}

TEST_F(WallOnOneEdge, CarriesTheNextWallThroughEveryChange)
{
  const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 40});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(first);
  const ZELISpecObject_var onTop = AddEdgeWalls(part, {PickEdge(first, {100, 30, 40})}, {.length = 20});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(onTop);
  // One wall on the upper edge and one on the side: the changes move either edge, and both
  // references have to follow.
  const ZELISpecObject_var beside = AddEdgeWalls(part, {PickEdge(first, {100, 60, 25})}, {.length = 20});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(beside);
  // Each change starts from the shape that the one before left, and values not named return to
  // their defaults, so the last one also turns the wall upright again.
  const EdgeWalls changes[] = {{.length = 60}, {.length = 60, .material = -1}, {.length = 50, .angle = 120}, {.length = 40, .offsets = {-5, -5}}};
  for (const EdgeWalls& change : changes) {
    Change(first, change);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(onTop) << ErrorOf(beside);
    // Both bodies have to exist before the lines below use them.
    ASSERT_TRUE(part.Folded() && part.Flat());
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
    EXPECT_TRUE(BRepCheck_Analyzer(part.Folded()->GetShape()).IsValid());
  }
}

// Nothing is left between both bends, or less than the resolution.
TEST_F(WallOnOneEdge, CanFollowABendDirectly)
{
  // The first bend takes 5 of the height, and the next begins 3 below the upper edge. At 8 nothing
  // is left, and at 8.0005 a strip of half a thousandth.
  for (const double height : {8., 8.0005}) {
    const ZELISpecObject_var first = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = height});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(first);
    const ZELISpecObject_var next = AddEdgeWalls(part, {PickEdge(first, {100, 30, height})}, {.length = 20});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(next);
    const ZELMeasure flat(part.Flat());
    // The two quarter turns follow each other without a straight piece: 97 of the plate, 15 of the
    // last wall and 3.8 * pi. The tolerance covers the strip, which is 0.06 in volume.
    EXPECT_NEAR(flat.volume, 120 * (97 + 15 + (kRadius + kKFactor * kThickness) * kPi), 0.1);
    // Bends that do not join smoothly would tilt the sheet and make it thicker than 2.
    EXPECT_NEAR(flat.size.z, kThickness, 1e-4);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 120 * (97 + 15 + (kRadius + kThickness / 2) * kPi), 0.1);
    for (const ZELISpecObject_var& wall : {next, first}) LifeCycleObject_var(wall)->remove(0);
    part.Update();
  }
}

// A step as high as the two sheets that it joins.
TEST_F(WallOnOneEdge, CanFollowASharpBendDirectly)
{
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(0);
  // With a radius of 0 each bend still takes the thickness. So of the step's 4 mm, 2 go to the
  // lower bend and 2 to the upper one, and nothing stays straight.
  const ZELISpecObject_var step = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 2 * kThickness, .material = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(step);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(step, {100, 30, 4})}, {.material = -1});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  // 100 - 2 of the plate, 30 - 2 of the last wall, and two quarter turns that have no radius but a
  // length of 0.8 * pi / 2 each.
  const double length = 98 + 28 + kKFactor * kThickness * kPi;
  ExpectSolid(part.Flat(), {.volume = 60 * kThickness * length, .size = {length, 60, kThickness}});
}

TEST_F(WallOnOneEdge, LeavesNoBodiesInThePart)
{
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
  const int before = part.CountBodies();
  // The length of 3 is less than the setback of 5 and fails. What was built up to that point has
  // to be cleared away too, which the count at the end shows.
  for (const double length : {40., 3., 50.}) {
    Change(walls, {.length = length});
    EXPECT_EQ(part.Update(), length < 10 ? 1 : 0);
  }
  EXPECT_EQ(part.CountBodies(), before);
}

TEST_F(WallOnOneEdge, HasReliefsAndAFlatLengthOfItsOwn)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 40, .offsets = {-10, -15}});
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(wall)->GetBendExtremities(ends);
  SetReliefs(ends, ZELSmBendEnd::SquareRelief);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  // The plate beside the wall ends at 100 and the bend begins at 97, so a relief cuts through
  // these 3 mm and 4 more: 2.5 * 7 * 2 = 35 at each end.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + 35 * (2 * 32 + 4 * kPi) - 2 * 2 * 2.5 * (4 + 3), 0.01);
  // The end is removed as an object of its own. The wall has to be built without it, and 35 of the
  // 70 come back.
  LifeCycleObject_var(ends[1])->remove(0);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + 35 * (2 * 32 + 4 * kPi) - 2 * 2.5 * (4 + 3), 0.01);

  const ZELISmManageKFactor_var lengths = wall;
  const double byKFactor = ZELMeasure(part.Flat()).size.x;
  // Choosing the other way alone must not change the part: until a value is given, the length by
  // the K factor stays, 97 + 35 + 5.969.
  lengths->SetDevelopType(ZELISmRootManageKFactor::ByAllowance);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, byKFactor, 1e-6);                // until a length is typed
  lengths->SetAllowance(6.5);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 97 + 35 + 6.5, 1e-6);
}

TEST_F(WallOnOneEdge, SaysWhatToChange)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  const ZELIJovNewWallOnEdge_var values = wall;
  ZELISpecObject_var radius;
  values->GetBendRadiusParm(radius);
  // 200 mm, given in metres. With the thickness that makes the 202 in the message.
  ZELIPwuParm_var(radius)->Valuate(0.2);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("more than 202 mm"), ZELUnicodeString::npos) << ErrorOf(wall);
  // The radius is put right before the next mistake is made, so that each message can have one
  // cause.
  ZELIPwuParm_var(radius)->Valuate(0.003);
  values->SetHeightLimitType(1);
  values->SetHeightLimit(PickFace(plate, {0, 30, 1}));     // parallel to the wall
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("check that they cross each other"), ZELUnicodeString::npos) << ErrorOf(wall);
  // The upright edge at the corner. The limit that does not fit is still set, so this also shows
  // that the edge is looked at first.
  ASSERT_EQ(values->SetEdgeList({PickEdge(plate, {100, 60, 1})}), S_OK);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("no straight edge at an end of the sheet"), ZELUnicodeString::npos) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000, 1e-6);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 12000, 1e-6);
}

TEST_F(WallOnOneEdge, IsRefusedWhereItsLimitLeavesNoHeight)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.angle = 180, .withBend = false});
  ZELIJovNewWallOnEdge_var(wall)->SetHeightLimitType(2);
  // The wall continues the plate from x = 100. A corner at 100 leaves a height of 0, and one at 0
  // lies 100 behind the edge, which has a message of its own.
  for (const auto& [end, message] : {std::pair(100., "no closed outline"), {0., "lies behind an edge"}}) {
    ZELIJovNewWallOnEdge_var(wall)->SetHeightLimit(PickVertex(plate, {end, 0, 0}));
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find(message), ZELUnicodeString::npos) << ErrorOf(wall);
  }
}

TEST_F(WallOnOneEdge, LiesBetweenTwoElementsPickedInAnyOrder)
{
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2}), PickEdge(plate, {0, 30, 2})});
  const auto planeAt = [&](double y) {
    const double origin[] = {0, y, 0}, first[] = {1, 0, 0}, second[] = {0, 0, 1};
    return ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, first, second);
  };
  // The planes leave 35 between 10 and 45. The number of a plane says nothing about the side on
  // which it lies, and at two opposite edges the order would differ anyway.
  for (const auto& [first, second] : {std::pair(10, 45), {45, 10}}) {
    ZELIJovNewWallOnEdge_var(walls)->SetWidthLimit(planeAt(first), 1, 1);
    ZELIJovNewWallOnEdge_var(walls)->SetWidthLimit(planeAt(second), 2, 1);
    // In the second round this also clears the offsets that the first one left.
    Change(walls, EdgeWalls{});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    // Two walls 35 wide: 30 - 5 above the bend, less the 3 that each bend takes off the plate.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + 2 * 35 * (2 * (30 - 5 - 3) + 4 * kPi), 0.01);
    // From both planes 20 more are taken, 40 out of 35, so the ends pass each other.
    Change(walls, {.offsets = {-20, -20}});
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(walls).find("leave nothing"), ZELUnicodeString::npos) << ErrorOf(walls);
  }
}

// The limits lie 20 mm above and below the plate. Without a bend a wall can also hang down outside, from the edge on which it would stand.
TEST_F(WallOnOneEdge, StandsOnTheSideOfItsLimit)
{
  const ZELISpecObject_var above = part.AddWall(Rectangle(30, 10), {.origin = {120, 0, 22}});
  const ZELISpecObject_var below = part.AddWall(Rectangle(30, 10), {.origin = {120, 0, -22}});
  EXPECT_EQ(part.Update(), 0);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.withBend = false});
  ZELIJovNewWallOnEdge_var(wall)->SetHeightLimitType(1);
  for (const bool withBend : {false, true})
    for (const int position : {1, -1})
      for (const int material : {1, -1}) {
        SCOPED_TRACE(testing::Message() << "bend " << withBend << ", position " << position << ", side " << material);
        Change(wall, {.position = position, .material = material, .withBend = withBend});
        // The limit on the wall's own side comes first and has to work in each combination, so
        // that a failure below can be due to the other side alone.
        ZELIJovNewWallOnEdge_var(wall)->SetHeightLimit(position == 1 ? PickFace(above, {135, 5, 22}) : PickFace(below, {135, 5, -20}));
        EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
        ZELIJovNewWallOnEdge_var(wall)->SetHeightLimit(position == 1 ? PickFace(below, {135, 5, -20}) : PickFace(above, {135, 5, 22}));
        // With its sheet outside and no bend, the wall passes the plate's end and can go the other
        // way. With the sheet inside it would run into the plate, and a bend has a fixed
        // direction.
        const bool hangs = !withBend && material == 1;
        EXPECT_EQ(part.Update(), hangs ? 0 : 1) << ErrorOf(wall);
        // Both are measured from the edge at z = 2: down to -20 that is 22, up to 22 it is 20. The
        // 2 * 600 are the two limiting plates.
        if (hangs) EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + 2 * 600 + 120 * (position == 1 ? 22 : 20), 1e-6);
        else EXPECT_NE(ErrorOf(wall).find("other side of the sheet"), ZELUnicodeString::npos) << ErrorOf(wall);
      }
}

TEST_F(WallOnOneEdge, LiesOnAPlane)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  const ZELIJovNewWallOnEdge_var values = wall;
  const double origin[] = {110, 0, 0}, along[] = {0, 1, 0}, up[] = {0, 0, 1};
  // Makes a new plane at each call, so a second one at the same place is another object for the
  // wall.
  const auto addPlane = [&] { return ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up); };
  const ZELISpecObject_var plane = addPlane();
  ASSERT_EQ(values->SetPlaneSupport(plane), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  ExpectBent(part, 110, 30, 90);                           // with its outside
  // The side of the sheet changes and the plane stays at 110, so the outer corner moves by the
  // thickness to 112.
  values->SetMaterialDir(-1);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  ExpectBent(part, 112, 30, 90);                           // with its inside
  // Counts from the plane and is kept with the wall. It has to outlast the loss of the plane
  // below.
  ASSERT_EQ(values->SetAngle(20), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  const double leaning = ZELMeasure(part.Folded()).volume;

  LifeCycleObject_var(plane)->remove(0);
  EXPECT_EQ(part.Update(), 1);                             // it does not take another angle by itself
  EXPECT_NE(ErrorOf(wall).find("It has to lie on a plane, but none is given"), ZELUnicodeString::npos) << ErrorOf(wall);
  ASSERT_EQ(values->SetPlaneSupport(addPlane()), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, leaning, 1e-6);      // and keeps the one that was typed
  // Giving up the plane on purpose differs from losing it: the wall goes back to its own angle of
  // 90 at its own edge. Its sheet is still inside, so the outer corner is at 100.
  ASSERT_EQ(values->SetPlaneSupport({}), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
  ExpectBent(part, 100, 30, 90);
}

// Older releases measured leaning walls in their own ways. Parts that were made with them stay as they are.
TEST_F(WallOnOneEdge, KeepsTheLengthThatAnOlderReleaseGaveIt)
{
  const double sine = std::sin(kPi / 3), slope = kThickness * std::cos(kPi / 3);
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.angle = 60, .cotation = 3});
  // At 98 the length counts from the outer corner, as in the test of all measures above. At 97 it
  // is longer by 1 / 0.866 = 1.155, while the place of the corner is the same for both.
  for (const auto& [level, length] : {std::pair(98, 30.), {97, 30 + slope / sine}}) {
    BuildAsAtLevel(wall, level);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    ExpectBent(part, 100 + (kThickness + slope) / sine, length, 60);
  }
}

TEST_F(WallOnOneEdge, KeepsTheAngleThatAnOlderReleaseGaveIt)
{
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 0})}, {.position = -1});
  // The plane leans by 30 degrees from upright, so it makes 120 degrees with the plate on one side
  // and 60 on the other. The level decides which of the two the wall gets.
  const double origin[] = {110, 0, 0}, along[] = {0, 1, 0}, up[] = {std::tan(kPi / 6), 0, 1};
  ZELIJovNewWallOnEdge_var(wall)->SetPlaneSupport(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up));
  for (const auto& [level, angle] : {std::pair(267, 120.), {266, 60.}}) {
    BuildAsAtLevel(wall, level);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    const double turned = angle * kPi / 180;
    // The nominal 30 is a height here, so the length follows the angle: 33.49 at 120 degrees and
    // 35.80 at 60.
    ExpectBent(part, 110, (30 + kThickness * std::cos(turned)) / std::sin(turned), angle);
  }
}

// A plane 40 mm above or below the plate, which the inner or the outer skin meets.
TEST_F(WallOnOneEdge, KeepsTheEndThatAnOlderReleaseGaveIt)
{
  // How much higher one skin ends than the other at 60 degrees, as the end is square to the wall:
  // 2 * 0.5 = 1.
  const double slope = kThickness * std::cos(kPi / 3);
  const struct
  {
    int position, material, skin;
    double height;                                         // of the wall's highest edge
    // For each wall the first level gives the present end, with nothing added. The later ones go
    // back step by step, and the deviation can change its size on the way, as in the last case
    // with -2 and then -1.
    std::vector<std::pair<short, double>> older;           // how much more it was
  } cases[] = {{1, -1, 0, 40 + slope, {{100, 0}, {99, -slope}}}, {-1, 1, 1, 40, {{291, 0}, {290, 2 * slope}, {99, 2 * slope}}},
               {-1, -1, 0, 40 + slope, {{291, 0}, {290, -2 * slope}, {99, -slope}}}};
  for (const auto& [position, material, skin, height, older] : cases) {
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.angle = 60, .position = position, .material = material});
    const ZELIJovNewWallOnEdge_var values = wall;
    // The upper side of the plate is at 2 and the lower one at 0, so either plane is 40 away from
    // the side on which the wall stands.
    const double origin[] = {0, 0, position == 1 ? 42. : -40.}, along[] = {1, 0, 0}, across[] = {0, 1, 0};
    values->SetHeightLimitType(1);
    values->SetHeightLimit(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, across));
    values->SetHeightLimitPosition(skin);
    for (const auto& [level, more] : older) {
      SCOPED_TRACE(level);
      BuildAsAtLevel(wall, level);
      EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
      // The whole part is measured: the plate's 2, the wall's 40 or 41, and what the level adds or
      // takes. In the first case that is 43, and 42 at level 99.
      EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, 2 + height + more, 1e-4);
    }
    LifeCycleObject_var(wall)->remove(0);
  }
}

// The edges are not equally far from the plane, which is a face of another wall.
TEST(WallsOnEdges, LieOnOnePlane)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 30}, {90, 30}, {90, 60}, {0, 60}}));
  const ZELISpecObject_var other = part.AddWall(Rectangle(60, 10), {.origin = {110, 0, -50}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {100, 15, 2}), PickEdge(plate, {90, 45, 2})});
  const ZELISpecObject_var plane = PickFace(other, {110, 30, -45});
  ASSERT_EQ(ZELIJovNewWallOnEdge_var(walls)->SetPlaneSupport(plane), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
  // The plane at 110 puts both bends at 105, though the edges are at 100 and 90, so the plate
  // grows by 5 and by 15. Each wall is 30 wide, hence the 60 together; 1200 is the other wall.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 1200 + 60 * (2 * (105 + 25) + 4 * kPi), 0.01);

  // The plane belongs to this wall as its face, so it is lost with it.
  LifeCycleObject_var(other)->remove(0);
  EXPECT_EQ(part.Update(), 1);
  const ZELMfErrUpdate_var error = ZELIUpdateError_var(walls)->GetUpdateError();
  ASSERT_TRUE(error);
  // The error has to name the very reference that was given, so that a user can be led to it and
  // not just to the wall.
  EXPECT_TRUE(error->IsSick(plane));
  EXPECT_NE(error->GetNLSMessage().find("a plane on which it stands"), ZELUnicodeString::npos) << error->GetNLSMessage();
}
