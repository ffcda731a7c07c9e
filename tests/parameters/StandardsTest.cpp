// The part's standards table and what follows it: thickness, radius, K factor and the bend table.
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/StandardTables.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/SheetPart.h"
#include "support/TemporaryFolder.h"
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// Drives a small part with a standards table written on the spot and checks what follows from the
// chosen row. The fixture points the standards folder at a temporary one, puts two bend tables
// there and joins two walls by a 90 degree bend. A test writes Metal.csv through Use, chooses a
// row with SetConfiguration and updates the part; the effect shows in the flat length, the bend
// table in use and the messages. Faults in a bend table are read from the set of bending
// parameters, other warnings from the K factor object in root.
class PartStandards : public testing::Test
{
protected:
  PartStandards()
  {
    setenv("ZELSmStandardTables", folder.GetPath().c_str(), 1);
    // Cells are split by semicolons and numbers take a decimal comma. This row has both a
    // deduction and a K factor: the flat length follows the K factor of 0.3, while GetDeduction
    // reports the listed -4.
    folder.Write("SteelBends.csv", "Thickness;Radius;OpenAngle;Deduction;KFactor\n2;3;90;-4;0,3\n");
    folder.Write("AluminiumBends.csv", "Thickness;Radius;OpenAngle;KFactor\n2;3;90;0,5\n");
    base = part.AddWall(Rectangle(50, 20));
    flange = part.AddWall(Rectangle(20, 30), {.origin = {50, 20, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
    bend = part.AddBend(base, flange);
    ZELISmParameter_var(part.GetPart())->GetKFactorObject(root);
  }
  ~PartStandards() override { unsetenv("ZELSmStandardTables"); }

  // Writes Metal.csv anew and makes it the part's standards table, in place of an earlier one. It
  // chooses no row; the caller does that with SetConfiguration.
  ZELIDesignTable_var Use(std::string_view rows)
  {
    folder.Write("Metal.csv", rows);
    ZELIDesignTable_var table;
    EXPECT_EQ(ZELISmManageStandardTables_var(root)->CreateDesignTable("Metal", "Metal", "", table), S_OK);
    return table;
  }

  // The base lies along x and the flange unfolds in the same direction, so the x size holds both
  // walls and the bend.
  double FlatLength() { return ZELMeasure(part.Flat()).size.x; }
  ZELUnicodeString BendTable()
  {
    ZELISpecObject_var table;
    ZELIJovParameter_var(part.GetPart())->GetBendTable(table);
    return table ? ZELIDesignTable_var(table)->GetSheet()->GetSource() : "";
  }

  // A bend table that can't be used leaves its error on this set, not on the bend or the standards
  // table.
  ZELISpecObject_var ParametersOfBends()
  {
    ZELISmBendingParameters_var set;
    ZELISmParameter_var(part.GetPart())->GetBendingParameters(set);
    return set;
  }

  // Declared before the part, so that the folder is destroyed after it and the files outlive the
  // document that reads them.
  TemporaryFolder folder;
  SheetPart part;
  ZELISpecObject_var base, flange, bend, root;
};

}

TEST_F(PartStandards, GiveEachMaterialItsBendTable)
{
  ASSERT_EQ(part.Update(), 0);
  const double byKFactor = FlatLength();
  const ZELIDesignTable_var metal =
    Use("Thickness;DefaultBendRadius;BendTable\n2;3;SteelBends\n2;3;AluminiumBends\n2;3;Missing\n2;3;\n");
  ASSERT_TRUE(metal);
  // A quarter turn times 2 mm gives 3.1416 mm for each unit of K. Going from 0.4 to 0.3 shortens
  // the strip by 0.314 mm, and 0.5 lengthens it by as much.
  const double perK = 3.14159265358979 / 2 * 2;            // the strip grows by thickness x angle for each unit of K
  const struct
  {
    int row;
    const char* table;
    // Row 3 names a file that doesn't exist, so it keeps the aluminium table of the row before it.
    // Row 4 has an empty cell, which means no bend table and the part's own K factor of 0.4. Row 1
    // comes again to show that a table returns after there was none.
    double kFactor;
  } cases[] = {{1, "SteelBends.csv", 0.3}, {2, "AluminiumBends.csv", 0.5}, {3, "AluminiumBends.csv", 0.5}, {4, "", 0.4}, {1, "SteelBends.csv", 0.3}};
  for (const auto& [row, table, kFactor] : cases) {
    SCOPED_TRACE(row);
    metal->SetConfiguration(row);
    // Update counts the features that failed, so the comparison gives 1 for row 3 and 0 for the
    // others.
    EXPECT_EQ(part.Update(), row == 3);                    // the reason is on the set; the table in use stays
    EXPECT_EQ(BendTable(), table);
    EXPECT_NEAR(FlatLength(), byKFactor + (kFactor - 0.4) * perK, 1e-6);
  }
  EXPECT_EQ(ZELISmManageStandardTables_var(root)->RemoveDesignTable(), S_OK);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(BendTable(), "");
}

// A table lists one radius for each bend, and a cone has two.
TEST_F(PartStandards, GiveTheBendTableToCylindricalBends)
{
  Use("Thickness;DefaultBendRadius;BendTable\n2;3;SteelBends\n")->SetConfiguration(1);
  ASSERT_EQ(part.Update(), 0);
  const double bySteel = FlatLength();
  double deduction;
  EXPECT_EQ(ZELIJovCylindricalBend_var(bend)->GetDeduction(deduction), S_OK);
  EXPECT_EQ(ZELIJovBend_var(bend)->CreateSurface(ZELJovConicalBend, 1), S_OK);
  EXPECT_FALSE(ZELISmManageDesignTable_var(bend)->HasBendTableAttr());
  EXPECT_TRUE(FAILED(ZELIJovCylindricalBend_var(bend)->GetDeduction(deduction)));
  // Turning the cone back into a cylinder must bring the table back too, although no row is chosen
  // again.
  EXPECT_EQ(ZELIJovBend_var(bend)->CreateSurface(ZELJovCylindricalBend, 1), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  EXPECT_NEAR(FlatLength(), bySteel, 1e-6);
  EXPECT_EQ(ZELIJovCylindricalBend_var(bend)->GetDeduction(deduction), S_OK);
  EXPECT_NEAR(deduction, -4, 1e-6);
}

TEST_F(PartStandards, AreNotReplacedByATableWithFaults)
{
  const ZELIDesignTable_var metal = Use("Thickness;DefaultBendRadius;BendTable\n2;3;SteelBends\n2;3;Other\n");
  metal->SetConfiguration(1);
  ASSERT_EQ(part.Update(), 0);
  const double bySteel = FlatLength();
  // Row numbers in the messages count the headings as row 1. The same bend may be listed twice if
  // the values agree: -4 and -4,0 pass, and -4,2 in row 5 is refused. The last case has faults in
  // two rows and expects them in one message, so reading must go on after the first fault.
  const std::pair<const char*, const char*> cases[] = {
    {"Thickness;Rad;OpenAngle\n2;3;90\n", "Other.csv: the column \"Radius\" is missing\nOther.csv: a column \"Deduction\" or \"KFactor\" is missing"},
    {"Thickness;Radius;OpenAngle;Deduction\n2;3;90;4\n", "Other.csv, row 2, column 4 (Deduction): 4 mm is not allowed, it must be at least -5."},
    {"Thickness;Radius;OpenAngle;Deduction\n2;3;90;-4\n2;3;120;-2\n2;3;90;-4,0\n2;3;90;-4,2\n",
     "Other.csv, row 5, column 4 (Deduction): row 2 has another value for the same bend"},
    {"Thickness;Radius;OpenAngle;Deduction;KFactor\n2;3;;-4;1,3\n0;3;90;;\n",
     "Other.csv, row 2, column 3 (OpenAngle): \"\" is not a number\n"
     "Other.csv, row 2, column 5 (KFactor): 1,3 is not allowed, it must be at least 0 and at most 1\n"
     "Other.csv, row 3, column 1 (Thickness): 0 is not allowed, it must be more than 0"}};
  for (const auto& [content, expected] : cases) {
    folder.Write("Other.csv", content);
    metal->SetConfiguration(2);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(ParametersOfBends()).find(expected), ZELUnicodeString::npos) << ErrorOf(ParametersOfBends());
    EXPECT_EQ(BendTable(), "SteelBends.csv");
    // Compared exactly: a refused table must not move the flat pattern at all.
    EXPECT_EQ(FlatLength(), bySteel);
    // Going back to the good row clears the error, so that the next case starts from a part
    // without faults.
    metal->SetConfiguration(1);
    EXPECT_EQ(part.Update(), 0);
  }
}

TEST_F(PartStandards, SayWhichBendsTheirTableDoesNotList)
{
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var free = part.AddFlange(PickEdge(base, {0, 10, 2}), {.withBend = true});
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(base, {25, 0, 2})}, {.angle = 60});
  const ZELISpecObject_var profile = AddExtrusion(part, Polyline({{200, 0}, {230, 0}, {230, 30}}));
  ZELISpecObject_var rolled;
  part.GetFactory()->CreateRolledWall(part.GetPart(), rolled);
  ZELIJov_Extrude_var(rolled)->SetProfile(part.AddSketch(Arc({400, 0}, 20, 0, 180)), true, false, false);
  // SteelBends lists a radius of 3 alone, so with 3.5 the bends made above find no row and fall
  // back to the K factor.
  Use("Thickness;DefaultBendRadius;BendTable\n2;3,5;SteelBends\n")->SetConfiguration(1);
  ASSERT_EQ(part.Update(), 0);
  // Locate gives a position from 1, or 0 if the text is not among the warnings.
  const auto isTold = [](const ZELISpecObject_var& feature, int angle) {
    return WarningsOf(feature).Locate("SteelBends.csv lists no bend with a thickness of 2 mm, a radius of 3.5 mm and an open angle of " +
                                      std::to_string(angle) + "°. The K factor decides how long it is in the blank.") > 0;
  };
  EXPECT_TRUE(isTold(free, 90));
  EXPECT_EQ(WarningsOf(rolled).Size(), 0);                 // it may have any radius

