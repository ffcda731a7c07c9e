#include "geometry/DomainIndex.h"
#include <climits>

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

std::array<int, 3> DomainIndex::GetOrder(const ZELCell& cell) const
{
  const int dimension = cell.GetDimension();
  if (dimension >= highest) return {Find(cell)};
  std::array<int, 3> first{INT_MAX};
  for (const ZELCell* const bounded : cell.GetBounded()) {
    if (!Contains(*bounded)) continue;
    std::array<int, 3> order = GetOrder(*bounded);
    const auto isCell = [&](const auto& border) { return border.Get() == &cell; };
    order[highest - dimension] = static_cast<int>(std::ranges::find_if(bounded->GetBorder(), isCell) - bounded->GetBorder().begin());
    first = std::min(first, order);
  }
  return first;
}

std::vector<ZELCell*> DomainIndex::GetBounded(const ZELCell& cell) const
{
  if (cell.GetDimension() == highest && volume) return {volume};
  std::vector<std::pair<std::array<int, 3>, ZELCell*>> ordered;
  for (ZELCell* const bounded : cell.GetBounded())
    if (bounded->GetDimension() <= highest && Contains(*bounded)) ordered.emplace_back(GetOrder(*bounded), bounded);
  std::ranges::sort(ordered);
  std::vector<ZELCell*> found;
  for (const auto& [order, bounded] : ordered) found.push_back(bounded);
  return found;
}

// What both have has its whole border in both.
std::vector<ZELCell*> DomainIndex::GetCellsNotIn(const ZELDomain* other) const
{
  CellNumbers found;
  const auto add = [&](ZELCell* cell) {
    if (!other || !other->IsCellIn(cell)) found.Add(cell);
  };
  for (ZELCell* const cell : listed.GetCells()) add(cell);
  for (int number = 0; number < found.GetCount(); ++number)
    for (const auto& border : found.GetCells()[number]->GetBorder()) add(border.Get());
  return found.GetCells();
}

std::vector<ZELCell*> DomainIndex::GetNear(const ZELMathBox& box, int dimension) const
{
  std::vector<ZELCell*> near;
  if (!GetBox().IsMeeting(box)) return near;
  for (const Place& place : GetPlaces(dimension)) {
    if (place.box.IsMeeting(box)) near.push_back(place.cell);
  }
  return near;
}

// The cells of the highest dimension contain the others.
const ZELMathBox& DomainIndex::GetBox() const
{
  if (all.IsEmpty())
    for (const Place& place : GetPlaces(highest)) all.Add(place.box);
  return all;
}

const std::vector<DomainIndex::Place>& DomainIndex::GetPlaces(int dimension) const
{
  std::vector<Place>& found = places[dimension];
  if (!found.empty()) return found;
  const std::vector<ZELCell*>& cells = GetCells(dimension);
  found.reserve(cells.size());
  for (ZELCell* const cell : cells) found.emplace_back(cell, cell->GetLooseBox());
  return found;
}
