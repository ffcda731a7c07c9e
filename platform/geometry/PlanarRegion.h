#pragma once
#include "runtime/ZELExport.h"
#include <BRepTopAdaptor_FClass2d.hxx>
#include <TopoDS_Shape.hxx>
#include <gp_Pln.hxx>
#include <memory>
#include <optional>
#include <vector>

// A planar face that is asked for many points of its plane.
class ZEL_EXPORT PlanarRegion
{
public:
  // Points nearer to the border than the tolerance lie on it.
  explicit PlanarRegion(const TopoDS_Shape& face, double tolerance = 1e-7);
  static PlanarRegion WithoutHoles(const TopoDS_Shape& face, double tolerance = 1e-7); // all within the face's outer border

  TopAbs_State Find(const gp_Pnt&) const;                  // inside, on the border or outside
  bool Contains(const gp_Pnt& point) const { return Find(point) == TopAbs_IN; }
  std::optional<gp_Pnt> FindInside() const;                // some point well inside; only found between lines and arcs

private:
  // A part of the border that only rises or only falls.
  struct Slope
  {
    gp_XY start, end;
    gp_XY center;                                          // of an arc
    double radius;                                         // 0 for a line, negative on the left side of the center

    std::optional<double> CrossAt(double y) const;         // where a line to the right meets it
  };
  bool IsOn(const Slope&, const gp_XY&) const;

  double tolerance;
  gp_Pln plane;
  std::vector<Slope> border;
  std::shared_ptr<BRepTopAdaptor_FClass2d> classifier;     // for a border that has more than lines and arcs
};
