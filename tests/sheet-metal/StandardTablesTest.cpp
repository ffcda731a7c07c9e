/*
 * Checks how tables in CSV files drive a part, its bends and its stamps. The fixture makes a
 * folder of its own, points the environment variable at it and removes it at the end. Create
 * writes a file there and has the part's parameter root load it, so each call also changes which
 * table the part uses. The tests then choose rows or look up values and compare them with the text
 * of the file.
 */
#include "MetalBlocks.h"
#include "StampingSet.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/StandardTables.h"
#include "support/SpecDocument.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

class Standards : public testing::Test
{
protected:
  Standards()
  {
    std::filesystem::create_directories(folder);
    setenv("ZELSmStandardTables", folder.c_str(), 1);
    // MetalBlocks has already created the parameters when this runs, since members are built
    // before the constructor's body.
    part.parameters->GetKFactorObject(root);
  }
  ~Standards() override { std::filesystem::remove_all(folder); }

  ZELIDesignTable_var Create(const char* name, const char* content)
  {
    // The file has to be written first, because the table is found by its name in the folder. The
    // temporary stream closes it at the end of this statement.
    std::ofstream(folder / (name + std::string(".csv"))) << content;
    ZELIDesignTable_var table;
    // An ASSERT cannot be used in a function that returns a value, so callers that need the table
    // check it themselves.
    EXPECT_EQ(ZELISmManageStandardTables_var(root)->CreateDesignTable(name, name, "", table), S_OK);
    return table;
  }

  // The process number keeps test processes that run side by side out of each other's folder.
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("standards-" + std::to_string(getpid()));
  MetalBlocks part;
  ZELISpecObject_var root;
};

}

TEST_F(Standards, DriveThePartFromTheChosenRow)
{
  const ZELIDesignTable_var table = Create("Steel", "Thickness (mm);DefaultBendRadius;KFactor\n1,5;3;0,44\n2;4;0,4\n");
  ASSERT_TRUE(table);
  // Rows count from 1 below the heading. Row 1 reads 1,5;3;0,44, with decimal commas, and gives
  // the three values checked below.
  EXPECT_EQ(table->SetConfiguration(1), S_OK);
  double thickness = 0, radius = 0, kFactor = 0;
  part.parameters->GetThickness(thickness);
  part.parameters->GetDefaultBendRadius(radius);
  part.parameters->GetKFactor(kFactor);
  EXPECT_EQ(thickness, 1.5);
  EXPECT_EQ(radius, 3);
  EXPECT_EQ(kFactor, 0.44);
  EXPECT_TRUE(ZELISmManageStandardTables_var(root)->CheckStandardValidity("Steel", table));
  EXPECT_FALSE(ZELISmManageStandardTables_var(root)->CheckStandardValidity("Aluminium", table));

  // Another material takes its place.
  const ZELIDesignTable_var other = Create("Aluminium", "Thickness\n3\n");
  ZELIDesignTable_var own;
  EXPECT_EQ(part.parameters->GetDesignTable(own), S_OK);
  EXPECT_EQ(own, other);
  EXPECT_EQ(ZELISmManageStandardTables_var(root)->RemoveDesignTable(), S_OK);
  EXPECT_EQ(part.parameters->GetDesignTable(own), E_FAIL);
  // No row of the second table was chosen with SetConfiguration, and with that table gone the
  // thickness is still 1.5 from the first row of Steel.
  part.parameters->GetThickness(thickness);
  EXPECT_EQ(thickness, 1.5);
}

TEST_F(Standards, AreRefusedWithAReason)
{
  ZELIDesignTable_var table;
  const ZELISmManageStandardTables_var standards = root;
  const HRESULT status = standards->CreateDesignTable("Copper", "", "", table);
  EXPECT_EQ(status, E_FAIL);
  // The reason has to name the file that was looked for, so that the user knows what to supply.
  EXPECT_NE(Reason(status).find("Copper.csv"), ZELUnicodeString::npos);
  EXPECT_EQ(standards->CreateDesignTable("../" + folder.filename().string() + "/Steel", "", "", table), E_FAIL);
  EXPECT_FALSE(table);
}

