#pragma once
#include <TopoDS_Shape.hxx>
#include <initializer_list>

// A part of a section: straight ahead, or a turn to the left.
struct SectionPart
{
  double length = 0;
  double radius = 0, angle = 0;
};
inline SectionPart Straight(double length) { return {.length = length}; }
inline SectionPart Turn(double radius, double angle) { return {.radius = radius, .angle = angle}; }

// A skin swept by a section: it starts at the origin along x, turns towards z, and is `width` wide along y. Its normals point to the
// right of the section, the outer side of the turns. A turn of radius 0 is a sharp corner.
TopoDS_Shape SweptSkin(std::initializer_list<SectionPart>, double width);
