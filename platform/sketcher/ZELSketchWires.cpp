#include "sketcher/ZELSketchWires.h"
#include "object-modeler/ZELError.h"
#include <BRep_Builder.hxx>
#include <ElCLib.hxx>
#include <GCPnts_AbscissaPoint.hxx>
#include <Geom2dAdaptor_Curve.hxx>
#include <Geom2d_Circle.hxx>
#include <Geom2d_Line.hxx>
#include <GeomAPI.hxx>
#include <Precision.hxx>
#include <TopoDS_Vertex.hxx>
#include <TopoDS_Wire.hxx>
#include <gp_Pln.hxx>
#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <numeric>

namespace {

// The ends of curve n have the numbers 2n (its start) and 2n + 1, so `end ^ 1` is the other end of the same curve.
constexpr int None = -1;

ZELUnicodeString Text(double value)
{
  char text[32];
  const double rounded = std::round(value * 1000) / 1000 + 0.0;                // never "-0"
  return {text, std::to_chars(text, std::end(text), rounded).ptr};
}

[[noreturn]] void Refuse(const char* key, const gp_Pnt2d& place, double resolution)
{
  const ZELError_var error = ZELMake<ZELInputError>(key, "ZELSketcherError");
  error->SetNLSDiagnosticParams({Text(place.X()), Text(place.Y()), Text(resolution)});
  ZELError::Throw(error);
}

std::vector<gp_Pnt2d> GetEnds(const std::vector<ZELSketchCurve>& curves, double resolution)
{
  std::vector<gp_Pnt2d> ends;
  for (const ZELSketchCurve& drawn : curves) {
    ends.push_back(drawn.GetStart());
    ends.push_back(drawn.GetEnd());
    if (GCPnts_AbscissaPoint::Length(Geom2dAdaptor_Curve(drawn.curve), drawn.start, drawn.end) <= resolution)
      Refuse("ShortCurve", ends.back(), resolution);
  }
  return ends;
}

// For each end the one that lies at the same place, or `None`.
std::vector<int> PairEnds(const std::vector<gp_Pnt2d>& ends, double resolution)
{
  std::vector<int> sorted(ends.size()), partners(ends.size(), None);
  std::iota(sorted.begin(), sorted.end(), 0);
  std::sort(sorted.begin(), sorted.end(), [&](int a, int b) { return ends[a].X() < ends[b].X(); });

  for (auto end = sorted.begin(); end != sorted.end(); ++end)
    for (auto other = end + 1; other != sorted.end() && ends[*other].X() - ends[*end].X() <= resolution; ++other) {
      if (ends[*end].Distance(ends[*other]) > resolution) continue;
      if (partners[*end] != None || partners[*other] != None) Refuse("CurvesMeet", ends[*end], resolution);
      partners[*end] = *other;
      partners[*other] = *end;
    }
  return partners;
}

bool IsLine(const ZELSketchCurve& drawn)
{
  return !Handle(Geom2d_Line)::DownCast(drawn.curve).IsNull();
}

// Arcs that go on in one circle get the same one, or a sheet rolled from them would not be laid flat in one piece.
std::vector<ZELSketchCurve> JoinCircles(std::vector<ZELSketchCurve> curves, const std::vector<int>& partners, double resolution)
{
  for (int end = 0; end < static_cast<int>(partners.size()); ++end) {
    const int other = partners[end];
    if (other <= (end | 1)) continue;                      // of no later curve
    const ZELSketchCurve& leading = curves[end / 2];
    ZELSketchCurve& following = curves[other / 2];
    const Handle(Geom2d_Circle) circle = Handle(Geom2d_Circle)::DownCast(leading.curve), old = Handle(Geom2d_Circle)::DownCast(following.curve);
    if (circle.IsNull() || old.IsNull() || circle->Circ2d().IsDirect() != old->Circ2d().IsDirect()) continue;
    if (circle->Location().Distance(old->Location()) > resolution || std::abs(circle->Radius() - old->Radius()) > resolution) continue;

    double& joint = other % 2 ? following.end : following.start;
    double& far = other % 2 ? following.start : following.end;
    const double turn = far - joint, farOnCircle = ElCLib::Parameter(circle->Circ2d(), old->Value(far));
    joint += std::remainder((end % 2 ? leading.end : leading.start) - joint, 2 * std::numbers::pi);
    far = joint + turn + std::remainder(farOnCircle - joint - turn, 2 * std::numbers::pi);
    following.curve = circle;
  }
  return curves;
}

// The curve moved, turned and stretched to other ends.
ZELSketchCurve Between(const ZELSketchCurve& drawn, const gp_Pnt2d& start, const gp_Pnt2d& end)
{
  if (IsLine(drawn)) return ZELSketchCurve::Line(start, end);
  const gp_Vec2d before(drawn.GetStart(), drawn.GetEnd()), after(start, end);
  gp_Trsf2d motion, turn, stretch;
  motion.SetTranslation(drawn.GetStart(), start);
  turn.SetRotation(start, before.Angle(after));
  stretch.SetScale(start, after.Magnitude() / before.Magnitude());
  return {Handle(Geom2d_Curve)::DownCast(drawn.curve->Transformed(stretch * turn * motion)), drawn.start, drawn.end};
}

// Rounded coordinates leave gaps between curves, at which the kernel cannot sweep or offset them: neighbours get a common end. A line
// goes to the end of an arc, which so keeps its radius.
std::vector<ZELSketchCurve> CloseGaps(const std::vector<ZELSketchCurve>& curves, const std::vector<gp_Pnt2d>& ends,
                                      const std::vector<int>& partners)
{
  const auto place = [&](int end) {
    const int partner = partners[end] == None ? end : partners[end];
    const bool follows = IsLine(curves[end / 2]), leads = IsLine(curves[partner / 2]);
    return follows == leads ? gp_Pnt2d((ends[end].XY() + ends[partner].XY()) / 2) : ends[follows ? partner : end];
  };
  std::vector<ZELSketchCurve> joined;
  for (int curve = 0; curve < static_cast<int>(curves.size()); ++curve) {
    const int start = 2 * curve, end = start + 1;
    joined.push_back(partners[start] == end ? curves[curve] : Between(curves[curve], place(start), place(end)));
  }
  return joined;
}

// One vertex for each place. It reaches over the gap in a curve that ends where it begins.
std::vector<TopoDS_Vertex> MakeVertices(const std::vector<gp_Pnt2d>& ends, const std::vector<int>& partners, const gp_Ax3& plane)
{
  std::vector<TopoDS_Vertex> vertices(ends.size());
  for (std::size_t end = 0; end < ends.size(); ++end) {
    if (!vertices[end].IsNull()) continue;
    const std::size_t partner = partners[end] == None ? end : partners[end];
    const gp_Pnt2d middle((ends[end].XY() + ends[partner].XY()) / 2);
    BRep_Builder().MakeVertex(vertices[end], ElCLib::To3d(plane.Ax2(), middle),
                              ends[end].Distance(ends[partner]) / 2 + Precision::Confusion());
    vertices[partner] = vertices[end];
  }
  return vertices;
}

TopoDS_Edge MakeEdge(const ZELSketchCurve& drawn, const gp_Ax3& plane, const TopoDS_Vertex& start, const TopoDS_Vertex& end)
{
  const BRep_Builder builder;
  TopoDS_Edge edge;
  builder.MakeEdge(edge, GeomAPI::To3d(drawn.curve, gp_Pln(plane)), Precision::Confusion());
  builder.Add(edge, start.Oriented(TopAbs_FORWARD));
  builder.Add(edge, end.Oriented(TopAbs_REVERSED));
  builder.Range(edge, drawn.start, drawn.end);
  return edge;
}

// The ends at which the wire of a curve enters its curves, in running order. It runs as the curve.
std::vector<int> Follow(int first, const std::vector<int>& partners)
{
  int entry = first;
  while (partners[entry] != None) {
    entry = partners[entry] ^ 1;
    if (entry == first) break;                             // closed
  }
  std::vector<int> wire{entry};
  for (int next = partners[entry ^ 1]; next != None && next != entry; next = partners[next ^ 1]) wire.push_back(next);
  return wire;
}

// An open wire runs as the line drawn first. Arcs say nothing: they are always drawn counterclockwise.
std::vector<int> FollowLine(int first, const std::vector<int>& partners, const std::vector<ZELSketchCurve>& curves)
{
  const std::vector<int> wire = Follow(first, partners);
  int line = None;
  for (const int entry : wire)
    if (!Handle(Geom2d_Line)::DownCast(curves[entry / 2].curve).IsNull() && (line == None || entry < line)) line = entry;
  const bool isOpen = partners[wire.front()] == None;
  return isOpen && line != None && line % 2 ? Follow(line ^ 1, partners) : wire;
}

}

