/*
 * Check the files that a company prepares and apply its rules and default values to a part. The
 * table kPresets ties a column of the sheet to the parameter it presets, with its measure and its
 * starting value, and both applying methods go through it. They share one principle: what was
 * changed on the part takes precedence over a preset. Catalogues, rules and sheet layouts are
 * checked by the host, while the values in a sheet are checked here by FindFault. The host must be
 * given the part by SetPart before it imports rules or looks for a sheet.
 */
#include "parameters/src/ZELJovSetupDataManagementTools.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuRelation.h"
#include "knowledge/ZELPwuSheet.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <cmath>
#include <optional>

namespace {

// The type of bend ends as the part counts them, from 0; nothing for another name.
std::optional<int> FindBendExtremityType(std::string_view name)
{
  // The position in kKinds is the type, so the order of that table must match the numbers that
  // parts store: its first entry is 0.
  const auto kind = std::ranges::find(ZELSmBendEnd::kKinds, name, &ZELSmBendEnd::Kind::name);
  return kind == ZELSmBendEnd::kKinds.end() ? std::nullopt : std::optional(static_cast<int>(kind - ZELSmBendEnd::kKinds.begin()));
}

// A value of the part that a company presets by rules and default values.
struct Preset
{
  // Must match the header in the sheet exactly, without its unit.
  const char* column;
  ZELPwuMeasure measure;
  double initial;                                          // with which every part begins
  HRESULT (ZELISmParameter::*getParm)(ZELISpecObject_var&);
  HRESULT (ZELISmParameter::*set)(const double&);

  ZELPwuRange GetRange() const
  {
    // A length must be greater than 0, so a thickness of 0 is out of range; the K factor lies
    // between 0 and 1.
    return measure == ZELPwuMeasure::Length ? ZELPwuRange(0, ZELPwuRange::Excluded) : ZELPwuRange::Between(0, 1);
  }
  double Read(const ZELISmParameter_var& part) const
  {
    // Starts from the initial value, which counts as the part's value if the parameter gives none.
    double stored = initial;
    ZELSmParameterTools::GetLengthValue(GetParm(part), stored);
    return stored;
  }
  void Write(const ZELISmParameter_var& part, double value) const { (part.Get()->*set)(value); }

