#include "sheet-metal-geometry/Unrolling.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Tool.hxx>
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Wire.hxx>

constexpr double kSame = 1e-7;

TopoDS_Face Unrolling::Lay(const TopoDS_Face& face, const Handle(Geom_Plane)& plane, const Pen& draw)
{
  const BRep_Builder builder;
  TopoDS_Face image;
  builder.MakeFace(image, plane, Precision::Confusion());
  for (TopoDS_Iterator wire(face.Oriented(TopAbs_FORWARD)); wire.More(); wire.Next()) {
    TopoDS_Wire outline;
    builder.MakeWire(outline);
    for (TopoDS_Iterator edge(wire.Value().Oriented(TopAbs_FORWARD)); edge.More(); edge.Next()) {
      const TopoDS_Edge& border = TopoDS::Edge(edge.Value());
      if (!BRep_Tool::Degenerated(border)) builder.Add(outline, Lay(border, draw(border)));
    }
    outline.Closed(true);
    builder.Add(image, outline.Oriented(wire.Value().Orientation()));
  }
  Remember(face, image);
  return TopoDS::Face(image.Oriented(face.Orientation()));
}

// Both edges of a seam lie in places of their own.
TopoDS_Edge Unrolling::Lay(const TopoDS_Edge& edge, const Handle(Geom_Curve)& flat)
{
  const double from = flat->FirstParameter(), to = flat->LastParameter();
  const gp_Pnt start = flat->Value(from), end = flat->Value(to);
  for (const TopoDS_Shape& known : GetImages(edge)) {
    const BRepAdaptor_Curve curve(TopoDS::Edge(known));
    if (curve.Value(curve.FirstParameter()).IsEqual(start, kSame) && curve.Value(curve.LastParameter()).IsEqual(end, kSame))
      return TopoDS::Edge(known.Oriented(edge.Orientation()));
  }
  const TopoDS_Edge forward = TopoDS::Edge(edge.Oriented(TopAbs_FORWARD));
  const TopoDS_Vertex first = Lay(TopExp::FirstVertex(forward), start), last = Lay(TopExp::LastVertex(forward), end);
  const TopoDS_Edge image = BRepBuilderAPI_MakeEdge(flat, first, last, from, to);
  Remember(edge, image);
  return TopoDS::Edge(image.Oriented(edge.Orientation()));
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

void HandOn(ZELCell& cell, const TopTools_ListOfShape& flat, ZELHVTJournalList* journal)
{
  ZELListPtrZELGeometry copies;
  for (const TopoDS_Shape& image : flat) {
    const ZELCell_var copy = cell.GetFactory()->GetCell(image);
    copy->CopyAttributes(cell);
    copies.Append(copy.Get());
  }
  if (!journal || copies.Size() == 0) return;
  journal->Report(copies.Size() == 1 ? ZELHVTJournalItem::Modification : ZELHVTJournalItem::Subdivision, {&cell}, copies);
}
