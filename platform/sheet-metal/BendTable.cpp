/*
 * Looks up the deduction or the K factor of a bend in the design table linked to a feature.
 * CreateBendTableAttr links the part's table; the queries follow that link to the sheet and
 * compare radius, thickness and open angle row by row. Without a link, sheet, column or fitting
 * row they succeed with found at 0, so a caller has to test both the status and found. A K factor
 * that the table lacks is worked out from its deduction.
 */
#include "knowledge/ZELIDesignTable.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BendLength.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <cmath>

namespace {

// Applies alike to radius, thickness and angle, as the cells are read: a cell of 2.0005 fits a
// radius of 2, one of 2.002 does not.
constexpr double kSameValue = 0.001;

HRESULT ReadCell(const ZELIPwuSheet_var& sheet, int row, std::string_view column, double& value)
{
  // A column not named here, such as Radius, Thickness or Deduction, is read as a length.
  const auto measure = column == "OpenAngle" ? ZELPwuMeasure::Angle : column == "KFactor" ? ZELPwuMeasure::Plain : ZELPwuMeasure::Length;
  return ZELPwuSheet::ReadValue(sheet, row, sheet->FindColumn(ZELUnicodeString(column)), measure, value);
}

// Whether the designer has chosen how long the bends of the feature are. Without a length of his own the K factor decides.
bool HasOwnLength(const ZELISmManageKFactor_var& values)
{
  if (!values) return false;
  const ZELISmRootManageKFactor::DevelopType type = values->GetDevelopType();
  // Stays null for the other ways to develop a bend; then the standard flag alone decides.
  ZELISpecObject_var object;
  if (type == ZELISmRootManageKFactor::ByAllowance) values->GetAllowanceParm(object);
  if (type == ZELISmRootManageKFactor::ByDeduction) values->GetDeductionParm(object);
  const ZELIPwuParm_var length = object;
  return (length && length->HasBeenValuated()) || !values->IsSetToStandard();
}

}

unsigned char ZELSmManageDesignTableImpl::HasBendTableAttr()
{
  // GetBendTableKey adds the attribute, so even this question can do so; only a value in it
  // counts.
  ZELISpecAttrKey_var key;
  return SUCCEEDED(GetBendTableKey(key)) && ZELISpecAttrAccess_var(this)->IsValuated(key);
}

HRESULT ZELSmManageDesignTableImpl::CreateBendTableAttr()
{
  ZELISpecObject_var table;
  ZELISpecAttrKey_var key;
  // The key is asked for last, because asking adds the attribute: a part without a table causes
  // none to be added here. Having nothing to link is no failure, so S_OK does not prove that there
  // is a link.
  if (IsBendTableAllowed() && SUCCEEDED(GetPartBendTableParam(table)) && SUCCEEDED(GetBendTableKey(key)))
    ZELISpecAttrAccess_var(this)->SetSpecObject(key, table);
  return S_OK;
}

HRESULT ZELSmManageDesignTableImpl::GetDeduction(const double& radius, const double& thickness, const double& angle,
                                                 double& deduction, unsigned char& found)
{
  return Find("Deduction", radius, thickness, angle, deduction, found);
}

HRESULT ZELSmManageDesignTableImpl::GetDeduction(const ZELISpecObject_var& parameter, const double& thickness, const double& angle,
                                                 double& deduction, unsigned char& found)
{
  // Set before the radius is read, so that it is also defined when that fails.
  found = 0;
  double radius = 0;
  const HRESULT status = ZELSmParameterTools::GetLengthValue(parameter, radius);
  return FAILED(status) ? status : GetDeduction(radius, thickness, angle, deduction, found);
}

// A row may tell the deduction alone: the K factor is then the one that leads to it.
HRESULT ZELSmManageDesignTableImpl::GetKFactor(const double& radius, const double& thickness, const double& angle, double& kFactor,
                                               unsigned char& found)
{
  // A K factor in the row goes before one worked out from the deduction.
  const HRESULT status = Find("KFactor", radius, thickness, angle, kFactor, found);
  const BendLength length(radius, thickness, angle);
  // An open angle of 180 gives a bend angle of 0, by which GetKFactorOfDeduction would divide.
  if (found || length.IsFlat()) return status;
  double deduction = 0;
  const HRESULT statusOfDeduction = GetDeduction(radius, thickness, angle, deduction, found);
  // The deduction is the allowance less the outer corner, so it can be negative. With radius 2,
  // thickness 1 and 90 degrees open the corner is 6: a deduction of -2 means an allowance of 4,
  // and 4 / 1.5708 - 2 gives a K factor of about 0.546.
  if (found) kFactor = length.GetKFactorOfDeduction(deduction);
  else if (SUCCEEDED(statusOfDeduction)) WarnOfMissingRow(radius, thickness, angle);
  return statusOfDeduction;
}

