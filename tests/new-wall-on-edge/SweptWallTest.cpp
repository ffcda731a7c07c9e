#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/PartParameters.h"
#include "support/EdgeWalls.h"
#include "support/Measure.h"
#include "support/Path.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <cmath>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

// A plate, and profiles that stand at the corner on its upper right, seen against the edge that runs from there.
struct PlateWithWalls
{
  PlateWithWalls(double length, double width) : PlateWithWalls(Rectangle(length, width), length) {}
  PlateWithWalls(const Drawing& outline, double length, const Sheet& sheet = {}) : part(sheet), plate(part.AddWall(outline)), corner(length)
  {
    EXPECT_EQ(part.Update(), 0);
  }

  ZELIJovNewWallOnEdge_var AddWalls(const Drawing& profile, const std::vector<ZELMathPoint>& edges)
  {
    return AddWalls(profile, edges, {.origin = {corner, 0, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
  }

  ZELIJovNewWallOnEdge_var AddWalls(const Drawing& profile, const std::vector<ZELMathPoint>& edges, const SketchPlane& plane)
  {
    const ZELISpecObject_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    const ZELIJovNewWallOnEdge_var feature = wall;
    if (!feature) {
      ADD_FAILURE();
      return nullptr;
    }
    feature->SetType(ZELIJovNewWallOnEdge::Profile);
    for (const ZELMathPoint& edge : edges) feature->SetEdge(PickEdge(plate, edge));
    feature->SetWallProfile(part.AddSketch(profile, plane));
    return feature;
  }

  SheetPart part;
  const ZELISpecObject_var plate;
  const double corner;
};

}

// The section is made of straight parts and bends; drawn is one side of the sheet.
TEST(SweptWall, StandsOnOneEdge)
{
  struct Bend
  {
    double radius, angle;                                  // inside, in degrees
  };
  struct Case
  {
    const char* what;
    Drawing profile;
    int material;
    double straight;                                       // of plate and walls together
    std::vector<Bend> bends;
    std::array<double, 2> size;
    std::array<double, 2> offsets = {0, 0};
  };
  const Bend sharp = {3, 90};
  const Drawing up = Polyline({{0, 0}, {0, 20}});
  const Case cases[] = {
    {"L, sheet outside", Polyline({{0, 0}, {0, 26}, {-10, 26}}), -1, 97 + 20 + 7, {sharp, sharp}, {102, 30}},
    {"L, sheet inside", Polyline({{0, 0}, {0, 28}, {-12, 28}}), 1, 95 + 20 + 7, {sharp, sharp}, {100, 30}},
    {"Z", Polyline({{0, 0}, {0, 30}, {14, 30}}), -1, 97 + 22 + 9, {sharp, sharp}, {114, 32}},
    {"Z, sheet inside", Polyline({{0, 0}, {0, 28}, {12, 28}}), 1, 95 + 22 + 9, {sharp, sharp}, {112, 32}},
    {"down", Polyline({{0, 0}, {0, -30}}), 1, 95 + 25, {sharp}, {100, 30}},
    {"leaning", Polyline({{0, 0}, {30, 30}}), 1, 98 + 32 * std::sqrt(2.) - 2 * 5 * std::tan(kPi / 8), {{3, 45}}, {130, 32 + std::sqrt(2.)}},
    {"rounded", up + Arc({-6, 20}, 6, 0, 90) + Polyline({{-6, 26}, {-16, 26}}), -1, 97 + 17 + 10, {sharp, {6, 90}}, {102, 30}},
    {"hem", up + Arc({-2, 20}, 2, 0, 180) + Polyline({{-4, 20}, {-4, 10}}), -1, 97 + 17 + 10, {sharp, {2, 180}}, {102, 26}},
    {"arc at the plate", Arc({0, 5}, 5, -90, 0) + Polyline({{5, 5}, {5, 30}}), 1, 100 + 25, {{5, 90}}, {107, 32}},
    {"shortened", Polyline({{0, 0}, {0, 28}}), -1, 97 + 25, {sharp}, {102, 30}, {-10, -15}},
  };
  for (const auto& [what, profile, material, straight, bends, size, offsets] : cases) {
    SCOPED_TRACE(what);
    PlateWithWalls made(100, 60);
    const SheetPart& part = made.part;
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, {{100, 30, 2}});
    wall->SetMaterialDir(material);
    for (const short side : {1, 2}) wall->SetWidthOffset(offsets[side - 1], side);
    EXPECT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    double section = 2 * straight, flat = straight;
    for (const auto& [radius, degrees] : bends) {
      const double angle = degrees * kPi / 180;
      section += angle * 2 * (radius + 1);                 // along the middle of the sheet
      flat += angle * (radius + 0.4 * 2);
    }
    const double cut = -offsets[0] - offsets[1];           // the plate stays there
    ExpectSolid(part.Folded(), {.volume = 60 * section - cut * (section - 2 * 100), .size = {size[0], 60, size[1]}});
    ExpectSolid(part.Flat(), {.volume = 120 * flat - 2 * cut * (flat - 100), .size = {flat, 60, 2}});
  }
}

// The profile was drawn where the edge began beside the flange's bend.
TEST(SweptWall, GoesOnWhereAFlangeHasGone)
{
  const Drawing up = Polyline({{0, 0}, {0, 20}});
  const std::vector<ZELMathPoint> edges = {{100, 30, 2}, {50, 60, 2}};
  PlateWithWalls made(100, 60), expected(100, 60);
  const ZELISpecObject_var flange = AddEdgeWalls(made.part, {PickEdge(made.plate, {50, 0, 2})});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(flange);
  const ZELISpecObject_var swept = made.AddWalls(up, edges, {.origin = {100, 3, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(swept);
  LifeCycleObject_var(flange)->remove(0);
  expected.AddWalls(up, edges);
  for (SheetPart* const part : {&made.part, &expected.part}) ASSERT_EQ(part->Update(), 0) << ErrorOf(swept);
  EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, ZELMeasure(expected.part.Folded()).volume, 1e-3);
}

// With four digits the corners are not quite square, and the ends of bends and walls meet only within the resolution.
TEST(SweptWall, StandsOnATurnedPlateWithRoundedCoordinates)
{
  const Drawing up = Polyline({{0, 0}, {0, 20}}), withLip = Polyline({{0, 0}, {0, 20}, {-12, 20}});
  for (const auto& [turn, profile] : {std::pair(4.277, up), {3.748, up}, {2.828, up}, {0.01, withLip}, {0.073, withLip}}) {
    const double cosine = std::cos(turn), sine = std::sin(turn);
    const auto at = [&](double x, double y) {
      const auto round = [](double exact) { return std::round(exact * 1e4) / 1e4; };
      return Drawing::Point{round(x * cosine - y * sine), round(x * sine + y * cosine)};
    };
    const Drawing::Point corner = at(100, 0), middle = at(100, 30);
    PlateWithWalls plate(Polygon({at(0, 0), corner, at(100, 60), at(0, 60)}), 100);
    const ZELISpecObject_var walls =
      plate.AddWalls(profile, {{middle.u, middle.v, 2}},
                     {.origin = {corner.u, corner.v, 2}, .horizontal = {cosine, sine, 0}, .vertical = {0, 0, 1}});
    ASSERT_EQ(plate.part.Update(), 0) << ErrorOf(walls);
    for (const ZELBody_var& body : {plate.part.Folded(), plate.part.Flat()}) EXPECT_TRUE(IsValid(body->GetShape())) << turn;
  }
}

// As in the layout of a plant: up to 1 km away.
TEST(SweptWall, IsTheSameFarFromTheOrigin)
{
  const Drawing lip = Polyline({{0, 0}, {0, 30}, {-15, 30}}), step = Polyline({{0, 0}, {0, 10}, {10, 20}, {10, 30}});
  const auto volumeAt = [&](double x, bool isTriangle) {
    const Drawing outline = isTriangle ? Polygon({{x, 0}, {x, 200}, {x - 170, 100}}) : Polygon({{x, 0}, {x, 150}, {x - 200, 150}, {x - 200, 0}});
    PlateWithWalls made(outline, x, {1, 1, 0.45});
    const std::vector<ZELMathPoint> one = {{x, 75, 1}}, all = {{x, 100, 1}, {x - 85, 150, 1}, {x - 85, 50, 1}};
    const ZELIJovNewWallOnEdge_var walls =
      made.AddWalls(isTriangle ? step : lip, isTriangle ? all : one, {.origin = {x, 0, 1}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
    walls->SetMaterialDir(isTriangle ? 1 : -1);
    SetGap(walls, 0);
    EXPECT_EQ(made.part.Update(), 0) << x << ErrorOf(walls);
    return ZELMeasure(made.part.Folded()).volume;
  };
  for (const bool isTriangle : {false, true})
    for (const double x : {1e5, 1e6}) EXPECT_NEAR(volumeAt(x, isTriangle), volumeAt(0, isTriangle), 0.01);
}

// Both walls are 30 high and lean over an L-shaped plate. Above their bends they go on until they meet, over the plate's corner.
TEST(SweptWall, LeavesThePlateWholeInAnInnerCorner)
{
  std::vector<Drawing::Point> outline = {{0, 0}, {50, 0}, {50, 50}, {100, 50}, {100, 100}, {0, 100}};
  for (const double degrees : {85., 75., 60.}) {
    SCOPED_TRACE(degrees);
    std::ranges::reverse(outline);
    PlateWithWalls made(Polygon(outline), 50);
    const double angle = degrees * kPi / 180, slope = std::cos(angle);
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {-30 * slope, 30 * std::sin(angle)}}), {{50, 25, 2}, {75, 50, 2}});
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);

    // Along the outer skins, from the sharp corner below the edge.
    const double setback = 5 * std::tan((kPi - angle) / 2), height = 30 + 2 / std::sin(angle), beyondEdge = 2 / std::tan(angle);
    const double overCorner = slope * (height * height - setback * setback) / 2 - beyondEdge * (height - setback);
    const double ofWall = 50 * (height - setback) + overCorner, ofPlate = 7500 - 100 * (setback - beyondEdge);
    const ZELBody_var folded = made.part.Folded();
    EXPECT_EQ(folded->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(folded).volume, 2 * ofPlate + 100 * (kPi - angle) * 2 * 4 + 4 * ofWall, 0.01);
  }
}

// Drawn on the inner side, with a lip of 12: lips are mitred. In the corners the gap also parts each bend at the lip from the wider one of wall
// and lip, which goes on beside it.
TEST(SweptWall, RunsAroundAPlate)
{
  struct Case
  {
    const char* what;
    Drawing profile;
    double height, lip;                                    // between the bends, and beyond the second one
    double lipMiddle, lipBend;                             // their lengths without gap
    double footWidth, footDepth;                           // of what goes on beside the second bend
  };
  const Case cases[] = {
    {"lip inwards", Polyline({{0, 0}, {0, 26}, {-10, 26}}), 20, 7, 87, 94, 3, 5},
    {"lip outwards", Polyline({{0, 0}, {0, 30}, {14, 30}}), 22, 9, 119, 100, 3.5, 3},
  };
  constexpr double folded = 4 * kPi / 2, flat = (3 + 0.4 * 2) * kPi / 2;       // the lengths of a bend
  for (const auto& [what, profile, height, lip, lipMiddle, lipBend, footWidth, footDepth] : cases) {
    SCOPED_TRACE(what);
    PlateWithWalls made(100, 100);
    const SheetPart& part = made.part;
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, {{100, 50, 2}, {50, 100, 2}, {0, 50, 2}, {50, 0, 2}});
    wall->SetMaterialDir(-1);
    SetGap(wall, 0.5);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    const double gap = 0.5 * std::sqrt(2);                 // of both ends of a wall
    const double walls = height * (100 - gap) + lip * (lipMiddle - gap) + 2 * footDepth * (footWidth - 0.5), bends = 94 + lipBend - gap;
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * (94 * 94 + 4 * (walls + bends * folded)), 0.01);
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 2 * (94 * 94 + 4 * (walls + bends * flat)), 0.01);
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 94 + 2 * (2 * flat + height + lip), 1e-3);
  }
}

