/*
 * Checks the K factor of a feature: where its value comes from and how it goes together with
 * allowance, deduction and radius. A value can follow the part, be set on the feature, or be
 * driven by a formula, and the tests switch between these and read it again. The fixture creates
 * the parameters on a block with a K factor of 0.5, and develops by K factor. Angles are opening
 * angles in degrees, so the bend itself turns by 180 minus that.
 */
#include "MetalBlocks.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/ParameterManagers.h"
#include "support/SpecDocument.h"
#include "technology/ZELIStmInternal.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

using Root = ZELISmRootManageKFactor;

class KFactor : public testing::Test
{
protected:
  // Runs after the members are set up, so the block exists. No radius is named, and the feature
  // then takes that of the part.
  KFactor() { EXPECT_EQ(manager->CreateKFactor(0.5, ZELISpecObject_var(), {}, Root::ByKFactor), S_OK); }

  double Get() const
  {
    // Stays at -1 if the manager gives no value.
    double value = -1;
    manager->GetKFactor(value);
    return value;
  }

  MetalBlocks part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
  const ZELISmManageKFactor_var manager = block;
};

}

TEST_F(KFactor, FollowsThePartUntilItIsSetHere)
{
  EXPECT_EQ(manager->SetStandardKFactor(1), S_OK);
  part.parameters->SetKFactor(0.3);
  EXPECT_EQ(Get(), 0.3);
  EXPECT_TRUE(manager->IsSetToStandard());

  // Setting a value also cuts the tie to the part, so later changes there no longer arrive.
  EXPECT_EQ(manager->SetKFactor(0.44), S_OK);
  EXPECT_FALSE(manager->IsSetToStandard());
  part.parameters->SetKFactor(0.2);
  EXPECT_EQ(Get(), 0.44);

  EXPECT_EQ(manager->SetStandardKFactor(1), S_OK);
  EXPECT_EQ(Get(), 0.2);
  // Cuts the tie without giving a value: the last one, 0.2, remains.
  EXPECT_EQ(manager->DeactivateStandardKFactor(), S_OK);
  part.parameters->SetKFactor(0.1);
  EXPECT_EQ(Get(), 0.2);                                   // it keeps what it had
}

TEST_F(KFactor, IsTheOneThatAllowanceOrDeductionStandFor)
{
  part.parameters->SetThickness(2);
  // The neutral line has a radius of 3.8. Open by 90 degrees the allowance is 3.8 x pi / 2, about
  // 5.97; open by 45 the bend turns by 135 degrees and takes about 8.95.
  constexpr double pi = std::numbers::pi, inner = 3 + 0.4 * 2;                 // to the neutral line; K = 0.4
  const struct
  {
    Root::DevelopType type;
    // A deduction is the allowance less the two outer lengths, so it is negative here: 5.97 - 10 =
    // -4.03 at 90 degrees. At 120 the lengths shrink by tan(30°), giving about 3.98 - 5.77 =
    // -1.79.
    double value, openAngle;
  } cases[] = {{Root::ByAllowance, inner * pi / 2, 90}, {Root::ByAllowance, inner * pi * 3 / 4, 45},
               {Root::ByDeduction, inner * pi / 2 - 2 * 5, 90},                // both walls end at their outer corner
               {Root::ByDeduction, inner * pi * 3 / 4 - 2 * 5, 45},            // sharper: where the bend ends
               {Root::ByDeduction, inner * pi / 3 - 2 * 5 * std::tan(pi / 6), 120}};
  for (const auto& [type, value, openAngle] : cases) {
    SCOPED_TRACE(testing::Message() << "type " << type << ", " << openAngle << " degrees");
    EXPECT_EQ(manager->SetDevelopType(type), S_OK);
    double kFactor = 0;
    // Solves for K from a length passed in; the calls further down use the length stored on the
    // feature. Backwards for the first case: 5.97 / (pi / 2) - 3 = 0.8, divided by the thickness
    // of 2 gives 0.4.
    EXPECT_EQ(manager->GetDevelopTypeKFactor(value, 3, openAngle, kFactor), S_OK);
    EXPECT_NEAR(kFactor, 0.4, 1e-12);

    (type == Root::ByAllowance ? manager->SetAllowance(value) : manager->SetDeduction(value));
    EXPECT_EQ(manager->GetKFactor(3, openAngle, kFactor), S_OK);
    EXPECT_NEAR(kFactor, 0.4, 1e-12);
    // Open by 180 degrees the bend angle is 0, and there is nothing to divide the length by.
    EXPECT_EQ(manager->GetKFactor(3, 180, kFactor), S_OK); // flat: there is nothing to bend
    EXPECT_EQ(kFactor, 0.5);
  }
}

