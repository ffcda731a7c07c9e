/*
 * Checks that a wall feature with several edges can be split into single features without changing
 * the part, folded or flat. A typical test makes walls with Add, stores a Look or measures, calls
 * Explode, which also deletes the old feature and updates the part, and compares; RemoveAll then
 * clears the plate for the next case. Other tests go on to change the thickness, the radius or the
 * plate, and compare with a formula or with what the unsplit walls gave after the same change. The
 * rest covers warnings, features that stand on the walls, and refusals that must leave the part
 * alone.
 */
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/Sheets.h"
#include <BRepGProp.hxx>
#include <GProp_GProps.hxx>
#include <gtest/gtest.h>

namespace {

// What both states of a part look like.
class Look
{
public:
  // Measures at once, so it has to be made before the change that it judges. Place 0 is the folded
  // state and place 1 the flat one, in both arrays and in ExpectIn.
  explicit Look(const SheetPart& part) : measures{ZELMeasure(part.Folded()), ZELMeasure(part.Flat())}, centres{CentreOf(part.Folded()), CentreOf(part.Flat())} {}

  void ExpectIn(const SheetPart& part) const
  {
    const ZELBody_var bodies[] = {part.Folded(), part.Flat()};
    for (const int state : {0, 1}) {
      const ZELMeasure& before = measures[state];
      ExpectSolid(bodies[state], {.volume = before.volume, .size = {before.size.x, before.size.y, before.size.z}});
      // Volume and size would not notice a part that is mirrored or has moved. Its centre of mass
      // does.
      EXPECT_LT(CentreOf(bodies[state]).Distance(centres[state]), 1e-4);
    }
  }

private:
  static gp_Pnt CentreOf(const ZELBody_var& body)
  {
    GProp_GProps properties;
    BRepGProp::VolumeProperties(body->GetShape(), properties);
    return properties.CentreOfMass();
  }

  const ZELMeasure measures[2];
  const gp_Pnt centres[2];
};

class ExplodedWalls : public testing::Test
{
protected:
  ExplodedWalls() { EXPECT_EQ(part.Update(), 0); }

  // Makes one feature on the edges at these places, which must lie on the plate as it was last
  // built. Their order is the order of the edges in the feature.
  ZELISpecObject_var Add(const std::vector<ZELMathPoint>& places, const EdgeWalls& values)
  {
    ZELListValZELISpecObject_var edges;
    for (const ZELMathPoint& place : places) edges.Append(PickEdge(plate, place));
    const ZELISpecObject_var walls = AddEdgeWalls(part, edges, values);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls);
    return walls;
  }

  // Takes the place of the old feature.
  ZELListValZELISpecObject_var Explode(const ZELISpecObject_var& walls)
  {
    // The new features are made while the old one still stands, and they are fetched before it
    // goes. After that the part is updated, so that old and new walls are never built together
    // here.
    ZELJovNewWallOnEdgeExplode explode(walls);
    const HRESULT status = explode.Explode();
    // Without an error object there is no message to ask for, hence the check of the pointer.
    EXPECT_EQ(status, S_OK) << (ZELError::ZELGetLastError(status) ? ZELError::ZELGetLastError(status)->GetNLSMessage() : "");
    ZELListValZELISpecObject_var features;
    explode.GetExplodedFeatures(features);
    LifeCycleObject_var(walls)->remove(0);
    EXPECT_EQ(part.Update(), 0);
    return features;
  }

  // The part stays as it is.
  void ExpectRefused(const ZELISpecObject_var& walls, const char* reason)
  {
    // The same number of objects before and after shows that a refusal leaves no half-made
    // sketches or features behind.
    const int objects = CountObjects();
    const HRESULT status = ZELJovNewWallOnEdgeExplode(walls).Explode();
    ASSERT_TRUE(FAILED(status));
    EXPECT_NE(ZELError::ZELGetLastError(status)->GetNLSDiagnostic().find(reason), ZELUnicodeString::npos);
    EXPECT_EQ(CountObjects(), objects);
    EXPECT_EQ(part.Update(), 0);
  }

  // Updates first, because a change made just before the call takes effect in the build. A feature
  // with two warnings counts twice.
  int CountWarnings(const ZELListValZELISpecObject_var& features)
  {
    EXPECT_EQ(part.Update(), 0);
    int count = 0;
    for (const ZELISpecObject_var& feature : features) count += WarningsOf(feature).Size();
    return count;
  }

