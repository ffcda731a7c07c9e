#include "geometry/DomainIndex.h"
#include "geometry/Boxes.h"
#include <TopExp.hxx>
#include <TopTools_IndexedMapOfShape.hxx>

DomainIndex::DomainIndex(const TopoDS_Shape& domain)
{
  if (domain.IsNull()) return;
  if (domain.ShapeType() == TopAbs_SOLID) solid.Append(domain);
  TopExp::MapShapesAndUniqueAncestors(domain, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  TopExp::MapShapesAndUniqueAncestors(domain, TopAbs_VERTEX, TopAbs_EDGE, edgesAtVertices);

  for (int dimension = 0; dimension <= 2; ++dimension) {
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(domain, kCellTypes[dimension], cells);
    for (int number = 1; number <= cells.Extent(); ++number) {
      all.Add(places[dimension].emplace_back(cells(number), LooseBox(cells(number))).box);
    }
  }
}

const TopTools_ListOfShape& DomainIndex::GetBounded(const TopoDS_Shape& cell) const
{
  static const TopTools_ListOfShape none;
  const TopTools_ListOfShape* found = nullptr;
  switch (cell.ShapeType()) {
    case TopAbs_VERTEX: found = edgesAtVertices.Seek(cell); break;
    case TopAbs_EDGE: found = facesAtEdges.Seek(cell); break;
    case TopAbs_FACE: found = &solid; break;
    default: break;
  }
  return found ? *found : none;
}

std::vector<TopoDS_Shape> DomainIndex::GetNear(const ZELMathBox& box, int dimension) const
{
  if (!all.IsMeeting(box)) return {};
  std::vector<TopoDS_Shape> near;
  for (const Place& place : places[dimension]) {
    if (place.box.IsMeeting(box)) near.push_back(place.cell);
  }
  return near;
}
