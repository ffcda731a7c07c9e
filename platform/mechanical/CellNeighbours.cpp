#include "mechanical/CellNeighbours.h"

namespace {

// Where a sheet is lengthened, its corner goes on as one that was made from it.
ZELMfName* FirstCornerOf(ZELMfName* corner)
{
  const auto isCorner = [](const ZELMfName* name) { return name->GetDimension() == 0; };
  for (;;) {
    ZELListPtrZELMfName from;
    corner->GetComponents(from);
    if (std::ranges::count_if(from, isCorner) != 1) return corner;
    corner = *std::ranges::find_if(from, isCorner);
  }
}

// Another piece of the edge also ends at another feature, but in place of a face of the maker that is still in the part it has one that was there
// already when the edge was chosen.
bool IsOtherPiece(const ZELListPtrZELMfName& found, const ZELListPtrZELMfName& around, const ZELISpecObject_var& maker, const ZELMfScope& scope)
{
  const auto isOwn = [&](const ZELMfName* name) { return name->GetFeature() == maker; };
  if (std::ranges::all_of(found, isOwn)) return false;
  const int youngest = std::ranges::max(around, {}, &ZELMfName::GetAge)->GetAge();
  const auto isInPart = [&](const ZELMfName* name) {
    ZELListPtrZELCell cells;
    scope.GetCells(name, cells);
    return cells.Size() > 0;
  };
  return std::ranges::any_of(found, [&](ZELMfName* name) { return isOwn(name) && name->GetAge() < youngest && !around.Locate(name); })
         && std::ranges::any_of(around, [&](ZELMfName* name) { return isOwn(name) && !found.Locate(name) && isInPart(name); });
}

}

ZELListPtrZELMfName NamesAround(ZELCell& cell, const ZELMfScope& scope)
{
  ZELListPtrZELMfName names;
  scope.GetNamesAround(&cell, names);
  ZELListPtrZELCell corners;
  if (cell.GetDimension() == 1) cell.GetAllCells(corners, 0);
  for (ZELCell* const corner : corners) {
    ZELListPtrZELMfName own;
    scope.GetNames(corner, own);
    if (own.Size()) names.Append(FirstCornerOf(own[1]));
  }
  return names;
}

// What the maker has around the cell counts first: the names at the ends of another wall may change places.
ZELListPtrZELCell KeepNearest(const ZELListPtrZELCell& cells, const ZELListPtrZELMfName& around, const ZELISpecObject_var& maker,
                              const ZELMfScope& scope)
{
  const bool wasPiece = std::ranges::any_of(around, [&](const ZELMfName* name) { return name->GetFeature() != maker; });
  if (cells.Size() == 1 && !wasPiece) return cells;
  ZELListPtrZELCell nearest;
  std::pair most(0, 0);
  for (ZELCell* const cell : cells) {
    const ZELListPtrZELMfName found = NamesAround(*cell, scope);
    if (wasPiece && cell->GetDimension() == 1 && IsOtherPiece(found, around, maker, scope)) continue;
    std::pair likeness(0, 0);
    for (ZELMfName* const name : found) {
      const bool isKnown = around.Locate(name) > 0;
      if (name->GetFeature() == maker) likeness.first += isKnown ? 1 : -1;
      else likeness.second += isKnown;
    }
    if (nearest.Size() && likeness < most) continue;
    if (likeness > most) nearest.RemoveAll();
    most = likeness;
    nearest.Append(cell);
  }
  return nearest;
}