  // Their upper ends are drawn 1 mm higher.
  void Redraw(const ZELListValZELISpecObject_var& features)
  {
    for (const ZELIJovNewWallOnEdge_var wall : features) {
      ZELISpecObject_var outline;
      // The list may also hold the strips that lengthen the plate, and walls without a drawn
      // outline. Neither has anything to redraw here.
      if (!wall || FAILED(wall->GetWallProfile(outline))) continue;
      const ZELListValZELISpecObject_var points = ZELISketch_var(outline)->GetComponents(ZELI2DPoint::ClassName());
      double origin[3], across[3], up[3];
      ZELISketch_var(outline)->GetAbsoluteAxis(origin, across, up);
      for (const ZELI2DPoint_var point : points) {
        double place[2];
        point->GetCoordinates(place);
        // The height of the point in space: that of the sketch's origin plus its two coordinates
        // along the axes. Points below 20 belong to the lower end and stay.
        if (origin[2] + place[0] * across[2] + place[1] * up[2] < 20) continue;
        // The z parts of both axes are the upward direction as seen in the sketch. In an upright
        // sketch this moves the point by exactly 1, whichever way its axes are turned: with across
        // = (0, 0, 1) the first coordinate grows, with up = (0, 0, 1) the second one.
        place[0] += across[2];
        place[1] += up[2];
        point->SetCoordinates(place);
      }
    }
  }

  void RemoveAll(const ZELListValZELISpecObject_var& features)
  {
    // From the last to the first, since later features can stand on earlier ones, as walls do on
    // the strips. The list counts from 1.
    for (int position = features.Size(); position > 0; --position) LifeCycleObject_var(features[position])->remove(0);
    EXPECT_EQ(part.Update(), 0);
  }

  int CountObjects()
  {
    ZELListValZELBaseUnknown_var objects;
    part.GetContainer()->ListMembers(ZELISpecObject::ClassName(), objects);
    return objects.Size();
  }

  SheetPart part;
  // Not const, because some tests put another sheet in its place.
  ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
};

}

TEST_F(ExplodedWalls, LookLikeBefore)
{
  // The first entry is the plain upright wall. The others lean it, move it or turn its material to
  // the other side, alone and together.
  for (const EdgeWalls& values : {EdgeWalls{}, {.angle = 120}, {.position = -1}, {.material = -1}, {.angle = 60, .position = -1, .material = -1}}) {
    SCOPED_TRACE(testing::Message() << "angle " << values.angle << ", position " << values.position << ", side " << values.material);
    const ZELISpecObject_var walls = Add({{100, 30, 2}, {0, 30, 2}}, values);
    const Look before(part);
    const ZELListValZELISpecObject_var features = Explode(walls);
    ASSERT_EQ(features.Size(), 2);
    before.ExpectIn(part);
    RemoveAll(features);
  }
}

// A lip, one on the lip, and another one. At the other wall another sheet touches the edge that was picked.
TEST_F(ExplodedWalls, CarryAllThatStandsOnThem)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {0, 30, 2}}, {});
  // This sheet reaches from x = -42 to -2 and from z = 28 to 30. It ends at the outer skin of the
  // left wall, flush with its top, so the edge picked next is touched by two features.
  part.AddWall(Rectangle(40, 60), {.origin = {-42, 0, 28}});
  const ZELISpecObject_var picked = PickEdge(walls, {-2, 30, 30});
  std::vector<ZELISpecObject_var> lips;
  for (const ZELMathPoint& place : {ZELMathPoint(102, 30, 30), {117, 30, 32}, {115, 30, 47}}) {
    // The first lip stands on the walls, each later one on the lip before it. If the first lost
    // its edge, the others would fall with it.
    lips.push_back(AddEdgeWalls(part, {PickEdge(lips.empty() ? walls : lips.back(), place)}, {.length = 15}));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(lips.back());
  }
  const double folded = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).volume;
  Explode(walls);
  for (const ZELISpecObject_var& lip : lips) EXPECT_EQ(ErrorOf(lip), "");
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, folded, 1e-3);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, flat, 1e-3);
  // The picked edge must still be found, although the feature it was picked from is gone.
  EXPECT_TRUE(ZELIMfBRep_var(picked)->IsSolvable());
}

TEST_F(ExplodedWalls, KeepTheirOwnValues)
{
  ZELIJovParameter_var(part.GetPart())->SetBendExtremityType(1);               // square reliefs everywhere
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}}, {.position = -1, .offsets = {-10, -15}});
  const ZELISmManageKFactor_var lengths = walls;
  // The K factor and its radius are typed at the feature. The table further down holds 0.25 for
  // radius 4, so the 0.3 read back from the new walls can only be the typed value.
  lengths->SetKFactor(0.3);
  lengths->SetKFactorRadius(4);
  ZELUnicodeString message;
  ZELISpecAttrKey_var bendTable;
  ASSERT_EQ(ZELISmManageDesignTable_var(walls)->GetBendTableKey(bendTable), S_OK);
  ZELISpecAttrAccess_var(walls)->SetSpecObject(bendTable, ZELIPwuRelationFactory_var(part.GetContainer())->CreateDesignTable(
    "Bends", "", LoadSheet("Radius;Thickness;OpenAngle;KFactor\n4;2;90;0.25\n", message)));
  // The two ends get different reliefs, and both differ from the part's standard. New walls that
  // took the standard, or mixed up the ends, would not look like before.
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(walls)->GetBendExtremities(ends);
  ZELISmBendExtremityManageParam_var(ends[1])->SetType(3);                     // at one end a round one
  ZELISmBendExtremityRelief2L_var(ends[1])->SetRadialLength(4);
  ZELISmBendExtremityRelief2L_var(ends[2])->SetAxialLength(5);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  const Look before(part);
  for (const ZELISmManageKFactor_var made : Explode(walls)) {
    double kFactor = 0, radius = 0;
    made->GetKFactor(kFactor);
    made->GetKFactorRadius(radius);
    EXPECT_EQ(std::pair(kFactor, radius), std::pair(0.3, 4.));
  }
  before.ExpectIn(part);
}