// A line of 20 up with the sheet outside, along the edges between two corners of a plate. The second corner is a step: the plate goes on there,
// so a relief cuts a slot into it. Drawn at either corner, and on a plate drawn in either sense, it is the same part.
TEST(SweptWall, CountsItsEndsAlongTheChain)
{
  constexpr double bend = 4 * kPi, perLength = bend + 2 * 17 - 2 * 3, corner = 3 * (2 * bend - 2 * 3), slot = 2.5 * (3 + 4) * 2;
  const std::vector<Drawing::Point> step = {{0, 0}, {100, 0}, {100, 60}, {20, 60}, {20, 80}, {0, 80}}, plate = {{0, 0}, {100, 0}, {100, 60}, {0, 60}};
  const auto standAt = [](double x, double y, double outX, double outY) {
    return SketchPlane{.origin = {x, y, 2}, .horizontal = {outX, outY, 0}, .vertical = {0, 0, 1}};
  };
  const std::array twoEdges = {standAt(100, 0, 1, 0), standAt(20, 60, 0, 1)}, oneEdge = {standAt(100, 60, 0, 1), standAt(20, 60, 0, 1)};
  const std::array around = {standAt(100, 0, 1, 0), standAt(100, 0, 0, -1)};
  const std::vector<ZELMathPoint> all = {{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}};
  using enum ZELSmBendEnd::Type;
  const struct
  {
    const char* what;
    std::vector<Drawing::Point> outline;
    std::vector<ZELMathPoint> edges;
    std::array<SketchPlane, 2> corners;
    std::array<double, 2> offsets;
    std::array<ZELSmBendEnd::Type, 2> types;
    double volume;                                         // that the walls add
  } cases[] = {
    {"relief at the first corner", step, {{100, 30, 2}, {60, 60, 2}}, twoEdges, {0, 0}, {SquareRelief, Minimum}, 140 * perLength - corner},
    {"relief at the step", step, {{100, 30, 2}, {60, 60, 2}}, twoEdges, {0, 0}, {Minimum, SquareRelief}, 140 * perLength - corner - slot},
    {"shortened and relieved", step, {{100, 30, 2}, {60, 60, 2}}, twoEdges, {-15, 0}, {SquareRelief, Minimum}, 125 * perLength - corner - slot},
    {"shortened at the step", step, {{100, 30, 2}, {60, 60, 2}}, twoEdges, {0, -15}, {SquareRelief, Minimum}, 125 * perLength - corner},
    {"one edge", step, {{60, 60, 2}}, oneEdge, {0, 0}, {SquareRelief, Minimum}, 80 * perLength},
    {"one edge, relief at the step", step, {{60, 60, 2}}, oneEdge, {0, 0}, {Minimum, SquareRelief}, 80 * perLength - slot},
    {"all around, shortened", plate, all, around, {-10, 0}, {Minimum, Minimum}, 310 * perLength - 3 * corner},
    {"all around the step", step, {{100, 30, 2}, {60, 60, 2}, {20, 70, 2}, {10, 80, 2}, {0, 40, 2}, {50, 0, 2}}, around, {0, 0}, {Tangent, Tangent},
     360 * perLength - 5 * corner - 2 * 2 * perLength},
  };
  for (const auto& [what, outline, edges, corners, offsets, types, volume] : cases)
    for (const bool isClockwise : {false, true})
      for (const int begin : {0, 1}) {
        SCOPED_TRACE(std::string(what) + (isClockwise ? ", clockwise" : "") + (begin ? ", from the other end" : ""));
        PlateWithWalls made(Polygon(isClockwise ? std::vector(outline.rbegin(), outline.rend()) : outline), 100);
        const double before = ZELMeasure(made.part.Folded()).volume;
        const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), edges, corners[begin]);
        wall->SetMaterialDir(-1);
        ZELListValZELISpecObject_var ends;
        wall->GetBendExtremities(ends);
        for (const int end : {0, 1}) {
          const int place = end == begin ? 0 : 1;
          wall->SetWidthOffset(offsets[place], static_cast<short>(end + 1));
          SetReliefs({ends[end + 1]}, types[place]);
        }
        ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
        EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, before + volume, 0.01);

        // Others learn the same of each bend.
        ZELListPtrZELCell faces;
        if (edges.size() < 3) made.part.Folded()->GetAllCells(faces, 2);
        for (ZELCell* const face : faces) {
          if (!ZELCylinder_var(ZELFace_var(face)->GetSurface()->GetSupport())) continue;
          const ZELMathPoint place = PointOf(face);
          ZELListValZELISpecObject_var told, expected;
          unsigned char isOrdered = 0;
          if (edges.size() == 1 || place.y < 56) expected.Append(ends[begin + 1]);
          if (edges.size() == 1 || place.y > 56) expected.Append(ends[2 - begin]);
          EXPECT_EQ(ZELISmBendingFeature_var(wall)->GetExtremitiesOfFace(face, told, isOrdered), S_OK);
          EXPECT_TRUE(told == expected);
        }
      }
}

