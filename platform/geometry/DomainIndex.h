#pragma once
#include "geometry/ZELMath.h"
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <vector>

// The kernel's types of cells, by dimension.
inline constexpr TopAbs_ShapeEnum kCellTypes[] = {TopAbs_VERTEX, TopAbs_EDGE, TopAbs_FACE, TopAbs_SOLID};

// Answers questions about the neighbours and places of a domain's cells. It is made at the first question and serves every body
// that holds the domain.
class DomainIndex
{
public:
  explicit DomainIndex(const TopoDS_Shape& domain);

  // The domain's cells of one dimension more that a cell bounds.
  const TopTools_ListOfShape& GetBounded(const TopoDS_Shape& cell) const;

  // The domain's vertices, edges or faces whose boxes meet the given one.
  std::vector<TopoDS_Shape> GetNear(const ZELMathBox&, int dimension) const;

private:
  struct Place
  {
    TopoDS_Shape cell;
    ZELMathBox box;
  };

  TopTools_ListOfShape solid;
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges, edgesAtVertices;
  std::vector<Place> places[3];                            // by dimension
  ZELMathBox all;
};
