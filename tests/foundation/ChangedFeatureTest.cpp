// What a designer has made stays, whatever he changes or deletes beside it.
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "support/EdgeWalls.h"
#include "support/Path.h"
#include <gtest/gtest.h>

namespace {

// Which way a sheet goes from its profile depends on its kind.
struct Sweep
{
  // The factory method that makes this kind of sheet. AddSheet calls it on the factory of the
  // part, so one test can run through all kinds.
  HRESULT (ZELIJov_Factory::*create)(const ZELISpecObject_var&, ZELISpecObject_var&);
  Drawing profile;
  // 1 or -1, the sign of z on the side to which the second length goes. Planes and picked edges
  // are multiplied by it to lie on the sheet.
  int upwards;
};

// The middle entry is a single arc without a straight line, which is why the last test puts no
// wall on its edge.
const Sweep kSweeps[] = {{&ZELIJov_Factory::CreateExtrude, Path().Line(40).Arc(5, 90).Line(25), -1},
                         {&ZELIJov_Factory::CreateRolledWall, Arc({0, 0}, 50, 0, 120), -1},
                         {&ZELIJov_Factory::CreateExtrusion, Path().Line(40).Corner(90).Line(25), 1}};

// Makes a sheet of the given kind, moved by left along x so that several can stand apart in one
// part. It reaches from the sketch plane 30 to one side, as the first length is 0. The caller has
// to update the part.
ZELIJov_Extrude_var AddSheet(SheetPart& part, const Sweep& sweep, double left)
{
  ZELISpecObject_var sheet;
  ((*part.GetFactory()).*sweep.create)(part.GetPart(), sheet);
  const ZELIJov_Extrude_var values = sheet;
  values->SetProfile(part.AddSketch(sweep.profile, {.origin = {left, 0, 0}}), false, false, true);
  values->SetLength(0, 0);
  values->SetLength(1, 30);
  return values;
}

// Replaces the second length by a plane. The length itself is not touched here, and the last test
// relies on getting it back.
void EndAt(const ZELIJov_Extrude_var& sheet, const ZELISpecObject_var& plane)
{
  EXPECT_EQ(sheet->SetLimitType(1, ZELIJov_Extrude::UpToPlane), S_OK);
  EXPECT_EQ(sheet->SetLimit(1, plane), S_OK);
}

// A part without a body counts as volume 0, so a comparison fails with a number instead of a call
// on null.
double VolumeOf(const ZELBody_var& body) { return body ? ZELMeasure(body).volume : 0; }

}

// The first one makes the plane its own, as the designer has not put it into the part.
TEST(DeletedFeature, LeavesThePlaneAtWhichOthersEnd)
{
  for (const Sweep& sweep : kSweeps) {
    SheetPart part;
    // At 20 the plane cuts the sheets short of their length of 30, so a lost limit would show in
    // the volume.
    const ZELISpecObject_var plane = PlaneAt(part, 20 * sweep.upwards);
    const ZELIJov_Extrude_var sheets[] = {AddSheet(part, sweep, 0), AddSheet(part, sweep, 200), AddSheet(part, sweep, 400)};
    EndAt(sheets[0], plane);
    EndAt(sheets[1], plane);
    // The third sheet depends on the plane indirectly, through another one at offset 0 from it. It
    // ends at the same height, so all three have the same volume and two thirds remain.
    EndAt(sheets[2], ZELIGSMFactory_var(part.GetContainer())->CreatePlaneOffset(
                       plane, ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Offset", 0)));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(sheets[0]);
    const double three = VolumeOf(part.Folded());
    LifeCycleObject_var(sheets[0])->remove(0);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(sheets[1]) << ErrorOf(sheets[2]);
    EXPECT_NEAR(VolumeOf(part.Folded()), three * 2 / 3, 1e-6);
  }
}

// That is a plane, or a face that was picked once for both.
TEST(DeletedFeature, LeavesTheLimitsOfOtherWalls)
{
  for (const bool isFace : {false, true}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
    const ZELISpecObject_var roof = part.AddWall(Rectangle(200, 60), {.origin = {-50, 0, 40}});
    // The roof has to be built before a face of it can be picked.
    ASSERT_EQ(part.Update(), 0);
    // The face is the underside of the roof, which lies at 40 just like the plane. Both kinds of
    // limit give walls of the same height.
    const ZELISpecObject_var limit = isFace ? PickFace(roof, {50, 30, 40}) : PlaneAt(part, 40);
    const ZELISpecObject_var walls[] = {AddEdgeWalls(part, {PickEdge(plate, {0, 30, 2})}), AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})})};
    for (const ZELIJovNewWallOnEdge_var wall : walls) {
      wall->SetHeightLimitType(1);
      wall->SetHeightLimit(limit);
    }
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls[0]);
    const double both = VolumeOf(part.Folded());
    // With the face the second wall goes, with the plane the first, so that both the earlier and
    // the later user of a limit are deleted once.
    LifeCycleObject_var(walls[isFace ? 1 : 0])->remove(0);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls[isFace ? 0 : 1]);
    // The plate has 12000 and the roof 200 * 60 * 2 = 24000. With walls of volume w, both is 36000
    // + 2w, and half of both + 36000 is 36000 + w, the part with one wall left.
    EXPECT_NEAR(VolumeOf(part.Folded()), (both + 36000) / 2, 1e-6);
  }
}

