// The list of a part's bends, as manufacturing asks for it.
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "support/Path.h"
#include "technology/ZELIStmTechnologicalFactory.h"
#include <gtest/gtest.h>
#include <set>

namespace {

// Builds small sheet-metal parts and checks which bends are reported for them, in which order and
// with which faces. A test adds walls, flanges or extrusions, updates the part and then calls
// List, which asks a process object for all bends; the update must come first, since the faces are
// compared with the built result. The part and the process are shared within one test, so List can
// be called again after a change. For a part with a failed feature, the tests expect a failing
// status that carries that feature's own error message.
class BendList : public testing::Test
{
protected:
  using Bends = std::vector<ZELHandle<ZELStmTechnologicalBend>>;

  HRESULT List(Bends& bends)
  {
    // One process serves all calls within a test, so later calls also show that it follows changes
    // of the part.
    if (!process) process = part.GetFactory()->CreateOrderProcess();
    ZELListPtrZELIStmTechnologicalProcess created;
    const HRESULT status = ZELIStmTechnologicalFactory_var(process)->CreateAllTechProcess({}, created);
    bends.clear();
    for (ZELIStmTechnologicalProcess* const one : created) {
      // The implementation goes into its handle before the interface pointer is released. In the
      // other order the object could end before the list holds it.
      bends.emplace_back(one->GetImplementation());
      one->Release();
    }
    return status;
  }

  // Expects the list to fail with the message of the given feature. An ASSERT here leaves only
  // this helper, not the test that called it, which is why the tests call it last.
  void ExpectEndAt(const ZELISpecObject_var& failed)
  {
    Bends bends;
    const HRESULT status = List(bends);
    ASSERT_TRUE(FAILED(status) && ZELError::ZELGetLastError(status));
    EXPECT_EQ(ZELError::ZELGetLastError(status)->GetNLSMessage(), ErrorOf(failed));
  }

  SheetPart part;
  ZELISpecObject_var process;
};

}

TEST_F(BendList, HasEachBendOfThePartInOrder)
{
  Bends bends;
  // A part without any feature gives an empty list and success, not an error.
  EXPECT_EQ(List(bends), S_OK);
  EXPECT_TRUE(bends.empty());

  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  // The horizontal axis runs along -y from (100, 60, 0) and the vertical one along z, so the wall
  // stands 30 high over the whole 60 of the plate's end at x = 100.
  const ZELISpecObject_var wall = part.AddWall(Rectangle(60, 30), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var bend = part.AddBend(plate, wall);
  ASSERT_EQ(part.Update(), 0);
  // An angle of 120 between the walls means that the sheet turns by 180 - 120 = 60 degrees, the
  // second of the turns expected below.
  part.AddFlange(PickEdge(plate, {0, 30, 2}), {.angle = 120, .withBend = true});
  part.AddFlange(PickEdge(plate, {50, 0, 2}));             // without a bend
  ASSERT_EQ(part.Update(), 0);

  ASSERT_EQ(List(bends), S_OK);
  ASSERT_EQ(bends.size(), 2);
  // The bend that was added as a feature of its own comes before the one that belongs to the later
  // flange.
  EXPECT_EQ(bends[0]->GetAssociatedFeature(), bend);
  const double turns[] = {90, 60};
  double stretch = 0;                                      // what the flat pattern has more than the folded part
  for (int number : {0, 1}) {
    ZELListPtrZELCell faces, first, second;
    ASSERT_EQ(bends[number]->GetCells(ZELMfView::Folded, faces), S_OK);
    EXPECT_EQ(faces.Size(), 1);
    ASSERT_EQ(bends[number]->GetSupports(ZELMfView::Folded, first, second), S_OK);
    EXPECT_EQ(first.Size(), 1);
    EXPECT_EQ(second.Size(), 1);
    // For thickness t, radius r, turn a in radians and width w, the flat strip has the volume (r +
    // K t) a t w and the bent one (r + t / 2) a t w. The radius cancels out and (K - 0.5) t² a w
    // remains, with t² = 4 and w = 60. A K factor of 0.4 over 90 degrees gives -0.1 * 4 * 1.5708 *
    // 60, about -37.7, so the flat part is the smaller one.
    stretch += (bends[number]->GetKFactor() - 0.5) * 4 * turns[number] * ZELDegreeToRadian * 60;
  }
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume - ZELMeasure(part.Folded()).volume, stretch, 1e-6);
}

