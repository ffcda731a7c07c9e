/*
 * Finds a domain's cells, their neighbours and their order from the cells that the domain lists.
 * Questions about lower dimensions climb through what a cell bounds until they reach listed cells,
 * or descend from these through their borders. GetCells keeps what it finds in `borders`, so the
 * first call for a dimension does the work, and const methods change that state. GetOrder supplies
 * the order by which GetBounded sorts, and kAbsent marks cells outside the domain.
 */
#include "geometry/DomainIndex.h"
#include <limits>

namespace {

constexpr DomainIndex::Order kAbsent = {std::numeric_limits<int>::max()};

}

DomainIndex::DomainIndex(const ZELDomain& domain) : highest(domain.GetDimension()), volume(domain.volume.Get())
{
  listed.Expect(domain.members.size());
  for (const auto& member : domain.members) listed.Add(member.cell.Get());
}

const std::vector<ZELCell*>& DomainIndex::GetCells(int dimension) const
{
  static const std::vector<ZELCell*> none;
  if (dimension >= highest) return dimension == highest ? listed.GetCells() : none;
  CellNumbers& cells = borders[dimension];
  if (cells.GetCount() > 0) return cells.GetCells();

  // Goes down one dimension at a time: for the vertices of listed faces the edges are found first
  // and kept as well. The two are separate lists, so adding to one leaves the reference to the
  // other valid.
  const std::vector<ZELCell*>& bounded = GetCells(dimension + 1);
  cells.Expect(3 * bounded.size());                        // most faces have four edges, and share them
  for (const ZELCell* const cell : bounded)
    for (const auto& border : cell->GetBorder()) cells.Add(border.Get());
  return cells.GetCells();
}

// An edge may bound the faces of many earlier results. Most questions are about one of the last.
bool DomainIndex::Contains(const ZELCell& cell) const
{
  const int dimension = cell.GetDimension();
  if (dimension >= highest) return &cell == volume || Find(cell) >= 0;
  const std::vector<ZELCell*>& bounded = cell.GetBounded();
  return std::any_of(bounded.rbegin(), bounded.rend(), [&](const ZELCell* each) { return Contains(*each); });
}

DomainIndex::Order DomainIndex::GetOrder(const ZELCell& cell) const
{
  const int dimension = cell.GetDimension();
  if (dimension >= highest) return Find(cell) < 0 ? kAbsent : Order{Find(cell)};
  Order first = kAbsent;
  for (const ZELCell* const bounded : cell.GetBounded()) {
    Order order = GetOrder(*bounded);
    // Without the second test an absent neighbour would get a position within its border, no
    // longer equal kAbsent and pass as found. For an edge at position 2 of face 4 and position 3
    // of face 1 the result is {1, 3, 0}, as the lower face number wins.
    if (order > first || order == kAbsent) continue;
    const auto isCell = [&](const auto& border) { return border.Get() == &cell; };
    order[highest - dimension] = static_cast<int>(std::ranges::find_if(bounded->GetBorder(), isCell) - bounded->GetBorder().begin());
    first = order;
  }
  return first;
}

std::vector<ZELCell*> DomainIndex::GetBounded(const ZELCell& cell) const
{
  if (cell.GetDimension() == highest && volume) return {volume};
  std::vector<std::pair<Order, ZELCell*>> ordered;
  ordered.reserve(cell.GetBounded().size());
  for (ZELCell* const bounded : cell.GetBounded())
    if (const Order order = GetOrder(*bounded); order != kAbsent) ordered.emplace_back(order, bounded);
  std::ranges::sort(ordered);
  std::vector<ZELCell*> found;
  found.reserve(ordered.size());
  for (const auto& [order, bounded] : ordered) found.push_back(bounded);
  return found;
}

// What both have has its whole border in both.
CellNumbers DomainIndex::GetCellsNotIn(const ZELDomain* other) const
{
  const DomainIndex* const others = other ? &other->GetIndex() : nullptr;
  CellNumbers found;
  const auto add = [&](ZELCell* cell) {
    if (!others || !others->Contains(*cell)) found.Add(cell);
  };
  for (ZELCell* const cell : listed.GetCells()) add(cell);
  // The list grows while it is read: new faces append their edges and these their vertices. An
  // index goes on working when the list moves in memory.
  for (int number = 0; number < found.GetCount(); ++number)
    for (const auto& border : found.GetCells()[number]->GetBorder()) add(border.Get());
  return found;
}

std::vector<ZELCell*> DomainIndex::GetNear(const ZELMathBox& box, int dimension) const
{
  if (dimension > highest || !GetBox().IsMeeting(box)) return {};
  if (dimension == highest) {
    std::vector<ZELCell*> near;
    for (const Place& place : places)
      if (place.box.IsMeeting(box)) near.push_back(place.cell);
    return near;
  }
  CellNumbers borders;
  // This relies on a cell's loose box reaching as far as its border: where the box of a face
  // misses the given one, its edges are not looked at.
  for (const ZELCell* const bounded : GetNear(box, dimension + 1))
    for (const auto& border : bounded->GetBorder())
      if (border->GetLooseBox().IsMeeting(box)) borders.Add(border.Get());
  return borders.GetCells();
}

const ZELMathBox& DomainIndex::GetBox() const
{
  if (!places.empty()) return all;
  places.reserve(listed.GetCount());
  for (ZELCell* const cell : listed.GetCells()) all.Add(places.emplace_back(cell, cell->GetLooseBox()).box);
  return all;
}
