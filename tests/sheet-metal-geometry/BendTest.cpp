/*
 * Joins plane walls by bends and compares the folded and the flat solid with volumes worked out by
 * hand. Most tests draw walls in a BentWalls part, call Join, which returns an empty text on
 * success, and then read Folded and Flat. NewWalls takes another path: it runs the fillet operator
 * on bare skins, collects the results and thickens them in Trim. Walls are drawn up to their
 * common outer corner, so a right-angled bend with inner radius 3 and thickness 2 takes 5 mm from
 * each; hence the 95, the 35 and the 25 - 9 in the formulas.
 */
#include "BentWalls.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TrimByThick.h"
#include "support/Measure.h"
#include "support/Reports.h"
#include "support/SheetPart.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Wire.hxx>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>

namespace {

// The second value is the depth of the neutral layer below the inner skin. Its length is what the
// bend has in the flat sheet.
constexpr double t = BentWalls::kThickness, kNeutral = BentWalls::kFactor * t;

// A base of 100 x 60 with a wall of 40 mm height on its far edge, both drawn up to their common outer corner.
struct Corner : BentWalls
{
  // The open angle lies between base and wall: at 90 the wall stands upright, below that it leans
  // back over the base, and towards 180 it continues the base. Start and end are its range in y,
  // so it can be narrower than the base of 60.
  explicit Corner(double openAngle = 90, double start = 0, double end = 60)
  {
    const ZELMathVector up(-40 * std::cos(openAngle * ZELDegreeToRadian), 0, 40 * std::sin(openAngle * ZELDegreeToRadian));
    const ZELMathPoint left(100, start, 0), right(100, end, 0);
    AddWall({{0, 0, 0}, {100, 0, 0}, {100, 60, 0}, {0, 60, 0}});
    AddWall({left, left + up, right + up, right});
  }
};

// Asks for one valid connected solid as well, because separate or faulty pieces could have the
// right volume by chance.
void ExpectVolume(const ZELBody_var& body, double volume, double tolerance = 1e-5)
{
  ASSERT_TRUE(body);
  EXPECT_EQ(body->GetNumberOfDomains(), 1);
  EXPECT_TRUE(IsValid(body->GetShape()));
  EXPECT_NEAR(ZELMeasure(body).volume, volume, tolerance);
}

}

TEST(Bend, JoinsWallsAtEveryAngle)
{
  for (const double radius : {0., 3., 8.}) {
    for (const double openAngle : {30., 60., 90., 135., 175.}) {
      SCOPED_TRACE(testing::Message() << "radius " << radius << ", " << openAngle << " degrees");
      // The bend turns by what is missing to 180 degrees, so an open angle of 30 is a turn of 150.
      const double bend = (180 - openAngle) * ZELDegreeToRadian, outer = radius + t;
      // Each wall loses outer * tan(bend / 2) of its length. With radius 3 at 90 degrees that is 5
      // mm, and 130 of the 140 mm stay straight.
      const double straight = 140 - 2 * outer * std::tan(bend / 2), length = (radius + kNeutral) * bend;
      Corner part(openAngle);
      ASSERT_EQ(part.Join(0, 1, {.radius = radius}), "");
      // The bend is a sector of a ring between both radii. With radius 0 it is still there, as a
      // sector of a full disc.
      ExpectVolume(part.Folded(), 60 * (straight * t + bend / 2 * (outer * outer - radius * radius)));
      ExpectSolid(part.Flat(), {.volume = 60 * t * (straight + length), .size = {straight + length, 60, t}});
    }
  }
}

