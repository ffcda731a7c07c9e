/*
 * Checks sketches from drawing to result: their place in space, points shared by curves,
 * rebuilding, names, projection, constraints, and following edges or a length. Most tests draw a
 * sketch in a fresh document, update it through BodyOf and measure the length of the result, which
 * reveals a curve that is missing or misplaced. Tests that follow an edge redraw it, update it
 * first, and then compare the outline with a second drawing of the expected form. A sketch that
 * cannot be computed throws from Update.
 */
#include "document/ZELIBuild.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELSurface.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMfScope.h"
#include "object-modeler/ZELError.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

// Tolerance for lengths and coordinates that follow directly from a drawing. The bounding box and
// the lengths in FollowsALength are compared with the wider 1e-6.
constexpr double Sharp = 1e-9;

class Sketch : public testing::Test
{
protected:
  ZELISpecObject_var Draw(const Drawing& drawing, const SketchPlane& plane = {})
  {
    return drawing.In(document.GetContainer(), plane);
  }

  static ZELBody_var BodyOf(const ZELISpecObject_var& sketch)
  {
    // Results exist only after an update, so several tests call this just to bring a sketch up to
    // date and ignore the body. An error of the update passes through to the caller.
    sketch->Update();
    return ZELIGeometricalElement_var(sketch)->GetBodyResult();
  }

  static double LengthOf(const ZELISpecObject_var& sketch) { return Length(BodyOf(sketch)->GetShape()); }

  static ZELListValZELISpecObject_var LinesOf(const ZELISpecObject_var& sketch)
  {
    return ZELISketch_var(sketch)->GetComponents(ZELI2DLine::ClassName());
  }

  // Brings the sketch up to date. Its curves then end where those of the drawing do, in order.
  void ExpectCurves(const ZELISpecObject_var& sketch, const Drawing& drawing)
  {
    // Marks the sketch first, so that it is really computed again after a change to an edge that
    // it follows.
    sketch->SetToBeUpdated();
    BodyOf(sketch);
    // The expected sketch is never updated: its coordinates are those of the drawing itself.
    const ZELListValZELISpecObject_var curves = CurvesOf(sketch), expected = CurvesOf(Draw(drawing));
    // Has to stop here when the numbers differ, because the loop uses one index for both lists.
    ASSERT_EQ(curves.Size(), expected.Size());
    for (int curve = 1; curve <= curves.Size(); ++curve) {
      const std::array<double, 4> ends = EndsOf(curves[curve]), expectedEnds = EndsOf(expected[curve]);
      for (const int number : {0, 1, 2, 3}) EXPECT_NEAR(ends[number], expectedEnds[number], Sharp) << curve;
    }
  }

  static ZELListValZELISpecObject_var CurvesOf(const ZELISpecObject_var& sketch)
  {
    return ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName());
  }

  static std::array<double, 4> EndsOf(const ZELI2DCurve_var& curve)
  {
    // Holds x and y of the start, then x and y of the end.
    std::array<double, 4> ends{};
    ZELI2DPoint_var start, end;
    curve->GetStartPoint(start);
    curve->GetEndPoint(end);
    start->GetCoordinates(ends.data());
    end->GetCoordinates(ends.data() + 2);
    return ends;
  }

  ZELPrtDocument document;
};

}