TEST_F(BendList, EndsAtABendThatHasFailed)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  const ZELISpecObject_var wall = part.AddWall(Rectangle(60, 30), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var bend = part.AddBend(plate, wall);
  // A radius of 200 is larger than either wall, 100 and 30 long, so the bend cannot be built.
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(200);
  ASSERT_EQ(part.Update(), 1);
  Bends bends;
  const HRESULT status = List(bends);
  ASSERT_TRUE(FAILED(status) && ZELError::ZELGetLastError(status));
  EXPECT_EQ(ZELError::ZELGetLastError(status)->GetNLSMessage(), ErrorOf(bend));
  // The bend that fails is the only one in the part, so nothing may come before it in the list.
  EXPECT_TRUE(bends.empty());

  const ZELISpecAttrAccess_var access = bend;              // switched off, it is no longer asked
  ZELIPwuParm_var(access->GetActivityParameter())->ValuateBoolean(false);
  part.Update();
  EXPECT_EQ(List(bends), S_OK);
}

TEST_F(BendList, EndsAtAWallOnAnEdgeThatHasFailed)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // A height of 1 is less than even the sheet's thickness of 2, which leaves no room for the bend
  // that is asked for.
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {100, 30, 2}), {.height = 1, .withBend = true});
  ASSERT_EQ(part.Update(), 1);
  ExpectEndAt(flange);
}

// It is asked too whether it continues the bend before it.
TEST_F(BendList, EndsAtAnExtrusionThatHasFailed)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // This wall builds with its bend and stands before the extrusion. The list thus has a good bend
  // first, and must still end with the extrusion's error.
  AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})});
  const ZELISpecObject_var extrusion = AddExtrusion(part, Polyline({{200, 0}, {202, 0}, {202, 2}}));   // no room for a bend
  ASSERT_EQ(part.Update(), 1);
  ExpectEndAt(extrusion);
}

// What it looked like before is still known.
TEST_F(BendList, EndsAtAnExtrusionThatNoLongerFitsThePart)
{
  part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{100, 2}, {120, 2}, {120, 30}}), {.vertical = {0, 0, 1}});
  // The first update has to succeed, so that the extrusion has an earlier result when the
  // thickness changes. The 60 matches the plate's width.
  extrusion->SetLength(0, 60);
  extrusion->SetLength(1, 0);
  ASSERT_EQ(part.Update(), 0);
  part.SetThickness(2.5);                                  // the profile stays at the height of the old skin
  ASSERT_EQ(part.Update(), 1);
  ExpectEndAt(extrusion);
}

