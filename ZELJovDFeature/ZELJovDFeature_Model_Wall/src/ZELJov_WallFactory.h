#pragma once
#include "sheet-metal/FeatureFactory.h"

// Creates walls in a part: first the feature, then, once it is inserted, what it needs to know.
class ZELJov_WallFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, and the container that holds its features.
  ZELJov_WallFactory(const ZELISpecObject_var& parameters, const ZELIContainer_var& container);

  HRESULT CreateWall(ZELISpecObject_var& wall);
  HRESULT CreateWallSpecs(const ZELISpecObject_var& wall);

private:
  ZELISpecObject_var parameters;
  ZELIContainer_var container;
};
