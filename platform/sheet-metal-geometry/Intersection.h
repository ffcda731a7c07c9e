#pragma once
#include <BRepAlgoAPI_BuilderAlgo.hxx>
#include <TopTools_DataMapOfShapeListOfShape.hxx>
#include <memory>

// Splits shapes where they meet, so that they have in common the cells in which they touch. The cells of one shape are not compared with
// each other.
//
// What became of each cell is asked as from the kernel's algorithms.
class Intersection
{
public:
  void Run(const TopTools_ListOfShape& shapes, double resolution);

  TopTools_ListOfShape Modified(const TopoDS_Shape& cell) const;

private:
  TopTools_DataMapOfShapeListOfShape images;
  std::unique_ptr<BRepAlgoAPI_BuilderAlgo> algorithm;      // when the shapes do more than touch
};
