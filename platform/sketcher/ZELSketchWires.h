#pragma once
#include "sketcher/ZELSketchCurve.h"
#include <TopoDS_Compound.hxx>
#include <vector>

// The wires that drawn curves make. Curves are joined where their ends are closer than the resolution.
//
// An open wire runs from one end to the other; the line drawn first (without lines the first arc) keeps its direction and so decides
// which end comes first. A closed one starts with the curve drawn first, in its direction. Wires are in the order of their first
// drawn curves.
class ZEL_EXPORT ZELSketchWires
{
public:
  // Throws an error that names the place where more than two curves meet, or of a curve shorter than the resolution.
  ZELSketchWires(const std::vector<ZELSketchCurve>&, const gp_Ax3& plane, double resolution);

  const TopoDS_Compound& GetWires() const { return wires; }
  const std::vector<TopoDS_Edge>& GetEdges() const { return edges; }           // one for each curve, in the curve's own direction

private:
  TopoDS_Compound wires;
  std::vector<TopoDS_Edge> edges;
};