TEST_F(ExplodedWalls, KeepARadiusThatDoesNotFillTheClearance)
{
  // The clearance of 3 equals the standard radius, while the K factor counts with 5. The two must
  // not be taken for one another, which would show in the flat part.
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {0, 30, 2}}, {.clearanceType = ZELIJovNewWallOnEdge::BiDir, .clearance = 3});
  ZELISmManageKFactor_var(walls)->SetKFactorRadius(5);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  const Look before(part);
  Explode(walls);
  before.ExpectIn(part);
}

TEST_F(ExplodedWalls, HaveOnlyTheLengthsThatWereTyped)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {0, 30, 2}}, {});
  // By deduction the flat length depends on the sheet. Its value for thickness 2 must not be
  // frozen in the new walls, since nobody typed it.
  ZELISmManageKFactor_var(walls)->SetDevelopType(ZELISmManageKFactor::ByDeduction);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  Explode(walls);
  part.SetThickness(3);
  EXPECT_EQ(part.Update(), 0);
  // The outer sizes are 100 + 2 * 3 = 106 and twice 30. Each bend takes away two legs of 3 + 3 = 6
  // and adds its neutral line of radius 3 + 0.4 * 3 = 4.2, so about 6.6 - 12 = -5.4. For thickness
  // 2 it would be 5.97 - 10 = -4.03.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 106 + 2 * 30 + 2 * (4.2 * ZELPI / 2 - 2 * 6), 1e-6);
}

// A strip goes as far as the bend, also beside a narrower wall. Where walls meet in a corner, theirs are one.
TEST_F(ExplodedWalls, StandOnTheLengthenedPart)
{
  const std::vector<ZELMathPoint> opposite{{100, 30, 2}, {0, 30, 2}}, corner{{100, 30, 2}, {50, 60, 2}};
  struct Case
  {
    std::vector<ZELMathPoint> edges;
    std::array<double, 2> offsets;
    int features;
  };
  // A clearance of 13 is more than the bend fills, so the plate needs strips. Two walls with a
  // strip each make 4 features. In a corner without offsets one strip serves both walls, which
  // makes 3; offsets keep the walls apart, and there are 4 again.
  for (const auto& [edges, offsets, count] : {Case{opposite, {0, 0}, 4}, {opposite, {-10, -15}, 4}, {corner, {0, 0}, 3}, {corner, {-10, -15}, 4}})
    for (const double angle : {90., 120.})
      for (const ZELSmBendEnd::Type relief : {ZELSmBendEnd::Minimum, ZELSmBendEnd::SquareRelief}) {
        SCOPED_TRACE(testing::Message() << count << " features, offset " << offsets[0] << ", angle " << angle << ", relief " << relief);
        const ZELISpecObject_var walls = Add(edges, {.angle = angle, .clearanceType = 1, .clearance = 13, .offsets = offsets});
        ZELListValZELISpecObject_var ends;
        ZELIJovNewWallOnEdge_var(walls)->GetBendExtremities(ends);
        SetReliefs(ends, relief);
        ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
        const Look before(part);
        const ZELListValZELISpecObject_var features = Explode(walls);
        EXPECT_EQ(features.Size(), count);
        before.ExpectIn(part);
        RemoveAll(features);
      }
}

// Only the shorter side of the part is lengthened as far as the plane.
TEST_F(ExplodedWalls, StayOnTheirPlane)
{
  // The new plate has a step: its right side lies at x = 100 up to y = 30 and at 90 beyond. The
  // plane meets the lower skin at x = 100, so the second edge is 10 short of it.
  LifeCycleObject_var(plate)->remove(0);
  plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 30}, {90, 30}, {90, 60}, {0, 60}}));
  ASSERT_EQ(part.Update(), 0);
  const double origin[] = {100, 0, 0}, along[] = {0, 1, 0}, up[] = {0.5, 0, -std::sqrt(0.75)};
  const auto makeThick = [&](double thickness) {
    ZELISmParameter_var(part.GetPart())->SetThickness(thickness);
    EXPECT_EQ(part.Update(), 0);
  };
  for (const int material : {1, -1})
    for (const double angle : {0., -30., -50.}) {
      SCOPED_TRACE(testing::Message() << "side " << material << ", " << angle << " from the plane");
      const ZELISpecObject_var walls = Add({{100, 15, 0}, {90, 45, 0}}, {.material = material});
      ASSERT_EQ(ZELIJovNewWallOnEdge_var(walls)->SetPlaneSupport(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up)), S_OK);
      ASSERT_EQ(ZELIJovNewWallOnEdge_var(walls)->SetAngle(angle), S_OK);
      // Both looks are taken from the unsplit walls. The split is made at thickness 2 and must
      // then give the right shape at 1.5 as well, where the leaning walls meet the plate
      // elsewhere.
      makeThick(1.5);
      const Look thin(part);
      makeThick(2);
      const Look before(part);
      const ZELListValZELISpecObject_var features = Explode(walls);
      before.ExpectIn(part);
      makeThick(1.5);
      thin.ExpectIn(part);
      makeThick(2);
      RemoveAll(features);
    }
}