// A plate, a wall and a lip with two bends: a clearance leaves all of them faces of their own.
TEST(SweptWall, HasItsBendsInTheFlatPatternWhateverItsClearanceIs)
{
  PlateWithWalls made(100, 60);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 25}, {-12, 25}}), {{100, 30, 2}});
  ZELISpecObject_var clearance;
  wall->SetClearanceType(ZELIJovNewWallOnEdge::MonoDir, 1);
  wall->GetClearanceParm(clearance);
  for (const double length : {0., 5.}) {
    ZELIPwuParm_var(clearance)->Valuate(length / 1000);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    EXPECT_EQ(Count(made.part.Flat()->GetShape(), TopAbs_FACE), 5 * 4 + 2);
  }
}

// Up, outwards, down and back to the first wall, where the lip lies beside that or in it.
TEST(SweptWall, WarnsWhenItRunsIntoItself)
{
  for (const auto& [reach, withBend, warnings] : {std::tuple(2., true, 0), {1.5, true, 1}, {2., false, 0}, {1.5, false, 1}}) {
    PlateWithWalls made(100, 60);
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 60}, {50, 60}, {50, 30}, {reach, 30}, {reach, 45}}), {{100, 30, 2}});
    wall->SetWithBend(withBend);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    EXPECT_EQ(WarningsOf(wall).Size(), warnings) << reach;
    for (const ZELUnicodeString& warning : WarningsOf(wall)) EXPECT_NE(warning.find(".1 runs into itself near ("), ZELUnicodeString::npos) << warning;
  }
}

