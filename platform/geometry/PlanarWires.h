#pragma once
#include "runtime/ZELExport.h"
#include <Bnd_Box2d.hxx>
#include <TopoDS_Wire.hxx>
#include <gp_Pln.hxx>
#include <gp_XY.hxx>
#include <optional>
#include <vector>

// Wires of straight lines and circular arcs in one plane, as nearly all drawings are. Plane geometry answers a hundred times faster
// than the kernel's algorithms for any curves.
class ZEL_EXPORT PlanarWires
{
public:
  // Nothing when the wires have other curves, leave the plane, or do not run edge after edge.
  static std::optional<PlanarWires> Read(const std::vector<TopoDS_Wire>&, const gp_Pln&);
  static std::optional<PlanarWires> Read(const std::vector<TopoDS_Wire>&);     // in the plane of their curves

  // No curve comes near another one, but for their common corner. When this is false, only the kernel knows whether they touch.
  bool AreClear() const;

  // Of closed wires, by position. The area is positive when the wire runs counterclockwise, from the plane's X to its Y.
  double GetArea(std::size_t wire) const;
  bool IsInside(std::size_t wire, std::size_t other) const;                    // of wires that are clear

  struct Curve                                             // as its wire runs
  {
    gp_XY start, end;
    gp_XY centre;                                          // of an arc
    double radius = 0, turn = 0;                           // of an arc: the angle, positive when it runs counterclockwise
    Bnd_Box2d box;
  };
  struct Wire
  {
    std::vector<Curve> curves;
    bool isClosed = false;
    Bnd_Box2d box;
  };

private:
  std::vector<Wire> wires;
};
