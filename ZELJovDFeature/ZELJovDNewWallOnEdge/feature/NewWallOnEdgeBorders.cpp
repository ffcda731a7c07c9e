// The edges that belong together: borders of the part from which a designer chooses, and the ends of a bend all around one of them.
#include "ZELJovDNewWallOnEdge/feature/BendEndsAround.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "mechanical/ZELBRepAccess.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BendExtremity.h"

HRESULT ZELEJovNewWallOnEdge::FeaturizeEdge(const ZELCell_var& edge, const ZELISpecObject_var& result, ZELISpecObject_var& reference)
{
  // Emptied first, so that a missing edge or result leaves no old reference behind, and the status
  // at the end can be read from it.
  reference = nullptr;
  const ZELIGeometricalElement_var element = result;
  const ZELIFeaturize_var picked = edge && element ? ZELBRepDecode(edge, element) : nullptr;
  if (picked) reference = picked->Featurize(MfPermanentBody);
  return reference ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::ExtractSupportCells(const ZELEdge_var& edge, int side, ZELListPtrZELCell& border)
{
  border.RemoveAll();
  const SheetBorder part(GetInputPart());
  if (!edge || !part.body) return E_FAIL;
  // Only -1 asks for the second skin; every other value takes the first.
  border = part.Follow(edge, side == -1 ? ZELSmSecondSkin : ZELSmFirstSkin);
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetEdgeCells(const ZELISpecObject_var& edge, ZELListPtrZELCell& edges)
{
  edges.RemoveAll();
  const SheetBorder part(GetInputPart());
  const SheetBorder::End picked = part.GetEnd(edge);
  if (!picked.edge) return E_FAIL;
  // The border is followed on the skin of the picked edge, but only straight edges at an end of
  // the sheet are kept. The result can therefore be shorter than the border, and having none is a
  // failure.
  for (ZELCell* const cell : part.Follow(picked.edge, picked.skin))
    if (CheckEdgeCurveType(ZELEdge_var(cell)) && part.GetEnd(cell).edge) edges.Append(cell);
  return edges.Size() ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::GetFeaturizedEdges(const ZELISpecObject_var& edge, ZELListValZELISpecObject_var& edges)
{
  edges.RemoveAll();
  ZELListPtrZELCell cells;
  const HRESULT status = GetEdgeCells(edge, cells);
  return FAILED(status) ? status : FeaturizeEdges(cells, edges);
}

// References are appended, so the caller empties the list if it needs to. At a failure those made
// before stay in it.
HRESULT ZELEJovNewWallOnEdge::FeaturizeEdges(const ZELListPtrZELCell& cells, ZELListValZELISpecObject_var& edges)
{
  const ZELISpecObject_var part = GetInputPart();
  for (ZELCell* const cell : cells) {
    ZELISpecObject_var reference;
    if (const HRESULT status = FeaturizeEdge(ZELCell_var(cell), part, reference); FAILED(status)) return status;
    edges.Append(reference);
  }
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetEdgeListFeaturizedEdges(ZELListValZELISpecObject_var& others, int& count, unsigned char wantsOthers)
{
  ZELListValZELISpecObject_var edges;
  if (const HRESULT status = GetEdgeList(edges); FAILED(status)) return status;
  const SheetBorder part(GetInputPart());
  ZELListPtrZELCell picked, all;
  ZELListPtrZELFace skins;
  for (const ZELISpecObject_var& edge : edges) {
    const SheetBorder::End end = part.GetEnd(edge);
    if (!end.edge) return E_FAIL;
    picked.Append(end.edge);
    // One border for each skin is enough. Two edges picked on the same skin would otherwise add
    // the same border twice and double the count.
    if (skins.Locate(end.skin)) continue;
    skins.Append(end.skin);
    ZELListPtrZELCell border;
    GetEdgeCells(edge, border);
    all.Append(border);
  }
  // The count includes the picked edges and is set whether or not the others are wanted: two edges
  // picked on a border of four give a count of 4 and two others.
  count = all.Size();
  if (wantsOthers != 1) return S_OK;
  for (ZELCell* const cell : picked) all.RemoveValue(cell);
  return FeaturizeEdges(all, others);
}

// Returns 1 when the ends got their type, and 0 for an open border, fewer than two ends or an end
// that refuses. The corner is left untouched when it is neither outer nor inner, so the caller's
// value stands.
int ZELEJovNewWallOnEdge::UpdateBendExtremities(int& corner)
{
  const std::optional<BendEndsAround> found = BendEndsAround::Find(ZELIJovNewWallOnEdge_var(this), GetInputPart());
  ZELListValZELISpecObject_var ends;
  GetBendExtremities(ends);
  if (!found || ends.Size() < 2) return 0;
  for (const ZELISmBendExtremityManageParam_var end : ends)
    if (!end || FAILED(end->SetType(found->type))) return 0;
  if (found->corner) corner = found->corner;
  return 1;
}
