#include "geometry/DomainIndex.h"
#include <TopoDS_Iterator.hxx>

DomainIndex::DomainIndex(const TopTools_IndexedMapOfShape& domainShapes, const std::vector<ZELKept<ZELCell>>& domainCells) :
  shapes(domainShapes), cells(domainCells), bounded(cells.size())
{
  for (const auto& cell : cells) {
    if (cell) AppendToBorder(cell->GetShape(), cell.Get());
  }
}

// Wires and shells stand between the cells.
void DomainIndex::AppendToBorder(const TopoDS_Shape& shape, ZELCell* cell)
{
  for (TopoDS_Iterator part(shape, false, false); part.More(); part.Next()) {
    const TopAbs_ShapeEnum type = part.Value().ShapeType();
    if (type == TopAbs_WIRE || type == TopAbs_SHELL) {
      AppendToBorder(part.Value(), cell);
      continue;
    }
    std::vector<ZELCell*>& users = bounded[shapes.FindIndex(part.Value()) - 1];
    if (users.empty() || users.back() != cell) users.push_back(cell);          // a seam is there twice
  }
}

const std::vector<ZELCell*>& DomainIndex::GetBounded(const ZELCell& cell) const
{
  return bounded[shapes.FindIndex(cell.GetShape()) - 1];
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
  if (found.empty())
    for (const auto& cell : cells)
      if (cell && cell->GetDimension() == dimension) found.emplace_back(cell.Get(), cell->GetLooseBox());
  return found;
}
