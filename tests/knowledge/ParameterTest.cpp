/*
 * Checks parameters and the relations between them: units, ranges, formulas, linear relations,
 * design tables, copies and notifications. The fixture makes one container that serves as factory
 * for parameters and relations alike. An active formula writes its constrained parameter as soon
 * as an argument changes, so tests set one value and look at another further on. Lengths go in
 * through Valuate in metres and are compared through Stored in millimetres.
 */
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "support/BlockPart.h"
#include "support/Sheets.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

class Parameters : public testing::Test
{
protected:
  ~Parameters() override { container->RemoveAll(); }

  ZELIPwuParm_var Length(const char* name, double millimetres) { return parameters->CreateLength(name, millimetres / 1000); }
  static double Stored(const ZELIPwuParm_var& parameter) { return ZELIParmAsStored_var(parameter)->GetStoredValue(); }

  // The order of the arguments gives them their names in the body: the first is a1, the second a2.
  // The result is null when the formula is refused, which the tests use as a truth value.
  ZELIPwuRelation_var Formula(const ZELIPwuParm_var& constrained, const ZELListValZELISpecObject_var& arguments, const char* body)
  {
    return relations->CreateFormula("Formula", "", "", constrained, arguments, body);
  }

  // The two factories below are further interfaces of this one object, so it must be declared
  // first.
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
  // Bounds are given in millimetres although Valuate takes metres: the 0.01 passed to Valuate
  // below is the 10 allowed here.
  length->GetRange()->SetBounds(0.0001, ZELPwuRange::Excluded, 10, ZELPwuRange::Included);
  const HRESULT status = length->Valuate(0);
  ASSERT_TRUE(FAILED(status));
  EXPECT_EQ(Reason(status), "Length: 0 mm is not allowed, it must be more than 0.0001 mm and at most 10 mm.");
  EXPECT_EQ(Stored(length), 5);
  EXPECT_EQ(length->Valuate(0.01), S_OK);                  // the bound itself, as it comes back from metres
  EXPECT_EQ(ZELIParmAsStored_var(length)->SetStoredValue(50), S_OK);           // a computation's finding is not asked
  EXPECT_TRUE(FAILED(length->ValuateString("5")));
  EXPECT_TRUE(FAILED(parameters->CreateInteger("Count", 1)->Valuate(1.5)));
  EXPECT_FALSE(parameters->CreateLength("Length", std::nan("")));
}

TEST_F(Parameters, FollowFormulasAtOnce)
{
  // Two formulas in a row: Radius = 2*2 = 4 and Wide = 4+1 = 5. With a thickness of 3 they become
  // 6 and 7, without a call to Evaluate.
  const ZELIPwuParm_var thickness = Length("Thickness", 2), radius = Length("Radius", 1), wide = Length("Wide", 0);
  const ZELIPwuRelation_var formula = Formula(radius, {thickness}, "2*Thickness");
  Formula(wide, {radius}, "a1+1mm");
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
  // Radius is driven by the formula that is switched off and read by the one for Wide: 0 counts
  // both, 1 leaves one of them.
  EXPECT_EQ(radius->GetRelations(0).Size(), 2);
  EXPECT_EQ(radius->GetRelations(1).Size(), 1);
}

TEST_F(Parameters, RelationsNeverFormALoop)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), c = Length("C", 3);
  const ZELIPwuRelation_var ab = Formula(b, {a}, "a1");
  EXPECT_TRUE(Formula(c, {b}, "a1"));
  // A drives B and B drives C, so C driving A would close the circle. The next line does so with a
  // single parameter.
  EXPECT_FALSE(Formula(a, {c}, "a1"));
  EXPECT_FALSE(Formula(a, {a}, "a1+1mm"));
  EXPECT_EQ(Stored(a), 1);
  ab->Deactivate();
  EXPECT_TRUE(Formula(a, {c}, "a1"));
  // With ab switched off the circle was open and C could drive A. Switching ab on again would
  // close it, so activation has to make the same check as creation.
  EXPECT_TRUE(FAILED(ab->Activate()));
  EXPECT_EQ(a->GetRelations(0).Size(), 2);                 // the refused ones left nothing behind
}

