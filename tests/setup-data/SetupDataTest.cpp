#include "knowledge/ZELPwuSheet.h"
#include "mechanical/ZELPrtDocument.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/PartParameters.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

class SetupData : public testing::Test
{
protected:
  SetupData()
  {
    std::filesystem::create_directories(folder);
    setenv("ZELSmSetupData", folder.c_str(), 1);
  }
  ~SetupData() override { std::filesystem::remove_all(folder); }

  ZELIPwuSheet_var Write(const std::string& name, const std::string& content)
  {
    std::ofstream(folder / (name + ".csv")) << content;
    ZELIPwuSheet_var sheet;
    ZELSetupData::FindSheet("ZELJovResources|" + name, sheet, message);
    return sheet;
  }

  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("setup-" + std::to_string(getpid()));
  ZELUnicodeString message;
  int columns = 0;
  ZELListValZELUnicodeString names;
};

}

TEST_F(SetupData, IsFoundByIdentifierAndOnlyInItsFolder)
{
  EXPECT_TRUE(Write("JovDefaultValues", "Thickness (mm)\n1,5\n"));
  EXPECT_FALSE(Write("Damaged", "Thickness;\"Radius\n1;2\n"));
  EXPECT_NE(message.find("Damaged.csv"), ZELUnicodeString::npos);

  std::ofstream(folder.string() + "-outside.csv") << "Thickness\n1\n";
  ZELIPwuSheet_var sheet;
  for (const std::string& id :
       {std::string("ZELJovResources|Missing"), "ZELJovResources|../" + folder.filename().string() + "-outside", std::string()}) {
    EXPECT_EQ(ZELSetupData::FindSheet(id, sheet, message), E_FAIL);
    EXPECT_EQ(message, "");
  }
  std::filesystem::remove(folder.string() + "-outside.csv");

  EXPECT_TRUE(ZELOmyOnlineOfflineSwitch::IsOnline());
  setenv("ZELSmSetupData", (folder / "JovDefaultValues.csv").c_str(), 1);
  EXPECT_FALSE(ZELOmyOnlineOfflineSwitch::IsOnline());
}

TEST_F(SetupData, IsRefusedWithThePlaceOfEachFault)
{
  using Check = std::function<HRESULT(const ZELIPwuSheet_var&)>;
  const Check defaults = [&](const auto& sheet) { return ZELSetupData::CheckDefaultValues(sheet, columns, names, message); };
  const Check thicknesses = [&](const auto& sheet) { return ZELSetupData::CheckThicknesses(sheet, columns, names, message); };
  const Check catalogue = [&](const auto& sheet) { return ZELSetupData::CheckCatalog(sheet, message); };
  const Check rules = [&](const auto& sheet) { return ZELSetupData::CheckRules(sheet, message); };
  std::ofstream(folder / "round.step") << "";
  const struct
  {
    const Check& check;
    const char *content, *fault;
  } cases[] = {{defaults, "Thickness (mm);KFactor\n1,5;0,4\n", ""},
               {defaults, "Thickness\n1\n2\n", "more than one row"},
               {thicknesses, "Thickness\n1\n2,5\n", ""},
               {thicknesses, "Thickness\n1\n0\n", "row 3, column 1 (Thickness): 0 is not allowed"},
               {thicknesses, "Thickness\n1x\n", "row 2, column 1 (Thickness): \"1x\" is not a number"},
               {thicknesses, "Radius\n1\n", "the column \"Thickness\" is missing"},
               {catalogue, "Name;File\nRound;round.step\n", ""},
               {catalogue, "Name;File\nRound;round.step\nRound;round.step\n", "row 3, column 1 (Name): \"Round\" is there twice"},
               {catalogue, "Name;File\nSquare;square.step\n", "there is no file \"square.step\""},
               {rules, "Parameter;Formula\nDefaultBendRadius;max(2*Thickness, 3mm)\n", ""},
               {rules, "Parameter;Formula\nDefaultBendRadius;2*Thicknes\n", "row 2, column 2 (Formula)"},
               {rules, "Parameter;Formula\nDefaultBendRadius;KFactor\n", "does not fit DefaultBendRadius"},
               {rules, "Parameter;Formula\nWidth;Thickness\n", "there is no parameter \"Width\""}};
  for (const auto& [check, content, fault] : cases) {
    SCOPED_TRACE(content);
    EXPECT_EQ(check(Write("Sheet", content)), *fault ? E_FAIL : S_OK);
    EXPECT_EQ(message.empty(), *fault == 0);
    EXPECT_NE(message.find(fault), ZELUnicodeString::npos) << message;
  }
}

TEST_F(SetupData, RulesDriveThePart)
{
  const ZELPrtDocument document;
  const ZELISmParameter_var parameters = document.GetPart();
  parameters->CreateParameters();
  ZELISpecObject_var root;
  parameters->GetKFactorObject(root);
  const ZELIPwuSheet_var rules =
    Write("JovPLMRuleSet", "Parameter;Formula\nKFactor;0.3+\nDefaultBendRadius;max(2*Thickness, 3mm)\n");
  EXPECT_EQ(ZELSetupData::ImportRules(rules, root, message), E_FAIL);          // one of them is broken; the other works
  EXPECT_NE(message.find("JovPLMRuleSet.csv, row 2"), ZELUnicodeString::npos) << message;

  for (const auto& [thickness, expected] : {std::pair(1.0, 3.0), {2.5, 5.0}}) {
    double radius = 0;
    parameters->SetThickness(thickness);
    parameters->GetDefaultBendRadius(radius);
    EXPECT_EQ(radius, expected);
  }
}
