#include "geometry/PlanarWires.h"
#include <BRep_Tool.hxx>
#include <GeomAdaptor_Curve.hxx>
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Vertex.hxx>
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using Curve = PlanarWires::Curve;
using Wire = PlanarWires::Wire;

// More than vertices and edges reach beyond their places.
constexpr double kNear = 0.002;

// Curves that leave a corner at a smaller angle may cross again right beside it, and so may arcs with a smaller radius.
constexpr double kSmallestAngle = 0.1, kSmallestRadius = 20 * kNear;

GeomAdaptor_Curve CurveOf(const TopoDS_Shape& edge)
{
  double first = 0, last = 0;
  const Handle(Geom_Curve) curve = BRep_Tool::Curve(TopoDS::Edge(edge), first, last);
  return curve.IsNull() ? GeomAdaptor_Curve() : GeomAdaptor_Curve(curve, first, last);
}

std::optional<Curve> ReadCurve(const TopoDS_Shape& edge, const gp_Pln& plane)
{
  const GeomAdaptor_Curve curve = CurveOf(edge);
  const gp_XYZ origin = plane.Location().XYZ(), x = plane.XAxis().Direction().XYZ(), y = plane.YAxis().Direction().XYZ(), normal = x ^ y;
  bool isInPlane = true;
  const auto place = [&](const gp_Pnt& point) {
    const gp_XYZ from = point.XYZ() - origin;
    isInPlane = isInPlane && std::abs(from * normal) <= Precision::Confusion();
    return gp_XY(from * x, from * y);
  };

  Curve flat;
  if (curve.GetType() == GeomAbs_Circle) {
    const gp_Circ circle = curve.Circle();
    const double side = circle.Axis().Direction().XYZ() * normal;
    isInPlane = std::abs(side) > 1 - Precision::Angular();
    flat.centre = place(circle.Location());
    flat.radius = circle.Radius();
    flat.turn = std::copysign(curve.LastParameter() - curve.FirstParameter(), side);
  }
  else if (curve.GetType() != GeomAbs_Line) return {};
  flat.start = place(curve.Value(curve.FirstParameter()));
  flat.end = curve.IsClosed() ? flat.start : place(curve.Value(curve.LastParameter()));
  if (edge.Orientation() == TopAbs_REVERSED) {
    std::swap(flat.start, flat.end);
    flat.turn = -flat.turn;
  }
  if (!isInPlane) return {};

  if (flat.radius > 0) flat.box.Set(flat.centre);
  else flat.box.Set(flat.start), flat.box.Add(gp_Pnt2d(flat.end));
  flat.box.Enlarge(flat.radius + kNear);
  return flat;
}

std::optional<Wire> ReadWire(const TopoDS_Wire& shape, const gp_Pln& plane)
{
  Wire wire;
  TopoDS_Vertex first, last;
  for (TopoDS_Iterator edge(shape); edge.More(); edge.Next()) {
    const std::optional<Curve> curve = ReadCurve(edge.Value(), plane);
    TopoDS_Vertex start, end;
    TopExp::Vertices(TopoDS::Edge(edge.Value()), start, end, true);
    if (!curve || (!last.IsNull() && !start.IsSame(last))) return {};
    if (first.IsNull()) first = start;
    last = end;
    wire.curves.push_back(*curve);
    wire.box.Add(curve->box);
  }
  wire.isClosed = !last.IsNull() && last.IsSame(first);
  return wire;
}

std::optional<gp_Pln> PlaneOf(const std::vector<TopoDS_Wire>& wires)
{
  std::optional<gp_Lin> line;
  for (const TopoDS_Wire& wire : wires) {
    for (TopoDS_Iterator edge(wire); edge.More(); edge.Next()) {
      const GeomAdaptor_Curve curve = CurveOf(edge.Value());
      if (curve.GetType() == GeomAbs_Circle) return gp_Pln(curve.Circle().Position());
      if (curve.GetType() != GeomAbs_Line) return {};
      const gp_Dir direction = curve.Line().Direction();
      if (!line) line = curve.Line();
      else if (!direction.IsParallel(line->Direction(), kSmallestAngle)) return gp_Pln(line->Location(), line->Direction() ^ direction);
    }
  }
  return {};
}

