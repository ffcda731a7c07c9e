/*
 * Builds a solid sheet from a skin by moving its cells along the face normals and closing the
 * border with plane sides. Grow hands a copy of the skin to the builder class, which moves
 * vertices first, then edges between the moved vertices, then faces bounded by the moved edges;
 * each step looks up the results of the one before in a shared map of images. A vertex or edge
 * that does not fit ends the work with false. Between mitred ends the edges are drawn anew instead
 * of being shifted.
 */
#include "geometry/BendSheet.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/MitredEnds.h"
#include <BRepBuilderAPI_Copy.hxx>
#include <BRepLib.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <GeomLib_Tool.hxx>
#include <GeomProjLib.hxx>
#include <Geom_Circle.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <Geom_Ellipse.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <gp_Circ.hxx>
#include <gp_Cylinder.hxx>
#include <gp_Elips.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <IntAna_QuadQuadGeo.hxx>
#include <Precision.hxx>
#include <ShapeFix_ShapeTolerance.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <cmath>
#include <numbers>

namespace {

// The plane or cylinder on which a face lies.
class Ground
{
public:
  explicit Ground(const TopoDS_Face& face)
  {
    const Handle(Geom_Surface) surface = BRep_Tool::Surface(face);
    plane = Handle(Geom_Plane)::DownCast(surface);
    cylinder = Handle(Geom_CylindricalSurface)::DownCast(surface);
    const Handle(Geom_ElementarySurface) either = Handle(Geom_ElementarySurface)::DownCast(surface);
    // Both the sense of the face and the handedness of the frame turn the normal, so it points
    // outwards just when they agree: a reversed face on a left-handed frame looks outwards again.
    if (*this) isOutwards = either->Position().Direct() == (face.Orientation() != TopAbs_REVERSED);
  }

  explicit operator bool() const { return plane || cylinder; }
  bool IsPlane() const { return !plane.IsNull(); }

  // Along the oriented normal of the face.
  gp_Vec GetNormal(const gp_Pnt& point) const
  {
    const gp_Ax3& frame = plane ? plane->Position() : cylinder->Position();
    const gp_Vec axis = frame.Direction(), fromAxis(frame.Location(), point);
    const gp_Vec normal = plane ? axis : fromAxis - axis * (fromAxis * axis);
    return normal.Normalized() * (isOutwards ? 1 : -1);
  }

  bool Contains(const gp_Pnt& point) const
  {
    const double distance = plane ? plane->Pln().Distance(point) : gp_Lin(cylinder->Axis()).Distance(point) - cylinder->Radius();
    return std::abs(distance) < Precision::Confusion();
  }

  Handle(Geom_Surface) Move(double distance) const
  {
    if (plane) return Handle(Geom_Surface)::DownCast(plane->Translated(GetNormal(plane->Location()) * distance));
    // The axis stays and the radius alone changes: radius 5 moved by 2 becomes 7 when the normal
    // points outwards and 3 when it points inwards.
    return new Geom_CylindricalSurface(cylinder->Position(), cylinder->Radius() + (isOutwards ? distance : -distance));
  }

  // A line, or an arc around the axis of a bend, in either sense; null for every other curve.
  Handle(Geom_Curve) Move(const Handle(Geom_Curve)& curve, double distance) const
  {
    if (const Handle(Geom_Line) line = Handle(Geom_Line)::DownCast(curve))
      return Handle(Geom_Curve)::DownCast(line->Translated(GetNormal(line->Position().Location()) * distance));
    const Handle(Geom_Circle) arc = Handle(Geom_Circle)::DownCast(curve);
    if (!arc || !cylinder || !arc->Axis().IsParallel(cylinder->Axis(), Precision::Angular())) return nullptr;
    if (gp_Lin(cylinder->Axis()).Distance(arc->Location()) > Precision::Confusion()) return nullptr;
    return new Geom_Circle(arc->Position(), arc->Radius() + (isOutwards ? distance : -distance));
  }