  // Either sign is enough. A thickness of 2.5 differs from the initial 2, and one that was set to
  // 2 on purpose is recognised by HasBeenValuated. The tolerance keeps rounding from looking like
  // a change.
  bool IsChanged(const ZELISmParameter_var& part) const
  {
    const ZELIPwuParm_var parameter = GetParm(part);
    return (parameter && parameter->HasBeenValuated()) || std::abs(Read(part) - initial) > 1e-9;
  }
  // A relation that is switched off does not count, so its parameter may receive a default value.
  bool IsDriven(const ZELISmParameter_var& part) const
  {
    const ZELIPwuParm_var parameter = GetParm(part);
    const ZELIPwuRelation_var driving = parameter ? parameter->GetDrivingRelation() : nullptr;
    return driving && driving->IsActive();
  }

private:
  ZELISpecObject_var GetParm(const ZELISmParameter_var& part) const
  {
    ZELISpecObject_var parameter;
    (part.Get()->*getParm)(parameter);
    return parameter;
  }
};
constexpr Preset kPresets[] = {
  {"Thickness", ZELPwuMeasure::Length, 2, &ZELISmParameter::GetThicknessParm, &ZELISmParameter::SetThickness},
  {"BendRadius", ZELPwuMeasure::Length, 4, &ZELISmParameter::GetDefaultBendRadiusParm, &ZELISmParameter::SetDefaultBendRadius},
  {"KFactor", ZELPwuMeasure::Plain, 0.5, &ZELISmParameter::GetKFactorParm, &ZELISmParameter::SetKFactor}};

// Builds a message from its key in the resource catalogue; the parameters fill its places in the
// given order.
ZELUnicodeString Text(const char* key, std::vector<ZELUnicodeString> parameters)
{
  ZELSmModelInputError error(key, "ZELJovD_Resources_Error");
  error.SetNLSDiagnosticParams(std::move(parameters));
  return error.GetNLSDiagnostic();
}

// What is wrong with a column of the default values. Empty cells mean that there is no default. So do numbers out of range: the file may
// have them, but a part that does without them says so.
ZELUnicodeString FindFault(const ZELIPwuSheet_var& sheet, int column, bool isForPart)
{
  ZELUnicodeString name, unit;
  // Row 1 holds the headers and row 2 the values. The unit is split off, so that the name can be
  // compared with the column names.
  ZELPwuSheet::SplitHeader(sheet->GetCell(1, column), name, unit);
  const ZELUnicodeString value = sheet->GetCell(2, column);
  if (const auto preset = std::ranges::find(kPresets, name, &Preset::column); preset != std::end(kPresets)) {
    double number;
    // For the file itself the preset's range is not applied, so a negative thickness is no fault
    // there; for a part it is reported. Text that is no number is a fault in both cases.
    const ZELPwuRange allowed = isForPart ? preset->GetRange() : ZELPwuRange();
    const HRESULT status = value.empty() ? S_OK : ZELPwuSheet::ReadValue(sheet, 2, column, preset->measure, number, allowed);
    if (SUCCEEDED(status)) return "";
    // The reason is the last error, so nothing that might replace it may come between ReadValue
    // and this line.
    return Text("ZELJovD_Resources_Error_ERR_0003", {name, value, ZELError::ZELGetLastError(status)->GetNLSMessage()});
  }
  if (name == "BendExtremityType") {
    // An empty cell is accepted, and SetDefaultValues then takes the first type.
    if (value.empty() || FindBendExtremityType(value)) return "";
    ZELUnicodeString possible;
    for (const ZELSmBendEnd::Kind& kind : ZELSmBendEnd::kKinds) possible += (possible.empty() ? " " : " , ") + ZELUnicodeString(kind.name);
    return Text("ZELJovD_Resources_Error_ERR_0001", {name, value, possible, ZELPwuPlaceText(sheet, 2, column)});
  }
  // A known header whose value is not examined here. Without this line it would be reported as an
  // unknown column below.
  if (name == "Use a Thickness Table") return "";
  return Text("ZELJovD_Resources_Error_ERR_0002", {name, "Thickness , BendRadius , KFactor , BendExtremityType , Use a Thickness Table",
                                                   ZELPwuPlaceText(sheet, 1, column)});
}

std::vector<ZELUnicodeString> FindFaults(const ZELIPwuSheet_var& sheet, bool isForPart)
{
  std::vector<ZELUnicodeString> faults;
  // Columns count from 1. Faults are collected in the order of the columns, on which
  // CheckJovDefaultValues relies for its message.
  for (int column = 1; column <= sheet->GetColumnCount(); ++column)
    if (const ZELUnicodeString fault = FindFault(sheet, column, isForPart); !fault.empty()) faults.push_back(fault);
  return faults;
}

}

