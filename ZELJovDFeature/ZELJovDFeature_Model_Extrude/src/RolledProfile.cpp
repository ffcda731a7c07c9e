#include "ZELJovDFeature_Model_Extrude/src/RolledProfile.h"

std::optional<RolledProfile> RolledProfile::Of(const ZELBody_var& drawn)
{
  const ZELWire_var wire = OnlyWireOf(drawn);
  ZELVertex_var first, last;
  ZELMathVector tangent;
  ZELMathPoint begin;
  if (!wire || FAILED(wire->GetExtremities(first, last, &tangent)) || FAILED(first->GetPoint(begin))) return {};

  RolledProfile profile;
  double length = 0;
  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    const ZELEdge_var edge = wire->GetEdge(position);
    const ZELPCircle_var circle = edge->GetCurve()->GetSupport();
    if (!circle) return {};
    profile.radius = circle->GetRadius();
    profile.start.SetOrigin(circle->GetCenter());
    length += edge->GetLength();                           // the limits of its curve may be those of the whole circle
  }
  profile.angle = length / profile.radius;
  const ZELMathVector outwards = begin - profile.GetCentre();
  return SUCCEEDED(profile.start.SetDirections(outwards, -tangent, tangent ^ outwards)) ? std::optional(profile) : std::nullopt;
}

double RolledProfile::GetPlaceOf(const ZELMathPoint& point) const
{
  const ZELMathVector toPoint = point - GetCentre();
  double place = std::atan2(-(toPoint * start.GetSecondDirection()), toPoint * start.GetFirstDirection());
  if (place * radius < -ZELGetDefaultTolerance().GetLength()) place += 2 * ZELPI;
  return std::clamp(place, 0.0, angle);
}

ZELMathAxis RolledProfile::GetFrame(double place) const
{
  const ZELMathVector first = start.GetFirstDirection(), second = start.GetSecondDirection();
  return {GetCentre(), first * std::cos(place) - second * std::sin(place), first * std::sin(place) + second * std::cos(place),
          start.GetThirdDirection()};
}
