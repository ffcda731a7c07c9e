// What rolled walls tell other products, and how these change them.
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovInternalRolledWall.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELVisibility.h"
#include "rolled-wall/RolledWalls.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <gtest/gtest.h>

namespace {

// Reads and changes a rolled wall through the interfaces that other code uses: replacing inputs,
// listing inputs and values, previewing, pasting and the internal wall interface. The fixture
// builds a half circle of radius 50 and updates the part, so each of its tests starts from a
// finished sheet. The members sheet and wall are two interfaces of the same feature, and a change
// through one is seen through the others. Tests that need another shape or a second part make
// their own.
class RolledWallDescription : public testing::Test
{
protected:
  RolledWallDescription() { EXPECT_EQ(part.Update(), 0) << ErrorOf(feature); }

  SheetPart part;
  const ZELISpecObject_var feature = AddRolledWall(part, Arc({0, 0}, 50, 0, 180));
  const ZELIJov_Extrude_var sheet = feature;
  const ZELIJov_RolledWall_var wall = feature;
};

}

TEST_F(RolledWallDescription, InputsAreReplaced)
{
  const ZELIReplace_var replace = feature;
  // Starts at -1, so that a call which leaves the result unset shows up. A message must come with
  // each refusal and with nothing else.
  const auto judge = [&](const char* attribute, const ZELBaseUnknown_var& element) {
    ZELUnicodeString message;
    int valid = -1;
    EXPECT_EQ(replace->IsElementValidForReplace(attribute, element, message, valid, {}), S_OK);
    EXPECT_EQ(message.empty(), valid == 1);
    return valid;
  };
  ZELISpecObject_var old, now;
  sheet->GetProfile(old);
  const ZELISpecObject_var larger = part.AddSketch(Arc({0, 0}, 80, 0, 90)), line = part.AddSketch(Polyline({{0, 0}, {40, 0}}));
  // The new sketches are judged before the part is updated again, so each is updated on its own to
  // have its curves ready.
  larger->Update();
  line->Update();
  EXPECT_EQ(judge("Extrude_Profile", larger), 1);
  EXPECT_EQ(judge("Extrude_Profile", line), 0);
  ZELBaseUnknown_var element = larger;
  ASSERT_EQ(replace->Replace("Extrude_Profile", element, old), S_OK);
  // The feature takes over the new profile, and the old one, which it no longer uses, is shown
  // again.
  EXPECT_EQ(larger->GetFather(), feature);
  EXPECT_EQ(ZELIGraphicProperties_var(old)->GetShowMode(), 1);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  // 120 is the thickness of 2 times the height of 60. The new arc has a radius of 80 and turns by
  // 90 degrees.
  ExpectSolid(part.Flat(), {.volume = 120 * FlatLength(80, 90), .size = {2, FlatLength(80, 90), 60}});

  // Judged against the new profile: (80, 0) lies on the arc of radius 80, and (70, 0) is 10 inside
  // it. This must come after the profile is replaced.
  const ZELISpecObject_var on = AddPoint(part, {80, 0}), beside = AddPoint(part, {70, 0});
  EXPECT_EQ(judge("RolledWall_FixedPoint", on), 1);
  EXPECT_EQ(judge("RolledWall_FixedPoint", beside), 0);
  element = on;
  ASSERT_EQ(replace->Replace("RolledWall_FixedPoint", element, {}), S_OK);
  wall->GetFixedPoint(now);
  EXPECT_EQ(now, on);
}

// The limit is a face of the part: the feature owns the reference, which finds the face again when it has moved.
TEST_F(RolledWallDescription, LimitIsReplacedByAFace)
{
  SheetPart other;
  const ZELISpecObject_var low = other.AddWall(Rectangle(200, 200), {.origin = {-100, -100, 30}});
  const ZELISpecObject_var high = other.AddWall(Rectangle(200, 200), {.origin = {-100, -100, 40}});
  const ZELISpecObject_var rolled = AddRolledWall(other, Arc({0, 0}, 50, 0, 180));
  ASSERT_EQ(other.Update(), 0) << ErrorOf(rolled);
  const ZELIJov_Extrude_var limited = rolled;
  const ZELISpecObject_var first = PickFace(low, {0, 0, 30}), second = PickFace(high, {0, 0, 40});
  limited->SetLimitType(0, ZELIJov_Extrude::UpToPlane);
  limited->SetLimit(0, first);
  ASSERT_EQ(other.Update(), 0) << ErrorOf(rolled);
  const double area = 2 * FlatLength(50, 180);
  // The two walls have 200 * 200 * 2 = 80000 each. The rolled sheet adds its cross-section times
  // the height of the limit, 30 at first and 40 after the replacement.
  EXPECT_NEAR(ZELMeasure(other.Flat()).volume, 160000 + 30 * area, 1e-2);

  ZELBaseUnknown_var element = second;
  ASSERT_EQ(ZELIReplace_var(rolled)->Replace("Extrude_StartLimit", element, first), S_OK);
  EXPECT_EQ(second->GetFather(), rolled);
  ASSERT_EQ(other.Update(), 0) << ErrorOf(rolled);
  EXPECT_NEAR(ZELMeasure(other.Flat()).volume, 160000 + 40 * area, 1e-2);
}

