/*
 * Makes parameters, and the relations that drive them, in the container that answers as their
 * factory. A new parameter gets its first value through the same methods as later changes, and is
 * deleted again when it refuses that value. Formulas and linear relations share one path, which
 * checks the parameters and the body; a linear relation is a formula whose text is composed here.
 * Copying a parameter rebuilds its formulas around the copy. Callers see a failure as null.
 */
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuFormulaRelation.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include <charconv>

namespace {

using Kind = ZELPwuParm::Kind;

// As exact as the number itself.
ZELUnicodeString FormulaText(double number)
{
  // The shortest text that reads back as the same double, at most 24 characters long.
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

// Keeps the order of the objects, with null for one that is no parameter, so that a1 to an still
// count right and a caller can look for gaps.
std::vector<ZELPwuParm*> ParametersOf(const ZELListValZELISpecObject_var& objects)
{
  std::vector<ZELPwuParm*> parameters;
  for (const ZELISpecObject_var& object : objects) parameters.push_back(ZELPwuParm::Of(object).Get());
  return parameters;
}

class ParmFactory : public virtual ZELIPwuParmFactory
{
public:
  ZELIPwuParm_var CreateLength(const ZELUnicodeString& name, double metres) override
  {
    return Make(name, Kind::Length, &ZELPwuParm::Valuate, metres);
  }
  ZELIPwuParm_var CreateAngle(const ZELUnicodeString& name, double radians) override
  {
    return Make(name, Kind::Angle, &ZELPwuParm::Valuate, radians);
  }
  ZELIPwuParm_var CreateReal(const ZELUnicodeString& name, double value) override { return Make(name, Kind::Real, &ZELPwuParm::Valuate, value); }
  // Make deduces its value type from the method alone, so the int converts to the double that
  // Valuate takes.
  ZELIPwuParm_var CreateInteger(const ZELUnicodeString& name, int value) override { return Make(name, Kind::Integer, &ZELPwuParm::Valuate, value); }
  ZELIPwuParm_var CreateBoolean(const ZELUnicodeString& name, bool value) override
  {
    return Make(name, Kind::Boolean, &ZELPwuParm::ValuateBoolean, value);
  }
  ZELIPwuParm_var CreateString(const ZELUnicodeString& name, const ZELUnicodeString& value) override
  {
    return Make(name, Kind::String, &ZELPwuParm::ValuateString, value);
  }
  ZELIPwuParm_var CreateEnumerated(const ZELIEnumere_var& type, const ZELUnicodeString& name, int index) override
  {
    return Make(name, Kind::Enumerated, &ZELPwuParm::ValuateIndex, index, type);
  }
  ZELIPwuParm_var Copy(const ZELIPwuParm_var& original, bool withRelations) override;

private:
  ZELPwuParm_var New(const ZELUnicodeString& name, Kind kind) { return ZELMake<ZELPwuParm>(ZELIContainer_var(this), name, kind); }

  // Null when the parameter cannot have the value.
  template <class Value>
  ZELIPwuParm_var Make(const ZELUnicodeString& name, Kind kind, HRESULT (ZELPwuParm::*valuate)(Value),
                       const std::type_identity_t<Value>& value, const ZELIEnumere_var& choices = {})
  {
    const ZELPwuParm_var parameter = New(name, kind);
    // The choices must be in place before ValuateIndex picks one by its number; the other kinds
    // pass none.
    parameter->SetChoices(choices);
    if (SUCCEEDED((parameter.Get()->*valuate)(value))) return parameter->SetAsNew(), parameter;
    // A parameter that refuses its first value must not stay behind in the container.
    parameter->Delete();
    return nullptr;
  }
};

class RelationFactory : public virtual ZELIPwuRelationFactory
{
public:
  ZELIPwuRelation_var CreateFormula(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELUnicodeString&,
                                    const ZELIPwuParm_var& constrained, const ZELListValZELISpecObject_var& arguments,
                                    const ZELUnicodeString& body, const ZELBaseUnknown_var&, bool hidden, bool active) override
  {
    const ZELPwuFormulaRelation_var formula = Make(name, constrained, arguments, body);
    if (!formula) return nullptr;
    // A failure alone is no reason to give up: a formula that is active although its evaluation
    // failed is kept. Only one that could not be switched on, as when it would close a loop, is
    // deleted.
    if (active && FAILED(formula->Activate()) && !formula->IsActive()) {
      formula->Delete();
      return nullptr;
    }
    formula->SetShown(!hidden);
    return formula;
  }

  ZELIPwuRelation_var CreateLinear(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELUnicodeString&, const ZELIPwuParm_var& source,
                                   const ZELIPwuParm_var& constrained, double coefficient, double offset) override
  {
    const ZELPwuParm_var target = constrained;
    // A plain number cannot be added to a length, so the offset needs a unit there. Coefficient 2
    // and offset -0.005 give "a1*2+-0.005m", which can be read because a factor may start with a
    // minus.
    const char* const unit = target && target->GetMeasure() == ZELPwuMeasure::Length ? "m" : "";
    const ZELUnicodeString body = "a1*" + FormulaText(coefficient) + "+" + FormulaText(offset) + unit;
    return Make(name, constrained, {ZELISpecObject_var(source)}, body);
  }

  ZELIPwuRelation_var CreateDesignTable(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELIPwuSheet_var& sheet) override
  {
    return sheet ? ZELMake<ZELPwuDesignTable>(ZELIContainer_var(this), name, sheet) : ZELPwuDesignTable_var();
  }

private:
  ZELPwuFormulaRelation_var Make(const ZELUnicodeString& name, const ZELIPwuParm_var& constrained,
                                 const ZELListValZELISpecObject_var& arguments, const ZELUnicodeString& body)
  {
    ZELUnicodeString reason = "a parameter is missing";
    const ZELPwuParm_var target = ZELPwuParm::Of(constrained);
    const std::vector<ZELPwuParm*> used = ParametersOf(arguments);
    // This must come before the formula is built, because its constructor dereferences every
    // parameter. An empty list passes: a body may consist of constants.
    if (target && std::ranges::count(used, nullptr) == 0) {
      const auto formula = ZELMake<ZELPwuFormulaRelation>(ZELIContainer_var(this), name, body, *target, used);
      // The check needs the names and present values of the parameters, so it runs on the finished
      // formula. It fills the reason that is reported below.
      if (formula->CheckBody(reason)) return formula;
      formula->Delete();
    }
    ZELError::GetReturn(0, ZELMake<ZELInputError>("Formula", "ZELPwuError", std::vector{name, reason}));
    return nullptr;
  }
};

}

ZEL_FORWARDING(ZELIPwuParmFactory, ParmFactory, "ZELFeatCont")
ZEL_FORWARDING(ZELIPwuRelationFactory, RelationFactory, "ZELFeatCont")

ZELIPwuParm_var ParmFactory::Copy(const ZELIPwuParm_var& original, bool withRelations)
{
  const ZELPwuParm_var source = original;
  if (!source) return nullptr;
  const ZELPwuParm_var copy = New(source->name, source->GetKind());
  copy->CopyValue(*source);
  if (!withRelations) return copy;
  // The copy depends on the same arguments as the original, not on the original: if that is twice
  // a width, so is the copy. Inactive formulas come along too, but are not switched on.
  for (const ZELPwuFormulaRelation_var formula : source->GetRelations(2)) {
    if (!formula) continue;                                // a row of a table belongs to the original
    const auto followed = ZELMake<ZELPwuFormulaRelation>(ZELIContainer_var(this), formula->name, formula->GetBody(), *copy,
                                                         ParametersOf(formula->GetArguments()));
    copy->Append(followed);
    // Activating evaluates at once, so the computed value replaces the copied one.
    if (formula->IsActive()) followed->Activate();
  }
  return copy;
}
