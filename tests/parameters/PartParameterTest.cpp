/*
 * Runs sheet metal parts against a company's CSV files and checks where thickness, bend radius, K
 * factor and bend extremity type come from. Company puts the files in a temporary folder and
 * points the settings there, which the tests do before they make the SheetPart; AddWall then
 * brings the values in, Read collects them and ReportsOf gathers the warnings. The tests rank the
 * sources: values drawn by the designer, a design table, a rule set and the sheet of defaults.
 * Others check the sheets without a part, and a part built with older parameters.
 */
#include "interfaces/ZELIJovInternalParameter.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIDesignTable.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELOMModule.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/StandardTables.h"
#include "support/SheetPart.h"
#include "support/TemporaryFolder.h"
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// A company's files, in place before the first part is begun.
class Company
{
public:
  Company()
  {
    // The folder member is constructed before this body and destroyed after the destructor's, so
    // the settings never outlive it.
    for (const char* const setting : kSettings) setenv(setting, folder.GetPath().c_str(), 1);
  }
  ~Company()
  {
    for (const char* const setting : kSettings) unsetenv(setting);
  }
  void Write(const char* name, std::string_view content) const { folder.Write(name, content); }

private:
  static constexpr const char* kSettings[] = {"ZELSmSetupData", "ZELSmStandardTables"};
  TemporaryFolder folder;
};

struct Values
{
  double thickness, radius, kFactor;
  int endType;
  // Compares the doubles exactly, without a tolerance, so expected values must match what the part
  // answers to the last bit.
  bool operator==(const Values&) const = default;
};

void PrintTo(const Values& values, std::ostream* out)
{
  *out << values.thickness << " mm, radius " << values.radius << " mm, K " << values.kFactor << ", ends " << values.endType;
}

Values Read(const ZELISpecObject_var& part)
{
  const ZELIJovInternalParameter_var parameters = part;
  Values values;
  parameters->GetThickness(values.thickness);
  parameters->GetDefaultBendRadius(values.radius);
  parameters->GetKFactor(values.kFactor);
  parameters->GetBendExtremityType(values.endType);
  return values;
}

// The warnings hang on the K factor object. Each is closed with a line break, which expected texts
// must include when compared whole.
ZELUnicodeString ReportsOf(const ZELISpecObject_var& part)
{
  ZELISpecObject_var holder;
  ZELISmParameter_var(part)->GetKFactorObject(holder);
  ZELUnicodeString all;
  for (const ZELUnicodeString& report : WarningsOf(holder)) all += report + "\n";
  return all;
}

}

TEST(PartParameters, ComeWithTheFirstWall)
{
  SheetPart part;
  const ZELIJovParameter_var parameters = part.GetPart();
  ZELISpecObject_var parm;
  EXPECT_TRUE(FAILED(parameters->GetBendExtremityTypeParm(parm)));
  part.AddWall(Rectangle(50, 20));
  EXPECT_EQ(Read(part.GetPart()), (Values{2, 3, 0.4, 0}));

  EXPECT_EQ(parameters->SetBendExtremityType(7), S_OK);
  EXPECT_TRUE(FAILED(parameters->SetBendExtremityType(8)));
  int type = -1;
  EXPECT_EQ(parameters->GetBendExtremityType(type), S_OK);
  EXPECT_EQ(type, 7);
  EXPECT_EQ(ZELIJovInternalParameter_var(part.GetPart())->SetBendExtremityType(12), S_OK);         // becomes 0
  EXPECT_EQ(Read(part.GetPart()).endType, 0);
  EXPECT_EQ(parameters->SetReliefRadialLength(2.5), S_OK);
  double length = 0;
  EXPECT_EQ(parameters->GetReliefRadialLength(length), S_OK);
  EXPECT_EQ(length, 2.5);

  // The old text shows that the call empties its output, on success as well as on the failure
  // below.
  ZELUnicodeString standard = "earlier";
  EXPECT_EQ(parameters->GetStampingStandard(16, standard), S_OK);
  EXPECT_EQ(standard, "");
  standard = "earlier";
  EXPECT_TRUE(FAILED(parameters->GetStampingStandard(20, standard)));
  EXPECT_EQ(standard, "");
  EXPECT_TRUE(FAILED(parameters->GetBendTable(parm)));
  EXPECT_FALSE(parm);
}

