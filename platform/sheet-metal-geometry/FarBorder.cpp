#include "sheet-metal-geometry/FarBorder.h"
#include "geometry/KernelTools.h"
#include "geometry/PointerTable.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <ElSLib.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Vertex.hxx>
#include <TopoDS_Wire.hxx>
#include <algorithm>
#include <array>
#include <utility>
#include <vector>

namespace {

constexpr int FewEdges = 12;
constexpr double Clearance = 0.05;                         // of the lines from all else
constexpr double Detour = 1;                               // around the place

struct Segment
{
  gp_XY start, end;
  const TopoDS_Edge* edge = nullptr;                       // of the border; null for a line inside the face
};

double DistanceTo(const Segment& segment, const gp_XY& point)
{
  // The segment must have a length, or this divides zero by zero. The clamp keeps the nearest
  // point between the two ends.
  const gp_XY along = segment.end - segment.start;
  const double place = std::clamp((point - segment.start) * along / along.SquareModulus(), 0., 1.);
  return (segment.start + along * place - point).Modulus();
}

// A point on the line is on neither side.
bool AreOnBothSides(const Segment& segment, const gp_XY& point, const gp_XY& other)
{
  const gp_XY along = segment.end - segment.start;
  return (along ^ (point - segment.start)) * (along ^ (other - segment.start)) < 0;
}

bool AreClose(const Segment& first, const Segment& second)
{
  // Crossing has to be asked first, because the ends alone do not show it: (0,5)-(10,5) and
  // (5,0)-(5,10) cross, yet each end is 5 away from the other segment. Without a crossing, the
  // shortest distance is found at one of the four ends.
  if (AreOnBothSides(first, second.start, second.end) && AreOnBothSides(second, first.start, first.end)) return true;
  return std::min({DistanceTo(first, second.start), DistanceTo(first, second.end), DistanceTo(second, first.start),
                   DistanceTo(second, first.end)}) < Clearance;
}

// The first ends where the second starts.
bool AreClearBehind(const Segment& first, const Segment& second)
{
  // The shared point would make AreClose true for such a pair, so only the two free ends are
  // measured. This still catches a line that folds back: after (0,0)-(10,0), one that returns to
  // (3,0) ends at distance 0 from the first.
  return DistanceTo(first, second.end) > Clearance && DistanceTo(second, first.start) > Clearance;
}

bool IsInside(const std::vector<Segment>& border, const gp_XY& point)
{
  bool isInside = false;
  // Counts the edges to the right of the point; an odd count means inside. In a square from 0 to
  // 10, the point (4,5) has only the edge at x = 10 on its right. Level edges fail the first
  // condition, so the division is never by zero, and a corner at the point's height is not counted
  // twice where the border passes through it.
  for (const auto& [start, end, edge] : border)
    if ((start.Y() > point.Y()) != (end.Y() > point.Y()) &&
        point.X() < start.X() + (end.X() - start.X()) * (point.Y() - start.Y()) / (end.Y() - start.Y()))
      isInside = !isInside;
  return isInside;
}

// Along the axes of the plane.
struct Rectangle
{
  gp_XY low, high;

  Rectangle(const gp_Pln& plane, const ZELMathBox& box) : low(RealLast(), RealLast()), high(RealFirst(), RealFirst())
  {
    std::array<ZELMathPoint, 2> ends;
    box.GetLowHigh(ends[0], ends[1]);
    // The bits of the number choose low or high for x, y and z: 5 takes high x, low y and high z.
    // All eight corners are needed, as the plane may lie askew to the box.
    for (int corner = 0; corner < 8; ++corner) {
      const gp_XY point = PlaceIn(plane, gp_Pnt(ends[corner & 1].x, ends[corner >> 1 & 1].y, ends[corner >> 2].z));
      low = {std::min(low.X(), point.X()), std::min(low.Y(), point.Y())};
      high = {std::max(high.X(), point.X()), std::max(high.Y(), point.Y())};
    }
  }

  void Inflate(double distance)
  {
    low -= {distance, distance};
    high += {distance, distance};
  }