  // The designer's own values need no table.
  using Type = ZELISmRootManageKFactor;
  for (const auto& [feature, angle] : {std::pair(bend, 90), {walls, 60}, {profile, 90}}) {
    SCOPED_TRACE(feature->GetLateType());
    EXPECT_TRUE(isTold(feature, angle));
    const ZELISmManageKFactor_var lengths = feature;       // the part has a K factor of 0.4 too
    // The first choice equals the part's K factor, so the length stays the same, yet the warning
    // must go because the value is now the feature's own. The other two agree with each other at
    // 90 degrees: 7.4 - 2 * (3.5 + 2) = -3.6.
    const std::function<void()> choices[] = {[&] { lengths->SetKFactor(0.4); },
                                             [&] { lengths->SetDevelopType(Type::ByAllowance), lengths->SetAllowance(7.4); },
                                             [&] { lengths->SetDevelopType(Type::ByDeduction), lengths->SetDeduction(-3.6); }};
    for (const auto& choose : choices) {
      choose();
      ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
      EXPECT_FALSE(isTold(feature, angle)) << &choose - choices;
    }
    // Both calls are part of the way back: the length is again decided by K, and K again comes
    // from the standard. The warning then returns, which also shows that the choices above had
    // silenced it.
    lengths->SetDevelopType(Type::ByKFactor);
    lengths->SetStandardKFactor(1);
    ASSERT_EQ(part.Update(), 0);
    EXPECT_TRUE(isTold(feature, angle));
  }
}

