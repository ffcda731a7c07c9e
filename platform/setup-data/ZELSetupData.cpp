/*
 * Finds a company's CSV files in the folders that two settings name, reads them into sheets and
 * checks what the sheets hold. A lookup goes from an id or a name through Load and Find to the
 * sheet reader; Check then hands the sheet to a checker that is made by its class name. In a
 * sheet, row 1 holds the headers and values begin in row 2, with rows and columns counted from 1.
 * The checks collect what they find in the caller's message and turn it into a status at the end.
 * A failure with an empty message means that nothing was found, and callers depend on that
 * difference.
 */
#include "setup-data/ZELSetupData.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELObject.h"
#include "runtime/ZELSettings.h"
#include "setup-data/Faults.h"
#include "setup-data/ZELISetupDataFormatChecker.h"
#include <array>
#include <cmath>
#include <filesystem>
#include <map>
#include <optional>
#include <set>

namespace {

constexpr char kSetupData[] = "ZELSmSetupData", kStandards[] = "ZELSmStandardTables";

// Names come from cells and parameters too, and must not lead out of the folder.
bool IsFileName(const ZELUnicodeString& name)
{
  // The parameter is unsigned because isalnum must not get a negative number, which a byte of
  // non-ASCII text can be as a plain char. Such bytes are allowed; slashes, backslashes and colons
  // are not.
  const auto isAllowed = [](unsigned char c) { return std::isalnum(c) || c >= 0x80 || c == ' ' || c == '_' || c == '-' || c == '.'; };
  return !name.empty() && std::ranges::all_of(name, isAllowed);
}

// False also when the setting is not there. What is found may be a folder, or closed to this user.
bool Find(const char* setting, const ZELUnicodeString& name, std::filesystem::path& path)
{
  const char* const folder = ZELGetEnv(setting);
  if (!folder || !IsFileName(name)) return false;
  path = std::filesystem::path(folder) / name;
  std::error_code unreachable;
  // The error code keeps status from throwing. A file that is there but cannot be examined gives
  // another type than not_found, so the answer is true and whoever opens the path can report the
  // cause.
  return std::filesystem::status(path, unreachable).type() != std::filesystem::file_type::not_found;
}

// Both outputs are cleared first, so that E_FAIL with an empty message can only come from Find or
// from a reader that said nothing. FindStandard and Check tell a missing file from a bad one by
// this.
HRESULT Load(const char* setting, const ZELUnicodeString& name, ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  sheet = nullptr;
  message.clear();
  std::filesystem::path path;
  return Find(setting, name + ".csv", path) ? ZELPwuSheet::Load(path, sheet, message) : E_FAIL;
}

ZELUnicodeString NameOf(const ZELUnicodeString& id)
{
  // Without a '|', find gives npos, and npos + 1 wraps around to 0: the whole id is then the name.
  return id.substr(id.find('|') + 1);
}

// Hands the one sheet to a checker, whichever of the three questions it asks. It holds the sheet
// itself, so it does not depend on the variable in Check.
class Resource : public virtual ZELISetupDataResource
{
public:
  explicit Resource(const ZELIPwuSheet_var& ofFile) : sheet(ofFile) {}

