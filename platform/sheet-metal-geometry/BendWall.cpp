#include "sheet-metal-geometry/BendWall.h"
#include "geometry/Boxes.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/FarHoles.h"
#include "sheet-metal-geometry/PlanarRegion.h"
#include <BRepAlgoAPI_Common.hxx>
#include <BRepBndLib.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <ElCLib.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <deque>

namespace {

constexpr double kBeside = 0.01;                           // from a line, well inside any wall

bool AreSame(const gp_Pln& plane, const gp_Pln& other, double resolution)
{
  return plane.Axis().Direction().IsEqual(other.Axis().Direction(), 1e-5) && plane.Distance(other.Location()) < resolution;
}

}

std::vector<BendWall> BendWall::FindIn(ZELIn<ZELBody> skin)
{
  std::vector<BendWall> walls;
  const double resolution = skin->GetFactory()->GetResolution();
  ZELListPtrZELCell faces;
  skin->GetAllCells(faces, 2);
  for (ZELCell* const cell : faces) {
    const TopoDS_Shape face = ShapeIn(skin, cell);
    const BRepAdaptor_Surface surface(TopoDS::Face(face), false);
    if (surface.GetType() != GeomAbs_Plane) continue;
    const gp_Pnt origin = surface.Plane().Location();
    const gp_Pln plane(origin, ZELMathDirection(NormalAt(TopoDS::Face(face), origin)));
    auto wall = std::ranges::find_if(walls, [&](const BendWall& other) { return AreSame(other.plane, plane, resolution); });
    if (wall == walls.end()) {
      wall = walls.emplace(wall);
      wall->plane = plane;
    }
    wall->faces.Append(face);
  }
  return walls;
}

std::vector<BendWall::Span> BendWall::GetSpans(const gp_Lin& line, double resolution) const
{
  Bnd_Box box;
  for (const TopoDS_Shape& face : faces) BRepBndLib::Add(face, box);
  if (box.IsOut(line)) return {};
  const double middle = ElCLib::Parameter(line, Middle(box.CornerMin(), box.CornerMax()));
  const double reach = std::sqrt(box.SquareExtent()) + 1;  // beyond the wall on both sides
  const TopoDS_Shape stretch = BRepBuilderAPI_MakeEdge(line, middle - reach, middle + reach);
  BRepAlgoAPI_Common common;
  RunBoolean(common, ListOf(stretch), FarHoles(LooseBox(stretch)).Leave(faces), resolution);

  std::vector<Span> spans;
  for (TopExp_Explorer edge(common.Shape(), TopAbs_EDGE); edge.More(); edge.Next()) {
    const auto parameterOf = [&](const TopoDS_Vertex& vertex) { return ElCLib::Parameter(line, BRep_Tool::Pnt(vertex)); };
    const TopoDS_Edge& inside = TopoDS::Edge(edge.Current());
    const auto [low, high] = std::minmax({parameterOf(TopExp::FirstVertex(inside)), parameterOf(TopExp::LastVertex(inside))});
    spans.push_back({low, high});
  }
  std::ranges::sort(spans, {}, &Span::low);
  return spans;
}

std::vector<BendWall::Span> BendWall::GetBorders(const gp_Lin& line, const gp_Dir& onwards, double resolution) const
{
  std::deque<PlanarRegion> regions;
  for (const TopoDS_Shape& face : faces) regions.emplace_back(face);
  std::vector<Span> borders = GetSpans(line, resolution);
  std::erase_if(borders, [&](const Span& span) {
    const gp_Pnt beside = ElCLib::Value((span.low + span.high) / 2, line).Translated(gp_Vec(onwards) * kBeside);
    return std::ranges::none_of(regions, [&](const PlanarRegion& region) { return region.Contains(beside); });
  });
  return borders;
}
