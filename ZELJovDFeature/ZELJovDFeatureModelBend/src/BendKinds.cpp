// What bends on cylinders and cones know of these.
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "interfaces/ZELIJovConicalBend.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/BendLength.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

// Null for an object that is no bend, and before the bend is built.
ZELIJovBendSurf_var SurfaceOf(const ZELIJovBend_var& bend, ZELBody_var& body)
{
  const ZELIJovBendSurf_var surface = ZELJovBendSurfaceOf(bend);
  return surface && SUCCEEDED(surface->GetBody(body)) ? surface : nullptr;
}

// The surface is read anew from the built body at each call and nothing is cached, so the answer
// follows the latest build. Before the first build the body is null.
ZELSmRevolSurf RevolutionOf(const ZELIJovBend_var& bend)
{
  ZELBody_var body;
  SurfaceOf(bend, body);
  return ZELSmRevolSurf(body);
}

}

int IsAConicalBend(const ZELISpecObject_var& bend) { return RevolutionOf(bend).IsConical(); }
int IsACylindricalBend(const ZELISpecObject_var& bend) { return RevolutionOf(bend).IsCylindrical(); }

class ZELJovConicalBendImpl : public virtual ZELIJovConicalBend
{
public:
  HRESULT GetConeAngle(double& halfAngle) override
  {
    halfAngle = 0;
    return RevolutionOf(ZELIJovBend_var(this)).GetConeAngle(halfAngle);
  }
};

class ZELJovCylindricalBendImpl : public virtual ZELIJovCylindricalBend
{
public:
  HRESULT ComputeDeduction() override;
  HRESULT GetDeduction(double& millimetres) override;
  HRESULT GetCylinderData(double& innerRadius) override;

private:
  HRESULT FindDeduction(double& millimetres);
};

ZEL_CHAINED(ZELIJovConicalBend, ZELJovConicalBendImpl, "ZELJov_Bend")
ZEL_CHAINED(ZELIJovCylindricalBend, ZELJovCylindricalBendImpl, "ZELJov_Bend")

// The surface is that of the skin on which the bend was made, which may be the outer one.
HRESULT ZELJovCylindricalBendImpl::GetCylinderData(double& innerRadius)
{
  innerRadius = 0;
  const ZELIJovBend_var bend(this);
  ZELBody_var body;
  const ZELIJovBendSurf_var surface = SurfaceOf(bend, body);
  const ZELSmRevolSurf cylinder(body);
  // A conical bend ends here with E_FAIL and a radius of 0. FindDeduction and the lookup of the K
  // factor in the table rely on this to tell that there is no single radius.
  if (!surface || !cylinder.IsCylindrical()) return E_FAIL;
  innerRadius = cylinder.GetMinusRadius();

  ZELMathPoint point, onAxis;
  ZELMathVector intoSheet;
  int side;
  double thickness;
  if (const HRESULT status = surface->GetMaterialDirection(point, intoSheet, side); FAILED(status)) return status;
  if (const HRESULT status = cylinder.GetProjectedPointOnAxis(point, onAxis); FAILED(status)) return status;
  if (const HRESULT status = bend->GetThickness(thickness); FAILED(status)) return status;
  // A positive product means that the material lies towards the axis, so the surface is the outer
  // skin. With a radius of 5 and a thickness of 2 the inner radius is then 3. If the material lies
  // away from the axis, the surface is the inner skin already and its radius stays.
  if (intoSheet * (onAxis - point) > 0) innerRadius -= thickness;
  // A sheet thicker than its outer radius cannot be bent this way: radius 1 and thickness 2 give
  // -1, which is an error. A value below 0 by no more than the resolution is taken as rounding and
  // passes.
  return innerRadius < -body->GetFactory()->GetResolution() ? ZELJovFail(bend, "ZELJovD_Bend_Error_ERR_0005", kBendErrors) : S_OK;
}

// Looks for the deduction itself in the bend table first and computes it from a K factor only if
// the table has none. Every failure on the way is returned, and ComputeDeduction then leaves the
// formula alone.
HRESULT ZELJovCylindricalBendImpl::FindDeduction(double& millimetres)
{
  millimetres = 0;
  const ZELIJovBend_var bend(this);
  double thickness, radius, angle, kFactor;
  if (const HRESULT status = bend->GetThickness(thickness); FAILED(status)) return status;
  if (const HRESULT status = GetCylinderData(radius); FAILED(status)) return status;
  if (const HRESULT status = bend->GetOpenAngle(angle); FAILED(status)) return status;
  if (const ZELISmManageDesignTable_var table = bend) {
    unsigned char found = 0;
    const HRESULT status = table->GetDeduction(radius, thickness, angle, millimetres, found);
    // A failing table ends the search here even if nothing was found; only a lookup that succeeds
    // without an entry goes on to the K factor.
    if (FAILED(status) || found) return status;
  }
  const ZELISmFeatureReadValues_var values = bend;
  // This may ask the table a second time, now for a K factor, before it falls back on the bend's
  // own.
  if (const HRESULT status = values ? values->GetKFactor(kFactor) : E_FAIL; FAILED(status)) return status;
  millimetres = BendLength(radius, thickness, angle).GetDeduction(kFactor);
  return S_OK;
}

HRESULT ZELJovCylindricalBendImpl::ComputeDeduction()
{
  double deduction;
  const HRESULT status = FindDeduction(deduction);
  return FAILED(status) ? status : ZELIJovBend_var(this)->CreateDeductionFormula(deduction);
}

// Reads the value that the parameter holds and computes nothing, so it is only as fresh as the
// last ComputeDeduction or change of the parameter. On a failure the result is 0.
HRESULT ZELJovCylindricalBendImpl::GetDeduction(double& millimetres)
{
  millimetres = 0;
  ZELISpecObject_var parameter;
  if (const HRESULT status = ZELIJovBend_var(this)->GetDeductionParm(parameter); FAILED(status)) return status;
  millimetres = ZELIParmAsStored_var(parameter)->GetStoredValue();
  return S_OK;
}
