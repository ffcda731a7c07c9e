/*
 * Finds straight lines from the geometry of a bend: Along takes the longest span among the
 * vertices of some edges, and Between lays a middle line through two such lines.
 */
#include "ZELJovDFeatureModelBend/src/BendAxis.h"

// Vertices at 0, 3, 5 and 10 on one line give the piece from 0 to 10. Without edges, or if all
// points coincide, no distance exceeds 0 and the result is empty.
std::optional<BendLine> BendLine::Along(const ZELListPtrZELCell& edges)
{
  ZELListPtrZELCell vertices;
  for (const ZELCell* const edge : edges) edge->GetAllCells(vertices, 0);
  std::optional<BendLine> longest;
  double length = 0;
  for (const ZELCell* const vertex : vertices) {
    for (const ZELCell* const other : vertices) {
      BendLine line;
      vertex->GetPoint(line.start);
      other->GetPoint(line.end);
      if (line.start.DistanceTo(line.end) <= length) continue;
      length = line.start.DistanceTo(line.end);
      longest = line;
    }
  }
  return longest;
}

BendLine BendLine::Between(const BendLine& first, const BendLine& other)
{
  BendLine second = other;
  // Both lines must run the same way, or their directions could cancel out in the sum below.
  if ((first.end - first.start) * (second.end - second.start) < 0) std::swap(second.start, second.end);
  const ZELMathDirection along(ZELMathDirection(first.end - first.start) + ZELMathDirection(second.end - second.start));

  const ZELMathPoint origin = first.start;
  const auto place = [&](const ZELMathPoint& point) { return (point - origin) * along; };
  const auto pointAt = [&](const BendLine& line, double where) {
    const ZELMathDirection direction(line.end - line.start);
    return line.start + direction * ((where - place(line.start)) / (direction * along));
  };
  const double lowest = std::min(place(first.start), place(second.start)), highest = std::max(place(first.end), place(second.end));
  return {Middle(pointAt(first, lowest), pointAt(second, lowest)), Middle(pointAt(first, highest), pointAt(second, highest))};
}