TEST_F(Sketch, LiesOnAnyPlane)
{
  // The horizontal y axis and the vertical z axis give a normal along x, and x stays 0 for the
  // whole sketch.
  const SketchPlane upright{.origin = {0, 0, 5}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
  const ZELISpecObject_var sketch = Draw(Rectangle(100, 60).WithHole({30, 30}, 10), upright);
  const ZELBody_var body = BodyOf(sketch);
  // One domain is the outline and the other is the hole. Together they measure 2 * (100 + 60) =
  // 320 and 2 * pi * 10.
  EXPECT_EQ(body->GetNumberOfDomains(), 2);
  EXPECT_TRUE(ZELWire_var(body->GetDomain(2))->IsClosed());
  EXPECT_NEAR(LengthOf(sketch), 320 + 20 * ZELPI, Sharp);

  ZELMathBox box;
  ZELMathPoint low, high;
  body->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  EXPECT_LT(low.DistanceTo({0, 0, 5}), 1e-6);
  EXPECT_LT(high.DistanceTo({0, 100, 65}), 1e-6);

  const ZELPlane_var plane = ZELISketch_var(sketch)->GetAxis();
  EXPECT_LT((plane->GetMathPlane().GetNormal() - ZELMathVector(1, 0, 0)).Norm(), Sharp);
}

TEST_F(Sketch, CurvesGoWithTheirPoints)
{
  const ZELISpecObject_var sketch = Draw(Polyline({{0, 0}, {30, 0}, {30, 40}}) + Arc({0, 0}, 10, 180, 270));
  const ZELI2DCurve_var first = LinesOf(sketch)[1], second = LinesOf(sketch)[2];
  ZELI2DPoint_var corner;
  first->GetEndPoint(corner);
  EXPECT_EQ(second->SetStartPoint(corner), S_OK);          // now both lines end at the same point
  // Three points for the two joined lines and two ends for the arc. The separate start that the
  // second line had is no longer counted.
  EXPECT_EQ(ZELISketch_var(sketch)->GetComponents(ZELI2DPoint::ClassName()).Size(), 5);

  // The first line is now 60 long, and the second goes from (60, 0) to (30, 40), which is 50. The
  // quarter circle of radius 10 adds 5 * pi.
  const double moved[] = {60, 0};
  corner->SetCoordinates(moved);
  EXPECT_NEAR(LengthOf(sketch), 60 + 50 + 5 * ZELPI, Sharp);

  // The point belongs to the first line. The other one keeps an end there, and can still be moved.
  sketch->RemoveChild(ZELISpecObject_var(first));
  EXPECT_NEAR(LengthOf(sketch), 50 + 5 * ZELPI, Sharp);
  const double origin[] = {0, 0}, vector[] = {0, 20};
  ZELI2DLine_var(second)->SetLine(origin, vector);
  EXPECT_NEAR(LengthOf(sketch), 20 + 5 * ZELPI, Sharp);

  // A quarter of a circle whose ends move apart to twice their distance stays one, with twice the radius.
  ZELI2DPoint_var end;
  // With the first line gone the arc is the second curve. It starts at (-10, 0) and ended at (0,
  // -10).
  ZELI2DCurve_var(ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName())[2])->GetEndPoint(end);
  // The ends are now 20 apart in both directions instead of 10. The radius therefore becomes 20,
  // and a quarter of that circle is 10 * pi long.
  const double farther[] = {10, -20};
  end->SetCoordinates(farther);
  EXPECT_NEAR(LengthOf(sketch), 20 + 10 * ZELPI, Sharp);
}

TEST_F(Sketch, IsBuiltAgainOnlyAfterAChange)
{
  const ZELISpecObject_var sketch = Draw(Rectangle(100, 60));
  const ZELBody_var body = BodyOf(sketch);
  // Redrawing with the same sizes changes nothing, so the very same body has to come back, not
  // merely an equal one.
  Rectangle(100, 60).Redraw(sketch);
  EXPECT_TRUE(BodyOf(sketch) == body);

  // A construction line stays in the sketch but leaves the result, so 320 loses the side of 100.
  ZELI2DProperties_var(LinesOf(sketch)[1])->SetConstruction(1);
  EXPECT_NEAR(LengthOf(sketch), 220, Sharp);
  // The line must still be a construction line after redrawing: 360 without its 120 leaves 240.
  Rectangle(120, 60).Redraw(sketch);
  EXPECT_NEAR(LengthOf(sketch), 240, Sharp);
}

TEST_F(Sketch, KeepsAllNamesWhenItIsStretched)
{
  const auto namesOf = [](const ZELISpecObject_var& sketch) {
    ZELListPtrZELMfName names;
    BodyOf(sketch);
    ZELIGeometricalElement_var(sketch)->GetScope()->GetNamesBy(sketch, names);
    return names;
  };
  const ZELISpecObject_var sketch = Draw(Rectangle(100, 60).WithHole({30, 30}, 10));
  ZELListPtrZELMfName names = namesOf(sketch);
  EXPECT_EQ(names.Size(), 10);                             // five edges, five vertices
  Rectangle(120, 70).Redraw(sketch);
  // Names may not depend on sizes, because whatever refers to an edge or a vertex by its name
  // would lose it when the sketch is stretched.
  EXPECT_EQ(namesOf(sketch), names);
  // No name may occur twice, or it could not tell two elements apart.
  EXPECT_EQ(names.RemoveDuplicates(), 0);
}