  // The moved bend, with its seam far from a point on it; and the arc or ellipse in which a plane cuts it.
  Handle(Geom_CylindricalSurface) MoveBend(double distance, const gp_Pnt& point) const
  {
    const Handle(Geom_CylindricalSurface) moved = Handle(Geom_CylindricalSurface)::DownCast(Move(distance));
    gp_Ax3 frame = moved->Position();
    // The point comes to lie at u = pi, half a turn from the seam, so a bend with its middle there
    // does not cross u = 0.
    frame.SetXDirection(GetNormal(point) * (isOutwards ? -1 : 1));
    moved->SetPosition(frame);
    return moved;
  }
  Handle(Geom_Conic) CutBend(double distance, const gp_Pln& plane) const
  {
    const gp_Cylinder moved = Handle(Geom_CylindricalSurface)::DownCast(Move(distance))->Cylinder();
    const IntAna_QuadQuadGeo cut(plane, moved, Precision::Angular(), Precision::Confusion());
    if (cut.TypeInter() == IntAna_Circle) return new Geom_Circle(cut.Circle(1));
    return cut.TypeInter() == IntAna_Ellipse ? new Geom_Ellipse(cut.Ellipse(1)) : nullptr;
  }

private:
  Handle(Geom_Plane) plane;
  Handle(Geom_CylindricalSurface) cylinder;
  bool isOutwards = true;                                  // the normal points away from the axis, or along that of a plane
};

// Good for one Build, after which solid, images and sides hold the result. It keeps references to
// the skin and the ends, so both must outlive it.
class BendSheet
{
public:
  BendSheet(const TopoDS_Shape& grown, double growth, const std::optional<MitredEnds>& mitres) : skin(grown), distance(growth), ends(mitres)
  {
    // An edge lists a face once for each time the face uses it, which later reveals a seam; a
    // vertex lists each face once.
    TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
    TopExp::MapShapesAndUniqueAncestors(skin, TopAbs_VERTEX, TopAbs_FACE, facesAtVertices);
  }

  // False when the skin is none that can be grown so.
  bool Build()
  {
    builder.MakeShell(shell);
    for (int index = 1; index <= facesAtVertices.Extent(); ++index)
      if (!MoveVertex(TopoDS::Vertex(facesAtVertices.FindKey(index)), facesAtVertices(index))) return false;
    for (int index = 1; index <= facesAtEdges.Extent(); ++index)
      if (!MoveEdge(TopoDS::Edge(facesAtEdges.FindKey(index)), facesAtEdges(index))) return false;
    for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next()) {
      // The faces of the solid must look out of it. When it grows along the normals, the skin's
      // own face is turned round and the moved one keeps its sense; against them it is the
      // reverse.
      const TopoDS_Face start = TopoDS::Face(distance > 0 ? face.Current().Reversed() : face.Current());
      builder.Add(shell, start);
      builder.Add(shell, MoveFace(TopoDS::Face(face.Current())).Oriented(TopAbs::Reverse(start.Orientation())));
      // An edge with one face lies on the border. The side runs along it in the opposite sense to
      // the skin's face, as neighbours in a closed shell must.
      for (TopExp_Explorer edge(start, TopAbs_EDGE); edge.More(); edge.Next())
        if (facesAtEdges.FindFromKey(edge.Current()).Extent() == 1)
          AddSide(TopoDS::Edge(edge.Current().Reversed()), TopoDS::Face(face.Current()));
    }
    shell.Closed(true);
    builder.MakeSolid(solid);
    builder.Add(solid, shell);
    if (ends) BRepLib::SameParameter(solid, Precision::Confusion(), true);     // a bend ends in ellipses there
    return true;
  }

