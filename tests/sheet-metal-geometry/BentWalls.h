#pragma once
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/BendFillet.h"

// A bend as a designer asks for it. The second radius makes it conical: it is that of the end to which the axis does not point.
struct Bend
{
  double radius = 3;
  double otherRadius = 0;
  ZELSmExtremity* end = nullptr;                           // both ends; minimal without one
};

// Planar walls of 2 mm, each a sheet of its own until a bend joins it. The flat pattern is kept with them, for a K factor of 0.4.
class BentWalls
{
public:
  static constexpr double kThickness = 2, kFactor = 0.4;

  // The outline runs counterclockwise as seen from the side on which the sheet lies. The answer is the wall's number.
  int AddWall(const std::vector<ZELMathPoint>& outline);

  // The first wall stays where it is in the flat pattern. Answers what went wrong, nothing for success.
  ZELUnicodeString Join(int first, int second, const Bend& = {});

  const ZELBody_var& Folded() const { return folded; }
  const ZELBody_var& Flat() const { return flat; }

private:
  // The face of a wall on one skin, in both views.
  struct Skin
  {
    ZELFace_var folded, flat;
  };
  struct Side
  {
    int first, second;                                     // positions in the walls' skins
  };

  ZELBody_var SkinOf(const ZELFace_var&) const;
  std::unique_ptr<ZELSmFilletOperator> MakeFillet(const Skin&, const Skin&, const Bend&, const ZELTopData&) const;

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELBody_var folded, flat;
  std::vector<std::array<Skin, 2>> walls;
};