// A profile in the middle of its edge, and an offset of 10 at the edge's beginning. Then the edge gets longer there, or shorter. The wall may go on
// around the next corner.
TEST(SweptWall, KeepsItsBeginningWhenItsEdgeMoves)
{
  for (const std::vector<ZELMathPoint>& edges : {std::vector<ZELMathPoint>{{100, 0, 2}}, {{100, 0, 2}, {50, 30, 2}}}) {
    PlateWithWalls made(Polygon({{0, -30}, {100, -30}, {100, 30}, {0, 30}}), 100);
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), edges);
    wall->SetWidthOffset(-10, 1);
    ZELISpecObject_var sketch;
    ZELIJov_Wall_var(made.plate)->GetProfile(sketch);
    for (const double low : {-30., -31., -29., -50.}) {
      Polygon({{0, low}, {100, low}, {100, 30}, {0, 30}}).Redraw(sketch);
      ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
      double begin = 30;
      for (ZELCell* const corner : CellsOf(made.part.Folded(), 0))
        if (const ZELMathPoint place = PointOf(corner); place.z > 20) begin = std::min(begin, place.y);
      EXPECT_NEAR(begin, low + 10, 1e-6) << edges.size();
    }
  }
}

// The bend beside the edge takes more or less of the corner at which the profile is drawn.
TEST(SweptWall, StaysWhenTheBendBesideItGetsAnotherRadius)
{
  PlateWithWalls made(100, 60);
  AddEdgeWalls(made.part, {PickEdge(made.plate, {50, 0, 2})});
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), {{100, 30, 2}});
  for (const double radius : {3., 5.}) {
    ZELISmParameter_var(made.part.GetPart())->SetDefaultBendRadius(radius);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    EXPECT_NEAR(ZELMeasure(made.part.Flat()).size.x, 100 + 22 - 2 * (radius + 2) + kPi / 2 * (radius + 0.4 * 2), 1e-4);
  }
}

// Its arc is drawn as a corner in a body of its own.
TEST(SweptWall, LeavesNoBodiesInThePart)
{
  PlateWithWalls made(100, 60);
  const ZELISpecObject_var wall = made.AddWalls(Path().Corner(90).Line(20).Arc(6, 90).Line(10), {{100, 30, 2}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  const int before = made.part.CountBodies();
  wall->SetToBeUpdated();
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  EXPECT_EQ(made.part.CountBodies(), before);
}

// Its first line begins at the edge, wherever this has gone since it was drawn.
TEST(SweptWall, StaysWhenThePartGetsThickerOrThinner)
{
  PlateWithWalls made(100, 60);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), {{100, 30, 2}});
  for (const double thickness : {2., 3.5, 1.}) {
    made.part.SetThickness(thickness);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    const double straight = 100 + 22 - thickness - 2 * 3 - thickness, bend = kPi / 2 * (3 + thickness / 2);
    ExpectSolid(made.part.Folded(), {.volume = 60 * thickness * (straight + bend), .size = {100, 60, 22}});
    double start[3], end[3], outOfStart[3], outOfEnd[3];   // for dialogs
    EXPECT_EQ(ZELIJovInternalWallOnEdge_var(wall)->GetProfileExtremityPoints(start, end, outOfStart, outOfEnd), S_OK);
    EXPECT_NEAR(start[2], thickness, 1e-6);
  }
}

