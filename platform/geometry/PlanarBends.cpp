/*
 * Rounds straight edges between plane faces of a skin by pieces of cylinders. Each Add works out
 * where a bend touches its two walls and stores that as a corner, or returns false and stores
 * nothing. Build then cuts the walls along all contact lines in one run of the splitter, drops the
 * strips next to the edges and puts cylinder faces in their place. Generated and IsDeleted tell
 * what became of the old cells, so they have their answers after Build.
 */
#include "geometry/PlanarBends.h"
#include "geometry/BendCylinder.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "runtime/ZELMsgCatalog.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <GeomAPI_IntCS.hxx>
#include <Geom_Plane.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <IntAna_QuadQuadGeo.hxx>
#include <BRepLib.hxx>
#include <ShapeFix_Edge.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS.hxx>
#include <algorithm>
#include <array>

struct PlanarBends::Wall
{
  TopoDS_Face face;
  TopoDS_Edge contact;                                     // where the bend begins
  std::array<gp_Pnt, 2> ends;                              // of the contact
};

// What Add hands to Build. The index of a wall is also that of its contact line on the cylinder,
// and the index of an end means the same end here and in both walls.
struct PlanarBends::Corner
{
  TopoDS_Edge edge;
  double radius = 0;
  std::array<TopoDS_Vertex, 2> ends;                       // of the edge; here and above in the direction of the bend's axis
  BendCylinder cylinder;
  bool isInside = false;                                   // the faces' normals point to the axis
  std::array<Wall, 2> walls;
};

namespace {

constexpr double kTolerance = 1e-7;

// Along the border, with the face on the left.
gp_Dir DirectionIn(const TopoDS_Face& face, const TopoDS_Edge& line)
{
  TopExp_Explorer border(face, TopAbs_EDGE);
  while (!border.Current().IsSame(line)) border.Next();
  const gp_Dir direction = BRepAdaptor_Curve(line).Line().Direction();
  return border.Current().Orientation() == TopAbs_FORWARD ? direction : direction.Reversed();
}

double DistanceBeyond(const gp_Pln& plane, const gp_Pnt& point)
{
  return gp_Vec(plane.Location(), point).Dot(plane.Axis().Direction());
}

gp_Pnt PointOf(const TopoDS_Shape& vertex) { return BRep_Tool::Pnt(TopoDS::Vertex(vertex)); }

gp_Pnt Crossing(const TopoDS_Edge& edge, const gp_Pln& plane)
{
  double start = 0, end = 0;
  const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, start, end);
  const GeomAPI_IntCS crossing(new Geom_TrimmedCurve(curve, start, end), new Geom_Plane(plane));
  if (crossing.NbPoints() == 0) throw Standard_Failure("a bend does not reach the border of its face");
  return crossing.Point(1);
}

// Arcs must end in the very vertices that the splitter left on the contact lines, or the outline
// would not hang together; so they are looked up by place, not made anew.
TopoDS_Vertex VertexAt(const TopTools_ListOfShape& edges, const gp_Pnt& place)
{
  for (const TopoDS_Shape& edge : edges) {
    for (TopoDS_Iterator vertex(edge); vertex.More(); vertex.Next()) {
      if (PointOf(vertex.Value()).IsEqual(place, 10 * kTolerance)) return TopoDS::Vertex(vertex.Value());
    }
  }
  throw Standard_Failure("a bend does not end at the border of its face");
}

// Where the cylinder is cut, from the first contact line to the second.
TopoDS_Edge Arc(const gp_Pln& plane, const BendCylinder& cylinder, const TopoDS_Vertex& start, const TopoDS_Vertex& end)
{
  const IntAna_QuadQuadGeo section(plane, cylinder.Surface()->Cylinder(), Precision::Angular(), kTolerance);
  const auto cut = [&](const auto& curve) {
    // The kernel's edge runs with rising parameter. Where the curve turns against the bend's axis,
    // the vertices change places and the edge is reversed; else a quarter bend would come out as
    // the other three quarters.
    const bool runsRound = curve.Axis().Direction().Dot(cylinder.Contact1().Direction()) > 0;
    const TopoDS_Edge edge = runsRound ? BRepBuilderAPI_MakeEdge(curve, start, end) : BRepBuilderAPI_MakeEdge(curve, end, start);
    return runsRound ? edge : TopoDS::Edge(edge.Reversed());
  };
  return section.TypeInter() == IntAna_Circle ? cut(section.Circle(1)) : cut(section.Ellipse(1));
}

}

PlanarBends::PlanarBends(const TopoDS_Shape& skin) : skin(skin)
{
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
}

PlanarBends::~PlanarBends() = default;

