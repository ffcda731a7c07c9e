#include "document/ZELFeatCont.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELError.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

class Parameters : public testing::Test
{
protected:
  ~Parameters() override { container->RemoveAll(); }

  ZELIPwuParm_var Length(const char* name, double millimetres) { return parameters->CreateLength(name, millimetres / 1000); }
  static double Stored(const ZELIPwuParm_var& parameter) { return ZELIParmAsStored_var(parameter)->GetStoredValue(); }
  static ZELUnicodeString Reason(HRESULT status) { return ZELError::ZELGetLastError(status)->GetNLSMessage(); }

  ZELIPwuRelation_var Formula(const ZELIPwuParm_var& constrained, const ZELListValZELISpecObject_var& arguments, const char* body)
  {
    return relations->CreateFormula("Formula", "", "", constrained, arguments, body);
  }

  ZELFeatCont_var container = ZELMake<ZELFeatCont>();
  ZELIPwuParmFactory_var parameters = container;
  ZELIPwuRelationFactory_var relations = container;
};

}

TEST_F(Parameters, HaveTwoUnits)
{
  const ZELIPwuParm_var length = Length("Length", 0.1);
  EXPECT_EQ(Stored(length), 0.1);                          // exactly
  EXPECT_EQ(length->GetValue()->AsReal(), 0.0001);
  const ZELIPwuParm_var angle = parameters->CreateAngle("Angle", std::numbers::pi / 2);
  EXPECT_NEAR(Stored(angle), 90, 1e-12);
  EXPECT_EQ(parameters->CreateBoolean("On", true)->GetValue()->AsBoolean(), true);
  EXPECT_EQ(parameters->CreateString("Name", "DC01")->GetValue()->AsString(), "DC01");
}

TEST_F(Parameters, RefuseValuesOutOfRange)
{
  const ZELIPwuParm_var length = Length("Length", 5);
  length->GetRange()->SetBounds(0.0001, ZELPwuRange::Excluded, 10, ZELPwuRange::Included);
  const HRESULT status = length->Valuate(0);
  ASSERT_TRUE(FAILED(status));
  EXPECT_EQ(Reason(status), "Length: 0 mm is not allowed, it must be more than 0.0001 mm and at most 10 mm.");
  EXPECT_EQ(Stored(length), 5);
  EXPECT_EQ(length->Valuate(0.01), S_OK);                  // the bound itself, as it comes back from metres
  EXPECT_EQ(ZELIParmAsStored_var(length)->SetStoredValue(50), S_OK);           // a computation's finding is not asked
  EXPECT_TRUE(FAILED(length->ValuateString("5")));
  EXPECT_TRUE(FAILED(parameters->CreateInteger("Count", 1)->Valuate(1.5)));
}

TEST_F(Parameters, FollowFormulasAtOnce)
{
  const ZELIPwuParm_var thickness = Length("Thickness", 2), radius = Length("Radius", 1), wide = Length("Wide", 0);
  const ZELIPwuRelation_var formula = Formula(radius, {ZELISpecObject_var(thickness)}, "2*Thickness");
  Formula(wide, {ZELISpecObject_var(radius)}, "a1+1mm");
  EXPECT_EQ(Stored(wide), 5);
  thickness->Valuate(0.003);
  EXPECT_EQ(Stored(radius), 6);
  EXPECT_EQ(Stored(wide), 7);
  EXPECT_EQ(radius->GetDrivingRelation(), formula);

  radius->Valuate(0.001);                                  // stands until the formula evaluates again
  EXPECT_EQ(Stored(radius), 1);
  formula->Deactivate();
  thickness->Valuate(0.004);
  EXPECT_EQ(Stored(radius), 1);
  EXPECT_EQ(radius->GetRelations(0).Size(), 2);
  EXPECT_EQ(radius->GetRelations(1).Size(), 1);
}

TEST_F(Parameters, RelationsNeverFormALoop)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), c = Length("C", 3);
  const ZELIPwuRelation_var ab = Formula(b, {ZELISpecObject_var(a)}, "a1");
  EXPECT_TRUE(Formula(c, {ZELISpecObject_var(b)}, "a1"));
  EXPECT_FALSE(Formula(a, {ZELISpecObject_var(c)}, "a1"));
  EXPECT_FALSE(Formula(a, {ZELISpecObject_var(a)}, "a1+1mm"));
  EXPECT_EQ(Stored(a), 1);
  ab->Deactivate();
  EXPECT_TRUE(Formula(a, {ZELISpecObject_var(c)}, "a1"));
  EXPECT_TRUE(FAILED(ab->Activate()));
  EXPECT_EQ(a->GetRelations(0).Size(), 2);                 // the refused ones left nothing behind
}