TEST_F(Parameters, OnlyOneRelationDrives)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), target = Length("Target", 0);
  const ZELIPwuRelation_var first = Formula(target, {a}, "a1");
  const ZELIPwuRelation_var second = Formula(target, {b}, "a1");
  // Creating the second formula switched off the first, and activating the first does the reverse.
  // The target takes the value of its new driver at once, 2 and then 1.
  EXPECT_FALSE(first->IsActive());
  EXPECT_EQ(Stored(target), 2);
  EXPECT_EQ(first->Activate(), S_OK);
  EXPECT_FALSE(second->IsActive());
  EXPECT_EQ(Stored(target), 1);
}

TEST_F(Parameters, CanBeDeletedInEitherOrder)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 2), c = Length("C", 3);
  const ZELIPwuRelation_var ab = Formula(b, {a}, "a1"), ac = Formula(c, {a}, "a1");
  ZELSpecObject_var(ab)->Delete();
  EXPECT_EQ(b->GetRelations(0).Size(), 0);
  ZELSpecObject_var(a)->Delete();
  // Deleting an argument switches the relation off but keeps it as an object, and C retains the 1
  // it last received.
  EXPECT_FALSE(ac->IsActive());
  EXPECT_TRUE(FAILED(ac->Activate()));
  EXPECT_FALSE(Formula(c, {a}, "a1"));                     // what is deleted drives nothing
  EXPECT_EQ(Stored(c), 1);
  ZELSpecObject_var(c)->Delete();
  EXPECT_TRUE(FAILED(ac->Activate()));
}

// As an extrusion does with its two lengths.
TEST_F(Parameters, KeepTheirValueWhenTheirRelationIsSwitchedOff)
{
  const ZELIPwuParm_var start = Length("Start", 20), end = Length("End", 0);
  const ZELIPwuRelation_var symmetry = relations->CreateLinear("Symmetry", "", "", start, end, 1, 0);
  // Unlike a formula, the linear relation is created switched off: End stays 0 until Activate
  // makes it 1*20+0 = 20.
  EXPECT_EQ(Stored(end), 0);
  EXPECT_EQ(symmetry->Activate(), S_OK);
  EXPECT_EQ(Stored(end), 20);
  end->Valuate(0);
  symmetry->Deactivate();
  // Has no effect on a relation that is switched off, or End would be 20 again.
  symmetry->Evaluate();
  EXPECT_EQ(Stored(end), 0);
}

TEST_F(Parameters, FollowOnlyTheirOwnKind)
{
  const ZELIPwuParm_var steel = parameters->CreateString("Material", "DC01"), other = parameters->CreateString("Other", "");
  EXPECT_TRUE(Formula(other, {steel}, "a1"));
  steel->ValuateString("AlMg3");
  EXPECT_EQ(other->GetValue()->AsString(), "AlMg3");

  const ZELIPwuParm_var length = Length("Length", 2);
  // In turn: a text, a plain number, a plain number again, a text plus a length, and an argument
  // that does not exist, as there are two. A length accepts none of them.
  for (const char* const body : {"a1", "a2", "2*a2", "a1+1mm", "a3"})
    EXPECT_FALSE(Formula(length, {steel, parameters->CreateReal("Factor", 1)}, body)) << body;
  EXPECT_EQ(length->GetRelations(0).Size(), 0);
  EXPECT_FALSE(Formula(other, {length}, "2*a1"));
}

TEST_F(Parameters, AreCopiedWithTheirRelations)
{
  const ZELIPwuParm_var a = Length("A", 1), b = Length("B", 0);
  b->GetRange()->SetBounds(0, ZELPwuRange::None, 10, ZELPwuRange::Included);
  Formula(b, {a}, "2*a1");
  // The flag decides whether the copy is driven too: alone keeps 2*1 = 2, following goes on to 2*2
  // = 4. The range comes along even without the relation, so 11 mm is refused.
  const ZELIPwuParm_var alone = parameters->Copy(b, false), following = parameters->Copy(b, true);
  a->Valuate(0.002);
  EXPECT_EQ(Stored(alone), 2);
  EXPECT_EQ(Stored(following), 4);
  EXPECT_TRUE(FAILED(alone->Valuate(0.011)));
  EXPECT_TRUE(alone->HasBeenValuated());                   // by the formula
  EXPECT_FALSE(parameters->Copy(Length("New", 1), false)->HasBeenValuated());
}

