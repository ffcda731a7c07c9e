/*
 * Divides shapes where they touch or cross, and finds the points where edges meet faces. Both
 * functions first ask a Splitter, which computes with lines, circles, planes and cylinders; where
 * it throws Unclear or a kernel tool fails, Ask gives nothing and the kernel's Boolean algorithm
 * takes over. A Splitter gets all shapes by Add, then LayEdges joins corners, cuts edges into
 * pieces and places these on the faces. Split goes on to check faces, make edges and divide faces.
 * Corners and pieces are known by their index in lists that only grow.
 */
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/SplitCells.h"
#include <BOPAlgo_BuilderFace.hxx>
#include <BOPAlgo_WireEdgeSet.hxx>
#include <BOPAlgo_WireSplitter.hxx>
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_AlgoTools2D.hxx>
#include <BRepAlgoAPI_Common.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepLib.hxx>
#include <ElCLib.hxx>
#include <Extrema_ExtElC.hxx>
#include <Extrema_POnCurv.hxx>
#include <Geom_Line.hxx>
#include <IntAna_IntConicQuad.hxx>
#include <IntAna_Quadric.hxx>
#include <IntTools_Context.hxx>
#include <NCollection_IncAllocator.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <set>
#include <vector>

using namespace SplitCells;

namespace {

// Answers one question about the shapes it was given: both Split and FindContacts begin with
// LayEdges, which has to meet the stops and pieces in their first state. A case that a step cannot
// decide ends in Unclear, so there is either a whole answer or none.
class Splitter
{
public:
  explicit Splitter(double usedResolution) : resolution(usedResolution) {}
  void Add(const TopoDS_Shape&);
  Handle(BRepTools_History) Split();
  std::vector<gp_Pnt> FindContacts();                      // of the first shape's edges with all faces

private:
  void LayEdges();
  template <class Cell, class Act> void ForNeighbours(std::deque<Cell>&, const Act&) const;
  template <class Cell, class Other> double GetReach(const Cell& cell, const Other& other) const
  {
    return resolution + cell.tolerance + other.tolerance;
  }
  void JoinCorners();
  void StopEdges();
  void DivideEdges();
  void Cross(Edge&, Edge&);
  void Cross(Edge&, const gp_Pnt&, Edge& other, const gp_Pnt& otherPoint);
  void CheckOverlaps() const;
  bool StopsAt(const Edge&, const gp_Pnt&) const;
  void LayOnFace(Face&) const;
  void LayOnFace(const Edge&, Face&) const;
  void CheckFaces(const Face&, const Face&) const;
  void MakeEdges();
  // The map counts from 1 and ignores orientation, so an edge is found however a wire runs through
  // it. It has to be one that Add has seen.
  const Edge& GetEdge(const TopoDS_Shape& cell) const { return edges[edgeCells.FindIndex(cell) - 1]; }
  TopTools_ListOfShape GetParts(const TopoDS_Shape& edge) const;
  TopTools_ListOfShape DivideFace(const Face&) const;

