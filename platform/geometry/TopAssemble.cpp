#include "geometry/ConnectedParts.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAlgoAPI_Splitter.hxx>
#include <BRep_Tool.hxx>
#include <ShapeUpgrade_UnifySameDomain.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS.hxx>

namespace {

// Merges edges (1) or faces (2) that continue each other, unless a vertex or edge between them is kept.
TopoDS_Shape Unify(const TopoDS_Shape& shape, int dimension, const TopTools_MapOfShape& kept, HistoryRecorder& recorder)
{
  ShapeUpgrade_UnifySameDomain unifier(shape, dimension == 1, dimension == 2, false);
  unifier.KeepShapes(kept);
  unifier.SetSafeInputMode(false);                         // the safe one also copies the edges that nothing merges
  unifier.Build();
  recorder.Record(*unifier.History());

  // The kernel puts a piece of a line below a merged edge, where others look for the line.
  for (TopExp_Explorer edges(unifier.Shape(), TopAbs_EDGE); dimension == 1 && edges.More(); edges.Next()) {
    const TopoDS_Edge& edge = TopoDS::Edge(edges.Current());
    double start, end;
    if (const Handle(Geom_Curve) whole = WholeCurveOf(edge, start, end); whole && whole != BRep_Tool::Curve(edge, start, end))
      BRep_Builder().UpdateEdge(edge, whole, BRep_Tool::Tolerance(edge));
  }
  return unifier.Shape();
}

// Cuts the edges of a wire, or of a skin, where points lie on them.
class CutAtPoints : public ZELTopOperator
{
public:
  CutAtPoints(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> cutBody, ZELIn<ZELBody> pointBody) :
    ZELTopOperator(factory, topData), body(cutBody.Get()), points(pointBody.Get()) {}

private:
  int RunOperator() override
  {
    HistoryRecorder recorder(GetFactory(), GetJournal());
    const TopoDS_Shape shape = body->GetShape();
    recorder.Input(shape);
    BRepAlgoAPI_Splitter splitter;
    RunBoolean(splitter, ListOf(shape), ListOf(points->GetShape()), GetResolution());
    recorder.Record(splitter);
    SetResult(PiecesOfAll(shape, *splitter.History()), recorder);
    return 0;
  }

  ZELBody_var body, points;
};

}

ZELHybAssemble::ZELHybAssemble(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELListPtrZELBody& assembled) :
  ZELTopOperator(factory, topData)
{
  for (ZELBody* const body : assembled) if (body) bodies.Append(ZELBody_var(body));
}

int ZELHybAssemble::RunOperator()
{
  TopTools_IndexedMapOfShape domains;
  for (const ZELBody_var& body : bodies) {
    for (int position = 1; position <= body->GetNumberOfDomains(); ++position) domains.Add(body->GetDomain(position)->GetShape());
  }
  TopTools_ListOfShape arguments;
  for (int index = 1; index <= domains.Extent(); ++index) arguments.Append(domains(index));
  TopoDS_Shape assembled = CompoundOf(arguments);
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(assembled);

  Handle(BRepTools_History) joining = new BRepTools_History;
  if (domains.Extent() > 1) {
    joining = IntersectShapes(arguments, GetResolution());
    recorder.Record(*joining);
    assembled = PiecesOfAll(assembled, *joining);
  }
  if (cellsToMerge.Size() > 0) assembled = Merge(assembled, *joining, recorder);
  SetResult(assembled, recorder);
  return 0;
}

// All edges stay but those between faces to merge. Only faces that look to the same side can be merged, as connected ones do.
TopoDS_Shape ZELHybAssemble::Merge(const TopoDS_Shape& assembled, BRepTools_History& joining, HistoryRecorder& recorder) const
{
  TopTools_MapOfShape kept, borders;
  TopExp::MapShapes(assembled, kept);
  for (const ZELCell* const cell : cellsToMerge) {
    for (const TopoDS_Shape& piece : PiecesOf(cell->GetShape(), joining)) {
      kept.Remove(piece);
      for (TopExp_Explorer edges(piece, TopAbs_EDGE); cell->GetDimension() == 2 && edges.More(); edges.Next())
        if (!borders.Add(edges.Current())) kept.Remove(edges.Current());       // the second face at this edge
    }
  }
  return Unify(CompoundOf(ConnectedParts(assembled)), 2, kept, recorder);
}

int ZELSimplifyOperator::RunOperator()
{
  const TopoDS_Shape shape = body->GetShape();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(shape);
  body->SetShape(Unify(shape, mode, GetKept(), recorder));
  recorder.Finish(body);
  SetResult(body);
  return 0;
}

// What lies between a chosen cell and one that is not chosen.
TopTools_MapOfShape ZELSimplifyOperator::GetKept() const
{
  TopTools_MapOfShape kept;
  for (ZELCell* const cell : CellsOf(body, mode)) {
    if (cells && !cells->Locate(cell)) TopExp::MapShapes(cell->GetShape(), kept);
  }
  return kept;
}

ZELHybAssemble* ZELCreateTopAssemble(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELListPtrZELBody& bodies)
{
  return factory ? new ZELHybAssemble(factory, topData, bodies) : nullptr;
}

ZELTopOperator* ZELCreateTopDisconnectWire(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> wire,
                                           ZELIn<ZELBody> points)
{
  return factory && wire && points ? new CutAtPoints(factory, topData, wire, points) : nullptr;
}

ZELTopOperator* ZELCreateTopDisconnectShell(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> shell,
                                            ZELIn<ZELBody> points)
{
  return ZELCreateTopDisconnectWire(factory, topData, shell, points);
}
