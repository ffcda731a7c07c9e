#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfImpl.h"
#include "interfaces/ZELIJovCanonicalBendSurf.h"
#include <memory>

class ZELSmFilletOperator;

// A bend surface that rounds the corner between its supports. Its kinds say with which radii.
class ZELJovCanonicalBendSurfImpl : public ZELJovBendSurfImpl, public virtual ZELIJovCanonicalBendSurf
{
public:
  HRESULT ComputeOrientations(int& first, int& second) override;
  HRESULT GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2, ZELMathVector& normal2) override;
  HRESULT SetOpenAngleFromDirections(const ZELMathVector& first, const ZELMathVector& second) override;

protected:
  HRESULT ComputeSurfaceBody(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1, const ZELBody_var& faces2,
                             ZELBody_var& body) override;

  // Between the outer skins of the supports, so with outer radii. Null when a radius is missing.
  virtual std::unique_ptr<ZELSmFilletOperator> CreateFilletOperator(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1,
                                                                    const ZELBody_var& faces2, double thickness);

  HRESULT GetDefaultRadiusParm(ZELISpecObject_var& parameter);                 // that applies to the bend
};
