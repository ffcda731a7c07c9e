#include "knowledge/ZELPwuSheet.h"
#include "object-modeler/ZELError.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

ZELUnicodeString Trim(std::string_view text)
{
  const auto first = text.find_first_not_of(" \t");
  return first == std::string_view::npos ? "" : ZELUnicodeString(text.substr(first, text.find_last_not_of(" \t") - first + 1));
}

bool IsUtf8(std::string_view text)
{
  for (std::size_t at = 0; at < text.size();) {
    const auto lead = static_cast<unsigned char>(text[at]);
    const std::size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
    if (length == 0 || at + length > text.size()) return false;
    for (std::size_t follower = 1; follower < length; ++follower)
      if ((static_cast<unsigned char>(text[at + follower]) & 0xC0) != 0x80) return false;
    at += length;
  }
  return true;
}

// The most frequent in the header row.
char FindSeparator(std::string_view text)
{
  const std::string_view header = text.substr(0, text.find('\n'));
  return std::ranges::max({';', '\t', ','}, {}, [&](char candidate) { return std::ranges::count(header, candidate); });
}

// Where commas separate the columns, nobody can tell whether "1,250" is a little or a lot; "1,5" and "0,125" are clear.
bool MayBeThousands(std::string_view cell)
{
  const auto digit = cell.find_first_of("0123456789");
  return cell.size() > 4 && cell[cell.size() - 4] == ',' && digit != cell.npos && cell[digit] != '0';
}

bool IsEmpty(const std::vector<ZELUnicodeString>& row)
{
  return std::ranges::all_of(row, &ZELUnicodeString::empty);
}

}

bool ZELPwuReadNumber(ZELUnicodeString text, double& number)
{
  std::ranges::replace(text, ',', '.');                    // 1,5 as most of Europe writes it
  double value = 0;
  const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (fault != std::errc() || end != text.data() + text.size() || !std::isfinite(value)) return false;
  number = value;
  return true;
}

ZELUnicodeString ZELPwuFindFileFault(const ZELUnicodeString& path)
{
  std::error_code unreachable;
  const std::filesystem::file_type type = std::filesystem::status(path, unreachable).type();
  if (type != std::filesystem::file_type::directory && std::ifstream(path)) return "";
  return std::filesystem::path(path).filename().string() + (type == std::filesystem::file_type::not_found ? ": no such file" : ": it cannot be read");
}

ZELUnicodeString ZELPwuPlaceText(const ZELIPwuSheet_var& sheet, int row, int column)
{
  ZELUnicodeString name, unit;
  ZELPwuSheet::SplitHeader(sheet->GetCell(1, column), name, unit);
  return sheet->GetSource() + ", row " + std::to_string(row) + ", column " + std::to_string(column) + (name.empty() ? "" : " (" + name + ")");
}

HRESULT ZELPwuRefuseCell(const ZELIPwuSheet_var& sheet, int row, int column, const ZELUnicodeString& reason)
{
  return ZELError::GetReturn(0, ZELInputError::OfText(ZELPwuPlaceText(sheet, row, column) + ": " + reason));
}

HRESULT ZELPwuSheet::Load(const ZELUnicodeString& path, ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  sheet = nullptr;
  const auto loaded = ZELMake<ZELPwuSheet>();
  loaded->source = std::filesystem::path(path).filename().string();
  if (message = ZELPwuFindFileFault(path); !message.empty()) return E_FAIL;
  std::ostringstream content;
  content << std::ifstream(path, std::ios::binary).rdbuf();
  if (!loaded->Read(content.str(), message) || !loaded->Check(message)) return E_FAIL;
  sheet = loaded;
  return S_OK;
}

bool ZELPwuSheet::Read(std::string_view text, ZELUnicodeString& message)
{
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  if (!IsUtf8(text)) {
    message = source + ": save it as \"CSV UTF-8\"";
    return false;
  }
  separator = FindSeparator(text);
  std::vector<ZELUnicodeString> row;
  ZELUnicodeString cell;
  int quotedSince = 0;                                     // the row in which the open quote began
  const auto endCell = [&] { row.push_back(Trim(std::exchange(cell, {}))); };
  const auto endRow = [&] {
    endCell();
    rows.push_back(std::exchange(row, {}));
  };
  for (std::size_t at = 0; at < text.size(); ++at) {
    const char character = text[at];
    if (character == '"') {
      if (quotedSince && at + 1 < text.size() && text[at + 1] == '"') cell += text[at++];
      else quotedSince = quotedSince ? 0 : static_cast<int>(rows.size()) + 1;
    }
    else if (quotedSince) cell += character;
    else if (character == separator) endCell();
    else if (character == '\n') endRow();
    else if (character != '\r') cell += character;
  }
  if (quotedSince) {
    message = source + ": a quote that opens in row " + std::to_string(quotedSince) + " is never closed";
    return false;
  }
  if (!cell.empty() || !row.empty()) endRow();
  return true;
}

