/*
 * Checks how ZELSketchWires joins drawn curves into wires: their order and sense, their place in
 * space, the closing of small gaps and the errors for curves that cannot be joined. The tests hand
 * curves, a plane and the resolution to the constructor, then read the wires, the edges or the
 * error thrown. Describe turns wires into a short text that a table can hold. It and the tests
 * that index GetEdges rely on the edges having the order of the drawing.
 */
#include "object-modeler/ZELError.h"
#include "sketcher/ZELSketchWires.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRep_Tool.hxx>
#include <TopExp.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Vertex.hxx>
#include <gtest/gtest.h>
#include <cmath>
#include <numbers>

namespace {

constexpr double Pi = std::numbers::pi;
constexpr double Resolution = 0.001;

// A pointer to the static function, so that Line(a, b) reads like a local function. A pointer
// would carry no default arguments, which is why Arc is a function of its own.
constexpr auto Line = &ZELSketchCurve::Line;

// Angles are in radians; without them the arc is a full circle.
ZELSketchCurve Arc(gp_Pnt2d centre, double radius, double start = 0, double end = 2 * Pi)
{
  return ZELSketchCurve::Arc(centre, radius, start, end);
}

// Each side starts where the one before it ends: along the bottom first, then counterclockwise for
// positive sizes.
std::vector<ZELSketchCurve> Rectangle(double u, double v, double width, double height)
{
  const gp_Pnt2d a(u, v), b(u + width, v), c(u + width, v + height), d(u, v + height);
  return {Line(a, b), Line(b, c), Line(c, d), Line(d, a)};
}

// The wires as numbers of the drawn curves in running order, from 1; a minus for one that runs against its own direction. "o" marks
// a closed wire.
std::string Describe(const ZELSketchWires& wires)
{
  std::string text;
  for (TopoDS_Iterator wire(wires.GetWires()); wire.More(); wire.Next()) {
    if (!text.empty()) text += "; ";
    for (TopoDS_Iterator edge(wire.Value()); edge.More(); edge.Next()) {
      const auto& edges = wires.GetEdges();
      // IsSame ignores orientation, so an edge that the wire uses reversed still finds its drawn
      // curve. IsEqual would miss it.
      const auto drawn = std::find_if(edges.begin(), edges.end(), [&](const TopoDS_Edge& e) { return e.IsSame(edge.Value()); });
      text += (edge.Value().Orientation() == TopAbs_REVERSED ? "-" : "") + std::to_string(drawn - edges.begin() + 1) + " ";
    }
    // Closed() reads a flag of the wire and compares no end points, so this also checks that the
    // flag was set.
    text += wire.Value().Closed() ? "o" : "|";
  }
  return text;
}

}

TEST(SketchWires, RunInTheSenseOfTheCurveDrawnFirst)
{
  const gp_Pnt2d a(0, 0), b(100, 0), c(100, 60), d(0, 60);
  struct
  {
    const char* drawing;
    std::vector<ZELSketchCurve> curves;
    const char* wires;
  } const cases[] = {
    {"nothing", {}, ""},
    {"rectangle", {Line(a, b), Line(b, c), Line(c, d), Line(d, a)}, "1 2 3 4 o"},
    {"rectangle with sides against the sense", {Line(a, b), Line(c, b), Line(a, d), Line(c, d)}, "1 -2 4 -3 o"},
    {"sides far apart in the order", {Line(b, a), Line(c, d), Line(b, c), Line(a, d)}, "1 4 -2 -3 o"},
    {"line, arc, line drawn from the middle", {Arc({100, 10}, 10, -Pi / 2, 0), Line({110, 10}, {110, 60}), Line(a, b)}, "3 1 2 |"},
    {"an arc drawn first, between lines that run the other way", {Arc({100, 10}, 10, -Pi / 2, 0), Line({110, 60}, {110, 10}), Line(b, a)}, "2 -1 3 |"},
    {"the same with its arc last", {Line({110, 60}, {110, 10}), Line(a, b), Arc({100, 10}, 10, -Pi / 2, 0)}, "1 -3 -2 |"},
    {"two circles", {Arc(a, 10), Arc(b, 10)}, "1 o; 2 o"},
    {"two halves of a circle", {Arc(a, 10, 0, Pi), Arc(a, 10, Pi, 2 * Pi)}, "1 2 o"},
    {"two chains drawn in turn", {Line(a, b), Line(d, c), Line(b, {150, 0}), Line({-9, 60}, d)}, "1 3 |; 4 2 |"},
    {"ends within the resolution", {Line(a, b), Line({100.0006, 0.0006}, c)}, "1 2 |"},
    {"ends beyond it", {Line(a, b), Line({100.0015, 0}, c)}, "1 |; 2 |"},
  };
  for (const auto& [drawing, curves, wires] : cases)
    EXPECT_EQ(Describe(ZELSketchWires(curves, gp_Ax3(), Resolution)), wires) << drawing;
}

