// The files in setup-data/, which every project starts with.
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalParameter.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIDesignTable.h"
#include "object-modeler/ZELOMModule.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/StandardTables.h"
#include "support/SheetPart.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// Checks the shipped tables and then flattens a real bend with them. The fixture loads the feature
// module and points two environment variables at the folder, which has to happen before a test
// makes its document or part. One test runs the checker on three tables by name. The other steps
// through the rows of two materials and compares the flat length with the deduction in the bend
// table that each row brings in.
class ShippedData : public testing::Test
{
protected:
  ShippedData()
  {
    ZELUnicodeString message;
    EXPECT_TRUE(ZELOMModule::Load("ZELJovDFeature", message)) << message;
    // Both paths are relative, so the tests must run in the folder that holds setup-data.
    setenv("ZELSmSetupData", "setup-data", 1);
    setenv("ZELSmStandardTables", "setup-data/standards", 1);
  }
  ~ShippedData() override
  {
    unsetenv("ZELSmSetupData");
    unsetenv("ZELSmStandardTables");
  }
};

}

TEST_F(ShippedData, PassesItsChecks)
{
  for (const char* const name : {"JovDefaultValues", "JovPLMRuleSet", "ThicknessStd"}) {
    ZELUnicodeString message;
    EXPECT_EQ(ZELSetupData::Check(ZELUnicodeString("ZELJovResources|") + name, message), S_OK) << message;
  }
}

TEST_F(ShippedData, FlattensABendByItsTable)
{
  ZELPrtDocument document;
  const ZELIJovInternalParameter_var parameters = document.GetPart();
  EXPECT_EQ(parameters->InitSheetMetalParameters(), S_OK);
  double thickness = 0, radius = 0;
  parameters->GetThickness(thickness);
  parameters->GetDefaultBendRadius(radius);
  EXPECT_EQ(thickness, 1.5);
  EXPECT_EQ(radius, 1.5);                                  // by the rule

  SheetPart part;
  const ZELISpecObject_var base = part.AddWall(Rectangle(50, 20));
  part.AddBend(base, part.AddWall(Rectangle(20, 30), {.origin = {50, 20, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}}));
  ZELISpecObject_var root;
  ZELISmParameter_var(part.GetPart())->GetKFactorObject(root);
  for (const char* const material : {"Steel", "Aluminium"}) {
    SCOPED_TRACE(material);
    ZELIDesignTable_var table;
    ASSERT_EQ(ZELISmManageStandardTables_var(root)->CreateDesignTable(material, material, "", table), S_OK);
    // Sheet row 1 holds the headings: a sheet of 4 rows has configurations 1 to 3, and
    // configuration 1 is sheet row 2.
    for (int row = 1; row < table->GetSheet()->GetRowCount(); ++row) {
      SCOPED_TRACE(table->GetSheet()->GetCell(row + 1, 1));
      EXPECT_EQ(table->SetConfiguration(row), S_OK);
      EXPECT_EQ(part.Update(), 0);
      ZELISpecObject_var bends;
      EXPECT_EQ(ZELIJovParameter_var(part.GetPart())->GetBendTable(bends), S_OK);
      const ZELIPwuSheet_var sheet = ZELIDesignTable_var(bends)->GetSheet();
      double deduction = 0;
      // Configuration 1 reads row 2, configuration 2 row 6 and configuration 3 row 10, so leaving
      // out an angle in a bend table shifts what is read here.
      ASSERT_EQ(sheet->GetNumber(4 * (row - 1) + 2, 4, deduction), S_OK);      // four angles for each thickness, 90 first
      EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 50 + 30 + deduction, 1e-6);
    }
  }
}
