#include "knowledge/ZELIPwuParmFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELPwuFormulaRelation.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include <sstream>

namespace {

class ParmFactory : public virtual ZELIPwuParmFactory
{
public:
  ZELIPwuParm_var CreateLength(const ZELUnicodeString& name, double metres) override { return Make(name, ZELPwuParm::Kind::Length, metres); }
  ZELIPwuParm_var CreateAngle(const ZELUnicodeString& name, double radians) override { return Make(name, ZELPwuParm::Kind::Angle, radians); }
  ZELIPwuParm_var CreateReal(const ZELUnicodeString& name, double value) override { return Make(name, ZELPwuParm::Kind::Real, value); }
  ZELIPwuParm_var CreateInteger(const ZELUnicodeString& name, int value) override { return Make(name, ZELPwuParm::Kind::Integer, value); }
  ZELIPwuParm_var CreateBoolean(const ZELUnicodeString& name, bool value) override
  {
    const ZELPwuParm_var parameter = New(name, ZELPwuParm::Kind::Boolean);
    parameter->ValuateBoolean(value);
    return parameter;
  }
  ZELIPwuParm_var CreateString(const ZELUnicodeString& name, const ZELUnicodeString& value) override
  {
    const ZELPwuParm_var parameter = New(name, ZELPwuParm::Kind::String);
    parameter->ValuateString(value);
    return parameter;
  }
  ZELIPwuParm_var CreateEnumerated(const ZELIEnumere_var& type, const ZELUnicodeString& name, int index) override
  {
    const ZELPwuParm_var parameter = New(name, ZELPwuParm::Kind::Enumerated);
    parameter->SetChoices(type);
    parameter->ValuateIndex(index);
    return parameter;
  }
  ZELIPwuParm_var Copy(const ZELIPwuParm_var& original, bool withRelations) override;

private:
  ZELPwuParm_var New(const ZELUnicodeString& name, ZELPwuParm::Kind kind) { return ZELMake<ZELPwuParm>(ZELIContainer_var(this), name, kind); }
  ZELIPwuParm_var Make(const ZELUnicodeString& name, ZELPwuParm::Kind kind, double value)
  {
    const ZELPwuParm_var parameter = New(name, kind);
    parameter->Valuate(value);
    return parameter;
  }
};

class RelationFactory : public virtual ZELIPwuRelationFactory
{
public:
  ZELIPwuRelation_var CreateFormula(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELUnicodeString&,
                                    const ZELIPwuParm_var& constrained, const ZELListValZELISpecObject_var& arguments,
                                    const ZELUnicodeString& body, const ZELBaseUnknown_var&, bool hidden, bool active) override
  {
    const ZELHandle<ZELPwuFormulaRelation> formula = Make(name, constrained, arguments, body);
    if (!formula) return nullptr;
    ZELUnicodeString message;
    const bool isGood = formula->CheckBody(message);
    if (!isGood) ZELError::GetReturn(0, ZELMake<ZELInputError>("Formula", "ZELPwuError", std::vector{name, message}));
    if (!isGood || (active && FAILED(formula->Activate()) && !formula->IsActive())) {
      formula->Delete();
      return nullptr;
    }
    formula->SetShown(!hidden);
    return formula;
  }

  ZELIPwuRelation_var CreateLinear(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELUnicodeString&, const ZELIPwuParm_var& source,
                                   const ZELIPwuParm_var& constrained, double coefficient, double offset) override
  {
    const bool isLength = ZELPwuParm_var(constrained) && ZELPwuParm_var(constrained)->GetKind() == ZELPwuParm::Kind::Length;
    const ZELUnicodeString body = "a1*(" + ZELPwuNumberText(coefficient) + ")+(" + ZELPwuNumberText(offset) + (isLength ? "m" : "") + ")";
    return Make(name, constrained, {ZELISpecObject_var(source)}, body);
  }

  ZELIPwuRelation_var CreateDesignTable(const ZELUnicodeString& name, const ZELUnicodeString&, const ZELIPwuSheet_var& sheet) override
  {
    return sheet ? ZELMake<ZELPwuDesignTable>(ZELIContainer_var(this), name, sheet) : ZELPwuDesignTable_var();
  }

private:
  ZELHandle<ZELPwuFormulaRelation> Make(const ZELUnicodeString& name, const ZELIPwuParm_var& constrained,
                                        const ZELListValZELISpecObject_var& arguments, const ZELUnicodeString& body)
  {
    const ZELPwuParm_var target = constrained;
    std::vector<ZELPwuParm*> used;
    for (const ZELISpecObject_var& argument : arguments) used.push_back(ZELPwuParm_var(argument).Get());
    if (!target || std::ranges::count(used, nullptr)) {
      ZELError::GetReturn(0, ZELMake<ZELInputError>("Formula", "ZELPwuError", std::vector<ZELUnicodeString>{name, "a parameter is missing"}));
      return nullptr;
    }
    return ZELMake<ZELPwuFormulaRelation>(ZELIContainer_var(this), name, body, *target, used);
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
  for (const ZELISpecObject_var& relation : source->GetRelations(2)) {
    const ZELHandle<ZELPwuFormulaRelation> formula = relation;
    if (!formula) continue;
    std::vector<ZELPwuParm*> used;
    for (const ZELISpecObject_var& argument : formula->GetArguments()) used.push_back(ZELPwuParm_var(argument).Get());
    const auto followed = ZELMake<ZELPwuFormulaRelation>(ZELIContainer_var(this), formula->name, formula->GetBody(), *copy, used);
    if (formula->IsActive()) followed->Activate();
  }
  return copy;
}
