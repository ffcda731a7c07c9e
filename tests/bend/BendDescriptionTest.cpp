// What the application reads of a bend: names, parameters, inputs and their roles.
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIParmPublisher.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/PartParameters.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

namespace {

// Gives each test a fresh part with two walls and a bend between them, together with the bend's
// ends and surface.
class DescribedBend : public testing::Test
{
protected:
  DescribedBend()
  {
    const ZELISpecObject_var base = part.AddWall(Rectangle(50, 20));
    // The second wall starts at the corner (50, 20, 0). Its horizontal runs against y, so its
    // width of 20 goes back to y = 0 along the base's edge at x = 50, and its height of 30 goes up
    // in z. Horizontal times vertical gives a normal of (-1, 0, 0), towards the base.
    bend = part.AddBend(base, part.AddWall(Rectangle(20, 30), {.origin = {50, 20, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}}));
    ZELIJovBend_var(bend)->GetExtremities(ends);
    ZELIJovBend_var(bend)->GetSurface(surface);
  }

  static std::vector<ZELUnicodeString> Published(const ZELISpecObject_var& object)
  {
    std::vector<ZELUnicodeString> names;
    ZELIParmPublisher_var(object)->VisitChildren([&](const ZELISpecObject_var& parameter) { names.push_back(ZELSpecNameOf(parameter)); }, 0);
    std::ranges::sort(names);
    return names;
  }

  // Declared first, so it is built before the references below and destroyed after them.
  SheetPart part;
  ZELISpecObject_var bend, surface;
  ZELListValZELISpecObject_var ends;
};

using Texts = std::vector<ZELUnicodeString>;

}

TEST_F(DescribedBend, NamesItsEnds)
{
  // Stops the test here on a wrong count, because the lines below index the list, which counts
  // from 1.
  ASSERT_EQ(ends.Size(), 2);
  EXPECT_EQ(ZELIWykCustomNaming_var(ends[1])->GetName(), "Left End");
  EXPECT_EQ(ZELIWykCustomNaming_var(ends[2])->GetName(), "Right End");
  EXPECT_FALSE(ZELIWykCustomNaming_var(ends[2])->HasUsualName());
  EXPECT_TRUE(ZELIWykCustomNaming_var(surface)->HasUsualName());

  // The ends of a jog have their usual names, unlike those of the bend from which it is made.
  ZELISpecObject_var jog;
  ASSERT_EQ(part.GetFactory()->CreateJog(bend, jog), S_OK);
  const ZELISpecAttrAccess_var access = jog;
  ZELISpecAttrKey* const key = access->GetAttrKey("Extremities");
  ASSERT_EQ(access->GetListSize(key), 2);
  EXPECT_TRUE(ZELIWykCustomNaming_var(access->GetSpecObject(key, 1))->HasUsualName());
}

TEST_F(DescribedBend, PublishesWhatItsDesignerMayChange)
{
  const ZELISmBendExtremityManageParam_var end = ends[1];
  // Type 2 publishes two parameters more than type 4. The same end is read twice, so the
  // difference comes from the type alone.
  end->SetType(2);
  const Texts withLengths = Published(ends[1]);
  end->SetType(4);
  const Texts withoutLengths = Published(ends[1]);
  EXPECT_EQ(withLengths.size(), withoutLengths.size() + 2);
  for (const ZELISpecObject_var& object : {surface, ends[1]}) EXPECT_FALSE(std::ranges::count(Published(object), "Activity"));
  EXPECT_TRUE(std::ranges::count(Published(surface), "BendSurf_OpenAngle")) << testing::PrintToString(Published(surface));
  ZELISpecObject_var openAngle;
  ZELIJovBendSurf_var(surface)->GetOpenAngleParm(openAngle);
  EXPECT_EQ(ZELIPwuParm_var(openAngle)->GetAccess(), 1);   // it follows from the walls
}

