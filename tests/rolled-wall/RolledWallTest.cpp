/*
 * Rolls sheets from sketched arcs and compares the folded and the flat body with lengths worked
 * out by hand. A test builds a SheetPart, adds the wall with AddRolledWall, changes it through its
 * interfaces and calls Update before it measures, because the bodies show a change only after
 * that. The expected lengths come from the neutral layer, in most tests through FlatLength, which
 * holds for a sheet of 2 mm with a factor of 0.4. Later tests put flat walls, flanges and edge
 * walls on the ends of the roll, and check the messages for input that cannot be rolled.
 */
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIDesignTable.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "rolled-wall/RolledWalls.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include "support/EdgeWalls.h"
#include "support/Sheets.h"
#include <gtest/gtest.h>

constexpr int kTop = ZELIJov_Extrude::Top, kBottom = ZELIJov_Extrude::Bottom, kMiddle = ZELIJov_Extrude::Middle;

namespace {

// Both arcs have the same centre and radius and meet at 90 degrees, so together they are one roll
// of 135 degrees with a seam in it.
const Drawing kTwoArcs = Arc({0, 0}, 50, 0, 90) + Arc({0, 0}, 50, 90, 135);

// A sector of a ring, 2 mm thick and 60 mm long: the difference of the squared radii times half
// the angle gives the area. For 50 and 180 degrees that is (2704 - 2500) * pi / 2 * 60, about
// 19227.
double Volume(double innerRadius, double degrees)
{
  return ((innerRadius + 2) * (innerRadius + 2) - innerRadius * innerRadius) * degrees * ZELDegreeToRadian / 2 * 60;
}

}

// The drawn radius is 50. Arcs run counterclockwise, so top is outside.
TEST(RolledWall, HasTheLengthOfItsNeutralLayer)
{
  struct Case
  {
    const char* what;
    Drawing profile;
    double degrees;
    int side;
    // Follows from the side: the sheet of 2 mm lies from 50 to 52 on top, from 49 to 51 in the
    // middle and from 48 to 50 at the bottom.
    double innerRadius;
  };
  // The gap from 90 to 90.0004 degrees is about 0.00035 mm long at this radius and must still
  // count as a joint. The circle has no ends at all, yet has to open into a sheet of full length.
  const Case cases[] = {
    {"half a tube, outside", Arc({0, 0}, 50, 0, 180), 180, kTop, 50},
    {"half a tube, in the middle", Arc({0, 0}, 50, 0, 180), 180, kMiddle, 49},
    {"half a tube, inside", Arc({0, 0}, 50, 0, 180), 180, kBottom, 48},
    {"two arcs", kTwoArcs, 135, kTop, 50},
    {"two arcs with rounded angles", Arc({0, 0}, 50, 0, 90) + Arc({0, 0}, 50, 90.0004, 135), 135, kTop, 50},
    {"nearly closed", Arc({0, 0}, 50, 0, 300), 300, kTop, 50},
    {"a tube", Circle({0, 0}, 50), 360, kTop, 50},
    {"a tube, inside", Circle({0, 0}, 50), 360, kBottom, 48},
  };
  for (const Case& roll : cases) {
    SCOPED_TRACE(roll.what);
    SheetPart part;
    const ZELISpecObject_var wall = AddRolledWall(part, roll.profile, {.side = roll.side});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, Volume(roll.innerRadius, roll.degrees), 1e-2);
    const double length = FlatLength(roll.innerRadius, roll.degrees);
    // The start stays in place by default. There the sheet stands across x, so the flat one is 2
    // thick in x, runs along y and keeps its 60 in z.
    ExpectSolid(part.Flat(), {.volume = 2 * 60 * length, .size = {2, length, 60}});
  }
}

