#pragma once
#include <Geom_Plane.hxx>
#include <TopTools_DataMapOfShapeListOfShape.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Vertex.hxx>
#include <functional>

class ZELCell;
class ZELHVTJournalList;

// Draws faces and edges of a skin in their flat places. What they share they share there too.
class Unrolling
{
public:
  // Draws a border edge in its flat place.
  using Pen = std::function<Handle(Geom_Curve)(const TopoDS_Edge&)>;

  TopoDS_Face Lay(const TopoDS_Face&, const Handle(Geom_Plane)&, const Pen&);
  TopoDS_Edge Lay(const TopoDS_Edge&, const Handle(Geom_Curve)& flat);

  // Of a cell that was laid, or that borders one. A seam has two.
  TopTools_ListOfShape GetImages(const TopoDS_Shape&) const;

private:
  TopoDS_Vertex Lay(const TopoDS_Vertex&, const gp_Pnt& flat);
  void Remember(const TopoDS_Shape& cell, const TopoDS_Shape& image);

  TopTools_DataMapOfShapeListOfShape images;
};

// The flat copies of a cell get its attributes. The journal, which may be null, tells of them.
void HandOn(ZELCell&, const TopTools_ListOfShape& copies, ZELHVTJournalList*);