bool ZELPwuSheet::Check(ZELUnicodeString& message)
{
  while (!rows.empty() && IsEmpty(rows.back())) rows.pop_back();
  if (rows.empty() || IsEmpty(rows.front())) {
    message = source + ": the first row must name the columns";
    return false;
  }
  std::vector<ZELUnicodeString>& header = rows.front();
  while (header.back().empty()) header.pop_back();
  for (std::size_t row = 0; row < rows.size(); ++row) {
    for (std::size_t column = 0; column < rows[row].size(); ++column) {
      if (rows[row][column].empty() || (column < header.size() && !header[column].empty())) continue;
      message = source + ", row " + std::to_string(row + 1) + ", column " + std::to_string(column + 1) + ": a value without a column name";
      return false;
    }
    rows[row].resize(header.size());
  }
  std::vector<ZELUnicodeString> names;
  for (std::size_t column = 0; column < header.size(); ++column) {
    ZELUnicodeString name, unit;
    if (!SplitHeader(header[column], name, unit)) {
      message = source + ", row 1, column " + std::to_string(column + 1) + ": a column without a name";
      return false;
    }
    if (std::ranges::find(names, name) != names.end()) {
      message = source + ": the column \"" + name + "\" is there twice";
      return false;
    }
    names.push_back(name);
  }
  return true;
}

bool ZELPwuSheet::SplitHeader(const ZELUnicodeString& header, ZELUnicodeString& name, ZELUnicodeString& unit)
{
  const auto bracket = header.rfind('(');
  const bool hasUnit = bracket != ZELUnicodeString::npos && header.back() == ')';
  name = Trim(std::string_view(header).substr(0, hasUnit ? bracket : header.size()));
  unit = hasUnit ? Trim(std::string_view(header).substr(bracket + 1, header.size() - bracket - 2)) : "";
  return !name.empty();
}

ZELUnicodeString ZELPwuSheet::GetCell(int row, int column)
{
  const bool isThere = row >= 1 && row <= GetRowCount() && column >= 1 && column <= GetColumnCount();
  return isThere ? rows[static_cast<std::size_t>(row) - 1][static_cast<std::size_t>(column) - 1] : "";
}

HRESULT ZELPwuSheet::GetNumber(int row, int column, double& number)
{
  const ZELUnicodeString cell = GetCell(row, column);
  if (separator == ',' && MayBeThousands(cell))
    return ZELPwuRefuseCell(ZELIPwuSheet_var(this), row, column, "\"" + cell + "\" may mean thousands: write it without a comma");
  if (ZELPwuReadNumber(cell, number)) return S_OK;
  return ZELPwuRefuseCell(ZELIPwuSheet_var(this), row, column, "\"" + cell + "\" is not a number");
}

HRESULT ZELPwuSheet::ReadValue(const ZELIPwuSheet_var& sheet, int row, int column, ZELPwuMeasure measure, double& stored,
                               const ZELPwuRange& allowed)
{
  ZELUnicodeString name, unitName;
  SplitHeader(sheet->GetCell(1, column), name, unitName);
  const ZELPwuUnit* const unit = ZELPwuUnit::Find(unitName);
  if (!unitName.empty() && (!unit || unit->measure != measure)) {
    constexpr const char* measured[] = {"a plain number", "a length", "an angle"};
    return ZELPwuRefuseCell(sheet, 1, column, "\"" + unitName + "\" is not a unit of " + measured[static_cast<int>(measure)]);
  }
  double number;
  if (const HRESULT status = sheet->GetNumber(row, column, number); FAILED(status)) return status;
  if (unit) number *= unit->size;
  if (!allowed.Allows(number))
    return ZELPwuRefuseCell(sheet, row, column, sheet->GetCell(row, column) + " is not allowed, it must be " + allowed.GetText(""));
  stored = number;
  return S_OK;
}

int ZELPwuSheet::FindColumn(const ZELUnicodeString& wanted)
{
  for (int column = 1; column <= GetColumnCount(); ++column) {
    ZELUnicodeString name, unit;
    if (SplitHeader(GetCell(1, column), name, unit) && name == wanted) return column;
  }
  return 0;
}