bool PlanarBends::Add(const TopoDS_Edge& edge, double radius)
{
  const TopTools_ListOfShape* faces = facesAtEdges.Seek(edge);
  if (!faces || faces->Extent() != 2 || BRepAdaptor_Curve(edge).GetType() != GeomAbs_Line) return false;
  Corner corner;
  corner.edge = edge;
  corner.radius = radius;
  corner.walls[0].face = TopoDS::Face(faces->First());
  corner.walls[1].face = TopoDS::Face(faces->Last());

  const gp_Pnt place = PointOf(TopExp::FirstVertex(edge));
  std::array<gp_Dir, 2> normals, inwards;
  for (int side = 0; side < 2; ++side) {
    const TopoDS_Face& face = corner.walls[side].face;
    if (BRepAdaptor_Surface(face, false).GetType() != GeomAbs_Plane) return false;
    normals[side] = gp_Vec(NormalAt(face, place));
    // Points from the edge into the face: a normal along z and a border along x give y, which is
    // on the left.
    inwards[side] = normals[side] ^ DirectionIn(face, edge);
  }
  // On a floor with normal z, a wall that rises upright from the edge gives 1 and the bend is
  // inside; one that drops gives -1. Then the normals are reversed, so that the cylinder gets both
  // pointing to its axis.
  corner.isInside = normals[0].Dot(inwards[1]) > 0;
  if (!corner.isInside) for (gp_Dir& normal : normals) normal.Reverse();
  corner.cylinder = BendCylinder(gp_Pln(place, normals[0]), gp_Pln(place, normals[1]), radius);
  if (!corner.cylinder.IsDone()) return false;

  const gp_Lin contacts[] = {corner.cylinder.Contact1(), corner.cylinder.Contact2()};
  const bool runsUp = BRepAdaptor_Curve(edge).Line().Direction().Dot(contacts[0].Direction()) > 0;
  corner.ends = {TopExp::FirstVertex(edge), TopExp::LastVertex(edge)};
  if (!runsUp) std::swap(corner.ends[0], corner.ends[1]);
  for (int side = 0; side < 2; ++side) {
    Wall& wall = corner.walls[side];
    for (int end = 0; end < 2; ++end) {
      // The limit's normal points away from the edge, so places short of the contact line are
      // negative: at a right angle and radius 3 the edge itself is at -3.
      const std::optional<gp_Pnt> reached = FollowBorder(wall, corner, end, gp_Pln(contacts[side].Location(), inwards[side]));
      if (!reached) return false;
      wall.ends[end] = *reached;
    }
    wall.contact = BRepBuilderAPI_MakeEdge(wall.ends[0], wall.ends[1]);
  }
  corners.push_back(corner);
  return true;
}

// From an end of the edge along the skin's border to the plane that stands on the face where the bend begins.
std::optional<gp_Pnt> PlanarBends::FollowBorder(const Wall& wall, const Corner& corner, int end, const gp_Pln& limit) const
{
  TopTools_IndexedDataMapOfShapeListOfShape edgesAtVertices;
  TopExp::MapShapesAndAncestors(wall.face, TopAbs_VERTEX, TopAbs_EDGE, edgesAtVertices);
  TopoDS_Shape edge = corner.edge, vertex = corner.ends[end];
  while (DistanceBeyond(limit, PointOf(vertex)) < -kTolerance) {
    const TopTools_ListOfShape& edges = edgesAtVertices.FindFromKey(vertex);
    edge = edges.First().IsSame(edge) ? edges.Last() : edges.First();
    // An edge with a second face is no free border, and the bend cannot end on it. This also stops
    // the walk when it comes round to the bent edge.
    if (facesAtEdges.FindFromKey(edge).Extent() != 1) return {};
    const TopoDS_Vertex first = TopExp::FirstVertex(TopoDS::Edge(edge));
    vertex = first.IsSame(vertex) ? TopExp::LastVertex(TopoDS::Edge(edge)) : first;
  }
  // With the limit 3 away, border edges of 2 and 5 at right angles to the bent one lead from -3 to
  // -1 and then 4, so the second is cut. A vertex within the tolerance serves as it is.
  const bool isAtVertex = DistanceBeyond(limit, PointOf(vertex)) < kTolerance;
  return isAtVertex ? PointOf(vertex) : Crossing(TopoDS::Edge(edge), limit);
}

void PlanarBends::Build()
{
  TopTools_ListOfShape cutFaces, contacts;
  for (const Corner& corner : corners) {
    for (const Wall& wall : corner.walls) {
      contacts.Append(wall.contact);
      // Bind is true the first time alone, so a face between two bends is cut once. The lists are
      // filled later, when the bends exist.
      if (bendsOfFaces.Bind(wall.face, {})) cutFaces.Append(wall.face);
    }
  }
  RunBoolean(splitter, cutFaces, contacts, 0);             // bends narrower than the resolution stay

  TopTools_MapOfShape strips;
  TopTools_ListOfShape faces;
  for (const Corner& corner : corners) {
    for (const Wall& wall : corner.walls) strips.Add(FindStrip(corner, wall));
    faces.Append(MakeBend(corner));
    for (const Wall& wall : corner.walls) bendsOfFaces.ChangeFind(wall.face).Append(faces.Last());
  }
  for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next()) {
    for (const TopoDS_Shape& piece : PiecesOf(face.Current(), splitter))
      if (!strips.Contains(piece)) faces.Append(piece.Oriented(face.Current().Orientation()));
  }
  shape = CompoundOf(faces);
  TopExp::MapShapes(shape, living);
}

