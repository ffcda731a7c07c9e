#pragma once
#include "geometry/ZELMath.h"

// The values of a wall at one of its edges, and the frames in which it is built. Lengths are millimetres, the angle is in degrees.
//
// The wall is drawn in a plane through the picked edge. This is its inner skin when the sheet lies outside that plane, its outer one
// when it lies inside; only after all limits have cut it, it is moved to the outer skin.
struct EdgeFrames
{
  int type = 0;                                            // as ZELIJovNewWallOnEdge counts, like all kinds here
  int lengthCotation = 0;
  double length = 0;
  int heightLimitPosition = 0;
  int withBend = 0;
  double thickness = 0, bendRadius = 0;
  double angle = 0;                                        // counting the plane on which the wall lies, as all effective values do
  int position = 0, materialSide = 0;                      // 1 or -1
  int clearanceType = 0, effectiveClearanceType = 0;
  double clearance = 0, effectiveClearance = 0;
  double clearancePerThickness = 0;                        // of the effective one, on a plane that the designer chose
  double widthOffset1 = 0, widthOffset2 = 0;

  // Out of the picked skin, and out of the narrow face beside the edge.
  ZELMathPoint start, end;
  ZELMathDirection upwards, outwards;

  double resolution = 0;
  int level = -1;                                          // of the feature's software
  int hasHeightLimit = 0, hasWidthLimit1 = 0, hasWidthLimit2 = 0;

  bool IsFlat() const { return resolution > std::abs(angle - 180); }           // the wall continues the sheet

  // The first two directions span the plane. That of the wall fails when the edge has no length.
  HRESULT GetWallPlane(ZELMathAxis&) const;
  ZELMathAxis GetFootPlane() const;                        // below which the wall has nothing
  ZELMathAxis GetHeightPlane() const;
  ZELMathAxis GetWidthPlane(int side) const;               // 1 where the edge starts

  // From the plane in which the wall is drawn to a skin of its sheet, along the normal.
  double GetWayTo(int skin) const;

  // On a plane that the designer chose, the drawn one is always the inner skin: the chosen plane itself, or one that lies inside it by the
  // thickness. The effective clearance that a feature tells is that of the latter.
  void LieOnPlane(double planeAngle);

  // The part grows on the skin that was not picked.
  void Grow(double thicker, double rounder);

  // The length with which the wall would just end at its bend, or at the skin on which it stands.
  double GetSmallestLength() const;

  // From where the bend begins to the sharp corner of the outer skins, and from the edge to there without any clearance.
  double GetSetback() const;
  double GetCorner() const;

private:
  ZELMathPoint GetMiddle() const { return Middle(start, end); }
  double GetRise() const;                                  // of the height plane, above the skin from which the wall rises
  double GetBendHeight() const;
  ZELMathAxis Across(const ZELMathPoint& origin) const;
};
