#pragma once
#include "geometry/CellNumbers.h"
#include "geometry/ZELDomain.h"
#include <array>

// The kernel's types of cells, by dimension.
inline constexpr TopAbs_ShapeEnum kCellTypes[] = {TopAbs_VERTEX, TopAbs_EDGE, TopAbs_FACE, TopAbs_SOLID};

// Answers questions about the neighbours and places of a domain's cells, for every body that holds the domain.
//
// Large parts get a new domain at every feature. Therefore only the cells that it lists are numbered, and border cells are found
// from what they bound.
class DomainIndex
{
public:
  explicit DomainIndex(const ZELDomain&);

  // Vertices, edges or faces that the domain consists of, in its order.
  const std::vector<ZELCell*>& GetCells(int dimension) const;

  int Find(const ZELCell& cell) const { return listed.Find(&cell); }           // among those that the domain lists; -1 when absent
  bool Contains(const ZELCell&) const;

  // Sorts the domain's cells of one dimension: they come with the first that they bound.
  using Order = std::array<int, 3>;
  Order GetOrder(const ZELCell&) const;

  // The domain's cells of one dimension more that a cell of it bounds, in their order.
  std::vector<ZELCell*> GetBounded(const ZELCell&) const;

  // The domain's faces, edges and vertices that another one does not have.
  CellNumbers GetCellsNotIn(const ZELDomain* other) const;

  // The domain's vertices, edges or faces whose boxes meet the given one.
  std::vector<ZELCell*> GetNear(const ZELMathBox&, int dimension) const;
  const ZELMathBox& GetBox() const;                        // around all of them

private:
  struct Place
  {
    ZELCell* cell;
    ZELMathBox box;
  };

  const std::vector<Place>& GetPlaces(int dimension) const;

  const int highest;                                       // the dimension of the cells that the domain lists
  ZELCell* const volume;
  CellNumbers listed;
  mutable std::array<CellNumbers, 2> borders;              // all others, by dimension; found when they are first needed, as the places are
  mutable std::array<std::vector<Place>, 3> places;
  mutable ZELMathBox all;
};
