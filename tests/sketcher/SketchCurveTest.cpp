/*
 * Checks how edges in space are projected to curves of a sketch plane. The first test compares the
 * kind of curve and points along it with the source edge; the second covers edges that are seen
 * from the side or from their end.
 */
#include "sketcher/ZELSketchCurve.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRep_Tool.hxx>
#include <GeomAPI.hxx>
#include <Geom_BezierCurve.hxx>
#include <TColgp_Array1OfPnt.hxx>
#include <gp_Circ.hxx>
#include <gp_Elips.hxx>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double Pi = std::numbers::pi;

gp_Circ Circle(const gp_Dir& normal)
{
  return {gp_Ax2({10, 0, 50}, normal), 20};
}

// A Bezier curve with four poles that also rises out of the plane, so that its height has to be
// dropped.
TopoDS_Edge Spline()
{
  TColgp_Array1OfPnt poles(1, 4);
  poles(1) = {0, 0, 0}, poles(2) = {10, 5, 3}, poles(3) = {20, -5, 6}, poles(4) = {30, 0, 9};
  return BRepBuilderAPI_MakeEdge(new Geom_BezierCurve(poles));
}

}

TEST(SketchCurve, IsTheEdgeAsSeenAlongTheNormal)
{
  // A tilted circle has to become an ellipse, while one that is parallel to the plane stays a
  // circle even from behind. The range from 5 to 8 runs past a full turn of about 6.28, so an arc
  // may cross the start of its circle.
  struct
  {
    const char* name;
    TopoDS_Edge edge;
    const char* kind;
  } const cases[] = {
    {"line", BRepBuilderAPI_MakeEdge(gp_Pnt(1, 2, 3), gp_Pnt(4, 8, 5)), "Geom_Line"},
    {"arc in a parallel plane", BRepBuilderAPI_MakeEdge(Circle({0, 0, 1}), 0.3, 2), "Geom_Circle"},
    {"arc seen from behind", BRepBuilderAPI_MakeEdge(Circle({0, 0, -1}), 0.3, 2), "Geom_Circle"},
    {"circle", BRepBuilderAPI_MakeEdge(Circle({0, 0, -1})), "Geom_Circle"},
    {"tilted arc", BRepBuilderAPI_MakeEdge(Circle({1, 2, 3}), 0.3, 2), "Geom_Ellipse"},
    {"tilted arc seen from behind", BRepBuilderAPI_MakeEdge(Circle({1, 2, -3}), 5, 8), "Geom_Ellipse"},
    {"tilted ellipse", BRepBuilderAPI_MakeEdge(gp_Elips(gp_Ax2({10, 0, 50}, {1, 2, 3}), 20, 10), 0.3, 2), "Geom_Ellipse"},
    {"spline", Spline(), "Geom_BezierCurve"},
  };
  // The plane is shifted and its first axis is the y axis of space, so mixing up plane and space
  // coordinates would show.
  const gp_Ax3 plane({5, 6, 7}, {0, 0, 1}, {0, 1, 0});
  for (const auto& [name, edge, kind] : cases) {
    SCOPED_TRACE(name);
    const auto seen = ZELSketchCurve::Project(edge, plane, 0.001);
    ASSERT_TRUE(seen);
    const Handle(Geom_Curve) drawn = GeomAPI::To3d(seen->curve, gp_Pln(plane));
    EXPECT_STREQ(drawn->DynamicType()->Name(), kind);
    double start, end;
    const Handle(Geom_Curve) source = BRep_Tool::Curve(edge, start, end);
    // The same fraction of both ranges has to give the same point, so direction and spacing must
    // survive the projection, not just the shape.
    for (const double part : {0.0, 0.4, 1.0}) {
      const gp_Pnt expected = source->Value(std::lerp(start, end, part));
      EXPECT_LT(drawn->Value(std::lerp(seen->start, seen->end, part)).Distance({expected.X(), expected.Y(), 7}), 1e-9) << part;
    }
  }
}

TEST(SketchCurve, IsALineOrNothingWhenSeenFromTheSide)
{
  // The default axes look along z, so the vertical edge below shrinks to a point and gives no
  // curve.
  const auto seen = [](const TopoDS_Edge& edge) { return ZELSketchCurve::Project(edge, gp_Ax3(), 0.001); };
  EXPECT_FALSE(seen(BRepBuilderAPI_MakeEdge(gp_Pnt(1, 2, 3), gp_Pnt(1, 2, 30))));

  // From the side a circle is as long as its diameter, a quarter of it as its radius.
  EXPECT_NEAR(seen(BRepBuilderAPI_MakeEdge(Circle({0, 1, 0})))->end, 40, 1e-9);
  // Reading end as a length works because the projected line has to start at 0 and count in units
  // of length.
  EXPECT_NEAR(seen(BRepBuilderAPI_MakeEdge(Circle({0, 1, 0}), 0, Pi / 2))->end, 20, 1e-9);
}