TEST_F(RolledWallDescription, InputsAndValuesHaveReadableNames)
{
  // Asks anew at each call, because the set of inputs depends on the limit type that is changed
  // below.
  const auto roles = [&] {
    ZELSmAttrWithRoleList parents;
    EXPECT_EQ(ZELISmSpecScan_var(feature)->RetrieveRequiredParentsWithRoles(parents), S_OK);
    std::set<ZELUnicodeString> found;
    for (const auto& entry : parents) found.insert(entry.role);
    return found;
  };
  const std::set<ZELUnicodeString> usual{"K factor", "Profile", "Length at the start", "Length at the end"};
  for (const ZELUnicodeString& role : usual) EXPECT_TRUE(roles().contains(role)) << role;
  // With one length split over both sides, the end has no length of its own, so its role must
  // disappear.
  sheet->SetLimitType(0, ZELIJov_Extrude::MidPlane);
  EXPECT_FALSE(roles().contains("Length at the end"));

  ZELListPtrZELSmPrimitiveAttrInfo values;
  wall->SetUnfoldReference(ZELIJov_RolledWall::Middle);
  ZELISmSpecScan_var(feature)->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In);
  // The descriptions show the state after both changes: the limit type set to the middle plane
  // above, and the unfold reference set just before.
  for (const auto& expected : {ZELSmPrimitiveAttrInfo("Extrude_ExtrudeType", "false", "Profile in the middle of the sheet"),
                               {"Extrude_StartLimitType", "Length, half on each side", "Limit at the start"},
                               {"RolledWall_UnfoldReference", "Middle", "Stays in place in the flat pattern"},
                               {"MirroredExtent", "false", "End length as start length"}})
    EXPECT_TRUE(values.Locate(expected)) << expected.GetAttrName();
}

TEST_F(RolledWallDescription, PreviewLeavesNothingBehind)
{
  const int before = part.CountBodies();
  for (const int side : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom, ZELIJov_Extrude::Middle}) {
    sheet->SetExtrudeType(side);
    ZELBody_var shown;
    ASSERT_EQ(ZELISmPreview_var(feature)->ComputePreview("", shown), S_OK);
    // With a thickness of 2 the sheet lies between 50 and 52, 48 and 50, or 49 and 51. Its mean
    // radius is therefore the inner one plus 1; for the top side the volume is pi * 51 * 1.98 *
    // 60, about 19034.
    const double inner = side == ZELIJov_Extrude::Top ? 50 : side == ZELIJov_Extrude::Bottom ? 48 : 49;
    // It is 0.01 thinner on each side, so that it can be shown together with the sheet.
    EXPECT_NEAR(ZELMeasure(shown).volume, ZELPI * (inner + 1) * 1.98 * 60, 1e-3);
    // The caller owns the preview body and has to remove it; the count then shows whether the
    // preview made others.
    shown->GetFactory()->Remove(shown);
    EXPECT_EQ(part.CountBodies(), before);
  }
}

// A dialog shows what will be built: the sheet goes to the side where there is room for it.
TEST_F(RolledWallDescription, PreviewFindsTheSideWithRoom)
{
  SheetPart narrow;
  // On the bottom side the inner radius would be 1.5 - 2 = -0.5, which can't be built, so the
  // sheet has to go to the top.
  const ZELISpecObject_var tight = AddRolledWall(narrow, Arc({0, 0}, 1.5, 0, 180), {.side = ZELIJov_Extrude::Bottom});
  ZELISpecObject_var sketch;
  ZELIJov_Extrude_var(tight)->GetProfile(sketch);
  // The part has not been updated yet, and the preview needs the arc of the sketch.
  sketch->Update();
  ZELBody_var shown;
  EXPECT_EQ(ZELISmPreview_var(tight)->ComputePreview("", shown), S_OK);
  int side;
  // The preview stores the side it found in the feature, so a later update builds what was shown.
  ZELIJov_Extrude_var(tight)->GetExtrudeType(side);
  EXPECT_EQ(side, ZELIJov_Extrude::Top);
  EXPECT_EQ(narrow.Update(), 0) << ErrorOf(tight);
}

