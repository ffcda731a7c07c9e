/*
 * Checks how a part's sheet-metal parameters are created, set, found and refused. The fixture
 * creates them in its constructor, so a TEST_F starts with a thickness of 2 and a bend radius of
 * 4, while the plain TESTs make their own document and start without parameters. AddWall supplies
 * a feature that depends on the thickness, which lets the tests watch a change travel from the
 * part to what is built on it. Lengths pass through these interfaces in millimetres, whereas the
 * parameter objects themselves are created in metres.
 */
#include "StampingSet.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/PartParameters.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

class PartParameters : public testing::Test
{
protected:
  PartParameters() { EXPECT_EQ(parameters->CreateParameters(), S_OK); }

  // A wall that holds the part's thickness, as the module makes it.
  ZELISpecObject_var AddWall()
  {
    ZELSHM_ForAllFactory factory;
    const ZELISpecObject_var wall = factory.InstanciateSHMStartUpByOsm(
      "ZELJovCatalogueStartUps.feat", "ZELJov_Wall", "`ZELJov_Wall_ExtFP`@`ZELJovCatalogueExtensions.feat`",
      "`ZELJov_Wall_ExtFD`@`ZELJovCatalogueExtensions.feat`", document.GetContainer());
    EXPECT_EQ(factory.InsertionFeature(document.GetContainer(), wall), S_OK);
    // The wall links to the very parameter object that the lookup finds for it, so a later
    // SetThickness on the part reaches the wall through this attribute.
    ZELISpecObject_var thickness;
    ZELSmSMParameters(wall).GetThicknessParm(thickness);
    ZELISpecAttrAccess_var(wall)->SetSpecObject(Key("Wall_Thickness"), thickness);
    return wall;
  }

  // Must stay above parameters: members are initialised in the order of their declaration, and
  // parameters is taken from the part in this document.
  ZELPrtDocument document;
  const ZELISmParameter_var parameters = document.GetPart();
};

}

TEST_F(PartParameters, PutsWhatFollowsThemOutOfDate)
{
  const ZELISpecObject_var wall = AddWall();
  EXPECT_EQ(ZELIPrtPart_var(document.GetPart())->GetCurrentFeature(), wall);
  // Without this step the wall could be out of date from the start, and the check after
  // SetThickness would prove nothing.
  BringUpToDate(wall);
  ASSERT_TRUE(wall->IsUpToDate());

  EXPECT_EQ(parameters->SetThickness(3), S_OK);
  EXPECT_FALSE(wall->IsUpToDate());
  double thickness = 0;
  EXPECT_EQ(ZELSmSMParameters(wall).GetThickness(thickness), S_OK);
  EXPECT_EQ(thickness, 3);
}

TEST_F(PartParameters, AreFoundFromEverywhereInThePart)
{
  const ZELISpecObject_var wall = AddWall();
  ZELISpecObject_var root;
  // The object that holds the K factor is one more place from which the lookup has to find the
  // same values.
  ASSERT_EQ(parameters->GetKFactorObject(root), S_OK);
  for (const ZELISpecObject_var& object : {document.GetPart(), root, wall, ZELIPrtPart_var(document.GetPart())->GetMainTool()}) {
    double thickness = 0, radius = 0;
    EXPECT_EQ(ZELSmSMParameters(object).GetThickness(thickness), S_OK);
    EXPECT_EQ(ZELSmSMParameters(object).GetDefaultRadius(radius), S_OK);
    EXPECT_EQ(thickness, 2);
    EXPECT_EQ(radius, 4);
  }

  const ZELPrtDocument plain;                              // without sheet metal
  // The 7 is a marker: a lookup that fails, for a null object as for a part without parameters,
  // has to leave the caller's variable as it was.
  double thickness = 7;
  for (const ZELISpecObject_var& object : {ZELISpecObject_var(), plain.GetPart()})
    EXPECT_EQ(ZELSmSMParameters(object).GetThickness(thickness), E_FAIL);
  EXPECT_EQ(thickness, 7);
  EXPECT_EQ(ZELISmParameter_var(plain.GetPart())->CheckParameters(), E_FAIL);
}

TEST_F(PartParameters, OfAnAssemblyOfItsOwnCountForAFeatureBelow)
{
  const ZELISpecObject_var secondary = ZELSpecCatalogue::Instanciate(
    ZELSpecCatalogue::FindByPath("`ZELSmParametersFeatureForTool`@`ZELSmNewCatalogueStartUps.feat`"), document.GetContainer());
  // The factory takes metres, so 0.0015 is the 1.5 that GetThickness reports in millimetres at the
  // end.
  const ZELISpecObject_var thickness = ZELIPwuParmFactory_var(document.GetContainer())->CreateLength("Thickness", 0.0015);
  ZELISpecAttrAccess_var(secondary)->SetSpecObject(Key("Thickness"), thickness);
  ZELIDescendants_var(document.GetPart())->Append(secondary);
  const ZELISpecObject_var wall = AddWall();
  // Below this second set the wall gets 1.5, although the part itself still answers 2.
  ZELIDescendants_var(secondary)->Append(wall);

  ZELSmSMParameters applying(document.GetPart());
  double millimetres = 0;
  applying.GetThickness(millimetres);
  EXPECT_EQ(millimetres, 2);
  // The same object is turned to another feature, so it has to look the parameters up again and
  // not answer with the 2 it found for the part.
  applying.SetFeature(wall);
  applying.GetThickness(millimetres);
  EXPECT_EQ(millimetres, 1.5);
}

