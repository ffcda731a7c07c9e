#pragma once
#include "geometry/ZELCell.h"
#include <TopTools_IndexedMapOfShape.hxx>
#include <vector>

// The kernel's types of cells, by dimension.
inline constexpr TopAbs_ShapeEnum kCellTypes[] = {TopAbs_VERTEX, TopAbs_EDGE, TopAbs_FACE, TopAbs_SOLID};

// Answers questions about the neighbours and places of a domain's cells. It is made at the first question and serves every body
// that holds the domain.
class DomainIndex
{
public:
  // The shapes that the domain consists of, and the cell for each of them, null for wires and shells.
  DomainIndex(const TopTools_IndexedMapOfShape& shapes, const std::vector<ZELKept<ZELCell>>& cells);

  // The domain's cells of one dimension more that a cell of it bounds.
  const std::vector<ZELCell*>& GetBounded(const ZELCell&) const;

  // The domain's vertices, edges or faces whose boxes meet the given one.
  std::vector<ZELCell*> GetNear(const ZELMathBox&, int dimension) const;
  const ZELMathBox& GetBox() const;                        // around all of them

private:
  struct Place
  {
    ZELCell* cell;
    ZELMathBox box;
  };

  void AppendToBorder(const TopoDS_Shape&, ZELCell*);
  const std::vector<Place>& GetPlaces(int dimension) const;

  const TopTools_IndexedMapOfShape& shapes;
  const std::vector<ZELKept<ZELCell>>& cells;
  std::vector<std::vector<ZELCell*>> bounded;              // by the cell's number among the shapes
  mutable std::vector<Place> places[3];                    // by dimension; found when they are first needed
  mutable ZELMathBox all;
};
