/*
 * Computes boxes around shapes in two ways: one lets the kernel find the optimal box, the other
 * walks down the shape and adds the boxes of its cells, with short cuts for straight edges and
 * plane faces. Both gather into one kernel box, which a null shape leaves void.
 */
#include "geometry/Boxes.h"
#include "geometry/KernelTools.h"
#include <BRepBndLib.hxx>
#include <BRep_Tool.hxx>
#include <Bnd_Box.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>

namespace {

ZELMathBox Convert(const Bnd_Box& box)
{
  return box.IsVoid() ? ZELMathBox() : ZELMathBox(box.CornerMin(), box.CornerMax());
}

// Sheets have hundreds of straight edges, and the kernel does much more for each than to look at its ends.
void AddEdge(const TopoDS_Edge& edge, Bnd_Box& box)
{
  TopLoc_Location location;
  double first = 0, last = 0;
  const Handle(Geom_Curve)& curve = BRep_Tool::Curve(edge, location, first, last);
  // The two ends bound a finite line only when its curve is used as it stands; a placed one would
  // need its location applied first.
  if (curve.IsNull() || !curve->IsInstance(STANDARD_TYPE(Geom_Line)) || !location.IsIdentity() || Precision::IsInfinite(first) ||
      Precision::IsInfinite(last)) {
    BRepBndLib::Add(edge, box, false);
    return;
  }
  Bnd_Box ends;
  ends.Add(curve->Value(first));
  ends.Add(curve->Value(last));
  ends.Enlarge(BRep_Tool::Tolerance(edge));
  box.Add(ends);
}

void AddFace(const TopoDS_Face& face, Bnd_Box& box)
{
  TopLoc_Location location;
  const Handle(Geom_Surface)& surface = BRep_Tool::Surface(face, location);
  // A plane face lies within the hull of its border, so its edges suffice. One without children
  // has no border to go by and is left to the kernel.
  if (surface.IsNull() || !surface->IsInstance(STANDARD_TYPE(Geom_Plane)) || face.NbChildren() == 0) {
    BRepBndLib::Add(face, box, false);
    return;
  }
  VisitEdges(face, [&](const TopoDS_Edge& edge) { AddEdge(edge, box); });
  box.Enlarge(BRep_Tool::Tolerance(face));
}

void Add(const TopoDS_Shape& shape, Bnd_Box& box)
{
  switch (shape.ShapeType()) {
    case TopAbs_FACE: return AddFace(TopoDS::Face(shape), box);
    case TopAbs_EDGE: return AddEdge(TopoDS::Edge(shape), box);
    case TopAbs_VERTEX: return BRepBndLib::Add(shape, box, false);
    default: for (TopoDS_Iterator part(shape); part.More(); part.Next()) Add(part.Value(), box);
  }
}

}

ZELMathBox TightBox(const TopoDS_Shape& shape)
{
  Bnd_Box box;
  if (!shape.IsNull()) BRepBndLib::AddOptimal(shape, box, false, false);
  return Convert(box);
}

ZELMathBox LooseBox(const TopoDS_Shape& shape)
{
  Bnd_Box box;
  if (!shape.IsNull()) Add(shape, box);
  return Convert(box);
}