// The bends of neighbours shorten their edges.
TEST_F(ExplodedWalls, StayInPlaceWhenTheOneBesideThemChanges)
{
  const ZELListValZELISpecObject_var features = Explode(Add({{100, 30, 2}, {50, 60, 2}}, {}));
  // The wall's height and thickness, 30 + 2, less two legs of the bend with radius 4, plus its
  // neutral line: 32 - 12 + 7.54 = 27.54.
  const double length = 30 + 2 - 2 * (4 + 2) + (4 + 0.4 * 2) * ZELPI / 2;      // in the blank, beyond the plate
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 100 + length, 1e-4);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.y, 60 + length, 1e-4);
  // Without the wall at the right the length in x falls back to that of the plate. The one at the
  // back must not grow or move when its neighbour is gone.
  LifeCycleObject_var(features[1])->remove(0);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 100, 1e-4);
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.y, 60 + length, 1e-4);
}

// As wide as the room between the bends of their sheet, also when these get another radius.
TEST_F(ExplodedWalls, FillTheirEdge)
{
  for (const bool hasSecondBend : {false, true}) {
    LifeCycleObject_var(plate)->remove(0);
    plate = AddExtrusion(part, hasSecondBend ? Polyline({{0, 30}, {0, 0}, {80, 0}, {80, 30}}) : Polyline({{0, 30}, {0, 0}, {80, 0}}),
                         {.vertical = {0, 0, 1}});
    ASSERT_EQ(part.Update(), 0);
    const ZELListValZELISpecObject_var features = Explode(Add({{40, 0, 0}, {40, -60, 0}}, {.length = 20}));
    // Picked once, before the radius changes. The same face has to be found again after every
    // update below.
    const ZELIMfBRep_var skin = PickFace(features[1], {40, 2, 10});
    // With radius 4 the wall spans from 4 to 76 between two bends, with radius 1 from 1 to 79, so
    // it must widen as well as shrink. The last value is the standard, with which the next sheet
    // begins.
    for (const double radius : {3., 4., 1., 3.}) {
      ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(radius);
      EXPECT_EQ(part.Update(), 0);
      ZELMathBox box;
      ZELMathPoint low, high;
      skin->GetBody()->GetBoundingBox(box);
      box.GetLowHigh(low, high);
      EXPECT_NEAR(low.x, radius, 1e-4);
      EXPECT_NEAR(high.x, hasSecondBend ? 80 - radius : 80, 1e-4);
    }
    RemoveAll(features);
  }
}

// Also the strips by which the plate is longer, with the walls that stand on them.
TEST_F(ExplodedWalls, FollowTheSizeOfThePlate)
{
  const std::vector<ZELMathPoint> corner{{100, 30, 2}, {50, 60, 2}}, around{{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}};
  ZELISpecObject_var outline;
  ZELIJov_Wall_var(plate)->GetProfile(outline);
  const auto update = [&](double width, double height) {
    Rectangle(width, height).Redraw(outline);
    return part.Update();
  };
  for (const std::vector<ZELMathPoint>& edges : {corner, around})
    for (const EdgeWalls& values : {EdgeWalls{}, {.angle = 120, .position = -1}, {.clearanceType = 1, .clearance = 13}}) {
      SCOPED_TRACE(testing::Message() << edges.size() << " walls, angle " << values.angle << ", clearance " << values.clearance);
      const ZELISpecObject_var walls = Add(edges, values);
      // The unsplit walls on a plate of 130 by 45 give the measures to expect. The plate then goes
      // back to 100 by 60, so that the split happens there and the new features have to follow the
      // change by themselves.
      EXPECT_EQ(update(130, 45), 0);
      const ZELMeasure folded(part.Folded()), flat(part.Flat());
      EXPECT_EQ(update(100, 60), 0);
      const ZELListValZELISpecObject_var features = Explode(walls);
      EXPECT_EQ(update(130, 45), 0);
      for (const auto& [body, expected] : {std::pair(part.Folded(), folded), std::pair(part.Flat(), flat)}) {
        const ZELMeasure now(body);
        EXPECT_NEAR(now.volume, expected.volume, 1);
        EXPECT_NEAR(now.size.x, expected.size.x, 1e-4);
        EXPECT_NEAR(now.size.y, expected.size.y, 1e-4);
      }
      EXPECT_EQ(update(100, 60), 0);
      RemoveAll(features);
    }

  // Offsets of 20 at both ends leave 60 - 40 = 20 of the right edge. On a plate 30 deep nothing is
  // left, and that wall must say so. With the old size it must come back unchanged.
  const ZELListValZELISpecObject_var features = Explode(Add(corner, {.offsets = {-20, -20}}));
  const Look before(part);
  EXPECT_EQ(update(100, 30), 1);
  EXPECT_NE(ErrorOf(features[1]).find("The edge beside it has become too short"), ZELUnicodeString::npos) << ErrorOf(features[1]);
  EXPECT_EQ(update(100, 60), 0);
  before.ExpectIn(part);
}

