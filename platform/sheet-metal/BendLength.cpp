#include "sheet-metal/BendLength.h"
#include <algorithm>
#include <cmath>
#include <numbers>

BendLength::BendLength(double innerRadius, double sheetThickness, double openAngle) :
  radius(innerRadius), thickness(sheetThickness), angle(std::numbers::pi * (1 - openAngle / 180)) {}

// How far the two walls reach beyond the bend, up to their common outer corner; at right angles at most.
double BendLength::GetOuterCorner() const
{
  return 2 * (radius + thickness) * std::tan(std::min(angle, std::numbers::pi / 2) / 2);
}

double BendLength::GetDeduction(double kFactor) const
{
  return GetAllowance(kFactor) - GetOuterCorner();
}

double BendLength::GetKFactorOfAllowance(double allowance) const
{
  return (allowance / angle - radius) / thickness;
}

double BendLength::GetKFactorOfDeduction(double deduction) const
{
  return GetKFactorOfAllowance(deduction + GetOuterCorner());
}

ZELPwuRange BendLength::GetAllowances() const { return ZELPwuRange::Between(GetAllowance(0), GetAllowance(1)); }
ZELPwuRange BendLength::GetDeductions() const { return ZELPwuRange::Between(GetDeduction(0), GetDeduction(1)); }
