#pragma once
#include "knowledge/ZELPwuSheet.h"
#include "support/TemporaryFolder.h"

// The table as a spreadsheet saves it, read from a file; null with the reason when it is refused.
inline ZELIPwuSheet_var LoadSheet(std::string_view content, ZELUnicodeString& message)
{
  const TemporaryFolder folder;
  ZELIPwuSheet_var sheet;
  ZELPwuSheet::Load(folder.Write("Table.csv", content), sheet, message);
  return sheet;
}
