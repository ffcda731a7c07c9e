/*
 * Fills a bend whose inner radius is used up by the thickness of the sheet, so that its matter
 * reaches down to the axis. IsSharpBend must be asked first, for ThickenSharpBend takes the face
 * to be a cylinder. It has Thicken move the face to its outer side, sets a radial face on each
 * moved edge, lets the kernel make a solid of them all, and follows face and edges into that
 * solid.
 */
#include "geometry/SharpBend.h"
#include "geometry/KernelTools.h"
#include <BOPAlgo_MakerVolume.hxx>
#include <BRepAdaptor_Curve.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepGProp.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <GProp_GProps.hxx>
#include <GeomConvert.hxx>
#include <GeomFill.hxx>
#include <Geom_BSplineCurve.hxx>
#include <Geom_BSplineSurface.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <algorithm>

namespace {

// The oriented normal leads away from the axis when the cylinder is right-handed and the face
// forward, or neither. The result can be zero or negative: radius 2 with an inward normal gives -1
// at distance 3.
double RadiusAt(const TopoDS_Face& face, const gp_Cylinder& cylinder, double distance)
{
  const bool outwards = cylinder.Direct() == (face.Orientation() == TopAbs_FORWARD);
  return cylinder.Radius() + (outwards ? distance : -distance);
}

gp_Pnt OnLine(const gp_Lin& line, const gp_Pnt& point) { return ElCLib::Value(ElCLib::Parameter(line, point), line); }

// The face that all radii from an edge to the axis make.
TopoDS_Face RadialFace(const TopoDS_Edge& edge, const gp_Lin& axis)
{
  const BRepAdaptor_Curve rim(edge);
  const gp_Pnt start = rim.Value(rim.FirstParameter()), end = rim.Value(rim.LastParameter());
  const gp_Pnt axisStart = OnLine(axis, start), axisEnd = OnLine(axis, end);
  // An edge around the axis has one foot for both ends, and two radii close its sector. A line
  // along the axis needs a fourth side.
  const bool isSector = axisStart.IsEqual(axisEnd, Precision::Confusion());
  if (isSector || rim.GetType() == GeomAbs_Line) {
    BRepBuilderAPI_MakeWire outline(edge, BRepBuilderAPI_MakeEdge(end, axisEnd));
    if (!isSector) outline.Add(BRepBuilderAPI_MakeEdge(axisEnd, axisStart));
    outline.Add(BRepBuilderAPI_MakeEdge(axisStart, start));
    return BRepBuilderAPI_MakeFace(outline, true);
  }
  double first = 0, last = 0;
  const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, first, last);
  const Handle(Geom_BSplineCurve) rimCurve = GeomConvert::CurveToBSplineCurve(new Geom_TrimmedCurve(curve, first, last));
  const Handle(Geom_BSplineCurve) axisCurve = Handle(Geom_BSplineCurve)::DownCast(rimCurve->Copy());
  // Projection onto a line is affine, so moving the poles takes each point of the curve to its own
  // foot. Knots and weights stay equal, and the ruled surface consists of radii.
  for (int pole = 1; pole <= axisCurve->NbPoles(); ++pole) axisCurve->SetPole(pole, OnLine(axis, axisCurve->Pole(pole)));
  return BRepBuilderAPI_MakeFace(GeomFill::Surface(rimCurve, axisCurve), Precision::Confusion());
}

// The kernel gives the inside and the outside.
TopoDS_Shape InsideOf(const TopoDS_Shape& solids)
{
  for (TopExp_Explorer solid(solids, TopAbs_SOLID); solid.More(); solid.Next()) {
    GProp_GProps matter;
    BRepGProp::VolumeProperties(solid.Current(), matter);
    // The volume is signed: the solid that stands for the outside counts negative.
    if (matter.Mass() > 0) return solid.Current();
  }
  throw Standard_Failure("a bend without inner radius cannot be filled up to its axis");
}

}

bool IsSharpBend(const TopoDS_Face& face, double distance1, double distance2)
{
  const BRepAdaptor_Surface surface(face, false);
  if (surface.GetType() != GeomAbs_Cylinder) return false;
  const gp_Cylinder cylinder = surface.Cylinder();
  const double smallest = std::min(RadiusAt(face, cylinder, distance1), RadiusAt(face, cylinder, distance2));
  return smallest < ZELGetDefaultTolerance().GetLength();
}

ThickSkin ThickenSharpBend(const TopoDS_Face& face, double distance1, double distance2)
{
  const gp_Cylinder cylinder = BRepAdaptor_Surface(face, false).Cylinder();
  const bool firstIsOuter = RadiusAt(face, cylinder, distance1) > RadiusAt(face, cylinder, distance2);
  const double outer = firstIsOuter ? distance1 : distance2;
  // Equal distances only move the face and add no matter.
  const ThickSkin rim = Thicken(face, outer, outer);

  TopTools_ListOfShape faces;
  faces.Append(rim.first(face));
  TopTools_DataMapOfShapeShape sides;
  for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next()) {
    sides.Bind(edge.Current(), RadialFace(TopoDS::Edge(rim.first(edge.Current())), cylinder.Axis()));
    faces.Append(sides(edge.Current()));
  }
  // The radial faces were made one by one and do not share their radii. The kernel joins them, so
  // the images below are looked up among its pieces.
  BOPAlgo_MakerVolume filling;
  filling.SetArguments(faces);
  filling.Perform();

  // Only the outer side gets an image of the face; the inner one has shrunk to the axis.
  ThickSkin sheet;
  sheet.shape = InsideOf(filling.Shape());
  (firstIsOuter ? sheet.first : sheet.second).Bind(face, PiecesOf(rim.first(face), filling).First());
  for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next())
    sheet.sides.Bind(edge.Current(), PiecesOf(sides(edge.Current()), filling).First());
  return sheet;
}
