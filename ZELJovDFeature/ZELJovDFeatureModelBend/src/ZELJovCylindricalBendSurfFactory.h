/*
 * Ties the canonical surface factory to the type "ZELJov_CylindricalBendSurf", so that a caller
 * gives only the part, the container and the choice of defaults.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfFactory.h"

class ZELJovCylindricalBendSurfFactory : public ZELJovCanonicalBendSurfFactory
{
public:
  ZELJovCylindricalBendSurfFactory(const ZELISpecObject_var& part, const ZELIContainer_var& container, unsigned char useDefaults) :
    ZELJovCanonicalBendSurfFactory("ZELJov_CylindricalBendSurf", part, container, useDefaults) {}

  HRESULT InitSurface() override;
};