TEST(SketchOfPart, ShowsWhatIsSeenAlongTheNormal)
{
  BlockPart part;
  const auto plate = part.AddBlock(Rectangle(100, 60), 5);
  part.Update();
  // The horizontal axis leans out of the plate, so a length along x is seen shortened to 0.6 of
  // itself.
  const SketchPlane tilted{.horizontal = {0.6, 0, 0.8}, .vertical = {0, 1, 0}};
  const auto sketch = Drawing({}).In(part.GetContainer()), tiltedSketch = Drawing({}).In(part.GetContainer(), tilted);
  const auto project = [](const ZELISpecObject_var& element, const ZELISpecObject_var& into) {
    ZELListValZELISpecObject_var drawn;
    EXPECT_EQ(ZELI2DWFFactory_var(into)->Project(element, drawn), S_OK);
    return drawn;
  };

  const auto corner = project(PickVertex(plate, {100, 60, 5}), sketch);
  ASSERT_EQ(corner.Size(), 1);
  double place[2];
  ZELI2DPoint_var(corner[1])->GetCoordinates(place);
  EXPECT_NEAR(place[0], 100, Sharp);
  EXPECT_NEAR(place[1], 60, Sharp);

  // This edge runs along the normal of the sketch, so it would be a single point and nothing is
  // drawn.
  EXPECT_EQ(project(PickEdge(plate, {100, 60, 2}), sketch).Size(), 0) << "seen from its end";
  EXPECT_EQ(project(PickFace(plate, {50, 30, 5}), tiltedSketch).Size(), 4);
  tiltedSketch->Update();
  // The side of 100 appears as 60 on the tilted plane, and the side of 60 keeps its length.
  EXPECT_NEAR(Length(ZELIGeometricalElement_var(tiltedSketch)->GetBodyResult()->GetShape()), 2 * (60 + 60), Sharp);
}

TEST_F(Sketch, KnowsWhetherItIsFullyConstrained)
{
  const ZELISpecObject_var edge = Draw(Polyline({{0, 0}, {100, 0}})), corner = Draw(Circle({0, 0}, 1));
  BodyOf(edge);

  // What the outline of a wall gets: its first line lies on an edge of the part.
  const auto constrain = [&](const ZELISpecObject_var& sketch) {
    const ZELI2DWFFactory_var pen = sketch;
    const ZELListValZELISpecObject_var lines = LinesOf(sketch);
    ZELI2DPoint_var start, end;
    ZELI2DCurve_var(lines[1])->GetStartPoint(start);
    ZELI2DCurve_var(lines[1])->GetEndPoint(end);
    EXPECT_TRUE(pen->CreateConstraint(lines[1], edge, ZELI2DWFFactory::Distance));
    EXPECT_TRUE(pen->CreateConstraint(lines[1], lines[2], ZELI2DWFFactory::Angle));
    // The last line meets the first one at its start, as the second does at its end, so both
    // neighbours get their angle.
    EXPECT_TRUE(pen->CreateConstraint(lines[1], lines[lines.Size()], ZELI2DWFFactory::Angle));
    EXPECT_TRUE(pen->CreateConstraint(start, corner, ZELI2DWFFactory::Distance));
    EXPECT_TRUE(pen->CreateConstraint(end, corner, ZELI2DWFFactory::Distance));
    // In a rectangle the third line lies opposite the first. In the pentagon it runs from (110,
    // 40) to (50, 80), so a distance between them is refused.
    const bool isParallel = lines.Size() == 4;             // otherwise the lines have no distance
    EXPECT_EQ(static_cast<bool>(pen->CreateConstraint(lines[1], lines[3], ZELI2DWFFactory::Distance)), isParallel);
    EXPECT_FALSE(pen->CreateConstraint(start, lines[1], ZELI2DWFFactory::Angle)) << "a point has no angle";
    // A missing second element gives no constraint.
    EXPECT_FALSE(pen->CreateConstraint(lines[1], {}, ZELI2DWFFactory::Distance));
    int status = 0;
    ZELISketch_var(sketch)->GetStatus(status);
    return status;
  };
  // These constraints settle a rectangle completely, which is status 4. The same ones leave the
  // pentagon at 1, until Constrain adds what is still open.
  EXPECT_EQ(constrain(Draw(Rectangle(100, 60))), 4);

  const ZELISpecObject_var pentagon = Draw(Polygon({{0, 0}, {100, 0}, {110, 40}, {50, 80}, {0, 40}}));
  EXPECT_EQ(constrain(pentagon), 1);
  ZELISketchAutoConstraint_var(pentagon)->Constrain(LinesOf(pentagon));
  int status = 0;
  ZELISketch_var(pentagon)->GetStatus(status);
  EXPECT_EQ(status, 4);
}

