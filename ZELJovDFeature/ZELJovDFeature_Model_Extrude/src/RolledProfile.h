#pragma once
#include "geometry/ZELBody.h"
#include <optional>

// The arc of a circle, or the two arcs of one, along which a rolled wall runs. A place on it is told by how far the profile has
// turned there.
class RolledProfile
{
public:
  static std::optional<RolledProfile> Of(const ZELBody_var& drawn);            // nothing when it is drawn otherwise

  double GetRadius() const { return radius; }
  double GetAngle() const { return angle; }                // of the whole profile
  const ZELMathPoint& GetCentre() const { return start.GetOrigin(); }
  double GetPlaceOf(const ZELMathPoint&) const;            // the nearest one on the profile

  // The frame on the roll axis whose first direction leads to the place, and against whose second one the profile goes on.
  ZELMathAxis GetFrame(double place) const;

private:
  ZELMathAxis start;
  double radius = 0, angle = 0;
};
