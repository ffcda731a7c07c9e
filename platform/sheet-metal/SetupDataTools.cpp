/*
 * Gives features access to company sheets, catalogues and rules by handing each question to
 * ZELSetupData and turning the answer into a status, a message or both. Most methods keep no
 * state; only the rule import uses the part, so SetPart has to come before it. Checking a rule set
 * works on a trial document instead, which leaves the part out of it.
 */
#include "knowledge/ZELPwuSheet.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"

HRESULT ZELSmSetupDataManagementTools::FindSheetFromId(const ZELUnicodeString& id, ZELIPwuSheet_var& sheet)
{
  ZELUnicodeString message;
  const HRESULT status = ZELSetupData::FindSheet(id, sheet, message);
  // Any message turns the answer into an error that carries the text, even if the search itself
  // succeeded. Without a message the status passes through unchanged, so the caller can tell a
  // missing file from a faulty one.
  return message.empty() ? status : ZELError::GetReturn(2, ZELInputError::OfText(message));
}

HRESULT ZELSmSetupDataManagementTools::AnalyseColumnName(const ZELUnicodeString& header, ZELUnicodeString& name,
                                                         ZELUnicodeString& unit)
{
  return ZELPwuSheet::SplitHeader(header, name, unit) ? S_OK : E_FAIL;
}

HRESULT ZELSmSetupDataManagementTools::ConvertLengthToMM(double& value, const ZELUnicodeString& unit)
{
  return ZELSetupData::ConvertLengthToMM(value, unit);
}

HRESULT ZELSmSetupDataManagementTools::CheckDefValuesSheet(const ZELIPwuSheet_var& sheet, int& columns,
                                                           ZELListValZELUnicodeString& names, ZELUnicodeString& message)
{
  return ZELSetupData::CheckDefaultValues(sheet, columns, names, message);
}

HRESULT ZELSmSetupDataManagementTools::CheckThicknessSheet(const ZELIPwuSheet_var& sheet, int& columns,
                                                           ZELListValZELUnicodeString& names, ZELUnicodeString& message)
{
  return ZELSetupData::CheckThicknesses(sheet, columns, names, message);
}

HRESULT ZELSmSetupDataManagementTools::CheckCatalog(const ZELBaseUnknown_var& resource, ZELUnicodeString& message)
{
  return ZELSetupData::CheckCatalog(resource, message);
}

HRESULT ZELSmSetupDataManagementTools::CheckPLMRuleSet(const ZELBaseUnknown_var& resource, ZELUnicodeString& message)
{
  const ZELPrtDocument trial;                              // every part has the same parameters
  ZELISpecObject_var parameters;
  // The parameters have to be created before the next line can fetch them. The trial document is a
  // local that lives until the return, so they exist for the whole check.
  ZELISmParameter_var(trial.GetPart())->CreateParameters();
  ZELSmSMParameters(trial.GetPart()).GetShePart(parameters);
  return ZELSetupData::ImportRules(resource, parameters, message, true);
}

HRESULT ZELSmSetupDataManagementTools::ImportRuleBase(const ZELUnicodeString& id, ZELUnicodeString& message)
{
  ZELIPwuSheet_var rules;
  // Here the status alone decides, and the message goes back to the caller as text instead of
  // becoming an error object as in FindSheetFromId.
  if (const HRESULT status = ZELSetupData::FindSheet(id, rules, message); FAILED(status)) return status;
  ZELISpecObject_var parameters;
  const HRESULT status = ZELSmSMParameters(part).GetShePart(parameters);
  return FAILED(status) ? status : ZELSetupData::ImportRules(rules, parameters, message);
}
