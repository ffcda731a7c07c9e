#pragma once
#include "sheet-metal-geometry/FarHoles.h"
#include <BRepTools_History.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Edge.hxx>
#include <vector>

// Splits the faces of a skin along edges that lie on them. Some of the edges are borders of another skin: the pieces over which that
// one lies are told from those that stay.
class SkinCut
{
public:
  struct Edge
  {
    TopoDS_Shape shape;
    int keepSide = 0;                                      // what stays where it bounds no other skin: 1 is left of it, 0 both sides
  };
  SkinCut(const TopTools_ListOfShape& faces, const std::vector<Edge>& edges, const TopoDS_Shape& otherSkin, double resolution,
          bool hasBend = true, RelievedFaces* known = nullptr);                // the bend is in the other skin

  // Each piece is turned as its face was.
  const TopTools_ListOfShape& GetKept() const { return kept; }
  const TopTools_ListOfShape& GetCovered() const { return covered; }
  int GetClosedHoles() const { return closedHoles; }       // that lie wholly or partly in what is covered

  // Where an edge now bounds what stays.
  struct Border
  {
    TopoDS_Shape edge, face;                               // as they were given
    TopoDS_Edge part;                                      // runs as the border of the piece does: with that on its left
  };
  const std::vector<Border>& GetBorders() const { return borders; }

  TopTools_ListOfShape GetPieces(const TopoDS_Shape& edge) const;              // of one that was given

  // What became of the faces and of the edges is asked as from the kernel's algorithms.
  TopTools_ListOfShape Modified(const TopoDS_Shape& cell);
  TopTools_ListOfShape Generated(const TopoDS_Shape& cell);
  bool IsDeleted(const TopoDS_Shape& cell);

private:
  void Split(const TopTools_ListOfShape& faces, const std::vector<Edge>& edges, double resolution);
  void AddNeighbours(const std::vector<Border>& ends);

  FarHoles holes;
  Handle(BRepTools_History) history;                       // of the intersection
  TopTools_ListOfShape kept, covered;
  std::vector<Border> borders;
  int closedHoles = 0;
};
