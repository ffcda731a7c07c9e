#include "interfaces/ZELIJovInternalParameter.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "sheet-metal/PartParameters.h"
#include "support/SheetPart.h"
#include "support/TemporaryFolder.h"
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// A company's files, in place before the first part is begun.
class Company
{
public:
  Company() { setenv("ZELSmSetupData", folder.GetPath().c_str(), 1); }
  ~Company() { unsetenv("ZELSmSetupData"); }
  void Write(const char* name, std::string_view content) const { folder.Write(name, content); }

private:
  TemporaryFolder folder;
};

struct Values
{
  double thickness, radius, kFactor;
  int endType;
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

ZELUnicodeString ReportsOf(const ZELISpecObject_var& part)
{
  ZELISpecObject_var holder;
  ZELISmParameter_var(part)->GetKFactorObject(holder);
  ZELListValZELUnicodeString reports;
  ZELIMfSynchroFailureReportMng_var(part)->GetReports(holder, reports);
  ZELUnicodeString all;
  for (const ZELUnicodeString& report : reports) all += report + "\n";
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
    Sheet drawn;
    Values expected;
    const char* report;
  } cases[] = {
    {"Thickness (cm);BendRadius;KFactor;BendExtremityType;Use a Thickness Table\n0,15;2;0,44;Tangent;1\n", {2, 4, 0.5}, {1.5, 2, 0.44, 4}, ""},
    {"Thickness;BendRadius;KFactor\n1,5;2;1,2\n", {3, 4, 0.5}, {3, 2, 0.5, 0}, ""},      // the designer has chosen 3 mm
    {"Thickness (ell);BendRadius\n0,06;2\n", {2, 4, 0.5}, {2, 2, 0.5, 0}, "ell"},
    {"Thickness;BendRadius\n1;2\n2;3\n", {2, 4, 0.5}, {2, 4, 0.5, 0}, "one row of values"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.sheet);
    const Company company;
    company.Write("JovDefaultValues.csv", each.sheet);
    SheetPart part(each.drawn);
    part.AddWall(Rectangle(50, 20));
    EXPECT_EQ(Read(part.GetPart()), each.expected);
    const ZELUnicodeString reports = ReportsOf(part.GetPart());
    EXPECT_TRUE(*each.report ? reports.find(each.report) != ZELUnicodeString::npos : reports.empty()) << reports;

    ZELIJovInternalParameter_var(part.GetPart())->SetThickness(2);
    EXPECT_EQ(ZELIJovInternalParameter_var(part.GetPart())->InitSheetMetalParameters(), S_FALSE);
    EXPECT_EQ(Read(part.GetPart()).thickness, 2);          // only the first wall brings them
  }
}
