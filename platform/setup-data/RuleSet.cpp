// A company's rules become formulas of the part's parameters.
#include "document/ZELSpecAlias.h"
#include "knowledge/ZELIDesignTable.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuFormula.h"
#include "setup-data/Faults.h"
#include "setup-data/ZELSetupData.h"

namespace {

// Turns one row into a formula: finds the parameter it names and those the formula mentions,
// creates the rule and appends it to the owner. A refusal adds a fault and ends only this row, so
// the following rows are still read.
void ImportRule(const ZELIPwuSheet_var& sheet, int row, const ZELISpecObject_var& owner, bool isTrial, Faults& faults)
{
  const int nameColumn = sheet->FindColumn("Parameter"), formulaColumn = sheet->FindColumn("Formula");
  const ZELUnicodeString name = sheet->GetCell(row, nameColumn), formula = sheet->GetCell(row, formulaColumn);
  const auto refuse = [&](int column, const ZELUnicodeString& reason) { faults.Add(ZELPwuPlaceText(sheet, row, column) + ": " + reason); };

  ZELIPwuParm_var driven;
  ZELListValZELISpecObject_var parameters, used;
  ZELINewDescendants_var(owner)->GetDescendants(ZELIPwuParm::ClassName(), parameters);
  for (const ZELISpecObject_var& parameter : parameters) {
    const ZELUnicodeString known = ZELSpecNameOf(parameter);
    // The loop does not stop at the match, as it also gathers the used parameters; if several
    // share the name, the last one is driven.
    if (known == name) driven = parameter;
    if (ZELPwuFormula::Mentions(formula, known)) used.Append(parameter);
  }
  if (!driven) return refuse(nameColumn, "there is no parameter \"" + name + "\"");
  // A relation that is not active does not stand in the way of the rule.
  if (const ZELIPwuRelation_var driving = driven->GetDrivingRelation(); driving && driving->IsActive()) {
    if (ZELIDesignTable_var(driving)) return;              // it would also switch the rule off when it came later
    return refuse(nameColumn, name + " follows \"" + ZELSpecNameOf(driving) + "\" already");
  }

  const ZELIPwuRelationFactory_var factory = owner->GetFeatContainer();
  const ZELIPwuRelation_var rule = factory->CreateFormula(name + " rule", "", formula, driven, used, formula);
  if (!rule) return refuse(formulaColumn, ZELError::ZELGetLastError(E_FAIL)->GetNLSMessage());
  ZELINewDescendants_var(owner)->Append(rule);
  // Only a trial evaluates here. The rule is already with the owner by then, so a failure is
  // reported but does not take it away again.
  if (const HRESULT status = isTrial ? rule->Evaluate() : S_OK; FAILED(status))
    refuse(formulaColumn, ZELError::ZELGetLastError(status)->GetNLSMessage());
}

}

HRESULT ZELSetupData::ImportRules(const ZELIPwuSheet_var& sheet, const ZELISpecObject_var& owner, ZELUnicodeString& message, bool isTrial)
{
  Faults faults(message);
  // Both columns are looked up before giving up, so one message can name both as missing.
  for (const char* const column : {"Parameter", "Formula"}) faults.FindColumn(sheet, column);
  if (FAILED(faults.GetStatus())) return E_FAIL;
  // Row 1 is never read as a rule; a sheet with no further rows gives S_OK. One refused row makes
  // the answer E_FAIL, yet the rules made from other rows stay.
  for (int row = 2; row <= sheet->GetRowCount(); ++row) ImportRule(sheet, row, owner, isTrial, faults);
  return faults.GetStatus();
}
