#pragma once
#include "geometry/ShapeNumbers.h"
#include "geometry/ZELCell.h"
#include <span>

// The kernel's types of cells, by dimension.
inline constexpr TopAbs_ShapeEnum kCellTypes[] = {TopAbs_VERTEX, TopAbs_EDGE, TopAbs_FACE, TopAbs_SOLID};

// Answers questions about the neighbours and places of a domain's cells, for every body that holds the domain.
class DomainIndex
{
public:
  // The cells will have the numbers of their shapes: the domain may find them only now.
  DomainIndex(const TopoDS_Shape& domain, const std::vector<ZELKept<ZELCell>>& cells);

  // All cells that the domain consists of, as oriented in it. Wires and shells are none.
  const ShapeNumbers& GetShapes() const { return shapes; }

  // The domain's cells of one dimension more that a cell of it bounds.
  std::span<ZELCell* const> GetBounded(const ZELCell&) const;

  // The domain's vertices, edges or faces whose boxes meet the given one.
  std::vector<ZELCell*> GetNear(const ZELMathBox&, int dimension) const;
  const ZELMathBox& GetBox() const;                        // around all of them

private:
  struct Place
  {
    ZELCell* cell;
    ZELMathBox box;
  };

  struct Border                                            // by numbers
  {
    int part, bounded;
  };
  struct Range
  {
    int begin, end;
  };

  void Add(const TopoDS_Shape&, int bounded);
  void SortBorders() const;
  const std::vector<Place>& GetPlaces(int dimension) const;

  const std::vector<ZELKept<ZELCell>>& cells;
  ShapeNumbers shapes;

  mutable std::vector<Border> borders;                     // as they were met, until somebody asks for them
  mutable std::vector<ZELCell*> bounded;                   // then sorted, with a range for each cell
  mutable std::vector<Range> ranges;
  mutable std::vector<Place> places[3];                    // by dimension; found when they are first needed
  mutable ZELMathBox all;
};
