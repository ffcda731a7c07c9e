/*
 * Replaces the inputs of walls, both neighbours and profiles, and checks that references, joints
 * and dependent flanges follow. The first group works on three walls in a row through the replace
 * interface, which takes an attribute name, the new element and the old one. The second group
 * gives plates new outlines and compares volumes or corner points to see whether the walls on
 * their edges found their places again. The old element must be the one held at that moment, so
 * tests that replace repeatedly keep track of it.
 */
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "support/EdgeWalls.h"
#include "support/SheetPart.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

// A plate of 100 x 60 with a plate of 40 x 60 on each side. The middle one comes last and is joined to the left one.
class ReplacedInput : public testing::Test
{
protected:
  // The first update builds the walls while they are still separate; the second joins the middle
  // one to the left one.
  ReplacedInput()
  {
    EXPECT_EQ(part.Update(), 0);
    wall->AddTangentTo(leftFace);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(middle);
  }

  HRESULT Replace(const char* attribute, ZELBaseUnknown_var by, const ZELISpecObject_var& old)
  {
    return ZELIReplace_var(middle)->Replace(attribute, by, old);
  }

  // What a designer picks: the face itself, not yet a reference.
  static ZELBaseUnknown_var Pick(const ZELISpecObject_var& feature, const ZELMathPoint& point)
  {
    // GetCells hands over a list that the caller owns, hence the unique_ptr. Its first cell is
    // decoded against the folded result of the feature.
    const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(PickFace(feature, point))->GetCells());
    return ZELBRepDecode((*cells)[1], ZELMfResult::ResultOf(feature, ZELMfView::Folded));
  }

  ZELListValZELISpecObject_var Neighbours() const
  {
    ZELListValZELISpecObject_var elements;
    wall->GetListTangentTo(elements);
    return elements;
  }

  SheetPart part;
  const ZELISpecObject_var left = part.AddWall(Rectangle(40, 60), {.origin = {-40, 0, 0}});
  const ZELISpecObject_var right = part.AddWall(Rectangle(40, 60), {.origin = {100, 0, 0}});
  const ZELISpecObject_var middle = part.AddWall(Rectangle(100, 60));
  const ZELIJov_Wall_var wall = middle;
  // Runs while the members are being initialised. The comma operator updates the part before the
  // face is picked, and the three walls must be declared above so that they exist by then.
  const ZELISpecObject_var leftFace = [&] { return part.Update(), PickFace(left, {-20, 30, 0}); }();
};

}

TEST_F(ReplacedInput, JoinsTheOtherNeighbour)
{
  // Left and middle form one solid of 140, and the right wall is the second one.
  ExpectSolid(part.Folded(), {.volume = 180 * 120, .size = {180, 60, 2}, .solids = 2});
  ASSERT_EQ(Replace("Wall_ListTangentTo", Pick(right, {120, 30, 0}), leftFace), S_OK);
  EXPECT_FALSE(leftFace->GetFeatContainer());              // nobody needs the old reference any more
  EXPECT_EQ(part.Update(), 0) << ErrorOf(middle);
  const ZELIMfBRep_var face = Neighbours()[1];
  EXPECT_EQ(face->GetFeature(), right);
  EXPECT_TRUE(face->IsSolvable());
}

TEST_F(ReplacedInput, IsReplacedWhereverItIsHeld)
{
  wall->SetTangentTo(leftFace);                            // as older walls hold it
  ZELISpecAttrAccess_var(middle)->SetSpecObject(Key("Wall_ListTangentTo"), leftFace);
  // The face is now held by the single attribute as well as by the list, and the wall reports
  // both.
  ASSERT_EQ(Neighbours().Size(), 2);
  EXPECT_EQ(Replace("Wall_TangentTo", leftFace, leftFace), S_OK);              // by itself
  // Replacing a reference by itself must not delete it as one that is no longer needed.
  EXPECT_TRUE(leftFace->GetFeatContainer());

  // Only one attribute is named, but the face is exchanged in both places.
  EXPECT_EQ(Replace("Wall_TangentTo", right, leftFace), S_OK);
  EXPECT_EQ(Neighbours(), (ZELListValZELISpecObject_var{right, right}));
  ZELISpecObject_var single;
  wall->GetTangentTo(single);
  EXPECT_EQ(single, right);

  // The old face is gone from the wall, so the call fails and must leave the neighbours as they
  // are.
  EXPECT_EQ(Replace("Wall_ListTangentTo", left, leftFace), E_FAIL);            // held no longer
  EXPECT_EQ(Neighbours().Size(), 2);
}

TEST_F(ReplacedInput, IsAWholeFeatureOrALargeFace)
{
  // Returns the verdict and checks that a message comes exactly with a refusal. valid starts at
  // -1, so a verdict that is never set matches neither 0 nor 1.
  const auto judge = [&](const ZELBaseUnknown_var& element) {
    ZELUnicodeString message;
    int valid = -1;
    ZELIReplace_var(middle)->IsElementValidForReplace("Wall_ListTangentTo", element, message, valid, leftFace);
    EXPECT_EQ(message.empty(), valid == 1);
    return valid;
  };
  EXPECT_EQ(judge(right), 1);
  EXPECT_EQ(judge(Pick(right, {120, 30, 2})), 1);
  EXPECT_EQ(judge(PickFace(right, {120, 30, 0})), 1);
  EXPECT_EQ(judge(Pick(right, {140, 30, 1})), 0);          // a narrow side
  // The wall cannot be its own neighbour.
  EXPECT_EQ(judge(middle), 0);
}

