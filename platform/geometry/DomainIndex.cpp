#include "geometry/DomainIndex.h"

DomainIndex::DomainIndex(const ZELDomain& domain) : highest(domain.GetDimension()), volume(domain.volume.Get())
{
  levels[highest].cells.Expect(domain.members.size());
  for (const auto& member : domain.members) levels[highest].cells.Add(member.cell.Get());
}

const DomainIndex::Level& DomainIndex::GetLevel(int dimension) const
{
  Level& level = levels[dimension];
  if (dimension >= highest || level.cells.GetCount() > 0) return level;

  const std::vector<ZELCell*>& above = GetCells(dimension + 1);
  std::vector<int> borders;                                // the numbers of all border cells, one cell above after the other
  borders.reserve(5 * above.size());
  level.cells.Expect(3 * above.size());                    // most faces have four edges, and share them
  for (const ZELCell* const cell : above)
    for (const auto& border : cell->GetBorder()) borders.push_back(level.cells.Add(border.Get()));

  level.ranges.resize(level.cells.GetCount());
  for (const int border : borders) ++level.ranges[border].end;
  for (int start = 0; Range& range : level.ranges) {
    const int count = range.end;
    range = {start, start};
    start += count;
  }
  level.bounded.resize(borders.size());
  for (auto border = borders.begin(); ZELCell* const cell : above)
    for (std::size_t count = cell->GetBorder().size(); count > 0; --count) {
      Range& range = level.ranges[*border++];
      if (range.begin == range.end || level.bounded[range.end - 1] != cell) level.bounded[range.end++] = cell;   // a seam is there twice
    }
  return level;
}

int DomainIndex::Find(const ZELCell& cell) const
{
  const int dimension = cell.GetDimension();
  return dimension > highest ? -1 : GetLevel(dimension).cells.Find(&cell);
}

std::span<ZELCell* const> DomainIndex::GetBounded(const ZELCell& cell) const
{
  const int dimension = cell.GetDimension();
  if (dimension >= highest) return {&volume, volume && dimension == highest ? 1U : 0U};
  const Level& level = GetLevel(dimension);
  const Range& range = level.ranges[level.cells.Find(&cell)];
  return {level.bounded.begin() + range.begin, level.bounded.begin() + range.end};
}

// What both have has its whole border in both.
std::vector<ZELCell*> DomainIndex::GetCellsNotIn(const ZELDomain* other) const
{
  CellNumbers found;
  const auto add = [&](ZELCell* cell) {
    if (!other || !other->IsCellIn(cell)) found.Add(cell);
  };
  for (ZELCell* const cell : GetCells(highest)) add(cell);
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
  std::vector<Place>& found = levels[dimension].places;
  if (!found.empty()) return found;
  const std::vector<ZELCell*>& cells = GetCells(dimension);
  found.reserve(cells.size());
  for (ZELCell* const cell : cells) found.emplace_back(cell, cell->GetLooseBox());
  return found;
}