  double resolution;
  // Also the number of the shape added last. Corners made by crossing edges carry 0 and so belong
  // to none.
  int shapes = 0;
  TopTools_IndexedMapOfShape vertices, edgeCells, faceCells;
  std::vector<Corner> corners;
  std::deque<Edge> edges;
  std::deque<Face> faces;
  std::vector<std::pair<const Edge*, const Edge*>> overlaps;
  std::vector<Piece> pieces;
  Handle(BRepTools_History) history = new BRepTools_History;
};

void Splitter::Add(const TopoDS_Shape& shape)
{
  ++shapes;
  TopExp::MapShapes(shape, TopAbs_VERTEX, vertices);
  TopExp::MapShapes(shape, TopAbs_EDGE, edgeCells);
  TopExp::MapShapes(shape, TopAbs_FACE, faceCells);
  // Goes on where the last shape ended. A vertex, edge or face shared with an earlier shape is
  // already in its map and keeps that shape's number. A corner starts as the first of its own
  // group.
  for (int index = static_cast<int>(corners.size()); index < vertices.Extent(); ++index) {
    const TopoDS_Vertex& vertex = TopoDS::Vertex(vertices(index + 1));
    corners.push_back({vertex, shapes, BRep_Tool::Pnt(vertex), index});
  }
  for (int index = static_cast<int>(edges.size()); index < edgeCells.Extent(); ++index) {
    const TopoDS_Edge edge = TopoDS::Edge(edgeCells(index + 1).Oriented(TopAbs_FORWARD));
    if (BRep_Tool::Degenerated(edge)) throw Unclear();
    edges.emplace_back(edge, shapes);
  }
  for (int index = static_cast<int>(faces.size()); index < faceCells.Extent(); ++index)
    faces.emplace_back(TopoDS::Face(faceCells(index + 1).Oriented(TopAbs_FORWARD)), shapes);
}

void Splitter::LayEdges()
{
  // The order matters: stops hold the joined corner numbers, Cross must know the ends and touching
  // corners to tell a new crossing from an old one, the overlaps are checked against complete
  // stops, and the faces need the finished pieces.
  JoinCorners();
  StopEdges();
  ForNeighbours(edges, [this](Edge& edge, Edge& other) { Cross(edge, other); });
  CheckOverlaps();
  DivideEdges();
  for (Face& face : faces) LayOnFace(face);
}

std::vector<gp_Pnt> Splitter::FindContacts()
{
  LayEdges();
  std::set<int> onFaces;
  for (const Face& face : faces) onFaces.insert(face.corners.begin(), face.corners.end());
  // A corner is erased from `onFaces` when it is given, so one at which three edges end counts
  // once. Edges of other shapes are sorted out before that and do not use it up.
  std::vector<gp_Pnt> contacts;
  for (const Edge& edge : edges)
    for (const Edge::Stop& stop : edge.stops)
      if (edge.shape == 1 && onFaces.erase(stop.corner)) contacts.push_back(corners[stop.corner].point);
  return contacts;
}

Handle(BRepTools_History) Splitter::Split()
{
  LayEdges();
  ForNeighbours(faces, [this](const Face& face, const Face& other) { CheckFaces(face, other); });
  MakeEdges();

  const auto add = [&](const TopoDS_Shape& cell, const TopTools_ListOfShape& itsPieces) {
    if (itsPieces.First().IsSame(cell)) return;
    for (const TopoDS_Shape& piece : itsPieces) history->AddModified(cell, piece);
  };
  for (const Corner& corner : corners) add(corner.vertex, ListOf(corners[corner.first].vertex));
  for (const Edge& edge : edges) add(edge.edge, GetParts(edge.edge));
  TopTools_IndexedMapOfShape borders;
  struct Known
  {
    int shape;
    TopoDS_Shape part;
  };
  std::map<std::set<int>, Known> known;                    // by the edges around it
  for (const Face& face : faces) {
    TopTools_ListOfShape parts;
    for (const TopoDS_Shape& part : DivideFace(face)) {
      std::set<int> around;
      for (TopExp_Explorer edge(part, TopAbs_EDGE); edge.More(); edge.Next()) around.insert(borders.Add(edge.Current()));
      // Two stacked blocks with the same outline share the four edges around the place where they
      // touch. The second face then has the same key as the first and is replaced by it, so that
      // both shapes hold one face.
      const Known& first = known.emplace(around, Known{face.shape, part}).first->second;
      parts.Append(first.shape == face.shape ? part : first.part);             // a dent may consist of two faces with one border
    }
    add(face.face, parts);
  }
  return history;
}

// Each two cells of different shapes that may touch.
template <class Cell, class Act> void Splitter::ForNeighbours(std::deque<Cell>& cells, const Act& act) const
{
  for (Cell& cell : cells) {
    ZELMathBox around = cell.box;
    around.Inflate(resolution);
    for (Cell& other : cells) {
      if (&other == &cell) break;
      if (other.shape != cell.shape && around.IsMeeting(other.box)) act(cell, other);
    }
  }
}

void Splitter::JoinCorners()
{
  for (Corner& corner : corners)
    for (const Corner& other : corners) {
      if (&other == &corner) break;
      if (!AreTouching(corner.point.Distance(other.point), GetReach(corner, other))) continue;
      if (other.shape == corner.shape) throw Unclear();    // a shape that touches itself there
      if (corner.tolerance > resolution + Exact) throw Unclear();       // its edges end somewhere around it
      // Takes the number of the group and not of the neighbour: when corner 7 has joined 2 and
      // corner 9 touches only 7, 9 gets 2 as well.
      corner.first = other.first;
      break;
    }
}

void Splitter::StopEdges()
{
  for (Edge& edge : edges) {
    const TopoDS_Vertex start = TopExp::FirstVertex(edge.edge), end = TopExp::LastVertex(edge.edge);
    if (start.IsNull() || end.IsNull()) throw Unclear();
    // Ends are stored by joined number, so edges of different shapes with a common end name the
    // same corner. A closed edge has the same corner at both ends.
    edge.stops = {{edge.curve.FirstParameter(), corners[vertices.FindIndex(start) - 1].first},
                  {edge.curve.LastParameter(), corners[vertices.FindIndex(end) - 1].first}};
    ZELMathBox around = edge.box;
    around.Inflate(resolution);
    for (const Corner& corner : corners) {
      if (corner.shape == edge.shape || !around.IsContaining(corner.point)) continue;
      if (std::ranges::find(edge.stops, corner.first, &Edge::Stop::corner) != edge.stops.end()) continue;
      const std::optional<double> parameter = edge.FindParameter(corner.point);
      if (parameter && AreTouching(edge.curve.Value(*parameter).Distance(corner.point), GetReach(edge, corner)))
        edge.stops.push_back({*parameter, corner.first});
    }
  }
}

// Where a shape touches itself, an edge misses the corners of those on which it lies.
void Splitter::CheckOverlaps() const
{
  const auto misses = [&](const Edge& edge, const Edge& other) {
    return std::ranges::any_of(other.stops, [&](const Edge::Stop& stop) {
      return std::ranges::find(edge.stops, stop.corner, &Edge::Stop::corner) == edge.stops.end() &&
        edge.FindParameter(corners[stop.corner].point);
    });
  };
  for (const auto& [edge, other] : overlaps)
    if (misses(*edge, *other) || misses(*other, *edge)) throw Unclear();
}

// Edges of different shapes share the pieces that lie on each other.
void Splitter::DivideEdges()
{
  for (Edge& edge : edges) {
    std::ranges::sort(edge.stops, {}, &Edge::Stop::parameter);
    // Three stops make two parts. Counted from 0, part n runs from stop n to stop n + 1, and
    // MakeEdges relies on that.
    for (std::size_t stop = 1; stop < edge.stops.size(); ++stop) {
      const auto& [start, from] = edge.stops[stop - 1];
      const auto& [end, to] = edge.stops[stop];
      Piece piece{edge.shape, from, to, {}, {}, {}};
      edge.curve.D1((start + end) / 2, piece.middle, piece.direction);
      // The corners alone do not tell an arc from its chord or from the rest of its circle, so the
      // middles have to touch as well. The corners may come in either order: a piece from 5 to 3
      // matches one from 3 to 5 and is marked as turned when its direction is opposite.
      const auto same = std::ranges::find_if(pieces, [&](const Piece& other) {
        return other.shape != piece.shape && std::minmax(other.from, other.to) == std::minmax(from, to) &&
          AreTouching(other.middle.Distance(piece.middle), resolution);
      });
      // For a new piece the index is the present length of the list, which is its place after the
      // push below.
      edge.parts.push_back({static_cast<int>(same - pieces.begin()), same != pieces.end() && same->direction * piece.direction < 0});
      if (same == pieces.end()) pieces.push_back(piece);
    }
  }
}

bool Splitter::StopsAt(const Edge& edge, const gp_Pnt& point) const
{
  const double near = std::max(resolution, 1e-5);          // where a line touches a circle it seems to cross it somewhere about there
  return std::ranges::any_of(edge.stops, [&](const Edge::Stop& stop) { return corners[stop.corner].point.Distance(point) < near; });
}

// The kernel's extrema of two circles know only those in parallel planes.
std::array<gp_Pnt, 2> MeetPlane(const gp_Circ& circle, const gp_Circ& other)
{
  const IntAna_IntConicQuad crossing(circle, gp_Pln(gp_Ax3(other.Position())), Precision::Angular(), Exact);
  if (!crossing.IsDone() || crossing.NbPoints() != 2 || crossing.Point(1).Distance(crossing.Point(2)) < 0.1) throw Unclear();
  return {crossing.Point(1), crossing.Point(2)};
}

// Edges on each other stop at each other's corners. All others get a corner where they cross.
void Splitter::Cross(Edge& edge, Edge& other)
{
  // Puts a straight edge first. After this a round first edge implies a round second one, on which
  // the next cases rely.
  if (!edge.IsStraight() && other.IsStraight()) return Cross(other, edge);
  if (!(edge.IsStraight() || edge.IsRound()) || !(other.IsStraight() || other.IsRound())) throw Unclear();
  const double reach = GetReach(edge, other);
  if (edge.IsRound() && !edge.curve.Circle().Axis().IsParallel(other.curve.Circle().Axis(), Angle)) {
    for (const gp_Pnt& point : MeetPlane(edge.curve.Circle(), other.curve.Circle())) {
      const gp_Pnt nearest = ElCLib::Value(ElCLib::Parameter(other.curve.Circle(), point), other.curve.Circle());
      // With a reach of 0.001, circles that are 0.0005 apart here go on to get a common corner or
      // be refused, 0.005 is undecided, and 0.02 is dropped by the other Cross as too far.
      if (point.Distance(nearest) > reach && point.Distance(nearest) < 10 * reach) throw Unclear();      // they may be nearer beside the plane
      Cross(edge, point, other, nearest);
    }
    return;
  }
  const Extrema_ExtElC extrema = !edge.IsStraight() ? Extrema_ExtElC(edge.curve.Circle(), other.curve.Circle())
    : other.IsStraight() ? Extrema_ExtElC(edge.curve.Line(), other.curve.Line(), Angle)
                         : Extrema_ExtElC(edge.curve.Line(), other.curve.Circle(), Exact);
  if (!extrema.IsDone()) throw Unclear();
  if (extrema.IsParallel()) {
    // StopEdges has already made stops of the corners that lie on the other edge, so there is
    // nothing to cross here. The pair is only noted for CheckOverlaps.
    if (std::ranges::all_of(edge.stops, [&](const Edge::Stop& stop) { return other.RunsThrough(corners[stop.corner].point, reach); }))
      overlaps.push_back({&edge, &other});
    return;
  }
  for (int number = 1; number <= extrema.NbExt(); ++number) {
    Extrema_POnCurv point, otherPoint;
    extrema.Points(number, point, otherPoint);
    Cross(edge, point.Value(), other, otherPoint.Value());
  }
}

// Where they are nearest to each other.
void Splitter::Cross(Edge& edge, const gp_Pnt& point, Edge& other, const gp_Pnt& otherPoint)
{
  const double distance = point.Distance(otherPoint);
  if (distance > GetReach(edge, other)) return;
  const std::optional<double> parameter = edge.FindParameter(point), otherParameter = other.FindParameter(otherPoint);
  if (!parameter || !otherParameter) return;
  const bool isCorner = StopsAt(edge, point), isOtherCorner = StopsAt(other, otherPoint);
  if (isCorner && isOtherCorner) return;
  // A corner on one side only cannot be joined any more. This happens when a third edge goes
  // through a crossing that two others have already made.
  if (isCorner || isOtherCorner || distance > Exact) throw Unclear();
  const int corner = static_cast<int>(corners.size());
  corners.push_back({BRepBuilderAPI_MakeVertex(point), 0, point, corner});
  edge.stops.push_back({*parameter, corner});
  other.stops.push_back({*otherParameter, corner});
  for (const Edge* const crossed : {&edge, &other}) history->AddGenerated(crossed->edge, corners.back().vertex);
}

// Edges in a plane split the faces there. All others may meet a face only at its border.
void Splitter::LayOnFace(Face& face) const
{
  const auto addCorners = [&](const std::set<int>& around) {
    for (const int piece : around) face.corners.insert({pieces[piece].from, pieces[piece].to});
  };
  for (TopExp_Explorer cell(face.face, TopAbs_EDGE); cell.More(); cell.Next())
    for (const Edge::Part& part : GetEdge(cell.Current()).parts) face.border.insert(part.piece);
  addCorners(face.border);
  ZELMathBox around = face.box;
  around.Inflate(resolution);
  for (const Edge& edge : edges)
    if (edge.shape != face.shape && around.IsMeeting(edge.box)) LayOnFace(edge, face);
  addCorners(face.inner);
  for (const int piece : face.inner)                       // it would split this face too, where its shape touches itself
    for (const Face& other : faces)
      if (other.shape == pieces[piece].shape && other.box.IsContaining(pieces[piece].middle) &&
          other.DistanceToSurface(pieces[piece].middle) < Exact && other.Contains(pieces[piece].middle))
        throw Unclear();
  // Finds a corner of another shape inside the face where no edge lies in the face, such as the
  // tip of a block that stands on it. No piece would divide the face there.
  for (const Corner& corner : corners)
    if (corner.shape != face.shape && around.IsContaining(corner.point) && !face.corners.contains(corner.first) &&
        face.DistanceToSurface(corner.point) < resolution && face.Contains(corner.point))
      throw Unclear();
}

void Splitter::LayOnFace(const Edge& edge, Face& face) const
{
  const double start = edge.curve.FirstParameter(), length = edge.curve.LastParameter() - start;
  const auto liesWithin = [&](double reach) {              // a circle meets a cylinder in up to four points
    return std::ranges::all_of(std::array{0., 0.2, 0.5, 0.7, 1.},
                               [&](double part) { return face.DistanceToSurface(edge.curve.Value(start + part * length)) < reach; });
  };
  if (liesWithin(resolution)) {
    // There are two levels: within the resolution the edge counts as lying on the surface, and
    // only within Exact can its pieces split a plane as they are. An edge between the two goes on
    // to the crossings below, as it may still pass through.
    const bool isExact = liesWithin(Exact);
    for (const Edge::Part& part : edge.parts) {
      if (face.border.contains(part.piece) || !face.Contains(pieces[part.piece].middle)) continue;
      if (!face.IsPlane() || !isExact) throw Unclear();
      face.inner.insert(part.piece);
    }
    if (isExact) return;
  }
  if (!edge.IsStraight() && !edge.IsRound()) throw Unclear();
  IntAna_IntConicQuad crossing;
  if (face.IsPlane() && edge.IsStraight()) crossing.Perform(edge.curve.Line(), *face.plane, Precision::Angular());
  else if (face.IsPlane()) crossing.Perform(edge.curve.Circle(), *face.plane, Precision::Angular(), Exact);
  else if (edge.IsStraight()) crossing.Perform(edge.curve.Line(), face.GetCylinder());
  else crossing.Perform(edge.curve.Circle(), face.GetCylinder());
  if (!crossing.IsDone()) throw Unclear();
  if (crossing.IsParallel() || crossing.IsInQuadric()) return;
  for (int number = 1; number <= crossing.NbPoints(); ++number) {
    const gp_Pnt& point = crossing.Point(number);
    // Crossings beyond the edge's ends, at a known corner or outside the face are passed over. An
    // edge that pierces the middle of a face leaves the work to the kernel.
    if (edge.FindParameter(point) && !StopsAt(edge, point) && face.Contains(point)) throw Unclear();
  }
}

// Bends at a corner: what lies at two sides of its box at once is a cylinder's border.
bool TouchAlongEdge(const ZELMathBox& box, const ZELMathBox& other)
{
  // A common box of 0 x 0 x 20 is thin in two directions and passes. One of 0 x 5 x 20 is thin in
  // one and fails, as the faces may share more than a line.
  ZELMathPoint low, high;
  box.GetCommon(other).GetLowHigh(low, high);
  return (high.x - low.x < 1e-5) + (high.y - low.y < 1e-5) + (high.z - low.z < 1e-5) >= 2;
}

// Where no edge goes through a face, faces cross each other only from one common corner to another.
void Splitter::CheckFaces(const Face& face, const Face& other) const
{
  if (!face.IsPlane() && other.IsPlane()) return CheckFaces(other, face);
  const gp_Dir axis = face.GetAxis().Direction(), otherAxis = other.GetAxis().Direction();
  const bool isParallel = axis.IsParallel(otherAxis, Angle);
  if (!face.IsPlane()) {
    if (!face.GetAxis().IsCoaxial(other.GetAxis(), Angle, Exact) && !TouchAlongEdge(face.box, other.box)) throw Unclear();
    return;
  }
  if (other.IsPlane() && isParallel) return;
  std::vector<int> common;
  std::ranges::set_intersection(face.corners, other.corners, std::back_inserter(common));
  // A plane cuts a cylinder in a circle when its normal is parallel to the axis, and in lines when
  // the two are at right angles. A slanted cut is an ellipse, for which GetMiddle is not asked.
  if (common.size() > 1 && other.IsCylinder() && !isParallel && !axis.IsNormal(otherAxis, Angle)) throw Unclear();
  for (const int start : common)
    for (const int end : common) {
      if (start == end) break;
      // If the middle between two common corners is inside both faces, they cross there along a
      // line that no edge marks. Three common corners give three such pairs.
      const gp_Pnt middle = other.GetMiddle(corners[start].point, corners[end].point);
      if (face.DistanceToSurface(middle) < resolution && face.Contains(middle) && other.Contains(middle)) throw Unclear();
    }
}

void Splitter::MakeEdges()
{
  std::map<int, std::vector<TopoDS_Face>> projections;     // edges of other shapes do not know where they run on a face
  for (const Face& face : faces) {
    if (face.IsPlane() && face.inner.empty()) continue;    // the kernel then finds the place when it is asked
    DrawBordersOnPlanes(face.face);
    for (const std::set<int>* const around : {&face.border, &face.inner})
      for (const int piece : *around)
        if (pieces[piece].shape != face.shape) {
          if (face.GoesRound()) throw Unclear();           // one of its edges runs in two places
          projections[piece].push_back(face.face);
        }
  }
  for (const Edge& edge : edges)
    for (std::size_t index = 0; index < edge.parts.size(); ++index) {
      Piece& piece = pieces[edge.parts[index].piece];
      // Edges come in the same order as in DivideEdges, so the first to get here is the one for
      // which the piece was made, and its direction and stops fit. Later ones share the result.
      if (!piece.edge.IsNull()) continue;
      const auto surfaces = projections.find(edge.parts[index].piece);
      const TopoDS_Vertex &start = corners[piece.from].vertex, &end = corners[piece.to].vertex;
      // An edge that was not cut and has kept its vertices stays itself, and the history then gets
      // no entry for it. Where a face of another shape needs a curve of it, a new edge is made to
      // carry that curve.
      if (edge.parts.size() == 1 && surfaces == projections.end() && start.IsSame(TopExp::FirstVertex(edge.edge)) &&
          end.IsSame(TopExp::LastVertex(edge.edge))) {
        piece.edge = edge.edge;
        continue;
      }
      BOPTools_AlgoTools::MakeSplitEdge(edge.edge, TopoDS::Vertex(start.Oriented(TopAbs_FORWARD)), edge.stops[index].parameter,
                                        TopoDS::Vertex(end.Oriented(TopAbs_REVERSED)), edge.stops[index + 1].parameter, piece.edge);
      if (surfaces == projections.end()) continue;
      for (const TopoDS_Face& face : surfaces->second) {
        BRepLib::BuildPCurveForEdgeOnPlane(piece.edge, face);
        BOPTools_AlgoTools2D::BuildPCurveForEdgeOnFace(piece.edge, face);
      }
    }
}

TopTools_ListOfShape Splitter::GetParts(const TopoDS_Shape& cell) const
{
  TopTools_ListOfShape parts;
  // A turned piece was made along an edge of another shape that runs the other way, so in a
  // reversed cell it comes out forward.
  for (const auto& [piece, isTurned] : GetEdge(cell).parts)
    parts.Append(pieces[piece].edge.Oriented(isTurned ? TopAbs::Reverse(cell.Orientation()) : cell.Orientation()));
  return parts;
}

// The area inside a border of straight edges; 0 with any other edge, less for a hole.
double AreaInside(const TopoDS_Shape& wire, const gp_Pln& plane)
{
  // Sums the cross products of each edge's start and end, so the order of the edges does not
  // matter. A square of side 2 from the origin gives (0 + 4 + 4 + 0) / 2 = 4, and -4 the other way
  // round.
  double area = 0;
  for (TopoDS_Iterator edge(wire); edge.More(); edge.Next()) {
    double start = 0, end = 0;
    if (!WholeCurveOf(TopoDS::Edge(edge.Value()), start, end)->IsKind(STANDARD_TYPE(Geom_Line))) return 0;
    const auto project = [&](const TopoDS_Vertex& vertex) { return PlaceIn(plane, BRep_Tool::Pnt(vertex)); };
    area += project(TopExp::FirstVertex(TopoDS::Edge(edge.Value()), true)) ^ project(TopExp::LastVertex(TopoDS::Edge(edge.Value()), true));
  }
  return area / 2;
}

// Each loop of straight edges bounds a piece when there are no holes and no edge is left over. None where there is more to it.
TopTools_ListOfShape DivideByLines(const Face& face, const TopTools_ListOfShape& around)
{
  BOPAlgo_WireEdgeSet edges;
  edges.SetFace(face.face);
  for (const TopoDS_Shape& edge : around) edges.AddStartElement(edge);
  BOPAlgo_WireSplitter splitter(new NCollection_IncAllocator);
  splitter.SetContext(new IntTools_Context);
  splitter.SetWES(edges);
  splitter.Perform();
  TopTools_ListOfShape parts;
  int count = 0;
  for (const TopoDS_Shape& loop : edges.Shapes()) {
    if (AreaInside(loop, *face.plane) <= 0) return {};
    count += loop.NbChildren();
    parts.Append(face.face.EmptyCopied());
    BRep_Builder().Add(parts.Last(), loop);
  }
  // An inner edge is given twice, once for each side, and so counts in both loops. A square cut
  // along its diagonal has 4 + 2 = 6 edges around and two loops of 3. An edge in no loop leaves
  // the sum short.
  return count == around.Extent() ? parts : TopTools_ListOfShape();
}

TopTools_ListOfShape Splitter::DivideFace(const Face& face) const
{
  TopTools_ListOfShape around;
  TopoDS_Shape whole = face.face.EmptyCopied();
  bool isChanged = false;
  for (TopoDS_Iterator wire(face.face); wire.More(); wire.Next()) {
    if (wire.Value().ShapeType() != TopAbs_WIRE) throw Unclear();              // a vertex inside the face
    TopoDS_Shape border = wire.Value().EmptyCopied();
    for (TopoDS_Iterator edge(wire.Value()); edge.More(); edge.Next())
      for (const TopoDS_Shape& part : GetParts(edge.Value())) {
        isChanged |= !part.IsSame(edge.Value());
        BRep_Builder().Add(border, part);
        around.Append(part);
      }
    border.Closed(true);
    BRep_Builder().Add(whole, border);
  }
  if (face.inner.empty()) return ListOf(isChanged ? whole : TopoDS_Shape(face.face));

  // An inner edge borders the pieces at both of its sides, once in either direction.
  for (const int piece : face.inner)
    for (const TopAbs_Orientation side : {TopAbs_FORWARD, TopAbs_REVERSED}) around.Append(pieces[piece].edge.Oriented(side));
  // One child means one wire and so no holes. An empty list sends the face on to the kernel's
  // builder.
  if (face.IsPlane() && face.face.NbChildren() == 1)
    if (const TopTools_ListOfShape parts = DivideByLines(face, around); !parts.IsEmpty()) return parts;
  BOPAlgo_BuilderFace builder(new NCollection_IncAllocator);                   // it asks for many small pieces of memory
  builder.SetContext(new IntTools_Context);
  builder.SetFace(face.face);
  builder.SetShapes(around);
  builder.Perform();
  if (builder.HasErrors() || builder.Areas().IsEmpty()) throw Unclear();
  for (TopExp_Explorer edge(CompoundOf(builder.Areas()), TopAbs_EDGE); edge.More(); edge.Next())
    if (edge.Current().Orientation() == TopAbs_INTERNAL) throw Unclear();
  return builder.Areas();
}

// Nothing where the kernel has to look itself.
template <class Answer>
std::optional<Answer> Ask(Answer (Splitter::*question)(), const TopTools_ListOfShape& shapes, double resolution)
{
  // A throw abandons the Splitter with all it has built, so nothing half done gets out. Other
  // kinds of exceptions pass through to the caller.
  try {
    Splitter splitter(resolution);
    for (const TopoDS_Shape& shape : shapes) splitter.Add(shape);
    return (splitter.*question)();
  }
  catch (const Unclear&) {
  }
  catch (const Standard_Failure&) {                        // of a small tool of the kernel; the large one may succeed
  }
  return {};
}

}