// Of an arc from its start to a point, or to the direction in which the point lies.
double TurnTo(const Curve& arc, const gp_XY& point)
{
  const gp_XY from = arc.start - arc.centre, to = point - arc.centre;
  const double angle = std::copysign(1, arc.turn) * std::atan2(from ^ to, from * to);
  return angle < 0 ? angle + 2 * std::numbers::pi : angle;
}

// Is the point on the curve, when it is on the endless line or the circle?
bool IsBetweenEnds(const Curve& curve, const gp_XY& point)
{
  if (curve.radius > 0) return TurnTo(curve, point) <= std::abs(curve.turn);
  return (point - curve.start) * (curve.end - curve.start) >= 0 && (point - curve.end) * (curve.start - curve.end) >= 0;
}

bool IsNear(const gp_XY& a, const gp_XY& b)
{
  return (a - b).SquareModulus() <= kNear * kNear;
}

bool IsNear(const Curve& curve, const gp_XY& point)
{
  if (IsNear(curve.start, point) || IsNear(curve.end, point)) return true;
  if (!IsBetweenEnds(curve, point)) return false;
  if (curve.radius > 0) return std::abs((point - curve.centre).Modulus() - curve.radius) <= kNear;
  const gp_XY along = curve.end - curve.start;
  return std::abs(along ^ (point - curve.start)) <= kNear * along.Modulus();
}

// Where a line through a point, with a direction of length 1, meets a circle. A line that nearly touches it counts.
std::vector<gp_XY> CrossCircle(const gp_XY& point, const gp_XY& direction, const Curve& arc)
{
  const gp_XY middle = point + direction * (direction * (arc.centre - point));
  const double distance = (middle - arc.centre).Modulus();
  if (distance > arc.radius + kNear) return {};
  const gp_XY half = direction * std::sqrt(std::max(0., arc.radius * arc.radius - distance * distance));
  return {middle - half, middle + half};
}

// Where the endless lines and whole circles meet. Of those that run in each other the ends say enough.
std::vector<gp_XY> Cross(const Curve& a, const Curve& b)
{
  if (a.radius == 0 && b.radius > 0) return Cross(b, a);
  const gp_XY along = b.end - b.start;
  if (a.radius > 0 && b.radius == 0) return CrossCircle(b.start, along.Normalized(), a);
  if (a.radius == 0) {
    const gp_XY other = a.end - a.start;
    const double sine = along ^ other;
    if (std::abs(sine) <= Precision::Angular() * along.Modulus() * other.Modulus()) return {};
    return {b.start + along * (((a.start - b.start) ^ other) / sine)};
  }
  const gp_XY apart = b.centre - a.centre;                 // two circles meet on the line of their common chord
  const double distance = apart.Modulus();
  if (distance <= Precision::Confusion() || distance > a.radius + b.radius + kNear || distance < std::abs(a.radius - b.radius) - kNear) return {};
  const gp_XY towards = apart / distance;
  const double toChord = (distance * distance + a.radius * a.radius - b.radius * b.radius) / (2 * distance);
  return CrossCircle(a.centre + towards * std::clamp(toChord, -a.radius, a.radius), {-towards.Y(), towards.X()}, a);
}

// The direction in which a curve leaves one of its ends.
gp_XY Leave(const Curve& curve, const gp_XY& end)
{
  const bool isStart = IsNear(curve.start, end);
  if (curve.radius == 0) return (isStart ? curve.end - curve.start : curve.start - curve.end).Normalized();
  const gp_XY out = (end - curve.centre) / curve.radius;
  return gp_XY(-out.Y(), out.X()) * (isStart == (curve.turn > 0) ? 1 : -1);
}

