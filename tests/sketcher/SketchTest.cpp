#include "document/ZELIBuild.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELSurface.h"
#include "mechanical/ZELMfScope.h"
#include "object-modeler/ZELError.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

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
    sketch->Update();
    return ZELIGeometricalElement_var(sketch)->GetBodyResult();
  }

  static double LengthOf(const ZELISpecObject_var& sketch) { return Length(BodyOf(sketch)->GetShape()); }

  static ZELListValZELISpecObject_var LinesOf(const ZELISpecObject_var& sketch)
  {
    return ZELISketch_var(sketch)->GetComponents(ZELI2DLine::ClassName());
  }

  ZELPrtDocument document;
};

}

TEST_F(Sketch, LiesOnAnyPlane)
{
  const SketchPlane upright{.origin = {0, 0, 5}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
  const ZELISpecObject_var sketch = Draw(Rectangle(100, 60).WithHole({30, 30}, 10), upright);
  const ZELBody_var body = BodyOf(sketch);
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
  EXPECT_EQ(ZELISketch_var(sketch)->GetComponents(ZELI2DPoint::ClassName()).Size(), 5);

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
  ZELI2DCurve_var(ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName())[2])->GetEndPoint(end);
  const double farther[] = {10, -20};
  end->SetCoordinates(farther);
  EXPECT_NEAR(LengthOf(sketch), 20 + 10 * ZELPI, Sharp);
}

TEST_F(Sketch, IsBuiltAgainOnlyAfterAChange)
{
  const ZELISpecObject_var sketch = Draw(Rectangle(100, 60));
  const ZELBody_var body = BodyOf(sketch);
  Rectangle(100, 60).Redraw(sketch);
  EXPECT_TRUE(BodyOf(sketch) == body);

  ZELI2DProperties_var(LinesOf(sketch)[1])->SetConstruction(1);
  EXPECT_NEAR(LengthOf(sketch), 220, Sharp);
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
  EXPECT_EQ(namesOf(sketch), names);
  EXPECT_EQ(names.RemoveDuplicates(), 0);
}

TEST(SketchOfPart, ShowsWhatIsSeenAlongTheNormal)
{
  BlockPart part;
  const auto plate = part.AddBlock(Rectangle(100, 60), 5);
  part.Update();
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

  EXPECT_EQ(project(PickEdge(plate, {100, 60, 2}), sketch).Size(), 0) << "seen from its end";
  EXPECT_EQ(project(PickFace(plate, {50, 30, 5}), tiltedSketch).Size(), 4);
  tiltedSketch->Update();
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
    EXPECT_TRUE(pen->CreateConstraint(lines[1], edge, 1));
    EXPECT_TRUE(pen->CreateConstraint(lines[1], lines[2], 2));
    EXPECT_TRUE(pen->CreateConstraint(lines[1], lines[lines.Size()], 2));
    EXPECT_TRUE(pen->CreateConstraint(start, corner, 1));
    EXPECT_TRUE(pen->CreateConstraint(end, corner, 1));
    const bool isParallel = lines.Size() == 4;             // otherwise the lines have no distance
    EXPECT_EQ(static_cast<bool>(pen->CreateConstraint(lines[1], lines[3], 1)), isParallel);
    EXPECT_FALSE(pen->CreateConstraint(start, lines[1], 2)) << "a point has no angle";
    EXPECT_FALSE(pen->CreateConstraint(lines[1], {}, 1));
    int status = 0;
    ZELISketch_var(sketch)->GetStatus(status);
    return status;
  };
  EXPECT_EQ(constrain(Draw(Rectangle(100, 60))), 4);

  const ZELISpecObject_var pentagon = Draw(Polygon({{0, 0}, {100, 0}, {110, 40}, {50, 80}, {0, 40}}));
  EXPECT_EQ(constrain(pentagon), 1);
  ZELISketchAutoConstraint_var(pentagon)->Constrain(LinesOf(pentagon));
  int status = 0;
  ZELISketch_var(pentagon)->GetStatus(status);
  EXPECT_EQ(status, 4);
}

// What was added to the outline later keeps its place and its size.
TEST_F(Sketch, FollowsTheEdgeBesideItsLine)
{
  const ZELISpecObject_var edge = Draw(Polyline({{0, 0}, {100, 0}})), outline = Draw(Polygon({{10, 5}, {90, 5}, {80, 40}, {20, 40}}));
  BodyOf(edge);
  ASSERT_TRUE(ZELI2DWFFactory_var(outline)->CreateConstraint(LinesOf(outline)[1], edge, 1));
  const double window[] = {45, 55};
  ZELI2DWFFactory_var(outline)->CreateLine(std::array{window[0], 20.}.data(), std::array{window[1], 20.}.data());
  Polyline({{-20, -3}, {130, -3}}).Redraw(edge);
  BodyOf(edge);
  outline->Update();
  const double expected[][4] = {{-10, 5, 120, 5}, {120, 5, 110, 40}, {110, 40, 0, 40}, {0, 40, -10, 5}, {window[0], 20, window[1], 20}};
  const ZELListValZELISpecObject_var lines = LinesOf(outline);
  for (int line = 1; line <= lines.Size(); ++line) {
    double first[2], last[2];
    ZELI2DPoint_var start, end;
    ZELI2DCurve_var(lines[line])->GetStartPoint(start);
    ZELI2DCurve_var(lines[line])->GetEndPoint(end);
    start->GetCoordinates(first);
    end->GetCoordinates(last);
    for (const int axis : {0, 1}) {
      EXPECT_NEAR(first[axis], expected[line - 1][axis], Sharp) << line;
      EXPECT_NEAR(last[axis], expected[line - 1][2 + axis], Sharp) << line;
    }
  }
}

TEST_F(Sketch, SaysWhyItCannotBeBuilt)
{
  const ZELISpecObject_var sketch = Draw(Rectangle(40, 12.5) + Polyline({{40, 12.5}, {60, 0}}));
  try {
    sketch->Update();
    FAIL();
  }
  catch (const ZELError_var& error) {
    EXPECT_EQ(error->GetNLSMessage(), "Sketch.1 cannot be built.\nMore than two of its curves end at (40, 12.5).");
  }

  const ZELErrorScope scope;
  const double origin[] = {0, 0, 0}, direction[] = {1, 0, 0}, opposite[] = {-2, 0, 0};
  EXPECT_FALSE(ZELISketchFactory_var(document.GetContainer())->CreateSketch(origin, direction, opposite));
  EXPECT_EQ(ZELError::ZELGetLastError(E_FAIL)->GetNLSMessage(), "A plane needs two directions that are not parallel.");
}
