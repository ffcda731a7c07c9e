#pragma once
#include "interfaces/ZELIJov_WallOnEdge.h"

// A designer measures how high the wall rises above the part; its profile runs along the wall. This leads from one to the other, over
// the heights of the wall's inner skin above that of the part: the skins between which a bend has its inner radius.
class WallOnEdgeHeights
{
public:
  WallOnEdgeHeights(const ZELIJov_WallOnEdge_var&, double thickness);

  double GetProfileLength(double height) const { return (height - extra - begin) / slope; }
  double GetHeight(double profileLength) const { return profileLength * slope + begin + extra; }
  double GetHeightOfBend(double radius) const { return radius * rise + extra; }          // at which a bend ends

private:
  double slope;                                            // height for each millimetre of wall
  double rise;                                             // height of a bend for each millimetre of its radius
  double begin;                                            // of the profile
  double extra;                                            // what the designer's height has more than the inner skin
};
