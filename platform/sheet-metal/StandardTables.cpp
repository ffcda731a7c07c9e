/*
 * Turns a company's standard sheet into a design table and lets it drive sheet metal parameters.
 * The shared adaptor finds the sheet, has CheckStandard judge it and only then creates the
 * relation; the part's version adds checks of thicknesses and column names, replaces the old table
 * and connects the columns. On a build the part tells its parameter sets to connect again. The
 * free functions serve those sets: one ties parameters to columns, the other passes a changed
 * standard to objects and reports refusals.
 */
#include "sheet-metal/StandardTables.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecAlias.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

namespace {

// The columns besides the thickness that parts, bends, holes and stamps ask for.
const std::vector<ZELUnicodeString>& GetKnownColumns()
{
  // Built at the first call and then shared, so references to its elements stay valid in
  // FindSlips.
  static const std::vector<ZELUnicodeString> known = [] {
    std::vector<ZELUnicodeString> names{"DefaultBendRadius", "KFactor", "BendTable", "CircularCutoutStd"};
    for (const ZELSmStampKind& stamp : ZELSmGetStampKinds()) names.push_back(stamp.standard);
    return names;
  }();
  return known;
}

// "Bend radius" for "DefaultBendRadius": the same letters, or those of its last words.
bool IsMeantFor(const ZELUnicodeString& written, const ZELUnicodeString& known)
{
  // "Bend radius" becomes "Bendradius", 10 letters. The known "DefaultBendRadius" has 17, so its
  // end from place 7 on, "BendRadius", is compared without regard to case. "Radius" would fit too,
  // but "adius" would not, since the end has to start with a capital.
  ZELUnicodeString letters;
  std::ranges::copy_if(written, std::back_inserter(letters), [](unsigned char character) { return std::isalpha(character); });
  // Both tests protect what follows: a longer name would make the subtraction wrap round, and an
  // empty one would leave no first character to look at.
  if (letters.empty() || letters.size() > known.size()) return false;
  const std::string_view end = std::string_view(known).substr(known.size() - letters.size());
  return std::isupper(end.front()) && std::ranges::equal(letters, end, {}, ::tolower, ::tolower);
}

// A company may have columns of its own, so only a name that stands for a single missing column is taken for a slip.
void FindSlips(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  const auto add = [&](const ZELUnicodeString& slip) { message += (message.empty() ? "" : "\n") + slip; };
  for (int column = 1; column <= sheet->GetColumnCount(); ++column) {
    ZELUnicodeString name, unit;
    ZELPwuSheet::SplitHeader(sheet->GetCell(1, column), name, unit);
    const auto isMeant = [&](const ZELUnicodeString& known) { return IsMeantFor(name, known); };
    // A name that fits no known column may be the company's own, and one that fits several gives
    // no clear suggestion.
    if (std::ranges::count_if(GetKnownColumns(), isMeant) != 1) continue;
    const ZELUnicodeString& meant = *std::ranges::find_if(GetKnownColumns(), isMeant);
    // A correctly written column also fits itself, but then FindColumn finds it and nothing is
    // reported. The same holds if the right column stands elsewhere in the sheet.
    if (!sheet->FindColumn(meant)) add(ZELPwuPlaceText(sheet, 1, column) + ": nothing uses this column. Is \"" + meant + "\" meant?");
  }
  if (sheet->FindColumn("BendTable") && !sheet->FindColumn("DefaultBendRadius"))
    add(sheet->GetSource() + ": the column \"DefaultBendRadius\" is missing, so the bend tables are not used");
}

// The part's own standards: a row for each material and thickness.
class PartStandards : public ZELSmManageStandardTablesAdpt, public virtual ZELIBuild
{
public:
  using ZELSmManageStandardTablesAdpt::CreateDesignTable;
  HRESULT CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name, const ZELUnicodeString& comment,
                            ZELIDesignTable_var& table) override
  {
    // The new table is made before the old one is deleted, so a standard that is refused leaves
    // the part with the table it had.
    if (const HRESULT status = ZELSmManageStandardTablesAdpt::CreateDesignTable(standard, name, comment, table); FAILED(status))
      return status;
    // This has to come before the attribute is set below, because DeleteTable deletes whatever the
    // attribute refers to at that moment.
    DeleteTable();
    const ZELISpecAttrAccess_var parameters(this);
    ZELIDescendants_var(this)->Append(table);
    parameters->SetSpecObject(Key(), table);

    ZELListValZELUnicodeString columns;
    table->GetColumnNames(columns);
    for (const ZELUnicodeString& column : columns)
      table->Associate(parameters->GetSpecObject(parameters->GetAttrKey(column)), column);
    return S_OK;
  }