  HRESULT GetSheet(ZELIPwuSheet_var& asked) override { return asked = sheet, S_OK; }
  HRESULT GetCatalog(ZELBaseUnknown_var& asked) override { return asked = sheet, S_OK; }
  HRESULT GetRuleSet(ZELBaseUnknown_var& asked) override { return asked = sheet, S_OK; }

private:
  ZELIPwuSheet_var sheet;
};

void ListHeaders(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names)
{
  columns = sheet->GetColumnCount();
  // The list is emptied first and gets one entry for each column, so that a position in it is also
  // the column's number in the sheet.
  names.RemoveAll();
  for (int column = 1; column <= columns; ++column) names.Append(sheet->GetCell(1, column));
}

// The values that a column may hold, in millimetres.
struct Limits
{
  const char* column;
  ZELPwuMeasure measure;
  int lowerKind, upperKind;                                // of the bounds 0 and 1
};
// The bounds are the same 0 and 1 for all columns, and the kinds say which of them count. A
// thickness of 0 is refused but a radius of 0 is allowed; a KFactor may be 0, 1 or anything
// between; a deduction may also be negative.
constexpr Limits kThickness{"Thickness", ZELPwuMeasure::Length, ZELPwuRange::Excluded, ZELPwuRange::None};
constexpr Limits kKFactor{"KFactor", ZELPwuMeasure::Plain, ZELPwuRange::Included, ZELPwuRange::Included};
constexpr Limits kRadius{"Radius", ZELPwuMeasure::Length, ZELPwuRange::Included, ZELPwuRange::None};
constexpr Limits kOpenAngle{"OpenAngle", ZELPwuMeasure::Angle, ZELPwuRange::Included, ZELPwuRange::None};
constexpr Limits kDeduction{"Deduction", ZELPwuMeasure::Length, ZELPwuRange::None, ZELPwuRange::None};

void CheckNumber(const ZELIPwuSheet_var& sheet, int row, const Limits& limits, Faults& faults)
{
  // The number itself is dropped: only the reason why it cannot be read, or is out of range,
  // matters here.
  double value;
  faults.AddReason(ZELPwuSheet::ReadValue(sheet, row, sheet->FindColumn(limits.column), limits.measure, value,
                                          {0, limits.lowerKind, 1, limits.upperKind}));
}

void CheckNumberIfGiven(const ZELIPwuSheet_var& sheet, int row, const Limits& limits, Faults& faults)
{
  // An optional column may be missing altogether. FindColumn then gives 0, and this relies on
  // GetCell giving an empty text for column 0.
  if (!sheet->GetCell(row, sheet->FindColumn(limits.column)).empty()) CheckNumber(sheet, row, limits, faults);
}

// Bends are flattened by the first row that fits: nobody would see that a later one says something else.
void CheckSameBends(const ZELIPwuSheet_var& sheet, Faults& faults)
{
  // Rounds to whole thousandths, so that 1.5 and 1.5000001 both become 1500 and count as equal.
  // Two empty results are equal too, but an empty one differs from any number: a deduction in only
  // one of two equal bends is a contradiction.
  const auto read = [&](int row, const Limits& limits) -> std::optional<double> {
    const int column = sheet->FindColumn(limits.column);
    double value = 0;
    if (sheet->GetCell(row, column).empty() || FAILED(ZELPwuSheet::ReadValue(sheet, row, column, limits.measure, value))) return {};
    return std::round(value * 1000);
  };
  std::map<std::array<std::optional<double>, 3>, int> firstRows;
  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    // try_emplace leaves an existing entry alone and returns it. If rows 2 and 5 describe the same
    // bend, row 5 gets 2 here and is compared with row 2; row 2 itself is compared with itself and
    // passes.
    const int first = firstRows.try_emplace(std::array{read(row, kThickness), read(row, kRadius), read(row, kOpenAngle)}, row).first->second;
    for (const Limits& value : {kDeduction, kKFactor})
      if (read(row, value) != read(first, value))
        faults.Add(ZELPwuPlaceText(sheet, row, sheet->FindColumn(value.column)) + ": row " + std::to_string(first) +
                   " has another value for the same bend");
  }
}

}

HRESULT ZELSetupData::FindSheet(const ZELUnicodeString& id, ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  return Load(kSetupData, NameOf(id), sheet, message);
}

HRESULT ZELSetupData::FindStandard(const ZELUnicodeString& name, ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  const HRESULT status = Load(kStandards, name, sheet, message);
  // A message from the reader is more exact and is kept. Only a silent failure is explained here,
  // either by the missing file or by the setting, whose value is quoted if it has one.
  if (FAILED(status) && message.empty()) {
    const char* const folder = ZELGetEnv(kStandards);
    std::error_code unreachable;
    message = folder && std::filesystem::is_directory(folder, unreachable)
                ? name + ".csv: no such file"
                : name + ".csv is not found: the setting \"" + kStandards + "\" names no folder" + (folder ? ZELUnicodeString(": \"") + folder + "\"" : "");
  }
  return status;
}

HRESULT ZELSetupData::Check(const ZELUnicodeString& id, ZELUnicodeString& message)
{
  ZELIPwuSheet_var sheet;
  // An empty message means that the company has no such file, which is fine. With a message the
  // file was found but could not be read.
  if (FAILED(FindSheet(id, sheet, message))) return message.empty() ? S_OK : E_FAIL;
  const ZELUnicodeString name = NameOf(id);
  // Two names lose their first three letters: "JovDefaultValues" asks for the class
  // ZELJovRscCheckDefaultValues. Other names are appended whole, so a new kind of file needs a
  // class that is named after it.
  const ZELUnicodeString kind = name == "JovDefaultValues" || name == "JovPLMRuleSet" ? name.substr(3) : name;
  const ZELISetupDataFormatChecker_var checker = ZELMake<ZELObject>("ZELJovResourcesZELJovRscCheck" + kind);
  if (!checker) {
    message = name + ".csv: there are no files of this kind";
    return E_FAIL;
  }
  int unused = 0;
  return checker->CheckFormat(0, ZELMake<Resource>(sheet), message, unused);
}

