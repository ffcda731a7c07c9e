/*
 * Checks queries on bodies, curves and surfaces: wires that meet themselves, smallest distances,
 * projections, crossings and identical surfaces. Each test makes its inputs with the fixture's
 * factory and gets an operator from a ZELCreate function; the test owns the operator and reads its
 * answers after Run.
 */
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <TopoDS_Vertex.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <gtest/gtest.h>
#include <memory>

namespace {

class QueryTest : public testing::Test
{
protected:
  ZELGeoFactory factory;
  ZELTopData topData;
};

}

TEST_F(QueryTest, CheckerFindsWiresThatCrossOrTouchThemselves)
{
  // Edges that follow one another share a corner, which must not count as touching. In the third
  // case two edges cross at (5, 5); in the last one the corner (5, 0, 0) lies on the first edge.
  const struct { std::vector<gp_Pnt> corners; bool closed, crossing; } cases[] = {
    {{{0, 0, 0}, {10, 0, 0}, {10, 10, 0}, {0, 10, 0}}, true, false},
    {{{0, 0, 0}, {10, 0, 0}, {10, 10, 0}}, false, false},
    {{{0, 0, 0}, {10, 10, 0}, {10, 0, 0}, {0, 10, 0}}, true, true},
    {{{0, 0, 0}, {10, 0, 0}, {10, 10, 0}, {5, 0, 0}, {0, 10, 0}}, true, true},            // a corner on an edge
  };
  for (const auto& [corners, closed, crossing] : cases) {
    BRepBuilderAPI_MakePolygon polygon;
    for (const gp_Pnt& corner : corners) polygon.Add(corner);
    if (closed) polygon.Close();
    const ZELBody_var wire = factory.CreateBody(polygon.Wire());
    const std::unique_ptr<ZELChecker> checker(ZELCreateWireIntersectionChecker(factory, topData, wire));
    EXPECT_EQ(checker->Run(), 0);
    EXPECT_EQ(checker->GetLogicalResult(), crossing);
  }
}

TEST_F(QueryTest, DistanceIsTheSmallestAndNoneInsideASolid)
{
  const ZELBody_var plate = factory.CreateBody(Plate{.length = 100, .width = 60, .thickness = 2});
  // The first point is 3 beyond the end and 4 above the top of the plate: the root of 9 + 16 is 5.
  // The second lies within the solid, so its distance is 0 and not the 1 to the nearest face.
  for (const auto& [point, expected] : {std::pair(gp_Pnt(103, 30, 6), 5.), {gp_Pnt(50, 30, 1), 0.}}) {
    const ZELBody_var vertex = factory.CreateBody(BRepBuilderAPI_MakeVertex(point).Vertex());
    const std::unique_ptr<ZELDistanceMinTopo> distance(ZELCreateDistanceMinTopo(factory, topData, plate, vertex));
    distance->Run();
    EXPECT_NEAR(distance->GetDistance(), expected, 1e-9);
  }
  // A body without cells has no distance, and Run throws instead of giving a number.
  const std::unique_ptr<ZELDistanceMinTopo> toNothing(ZELCreateDistanceMinTopo(factory, topData, plate, factory.CreateBody()));
  EXPECT_THROW(toNothing->Run(), ZELError_var);
}

TEST_F(QueryTest, PointsOnSurfaces)
{
  const ZELSurface_var pipe = factory.GetSurface(new Geom_CylindricalSurface(gp_Ax3({0, 0, 0}, {0, 0, 1}), 5));
  const ZELPoint_var point = factory.CreateCartesianPoint({9, 0, 7});
  // The point is 9 from the axis, so the nearest place is 5 from it at the same height. The
  // opposite one at (-5, 0, 7) is not reported.
  const std::unique_ptr<ZELGeoPoints> nearest(ZELCreateProjection(factory, nullptr, point, pipe));
  nearest->Run();
  ASSERT_EQ(nearest->GetNumberOfPoints(), 1);
  EXPECT_NEAR(nearest->GetPoint(1)->GetMathPoint().DistanceTo({5, 0, 7}), 0, 1e-9);
  EXPECT_NEAR(nearest->GetParamOnSurface(1).v, 7, 1e-9);

  // At y = 3 the pipe of radius 5 is met at x = 4 and x = -4. The second crossing lies past the
  // second point given here, so the line goes on beyond its points.
  const ZELLine_var line = factory.CreateLine({9, 3, 0}, {0, 3, 0});
  const std::unique_ptr<ZELGeoPoints> crossings(ZELCreateIntersection(factory, nullptr, line, pipe));
  crossings->Run();
  ASSERT_EQ(crossings->GetNumberOfPoints(), 2);
  EXPECT_NEAR(crossings->GetPoint(1)->GetMathPoint().x, 4, 1e-9);
  ZELMathPoint onLine;
  line->Evaluate(crossings->GetParamOnCurve(1), onLine);
  EXPECT_NEAR(onLine.x, 4, 1e-9);
}

TEST_F(QueryTest, SurfacesAreIdenticalWithinTheResolution)
{
  const auto pipe = [&](double x, double radius) {
    return factory.GetSurface(new Geom_CylindricalSurface(gp_Ax3({x, 0, 0}, {0, 0, 1}), radius));
  };
  const auto plane = [&](double z) { return factory.CreatePlane(ZELMathPlane({3, 4, z}, {0, 0, 1})); };
  // A difference of 0.0005 in place or radius is accepted, while 0.002 between planes and 0.01
  // between axes are not.
  const struct { ZELSurface_var a, b; bool identical; } cases[] = {
    {plane(0), plane(0.0005), true}, {plane(0), plane(0.002), false}, {plane(0), pipe(0, 5), false},
    {pipe(0, 5), pipe(0, 5.0005), true}, {pipe(0, 5), pipe(0.01, 5), false},
  };
  for (const auto& [a, b, identical] : cases) {
    const std::unique_ptr<ZELIdenticalSurSur> test(ZELCreateIdentical(factory, nullptr, a, b));
    test->Run();
    EXPECT_EQ(test->IsIdentical(), identical);
  }
}
