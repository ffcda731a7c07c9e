/*
 * Cuts the edges of a shape where they meet a support and picks out the pieces that lie on it.
 * RunOperator finds the contact points, splits the shape at them and fills two parallel lists, the
 * lying edges and their sides, which GetLyingOnEdges hands out. The operator for cutting edges
 * feeds the same run with its own edges and afterwards finds their pieces through the journal, so
 * its results can be asked for only after the run.
 */
#include "sheet-metal-geometry/LayOn.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>

ZELSmMerge::ZELSmMerge(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> laid, ZELIn<ZELBody> target,
                       const ZELListPtrZELCell& wanted) :
  ZELSmMerge(factory, topData)
{
  shape = ZELBody_var(laid.Get());
  support = ZELBody_var(target.Get());
  edges = wanted;
}

int ZELSmMerge::RunOperator()
{
  if (edges.Size() == 0) shape->GetAllCells(edges, 1);
  lyingEdges.RemoveAll();
  lyingSides.RemoveAll();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  const TopoDS_Shape whole = shape->GetShape();
  recorder.Input(whole);

  TopTools_ListOfShape candidates, faces;
  for (const ZELCell* const edge : edges) candidates.Append(edge->GetShape());
  for (const TopoDS_Shape& face : FacesNear(support, whole))
    if (coveredFaces.Size() == 0 || coveredFaces.Locate(GetFactory()->GetCell(face).Get())) faces.Append(face);
  // With no face nearby, or no contact below, the run ends with 0 and empty lists before a result
  // is set.
  if (faces.IsEmpty()) return 0;

  TopTools_ListOfShape shapes;                             // the shape comes last: so its edges get ends of their own
  // Only points stand for the support in the intersection, which keeps its faces out of the
  // result.
  for (const gp_Pnt& contact : FindContacts(candidates, faces, GetResolution())) shapes.Append(BRepBuilderAPI_MakeVertex(contact));
  if (shapes.IsEmpty()) return 0;
  shapes.Append(whole);
  const Handle(BRepTools_History) history = IntersectShapes(shapes, GetResolution());
  recorder.Record(*history);
  SetResult(PiecesOfAll(whole, *history), recorder);

  TopTools_IndexedMapOfShape pieces;
  for (const TopoDS_Shape& edge : candidates)
    for (const TopoDS_Shape& piece : PiecesOf(edge, *history)) pieces.Add(piece);
  // Takes an edge only once, so one between two faces keeps the side of the face that is visited
  // first. Edges that were not asked for are left out even if they lie on the support.
  const auto addIfLying = [&](const TopoDS_Shape& edge, int side) {
    if (!pieces.Contains(edge)) return;
    const ZELCell_var cell = GetFactory()->GetCell(edge);
    if (!LiesOnSupport(*cell) || lyingEdges.Locate(cell.Get())) return;
    lyingEdges.Append(cell.Get());
    lyingSides.Append(side);
  };
  const TopoDS_Shape result = GetResult()->GetShape();
  for (TopExp_Explorer face(result, TopAbs_FACE); face.More(); face.Next())
    for (TopExp_Explorer edge(face.Current(), TopAbs_EDGE); edge.More(); edge.Next())
      addIfLying(edge.Current(), edge.Current().Orientation() == TopAbs_FORWARD ? 1 : -1);       // a face is left of its border
  // Visits only edges outside faces, which have no material beside them.
  for (TopExp_Explorer edge(result, TopAbs_EDGE, TopAbs_FACE); edge.More(); edge.Next()) addIfLying(edge.Current(), 0);
  return 0;
}

bool ZELSmMerge::LiesOnSupport(const ZELCell& edge) const
{
  ZELListPtrZELCell touched;
  edge.GetBoundedCells(support, touched);
  // Without a choice of faces, any cell of the support that the edge lies in is enough.
  if (coveredFaces.Size() == 0) return touched.Size() != 0;
  ZELListPtrZELCell faces;
  for (ZELCell* const cell : touched) {
    if (cell->GetDimension() == 2) faces.Append(cell);
    else cell->GetBoundedCells(support, faces);            // it runs along an edge of the support
  }
  return std::ranges::any_of(faces, [&](ZELCell* face) { return coveredFaces.Locate(face) != 0; });
}

void ZELSmMerge::GetLyingOnEdges(ZELListPtrZELCell& list, ZELRawCollint& sides, bool keepSides) const
{
  list.Append(lyingEdges);
  // For example, 1 becomes -1 when negated, while the 0 of a wire stays.
  for (const int side : lyingSides) sides.Append(keepSides ? -side : side);
}

ZELSmMerge* ZELSmCreateMerge(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> shape, ZELIn<ZELBody> support,
                             const ZELListPtrZELCell& edges, bool)
{
  return factory && shape && support ? new ZELSmMerge(factory, topData, shape, support, edges) : nullptr;
}

void ZELSHMCuttingEdgeLyingOnOperator::SetLyingOnEdges(const ZELListPtrZELSmLyingOnEdge& lying)
{
  given = lying;
  edges.RemoveAll();
  for (const ZELSmLyingOnEdge* const edge : lying) edges.Append(edge->GetEdge());
}

void ZELSHMCuttingEdgeLyingOnOperator::GetCuttingEdges(ZELListPtrZELSmCuttingEdge& cutting) const
{
  for (const ZELSmLyingOnEdge* const edge : given) {
    ZELListPtrZELCell pieces;
    ZELMfJournalToolsBox::FindNewCells(GetJournal(), {edge->GetEdge()}, 1, pieces);
    // Of an edge cut into three with only the middle piece on the support, just that piece becomes
    // a cutting edge, with the side and shell of the given one.
    for (ZELCell* const piece : pieces)
      if (lyingEdges.Locate(piece)) cutting.Append(new ZELSmCuttingEdge(piece, edge->GetSide(), edge->GetShell()));
  }
}
