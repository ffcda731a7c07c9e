#include "geometry/DomainIndex.h"
#include <TopoDS_Iterator.hxx>

DomainIndex::DomainIndex(const TopoDS_Shape& domain, const std::vector<ZELKept<ZELCell>>& domainCells) : cells(domainCells)
{
  if (domain.IsNull()) return;
  const int faces = domain.ShapeType() == TopAbs_SOLID ? TopoDS_Iterator(domain).Value().NbChildren() : domain.NbChildren();
  shapes.Expect(7 * faces);                                // most have four edges, and share them
  borders.reserve(14 * faces);
  Add(domain, -1);
}

// In the kernel's order. Wires and shells stand between the cells.
void DomainIndex::Add(const TopoDS_Shape& shape, int around)
{
  if (std::ranges::find(kCellTypes, shape.ShapeType()) != std::end(kCellTypes)) {
    const int known = shapes.GetCount(), number = shapes.Add(shape);
    if (around >= 0) borders.push_back({number, around});
    if (number < known || shape.ShapeType() == TopAbs_VERTEX) return;
    around = number;
  }
  for (TopoDS_Iterator part(shape); part.More(); part.Next()) Add(part.Value(), around);
}

void DomainIndex::SortBorders() const
{
  ranges.resize(shapes.GetCount());
  for (const Border& border : borders) ++ranges[border.part].end;
  for (int start = 0; Range& range : ranges) {
    const int count = range.end;
    range = {start, start};
    start += count;
  }
  bounded.resize(borders.size());
  for (const Border& border : std::exchange(borders, {})) {
    Range& range = ranges[border.part];
    ZELCell* const cell = cells[border.bounded].Get();
    if (range.begin == range.end || bounded[range.end - 1] != cell) bounded[range.end++] = cell;     // a seam is there twice
  }
}

std::span<ZELCell* const> DomainIndex::GetBounded(const ZELCell& cell) const
{
  if (ranges.empty()) SortBorders();
  const Range& range = ranges[shapes.Find(cell.GetShape())];
  return {bounded.begin() + range.begin, bounded.begin() + range.end};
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
  for (int dimension = 2; dimension >= 0 && all.IsEmpty(); --dimension)
    for (const Place& place : GetPlaces(dimension)) all.Add(place.box);
  return all;
}

const std::vector<DomainIndex::Place>& DomainIndex::GetPlaces(int dimension) const
{
  std::vector<Place>& found = places[dimension];
  if (!found.empty()) return found;
  const auto isMeant = [&](const auto& cell) { return cell->GetDimension() == dimension; };
  found.reserve(std::ranges::count_if(cells, isMeant));
  for (const auto& cell : cells)
    if (isMeant(cell)) found.emplace_back(cell.Get(), cell->GetLooseBox());
  return found;
}
