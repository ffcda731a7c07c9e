#include "knowledge/ZELPwuFormulaRelation.h"
#include "knowledge/ZELPwuFormula.h"
#include "object-modeler/ZELError.h"

namespace {

int PowerOf(const ZELPwuParm& parameter)
{
  return parameter.GetKind() == ZELPwuParm::Kind::Length ? 1 : 0;
}

std::vector<ZELUnicodeString> NamesOf(const std::vector<ZELPwuParm*>& parameters)
{
  std::vector<ZELUnicodeString> names;
  for (const ZELPwuParm* const parameter : parameters) names.push_back(parameter->name);
  return names;
}

std::vector<ZELPwuFormula::Argument> ValuesOf(const std::vector<ZELPwuParm*>& parameters)
{
  std::vector<ZELPwuFormula::Argument> values;
  for (ZELPwuParm* const parameter : parameters)
    values.push_back({parameter->name, {parameter->GetValue()->AsReal(), PowerOf(*parameter)}});
  return values;
}

}

ZELPwuFormulaRelation::ZELPwuFormulaRelation(const ZELIContainer_var& container, const ZELUnicodeString& relation,
                                             const ZELUnicodeString& text, ZELPwuParm& driven, const std::vector<ZELPwuParm*>& used) :
  ZELPwuRelation(container, "ZELPwuRelation", relation), body(text)
{
  AddConstrained(driven);
  for (ZELPwuParm* const argument : used) AddArgument(*argument);
}

bool ZELPwuFormulaRelation::CheckBody(ZELUnicodeString& message) const
{
  if (ZELPwuFormula::FindOnlyArgument(body, NamesOf(arguments))) return true;
  ZELPwuFormula::Quantity result;
  if (!ZELPwuFormula::Evaluate(body, ValuesOf(arguments), result, message)) return false;
  if (result.lengthPower == PowerOf(*constrained.front())) return true;
  message = "the result of \"" + body + "\" does not fit " + constrained.front()->name;
  return false;
}

HRESULT ZELPwuFormulaRelation::Compute()
{
  ZELPwuParm& target = *constrained.front();
  if (const int only = ZELPwuFormula::FindOnlyArgument(body, NamesOf(arguments))) {
    const ZELPwuParm& source = *arguments[static_cast<std::size_t>(only) - 1];
    if (source.GetKind() != target.GetKind())
      return Refuse("Formula", {source.name + " and " + target.name + " are of different kinds"});
    return source.GetKind() == ZELPwuParm::Kind::String ? target.Store(source.GetText()) : target.Store(source.GetStored());
  }
  ZELUnicodeString message;
  if (!CheckBody(message)) return Refuse("Formula", {message});
  ZELPwuFormula::Quantity result;
  ZELPwuFormula::Evaluate(body, ValuesOf(arguments), result, message);
  return target.Valuate(result.value);
}

void ZELPwuFormulaRelation::OnLost(ZELPwuParm&)
{
  Deactivate();
  complete = false;
}
