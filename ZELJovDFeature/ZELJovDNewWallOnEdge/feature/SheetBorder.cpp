/*
 * Turns a reference into an edge of the part's body and gathers the chain of border edges that
 * begins there. Both versions of Follow supply only the test for the next edge, while Walk does
 * the stepping from vertex to vertex. They share the body that the constructor fetches once.
 */
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/ModelTools.h"

SheetBorder::SheetBorder(const ZELISpecObject_var& part) : holder(part)
{
  ZELSmModelTools::GetBodyFromSpec(part, body);
}

SheetBorder::End SheetBorder::GetEnd(const ZELISpecObject_var& reference) const
{
  const ZELIMfBRep_var element = reference;
  if (!element || !body) return {};
  const std::unique_ptr<ZELListPtrZELCell> cells(element->GetCells(holder));
  // Exactly one cell of dimension 1 is accepted; the list counts from 1.
  return cells->Size() == 1 && (*cells)[1]->GetDimension() == 1 ? GetEnd((*cells)[1]) : End();
}

template <class IsBorder> ZELListPtrZELCell SheetBorder::Walk(ZELCell* edge, IsBorder isBorder) const
{
  ZELListPtrZELCell chain{edge};
  ZELVertex_var current, last;
  ZELEdge_var(edge)->GetVertices(last, current);
  // An edge closed on itself starts with current equal to last and gives a chain of one.
  for (bool goesOn = true; goesOn && current != last;) {
    ZELListPtrZELCell edges;
    current->GetBoundedCells(body, edges);
    goesOn = false;
    for (ZELCell* const next : edges) {
      if (next->GetDimension() != 1 || chain.Locate(next) || !isBorder(*next)) continue;
      ZELVertex_var start, end;
      ZELEdge_var(next)->GetVertices(start, end);
      current = start == current ? end : start;
      chain.Append(next);
      goesOn = true;
      break;
    }
  }
  return chain;
}

ZELListPtrZELCell SheetBorder::Follow(ZELIn<ZELCell> edge, int kind) const
{
  return Walk(edge, [&](const ZELCell& next) {
    const ZELListPtrZELCell faces = CellsAround(next, body);
    // With two such faces the edge lies inside the skin, not on its border.
    return std::ranges::count_if(faces, [&](ZELCell* face) { return SheetSkins::GetKind(face) == kind; }) == 1;
  });
}

ZELListPtrZELCell SheetBorder::Follow(ZELIn<ZELCell> edge, ZELIn<ZELFace> face) const
{
  return Walk(edge, [&](const ZELCell& next) { return CellsAround(next, body).Locate(face) > 0; });
}