TEST(PastedRolledWall, FollowsItsNewPart)
{
  SheetPart source({.thickness = 5, .kFactor = 0.3}), target;
  ZELISpecObject_var pasted;                               // a copy still hangs on its old part
  ASSERT_EQ(target.GetFactory()->CreateRolledWall(source.GetPart(), pasted), S_OK);
  ZELIJov_Extrude_var(pasted)->SetProfile(target.AddSketch(Arc({0, 0}, 50, 0, 180)), true, true, true);
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(pasted)->PostProcessPaste(), S_OK);
  // Both parts change after the paste, so values copied at that moment would fail as well as a
  // link to the old part. The target's values give (50 + 0.66) * pi = 159.153; the source would
  // give a thickness of 7.
  target.SetThickness(1.5);
  ZELISmParameter_var(target.GetPart())->SetKFactor(0.44);
  source.SetThickness(7);
  ZELISmParameter_var(source.GetPart())->SetKFactor(0.1);
  EXPECT_EQ(target.Update(), 0) << ErrorOf(pasted);
  const double length = (50 + 0.44 * 1.5) * ZELPI;
  ExpectSolid(target.Flat(), {.volume = 150 * length, .size = {1.5, length, 100}});
}

TEST_F(RolledWallDescription, IsReadAndChangedByOtherProducts)
{
  const ZELIJovInternalRolledWall_var other = feature;
  ZELMathPoint ends[2], start, end;
  ZELMathVector sides[2], fromStart, fromEnd;
  // At (50, 0, 0) the outward direction is +x. Side 0 puts the material outside, 1 and 2 report it
  // inwards, and the second direction is the opposite of the first.
  for (const auto& [side, outwards] : {std::pair(0, 1), {1, -1}, {2, -1}}) {
    EXPECT_EQ(other->SetExtrudeType(side), S_OK);
    EXPECT_EQ(other->GetMaterialSideDirections(ends, sides), S_OK);
    EXPECT_LT(ends[0].DistanceTo({50, 0, 0}), 1e-9);
    EXPECT_NEAR(sides[0].x, outwards, 1e-9);
    EXPECT_NEAR(sides[1].x, -outwards, 1e-9);
  }
  EXPECT_EQ(other->GetLimitReference(start, end, fromStart, fromEnd), S_OK);
  // The two limit directions point at each other, from the start up and from the end down.
  EXPECT_NEAR(fromStart.z, 1, 1e-9);
  EXPECT_NEAR(fromEnd.z, -1, 1e-9);

  // What is not known there leaves the value as it is, and sets the first one.
  int value = 7;
  wall->SetUnfoldReference(ZELIJov_RolledWall::Point);
  // The call succeeds although it writes nothing, so a caller must give the variable a value
  // beforehand.
  EXPECT_EQ(other->GetUnfoldReference(value), S_OK);
  EXPECT_EQ(value, 7);
  EXPECT_EQ(other->SetUnfoldReference(3), S_OK);
  EXPECT_EQ(other->GetUnfoldReference(value), S_OK);
  EXPECT_EQ(value, ZELIJov_RolledWall::Start);
  other->SetStartLimitType(-1);
  EXPECT_EQ(other->GetStartLimitType(value), S_OK);
  EXPECT_EQ(value, ZELIJov_Extrude::Dimension);

  ZELISpecObject_var empty;
  // Without a profile there is no arc to take points or directions from, so both calls have to
  // fail.
  ASSERT_EQ(part.GetFactory()->CreateRolledWall(part.GetPart(), empty), S_OK);
  EXPECT_TRUE(FAILED(ZELIJovInternalRolledWall_var(empty)->GetMaterialSideDirections(ends, sides)));
  EXPECT_TRUE(FAILED(ZELIJovInternalRolledWall_var(empty)->GetLimitReference(start, end, fromStart, fromEnd)));
}
