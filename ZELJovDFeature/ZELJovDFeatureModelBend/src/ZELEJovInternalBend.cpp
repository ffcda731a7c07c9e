// Bends for other products.
#include "foundation/src/HandOut.h"
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovConicalBendSurf.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/UserValue.h"

// The kind of a bend is that of its surface: the conversion gives null when the surface does not
// offer the interface.
int IsAInternalConicalBend(const ZELISpecObject_var& bend) { return ZELIJovConicalBendSurf_var(ZELJovBendSurfaceOf(bend)) ? 1 : 0; }
int IsAInternalCylindricalBend(const ZELISpecObject_var& bend) { return ZELIJovCylindricalBendSurf_var(ZELJovBendSurfaceOf(bend)) ? 1 : 0; }

// Passes calls on to the bend behind this object and holds no state. The interface is asked for
// anew in each call, so nothing here can go out of date when the bend changes.
class ZELEJovInternalBend : public virtual ZELIJovInternalBend
{
public:
  HRESULT GetFirstSupport(ZELIMmiMechanicalFeature_var& support) override
  {
    return HandOut(Bend(), &ZELIJovBend::GetFSurSupport1, support);
  }
  HRESULT GetSecondSupport(ZELIMmiMechanicalFeature_var& support) override
  {
    return HandOut(Bend(), &ZELIJovBend::GetFSurSupport2, support);
  }
  HRESULT GetFirstOrientation(int& side) override { return Bend()->GetFirstOrientation(side); }
  HRESULT GetSecondOrientation(int& side) override { return Bend()->GetSecondOrientation(side); }
  HRESULT SetFirstOrientation(const int& side) override { return Bend()->SetFirstOrientation(side); }
  HRESULT SetSecondOrientation(const int& side) override { return Bend()->SetSecondOrientation(side); }

  HRESULT GetFirstSupportDirection(ZELMathPoint& point, ZELMathVector& normal) override
  {
    // The surface gives both contacts in one call; the half that was not asked for is dropped.
    ZELMathPoint other;
    ZELMathVector ofOther;
    return GetDirections(point, normal, other, ofOther);
  }
  HRESULT GetSecondSupportDirection(ZELMathPoint& point, ZELMathVector& normal) override
  {
    ZELMathPoint other;
    ZELMathVector ofOther;
    return GetDirections(other, ofOther, point, normal);
  }

  HRESULT SetFirstSupport(const ZELIMmiMechanicalFeature_var& support) override
  {
    return SetSupport(&ZELIJovBend::SetFirstSupport, support);
  }
  HRESULT SetSecondSupport(const ZELIMmiMechanicalFeature_var& support) override
  {
    return SetSupport(&ZELIJovBend::SetSecondSupport, support);
  }

  HRESULT GetFirstExtremity(ZELIMmiMechanicalFeature_var& end) override { return GetExtremity(1, end); }
  HRESULT GetSecondExtremity(ZELIMmiMechanicalFeature_var& end) override { return GetExtremity(2, end); }

private:
  ZELIJovBend_var Bend() const { return ZELIJovBend_var(this); }

  HRESULT GetDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2, ZELMathVector& normal2) const
  {
    const ZELIJovBendSurf_var surface = ZELJovBendSurfaceOf(Bend());
    return surface ? surface->GetSupportDirections(point1, normal1, point2, normal2) : E_FAIL;
  }

  // The bend finds the sides on which it fits once it has both supports.
  HRESULT SetSupport(HRESULT (ZELIJovBend::*set)(const ZELISpecObject_var&), const ZELISpecObject_var& support)
  {
    const ZELIJovBend_var bend = Bend();
    // A support must offer either support faces or result faces. A null support skips the check
    // and goes to the setter, which decides about it.
    if (support && !bend->GetSupportFaces(support, 1) && !bend->GetResultFaces(support)) return E_FAIL;
    const HRESULT status = ((*bend).*set)(support);
    // The sides are found again only after an accepted support. The status returned is that of the
    // setter, whatever the update does.
    if (SUCCEEDED(status)) bend->UpdateOrientations();
    return status;
  }

  // The position counts from 1, as the list does: 1 is the first end and 2 the second. With fewer
  // than two ends even the first is refused, and end stays null.
  HRESULT GetExtremity(int position, ZELIMmiMechanicalFeature_var& end) const
  {
    end = nullptr;
    ZELListValZELISpecObject_var ends;
    Bend()->GetExtremities(ends);
    if (ends.Size() < 2) return E_FAIL;
    end = ends[position];
    return S_OK;
  }
};

