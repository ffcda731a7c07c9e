#pragma once
#include "sheet-metal-geometry/FarHoles.h"
#include "sheet-metal-geometry/LocalBorder.h"
#include <BRepTools_History.hxx>
#include <BRepTools_ReShape.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS_Face.hxx>
#include <gp_Pnt.hxx>

// Cuts a solid out of others, or joins it to them. Only the faces near the place are intersected: on a large part this costs little more
// than on a small one. The others must not touch each other there.
//
// What became of each cell is asked as from the kernel's algorithms.
class ZEL_EXPORT LocalBoolean
{
public:
  enum Operation
  {
    Cut,
    Join
  };

  LocalBoolean(Operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool, double resolution,
               RelievedFaces* known = nullptr);

  const LocalBorder& GetResult() const { return result; }

  struct BorderPiece
  {
    TopoDS_Face face;
    gp_Pnt inside;
  };
  // Where the solids have a border on the same side: sheets in one plane cover each other there.
  const std::vector<BorderPiece>& GetCommonBorders() const { return common; }
  const std::vector<BorderPiece>& GetContacts() const { return opposite; }     // on opposite sides: where solids lie on each other
  const std::vector<BorderPiece>& GetCollisions() const { return collisions; } // of solids that were joined: inside another

  TopTools_ListOfShape Modified(const TopoDS_Shape& cell);
  TopTools_ListOfShape Generated(const TopoDS_Shape& cell);
  bool IsDeleted(const TopoDS_Shape& cell);

private:
  void Intersect(std::vector<LocalBorder>& borders, double resolution);
  TopTools_ListOfShape ChoosePieces(Operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool,
                                    const std::vector<LocalBorder>& borders);
  void KeepBorderTo(const TopoDS_Shape& argument);
  TopTools_ListOfShape RestoreBorder(const TopTools_ListOfShape& pieces) const;
  TopTools_ListOfShape Restore(const TopTools_ListOfShape& pieces) const;

  FarHoles holes;
  Handle(BRepTools_History) history;                       // of the intersection
  Handle(BRepTools_ReShape) originals;                     // in place of their copies; null when there are none
  TopTools_MapOfShape intersected, kept;                   // the cells that were intersected, and those that came out
  LocalBorder result;
  std::vector<BorderPiece> common, opposite, collisions;
};
