#pragma once
#include "geometry/ZELMath.h"
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <vector>

// Answers questions about the neighbours and the places of a domain's cells. It is made at the first question and serves every
// body that holds the domain.
class DomainIndex
{
public:
  explicit DomainIndex(const TopoDS_Shape& domain);

  // The cells of one dimension more at an edge or vertex; empty for any other shape.
  const TopTools_ListOfShape& GetUsers(const TopoDS_Shape& cell) const;

  const ZELMathBox& GetBox() const { return box; }

  // The domain's edges or faces whose boxes meet the given one.
  std::vector<TopoDS_Shape> GetShapesIn(const ZELMathBox&, TopAbs_ShapeEnum) const;

private:
  struct Place
  {
    TopoDS_Shape shape;
    ZELMathBox box;
  };

  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges, edgesAtVertices;
  std::vector<Place> vertices, edges, faces;
  ZELMathBox box;
};