  std::array<gp_XY, 4> GetCorners() const { return {low, {high.X(), low.Y()}, high, {low.X(), high.Y()}}; }

  bool IsMeeting(const Segment& segment) const
  {
    const auto& [start, end, edge] = segment;
    if (std::max(start.X(), end.X()) < low.X() || std::min(start.X(), end.X()) > high.X() || std::max(start.Y(), end.Y()) < low.Y() ||
        std::min(start.Y(), end.Y()) > high.Y())
      return false;
    // The bounds overlap, but a slanting segment may still pass by a corner. It meets the
    // rectangle only if its line parts two opposite corners.
    const std::array<gp_XY, 4> corners = GetCorners();
    return AreOnBothSides(segment, corners[0], corners[2]) || AreOnBothSides(segment, corners[1], corners[3]);
  }
};

// The edges as they follow each other in the plane; none when they do not go round once or are not straight.
std::vector<Segment> GoRound(const std::vector<TopoDS_Edge>& edges, const gp_Pln& plane)
{
  // The segments point into the caller's vector of edges, which must stay alive and unchanged as
  // long as they are used.
  std::vector<Segment> segments, round;
  std::vector<const void*> ends;                           // the vertices
  PointerTable<int> starts;                                // and the edge's number, counted from 1
  segments.reserve(edges.size());
  ends.reserve(edges.size());
  for (const TopoDS_Edge& edge : edges) {
    if (!RunsOnLine(edge)) return {};
    Segment& segment = segments.emplace_back(gp_XY(), gp_XY(), &edge);
    const void *start = nullptr, *end = nullptr;
    for (TopoDS_Iterator vertex(edge); vertex.More(); vertex.Next()) {
      // The iterator combines the vertex's orientation with the edge's, so a reversed edge also
      // starts where the border enters it.
      const bool isStart = vertex.Value().Orientation() == TopAbs_FORWARD;
      (isStart ? segment.start : segment.end) = PlaceIn(plane, BRep_Tool::Pnt(TopoDS::Vertex(vertex.Value())));
      (isStart ? start : end) = vertex.Value().TShape().get();
    }
    ends.push_back(end);
    // Zero means that no edge starts at this vertex yet, which is why the numbers count from 1. A
    // second edge from the same vertex means that the border touches itself, and there is no
    // single way round.
    if (std::exchange(starts[start], static_cast<int>(ends.size()))) return {};
  }
  round.reserve(edges.size());
  for (int next = 0; round.size() < edges.size();) {
    round.push_back(segments[next]);
    const int* const following = starts.Find(ends[next]);
    if (!following) return {};
    next = *following - 1;
    // The first edge must come again exactly when all are placed. With five edges of which three
    // close a ring, it comes after the third, and the result is empty.
    if ((next == 0) != (round.size() == edges.size())) return {};
  }
  return round;
}

// Whether a way beside the first edges of the border, from their start to their end, lies in the face and touches nothing.
bool IsFree(const std::vector<gp_XY>& way, const std::vector<Segment>& border, std::size_t countOfFar, const Rectangle& place)
{
  std::vector<Segment> lines;
  for (std::size_t point = 1; point < way.size(); ++point) lines.push_back({way[point - 1], way[point]});
  for (std::size_t index = 0; index < lines.size(); ++index) {
    const Segment& line = lines[index];
    // The length check also keeps DistanceTo from dividing by zero for the lines of the way.
    if ((line.end - line.start).Modulus() < Clearance || place.IsMeeting(line)) return false;
    for (std::size_t other = index + 1; other < lines.size(); ++other)
      if (other == index + 1 ? !AreClearBehind(line, lines[other]) : AreClose(line, lines[other])) return false;
    for (std::size_t number = 0; number < border.size(); ++number) {
      const Segment& edge = border[number];
      // The way starts where the last and the first edge of the border meet, and ends where the
      // far run meets the next edge. These neighbours touch it by design and are only checked
      // behind the shared point. The turned copy makes an edge run into, or out of, that point as
      // AreClearBehind expects.
      const Segment turned{edge.end, edge.start};
      bool isClear;
      if (index == 0 && number == border.size() - 1) isClear = AreClearBehind(edge, line);
      else if (index == 0 && number == 0) isClear = AreClearBehind(turned, line);
      else if (index == lines.size() - 1 && number == countOfFar - 1) isClear = AreClearBehind(line, turned);
      else if (index == lines.size() - 1 && number == countOfFar) isClear = AreClearBehind(line, edge);
      else isClear = !AreClose(line, edge);
      if (!isClear) return false;
    }
  }
  // The way touches the border at its two ends only, so one point of it tells on which side all of
  // it lies.
  return IsInside(border, (way[0] + way[1]) / 2);
}

// The shortest ways first.
std::vector<std::vector<gp_XY>> WaysAround(Rectangle place, const gp_XY& from, const gp_XY& to)
{
  place.Inflate(Detour);
  const std::array<gp_XY, 4> corners = place.GetCorners();
  // The straight line is tried first, then ways over one to four corners. A step of 3 modulo 4
  // goes backwards: from corner 0 with two corners it takes 0 and 3, while a step of 1 takes 0 and
  // 1. The order goes by the count of corners, not by length.
  std::vector<std::vector<gp_XY>> ways{{from, to}};
  for (int count = 1; count <= 4; ++count)
    for (int first = 0; first < 4; ++first)
      for (const int step : {1, 3}) {
        std::vector<gp_XY>& way = ways.emplace_back(1, from);
        for (int number = 0; number < count; ++number) way.push_back(corners[(first + number * step) % 4]);
        way.push_back(to);
      }
  return ways;
}

}