// The flat sheet touches the folded one at the line that stays, and goes on from there to both sides.
TEST(RolledWall, KeepsTheChosenLineInPlace)
{
  struct Case
  {
    const char* what;
    Drawing profile;
    double degrees;
    int reference;
    // The angle in degrees, counted from the start of the arc, at which the flat sheet has to
    // touch the folded one.
    double place;
  };
  const Drawing half = Arc({0, 0}, 50, 0, 180), tube = Circle({0, 0}, 50);
  const Case cases[] = {
    {"start", half, 180, ZELIJov_RolledWall::Start, 0},
    {"end", half, 180, ZELIJov_RolledWall::End, 180},
    {"middle", half, 180, ZELIJov_RolledWall::Middle, 90},
    {"point", half, 180, ZELIJov_RolledWall::Point, 30},
    {"point at the start", half, 180, ZELIJov_RolledWall::Point, 0},
    {"point at the end", half, 180, ZELIJov_RolledWall::Point, 180},
    {"end of two arcs", kTwoArcs, 135, ZELIJov_RolledWall::End, 135},
    {"middle of two arcs", kTwoArcs, 135, ZELIJov_RolledWall::Middle, 67.5},
    {"point on the first arc", kTwoArcs, 135, ZELIJov_RolledWall::Point, 45},
    {"point on the second arc", kTwoArcs, 135, ZELIJov_RolledWall::Point, 100},
    {"end of a tube", tube, 360, ZELIJov_RolledWall::End, 360},
    {"middle of a tube", tube, 360, ZELIJov_RolledWall::Middle, 180},
    {"point on a tube", tube, 360, ZELIJov_RolledWall::Point, 270},
  };
  for (const Case& roll : cases) {
    SCOPED_TRACE(roll.what);
    SheetPart part;
    const ZELISpecObject_var wall = AddRolledWall(part, roll.profile, {.reference = roll.reference});
    const double angle = roll.place * ZELDegreeToRadian;
    // The radius and the counterclockwise tangent at the line that stays. In the flat sheet the
    // first is the direction of the thickness, the second that of the length.
    const ZELMathVector outwards(std::cos(angle), std::sin(angle), 0), onwards(-std::sin(angle), std::cos(angle), 0);
    // Only this reference needs a point. It is put on the drawn circle, and before the update,
    // since a wall without a fitting point fails.
    if (roll.reference == ZELIJov_RolledWall::Point)
      ZELIJov_RolledWall_var(wall)->SetFixedPoint(AddPoint(part, {50 * outwards.x, 50 * outwards.y}));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    // Seen along the radius the flat sheet must lie just where the folded one lies at this angle,
    // with its thickness on the outer side of 50.
    ExpectSpan(part.Flat(), outwards, {50, 52});
    // The line itself is at 0 along the tangent. For the middle of half a tube the sheet reaches
    // from -50.8 * pi / 2 to +50.8 * pi / 2, about 79.8 mm to each side; for the end it lies
    // wholly on the negative side.
    ExpectSpan(part.Flat(), onwards, {-FlatLength(50, roll.place), FlatLength(50, roll.degrees - roll.place)});
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * FlatLength(50, roll.degrees), 1e-3);
  }
}

// The K factor is changed step by step on one wall, so the order matters: each expected length
// rests on the values set before it.
TEST(RolledWall, FollowsThePartUntilItHasItsOwnValues)
{
  SheetPart part;
  const ZELISpecObject_var wall = AddRolledWall(part, Arc({0, 0}, 50, 0, 180));
  const ZELISmParameter_var parameters = part.GetPart();
  const ZELISmManageKFactor_var own = wall;
  // Updates first, then takes the length along y, where the flat sheet runs because the start of
  // the arc stays in place.
  const auto expectLength = [&](double length) {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(wall);
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.y, length, 1e-4);
  };
  expectLength((50 + 0.4 * 2) * ZELPI);
  parameters->SetKFactor(0.3);
  expectLength((50 + 0.3 * 2) * ZELPI);
  // The neutral layer moves with the thickness: 0.3 * 3 puts it 0.9 mm from the inner side, which
  // stays at 50.
  part.SetThickness(3);
  expectLength((50 + 0.3 * 3) * ZELPI);
  // Once the wall has its own factor, the change of the part's factor to 0.2 must not reach it.
  // The length follows 50 + 1.5.
  own->SetKFactor(0.5);
  parameters->SetKFactor(0.2);
  expectLength((50 + 0.5 * 3) * ZELPI);
  // Gives up the wall's own value. The 0.2 set on the part in the meantime now counts, so the
  // radius of the neutral layer is 50.6.
  own->SetStandardKFactor(1);
  expectLength((50 + 0.2 * 3) * ZELPI);

  // A case in the bend table counts more than any K factor. Its radius is the inner one, its angle the open one.
  ZELUnicodeString message;
  // One row for a sheet of 3 mm with an inner radius of 47. A roll of 180 degrees has the open
  // angle 0. The factor is written with a decimal comma.
  const ZELIPwuSheet_var sheet = LoadSheet("Thickness;Radius;OpenAngle;KFactor\n3;47;0;0,45\n", message);
  const ZELISpecObject_var table = ZELMake<ZELPwuDesignTable>(part.GetContainer(), "Bends", sheet);
  ZELISpecAttrKey_var key;
  ZELISmManageDesignTable_var(wall)->GetBendTableKey(key);
  ZELISpecAttrAccess_var(wall)->SetSpecObject(key, table);
  // The table is linked but its row does not fit: on top the inner radius is 50, not 47. The
  // factor of the part stays in force.
  expectLength((50 + 0.2 * 3) * ZELPI);
  // With the sheet inside the arc the inner radius becomes 50 - 3 = 47. Now the row fits and its
  // 0.45 replaces the 0.2.
  ZELIJov_Extrude_var(wall)->SetExtrudeType(kBottom);
  expectLength((47 + 0.45 * 3) * ZELPI);
}

