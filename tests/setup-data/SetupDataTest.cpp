/*
 * Checks how tables are found in a company's folder, tested for faults and turned into rules on a
 * part. The fixture points both environment variables to a new temporary folder; Sheet writes a
 * table there and reads it back through ZELSetupData, and the tests hand it to the check in
 * question. The messages are compared word for word, with rows counted from 1 including the row of
 * names.
 */
#include "document/ZELFeatCont.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELOMModule.h"
#include "setup-data/ZELISetupDataFormatChecker.h"
#include "setup-data/ZELSetupData.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>

namespace {

// A company's folder.
class SetupData : public testing::Test
{
protected:
  // The variables belong to the whole process and some tests change them, so they are set anew for
  // each test. The folder is a member and exists before this body runs.
  SetupData()
  {
    setenv("ZELSmSetupData", folder.GetPath().c_str(), 1);
    setenv("ZELSmStandardTables", folder.GetPath().c_str(), 1);
  }

  // Writes over an earlier table of the same name, so a test can try several contents in turn. If
  // the table cannot be read, the test fails but goes on with the sheet it got.
  ZELIPwuSheet_var Sheet(const char* name, std::string_view content)
  {
    folder.Write(std::string(name) + ".csv", content);
    ZELIPwuSheet_var sheet;
    EXPECT_EQ(ZELSetupData::FindSheet(std::string("ZELJovResources|") + name, sheet, message), S_OK) << message;
    return sheet;
  }

  TemporaryFolder folder;
  ZELUnicodeString message;
};

}

TEST_F(SetupData, LiesInTheCompanysFolderOnly)
{
  ZELIPwuSheet_var sheet;
  EXPECT_TRUE(ZELOmyOnlineOfflineSwitch::IsOnline());
  EXPECT_TRUE(Sheet("JovDefaultValues", "Thickness\n2\n"));
  EXPECT_EQ(ZELSetupData::FindStandard("JovDefaultValues", sheet, message), S_OK);

  // A table the company does not have is reported as E_FAIL with an empty message, which tells it
  // apart from a faulty one.
  EXPECT_EQ(ZELSetupData::FindSheet("ZELJovResources|JovPLMRuleSet", sheet, message), E_FAIL);
  EXPECT_EQ(message, "");                                  // the company has none
  // This path leaves the folder and comes back to a file that exists. It must be refused for the
  // way it is written, not because nothing is there.
  const std::string outside = "../" + folder.GetPath().filename().string() + "/JovDefaultValues";
  EXPECT_EQ(ZELSetupData::FindStandard(outside, sheet, message), E_FAIL);
  EXPECT_EQ(ZELSetupData::FindStandard("Copper", sheet, message), E_FAIL);
  EXPECT_EQ(message, "Copper.csv: no such file");
  folder.Write("Broken.csv", "A;A\n");
  EXPECT_EQ(ZELSetupData::FindStandard("Broken", sheet, message), E_FAIL);
  EXPECT_EQ(message, "Broken.csv: the column \"A\" is there twice");

  // Takes effect at once, so the setting is read at each search and not kept from the first one.
  setenv("ZELSmStandardTables", "/nowhere", 1);
  EXPECT_EQ(ZELSetupData::FindStandard("Steel", sheet, message), E_FAIL);
  EXPECT_EQ(message, "Steel.csv is not found: the setting \"ZELSmStandardTables\" names no folder: \"/nowhere\"");
  // The file still lies in the folder, but without this setting the program counts as offline and
  // finds no sheet.
  unsetenv("ZELSmSetupData");
  EXPECT_FALSE(ZELOmyOnlineOfflineSwitch::IsOnline());
  EXPECT_EQ(ZELSetupData::FindSheet("JovDefaultValues", sheet, message), E_FAIL);
}

TEST_F(SetupData, ChecksDefaultValues)
{
  // An empty text stands for success. The first table has a unit in a column name and decimal
  // commas; the second has one row of values too many.
  const std::pair<const char*, const char*> cases[] = {
    {"Thickness (mm);BendRadius;KFactor;BendExtremityType\n1,5;3;0,44;Round relief\n", ""},
    {"Thickness\n1\n2\n", "JovDefaultValues.csv, row 3: there can be only one row of values"},
  };
  for (const auto& [content, expected] : cases) {
    int columns = 0;
    ZELListValZELUnicodeString names;
    EXPECT_EQ(FAILED(ZELSetupData::CheckDefaultValues(Sheet("JovDefaultValues", content), columns, names, message)), *expected != 0);
    EXPECT_EQ(message, expected);
    // Must hold for the faulty table too.
    EXPECT_EQ(names.Size(), columns);
  }
}