// By hand or by a formula. Until then the parameter shows the length that comes out, here of a square bend.
TEST_F(KFactor, DecidesUntilAnAllowanceOrDeductionIsGiven)
{
  part.parameters->SetDefaultBendRadius(3);
  // The radius has to follow the part, since the shown lengths are computed from it.
  ASSERT_EQ(manager->SetStandardRadius(1), S_OK);
  manager->SetKFactor(0.4);
  ZELISpecObject_var allowance, deduction;
  manager->GetAllowanceParm(allowance);
  manager->GetDeductionParm(deduction);
  // The factory takes metres: 0.006 are the 6 mm used below.
  const ZELIPwuParm_var rule = ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Rule", 0.006);
  const struct
  {
    Root::DevelopType type;
    ZELISpecObject_var length;
    double outside;                                        // what it leaves out, in thicknesses and radii
    const char* formula;
  } cases[] = {{Root::ByAllowance, allowance, 0, "a1"}, {Root::ByDeduction, deduction, 2, "-a1"}};
  for (const auto& [type, length, outside, formula] : cases) {
    SCOPED_TRACE(type);
    manager->SetDevelopType(type);
    double kFactor = 0;
    for (const double thickness : {2., 3.}) {
      part.parameters->SetThickness(thickness);
      // The answer is the K factor itself whatever the angle, because no length has been given
      // yet.
      EXPECT_EQ(manager->GetKFactor(3, 60, kFactor), S_OK);
      EXPECT_EQ(kFactor, 0.4);
      // With a thickness of 2 the allowance is 3.8 x pi / 2, about 5.97, and the deduction 5.97 -
      // 10. With 3 they are about 6.60 and 6.60 - 12. The shown length thus follows the thickness.
      const double expected = (3 + 0.4 * thickness) * std::numbers::pi / 2 - outside * (3 + thickness);
      EXPECT_NEAR(ZELIParmAsStored_var(length)->GetStoredValue(), expected, 1e-9);
    }

    // From here on the length is given, and the K factor has to be solved from it.
    const ZELISpecObject_var relation =
      ZELIPwuRelationFactory_var(part.GetContainer())->CreateFormula("Formula", "", "", length, {rule}, formula);
    for (const bool isDriven : {true, false}) {
      if (!isDriven) ZELSpecObject_var(relation)->Delete();                    // what it has given stays
      EXPECT_EQ(manager->GetKFactor(3, 90, kFactor), S_OK);
      // The thickness is still 3 from the loop. An allowance of 6, or a deduction of -6 from outer
      // lengths of 12, leads to the same K, about 0.273.
      EXPECT_NEAR(kFactor, (6 / (std::numbers::pi / 2) - 3) / 3, 1e-9);        // 6 long, or 6 less than 2 x (3 + 3)
    }
  }
}