// An extrusion goes on beside a rolled wall, which is bent but makes no process.
TEST_F(BendList, HasABendBesideARolledWall)
{
  ZELISpecObject_var rolled;
  ASSERT_EQ(part.GetFactory()->CreateRolledWall(part.GetPart(), rolled), S_OK);
  ZELIJov_Extrude_var(rolled)->SetProfile(part.AddSketch(Arc({0, 0}, 20, 0, 90)), true, true, true);
  ZELIJov_Extrude_var(rolled)->SetLength(0, 60);
  // The arc is the same as that of the rolled wall, centre (0, 0), radius 20, from 0 to 90
  // degrees, and the sketch lies at z = 60, where the rolled wall of length 60 ends. The two
  // straight lines make it a bend between two walls.
  const ZELISpecObject_var extrusion = AddExtrusion(part,
    Drawing({Drawing::Line{{20, -30}, {20, 0}}, Drawing::Arc{{0, 0}, 20, 0, 90}, Drawing::Line{{0, 20}, {-30, 20}}}), {.origin = {0, 0, 60}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // One domain shows that both have joined into one body; two separate bodies would not test the
  // neighbourhood at all.
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  Bends bends;
  ASSERT_EQ(List(bends), S_OK);
  // The one bend is the extrusion's.
  EXPECT_EQ(bends.size(), 1);
}

TEST_F(BendList, HasTheCornersOfAnExtrusion)
{
  // Four points make three straight walls and two corners, hence the two bends expected below.
  const ZELISpecObject_var feature = AddExtrusion(part, Polyline({{0, 0}, {40, 0}, {40, 30}, {80, 30}}));
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  Bends bends;
  ASSERT_EQ(List(bends), S_OK);
  ASSERT_EQ(bends.size(), 2);
  for (const auto& bend : bends) {
    EXPECT_DOUBLE_EQ(bend->GetKFactor(), 0.4);
    ZELListPtrZELCell faces, first, second;
    bend->GetCells(ZELMfView::Folded, faces);
    bend->GetSupports(ZELMfView::Folded, first, second);
    // One bent face and one support on either side of it. This is an ASSERT because the first face
    // is used right after it.
    ASSERT_EQ(faces.Size() + first.Size() + second.Size(), 3);
    EXPECT_TRUE(faces[1]->IsIn(part.Folded()));

    ZELListPtrZELFace upper, lower;                        // of this bend alone
    const ZELISpecObject_var result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
    // Given one bent face, the feature has to find the pair that lies on the two skins of the
    // sheet. The face may be on either skin, so both lists are searched for it.
    EXPECT_EQ(ZELISmBendingFeature_var(feature)->GetFeatureBendingFaces(feature, result, ZELFace_var(faces[1]), upper, lower), S_OK);
    EXPECT_EQ(upper.Size() + lower.Size(), 2);
    EXPECT_TRUE(upper.Locate(ZELFace_var(faces[1]).Get()) || lower.Locate(ZELFace_var(faces[1]).Get()));
  }
  // Both bends come from one feature, so the name of the feature alone would not tell them apart.
  EXPECT_NE(bends[0]->GetProcessName(), bends[1]->GetProcessName());

  ZELListPtrZELIStmTechnologicalProcess own, all;          // for other products
  EXPECT_EQ(ZELIStmInternalTechnologicalFactory_var(feature)->CreateTechProcess(own), S_OK);
  EXPECT_EQ(ZELIStmInternalTechnologicalFactory_var(feature)->CreateAllBendingTechProcess(all), S_OK);
  EXPECT_EQ(own.Size(), 2);
  EXPECT_EQ(all.Size(), 2);
  // These lists hold plain pointers, and nothing else here gives them back, unlike in List, where
  // this is done for the test.
  for (const auto& list : {own, all})
    for (ZELIStmTechnologicalProcess* const process : list) process->Release();
}

TEST_F(BendList, HasEachBendOfATray)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // The middles of three sides of the plate at the height of its upper skin, z = 2. The side at x
  // = 0 stays without a wall.
  const ZELListValZELISpecObject_var edges = {PickEdge(plate, {50, 0, 2}), PickEdge(plate, {100, 30, 2}), PickEdge(plate, {50, 60, 2})};
  const ZELISpecObject_var walls = AddEdgeWalls(part, edges, {});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  Bends bends;
  ASSERT_EQ(List(bends), S_OK);
  ASSERT_EQ(bends.size(), 3);
  std::set<ZELUnicodeString> names;
  for (const auto& bend : bends) {
    EXPECT_DOUBLE_EQ(bend->GetKFactor(), 0.4);
    ZELListPtrZELCell faces, first, second;
    bend->GetCells(ZELMfView::Folded, faces);
    bend->GetSupports(ZELMfView::Folded, first, second);
    ASSERT_EQ(faces.Size() + first.Size() + second.Size(), 3);
    const ZELMathPoint point = PointOf(first[1]);
    // The first support is expected on the plate, whose upper skin is at 2; the 0.1 is only a
    // margin. A point on an upright wall would lie higher.
    EXPECT_LT(point.z, 2.1);                               // the plate
    names.insert(bend->GetProcessName());
  }
  // Each bend is named after the number of its edge. The names are compared as a set, so this test
  // does not fix their order.
  EXPECT_EQ(names, (std::set<ZELUnicodeString>{std::to_string(ZELMfGetDiezele(edges[1])), std::to_string(ZELMfGetDiezele(edges[2])),
                                               std::to_string(ZELMfGetDiezele(edges[3]))}));
  // Without bends the same three walls still build, but the list is empty and the status is a
  // success.
  ZELIJovNewWallOnEdge_var(walls)->SetWithBend(0);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  EXPECT_EQ(List(bends), S_OK);
  EXPECT_TRUE(bends.empty());
}

// An earlier flange has parted the side on which both walls stand.
TEST_F(BendList, HasTheBendsOnBothSidesOfAFlange)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // The edge is 60 long and 20 is taken off at either end, so the flange stands from y = 20 to y =
  // 40. What is left, 0 to 20 and 40 to 60, gives the edges picked at 10 and 50.
  const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.offsets = {-20, -20}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  const ZELListValZELISpecObject_var edges = {PickEdge(flange, {100, 10, 2}), PickEdge(flange, {100, 50, 2})};
  const ZELISpecObject_var walls = AddEdgeWalls(part, edges, {.offsets = {-2, -2}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(walls);
  Bends bends;
  ASSERT_EQ(List(bends), S_OK);
  ASSERT_EQ(bends.size(), 3);
  // The bend at index 0 is that of the earlier flange. As vectors count from 0 and the list of
  // edges from 1, the same number then leads to a bend and to its own edge.
  for (const int number : {1, 2}) {
    EXPECT_EQ(bends[number]->GetProcessName(), std::to_string(ZELMfGetDiezele(edges[number])));
    // Each wall must be found as one face at its own side, y = 10 or y = 50. The list of cells
    // belongs to the caller, hence the unique_ptr.
    const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(PickFace(walls, {102, number == 1 ? 10. : 50., 20}))->GetCells());
    EXPECT_EQ(cells->Size(), 1);
  }
}

// A profile that goes down and then outwards, with bends of 6 mm in the flat pattern. It may end with a bend.
TEST_F(BendList, HasTheBendsOfAProfileOnEitherSide)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  // The last leg is 14 long and then only 3, as long as the bend radius used in the check below;
  // the second case is the profile that ends with its bend.
  for (const double end : {14, 3}) {
    SCOPED_TRACE(end);
    const ZELIJovNewWallOnEdge_var wall = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    wall->SetType(ZELIJovNewWallOnEdge::Profile);
    wall->SetEdge(PickEdge(plate, {100, 30, 2}));
    wall->SetWallProfile(part.AddSketch(Polyline({{0, 0}, {0, -30}, {end, -30}}), {.origin = {100, 0, 2}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}}));
    const ZELISmManageKFactor_var lengths = wall;
    lengths->SetDevelopType(ZELISmRootManageKFactor::ByAllowance);
    lengths->SetAllowance(6);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(wall);
    Bends bends;
    ASSERT_EQ(List(bends), S_OK);
    // One bend leads from the plate into the profile and one lies at the profile's own corner.
    ASSERT_EQ(bends.size(), 2);
    // The flat length of a right angle is (radius + K * thickness) * pi / 2, with radius 3 and
    // thickness 2. An allowance of 6 thus has to come back as a K factor of (6 / 1.5708 - 3) / 2,
    // about 0.41, instead of the usual 0.4.
    for (const auto& bend : bends) EXPECT_NEAR((3 + bend->GetKFactor() * 2) * ZELPIBY2, 6, 1e-9);
    // Frees the edge, so that the next pass starts again from the bare plate.
    LifeCycleObject_var(ZELISpecObject_var(wall))->remove(0);
  }
}