TEST_F(ExplodedWalls, TurnWithThePlate)
{
  Explode(Add({{100, 30, 2}, {50, 60, 2}}, {.clearanceType = 1, .clearance = 13}));
  const ZELMeasure before(part.Folded());
  ZELISpecObject_var outline;
  ZELIJov_Wall_var(plate)->GetProfile(outline);
  const double origin[] = {0, 0, 0}, right[] = {0, 1, 0}, up[] = {-1, 0, 0};
  // A quarter turn of the outline about z, so the sizes in x and y change places. Walls that were
  // fixed in space instead of at the plate would be left behind.
  ZELISketch_var(outline)->SetAbsoluteAxis(origin, right, up);
  EXPECT_EQ(part.Update(), 0);
  ExpectSolid(part.Folded(), {.volume = before.volume, .size = {before.size.y, before.size.x, before.size.z}});
}

TEST_F(ExplodedWalls, GrowToTheSameSideInAThickerSheet)
{
  struct Case
  {
    EdgeWalls values;
    double width, height;
  };
  using Wall = ZELIJovNewWallOnEdge;
  // Of walls that lean outwards by 30 degrees: their inner skin ends 1.5 higher than the outer one.
  const double slope = std::tan(ZELPI / 6), sheet = 3 * std::cos(ZELPI / 6), along = 30 * std::cos(ZELPI / 6);
  // Widths and heights at thickness 3, after a split at 2. Upright walls with the material outside
  // give 100 + 2 * 3, with the material inside they stay at 100, and a clearance of 13 gives 100 +
  // 2 * (13 + 3) = 132. At 120 degrees the inner skin rises 30 - 3 = 27 from the top of the plate
  // and leans out by 15.59; with the end of the wall that is 100 + 2 * 18.19 = 136.37.
  const Case cases[] = {{{}, 106, 30},
                        {{.position = -1}, 106, 30},
                        {{.material = -1}, 100, 30},
                        {{.position = -1, .material = -1}, 100, 30},
                        {{.cotation = Wall::IML}, 106, 33},
                        {{.clearanceType = Wall::MonoDir, .clearance = 13}, 132, 30},
                        {{.angle = 120}, 100 + 2 * (27 * slope + sheet), 30},
                        {{.angle = 120, .position = -1}, 100 + 2 * (30 * slope + sheet), 30},
                        {{.angle = 120, .material = -1}, 100 + 2 * (27 - 1.5) * slope, 30},
                        {{.angle = 120, .cotation = Wall::EML}, 100 + 2 * ((along + 1.5 - 3) * slope + sheet), along + 1.5},
                        {{.angle = 120, .cotation = Wall::NML, .position = -1, .material = -1}, 100 + 2 * (3 + along - 1.5) * slope, 3 + along}};
  for (const auto& [values, width, height] : cases) {
    SCOPED_TRACE(testing::Message() << width << " wide, " << height << " high, position " << values.position);
    const ZELListValZELISpecObject_var features = Explode(Add({{100, 30, 2}, {0, 30, 2}}, values));
    part.SetThickness(3);
    EXPECT_EQ(part.Update(), 0);
    const ZELMeasure folded(part.Folded());
    EXPECT_NEAR(folded.size.x, width, 1e-4);
    EXPECT_NEAR(folded.size.z, height, 1e-4);
    RemoveAll(features);
    // The next walls must again be split at thickness 2, or there would be no change to follow.
    part.SetThickness(2);
    EXPECT_EQ(part.Update(), 0);
  }
}

// The straight part of one wall keeps its length, the bend of the other one fills its clearance.
TEST_F(ExplodedWalls, MakeRoomForALargerRadius)
{
  using Wall = ZELIJovNewWallOnEdge;
  // With the straight part kept, the height grows to 2 + 5 + 30 = 37 and the width stays 104. With
  // the clearance filled by the bend, the walls move out to 100 + 2 * (5 + 2) = 114 and the height
  // stays 30.
  for (const auto& [values, width, height] : {std::tuple(EdgeWalls{.cotation = Wall::SML}, 100 + 2 * 2., 2 + 5 + 30.),
                                              {EdgeWalls{.clearanceType = Wall::BiDir, .clearance = 3}, 100 + 2 * (5 + 2.), 30.}}) {
    const ZELListValZELISpecObject_var features = Explode(Add({{100, 30, 2}, {0, 30, 2}}, values));
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(5);
    EXPECT_EQ(part.Update(), 0);
    const ZELMeasure folded(part.Folded());
    EXPECT_NEAR(folded.size.x, width, 1e-4);
    EXPECT_NEAR(folded.size.z, height, 1e-4);
    RemoveAll(features);
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(3);
  }
}

