#pragma once
#include "interfaces/ZELIJov_WallOnEdge.h"

// A designer measures how high the wall rises above the part; its profile runs along the wall. This leads from one to the other.
class WallOnEdgeHeights
{
public:
  WallOnEdgeHeights(const ZELIJov_WallOnEdge_var&, double thickness);

  double GetProfileLength(double height) const { return (height - lost) / slope - start; }
  double GetHeight(double profileLength) const { return (profileLength + start) * slope + lost; }

private:
  double slope;                                            // height for each millimetre of wall
  double start = 0;                                        // where the profile begins behind a clearance
  double lost = 0;                                         // of the height, beside the profile
};
