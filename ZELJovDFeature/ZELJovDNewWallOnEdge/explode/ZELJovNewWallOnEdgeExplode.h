#pragma once
#include "geometry/ZELCell.h"

// One feature with several walls becomes features with one wall each.
class ZEL_EXPORT ZELJovNewWallOnEdgeExplode
{
public:
  // From the start of the second edge to the unbounded line through the ends of the first.
  static HRESULT GetMinDistBetweenEdges(ZELEdge_var first, ZELEdge_var second, double& distance);
};
