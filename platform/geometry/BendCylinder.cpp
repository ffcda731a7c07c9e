/*
 * Finds the axis of a cylinder that touches both planes by one sideways step, then drops from it
 * against each normal to get the contact lines.
 */
#include "geometry/BendCylinder.h"

BendCylinder::BendCylinder(const gp_Pln& plane1, const gp_Pln& plane2, double radius)
{
  const gp_Dir normal1 = plane1.Axis().Direction(), normal2 = plane2.Axis().Direction();
  if (gp_Vec(normal1).Crossed(normal2).Magnitude() < gp::Resolution()) return;
  const gp_Dir along = normal1 ^ normal2;
  angle = normal1.Angle(normal2);

  // On the first plane, moved by the radius, a step across the bend leads to the axis.
  const gp_Pnt start = plane1.Location().Translated(gp_Vec(normal1) * radius);
  const gp_Dir across = along ^ normal1;
  // Each unit of the step gains sin(angle) in height over plane 2. Perpendicular planes that share
  // an origin give step 5 for radius 5.
  const double step = (radius - gp_Vec(plane2.Location(), start).Dot(normal2)) / std::sin(angle);
  const gp_Pnt centre = start.Translated(gp_Vec(across) * step);

  surface = new Geom_CylindricalSurface(gp_Ax3(centre, along, across), radius);
  contact1 = gp_Lin(centre.Translated(gp_Vec(normal1) * -radius), along);
  contact2 = gp_Lin(centre.Translated(gp_Vec(normal2) * -radius), along);
}
