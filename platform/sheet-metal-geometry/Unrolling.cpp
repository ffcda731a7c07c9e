#include "sheet-metal-geometry/Unrolling.h"
#include "geometry/KernelTools.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Tool.hxx>
#include <GeomLib.hxx>
#include <GeomProjLib.hxx>
#include <Geom_Plane.hxx>
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Wire.hxx>

constexpr double kSame = 1e-7;

TopoDS_Face Unrolling::Lay(const TopoDS_Face& face)
{
  const BRepAdaptor_Surface limits(face);
  const std::unique_ptr<FlatSurface> flat = layer(BRep_Tool::Surface(face), (limits.FirstUParameter() + limits.LastUParameter()) / 2);
  const BRep_Builder builder;
  TopoDS_Face image;
  builder.MakeFace(image, new Geom_Plane(flat->GetPlane().Transformed(place)), Precision::Confusion());
  for (TopoDS_Iterator wire(face.Oriented(TopAbs_FORWARD)); wire.More(); wire.Next()) {
    TopoDS_Wire outline;
    builder.MakeWire(outline);
    for (TopoDS_Iterator edge(wire.Value().Oriented(TopAbs_FORWARD)); edge.More(); edge.Next()) {
      const TopoDS_Edge& border = TopoDS::Edge(edge.Value());
      if (BRep_Tool::Degenerated(border)) continue;
      double first = 0, last = 0;
      const Handle(Geom2d_Curve) onSurface = BRep_Tool::CurveOnSurface(border, face, first, last);
      builder.Add(outline, Lay(border, onSurface, first, last, *flat).Oriented(border.Orientation()));
    }
    outline.Closed(true);
    builder.Add(image, outline.Oriented(wire.Value().Orientation()));
  }
  Remember(face, image);
  return TopoDS::Face(image.Oriented(face.Orientation()));
}

TopoDS_Edge Unrolling::Lay(const TopoDS_Edge& edge, const Handle(Geom_Surface)& under)
{
  double first = 0, last = 0;
  const Handle(Geom2d_Curve) onSurface = GeomProjLib::Curve2d(BRep_Tool::Curve(edge, first, last), first, last, under);
  const std::unique_ptr<FlatSurface> flat = layer(under, onSurface->Value((first + last) / 2).X());
  return TopoDS::Edge(Lay(edge, onSurface, first, last, *flat).Oriented(edge.Orientation()));
}

// Both edges of a seam lie in places of their own.
TopoDS_Edge Unrolling::Lay(const TopoDS_Edge& edge, const Handle(Geom2d_Curve)& onSurface, double low, double high, const FlatSurface& flat)
{
  const Handle(Geom_Curve) curve = GeomLib::To3d(flat.GetPlane().Ax2(), flat.Lay(onSurface, low, high));
  curve->Transform(place);
  const double from = curve->FirstParameter(), to = curve->LastParameter();
  const gp_Pnt start = curve->Value(from), end = curve->Value(to);
  for (const TopoDS_Shape& known : GetImages(edge))
    if (BRep_Tool::Pnt(TopExp::FirstVertex(TopoDS::Edge(known))).IsEqual(start, kSame)) return TopoDS::Edge(known);

  const TopoDS_Edge forward = TopoDS::Edge(edge.Oriented(TopAbs_FORWARD));
  const TopoDS_Vertex first = Lay(TopExp::FirstVertex(forward), start), last = Lay(TopExp::LastVertex(forward), end);
  const TopoDS_Edge image = BRepBuilderAPI_MakeEdge(curve, first, last, from, to);
  Remember(edge, image);
  return image;
}

TopoDS_Vertex Unrolling::Lay(const TopoDS_Vertex& vertex, const gp_Pnt& flat)
{
  for (const TopoDS_Shape& known : GetImages(vertex))
    if (BRep_Tool::Pnt(TopoDS::Vertex(known)).IsEqual(flat, kSame)) return TopoDS::Vertex(known);
  const TopoDS_Vertex image = BRepBuilderAPI_MakeVertex(flat);
  Remember(vertex, image);
  return image;
}

void Unrolling::Remember(const TopoDS_Shape& cell, const TopoDS_Shape& image)
{
  if (!images.IsBound(cell)) images.Bind(cell, {});
  images.ChangeFind(cell).Append(image);
}

TopTools_ListOfShape Unrolling::GetImages(const TopoDS_Shape& cell) const
{
  const TopTools_ListOfShape* const found = images.Seek(cell);
  return found ? *found : TopTools_ListOfShape();
}