std::shared_ptr<const FarBorder> FarBorder::Find(const TopoDS_Face& face, const ZELMathBox& whereThingsHappen)
{
  // A cheap way out before any geometry is made: with fewer edges than this no run could be long
  // enough. The face must be planar, as its plane is taken next.
  if (whereThingsHappen.IsEmpty() || TopoDS_Iterator(face).Value().NbChildren() < FewEdges) return {};
  const gp_Pln surface = BRepAdaptor_Surface(face, false).Plane();
  const gp_Pln plane(surface.Location(), surface.Axis().Direction());
  Rectangle place(plane, whereThingsHappen);
  place.Inflate(Clearance);

  std::vector<TopoDS_Edge> edges;
  edges.reserve(TopoDS_Iterator(face).Value().NbChildren());
  for (TopoDS_Iterator edge(TopoDS_Iterator(face).Value()); edge.More(); edge.Next()) edges.push_back(TopoDS::Edge(edge.Value()));
  std::vector<Segment> border = GoRound(edges, plane);
  const auto isNear = [&](const Segment& segment) { return place.IsMeeting(segment); };
  // Beginning at a near edge keeps a far run from being split between the end and the start of the
  // list. It also means that at least one edge always remains behind the run. An empty border from
  // GoRound ends here too.
  const auto near = std::ranges::find_if(border, isNear);
  if (near == border.end()) return {};
  std::rotate(border.begin(), near, border.end());

  // The longest part without a near edge comes to the front.
  std::size_t first = 0, count = 0;
  // With 40 edges and near ones at 0 and 15, the runs are 1 to 14 and 16 to 39, so first becomes
  // 16 and count 24. After the rotation, edges 0 to 23 are the far ones. Of equal runs the earlier
  // stays.
  for (std::size_t start = 0, end = 0; start < border.size(); start = end + 1) {
    for (end = start; end < border.size() && !isNear(border[end]); ++end) {}
    if (end - start > count) first = start, count = end - start;
  }
  if (count < FewEdges) return {};
  std::rotate(border.begin(), border.begin() + first, border.end());

  for (const std::vector<gp_XY>& way : WaysAround(place, border.front().start, border[count - 1].end)) {
    if (!IsFree(way, border, count, place)) continue;
    std::vector<Segment> shortened(border.begin() + count, border.end());
    for (std::size_t point = 1; point < way.size(); ++point) shortened.push_back({way[point - 1], way[point]});
    const gp_XY middle = (place.low + place.high) / 2;
    // The way may cut off the side on which the things happen. The middle of the place must be
    // inside the shortened border just when it was inside the whole one.
    if (IsInside(shortened, middle) != IsInside(border, middle)) continue;

    const auto far = std::make_shared<FarBorder>();
    TopoDS_Wire wire;
    const BRep_Builder builder;
    builder.MakeWire(wire);
    far->edges.reserve(count);
    // The near edges go in as the very same shapes, not as copies.
    for (std::size_t edge = 0; edge < border.size(); ++edge)
      if (edge < count) far->edges.push_back(*border[edge].edge);
      else builder.Add(wire, *border[edge].edge);
    TopoDS_Vertex from = TopExp::FirstVertex(far->edges.front(), true);
    for (std::size_t point = 1; point < way.size(); ++point) {
      // The new lines begin and end at the border's own vertices and share those between them, so
      // that the wire is joined by its topology and not just by position.
      const bool isLast = point == way.size() - 1;
      const TopoDS_Vertex to = isLast ? TopExp::LastVertex(far->edges.back(), true)
                                      : BRepBuilderAPI_MakeVertex(ElSLib::Value(way[point].X(), way[point].Y(), plane)).Vertex();
      const TopoDS_Shape start = from.Oriented(TopAbs_FORWARD), end = to.Oriented(TopAbs_FORWARD);
      far->lines.push_back(BRepBuilderAPI_MakeEdge(TopoDS::Vertex(start), TopoDS::Vertex(end)));
      builder.Add(wire, far->lines.back());
      from = to;
    }
    // A builder does not work this flag out by itself.
    wire.Closed(true);
    far->standIn = face.EmptyCopied();
    builder.Add(far->standIn, wire);
    return far;
  }
  return {};
}