  TopoDS_Solid solid;
  TopTools_DataMapOfShapeShape images, sides;

private:
  // Faces that touch there must look the same way; planes between mitred ends may have a sharp corner. Where they meet within a larger
  // tolerance the kernel's offset mends the joint.
  bool MoveVertex(const TopoDS_Vertex& vertex, const TopTools_ListOfShape& faces)
  {
    const gp_Pnt point = BRep_Tool::Pnt(vertex);
    if (BRep_Tool::Tolerance(vertex) > 10 * Precision::Confusion()) return false;
    gp_Vec move;
    for (const TopoDS_Shape& face : faces) {
      const Ground ground(TopoDS::Face(face));
      if (!ground || !ground.Contains(point)) return false;
      const gp_Vec own = ground.GetNormal(point) * distance;
      if (face.IsSame(faces.First())) move = own;
      else if ((own - move).Magnitude() > Precision::Confusion()) {
        if (!ends || !ground.IsPlane() || !Ground(TopoDS::Face(faces.First())).IsPlane()) return false;
        // The move must reach the full distance along both normals. With distance 2 and normals 60
        // degrees apart, (2, 0) and (1, 1.73) add up to (3, 1.73); the factor 4 / (4 + 2) makes
        // that (2, 1.15), which is 2 along each normal.
        move = (own + move) * (distance * distance / (distance * distance + own * move));
      }
    }
    gp_Pnt moved = point.Translated(move);
    if (ends) moved = ends->SlideInto(*ends->Find(vertex), moved);
    TopoDS_Vertex image;
    builder.MakeVertex(image, moved, BRep_Tool::Tolerance(vertex));
    images.Bind(vertex, image);
    return true;
  }

  bool MoveEdge(const TopoDS_Edge& edge, const TopTools_ListOfShape& faces)
  {
    const bool isSeam = faces.Extent() == 2 && faces.First().IsSame(faces.Last());
    if (BRep_Tool::Degenerated(edge) || faces.Extent() > 2 || isSeam) return false;
    double start = 0, end = 0;
    const Handle(Geom_Curve) curve = WholeCurveOf(edge, start, end);
    const Ground ground(TopoDS::Face(faces.First()));
    // Without ends one face is enough to move the edge, since the vertices have shown that its
    // neighbour moves alike. The shifted curve keeps start and end; Redraw sets both anew.
    const Handle(Geom_Curve) moved = ends ? Redraw(edge, ground, start, end) : ground.Move(curve, distance);
    if (moved.IsNull() || (!ends && curve->IsPeriodic() && start >= 2 * std::numbers::pi)) return false;
    const TopoDS_Shape &from = images(TopExp::FirstVertex(edge)), &to = images(TopExp::LastVertex(edge));
    images.Bind(edge, EdgeOn(moved, start, end, from, to, BRep_Tool::Tolerance(edge)));
    return true;
  }

  // Between mitred ends: from one moved vertex to the other, on a bend in the plane of its end. Null when nothing is left of a line.
  Handle(Geom_Curve) Redraw(const TopoDS_Edge& edge, const Ground& ground, double& start, double& end) const
  {
    const TopoDS_Vertex vertices[] = {TopExp::FirstVertex(edge), TopExp::LastVertex(edge)};
    const gp_Pnt before[] = {BRep_Tool::Pnt(vertices[0]), BRep_Tool::Pnt(vertices[1])};
    const gp_Pnt after[] = {BRep_Tool::Pnt(TopoDS::Vertex(images(vertices[0]))), BRep_Tool::Pnt(TopoDS::Vertex(images(vertices[1])))};
    const gp_Pln* const plane = ends->Find(edge);
    if (!plane || ground.IsPlane()) {
      start = 0;
      end = after[0].Distance(after[1]);
      // When the ends eat up the whole edge, its moved vertices pass each other and the product
      // turns negative: a length of 10 that loses 6 at each end comes out as -2.
      return gp_Vec(before[0], before[1]) * gp_Vec(after[0], after[1]) > 0 ? new Geom_Line(after[0], gp_Vec(after[0], after[1])) : nullptr;
    }
    const Handle(Geom_Conic) arc = ground.CutBend(distance, *plane);
    if (arc.IsNull()) return nullptr;
    const gp_Pnt middle = MiddleOf(edge);
    // The two chords over the middle show in which sense the edge turns. The cut may run the other
    // way round, and then start to end would cover the rest of the ellipse.
    if ((gp_Vec(before[0], middle) ^ gp_Vec(middle, before[1])) * arc->Axis().Direction() < 0) arc->Reverse();
    GeomLib_Tool::Parameter(arc, after[0], Precision::Confusion(), start);
    GeomLib_Tool::Parameter(arc, after[1], Precision::Confusion(), end);
    // The parameters lie within one turn, so an arc across 0 gets its end raised: 6 to 0.5 becomes
    // 6 to 6.78.
    if (end < start) end += 2 * std::numbers::pi;
    return Handle(Geom_Curve)(arc);
  }

