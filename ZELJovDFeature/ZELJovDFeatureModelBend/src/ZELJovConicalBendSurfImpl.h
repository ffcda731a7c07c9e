/*
 * A bend surface with one radius at each end. It adds the parameters for them and the angle, and
 * replaces two steps of the base classes: creating the fillet and updating the K factor.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfImpl.h"
#include "interfaces/ZELIJovConicalBendSurf.h"

class ZELJovConicalBendSurfImpl : public ZELJovCanonicalBendSurfImpl, public virtual ZELIJovConicalBendSurf
{
public:
  /* Called by the canonical factory once the surface is connected, since it needs the bend. */
  HRESULT UpdateKFactorRadius() override;

  HRESULT SetFirstRadius(const double& millimetres) override;
  HRESULT SetSecondRadius(const double& millimetres) override;
  HRESULT SetAngle(const double& degrees) override;
  HRESULT GetFirstRadius(double& millimetres) override;
  HRESULT GetSecondRadius(double& millimetres) override;
  HRESULT GetFirstRadiusParm(ZELISpecObject_var& parameter) override;
  HRESULT GetSecondRadiusParm(ZELISpecObject_var& parameter) override;
  HRESULT GetAngleParm(ZELISpecObject_var& parameter) override;
  HRESULT GetAngle(double& degrees) override;

protected:
  /* Null when either radius cannot be read. `thickness` is added to both, so callers must not add
     it themselves. */
  std::unique_ptr<ZELSmFilletOperator> CreateFilletOperator(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1,
                                                            const ZELBody_var& faces2, double thickness) override;
};
