/*
 * Drives one parameter by a formula text over others. A body that is nothing but one argument
 * makes the target follow that argument, which works for texts and choices too; any other body is
 * calculated as a number. The check before use and the later computation take the same two ways.
 */
#include "knowledge/ZELPwuFormulaRelation.h"
#include "knowledge/ZELPwuFormula.h"

namespace {

std::optional<int> LengthPowerOf(const ZELPwuParm& parameter)
{
  // No value means that the parameter cannot take part in a calculation.
  return parameter.IsNumber() ? std::optional<int>(parameter.GetMeasure() == ZELPwuMeasure::Length) : std::nullopt;
}

}

ZELPwuFormulaRelation::ZELPwuFormulaRelation(const ZELIContainer_var& container, const ZELUnicodeString& relation,
                                             const ZELUnicodeString& text, ZELPwuParm& driven, const std::vector<ZELPwuParm*>& used) :
  ZELPwuRelation(container, "ZELPwuRelation", relation), body(text)
{
  // The driven parameter is the front of the constrained ones, on which all methods here rely. The
  // order of the arguments gives a1 to an their meaning.
  AddConstrained(driven);
  for (ZELPwuParm* const argument : used) AddArgument(*argument);
}

bool ZELPwuFormulaRelation::CheckBody(ZELUnicodeString& message) const
{
  double value;
  const ZELPwuParm* const followed = GetFollowed();
  // A trial run with the present values, so a division by an argument that is zero just now is
  // refused as well.
  if (!followed) return Calculate(value, message);
  if (followed->GetKind() == constrained.front()->GetKind()) return true;
  message = followed->name + " and " + constrained.front()->name + " are of different kinds";
  return false;
}

const ZELPwuParm* ZELPwuFormulaRelation::GetFollowed() const
{
  std::vector<ZELUnicodeString> names;
  for (const ZELPwuParm* const argument : arguments) names.push_back(argument->name);
  const int position = ZELPwuFormula::FindOnlyArgument(body, names);
  return position ? arguments[static_cast<std::size_t>(position) - 1] : nullptr;
}

bool ZELPwuFormulaRelation::Calculate(double& value, ZELUnicodeString& message) const
{
  std::vector<ZELPwuFormula::Argument> values;
  for (ZELPwuParm* const argument : arguments) {
    values.push_back({argument->name, {}});
    if (const auto power = LengthPowerOf(*argument)) values.back().quantity = {argument->GetValue()->AsReal(), *power};
  }
  ZELPwuFormula::Quantity result;
  if (!ZELPwuFormula::Evaluate(body, values, result, message)) return false;
  value = result.value;
  // A target that is no number has no power and never matches, so it can only follow an argument.
  if (result.lengthPower == LengthPowerOf(*constrained.front())) return true;
  message = "the result of \"" + body + "\" does not fit " + constrained.front()->name;
  return false;
}

HRESULT ZELPwuFormulaRelation::Compute()
{
  ZELPwuParm& target = *constrained.front();
  if (const ZELPwuParm* const followed = GetFollowed()) return target.Follow(*followed);
  double value;
  ZELUnicodeString message;
  // Valuate applies the target's range, so a computed value can still be refused.
  return Calculate(value, message) ? target.Valuate(value) : Refuse("Formula", {message});
}

// Losing any parameter, driven or used, switches the formula off; the target keeps its last value.
void ZELPwuFormulaRelation::OnLost(ZELPwuParm&)
{
  Deactivate();
  complete = false;
}
