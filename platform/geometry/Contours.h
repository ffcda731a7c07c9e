#pragma once
#include <Geom_Surface.hxx>
#include <TopoDS_Wire.hxx>
#include <vector>

// The wires of a shape, grouped by connection. Throws an input error that names the gap when one is open.
std::vector<TopoDS_Wire> ClosedWires(const TopoDS_Shape&);

// The faces inside closed wires, on the surface itself and with its normal; their edges are those of the wires. A wire inside another
// is its hole, one inside a hole bounds a face again. Throws an input error when a wire crosses itself.
std::vector<TopoDS_Shape> FacesInside(const std::vector<TopoDS_Wire>&, const Handle(Geom_Surface)&);

// The plane in which the wires lie, or null. The first wire runs counterclockwise about its normal.
Handle(Geom_Surface) FindPlane(const std::vector<TopoDS_Wire>&, double tolerance);