// Notches and slanted ends keep their form, also when the edge gets its old length again. What lies within the outline stays where it is.
TEST_F(Sketch, FollowsTheEdgeBesideItsLine)
{
  struct Case
  {
    Drawing outline;
    double length;
    Drawing stretched;                                     // when the edge goes from -20 to there
  };
  const Drawing window = Polyline({{45, 20}, {55, 20}});
  // The ends of the edge move separately. In the first case the left side goes by -20, from 10 to
  // -10, and the right side by +30, from 90 to 120, while the window stays. In the last case the
  // right side goes by -50, but the notch moves by -20 with the left side and remains 20 wide.
  const Case cases[] = {
    {Polygon({{10, 5}, {90, 5}, {80, 40}, {20, 40}}) + window, 130, Polygon({{-10, 5}, {120, 5}, {110, 40}, {0, 40}}) + window},
    {Polygon({{0, 5}, {100, 5}, {40, 50}, {0, 50}}), 130, Polygon({{-20, 5}, {130, 5}, {70, 50}, {-20, 50}})},
    {Polygon({{0, 5}, {100, 5}, {100, 40}, {65, 40}, {65, 30}, {45, 30}, {45, 40}, {0, 40}}), 50,
     Polygon({{-20, 5}, {50, 5}, {50, 40}, {45, 40}, {45, 30}, {25, 30}, {25, 40}, {-20, 40}})}};
  for (const auto& [drawn, length, stretched] : cases) {
    const ZELISpecObject_var edge = Draw(Polyline({{0, 0}, {100, 0}})), outline = Draw(drawn);
    BodyOf(edge);
    // The first line is tied to the edge and also to the line opposite, so that this one follows
    // the edge as well.
    for (const ZELISpecObject_var& other : {edge, LinesOf(outline)[3]})
      ASSERT_TRUE(ZELI2DWFFactory_var(outline)->CreateConstraint(LinesOf(outline)[1], other, ZELI2DWFFactory::Distance));
    // The edge also drops to -3, yet the outline keeps its heights: it follows just along the
    // edge. The second round takes the edge back and expects the original drawing, so no error may
    // add up.
    for (const auto& [place, expected] : {std::pair(Polyline({{-20, -3}, {length, -3}}), stretched), {Polyline({{0, 0}, {100, 0}}), drawn}}) {
      place.Redraw(edge);
      // The edge has to be updated before the outline, which takes its new ends from the edge's
      // result.
      BodyOf(edge);
      ExpectCurves(outline, expected);
    }
  }
}

// A designer has drawn an arc in place of the line opposite, and a diagonal to find the middle.
TEST_F(Sketch, SaysWhatDoesNotFollowItsEdge)
{
  const auto draw = [](double width) {
    return Polyline({{0, 40}, {0, 0}, {width, 0}, {width, 40}}) + Arc({width / 2, 40}, width / 2, 0, 180) + Polyline({{0, 0}, {width, 40}});
  };
  const ZELISpecObject_var edge = Draw(Polyline({{0, 0}, {100, 0}})), outline = Draw(draw(100));
  // The curves come in the order of drawing: three lines, the arc and the diagonal. The foot is
  // the second line.
  const ZELISpecObject_var foot = CurvesOf(outline)[2], arc = CurvesOf(outline)[4];
  // As an ordinary curve the diagonal would be the third to end at two of the corners, and a
  // sketch with such a corner cannot be built.
  ZELI2DProperties_var(CurvesOf(outline)[5])->SetConstruction(1);
  BodyOf(edge);
  ZELI2DWFFactory_var(outline)->CreateConstraint(foot, edge, ZELI2DWFFactory::Distance);
  Polyline({{0, 0}, {60, 0}}).Redraw(edge);
  BodyOf(edge);
  try {
    outline->Update();
    // Reached only if the update raises no error, which is the failure here.
    FAIL();
  }
  catch (const ZELError_var& error) {
    EXPECT_NE(error->GetNLSMessage().find("nothing opposite follows"), ZELUnicodeString::npos) << error->GetNLSMessage();
  }
  // The distance names the arc as what lies opposite. With that the outline can shrink to a width
  // of 60, diagonal included.
  ZELI2DWFFactory_var(outline)->CreateConstraint(foot, arc, ZELI2DWFFactory::Distance);
  ExpectCurves(outline, draw(60));
}

