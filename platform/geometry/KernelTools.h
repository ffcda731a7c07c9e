#pragma once
#include "geometry/ZELBody.h"
#include <BRepAlgoAPI_BuilderAlgo.hxx>
#include <BRep_Builder.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Iterator.hxx>
#include <gp_Pln.hxx>

// What operators need around the algorithms of the geometric kernel.

// Shapes put together, each as it is oriented.
template <class Shapes = std::initializer_list<TopoDS_Shape>> TopoDS_Compound CompoundOf(const Shapes& shapes)
{
  TopoDS_Compound compound;
  BRep_Builder().MakeCompound(compound);
  for (const TopoDS_Shape& shape : shapes) BRep_Builder().Add(compound, shape);
  return compound;
}

TopTools_ListOfShape ListOf(const TopoDS_Shape&);

// A cell as its body orients it: the normal of a face then points into the matter.
TopoDS_Shape ShapeIn(ZELIn<ZELBody>, ZELIn<ZELCell>);

// The kernel would work out the places of edges in a plane again and again.
void DrawBordersOnPlanes(const TopoDS_Shape&);

// Cuts, splits or joins; for it points closer than the resolution are the same. The arguments stay as they are.
void RunBoolean(BRepAlgoAPI_BuilderAlgo&, const TopTools_ListOfShape& arguments, double resolution);

template <class Operation>
void RunBoolean(Operation& operation, const TopTools_ListOfShape& arguments, const TopTools_ListOfShape& tools, double resolution)
{
  operation.SetTools(tools);
  RunBoolean(operation, arguments, resolution);
}

// What an algorithm made of a cell: its pieces, or itself when it was left alone.
template <class Algorithm> TopTools_ListOfShape PiecesOf(const TopoDS_Shape& cell, Algorithm& algorithm)
{
  TopTools_ListOfShape pieces = algorithm.Modified(cell);
  if (pieces.IsEmpty()) pieces.Append(cell);
  return pieces;
}

// The same for all that a shape consists of: solids, faces, and free edges and vertices. Each piece comes once, turned as before.
TopoDS_Compound PiecesOfAll(const TopoDS_Shape&, BRepTools_History&);

// Where sheets only met within the resolution, their planes miss some of their corners: the tolerances have to say so. The corners of merged
// faces do not tell: each is compared with its plane.
void WidenTolerances(const TopoDS_Shape&);
void WidenTolerancesOfMerged(const TopoDS_Shape&);

// Where a point lies along the axes of a plane. The kernel makes a transformation for each point.
inline gp_XY PlaceIn(const gp_Pln& plane, const gp_Pnt& point)
{
  const gp_XYZ fromOrigin = point.XYZ() - plane.Location().XYZ();
  return {fromOrigin * plane.Position().XDirection().XYZ(), fromOrigin * plane.Position().YDirection().XYZ()};
}

// The edges of a face as it orients them. The kernel's explorer takes twice as long, and large sheets have hundreds.
template <class Visit> void VisitEdges(const TopoDS_Shape& face, const Visit& visit)
{
  for (TopoDS_Iterator wire(face); wire.More(); wire.Next())
    for (TopoDS_Iterator edge(wire.Value()); edge.More(); edge.Next()) visit(TopoDS::Edge(edge.Value()));
}

// The faces of a body that a shape may touch, oriented as in the body.
TopTools_ListOfShape FacesNear(ZELIn<ZELBody>, const TopoDS_Shape&);

// Whether the edge has a line as its curve. The kernel's adaptor takes ten times as long to say so.
bool RunsOnLine(const TopoDS_Edge&);

// The endless line or whole curve on which an edge runs, between these parameters.
Handle(Geom_Curve) WholeCurveOf(const TopoDS_Edge&, double& start, double& end);

// The edge that runs on such a curve from one vertex to another. The kernel's maker would look first whether they lie there.
TopoDS_Edge EdgeOn(const Handle(Geom_Curve)&, double start, double end, const TopoDS_Shape& from, const TopoDS_Shape& to, double tolerance);

// The direction of the edge as it is oriented, where it is nearest to the point.
ZELMathVector TangentAt(const TopoDS_Edge&, const ZELMathPoint&);

// The normal of the face as it is oriented, where it is nearest to the point.
ZELMathVector NormalAt(const TopoDS_Face&, const ZELMathPoint&);
ZELMathPoint MiddleOf(const TopoDS_Edge&);

double AreaOf(const TopoDS_Shape&);

// Some point in the face, away from its border. False where the kernel finds none.
bool FindInside(const TopoDS_Face&, gp_Pnt&, gp_Pnt2d& parameters);

// From a border edge of the face, at the point, into the face.
ZELMathDirection DirectionInto(const TopoDS_Face&, const TopoDS_Edge& border, const ZELMathPoint&);

// An edge or face turned to run, or to look, as the other does where they lie side by side.
TopoDS_Shape TurnedAs(const TopoDS_Shape& other, const TopoDS_Shape&);