  TopoDS_Edge FindEnd(const TopoDS_Face& face) const
  {
    // The face must have an edge in a mitred end, for the loop stops at nothing else.
    TopExp_Explorer edge(face, TopAbs_EDGE);
    while (!ends->Find(edge.Current())) edge.Next();
    return TopoDS::Edge(edge.Current());
  }

  TopoDS_Face MoveFace(const TopoDS_Face& face)
  {
    const Ground ground(face);
    TopoDS_Face image;
    const bool isRedrawn = ends && !ground.IsPlane();
    const Handle(Geom_Surface) surface = isRedrawn ? ground.MoveBend(distance, MiddleOf(FindEnd(face))) : ground.Move(distance);
    builder.MakeFace(image, surface, BRep_Tool::Tolerance(face));
    for (TopoDS_Iterator loop(face.Oriented(TopAbs_FORWARD)); loop.More(); loop.Next()) {
      TopoDS_Wire border;
      builder.MakeWire(border);
      for (TopoDS_Iterator edge(loop.Value().Oriented(TopAbs_FORWARD)); edge.More(); edge.Next()) {
        const TopoDS_Edge moved = TopoDS::Edge(images(edge.Value()).Oriented(edge.Value().Orientation()));
        builder.Add(border, moved);
        if (ground.IsPlane()) continue;                    // a bend keeps its parameters
        double start = 0, end = 0;
        // Without mitres the move changes the radius of the cylinder but not its frame, so a point
        // keeps its angle and height, and the old curve in u and v fits the new surface.
        Handle(Geom2d_Curve) onBend = BRep_Tool::CurveOnSurface(TopoDS::Edge(edge.Value()), face, start, end);
        if (isRedrawn) {
          const Handle(Geom_Curve) curve = WholeCurveOf(moved, start, end);
          // The turned seam has shifted u and the end has another shape, so here the curve is
          // projected anew.
          onBend = GeomProjLib::Curve2d(curve, start, end, surface);
        }
        builder.UpdateEdge(moved, onBend, image, BRep_Tool::Tolerance(moved));
      }
      border.Closed(true);
      builder.Add(image, border.Oriented(loop.Value().Orientation()));
    }
    images.Bind(face, image.Oriented(face.Orientation()));
    return image;
  }

  // From a vertex to its image.
  TopoDS_Edge Rise(const TopoDS_Vertex& vertex)
  {
    // Two sides meet at a border vertex and must share one edge there, or the shell would stay
    // open between them.
    if (const TopoDS_Shape* known = rises.Seek(vertex)) return TopoDS::Edge(*known);
    const TopoDS_Vertex image = TopoDS::Vertex(images(vertex));
    const gp_Pnt start = BRep_Tool::Pnt(vertex), end = BRep_Tool::Pnt(image);
    const Handle(Geom_Line) line = new Geom_Line(start, gp_Vec(start, end));
    const TopoDS_Edge rise = EdgeOn(line, 0, start.Distance(end), vertex, image, Precision::Confusion());
    rises.Bind(vertex, rise);
    return rise;
  }

