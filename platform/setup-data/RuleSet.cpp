// A company's rules become formulas of the part's parameters.
#include "document/ZELFeatCont.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuFormula.h"
#include "knowledge/ZELPwuParm.h"
#include "setup-data/Faults.h"
#include "setup-data/ZELSetupData.h"

namespace {

ZELIPwuRelation_var MakeRule(const ZELUnicodeString& name, const ZELUnicodeString& formula, const ZELIPwuParm_var& driven,
                             const ZELListValZELISpecObject_var& parameters)
{
  ZELListValZELISpecObject_var used;
  for (const ZELISpecObject_var& parameter : parameters)
    if (ZELPwuFormula::Mentions(formula, ZELPwuParm_var(parameter)->name)) used.Append(parameter);
  const ZELIPwuRelationFactory_var factory = ZELISpecObject_var(driven)->GetFeatContainer();
  return factory->CreateFormula(name + " rule", "", formula, driven, used, formula);
}

}

HRESULT ZELSetupData::ImportRules(const ZELIPwuSheet_var& sheet, const ZELISpecObject_var& owner, ZELUnicodeString& message)
{
  Faults faults(message);
  const int targets = faults.FindColumn(sheet, "Parameter"), formulas = faults.FindColumn(sheet, "Formula");
  if (!targets || !formulas) return E_FAIL;
  ZELListValZELISpecObject_var parameters;
  ZELINewDescendants_var(owner)->GetDescendants(ZELIPwuParm::ClassName(), parameters);

  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    const ZELUnicodeString name = sheet->GetCell(row, targets);
    const auto driven = std::ranges::find_if(parameters, [&](const auto& parameter) { return ZELPwuParm_var(parameter)->name == name; });
    if (driven == parameters.end()) faults.Add(ZELPwuPlaceText(sheet, row, targets) + ": there is no parameter \"" + name + "\"");
    else if (const ZELISpecObject_var rule = MakeRule(name, sheet->GetCell(row, formulas), *driven, parameters))
      ZELINewDescendants_var(owner)->Append(rule);
    else faults.Add(ZELPwuPlaceText(sheet, row, formulas) + ": " + ZELError::ZELGetLastError(E_FAIL)->GetNLSMessage());
  }
  return faults.GetStatus();
}

// Tries the rules on the parameters that every part has.
HRESULT ZELSetupData::CheckRules(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  const ZELFeatCont_var trial = ZELMake<ZELFeatCont>();
  const ZELIPwuParmFactory_var factory = trial;
  const ZELISpecObject_var owner =
    ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::FindByPath("`SHM_PartParameters`@`ZELSmNewCatalogueStartUps.feat`"), trial);
  for (const ZELIPwuParm_var& parameter : {factory->CreateLength("Thickness", 0.002), factory->CreateLength("DefaultBendRadius", 0.004),
                                           factory->CreateReal("KFactor", 0.5)})
    ZELINewDescendants_var(owner)->Append(parameter);
  return ImportRules(sheet, owner, message);
}