TEST_F(ExplodedWalls, WarnWhenTheyNoLongerFollowAnElement)
{
  const double origin[] = {0, 50, 25}, x[] = {1, 0, 0}, y[] = {0, 1, 0}, z[] = {0, 0, 1};
  const ZELIGSMFactory_var planes = part.GetContainer();
  // The first plane is level at a height of 25 and limits how high the walls go. The second one
  // stands upright at y = 50 and limits their width.
  const ZELISpecObject_var above = planes->CreatePlane(origin, x, y), across = planes->CreatePlane(origin, z, x);
  // The last number is that of the limits in use. Both new walls are drawn to fixed ends and must
  // name each plane that they no longer follow, so the part has 2 * count warnings.
  for (const auto& [height, width, count] : {std::tuple(ZELISpecObject_var(), ZELISpecObject_var(), 0), {above, {}, 1}, {above, across, 2}}) {
    const ZELIJovNewWallOnEdge_var walls = Add({{100, 30, 2}, {0, 30, 2}}, {});
    if (height) walls->SetHeightLimit(height);
    if (width) walls->SetWidthLimit(width, 2, 0);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    const ZELListValZELISpecObject_var features = Explode(walls);
    for (const ZELISpecObject_var& feature : features) {
      const ZELListValZELUnicodeString warnings = WarningsOf(feature);
      ASSERT_EQ(warnings.Size(), count);
      for (int number = 1; number <= count; ++number)
        EXPECT_NE(warnings[number].find("no longer follows Plane." + std::to_string(number)), ZELUnicodeString::npos) << warnings[number];
    }
    part.SetThickness(2.5);
    EXPECT_EQ(CountWarnings(features), 2 * count);
    // A changed thickness leaves the warnings in place. They end when the outlines are edited, as
    // the user has then taken over the shape.
    Redraw(features);
    EXPECT_EQ(CountWarnings(features), 0);
    RemoveAll(features);
    part.SetThickness(2);
  }
}

// Around a corner the strips that lengthen the plate keep theirs, and those of narrow walls with a gap are lost with a small radius.
TEST_F(ExplodedWalls, WarnWhileTheirOutlinesAreOfAnotherSheet)
{
  const auto setRadius = [&](double radius) { ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(radius); };
  const std::vector<ZELMathPoint> corner{{50, 0, 2}, {100, 30, 2}}, opposite{{0, 30, 2}, {100, 30, 2}};
  const EdgeWalls apart{.clearanceType = ZELIJovNewWallOnEdge::MonoDir, .clearance = 6}, narrow{.length = 27, .offsets = {-2, -2}};
  const EdgeWalls near{.clearanceType = ZELIJovNewWallOnEdge::MonoDir, .clearance = 4};
  const EdgeWalls inside{.material = -1, .clearanceType = ZELIJovNewWallOnEdge::MonoDir, .clearance = 4};          // thicker ones collide, too
  // The two numbers are the warnings to expect with radius 1.5 and with thickness 5. At opposite
  // edges both are 0, because no outline there depends on a neighbour.
  for (const auto& [edges, values, count, inThickSheet] :
       {std::tuple(corner, apart, 2, 2), {corner, narrow, 2, 0}, {corner, near, 2, 0}, {corner, inside, 2, 3}, {opposite, apart, 0, 0},
        {opposite, near, 0, 0}}) {
    SCOPED_TRACE(testing::Message() << edges[0].x << ", clearance " << values.clearance << ", side " << values.material);
    // The outlines are made for this radius. A clearance of 6 then leaves a strip of 6 - 4 = 2
    // beside the plate, while radius 1.5 would ask for 4.5.
    setRadius(4);
    const ZELISpecObject_var walls = Add(edges, values);
    SetGap(walls, 0.2);
    const ZELListValZELISpecObject_var features = Explode(walls);
    // CountWarnings updates the part, so the setters in this loop need no update of their own.
    EXPECT_EQ(CountWarnings(features), 0);
    part.SetThickness(5);
    EXPECT_EQ(CountWarnings(features), inThickSheet);
    part.SetThickness(2);
    setRadius(1.5);
    EXPECT_EQ(CountWarnings(features), count);
    // The K factor alters the blank but not the outlines, so the number of warnings stays.
    ZELISmParameter_var(part.GetPart())->SetKFactor(0.3);
    EXPECT_EQ(CountWarnings(features), count);
    // A warning depends on the present sheet and not on what happened before: it goes with the old
    // radius and returns with the small one. After the redrawing it stays away even with radius
    // 1.5.
    setRadius(4);
    EXPECT_EQ(CountWarnings(features), 0);
    setRadius(1.5);
    EXPECT_EQ(CountWarnings(features), count);
    Redraw(features);
    EXPECT_EQ(CountWarnings(features), 0);
    RemoveAll(features);
  }
}

