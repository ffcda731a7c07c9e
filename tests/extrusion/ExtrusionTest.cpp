/*
 * Builds small sheet metal parts with extruded profiles and compares the solids, warnings and
 * error texts with expected ones. A test makes a SheetPart, puts a drawing into it with
 * AddExtrusion, changes the feature or its sketch, and calls Update before it reads Folded or
 * Flat, because a change shows there only after the next build. Update is expected to return 0 on
 * success and 1 where a single feature fails. The expected volumes rest on a sheet 2 thick, an
 * inner bend radius of 3 and an extrusion 60 long, unless a test sets something else.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "extrusion/ExtrusionPart.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/BendExtremity.h"
#include "sketcher/ZELISketch.h"
#include "support/Measure.h"
#include "support/Path.h"
#include <functional>
#include <gtest/gtest.h>

TEST(Extrusion, IsABentSheet)
{
  const struct
  {
    Drawing drawing;
    int type;
    // Zed is 110 long as drawn. One bend has the drawn line on its inside and takes 2 * 3 from it,
    // the other has it on the outside and takes 2 * 5. Both give back a middle arc of 4 * pi / 2,
    // so 110 - 16 + 12.566 = 106.566, and times 2 * 60 that is 12787.964.
    double volume;
  } cases[] = {{Hook(), ZELIJov_Extrude::Top, 11964.956}, {Hook(), ZELIJov_Extrude::Bottom, 11107.964}, {Zed(), ZELIJov_Extrude::Top, 12787.964}};
  for (const auto& [drawing, type, volume] : cases) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
    // The type chooses the side of the drawn line on which the sheet lies. That changes the length
    // of its middle in the bends, hence two volumes for the same Hook.
    extrusion->SetExtrudeType(type);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-3);
  }
}

// Imported drawings have four digits, and their arcs are only nearly tangent. The part may lie some metres away.
TEST(Extrusion, FollowsRoundedCoordinates)
{
  using Line = Drawing::Line;
  using Arc = Drawing::Arc;
  // An arc of radius r over 90 degrees is r * quarter long, one over 45 degrees half of that.
  const double quarter = ZELPI / 2;
  const struct
  {
    Drawing drawing;
    // The sheet is 2 thick and lies beside the line, so its middle runs 1 beside it: a drawn
    // radius of 8 counts as 9 where the sheet is outside the arc and as 7 where it is inside, as
    // in the third case, which turns both ways. A sharp corner loses the ends of its lines first.
    // In the fourth case the bend takes 3 from both, 33 - 6, and puts an arc of middle radius 4
    // there, which leaves 0.0005 of the first line.
    double length;                                         // of its middle
  } cases[] = {
    {Drawing({Line{{0, 0}, {40, 0}}, Arc{{40, 8}, 8, -90, -45}, Line{{45.6569, 2.3431}, {66.8701, 23.5563}}}), 70 + 9 * quarter / 2},
    {Drawing({Line{{0, 0}, {40, 0}}, Arc{{40, 8}, 8, -90, 0}, Line{{48, 8}, {48.02, 28}}}), 60 + 9 * quarter},
    {Drawing({Line{{0, 0}, {40.0001, 0}}, Arc{{40, 8}, 8, -90, 0}, Arc{{56.0001, 8}, 8, 90, 180}}), 40 + (9 + 7) * quarter},
    {Polyline({{0, 0}, {3.0005, 0}, {3.0005, 30}}), 33 - 6 + 4 * quarter},     // nothing is left of the first line
    {Path().Line(40).Arc(5, 45).Line(20).Corner(-45).Line(40), 100 - 10 * std::tan(quarter / 4) + (6 + 4) * quarter / 2},
  };
  // The second plane is tilted and about 2500 away from the origin, so coordinates get larger and
  // rounder there than in the sketch. Its two directions are perpendicular unit vectors, as 0.36²
  // + 0.48² + 0.8² = 1, and the volume must not change.
  for (const auto& [drawing, length] : cases)
    for (const SketchPlane& plane : {SketchPlane(), {.origin = {-405, 735, 2355}, .horizontal = {0.36, 0.48, 0.8}, .vertical = {-0.8, 0.6, 0}}}) {
      SheetPart part;
      const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing, plane);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
      EXPECT_TRUE(IsValid(part.Flat()->GetShape()));
      // A tolerance of 1 in volume is 1 / 120, or about 0.008 in length. That admits the rounding
      // of the drawings but not a lost or doubled piece.
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * 60 * length, 1);
    }
}

TEST(Extrusion, JoinsThePlatesThatItTouches)
{
  const SketchPlane across{.origin = {100, 0, 0}, .vertical = {0, 0, 1}};      // its normal points against y
  for (const bool isFirstTurned : {false, true}) {         // the plate is drawn from below or from above
    SheetPart part;
    // Both planes give the same plate between z = 0 and z = 2. The turned one starts at the far
    // upper corner and has its normal pointing down, so that the sheet has to join either side of
    // a drawing.
    part.AddWall(Rectangle(100, 60), isFirstTurned ? SketchPlane{.origin = {0, 60, 2}, .vertical = {0, -1, 0}} : SketchPlane());
    const ZELIJov_Extrude_var sheet = AddExtrusion(part, Polyline({{0, 0}, {20, 0}, {20, 30}}), across);
    sheet->SetExtrudeType(ZELIJov_Extrude::Bottom);
    // The normal of the sketch points to negative y, and the plate lies between y = 0 and y = 60.
    // Without the inversion the sheet would run away from the plate instead of along its edge.
    sheet->InvertDirection();
    ASSERT_EQ(part.Update(), 0) << ErrorOf(sheet);
    // The drawn line is on the outside of the bend here, so the outer radius of 5 is taken from
    // both lines: 20 - 5 = 15 and 30 - 5 = 25. The bend adds a cross section of 2 * 4 * pi / 2 = 4
    // * pi.
    ExpectSolid(part.Folded(), {.volume = 12000 + 60 * (2 * (15 + 25) + 4 * ZELPI), .size = {120, 60, 30}});

    // Then it goes on to a second plate, which stands 40 high.
    part.AddWall(Rectangle(60, 40), {.origin = {120, 0, 40}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
    // The second plate fills x = 120 to 122 from z = 40 upwards. The profile therefore ends at 100
    // + 22 and at height 40, with its outer side flush with the plate.
    const ZELIJov_Extrude_var bridge = AddExtrusion(part, Polyline({{0, 0}, {22, 0}, {22, 40}}), across);
    bridge->SetExtrudeType(ZELIJov_Extrude::Bottom);
    bridge->InvertDirection();
    // The bridge is narrower than the plates, 40 against 60, so it joins a part of their edges.
    bridge->SetLength(1, 40);
    // The first sheet starts at the same edge as the bridge. It goes before the update, and the
    // expected volume no longer contains it.
    LifeCycleObject_var(sheet)->remove(0);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bridge);
    ExpectSolid(part.Folded(), {.volume = 12000 + 60 * 40 * 2 + 40 * (2 * (17 + 35) + 4 * ZELPI), .size = {122, 60, 80}});
  }
}

// As drawings with three or four digits have it, here on a plate that stands askew.
TEST(Extrusion, JoinsAPlateWithAFirstLineAHairOffTheLengthOfItsBend)
{
  // The bend takes exactly 3 from the first line, which is 3 + hair long. So a negative hair
  // leaves the line too short for its bend and a positive one leaves a sliver behind it. Both have
  // to count as a bend that begins right at the plate.
  for (const double hair : {-0.0009, -0.0001, 0.0001, 0.0009}) {
    SheetPart part;
    part.AddWall(Rectangle(100, 60), {.horizontal = {0.36, 0.48, 0.8}, .vertical = {-0.8, 0.6, 0}});
    // The sketch stands on the edge of the plate: its origin is 60 along the vertical of the
    // plate, and its own vertical is the normal of the plate. The height 2 in the drawing is thus
    // the upper face.
    const ZELIJov_Extrude_var sheet = AddExtrusion(part, Polyline({{100, 2}, {103 + hair, 2}, {103 + hair, 30}}),
                                                   {.origin = {-48, 36, 0}, .horizontal = {0.36, 0.48, 0.8}, .vertical = {-0.48, -0.64, 0.6}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(sheet);
    EXPECT_TRUE(IsValid(part.Flat()->GetShape()));
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + 60 * (2 * 25 + 4 * ZELPI), 0.2);
  }
}

TEST(Extrusion, ReachesAsFarAsItsLimits)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  // The steps below build on each other, since the extrusion keeps what an earlier one has set. An
  // ASSERT that fails in here leaves just this lambda, and the test goes on with the next step.
  const auto expect = [&](const char* what, double lowest, double highest) {
    SCOPED_TRACE(what);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    ExpectHeights(part.Folded(), lowest, highest);
    // 12787.964 / 60 = 213.133 is the cross section of Zed, so heights from -20 to 60 give 80 *
    // 213.133 = 17050.6.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, (highest - lowest) * 12787.964 / 60, 1e-3);
  };
  // Limit 0 lies against the direction of the extrusion and limit 1 along it. Limit 1 has not been
  // set yet and stands at 60.
  extrusion->SetLength(0, 20);
  expect("two lengths", -20, 60);
  EXPECT_EQ(extrusion->InvertDirection(), S_OK);
  expect("the other way", -60, 20);
  // Mirrored, the length of limit 0 holds for both sides, and the 60 of limit 1 is ignored.
  EXPECT_EQ(extrusion->SetMirroredExtent(1), S_OK);
  expect("mirrored", -20, 20);
  EXPECT_EQ(extrusion->SetLimitType(0, ZELIJov_Extrude::MidPlane), S_OK);
  // With MidPlane the length is that of the whole, 100, of which half goes to either side.
  extrusion->SetLength(0, 100);
  EXPECT_EQ(extrusion->SetMirroredExtent(2), S_OK);
  expect("centred", -50, 50);
  // This takes back the inversion made above, so that limit 1 points upwards again, to the plane
  // at 35.
  extrusion->InvertDirection();
  extrusion->SetLimitType(0, ZELIJov_Extrude::Dimension);
  extrusion->SetLength(0, 10);
  EXPECT_EQ(extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane), S_OK);
  const ZELISpecObject_var plane = PlaneAt(part, 35);
  EXPECT_EQ(extrusion->SetLimit(1, plane), S_OK);
  expect("up to a plane", -10, 35);
  EXPECT_EQ(extrusion->SetLimit(1, plane), S_OK);          // a dialog that is closed without a change
  expect("again", -10, 35);
}

TEST(Extrusion, SaysWhatToChange)
{
  const struct
  {
    // A piece of the message, looked for anywhere in it, so the words around it may change.
    const char* text;
    std::function<void(SheetPart&, const ZELIJov_Extrude_var&)> spoil;
  } cases[] = {
    {"does not cross itself", [](SheetPart& part, const ZELIJov_Extrude_var& extrusion) {
       // The last line falls from (40, 30) to (20, -10) and meets the first one at (25, 0).
       extrusion->SetProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}, {40, 30}, {20, -10}})), false, false, true);
     }},
    {"no room for a bend of radius 3", [](SheetPart& part, const ZELIJov_Extrude_var& extrusion) {
       // A right angle takes at least the inner radius, 3, from both of its lines, but the last
       // line is 2 long.
       extrusion->SetProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}, {40, 2}})), false, false, true);
     }},
    {"At the corner (40, 6, 0) there is no room", [](SheetPart& part, const ZELIJov_Extrude_var& extrusion) {
       // At the bottom the drawn line is on the outside of both bends, and each takes 5. The line
       // between them has 6, which is enough for the first but not for both, so the second corner
       // is reported.
       extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
       extrusion->SetProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}, {40, 6}, {0, 6}})), false, false, true);    // room for one bend
     }},
    {"too narrow at (40.14, 0.05, 0)", [](SheetPart& part, const ZELIJov_Extrude_var& extrusion) {
       // The short line from (40, 0) to (40.28, 0.1) has no room for its bends. The message names
       // its middle, (40.14, 0.05).
       extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
       extrusion->SetProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}, {40.28, 0.1}, {80, 30}})), false, false, true);
     }},
    {"leave nothing between them", [](SheetPart&, const ZELIJov_Extrude_var& extrusion) { extrusion->SetLength(0, -60); }},
    {"at which the extrusion ends is gone", [](SheetPart& part, const ZELIJov_Extrude_var& extrusion) {
       // The limit is set first and its plane deleted afterwards, so the extrusion still refers to
       // something that is gone when it is built.
       const ZELISpecObject_var plane = PlaneAt(part, 35);
       extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
       extrusion->SetLimit(1, plane);
       LifeCycleObject_var(plane)->remove(0);
     }},
    {"The fixed point (40, 0, 0) is neither", [](SheetPart&, const ZELIJov_Extrude_var& extrusion) {
       // The point is the first corner of Zed, thus inside the profile and not at one of its ends.
       extrusion->SetFixedPoint(PickInProfile(extrusion, {40, 0, 0}, 0), false);
     }},
  };
  for (const auto& [text, spoil] : cases) {
    SheetPart part;
    // The plate lies 10 below the sketch and is built without the extrusion. Its 100 * 60 * 2 =
    // 12000 is what must remain when the extrusion fails.
    part.AddWall(Rectangle(100, 60), {.origin = {0, 0, -10}});
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
    spoil(part, extrusion);
    // One failure is expected, that of the extrusion. The plate must not fail with it.
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(extrusion).find(text), std::string::npos) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000, 1e-6);                // the part stands as it was
  }
}

TEST(Extrusion, LeavesItsPlaneToOthersThatEndThere)
{
  SheetPart part;
  const ZELISpecObject_var plane = PlaneAt(part, 35);
  // The second sheet is drawn 200 further on. Zed is 80 wide, so the two do not touch and no
  // warning or union mixes with the result.
  const ZELIJov_Extrude_var sheets[] = {AddExtrusion(part, Zed()), AddExtrusion(part, Zed(), {.origin = {200, 0, 0}})};
  for (const ZELIJov_Extrude_var& sheet : sheets) {
    sheet->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
    EXPECT_EQ(sheet->SetLimit(1, plane), S_OK);
  }
  // The plane was given to this sheet first. Deleting the sheet must not take the plane along, as
  // the other one still ends at it.
  LifeCycleObject_var(sheets[0])->remove(0);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(sheets[1]);
  ExpectHeights(part.Folded(), 0, 35);
}

TEST(Extrusion, GetsANewSketchForADeletedOne)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  LifeCycleObject_var(profile)->remove(0);
  // Without its sketch the extrusion fails, but it stays in the part and takes a new one.
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(extrusion->SetProfile(part.AddSketch(Hook()), true, true, true), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
}

TEST(Extrusion, KeepsTheValuesOfSingleBends)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Hook());
  ZELISpecObject_var parameter;
  ZELListPtrZELCell cells;
  ZELRawColldouble values;
  // The last argument of PickInProfile tells what is picked: 0 a point, such as this corner, and 1
  // a curve, such as the drawn arc below.
  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {45, 25, 0}, 0), 0.42, parameter, 1), S_OK);
  EXPECT_NEAR(ZELIParmAsStored_var(parameter)->GetStoredValue(), 0.42, 1e-12);
  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {43.5, 1.5, 0}, 1), 0.3, parameter, 1), S_OK);
  EXPECT_EQ(extrusion->GetLocalKFactors(cells, values), S_OK);
  // The values come in the order in which they were set.
  EXPECT_EQ(values, ZELRawColldouble({0.42, 0.3}));

  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {20, 0, 0}, 1), 0.4, parameter, 1), E_FAIL);      // a straight line
  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {40, 0, 0}, 0), 0.4, parameter, 1), E_FAIL);      // a smooth joint
  // A K factor is a fraction of the thickness, so 42 is refused, and the value must not get into
  // the list read below.
  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {15, 25, 0}, 0), 42, parameter, 1), E_FAIL);
  // The second pick of a bend removes its value, whatever number comes with it. The call succeeds,
  // gives back no parameter, and 0.5 is not stored.
  EXPECT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {45, 25, 0}, 0), 0.5, parameter, 1), S_OK);       // picked again: taken out
  EXPECT_FALSE(parameter);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // Both lists still hold the first reading. They are emptied so that the comparison sees just the
  // second one.
  cells.RemoveAll();
  values.RemoveAll();
  extrusion->GetLocalKFactors(cells, values);
  EXPECT_EQ(values, ZELRawColldouble({0.3}));

  extrusion->SetProfile(part.AddSketch(Zed()), true, false, true);             // another profile has none of these bends
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
}

TEST(Extrusion, HasTheBendEndsOfItsPart)
{
  SheetPart part;                                          // whose first feature it is
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Hook());
  // The type is set after the extrusion was made, so its ends have to follow the part and not a
  // copy of the earlier setting.
  EXPECT_EQ(ZELIJovParameter_var(part.GetPart())->SetBendExtremityType(2), S_OK);
  ZELListValZELISpecObject_var ends;
  EXPECT_EQ(extrusion->GetBendExtremities(ends), S_OK);
  ASSERT_EQ(ends.Size(), 2);
  for (const ZELISmBendExtremityManageParam_var end : ends) EXPECT_EQ(end->GetType(), 3);      // the part counts from 0, an end from 1
}

TEST(Extrusion, EndsAtASlopingPlane)
{
  const double origin[] = {0, 0, 40}, along[] = {1, 0, 0.2}, across[] = {0, 1, 0};
  for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Middle, ZELIJov_Extrude::Bottom}) {
    SCOPED_TRACE(type);
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
    extrusion->SetExtrudeType(type);
    extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
    // The plane rises by 0.2 per unit of x from 40 at the origin. Zed reaches from x = 0 to x =
    // 80, so its ends are 40 and 40 + 16 = 56 high.
    extrusion->SetLimit(1, ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, across));
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    const double volume = ZELMeasure(part.Folded()).volume;
    // The mean height is 48, which gives 48 * 213.133 = 10230. The tolerance is wide because the
    // type moves the sheet sideways by up to its thickness, and under a slope that changes the
    // height a little.
    EXPECT_NEAR(volume, 48 * 12787.964 / 60, 100);         // the ends are 40 and 56 high
  }
}

TEST(Extrusion, CarriesLaterFeatures)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0);
  // The first flange stands on the long upper edge of the last wall, the second on the upright
  // edge where the profile ends. The edits below move both edges.
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extrusion, {60, 30, 60}), {.height = 20});
  const ZELISpecObject_var end = part.AddFlange(PickEdge(extrusion, {80, 30, 30}), {.height = 20});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange) << ErrorOf(end);
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  const std::function<void()> edits[] = {
    [&] { Polyline({{0, 0}, {50, 0}, {50, 30}, {90, 40}}).Redraw(profile); },
    [&] { part.SetThickness(1.5); },
    [&] { extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom); },
    [&] {
      extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
      extrusion->SetLimit(1, PlaneAt(part, 70));
    }};
  // The edits are not undone, so each one meets the part that the earlier ones left. The flanges
  // must find their edges again every time.
  for (const auto& edit : edits) {
    edit();
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion) << ErrorOf(flange) << ErrorOf(end);
  }
}

TEST(Extrusion, KeepsAFaceAsLongAsItsLine)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{0, 0}, {40, 0}, {40, 30}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extrusion, {40, 20, 60}), {.height = 20});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  const ZELI2DWFFactory_var sketch = profile;
  const double corner[] = {40, 30}, longer[] = {40, 50}, start[] = {0, 0}, before[] = {0, 20};
  // The new line continues the picked wall straight on, from 30 to 50. The flange hangs on the
  // face of the old line and has to keep it.
  sketch->CreateLine(corner, longer);                      // the wall goes on
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion) << ErrorOf(flange);
  // This one is put before the first line and makes a new bend there, so the picked line is no
  // longer the second along the profile.
  sketch->CreateLine(start, before);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion) << ErrorOf(flange);
}

// A lip is drawn there, and then the first line is deleted.
TEST(Extrusion, IsFixedAnewWhenItsStartIsNoLongerAnEnd)
{
  SheetPart part;
  const ZELIJov_Extrude_var channel = AddExtrusion(part, Polyline({{0, 0}, {40, 0}, {40, 80}, {0, 80}}));
  // Updates the part and gives the upper corner of the box around the flat pattern. If the sheet
  // were laid out from another fixed point, this corner would move.
  const auto findFarEnd = [&] {
    ZELMathBox box;
    ZELMathPoint low, high;
    EXPECT_EQ(part.Update(), 0) << ErrorOf(channel);
    part.Flat()->GetBoundingBox(box);
    box.GetLowHigh(low, high);
    return high;
  };
  const ZELMathPoint before = findFarEnd();
  ZELISpecObject_var profile;
  channel->GetProfile(profile);
  const double start[] = {0, 0}, lip[] = {0, 14}, end[] = {0, 80}, lipAtEnd[] = {0, 66};
  // The lip ends at (0, 0), where the profile began, and its free end is now at (0, 14). The fixed
  // point has to change while the flat pattern stays where it was.
  ZELI2DWFFactory_var(profile)->CreateLine(lip, start);
  EXPECT_LT(findFarEnd().DistanceTo(before), 1e-6);
  // The list names the old line for each new one: the second and third are kept, and the first is
  // left out. The call after it serves for its check of Update.
  Polyline({{40, 0}, {40, 80}, {0, 80}}).Edit(profile, {1, 2});
  findFarEnd();

  channel->SetFixedPoint(PickInProfile(channel, {0, 80, 0}, 0), true);         // what the designer has chosen stays
  // The second lip makes (0, 80) an inner corner. A point that was picked is not replaced as the
  // automatic one was above, so the update fails and names it.
  ZELI2DWFFactory_var(profile)->CreateLine(lipAtEnd, end);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(channel).find("The fixed point (0, 80, 0) is neither"), std::string::npos) << ErrorOf(channel);
}

// Even where the extrusion would be fixed by itself.
TEST(Extrusion, KeepsTheFixedPointThatTheDesignerChose)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{0, 0}, {30, 0}, {30, 50}}));
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(extrusion->SetFixedPoint(PickInProfile(extrusion, {0, 0, 0}, 0), true), S_OK);
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  const double lip[] = {0, 12}, start[] = {0, 0};
  // The chosen start becomes a corner between the lip and the first line. An error is expected
  // here instead of a silent move to another end.
  ZELI2DWFFactory_var(profile)->CreateLine(lip, start);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(extrusion).find("The fixed point (0, 0, 0) is neither"), std::string::npos) << ErrorOf(extrusion);
}

TEST(Extrusion, KeepsItsFacesWhenALineIsDrawnAsTwo)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0);
  // One flange for each of the three lines, the last on the end of the profile. Together they
  // notice if any line loses its faces.
  for (const ZELMathPoint& edge : {ZELMathPoint(20, 0, 60), {40, 15, 60}, {80, 30, 30}}) part.AddFlange(PickEdge(extrusion, edge), {.height = 20});
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Flat()).volume;
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  constexpr int New = Drawing::New;
  // Six lines replace three, and the list tells which of them is an old one. The first half of the
  // first line stays 0 and its second half is new. Of the last line the far half stays 2, because
  // the end belongs to it. The flange at (40, 15) now stands over a new piece.
  Polyline({{0, 0}, {20, 0}, {40, 0}, {40, 10}, {40, 30}, {60, 30}, {80, 30}}).Edit(profile, {0, New, 1, New, New, 2});
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, volume, 1e-6);
}

TEST(Extrusion, KeepsTheValueOfACornerThatIsStraightForAWhile)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ZELISpecObject_var parameter, profile;
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {40, 0, 0}, 0), 0.3, parameter, 1), S_OK);
  extrusion->GetProfile(profile);
  // The same three lines, but the corner at (40, 0) is straight and has no bend that could use the
  // 0.3. The update must neither fail nor drop the value.
  Polyline({{0, 0}, {40, 0}, {80, 0}, {80, 30}}).Redraw(profile);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  Zed().Redraw(profile);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ZELListPtrZELCell cells;
  ZELRawColldouble values;
  extrusion->GetLocalKFactors(cells, values);
  EXPECT_EQ(values, ZELRawColldouble({0.3}));
}

TEST(Extrusion, WarnsOfWallsWithoutBends)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  // The third round checks that the bends return and that the warning goes away with its cause.
  for (const bool hasBends : {true, false, true}) {
    extrusion->SetAutomaticBend(hasBends);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_EQ(WarningsOf(extrusion).Size(), hasBends ? 0 : 1);
    // Without bends the three lines of Zed give three separate walls.
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), hasBends ? 1 : 3);
  }
}

TEST(Extrusion, WarnsOfASheetInItsPlace)
{
  SheetPart part;
  AddExtrusion(part, Hook());
  const ZELIJov_Extrude_var second = AddExtrusion(part, Hook());
  ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
  ASSERT_EQ(WarningsOf(second).Size(), 1);
  // The list of warnings counts from 1.
  EXPECT_NE(WarningsOf(second)[1].find("Extrusion.1 runs into the part beside it, Extrusion.2,"), ZELUnicodeString::npos) << WarningsOf(second)[1];
}

// It goes on from the plate and comes back upon it, far away from a hole.
TEST(Extrusion, WarnsWhenItLiesOnItsPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(300, 60).WithHole({15, 30}, 5));
  // The profile leaves the plate at its upper face, z = 2, and returns at the same height from x =
  // 260 to 220. Going back, the sheet lies on the other side of its line, from z = 2 to 4, and so
  // rests on the plate.
  const Drawing loop = Polyline({{300, 2}, {330, 2}, {330, 30}, {260, 30}, {260, 2}, {220, 2}});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, loop, {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ASSERT_EQ(WarningsOf(extrusion).Size(), 1);
  EXPECT_TRUE(WarningsOf(extrusion)[1].starts_with("Folded, the sheet lies on another one near (")) << WarningsOf(extrusion)[1];
}

// The lap is drawn 1.2 above the first wall: its sheet stays clear of that, lies on it, or runs into it.
TEST(Extrusion, WarnsWhenItRunsIntoItself)
{
  // The lap hangs below its line at 1.2 and the first wall lies below 0. The lap reaches down to
  // 0.2 at thickness 1, to 0 at 1.2 and to -0.3 at 1.5. Mere contact gives no warning.
  for (const auto& [thickness, warnings] : {std::pair(1., 0), {1.2, 0}, {1.5, 1}}) {
    SheetPart part({thickness, 1});
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{0, 0}, {100, 0}, {100, 60}, {0, 60}, {0, 1.2}, {20, 1.2}}));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_EQ(WarningsOf(extrusion).Size(), warnings) << thickness;
    for (const ZELUnicodeString& warning : WarningsOf(extrusion))
      EXPECT_TRUE(warning.starts_with("Folded, the sheet runs into itself near (")) << warning;
  }
}

// The plate gets shorter, and the profile stays where it was drawn.
TEST(Extrusion, WarnsWhenItTouchesNoSheetAnyMore)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{100, 2}, {130, 2}}), {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_EQ(WarningsOf(extrusion).Size(), 0);
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  // The plate now ends at x = 95 and the profile still starts at 100. The gap of 5 is a warning
  // and not an error, so the update succeeds.
  Rectangle(95, 60).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ASSERT_EQ(WarningsOf(extrusion).Size(), 1);
  EXPECT_TRUE(WarningsOf(extrusion)[1].starts_with("It touches no other sheet"));
}

// It begins beside the plate, or touches it in an edge. A bend joins them, and may be switched off again.
TEST(Extrusion, WarnsAsLongAsItLiesApart)
{
  const SketchPlane plane{.origin = {100, 60, 0}, .vertical = {0, 0, 1}};
  // The plate is 2 thick: from 3 the sheet starts 1 above it, from 2 it touches the upper edge.
  for (const double start : {3, 2}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    const ZELIJov_Extrude_var upright = AddExtrusion(part, Polyline({{0, start}, {0, 50}}), plane);
    // Two solids go with one warning and one solid with none, so the number of warnings is solids
    // - 1.
    const auto expectSolids = [&](int solids) {
      ASSERT_EQ(part.Update(), 0);
      EXPECT_EQ(part.Folded()->GetNumberOfDomains(), solids);
      EXPECT_EQ(WarningsOf(upright).Size(), solids - 1);
    };
    expectSolids(2);
    AddExtrusion(part, Polyline({{0, 50}, {0, 80}}), plane);
    expectSolids(2);                                       // a sheet that goes on from it leads nowhere
    const ZELISpecObject_var bend = part.AddBend(plate, PickFace(upright, {100, 30, 40}));
    EXPECT_EQ(WarningsOf(upright).Size(), 1);              // it is not built yet
    expectSolids(1);
    // The bend takes 3 from the plate, 100 - 3 = 97, and the upright sheets begin at 2 + 3 = 5 and
    // end at 80, which leaves 75. Between them is a quarter ring with radii 3 and 5. The result is
    // the same for both starts, as the bend covers the gap.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 60 * (2 * (97 + 75) + (5 * 5 - 3 * 3) * ZELPI / 4), 1e-3);
    const ZELIPwuParm_var activity = ZELISpecAttrAccess_var(bend)->GetActivityParameter();
    for (const bool isActive : {false, true}) {
      activity->ValuateBoolean(isActive);
      expectSolids(isActive ? 1 : 2);
    }
    LifeCycleObject_var(bend)->remove(0);
    expectSolids(2);
  }
}

TEST(Extrusion, WarnsWhenItMeetsAPlateOnlyInAnEdge)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{100, 2}, {130, 2}}), {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  // At the bottom the sheet lies above its line, from z = 2 to 4, and shares just an edge with the
  // plate. At the top it lies from 0 to 2, face to face with the end of the plate, and both become
  // one solid.
  for (const auto& [type, solids] : {std::pair(ZELIJov_Extrude::Bottom, 2), {ZELIJov_Extrude::Top, 1}}) {
    extrusion->SetExtrudeType(type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_EQ(WarningsOf(extrusion).Size(), solids - 1);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), solids);
  }
}