TEST_F(SetupData, ChecksCatalogues)
{
  // An empty file is enough, since the check asks only whether it exists.
  folder.Write("Square.brep", "");
  EXPECT_EQ(ZELSetupData::CheckCatalog(Sheet("CutoutProfilesCatalog", "Name;File\nSquare;Square.brep\n"), message), S_OK) << message;
  // Both faults of row 3 are reported in one message, a line for each.
  EXPECT_EQ(ZELSetupData::CheckCatalog(Sheet("CutoutProfilesCatalog", "Name;File\nA;Square.brep\nA;Round.brep\n"), message), E_FAIL);
  EXPECT_EQ(message, "CutoutProfilesCatalog.csv, row 3, column 1 (Name): \"A\" is there twice\n"
                     "CutoutProfilesCatalog.csv, row 3, column 2 (File): there is no file \"Round.brep\"");
  EXPECT_EQ(ZELSetupData::CheckCatalog(Sheet("CutoutProfilesCatalog", "Name\nA\n"), message), E_FAIL);
  EXPECT_EQ(message, "CutoutProfilesCatalog.csv: the column \"File\" is missing");
}

TEST_F(SetupData, RulesDriveTheParametersOfAPart)
{
  const ZELFeatCont_var container = ZELMake<ZELFeatCont>();
  const ZELISpecObject_var part =
    ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::FindByPath("`SHM_PartParameters`@`ZELSmNewCatalogueStartUps.feat`"), container);
  const ZELIPwuParmFactory_var factory = container;
  // Lengths are given in metres here, while the formulas and the stored values below are in
  // millimetres: 0.002 is a thickness of 2 mm.
  const ZELIPwuParm_var thickness = factory->CreateLength("Thickness", 0.002), radius = factory->CreateLength("DefaultBendRadius", 0.001);
  // The rules find a parameter by its name among the descendants of the part, so both must be
  // there before the import.
  for (const ZELIPwuParm_var& parameter : {thickness, radius}) ZELIDescendants_var(part)->Append(parameter);

  // Only row 3 is sound. Row 2 misspells a name, row 4 would close a circle with row 3, and row 5
  // names a parameter that does not exist.
  const ZELIPwuSheet_var rules = Sheet("JovPLMRuleSet", "Parameter;Formula\n"
                                                        "Thickness;2*Thikness\n"
                                                        "DefaultBendRadius;max(2*Thickness, 3mm)\n"
                                                        "Thickness;DefaultBendRadius/2\n"
                                                        "Colour;1\n");
  const char* const faults =
    "JovPLMRuleSet.csv, row 2, column 2 (Formula): Thickness rule: character 3 of \"2*Thikness\": there is no \"Thikness\"\n"
    "JovPLMRuleSet.csv, row 4, column 2 (Formula): Thickness rule: Thickness would depend on itself.\n"
    "JovPLMRuleSet.csv, row 5, column 1 (Parameter): there is no parameter \"Colour\"";
  EXPECT_EQ(ZELSetupData::ImportRules(rules, part, message), E_FAIL);
  EXPECT_EQ(message, faults);

  const ZELIParmAsStored_var stored = radius;
  // The sound rule works although the import failed as a whole: max(2 * 2, 3) = 4.
  EXPECT_EQ(stored->GetStoredValue(), 4);
  // The rule stays active: a thickness of 1 mm gives max(2, 3) = 3.
  thickness->Valuate(0.001);
  EXPECT_EQ(stored->GetStoredValue(), 3);

  // A parameter can follow one rule only. The second is refused and the value stays 3, where the
  // new formula would give 1.
  EXPECT_EQ(ZELSetupData::ImportRules(Sheet("JovPLMRuleSet", "Parameter;Formula\nDefaultBendRadius;Thickness\n"), part, message), E_FAIL);
  EXPECT_EQ(message, "JovPLMRuleSet.csv, row 2, column 1 (Parameter): DefaultBendRadius follows \"DefaultBendRadius rule\" already");
  EXPECT_EQ(stored->GetStoredValue(), 3);
}

TEST_F(SetupData, AsksTheCheckerOfTheFile)
{
  // The checker comes from a module that has to be loaded before the first check.
  ASSERT_TRUE(ZELOMModule::Load("ZELTestChecker", message)) << message;
  EXPECT_EQ(ZELSetupData::Check("ZELJovResources|ThicknessStd", message), S_OK);         // the company has none
  // The first value, with a decimal comma, is accepted. The 0 and the word are reported together,
  // each with its row.
  folder.Write("ThicknessStd.csv", "Thickness (in)\n0,5\n0\nthin\n");
  EXPECT_EQ(ZELSetupData::Check("ZELJovResources|ThicknessStd", message), E_FAIL);
  EXPECT_EQ(message, "ThicknessStd.csv, row 3, column 1 (Thickness): 0 is not allowed, it must be more than 0\n"
                     "ThicknessStd.csv, row 4, column 1 (Thickness): \"thin\" is not a number");
  folder.Write("ThicknessStd.csv", "Thickness\n");
  EXPECT_EQ(ZELSetupData::Check("ZELJovResources|ThicknessStd", message), E_FAIL);
  EXPECT_EQ(message, "ThicknessStd.csv: there are no values below the names of the columns");
  folder.Write("ThicknessStd.csv", "Thickness\n0.5\n");
  EXPECT_EQ(ZELSetupData::Check("ZELJovResources|ThicknessStd", message), S_OK) << message;
}
