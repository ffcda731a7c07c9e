#pragma once
#include "document/ZELSpecObject.h"
#include "knowledge/ZELPwuSheet.h"

// What a company prepares for its designers: CSV files in the folder that the setting "ZELSmSetupData" names, and its standards in that
// of "ZELSmStandardTables". Messages are for the user and name the place.
class ZEL_EXPORT ZELSetupData
{
public:
  // "ZELJovResources|JovDefaultValues" is the file JovDefaultValues.csv. It fails without a message when the company has no such file.
  static HRESULT FindSheet(const ZELUnicodeString& id, ZELIPwuSheet_var&, ZELUnicodeString& message);
  static HRESULT FindStandard(const ZELUnicodeString& name, ZELIPwuSheet_var&, ZELUnicodeString& message);

  // Asks the checker of the file's kind. A file that is not there is not wrong.
  static HRESULT Check(const ZELUnicodeString& id, ZELUnicodeString& message);

  // The names are the headers as they are written, with their units. Of default values only the number of rows is checked here: which
  // columns they may have depends on the product that reads them. Standards without thicknesses can be used: their message is a warning.
  static HRESULT CheckDefaultValues(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message);
  static HRESULT CheckThicknesses(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message);
  static HRESULT CheckBendTable(const ZELIPwuSheet_var&, ZELUnicodeString& message);
  static HRESULT CheckCatalog(const ZELIPwuSheet_var&, ZELUnicodeString& message);

  // Lets the parameters right under the given object follow the rules. A bad rule is reported, and the others are imported. A
  // parameter that follows something else already is left alone; unless that is a table, it is reported too. On a trial, so is a value
  // that a parameter refuses.
  static HRESULT ImportRules(const ZELIPwuSheet_var&, const ZELISpecObject_var& parameters, ZELUnicodeString& message, bool isTrial = false);

  static HRESULT ConvertLengthToMM(double&, const ZELUnicodeString& unit);     // without a unit it is millimetres already
};