TEST_F(Parameters, OnlyOneRelationDrives)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), target = Length("Target", 0);
  const ZELIPwuRelation_var first = Formula(target, {ZELISpecObject_var(a)}, "a1");
  const ZELIPwuRelation_var second = Formula(target, {ZELISpecObject_var(b)}, "a1");
  EXPECT_FALSE(first->IsActive());
  EXPECT_EQ(Stored(target), 2);
  EXPECT_EQ(first->Activate(), S_OK);
  EXPECT_FALSE(second->IsActive());
  EXPECT_EQ(Stored(target), 1);
}

TEST_F(Parameters, CanBeDeletedInEitherOrder)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), c = Length("C", 3);
  const ZELIPwuRelation_var ab = Formula(b, {ZELISpecObject_var(a)}, "a1"), ac = Formula(c, {ZELISpecObject_var(a)}, "a1");
  ZELSpecObject_var(ab)->Delete();
  EXPECT_EQ(b->GetRelations(0).Size(), 0);
  ZELSpecObject_var(a)->Delete();
  EXPECT_FALSE(ac->IsActive());
  EXPECT_TRUE(FAILED(ac->Activate()));
  EXPECT_EQ(Stored(c), 1);
}

TEST_F(Parameters, LinearRelationStartsInactive)
{
  const ZELIPwuParm_var start = Length("Start", 20), end = Length("End", 0);
  const ZELIPwuRelation_var symmetry = relations->CreateLinear("Symmetry", "", "", start, end, 1, 0);
  EXPECT_EQ(Stored(end), 0);
  EXPECT_EQ(symmetry->Activate(), S_OK);
  EXPECT_EQ(Stored(end), 20);
}

TEST_F(Parameters, TellOfChanges)
{
  const ZELIPwuParm_var length = Length("Length", 1);
  const ZELIParmEvents_var events = length;
  int calls = 0;
  const int subscription = events->Subscribe(events->GetNotification(), [&] { ++calls; });
  length->Valuate(0.002);
  length->Valuate(0.002);                                  // no change
  events->Unsubscribe(subscription);
  length->Valuate(0.003);
  EXPECT_EQ(calls, 1);
}

namespace {

// Materials as a company lists them.
class Materials : public virtual ZELIPwuSheet
{
public:
  int GetRowCount() override { return 3; }
  int GetColumnCount() override { return 3; }
  ZELUnicodeString GetCell(int row, int column) override
  {
    static const char* const cells[3][3] = {{"Thickness (cm)", "KFactor", "Name"}, {"0.15", "0.44", "DC01"}, {"0.2", "1.4", "AlMg3"}};
    return cells[row - 1][column - 1];
  }
  HRESULT GetNumber(int row, int column, double& number) override { return number = std::stod(GetCell(row, column)), S_OK; }
  int FindColumn(const ZELUnicodeString& name) override { return name == "Thickness" ? 1 : name == "KFactor" ? 2 : name == "Name" ? 3 : 0; }
};

}

TEST_F(Parameters, TakeTheRowOfADesignTable)
{
  const ZELIPwuParm_var thickness = Length("Thickness", 3), factor = parameters->CreateReal("KFactor", 0.5), name = parameters->CreateString("Name", "");
  factor->GetRange()->SetBounds(0, ZELPwuRange::Included, 1, ZELPwuRange::Included);
  const ZELIPwuRelation_var relation = relations->CreateDesignTable("Materials", "", ZELMake<Materials>());
  const ZELIDesignTable_var table = relation;
  EXPECT_EQ(table->Associate(thickness, "Thickness"), ZELIDesignTable::Done);
  EXPECT_EQ(table->Associate(factor, "KFactor"), ZELIDesignTable::Done);
  EXPECT_EQ(table->Associate(name, "Name"), ZELIDesignTable::Done);
  EXPECT_EQ(table->Associate(factor, "Thickness"), ZELIDesignTable::Taken);
  EXPECT_EQ(table->Associate(factor, "Colour"), ZELIDesignTable::Missing);
  relation->Activate();
  EXPECT_EQ(Stored(thickness), 3);                         // no row is chosen yet

  EXPECT_EQ(table->SetConfiguration(1), S_OK);
  EXPECT_EQ(Stored(thickness), 1.5);
  EXPECT_EQ(name->GetValue()->AsString(), "DC01");

  const HRESULT status = table->SetConfiguration(2);       // its K factor does not fit, the rest is written
  ASSERT_TRUE(FAILED(status));
  EXPECT_NE(Reason(status).find("row 3, column 2"), std::string::npos) << Reason(status);
  EXPECT_EQ(Stored(thickness), 2);
  EXPECT_EQ(Stored(factor), 0.44);
  EXPECT_TRUE(FAILED(table->SetConfiguration(3)));
}