// A flange on either half of an edge; an extrusion takes up its section beside it.
TEST_F(BendList, JoinsABendWithTheExtrusionThatContinuesIt)
{
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  for (const bool isBehind : {false, true}) {
    // Taking 30 off one end or the other leaves the flange one half of the edge of 60.
    const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}, {.length = 20, .clearanceType = 1, .clearance = 3,
      .offsets = {isBehind ? -30. : 0., isBehind ? 0. : -30.}});
    // The plane of the section moves with the flange, to y = 30 in the first pass and y = 0 in the
    // second, so that the extrusion touches the flange on either of its sides.
    const SketchPlane across{.origin = {0, isBehind ? 0. : 30., 0}, .horizontal = {1, 0, 0}, .vertical = {0, 0, 1}};
    // The arc has the outer radius of the bend, 3 + 2 = 5, because the section is drawn from the
    // lower skin at z = 0.
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Path({100, 0}).Arc(5, 90).Line(17), across);
    const ZELISpecObject_var feature = extrusion;
    extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
    extrusion->SetLength(0, 30);
    extrusion->SetLength(1, 0);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
    Bends bends;
    ASSERT_EQ(List(bends), S_OK);
    // Two features make this bend but it is one process, and the feature that came last is named
    // as its modifier.
    ASSERT_EQ(bends.size(), 1);
    EXPECT_EQ(bends[0]->GetLastModifier(), feature);
    ZELListPtrZELCell faces, first, second;
    bends[0]->GetCells(ZELMfView::Folded, faces);
    bends[0]->GetSupports(ZELMfView::Folded, first, second);
    // One bent face from the flange and one from the extrusion.
    EXPECT_EQ(faces.Size(), 2);
    EXPECT_EQ(first.Size(), 1);                            // the plate
    EXPECT_EQ(second.Size(), 2);                           // the upper faces of both walls
    for (const ZELListPtrZELCell& list : {faces, first, second})
      for (ZELCell* const face : list) EXPECT_TRUE(face->IsIn(part.Folded()));
    // The extrusion goes first, since it was built onto the flange.
    LifeCycleObject_var(feature)->remove(0);
    LifeCycleObject_var(flange)->remove(0);
  }
}
