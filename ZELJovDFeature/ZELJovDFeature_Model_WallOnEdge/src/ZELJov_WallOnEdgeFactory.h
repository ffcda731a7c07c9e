#pragma once
#include "sheet-metal/FeatureFactory.h"

ZEL_DECLARE(ZELIPwuParm)

// Creates walls on an edge, with all their parameters. A company can preset the values.
class ZELJov_WallOnEdgeFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, and the container that holds its features.
  ZELJov_WallOnEdgeFactory(const ZELISpecObject_var& parameters, const ZELIContainer_var& container);

  HRESULT CreateWallOnEdge(ZELISpecObject_var& wall);
  HRESULT CreateLitterals(const ZELISpecObject_var& wall);

private:
  HRESULT FollowBendRadius(const ZELISpecObject_var& wall, const ZELIPwuParm_var& offset);

  ZELISpecObject_var parameters;
  ZELIContainer_var container;
};
