#pragma once
#include "knowledge/ZELIPwuParm.h"
#include "knowledge/ZELPwuUnit.h"
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELIPwuSheet)

// A table of texts; row 1 is the header. Cells outside are empty.
class ZEL_EXPORT ZELIPwuSheet : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuSheet)
public:
  virtual int GetRowCount() { return 0; }
  virtual int GetColumnCount() { return 0; }
  virtual ZELUnicodeString GetCell(int row, int column) { return {}; }         // from 1

  // Fails, and says where, unless the cell holds nothing but a number.
  virtual HRESULT GetNumber(int row, int column, double&) { return E_NOTIMPL; }

  virtual int FindColumn(const ZELUnicodeString& name) { return 0; }           // without the unit of its header; 0 when absent
  virtual ZELUnicodeString GetSource() { return {}; }                          // the name of its file
};

class ZEL_EXPORT ZELPwuSheet : public virtual ZELIPwuSheet
{
public:
  // Reads a CSV file as every spreadsheet saves it: UTF-8, separated by semicolons, tabs or commas. The message says what is wrong,
  // with the place.
  static HRESULT Load(const ZELUnicodeString& path, ZELIPwuSheet_var&, ZELUnicodeString& message);

  // "Thickness (mm)" is the column "Thickness" with the unit "mm". False when the header has no name.
  static bool SplitHeader(const ZELUnicodeString& header, ZELUnicodeString& name, ZELUnicodeString& unit);

  // A number in millimetres or degrees, whatever the unit of its column; another kind of unit is refused.
  static HRESULT ReadValue(const ZELIPwuSheet_var&, int row, int column, ZELPwuMeasure, double& stored, const ZELPwuRange& allowed = {});

  int GetRowCount() override { return static_cast<int>(rows.size()); }
  int GetColumnCount() override { return rows.empty() ? 0 : static_cast<int>(rows.front().size()); }
  ZELUnicodeString GetCell(int row, int column) override;
  HRESULT GetNumber(int row, int column, double&) override;
  int FindColumn(const ZELUnicodeString& name) override;
  ZELUnicodeString GetSource() override { return source; }

private:
  bool Read(std::string_view text, ZELUnicodeString& message);
  bool Check(ZELUnicodeString& message);

  ZELUnicodeString source;
  char separator = ';';
  std::vector<std::vector<ZELUnicodeString>> rows;
};

// A number and nothing else, with a point or a comma; `number` stays as it is when the text is none.
ZEL_EXPORT bool ZELPwuReadNumber(ZELUnicodeString text, double& number);

// "Table.csv: no such file", or that it cannot be read: a folder, or a file without permission. Empty when it can.
ZEL_EXPORT ZELUnicodeString ZELPwuFindFileFault(const ZELUnicodeString& path);

// "Table.csv, row 2, column 3 (KFactor)"
ZEL_EXPORT ZELUnicodeString ZELPwuPlaceText(const ZELIPwuSheet_var&, int row, int column);
ZEL_EXPORT HRESULT ZELPwuRefuseCell(const ZELIPwuSheet_var&, int row, int column, const ZELUnicodeString& reason);