TEST_F(KFactor, HidesTheValuesThatTheDevelopTypeDoesNotUse)
{
  ZELISpecObject_var kFactor, allowance, deduction;
  manager->GetKFactorParm(kFactor);
  manager->GetAllowanceParm(allowance);
  manager->GetDeductionParm(deduction);
  // Creates the tie to the part, so that there is one to hide when the K factor is not in use.
  manager->SetStandardKFactor(1);
  const std::pair<Root::DevelopType, ZELListValZELISpecObject_var> cases[] = {{Root::ByKFactor, {allowance, deduction}},
                                                                              {Root::ByAllowance, {kFactor, deduction}},
                                                                              {Root::ByDeduction, {kFactor, allowance}}};
  for (const auto& [type, hidden] : cases) {
    ZELListValZELISpecObject_var parameters, ties;
    manager->SetDevelopType(type);
    manager->GetElementsToHide(parameters, ties);
    EXPECT_EQ(parameters, hidden);
    // The tie is hidden together with the K factor it drives.
    EXPECT_EQ(ties.Size(), type == Root::ByKFactor ? 0 : 1);
  }
}

TEST_F(KFactor, RadiusFollowsAnotherParameterOrAFormula)
{
  double radius = 0;
  manager->GetKFactorRadius(radius);
  EXPECT_EQ(radius, 4);                                    // the part's, from the beginning
  EXPECT_EQ(manager->SetStandardRadius(1), S_OK);
  part.parameters->SetDefaultBendRadius(6);
  manager->GetKFactorRadius(radius);
  EXPECT_EQ(radius, 6);

  const ZELIPwuParmFactory_var factory = part.GetContainer();
  const ZELISpecObject_var first = factory->CreateLength("First", 0.002), second = factory->CreateLength("Second", 0.005);
  // The names a1 and a2 stand for the listed parameters in their order: 2 mm and 5 mm give 3.5.
  // The formula takes the place of the tie to the part.
  EXPECT_EQ(manager->SetKFactorRadius("( a1 + a2 ) / 2.0", {first, second}), S_OK);
  manager->GetKFactorRadius(radius);
  EXPECT_EQ(radius, 3.5);
  EXPECT_FALSE(manager->IsRadiusSetToStandard());
}

TEST_F(KFactor, LeavesADesignersRelationAlone)
{
  ZELISpecObject_var own;
  manager->GetKFactorParm(own);
  const ZELISpecObject_var value = ZELIPwuParmFactory_var(part.GetContainer())->CreateReal("Rule", 0.35);
  // A formula that the manager did not make itself now drives the K factor.
  const ZELIPwuRelation_var rule =
    ZELIPwuRelationFactory_var(part.GetContainer())->CreateFormula("Company rule", "", "", own, {value}, "a1");
  ZELIDescendants_var(part.GetPart())->Append(rule);
  const HRESULT status = manager->SetKFactor(0.2);
  // Setting a value must not remove such a formula: the call fails, names the relation in its
  // reason, and the value stays at 0.35.
  EXPECT_EQ(status, E_FAIL);
  EXPECT_NE(Reason(status).find("Company rule"), ZELUnicodeString::npos);
  EXPECT_EQ(Get(), 0.35);
}

TEST_F(KFactor, IsOpenToOtherProducts)
{
  const ZELIStmInternalKFactor_var access = block;
  EXPECT_EQ(access->SetKFactor(0.3, 1), S_OK);
  EXPECT_EQ(Get(), 0.3);
  double value = 0;
  access->GetDeduction(value, 1);
  EXPECT_EQ(value, -5);

  // The radius lies elsewhere on the feature; that for the K factor repeats it.
  const ZELISpecObject_var radius = ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Surface radius", 0.002);
  // Puts the parameter under the feature, where it serves as the source of the radius.
  ZELIDescendants_var(block)->Append(radius);
  manager->SetKFactorRadius(radius);
  // Writes through to the source parameter instead of the one that repeats it, so the tie survives
  // and both read 7.
  EXPECT_EQ(access->SetRadius(7, 1), S_OK);
  EXPECT_EQ(ZELIParmAsStored_var(radius)->GetStoredValue(), 7);
  manager->GetKFactorRadius(value);
  EXPECT_EQ(value, 7);
}
