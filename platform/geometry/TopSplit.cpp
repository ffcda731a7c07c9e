/*
 * Splits a skin along the edges of a wire and keeps the faces on one side. RunOperator collects
 * the tool's edges, lengthened over the skin if wanted, intersects them with the skin and notes
 * which way the tool runs along the cuts. FindSides starts at those cuts and spreads left and
 * right across uncut edges; SideOf decides for the faces it could not reach.
 */
#include "geometry/ConnectedParts.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAlgoAPI_Common.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRep_Tool.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopTools_DataMapOfShapeShape.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>

namespace {

using Sides = TopTools_DataMapOfShapeInteger;              // of faces: 1 left, -1 right
using Cuts = TopTools_DataMapOfShapeShape;                 // an edge of the skin -> the same as the tool runs there

// A face lies on the left of its border. From the cuts the sides spread to the pieces behind.
Sides FindSides(const TopoDS_Shape& pieces, const Cuts& cuts)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopExp::MapShapesAndAncestors(pieces, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  Sides sides;
  std::vector<TopoDS_Shape> reached;
  // Bind refuses a face that already has a side, so the first side found stays and a face is
  // queued once. This also makes the search end.
  const auto reach = [&](const TopoDS_Shape& face, int side) { if (sides.Bind(face, side)) reached.push_back(face); };

  for (TopExp_Explorer face(pieces, TopAbs_FACE); face.More(); face.Next()) {
    for (TopExp_Explorer edge(face.Current(), TopAbs_EDGE); edge.More(); edge.Next()) {
      // Seek ignores orientation, IsEqual does not: a border edge that runs with the tool means
      // left, one that runs against it right.
      if (const TopoDS_Shape* cut = cuts.Seek(edge.Current()))
        reach(face.Current(), edge.Current().IsEqual(*cut) ? 1 : -1);
    }
  }
  for (std::size_t index = 0; index < reached.size(); ++index) {
    // A copy, because reach may make the vector grow and move its elements.
    const TopoDS_Shape face = reached[index];
    for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next()) {
      // Sides must not spread over a cut, or the left would flow into the right.
      if (cuts.IsBound(edge.Current())) continue;
      for (const TopoDS_Shape& neighbour : facesAtEdges.FindFromKey(edge.Current())) reach(neighbour, sides.Find(face));
    }
  }
  return sides;
}

// Cuts a skin along a wire and keeps one side.
class SplitShell : public ZELTopOperator
{
public:
  SplitShell(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body, ZELIn<ZELBody> wire, int keptSide,
             bool isExtended) :
    ZELTopOperator(factory, topData), skin(body.Get()), tool(wire.Get()), side(keptSide == ZELSplitSide::Left ? 1 : -1),
    extended(isExtended) {}

private:
  int RunOperator() override;
  TopTools_ListOfShape GetToolEdges() const;
  void AppendExtension(const ZELMathPoint& end, const ZELMathVector& outwards, bool atStart, TopTools_ListOfShape&) const;
  int SideOf(const TopoDS_Shape& face) const;

  ZELBody_var skin, tool;
  int side;
  bool extended;
};

int SplitShell::RunOperator()
{
  HistoryRecorder recorder(GetFactory(), GetJournal());
  const TopoDS_Shape shape = skin->GetShape();
  recorder.Input(shape);

  const TopTools_ListOfShape toolEdges = GetToolEdges();
  if (toolEdges.IsEmpty()) ThrowInputError("SplitWithoutWire");
  TopTools_ListOfShape arguments = ListOf(shape);
  for (const TopoDS_Shape& edge : toolEdges) arguments.Append(edge);
  const Handle(BRepTools_History) history = IntersectShapes(arguments, GetResolution());
  recorder.Record(*history);

  Cuts cuts;
  for (const TopoDS_Shape& edge : toolEdges) {
    // An edge of the tool may come back in several pieces, and a piece may run against it, hence
    // the turned copy.
    for (const TopoDS_Shape& cut : PiecesOf(edge, *history)) cuts.Bind(cut, TurnedAs(edge, cut));
  }
  const TopoDS_Compound pieces = PiecesOfAll(shape, *history);
  TopoDS_Compound kept = CompoundOf({});
  const Sides sides = FindSides(pieces, cuts);
  for (TopoDS_Iterator piece(pieces); piece.More(); piece.Next()) {
    const int* known = sides.Seek(piece.Value());
    // A part of the skin that no cut borders or leads to, such as a separate domain, has no side
    // yet; its place decides.
    if ((known ? *known : SideOf(piece.Value())) == side) BRep_Builder().Add(kept, piece.Value());
  }
  SetResult(kept, recorder);
  return 0;
}