  HRESULT RemoveDesignTable() override
  {
    DeleteTable();
    return S_OK;
  }

  // Another row or table: sets without a build of their own pass the standards on here.
  HRESULT Build() override
  {
    for (const ZELISpecObject_var& set : GetSets()) {
      ZELIDesignTable_var unused;
      // A set with a build of its own is skipped here. The others are asked to connect with an
      // empty table.
      if (!ZELIBuild_var(set)) ZELISmManageStandardTables_var(set)->ConnectStandardTable(unused);
    }
    return S_OK;
  }

protected:
  HRESULT CheckStandard(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message) override
  {
    int columns = 0;
    ZELListValZELUnicodeString names;
    const HRESULT status = ZELSetupData::CheckThicknesses(sheet, columns, names, message);
    // Slips don't change the status: the table is still made, and the text reaches the user as a
    // warning on it.
    if (SUCCEEDED(status)) FindSlips(sheet, message);
    return status;
  }

private:
  ZELISpecAttrKey* Key() const { return ZELISpecAttrAccess_var(this)->GetAttrKey("StandardsTable"); }

  void DeleteTable()
  {
    if (const ZELSpecObject_var table = ZELISpecAttrAccess_var(this)->GetSpecObject(Key())) table->Delete();
  }

  ZELListValZELISpecObject_var GetSets() const
  {
    ZELListValZELISpecObject_var sets;
    ZELINewDescendants_var(this)->GetDescendants(ZELISmManageStandardTables::ClassName(), sets);
    return sets;
  }
};

bool CarriesRelation(const ZELISpecObject_var& object, std::string_view name)
{
  ZELListValZELISpecObject_var relations;
  if (const ZELINewDescendants_var descendants = object) descendants->GetDescendants(ZELIPwuRelation::ClassName(), relations);
  // Part of the relation's name is enough for a match. An object without descendants has no
  // relations and gives false.
  return std::ranges::any_of(relations,
                             [&](const auto& relation) { return ZELSpecNameOf(relation).find(name) != ZELUnicodeString::npos; });
}

}

ZEL_DIRECT(ZELISmManageStandardTables, PartStandards, "ZELSheetMetalRootParameters")
ZEL_DIRECT(ZELIBuild, PartStandards, "ZELSheetMetalRootParameters")

HRESULT ZELSmManageStandardTablesAdpt::CreateDesignTable(const ZELBaseUnknown_var&, const ZELUnicodeString&,
                                                         const ZELUnicodeString&, ZELIDesignTable_var& table)
{
  table = nullptr;
  return E_NOTIMPL;
}

