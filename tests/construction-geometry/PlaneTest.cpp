/*
 * Makes planes through the factory interface of a container, either fixed, turned about an edge by
 * an angle or offset by a length, and compares where they end up. Each input is a parameter, an
 * edge or a face that a test can change afterwards; the next update has to carry the change on to
 * the plane and to sketches supported by it. The fixture's tests work in a bare document, while
 * the PlaneOnPart tests build a plate so that real faces and edges can be picked. Parameters take
 * lengths in metres and angles in radians, whereas points are in millimetres.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELIBuild.h"
#include "geometry/ZELBody.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "sketcher/ZELISketch.h"
#include "support/BlockPart.h"
#include <gtest/gtest.h>

namespace {

// Serves both as a distance in millimetres and as the length of the difference between two unit
// normals.
constexpr double Sharp = 1e-9;

class Plane : public testing::Test
{
protected:
  // Without an argument this gives the plane z = 0 through the origin, with its normal along +z.
  ZELISpecObject_var Fixed(const SketchPlane& place = {})
  {
    return planes->CreatePlane(place.origin.data(), place.horizontal.data(), place.vertical.data());
  }

  // An element with one straight edge.
  ZELISpecObject_var Axis(Drawing::Point start, Drawing::Point end) { return Polyline({start, end}).In(document.GetContainer()); }

  ZELPrtDocument document;
  // Both factories are interfaces of the document's own container, so the document must stay
  // declared before them: members are initialised in the order of declaration.
  const ZELIGSMFactory_var planes = document.GetContainer();
  const ZELIPwuParmFactory_var parameters = document.GetContainer();
};

ZELMathPlane PlaceOf(const ZELISpecObject_var& plane)
{
  // Updating first lets a caller change an input and see the effect at once.
  plane->Update();
  return ZELPlane_var(plane)->GetMathPlane();
}

// The point may lie anywhere in the plane, as just its distance from the plane is measured. The
// normal counts with its sign: a plane that faces the other way is off by 2 and fails.
void ExpectPlace(const ZELISpecObject_var& plane, const ZELMathPoint& on, const ZELMathVector& normal)
{
  const ZELMathPlane place = PlaceOf(plane);
  EXPECT_NEAR(place.DistanceTo(on), 0, Sharp);
  EXPECT_LT((place.GetNormal() - normal).Norm(), Sharp);
}

}

TEST_F(Plane, FollowsItsInputs)
{
  const ZELIPwuParm_var angle = parameters->CreateAngle("Angle", ZELPIBY2), length = parameters->CreateLength("Length", 0.02);
  const ZELISpecObject_var ground = Fixed({.origin = {0, 0, 7}});
  EXPECT_TRUE(ZELPlane_var(ground)) << "a fixed plane needs no update";
  // The direction of the edge gives the sense of the turn. About +x a quarter turn takes the
  // normal (0, 0, 1) to (0, -1, 0), about -x to (0, 1, 0). The ground lies at height 7 but the
  // results go through the edge at height 0, so the ground gives no more than its direction.
  const ZELISpecObject_var turned = planes->CreatePlaneAngle(ground, Axis({0, 50}, {100, 50}), angle);
  const ZELISpecObject_var turnedBack = planes->CreatePlaneAngle(ground, Axis({100, 50}, {0, 50}), angle);
  const ZELISpecObject_var moved = planes->CreatePlaneOffset(turned, length);
  ExpectPlace(turned, {0, 50, 0}, {0, -1, 0});
  ExpectPlace(turnedBack, {0, 50, 0}, {0, 1, 0});
  // 0.02 m along the normal (0, -1, 0) takes y from 50 to 30.
  ExpectPlace(moved, {0, 30, 0}, {0, -1, 0});

  // The turned plane is not updated by hand here, so the update of the moved one has to bring it
  // along. Without a turn the normal is (0, 0, 1) again, and -5 mm from the edge's height 0 gives
  // z = -5.
  angle->Valuate(0);
  length->Valuate(-0.005);
  ExpectPlace(moved, {0, 50, -5}, {0, 0, 1});
}

TEST_F(Plane, TakesItsSketchesAlong)
{
  const ZELIPwuParm_var angle = parameters->CreateAngle("Angle", 0);
  const ZELISpecObject_var plane = planes->CreatePlaneAngle(Fixed(), Axis({0, 0}, {100, 0}), angle);
  const ZELISpecObject_var sketch = Rectangle(10, 20).In(document.GetContainer(), {.origin = {0, 30, 5}});
  const auto expectOrigin = [&](const ZELMathPoint& expected) {
    sketch->Update();
    double origin[3], horizontal[3], vertical[3];
    ZELISketch_var(sketch)->GetAbsoluteAxis(origin, horizontal, vertical);
    EXPECT_LT(expected.DistanceTo({origin[0], origin[1], origin[2]}), Sharp);
  };
  // Taking a support leaves the sketch where it is, 5 above the plane; later moves of the plane
  // carry it along.
  EXPECT_EQ(ZELISketch_var(sketch)->SetSupport(plane), S_OK);
  expectOrigin({0, 30, 5});
  angle->Valuate(ZELPIBY2);
  // A quarter turn about the x axis takes (y, z) = (30, 5) to (-5, 30).
  expectOrigin({0, -5, 30});

  const double origin[] = {1, 2, 3}, horizontal[] = {1, 0, 0}, vertical[] = {0, 0, 1};
  // A place given while the plane is already turned is the new starting point. Going on from 90 to
  // 180 degrees is one more quarter turn, which takes (2, 3) to (-3, 2).
  ZELISketch_var(sketch)->SetAbsoluteAxis(origin, horizontal, vertical);
  expectOrigin({1, 2, 3});
  angle->Valuate(ZELPI);
  expectOrigin({1, -3, 2});
}

// As the outline of a wall that stands on an edge: the plane hangs on the edge, and the sketch keeps its place beside the plane.
TEST(PlaneOnPart, FollowsFacesAndEdges)
{
  BlockPart part;
  const auto plate = part.AddBlock(Rectangle(100, 60), 5);
  part.Update();
  const ZELIGSMFactory_var planes = part.GetContainer();
  const ZELIPwuParmFactory_var parameters = part.GetContainer();
  const auto top = PickFace(plate, {50, 30, 5}), edge = PickEdge(plate, {50, 0, 5});
  const auto below = planes->CreatePlaneOffset(top, parameters->CreateLength("Length", 0.002));
  const auto upright = planes->CreatePlaneAngle(top, edge, parameters->CreateAngle("Angle", ZELPIBY2));
  ExpectPlace(below, {0, 0, 3}, {0, 0, -1});               // a face's normal points into the matter
  // Which way the upright plane faces depends on the direction of the picked edge, which the test
  // does not settle. The sign is read once and has to be the same after the plate has grown.
  const double side = PlaceOf(upright).GetNormal().y;
  EXPECT_NEAR(std::abs(side), 1, Sharp);
  const auto sketch = Rectangle(100, 20).In(part.GetContainer(), {.origin = {0, -2, 5}, .vertical = {0, 0, 1}});
  ZELISketch_var(sketch)->SetSupport(upright);

  SetHeight(plate, 8);
  part.Update();
  // The offset of 2 mm is kept from the new top: 8 - 2 = 6.
  ExpectPlace(below, {0, 0, 6}, {0, 0, -1});
  ExpectPlace(upright, {0, 0, 8}, {0, side, 0});
  sketch->Update();
  const ZELPlane_var plane = ZELISketch_var(sketch)->GetAxis();
  EXPECT_LT(plane->GetMathPlane().GetOrigin().DistanceTo({0, -2, 8}), Sharp);
}

// Of a face only its plane counts: what stands beside an edge does not move along the face when the edge becomes longer.
TEST(PlaneOnPart, KeepsWhatLiesOnAFaceInItsPlace)
{
  BlockPart part;
  const auto plate = part.AddBlock(Polygon({{0, 0}, {100, 0}, {100, 60}, {0, 60}}), 5);
  part.Update();
  const SketchPlane front{.origin = {40, 0, 2}, .vertical = {0, 0, 1}};
  // Both sketches start at the same place, one on the face itself and one on a plane at offset 0
  // from it, and must behave alike.
  const auto onFace = Rectangle(10, 2).In(part.GetContainer(), front), onPlane = Rectangle(10, 2).In(part.GetContainer(), front);
  const auto plane = ZELIGSMFactory_var(part.GetContainer())->CreatePlaneOffset(
    PickFace(plate, {50, 0, 2}), ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Length", 0));
  plane->Update();
  ZELISketch_var(onFace)->SetSupport(PickFace(plate, {50, 0, 2}));
  ZELISketch_var(onPlane)->SetSupport(plane);

  const ZELISpecObject_var outline = ZELISpecAttrAccess_var(plate)->GetSpecObject(ZELISpecAttrKey::Of("Profile"));
  const auto expectOrigin = [&](const ZELMathPoint& expected) {
    part.Update();
    for (const ZELISpecObject_var& sketch : {onFace, onPlane}) {
      sketch->Update();
      const ZELPlane_var place = ZELISketch_var(sketch)->GetAxis();
      EXPECT_LT(place->GetMathPlane().GetOrigin().DistanceTo(expected), 1e-6);
    }
  };
  // The front edge now begins at x = -20 but still lies in y = 0, so x = 40 must stay.
  Polygon({{-20, 0}, {100, 0}, {100, 60}, {-20, 60}}).Redraw(outline);
  expectOrigin({40, 0, 2});
  Polygon({{0, -30}, {100, -30}, {100, 60}, {0, 60}}).Redraw(outline);
  expectOrigin({40, -30, 2});
  Polygon({{0, 0}, {80, -60}, {100, 60}, {0, 60}}).Redraw(outline);            // turned about the corner
  // The edge runs from (0, 0) to (80, -60), which is 100 long with direction (0.8, -0.6). 40 along
  // it is (32, -24).
  expectOrigin({32, -24, 2});
}

TEST_F(Plane, CanLimitAnyFeature)
{
  const ZELISpecObject_var plane = Fixed();
  plane->Update();
  const ZELBody_var body = ZELIGeometricalElement_var(plane)->GetBodyResult();
  // The plane's body is finite, a face with the area of a square of side 200000.
  EXPECT_NEAR(ZELMeasure(body).area, 200000. * 200000, 1);
}

TEST_F(Plane, SaysWhatItHasLost)
{
  const ZELISpecObject_var axis = Axis({0, 0}, {100, 0});
  const ZELISpecObject_var plane = planes->CreatePlaneAngle(Fixed(), axis, parameters->CreateAngle("Angle", 1));
  // This update has to succeed, so that the later error can come from nothing but the added line.
  PlaceOf(plane);
  const double corner[] = {100, 0}, end[] = {100, 50};
  ZELI2DWFFactory_var(axis)->CreateLine(corner, end);
  try {
    plane->Update();
    // FAIL returns from the test, so it is reached just when the update has thrown nothing.
    FAIL();
  }
  catch (const ZELError_var& error) {
    EXPECT_EQ(error->GetNLSDiagnostic(), "The axis about which it turns is no longer one straight edge.");
  }
}
