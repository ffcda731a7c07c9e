#pragma once
#include <TopoDS_Shape.hxx>
#include <TopoDS_Wire.hxx>
#include <vector>

// A plate along the axes with a corner at the origin, or a skin when it has no thickness. Its holes lie inside.
struct Plate
{
  operator TopoDS_Shape() const;

  double length = 100, width = 60, thickness = 0;
  std::vector<TopoDS_Wire> holes = {};
};

TopoDS_Wire RoundHole(double x, double y, double radius);
TopoDS_Wire SquareHole(double x, double y, double side);   // x and y of its middle

// A plate of 2 with so many square holes that it has about as many faces.
Plate PlateWithFaces(int count);
