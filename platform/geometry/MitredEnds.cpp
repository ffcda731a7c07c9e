/*
 * Recognises a skin swept along a line and finds the two planes in which it ends. Read takes the
 * direction from an edge between two faces, AddFace sorts the edges across it and their vertices
 * to end 0 or 1, and a plane is then laid through the points of each end. The skin is accepted
 * when at least one plane is oblique. Find and SlideInto rest on what Read has filled in.
 */
#include "geometry/MitredEnds.h"
#include "geometry/KernelTools.h"
#include <BRep_Tool.hxx>
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>
#include <algorithm>
#include <cmath>
#include <gp_Lin.hxx>
#include <vector>

namespace {

const double kResolution = 10 * Precision::Confusion();

gp_Vec ChordOf(const TopoDS_Edge& edge)
{
  return {BRep_Tool::Pnt(TopExp::FirstVertex(edge)), BRep_Tool::Pnt(TopExp::LastVertex(edge))};
}

// The cross product with a unit direction is the distance by which the chord strays sideways, so
// the limit is a length, not an angle.
bool RunsAlong(const TopoDS_Edge& edge, const gp_Dir& direction) { return ChordOf(edge).Crossed(direction).Magnitude() < kResolution; }

std::optional<gp_Pln> PlaneThrough(const std::vector<gp_Pnt>& points)
{
  const auto isFarther = [&](const gp_Pnt& a, const gp_Pnt& b) { return a.Distance(points[0]) < b.Distance(points[0]); };
  // The farthest points are taken to give the normal the least error. Points that coincide or lie
  // in one line give no plane.
  const gp_Pnt far = *std::max_element(points.begin(), points.end(), isFarther);
  if (far.Distance(points[0]) < kResolution) return std::nullopt;
  const gp_Lin line(points[0], gp_Vec(points[0], far));
  const auto isWider = [&](const gp_Pnt& a, const gp_Pnt& b) { return line.Distance(a) < line.Distance(b); };
  const gp_Pnt wide = *std::max_element(points.begin(), points.end(), isWider);
  if (line.Distance(wide) < kResolution) return std::nullopt;
  const gp_Pln plane(points[0], gp_Vec(points[0], far) ^ gp_Vec(points[0], wide));
  const bool isFlat = std::all_of(points.begin(), points.end(), [&](const gp_Pnt& point) { return plane.Distance(point) < kResolution; });
  return isFlat ? std::optional(plane) : std::nullopt;
}

}

std::optional<MitredEnds> MitredEnds::Of(const TopoDS_Shape& skin)
{
  MitredEnds ends;
  return ends.Read(skin) ? std::optional(ends) : std::nullopt;
}

// The faces meet in lines along the sweep. Each has one border at each end.
bool MitredEnds::Read(const TopoDS_Shape& skin)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  const TopoDS_Shape* joint = nullptr;
  for (int index = 1; index <= facesAtEdges.Extent() && !joint; ++index)
    if (facesAtEdges(index).Extent() == 2) joint = &facesAtEdges.FindKey(index);
  if (!joint || ChordOf(TopoDS::Edge(*joint)).Magnitude() < kResolution) return false;
  along = ChordOf(TopoDS::Edge(*joint));
  for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next())
    if (!AddFace(face.Current())) return false;

  std::vector<gp_Pnt> points[2];
  // Middles are taken as well as vertices, since an arc may have both ends in a plane and still
  // leave it.
  for (TopTools_DataMapOfShapeInteger::Iterator cell(ends); cell.More(); cell.Next()) {
    const bool isVertex = cell.Key().ShapeType() == TopAbs_VERTEX;
    points[cell.Value()].push_back(isVertex ? BRep_Tool::Pnt(TopoDS::Vertex(cell.Key())) : gp_Pnt(MiddleOf(TopoDS::Edge(cell.Key()))));
  }
  for (const int end : {0, 1}) {
    const std::optional<gp_Pln> plane = PlaneThrough(points[end]);
    // A plane parallel to the sweep is refused, since SlideInto divides by this product.
    if (!plane || std::abs(plane->Axis().Direction() * along) < Precision::Angular()) return false;
    planes[end] = *plane;
  }
  return std::any_of(planes.begin(), planes.end(), [&](const gp_Pln& end) { return !end.Axis().Direction().IsParallel(along, 1e-6); });
}

bool MitredEnds::AddFace(const TopoDS_Shape& face)
{
  std::vector<TopoDS_Edge> across;
  int borders = 0;
  for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next(), ++borders)
    if (!RunsAlong(TopoDS::Edge(edge.Current()), along)) across.push_back(TopoDS::Edge(edge.Current()));
  if (borders != 4 || across.size() != 2) return false;
  // Middles are compared because corners may mislead: with sides from 0 to 1 and from 10 to 11,
  // the near end has a corner at 10, beyond the far end's at 1, but the middles lie at 5 and 6.
  const bool isSecondFarther = gp_Vec(MiddleOf(across[0]), MiddleOf(across[1])) * along > 0;
  for (const int edge : {0, 1}) {
    const int end = (edge == 1) == isSecondFarther ? 1 : 0;
    ends.Bind(across[edge], end);
    for (const TopoDS_Vertex& vertex : {TopExp::FirstVertex(across[edge]), TopExp::LastVertex(across[edge])}) ends.Bind(vertex, end);
  }
  return true;
}

const gp_Pln* MitredEnds::Find(const TopoDS_Shape& cell) const
{
  const int* const end = ends.Seek(cell);
  return end ? &planes[*end] : nullptr;
}

gp_Pnt MitredEnds::SlideInto(const gp_Pln& end, const gp_Pnt& point) const
{
  const gp_Vec normal = end.Axis().Direction();
  // With the sweep along x and the plane x + y = 0, the point (5, 2, 0) moves by -7 to (-2, 2, 0).
  return point.Translated(along.XYZ() * (gp_Vec(point, end.Location()) * normal / (normal * along)));
}
