#pragma once
#include "knowledge/ZELIPwuParm.h"

// How long a bend is in the flat pattern, said in three ways. In millimetres; the open angle is in degrees, 180 for a flat sheet.
class ZEL_EXPORT BendLength
{
public:
  BendLength(double innerRadius, double thickness, double openAngle);

  // A flat bend has no length from which a K factor could be told.
  bool IsFlat() const { return angle == 0; }

  double GetAllowance(double kFactor) const { return (radius + kFactor * thickness) * angle; }
  double GetDeduction(double kFactor) const;               // against the outer lengths of the walls
  double GetKFactorOfAllowance(double allowance) const;
  double GetKFactorOfDeduction(double deduction) const;

  // What metal can do: the values between the K factors 0 and 1.
  ZELPwuRange GetAllowances() const;
  ZELPwuRange GetDeductions() const;

private:
  double GetOuterCorner() const;

  double radius, thickness, angle;
};
