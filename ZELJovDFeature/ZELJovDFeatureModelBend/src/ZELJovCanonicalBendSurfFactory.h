#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfFactory.h"

// The K factor of the bend learns the radius of the new surface.
class ZELJovCanonicalBendSurfFactory : public ZELJovBendSurfFactory
{
public:
  HRESULT ConnectToBend() override;

protected:
  using ZELJovBendSurfFactory::ZELJovBendSurfFactory;
};