// The corners of the base beside a narrower wall stay unless the bend is as wide as the base.
TEST(Bend, EndsAsItsExtremitiesSay)
{
  ZELSmMinExtremity minimum;
  ZELSmSquareReliefExtremity square(4, 2.5, t);
  ZELSmRoundReliefExtremity round(4, 2.5, t);
  ZELSmMaxExtremity maximum;
  ZELSmMaxLinearExtremity linear;
  ZELSmMaxCurvedExtremity curved;
  // A slot is 2.5 wide and runs through the 5 mm of the bend and 4 mm further: 22.5. The round one
  // has half a disc of radius 1.25 in place of the last 2.5 x 1.25, which leaves about 21.83.
  const double slot = 2.5 * (5 + 4), roundSlot = slot - 2.5 * 1.25 + ZELPI / 2 * 1.25 * 1.25;
  const struct
  {
    const char* name;
    ZELSmExtremity* end;
    double width;                                          // of the bend, from 0 as the wall to 1 as the base
    bool hasCorners;
    double slot;
  } cases[] = {
    {"minimum", &minimum, 0, true, 0},         {"square relief", &square, 0, true, slot}, {"round relief", &round, 0, true, roundSlot},
    {"maximum", &maximum, 1, false, 0},        {"linear", &linear, 0.5, false, 0},        {"curved", &curved, 0.5, false, 0},
  };
  for (const auto& test : cases) {
    // The wall from 10 to 45 has base beside it at both ends. The one from 0 to 30 starts flush
    // with the base, so only its other end gets a relief.
    for (const auto& [start, end, freeEnds] : {std::tuple(10., 45., 2), {0., 30., 1}}) {
      SCOPED_TRACE(testing::Message() << test.name << ", wall from " << start << " to " << end);
      Corner part(90, start, end);
      ASSERT_EQ(part.Join(0, 1, {.end = test.end}), "");
      // The linear and the curved end widen from the wall to the base and cover half the
      // difference on average: for a wall of 35 this is 47.5.
      const double wall = end - start, bend = std::lerp(wall, 60, test.width);
      // With the minimum and the wall from 10 to 45 this is 2 * (5700 + 1225 + 25 * 5) = 14100.
      // The third term is the 5 mm strip of the base beside the bend, which wider bends take away.
      const double walls = t * (95 * 60 + 35 * wall + (test.hasCorners ? (60 - wall) * 5 : 0) - freeEnds * test.slot);
      ExpectVolume(part.Folded(), walls + bend * ZELPI / 4 * (25 - 9), 2e-3);
      ExpectVolume(part.Flat(), walls + bend * t * (3 + kNeutral) * ZELPI / 2, 2e-3);
    }
  }
}

TEST(Bend, IsConicalBetweenDifferentRadii)
{
  Corner part;
  ASSERT_EQ(part.Join(0, 1, {.radius = 3, .otherRadius = 6}), "");

  // The balls at the ends touch both walls 5 and 8 mm from the corner. All lengths on the cone grow with them.
  const double axis = std::hypot(60, 3, 3), sine = 3 / axis, tangent = std::tan(std::asin(sine));
  // The first factor is the turn about the axis, slightly more than 90 degrees; times the sine it
  // is the angle of the unrolled cone. The walls lose a strip that widens from 5 to 8 mm, 6.5 on
  // average.
  const double angle = std::acos(-tangent * tangent) * sine, walls = t * (140 * 60 - 2 * 60 * (5 + 8) / 2);
  const auto bendArea = [&](double depth) {                // of the layer at this depth below the inner skin
    // A sector between two circles around the apex. A radius r on the cone touches the wall r /
    // tangent away from the apex, hence the division by the square.
    return angle / 2 * (std::pow(6 + depth, 2) - std::pow(3 + depth, 2)) / (tangent * tangent);
  };
  // The area grows linearly with the depth, so the middle layer times the thickness is the exact
  // volume. The flat bend takes its area from the neutral layer instead.
  ExpectVolume(part.Folded(), walls + t * bendArea(t / 2), 2e-3);
  ExpectVolume(part.Flat(), walls + t * bendArea(kNeutral), 2e-3);
}

