/*
 * Runs the operators that thicken, move, round and offset sheets, and compares the results with
 * areas, volumes and lengths worked out by hand. Skins are swept 10 wide from a section of
 * straight parts and turns, so an area is the section's length times 10. Operators run through
 * RunAndCheck, which gets their input bodies too, or directly where a test asks the operator for
 * more than its result.
 */
#include "geometry/TopFillet.h"
#include "geometry/TopOffset.h"
#include "geometry/TopParallel.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Measure.h"
#include "support/Reports.h"
#include "support/SweptSkin.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kRightAngle = std::numbers::pi / 2;

class SheetOperatorTest : public testing::Test
{
protected:
  // The edges at which two faces meet.
  static ZELListPtrZELEdge InnerEdges(const ZELBody_var& body)
  {
    ZELListPtrZELEdge inner;
    ZELListPtrZELCell edges = CellsOf(body, 1);
    for (ZELCell* const edge : edges) {
      ZELListPtrZELCell faces;
      // Faces are counted within this body; an edge on the border has one.
      edge->GetBoundedCells(body, faces);
      if (faces.Size() == 2) inner.Append(dynamic_cast<ZELEdge*>(edge));
    }
    return inner;
  }

  ZELBody_var Round(const ZELBody_var& skin, const ZELListPtrZELEdge& edges, double radius)
  {
    // The radius goes into the ribbon and the ribbon into the fillet by address, so both stay here
    // until the fillet has run.
    ZELDynFilletRadius value(radius);
    const ZELDynEdgeFilletRibbon ribbon(edges, {&value});
    ZELDynFillet* const fillet = ZELCreateDynFillet(factory, topData, skin);
    fillet->Append(&ribbon);
    return RunAndCheck(fillet, {skin.Get()});
  }

  ZELGeoFactory factory;
  ZELTopData topData;
};

template <class Action> void ExpectError(Action&& action, const ZELUnicodeString& reason)
{
  // The whole text must agree, and an action that ends without an error fails the test as well.
  try {
    action();
    ADD_FAILURE() << "no error";
  }
  catch (const ZELError_var& error) {
    EXPECT_EQ(error->GetNLSDiagnostic(), reason);
  }
}

// What a bend takes from both walls, less its own length.
double Shortening(double radius, double angle) { return 2 * radius * std::tan(angle / 2) - radius * angle; }

}

TEST_F(SheetOperatorTest, ThickeningReportsBothSidesOfEachFace)
{
  const ZELBody_var skin = factory.CreateBody(SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(30)}, 10));
  ZELHVTJournalList journal;
  const ZELBody_var sheet = RunAndCheck(ZELCreateThickenOp(factory, {nullptr, journal}, skin, 1, -1), {skin.Get()});
  // In the bend the outer half gains what the inner half loses: (36 - 16) / 2 equals 2 * 5, so the
  // volume is the skin's area times 2.
  EXPECT_NEAR(ZELMeasure(sheet).volume, 2 * (500 + 5 * kRightAngle * 10), 1e-6);

  for (ZELCell* const face : CellsOf(skin, 2)) {
    ZELListPtrZELHVTJournalItem reports;
    journal.SearchReportsAbout(face, reports);
    for (const int info : {1, 2}) {
      const auto isSide = [&](ZELHVTJournalItem* report) {
        // The number that comes with a report tells the two sides apart: 1 and 2 must both be
        // there for a face.
        return report->GetAssociatedInfo() && report->GetAssociatedInfo()->GetNumber() == info;
      };
      const auto side = std::ranges::find_if(reports, isSide);
      ASSERT_NE(side, reports.end());
      ZELMathPoint before, after;
      face->GetPoint(before);
      dynamic_cast<ZELCell*>((*side)->GetLastObjs()[1])->GetPoint(after);
      EXPECT_NEAR(before.DistanceTo(after), 1, 0.3);       // the points inside are not exactly opposite
    }
  }
}

