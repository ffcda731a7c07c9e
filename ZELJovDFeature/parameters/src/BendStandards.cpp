// The part's bend table follows its standards table: the cell "BendTable" of the chosen row names the file.
#include "document/ZELIBuild.h"
#include "geometry/ZELTopData.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELModelEvents.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "setup-data/Faults.h"
#include "setup-data/ZELSetupData.h"
#include "sheet-metal/BendLength.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/StandardTables.h"
#include <optional>

namespace {

constexpr char kDefaultRadius[] = "DefaultBendRadius", kBendTable[] = "BendTable";

bool HasColumn(const ZELIDesignTable_var& table, const char* name)
{
  ZELListValZELUnicodeString columns;
  table->GetColumnNames(columns);
  return std::ranges::find(columns, name) != columns.end();
}

ZELIDesignTable_var GetPartStandards(const ZELISpecObject_var& set)
{
  const ZELISmParameter_var parameters = set ? set->GetFather() : nullptr;
  ZELIDesignTable_var standards;
  if (parameters) parameters->GetDesignTable(standards);
  return standards;
}

// A bend table that a standards table has named goes with it.
constexpr char kNamedBy[] = "NamedBy";

void RememberStandards(const ZELISpecAttrAccess_var& bendTable, const ZELISpecObject_var& standards)
{
  if (!standards) return;
  bendTable->AddAttribute(kNamedBy, ZELAttrKind::Link);
  bendTable->SetSpecObject(bendTable->GetAttrKey(kNamedBy), standards);
}

bool BelongsToOtherStandards(const ZELISpecAttrAccess_var& bendTable, const ZELISpecObject_var& standards)
{
  ZELISpecAttrKey* const key = bendTable ? bendTable->GetAttrKey(kNamedBy) : nullptr;
  return key && bendTable->GetSpecObject(key) != standards;
}

// Bends and other features that were made while the part had no bend table, or another one.
void UseNewTable(const ZELISpecObject_var& set)
{
  ZELListValZELISpecObject_var features;
  if (const ZELIDescendants_var part = ZELIMechanicalFeature_var(set)->GetPart())
    part->GetAllChildren(ZELISmManageDesignTable::ClassName(), features);
  for (const ZELISpecObject_var& feature : features) {
    const ZELISmManageDesignTable_var bend = feature;
    if (!bend->HasBendTableAttr()) bend->CreateBendTableAttr();
  }
}

// Metal gets shorter in a bend only so far: a deduction with the wrong sign would make every blank too long.
HRESULT CheckDeductions(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  Faults faults(message);
  const int column = sheet->FindColumn("Deduction");
  for (int row = 2; row <= sheet->GetRowCount(); ++row) {
    if (sheet->GetCell(row, column).empty()) continue;
    const auto read = [&](const char* name, ZELPwuMeasure measure) {
      double value = 0;
      ZELPwuSheet::ReadValue(sheet, row, sheet->FindColumn(name), measure, value);
      return value;
    };
    const BendLength bend(read("Radius", ZELPwuMeasure::Length), read("Thickness", ZELPwuMeasure::Length), read("OpenAngle", ZELPwuMeasure::Angle));
    const double deduction = read("Deduction", ZELPwuMeasure::Length);
    const ZELPwuRange possible = bend.GetDeductions();
    if (!possible.Allows(deduction))
      faults.Add(ZELPwuPlaceText(sheet, row, column) + ": " + ZELPwuNumberText(deduction) + " mm is not allowed, it must be " +
                 possible.GetText(" mm") + " for this bend");
  }
  return faults.GetStatus();
}

}

class ZELEJovBendingParametersManageStandardTables : public ZELSmManageStandardTablesAdpt
{
public:
  HRESULT ConnectStandardTable(ZELIDesignTable_var& created) override
  {
    const ZELISpecObject_var set(this);
    const ZELISmBendingParameters_var parameters = set;
    const ZELIDesignTable_var standards = GetPartStandards(set);
    if (!parameters || !standards) return E_FAIL;
    ZELIDesignTable_var table = GetBendTable(parameters);
    if (table && DrivesDefaultRadius(table)) return S_OK;

    if (HasColumn(standards, kBendTable) && !HasColumn(standards, kDefaultRadius)) return E_FAIL;
    const ZELISpecObject_var nameParm = GetNameParm(set, standards);
    if (!nameParm) return E_FAIL;
    const std::optional<ZELUnicodeString> name = FindTableName(standards, nameParm);
    if (!name) return RemoveTable(table);
    if (name->empty() || CheckStandardValidity(*name, table)) return S_OK;
    return ReplaceTable(table, *name, standards, created);
  }

  HRESULT RemoveDesignTable() override
  {
    ZELIDesignTable_var table = GetBendTable(ZELISmBendingParameters_var(this));
    const HRESULT status = RemoveTable(table);
    RedrawGraph();
    return status;
  }

protected:
  // A bend that does not find its row is flattened by its K factor: a fault in the table would go unnoticed.
  HRESULT CheckStandard(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message) override
  {
    const HRESULT status = ZELSetupData::CheckBendTable(sheet, message);
    return FAILED(status) ? status : CheckDeductions(sheet, message);
  }

