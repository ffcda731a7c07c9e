#pragma once
#include <BRepAdaptor_Surface.hxx>
#include <BRepTopAdaptor_FClass2d.hxx>
#include <ProjLib.hxx>
#include <TopoDS.hxx>

// A planar face that is asked for many points of its plane.
class PlanarRegion
{
public:
  explicit PlanarRegion(const TopoDS_Shape& face) :
    plane(BRepAdaptor_Surface(TopoDS::Face(face), false).Plane()), border(TopoDS::Face(face), Precision::Confusion()) {}

  bool Contains(const gp_Pnt& point) const { return border.Perform(ProjLib::Project(plane, point)) == TopAbs_IN; }

private:
  gp_Pln plane;
  BRepTopAdaptor_FClass2d border;
};