TEST(PartParameters, StartWithTheCompanysValues)
{
  struct
  {
    const char* sheet;
    // 0 leaves a value open for the company's sheet; a thickness above 0 counts as the designer's
    // choice.
    Sheet drawn;
    // In the first case 0,15 cm becomes 1.5 mm and Tangent becomes 4. Refused or absent cells fall
    // back to thickness 2, radius 4, K 0.5 and extremity type 0, as in the third case.
    Values expected;
    // Part of the expected warnings; empty means that there must be none.
    const char* report;
  } cases[] = {
    {"Thickness (cm);BendRadius;KFactor;BendExtremityType;Use a Thickness Table\n0,15;2;0,44;Tangent;1\n", {0, 0, 0}, {1.5, 2, 0.44, 4}, ""},
    {"Thickness;BendRadius\n1,5;2\n", {2, 0, 0}, {2, 2, 0.5, 0}, ""},  // the designer has chosen 2 mm
    {"Thickness;BendRadius;KFactor\n0;-1;1,2\n", {0, 0, 0}, {2, 4, 0.5, 0},
     "JovDefaultValues.csv, row 2, column 1 (Thickness): 0 is not allowed, it must be more than 0, so the Thickness \"0\" is not used.\n"
     "JovDefaultValues.csv, row 2, column 2 (BendRadius): -1 is not allowed, it must be more than 0, so the BendRadius \"-1\" is not used.\n"
     "JovDefaultValues.csv, row 2, column 3 (KFactor): 1,2 is not allowed, it must be at least 0 and at most 1, so the KFactor"},
    {"Thickness (ell);BendRadius\n0,06;2\n", {0, 0, 0}, {2, 2, 0.5, 0}, "ell"},
    {"Thicknes;BendRadius;BendExtremityType\n1;2;Tangnt\n", {0, 0, 0}, {2, 2, 0.5, 0},
     "JovDefaultValues.csv, row 1, column 1 (Thicknes): there is no column \"Thicknes\". Possible columns are: Thickness , BendRadius , "
     "KFactor , BendExtremityType , Use a Thickness Table.\n"
     "JovDefaultValues.csv, row 2, column 3 (BendExtremityType): \"Tangnt\" is not possible."},
    {"Thickness;BendRadius\n1;2\n2;3\n", {0, 0, 0}, {2, 4, 0.5, 0}, "one row of values"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.sheet);
    const Company company;
    company.Write("JovDefaultValues.csv", each.sheet);
    SheetPart part(each.drawn);
    part.AddWall(Rectangle(50, 20));
    EXPECT_EQ(Read(part.GetPart()), each.expected);
    const ZELUnicodeString reports = ReportsOf(part.GetPart());
    EXPECT_TRUE(*each.report ? reports.find(each.report) != ZELUnicodeString::npos : reports.empty()) << reports;

    // With the first sheet the part stands at 1.5 mm. The second initialisation answers S_FALSE
    // and leaves the 2 set here, so later changes survive it.
    ZELIJovInternalParameter_var(part.GetPart())->SetThickness(2);
    EXPECT_EQ(ZELIJovInternalParameter_var(part.GetPart())->InitSheetMetalParameters(), S_FALSE);
    EXPECT_EQ(Read(part.GetPart()).thickness, 2);          // only the first wall brings them
  }
}

