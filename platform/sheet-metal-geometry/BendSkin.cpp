/*
 * Gathers the faces of a bend and of its walls and joins them into one skin. Walls come in as
 * faces or, where they only cut, as wires, and borders that cut are noted with the side to keep.
 * Join runs last: it merges coinciding borders, after which the noted edges are looked up again so
 * that they belong to the result.
 */
#include "sheet-metal-geometry/BendSkin.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include <BRepAdaptor_Curve.hxx>
#include <Precision.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

static bool HasEdge(const TopoDS_Shape& shape, const TopoDS_Shape& edge)
{
  // IsSame ignores orientation but asks for the same edge, not one that merely coincides.
  TopExp_Explorer border(shape, TopAbs_EDGE);
  while (border.More() && !border.Current().IsSame(edge)) border.Next();
  return border.More();
}

BendSkin::BendSkin(const BendPatch& shape, const std::vector<BendPatch::Strip>& strips, HistoryRecorder& history) :
  patch(shape), recorder(history)
{
  for (const BendPatch::Strip& strip : strips) faces.Append(patch.MakeFace(strip));
  bend = CompoundOf(faces);
}

TopTools_ListOfShape BendSkin::GetContacts(int wall) const
{
  const gp_Lin line = patch.GetContactLine(wall), other = patch.GetContactLine(1 - wall);
  TopTools_ListOfShape contacts;
  for (TopExp_Explorer edge(bend, TopAbs_EDGE); edge.More(); edge.Next()) {
    const BRepAdaptor_Curve curve(TopoDS::Edge(edge.Current()));
    const gp_Pnt start = curve.Value(curve.FirstParameter());
    // The nearer contact line decides, so no tolerance is needed. Arcs across the bend drop out by
    // their curve type.
    if (curve.GetType() == GeomAbs_Line && line.Distance(start) < other.Distance(start)) contacts.Append(edge.Current());
  }
  return contacts;
}

void BendSkin::AddParents(const SkinCut& cut)
{
  int number = 0;                                          // tells strips between the same walls apart
  // Strips that touch no border are counted too, so a strip has the same number for each wall.
  for (TopExp_Explorer strip(bend, TopAbs_FACE); strip.More(); strip.Next(), ++number) {
    const auto touches = [&](const SkinCut::Border& border) { return HasEdge(strip.Current(), border.edge); };
    const auto contact = std::ranges::find_if(cut.GetBorders(), touches);
    if (contact != cut.GetBorders().end()) recorder.Add(contact->face, strip.Current(), ZELHVTJournalItem::Creation, number);
  }
}

void BendSkin::AddFaces(SkinCut& cut)
{
  recorder.Record(cut);
  for (const TopoDS_Shape& face : cut.GetKept()) faces.Append(face);
}

void BendSkin::AddWires(const SkinCut& cut)
{
  for (const SkinCut::Border& border : cut.GetBorders()) {
    // An edge of the bend is in the skin already, so it does the cutting itself; another border is
    // added as a wire.
    if (HasEdge(bend, border.edge)) AddCuttingEdge(border.edge, border.part);
    else {
      AddCuttingEdge(border.part, border.part);
      wires.Append(border.part);
      recorder.Add(border.face, border.part, ZELHVTJournalItem::Creation, wires.Extent());
    }
  }
}

// The border has what stays on its left; the edge may run the other way.
void BendSkin::AddCuttingEdge(const TopoDS_Shape& edge, const TopoDS_Edge& border)
{
  if (std::ranges::any_of(cuttingEdges, [&](const CuttingEdge& other) { return other.edge.IsSame(edge); })) return;
  const ZELMathPoint middle = MiddleOf(border);
  // The side refers to the edge's forward direction: -1 where the border runs against it.
  const TopoDS_Edge own = TopoDS::Edge(edge.Oriented(TopAbs_FORWARD));
  cuttingEdges.push_back({own, TangentAt(own, middle) * TangentAt(border, middle) > 0 ? 1 : -1});
}

TopoDS_Shape BendSkin::Join()
{
  TopoDS_Compound joined = CompoundOf(faces);
  // A single face has nothing to be joined with, and its cutting edges stay as they are.
  if (faces.Extent() > 1) {
    const Handle(BRepTools_History) join = IntersectShapes(faces, Precision::Confusion());           // the borders coincide
    recorder.Record(*join);
    joined = PiecesOfAll(joined, *join);
    for (CuttingEdge& cutting : cuttingEdges) cutting.edge = PiecesOf(cutting.edge, *join).First();
  }
  for (const TopoDS_Shape& edge : wires) BRep_Builder().Add(joined, edge);
  return joined;
}
