/*
 * Works out where two planar walls have to end so that they touch or keep a gap.
 * WallCorner::Between finds the line common to both skins and moves it to where the sheets touch;
 * GetSide and GetDistance start from that stored corner. Walls in one plane and the crossing of
 * two bends need no corner and have functions of their own.
 */
#include "ZELJovDNewWallOnEdge/corners/WallCorner.h"
#include <algorithm>
#include <cmath>

std::optional<WallCorner> WallCorner::Between(const Wall& first, const Wall& second, double thickness)
{
  ZELMathLine common;
  if (first.skin.Intersect(second.skin, common) != 1) return std::nullopt;

  WallCorner result;
  const ZELMathPoint origin = common.GetOrigin();
  result.along = common.GetDirection();
  for (const int wall : {0, 1}) {
    const Wall& given = wall == 0 ? first : second;
    result.normals[wall] = given.skin.GetNormal();
    const ZELMathVector across = result.normals[wall] ^ result.along;
    // The foot only settles the sign: of the two ways across the line, the one towards the part
    // that stays.
    result.inwards[wall] = across * (given.foot - origin) < 0 ? -across : across;
  }

  // Across the corner a wall's normal is at right angles to its own direction, so each direction alone carries the other's depth.
  result.corner = origin;
  for (const int wall : {0, 1}) {
    const ZELMathVector& other = result.inwards[1 - wall];
    const double rise = result.normals[wall] * other;
    // A positive rise means that the other wall stands on this wall's sheet side and must stop at
    // its far face. With thickness 2 the corner moves by 2 at right angles, by 4 at a rise of 0.5.
    if (rise <= 0) continue;
    result.facing[wall] = thickness;
    result.corner += other * (thickness / rise);
  }
  return result;
}

WallSide WallCorner::GetSide(int wall, double gap) const
{
  // Points at a distance d from the corner on both walls are 2 * d * sin(half angle) apart: at 90
  // degrees a gap of 1 takes 0.707 from each.
  const double halfAngle = inwards[0].GetAngleTo(inwards[1]) / 2;
  const ZELMathPoint onSkin = corner - normals[wall] * facing[wall];
  return {onSkin + inwards[wall] * (gap / (2 * std::sin(halfAngle))), along, inwards[wall]};
}

double WallCorner::GetDistance(double beyondFirst, double beyondSecond) const
{
  const double starts[] = {-beyondFirst, -beyondSecond};
  if (starts[0] < 0 && starts[1] < 0) return 0;
  const double cosine = inwards[0] * inwards[1];
  const auto fromEnd = [&](int wall) {
    // The nearest point of the other wall is the foot of the perpendicular, or the wall's end if
    // it begins only after that. Ends 3 and 4 away at right angles give 5.
    const double end = starts[wall], nearest = std::max(starts[1 - wall], end * cosine);
    return std::sqrt(std::max(0., end * end + nearest * nearest - 2 * end * nearest * cosine));
  };
  return std::min(fromEnd(0), fromEnd(1));
}

WallSide SideOfFlatWall(const ZELMathPoint& onLine, const ZELMathVector& along, const ZELMathVector& normal, const ZELMathPoint& foot,
                        double gap)
{
  const ZELMathVector across = normal ^ along;
  const ZELMathDirection inwards = across * (foot - onLine) < 0 ? -across : across;
  return {onLine + inwards * (gap / 2), along, inwards};
}

std::optional<ZELMathPoint> FindBendCrossing(const ZELMathPlane& support, const ZELMathPlane& first, const ZELMathPlane& second,
                                             double outerRadius)
{
  // The bend's axis is as far from both skins; seen from it, the first line lies straight under it on the support.
  const auto above = [&](const ZELMathPlane& wall) {
    const ZELMathDirection normal = wall.GetNormal();
    // An axis at the radius above the support has its foot this far from the wall's skin: the
    // whole radius at right angles, half of it at a cosine of 0.5.
    return ZELMathPlane(wall.GetOrigin() + normal * (outerRadius * (1 - normal * support.GetNormal())), normal);
  };
  ZELMathLine common;
  double onLine = 0;
  if (above(first).Intersect(above(second), common) != 1) return std::nullopt;
  if (support.Intersect(common, ZELGetDefaultTolerance().GetLength(), onLine) != 1) return std::nullopt;
  return common.EvalPoint(onLine);
}
