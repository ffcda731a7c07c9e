/*
 * Sorts the planar faces of a body into walls, one for each oriented plane, and tells where lines
 * run in them. Meetings collects the places where a wall's edges meet a line; GetSpans sorts these
 * and keeps the stretches between them that lie in the wall or on its border. The reach and border
 * queries then choose from or join those spans. Edges and regions are made at the first query and
 * kept, so the faces have to be complete by then.
 */
#include "sheet-metal-geometry/BendWall.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAdaptor_Surface.hxx>
#include <ElCLib.hxx>
#include <GeomAPI_IntCS.hxx>
#include <Geom_Circle.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <Precision.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>

struct BendWall::Edge
{
  // Members are set in the order of their declaration: the two parameters get their zeros,
  // WholeCurveOf fills them, and then the ends are read from the curve. Another order of members
  // would break this.
  explicit Edge(const TopoDS_Edge& edge) :
    shape(edge), curve(WholeCurveOf(edge, first, last)), isStraight(curve->IsKind(STANDARD_TYPE(Geom_Line))), start(curve->Value(first)),
    end(curve->Value(last)) {}

  TopoDS_Edge shape;
  double first = 0, last = 0;                              // parameters of the curve
  Handle(Geom_Curve) curve;
  bool isStraight;
  gp_Pnt start, end;
};

namespace {

bool AreSame(const gp_Pln& plane, const gp_Pln& other, double resolution)
{
  // Directions must agree in sense too, so faces in one plane that look opposite ways go to
  // different walls.
  return plane.Axis().Direction().IsEqual(other.Axis().Direction(), 1e-5) && plane.Distance(other.Location()) < resolution;
}

std::optional<BendWall::Span> FindAtOrigin(const std::vector<BendWall::Span>& spans, double resolution)
{
  const auto here = std::ranges::find_if(spans, [&](const BendWall::Span& span) { return span.low < resolution && span.high > -resolution; });
  return here == spans.end() ? std::nullopt : std::optional(*here);
}

// Where edges in a plane meet a line, by the line's parameters.
class Meetings
{
public:
  // Across lies in the wall's plane, square to the line, so distances along it have a sign that
  // tells the two sides apart.
  Meetings(const gp_Lin& met, const gp_Dir& normal, double usedResolution) :
    line(met), across(normal ^ met.Direction()), resolution(usedResolution) {}

  void Add(const BendWall::Edge&);

  std::vector<double> points;
  std::vector<BendWall::Span> borders;                     // edges that run along the line

private:
  double DistanceOf(const gp_Pnt& point) const { return gp_Vec(line.Location(), point).Dot(across); }
  void Add(const gp_Pnt& point) { points.push_back(ElCLib::Parameter(line, point)); }

  gp_Lin line;
  gp_Dir across;
  double resolution;
};

void Meetings::Add(const BendWall::Edge& edge)
{
  const auto& [shape, first, last, curve, isStraight, start, end] = edge;
  const double fromStart = DistanceOf(start), fromEnd = DistanceOf(end);
  const bool startsThere = std::abs(fromStart) < resolution, endsThere = std::abs(fromEnd) < resolution;
  if (startsThere) Add(start);
  if (endsThere) Add(end);

  // An end on the line has been noted above, so a crossing is looked for only when neither end is
  // there. With distances 3 and -1 it lies 3 / 4 of the way along.
  if (isStraight) {
    if (startsThere && endsThere) {
      const auto [low, high] = std::minmax(points[points.size() - 2], points.back());
      borders.push_back({low, high});
    }
    else if (!startsThere && !endsThere && fromStart * fromEnd < 0)
      Add(start.Translated(gp_Vec(start, end) * (fromStart / (fromStart - fromEnd))));
  }
  else if (const Handle(Geom_Circle) round = Handle(Geom_Circle)::DownCast(curve)) {
    const gp_Circ circle = round->Circ();
    const double radius = circle.Radius(), fromCentre = DistanceOf(circle.Location());
    if (std::abs(fromCentre) > radius + Precision::Confusion()) return;        // where it only touches the line is a meeting too
    // Radius 5 at distance 3 gives 4 each way. The zero catches a circle that just misses the line
    // within the tolerance.
    const double middle = ElCLib::Parameter(line, circle.Location()), half = std::sqrt(std::max(0., radius * radius - fromCentre * fromCentre));
    for (const double place : {middle - half, middle + half}) {
      const double onCircle = ElCLib::Parameter(circle, ElCLib::Value(place, line));
      // An arc from 350 to 380 degrees holds the point at 10, which comes into its period as 370.
      if (ElCLib::InPeriod(onCircle, first, first + 2 * ZELPI) <= last) points.push_back(place);
    }
  }
  else {
    // The cutting plane stands on the wall along the line, so a curve in the wall meets it on the
    // line alone.
    const GeomAPI_IntCS crossing(new Geom_TrimmedCurve(curve, first, last), new Geom_Plane(line.Location(), across));
    for (int number = 1; number <= crossing.NbPoints(); ++number) Add(crossing.Point(number));
  }
}

}

