#pragma once
#include "ZELJovDNewWallOnEdge/corners/EdgeWall.h"

// Where two walls in one plane are parted: each keeps the side of its foot.
struct DividingLine
{
  ZELMathPoint origin;
  ZELMathVector along;

  // The places are the corners of what both walls cover, or the ends of the line on which they only touch. Nothing when neither line is
  // better than the other.
  static std::optional<DividingLine> Between(const EdgeWall& first, const EdgeWall& second, const std::vector<ZELMathPoint>& places, bool overlap);
};