TEST(PartParameters, SayThatTheCompanysFolderIsMissing)
{
  setenv("ZELSmSetupData", "/nowhere", 1);
  SheetPart part;
  part.AddWall(Rectangle(50, 20));
  // No Company cleans up here, so the setting is removed by hand before the expectation, and later
  // tests do not inherit it.
  unsetenv("ZELSmSetupData");
  EXPECT_EQ(ReportsOf(part.GetPart()), "The setting \"ZELSmSetupData\" names no folder: \"/nowhere\"\n");
}

TEST(PartParameters, AreAskedWhichRulesTheyTake)
{
  ZELUnicodeString message;
  ASSERT_TRUE(ZELOMModule::Load("ZELJovDFeature", message)) << message;
  // An empty fault marks a rule that must be accepted. 0mm-5mm is well formed but evaluates to -5
  // mm, so the limit is checked on the result.
  const std::pair<const char*, const char*> cases[] = {
    {"DefaultBendRadius;2*Thickness", ""}, {"DevelopType;2", ""}, {"KFactor;3", "KFactor: 3 is not allowed"},
    {"Thickness;0mm-5mm", "Thickness: -5 mm is not allowed"}, {"Thickness;2*Thikness", "there is no \"Thikness\""}};
  const Company company;
  for (const auto& [rule, fault] : cases) {
    company.Write("JovPLMRuleSet.csv", ZELUnicodeString("Parameter;Formula\n") + rule + "\n");
    EXPECT_EQ(SUCCEEDED(ZELSetupData::Check("ZELJovResources|JovPLMRuleSet", message)), !*fault) << rule;
    // Finding empty text succeeds in any message, so for accepted rules only the check above
    // counts.
    EXPECT_NE(message.find(fault), message.npos) << message;
  }
}

TEST(PartParameters, KeepWhatIsSetBeforeTheFirstWall)
{
  const Company company;
  company.Write("JovDefaultValues.csv", "Thickness;BendRadius\n1;1\n");
  company.Write("JovPLMRuleSet.csv", "Parameter;Formula\nDefaultBendRadius;3*Thickness\n");
  // With radius 0 drawn, the rule gives 3 * 1 = 3 and beats the sheet's 1. A drawn 4 or 5 stays,
  // although the rule would still give 3. Thickness 1 comes from the sheet.
  for (const auto& [drawn, radius] : {std::pair(0, 3), {4, 4}, {5, 5}}) {
    SheetPart part({0, double(drawn), 0.4});
    part.AddWall(Rectangle(50, 20));
    EXPECT_EQ(Read(part.GetPart()), (Values{1, double(radius), 0.4, 0}));
  }

  company.Write("Metal.csv", "Thickness;DefaultBendRadius\n2;4\n5;6\n");
  SheetPart part({2, 4, 0.4});
  ZELISpecObject_var holder;
  ZELISmParameter_var(part.GetPart())->GetKFactorObject(holder);
  ZELIDesignTable_var metal;
  // The table is attached before the first wall, and configuration 1 picks the row 2;4. The rule
  // would make the radius 3 * 2 = 6, yet 4 must remain.
  ASSERT_EQ(ZELISmManageStandardTables_var(holder)->CreateDesignTable("Metal", "Metal", "", metal), S_OK);
  metal->SetConfiguration(1);
  part.AddWall(Rectangle(50, 20));
  EXPECT_EQ(Read(part.GetPart()), (Values{2, 4, 0.4, 0}));
  EXPECT_EQ(ReportsOf(part.GetPart()), "");                // the rule steps back
  metal->SetConfiguration(2);                              // the table is still in use
  // The second row gives thickness 5 and radius 6, where the rule would give 15.
  EXPECT_EQ(Read(part.GetPart()), (Values{5, 6, 0.4, 0}));
}