TopTools_ListOfShape SplitShell::GetToolEdges() const
{
  TopTools_ListOfShape edges;
  for (int position = 1; position <= tool->GetNumberOfDomains(); ++position) {
    const ZELWire_var wire = tool->GetDomain(position);
    if (!wire) continue;
    for (int number = 1; number <= wire->GetNumberOfEdges(); ++number) edges.Append(ShapeIn(tool, wire->GetEdge(number)));
    if (!extended || wire->IsClosed()) continue;

    ZELVertex_var first, last;
    ZELMathVector atFirst, atLast;
    wire->GetExtremities(first, last, &atFirst, &atLast);
    // The tangent runs with the wire, so at the first end it is reversed to point outwards.
    AppendExtension(PointOf(first), -atFirst, true, edges);
    AppendExtension(PointOf(last), atLast, false, edges);
  }
  return edges;
}

bool HasVertexAt(const TopoDS_Shape& shape, const ZELMathPoint& place, double resolution)
{
  for (TopExp_Explorer vertex(shape, TopAbs_VERTEX); vertex.More(); vertex.Next())
    if (place.DistanceTo(BRep_Tool::Pnt(TopoDS::Vertex(vertex.Current()))) <= resolution) return true;
  return false;
}

// Goes on straight until it leaves the skin.
void SplitShell::AppendExtension(const ZELMathPoint& end, const ZELMathVector& outwards, bool atStart,
                                 TopTools_ListOfShape& edges) const
{
  ZELMathBox box;
  ZELMathPoint low, high;
  skin->GetBoundingBox(box);
  box.Add(end);
  box.GetLowHigh(low, high);
  // Twice the diagonal of a box that holds both skin and end leads out of the skin in whatever
  // direction: a box of 30 by 40 by 0 gives a line of 100.
  const ZELMathPoint far = end + ZELMathDirection(outwards) * (2 * low.DistanceTo(high));
  // The new line runs the way the wire does, towards its start or away from its end. FindSides
  // reads the side from this.
  const TopoDS_Edge line = atStart ? BRepBuilderAPI_MakeEdge(far, end) : BRepBuilderAPI_MakeEdge(end, far);

  const TopTools_ListOfShape faces = FacesNear(skin, line);
  if (faces.IsEmpty()) return;

  BRepAlgoAPI_Common onSkin;
  RunBoolean(onSkin, ListOf(line), faces, GetResolution());
  for (const TopoDS_Shape& part : ConnectedParts(onSkin.Shape())) {
    // The line can leave the skin at a gap and come back. With parts at 0 to 12 and 20 to 30 from
    // the end, the first is kept.
    if (!HasVertexAt(part, end, GetResolution())) continue;
    for (TopExp_Explorer edge(part, TopAbs_EDGE); edge.More(); edge.Next()) edges.Append(TurnedAs(line, edge.Current()));
  }
}

// Of a face that the tool does not reach, by its place beside the start of the tool.
int SplitShell::SideOf(const TopoDS_Shape& face) const
{
  const ZELWire_var wire = tool->GetDomain(1);
  ZELVertex_var start;
  ZELEdge_var edge;
  ZELMathVector tangent;
  wire->GetExtremity(0, start, edge, tangent);
  ZELMathPoint inside;
  GetFactory()->GetCell(face)->GetPoint(inside);
  const ZELMathPoint place = PointOf(start);
  // Normal crossed with tangent points left. With normal (0, 0, 1) and tangent (1, 0, 0) it is (0,
  // 1, 0), so a point 5 along y gives 1, and one at -5 or 0 gives -1.
  return (inside - place) * (NormalAt(TopoDS::Face(face), place) ^ tangent) > 0 ? 1 : -1;
}

}

ZELTopOperator* ZELCreateTopSplitShell(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> skin,
                                       ZELIn<ZELBody> tool, int side, int extrapolation)
{
  return factory && skin && tool ? new SplitShell(factory, topData, skin, tool, side, extrapolation != 0) : nullptr;
}
