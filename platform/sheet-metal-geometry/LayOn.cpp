#include "sheet-metal-geometry/LayOn.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAlgoAPI_Common.hxx>
#include <BRepAlgoAPI_Splitter.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>

ZELSmMerge::ZELSmMerge(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> laid, ZELIn<ZELBody> target,
                       const ZELListPtrZELCell& wanted) :
  ZELTopOperator(factory, topData), shape(laid.Get()), support(target.Get()), edges(wanted)
{
  if (edges.Size() == 0) shape->GetAllCells(edges, 1);
}

int ZELSmMerge::RunOperator()
{
  lyingEdges.RemoveAll();
  lyingSides.RemoveAll();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  const TopoDS_Shape whole = shape->GetShape();
  recorder.Input(whole);

  TopTools_ListOfShape candidates, faces;
  for (const ZELCell* const edge : edges) candidates.Append(edge->GetShape());
  for (const TopoDS_Shape& face : FacesNear(support, whole))
    if (coveredFaces.Size() == 0 || coveredFaces.Locate(GetFactory()->GetCell(face).Get())) faces.Append(face);
  if (faces.IsEmpty()) return 0;

  BRepAlgoAPI_Common lying;
  RunBoolean(lying, candidates, faces, GetResolution());
  TopTools_IndexedMapOfShape ends;
  TopExp::MapShapes(lying.Shape(), TopAbs_VERTEX, ends);
  if (ends.IsEmpty()) return 0;

  TopTools_ListOfShape wholes, cuts;
  wholes.Append(whole);
  for (int index = 1; index <= ends.Extent(); ++index) cuts.Append(ends(index));
  BRepAlgoAPI_Splitter splitter;
  RunBoolean(splitter, wholes, cuts, GetResolution());
  recorder.Record(splitter);
  SetResult(PiecesOfAll(whole, splitter), recorder);

  TopTools_IndexedMapOfShape pieces;
  for (const TopoDS_Shape& edge : candidates)
    for (const TopoDS_Shape& piece : PiecesOf(edge, splitter)) pieces.Add(piece);
  const ZELBody_var result = GetResult();
  for (TopExp_Explorer face(result->GetShape(), TopAbs_FACE); face.More(); face.Next()) {
    for (TopExp_Explorer edge(face.Current(), TopAbs_EDGE); edge.More(); edge.Next()) {
      if (!pieces.Contains(edge.Current())) continue;
      const ZELCell_var cell = GetFactory()->GetCell(edge.Current());
      if (!LiesOnSupport(*cell) || lyingEdges.Locate(cell.Get())) continue;
      lyingEdges.Append(cell.Get());
      lyingSides.Append(edge.Current().Orientation() == TopAbs_FORWARD ? 1 : -1);        // a face is left of its border
    }
  }
  return 0;
}

bool ZELSmMerge::LiesOnSupport(const ZELCell& edge) const
{
  ZELListPtrZELCell touched;
  edge.GetBoundedCells(support, touched);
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
  for (const int side : lyingSides) sides.Append(keepSides ? -side : side);
}

ZELSmMerge* ZELSmCreateMerge(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> shape, ZELIn<ZELBody> support,
                             const ZELListPtrZELCell& edges, bool)
{
  return factory && shape && support ? new ZELSmMerge(factory, topData, shape, support, edges) : nullptr;
}