std::vector<BendWall> BendWall::FindIn(ZELIn<ZELBody> skin)
{
  std::vector<BendWall> walls;
  const double resolution = skin->GetFactory()->GetResolution();
  ZELListPtrZELCell faces = CellsOf(skin, 2);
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

bool BendWall::Contains(const gp_Pnt& point) const
{
  if (!regions) {
    const auto made = std::make_shared<std::deque<PlanarRegion>>();
    for (const TopoDS_Shape& face : faces) made->emplace_back(face);
    regions = made;
  }
  return std::ranges::any_of(*regions, [&](const PlanarRegion& region) { return region.Contains(point); });
}

const std::deque<BendWall::Edge>& BendWall::GetEdges() const
{
  if (!edges) {
    const auto made = std::make_shared<std::deque<Edge>>();
    for (const TopoDS_Shape& face : faces) VisitEdges(face, [&](const TopoDS_Edge& edge) { made->emplace_back(edge); });
    edges = made;
  }
  return *edges;
}

BendWall::Span BendWall::Everywhere()
{
  return {-Precision::Infinite(), Precision::Infinite()};
}

std::vector<BendWall::Span> BendWall::GetSpans(const gp_Lin& line, double resolution, const Span& where) const
{
  Meetings meetings(line, plane.Axis().Direction(), resolution);
  for (const Edge& edge : GetEdges()) meetings.Add(edge);
  Span around = Everywhere();                              // with the nearest ends beyond the stretch
  for (const double point : meetings.points)
    if (point < where.low) around.low = std::max(around.low, point);
    else if (point > where.high) around.high = std::min(around.high, point);
  // Of points -8, -3, 2 and 9 and a stretch from -1 to 1, only -3 and 2 stay, enough to close the
  // span around it.
  std::erase_if(meetings.points, [&](double point) { return point < around.low - resolution || point > around.high + resolution; });
  std::ranges::sort(meetings.points);

  std::vector<Span> spans;
  for (std::size_t next = 1, last = 0; next < meetings.points.size(); ++next) {
    const Span span{meetings.points[last], meetings.points[next]};
    // Points that nearly coincide count as one, so a corner noted by two edges does no harm: 0,
    // 0.0005 and 4 with a resolution of 0.001 give one span from 0 to 4.
    if (span.GetLength() < resolution) continue;
    last = next;
    if (span.high < where.low || span.low > where.high) continue;
    // No edge is met inside a span, so its middle speaks for all of it. Borders are asked first,
    // so a span along an edge counts without a test of the regions.
    const double middle = (span.low + span.high) / 2;
    const auto holds = [&](const Span& border) { return border.low < middle && middle < border.high; };
    if (std::ranges::any_of(meetings.borders, holds) || Contains(ElCLib::Value(middle, line))) spans.push_back(span);
  }
  return spans;
}

std::optional<BendWall::Span> BendWall::GetReach(const gp_Lin& line, double resolution) const
{
  // The reach ends at the next edge, even where another face of the wall goes on;
  // GetReachOverFaces passes over such edges.
  return FindAtOrigin(GetSpans(line, resolution, {-resolution, resolution}), resolution);
}

std::optional<BendWall::Span> BendWall::GetReachOverFaces(const gp_Lin& line, double resolution) const
{
  std::vector<Span> joined;
  // Spans come in rising order, so each is compared with the last one alone: 0 to 2 and 2 to 5
  // become 0 to 5.
  for (const Span& span : GetSpans(line, resolution))
    if (joined.empty() || span.low - joined.back().high > resolution) joined.push_back(span);
    else joined.back().high = span.high;
  return FindAtOrigin(joined, resolution);
}

std::vector<BendWall::Span> BendWall::GetBorders(const gp_Lin& line, const gp_Dir& onwards, double resolution) const
{
  const std::vector<Span> all = GetSpans(line, resolution);
  std::vector<Span> borders;
  std::ranges::copy_if(all, std::back_inserter(borders), [&](const Span& span) {
    return std::ranges::any_of(std::array{0.5, 0.2}, [&](double place) {       // a hole may touch the line at one of them
      // The probe goes just over the resolution to one side, to get off the border and tell
      // whether the wall is there.
      return Contains(ElCLib::Value(std::lerp(span.low, span.high, place), line).Translated(gp_Vec(onwards) * (1.01 * resolution)));
    });
  });
  // When no span has the wall on that side, all are returned, not none.
  return borders.empty() ? all : borders;
}

std::vector<gp_Pnt> BendWall::GetCorners(const gp_Dir& direction) const
{
  std::vector<gp_Pnt> corners;
  for (const Edge& edge : GetEdges()) {
    corners.push_back(edge.start);
    const Handle(Geom_Circle) round = Handle(Geom_Circle)::DownCast(edge.curve);
    if (!round) continue;
    // An arc may reach farther than its ends. Of a half circle from 0 to 180 degrees, with the
    // direction at 90, the top is kept and the point at 270 dropped.
    for (const double radius : {round->Radius(), -round->Radius()}) {
      const gp_Pnt turn = round->Location().Translated(gp_Vec(direction) * radius);
      const double onCircle = ElCLib::Parameter(round->Circ(), turn);
      if (ElCLib::InPeriod(onCircle, edge.first, edge.first + 2 * ZELPI) < edge.last) corners.push_back(turn);
    }
  }
  return corners;
}

std::vector<TopoDS_Edge> BendWall::GetBordersAt(const gp_Pnt& point, double resolution) const
{
  std::vector<TopoDS_Edge> borders;
  for (const Edge& edge : GetEdges()) {
    if (!edge.isStraight) continue;
    const gp_Lin line(edge.start, gp_Vec(edge.start, edge.end));
    const double place = ElCLib::Parameter(line, point);
    // The place is a distance from the edge's start. Both ends are widened by the resolution, so
    // at a corner the straight edges that meet there are all found.
    if (line.Distance(point) < resolution && -resolution < place && place < edge.start.Distance(edge.end) + resolution) borders.push_back(edge.shape);
  }
  return borders;
}