ZELSketchWires::ZELSketchWires(const std::vector<ZELSketchCurve>& drawn, const gp_Ax3& plane, double resolution)
{
  const std::vector<int> partners = PairEnds(GetEnds(drawn, resolution), resolution);
  const std::vector<ZELSketchCurve> round = JoinCircles(drawn, partners, resolution);
  const std::vector<ZELSketchCurve> curves = CloseGaps(round, GetEnds(round, resolution), partners);
  const std::vector<TopoDS_Vertex> vertices = MakeVertices(GetEnds(curves, resolution), partners, plane);
  for (std::size_t curve = 0; curve < curves.size(); ++curve)
    edges.push_back(MakeEdge(curves[curve], plane, vertices[2 * curve], vertices[2 * curve + 1]));

  const BRep_Builder builder;
  builder.MakeCompound(wires);
  std::vector<bool> isDone(curves.size());
  for (std::size_t first = 0; first < curves.size(); ++first) {
    if (isDone[first]) continue;
    TopoDS_Wire wire;
    builder.MakeWire(wire);
    const std::vector<int> entries = FollowLine(static_cast<int>(2 * first), partners, curves);
    for (const int entry : entries) {
      const TopoDS_Edge& edge = edges[entry / 2];
      builder.Add(wire, edge.Oriented(entry % 2 ? TopAbs_REVERSED : TopAbs_FORWARD));
      isDone[entry / 2] = true;
    }
    wire.Closed(partners[entries.front()] != None);
    builder.Add(wires, wire);
  }
}
