/*
 * Keeps the two radii and the angle of a conical bend as parameters of the surface, and makes the
 * fillet from them. The stored radii are inner ones; the thickness is added only when the fillet
 * is created. The K factor is tied to the radius parameters and not to their present values. The
 * angle is stored and read back, but neither the fillet nor the K factor uses it here.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovConicalBendSurfImpl.h"
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal/ParameterManagers.h"

ZEL_CHAINED(ZELIJovConicalBendSurf, ZELJovConicalBendSurfImpl, "ZELJov_ConicalBendSurf")
ZEL_CHAINED(ZELIJovCanonicalBendSurf, ZELJovConicalBendSurfImpl, "ZELJov_ConicalBendSurf")
ZEL_CHAINED(ZELIJovBendSurf, ZELJovConicalBendSurfImpl, "ZELJov_ConicalBendSurf")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELJovConicalBendSurfImpl, "ZELJov_ConicalBendSurf")

namespace {

using Keys = ZELKeySetZELJovCatalogueStartUps;

// The accessors are made for each call and keep nothing, so there is no copy of a radius that
// could grow old.
OwnParameter FirstRadiusOf(const ZELBaseUnknown* surface)
{
  return {surface, Keys::GetKeyZELJov_ConicalBendSurfConicalBendSurf_FirstRadius, "ConicalBendSurf_FirstRadius"};
}

OwnParameter SecondRadiusOf(const ZELBaseUnknown* surface)
{
  return {surface, Keys::GetKeyZELJov_ConicalBendSurfConicalBendSurf_SecondRadius, "ConicalBendSurf_SecondRadius"};
}

OwnParameter AngleOf(const ZELBaseUnknown* surface)
{
  return {surface, Keys::GetKeyZELJov_ConicalBendSurfConicalBendSurf_Angle, "ConicalBendSurf_Angle"};
}

}

HRESULT ZELJovConicalBendSurfImpl::SetFirstRadius(const double& millimetres) { return FirstRadiusOf(this).SetLength(millimetres); }
HRESULT ZELJovConicalBendSurfImpl::SetSecondRadius(const double& millimetres) { return SecondRadiusOf(this).SetLength(millimetres); }
HRESULT ZELJovConicalBendSurfImpl::SetAngle(const double& degrees) { return AngleOf(this).SetAngle(degrees); }
HRESULT ZELJovConicalBendSurfImpl::GetFirstRadius(double& millimetres) { return FirstRadiusOf(this).GetValue(millimetres); }
HRESULT ZELJovConicalBendSurfImpl::GetSecondRadius(double& millimetres) { return SecondRadiusOf(this).GetValue(millimetres); }
HRESULT ZELJovConicalBendSurfImpl::GetFirstRadiusParm(ZELISpecObject_var& parameter) { return FirstRadiusOf(this).Get(parameter); }
HRESULT ZELJovConicalBendSurfImpl::GetSecondRadiusParm(ZELISpecObject_var& parameter) { return SecondRadiusOf(this).Get(parameter); }
HRESULT ZELJovConicalBendSurfImpl::GetAngleParm(ZELISpecObject_var& parameter) { return AngleOf(this).Get(parameter); }
HRESULT ZELJovConicalBendSurfImpl::GetAngle(double& degrees) { return AngleOf(this).GetValue(degrees); }

// Gives the bend a formula over the two parameters, with `a1` and `a2` standing for them in the
// order of the list. Radii of 2 and 4 make a K factor radius of 3.
HRESULT ZELJovConicalBendSurfImpl::UpdateKFactorRadius()
{
  const ZELISmManageKFactor_var bend = GetBend();
  ZELISpecObject_var first, second;
  // A missing parameter ends the update before the bend is touched.
  if (const HRESULT status = GetFirstRadiusParm(first); FAILED(status)) return status;
  if (const HRESULT status = GetSecondRadiusParm(second); FAILED(status)) return status;
  return bend ? bend->SetKFactorRadius("( a1 + a2 ) / 2.0", {first, second}) : E_FAIL;
}

std::unique_ptr<ZELSmFilletOperator> ZELJovConicalBendSurfImpl::CreateFilletOperator(
  const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELBody_var& faces1, const ZELBody_var& faces2, double thickness)
{
  double first, second;
  // Null tells the base class that a radius is missing; its methods answer E_FAIL.
  if (FAILED(GetFirstRadius(first)) || FAILED(GetSecondRadius(second))) return nullptr;
  const double resolution = factory->GetResolution();
  // Equal radii, within the resolution, may both be 0, as there is no tip then. With different
  // radii the smaller one is raised to the resolution.
  const double smallest = std::abs(first - second) < resolution ? 0 : resolution;        // no sheet grows up to the tip of a cone
  // Inner radii become outer ones. With a thickness of 1, radii 2 and 4 give 3 and 5; 0 and 4 give
  // 1 plus the resolution and 5; 0 and 0 give 1 and 1.
  return std::make_unique<ZELSmConicalFilletOperator>(factory, topData, faces1, faces2, std::max(first, smallest) + thickness,
                                                      std::max(second, smallest) + thickness);
}