TEST(SketchWires, LieExactlyOnTheirPlane)
{
  const gp_Ax3 plane({10, 20, 30}, {1, 0, 0}, {0, 0, 1});                     // horizontal is z, vertical is -y
  const ZELSketchWires wires({Line({0, 0}, {5, 7}), Arc({5, 10}, 3, -Pi / 2, Pi / 2)}, plane, Resolution);
  const TopoDS_Vertex middle = TopExp::LastVertex(wires.GetEdges()[0]);
  // The two edges must share one vertex; two vertices at the same place would fail here.
  EXPECT_TRUE(middle.IsSame(TopExp::FirstVertex(wires.GetEdges()[1])));
  // The line ends at (5, 7) in the plane: 5 along z and 7 along -y from (10, 20, 30) gives (10,
  // 13, 35).
  EXPECT_LT(BRep_Tool::Pnt(middle).Distance({10, 13, 35}), 1e-12);

  const BRepAdaptor_Curve arc(wires.GetEdges()[1]);
  EXPECT_EQ(arc.GetType(), GeomAbs_Circle);
  // The parameter of a circle is its angle, so 0 is the middle of this arc, (8, 10) in the plane.
  // This fails if the arc is given a new start angle on the way to space.
  EXPECT_LT(arc.Value(0).Distance({10, 10, 38}), 1e-12);
}

// A kernel that sweeps or offsets them needs more than a vertex that reaches over the gap.
TEST(SketchWires, CloseTheGapsOfRoundedCoordinates)
{
  // The first arc ends at -45 degrees, at (40 + turned, 8 - turned), about (45.65685, 2.34315).
  // The next line starts at the rounded (45.657, 2.343).
  const double turned = 8 * std::sqrt(.5);
  const ZELSketchWires wires({Line({0, 0}, {40.0003, -0.0002}), Arc({40, 8}, 8, -Pi / 2, -Pi / 4), Line({45.657, 2.343}, {66.87, 23.556}),
                              Line({66.8706, 23.556}, {90, 23.556}), Arc({90, 13.5556}, 10, 0, Pi / 2), Arc({105, 13.555}, 5, 0, Pi)},
                             gp_Ax3(), Resolution);
  EXPECT_EQ(Describe(wires), "1 2 3 4 -5 -6 |");
  // Where a line meets an arc, the arc's end is expected and the line gives way. Two lines meet
  // halfway, 66.87 and 66.8706 at 66.8703, and so do two arcs, 13.5556 and 13.555 at 13.5553.
  const gp_Pnt corners[] = {{40, 0, 0}, {40 + turned, 8 - turned, 0}, {66.8703, 23.556, 0}, {90, 23.5556, 0}, {100, 13.5553, 0}};
  for (const TopoDS_Edge& edge : wires.GetEdges()) {
    const BRepAdaptor_Curve curve(edge);
    for (const auto& [vertex, parameter] :
         {std::pair(TopExp::FirstVertex(edge), curve.FirstParameter()), {TopExp::LastVertex(edge), curve.LastParameter()}}) {
      EXPECT_LT(BRep_Tool::Pnt(vertex).Distance(curve.Value(parameter)), 1e-12);
      // Just above the usual 1e-7 of the kernel, so a vertex cannot pass by having a tolerance
      // that spans the gap.
      EXPECT_LT(BRep_Tool::Tolerance(vertex), 1.1e-7);
    }
  }
  for (int corner = 0; corner < 5; ++corner) {
    const TopoDS_Edge& edge = wires.GetEdges()[corner];
    // Corner 4 lies between the two arcs that run against their own direction, so it is the first
    // vertex of its edge, not the last.
    EXPECT_LT(BRep_Tool::Pnt(corner == 4 ? TopExp::FirstVertex(edge) : TopExp::LastVertex(edge)).Distance(corners[corner]), 1e-9) << corner;
  }
  EXPECT_EQ(BRepAdaptor_Curve(wires.GetEdges()[1]).Circle().Radius(), 8);      // between lines an arc stays as it was drawn
}

TEST(SketchWires, SayWhereTheyAreImpossible)
{
  // The added line starts at the corner (40, 12.5), where two sides already end.
  std::vector<ZELSketchCurve> branch = Rectangle(0, 0, 40, 12.5);
  branch.push_back(Line({40, 12.5}, {60, 12.5}));
  struct
  {
    std::vector<ZELSketchCurve> curves;
    const char* diagnostic;
  } const cases[] = {
    {branch, "More than two of its curves end at (40, 12.5)."},
    {{Line({0, 0}, {10, 0}), Line({10, 0}, {10, 0.0004})}, "Its curve at (10, 0) is not longer than 0.001 mm."},
    {{Arc({5, 5}, 0.0001)}, "Its curve at (5, 5) is not longer than 0.001 mm."},
  };
  for (const auto& [curves, diagnostic] : cases)
    try {
      ZELSketchWires(curves, gp_Ax3(), Resolution);
      // Reached only if the constructor did not throw.
      ADD_FAILURE() << diagnostic;
    }
    catch (const ZELError_var& error) {
      EXPECT_EQ(error->GetNLSDiagnostic(), diagnostic);
    }
}
