/*
 * Keeps the radius of a cylindrical bend surface in a parameter of that surface, which holds a
 * plain value or is driven by a formula. The setters make sure that the parameter exists before
 * they work on it, and clear away switched-off formulas so that these do not pile up.
 * UpdateKFactorRadius hands the parameter to the bend, while CreateFilletOperator reads its value
 * to build the shape.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovCylindricalBendSurfImpl.h"
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/UserValue.h"

ZEL_CHAINED(ZELIJovCylindricalBendSurf, ZELJovCylindricalBendSurfImpl, "ZELJov_CylindricalBendSurf")
ZEL_CHAINED(ZELIJovCanonicalBendSurf, ZELJovCylindricalBendSurfImpl, "ZELJov_CylindricalBendSurf")
ZEL_CHAINED(ZELIJovBendSurf, ZELJovCylindricalBendSurfImpl, "ZELJov_CylindricalBendSurf")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELJovCylindricalBendSurfImpl, "ZELJov_CylindricalBendSurf")

namespace {

constexpr double kFirstRadius = 4;                         // millimetres; until the radius follows a parameter or gets a value

OwnParameter RadiusOf(const ZELBaseUnknown* surface)
{
  constexpr auto key = ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_CylindricalBendSurfCylindricalBendSurf_Radius;
  return {surface, key, "CylindricalBendSurf_Radius"};
}

// Removes the switched-off formulas; of those that use the parameter one is kept.
ZELIPwuRelation_var RemoveUnusedFormulas(const ZELISpecObject_var& radius, const ZELISpecObject_var& used)
{
  ZELIPwuRelation_var kept;
  const ZELListValZELIPwuRelation_var formulas = ZELSmPwuParm({}, radius).GetInternalRelations();
  // An active match replaces an inactive one found earlier. With A switched off and B active, both
  // using the parameter, B is kept and A goes in the next loop; with A alone, A is kept although
  // it is off, so that the caller can switch it on.
  for (const ZELIPwuRelation_var& formula : formulas)
    if (formula->GetArguments().Locate(used) && (!kept || formula->IsActive())) kept = formula;
  for (const ZELIPwuRelation_var& formula : formulas)
    if (formula != kept && !formula->IsActive()) ZELSmPwuRelation(formula).Remove();
  return kept;
}

}

HRESULT ZELJovCylindricalBendSurfImpl::GetRadiusParm(ZELISpecObject_var& parameter)
{
  return RadiusOf(this).Get(parameter);
}

HRESULT ZELJovCylindricalBendSurfImpl::GetRadius(double& millimetres)
{
  return RadiusOf(this).GetValue(millimetres);
}

// A radius that exists is handed out untouched, with its value and formula. Setting the first
// value is what creates a missing one, so it has to be fetched again afterwards.
HRESULT ZELJovCylindricalBendSurfImpl::MakeRadius(ZELISpecObject_var& parameter)
{
  if (SUCCEEDED(GetRadiusParm(parameter))) return S_OK;
  if (const HRESULT status = RadiusOf(this).SetLength(kFirstRadius); FAILED(status)) return status;
  return GetRadiusParm(parameter);
}

HRESULT ZELJovCylindricalBendSurfImpl::SetRadiusValue(const double& millimetres)
{
  ZELISpecObject_var radius;
  if (const HRESULT status = MakeRadius(radius); FAILED(status)) return status;
  const ZELIPwuRelation_var driving = ZELIPwuParm_var(radius)->GetDrivingRelation();
  // A value would contradict a formula in force, so it is refused. A switched-off formula does not
  // stand in the way and is removed once the value is set.
  if (driving && driving->IsActive()) return ZELSmRefuseDriven(radius);
  if (const HRESULT status = RadiusOf(this).SetLength(millimetres); FAILED(status)) return status;
  RemoveUnusedFormulas(radius, nullptr);
  return S_OK;
}

HRESULT ZELJovCylindricalBendSurfImpl::CreateRadiusFormula(const ZELISpecObject_var& parameter)
{
  // Tested before MakeRadius, so that an unfit input does not leave a new radius behind.
  if (!ZELIPwuParm_var(parameter)) return E_FAIL;
  ZELISpecObject_var radius;
  if (const HRESULT status = MakeRadius(radius); FAILED(status)) return status;
  // A switched-off formula on the same parameter is used again instead of adding a second one. An
  // active formula on another parameter survives this first call.
  if (const ZELIPwuRelation_var formula = RemoveUnusedFormulas(radius, parameter)) {
    if (const HRESULT status = formula->Activate(); FAILED(status)) return status;
  }
  else if (!ZELSmPwuParm({}, radius).CreateFormula("CylindricalBendRadiusFormula", "CylindricalBendSurfFormulaComment", "a1", {parameter},
                                                   ZELISpecObject_var(this)))
    return E_FAIL;
  RemoveUnusedFormulas(radius, parameter);                 // the one that drove the radius before
  return S_OK;
}

HRESULT ZELJovCylindricalBendSurfImpl::SetRadius()
{
  ZELISpecObject_var standard;
  if (const HRESULT status = GetDefaultRadiusParm(standard); FAILED(status)) return status;
  return CreateRadiusFormula(standard);
}

// Unlike SetRadius, this gives the formula only to a missing radius. An existing one keeps its
// value or its active formula, whatever parameter that uses.
HRESULT ZELJovCylindricalBendSurfImpl::SetRadiusParm()
{
  ZELISpecObject_var standard, radius;
  if (const HRESULT status = GetDefaultRadiusParm(standard); FAILED(status)) return status;
  if (FAILED(GetRadiusParm(radius))) return CreateRadiusFormula(standard);
  RemoveUnusedFormulas(radius, standard);
  return S_OK;
}

HRESULT ZELJovCylindricalBendSurfImpl::UpdateKFactorRadius()
{
  const ZELISmManageKFactor_var bend = GetBend();
  ZELISpecObject_var radius;
  if (const HRESULT status = GetRadiusParm(radius); FAILED(status)) return status;
  return bend ? bend->SetKFactorRadius(radius) : E_FAIL;
}

std::unique_ptr<ZELSmFilletOperator> ZELJovCylindricalBendSurfImpl::CreateFilletOperator(
  const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELBody_var& faces1, const ZELBody_var& faces2, double thickness)
{
  double radius;
  if (FAILED(GetRadius(radius))) return nullptr;
  // The operator gets the radius enlarged by the thickness: 4 and 1.5 give 5.5.
  return std::make_unique<ZELSmCylindricalFilletOperator>(factory, topData, faces1, faces2, radius + thickness);
}