TEST_F(ExplodedWalls, KeepTheirCornersInAnotherSheet)
{
  const std::vector<ZELMathPoint> around{{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}};
  const auto update = [&](double thickness, double radius) {
    part.SetThickness(thickness);
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(radius);
    EXPECT_EQ(part.Update(), 0);
  };
  for (const EdgeWalls& values : {EdgeWalls{}, {.angle = 105}, {.angle = 60, .position = -1}, {.material = -1}})
    for (const auto& [thickness, radius] : {std::pair(3., 1.), {1., 5.}}) {
      SCOPED_TRACE(testing::Message() << "angle " << values.angle << ", side " << values.material << ", sheet " << thickness << ", radius " << radius);
      const ZELISpecObject_var walls = Add(around, values);
      SetGap(walls, 0.5);
      update(thickness, radius);
      const ZELMeasure folded(part.Folded()), flat(part.Flat());
      update(2, 3);
      // Back at the starting values. The measures above come from the unsplit walls in the changed
      // sheet, and the new features have to reach them after the same change.
      const ZELListValZELISpecObject_var features = Explode(walls);
      update(thickness, radius);
      for (const auto& [body, expected] : {std::pair(part.Folded(), folded), std::pair(part.Flat(), flat)}) {
        const ZELMeasure now(body);
        EXPECT_NEAR(now.volume, expected.volume, 1);
        EXPECT_NEAR(now.size.x, expected.size.x, 1e-4);
        EXPECT_NEAR(now.size.y, expected.size.y, 1e-4);
        EXPECT_NEAR(now.size.z, expected.size.z, 1e-4);
      }
      update(2, 3);
      RemoveAll(features);
    }
}

// The corners have lines that would not outlast the change.
TEST_F(ExplodedWalls, StillBeginAtTheOuterSkinOfAThinnerSheet)
{
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(1);
  Explode(Add({{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}}, {.angle = 135, .material = -1}));
  part.SetThickness(1);
  EXPECT_EQ(part.Update(), 0);
  const ZELMeasure folded(part.Folded());
  // At 135 degrees the wall leans out as far as it rises. Its outer skin starts on top of the
  // plate at 1 and ends sin(45) * 1 = 0.707 below the inner one at 30, so each side adds 30 - 1 -
  // 0.707 = 28.29.
  EXPECT_NEAR(folded.size.x, 100 + 2 * (30 - 1 - std::sqrt(0.5)), 1e-4);
  EXPECT_NEAR(folded.size.z, 30, 1e-4);
}

TEST_F(ExplodedWalls, MakeATray)
{
  for (const double angle : {60., 90., 120.})
    for (const int material : {1, -1}) {
      SCOPED_TRACE(testing::Message() << "angle " << angle << ", side " << material);
      const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}, {0, 30, 2}, {50, 0, 2}}, {.angle = angle, .material = material});
      const ZELMeasure before[] = {ZELMeasure(part.Folded()), ZELMeasure(part.Flat())};
      const ZELListValZELISpecObject_var features = Explode(walls);
      EXPECT_EQ(features.Size(), 4);
      const ZELBody_var bodies[] = {part.Folded(), part.Flat()};
      for (const int state : {0, 1}) {
        const ZELMeasure now(bodies[state]);
        // The four walls must be joined with the plate into one solid, in the flat state too.
        EXPECT_EQ(bodies[state]->GetNumberOfDomains(), 1);
        EXPECT_NEAR(now.volume, before[state].volume, 1);  // beside their bends the walls begin a little higher
        EXPECT_NEAR(now.size.x, before[state].size.x, 1e-4);
        EXPECT_NEAR(now.size.y, before[state].size.y, 1e-4);
        EXPECT_NEAR(now.size.z, before[state].size.z, 1e-4);
      }
      RemoveAll(features);
    }
}

// They run on to the plate's corner. There the first one no longer stops at the second one.
TEST_F(ExplodedWalls, KeepLongBendEndsBesideWallsThatAreSetBack)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}}, {.offsets = {-10, -10}});
  ZELListValZELISpecObject_var ends;
  ZELIJovNewWallOnEdge_var(walls)->GetBendExtremities(ends);
  for (const ZELISmBendExtremityManageParam_var end : ends) end->SetType(ZELSmBendEnd::Maximum);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  const double volume = ZELMeasure(part.Folded()).volume;
  Explode(walls);
  // The bend of the first wall becomes longer by 3 less the gap. Its section is a quarter ring
  // between the radii 3 and 5, with the area pi / 4 * 16 = 12.57.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume + (3 - kBendGap) * ZELPI / 4 * (5 * 5 - 3 * 3), 1e-2);
}

TEST_F(ExplodedWalls, CarryWhatStoodOnTheOldOnes)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {0, 30, 2}}, {});
  // One feature on two edges of the same wall, its top and its side. Both references have to pass
  // to the same new wall.
  AddEdgeWalls(part, {PickEdge(walls, {100, 30, 30}), PickEdge(walls, {100, 60, 20})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0);
  const Look before(part);
  Explode(walls);
  before.ExpectIn(part);
}

