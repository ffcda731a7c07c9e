/*
 * Joins lines of the profile that go on in each other, and works on a copy only when there is
 * something to join. The result is set to the profile at the outset, so an early return hands back
 * the very same body, and callers can compare the two to see whether anything was merged.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_CollinearEdgesOperator.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "geometry/TopBoolean.h"
#include "sheet-metal/ModelTools.h"

namespace {

bool IsLine(ZELCell* edge) { return ZELJov_ExtrudeProfileTools::GetEdgeKind(ZELEdge_var(edge)) == ZELJov_ExtrudeProfileTools::Line; }

}

int ZELJov_CollinearEdgesOperator::RunOperator()
{
  SetResult(profile);
  ZELListPtrZELCell vertices = CellsOf(profile, 0);
  if (std::ranges::none_of(vertices, [this](ZELCell* vertex) { return IsInsideLine(ZELVertex_var(vertex)); })) return 0;

  ZELBody_var merged;
  if (FAILED(ZELSmModelTools::CloneBody(GetFactory(), profile, merged, GetTopData()))) return 0;
  ZELListPtrZELCell lines;
  for (ZELCell* const edge : CellsOf(merged, 1))
    if (IsLine(edge)) lines.Append(edge);
  // Only the lines are handed over, so arcs keep their vertices. The clone itself is changed and
  // becomes the result.
  ZELSimplifyOperator merge(GetFactory(), GetTopData());
  merge.SetBody(merged);
  merge.SetMode(1);
  merge.SetCells(&lines);
  merge.Run();
  SetResult(merged);
  return 0;
}

bool ZELJov_CollinearEdgesOperator::IsInsideLine(ZELIn<ZELVertex> vertex) const
{
  ZELListPtrZELCell edges;
  vertex->GetBoundedCells(profile, edges);
  // An end of the wire has one edge and a branch at least three, so both are kept.
  return edges.Size() == 2 && std::ranges::all_of(edges, IsLine) &&
         ZELEdge_var(edges[1])->GetContinuity(vertex, ZELEdge_var(edges[2]), ZELJov_ExtrudeProfileTools::kSmooth) == 2;
}