TEST(RolledWall, SaysWhatIsWrong)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  struct Case
  {
    Drawing profile;
    Roll roll;
    const char* reason;
  };
  const Drawing half = Arc({0, 0}, 50, 0, 180);
  // In the second case the arcs do meet, at (0, 50), but have different centres; in the third they
  // share the circle but leave a gap of 70 degrees. A sheet of 2 mm inside a radius of 1.5 would
  // have a negative inner radius.
  const Case cases[] = {
    {Polyline({{0, 0}, {40, 0}}), {}, "must be one arc, one full circle or two arcs of one circle"},
    {Arc({0, 0}, 50, 0, 90) + Arc({0, 20}, 30, 90, 180), {}, "must be one arc, one full circle or two arcs of one circle"},
    {Arc({0, 0}, 50, 0, 20) + Arc({0, 0}, 50, 90, 180), {}, "must be one arc, one full circle or two arcs of one circle"},
    {Arc({0, 0}, 1.5, 0, 180), {.side = kBottom}, "sheet of 2 mm is too thick for the radius of 1.5 mm"},
    {half, {.reference = ZELIJov_RolledWall::Point}, "does not lie on its profile"},
    {half, {.length = 0}, "leave nothing of it"},
  };
  for (const Case& bad : cases) {
    SCOPED_TRACE(bad.reason);
    const ZELISpecObject_var wall = AddRolledWall(part, bad.profile, bad.roll);
    // One millimetre inside the drawn circle, which is enough for the point not to lie on the
    // profile.
    if (bad.roll.reference == ZELIJov_RolledWall::Point) ZELIJov_RolledWall_var(wall)->SetFixedPoint(AddPoint(part, {49, 0}));
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find(bad.reason), ZELUnicodeString::npos) << ErrorOf(wall);
    EXPECT_NE(ErrorOf(wall).find("Rolled Wall."), ZELUnicodeString::npos) << ErrorOf(wall);
    // A wall that fails adds nothing to either body: the plane wall of 100 x 60 x 2 remains as it
    // was.
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = 12000, .size = {100, 60, 2}});
    // Without this the failed wall would still be there in the next case and disturb its count of
    // errors and its bodies.
    LifeCycleObject_var(wall)->remove(0);
  }
}

// A flat wall continues the sheet; on it stands a wall with a bend. Both ends are as good, whatever stays in place.
TEST(RolledWall, GoesOnInFlatWallsAndBends)
{
  for (const double end : {50, -50})
    for (const int reference : {ZELIJov_RolledWall::Start, ZELIJov_RolledWall::End, ZELIJov_RolledWall::Middle}) {
      SCOPED_TRACE(testing::Message() << "end at " << end << ", reference " << reference);
      SheetPart part;
      const ZELISpecObject_var rolled = AddRolledWall(part, Arc({0, 0}, 50, 0, 180), {.reference = reference});
      // Both ends of the half tube lie at y = 0 and head towards negative y. The strip starts
      // there and goes 30 mm on in that direction.
      const ZELISpecObject_var strip =
        part.AddWall(Rectangle(30, 60), {.origin = {end, 0, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
      ASSERT_EQ(part.Update(), 0);
      // Picks the rolled face itself: (40, 30) and (-40, 30) lie on the circle of 50, well away
      // from the edges.
      ZELIJov_Wall_var(strip)->AddTangentTo(PickFace(rolled, {0.8 * end, 30, 30}));
      ASSERT_EQ(part.Update(), 0) << ErrorOf(strip);
      // The flange stands on the far edge of the strip, at y = -30, so the flat pattern has to
      // pass through the strip to reach it.
      const ZELISpecObject_var flange = part.AddFlange(PickEdge(strip, {end, -30, 30}), {.height = 20, .withBend = true});
      ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
      // Up to their common outer corner the flat walls are 32 and 20 long.
      const double length = FlatLength(50, 180) + 32 + 20 - 4.0309740;
      // Roll, strip and flange must come out as one connected sheet, not as separate pieces of the
      // right total volume.
      EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
      EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * length, 1e-2);
    }
}

// The clearance of a wall on an edge is such a flat strip. Without one the bend would begin on the curved sheet.
TEST(RolledWall, CarriesWallsWithBendsOnItsEnds)
{
  for (const double end : {50, -50}) {
    SheetPart part;
    // With the middle in place, at 90 degrees, the flat sheet runs along x and is 2 thick in y.
    // The expected size below relies on it.
    const ZELISpecObject_var rolled = AddRolledWall(part, Arc({0, 0}, 50, 0, 180), {.reference = ZELIJov_RolledWall::Middle});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(rolled);
    const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(rolled, {end, 0, 30})}, {.length = 40, .clearanceType = 1, .clearance = 10});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    // The clearance of 10 and the thickness make 12 up to the outer corner, the wall adds 40. The
    // last term is what the bend saves against lengths measured up to that corner.
    const double length = FlatLength(50, 180) + 12 + 40 - 4.0309740;
    ExpectSolid(part.Flat(), {.volume = 120 * length, .size = {length, 2, 60}});

    // The default values have no clearance, so the same wall that was just built now has to fail.
    Change(wall, EdgeWalls{});
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find("give it a clearance"), ZELUnicodeString::npos) << ErrorOf(wall);
    const ZELIJovNewWallOnEdge_var swept = wall;
    // A wall swept along a profile is refused as well, but with different advice.
    swept->SetType(ZELIJovNewWallOnEdge::Profile);
    swept->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}}), {.origin = {end, 0, 0}, .vertical = {0, 1, 0}}));
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(wall).find("put a plane wall on this edge first"), ZELUnicodeString::npos) << ErrorOf(wall);
  }
}