// The base has a notch of 20 x 10 mm at the corner, the wall has one too or closes it.
TEST(Bend, LeavesHolesOpenThatLieAcrossIt)
{
  for (const bool isAcross : {true, false}) {
    BentWalls part;
    part.AddWall({{0, 0, 0}, {100, 0, 0}, {100, 20, 0}, {90, 20, 0}, {90, 40, 0}, {100, 40, 0}, {100, 60, 0}, {0, 60, 0}});
    if (isAcross)
      part.AddWall({{100, 0, 0}, {100, 0, 40}, {100, 60, 40}, {100, 60, 0}, {100, 40, 0}, {100, 40, 10}, {100, 20, 10}, {100, 20, 0}});
    else part.AddWall({{100, 0, 0}, {100, 0, 40}, {100, 60, 40}, {100, 60, 0}});
    ASSERT_EQ(part.Join(0, 1), "");
    // If both walls are notched, the bend is interrupted over the 20 mm. If only the base is, the
    // bend runs through in full width.
    const double width = isAcross ? 40 : 60;
    // The notch is 10 deep and the bend takes the outer 5 of it, so only 20 x 5 is missing from
    // the flat part of each notched wall.
    const double walls = t * (95 * 60 - 20 * 5 + 35 * 60 - (isAcross ? 20 * 5 : 0));
    ExpectVolume(part.Folded(), walls + width * ZELPI / 4 * (25 - 9));
    ExpectVolume(part.Flat(), walls + width * t * (3 + kNeutral) * ZELPI / 2);
  }
}

// The usual corner of a box: notched exactly up to the line where the bend begins.
TEST(Bend, BeginsAtTheBottomOfANotch)
{
  BentWalls part;
  // The notch ends at x = 95, exactly the 100 of the corner less the outer radius of 5. Nothing of
  // the base is left beside the bend, and nothing has to be cut off there.
  part.AddWall({{0, 0, 0}, {95, 0, 0}, {95, 10, 0}, {100, 10, 0}, {100, 60, 0}, {0, 60, 0}});
  part.AddWall({{100, 10, 0}, {100, 10, 40}, {100, 60, 40}, {100, 60, 0}});
  ASSERT_EQ(part.Join(0, 1), "");
  ExpectVolume(part.Folded(), t * (95 * 60 + 35 * 50) + 50 * ZELPI / 4 * (25 - 9));
  ExpectVolume(part.Flat(), t * (95 * 60 + 35 * 50) + 50 * t * (3 + kNeutral) * ZELPI / 2);
}

// Three walls of 60 mm width, with 20, 30 and 15 mm between the bends: the last one turned back over the first, or away from it.
TEST(Bend, ChainsUnfoldFromEveryWall)
{
  // The pairs differ in the sequence of the joins and in which wall is named first. Neither may
  // change the result.
  const std::vector<std::pair<int, int>> orders[] = {
    {{0, 1}, {1, 2}}, {{1, 0}, {1, 2}}, {{2, 1}, {1, 0}}, {{1, 2}, {0, 1}}, {{2, 1}, {0, 1}}};
  for (const bool isTurnedBack : {true, false}) {
    for (const auto& order : orders) {
      SCOPED_TRACE(testing::Message() << (isTurnedBack ? "turned back, " : "turned away, ") << testing::PrintToString(order));
      BentWalls part;
      part.AddWall({{0, 0, 0}, {25, 0, 0}, {25, 60, 0}, {0, 60, 0}});
      part.AddWall({{25, 0, 0}, {25, 0, 40}, {25, 60, 40}, {25, 60, 0}});
      // Turned the other way, the outer side of the second bend is on the other face of the middle
      // wall. The last wall is therefore drawn one thickness, 2 mm, further back and lower, and
      // the straight lengths remain 20, 30 and 15.
      if (isTurnedBack) part.AddWall({{25, 0, 40}, {5, 0, 40}, {5, 60, 40}, {25, 60, 40}});
      else part.AddWall({{23, 0, 38}, {43, 0, 38}, {43, 60, 38}, {23, 60, 38}});
      for (const auto& [first, second] : order) ASSERT_EQ(part.Join(first, second), "");
      const double bends = 2 * (3 + kNeutral) * ZELPI / 2;
      ExpectVolume(part.Folded(), 60 * (65 * t + 2 * ZELPI / 4 * (25 - 9)));
      ExpectVolume(part.Flat(), 60 * t * (65 + bends));
    }
  }
}