// Each feature in turn is switched off, gets a length with which it fails, and another kind of end. Then all is as it was.
TEST(ChangedFeature, LeavesThePartAsItWasWhenTheChangeIsUndone)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  part.Update();
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {100, 30, 2}), {.height = 30});
  const ZELISpecObject_var walls = AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2}), PickEdge(plate, {50, 60, 2})});
  part.Update();
  const ZELISpecObject_var above = part.AddWall(Rectangle(60, 20), {.origin = {102, 0, 30}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ZELIJov_Wall_var(above)->AddTangentTo(PickFace(flange, {102, 30, 20}));
  part.Update();
  const ZELISpecObject_var top = part.AddWall(Rectangle(60, 10), {.origin = {102, 0, 50}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ZELIJov_Wall_var(top)->AddTangentTo(PickFace(above, {102, 30, 20}));          // one face of the flange and the wall above it
  const ZELISpecObject_var lip = AddEdgeWalls(part, {PickEdge(walls, {50, -2, 30})}, {.length = 15});
  part.Update();
  std::vector<ZELISpecObject_var> features{flange, walls, above, top, lip, AddEdgeWalls(part, {PickEdge(lip, {50, -15, 32})}, {.length = 12})};
  for (const Sweep& sweep : kSweeps) {
    // The number of features so far gives a place of its own to each sheet: the first stands at
    // 300 * 6 = 1800.
    const ZELISpecObject_var sheet = AddSheet(part, sweep, 300. * features.size());
    part.Update();
    features.push_back(sheet);
    // The sheet has just been added, so the line below counts one feature less to find its place
    // again. It picks the edge over the middle of the first line, 20 of 40.
    if (sweep.create != &ZELIJov_Factory::CreateRolledWall)
      features.push_back(AddEdgeWalls(part, {PickEdge(sheet, {300. * (features.size() - 1) + 20, 0, 30. * sweep.upwards})}, {.length = 12}));
  }
  ASSERT_EQ(part.Update(), 0);
  const double folded = VolumeOf(part.Folded()), flat = VolumeOf(part.Flat());
  const int sheets = part.Folded()->GetNumberOfDomains();
  const auto findStarts = [&] {                            // of edges: there begin the offsets of walls
    std::vector<ZELMathPoint> starts;
    ZELMathPoint end;
    // Features of other kinds give a null interface and are passed over, so the list has the same
    // order at each call.
    for (const ZELISpecObject_var& feature : features)
      if (const ZELIJovNewWallOnEdge_var wall = feature) wall->GetStartAndEndPoints(starts.emplace_back(), end);
    return starts;
  };
  const std::vector<ZELMathPoint> starts = findStarts();
  const auto expectAsBefore = [&] {
    EXPECT_EQ(part.Update(), 0);
    EXPECT_NEAR(VolumeOf(part.Folded()), folded, 1e-6);
    EXPECT_NEAR(VolumeOf(part.Flat()), flat, 1e-6);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), sheets);
    // A wall could start from the other end of its edge and still have the same volume. The starts
    // show that.
    EXPECT_TRUE(std::ranges::equal(findStarts(), starts, [](const auto& now, const auto& before) { return now.DistanceTo(before) < 1e-6; }));
  };

  for (const ZELISpecObject_var& feature : features) {
    SCOPED_TRACE(ZELSpecNameOf(feature));
    const ZELIPwuParm_var activity = ZELIPwuParmFactory_var(part.GetContainer())->CreateBoolean("Activity", false);
    // The new parameter is false and switches the feature off. The result of the next update is
    // not checked, as other features stand on some of these.
    ZELISpecAttrAccess_var(feature)->SetActivityParameter(activity);
    part.Update();
    activity->ValuateBoolean(true);
    expectAsBefore();

    // Two interfaces can give a length. A feature with neither leaves it null and skips this step.
    ZELISpecObject_var length;
    if (const ZELIJov_WallOnEdge_var wall = feature) wall->GetLengthParm(length);
    if (const ZELIJovNewWallOnEdge_var wall = feature) wall->GetLengthParm(length);
    if (const ZELIPwuParm_var value = length) {
      const double right = ZELIParmAsStored_var(length)->GetStoredValue();
      // The stored value is in millimetres, but Valuate takes metres: this is 0.1 mm, too short to
      // build, and a stored 15 goes back as 0.015.
      value->Valuate(0.0001);
      EXPECT_GT(part.Update(), 0);
      value->Valuate(right / 1000);
      expectAsBefore();
    }

    const ZELIJov_Extrude_var sheet = feature;
    if (!sheet) continue;
    // The plane lies exactly where the length of 30 ends, on the side that belongs to the kind of
    // sheet. The kind of limit changes and the shape does not.
    EndAt(sheet, PlaneAt(part, feature->IsOfLateType("ZELJov_Extrusion") ? 30 : -30));
    expectAsBefore();
    // The old length of 30 must have outlived the plane, as nothing sets it again.
    EXPECT_EQ(sheet->SetLimitType(1, ZELIJov_Extrude::Dimension), S_OK);
    expectAsBefore();
  }
}