HRESULT ZELJovSetupDataManagementTools::CheckJovCornerReliefProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  message.clear();
  return catalogue ? host.CheckCatalog(catalogue, message) : S_OK;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovCutoutProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovStampProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovUserStampShapesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovDefaultValues(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  message.clear();
  if (!sheet) return S_OK;
  // The layout comes first, because FindFault looks at row 2 only and would miss further rows.
  if (const HRESULT status = CheckRows(sheet, message); FAILED(status)) return status;
  const std::vector<ZELUnicodeString> faults = FindFaults(sheet, false);
  if (faults.empty()) return S_OK;
  // One message is returned, that of the last faulty column: with faults in columns 2 and 4 it is
  // the one for column 4.
  message = faults.back();
  return E_FAIL;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovThicknessStd(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  message.clear();
  int columns = 0;
  ZELListValZELUnicodeString headers;
  // The count and the headers are required by the call but not used here.
  return sheet ? host.CheckThicknessSheet(sheet, columns, headers, message) : S_OK;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovPLMRuleSet(const ZELBaseUnknown_var& rules, ZELUnicodeString& message)
{
  message.clear();
  return rules ? host.CheckPLMRuleSet(rules, message) : S_OK;
}

// Lets the company's rules drive the part without losing values that were already chosen for it.
// Those values are noted before the import, since afterwards a driven parameter no longer shows
// what was there.
HRESULT ZELJovSetupDataManagementTools::ImportRules(const ZELISpecObject_var& part, ZELUnicodeString& message)
{
  const ZELISmParameter_var parameters = part;
  std::vector<std::pair<const Preset*, double>> chosen;
  for (const Preset& preset : kPresets)
    if (preset.IsChanged(parameters) && !preset.IsDriven(parameters)) chosen.emplace_back(&preset, preset.Read(parameters));
  host.SetPart(part);
  const HRESULT status = host.ImportRuleBase("ZELJovResources|JovPLMRuleSet", message);
  // A thickness of 3 was noted because it differs from 2. If a rule now drives the thickness, 3 is
  // written back; if no rule does, the value needs no repair. This happens even when the import
  // failed, as some rules may have been applied.
  for (const auto& [preset, value] : chosen)
    if (preset->IsDriven(parameters)) preset->Write(parameters, value);                  // which switches the rule off
  return status;
}

HRESULT ZELJovSetupDataManagementTools::SetDefaultValues(const ZELISpecObject_var& target)
{
  const ZELISmParameter_var parameters = target;
  ZELISmBendingParameters_var bending;
  if (!parameters || !ZELIJovParameter_var(target)) return E_FAIL;
  // Fetched before anything is written, since the bend end type is set through this interface in
  // both cases below.
  if (const HRESULT status = parameters->GetBendingParameters(bending); FAILED(status)) return status;

  host.SetPart(target);
  ZELIPwuSheet_var sheet;
  const HRESULT found = host.FindSheetFromId("ZELJovResources|JovDefaultValues", sheet);
  // E_FAIL is taken to mean that there is no sheet, which is no failure: the part begins with the
  // first type of bend ends. Other failures are passed on.
  if (FAILED(found)) return found == E_FAIL ? bending->SetBendExtremityType(0) : found;
  ZELUnicodeString message;
  // Checked before the first value is written, so an ambiguous sheet leaves the part unchanged.
  if (FAILED(CheckRows(sheet, message))) return ZELError::GetReturn(2, ZELInputError::OfText(message));

  for (const Preset& preset : kPresets) {
    const int column = sheet->FindColumn(preset.column);
    double value;
    // Cells that are empty, unreadable or out of range are passed over, and the part keeps its
    // value. FindFaults names the faulty ones at the end.
    if (sheet->GetCell(2, column).empty() || FAILED(ZELPwuSheet::ReadValue(sheet, 2, column, preset.measure, value, preset.GetRange()))) continue;
    // With a thickness of 3 in the sheet, a part that still has the untouched 2 gets 3. One that
    // was set to 2.5 keeps it, and one driven by a rule keeps the rule.
    if (!preset.IsChanged(parameters) && !preset.IsDriven(parameters)) preset.Write(parameters, value);
  }
  // Unlike the presets above, this is written without asking for earlier changes. An empty cell or
  // an unknown name gives type 0.
  bending->SetBendExtremityType(FindBendExtremityType(sheet->GetCell(2, sheet->FindColumn("BendExtremityType"))).value_or(0));

  // This time the ranges apply, so values that were passed over for being out of range are named
  // as well, one fault to a line.
  for (const ZELUnicodeString& fault : FindFaults(sheet, true)) message += (message.empty() ? "" : "\n") + fault;
  // The failure reports faults in the sheet, but the usable values are on the part by now; callers
  // must not take it to mean that nothing was set.
  return message.empty() ? S_OK : ZELError::GetReturn(2, ZELInputError::OfText(message));
}

// With several rows of values nobody can tell which one is meant.
HRESULT ZELJovSetupDataManagementTools::CheckRows(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  int columns = 0;
  ZELListValZELUnicodeString headers;
  return host.CheckDefValuesSheet(sheet, columns, headers, message);
}
