/*
 * Ties the general bend surface factory to "ZELJov_OffsetBendSurf" without a further initial step;
 * SetSurface supplies the shape.
 */
#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfFactory.h"

class ZELJovOffsetBendSurfFactory : public ZELJovBendSurfFactory
{
public:
  ZELJovOffsetBendSurfFactory(const ZELISpecObject_var& part, const ZELIContainer_var& container, unsigned char useDefaults) :
    ZELJovBendSurfFactory("ZELJov_OffsetBendSurf", part, container, useDefaults) {}
};
