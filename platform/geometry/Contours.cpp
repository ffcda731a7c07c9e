/*
 * Gathers the closed wires of a shape, finds the plane in which they lie and turns them into faces
 * with holes. FacesInside lets PlanarWires work out areas and nesting where the surface is a plane
 * and the wires can be read; everything else goes to FacesInsideCurves, which asks the kernel.
 * Both make one Region of each wire and leave it to Nest to decide which are faces and which are
 * holes. Whether one wire is inside another is handed to Nest as a function of two positions in
 * the caller's list, so each Region remembers its own.
 */
#include "geometry/Contours.h"
#include "geometry/Boxes.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarWires.h"
#include <BOPTools_AlgoTools3D.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepCheck_Wire.hxx>
#include <BRepLib_FindSurface.hxx>
#include <BRep_Tool.hxx>
#include <Geom_Plane.hxx>
#include <IntTools_Context.hxx>
#include <ShapeFix_Edge.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Vertex.hxx>

namespace {

ZELUnicodeString PlaceOf(const TopoDS_Vertex& vertex)
{
  return ZELMathPoint(BRep_Tool::Pnt(vertex)).GetText();
}

// What a single wire encloses.
struct Region
{
  TopoDS_Face face;
  double area;
  std::size_t wire;
  int depth = 0;                                           // the number of wires around it
};

TopoDS_Wire WireOf(const TopoDS_Shape& face)
{
  return TopoDS::Wire(TopExp_Explorer(face, TopAbs_WIRE).Current());
}

// Each region that is inside another makes a hole in it, or fills its hole.
std::vector<TopoDS_Shape> Nest(std::vector<Region> regions, const std::function<bool(std::size_t, std::size_t)>& isInside)
{
  // The largest come first, so whatever may surround a region has its depth and its face before
  // the region's turn. Equal areas keep the order of the wires.
  std::ranges::stable_sort(regions, std::greater(), &Region::area);
  std::vector<TopoDS_Shape> faces;
  std::vector<std::size_t> around(regions.size());         // the face that surrounds or fills a region
  for (std::size_t index = 0; index < regions.size(); ++index) {
    Region& region = regions[index];
    for (std::size_t larger = 0; larger < index; ++larger) {
      if (!isInside(region.wire, regions[larger].wire)) continue;
      // Three nested wires of areas 100, 50 and 10 get the depths 0, 1 and 2: the first makes face
      // 0, the second is a hole in it, and the third makes face 1 within that hole.
      region.depth = regions[larger].depth + 1;            // the last one is the smallest
      around[index] = around[larger];
    }
    if (region.depth % 2 == 1) BRep_Builder().Add(faces[around[index]], WireOf(region.face).Reversed());
    else {
      around[index] = faces.size();
      faces.push_back(region.face);
    }
  }
  return faces;
}

// Of wires with any curves on any surface.
std::vector<TopoDS_Shape> FacesInsideCurves(const std::vector<TopoDS_Wire>& wires, const Handle(Geom_Surface)& surface)
{
  const Handle(IntTools_Context) context = new IntTools_Context;
  std::vector<Region> regions;
  std::vector<ZELMathBox> boxes;
  std::vector<gp_Pnt> points;
  for (const TopoDS_Wire& wire : wires) {
    if (!surface->IsKind(STANDARD_TYPE(Geom_Plane)))
      for (TopExp_Explorer edge(wire, TopAbs_EDGE); edge.More(); edge.Next())
        ShapeFix_Edge().FixAddPCurve(TopoDS::Edge(edge.Current()), surface, TopLoc_Location(), false);
    const TopoDS_Face face = BRepBuilderAPI_MakeFace(surface, wire, true);

    TopoDS_Edge first, second;
    if (BRepCheck_Wire(WireOf(face)).SelfIntersect(face, first, second) != BRepCheck_NoError)
      ThrowInputError("CrossingContour", {PlaceOf(TopExp::FirstVertex(first))});
    gp_Pnt2d parameter;
    // One inner point stands for its whole wire, which holds while different wires do not cross.
    // Nest asks only whether the smaller of two is in the larger, so a larger one's point may well
    // lie inside a smaller one.
    BOPTools_AlgoTools3D::PointInFace(face, points.emplace_back(), parameter, context);
    regions.push_back({face, AreaOf(face), regions.size()});
    boxes.push_back(LooseBox(face));
  }
  return Nest(regions, [&](std::size_t wire, std::size_t other) {
    return boxes[other].IsContaining(points[wire]) && context->IsValidPointForFace(points[wire], regions[other].face, Precision::Confusion());
  });
}

}

std::vector<TopoDS_Wire> ClosedWires(const TopoDS_Shape& shape)
{
  std::vector<TopoDS_Wire> wires;
  for (const TopoDS_Shape& part : ConnectedParts(shape)) {
    if (part.ShapeType() != TopAbs_WIRE) continue;
    wires.push_back(TopoDS::Wire(part));
    if (BRep_Tool::IsClosed(part)) continue;
    TopoDS_Vertex start, end;
    TopExp::Vertices(wires.back(), start, end);
    ThrowInputError("OpenContour", {PlaceOf(end), PlaceOf(start)});
  }
  return wires;
}

std::vector<TopoDS_Shape> FacesInside(const std::vector<TopoDS_Wire>& wires, const Handle(Geom_Surface)& surface)
{
  const Handle(Geom_Plane) plane = Handle(Geom_Plane)::DownCast(surface);
  const std::optional<PlanarWires> drawn = plane ? PlanarWires::Read(wires, plane->Pln()) : std::nullopt;
  if (!drawn || !drawn->AreClear()) return FacesInsideCurves(wires, surface);

  std::vector<Region> regions;
  for (const TopoDS_Wire& wire : wires) {
    // The sign tells the direction: a wire with the area -20 runs clockwise about the normal, is
    // reversed, and counts with 20 when the regions are sorted.
    const double area = drawn->GetArea(regions.size());
    const TopoDS_Wire border = area < 0 ? TopoDS::Wire(wire.Reversed()) : wire;
    regions.push_back({BRepBuilderAPI_MakeFace(surface, border, false), std::abs(area), regions.size()});
  }
  return Nest(regions, std::bind_front(&PlanarWires::IsInside, &*drawn));
}

Handle(Geom_Surface) FindPlane(const std::vector<TopoDS_Wire>& wires, double tolerance)
{
  const BRepLib_FindSurface found(CompoundOf(wires), tolerance, true);
  if (!found.Found()) return nullptr;

  const Handle(Geom_Plane) plane = Handle(Geom_Plane)::DownCast(found.Surface());
  // Needs at least one wire. The kernel turns the wire if it runs clockwise about the plane's
  // normal; a changed orientation therefore shows that the plane has to be flipped instead.
  const TopoDS_Face inside = BRepBuilderAPI_MakeFace(plane, wires.front(), true);
  if (WireOf(inside).Orientation() != wires.front().Orientation()) plane->UReverse();
  return Handle(Geom_Surface)(plane);
}
