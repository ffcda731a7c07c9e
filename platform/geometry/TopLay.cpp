/*
 * Lays edges and points of one body onto the faces of another. Cells are projected where needed,
 * in closed form on a plane and by the kernel on other surfaces, and a Boolean then keeps the
 * parts that lie on the faces. ProjectAlong does this for each face of the support along a given
 * direction. ZELHybProject first tries the wire where it is and projects along normals only if
 * nothing was laid. Each step adds to the same recorder in the order in which it changes the
 * cells.
 */
#include "geometry/KernelTools.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepAlgoAPI_Common.hxx>
#include <BRepBuilderAPI_Copy.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepOffsetAPI_NormalProjection.hxx>
#include <BRepProj_Projection.hxx>
#include <BRep_Tool.hxx>
#include <GeomAPI_IntCS.hxx>
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <GeomProjLib.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeShape.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopoDS.hxx>

namespace {

TopTools_ListOfShape CellsOf(const TopoDS_Shape& shape)
{
  TopTools_ListOfShape cells;
  for (TopExp_Explorer edge(shape, TopAbs_EDGE); edge.More(); edge.Next()) cells.Append(edge.Current());
  // The last argument skips vertices inside edges. A wire of two edges and a loose point give
  // three cells; the ends of the edges are not listed.
  for (TopExp_Explorer vertex(shape, TopAbs_VERTEX, TopAbs_EDGE); vertex.More(); vertex.Next()) cells.Append(vertex.Current());
  return cells;
}

// The parts of edges and single vertices that lie on faces. They are copies: callers tell by an edge's identity whether it belongs
// to a border.
TopoDS_Shape Lay(const TopoDS_Shape& shape, const TopTools_ListOfShape& faces, double resolution, HistoryRecorder& recorder)
{
  const TopTools_ListOfShape cells = CellsOf(shape);
  // The Boolean needs both arguments and tools. ZELHybProject recognises the empty compound by its
  // number of children.
  if (cells.IsEmpty() || faces.IsEmpty()) return CompoundOf({});

  BRepAlgoAPI_Common common;
  RunBoolean(common, cells, faces, resolution);
  recorder.Record(common);
  const TopoDS_Compound laid = PiecesOfAll(CompoundOf(cells), *common.History());

  // False leaves the geometry shared, so only the topology is new. All pieces are copied in one
  // go, so edges that share a vertex still share it in the copy.
  BRepBuilderAPI_Copy copy(laid, false);
  TopTools_IndexedMapOfShape pieces;
  TopExp::MapShapes(laid, TopAbs_EDGE, pieces);
  TopExp::MapShapes(laid, TopAbs_VERTEX, pieces);
  // Links each piece to its copy; without this step the journal would end at pieces that are not
  // in the result.
  for (int index = 1; index <= pieces.Extent(); ++index)
    recorder.Add(pieces(index), copy.ModifiedShape(pieces(index)), ZELHVTJournalItem::Modification);
  return copy.Shape();
}

// Exact, where the kernel's projections make free curves of lines and arcs.
TopoDS_Shape ProjectOnPlane(const TopoDS_Shape& shape, const gp_Pln& plane, const gp_Dir& direction, HistoryRecorder& recorder)
{
  const gp_Dir normal = plane.Axis().Direction();
  // The product of the unit vectors is the sine of the angle between direction and plane. It is
  // also the divisor below, which must not come near zero.
  if (std::abs(direction.Dot(normal)) < ZELGetDefaultTolerance().GetAngle()) return CompoundOf({});  // it never gets there

  // One image per vertex, made before the edges, so that neighbouring edges share their projected
  // ends. Both maps are filled in the same order, and one index serves for both.
  TopTools_IndexedDataMapOfShapeShape ends;
  TopTools_IndexedMapOfShape vertices;
  TopExp::MapShapes(shape, TopAbs_VERTEX, vertices);
  for (int index = 1; index <= vertices.Extent(); ++index) {
    const gp_Pnt point = BRep_Tool::Pnt(TopoDS::Vertex(vertices(index)));
    // For the plane z = 0 with normal (0,0,1), a point at height 5 and the direction (0,0,-1),
    // this is -5 / -1 = 5, which ends at height 0. A negative distance is valid: the point then
    // moves against the direction.
    const double distance = gp_Vec(point, plane.Location()).Dot(normal) / direction.Dot(normal);
    ends.Add(vertices(index), BRepBuilderAPI_MakeVertex(point.Translated(gp_Vec(direction) * distance)).Vertex());
    recorder.Add(vertices(index), ends(index), ZELHVTJournalItem::Modification);
  }

  TopoDS_Compound projected = CompoundOf({});
  for (const TopoDS_Shape& cell : CellsOf(shape)) {
    if (cell.ShapeType() == TopAbs_VERTEX) {
      BRep_Builder().Add(projected, ends.FindFromKey(cell));
      continue;
    }
    // First and last vertex are taken along the curve, regardless of the edge's orientation, which
    // is put back when the new edge is added.
    const TopoDS_Vertex start = TopoDS::Vertex(ends.FindFromKey(TopExp::FirstVertex(TopoDS::Edge(cell))));
    const TopoDS_Vertex end = TopoDS::Vertex(ends.FindFromKey(TopExp::LastVertex(TopoDS::Edge(cell))));
    double first = 0, last = 0;
    const Handle(Geom_Curve) curve = BRep_Tool::Curve(TopoDS::Edge(cell), first, last);
    // False lets the projected curve have parameters of its own, so the old range no longer fits
    // it. The vertices bound the new edge instead.
    BRepBuilderAPI_MakeEdge edge(GeomProjLib::ProjectOnPlane(curve, new Geom_Plane(plane), direction, false), start, end);
    if (!edge.IsDone()) continue;                          // it runs along the direction
    recorder.Add(cell, edge.Edge(), ZELHVTJournalItem::Modification);
    BRep_Builder().Add(projected, edge.Edge().Oriented(cell.Orientation()));
  }
  return projected;
}

// Works on one cell at a time, so that the caller can tell which cell an image comes from. A point
// is projected on the whole surface beneath the face and may land outside its borders; Lay removes
// such images afterwards.
TopoDS_Shape ProjectByKernel(const TopoDS_Shape& cell, const TopoDS_Face& face, const gp_Dir* direction)
{
  if (cell.ShapeType() == TopAbs_VERTEX) {
    const gp_Pnt point = BRep_Tool::Pnt(TopoDS::Vertex(cell));
    const Handle(Geom_Surface) surface = BRep_Tool::Surface(face);
    // NearestPoint raises an exception if the point has no projection on the surface.
    if (!direction) return BRepBuilderAPI_MakeVertex(GeomAPI_ProjectPointOnSurf(point, surface).NearestPoint());
    // The line has no ends, so images come from both sides of the point: one through the middle of
    // a sphere gives two vertices.
    const GeomAPI_IntCS crossings(new Geom_Line(point, *direction), surface);
    std::vector<TopoDS_Shape> vertices;
    for (int number = 1; number <= crossings.NbPoints(); ++number)
      vertices.push_back(BRepBuilderAPI_MakeVertex(crossings.Point(number)).Vertex());
    return CompoundOf(vertices);
  }
  if (direction) return BRepProj_Projection(cell, face, *direction).Shape();
  BRepOffsetAPI_NormalProjection projection(face);
  projection.Add(cell);
  projection.Build();
  return projection.Projection();
}

// Without a direction along the normals of the face.
TopoDS_Shape Project(const TopoDS_Shape& shape, const TopoDS_Face& face, const gp_Dir* direction, HistoryRecorder& recorder)
{
  // False skips the limits of the face, since only the kind of surface and its plane are needed.
  const BRepAdaptor_Surface surface(face, false);
  if (surface.GetType() == GeomAbs_Plane) {
    const gp_Dir normal = surface.Plane().Axis().Direction();
    // The sign of the normal does not matter here, because ProjectOnPlane moves points either way.
    return ProjectOnPlane(shape, surface.Plane(), direction ? *direction : normal, recorder);
  }
  TopoDS_Compound projected = CompoundOf({});
  for (const TopoDS_Shape& cell : CellsOf(shape)) {
    const TopoDS_Shape images = ProjectByKernel(cell, face, direction);
    // Takes only images of the cell's own kind, so the vertices of a projected edge are not added
    // as single points.
    for (TopExp_Explorer image(images, cell.ShapeType()); image.More(); image.Next()) {
      recorder.Add(cell, image.Current(), ZELHVTJournalItem::Modification);
      BRep_Builder().Add(projected, image.Current());
    }
  }
  return projected;
}

class ProjectAlong : public ZELTopOperator
{
public:
  ProjectAlong(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> projected, ZELIn<ZELBody> target,
               const gp_Dir& along) :
    ZELTopOperator(factory, topData), body(projected.Get()), support(target.Get()), direction(along) {}

private:
  int RunOperator() override
  {
    HistoryRecorder recorder(GetFactory(), GetJournal());
    const TopoDS_Shape shape = body->GetShape();
    recorder.Input(shape);
    TopoDS_Compound result = CompoundOf({});
    for (TopExp_Explorer face(support->GetShape(), TopAbs_FACE); face.More(); face.Next()) {
      const TopoDS_Shape projected = Project(shape, TopoDS::Face(face.Current()), &direction, recorder);
      // Each image is laid only on the face it was projected on. A point above two stacked plates,
      // projected straight down, thus yields a point on each.
      BRep_Builder().Add(result, Lay(projected, ListOf(face.Current()), GetResolution(), recorder));
    }
    SetResult(result, recorder);
    return 0;
  }