// Does one come near the other, away from their common corners?
bool Meet(const Curve& a, const Curve& b, const std::vector<gp_XY>& corners)
{
  if (a.box.IsOut(b.box)) return false;
  const auto isElsewhere = [&](const gp_XY& point) {
    return std::ranges::none_of(corners, [&](const gp_XY& corner) { return IsNear(corner, point); });
  };
  for (const Curve& curve : {a, b})
    if (curve.radius > 0 && curve.radius < kSmallestRadius) return true;
  for (const gp_XY& corner : corners)
    if (Leave(a, corner) * Leave(b, corner) > std::cos(kSmallestAngle)) return true;
  for (const auto& [curve, other] : {std::pair(a, b), {b, a}})
    for (const gp_XY& end : {curve.start, curve.end})
      if (isElsewhere(end) && IsNear(other, end)) return true;
  return std::ranges::any_of(Cross(a, b), [&](const gp_XY& point) {
    return isElsewhere(point) && IsBetweenEnds(a, point) && IsBetweenEnds(b, point);
  });
}

bool Meet(const Wire& a, const Wire& b)
{
  if (a.box.IsOut(b.box)) return false;
  for (std::size_t i = 0; i < a.curves.size(); ++i)
    for (std::size_t j = &a == &b ? i + 1 : 0; j < b.curves.size(); ++j) {
      std::vector<gp_XY> corners;
      if (&a == &b && j == i + 1) corners.push_back(b.curves[j].start);
      if (&a == &b && a.isClosed && i == 0 && j + 1 == b.curves.size()) corners.push_back(a.curves[i].start);
      if (Meet(a.curves[i], b.curves[j], corners)) return true;
    }
  return false;
}

// The angle that a point sees from the start of a curve to its end. It is that of the chord, or a whole turn more when the point lies
// between chord and arc.
double AngleSeen(const Curve& curve, const gp_XY& point)
{
  const gp_XY start = curve.start - point, end = curve.end - point;
  const double angle = std::atan2(start ^ end, start * end);
  const bool isBeyondChord = (start ^ end) * curve.turn <= 0;
  if (curve.radius == 0 || !isBeyondChord || (point - curve.centre).Modulus() > curve.radius) return angle;
  return angle + std::copysign(2 * std::numbers::pi, curve.turn);
}

}

std::optional<PlanarWires> PlanarWires::Read(const std::vector<TopoDS_Wire>& shapes, const gp_Pln& plane)
{
  PlanarWires read;
  for (const TopoDS_Wire& shape : shapes) {
    std::optional<Wire> wire = ReadWire(shape, plane);
    if (!wire) return {};
    read.wires.push_back(std::move(*wire));
  }
  return read;
}

std::optional<PlanarWires> PlanarWires::Read(const std::vector<TopoDS_Wire>& shapes)
{
  const std::optional<gp_Pln> plane = PlaneOf(shapes);
  return plane ? Read(shapes, *plane) : std::nullopt;
}

bool PlanarWires::AreClear() const
{
  for (auto wire = wires.begin(); wire != wires.end(); ++wire)
    if (std::any_of(wire, wires.end(), [&](const Wire& other) { return Meet(*wire, other); })) return false;
  return true;
}

double PlanarWires::GetArea(std::size_t wire) const
{
  double area = 0;                                         // between the curves and the origin; of an arc its chord and what is beyond
  for (const Curve& curve : wires[wire].curves)
    area += ((curve.start ^ curve.end) + curve.radius * curve.radius * (curve.turn - std::sin(curve.turn))) / 2;
  return area;
}

bool PlanarWires::IsInside(std::size_t wire, std::size_t other) const
{
  const gp_XY& point = wires[wire].curves.front().start;   // all others lie on the same side
  if (wires[other].box.IsOut(gp_Pnt2d(point))) return false;
  double angle = 0;
  for (const Curve& curve : wires[other].curves) angle += AngleSeen(curve, point);
  return std::abs(angle) > std::numbers::pi;
}
