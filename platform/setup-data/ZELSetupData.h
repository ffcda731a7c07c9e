#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIPwuSheet)

// What a company prepares for its designers: CSV files in the folder that the setting "ZELSmSetupData" names. The identifier
// "ZELJovResources|JovDefaultValues" means the file JovDefaultValues.csv.
class ZEL_EXPORT ZELSetupData
{
public:
  // Fails with an empty message when there is no such file, else the message says what is wrong with it.
  static HRESULT FindSheet(const ZELUnicodeString& id, ZELIPwuSheet_var&, ZELUnicodeString& message);

  // Default values have one row, thicknesses are numbers above 0. The names are the headers as written, with their units.
  static HRESULT CheckDefaultValues(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names,
                                    ZELUnicodeString& message);
  static HRESULT CheckThicknesses(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names,
                                  ZELUnicodeString& message);

  // A catalogue names each profile once, and each of its files is there.
  static HRESULT CheckCatalog(const ZELIPwuSheet_var&, ZELUnicodeString& message);

  // A rule is a formula for one of the part's parameters, written with their names. What cannot be used is reported line by line,
  // and the others are imported. A parameter that a relation drives already is left alone.
  static HRESULT ImportRules(const ZELIPwuSheet_var&, const ZELISpecObject_var& parameters, ZELUnicodeString& message);
  static HRESULT CheckRules(const ZELIPwuSheet_var&, ZELUnicodeString& message);         // without a part

  static HRESULT ConvertLengthToMM(double&, const ZELUnicodeString& unit);               // fails for what is no unit of length

  // Lets the module's checker of this kind of file look at it. A missing file is no fault.
  static HRESULT Check(const ZELUnicodeString& id, ZELUnicodeString& message);
};

// Online means that the company's data can be reached.
struct ZEL_EXPORT ZELOmyOnlineOfflineSwitch
{
  static bool IsOnline();
};
