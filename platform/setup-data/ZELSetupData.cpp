#include "setup-data/ZELSetupData.h"
#include "document/ZELSpecAlias.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuFormula.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELSettings.h"
#include "setup-data/ZELISetupDataFormatChecker.h"
#include <filesystem>

namespace {

std::filesystem::path Folder()
{
  const char* const folder = ZELGetEnv("ZELSmSetupData");
  return folder ? folder : "";
}

// The name of the file without its ending; empty when it is none. Names come from cells and parameters, and must not lead
// elsewhere.
ZELUnicodeString NameOf(const ZELUnicodeString& id)
{
  const ZELUnicodeString name = id.substr(id.find('|') + 1);
  const bool isPlain = std::ranges::all_of(name, [](unsigned char character) {
    return std::isalnum(character) || character >= 0x80 ||
           std::string_view(" _-.").find(static_cast<char>(character)) != std::string_view::npos;
  });
  return isPlain ? name : "";
}

class Resource : public virtual ZELISetupDataResource
{
public:
  explicit Resource(const ZELUnicodeString& file) : id(file) {}

  HRESULT GetSheet(ZELIPwuSheet_var& sheet) override
  {
    ZELUnicodeString message;
    const HRESULT status = ZELSetupData::FindSheet(id, sheet, message);
    return SUCCEEDED(status) || message.empty() ? S_OK : ZELError::GetReturn(2, ZELMake<ZELInputError>(message, ""));
  }
  HRESULT GetCatalog(ZELBaseUnknown_var& catalogue) override { return Get(catalogue); }
  HRESULT GetRuleSet(ZELBaseUnknown_var& rules) override { return Get(rules); }

private:
  HRESULT Get(ZELBaseUnknown_var& object)
  {
    ZELIPwuSheet_var sheet;
    const HRESULT status = GetSheet(sheet);
    object = sheet;
    return status;
  }

  const ZELUnicodeString id;
};

// Collects what is wrong, a line for each fault.
class Faults
{
public:
  explicit Faults(ZELUnicodeString& text) : message(text) { message.clear(); }
  void Add(const ZELUnicodeString& fault) { message += (message.empty() ? "" : "\n") + fault; }
  HRESULT GetStatus() const { return message.empty() ? S_OK : E_FAIL; }

private:
  ZELUnicodeString& message;
};

HRESULT ReadHeaders(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names)
{
  columns = 0;
  names.RemoveAll();
  if (!sheet) return E_FAIL;
  columns = sheet->GetColumnCount();
  for (int column = 1; column <= columns; ++column) names.Append(sheet->GetCell(1, column));
  return S_OK;
}

// The places of two columns that a sheet needs.
bool FindColumns(const ZELIPwuSheet_var& sheet, const char* const (&names)[2], int (&places)[2], Faults& faults)
{
  for (int index = 0; index < 2; ++index) {
    places[index] = sheet->FindColumn(names[index]);
    if (!places[index]) faults.Add(sheet->GetSource() + ": the column \"" + names[index] + "\" is missing");
  }
  return places[0] && places[1];
}

using Rule = std::function<ZELUnicodeString(const ZELUnicodeString& parameter, const ZELUnicodeString& formula)>;

// Answers what the rules say is wrong with them.
HRESULT ForEachRule(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message, const Rule& use)
{
  Faults faults(message);
  if (!sheet) return E_FAIL;
  int places[2];
  if (!FindColumns(sheet, {"Parameter", "Formula"}, places, faults)) return faults.GetStatus();
  for (int row = 2; row <= sheet->GetRowCount(); ++row)
    if (const ZELUnicodeString fault = use(sheet->GetCell(row, places[0]), sheet->GetCell(row, places[1])); !fault.empty())
      faults.Add(ZELPwuPlaceText(sheet, row, places[1]) + ": " + fault);
  return faults.GetStatus();
}

}

HRESULT ZELSetupData::FindSheet(const ZELUnicodeString& id, ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  sheet = nullptr;
  message.clear();
  const ZELUnicodeString name = NameOf(id);
  const std::filesystem::path file = Folder() / (name + ".csv");
  std::error_code unreadable;
  if (name.empty() || !ZELOmyOnlineOfflineSwitch::IsOnline() || !std::filesystem::exists(file, unreadable)) return E_FAIL;
  return ZELPwuSheet::Load(file, sheet, message);
}

HRESULT ZELSetupData::CheckDefaultValues(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names,
                                         ZELUnicodeString& message)
{
  Faults faults(message);
  if (const HRESULT status = ReadHeaders(sheet, columns, names); FAILED(status)) return status;
  if (sheet->GetRowCount() > 2) faults.Add(sheet->GetSource() + ": there is more than one row of values");
  return faults.GetStatus();
}