TEST_F(Standards, GiveABendItsMeasuredValues)
{
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
  const ZELISmManageDesignTable_var measured = block;
  // Both variables start with values that the call must not leave to chance: having no table
  // counts as success, and found has to be cleared to say so.
  double value = -1;
  unsigned char found = 1;
  EXPECT_EQ(measured->GetKFactor(3.0, 2, 90, value, found), S_OK);             // without a table
  EXPECT_FALSE(found);

  ZELISpecAttrKey_var key;
  measured->GetBendTableKey(key);
  // The heading gives the thickness in centimetres, so 0,2 in the file matches the 2 millimetres
  // asked for below.
  ZELISpecAttrAccess_var(block)->SetSpecObject(
    key, Create("Bends", "Thickness (cm);Radius;OpenAngle;Deduction;KFactor\n0,2;3;90;-4;0,41\n0,2;3;120;-1,8;0,42\n"));
  // A radius that is 0.0005 off still meets its row, one that is 0.01 off does not. An angle of
  // 100 lies between the rows for 90 and 120 and finds nothing, so values are not interpolated.
  const struct
  {
    double radius, thickness, angle, kFactor, deduction;
    bool found;
  } cases[] = {
    {3, 2, 90, 0.41, -4, true}, {3.0005, 2, 120, 0.42, -1.8, true}, {3, 2, 100, 0, 0, false}, {3.01, 2, 90, 0, 0, false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << "radius " << each.radius << ", " << each.angle << " degrees");
    // Reset before each lookup, so that a miss is seen as 0 and not as the value of the case
    // before.
    value = 0;
    EXPECT_EQ(measured->GetKFactor(each.radius, each.thickness, each.angle, value, found), S_OK);
    EXPECT_EQ(found, each.found);
    EXPECT_EQ(value, each.kFactor);
    value = 0;
    EXPECT_EQ(measured->GetDeduction(each.radius, each.thickness, each.angle, value, found), S_OK);
    EXPECT_EQ(value, each.deduction);
  }
}

TEST_F(Standards, LinkAParameterWhoseColumnIsTaken)
{
  const ZELIDesignTable_var table = Create("Steel", "Thickness\n3\n");
  ZELISpecObject_var thickness;
  part.parameters->GetThicknessParm(thickness);
  const ZELISpecObject_var other = ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Other", 0.001);
  ZELListValZELISpecObject_var linked;
  // The thickness already has the column, so the other parameter is reported together with it. A
  // column that does not exist and the thickness paired with itself report nothing.
  ZELSmStandardTables::ConnectColumns(table, {{other, "Thickness"}, {other, "Unknown"}, {thickness, "Thickness"}},
                                      [&](const auto& parameter, const auto& driven) { linked.Append({parameter, driven}); });
  EXPECT_EQ(linked, (ZELListValZELISpecObject_var{other, thickness}));
}

TEST_F(Standards, ReachTheStampsWithTheNextUpdate)
{
  ZELUnicodeString message;
  ASSERT_TRUE(ZELOMModule::Load("ZELTestStamps", message)) << message;
  AddStampingSet(part.GetPart());
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 2);
  const auto stampFactory = ZELMake<ZELObject>("ZELJovStampFactory");
  // Gives the stamp a table of its own below it. The sheet comes from Create, which for the moment
  // also makes this the table of the part.
  const auto addStamp = [&](int kind) {
    ZELISpecObject_var stamp;
    ZELISmStampFactory_var(stampFactory)->CreateStamp(plate, kind, stamp);
    const ZELIPwuRelationFactory_var relations = part.GetContainer();
    ZELIDescendants_var(stamp)->Append(relations->CreateDesignTable("Stamp Table", "", Create("Stamps", "Thickness;Depth\n1;2\n")->GetSheet()));
    return stamp;
  };
  // The stamp that will refuse comes first, so the bead after it shows that one refusal does not
  // stop the others.
  const ZELISpecObject_var refusing = addStamp(19), bead = addStamp(16);
  // Has to come after the stamps: addStamp calls Create too, and the table created last is the one
  // the part uses.
  const ZELIDesignTable_var table = Create("Steel", "Thickness;BeadStd\n1,5;Bead 3\n2;Bead 4\n");
  for (const int row : {1, 2}) {
    table->SetConfiguration(row);
    EXPECT_EQ(part.Update(), 0);
    // Row 1 names Bead 3 and row 2 names Bead 4, hence row + 2.
    EXPECT_EQ(ZELISpecAttrAccess_var(bead)->GetString(Key("Standard")), "Bead " + std::to_string(row + 2));
  }
  // The refusal ends as a warning on the stamp, while the updates above still report no errors.
  EXPECT_TRUE(WarningsOf(refusing).Locate("no such stamp"));
}
