/*
 * Settles how a bend that runs all around a border ends. The edges of the wall are looked up in
 * the part, must form a closed ring, and the convexity where the first and last side faces meet
 * then picks the type of the ends.
 */
#include "ZELJovDNewWallOnEdge/feature/BendEndsAround.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BendExtremity.h"

std::optional<BendEndsAround> BendEndsAround::Find(const ZELIJovNewWallOnEdge_var& wall, const ZELISpecObject_var& part)
{
  const SheetBorder sheet(part);
  ZELListValZELISpecObject_var edges;
  if (const auto chain = ZELJovNewWallOnEdgeBuildTools(wall.Get()).FindChain()) edges = chain->edges;
  else wall->GetEdgeList(edges);
  for (const short side : {1, 2})
    if (double offset = 0; SUCCEEDED(wall->GetWidthOffset(offset, side)) && offset != 0) return {};

  std::vector<SheetBorder::End> ends;
  std::vector<const ZELVertex*> corners;
  for (const ZELISpecObject_var& edge : edges) {
    const SheetBorder::End end = sheet.GetEnd(edge);
    if (!end.edge) return {};
    ZELVertex_var first, last;
    ZELEdge_var(end.edge)->GetVertices(first, last);
    ends.push_back(end);
    corners.insert(corners.end(), {first.Get(), last.Get()});
  }
  // Corners are compared as cells, not by position: a ring of four edges lists eight corners, each
  // twice, while an open row of three leaves its two outer ones single.
  const auto isShared = [&](const ZELVertex* corner) { return std::ranges::count(corners, corner) == 2; };
  if (ends.empty() || !std::ranges::all_of(corners, isShared)) return {};

  ZELListPtrZELCell common;
  ends.front().side->GetCommonCells(ends.back().side, 1, 1, common);
  short convexity[2] = {0, 0};
  for (ZELCell* const edge : common) ZELSHMBaseEdge(edge).GetConvexity(sheet.body, convexity);
  // Without a common edge the convexity stays 0, which gives Minimum and corner 0.
  if (convexity[1] == 1) return BendEndsAround{ZELSmBendEnd::Tangent, 1};
  return BendEndsAround{ZELSmBendEnd::Minimum, convexity[1] == -1 ? 2 : 0};
}
