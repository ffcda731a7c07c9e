#pragma once
#include <Geom_ElementarySurface.hxx>
#include <TopoDS_Face.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <array>
#include <vector>

// The skin of a bend between two planes whose normals point into the matter: a patch of a cylinder or a cone between the lines on
// which it touches them.
//
// Places along the bend are heights over the origin, measured along `Along()`, which is normal 1 x normal 2.
class BendPatch
{
public:
  // Radius and height of a ball that touches both planes.
  struct Ball
  {
    double radius = 0, height = 0;
  };

  // The bend touches both balls; with equal radii it is a cylinder.
  BendPatch() = default;
  BendPatch(const gp_Pln& plane1, const gp_Pln& plane2, const Ball& low, const Ball& high);

  // False when the planes are parallel, or the balls lie within each other: there is no bend, and nothing else is to be asked.
  bool IsDone() const { return !surface.IsNull(); }

  const gp_Dir& Along() const { return along; }
  double HeightOf(const gp_Pnt& point) const { return gp_Vec(along).Dot(gp_Vec(point.XYZ())); }

  // Where the patch touches a plane, 0 or 1: the line, which runs upwards, a point of it, and the way from it into the wall that stays.
  gp_Lin GetContactLine(int wall) const;
  gp_Pnt PointAt(int wall, double height) const;
  gp_Dir GetWayBehind(int wall) const;

  // Where the patch ends on each wall. With the same heights it ends straight across.
  struct End
  {
    std::array<double, 2> heights;
    bool curved = false;                                   // leaves both walls at right angles, else straight when unrolled
  };
  struct Strip
  {
    End low, high;
    std::array<std::vector<double>, 2> breaks;             // between the ends: where the edges on the contact lines are divided
  };
  TopoDS_Face MakeFace(const Strip&) const;                // its normal points into the matter

private:
  double ParameterAt(double height) const { return (height - start) * slope; }

  Handle(Geom_ElementarySurface) surface;
  gp_Dir along;
  std::array<double, 2> angles{};                          // of the contact lines on the surface
  double start = 0, slope = 1;                             // from heights to the surface's second parameter
};
