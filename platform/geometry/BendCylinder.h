#pragma once
#include "runtime/ZELExport.h"
#include <Geom_CylindricalSurface.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <numbers>

// The cylinder that rounds the corner of two planes. Their normals (the direction of `Axis()`) point towards the cylinder's axis,
// which runs along normal 1 x normal 2 from the height of the first plane's origin.
//
// The contact lines start there too. On the surface the first lies at u = Start(), the second at Start() + Angle(): away from its
// seam, where the kernel's projections could take the one end for the other.
class ZEL_EXPORT BendCylinder
{
public:
  BendCylinder() = default;
  BendCylinder(const gp_Pln& plane1, const gp_Pln& plane2, double radius);

  // False when the planes are parallel: there is no corner, and nothing else is to be asked.
  bool IsDone() const { return !surface.IsNull(); }

  const Handle(Geom_CylindricalSurface)& Surface() const { return surface; }
  const gp_Lin& Contact1() const { return contact1; }
  const gp_Lin& Contact2() const { return contact2; }
  static constexpr double Start() { return std::numbers::pi / 2; }
  double Angle() const { return angle; }                   // of the bend: 0 is flat

private:
  Handle(Geom_CylindricalSurface) surface;
  gp_Lin contact1, contact2;
  double angle = 0;
};
