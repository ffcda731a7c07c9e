/*
 * Feeds formula texts and a fixed set of sheet-metal arguments to ZELPwuFormula::Evaluate and
 * compares the quantity or the message that comes back. Bend supplies the arguments to the three
 * tests, so a change in their order shifts what a1, a2 and so on stand for. Values are in metres
 * and radians, and the power of length travels beside the number.
 */
#include "knowledge/ZELPwuFormula.h"
#include <gtest/gtest.h>
#include <cmath>
#include <numbers>

using Quantity = ZELPwuFormula::Quantity;

namespace {

std::vector<ZELPwuFormula::Argument> Bend(double openAngle)
{
  return {{"Radius", Quantity{0.003, 1}}, {"Thickness", Quantity{0.002, 1}}, {"KFactor", Quantity{0.4, 0}},
          {"OpenAngle", Quantity{openAngle * std::numbers::pi / 180, 0}}, {"Material", {}}, {"Länge", Quantity{0.1, 1}}};
}

}

TEST(Formula, GivesBendDeductions)
{
  constexpr char formula[] = "(a1+a2*a3)*(PI-abs(a4))-2*(a1+a2)*tan(min((PI-abs(a4)),(PI/2))/2)";
  // At 90 degrees (3+2*0.4)*PI/2 - 2*5*tan(PI/4) = 5.969 - 10 = -4.031 mm. At 45 the bend turns by
  // 135 degrees, and min holds the tangent at that of 45 degrees.
  for (const auto& [openAngle, deduction] : {std::pair(90., -4.0309740), {120., -1.7941520}, {45., -1.0464609}, {180., 0.}}) {
    Quantity result;
    ZELUnicodeString message;
    ASSERT_TRUE(ZELPwuFormula::Evaluate(formula, Bend(openAngle), result, message)) << message;
    EXPECT_NEAR(result.value * 1000, deduction, 1e-7) << openAngle;
    EXPECT_EQ(result.lengthPower, 1);
  }
}

TEST(Formula, KnowsNamesUnitsAndOrder)
{
  const std::pair<const char*, Quantity> cases[] = {
    {"1+2*3-4/2", {5, 0}}, {"-(2-5)*2", {6, 0}}, {" ( a1 + a2 ) / 2.0", {0.0025, 1}}, {"max(2*Thickness, 3mm)", {0.004, 1}},
    {"1in+1cm", {0.0354, 1}}, {"sin(90deg)", {1, 0}}, {"Thickness*Thickness", {4e-6, 2}}, {"min(3,1,2)", {1, 0}}, {"2*Länge", {0.2, 1}},
  };
  for (const auto& [text, expected] : cases) {
    Quantity result;
    ZELUnicodeString message;
    ASSERT_TRUE(ZELPwuFormula::Evaluate(text, Bend(90), result, message)) << message;
    EXPECT_NEAR(result.value, expected.value, 1e-12) << text;
    EXPECT_EQ(result.lengthPower, expected.lengthPower) << text;
  }
}

TEST(Formula, SaysWhereItCannotBeRead)
{
  const std::string nested = std::string(200, '(') + "1" + std::string(200, ')');
  // Positions count characters from 1, not bytes: the second Länge starts at 7 though ä takes two
  // bytes in UTF-8. Character 13 is the plain 1 that cannot be added to a length.
  const std::pair<std::string, const char*> cases[] = {
    {"2*Thikness", "character 3 of \"2*Thikness\": there is no \"Thikness\""},
    {"2*Thickness+1", "character 13"}, {"1yd", "no unit \"yd\""}, {"root(4)", "no function \"root\""}, {"(1+2", "\")\" is missing"},
    {"1/(2-2)", "division by zero"}, {"sin(1mm)", "wants an angle"}, {"1+", "something is missing"}, {"1 2", "\"2\" is not expected"},
    {"a9", "there is no \"a9\""}, {"2*Material", "\"Material\" is not a number"}, {"Länge Länge", "character 7 of"}, {nested, "too many brackets"},
  };
  for (const auto& [text, reason] : cases) {
    // The 7 must survive, as a failed evaluation leaves the result's value as it was.
    Quantity result{7, 7};
    ZELUnicodeString message;
    EXPECT_FALSE(ZELPwuFormula::Evaluate(text, Bend(90), result, message)) << text;
    EXPECT_NE(message.find(reason), std::string::npos) << message;
    EXPECT_EQ(result.value, 7) << text;
  }
}