TEST_F(Parameters, TellOfChanges)
{
  const ZELIPwuParm_var length = Length("Length", 1);
  const ZELIParmEvents_var events = length;
  int calls = 0;
  // Counts the step from 1 to 2 mm and nothing else: the repeated value is no change, and the last
  // one comes after Unsubscribe.
  const int subscription = events->Subscribe(events->GetNotification(), [&] { ++calls; });
  length->Valuate(0.002);
  length->Valuate(0.002);                                  // no change
  events->Unsubscribe(subscription);
  length->Valuate(0.003);
  EXPECT_EQ(calls, 1);
}

TEST_F(Parameters, TakeTheRowOfADesignTable)
{
  const ZELIPwuParm_var thickness = Length("Thickness", 3), factor = parameters->CreateReal("KFactor", 0.5), name = parameters->CreateString("Name", "");
  factor->GetRange()->SetBounds(0, ZELPwuRange::Included, 1, ZELPwuRange::Included);
  ZELUnicodeString message;
  // The unit in the heading applies to the column: 0,15 cm becomes 1.5 mm. The first row holds the
  // names, so configuration 1 is row 2 of the sheet.
  const ZELIPwuSheet_var sheet = LoadSheet("Thickness (cm);KFactor;Name;Angle (mm)\n0,15;0,44;DC01;1\n0,2;1,4;AlMg3;1\n", message);
  const ZELIPwuRelation_var relation = relations->CreateDesignTable("Materials", "", sheet);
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
  EXPECT_EQ(Reason(status), "Table.csv, row 3, column 2 (KFactor): KFactor: 1.4 is not allowed, it must be at least 0 and at most 1.");
  EXPECT_EQ(Stored(thickness), 2);
  EXPECT_EQ(Stored(factor), 0.44);
  EXPECT_TRUE(FAILED(table->SetConfiguration(3)));
  EXPECT_EQ(table->GetConfiguration(), 2);

  ZELSpecObject_var(thickness)->Delete();                  // its column is free again
  EXPECT_EQ(table->Associate(Length("Thickness", 3), "Thickness"), ZELIDesignTable::Done);
  // The new parameter was made with 3 mm and gets 2 on joining, as configuration 2 is still
  // chosen.
  EXPECT_EQ(Stored(table->GetAssociated(1)), 2);
}

TEST_F(Parameters, ShowWhyARelationFailsUntilItWorksAgain)
{
  BlockPart part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
  const ZELIPwuParmFactory_var factory = part.GetContainer();
  const ZELIPwuParm_var thickness = factory->CreateLength("Thickness", 0.002), radius = factory->CreateLength("Radius", 0);
  radius->GetRange()->SetBounds(0, ZELPwuRange::None, 10, ZELPwuRange::Included);
  const ZELISpecObject_var rule = ZELIPwuRelationFactory_var(part.GetContainer())->CreateFormula("Rule", "", "", radius, {thickness}, "2*a1");
  ZELIDescendants_var(block)->Append(rule);
  part.Update();
  const ZELIUpdateError_var error = rule;
  EXPECT_FALSE(error->GetUpdateError());

  thickness->Valuate(0.006);
  // The refused 2*6 = 12 leaves Radius at 4, and the failure can be read from the rule once the
  // part is updated.
  EXPECT_EQ(Stored(radius), 4);
  part.Update();
  ASSERT_TRUE(error->GetUpdateError());
  EXPECT_NE(error->GetUpdateError()->GetNLSMessage().find("Radius: 12 mm is not allowed, it must be at most 10 mm"), std::string::npos);

  thickness->Valuate(0.003);
  part.Update();
  EXPECT_FALSE(error->GetUpdateError());
  EXPECT_EQ(Stored(radius), 6);

  radius->Valuate(0.001);                                  // an update does not ask a relation that works
  part.Update();
  EXPECT_EQ(Stored(radius), 1);
}