TEST_F(PartStandards, ChangeTheThicknessOfEveryWall)
{
  const ZELIDesignTable_var metal = Use("Thickness;DefaultBendRadius;KFactor;CircularCutoutStd;BeadStd\n1;1;0,4;C1;B1\n3;4;0,4;C3;B3\n");
  metal->SetConfiguration(2);
  ASSERT_EQ(part.Update(), 0);
  ExpectSolid(Folded(base), {.volume = 50 * 20 * 3, .size = {50, 20, 3}});
  ZELUnicodeString hole, bead;
  const ZELIJovParameter_var parameters = part.GetPart();
  EXPECT_EQ(parameters->ForwardToSmParameter(4, hole), S_OK);
  EXPECT_EQ(parameters->GetStampingStandard(16, bead), S_OK);
  EXPECT_EQ(hole + bead, "C3B3");

  // A stamp that carries a table of its own parameters follows too.
  ZELISpecObject_var stamp;
  int kind = 16;
  ZELISmStampFactory_var(ZELMake<ZELObject>("ZELJovStampFactory"))->CreateStamp(base, kind, stamp);
  const ZELIPwuRelationFactory_var relations = part.GetContainer();
  // The stamp gets a table made from the same sheet as the part's. When the part goes to row 1,
  // the stamp must take its standard from that row as well.
  ZELIDescendants_var(stamp)->Append(relations->CreateDesignTable("Stamp Parameters Table", "", metal->GetSheet()));
  metal->SetConfiguration(1);
  EXPECT_EQ(part.Update(), 0);
  const ZELISpecAttrAccess_var access = stamp;
  EXPECT_EQ(access->GetString(access->GetAttrKey("Standard")), "B1");

  // Without the table the values stay, and nothing drives them.
  EXPECT_EQ(ZELISmManageStandardTables_var(root)->RemoveDesignTable(), S_OK);
  ASSERT_EQ(part.Update(), 0);
  ExpectSolid(Folded(base), {.volume = 50 * 20 * 1, .size = {50, 20, 1}});
  ZELISpecObject_var thickness;
  ZELISmParameter_var(part.GetPart())->GetThicknessParm(thickness);
  // A parameter that still had a driving relation would be tied to a table that is gone.
  EXPECT_FALSE(ZELIPwuParm_var(thickness)->GetDrivingRelation());
  EXPECT_EQ(parameters->GetStampingStandard(16, bead), S_OK);
  EXPECT_EQ(bead, "B1");
}