HRESULT ZELSetupData::CheckDefaultValues(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message)
{
  Faults faults(message);
  ListHeaders(sheet, columns, names);
  // The headers are listed before this test, so the caller has them even on failure. A file with
  // headers alone passes.
  if (sheet->GetRowCount() > 2) faults.Add(sheet->GetSource() + ", row 3: there can be only one row of values");
  return faults.GetStatus();
}

HRESULT ZELSetupData::CheckThicknesses(const ZELIPwuSheet_var& sheet, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message)
{
  Faults faults(message);
  ListHeaders(sheet, columns, names);
  if (sheet->GetRowCount() < 2) faults.Add(sheet->GetSource() + ": there are no values below the names of the columns");
  else if (!faults.FindColumn(sheet, kThickness.column)) return S_OK;
  for (int row = 2; row <= sheet->GetRowCount(); ++row) CheckNumber(sheet, row, kThickness, faults);
  return faults.GetStatus();
}

HRESULT ZELSetupData::CheckBendTable(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  Faults faults(message);
  // All missing columns are collected before the method gives up, so the user sees them at once.
  // The rows are read only when the columns are there.
  for (const Limits& limits : {kThickness, kRadius, kOpenAngle}) faults.FindColumn(sheet, limits.column);
  if (!sheet->FindColumn(kDeduction.column) && !sheet->FindColumn(kKFactor.column))
    faults.Add(sheet->GetSource() + ": a column \"Deduction\" or \"KFactor\" is missing");
  if (FAILED(faults.GetStatus())) return E_FAIL;
  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    for (const Limits& limits : {kThickness, kRadius, kOpenAngle}) CheckNumber(sheet, row, limits, faults);
    for (const Limits& limits : {kDeduction, kKFactor}) CheckNumberIfGiven(sheet, row, limits, faults);
  }
  // Contradictions are looked for only among readable numbers. CheckSameBends takes an unreadable
  // value for an empty one and would report the same cell for a second, misleading reason.
  if (SUCCEEDED(faults.GetStatus())) CheckSameBends(sheet, faults);
  return faults.GetStatus();
}

HRESULT ZELSetupData::CheckCatalog(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  Faults faults(message);
  // Both columns are looked up before either is tested, so that one message can name both.
  const int names = faults.FindColumn(sheet, "Name"), files = faults.FindColumn(sheet, "File");
  if (!names || !files) return E_FAIL;
  std::set<ZELUnicodeString> known;
  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    const ZELUnicodeString name = sheet->GetCell(row, names), file = sheet->GetCell(row, files);
    std::filesystem::path path;
    // An empty name is not put into the set, so several of them are reported as missing and not as
    // repeated.
    if (name.empty()) faults.Add(ZELPwuPlaceText(sheet, row, names) + ": the name is missing");
    else if (!known.insert(name).second) faults.Add(ZELPwuPlaceText(sheet, row, names) + ": \"" + name + "\" is there twice");
    // The cell holds the full file name: unlike in Load, no ".csv" is added. The content is
    // examined only when the file was found.
    if (!Find(kSetupData, file, path)) faults.Add(ZELPwuPlaceText(sheet, row, files) + ": there is no file \"" + file + "\"");
    else if (const ZELUnicodeString fault = ZELPwuFindFileFault(path); !fault.empty()) faults.Add(ZELPwuPlaceText(sheet, row, files) + ": " + fault);
  }
  return faults.GetStatus();
}

HRESULT ZELSetupData::ConvertLengthToMM(double& value, const ZELUnicodeString& unit)
{
  const ZELPwuUnit* const known = ZELPwuUnit::Find(unit.empty() ? "mm" : unit);
  // A unit of another measure, such as an angle, is refused like an unknown one, and the value
  // stays as it was. Otherwise it is multiplied: with a size of 10, 2.5 becomes 25.
  if (!known || known->measure != ZELPwuMeasure::Length) return E_FAIL;
  value *= known->size;
  return S_OK;
}
