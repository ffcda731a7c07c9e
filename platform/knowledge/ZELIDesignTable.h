#pragma once
#include "knowledge/ZELPwuRelation.h"
#include "knowledge/ZELPwuSheet.h"
#include <set>

ZEL_DECLARE(ZELIDesignTable)
ZEL_DECLARE(ZELPwuDesignTable)

// A relation that drives one parameter for each column of a sheet, from the row of its current configuration. Configuration k is the
// kth row below the headings; 0 means none.
class ZEL_EXPORT ZELIDesignTable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIDesignTable)
public:
  enum Association { Done = 0, Taken = 8, Missing = -1 };

  virtual void GetColumnNames(ZELListValZELUnicodeString&) {}          // without units

  // `Taken`: the column drives another parameter already, which the caller then links to this one by a formula.
  virtual int Associate(const ZELIPwuParm_var&, const ZELUnicodeString& column) { return Missing; }
  virtual ZELIPwuParm_var GetAssociated(const ZELUnicodeString& column) { return {}; }
  virtual ZELIPwuParm_var GetAssociated(int column) { return {}; }

  virtual ZELIPwuSheet_var GetSheet() { return {}; }
  virtual int GetConfiguration() { return 0; }

  // Writes all values of the row, also over those that were set by hand since. One that does not fit is reported with its place, and
  // the others are written all the same.
  virtual HRESULT SetConfiguration(int) { return E_NOTIMPL; }
};

// A value is written once for each choice of a row, so a parameter that is set by hand keeps its value until the next choice.
class ZEL_EXPORT ZELPwuDesignTable : public ZELPwuRelation, public virtual ZELIDesignTable
{
  ZEL_INTERFACE(ZELPwuDesignTable)
public:
  ZELPwuDesignTable(const ZELIContainer_var&, const ZELUnicodeString& name, const ZELIPwuSheet_var&);

  void GetColumnNames(ZELListValZELUnicodeString&) override;
  int Associate(const ZELIPwuParm_var&, const ZELUnicodeString& column) override;
  ZELIPwuParm_var GetAssociated(const ZELUnicodeString& column) override;
  ZELIPwuParm_var GetAssociated(int column) override;
  ZELIPwuSheet_var GetSheet() override { return sheet; }
  int GetConfiguration() override { return configuration; }
  HRESULT SetConfiguration(int) override;
  HRESULT Activate() override;

protected:
  HRESULT Compute() override;
  void OnLost(ZELPwuParm&) override;

private:
  HRESULT Write(int column, ZELPwuParm&);

  ZELIPwuSheet_var sheet;
  int configuration = 0;
  std::map<int, ZELPwuParm_var> driven;                    // by column
  std::set<int> open;                                      // columns whose value is still to be written
};
