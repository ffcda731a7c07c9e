#pragma once
#include "sheet-metal-geometry/FlatSurface.h"
#include <TopTools_DataMapOfShapeListOfShape.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Vertex.hxx>
#include <functional>

// Lays faces and edges of a skin flat, then moves them to their place. What they share they share there too.
class Unrolling
{
public:
  // Lays a surface flat. The second argument tells where on it the cell has its middle, by the first parameter.
  using Layer = std::function<std::unique_ptr<FlatSurface>(const Handle(Geom_Surface)&, double middle)>;

  Unrolling(Layer layOneSurface, const gp_Trsf& motion) : layer(std::move(layOneSurface)), place(motion) {}

  TopoDS_Face Lay(const TopoDS_Face&);
  TopoDS_Edge Lay(const TopoDS_Edge&, const Handle(Geom_Surface)& under);

  // Of a cell that was laid, or that borders one. A seam has two.
  TopTools_ListOfShape GetImages(const TopoDS_Shape&) const;

private:
  TopoDS_Edge Lay(const TopoDS_Edge&, const Handle(Geom2d_Curve)& onSurface, double first, double last, const FlatSurface&);
  TopoDS_Vertex Lay(const TopoDS_Vertex&, const gp_Pnt& flat);
  void Remember(const TopoDS_Shape& cell, const TopoDS_Shape& image);

  Layer layer;
  gp_Trsf place;
  TopTools_DataMapOfShapeListOfShape images;
};