TEST(Bend, SaysWhyItCannotBeMade)
{
  Corner part(90, 10, 45);
  ZELSmSquareReliefExtremity deep(120, 2, t);
  // An outer radius of 45 + 2 does not fit on a wall of 40 mm.
  EXPECT_NE(part.Join(0, 1, {.radius = 45}).find("outer radius of 47 mm"), std::string::npos);
  // The relief would have to be cut into the base, of which the bend leaves 100 - 5 = 95 mm.
  EXPECT_NE(part.Join(0, 1, {.end = &deep}).find("120 mm deep, and the wall beside it only 95 mm"), std::string::npos);
  part.AddWall({{0, 0, 20}, {100, 0, 20}, {100, 60, 20}, {0, 60, 20}});
  EXPECT_NE(part.Join(0, 2).find("parallel"), std::string::npos);
  EXPECT_EQ(part.Join(0, 1), "");                          // the walls are still as they were
}

// A box whose walls were drawn over each other in the corners. It has no sensible flat pattern, but remains one solid.
TEST(Bend, ToleratesWallsThatOverlapBesideIt)
{
  BentWalls part;
  part.AddWall({{0, 0, 0}, {100, 0, 0}, {100, 60, 0}, {0, 60, 0}});
  part.AddWall({{100, 0, 0}, {100, 0, 40}, {100, 60, 40}, {100, 60, 0}});
  part.AddWall({{0, 0, 0}, {0, 0, 40}, {100, 0, 40}, {100, 0, 0}});
  // Both walls are joined to the base only, not to each other, although they share the corner at x
  // = 100.
  for (const int wall : {1, 2}) ASSERT_EQ(part.Join(0, wall), "");
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
    EXPECT_EQ(body->GetNumberOfDomains(), 1);
    EXPECT_TRUE(IsValid(body->GetShape()));
  }
}

// The walls are only skins yet: they become one with those of the bends, and all are thickened together.
struct NewWalls : BentWalls
{
  // Keeps only the first skin of the base. New walls are made by the factory of the folded body,
  // so that they can be joined to it.
  NewWalls()
  {
    AddWall({{0, 0, 0}, {100, 0, 0}, {100, 60, 0}, {0, 60, 0}});
    factory = Folded()->GetFactory();
    base = factory->CreateBody();
    base->AddDomain(SheetSkins::GetSkin(Folded()->GetDomain(1), ZELSmFirstSkin));
  }

  // The outline runs counterclockwise as seen from outside the tray.
  void AddBend(const std::vector<gp_Pnt>& outline, const ZELListPtrZELSmExtremity& ends, const BendSurroundings& surroundings = {})
  {
    // Takes exactly four points and closes the outline.
    BRepBuilderAPI_MakePolygon wire(outline[0], outline[1], outline[2], outline[3], true);
    // The order of the product turns the normal into the tray: for the wall at x = 100 that runs
    // up y and then up z it points to -x.
    const gp_Dir inwards(gp_Vec(outline[1], outline[2]) ^ gp_Vec(outline[0], outline[1]));
    const ZELBody_var wall = factory->CreateBody(BRepBuilderAPI_MakeFace(gp_Pln(outline[0], inwards), wire.Wire()));
    ZELHVTJournalList journal;
    // The radius is 5 and not 3 because these skins are the outer ones: thickened by 2 mm they
    // leave the inner radius of 3.
    ZELSmCylindricalFilletOperator fillet(factory, {nullptr, journal}, wall, base, ZELDynCutsSupport, ZELDynKeepsSupport, 5);
    // Without ends the operator keeps its own, as in the tray, where crossings are given instead.
    if (ends.Size()) {
      ASSERT_EQ(fillet.SetExtremities(ends), S_OK);
    }
    // The ends and surroundings have to be set before the operator runs.
    fillet.SetSurroundings(surroundings);
    ASSERT_TRUE(fillet.Run());
    ExpectReported(journal, {wall.Get(), base.Get()}, fillet.GetFilletBody());
    fillet.GetSplittingElements(edges, sides);
    // Starts from the shape of the earlier calls, so each bend adds its fillet body to the same
    // shape.
    ZELSHMBaseBody all(shape);
    all.Append(fillet.GetFilletBody());
    shape = all.GetBody();
  }

