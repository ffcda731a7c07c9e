#include "geometry/SharpBend.h"
#include <BRepAdaptor_Curve2d.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <BRepPrimAPI_MakeRevol.hxx>
#include <BRepTools.hxx>
#include <ElSLib.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <algorithm>
#include <cmath>

namespace {

constexpr double kResolution = 0.001;

double RadiusAt(const TopoDS_Face& face, const gp_Cylinder& cylinder, double distance)
{
  const bool outwards = cylinder.Direct() == (face.Orientation() == TopAbs_FORWARD);
  return cylinder.Radius() + (outwards ? distance : -distance);
}

}

bool IsSharpBend(const TopoDS_Face& face, double distance1, double distance2)
{
  const BRepAdaptor_Surface surface(face, false);
  if (surface.GetType() != GeomAbs_Cylinder) return false;
  const gp_Cylinder cylinder = surface.Cylinder();
  return std::min(RadiusAt(face, cylinder, distance1), RadiusAt(face, cylinder, distance2)) < kResolution;
}

ThickSkin ThickenSharpBend(const TopoDS_Face& face, double distance1, double distance2)
{
  const gp_Cylinder cylinder = BRepAdaptor_Surface(face, false).Cylinder();
  double start = 0, end = 0, low = 0, high = 0;
  BRepTools::UVBounds(face, start, end, low, high);
  const double radius1 = RadiusAt(face, cylinder, distance1), radius2 = RadiusAt(face, cylinder, distance2);

  // A radius is swept along the axis, then turned about it.
  const gp_Pnt centre = ElSLib::CylinderValue(start, low, cylinder.Position(), 0);
  const gp_Pnt rim = ElSLib::CylinderValue(start, low, cylinder.Position(), std::max(radius1, radius2));
  const TopoDS_Edge radius = BRepBuilderAPI_MakeEdge(centre, rim);
  BRepPrimAPI_MakePrism section(radius, gp_Vec(cylinder.Axis().Direction()) * (high - low), true);
  const gp_Dir turn = cylinder.XAxis().Direction() ^ cylinder.YAxis().Direction();
  BRepPrimAPI_MakeRevol sector(section.Shape(), gp_Ax1(centre, turn), end - start, true);

  ThickSkin sheet;
  sheet.shape = sector.Shape();
  (radius1 > radius2 ? sheet.first : sheet.second)
    .Bind(face, sector.Generated(section.Generated(TopExp::LastVertex(radius)).First()).First());

  for (TopExp_Explorer edges(face, TopAbs_EDGE); edges.More(); edges.Next()) {
    const TopoDS_Edge& edge = TopoDS::Edge(edges.Current());
    const BRepAdaptor_Curve2d curve(edge, face);
    const gp_Pnt2d middle = curve.Value((curve.FirstParameter() + curve.LastParameter()) / 2);
    const auto isAt = [](double a, double b) { return std::abs(a - b) < Precision::Confusion(); };
    if (isAt(middle.X(), start)) sheet.sides.Bind(edge, sector.FirstShape());
    else if (isAt(middle.X(), end)) sheet.sides.Bind(edge, sector.LastShape());
    else if (isAt(middle.Y(), low)) sheet.sides.Bind(edge, sector.Generated(section.FirstShape()).First());
    else if (isAt(middle.Y(), high)) sheet.sides.Bind(edge, sector.Generated(section.LastShape()).First());
    else throw Standard_Failure("a bend without inner radius must end straight and have no holes");
  }
  return sheet;
}
