#pragma once
#include "geometry/ZELCell.h"
#include "geometry/ZELMath.h"
#include <optional>

// A straight piece between two points.
struct BendLine
{
  ZELMathPoint start, end;

  // Between the two vertices that are farthest apart: holes and cutouts may have left pieces of a line.
  static std::optional<BendLine> Along(const ZELListPtrZELCell& edges);

  // In the middle between two lines, which need not be parallel. It is as long as both together reach.
  static BendLine Between(const BendLine&, const BendLine&);
};