Handle(BRepTools_History) IntersectShapes(const TopTools_ListOfShape& shapes, double resolution)
{
  if (const auto history = Ask(&Splitter::Split, shapes, resolution)) return *history;
  BRepAlgoAPI_BuilderAlgo algorithm;
  RunBoolean(algorithm, shapes, resolution);
  return algorithm.History();
}

std::vector<gp_Pnt> FindContacts(const TopTools_ListOfShape& edges, const TopTools_ListOfShape& faces, double resolution)
{
  // The edges become shape 1, on which Splitter::FindContacts relies, and the faces shape 2. As
  // one compound the edges are not crossed with each other.
  TopTools_ListOfShape shapes = ListOf(CompoundOf(edges));
  shapes.Append(CompoundOf(faces));
  // An empty list of points is still an answer, for shapes that do not touch, and does not start
  // the Boolean algorithm.
  if (const auto contacts = Ask(&Splitter::FindContacts, shapes, resolution)) return *contacts;
  BRepAlgoAPI_Common common;
  RunBoolean(common, edges, faces, resolution);
  TopTools_IndexedMapOfShape ends;
  TopExp::MapShapes(common.Shape(), TopAbs_VERTEX, ends);
  std::vector<gp_Pnt> contacts;
  for (int index = 1; index <= ends.Extent(); ++index) contacts.push_back(BRep_Tool::Pnt(TopoDS::Vertex(ends(index))));
  return contacts;
}