// The part has lost the corner between them.
TEST_F(Sketch, KeepsItsCornerBetweenTwoEdges)
{
  const ZELISpecObject_var edges[] = {Draw(Polyline({{0, 0}, {100, 0}})), Draw(Polyline({{100, 0}, {100, 60}}))};
  const ZELISpecObject_var strip = Draw(Polygon({{0, 0}, {100, 0}, {100, 60}, {110, 60}, {110, -10}, {0, -10}}));
  for (const ZELISpecObject_var& edge : edges) BodyOf(edge);
  // The first two lines of the strip each lie on one of the edges, and their common corner is the
  // one to be kept.
  for (const int number : {0, 1})
    ASSERT_TRUE(ZELI2DWFFactory_var(strip)->CreateConstraint(LinesOf(strip)[1 + number], edges[number], ZELI2DWFFactory::Coincidence));
  // The edges no longer touch: one ends at (90, 0), the other starts at (120, 30). The corner has
  // to come from extending both, which gives (120, 0).
  Polyline({{0, 0}, {90, 0}}).Redraw(edges[0]);
  Polyline({{120, 30}, {120, 60}}).Redraw(edges[1]);
  for (const ZELISpecObject_var& edge : edges) BodyOf(edge);
  // The outer line moves by the same 20 as the upright edge, from 110 to 130, so the strip keeps
  // its width of 10.
  ExpectCurves(strip, Polygon({{0, 0}, {120, 0}, {120, 60}, {130, 60}, {130, -10}, {0, -10}}));
}

// Its upper line sinks towards the slanting one beside it. Before that is gone, the outline sinks as a whole.
TEST_F(Sketch, FollowsALength)
{
  const ZELISketch_var outline = Draw(Polygon({{0, 0}, {40, 0}, {40, 18}, {38, 20}, {0, 20}}));
  // This is 5 millimetres, the length at which the outline has the form that was drawn.
  const ZELIPwuParm_var length = ZELIPwuParmFactory_var(document.GetContainer())->CreateLength("Length", 0.005);
  // Movements for each millimetre that the length grows. The third coordinate lifts the plane of
  // the sketch by half a millimetre.
  const ZELMathVector none, sinks(0, -1, 0.5), slides(1, -1, 0.5);
  // Each corner has two movements. The first holds while the slanting line is still there, so the
  // corner at (38, 20) slides along it; with the second all corners sink alike and the form is the
  // drawn one.
  const std::vector<std::pair<ZELMathPoint, std::array<ZELMathVector, 2>>> corners{
    {{0, 0, 0}, {none, sinks}}, {{40, 0, 0}, {none, sinks}}, {{40, 18, 0}, {none, sinks}},
    {{38, 20, 0}, {slides, sinks}}, {{0, 20, 0}, {sinks, sinks}}};
  ASSERT_EQ(outline->FollowLength(length, sinks, corners), S_OK);
  // The new line has none of the old one's identity, so the outline has to find it by its place to
  // keep following.
  LifeCycleObject_var(LinesOf(outline)[5])->remove(0);     // a designer draws it anew
  ZELI2DWFFactory_var(outline)->CreateLine(std::array{0., 20.}.data(), std::array{0., 0.}.data());
  const double root = std::sqrt(2.), first = 40 + 18 + 2 * root + 38 + 20;
  // At 6 mm the slanting line has shrunk from 2 by 2 to 1 by 1, the upper line has grown to 39 and
  // the left one is down to 19. At 8 mm, 3 over the start, the slant would be used up, so the full
  // form has sunk instead. Going back to 6 and 5 shows that each place is computed from the start
  // and not from the last one.
  for (const auto& [metres, around] : {std::pair(0.006, 40 + 18 + root + 39 + 19), {0.008, first}, {0.006, 40 + 18 + root + 39 + 19}, {0.005, first}}) {
    length->Valuate(metres);
    EXPECT_NEAR(LengthOf(outline), around, 1e-6) << metres;
    // Half of the growth in millimetres: 0.5 at a length of 6 and 1.5 at 8.
    EXPECT_NEAR(ZELPlane_var(outline->GetAxis())->GetMathPlane().GetOrigin().z, (metres * 1000 - 5) / 2, Sharp);
  }
}

TEST_F(Sketch, SaysWhyItCannotBeBuilt)
{
  // The extra line starts at a corner of the rectangle, where two curves already end.
  const ZELISpecObject_var sketch = Draw(Rectangle(40, 12.5) + Polyline({{40, 12.5}, {60, 0}}));
  try {
    sketch->Update();
    FAIL();
  }
  catch (const ZELError_var& error) {
    EXPECT_EQ(error->GetNLSMessage(), "Sketch.1 cannot be built.\nMore than two of its curves end at (40, 12.5).");
  }

  const ZELErrorScope scope;
  // The second direction is the first one reversed and doubled, so the two span no plane and the
  // factory returns nothing.
  const double origin[] = {0, 0, 0}, direction[] = {1, 0, 0}, opposite[] = {-2, 0, 0};
  EXPECT_FALSE(ZELISketchFactory_var(document.GetContainer())->CreateSketch(origin, direction, opposite));
  EXPECT_EQ(ZELError::ZELGetLastError(E_FAIL)->GetNLSMessage(), "A plane needs two directions that are not parallel.");
}