// Builds a part by hand whose parameter stores the bend extremity type one higher than the
// interface reports it: 2 is read as 1, and setting 7 stores 8. A stored 0 still reads as 0.
TEST(OlderPart, KeepsAnswering)
{
  const SheetPart newer;
  const ZELIContainer_var container = newer.GetContainer();
  const ZELISpecObject_var part = ZELSHM_ForAllFactory().InstanciateSHMParameterStartUpByOsm("ZELSmNewCatalogueStartUps.feat", "ShePart", container);
  const ZELISpecAttrAccess_var access = part;
  const ZELIPwuParmFactory_var factory = container;
  const ZELIPwuParm_var type = factory->CreateInteger("BendExtremityType", 2);
  ZELPwuRange range;
  // These bounds exclude 8, so setting 7 succeeds only if the range does not stand in the way.
  range.SetBounds(0, ZELPwuRange::Included, 6, ZELPwuRange::Included);
  type->SetRange(range);
  access->SetSpecObject(access->GetAttrKey("BendExtremityType"), type);
  access->SetSpecObject(access->GetAttrKey("BeadStd"), factory->CreateString("BeadStd", "Small"));

  const ZELIJovParameter_var parameters = part;
  EXPECT_EQ(parameters->InitParameterSets(), S_OK);
  int found = -1;
  EXPECT_EQ(parameters->GetBendExtremityType(found), S_OK);
  EXPECT_EQ(found, 1);
  EXPECT_EQ(parameters->SetBendExtremityType(7), S_OK);    // newer than the parameter
  EXPECT_EQ(type->GetValue()->AsInteger(), 8);
  EXPECT_TRUE(FAILED(parameters->SetBendExtremityType(9)));
  EXPECT_EQ(type->GetValue()->AsInteger(), 8);
  type->Valuate(0);                                        // stored by an earlier release
  EXPECT_EQ(parameters->GetBendExtremityType(found), S_OK);
  EXPECT_EQ(found, 0);
  ZELUnicodeString standard;
  EXPECT_EQ(parameters->GetStampingStandard(16, standard), S_OK);
  EXPECT_EQ(standard, "Small");
  EXPECT_TRUE(FAILED(parameters->GetStampingStandard(21, standard)));
}

TEST(DefaultValues, AreChecked)
{
  // An empty text means the sheet must pass. The first one does with radius 0 and K factor 1,2, so
  // limits reported when a part takes its values are not applied by this check; empty cells pass
  // too.
  const std::pair<const char*, const char*> cases[] = {
    {"Thickness (in);BendRadius;KFactor;BendExtremityType;Use a Thickness Table\n0,06;0;1,2;Flat joint;1\n", ""},
    {"Thickness;KFactor;BendExtremityType\n;;\n", ""},
    {"Thickness\n1.5x\n", "JovDefaultValues.csv, row 2, column 1 (Thickness): \"1.5x\" is not a number, "
                          "so the Thickness \"1.5x\" is not used."},
    {"BendRadius (deg)\n2\n", "JovDefaultValues.csv, row 1, column 1 (BendRadius): \"deg\" is not a unit of a length, "
                              "so the BendRadius \"2\" is not used."},
    {"BendExtremityType\nRound\n", "JovDefaultValues.csv, row 2, column 1 (BendExtremityType): \"Round\" is not possible. "
                                   "Possible values are: Minimum with no relief , Square relief , Round relief , Linear , Tangent , "
                                   "Maximum , Closed , Flat joint."},
    {"Thickness\n1\n2\n", "JovDefaultValues.csv, row 3: there can be only one row of values"},
    {"Thickness;Thickness\n1;2\n", "JovDefaultValues.csv: the column \"Thickness\" is there twice"}};
  ZELUnicodeString message;
  ASSERT_TRUE(ZELOMModule::Load("ZELJovDFeature", message)) << message;
  const Company company;
  for (const auto& [sheet, expected] : cases) {
    company.Write("JovDefaultValues.csv", sheet);
    EXPECT_EQ(FAILED(ZELSetupData::Check("ZELJovResources|JovDefaultValues", message)), *expected != 0);
    EXPECT_EQ(message, expected);
  }
}