TEST_F(SheetOperatorTest, ThickeningGivesTheImagesOfACell)
{
  const ZELBody_var skin = factory.CreateBody(SweptSkin({Turn(5, kRightAngle)}, 10));
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  // The bend has a radius of 5: at 1 it becomes 6, and at -5 nothing is left of it.
  const std::unique_ptr<ZELThickenOp> thickening(ZELCreateThickenOp(factory, topData, skin, 1, -5));
  thickening->Run();
  ZELCell_var outer, inner;
  thickening->GetImages(faces[1], outer, inner);
  const ZELCylinder_var surface = ZELFace_var(outer)->GetSurface();
  EXPECT_NEAR(surface->GetRadius(), 6, 1e-9);
  EXPECT_TRUE(outer->IsIn(thickening->GetResult()));
  EXPECT_FALSE(inner);                                     // it has shrunk to the axis
}

TEST_F(SheetOperatorTest, FacesAreMovedAlongTheirNormals)
{
  const ZELBody_var skin = factory.CreateBody(SweptSkin({Straight(20), Turn(0, kRightAngle), Straight(30)}, 10));
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  const auto move = [&](const ZELListPtrZELFace& moved, double distance) {
    const auto modeler = new ZELThick(topData, skin, 0);
    modeler->Append(moved, distance);
    return ZELMeasure(RunAndCheck(modeler, {skin.Get()}));
  };
  const ZELListPtrZELFace floor = {dynamic_cast<ZELFace*>(faces[1])}, both = {floor[1], dynamic_cast<ZELFace*>(faces[2])};
  // Moved together, both walls grow or shrink by 2 at their common corner. The floor moved alone
  // keeps its 20, and the result holds no other face.
  EXPECT_NEAR(move(both, 2).area, 10 * (22 + 32), 1e-6);
  EXPECT_NEAR(move(both, -2).area, 10 * (18 + 28), 1e-6);
  EXPECT_NEAR(move(floor, 2).area, 10 * 20, 1e-6);
}

TEST_F(SheetOperatorTest, EdgesAreRoundedAtAnyAngle)
{
  for (const double degrees : {0.001, 1., 30., 90., 150., 178., -90.}) {
    SCOPED_TRACE(degrees);
    // A bend takes radius * tan(angle / 2) from each wall. At 178 degrees a radius of 3 would need
    // about 172 of walls that are 20 and 30 long, while 0.2 needs 11.5.
    const double angle = degrees * ZELDegreeToRadian, radius = std::abs(degrees) > 100 ? 0.2 : 3;
    const ZELBody_var skin = factory.CreateBody(SweptSkin({Straight(20), Turn(0, angle), Straight(30)}, 10));
    const ZELBody_var rounded = Round(skin, InnerEdges(skin), radius);
    EXPECT_EQ(rounded->GetNumberOfDomains(), 1);
    EXPECT_NEAR(ZELMeasure(rounded).area, 10 * (50 - Shortening(radius, std::abs(angle))), 1e-9);
  }
}

TEST_F(SheetOperatorTest, BendsMayTakeAWholeFaceButNotMore)
{
  const auto channel = [](double bottom) {
    return SweptSkin({Straight(20), Turn(0, kRightAngle), Straight(bottom), Turn(0, kRightAngle), Straight(20)}, 10);
  };
  // Two bends of radius 3 at right angles take 3 each from the bottom. Of 6 nothing is left, so
  // two walls and two bends remain; 5 is too little.
  const ZELBody_var exact = factory.CreateBody(channel(6)), narrow = factory.CreateBody(channel(5));
  const ZELBody_var rounded = Round(exact, InnerEdges(exact), 3);
  EXPECT_EQ(Count(rounded->GetShape(), TopAbs_FACE), 4);
  EXPECT_NEAR(ZELMeasure(rounded).area, 10 * (46 - 2 * Shortening(3, kRightAngle)), 1e-9);
  ExpectError([&] { Round(narrow, InnerEdges(narrow), 3); }, "The faces beside it have no room for a radius of 3 mm: choose a smaller one.");
}

