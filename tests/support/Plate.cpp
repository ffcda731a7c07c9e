/*
 * Builds a face in the plane z = 0, cuts the hole wires out of it and extrudes it upwards when
 * there is a thickness. The hole functions make wires for that list, and PlateWithFaces fills it
 * with a square grid.
 */
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <Geom_Plane.hxx>
#include <TopoDS.hxx>
#include <cmath>
#include <gp_Circ.hxx>

namespace {

TopoDS_Wire Rectangle(double x, double y, double length, double width)
{
  return BRepBuilderAPI_MakePolygon(gp_Pnt(x, y, 0), gp_Pnt(x + length, y, 0), gp_Pnt(x + length, y + width, 0),
                                    gp_Pnt(x, y + width, 0), true);
}

}

Plate::operator TopoDS_Shape() const
{
  BRepBuilderAPI_MakeFace face(new Geom_Plane(gp_Ax3()), Rectangle(0, 0, length, width));
  // Holes are drawn in the same direction as the border; reversed, they bound the material around
  // them.
  for (const TopoDS_Wire& hole : holes) face.Add(TopoDS::Wire(hole.Reversed()));
  return thickness == 0 ? face.Shape() : BRepPrimAPI_MakePrism(face, gp_Vec(0, 0, thickness), true).Shape();
}

TopoDS_Wire RoundHole(double x, double y, double radius)
{
  return BRepBuilderAPI_MakeWire(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2(gp_Pnt(x, y, 0), gp::DZ()), radius)));
}

TopoDS_Wire SquareHole(double x, double y, double side)
{
  return Rectangle(x - side / 2, y - side / 2, side, side);
}

Plate PlateWithFaces(int count)
{
  // A plain plate has 6 faces and each square hole adds 4. A count of 50 gives 11 holes in 4
  // columns on a plate of 50 x 50.
  const int holes = (count - 6) / 4, columns = static_cast<int>(std::ceil(std::sqrt(holes)));
  Plate plate{.length = 10.0 * (columns + 1), .width = 10.0 * (columns + 1), .thickness = 2};
  for (int hole = 0; hole < holes; ++hole) {
    plate.holes.push_back(SquareHole(10.0 * (hole % columns + 1), 10.0 * (hole / columns + 1), 5));
  }
  return plate;
}