// As drawings with three or four digits have it. The line of 6 mm lies between two bends, that of 3 mm at the end belongs to one.
TEST(SweptWall, MayHaveLinesAHairOffTheLengthOfTheirBends)
{
  for (const double hair : {-0.0009, -0.0001, 0.0001, 0.0009}) {
    for (const bool isLast : {false, true}) {
      SCOPED_TRACE(testing::Message() << hair << (isLast ? " at the end" : " in the middle"));
      PlateWithWalls made(100, 60);
      const Drawing profile = isLast ? Polyline({{0, 0}, {0, 30}, {3 + hair, 30}}) : Polyline({{0, 0}, {0, 30}, {6 + hair, 30}, {6 + hair, 14}});
      const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, {{100, 30, 2}});
      ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
      EXPECT_EQ(WarningsOf(wall).Size(), 0);
      EXPECT_TRUE(IsValid(made.part.Flat()->GetShape()));
      EXPECT_EQ(made.part.Flat()->GetNumberOfDomains(), 1);
      const double walls = 97 + 22 + (isLast ? 0 : 13), bends = isLast ? 2 : 3;
      EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, 60 * (2 * walls + 4 * kPi * bends), 0.2);
    }
  }
}

// A line runs through the edge again in its old direction: it gets shorter when the edge rises. One that begins with an arc moves as a whole.
TEST(SweptWall, KeepsItsShapeWhenThePartGetsThickerOrThinner)
{
  const std::vector<ZELMathPoint> edges = {{100, 30, 2}, {50, 60, 2}};
  for (const auto& [isRound, withBend] : {std::pair(false, true), {true, true}, {true, false}}) {
    const auto add = [&](PlateWithWalls& made, double thickness, double shorter) {
      const double end = 30 - shorter;
      const Drawing profile = isRound ? Arc({0, -5}, 5, 0, 90) + Polyline({{5, -5}, {5, -30}}) : Polyline({{0, 0}, {end, end}});
      const auto walls = made.AddWalls(profile, edges, {.origin = {100, 0, thickness}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}});
      walls->SetWithBend(withBend);
    };
    PlateWithWalls made(100, 60);
    add(made, 2, 0);
    for (const double thickness : {3.5, 1.}) {
      PlateWithWalls expected(100, 60);
      expected.part.SetThickness(thickness);
      expected.part.Update();
      add(expected, thickness, (thickness - 2) / 2);
      made.part.SetThickness(thickness);
      for (SheetPart* const part : {&made.part, &expected.part}) ASSERT_EQ(part->Update(), 0);
      EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, ZELMeasure(expected.part.Folded()).volume, 1e-3);
      EXPECT_NEAR(ZELMeasure(made.part.Flat()).volume, ZELMeasure(expected.part.Flat()).volume, 1e-3);
    }
  }
}

// In the inner corner its last walls begin 15 further, behind the middle of the short edge. None of them runs back over the plate.
TEST(SweptWall, ReachesPastAShortEdge)
{
  PlateWithWalls made(Polygon({{0, 0}, {100, 0}, {100, 60}, {20, 60}, {20, 80}, {0, 80}}), 100);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}, {15, 20}, {15, 5}}), {{60, 60, 2}, {20, 70, 2}},
                                                      {.origin = {100, 60, 2}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  for (ZELCell* const corner : CellsOf(made.part.Folded(), 0)) {
    const ZELMathPoint place = PointOf(corner);
    EXPECT_TRUE(place.z < 2.5 || place.y > 60 - 2 - 3 - 1e-6) << place.x << ", " << place.y;
  }
}

// Others learn the ends of a bend in the order of its axis, which turns where the sheet is bent back.
TEST(SweptWall, TellsTheEndsOfEachBend)
{
  PlateWithWalls made(100, 60);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}, {12, 20}}), {{100, 30, 2}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  ZELListValZELISpecObject_var ends, told;
  wall->GetBendExtremities(ends);
  int sides = 0;                                           // of bends
  for (ZELCell* const face : CellsOf(made.part.Folded(), 2)) {
    if (!ZELCylinder_var(ZELFace_var(face)->GetSurface()->GetSupport())) continue;
    ZELMathPoint place;
    unsigned char isOrdered = 0;
    face->GetPoint(place);
    EXPECT_EQ(ZELISmBendingFeature_var(wall)->GetExtremitiesOfFace(face, told, isOrdered), S_OK);
    ASSERT_EQ(told.Size(), 2);
    EXPECT_TRUE(told[1] == ends[place.z < 10 ? 1 : 2]);
    ++sides;
  }
  EXPECT_EQ(sides, 4);
}

TEST(SweptWall, TellsDialogsWhereItsSheetLies)
{
  PlateWithWalls made(100, 60);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), {{100, 30, 2}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  for (const int material : {1, -1}) {
    wall->SetMaterialDir(material);
    double point[3], direction[3];
    ASSERT_EQ(ZELIJovInternalWallOnEdge_var(wall)->GetWallShapePlaneDirections(point, direction), S_OK);
    EXPECT_NEAR(point[0], 100, 1e-6);
    EXPECT_NEAR(direction[0], -material, 1e-9);
  }
}

// Handles appear there, in whatever order the edges were picked.
TEST(SweptWall, IsFoundWhereItsProfileStands)
{
  PlateWithWalls made(100, 60);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 20}}), {{0, 30, 2}, {50, 60, 2}, {100, 30, 2}});
  ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
  ZELMathPoint middle;
  ZELMathDirection outwards;
  ASSERT_EQ(wall->ComputeMidPosition(middle, outwards), S_OK);
  EXPECT_LT(middle.DistanceTo({100, 30, 2}), 1e-6);
}

