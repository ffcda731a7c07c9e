/*
 * Writes the cells of one sheet row into parameters. One map links columns to parameters, and a
 * set holds the columns that are still to be written. Associate and Activate put columns into the
 * set, and Compute takes out each one that it has written. An evaluation with an empty set
 * therefore changes no parameter.
 */
#include "knowledge/ZELIDesignTable.h"
#include "object-modeler/ZELError.h"

ZELPwuDesignTable::ZELPwuDesignTable(const ZELIContainer_var& container, const ZELUnicodeString& table, const ZELIPwuSheet_var& values) :
  ZELPwuRelation(container, "ZELPwuDesignTable", table), sheet(values) {}

void ZELPwuDesignTable::GetColumnNames(ZELListValZELUnicodeString& names)
{
  for (int column = 1; column <= sheet->GetColumnCount(); ++column) {
    ZELUnicodeString name, unit;
    ZELPwuSheet::SplitHeader(sheet->GetCell(1, column), name, unit);
    names.Append(name);
  }
}

int ZELPwuDesignTable::Associate(const ZELIPwuParm_var& wanted, const ZELUnicodeString& name)
{
  const ZELPwuParm_var parameter = ZELPwuParm::Of(wanted);
  const int column = sheet->FindColumn(name);
  if (!parameter || column == 0) return Missing;
  // An existing entry is left as it is. The same parameter again is Done without another write,
  // while a different one is Taken.
  const auto [entry, isNew] = driven.emplace(column, parameter);
  if (!isNew) return entry->second == parameter ? Done : Taken;

  AddConstrained(*parameter);
  // Opened before the evaluation, so that the new column can get its value at once. Without a
  // configuration it stays open until one is chosen.
  open.insert(column);
  Evaluate();
  return Done;
}

ZELIPwuParm_var ZELPwuDesignTable::GetAssociated(const ZELUnicodeString& column)
{
  return GetAssociated(sheet->FindColumn(column));
}

ZELIPwuParm_var ZELPwuDesignTable::GetAssociated(int column)
{
  const auto found = driven.find(column);
  return found == driven.end() ? ZELPwuParm_var() : found->second;
}

HRESULT ZELPwuDesignTable::SetConfiguration(int number)
{
  // The headings take one row: a sheet of 4 rows allows 0 to 3, and configuration 3 reads row 4.
  const int last = sheet->GetRowCount() - 1;
  if (number < 0 || number > last) return Refuse("NoConfiguration", {std::to_string(number), std::to_string(last)});
  // Only another number marks the relation for update, but activation follows in both cases, so
  // choosing the same row again rewrites all its values.
  if (std::exchange(configuration, number) != number) SetToBeUpdated();
  return Activate();
}

HRESULT ZELPwuDesignTable::Activate()
{
  for (const auto& [column, parameter] : driven) open.insert(column);
  return ZELPwuRelation::Activate();
}

HRESULT ZELPwuDesignTable::Compute()
{
  if (configuration == 0) return S_OK;
  HRESULT status = S_OK;
  for (const int column : std::set(open)) {                // what hears of a new value may change the table
    const auto found = driven.find(column);
    const HRESULT written = found == driven.end() ? S_OK : Write(column, *found->second);
    // A column that failed stays open for the next evaluation, and the first failure becomes the
    // answer. A column whose parameter was lost counts as written and so leaves the set.
    if (SUCCEEDED(written)) open.erase(column);
    else if (SUCCEEDED(status)) status = written;
  }
  return status;
}

HRESULT ZELPwuDesignTable::Write(int column, ZELPwuParm& parameter)
{
  const int row = configuration + 1;
  HRESULT status;
  if (parameter.IsNumber() || parameter.GetKind() == ZELPwuParm::Kind::Boolean) {
    double number;
    if (status = ZELPwuSheet::ReadValue(sheet, row, column, parameter.GetMeasure(), number); FAILED(status)) return status;
    status = parameter.Store(number);
  }
  else status = parameter.Store(sheet->GetCell(row, column));
  if (SUCCEEDED(status)) return status;
  // The parameter's own message is put into an error that names the cell. A failure to read the
  // cell has already been returned above.
  const ZELError_var reason = ZELError::ZELGetLastError(status);
  return ZELPwuRefuseCell(sheet, row, column, reason ? reason->GetNLSMessage() : "");
}

void ZELPwuDesignTable::OnLost(ZELPwuParm& parameter)
{
  // Associate compares columns only, so one parameter can stand in several entries, and all of
  // them go.
  std::erase_if(driven, [&](const auto& entry) { return entry.second.Get() == &parameter; });
}
