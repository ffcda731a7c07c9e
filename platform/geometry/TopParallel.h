#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopOperator.h"

ZEL_DECLARE(ZELLaw)

// A distance, the same all along a wire.
class ZEL_EXPORT ZELLaw
{
public:
  explicit ZELLaw(double constant) : value(constant) {}
  double GetValue() const { return value; }

private:
  double value;
};

// How far and to which side a wire is moved: -1 is its right, seen against the normal of the skin in which it lies, 1 its left.
class ZEL_EXPORT ZELTopEuclidianDistanceTool
{
};

// Moves a wire inside the plane of a skin. Arcs get another radius; neighbours are joined where they meet.
