#pragma once
#include <TopoDS_Wire.hxx>
#include <initializer_list>

// A part of a section: straight ahead, or a turn to the left.
struct SectionPart
{
  double length = 0;
  double radius = 0, angle = 0;
};
inline SectionPart Straight(double length) { return {.length = length}; }
inline SectionPart Turn(double radius, double angle) { return {.radius = radius, .angle = angle}; }

// A wire that starts at the origin along x and turns towards z. A turn of radius 0 is a sharp corner.
TopoDS_Wire SectionWire(std::initializer_list<SectionPart>);

// The skin that a section sweeps over a width along y. Its normals point to the right of the section, the outer side of the turns.
TopoDS_Shape SweptSkin(std::initializer_list<SectionPart>, double width);