bool FarBorder::IsLine(const TopoDS_Shape& edge) const
{
  // IsSame ignores the orientation, so a line is also found in a piece that uses it reversed.
  return std::ranges::any_of(lines, [&](const TopoDS_Edge& line) { return line.IsSame(edge); });
}

bool FarBorder::IsWholeIn(const TopTools_ListOfShape& pieces) const
{
  // All lines must be in the same piece: two in one and the third in another is not enough. A line
  // that was split has become other edges and is not counted.
  return std::any_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) {
    std::size_t found = 0;
    for (TopExp_Explorer edge(piece, TopAbs_EDGE); edge.More(); edge.Next()) found += IsLine(edge.Current());
    return found == lines.size();
  });
}

TopoDS_Shape FarBorder::ReturnTo(const TopoDS_Shape& piece) const
{
  const BRep_Builder builder;
  // Taken forward, so that the iterators do not mix the piece's own orientation into its wires; it
  // is given back at the end.
  const TopoDS_Shape forward = piece.Oriented(TopAbs_FORWARD);
  TopoDS_Shape whole = forward.EmptyCopied();
  bool isBounded = false;
  for (TopoDS_Iterator wire(forward); wire.More(); wire.Next()) {
    TopoDS_Wire returned;
    builder.MakeWire(returned);
    bool isFar = false;
    for (TopoDS_Iterator edge(wire.Value()); edge.More(); edge.Next()) {
      const bool isLine = IsLine(edge.Value());
      // The first line found brings in the whole run, and the others are just left out: 16 near
      // edges and 3 lines become 40 edges again. One line is enough for this, so the piece should
      // have passed IsWholeIn. The lines were made in the direction of the run, so a reversed line
      // means that each original is reversed too.
      if (!isLine) builder.Add(returned, edge.Value());
      else if (!isFar)
        for (const TopoDS_Edge& original : edges)
          builder.Add(returned, edge.Value().Orientation() == TopAbs_FORWARD ? original : TopoDS::Edge(original.Reversed()));
      isFar |= isLine;
    }
    returned.Closed(true);
    builder.Add(whole, isFar ? returned : wire.Value());
    isBounded |= isFar;
  }
  // A piece without any of the lines is returned as the same shape, not as a copy.
  return isBounded ? whole.Oriented(piece.Orientation()) : piece;
}
