// Operators of the geometric modeler, each as one call.
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/TopOffset.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/TurnSkins.h"

// Takes ownership of the operator and deletes it at the end, also when it gives no result. The old
// result is cleared first, so that a failed call does not leave that of an earlier one behind.
HRESULT ZELSHMBaseHVTTopOperators::Run(ZELTopOperator* made)
{
  result = nullptr;
  const std::unique_ptr<ZELTopOperator> operation(made);
  if (!operation) return E_FAIL;
  operation->Run();
  result = operation->GetResult();
  return result ? S_OK : E_FAIL;
}

HRESULT ZELSHMBaseHVTTopOperators::CreatePrism(ZELIn<ZELBody> body, const ZELMathDirection& direction, double start, double end, int, bool)
{
  return Run(ZELCreateTopPrism(factory, topData, body, direction, start, end));
}

HRESULT ZELSHMBaseHVTTopOperators::CreateDynTransfo(ZELIn<ZELBody> body, const ZELMathTransformation& motion)
{
  ZELDynTransformation* const move = ZELCreateDynTransformation(factory, topData, body);
  // A null operator is passed on as it is, since Run turns it into a failure.
  if (move) move->SetTransformation(motion);
  return Run(move);
}

HRESULT ZELSHMBaseHVTTopOperators::CreateAssembleBodies(const ZELListPtrZELBody& bodies, const ZELListPtrZELCell& cellsToMerge)
{
  ZELHybAssemble* const join = ZELCreateTopAssemble(factory, topData, bodies);
  if (join) join->SetCellsToMerge(cellsToMerge);
  return Run(join);
}

HRESULT ZELSHMBaseHVTTopOperators::CreateThick(ZELIn<ZELBody> skin, double distance, int, short)
{
  // The check has to come here, because the operator is constructed directly and Run would see a
  // null skin too late.
  if (!skin) return E_FAIL;
  ZELListPtrZELFace faces;
  for (ZELCell* const cell : CellsOf(skin, 2)) faces.Append(ZELFace_var(cell).Get());
  auto* const move = new ZELThick(topData, skin);
  move->Append(faces, distance);
  return Run(move);
}

// Lengthens the end edge of a wire along its tangent up to the nearest point of the limit. A long
// ray is intersected with the limit, and a straight line to the hit takes the place of the edge.
// The wire itself is not changed.
HRESULT ZELSHMBaseHVTTopOperators::CreateExtrapolWire(ZELIn<ZELBody> wire, ZELIn<ZELVertex> end, int, ZELIn<ZELBody>, ZELIn<ZELBody> limit,
                                                      double)
{
  result = nullptr;
  ZELListPtrZELCell edges;
  if (end && wire) end->GetBoundedCells(wire, edges);
  // The vertex must bound exactly one edge: an inner vertex of the wire has two and gives a
  // failure.
  const ZELEdge_var edge(edges.Size() == 1 ? edges[1] : nullptr);
  if (!edge || !limit) return E_FAIL;
  ZELVertex_var first, last;
  edge->GetVertices(first, last);
  const bool isStart = first.Get() == end.Get();
  const ZELVertex_var other = isStart ? last : first;
  const ZELMathPoint from = PointOf(end), fixed = PointOf(other);
  ZELMathVector onwards;
  edge->EvalTangent(edge->GetParamOf(end), onwards);
  // The tangent follows the edge from its first to its last vertex, so at the start it points into
  // the wire and is reversed.
  if (isStart) onwards = -onwards;

  const ZELMathPoint far = from + ZELMathDirection(onwards) * ZELSurface::DefaultLimit;
  if (FAILED(Run(ZELCreateTopLine(factory, {}, from, far)))) return E_FAIL;
  const ZELBody_var ray = result;
  // The helpers get empty data, which keeps the ray and the hits out of the caller's journal.
  const HRESULT isMet = Run(ZELCreateTopIntersect(factory, {}, ray, limit));
  const ZELBody_var hits = result;
  factory->Remove(ray);
  if (FAILED(isMet)) return isMet;
  const ZELListPtrZELCell places = CellsOf(hits, 0);
  ZELMathPoint nearest = far, place;
  // Of hits at distances 5 and 12 the one at 5 is taken.
  for (ZELCell* const cell : places)
    if (SUCCEEDED(cell->GetPoint(place)) && from.DistanceTo(place) < from.DistanceTo(nearest)) nearest = place;
  factory->Remove(hits);

  // The line keeps the direction of the old edge, so first and last vertices correspond in the
  // reports below.
  const HRESULT status = Run(ZELCreateTopLine(factory, {}, isStart ? nearest : fixed, isStart ? fixed : nearest));
  if (FAILED(status) || !topData.GetJournal()) return status;
  const ZELListPtrZELCell lengthened = CellsOf(result, 1);
  ZELVertex_var newFirst, newLast;
  ZELEdge_var(lengthened[1])->GetVertices(newFirst, newLast);
  // The line was made without the journal, so the successors of the edge and its two vertices are
  // reported by hand.
  topData.GetJournal()->Report(ZELHVTJournalItem::Modification, {edge.Get()}, {lengthened[1]});
  topData.GetJournal()->Report(ZELHVTJournalItem::Modification, {first.Get()}, {newFirst.Get()});
  topData.GetJournal()->Report(ZELHVTJournalItem::Modification, {last.Get()}, {newLast.Get()});
  return S_OK;
}