// In an update only: between two of them hosts ask what a value would lead to.
void ZELSmManageDesignTableImpl::WarnOfMissingRow(double radius, double thickness, double angle)
{
  const ZELISpecObject_var feature(this);
  const ZELIDesignTable_var table = GetTable();
  // A bend with a length of its own does not depend on the table, so a missing row is no loss to
  // it.
  if (!table || !MustBeListed() || !ZELSpecObject_var(feature)->IsInUpdate() || HasOwnLength(feature)) return;
  ZELMfWarn(feature, ZELMsgCatalog::BuildMessage("ZELSmModelInputError", "BendNotListed",
                                                 {table->GetSheet()->GetSource(), InWords(thickness), InWords(radius), InWords(angle)}));
}

ZELIDesignTable_var ZELSmManageDesignTableImpl::GetTable()
{
  ZELISpecAttrKey_var key;
  return SUCCEEDED(GetBendTableKey(key)) ? ZELISpecAttrAccess_var(this)->GetSpecObject(key) : nullptr;
}

HRESULT ZELSmManageDesignTableImpl::GetKFactor(const ZELISpecObject_var& parameter, const double& thickness, const double& angle,
                                               double& kFactor, unsigned char& found)
{
  found = 0;
  double radius = 0;
  const HRESULT status = ZELSmParameterTools::GetLengthValue(parameter, radius);
  return FAILED(status) ? status : GetKFactor(radius, thickness, angle, kFactor, found);
}

HRESULT ZELSmManageDesignTableImpl::GetBendTableKey(ZELISpecAttrKey_var& key)
{
  key = nullptr;
  const ZELISpecAttrAccess_var access(this);
  const ZELUnicodeString attribute = GetBendTableAttrName();
  // A feature that names no attribute cannot have a table; callers take the failure as no table.
  if (!access || attribute.empty()) return E_FAIL;
  // Comes before the key is asked for, so that a feature which has had no table yet also has an
  // attribute to give a key for.
  access->AddAttribute(attribute, ZELAttrKind::Link);
  key = ZELISpecAttrKey_var(access->GetAttrKey(attribute));
  return S_OK;
}

HRESULT ZELSmManageDesignTableImpl::GetPartBendTableParam(ZELISpecObject_var& table)
{
  table = nullptr;
  const ZELISmParameter_var parameters = PartOf(ZELISpecObject_var(this));
  ZELISmBendingParameters_var bending;
  if (!parameters || FAILED(parameters->GetBendingParameters(bending))) return E_FAIL;
  bending->GetBendTableParamParm(table);
  return table ? S_OK : E_FAIL;
}

HRESULT ZELSmManageDesignTableImpl::Find(const char* column, double radius, double thickness, double angle, double& value,
                                         unsigned char& found)
{
  found = 0;
  const ZELIDesignTable_var table = GetTable();
  const ZELIPwuSheet_var sheet = table ? table->GetSheet() : nullptr;
  if (!sheet || !sheet->FindColumn(column)) return S_OK;

  const auto fits = [&](int row, const char* name, double looked) {
    double cell;
    // A cell that cannot be read fits nothing, so its row is passed over and the search goes on.
    return SUCCEEDED(ReadCell(sheet, row, name, cell)) && std::abs(cell - looked) <= kSameValue;
  };
  for (int row = 2; row <= sheet->GetRowCount(); ++row)
    if (fits(row, "Radius", radius) && fits(row, "Thickness", thickness) && fits(row, "OpenAngle", angle)) {
      // The first row that fits decides, even if a later one repeats its values. An empty K factor
      // there counts as not found, which sends GetKFactor on to the deduction.
      if (sheet->GetCell(row, sheet->FindColumn(column)).empty()) return S_OK;
      // Set before the cell is read: a filled cell that cannot be read gives found at 1 with a
      // failing status.
      found = 1;
      return ReadCell(sheet, row, column, value);
    }
  return S_OK;
}