  // Bends lose it too, and are flattened by their K factor again.
  HRESULT RemoveTable(ZELIDesignTable_var& table) override
  {
    const ZELISpecObject_var relation = table;
    table = nullptr;
    return relation ? ZELISpecObject_var(this)->RemoveChild(relation) : S_OK;
  }

private:
  // Holds the name of the bend table, and follows standards that name one. Null when nothing names one.
  static ZELISpecObject_var GetNameParm(const ZELISpecObject_var& set, const ZELIDesignTable_var& standards)
  {
    const ZELISmBendingParameters_var parameters = set;
    ZELISpecObject_var name;
    parameters->GetBendTableParm(name);
    if (!HasColumn(standards, kBendTable)) return name;
    if (!name) name = CreateNameParm(set, parameters);
    if (!ZELIPwuParm_var(name)->GetDrivingRelation()) standards->Associate(name, kBendTable);
    return name;
  }

  // Nothing when the chosen material has no bend table.
  static std::optional<ZELUnicodeString> FindTableName(const ZELIDesignTable_var& standards, const ZELISpecObject_var& nameParm)
  {
    ZELUnicodeString name;
    const bool isChosen = HasColumn(standards, kBendTable) && ZELIPwuRelation_var(standards)->IsActive();
    if (const int row = isChosen ? standards->GetConfiguration() : 0) {
      const ZELIPwuSheet_var sheet = standards->GetSheet();
      name = sheet->GetCell(row + 1, sheet->FindColumn(kBendTable));
      return name.empty() ? std::nullopt : std::optional(name);
    }
    ZELSmParameterTools::GetStringValue(nameParm, name);
    return name;
  }

  // The old table stays in use until there is a new one.
  HRESULT ReplaceTable(ZELIDesignTable_var& old, const ZELUnicodeString& name, const ZELIDesignTable_var& standards,
                       ZELIDesignTable_var& created)
  {
    const HRESULT status =
      CreateDesignTable(name, "Bend Deduction Table", "SheetMetal sample table for Bend Allowance computation", created);
    if (FAILED(status)) return AddWhatFollows(status, old);
    RemoveTable(old);
    const ZELISpecObject_var set(this), relation = created;
    ZELIPwuRelation_var(relation)->SetShown(true);
    RememberStandards(relation, HasColumn(standards, kBendTable) ? standards : nullptr);
    ZELIDescendants_var(set)->Append(relation);
    ZELISmBendingParameters_var(set)->SetBendTableParamParm(relation);
    UseNewTable(set);
    RedrawGraph();
    return S_OK;
  }

  static HRESULT AddWhatFollows(HRESULT status, const ZELIDesignTable_var& old)
  {
    const ZELError_var reason = ZELError::ZELGetLastError(status);
    if (!reason) return status;
    const ZELUnicodeString inUse = old ? old->GetSheet()->GetSource() + " stays in use." : "bends are flattened by their K factor.";
    return ZELError::GetReturn(0, ZELInputError::OfText(reason->GetNLSMessage() + "\nUntil it can be used, " + inUse));
  }

  static ZELIDesignTable_var GetBendTable(const ZELISmBendingParameters_var& parameters)
  {
    ZELISpecObject_var table;
    if (parameters) parameters->GetBendTableParamParm(table);
    return table;
  }

  bool DrivesDefaultRadius(const ZELIDesignTable_var& table) const
  {
    ZELSmSMParameters parameters(ZELISpecObject_var(this)->GetFather());
    parameters.SetFeature(ZELISpecObject_var(this));
    ZELISpecObject_var radius;
    parameters.GetDefaultRadiusParm(radius);
    return radius && ZELIDesignTable_var(ZELIPwuParm_var(radius)->GetDrivingRelation()) == table;
  }

  static ZELISpecObject_var CreateNameParm(const ZELISpecObject_var& set, const ZELISmBendingParameters_var& parameters)
  {
    const ZELISpecObject_var name = ZELIPwuParmFactory_var(set->GetFeatContainer())->CreateString(kBendTable, "");
    ZELIDescendants_var(set)->Append(name);
    parameters->SetBendTableParm(name);
    return name;
  }
};
ZEL_FORWARDING(ZELISmManageStandardTables, ZELEJovBendingParametersManageStandardTables, "ZELJov_BendingParameters")

class ZELEJovBendingParametersBuild : public virtual ZELIBuild
{
public:
  HRESULT Build() override
  {
    const ZELISpecObject_var set(this);
    if (!set || !ZELISmParameter_var(set->GetFather())) return E_FAIL;
    const HRESULT status = FollowStandards(set);
    if (const ZELIModelEvents_var events = set) events->Dispatch(ZELModify(set, ZELBaseUnknown::ClassId(), 1));
    return status;
  }

private:
  static HRESULT FollowStandards(const ZELISpecObject_var& set)
  {
    const HVTTkCompatCtx compatibility;
    const ZELISmManageStandardTables_var tables = set;
    const ZELIDesignTable_var standards = GetPartStandards(set);
    if (!standards) return tables->RemoveDesignTable();
    if (!HasColumn(standards, kDefaultRadius) || !HasColumn(standards, kBendTable)) {
      ZELISpecObject_var table;
      ZELISmBendingParameters_var(set)->GetBendTableParamParm(table);
      return BelongsToOtherStandards(table, standards) ? tables->RemoveDesignTable() : S_OK;
    }
    try {
      ZELIDesignTable_var created;
      return tables->ConnectStandardTable(created);
    }
    catch (const ZELError_var& error) {
      return ZELError::GetReturn(2, error);
    }
  }
};
ZEL_DIRECT(ZELIBuild, ZELEJovBendingParametersBuild, "ZELJov_BendingParameters")
