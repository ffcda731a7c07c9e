// The tools of the extrude that other products call.
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Tools.h"
#include "extrude/ExtrudePart.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal/ModelTools.h"
#include <gtest/gtest.h>

using Tools = ZELJov_Extrude_Tools;

namespace {

// The sketch is updated by itself, since the tests that call this have not updated the part and
// need a body to take the wire from.
ZELWire_var WireOf(const ZELISpecObject_var& sketch)
{
  ZELISpecObject_var(sketch)->Update();
  ZELBody_var body;
  ZELSmModelTools::GetBodyFromSpec(sketch, body);
  return body->GetDomain(1);
}

}

TEST(ExtrudeTools, TurnAWireLikeItsNeighbour)
{
  ExtrudePart part;
  const ZELWire_var reference = WireOf(part.AddSketch(Polyline({{0, 0}, {40, 0}})));
  const ZELWire_var wire = WireOf(part.AddSketch(Polyline({{40, 3}, {0, 3}})));
  const ZELEdge_var referenceEdge = reference->GetEdge(1), edge = wire->GetEdge(1);
  const ZELGeoFactory_var factory = edge->GetFactory();
  int inverted;
  // A negative tolerance is refused.
  EXPECT_EQ(Tools::SetConsistentOrientationBetweenParallelWires(factory, reference, referenceEdge, -1, wire, edge, inverted), E_FAIL);
  for (const int expected : {1, 0}) {                      // the second time it runs the same way
    // The wires run against each other, 3 mm apart. The first call turns the second wire round and
    // reports 1; the next finds it turned already and reports 0.
    EXPECT_EQ(Tools::SetConsistentOrientationBetweenParallelWires(factory, reference, referenceEdge, 3, wire, edge, inverted), S_OK);
    EXPECT_EQ(inverted, expected);
  }

  ZELVertex_var start, end;
  referenceEdge->GetVertices(start, end);
  ZELVertex_var other;
  edge->GetVertices(nullptr, &other);
  // The reference starts at (0, 0) and the other edge ends at (0, 3). The comparison is strict, so
  // a distance of 3 fails at a tolerance of 3 and passes at 3.1.
  EXPECT_FALSE(Tools::AreVertexEqual(factory, start, other, 3));               // exactly the tolerance apart
  EXPECT_TRUE(Tools::AreVertexEqual(factory, start, other, 3.1));
  EXPECT_TRUE(Tools::AreVertexEqual(factory, start, start));
}

TEST(ExtrudeTools, FindThePlaneOfAnElement)
{
  ExtrudePart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(40, 30)), sketch = part.AddSketch(Polyline({{0, 0}, {40, 0}}));
  ASSERT_EQ(part.Update(), 0);
  ZELPlane_var plane;
  // No element is no error: the result is S_OK with an empty plane. A sketch, by contrast, gives
  // E_FAIL.
  EXPECT_EQ(Tools::GetPlaneImplementation(nullptr, plane), S_OK);
  EXPECT_FALSE(plane);
  EXPECT_EQ(Tools::GetPlaneImplementation(sketch, plane), E_FAIL);
  EXPECT_EQ(Tools::GetPlaneImplementation(PickFace(wall, {20, 15, 2}), plane), S_OK);
  ASSERT_TRUE(plane);
  // The wall is 2 mm thick and starts at 0, so the plane of its upper face lies at z = 2.
  EXPECT_NEAR(plane->GetMathPlane().DistanceTo({0, 0, 2}), 0, 1e-9);
}
