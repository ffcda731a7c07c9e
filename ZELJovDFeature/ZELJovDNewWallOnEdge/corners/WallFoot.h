#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/edges/ZELJovNewWallOnEdgeDataMembers.h"

// In which plane a skin lies; its normal points into the sheet. Nothing for a curved one.
std::optional<ZELMathPlane> FindPlaneOf(const ZELBody_var& skin);

// The lower part of a planar wall, up to where its bend ends. What the wall has above does not concern the bend.
class WallFoot
{
public:
  // Nothing for a curved wall.
  static std::optional<WallFoot> Of(const EdgeStrip&, const ZELJovNewWallOnEdgeDataMembers&);

  const ZELMathPlane& GetPlane() const { return plane; }
  const ZELMathDirection& GetWayUp() const { return up; }
  ZELMathPoint GetEndOfBend(const ZELMathPoint& begin) const;                  // across the bend from a point where it begins on the part

  // Whether the foot gets there along its edge, or gets wider where it lies beside the part, folded or flat: this must make way then.
  bool Reaches(const ZELMathPoint& begin, const ZELMathDirection& along) const;
  bool GoesBeyond(const ZELMathPoint& begin, const ZELMathDirection& along) const;       // and goes on from there

private:
  double GetReach(const ZELMathPoint& top, const ZELMathDirection& along) const;         // of what the wall has below the point

  ZELMathPlane plane;
  ZELMathDirection up;
  ZELMathPoint edge;                                       // of the part, and the way out of it
  ZELMathDirection outwards;
  double lengthOfBend = 0;                                 // in the middle of the sheet: about that of its strip
  double height = 0;                                       // of the bend's end over its beginning, up the wall
  std::vector<std::array<ZELMathPoint, 2>> borders;        // of the whole wall
};