TEST_F(PartStandards, LetADesignerSetSingleValues)
{
  const ZELIDesignTable_var metal = Use("Thickness;DefaultBendRadius;KFactor\n2;3;0,4\n1;2;0,3\n");
  metal->SetConfiguration(1);
  const ZELISmParameter_var parameters = part.GetPart();
  EXPECT_TRUE(FAILED(parameters->SetKFactor(1.5)));
  // A value set by hand replaces that of the row and survives an update; radius and K factor keep
  // what the row gave them.
  EXPECT_EQ(parameters->SetThickness(5), S_OK);
  ASSERT_EQ(part.Update(), 0);
  double thickness, radius, kFactor;
  const auto read = [&] { parameters->GetThickness(thickness), parameters->GetDefaultBendRadius(radius), parameters->GetKFactor(kFactor); };
  read();
  EXPECT_EQ(std::tuple(thickness, radius, kFactor), std::tuple(5, 3, 0.4));
  metal->SetConfiguration(2);
  ASSERT_EQ(part.Update(), 0);
  read();
  EXPECT_EQ(std::tuple(thickness, radius, kFactor), std::tuple(1, 2, 0.3));
  metal->SetConfiguration(1);
  parameters->SetThickness(5);
  // Choosing a row must write its values even if it is the current one. Skipping an unchanged row
  // would leave the 5 in place. No update is needed before reading.
  metal->SetConfiguration(1);                              // the same row again
  read();
  EXPECT_EQ(thickness, 2);
}

TEST_F(PartStandards, TakeTheirBendTableWithThem)
{
  const auto useSteel = [&] {
    const ZELIDesignTable_var metal = Use("Thickness;DefaultBendRadius;BendTable\n2;3;SteelBends\n");
    metal->SetConfiguration(1);
    EXPECT_EQ(part.Update(), 0);
    EXPECT_EQ(BendTable(), "SteelBends.csv");
    return metal;
  };
  useSteel();
  // No row is chosen here: replacing the standards table is enough to drop the bend table that the
  // old one brought in.
  Use("Thickness;DefaultBendRadius\n2;3\n");               // no column for bend tables
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(BendTable(), "");
  const ZELSpecObject_var deleted = useSteel();
  // Deleted as a plain object, not through RemoveDesignTable, and the bend table must go all the
  // same.
  deleted->Delete();
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(BendTable(), "");
}

TEST_F(PartStandards, FindABendTableThatIsThereNow)
{
  Use("Thickness;DefaultBendRadius;BendTable\n2;3;LateBends\n")->SetConfiguration(1);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(WarningsOf(root), ZELListValZELUnicodeString{"LateBends.csv: no such file\nUntil it can be used, bends are flattened by their K factor."});
  folder.Write("LateBends.csv", "Thickness;Radius;OpenAngle;Deduction\n2;3;90;-4\n");
  // Nothing is chosen again after the file is written, so an update has to look for a missing
  // table each time.
  EXPECT_EQ(part.Update(), 0) << ErrorOf(ParametersOfBends());
  EXPECT_EQ(BendTable(), "LateBends.csv");
}