  ZELBody_var Trim() const
  {
    const std::unique_ptr<ZELSmTrimByThick> trim(ZELSmCreateTrimByThick(Folded(), {}, shape, 1, base, {}, {}, t, 0));
    // Edges and sides belong together by position and count from 1. The trim has to know the side
    // for each edge before it runs.
    for (int position = 1; position <= edges.Size(); ++position)
      trim->SetSideForSplittingEdge(ZELCell_var(edges[position]), nullptr, static_cast<short>(sides[position]));
    EXPECT_TRUE(trim->Run());
    return trim->GetResult();
  }

  ZELGeoFactory_var factory;
  ZELBody_var base, shape;
  ZELListPtrZELGeometry edges;
  ZELRawCollint sides;
};

TEST(Bend, BringsANewWallToTheEdgeOfASheet)
{
  ZELSmRoundReliefExtremity relief(4, 2.5, t);
  NewWalls part;
  part.AddBend({{100, 10, 0}, {100, 45, 0}, {100, 45, 40}, {100, 10, 40}}, {&relief, &relief});
  // Both ends of the wall lie within the edge of the base, so there are two round slots of the
  // same size as in the test of the extremities.
  const double slots = 2 * (2.5 * 9 - 2.5 * 1.25 + ZELPI / 2 * 1.25 * 1.25);
  // The base up to the bend, the 25 mm of its edge that stay beside the wall, and the wall of 35 x
  // 35, less the slots.
  ExpectVolume(part.Trim(), t * (95 * 60 + 25 * 5 + 35 * 35 - slots) + 35 * ZELPI / 4 * (25 - 9));
}

// All bends of a tray end where they cross. The corners of the base go, and so do the feet of the walls beside the bends.
TEST(Bend, MeetsOthersAtTheCornersOfATray)
{
  // The points where neighbouring bends begin, 5 mm from both sides of the base.
  const BendCrossing first{{5, 5, 0}}, second{{95, 5, 0}}, third{{95, 55, 0}}, fourth{{5, 55, 0}};
  NewWalls part;
  // The crossing near the second point of the outline comes first, then the one near its first
  // point. The other three walls keep to this order.
  part.AddBend({{3, 0, 0}, {97, 0, 0}, {97, 0, 30}, {3, 0, 30}}, {}, {.crossings = {second, first}});
  part.AddBend({{100, 3, 0}, {100, 57, 0}, {100, 57, 30}, {100, 3, 30}}, {}, {.crossings = {third, second}});
  part.AddBend({{97, 60, 0}, {3, 60, 0}, {3, 60, 30}, {97, 60, 30}}, {}, {.crossings = {fourth, third}});
  part.AddBend({{0, 57, 0}, {0, 3, 0}, {0, 3, 30}, {0, 57, 30}}, {}, {.crossings = {first, fourth}});
  // The base keeps 90 x 50. The walls stay 94 and 54 wide above the bends and are 25 high, while
  // the bends themselves end at the crossings and are only 90 and 50 long.
  ExpectVolume(part.Trim(), t * (90 * 50 + 2 * 25 * (94 + 54)) + 2 * (90 + 50) * ZELPI / 4 * (25 - 9));
}

// On its inner side a sharp bend has no face.
TEST(Bend, LeavesWallsTheirOppositeFacesWhenItIsSharp)
{
  Corner part;
  ASSERT_EQ(part.Join(0, 1, {.radius = 0}), "");
  const ZELListPtrZELCell faces = CellsOf(part.Folded(), 2);
  int linked = 0;
  for (ZELCell* const face : faces) {
    ZELFace_var opposite;
    linked += SUCCEEDED(ZELSmExtractTools::GetLinkedFace(ZELFace_var(face), opposite));
  }
  // Two faces on each of the two walls. The outer face of the bend finds no partner and is not
  // counted, nor are the side faces.
  EXPECT_EQ(linked, 4);
}

