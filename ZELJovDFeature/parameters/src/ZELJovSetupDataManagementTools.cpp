#include "parameters/src/ZELJovSetupDataManagementTools.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuRelation.h"
#include "knowledge/ZELPwuSheet.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <cmath>

namespace {

constexpr std::string_view kExtremityTypes[] = {"Minimum with no relief", "Square relief", "Round relief", "Linear",
                                                "Tangent",                "Maximum",       "Closed",       "Flat joint"};

ZELUnicodeString Text(const char* key, std::vector<ZELUnicodeString> parameters)
{
  ZELSmModelInputError error(key, "ZELJovD_Resources_Error");
  error.SetNLSDiagnosticParams(std::move(parameters));
  return error.GetNLSDiagnostic();
}

ZELUnicodeString ReasonOf(HRESULT status)
{
  const ZELError_var reason = ZELError::ZELGetLastError(status);
  return reason ? reason->GetNLSMessage() : ZELUnicodeString();
}

// What is wrong with a value of the sheet. Empty cells and values out of range mean that there is no default.
ZELUnicodeString FindFault(const ZELIPwuSheet_var& sheet, int column, const ZELUnicodeString& name)
{
  const ZELUnicodeString value = sheet->GetCell(2, column);
  if (name == "Thickness" || name == "BendRadius" || name == "KFactor") {
    const ZELPwuMeasure measure = name == "KFactor" ? ZELPwuMeasure::Plain : ZELPwuMeasure::Length;
    double number;
    const HRESULT status = value.empty() ? S_OK : ZELPwuSheet::ReadValue(sheet, 2, column, measure, number);
    return FAILED(status) ? Text("ZELJovD_Resources_Error_ERR_0003", {name, value, ReasonOf(status)}) : "";
  }
  if (name == "BendExtremityType")
    return std::ranges::find(kExtremityTypes, value) != std::end(kExtremityTypes)
             ? ""
             : Text("ZELJovD_Resources_Error_ERR_0001", {name, value, " Minimum with no relief , Square relief , Round relief , Linear , Tangent , "
                                                                      "Maximum , Closed , Flat joint"});
  return name == "Use a Thickness Table"
           ? ""
           : Text("ZELJovD_Resources_Error_ERR_0002", {name, "Thickness , BendRadius , KFactor , BendExtremityType , Use a Thickness Table"});
}

// Whether the parameter still has the value with which parts are made.
bool IsUntouched(const ZELISpecObject_var& object, double stored)
{
  const ZELIPwuParm_var parameter = object;
  const ZELIPwuRelation_var driving = parameter ? parameter->GetDrivingRelation() : nullptr;
  return parameter && !(driving && driving->IsActive()) && std::abs(ZELIParmAsStored_var(object)->GetStoredValue() - stored) < 1e-9;
}

}

HRESULT ZELJovSetupDataManagementTools::CheckJovCornerReliefProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  message.clear();
  return catalogue ? host.CheckCatalog(catalogue, message) : S_OK;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovCutoutProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovStampProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovUserStampShapesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message)
{
  return CheckJovCornerReliefProfilesCatalog(catalogue, message);
}

HRESULT ZELJovSetupDataManagementTools::CheckJovDefaultValues(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  message.clear();
  if (!sheet) return S_OK;
  HRESULT status = S_OK;
  if (sheet->GetRowCount() > 2) {
    int columns = 0;
    ZELListValZELUnicodeString headers;
    return host.CheckDefValuesSheet(sheet, columns, headers, message);
  }
  for (int column = 1; column <= sheet->GetColumnCount(); ++column) {
    ZELUnicodeString name, unit;
    host.AnalyseColumnName(sheet->GetCell(1, column), name, unit);
    const ZELUnicodeString fault = FindFault(sheet, column, name);
    if (fault.empty()) continue;
    message = fault;
    status = E_FAIL;
  }
  return status;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovThicknessStd(const ZELIPwuSheet_var& sheet, ZELUnicodeString& message)
{
  message.clear();
  int columns = 0;
  ZELListValZELUnicodeString headers;
  return sheet ? host.CheckThicknessSheet(sheet, columns, headers, message) : S_OK;
}

HRESULT ZELJovSetupDataManagementTools::CheckJovPLMRuleSet(const ZELBaseUnknown_var& rules, ZELUnicodeString& message)
{
  message.clear();
  return rules ? host.CheckPLMRuleSet(rules, message) : S_OK;
}

HRESULT ZELJovSetupDataManagementTools::SetDefaultValues(const ZELISpecObject_var& target)
{
  const ZELISmParameter_var parameters = target;
  ZELISmBendingParameters_var bending;
  if (!parameters || !ZELIJovParameter_var(target)) return E_FAIL;
  if (const HRESULT status = parameters->GetBendingParameters(bending); FAILED(status)) return status;

  host.SetPart(target);
  ZELIPwuSheet_var sheet;
  const HRESULT found = host.FindSheetFromId("ZELJovResources|JovDefaultValues", sheet);
  if (FAILED(found)) return found == E_FAIL ? bending->SetBendExtremityType(0) : found;
  ZELUnicodeString faults;
  if (sheet->GetRowCount() > 2) {
    int columns = 0;
    ZELListValZELUnicodeString headers;
    host.CheckDefValuesSheet(sheet, columns, headers, faults);
    return ZELError::GetReturn(2, ZELMake<ZELInputError>(faults, ""));
  }

  double thickness = 0, radius = 0, kFactor = -1;
  int extremityType = 0;
  for (int column = 1; column <= sheet->GetColumnCount(); ++column) {
    const ZELUnicodeString value = sheet->GetCell(2, column);
    ZELUnicodeString name, unit;
    if (value.empty() || FAILED(host.AnalyseColumnName(sheet->GetCell(1, column), name, unit))) continue;
    const auto read = [&](double& number, ZELPwuMeasure measure) {
      const HRESULT status = ZELPwuSheet::ReadValue(sheet, 2, column, measure, number);
      if (FAILED(status)) faults += (faults.empty() ? "" : "\n") + ReasonOf(status);
    };
    if (name == "Thickness") read(thickness, ZELPwuMeasure::Length);
    if (name == "BendRadius") read(radius, ZELPwuMeasure::Length);
    if (name == "KFactor") read(kFactor, ZELPwuMeasure::Plain);
    if (name == "BendExtremityType")
      if (const auto type = std::ranges::find(kExtremityTypes, value); type != std::end(kExtremityTypes))
        extremityType = static_cast<int>(type - std::begin(kExtremityTypes));
  }

  ZELISpecObject_var thicknessParm, radiusParm, kFactorParm, kFactorObject;
  parameters->GetThicknessParm(thicknessParm);
  parameters->GetDefaultBendRadiusParm(radiusParm);
  parameters->GetKFactorParm(kFactorParm);
  if (thickness > 0 && IsUntouched(thicknessParm, 2)) parameters->SetThickness(thickness);
  if (radius > 0 && IsUntouched(radiusParm, 4)) parameters->SetDefaultBendRadius(radius);
  if (kFactor >= 0 && kFactor <= 1 && IsUntouched(kFactorParm, 0.5)) parameters->SetKFactor(kFactor);
  bending->SetBendExtremityType(extremityType);
  return faults.empty() ? S_OK : ZELError::GetReturn(2, ZELMake<ZELInputError>(faults, ""));
}
