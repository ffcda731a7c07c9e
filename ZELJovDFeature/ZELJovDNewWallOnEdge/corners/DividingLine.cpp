/*
 * Finds the line that parts two walls in one plane, from the places where they meet. Walls that
 * only touch are parted where they touch, overlapping ones by a rule for feet in line or for feet
 * at an angle. Whatever the rule gives is kept only if the feet lie on opposite sides of it.
 */
#include "ZELJovDNewWallOnEdge/corners/DividingLine.h"

namespace {

// Feet in one line: in the middle of what both cover.
std::optional<DividingLine> DivideInLine(const EdgeWall& first, const EdgeWall& second, const std::vector<ZELMathPoint>& corners)
{
  const ZELMathDirection along = first.GetFootDirection();
  const ZELMathPoint origin = first.GetFootMiddle();
  // Parallel feet on different lines have no common middle, so there is no answer for them.
  if (ZELMathLine(origin, along).DistanceTo(second.GetFootMiddle()) > Resolution()) return std::nullopt;
  // Measures the corners along the foot: if they reach from 40 to 60, the line crosses the foot's
  // direction at 50.
  double low = ZELMathInfinite, high = -ZELMathInfinite;
  for (const ZELMathPoint& corner : corners) {
    const double place = (corner - origin) * along;
    low = std::min(low, place), high = std::max(high, place);
  }
  return DividingLine{origin + along * ((low + high) / 2), first.GetSkin().GetNormal() ^ along};
}

// Feet at an angle: through the two places where the outlines cross, else halfway between the feet.
std::optional<DividingLine> DivideAtCorner(const EdgeWall& first, const EdgeWall& second, const std::vector<ZELMathPoint>& corners)
{
  std::vector<ZELMathPoint> crossings;
  for (const ZELMathPoint& corner : corners)
    if (first.HasOnOutline(corner) && second.HasOnOutline(corner)) crossings.push_back(corner);
  if (crossings.size() == 2) return DividingLine{crossings[0], crossings[1] - crossings[0]};

  const ZELMathLine foot(first.GetFootMiddle(), first.GetFootDirection());
  double onSecond = 0, onFirst = 0;
  if (!foot.Intersect({second.GetFootMiddle(), second.GetFootDirection()}, -ZELMathInfinite, ZELMathInfinite, -ZELMathInfinite,
                      ZELMathInfinite, Resolution(), onSecond, onFirst)) return std::nullopt;
  const ZELMathPoint corner = foot.EvalPoint(onFirst);
  // Both directions have length 1, so their sum halves the angle however far away the feet are:
  // middles at (10, 0) and (0, 4) from the corner give (1, 1).
  return DividingLine{corner, ZELMathDirection(first.GetFootMiddle() - corner) + ZELMathDirection(second.GetFootMiddle() - corner)};
}

}

// At least two places are needed if the walls only touch, because these two are the line.
std::optional<DividingLine> DividingLine::Between(const EdgeWall& first, const EdgeWall& second, const std::vector<ZELMathPoint>& places,
                                                  bool overlap)
{
  const bool areInLine = first.GetFootDirection().IsParallel(second.GetFootDirection());
  const std::optional<DividingLine> line = !overlap    ? DividingLine{places[0], places[1] - places[0]}
                                           : areInLine ? DivideInLine(first, second, places)
                                                       : DivideAtCorner(first, second, places);
  if (!line) return std::nullopt;
  const ZELMathDirection across = first.GetSkin().GetNormal() ^ line->along;
  // Distances of 3 and -2 have a negative product, so the feet are parted. A foot whose middle
  // lies on the line gives 0, and the line is refused.
  const bool partsFeet = (across * (first.GetFootMiddle() - line->origin)) * (across * (second.GetFootMiddle() - line->origin)) < 0;
  return partsFeet ? line : std::nullopt;
}