// Each edge has one plane wall then. Any more of it would be lost.
TEST_F(ExplodedWalls, CanComeFromAProfileOfOneLine)
{
  const SketchPlane across{.origin = {100, 0, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}};
  for (const int side : {1, -1}) {
    const ZELIJovNewWallOnEdge_var walls = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    walls->SetType(ZELIJovNewWallOnEdge::Profile);
    walls->SetEdgeList({PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})});
    walls->SetMaterialDir(side);
    // An outline of two lines gives two plane pieces at each edge, and the split is refused. The
    // feature stays usable after that and goes on below with a single line.
    walls->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {0, 30}, {10, 30}}), across));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    ExpectRefused(walls, "cannot be told apart");

    walls->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {0, 30}}), across));
    walls->SetWithBend(0);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
    const ZELMeasure before(part.Folded());
    const ZELListValZELISpecObject_var features = Explode(walls);
    // Without bends nothing joins the walls to the plate: the plate and two walls are 3 solids.
    ExpectSolid(part.Folded(), {.volume = before.volume, .size = {before.size.x, before.size.y, before.size.z}, .solids = 3});
    RemoveAll(features);
  }
}

// The build brings its edges into the order of the profile's way.
TEST_F(ExplodedWalls, CanComeFromAProfileWithNewEdges)
{
  const ZELIJovNewWallOnEdge_var walls = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  walls->SetType(ZELIJovNewWallOnEdge::Profile);
  const ZELISpecObject_var right = PickEdge(plate, {100, 30, 2}), back = PickEdge(plate, {50, 60, 2}), left = PickEdge(plate, {0, 30, 2});
  walls->SetEdgeList({right, back, left});
  walls->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {0, 30}}), {.origin = {100, 0, 2}, .vertical = {0, 0, 1}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  // No update follows here, so Explode meets an order of edges that no build has sorted yet. It
  // must still match the edges with their walls.
  walls->SetEdgeList({back, right, left});
  EXPECT_EQ(Explode(walls).Size(), 3);
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, 32, 1e-4);
}

// One after the other they would be joined in their corner, and the flange there would have no edge of its own.
TEST_F(ExplodedWalls, KeepAFlangeInTheirCorner)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}}, {});
  const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(walls, {102, 60, 17})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // A refusal changes nothing, so the same walls can be given a gap and split afterwards. With the
  // gap the flange keeps an edge of its own.
  ExpectRefused(walls, "leave a gap between the walls");
  SetGap(walls, 0.5);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  Explode(walls);
}

// It needs no end of the sheet for a bend.
TEST_F(ExplodedWalls, CarryAWallWithoutBendInTheirCorner)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}}, {});
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(walls, {102, 60, 17})}, {.length = 15, .withBend = false});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  const ZELMeasure before(part.Folded());
  Explode(walls);
  const ZELMeasure now(part.Folded());
  // The tolerance is wide because walls made one by one begin slightly higher beside a bend. The
  // outer sizes are not affected and stay exact.
  EXPECT_NEAR(now.volume, before.volume, 1);
  EXPECT_NEAR(now.size.x, before.size.x, 1e-4);
  EXPECT_NEAR(now.size.y, before.size.y, 1e-4);
}

// Beside the bend of its neighbour a single wall begins a little higher.
TEST_F(ExplodedWalls, CarryAProfileDrawnWhereTheyBegan)
{
  const ZELISpecObject_var walls = Add({{100, 30, 2}, {50, 60, 2}}, {});
  SetGap(walls, 0.5);
  ASSERT_EQ(part.Update(), 0);
  // The gap of 0.5 is measured square to the 45 degree line of the corner. Half of it on each side
  // shortens the wall by 0.25 * sqrt(2) = 0.354 along its edge, which gives 59.646.
  const double end = 60 - 0.5 / std::sqrt(2.);
  const ZELIJovNewWallOnEdge_var swept = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  swept->SetType(ZELIJovNewWallOnEdge::Profile);
  swept->SetEdge(PickEdge(walls, {100, end, 17}));
  // The outline starts at z = 5, where the straight part of the wall begins above sheet 2 and
  // radius 3. After the split the edge begins slightly higher, and the update inside Explode shows
  // that the sweep still builds.
  swept->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {0, 15}}), {.origin = {100, end, 5}, .horizontal = {0, 1, 0}, .vertical = {-1, 0, 0}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(swept);
  Explode(walls);
}

TEST_F(ExplodedWalls, StayTogetherWhenTheyCannotBeSeparated)
{
  ExpectRefused(Add({{100, 30, 2}}, {}), "It has only one wall: there is nothing to separate.");
  // At 180 degrees these walls lie level with the plate, without bends and with a clearance of 5.
  // The refused feature from the line above is still in the part meanwhile.
  const EdgeWalls besideThePlate{.angle = 180, .position = -1, .clearanceType = 2, .clearance = 5, .withBend = false};
  ExpectRefused(Add({{50, 0, 2}, {50, 60, 2}}, besideThePlate), "cannot be told apart");
}