// The piece that the bend replaces: between the edge and the whole contact line. Another bend or a hole may have cut it short.
TopoDS_Shape PlanarBends::FindStrip(const Corner& corner, const Wall& wall)
{
  // A strip must have every piece of the edge and of the contact line on its border. When the line
  // of another bend divides it crosswise, neither half has all of them, and the input error ends
  // the search.
  for (const TopoDS_Shape& piece : PiecesOf(wall.face, splitter)) {
    TopTools_IndexedMapOfShape border;
    TopExp::MapShapes(piece, TopAbs_EDGE, border);
    const auto isOnBorder = [&](const TopoDS_Shape& edge) { return border.Contains(edge); };
    const auto isBetween = [&](const TopTools_ListOfShape& edges) { return std::all_of(edges.begin(), edges.end(), isOnBorder); };
    if (isBetween(PiecesOf(corner.edge, splitter)) && isBetween(PiecesOf(wall.contact, splitter))) return piece;
  }
  ThrowInputError("NoFillet", {InWords(corner.radius)});
}

const TopTools_ListOfShape& PlanarBends::Generated(const TopoDS_Shape& face) const
{
  static const TopTools_ListOfShape none;
  const TopTools_ListOfShape* bends = bendsOfFaces.Seek(face);
  return bends ? *bends : none;
}

bool PlanarBends::IsDeleted(const TopoDS_Shape& cell)
{
  // The living cells include edges and vertices, so a cell counts as kept when one of its pieces
  // is still used anywhere in the result.
  const TopTools_ListOfShape pieces = PiecesOf(cell, splitter);
  return std::none_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) { return living.Contains(piece); });
}

TopoDS_Face PlanarBends::MakeBend(const Corner& corner)
{
  const BRep_Builder builder;
  TopoDS_Wire outline;
  builder.MakeWire(outline);

  // With the axis upwards and seen from outside: along the lower end, up the second contact line, back, and down the first.
  const gp_Dir up = corner.cylinder.Contact1().Direction();
  std::array<TopTools_ListOfShape, 2> contacts;
  for (int side = 0; side < 2; ++side) {
    // Pieces from the splitter are used, so that the bend shares its long edges with the cut
    // walls.
    contacts[side] = PiecesOf(corner.walls[side].contact, splitter);
    for (const TopoDS_Shape& contact : contacts[side]) {
      const bool runsUp = BRepAdaptor_Curve(TopoDS::Edge(contact)).Line().Direction().Dot(up) > 0;
      // Contact 1 is to be run up and contact 0 down: a piece of contact 0 whose line points up is
      // therefore reversed.
      builder.Add(outline, contact.Oriented(runsUp == (side == 1) ? TopAbs_FORWARD : TopAbs_REVERSED));
    }
  }
  for (int end = 0; end < 2; ++end) {
    const gp_Pnt sharp = PointOf(corner.ends[end]), start = corner.walls[0].ends[end], finish = corner.walls[1].ends[end];
    // The plane passes through the sharp corner and both contact ends, so an oblique end of the
    // skin gives an oblique cut and an ellipse as arc.
    const gp_Pln plane(sharp, gp_Vec(sharp, start) ^ gp_Vec(sharp, finish));
    const TopoDS_Shape arc = Arc(plane, corner.cylinder, VertexAt(contacts[0], start), VertexAt(contacts[1], finish));
    builder.Add(outline, end == 0 ? arc : arc.Reversed());
  }
  outline.Closed(true);

  TopoDS_Face bend;
  builder.MakeFace(bend, corner.cylinder.Surface(), Precision::Confusion());
  builder.Add(bend, outline);
  // The edges were made in space; a face on a cylinder also needs their curves in its parameters,
  // which SameParameter then brings into step.
  for (TopoDS_Iterator edge(outline); edge.More(); edge.Next())
    ShapeFix_Edge().FixAddPCurve(TopoDS::Edge(edge.Value()), bend, false);
  BRepLib::SameParameter(bend);
  // The outline suits a normal away from the axis; an inside bend is turned over to look the same
  // way as its walls.
  return TopoDS::Face(bend.Oriented(corner.isInside ? TopAbs_REVERSED : TopAbs_FORWARD));
}