// Every bend answers to this interface, whatever its surface. On one that is not conical, Cone()
// is null and the radius methods give E_FAIL, so a caller can ask IsAInternalConicalBend
// beforehand. Radii pass through in millimetres without conversion.
class ZELEJovInternalConicalBend : public virtual ZELIJovInternalConicalBend
{
public:
  HRESULT GetFirstRadius(double& millimetres) override { return Cone() ? Cone()->GetFirstRadius(millimetres) : E_FAIL; }
  HRESULT GetSecondRadius(double& millimetres) override { return Cone() ? Cone()->GetSecondRadius(millimetres) : E_FAIL; }
  HRESULT SetFirstRadius(const double& millimetres) override { return Cone() ? Cone()->SetFirstRadius(millimetres) : E_FAIL; }
  HRESULT SetSecondRadius(const double& millimetres) override { return Cone() ? Cone()->SetSecondRadius(millimetres) : E_FAIL; }
  HRESULT GetFirstRadiusParm(ZELIPwuParm_var& parameter) override
  {
    return HandOut(Cone(), &ZELIJovConicalBendSurf::GetFirstRadiusParm, parameter);
  }
  HRESULT GetSecondRadiusParm(ZELIPwuParm_var& parameter) override
  {
    return HandOut(Cone(), &ZELIJovConicalBendSurf::GetSecondRadiusParm, parameter);
  }

private:
  ZELIJovConicalBendSurf_var Cone() const { return ZELJovBendSurfaceOf(ZELIJovBend_var(this)); }
};

// The same pattern for a cylindrical surface, with a single radius.
class ZELEJovInternalCylindricalBend : public virtual ZELIJovInternalCylindricalBend
{
public:
  HRESULT GetRadius(double& millimetres) override { return Cylinder() ? Cylinder()->GetRadius(millimetres) : E_FAIL; }
  HRESULT GetRadiusParm(ZELIPwuParm_var& parameter) override
  {
    return HandOut(Cylinder(), &ZELIJovCylindricalBendSurf::GetRadiusParm, parameter);
  }
  // The radius is written twice: to the parameter in metres, 3 mm as 0.003, then to the surface in
  // millimetres. If the parameter refuses the value, the surface is not touched, so the two stay
  // in agreement.
  HRESULT SetRadius(const double& millimetres) override
  {
    ZELIPwuParm_var radius;
    if (const HRESULT status = GetRadiusParm(radius); FAILED(status)) return status;
    const HRESULT status = ZELSmSetLocalValue(radius, millimetres / 1000);
    return FAILED(status) ? status : Cylinder()->SetRadiusValue(millimetres);
  }

private:
  ZELIJovCylindricalBendSurf_var Cylinder() const { return ZELJovBendSurfaceOf(ZELIJovBend_var(this)); }
};

// All three adapters are registered for the same feature type; which of the two kinds applies is
// decided at each call by the surface.
ZEL_DIRECT(ZELIJovInternalBend, ZELEJovInternalBend, "ZELJov_Bend")
ZEL_DIRECT(ZELIJovInternalConicalBend, ZELEJovInternalConicalBend, "ZELJov_Bend")
ZEL_DIRECT(ZELIJovInternalCylindricalBend, ZELEJovInternalCylindricalBend, "ZELJov_Bend")
