/*
 * Declares the canonical bend surface whose size is a single radius parameter. The radius can be a
 * value, follow any given parameter or follow the default one. SetRadiusValue and
 * CreateRadiusFormula both go through MakeRadius, so callers need not create the parameter first.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfImpl.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"

class ZELJovCylindricalBendSurfImpl : public ZELJovCanonicalBendSurfImpl, public virtual ZELIJovCylindricalBendSurf
{
public:
  HRESULT UpdateKFactorRadius() override;

  HRESULT SetRadius() override;
  HRESULT SetRadiusParm() override;
  HRESULT SetRadiusValue(const double& millimetres) override;
  HRESULT CreateRadiusFormula(const ZELISpecObject_var& parameter) override;
  HRESULT GetRadius(double& millimetres) override;
  HRESULT GetRadiusParm(ZELISpecObject_var& parameter) override;

protected:
  std::unique_ptr<ZELSmFilletOperator> CreateFilletOperator(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1,
                                                            const ZELBody_var& faces2, double thickness) override;

private:
  HRESULT MakeRadius(ZELISpecObject_var& parameter);       // when it is missing
};