  ZELBody_var body, support;
  gp_Dir direction;
};

}

ZELHybProject::ZELHybProject(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> laid, ZELIn<ZELBody> target) :
  ZELTopOperator(factory, topData), wire(laid.Get()), support(target.Get()) {}

int ZELHybProject::RunOperator()
{
  HistoryRecorder recorder(GetFactory(), GetJournal());
  TopoDS_Shape shape = wire->GetShape();
  recorder.Input(shape);
  TopoDS_Shape laid = Lay(shape, GetFacesNear(shape), GetResolution(), recorder);

  const ZELListPtrZELCell faces = CellsOf(support, 2);
  // Projection serves one face only; with several faces an empty result stays empty.
  if (laid.NbChildren() == 0 && faces.Size() == 1) {
    shape = Project(shape, TopoDS::Face(faces[1]->GetShape()), nullptr, recorder);
    // The faces are looked up again because the shape has moved since the first attempt.
    laid = Lay(shape, GetFacesNear(shape), GetResolution(), recorder);
  }
  SetResult(laid, recorder);
  return 0;
}

TopTools_ListOfShape ZELHybProject::GetFacesNear(const TopoDS_Shape& shape) const
{
  TopTools_ListOfShape faces;
  for (const TopoDS_Shape& face : FacesNear(support, shape)) {
    // An empty list of covered faces means no restriction. The lookup compares cells, so each face
    // is first turned into its cell by the factory.
    if (coveredFaces.Size() == 0 || coveredFaces.Locate(GetFactory()->GetCell(face).Get())) faces.Append(face);
  }
  return faces;
}

ZELHybProject* ZELCreateTopPoseSur(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> wire,
                                   ZELIn<ZELBody> support)
{
  return factory && wire && support ? new ZELHybProject(factory, topData, wire, support) : nullptr;
}

ZELTopOperator* ZELCreateTopProject(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body,
                                    ZELIn<ZELBody> support, const ZELMathDirection& direction)
{
  return factory && body && support ? new ProjectAlong(factory, topData, body, support, direction) : nullptr;
}
