#pragma once
#include "geometry/ZELMath.h"
#include <optional>

inline double Resolution() { return ZELGetDefaultTolerance().GetLength(); }      // closer points are the same

// Where a wall ends: everything that lies from the line in the direction `inwards` stays.
struct WallSide
{
  ZELMathPoint origin;
  ZELMathDirection along, inwards;

  double GetDistance(const ZELMathPoint& point) const { return (point - origin) * inwards; }           // negative: cut away
};

// The corner of two walls of one thickness that do not lie in parallel planes. Their sides are cut at right angles to their faces, so
// the skins that face each other end on one line. A gap parts them there, the same piece from each wall.
class ZEL_EXPORT WallCorner
{
public:
  struct Wall
  {
    ZELMathPlane skin;                                     // the normal points into the sheet
    ZELMathPoint foot;                                     // any point in the middle of the part that stays
  };

  static std::optional<WallCorner> Between(const Wall& first, const Wall& second, double thickness);

  WallSide GetSide(int wall, double gap) const;            // wall 0 or 1; the line lies in its skin

  // True where the given skins face each other, as around a corner of the plate that goes inwards.
  bool IsInner() const { return facing[0] == 0 && facing[1] == 0; }

  // The smallest distance between the walls that reach as far beyond the sides without gap; 0 when they run into each other.
  double GetDistance(double beyondFirst, double beyondSecond) const;

private:
  ZELMathPoint corner;                                     // on the line where the walls touch
  ZELMathDirection along;
  ZELMathDirection normals[2], inwards[2];
  double facing[2] = {0, 0};                               // how deep in the sheet the skin lies that faces the other wall
};

// Parts two walls in one plane along a line: each keeps the side of its foot, half the gap away.
ZEL_EXPORT WallSide SideOfFlatWall(const ZELMathPoint& onLine, const ZELMathVector& along, const ZELMathVector& normal,
                                   const ZELMathPoint& foot, double gap);

// Where the bends of two walls begin on their common support, their first lines cross here. All normals point into the sheets; the
// radius is that of the outer side. Nothing for parallel walls.
ZEL_EXPORT std::optional<ZELMathPoint> FindBendCrossing(const ZELMathPlane& support, const ZELMathPlane& first, const ZELMathPlane& second,
                                                        double outerRadius);
