#pragma once
#include "runtime/ZELExport.h"

// How long a bend is in the flat pattern, said in three ways. In millimetres; the open angle is in degrees, 180 for a flat sheet.
class ZEL_EXPORT BendLength
{
public:
  BendLength(double innerRadius, double thickness, double openAngle);

  // A flat bend has no length from which a K factor could be told.
  bool IsFlat() const { return angle == 0; }

  double GetDeduction(double kFactor) const;               // against the outer lengths of the walls
  double GetKFactorOfAllowance(double allowance) const;
  double GetKFactorOfDeduction(double deduction) const;

private:
  double GetOuterCorner() const;

  double radius, thickness, angle;
};
