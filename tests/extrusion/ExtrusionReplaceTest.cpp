/*
 * Checks how an extrusion feature treats its inputs: which replacements it accepts, what survives
 * them, and how inputs and limits are reported to callers. The fixture joins an extrusion to the
 * end of a plate, and the tests edit it through its interfaces, update the part and look at the
 * outcome. Features are often picked again after an edit, which also shows that the extrusion
 * recognises the same face or corner behind a new pick.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELSpecExtensions.h"
#include "extrusion/ExtrusionPart.h"
#include "interfaces/ZELIJovInternalExtrusion.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/FeatureDescription.h"
#include <gtest/gtest.h>
#include <map>

namespace {

// A flange of 20 in the plane of a plate of 100 x 60, then 30 upwards.
class ExtrusionInputs : public testing::Test
{
protected:
  // The members are built first, so plate and extrusion exist here. EXPECT is used because the
  // fatal ASSERT macros return from the function, which a constructor does not permit.
  ExtrusionInputs()
  {
    extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
    extrusion->InvertDirection();
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  }

  // The old element tells which entry of a list is to go; the profile is a single input and can be
  // replaced without naming it.
  HRESULT Replace(const char* attribute, ZELBaseUnknown_var by, const ZELISpecObject_var& old = {})
  {
    return ZELIReplace_var(extrusion)->Replace(attribute, by, old);
  }

  // Updates the part before counting, so it also applies the edits made since the last call. One
  // domain means that plate and extrusion are joined, two that they are torn apart.
  int CountSheets()
  {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    return part.Folded()->GetNumberOfDomains();
  }

  SheetPart part;
  // The order of these members matters: the plate needs the part, and the extrusion starts at x =
  // 100, where the plate ends.
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion =
    AddExtrusion(part, Polyline({{0, 0}, {20, 0}, {20, 30}}), {.origin = {100, 0, 0}, .vertical = {0, 0, 1}});
};

}

TEST_F(ExtrusionInputs, TearWhereTheDesignerWants)
{
  const auto pickEnd = [&] { return PickFace(plate, {100, 30, 1}); };
  const ZELISpecObject_var end = pickEnd(), side = PickFace(plate, {50, 0, 1});
  EXPECT_EQ(CountSheets(), 1);
  EXPECT_EQ(extrusion->AddTearFace(end), S_OK);
  EXPECT_EQ(extrusion->AddTearFace(pickEnd()), S_OK);      // the same again
  EXPECT_EQ(CountSheets(), 2);

  EXPECT_EQ(Replace("Extrude_TearFacesList", side, plate), E_FAIL);            // not listed
  EXPECT_EQ(CountSheets(), 2);
  EXPECT_EQ(Replace("Extrude_TearFacesList", side, end), S_OK);
  // The extrusion does not join the plate along this side, so the tear closes. It also shows that
  // adding the end twice listed it once: a second entry would have stayed behind and kept two
  // sheets.
  EXPECT_EQ(CountSheets(), 1);
  EXPECT_EQ(Replace("Extrude_TearFacesList", pickEnd(), side), S_OK);
  EXPECT_EQ(CountSheets(), 2);

  EXPECT_EQ(extrusion->RemoveTearFace(PickFace(plate, {50, 60, 1})), E_FAIL);
  // A new pick of the same face has to match the listed one.
  EXPECT_EQ(extrusion->RemoveTearFace(pickEnd()), S_OK);   // picked anew
  EXPECT_EQ(CountSheets(), 1);

  const ZELISpecObject_var back = PickFace(plate, {50, 60, 1});                // where the sheet ends as well
  extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
  EXPECT_EQ(extrusion->SetLimit(1, back), S_OK);
  EXPECT_EQ(extrusion->AddTearFace(back), S_OK);
  // The face now has two roles, and leaving the list of tear faces must not take it away as the
  // limit; the update that follows still depends on it.
  EXPECT_EQ(extrusion->RemoveTearFace(back), S_OK);
  EXPECT_EQ(CountSheets(), 1);
}

TEST_F(ExtrusionInputs, AreReplacedOnlyByWhatFits)
{
  const auto judge = [&](const ZELISpecObject_var& sketch) {
    sketch->Update();
    ZELUnicodeString message;
    // Neither verdict is -1, so a call that leaves the value untouched fails the comparisons
    // below. A message is expected exactly when the element is refused.
    int valid = -1;
    ZELIReplace_var(extrusion)->IsElementValidForReplace("Extrude_Profile", sketch, message, valid, {});
    EXPECT_EQ(message.empty(), valid == 1);
    return valid;
  };
  // A closed outline is refused, the open Zed is accepted.
  EXPECT_EQ(judge(part.AddSketch(Rectangle(10, 10))), 0);
  const ZELISpecObject_var sketch = part.AddSketch(Zed(), {.origin = {0, 0, 100}});
  EXPECT_EQ(judge(sketch), 1);
  ASSERT_EQ(Replace("Extrude_Profile", sketch), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);       // with a new fixed point

  // The value of a corner goes to another one.
  ZELISpecObject_var parameter;
  // The sketch lies at z = 100 while the picks use z = 0. That adds the same offset to each
  // candidate, so the nearest corner is still the right one.
  const ZELISpecObject_var first = PickInProfile(extrusion, {40, 0, 0}, 0), second = PickInProfile(extrusion, {40, 30, 0}, 0);
  ASSERT_EQ(extrusion->SetLocalKFactor(first, 0.3, parameter, 1), S_OK);
  // Refused because the sketch given as the old element has no value of its own in the list.
  EXPECT_EQ(Replace("Extrude_CellsForKFactor", second, sketch), E_FAIL);
  EXPECT_EQ(Replace("Extrude_CellsForKFactor", PickInProfile(extrusion, {20, 0, 0}, 1), first), E_FAIL);          // a straight line
  ASSERT_EQ(Replace("Extrude_CellsForKFactor", second, first), S_OK);
  ZELListPtrZELCell bends;
  ZELRawColldouble values;
  extrusion->GetLocalKFactors(bends, values);
  // The value moved with the replacement: there is still one entry, now at the corner with y = 30.
  ASSERT_EQ(values, ZELRawColldouble({0.3}));
  const ZELMathPoint corner = PointOf(bends[1]);
  EXPECT_NEAR(corner.y, 30, 1e-9);
  const ZELISpecObject_var other = PickInProfile(extrusion, {40, 0, 0}, 0);
  extrusion->SetLocalKFactor(other, 0.2, parameter, 1);
  // Accepting this would leave two values, 0.3 and 0.2, on the same bend.
  EXPECT_EQ(Replace("Extrude_CellsForKFactor", PickInProfile(extrusion, {40, 30, 0}, 0), other), E_FAIL);         // has a value already
}

// The same profile, drawn anew.
TEST_F(ExtrusionInputs, LeaveBendValuesAndFlangesWhereTheyAre)
{
  ZELISpecObject_var parameter, old;
  // The profile starts at x = 100 and its first line is 20 long, which puts the corner at x = 120.
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {120, 0, 0}, 0), 0.1, parameter, 1), S_OK);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extrusion, {120, 30, 30}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // Measured before the replacement, since the flat part is built anew afterwards.
  const ZELMeasure before(part.Flat());
  extrusion->GetProfile(old);
  ASSERT_EQ(Replace("Extrude_Profile", part.AddSketch(Polyline({{0, 0}, {20, 0}, {20, 30}}), {.origin = {100, 0, 0}, .vertical = {0, 0, 1}}), old),
            S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion) << ErrorOf(flange);
  // The flat size in x contains the allowance of the bend, so it reveals whether the value 0.1
  // reached the new corner; the flange has to find its edge again too.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, before.size.x, 1e-6);
}

TEST_F(ExtrusionInputs, AreListedWithTheirRoles)
{
  ZELISpecObject_var profile, length;
  extrusion->GetProfile(profile);
  extrusion->GetLengthParm(1, length);
  ZELSmAttrWithRoleList parents;
  ASSERT_EQ(ZELISmSpecScan_var(extrusion)->RetrieveRequiredParentsWithRoles(parents), S_OK);
  std::map<ZELUnicodeString, ZELISpecObject_var> roles;
  // If a role occurs twice, the last element wins. A role that is absent yields a null element in
  // the comparisons below, which then differs from the real input.
  for (const auto& [element, role, text] : parents) roles[role] = element;
  EXPECT_EQ(roles["Profile"], profile);
  EXPECT_EQ(roles["Length at the end"], length);
  ZELListPtrZELSmPrimitiveAttrInfo values;
  ZELISmSpecScan_var(extrusion)->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In);
  // Going right and then up, the profile has its left side above the first line.
  EXPECT_TRUE(std::ranges::any_of(values, [](const ZELSmPrimitiveAttrInfo& value) {
    return value.GetAttrRole() == "Side of the sheet" && value.GetAttrValueStr() == "Left of the profile";
  }));
}

TEST_F(ExtrusionInputs, AreReadByOtherProducts)
{
  const ZELIJovInternalExtrusion_var sheet = extrusion;
  ZELMathPoint ends[2], start, end;
  ZELMathVector sides[2], startDirection, endDirection;
  ASSERT_EQ(sheet->GetMaterialSideDirections(ends, sides), S_OK);
  EXPECT_NEAR(ends[0].DistanceTo({100, 0, 0}), 0, 1e-9);
  EXPECT_NEAR((sides[0] - ZELMathVector(0, 0, 1)).Norm(), 0, 1e-9);            // the sheet lies above the line
  ASSERT_EQ(sheet->GetLimitReference(start, end, startDirection, endDirection), S_OK);
  // The profile lies in the plane of x and z, so the sheet grows along y.
  EXPECT_NEAR((endDirection - ZELMathVector(0, 1, 0)).Norm(), 0, 1e-9);
  sheet->SetEndLimitType(ZELIJov_Extrude::UpToPlane);
  const double origin[] = {0, 45, 0}, first[] = {1, 0, 0}, second[] = {0, 0, 1};
  // The plane is spanned by x and z at y = 45, square to the direction of the sheet.
  sheet->SetEndLimit(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, first, second));
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ASSERT_EQ(sheet->GetLimitReference(start, end, startDirection, endDirection), S_OK);
  // The start of the profile, (100, 0, 0), carried along y to the plane. The reference is read
  // again after the update because the limit has moved.
  EXPECT_NEAR(end.DistanceTo({100, 45, 0}), 0, 1e-9);
}
