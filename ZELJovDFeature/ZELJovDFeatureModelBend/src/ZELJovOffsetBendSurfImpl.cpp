/*
 * Gives a bend the shape of a given surface instead of one computed from a radius. SetSurface
 * stores the surface and sets the K factor of the bend to suit. ComputeSurfaceBody later gets the
 * body of the stored surface, lets ZELJovOffsetBendSurfOperator fit it between the supports and
 * turns the operator's errors into messages on the feature.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovOffsetBendSurfImpl.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELJovDFeatureModelBend/src/ZELJovOffsetBendSurfOperator.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"

ZEL_CHAINED(ZELIJovOffsetBendSurf, ZELJovOffsetBendSurfImpl, "ZELJov_OffsetBendSurf")
ZEL_CHAINED(ZELIJovBendSurf, ZELJovOffsetBendSurfImpl, "ZELJov_OffsetBendSurf")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELJovOffsetBendSurfImpl, "ZELJov_OffsetBendSurf")

namespace {

constexpr auto kSurface = ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_OffsetBendSurfOffsetBendSurf_Surface;

}

HRESULT ZELJovOffsetBendSurfImpl::GetSurface(ZELISpecObject_var& surface)
{
  return ZELJovAttributes(this).Get(kSurface, surface);
}

// An extrude sets the surface at each of its updates: a K factor that the user gave must survive that.
HRESULT ZELJovOffsetBendSurfImpl::SetSurface(const ZELISpecObject_var& surface, const unsigned char& standardKFactor)
{
  if (!surface) return E_FAIL;
  ZELISpecObject_var old;
  GetSurface(old);
  // Compares the feature, not its geometry: a surface that only changed its shape still ends here.
  if (surface == old) return S_OK;
  if (const HRESULT status = ZELJovAttributes(this).Set(kSurface, surface); FAILED(status)) return status;
  const ZELISmManageKFactor_var bend = GetBend();
  if (!bend) return E_FAIL;
  return standardKFactor ? bend->SetStandardKFactor(1) : bend->SetKFactor(0.25);
}

// Both are fixed at 1, as the operator itself turns the fitted surface towards the sheet.
HRESULT ZELJovOffsetBendSurfImpl::ComputeOrientations(int& first, int& second)
{
  first = second = 1;
  return S_OK;
}

// The radius is read from the cylinder data of the bend, since this surface has no radius
// parameter. Without such data the call fails, whereas a bend that manages no K factor counts as
// done.
HRESULT ZELJovOffsetBendSurfImpl::UpdateKFactorRadius()
{
  const ZELIJovCylindricalBend_var cylinder = GetBend();
  const ZELISmManageKFactor_var bend = GetBend();
  double radius;
  if (const HRESULT status = cylinder ? cylinder->GetCylinderData(radius) : E_FAIL; FAILED(status)) return status;
  return bend ? bend->SetKFactorRadius(radius) : S_OK;
}

HRESULT ZELJovOffsetBendSurfImpl::ComputeSurfaceBody(const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELBody_var& faces1,
                                                     const ZELBody_var& faces2, ZELBody_var& body)
{
  // Cleared first, so that a failing exit leaves no earlier body with the caller.
  body = nullptr;
  // One support is enough, and the operator skips the missing one.
  if (!faces1 && !faces2) return Fail("ZELJovD_Bend_Error_ERR_0014");
  ZELISpecObject_var surface;
  GetSurface(surface);
  ZELBody_var given, supports;
  if (const HRESULT status = ZELSmModelTools::GetBodyFromSpec(surface, given); FAILED(status)) return status;
  if (const HRESULT status = GetSupportShapesFD(factory, supports); FAILED(status)) return status;

  // The operator needs the supports twice: as the whole body into which the surface is fitted, and
  // as the faces on which it has to end.
  ZELJovOffsetBendSurfOperator fit(factory, topData, supports, given, faces1, faces2);
  if (fit.Run()) {
    body = fit.GetResult();
    return S_OK;
  }
  const ZELUnicodeString key = fit.GetError() ? fit.GetError()->GetKey() : "";
  if (key == "ZELJovD_Bend_Error_ERR_0009") return Fail("ZELJovD_Bend_Error_ERR_0009");
  if (key != "ZELJovD_Bend_Error_ERR_0007") return ZELError::GetReturn(2, fit.GetError());
  // Only the error about a surface apart from its supports gets this far. Its message names both
  // support features and adds the reason.
  ZELISpecObject_var feature1, feature2;
  GetFSurSupport1(feature1);
  GetFSurSupport2(feature2);
  const ZELUnicodeString reason = ZELMsgCatalog::BuildMessage(kBendErrors, "ZELJovD_Bend_SurfaceApart");
  return Fail("ZELJovD_Bend_Error_ERR_0007", {ZELSpecNameOf(feature1), ZELSpecNameOf(feature2), reason});
}
