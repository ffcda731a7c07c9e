#pragma once
#include <BRepAlgoAPI_BuilderAlgo.hxx>
#include <BRepTools_ReShape.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopTools_MapOfShape.hxx>

// Cuts a small solid out of larger ones, or joins it to them. Only the faces near the small one are intersected: on a large part this costs
// little more than on a small one. The larger solids must not touch each other.
//
// What became of each cell is asked as from the kernel's algorithms.
class LocalBoolean
{
public:
  enum Operation
  {
    Cut,
    Join
  };

  LocalBoolean(Operation, const TopTools_ListOfShape& solids, const TopoDS_Shape& tool, double resolution);

  const TopoDS_Shape& Shape() const { return shape; }      // a compound of solids
  TopTools_ListOfShape Modified(const TopoDS_Shape& cell) { return Restore(algorithm.Modified(cell)); }
  TopTools_ListOfShape Generated(const TopoDS_Shape& cell) { return Restore(algorithm.Generated(cell)); }
  bool IsDeleted(const TopoDS_Shape& cell);

private:
  void RestoreBorder(const TopTools_ListOfShape& farFaces);
  TopTools_ListOfShape Restore(const TopTools_ListOfShape& pieces) const;

  BRepAlgoAPI_BuilderAlgo algorithm;
  Handle(BRepTools_ReShape) originals = new BRepTools_ReShape;                 // in place of their copies
  TopoDS_Shape shape;
  TopTools_IndexedMapOfShape intersected;                  // the cells that were intersected
  TopTools_MapOfShape kept;                                // and those that came out
};
