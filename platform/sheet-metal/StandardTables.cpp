#include "sheet-metal/StandardTables.h"
#include "document/ZELSpecAlias.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELSettings.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

namespace {

// The part's own standards: a row for each material and thickness.
class PartStandards : public ZELSmManageStandardTablesAdpt
{
public:
  using ZELSmManageStandardTablesAdpt::CreateDesignTable;
  HRESULT CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name, const ZELUnicodeString& comment,
                            ZELIDesignTable_var& table) override
  {
    if (const HRESULT status = ZELSmManageStandardTablesAdpt::CreateDesignTable(standard, name, comment, table); FAILED(status)) return status;
    RemoveDesignTable();
    const ZELISpecAttrAccess_var parameters(this);
    ZELIDescendants_var(this)->Append(table);
    parameters->SetSpecObject(Key(), table);

    ZELListValZELUnicodeString columns;
    table->GetColumnNames(columns);
    for (const ZELUnicodeString& column : columns) table->Associate(parameters->GetSpecObject(parameters->GetAttrKey(column)), column);
    ZELListValZELISpecObject_var sets;
    ZELINewDescendants_var(this)->GetDescendants(ZELISmManageStandardTables::ClassName(), sets);
    for (const ZELISmManageStandardTables_var set : sets) {
      ZELIDesignTable_var unused;
      set->ConnectStandardTable(unused);
    }
    return S_OK;
  }

  HRESULT RemoveDesignTable() override
  {
    if (const ZELSpecObject_var table = ZELISpecAttrAccess_var(this)->GetSpecObject(Key())) table->Delete();
    return S_OK;
  }

private:
  ZELISpecAttrKey* Key() const { return ZELISpecAttrAccess_var(this)->GetAttrKey("StandardsTable"); }
};

bool CarriesRelation(const ZELISpecObject_var& object, std::string_view name)
{
  ZELListValZELISpecObject_var relations;
  if (const ZELINewDescendants_var descendants = object) descendants->GetDescendants(ZELIPwuRelation::ClassName(), relations);
  return std::ranges::any_of(relations, [&](const auto& relation) { return ZELSpecNameOf(relation).find(name) != ZELUnicodeString::npos; });
}

}

ZEL_DIRECT(ZELISmManageStandardTables, PartStandards, "ZELSheetMetalRootParameters")

HRESULT ZELSmManageStandardTablesAdpt::CreateDesignTable(const ZELBaseUnknown_var&, const ZELUnicodeString&, const ZELUnicodeString&,
                                                         ZELIDesignTable_var& table)
{
  table = nullptr;
  return S_OK;
}

HRESULT ZELSmManageStandardTablesAdpt::CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name,
                                                         const ZELUnicodeString& comment, ZELIDesignTable_var& table)
{
  table = nullptr;
  const char* const folder = ZELGetEnv("ZELSmStandardTables");
  const ZELISpecObject_var parameters(this);
  const ZELIPwuRelationFactory_var factory = parameters ? parameters->GetFeatContainer() : nullptr;
  if (!folder || !factory || standard.find_first_of("/\\") != standard.npos) return E_FAIL;        // a standard's name is no path

  ZELIPwuSheet_var sheet;
  ZELUnicodeString message;
  if (FAILED(ZELPwuSheet::Load(ZELUnicodeString(folder) + "/" + standard + ".csv", sheet, message)))
    return ZELError::GetReturn(0, ZELMake<ZELInputError>(message, ""));
  const ZELIPwuRelation_var relation = factory->CreateDesignTable(name, comment, sheet);
  relation->Activate();
  table = relation;
  return S_OK;
}

unsigned char ZELSmManageStandardTablesAdpt::CheckStandardValidity(const ZELUnicodeString& standard, const ZELIDesignTable_var& table)
{
  return table && table->GetSheet()->GetSource() == standard + ".csv";
}

void ZELSmStandardTables::ConnectColumns(const ZELIDesignTable_var& table, const std::vector<Column>& columns,
                                         const std::function<void(const ZELISpecObject_var&, const ZELISpecObject_var&)>& link)
{
  for (const auto& [parameter, name] : columns) {
    const int answer = table->Associate(parameter, name);
    const ZELISpecObject_var driven = table->GetAssociated(name);
    if (answer == ZELIDesignTable::Taken && driven != parameter && link) link(parameter, driven);
  }
}

void ZELSmStandardTables::UpdateDriven(const ZELISpecObject_var& part, const ZELIID& kindOfObject, std::string_view relationName,
                                       const std::function<void(const ZELISpecObject_var&)>& update)
{
  ZELListValZELISpecObject_var objects;
  if (const ZELIDescendants_var descendants = part) descendants->GetAllChildren(ZELMetaClass::OfInterface(kindOfObject)->name.c_str(), objects);
  for (const ZELISpecObject_var& object : objects)
    try {
      if (CarriesRelation(object, relationName)) update(object);
    }
    catch (const ZELError_var&) {}                         // the others still get theirs
}

ZELESmStampingParameterManageStandardTables::ZELESmStampingParameterManageStandardTables()
{
  for (const auto& [kind, standard] : ZELSmGetStampKinds()) {
    kinds.Append(kind);
    columns.Append(standard);
  }
}

HRESULT ZELESmStampingParameterManageStandardTables::CreateRelation(const ZELISpecObject_var& standard, const ZELISpecObject_var& column,
                                                                    ZELISpecObject_var& relation)
{
  relation = standard && column ? ZELSmPwuParm({}, standard).CreateFormula("Standard", "", "a1", {column}, standard->GetFather()) : nullptr;
  return relation ? S_OK : E_FAIL;
}
