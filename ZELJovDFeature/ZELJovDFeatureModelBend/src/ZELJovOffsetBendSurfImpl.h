/*
 * Declares the bend surface that takes its shape from another feature. ComputeSurfaceBody works on
 * what SetSurface has stored, and UpdateKFactorRadius asks the bend for the radius because none is
 * kept here.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfImpl.h"
#include "interfaces/ZELIJovOffsetBendSurf.h"

class ZELJovOffsetBendSurfImpl : public ZELJovBendSurfImpl, public virtual ZELIJovOffsetBendSurf
{
public:
  HRESULT UpdateKFactorRadius() override;
  HRESULT ComputeOrientations(int& first, int& second) override;

  HRESULT SetSurface(const ZELISpecObject_var& surface, const unsigned char& standardKFactor) override;
  HRESULT GetSurface(ZELISpecObject_var& surface) override;

protected:
  HRESULT ComputeSurfaceBody(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1, const ZELBody_var& faces2,
                             ZELBody_var& body) override;
};