TEST(RolledWall, KeepsWhatStandsOnItsEnds)
{
  SheetPart part;
  const ZELISpecObject_var wall = AddRolledWall(part, Arc({0, 0}, 50, 0, 180));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
  // Picked on the outer edges, at 52 from the axis. Both flanges refer to edges of the roll and
  // must find them again after each change below.
  const ZELISpecObject_var start = part.AddFlange(PickEdge(wall, {52, 0, 30})), end = part.AddFlange(PickEdge(wall, {-52, 0, 30}));
  const auto expectWidth = [&](double radius) {
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall) << ErrorOf(start) << ErrorOf(end);
    EXPECT_NEAR(ZELMeasure(part.Folded()).size.x, 2 * (radius + 20), 1e-4);
  };
  expectWidth(50);
  ZELISpecObject_var sketch;
  ZELIJov_Extrude_var(wall)->GetProfile(sketch);
  // The lists count from 1, so this is the only curve of the profile.
  const ZELI2DCurve_var arc = ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName())[1];
  ZELI2DPoint_var first, last;
  arc->GetStartPoint(first);
  arc->GetEndPoint(last);
  const double right[] = {80, 0}, left[] = {-80, 0};
  // Moving both ends from 50 to 80 widens the half circle. The flanges have to move with it, and
  // the width grows from 140 to 200.
  first->SetCoordinates(right);
  last->SetCoordinates(left);
  expectWidth(80);
  // Another line stays in place and the roll gets longer. The side is not named and so is set to
  // top again, which it already was.
  Change(wall, {.reference = ZELIJov_RolledWall::Middle, .length = 90});
  expectWidth(80);
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.z, 90, 1e-4);
}

TEST(RolledWall, EachFaceHasItsFlatCounterpart)
{
  for (const Drawing& profile : {Arc({0, 0}, 50, 0, 180), kTwoArcs, Circle({0, 0}, 50)}) {
    SheetPart part;
    const ZELISpecObject_var wall = AddRolledWall(part, profile);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    const ZELISpecObject_var folded = ZELMfResult::ResultOf(wall, ZELMfView::Folded), flat = ZELMfResult::ResultOf(wall, ZELMfView::Flat);
    ZELListPtrZELCell counterparts;
    const ZELListPtrZELCell faces = CellsOf(part.Folded(), 2);
    for (ZELCell* const face : faces) {
      ZELListPtrZELCell found;
      // Looks up the face of the flat result that carries the same label as this face of the
      // folded one.
      ZELMfBRepServices::GetCellsOfSameLabel(face, folded, flat, found);
      // Stops here unless there is exactly one, as found[1] is read next.
      ASSERT_EQ(found.Size(), 1);
      EXPECT_EQ(SheetSkins::GetKind(found[1]), SheetSkins::GetKind(face));
      counterparts.Append(found[1]);
    }
    // If two folded faces shared one flat face, the list would now be shorter than that of the
    // faces.
    counterparts.RemoveDuplicates();
    EXPECT_EQ(counterparts.Size(), faces.Size());
  }
}
