/*
 * Makes conical surfaces: the start-up is fixed here, the order of steps comes from the base
 * classes, and `InitSurface` adds the starting values.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfFactory.h"

class ZELJovConicalBendSurfFactory : public ZELJovCanonicalBendSurfFactory
{
public:
  ZELJovConicalBendSurfFactory(const ZELISpecObject_var& part, const ZELIContainer_var& container, unsigned char useDefaults) :
    ZELJovCanonicalBendSurfFactory("ZELJov_ConicalBendSurf", part, container, useDefaults) {}

  HRESULT InitSurface() override;
};