TEST_F(PartParameters, TakeOnlyWhatCanBeMade)
{
  // Each case pairs a setter with its getter through pointers to members. Zero shows that the
  // limits differ: it is refused as a thickness but accepted as a bend radius.
  const struct
  {
    const char* name;
    HRESULT (ZELISmParameter::*set)(const double&);
    HRESULT (ZELISmParameter::*get)(double&);
    double good, bad;
  } cases[] = {{"thickness", &ZELISmParameter::SetThickness, &ZELISmParameter::GetThickness, 1.25, 0},
               {"bend radius", &ZELISmParameter::SetDefaultBendRadius, &ZELISmParameter::GetDefaultBendRadius, 0, -1},
               {"K factor", &ZELISmParameter::SetKFactor, &ZELISmParameter::GetKFactor, 0.44, 1.1}};
  for (const auto& [name, set, get, good, bad] : cases) {
    SCOPED_TRACE(name);
    double value = -1;
    EXPECT_EQ((parameters.Get()->*set)(good), S_OK);
    EXPECT_TRUE(FAILED((parameters.Get()->*set)(bad)));
    // Read after the refused value, so this also shows that a refusal keeps the last good one.
    EXPECT_EQ((parameters.Get()->*get)(value), S_OK);
    EXPECT_DOUBLE_EQ(value, good);
  }
}

TEST(PartWithoutParameters, SaysThatTheyComeFirst)
{
  const ZELPrtDocument document;
  const ZELISmParameter_var parameters = document.GetPart();
  // Stands before the failing call, whose error is then looked up by the status it returned.
  const ZELErrorScope scope;
  const HRESULT status = parameters->SetThickness(3);
  // This has to be an ASSERT, because the next line goes through the error pointer.
  ASSERT_TRUE(FAILED(status) && ZELError::ZELGetLastError(status));
  EXPECT_EQ(ZELError::ZELGetLastError(status)->GetNLSMessage(), "The part has no sheet-metal parameters yet: create them first.");
  EXPECT_EQ(parameters->CreateParameters(), S_OK);
  EXPECT_EQ(parameters->SetThickness(3), S_OK);
}

TEST_F(PartParameters, SetByHandNoLongerFollowARelation)
{
  ZELISpecObject_var radius, thickness;
  parameters->GetDefaultBendRadiusParm(radius);
  parameters->GetThicknessParm(thickness);
  // In the formula a1 is the first input, here the thickness, so a thickness of 3 gives a radius
  // of 6.
  const ZELIPwuRelation_var rule =
    ZELIPwuRelationFactory_var(document.GetContainer())->CreateFormula("Rule", "", "", radius, {thickness}, "2*a1");
  ASSERT_TRUE(rule);
  parameters->SetThickness(3);
  double value = 0;
  parameters->GetDefaultBendRadius(value);
  EXPECT_EQ(value, 6);

  // Setting the radius directly has to end the rule's hold on it. If the rule still applied, the
  // thickness of 1 would turn the radius into 2 instead of leaving 5.
  parameters->SetDefaultBendRadius(5);
  parameters->SetThickness(1);
  parameters->GetDefaultBendRadius(value);
  EXPECT_EQ(value, 5);
}

TEST_F(PartParameters, HaveASetWithAStandardForEachKindOfStamp)
{
  ZELISpecObject_var standard;
  AddStampingSet(document.GetPart());
  for (const ZELSmStampKind& stamp : ZELSmGetStampKinds())
    EXPECT_EQ(parameters->GetStampingStandardParm(stamp.kind, standard), S_OK);
  // No standard belongs to kind 20. The variable still holds the one found last in the loop, so
  // the check below shows that a failed lookup clears it.
  EXPECT_EQ(parameters->GetStampingStandardParm(20, standard), E_FAIL);
  EXPECT_FALSE(standard);
}

TEST(FeatureFactory, LeavesNothingBehindWithoutAStartUp)
{
  const ZELPrtDocument document;
  ZELListValZELBaseUnknown_var before, after;
  // The members of the container are counted before and after, so anything a failed call had left
  // there would show.
  document.GetContainer()->ListMembers(ZELISpecObject::ClassName(), before);
  ZELSHM_ForAllFactory factory;
  EXPECT_FALSE(factory.InstanciateSHMMiniStartUpByOsm("ZELJovCatalogueStartUps.feat", "Nothing", document.GetContainer()));
  // Here the wall's start-up does exist, as AddWall shows, but its first extension does not. The
  // failure thus concerns a later part of the request than in the call above.
  EXPECT_FALSE(factory.InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_Wall",
                                                  "`Nothing`@`ZELJovCatalogueExtensions.feat`",
                                                  "`ZELJov_Wall_ExtFD`@`ZELJovCatalogueExtensions.feat`", document.GetContainer()));
  EXPECT_EQ(factory.InsertionFeature(document.GetContainer(), nullptr), E_FAIL);
  document.GetContainer()->ListMembers(ZELISpecObject::ClassName(), after);
  EXPECT_EQ(after.Size(), before.Size());
}