HRESULT ZELSmManageStandardTablesAdpt::CreateDesignTable(const ZELUnicodeString& standard, const ZELUnicodeString& name,
                                                         const ZELUnicodeString& comment, ZELIDesignTable_var& table)
{
  // Cleared first, so that no failure below leaves the caller with an older table.
  table = nullptr;
  const ZELISpecObject_var parameters(this);
  const ZELIPwuRelationFactory_var factory = parameters ? parameters->GetFeatContainer() : nullptr;
  if (!factory) return E_FAIL;
  ZELIPwuSheet_var sheet;
  ZELUnicodeString message;
  // The check runs only if a sheet was found. Whichever step fails, its text in the shared message
  // becomes the error.
  if (FAILED(ZELSetupData::FindStandard(standard, sheet, message)) || FAILED(CheckStandard(sheet, message)))
    return ZELError::GetReturn(0, ZELInputError::OfText(message));
  const ZELIPwuRelation_var relation = factory->CreateDesignTable(name, comment, sheet);
  relation->Activate();
  table = relation;
  ZELMfWarn(table, message);
  return S_OK;
}

unsigned char ZELSmManageStandardTablesAdpt::CheckStandardValidity(const ZELUnicodeString& standard,
                                                                   const ZELIDesignTable_var& table)
{
  // The standard "Steel" matches a table whose sheet has the source "Steel.csv". The comparison is
  // exact, and without a table the answer is 0.
  return table && table->GetSheet()->GetSource() == standard + ".csv";
}

void ZELSmStandardTables::ConnectColumns(const ZELIDesignTable_var& table, const std::vector<Column>& columns,
                                         const std::function<void(const ZELISpecObject_var&, const ZELISpecObject_var&)>& link)
{
  for (const auto& [parameter, name] : columns) {
    const int answer = table->Associate(parameter, name);
    const ZELISpecObject_var driven = table->GetAssociated(name);
    // If two parameters name the same column, the first is associated and the second finds it
    // taken, so link gets the second as parameter and the first as driven. Connecting the same
    // parameter again finds itself and needs no link. The test of link matters because calling an
    // empty std::function throws.
    if (answer == ZELIDesignTable::Taken && driven != parameter && link) link(parameter, driven);
  }
}

void ZELSmStandardTables::UpdateDriven(const ZELISpecObject_var& part, const ZELIID& kindOfObject, std::string_view relationName,
                                       const std::function<HRESULT(const ZELISpecObject_var&)>& update)
{
  ZELListValZELISpecObject_var objects;
  if (const ZELIDescendants_var descendants = part)
    descendants->GetAllChildren(ZELMetaClass::OfInterface(kindOfObject)->name.c_str(), objects);
  for (const ZELISpecObject_var& object : objects) {
    if (!CarriesRelation(object, relationName)) continue;
    HRESULT status;
    try {
      status = update(object);
    }
    catch (const ZELError_var& error) {
      // A thrown error becomes a status like a returned one, so one object that refuses the
      // standard doesn't keep the rest from being updated.
      status = ZELError::GetReturn(2, error);
    }
    if (SUCCEEDED(status)) continue;
    // The error is fetched by its status for the warning; the general sentence stands in if there
    // is none.
    const ZELError_var reason = ZELError::ZELGetLastError(status);
    ZELMfWarn(object, reason ? reason->GetNLSMessage() : "It keeps its standard: the new one does not fit.");
  }
}

ZELESmStampingParameterManageStandardTables::ZELESmStampingParameterManageStandardTables()
{
  // Both lists grow in the same turn, which keeps a kind and its column at equal places.
  for (const auto& [kind, standard] : ZELSmGetStampKinds()) {
    kinds.Append(kind);
    columns.Append(standard);
  }
}

HRESULT ZELESmStampingParameterManageStandardTables::CreateRelation(const ZELISpecObject_var& standard,
                                                                    const ZELISpecObject_var& column, ZELISpecObject_var& relation)
{
  // The formula is just "a1", its single argument, so the standard repeats the column's value. It
  // is created under the father of the standard. If either parameter is null, no relation is made
  // and the result is E_FAIL.
  relation =
    standard && column ? ZELSmPwuParm({}, standard).CreateFormula("Standard", "", "a1", {column}, standard->GetFather()) : nullptr;
  return relation ? S_OK : E_FAIL;
}