HRESULT ZELSetupData::CheckThicknesses(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names,
                                       ZELUnicodeString& message)
{
  Faults faults(message);
  if (const HRESULT status = ReadHeaders(sheet, columns, names); FAILED(status)) return status;
  const int column = sheet->FindColumn("Thickness");
  if (!column) faults.Add(sheet->GetSource() + ": the column \"Thickness\" is missing");
  for (int row = 2; column && row <= sheet->GetRowCount(); ++row) {
    double thickness = 0;
    const HRESULT status = sheet->GetNumber(row, column, thickness);
    if (FAILED(status)) faults.Add(ZELError::ZELGetLastError(status)->GetNLSMessage());
    else if (thickness <= 0)
      faults.Add(ZELPwuPlaceText(sheet, row, column) + ": " + sheet->GetCell(row, column) +
                 " is not allowed, it must be more than 0");
  }
  return faults.GetStatus();
}

HRESULT ZELSetupData::CheckCatalog(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  Faults faults(message);
  if (!sheet) return E_FAIL;
  int places[2];
  if (!FindColumns(sheet, {"Name", "File"}, places, faults)) return faults.GetStatus();
  ZELListValZELUnicodeString names;
  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    const ZELUnicodeString name = sheet->GetCell(row, places[0]), file = sheet->GetCell(row, places[1]);
    if (names.Locate(name)) faults.Add(ZELPwuPlaceText(sheet, row, places[0]) + ": \"" + name + "\" is there twice");
    names.Append(name);
    std::error_code unreadable;
    if (NameOf(file).empty() || !std::filesystem::exists(Folder() / file, unreadable))
      faults.Add(ZELPwuPlaceText(sheet, row, places[1]) + ": there is no file \"" + file + "\"");
  }
  return faults.GetStatus();
}

HRESULT ZELSetupData::ImportRules(const ZELIPwuSheet_var& sheet, const ZELISpecObject_var& parameters, ZELUnicodeString& message)
{
  if (!parameters) return E_FAIL;
  ZELListValZELISpecObject_var known;
  ZELINewDescendants_var(parameters)->GetDescendants(ZELIPwuParm::ClassName(), known);
  const auto find = [&](const ZELUnicodeString& name) {
    const auto found = std::ranges::find_if(known, [&](const auto& parameter) { return ZELSpecNameOf(parameter) == name; });
    return found == known.end() ? nullptr : *found;
  };
  return ForEachRule(sheet, message, [&](const ZELUnicodeString& name, const ZELUnicodeString& formula) -> ZELUnicodeString {
    const ZELIPwuParm_var parameter = find(name);
    if (!parameter) return "there is no parameter \"" + name + "\"";
    if (const ZELIPwuRelation_var driving = parameter->GetDrivingRelation(); driving && driving->IsActive()) return "";
    ZELListValZELISpecObject_var arguments;
    for (const ZELUnicodeString& used : ZELPwuFormula::ListNames(formula))
      if (const ZELISpecObject_var argument = find(used)) arguments.Append(argument);
    const ZELIPwuRelation_var rule = ZELIPwuRelationFactory_var(parameters->GetFeatContainer())
                                       ->CreateFormula(name + " rule", "", formula, parameter, arguments, formula);
    if (!rule) return ZELError::ZELGetLastError(E_FAIL)->GetNLSMessage();
    ZELIDescendants_var(parameters)->Append(rule);
    return "";
  });
}

HRESULT ZELSetupData::CheckRules(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  const std::vector<ZELPwuFormula::Argument> known{
    {"Thickness", {0.002, 1}}, {"DefaultBendRadius", {0.004, 1}}, {"KFactor", {0.5, 0}}};
  return ForEachRule(sheet, message, [&](const ZELUnicodeString& name, const ZELUnicodeString& formula) -> ZELUnicodeString {
    const auto parameter = std::ranges::find(known, name, &ZELPwuFormula::Argument::name);
    if (parameter == known.end()) return "there is no parameter \"" + name + "\"";
    ZELPwuFormula::Quantity result;
    ZELUnicodeString fault;
    if (!ZELPwuFormula::Evaluate(formula, known, result, fault)) return fault;
    return result.lengthPower == parameter->quantity.lengthPower ? "" : "the result does not fit " + name;
  });
}

HRESULT ZELSetupData::ConvertLengthToMM(double& value, const ZELUnicodeString& unit)
{
  ZELPwuFormula::Quantity size;
  ZELUnicodeString message;
  if (!ZELPwuFormula::Evaluate("1" + (unit.empty() ? "mm" : unit), {}, size, message) || size.lengthPower != 1) return E_FAIL;
  value *= size.value * 1000;
  return S_OK;
}

HRESULT ZELSetupData::Check(const ZELUnicodeString& id, ZELUnicodeString& message)
{
  message.clear();
  ZELUnicodeString kind = NameOf(id);
  if (kind == "JovDefaultValues" || kind == "JovPLMRuleSet") kind.erase(0, 3);
  const ZELISetupDataFormatChecker_var checker = ZELMake<ZELObject>("ZELJovResourcesZELJovRscCheck" + kind);
  int unused;
  return checker ? checker->CheckFormat(0, ZELMake<Resource>(id), message, unused) : E_FAIL;
}

bool ZELOmyOnlineOfflineSwitch::IsOnline()
{
  std::error_code unreadable;
  return std::filesystem::is_directory(Folder(), unreadable);
}