  // The plane between a border edge, which runs so that the sheet is on its left, and its image.
  void AddSide(const TopoDS_Edge& edge, const TopoDS_Face& face)
  {
    double start = 0, end = 0;
    gp_Pnt point;
    gp_Vec along;
    WholeCurveOf(edge, start, end)->D1((start + end) / 2, point, along);
    if (edge.Orientation() == TopAbs_REVERSED) along.Reverse();
    // The sign of the distance keeps this right for both directions of growth. An edge along x
    // with growth along z gives x ^ z = -y, while the sheet lies towards +y.
    gp_Vec outwards = along ^ (Ground(face).GetNormal(point) * distance);
    if (const gp_Pln* const mitre = ends ? ends->Find(edge) : nullptr) {
      const gp_Vec normal = mitre->Axis().Direction();
      // The plane of a mitred end is given; the vector computed above only picks which of its two
      // normals looks out of the sheet.
      outwards = normal * outwards > 0 ? normal : -normal;
    }
    TopoDS_Face side;
    builder.MakeFace(side, new Geom_Plane(point, outwards), Precision::Confusion());
    TopoDS_Wire border;
    builder.MakeWire(border);
    // Once round: along the edge, up at its last vertex, back along the image and down at its
    // first. The vertices are taken in the sense of the edge as oriented.
    builder.Add(border, edge);
    builder.Add(border, Rise(TopExp::LastVertex(edge, true)));
    builder.Add(border, images(edge).Oriented(TopAbs::Reverse(edge.Orientation())));
    builder.Add(border, Rise(TopExp::FirstVertex(edge, true)).Reversed());
    border.Closed(true);
    builder.Add(side, border);
    builder.Add(shell, side);
    sides.Bind(edge, side);
  }

  const TopoDS_Shape& skin;
  const double distance;
  const std::optional<MitredEnds>& ends;                   // without them the sheet ends at right angles to the skin
  BRep_Builder builder;
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges, facesAtVertices;
  TopTools_DataMapOfShapeShape rises;
  TopoDS_Shell shell;
};

std::optional<ThickSkin> Grow(const TopoDS_Shape& skin, double distance, bool isMitred)
{
  // The sheet contains the cells of the skin, and their tolerances may change below, so it is
  // built on a copy and the caller's cells stay as they are. The geometry itself is shared.
  BRepBuilderAPI_Copy copy(skin, false);
  std::optional<MitredEnds> ends;
  if (isMitred) {
    ends = MitredEnds::Of(copy.Shape());
    if (!ends) return std::nullopt;
    ShapeFix_ShapeTolerance().SetTolerance(copy.Shape(), Precision::Confusion());        // the cut that mitred it left wide ones
  }
  BendSheet sheet(copy.Shape(), distance, ends);
  if (!sheet.Build()) {
    if (isMitred) ThrowInputError("NoMitre");
    return std::nullopt;
  }
  ThickSkin grown{sheet.solid, {}, {}, {}};
  // The maps are keyed by the caller's cells, not by the copies. A cell shared by several faces
  // comes up again and binds the same values; only border edges have a side.
  for (const TopAbs_ShapeEnum type : {TopAbs_FACE, TopAbs_EDGE, TopAbs_VERTEX}) {
    for (TopExp_Explorer cell(skin, type); cell.More(); cell.Next()) {
      const TopoDS_Shape copied = copy.ModifiedShape(cell.Current());
      grown.first.Bind(cell.Current(), copied);
      grown.second.Bind(cell.Current(), sheet.images(copied));
      if (const TopoDS_Shape* side = sheet.sides.Seek(copied)) grown.sides.Bind(cell.Current(), *side);
    }
  }
  return grown;
}

}

std::optional<ThickSkin> GrowBendSheet(const TopoDS_Shape& skin, double distance) { return Grow(skin, distance, false); }

std::optional<ThickSkin> GrowMitredSheet(const TopoDS_Shape& skin, double distance) { return Grow(skin, distance, true); }