// A flange ends before the corner that they share. A wall that is measured, not drawn, gives way to it alike.
TEST(SweptWall, KeepsClearOfAFlangeBesideIt)
{
  for (const double setBack : {0., 2., 4.})
    for (const int material : {1, -1}) {
      SCOPED_TRACE(std::to_string(setBack) + (material == 1 ? ", sheet inside" : ", sheet outside"));
      PlateWithWalls swept(100, 60), measured(100, 60);
      for (PlateWithWalls* const made : {&swept, &measured}) {
        const ZELISpecObject_var flange =
          AddEdgeWalls(made->part, {PickEdge(made->plate, {50, 60, 2})}, {.length = 20, .offsets = {-setBack, -setBack}});
        ASSERT_EQ(made->part.Update(), 0) << ErrorOf(flange);
      }
      const ZELIJovNewWallOnEdge_var wall = swept.AddWalls(Polyline({{0, 0}, {0, 18}}), {{100, 30, 2}});
      wall->SetMaterialDir(material);
      AddEdgeWalls(measured.part, {PickEdge(measured.plate, {100, 30, 2})}, {.length = 20, .material = -material});
      EXPECT_EQ(measured.part.Update(), 0);
      ASSERT_EQ(swept.part.Update(), 0) << ErrorOf(wall);
      EXPECT_NEAR(ZELMeasure(swept.part.Folded()).volume, ZELMeasure(measured.part.Folded()).volume, 0.01);
    }
}

// Along other chains: all of the sheet is there folded and flat. Both differ only in the bends, by 0.1 x thickness per length of arc.
TEST(SweptWall, KeepsItsSheetAlongAnyChain)
{
  const Drawing lip = Polyline({{0, 0}, {0, 26}, {-10, 26}}), hat = Polyline({{0, 0}, {0, 20}, {12, 20}, {12, 5}});
  const Drawing rounded = Polyline({{0, 0}, {0, 20}}) + Arc({-6, 20}, 6, 0, 90) + Polyline({{-6, 26}, {-16, 26}});
  const Drawing plate = Rectangle(100, 60), notched = Polygon({{0, 0}, {100, 0}, {100, 60}, {60, 60}, {60, 50}, {50, 50}, {50, 60}, {0, 60}});
  const struct
  {
    const char* what;
    Drawing outline, profile;
    std::vector<ZELMathPoint> edges;
    int material = -1;
    std::array<double, 2> offsets = {0, 0};
  } cases[] = {
    {"two edges", plate, lip, {{100, 30, 2}, {50, 60, 2}}},
    {"in another order", plate, lip, {{0, 30, 2}, {100, 30, 2}, {50, 60, 2}}},
    {"shortened at the ends", plate, lip, {{100, 30, 2}, {50, 60, 2}}, -1, {-10, -15}},
    {"sheet inside", plate, lip, {{100, 30, 2}, {50, 60, 2}}, 1},
    {"hat on one edge", plate, hat, {{100, 30, 2}}},
    {"hat", plate, hat, {{100, 30, 2}, {50, 60, 2}, {0, 30, 2}}},
    {"rounded", plate, rounded, {{100, 30, 2}, {50, 60, 2}}},
    {"down", plate, Polyline({{0, 0}, {0, -26}, {-10, -26}}), {{100, 30, 2}, {50, 60, 2}}, 1},
    {"leaning, with a rim", plate, Path().Corner(60).Line(25).Corner(45).Line(12), {{100, 30, 2}, {50, 60, 2}}},
  };
  for (const auto& [what, outline, profile, edges, material, offsets] : cases) {
    SCOPED_TRACE(what);
    PlateWithWalls made(outline, 100);
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, edges);
    wall->SetMaterialDir(material);
    for (const short side : {1, 2}) wall->SetWidthOffset(offsets[side - 1], side);
    SetGap(wall, 0.5);
    EXPECT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    const ZELBody_var folded = made.part.Folded(), flat = made.part.Flat();
    for (const ZELBody_var& body : {folded, flat}) {
      EXPECT_EQ(body->GetNumberOfDomains(), 1);
      EXPECT_TRUE(IsValid(body->GetShape()));
    }
    const ZELListPtrZELCell faces = CellsOf(folded, 2);
    double arcs = 0;                                       // length of arc times width, of all bends
    int bends = 0;
    for (ZELCell* const face : faces) {
      const ZELCylinder_var bend = ZELFace_var(face)->GetSurface()->GetSupport();
      if (!bend) continue;
      arcs += Area(face->GetShape()) / (2 * bend->GetRadius());         // each bend has two such faces
      ++bends;
    }
    EXPECT_GT(bends, 0);
    EXPECT_NEAR(ZELMeasure(folded).volume - ZELMeasure(flat).volume, 0.1 * 4 * arcs, 0.01);
  }
}