TEST_F(DescribedBend, ListsItsInputsWithTheirRoles)
{
  const ZELISmSpecScan_var scan = bend;
  ZELSmAttrWithRoleList parents;
  EXPECT_EQ(scan->RetrieveRequiredParentsWithRoles(parents), S_OK);
  Texts roles;
  for (const auto& entry : parents) roles.push_back(entry.role);
  // A count of exactly 1 catches a role that is listed twice as well as one that is missing.
  for (const char* const role : {"First support", "Second support", "K factor", "Open angle"})
    EXPECT_EQ(std::ranges::count(roles, role), 1) << role << " in " << testing::PrintToString(roles);

  ZELListPtrZELSmPrimitiveAttrInfo values;
  EXPECT_EQ(scan->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In), S_OK);
  Texts texts;
  // The list counts from 1, hence the loop up to and including Size().
  for (int place = 1; place <= values.Size(); ++place) texts.push_back(values[place].GetAttrName() + "=" + values[place].GetAttrValueStr());
  EXPECT_TRUE(std::ranges::count(texts, "Support_1=Wall.1")) << testing::PrintToString(texts);
  // Searches the joined text, so the word may occur neither in a name nor in a value.
  EXPECT_FALSE(std::ranges::count_if(texts, [](const auto& text) { return text.find("Orientation") != ZELUnicodeString::npos; }));
}

TEST_F(DescribedBend, KeepsTheInputsOfItsParts)
{
  for (const ZELISpecObject_var& object : {surface, ends[1]}) {
    // Starts at 1 so that the 0 expected below must have been written by the call.
    int answer = 1;
    EXPECT_TRUE(FAILED(ZELIReplacable_var(object)->IsAttributeReplaceable("BendExtremity_Type", {}, answer)));
    EXPECT_EQ(answer, 0);
    ZELUnicodeString message;
    // Set back to 1, since the first question left 0. This second question succeeds as a call and
    // gives its refusal in the answer, whereas the first one fails outright.
    answer = 1;
    EXPECT_EQ(ZELIReplace_var(object)->IsElementValidForReplace("BendSurf_FirstSupport", bend, message, answer, {}), S_OK);
    EXPECT_EQ(answer, 0);
  }
}

TEST(PastedBend, FollowsItsNewPart)
{
  // The source has values of its own, so a bend that still followed it would unfold to another
  // length.
  SheetPart source({.thickness = 5, .bendRadius = 8, .kFactor = 0.3}), target;
  source.AddWall(Rectangle(50, 20));
  const ZELISpecObject_var base = target.AddWall(Rectangle(50, 20));
  const ZELISpecObject_var wall = target.AddWall(Rectangle(20, 30), {.origin = {50, 20, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  ZELISpecObject_var feature;
  ASSERT_EQ(target.GetFactory()->CreateCylindricalBend(source.GetPart(), feature, 1), S_OK);       // a copy still hangs on its old part
  const ZELIJovBend_var bend = feature;
  bend->SetFirstSupport(base);
  bend->SetSecondSupport(wall);

  // Comes before the values are set: the bend has to follow later changes of the target, and the
  // later changes of the source must not reach it.
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(feature)->PostProcessPaste(), S_OK);
  const ZELISmParameter_var parameters = target.GetPart();
  parameters->SetThickness(1.5);
  parameters->SetDefaultBendRadius(2);
  parameters->SetKFactor(0.44);
  ZELIJovParameter_var(target.GetPart())->SetBendExtremityType(1);
  source.SetThickness(7);
  ZELISmParameter_var(source.GetPart())->SetKFactor(0.1);
  EXPECT_EQ(target.Update(), 0);
  // Thickness 1.5 and radius 2 take 3.5 off both walls: 50 + 30 - 7 = 73. The bend adds a quarter
  // turn at radius 2 + 0.44 * 1.5 = 2.66, about 4.178, so the flat part is about 77.178 long.
  EXPECT_NEAR(ZELMeasure(target.Flat()).size.x, 50 + 30 - 2 * 3.5 + 3.14159265358979 / 2 * (2 + 0.44 * 1.5), 1e-6);
  ZELListValZELISpecObject_var ends;
  bend->GetExtremities(ends);
  // The part counts its types from 0 and the end from 1, so the 1 set above is read as 2.
  EXPECT_EQ(ZELISmBendExtremityManageParam_var(ends[1])->GetType(), 2);
}

TEST(PastedBend, BringsTheParameterSetsThatItFollows)
{
  SheetPart part;
  part.AddWall(Rectangle(50, 20));
  ZELISpecObject_var bend;
  ASSERT_EQ(part.GetFactory()->CreateCylindricalBend(part.GetPart(), bend, 1), S_OK);
  const ZELISmParameter_var parameters = part.GetPart();
  ZELISmBendingParameters_var set;
  parameters->GetBendingParameters(set);
  ZELSpecObject_var(set)->Delete();                        // as in a part whose walls come from elsewhere
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(bend)->PostProcessPaste(), S_OK);
  // The set was deleted above, so success here shows that the paste has given the part one again.
  EXPECT_EQ(parameters->GetBendingParameters(set), S_OK);
}
