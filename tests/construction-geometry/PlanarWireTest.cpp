/*
 * Asks of several wires whether they lie in exactly one plane, and if so which way its normal
 * points. The direction counts too: the same corner turned the other way must give the opposite
 * normal.
 */
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <gp_Circ.hxx>
#include <gtest/gtest.h>

namespace {

// The polygon is not closed, so a wire of three points has two edges.
TopoDS_Shape Line(std::initializer_list<gp_Pnt> points)
{
  BRepBuilderAPI_MakePolygon polygon;
  for (const gp_Pnt& point : points) polygon.Add(point);
  return polygon.Shape();
}

TopoDS_Shape Circle()
{
  return BRepBuilderAPI_MakeWire(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({5, 5, 5}, {0, 0, -1}), 10))).Shape();
}

}

TEST(PlanarWire, HasTheOnePlaneInWhichItLies)
{
  struct
  {
    const char* name;
    TopoDS_Shape wire;
    int isPlanar;
    ZELMathVector normal;
  } const cases[] = {
    {"corner", Line({{0, 0, 0}, {0, 10, 0}, {0, 10, 5}}), 1, {1, 0, 0}},
    {"corner the other way", Line({{0, 0, 0}, {0, 10, 0}, {0, 10, -5}}), 1, {-1, 0, 0}},
    {"straight, of two edges", Line({{0, 0, 0}, {10, 0, 0}, {20, 0, 0}}), 0, {}},
    {"leaves its plane within the resolution", Line({{0, 0, 0}, {10, 0, 0}, {10, 10, 0}, {0, 9, 0.0009}}), 1, {0, 0, 1}},
    {"leaves its plane", Line({{0, 0, 0}, {10, 0, 0}, {10, 10, 0}, {0, 9, 0.002}}), 0, {}},
    {"circle", Circle(), 1, {0, 0, -1}},
  };
  for (const auto& [name, wire, isPlanar, normal] : cases) {
    const ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
    ZELMathPlane plane;
    EXPECT_EQ(ZELGSMUtilitiesBody::IsAPlanarWire(factory, factory->CreateBody(wire), plane), isPlanar) << name;
    // A straight wire lies in many planes and one that leaves its plane lies in none, so there is
    // no normal to compare for them.
    if (isPlanar) {
      // The tolerance leaves room for the slight tilt of the wire that is 0.0009 off.
      EXPECT_LT((plane.GetNormal() - normal).Norm(), 1e-4) << name;
    }
  }
}