// The sheet lies outside. Profiles of several lines meet in mitres around the part.
TEST(SweptWall, StandsAsDrawnWithoutBends)
{
  const Drawing plate = Rectangle(100, 60), corner = Polygon({{0, 0}, {100, 0}, {100, 60}, {60, 60}, {60, 30}, {0, 30}});
  const Drawing lip = Polyline({{0, 0}, {0, 26}, {-10, 26}});
  const Drawing rounded = Polyline({{0, 0}, {0, 20}}) + Arc({-6, 20}, 6, 0, 90) + Polyline({{-6, 26}, {-16, 26}});
  const std::vector<ZELMathPoint> one = {{100, 30, 2}}, all = {{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}};
  const double ring = (64 - 36) * kPi / 4, ringTimesX = (512 - 216) / 3. - 6 * ring;
  const double tray = 26 * (104 * 64 - 100 * 60) + 2 * (104 * 64 - 80 * 40);
  const struct
  {
    const char* what;
    Drawing outline, profile;
    std::vector<ZELMathPoint> edges;
    double volume;                                         // of the walls
    double gap = 0;
  } cases[] = {
    {"L", plate, lip, one, 60 * 2 * (28 + 10)},
    {"rounded", plate, rounded, one, 60 * (40 + 20 + ring)},
    {"one line around a corner", plate, Polyline({{0, 0}, {0, 26}}), {all[0], all[1]}, 160 * 2 * 26},
    {"L around the plate", plate, lip, all, tray},
    {"with a gap", plate, lip, all, tray - 4 * std::sqrt(2.) * 0.5 * 2 * (28 + 10), 0.5},
    {"rounded around the plate", plate, rounded, all, 320 * (40 + 20 + ring) + 8 * (40 * 1 + 20 * -11 + ringTimesX)},
    {"Z, also around an inner corner", corner, Polyline({{0, 0}, {0, 20}, {10, 20}}), {{100, 30, 2}, {80, 60, 2}, {60, 45, 2}, {30, 30, 2}},
     18 * (190 * 2 + 2 * 2) + 2 * (190 * 10 + 10 * 10)},
  };
  for (const auto& [what, outline, profile, edges, volume, gap] : cases) {
    SCOPED_TRACE(what);
    PlateWithWalls made(outline, 100);
    const double plateVolume = ZELMeasure(made.part.Folded()).volume;
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, edges);
    wall->SetMaterialDir(-1);
    wall->SetWithBend(0);
    SetGap(wall, gap);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    const ZELBody_var folded = made.part.Folded(), flat = made.part.Flat();
    EXPECT_TRUE(IsValid(folded->GetShape()));
    EXPECT_EQ(folded->GetNumberOfDomains(), 1 + static_cast<int>(edges.size()));
    EXPECT_NEAR(ZELMeasure(folded).volume, ZELMeasure(flat).volume, 1e-5);     // they stay where they stand
    EXPECT_NEAR(ZELMeasure(folded).volume, plateVolume + volume, 0.01);
  }
}

// Mitres part only the walls of neighbouring edges. These two face each other across an opening that grows narrower.
TEST(SweptWall, SaysWhereMitredWallsOverlap)
{
  PlateWithWalls made(Polygon({{0, 0}, {100, 0}, {100, 60}, {60, 60}, {80, 10}, {20, 10}, {45, 60}, {0, 60}}), 100);
  const ZELIJovNewWallOnEdge_var wall =
    made.AddWalls(Polyline({{0, 0}, {0, 10}, {12, 10}}), {{100, 30, 2}, {80, 60, 2}, {70, 35, 2}, {50, 10, 2}, {32.5, 35, 2}});
  wall->SetWithBend(0);
  ZELISpecObject_var profile;
  wall->GetWallProfile(profile);
  for (const auto& [lip, count] : {std::pair(12., 1), {5., 0}}) {
    Polyline({{0, 0}, {0, 10}, {lip, 10}}).Redraw(profile);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    const ZELListValZELUnicodeString warnings = WarningsOf(wall);
    ASSERT_EQ(warnings.Size(), count);
    for (const ZELUnicodeString& warning : warnings) EXPECT_NE(warning.find("walls on edges 3 and 5 overlap"), ZELUnicodeString::npos);
  }
}

// The next walls stand on the lip and at the end of the first wall. They go with these when the profile is drawn anew, and when another
// edge joins.
TEST(SweptWall, CarriesTheNextWalls)
{
  for (const bool hasBends : {true, false}) {
    SCOPED_TRACE(hasBends);
    PlateWithWalls made(100, 60);
    SheetPart& part = made.part;
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(Polyline({{0, 0}, {0, 26}, {-15, 26}}), {{100, 30, 2}, {50, 60, 2}});
    wall->SetMaterialDir(-1);
    wall->SetWithBend(hasBends);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    const ZELISpecObject_var onLip = AddEdgeWalls(part, {PickEdge(wall, {85, 25, 30})}, {.length = 12});
    const ZELISpecObject_var atEnd = AddEdgeWalls(part, {PickEdge(wall, {102, 0, 15})}, {.length = 12});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(onLip) << ErrorOf(atEnd);
    const int before = part.CountBodies();
    const double height = ZELMeasure(part.Folded()).size.z;
    ZELISpecObject_var profile;
    wall->GetWallProfile(profile);
    Polyline({{0, 0}, {0, 36}, {-20, 36}}).Redraw(profile);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall) << ErrorOf(onLip) << ErrorOf(atEnd);
    EXPECT_EQ(part.CountBodies(), before);
    EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, height + 10, 1e-3);

    wall->SetEdge(PickEdge(made.plate, {0, 30, 2}));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall) << ErrorOf(onLip) << ErrorOf(atEnd);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
      EXPECT_EQ(body->GetNumberOfDomains(), hasBends ? 1 : 1 + 3);
      EXPECT_TRUE(IsValid(body->GetShape()));
    }
  }
}

