#pragma once
#include "geometry/CellNumbers.h"
#include "geometry/ZELDomain.h"
#include <array>
#include <span>

// The kernel's types of cells, by dimension.
inline constexpr TopAbs_ShapeEnum kCellTypes[] = {TopAbs_VERTEX, TopAbs_EDGE, TopAbs_FACE, TopAbs_SOLID};

// Answers questions about the neighbours and places of a domain's cells, for every body that holds the domain.
class DomainIndex
{
public:
  explicit DomainIndex(const ZELDomain&);

  // Vertices, edges or faces that the domain consists of, in its order.
  const std::vector<ZELCell*>& GetCells(int dimension) const { return GetLevel(dimension).cells.GetCells(); }
  int Find(const ZELCell&) const;                          // the number among these, from 0; -1 when absent

  // The domain's cells of one dimension more that a cell of it bounds.
  std::span<ZELCell* const> GetBounded(const ZELCell&) const;

  // The domain's faces, edges and vertices that another one does not have.
  std::vector<ZELCell*> GetCellsNotIn(const ZELDomain* other) const;

  // The domain's vertices, edges or faces whose boxes meet the given one.
  std::vector<ZELCell*> GetNear(const ZELMathBox&, int dimension) const;
  const ZELMathBox& GetBox() const;                        // around all of them

private:
  struct Place
  {
    ZELCell* cell;
    ZELMathBox box;
  };
  struct Range
  {
    int begin, end;
  };

  // The cells of one dimension. Each part of it is found when it is first needed.
  struct Level
  {
    CellNumbers cells;
    std::vector<ZELCell*> bounded;                         // of the next dimension, with a range for each cell
    std::vector<Range> ranges;
    std::vector<Place> places;
  };

  const Level& GetLevel(int dimension) const;
  const std::vector<Place>& GetPlaces(int dimension) const;

  const int highest;                                       // the dimension of the cells that the domain lists
  ZELCell* const volume;
  mutable std::array<Level, 3> levels;
  mutable ZELMathBox all;
};
