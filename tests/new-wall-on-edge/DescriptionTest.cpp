/*
 * Checks how a wall on several edges presents itself and survives editing: its names, listed
 * inputs and published parameters, the exchange of its edges, its deletion and its pasting. The
 * fixture builds one feature on the right and the back edge of a plate, and the tests reach that
 * object through several interfaces. An exchange takes a new edge and the old one, and the update
 * after it shows whether the wall, and what stands on it, can still be built. Volumes and sizes
 * then prove that nothing was lost.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIParmPublisher.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/PartParameters.h"
#include "support/EdgeWalls.h"
#include <gtest/gtest.h>

namespace {

// The members feature and wall are two handles on one object, so a change through either is seen
// through both.
class EdgeWallDescription : public testing::Test
{
protected:
  EdgeWallDescription()
  {
    EXPECT_EQ(part.Update(), 0);
    edge = PickEdge(plate, {100, 30, 2});
    feature = AddEdgeWalls(part, {edge, PickEdge(plate, {50, 60, 2})});
    EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
    wall = feature;
  }

  // Gives 1 for an element that may be put in and 0 for one that may not. The start value -1 shows
  // up if the call leaves the answer unset, and a reason must be there exactly when the answer is
  // not 1.
  int Judge(const char* attribute, const ZELBaseUnknown_var& element)
  {
    ZELUnicodeString reason;
    int valid = -1;
    ZELIReplace_var(feature)->IsElementValidForReplace(attribute, element, reason, valid, {});
    EXPECT_EQ(reason.empty(), valid == 1);
    return valid;
  }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ZELISpecObject_var edge, feature;
  ZELIJovNewWallOnEdge_var wall;
};

// Six decimals allow an exact comparison of directions. Adding 0. turns a negative zero into a
// plain one; the two compare equal, but a failure would print them differently.
std::array<double, 3> Rounded(const double (&point)[3])
{
  return {std::round(point[0] * 1e6) / 1e6 + 0., std::round(point[1] * 1e6) / 1e6 + 0., std::round(point[2] * 1e6) / 1e6 + 0.};
}

}

TEST_F(EdgeWallDescription, IsNamedByWhatItIs)
{
  EXPECT_EQ(ZELSpecNameOf(feature), "Wall On Edge.1");
  Change(feature, EdgeWalls{.withBend = false});
  EXPECT_EQ(ZELSpecNameOf(feature), "Wall On Edge Without Bend.1");
  Change(feature, EdgeWalls{.angle = 180, .withBend = false});
  EXPECT_EQ(ZELSpecNameOf(feature), "Tangent Wall On Edge.1");
  ZELIAlias_var(feature)->SetAlias("Lid");
  EXPECT_EQ(ZELSpecNameOf(feature), "Lid");
  EXPECT_EQ(ZELSpecNameOf(part.AddFlange(PickEdge(plate, {0, 30, 2}))), "Wall On Edge.2");       // another kind with the same name
}

TEST_F(EdgeWallDescription, ShowsOnlyWhatItUses)
{
  ZELSmAttrWithRoleList parents;
  ASSERT_EQ(ZELISmSpecScan_var(feature)->RetrieveRequiredParentsWithRoles(parents), S_OK);
  ZELISpecObject_var length, clearance, type;
  wall->GetLengthParm(length);
  wall->GetClearanceParm(clearance);
  wall->GetTypeParm(type);
  EXPECT_TRUE(FAILED(wall->SetTypeParm(length)));          // which is no such choice
  // Locate counts from 1 and gives 0 for what is not in the list, hence the - 1 on the plain
  // iterator below.
  ASSERT_GT(parents.Locate(edge), 0);
  EXPECT_EQ(parents.begin()[parents.Locate(edge) - 1].role, "Edges");
  EXPECT_GT(parents.Locate(length), 0);
  EXPECT_EQ(parents.Locate(clearance), 0);

  wall->SetHeightLimitType(2);
  ZELListPtrZELSmPrimitiveAttrInfo values;
  ASSERT_EQ(ZELISmSpecScan_var(feature)->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In), S_OK);
  // Counts instead of searching, so that a value listed twice fails as well.
  const auto shows = [&](const ZELSmPrimitiveAttrInfo& value) { return std::ranges::count(values, value) == 1; };
  EXPECT_TRUE(shows({"NewWallOnEdge_Type", "Automatic", "Definition"}));
  EXPECT_TRUE(shows({"NewWallOnEdge_HeightLimitType", "Up to a vertex", "Height"}));

  ZELListValZELISpecObject_var published;
  ZELIParmPublisher_var(feature)->VisitChildren([&](const ZELISpecObject_var& parameter) { published.Append(parameter); }, 0);
  EXPECT_GT(published.Locate(length), 0);
  EXPECT_EQ(published.Locate(type), 0);
}

TEST_F(EdgeWallDescription, TakesAnotherEdgeAtTheSamePlace)
{
  // The swapped limit belongs to the first place in the list. It is set before the exchange and
  // must still hold for the edge that comes into that place.
  ASSERT_EQ(wall->InvertSwapLimit(1), S_OK);
  ZELBaseUnknown_var left = PickEdge(plate, {0, 30, 2});
  EXPECT_EQ(Judge("NewWallOnEdge_EdgeList", left), 1);
  // Halfway up the sheet at a corner of the plate: this edge runs through the thickness and is
  // refused.
  EXPECT_EQ(Judge("NewWallOnEdge_EdgeList", PickEdge(plate, {100, 60, 1})), 0);
  ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", left, edge), S_OK);
  // The replaced edge has left the document. When an edge is exchanged for itself, further down,
  // it must therefore stay, or the update after it would miss its edge.
  EXPECT_FALSE(edge->GetFeatContainer());
  ZELListValZELISpecObject_var edges;
  wall->GetEdgeList(edges);
  EXPECT_EQ(edges.Locate(left), 1);
  EXPECT_TRUE(wall->AreEdgeLimitsSwapped(1));
  EXPECT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", left, left), S_OK);        // by itself
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);

  EXPECT_EQ(Judge("NewWallOnEdge_PlaneSupport", PickVertex(plate, {0, 0, 0})), 0);
  EXPECT_EQ(Judge("NewWallOnEdge_HeightLimit", PickVertex(plate, {0, 0, 0})), 1);
  EXPECT_EQ(Judge("NewWallOnEdge_HeightLimit", PickEdge(plate, {0, 30, 0})), 0);
}

// A plane that leans away from one side of the plate leans over the other.
TEST_F(EdgeWallDescription, CountsItsAngleFromThePlaneAtAnotherEdge)
{
  // At the right edge the plane leans outwards by 30 degrees. Counted so that 90 is upright it
  // stands at 120, and 120 + 100 = 220 goes beyond a half turn, so 100 is refused. At the left
  // edge the same plane stands at 60, and 60 + 100 = 160 fits.
  const double origin[] = {100, 0, 2}, along[] = {0, 1, 0}, up[] = {0.5, 0, std::sqrt(0.75)};
  ASSERT_EQ(wall->SetPlaneSupport(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up)), S_OK);
  EXPECT_TRUE(FAILED(wall->SetAngle(100)));
  ZELBaseUnknown_var left = PickEdge(plate, {0, 30, 2});
  ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", left, edge), S_OK);
  EXPECT_EQ(wall->SetAngle(100), S_OK);
}

// A dialog may fill the inputs of a new feature in any order.
TEST_F(EdgeWallDescription, KeepsAnAngleThatWasTypedBeforeItsEdgeCame)
{
  const double origin[] = {-10, 0, 0}, along[] = {0, 1, 0}, up[] = {0, 0, 1};
  // With 0 no angle is typed at all: the wall must then stay on its plane when the edge comes.
  // With 20 the typed angle must not be converted by the arrival of the edge.
  for (const double typed : {0., 20.}) {
    const ZELIJovNewWallOnEdge_var other = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    ASSERT_EQ(other->SetPlaneSupport(ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up)), S_OK);
    if (typed != 0) {
      EXPECT_EQ(other->SetAngle(typed), S_OK);
    }
    ASSERT_EQ(other->SetEdgeList({PickEdge(plate, {0, 30, 2})}), S_OK);
    EXPECT_NEAR(other->GetAngle(), typed, 1e-9);
    LifeCycleObject_var(other)->remove(0);
  }
}

TEST_F(EdgeWallDescription, TakesAlongWhatStandsOnIt)
{
  ASSERT_EQ(wall->SetEdgeList({edge}), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(feature, {102, 30, 30})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
  const ZELISpecObject_var onLip = AddEdgeWalls(part, {PickEdge(lip, {115, 30, 32})}, {.length = 12});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(onLip);
  // The cross-section that the three walls add: the plate's 100 * 60 * 2 = 12000 is taken off and
  // the rest divided by the edge's length of 60. At an edge of 100 the part must hold 12000 +
  // section * 100, so both lips have to come along in full width.
  const double section = (ZELMeasure(part.Folded()).volume - 12000) / 60;
  ZELISpecObject_var current = edge;
  // Both ways to another edge must carry the lips: exchanging one element and setting the whole
  // list. The variable current holds the edge in use, which Replace needs as the old one.
  for (const bool isReplaced : {true, false})
    for (const auto& [place, length] : {std::pair(ZELMathPoint(50, 0, 2), 100.), {{0, 30, 0}, 60}, {{50, 60, 2}, 100}}) {
      ZELBaseUnknown_var next = PickEdge(plate, place);
      if (isReplaced) ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", next, current), S_OK);
      else ASSERT_EQ(wall->SetEdgeList({next}), S_OK);
      current = next;
      EXPECT_EQ(part.Update(), 0) << ErrorOf(feature) << ErrorOf(lip) << ErrorOf(onLip);
      EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 12000 + section * length, 0.01);
    }
}

// The border of a window may be drawn the other way round. Offsets count from the start.
TEST(WallAtAnotherWindow, LetsItsLipStartAsIfItWereMadeThere)
{
  const std::vector<Drawing::Point> window = {{50, 40}, {150, 40}, {150, 80}, {50, 80}};
  for (const Drawing& drawn : {Polygon(window), Polygon({window.rbegin(), window.rend()})}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(200, 120) + drawn);
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var edge = PickEdge(plate, {100, 0, 2}), wall = AddEdgeWalls(part, {edge});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    const ZELIJovNewWallOnEdge_var lip = AddEdgeWalls(part, {PickEdge(wall, {100, -2, 30})}, {.length = 12});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
    ZELBaseUnknown_var next = PickEdge(plate, {100, 40, 2});
    ASSERT_EQ(ZELIReplace_var(wall)->Replace("NewWallOnEdge_EdgeList", next, edge), S_OK);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall) << ErrorOf(lip);
    ZELMathPoint start, end, expected;
    lip->GetStartAndEndPoints(start, end);
    // The start of the old lip is stored by now. The lip makes room for a fresh one on the same
    // edge, whose start is the measure.
    LifeCycleObject_var(lip)->remove(0);
    const ZELIJovNewWallOnEdge_var another = AddEdgeWalls(part, {PickEdge(wall, {100, 42, 30})});
    another->GetStartAndEndPoints(expected, end);
    EXPECT_NEAR(start.DistanceTo(expected), 0, 1e-6);
  }
}

// The wrong edge lies below that of the other wall.
TEST_F(EdgeWallDescription, KeepsWhatStandsOnItAfterAWrongPick)
{
  const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(feature, {50, 62, 30})}, {.length = 15});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(lip);
  const double volume = ZELMeasure(part.Folded()).volume;
  ZELBaseUnknown_var wrong = PickEdge(plate, {50, 60, 0}), right = PickEdge(plate, {100, 30, 2});
  ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", wrong, edge), S_OK);
  // With the wrong edge the update fails, but the lip must not lose its reference. Otherwise the
  // old volume would not return with the right edge.
  EXPECT_EQ(part.Update(), 2);
  ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", right, wrong), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature) << ErrorOf(lip);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
}

// The path to an edge also leads through the feature that has it.
TEST_F(EdgeWallDescription, TakesTheEdgeThatIsPicked)
{
  // The list of cells belongs to the caller, hence the unique_ptr. Its first cell becomes an
  // element of the plate's folded result, and the path leads to it through the part and the plate.
  const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(PickEdge(plate, {0, 30, 2}))->GetCells());
  const ZELBaseUnknown_var picked = ZELBRepDecode((*cells)[1], ZELMfResult::ResultOf(plate, ZELMfView::Folded));
  const ZELPathElement path({part.GetPart(), plate, picked});
  ZELBaseUnknown* found = nullptr;
  ASSERT_EQ(ZELIReplaceUI_var(feature)->FindValidElementForReplace("NewWallOnEdge_EdgeList", &path, nullptr, found), S_OK);
  ZELBaseUnknown_var left(found);
  EXPECT_EQ(Judge("NewWallOnEdge_EdgeList", left), 1);
  ASSERT_EQ(ZELIReplace_var(feature)->Replace("NewWallOnEdge_EdgeList", left, edge), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
  // The wall at the left stands out by its thickness: 100 + 2.
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.x, 102, 1e-4);
}

TEST_F(EdgeWallDescription, TellsDialogsWhereItStands)
{
  const ZELIJovInternalWallOnEdge_var other = feature;
  double start[3], end[3], outOfStart[3], outOfEnd[3], point[3], direction[3];
  ASSERT_EQ(other->GetProfileExtremityPoints(start, end, outOfStart, outOfEnd), S_OK);
  ZELMathPoint first, last;
  wall->GetStartAndEndPoints(first, last);
  // Both points get the same z, so the profile's ends are compared with the wall's in x and y
  // alone.
  EXPECT_NEAR(first.DistanceTo({start[0], start[1], first.z}), 0, 1e-6);
  EXPECT_NEAR(last.DistanceTo({end[0], end[1], last.z}), 0, 1e-6);
  EXPECT_NEAR(std::abs(outOfEnd[1]), 1, 1e-9);
  ASSERT_EQ(other->GetWallShapePlaneDirections(point, direction), S_OK);
  EXPECT_EQ(Rounded(direction), (std::array<double, 3>{1, 0, 0}));
  ASSERT_EQ(other->GetWallShapePlaneAndBodies(point, direction), S_OK);
  EXPECT_EQ(Rounded(direction), (std::array<double, 3>{0, 0, 1}));
  ZELBody_var shown;
  EXPECT_EQ(other->GetPreviewWallShapeBody(shown), S_OK);

  // No flag has the value 7, so an answer that was left unset would show.
  short isSwapped = 7;
  EXPECT_EQ(other->AreEdgeLimitsSwapped(1, isSwapped), S_OK);
  EXPECT_EQ(isSwapped, 0);
  // The unknown 7 must not be what is read back.
  other->SetType(7);
  int type = 0;
  EXPECT_EQ(other->GetType(type), S_OK);
  EXPECT_EQ(type, 2);
}

TEST_F(EdgeWallDescription, GivesItsSketchBackWhenItIsDeleted)
{
  const ZELISpecObject_var sketch = part.AddSketch(Rectangle(10, 10));
  wall->SetWallProfile(sketch);
  EXPECT_EQ(ZELIShapeFeatureProperties_var(feature)->GiveMeYourSketches(), ZELListValZELISpecObject_var{sketch});
  LifeCycleObject_var(feature)->remove(0);
  // The sketch was an input of the wall and outlives it: it must still be in its container.
  EXPECT_TRUE(sketch->GetFeatContainer());
}

TEST_F(EdgeWallDescription, FollowsThePartIntoWhichItIsPasted)
{
  EXPECT_TRUE(ZELIMechanicalCCP_var(feature)->GiveMeYourFavoriteSpecifications().Locate(edge));
  SheetPart source;
  ZELISpecObject_var own, standard, foreign;
  wall->GetBendRadiusParm(own);
  ZELISmParameter_var(part.GetPart())->GetDefaultBendRadiusParm(standard);
  ZELISmParameter_var(source.GetPart())->GetDefaultBendRadiusParm(foreign);
  ASSERT_EQ(ZELIPwuParm_var(own)->GetDrivingRelation()->ReplaceArgument(standard, foreign), S_OK);   // as a copy comes from there
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(feature)->PostProcessPaste(), S_OK);
  // Different values tell which part the radius follows: 7 would mean that it still hangs on the
  // source, 4 that the paste tied it to the part it is in now.
  ZELISmParameter_var(source.GetPart())->SetDefaultBendRadius(7);
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  double radius = 0;
  wall->GetBendRadius(radius);
  EXPECT_EQ(radius, 4);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
}