// In an inner corner. Leaning outwards, a wall reaches over the edges of others; with a lip, three walls and the plate lie on each other.
// The edges count as they were picked, though the profile stands on the second one.
TEST(SweptWall, NamesTheWallsThatCoverEachOtherWhenFlat)
{
  const Drawing corner = Polygon({{0, 0}, {100, 0}, {100, 60}, {60, 60}, {60, 30}, {0, 30}});
  const std::pair<Drawing, const char*> cases[] = {{Polyline({{0, 0}, {40, 20}}), "edges 4 and 5"},
                                                   {Polyline({{0, 0}, {0, 20}, {-12, 20}}), "edges 3 and 5"}};
  for (const auto& [profile, edges] : cases) {
    SCOPED_TRACE(edges);
    PlateWithWalls made(corner, 100);
    const ZELIJovNewWallOnEdge_var wall =
      made.AddWalls(profile, {{50, 0, 2}, {100, 30, 2}, {80, 60, 2}, {60, 45, 2}, {30, 30, 2}, {0, 15, 2}});
    wall->SetMaterialDir(-1);
    ZELListValZELISpecObject_var picked, kept;
    wall->GetEdgeList(picked);
    ASSERT_EQ(made.part.Update(), 0) << ErrorOf(wall);
    wall->GetEdgeList(kept);
    EXPECT_TRUE(std::ranges::equal(picked, kept));
    EXPECT_TRUE(IsValid(made.part.Flat()->GetShape()));
    EXPECT_GT(ZELMeasure(made.part.Flat()).volume, 8400);
    EXPECT_TRUE(std::ranges::any_of(WarningsOf(wall), [&](const ZELUnicodeString& text) { return text.find(edges) != ZELUnicodeString::npos; }));
  }
}

// Beside an inner corner. Without a gap between the walls, a smaller one is no help.
TEST(SweptWall, SaysWhichWallHasNoPlace)
{
  PlateWithWalls made(Polygon({{0, 0}, {100, 0}, {100, 60}, {60, 60}, {60, 30}, {0, 30}}), 100);
  const ZELIJovNewWallOnEdge_var wall = made.AddWalls(
    Polyline({{0, 0}, {0, 20}, {-16, 20}, {-16, 10}}), {{100, 30, 2}, {80, 60, 2}, {60, 45, 2}, {30, 30, 2}, {0, 15, 2}, {50, 0, 2}});
  SetGap(wall, 0);
  EXPECT_EQ(made.part.Update(), 1);
  EXPECT_NE(ErrorOf(wall).find("edge 5 has no place beside the wall on its edge 6"), std::string::npos) << ErrorOf(wall);
}

TEST(SweptWall, SaysWhatIsWrong)
{
  const Drawing up = Polyline({{0, 0}, {0, 20}});
  const struct
  {
    Drawing profile;
    std::vector<ZELMathPoint> edges;
    const char* message;
    int isWithBend = 1;
  } cases[] = {
    {Rectangle(10, 20), {{100, 30, 2}}, "one open run"},
    {up + Polyline({{0, 10}, {10, 10}}), {{100, 30, 2}}, "one open run"},
    {Polyline({{0, 0}, {0, 20}, {10, 20}, {10, 10}, {-10, 10}}), {{100, 30, 2}}, "crosses or touches itself"},
    {Polyline({{5, 0}, {5, 20}}), {{100, 30, 2}}, "does not touch"},
    {Polyline({{0, 0}, {20, 0}, {20, 20}}), {{100, 30, 2}}, "in the plane of the part"},
    {Polyline({{0, 0}, {30, -30}}), {{100, 30, 2}}, "or choose a radius of at least 4.82843 mm"},
    {up, {{100, 30, 2}, {0, 30, 2}}, "do not follow each other"},
    {up + Arc({-6, 20}, 6, 0, 90), {{100, 30, 2}}, "ends with an arc"},
    {Arc({0, 1}, 1, -90, 90) + Polyline({{0, 2}, {-10, 2}}), {{100, 30, 2}}, "draw it as an extrusion"},
    {up + Arc({-2, 20}, 2, 0, 180) + Polyline({{-4, 20}, {-4, 10}}), {{100, 30, 2}, {50, 60, 2}}, "less than a half turn"},
    {up + Arc({1, 20}, 1, 90, 180) + Polyline({{1, 21}, {20, 21}}), {{100, 30, 2}}, "leaves no inner side"},
    {up + Arc({-5, 25}, std::sqrt(50.), -45, 45) + Polyline({{0, 30}, {0, 40}}), {{100, 30, 2}}, "needs a tangent line"},
    {Polyline({{0, 0}, {0, 24}, {9, 24}, {9, 9}}), {{100, 30, 2}}, "no room for a bend with an inner radius of 3 mm"},
    {Polyline({{0, 0}, {0, 24}, {9, 24}, {9, 9}}), {{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}}, "no room for a bend with an inner radius of 3 mm"},
    {Polyline({{0, 0}, {0, 20}, {-40, 20}}), {{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}}, "Its edge 1 is too short for its profile", 0},
    {up + Arc({1, 20}, 1, 90, 180) + Polyline({{1, 21}, {20, 21}}), {{100, 30, 2}, {50, 60, 2}}, "leaves no inner side", 0},
  };
  for (const auto& [profile, edges, message, isWithBend] : cases) {
    SCOPED_TRACE(message);
    PlateWithWalls made(100, 60);
    const ZELIJovNewWallOnEdge_var wall = made.AddWalls(profile, edges);
    wall->SetMaterialDir(-1);
    wall->SetWithBend(isWithBend);
    EXPECT_EQ(made.part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find(message), std::string::npos) << ErrorOf(wall);
    EXPECT_NEAR(ZELMeasure(made.part.Folded()).volume, 12000, 1e-6);
  }
}
