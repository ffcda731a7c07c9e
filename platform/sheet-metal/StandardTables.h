#pragma once
#include "document/ZELSpecObject.h"
#include <functional>

ZEL_DECLARE(ZELIDesignTable)
ZEL_DECLARE(ZELIPwuSheet)
ZEL_DECLARE(ZELISmManageStandardTables)

// Lets parameters follow a company's standards: tables that lie as `<standard>.csv` in the folder that the setting
// "ZELSmStandardTables" names.
class ZEL_EXPORT ZELISmManageStandardTables : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmManageStandardTables)
public:
  virtual HRESULT CreateDesignTable(const ZELBaseUnknown_var&, const ZELUnicodeString&, const ZELUnicodeString&,
                                    ZELIDesignTable_var&) { return E_NOTIMPL; }
  virtual HRESULT CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name, const ZELUnicodeString& comment,
                                    ZELIDesignTable_var&) { return E_NOTIMPL; }

  // Whether the table was made from the standard.
  virtual unsigned char CheckStandardValidity(const ZELUnicodeString& standard, const ZELIDesignTable_var&) { return 0; }

  virtual HRESULT ConnectStandardTable(ZELIDesignTable_var&) { return E_NOTIMPL; }
  virtual HRESULT RemoveDesignTable() { return E_NOTIMPL; }
  virtual HRESULT AutoSelectRawMaterialCompliantGeneralDTConfiguration(const ZELIDesignTable_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmManageStandardTablesAdpt : public virtual ZELISmManageStandardTables
{
public:
  HRESULT CreateDesignTable(const ZELBaseUnknown_var&, const ZELUnicodeString&, const ZELUnicodeString&,
                            ZELIDesignTable_var&) override;
  HRESULT CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name, const ZELUnicodeString& comment,
                            ZELIDesignTable_var&) override;
  unsigned char CheckStandardValidity(const ZELUnicodeString& standard, const ZELIDesignTable_var&) override;
  HRESULT ConnectStandardTable(ZELIDesignTable_var&) override { return S_OK; }
  HRESULT RemoveDesignTable() override { return S_OK; }
  HRESULT AutoSelectRawMaterialCompliantGeneralDTConfiguration(const ZELIDesignTable_var&) override { return S_OK; }
  virtual HRESULT GetPreviousDTConfiguration(int& configuration) { return S_OK; }
  virtual HRESULT GetStandardTableName(ZELUnicodeString& name) { return S_OK; }

protected:
  // Whether the standard is of the right kind: only then a table is made of it.
  virtual HRESULT CheckStandard(const ZELIPwuSheet_var&, ZELUnicodeString& message) { return S_OK; }

  virtual void RedrawGraph() {}
  virtual HRESULT DeactivateOldRelation() { return S_OK; }
  virtual HRESULT RemoveTable(ZELIDesignTable_var&) { return S_OK; }
};

// What the tables of holes and of stamps share.
namespace ZELSmStandardTables {

struct Column
{
  ZELISpecObject_var parameter;
  const char* name;
};

// Lets the part's standards table drive the parameters. A column that drives another one already drives that, and `link` ties the
// two.
ZEL_EXPORT void ConnectColumns(
  const ZELIDesignTable_var&, const std::vector<Column>&,
  const std::function<void(const ZELISpecObject_var& parameter, const ZELISpecObject_var& driven)>& link = {});

// Gives a standard to each object of the part that carries a relation of the name. The part reports those that refuse it.
ZEL_EXPORT void UpdateDriven(const ZELISpecObject_var& part, const ZELIID& kindOfObject, std::string_view relationName,
                             const std::function<HRESULT(const ZELISpecObject_var& object)>& update);

}

class ZEL_EXPORT ZELESmStampingParameterManageStandardTables : public ZELSmManageStandardTablesAdpt
{
public:
  ZELESmStampingParameterManageStandardTables();           // fills the lists

protected:
  // Lets the standard parameter follow that of the column.
  HRESULT CreateRelation(const ZELISpecObject_var& standard, const ZELISpecObject_var& column, ZELISpecObject_var& relation);

  ZELRawCollint kinds;
  ZELListValZELUnicodeString columns;                      // at the same places
};