TEST(Bend, KeepsBothSkinsAndTheirMaps)
{
  ZELSmRoundReliefExtremity relief(4, 2.5, t);
  Corner part(90, 10, 45);
  ASSERT_EQ(part.Join(0, 1, {.end = &relief}), "");
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
    const ZELListPtrZELCell faces = CellsOf(body, 2);
    // Counts the faces by their kind, which serves as the index.
    int skins[3] = {};
    for (ZELCell* const face : faces) {
      ++skins[SheetSkins::GetKind(face)];
      // A side face is neither of the two skins, so it has no face opposite and no map to check.
      if (SheetSkins::GetKind(face) == ZELSmSideFace) continue;
      ZELFace_var facing, back;
      ASSERT_EQ(ZELSmExtractTools::GetLinkedFace(ZELFace_var(face), facing), S_OK);
      ASSERT_EQ(ZELSmExtractTools::GetLinkedFace(facing, back), S_OK);
      // The link has to lead back: the opposite face of the opposite face is the face itself.
      EXPECT_EQ(back.Get(), face);
      ZELListValZELIMapTransformation_var maps;
      ZELMapContainer().GetMapObjects(face, maps);
      // The maps belong to the flat body, one for each face of a skin. The folded body carries
      // none.
      EXPECT_EQ(maps.Size(), body == part.Flat() ? 1 : 0);
    }
    EXPECT_EQ(skins[ZELSmFirstSkin], 3);                   // base, bend and wall
    EXPECT_EQ(skins[ZELSmSecondSkin], 3);
  }
}

TEST(Bend, IsSavedWithItsMaps)
{
  for (const double otherRadius : {0., 6.}) {
    Corner part;
    ASSERT_EQ(part.Join(0, 1, {.radius = 3, .otherRadius = otherRadius}), "");
    std::stringstream file;
    part.Flat()->GetFactory()->Save(file);
    const ZELGeoFactory_var loaded = ZELGeoFactory::Load(file);
    for (ZELCell* const face : CellsOf(part.Flat(), 2)) {
      ZELListValZELIMapTransformation_var maps, loadedMaps;
      ZELMapContainer().GetMapObjects(face, maps);
      // Loading creates new objects, so the same face is found by its persistent tag.
      ZELMapContainer().GetMapObjects(ZELCell_var(loaded->GetObjectFromTag(face->GetPersistentTag())), loadedMaps);
      ASSERT_EQ(loadedMaps.Size(), maps.Size());
      // Side faces have no maps, and maps[1] would not exist for them.
      if (maps.Size() == 0) continue;
      ZELMathTransformation exit, loadedExit;
      ZELIMapAnalytic_var(maps[1])->GetTransformation(exit);
      ZELIMapAnalytic_var(loadedMaps[1])->GetTransformation(loadedExit);
      const ZELMathPoint place(100, 20, 30);
      // Compares what the transformations do to a point away from the origin, so that a difference
      // in rotation shows as well as one in translation.
      EXPECT_LT((loadedExit * place).DistanceTo(exit * place), 1e-9);
    }
  }
}

TEST(Bend, KnowsTheCornerOfItsWalls)
{
  ZELGeoFactory factory;
  const auto makeWall = [&](const gp_Pnt& corner, const gp_Pnt& second, const gp_Pnt& third, const gp_Pnt& last) {
    return factory.CreateBody(BRepBuilderAPI_MakeFace(BRepBuilderAPI_MakePolygon(corner, second, third, last, true)));
  };
  const ZELBody_var base = makeWall({0, 0, 0}, {100, 0, 0}, {100, 60, 0}, {0, 60, 0});
  // The wall begins 1 mm above the base and does not touch it. The operator has to extend it to
  // find the corner.
  const ZELBody_var wall = makeWall({100, 10, 1}, {100, 10, 40}, {100, 45, 40}, {100, 45, 1});
  const ZELSmCylindricalFilletOperator fillet(&factory, {}, base, wall, 5);
  ZELMathPoint start, end;
  // Asked without running the operator: the corner depends on the two walls alone.
  ASSERT_EQ(fillet.GetMinSupportIntersection(start, end), S_OK);
  // It is left open which end comes first, so the smaller y is compared.
  EXPECT_NEAR(std::min(start.y, end.y), 10, 1e-6);
  // The corner lies in the plane of the base, at z = 0, and not at the lower edge of the wall.
  EXPECT_LT(start.DistanceTo({100, start.y, 0}), 1e-6);
  EXPECT_NEAR(start.DistanceTo(end), 35, 1e-6);
}