// Its own update also asks the table that is chosen now.
TEST_F(PartStandards, ReachAFeatureThatIsUpdatedAlone)
{
  const ZELIDesignTable_var metal = Use("Thickness;DefaultBendRadius;BendTable\n2;3;SteelBends\n2;3;AluminiumBends\n2;3;LateBends\n");
  // The outside lengths less two setbacks of radius plus thickness, plus the arc at the neutral
  // line. K = 0.3 gives 80 - 10 + 5.655 = 75.655, and K = 0.5 gives 76.283.
  const auto byKFactor = [](double factor) { return 50 + 30 - 2 * (3 + 2) + 3.14159265358979 / 2 * (3 + factor * 2); };
  // Row 3 follows row 1, so the table that stays is the steel one and the length is that of K =
  // 0.3.
  const std::pair<int, double> cases[] = {{1, byKFactor(0.3)}, {2, byKFactor(0.5)}, {1, byKFactor(0.3)}, {3, byKFactor(0.3)}};
  for (const auto& [row, length] : cases) {
    SCOPED_TRACE(row);
    metal->SetConfiguration(row);
    // Just the bend is updated, not the part, so it must bring in the newly chosen table by
    // itself.
    EXPECT_EQ(bend->Update(), S_OK);
    EXPECT_NEAR(FlatLength(), length, 1e-6);
    EXPECT_EQ(WarningsOf(root).Size(), row == 3);          // no such file: the table in use stays
  }
  folder.Write("LateBends.csv", "Thickness;Radius;OpenAngle;Deduction\n2;3;90;-3\n");
  // The table now exists and has a deduction but no K factor, so the length is 80 - 3 = 77.
  EXPECT_EQ(bend->Update(), S_OK);
  EXPECT_NEAR(FlatLength(), 50 + 30 - 3, 1e-6);
}

TEST_F(PartStandards, WarnOfColumnsThatTheyLack)
{
  const ZELIDesignTable_var metal = Use("Thicknes;DefaultBendRadius\n1;5\n");
  metal->SetConfiguration(1);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(WarningsOf(root), ZELListValZELUnicodeString{"Metal.csv: the column \"Thickness\" is missing"});
  // The misspelt column is not used, so the thickness stays 2 instead of 1, while the radius of 5
  // is taken: 80 - 14 + 9.111 = 75.111.
  EXPECT_NEAR(FlatLength(), 50 + 30 - 2 * (5 + 2) + 3.14159265358979 / 2 * (5 + 0.4 * 2), 1e-6);

  // Unknown columns pass unless they come close to a known name. A unit in brackets is left out of
  // the name in the message, and a plain Radius column is accepted beside DefaultBendRadius.
  const std::pair<const char*, const char*> cases[] = {
    {"Thickness;Supplier;Std;Type;R;Radius class\n2;North;EN;A;1;2\n", ""},   // the company's own
    {"Thickness;Radius;DefaultBendRadius\n2;3;3\n", ""},
    {"Thickness;BendRadius (mm)\n2;3\n", "Metal.csv, row 1, column 2 (BendRadius): nothing uses this column. Is \"DefaultBendRadius\" meant?"},
    {"Thickness;DefaultBendRadius;K Factor;Bend table\n2;3;0,4;SteelBends\n",
     "Metal.csv, row 1, column 3 (K Factor): nothing uses this column. Is \"KFactor\" meant?\n"
     "Metal.csv, row 1, column 4 (Bend table): nothing uses this column. Is \"BendTable\" meant?"},
    {"Thickness;BendTable\n2;SteelBends\n", "Metal.csv: the column \"DefaultBendRadius\" is missing, so the bend tables are not used"}};
  for (const auto& [rows, warning] : cases) {
    Use(rows)->SetConfiguration(1);
    const ZELListValZELUnicodeString warnings = WarningsOf(root);
    EXPECT_EQ(warnings.Size() ? warnings[1] : "", warning) << rows;
  }
}

// The texts among the part's parameters name standards: each has its column.
TEST_F(PartStandards, WarnOfASlipInAnyColumnForAStandard)
{
  ZELListValZELISpecObject_var parameters;
  ZELIDescendants_var(root)->GetAllChildren(ZELIPwuParm::ClassName(), parameters);
  int count = 0;
  for (const ZELISpecObject_var& parameter : parameters) {
    // Sorts out the parameters that hold no text, since these refuse a string. Those that accept
    // it are emptied by the call.
    if (FAILED(ZELIPwuParm_var(parameter)->ValuateString(""))) continue;
    const ZELUnicodeString name = ZELSpecNameOf(parameter);
    ZELUnicodeString slip;
    // Lower case alone makes the slip, as in beadstd for BeadStd: such a column is not used, but
    // the right name is suggested.
    std::ranges::transform(name, std::back_inserter(slip), ::tolower);
    Use("Thickness;DefaultBendRadius;" + slip + "\n2;3;\n");
    EXPECT_EQ(WarningsOf(root)[1], "Metal.csv, row 1, column 3 (" + slip + "): nothing uses this column. Is \"" + name + "\" meant?");
    ++count;
  }
  // Keeps the loop from passing without having checked anything. A new text parameter for a
  // standard changes this number.
  EXPECT_EQ(count, 12);
}
