#pragma once
#include "geometry/ZELCell.h"

// Two lines or faces that meet at less than half a degree go on smoothly.
inline constexpr double kSmoothAngle = 0.0087266463;

inline bool IsSharp(const ZELVertex_var& corner, const ZELEdge_var& edge, const ZELEdge_var& other)
{
  return edge->GetContinuity(corner, other, kSmoothAngle) != 2;
}