TEST_F(SheetOperatorTest, EdgesAtCurvedFacesAreRoundedToo)
{
  const ZELBody_var skin = factory.CreateBody(SweptSkin({Turn(20, kRightAngle), Turn(0, kRightAngle), Straight(30)}, 10));
  const ZELBody_var rounded = Round(skin, InnerEdges(skin), 3);
  ASSERT_TRUE(rounded);
  EXPECT_EQ(Count(rounded->GetShape(), TopAbs_FACE), 3);
  EXPECT_EQ(rounded->GetNumberOfDomains(), 1);
  // The bend's axis lies 3 inside both: 17 from the arc's centre, 3 below it.
  const double slope = std::asin(3. / 17);
  // The arc ends early by the slope, the bend turns further by as much, and the wall reaches 10
  // past the arc's centre on one side and 17 * cos(slope) on the other: about 59.85 in all.
  const double length = 20 * (kRightAngle - slope) + 3 * (kRightAngle + slope) + 10 + 17 * std::cos(slope);
  EXPECT_NEAR(ZELMeasure(rounded).area, 10 * length, 1e-3);
}

TEST_F(SheetOperatorTest, ParallelWireKeepsItsEdges)
{
  // Seen against the plane's normal, the section turns to the left.
  const ZELBody_var plane = factory.CreateBody(BRepBuilderAPI_MakeFace(gp_Pln({0, 0, 0}, {0, -1, 0}), -100, 100, -100, 100));
  const double bounds[] = {-ZELMathInfinite, ZELMathInfinite}, distance = 2;
  // Two bounds enclose one piece, so a single distance is enough, and it holds along the whole
  // wire.
  const ZELLaw_var law = ZELLawUtilities(factory).CreatePiecewiseConstantLaw(2, bounds, &distance);
  // Side -1 lies outside the turn and 1 inside it: the arc of 5 becomes 7 or 3. A sharp corner
  // stays sharp, so both parts beside it gain or lose 2. The two half circles shrink from 10 to 8.
  const struct { ZELBody_var wire; int side, edges; double length; } cases[] = {
    {factory.CreateBody(SectionWire({Straight(20), Turn(5, kRightAngle), Straight(30)})), -1, 3, 50 + 7 * kRightAngle},
    {factory.CreateBody(SectionWire({Straight(20), Turn(5, kRightAngle), Straight(30)})), 1, 3, 50 + 3 * kRightAngle},
    {factory.CreateBody(SectionWire({Straight(20), Turn(0, kRightAngle), Straight(30)})), -1, 2, 54},
    {factory.CreateBody(SectionWire({Straight(20), Turn(0, kRightAngle), Straight(30)})), 1, 2, 46},
    {factory.CreateBody(SectionWire({Turn(10, 2 * kRightAngle), Turn(10, 2 * kRightAngle)})), 1, 2, 8 * 4 * kRightAngle},
    {factory.CreateBody(SectionWire({Straight(20)})), 1, 1, 20},
  };
  for (const auto& [wire, side, edges, length] : cases) {
    const std::unique_ptr<ZELTopEuclidianDistanceTool> tool(ZELCreateTopEuclidianDistanceTool(factory, topData, side, law));
    ZELExtrapParTangencyTool extrapolation(factory, topData, *tool, plane);
    const ZELBody_var moved = RunAndCheck(ZELCreateTopParallel(extrapolation, wire), {wire.Get()});
    EXPECT_NEAR(Length(moved->GetShape()), length, 1e-6);
    EXPECT_EQ(Count(moved->GetShape(), TopAbs_EDGE), edges);
    EXPECT_EQ(moved->GetNumberOfDomains(), 1);
  }
}
