/*
 * Walks through a section in the plane y = 0 with a place and a heading, adds an edge for each
 * part and sweeps the wire along y.
 */
#include "support/SweptSkin.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <gp_Circ.hxx>

TopoDS_Wire SectionWire(std::initializer_list<SectionPart> section)
{
  const gp_Dir toLeft(0, -1, 0);                           // the axis of a turn from x to z
  gp_Pnt place;
  gp_Dir heading(1, 0, 0);
  BRepBuilderAPI_MakeWire wire;
  for (const SectionPart& part : section) {
    const gp_Pnt start = place;
    if (part.length > 0) {
      place.Translate(gp_Vec(heading) * part.length);
      wire.Add(BRepBuilderAPI_MakeEdge(start, place));
      continue;
    }
    // Turn(5, pi / 2) from the origin has its centre at (0, 0, 5) and ends at (5, 0, 5), heading
    // along z.
    const gp_Pnt centre = place.Translated(gp_Vec(toLeft ^ heading) * part.radius);
    place.Rotate(gp_Ax1(centre, toLeft), part.angle);
    heading.Rotate(gp_Ax1(centre, toLeft), part.angle);
    // With radius 0 the centre is the place itself: only the heading turns.
    if (part.radius > 0) wire.Add(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2(centre, toLeft), part.radius), start, place));
  }
  return wire;
}

TopoDS_Shape SweptSkin(std::initializer_list<SectionPart> section, double width)
{
  return BRepPrimAPI_MakePrism(SectionWire(section), gp_Vec(0, width, 0), true).Shape();
}
