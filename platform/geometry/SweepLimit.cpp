/*
 * Ends a sweep at a surface or a body. The constructor makes the limit a shape and notes which way
 * is outwards. Cut splits the swept shape with it, records the history, and leaves out the pieces
 * that IsBeyond finds past the limit. A vertex of the far end among the rest shows that the limit
 * did not cut everything off.
 */
#include "geometry/SweepLimit.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include <BRepAlgoAPI_Splitter.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <IntCurvesFace_ShapeIntersector.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Face.hxx>

namespace {

// A surface comes first, then the only face of a body, then the geometry as a face; null when none
// fits.
ZELSurface_var FindSurface(const ZELGeometry_var& geometry, const ZELBody_var& body)
{
  if (const ZELSurface_var surface = geometry) return surface;
  ZELListPtrZELCell faces;
  if (body) body->GetAllCells(faces, 2);
  ZELFace_var face = geometry;
  if (faces.Size() == 1) face = ZELFace_var(faces[1]);
  return face ? face->GetSurface() : nullptr;
}

// A plane looks along the sweep, so that the edges there run as they do at a length, however the plane was drawn.
TopoDS_Shape LimitShape(const ZELGeometry_var& geometry, const ZELBody_var& body, const ZELMathDirection& direction)
{
  const ZELSurface_var surface = FindSurface(geometry, body);
  const bool isPlane = surface && surface->IsATypeOf(ZELGeometryType::Plane);
  // A body that gives no plane limits with its own faces. A plane is made anew, as wide as the
  // default limit.
  if (body && !isPlane) return body->GetShape();
  const double end = ZELSurface::DefaultLimit;
  const ZELSurLimits limits = isPlane ? ZELSurLimits({-end, -end}, {end, end}) : surface->GetLimits();
  const auto [low, high] = std::pair(limits.GetLow(), limits.GetHigh());
  // Reversing U turns the normal round. The limits of a plane are symmetric, so they still fit
  // afterwards.
  const bool isTurned = isPlane && ZELPlane_var(surface)->GetMathPlane().GetNormal() * direction < 0;
  return BRepBuilderAPI_MakeFace(isTurned ? surface->GetSurface()->UReversed() : surface->GetSurface(), low.u, high.u, low.v, high.v,
                                 Precision::Confusion());
}

gp_Pnt PointIn(const TopoDS_Shape& faceOrEdge)
{
  if (faceOrEdge.ShapeType() == TopAbs_EDGE) return MiddleOf(TopoDS::Edge(faceOrEdge));
  gp_Pnt point;
  gp_Pnt2d parameter;
  FindInside(TopoDS::Face(faceOrEdge), point, parameter);
  return point;
}

bool HaveCommonVertex(const TopoDS_Shape& shape, const TopoDS_Shape& other)
{
  TopTools_IndexedMapOfShape vertices;
  TopExp::MapShapes(shape, TopAbs_VERTEX, vertices);
  for (TopExp_Explorer vertex(other, TopAbs_VERTEX); vertex.More(); vertex.Next())
    if (vertices.Contains(vertex.Current())) return true;
  return false;
}

// The cells of the highest dimension that a swept profile has.
TopAbs_ShapeEnum PieceType(const TopoDS_Shape& swept)
{
  // Solids come first, since they contain faces as well.
  for (const TopAbs_ShapeEnum type : {TopAbs_SOLID, TopAbs_FACE})
    if (TopExp_Explorer(swept, type).More()) return type;
  return TopAbs_EDGE;
}

}

SweepLimit::SweepLimit(const ZELGeometry_var& geometry, const ZELBody_var& body, const ZELMathDirection& direction, bool isStart) :
  parent(ZELBody_var(geometry) ? nullptr : geometry), outwards(direction * (isStart ? -1 : 1)),
  shape(LimitShape(geometry, body, direction)) {}

// The point must not lie on the limit itself, as the end faces of a solid do.
bool SweepLimit::IsBeyond(const TopoDS_Shape& piece, double tolerance) const
{
  IntCurvesFace_ShapeIntersector limit;
  limit.Load(shape, tolerance);
  for (TopExp_Explorer part(piece, piece.ShapeType() == TopAbs_EDGE ? TopAbs_EDGE : TopAbs_FACE); part.More(); part.Next()) {
    // Parameters count outwards from the point, so a crossing behind it means that the point is
    // beyond. In an upward sweep with its end limit at height 10, a point at 12 meets it at -2 and
    // goes; one at 4 meets it at 6 and stays.
    limit.Perform(gp_Lin(PointIn(part.Current()), outwards), -Precision::Infinite(), Precision::Infinite());
    bool isOnLimit = false, isBeyond = false;
    for (int crossing = 1; crossing <= limit.NbPnt(); ++crossing) {
      isOnLimit |= std::abs(limit.WParameter(crossing)) <= tolerance;
      isBeyond |= limit.WParameter(crossing) < -tolerance;
    }
    // The first part off the limit decides for the whole piece, as the splitter leaves each piece
    // on one side. Without a crossing the piece stays.
    if (!isOnLimit) return isBeyond;
  }
  return false;
}

TopoDS_Shape SweepLimit::Cut(const TopoDS_Shape& swept, const TopoDS_Shape& farEnd, int info, double tolerance,
                             HistoryRecorder& history) const
{
  BRepAlgoAPI_Splitter splitter;
  // The limit is only the tool, so what sticks out of it beside the sweep does not get into the
  // result.
  RunBoolean(splitter, ListOf(swept), ListOf(shape), tolerance);

  TopTools_IndexedMapOfShape cells, limitFaces;
  TopExp::MapShapes(swept, cells);
  TopExp::MapShapes(shape, TopAbs_FACE, limitFaces);
  for (int index = 1; index <= cells.Extent(); ++index)
    for (const TopoDS_Shape& image : splitter.Modified(cells(index))) history.Add(cells(index), image, ZELHVTJournalItem::Modification);
  for (int index = 1; index <= limitFaces.Extent(); ++index)
    for (const TopoDS_Shape& end : splitter.Generated(limitFaces(index))) history.Add(parent, end, info);

  TopTools_ListOfShape kept;
  for (TopExp_Explorer piece(splitter.Shape(), PieceType(swept)); piece.More(); piece.Next())
    if (!IsBeyond(piece.Current(), tolerance)) kept.Append(piece.Current());
  // This needs the finished selection: a piece that passes beside too small a limit has no
  // crossing, was kept, and still holds vertices of the far end.
  if (HaveCommonVertex(CompoundOf(kept), farEnd)) ThrowInputError("LimitMissed");
  return CompoundOf(kept);
}
