#include "knowledge/ZELIDesignTable.h"
#include "knowledge/ZELPwuFormula.h"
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
  const ZELPwuParm_var parameter = wanted;
  const int column = sheet->FindColumn(name);
  if (!parameter || column == 0) return Missing;
  const auto [entry, isNew] = driven.emplace(column, parameter.Get());
  if (!isNew) return entry->second == parameter.Get() ? Done : Taken;

  AddConstrained(*parameter);
  if (IsActive()) {
    if (const ZELIPwuRelation_var other = parameter->GetDrivingRelation(); other && other != ZELIPwuRelation_var(this)) other->Deactivate();
    Write(column, *parameter);
  }
  return Done;
}

ZELIPwuParm_var ZELPwuDesignTable::GetAssociated(const ZELUnicodeString& column)
{
  return GetAssociated(sheet->FindColumn(column));
}

ZELIPwuParm_var ZELPwuDesignTable::GetAssociated(int column)
{
  const auto found = driven.find(column);
  return found == driven.end() ? nullptr : ZELIPwuParm_var(found->second);
}

HRESULT ZELPwuDesignTable::SetConfiguration(int number)
{
  const int last = sheet->GetRowCount() - 1;
  if (number < 0 || number > last) return Refuse("NoConfiguration", {std::to_string(number), std::to_string(last)});
  if (configuration == number) return S_OK;
  configuration = number;
  SetToBeUpdated();
  return IsActive() ? Evaluate() : S_OK;
}

HRESULT ZELPwuDesignTable::Compute()
{
  if (configuration == 0) return S_OK;
  HRESULT status = S_OK;
  for (const auto& [column, parameter] : std::map(driven))
    if (const HRESULT written = Write(column, *parameter); FAILED(written) && SUCCEEDED(status)) status = written;
  return status;
}

HRESULT ZELPwuDesignTable::Write(int column, ZELPwuParm& parameter)
{
  const int row = configuration + 1;
  if (configuration == 0) return S_OK;
  HRESULT status;
  if (parameter.GetKind() == ZELPwuParm::Kind::String || parameter.GetKind() == ZELPwuParm::Kind::Enumerated)
    status = parameter.Store(sheet->GetCell(row, column));
  else {
    double number = 0;
    if (status = sheet->GetNumber(row, column, number); FAILED(status)) return status;
    ZELUnicodeString name, unit, message;
    ZELPwuSheet::SplitHeader(sheet->GetCell(1, column), name, unit);
    ZELPwuFormula::Quantity size{1, 0};
    if (!unit.empty() && !ZELPwuFormula::Evaluate("1" + unit, {}, size, message)) return Refuse("Formula", {message});
    status = unit.empty() ? parameter.Store(number) : parameter.Valuate(number * size.value);
  }
  if (SUCCEEDED(status)) return status;
  const ZELError_var reason = ZELError::ZELGetLastError(status);
  return Refuse("TableValue", {std::to_string(row), std::to_string(column), reason ? reason->GetNLSMessage() : ""});
}

void ZELPwuDesignTable::OnLost(ZELPwuParm& parameter)
{
  std::erase_if(driven, [&](const auto& entry) { return entry.second == &parameter; });
}