TEST_F(ReplacedInput, GivesTheWallAnotherProfile)
{
  ZELISpecObject_var old, profile;
  wall->GetProfile(old);
  const ZELISpecObject_var sketch = part.AddSketch(Rectangle(50, 60));
  ASSERT_EQ(Replace("Wall_Profile", sketch, old), S_OK);
  wall->GetProfile(profile);
  EXPECT_EQ(profile, sketch);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(middle);
  // The middle wall shrinks from 100 to 50, so 40 + 50 + 40 = 130 of length remain. The right wall
  // stays at 100, which keeps the overall size at 180 with a gap between 50 and 100.
  ExpectSolid(part.Flat(), {.volume = 130 * 120, .size = {180, 60, 2}, .solids = 2});
}

// A flange with a lip on the plate's right edge. An outline that is round there has no place for it.
TEST(ReplacedProfile, KeepsWhatStandsOnItsEdges)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(flange, {102, 30, 30})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
  // Area of the cross-section of flange and lip: what they add to the plate's 2 * 6000, divided by
  // the edge length of 60. It lets the volume be predicted for an edge of another length.
  const double section = (ZELMeasure(part.Folded()).volume - 12000) / 60;
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  // edge is the length of the straight right edge in the new outline. Zero means that there is
  // none: flange and lip both fail, and only the plate's volume remains.
  const auto expect = [&](ZELBaseUnknown_var next, double area, double edge) {
    ASSERT_EQ(ZELIReplace_var(plate)->Replace("Wall_Profile", next, sketch), S_OK);
    // The next replacement has to name the profile held now, not the first one.
    sketch = next;
    EXPECT_EQ(part.Update(), edge ? 0 : 2) << ErrorOf(flange) << ErrorOf(lip);
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * area + section * edge, 1e-3);
  };

  const ZELISpecObject_var first = sketch;
  const Drawing round = Polyline({{100, 60}, {0, 60}, {0, 0}, {100, 0}}) + Arc({100, 30}, 30, -90, 90);
  // The areas follow from the drawings. The cut corner takes 10 * 20 / 2 = 100 from 6000 and
  // leaves an edge of 60 - 20 = 40. The square of 100 with an opening of 20 x 20, drawn before its
  // outer outline, gives 10000 - 400 = 9600. The half circle of radius 30 adds 450 pi.
  const struct
  {
    Drawing drawing;
    double area, edge;
  } others[] = {{Rectangle(100, 60), 6000, 60},
                {Polygon({{0, 60}, {100, 60}, {100, 0}, {0, 0}}), 6000, 60},   // the other way round
                {Polygon({{130, 70}, {-10, 70}, {-10, -10}, {130, -10}}), 140 * 80, 80},
                {Polygon({{0, 0}, {90, 0}, {100, 20}, {100, 60}, {0, 60}}), 5900, 40},
                {Rectangle(20, 20) + Polygon({{-50, -50}, {50, -50}, {50, 50}, {-50, 50}}), 9600, 100},
                {round, 6000 + 450 * ZELPI, 0}};
  for (const auto& [drawing, area, edge] : others) {
    SCOPED_TRACE(area);
    expect(part.AddSketch(drawing), area, edge);
    // Going back to the first sketch gives each case the same start, and shows that the walls
    // recover even after the round outline made them fail.
    expect(first, 6000, 60);
  }
}

// An opening is moved along two of its lines.
TEST(ReplacedProfile, KeepsWhatStandsInItsOpenings)
{
  SheetPart part;
  const auto drawn = [](double left) { return Rectangle(160, 110) + Polygon({{left, 25}, {left + 90, 25}, {left + 90, 85}, {left, 85}}); };
  const ZELISpecObject_var plate = part.AddWall(drawn(30));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(plate, {30, 55, 2})});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // The opening keeps its size of 90 x 60 while it moves by 10, so a flange that follows its edge
  // leaves the volume unchanged.
  const ZELMeasure before(part.Folded());
  ZELIJov_Wall_var(plate)->SetProfile(part.AddSketch(drawn(40)));
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, before.volume, 1e-3);
}

TEST(ReplacedProfile, LeavesTheSidesOfWallsWhenItRunsTheOtherWay)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // The two ends are set back by different amounts, 5 and 15. If the ends were exchanged, the
  // corners would shift by 10 and the comparison below would show it.
  const ZELISpecObject_var right = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 20, .offsets = {-5, -15}});
  const ZELISpecObject_var left = part.AddFlange(PickEdge(plate, {0, 30, 2}), {.withBend = true, .limits = {5, 15}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(right) << ErrorOf(left);
  // Returns the positions of two corners on each side wall. They are picked through left, which
  // comes last in the part.
  const auto findCorners = [&] {
    std::vector<ZELMathPoint> corners;
    for (const ZELMathPoint& place : {ZELMathPoint(102, 0, 20), {102, 60, 20}, {-2, 0, 20}, {-2, 60, 20}})
      corners.push_back(PointOf((*std::unique_ptr<ZELListPtrZELCell>(ZELIMfBRep_var(PickVertex(left, place))->GetCells()))[1]));
    return corners;
  };
  const std::vector<ZELMathPoint> before = findCorners();
  // The same rectangle as before, but its lines are drawn in the opposite direction.
  ASSERT_EQ(ZELIJov_Wall_var(plate)->SetProfile(part.AddSketch(Polygon({{0, 0}, {0, 60}, {100, 60}, {100, 0}}))), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(right) << ErrorOf(left);
  const std::vector<ZELMathPoint> after = findCorners();
  for (std::size_t corner = 0; corner < before.size(); ++corner) EXPECT_NEAR(before[corner].DistanceTo(after[corner]), 0, 1e-6);
}
