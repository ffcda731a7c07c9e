// What a designer has made stays, whatever he changes or deletes beside it.
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "support/EdgeWalls.h"
#include "support/Path.h"
#include <gtest/gtest.h>

namespace {

ZELISpecObject_var PlaneAt(const SheetPart& part, double height)
{
  const double origin[] = {0, 0, height}, first[] = {1, 0, 0}, second[] = {0, 1, 0};
  return ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, first, second);
}

// Which way a sheet goes from its profile depends on its kind.
struct Sweep
{
  HRESULT (ZELIJov_Factory::*create)(const ZELISpecObject_var&, ZELISpecObject_var&);
  Drawing profile;
  int upwards;
};

const Sweep kSweeps[] = {{&ZELIJov_Factory::CreateExtrude, Path().Line(40).Arc(5, 90).Line(25), -1},
                         {&ZELIJov_Factory::CreateRolledWall, Arc({0, 0}, 50, 0, 120), -1},
                         {&ZELIJov_Factory::CreateExtrusion, Path().Line(40).Corner(90).Line(25), 1}};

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

void EndAt(const ZELIJov_Extrude_var& sheet, const ZELISpecObject_var& plane)
{
  EXPECT_EQ(sheet->SetLimitType(1, ZELIJov_Extrude::UpToPlane), S_OK);
  EXPECT_EQ(sheet->SetLimit(1, plane), S_OK);
}

double VolumeOf(const ZELBody_var& body) { return body ? ZELMeasure(body).volume : 0; }

}

// The first one makes the plane its own, as the designer has not put it into the part.
TEST(DeletedFeature, LeavesThePlaneAtWhichOthersEnd)
{
  for (const Sweep& sweep : kSweeps) {
    SheetPart part;
    const ZELISpecObject_var plane = PlaneAt(part, 20 * sweep.upwards);
    const ZELIJov_Extrude_var sheets[] = {AddSheet(part, sweep, 0), AddSheet(part, sweep, 200), AddSheet(part, sweep, 400)};
    EndAt(sheets[0], plane);
    EndAt(sheets[1], plane);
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
    ASSERT_EQ(part.Update(), 0);
    const ZELISpecObject_var limit = isFace ? PickFace(roof, {50, 30, 40}) : PlaneAt(part, 40);
    const ZELISpecObject_var walls[] = {AddEdgeWalls(part, {PickEdge(plate, {0, 30, 2})}), AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})})};
    for (const ZELIJovNewWallOnEdge_var wall : walls) {
      wall->SetHeightLimitType(1);
      wall->SetHeightLimit(limit);
    }
    ASSERT_EQ(part.Update(), 0) << ErrorOf(walls[0]);
    const double both = VolumeOf(part.Folded());
    LifeCycleObject_var(walls[isFace ? 1 : 0])->remove(0);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(walls[isFace ? 0 : 1]);
    EXPECT_NEAR(VolumeOf(part.Folded()), (both + 36000) / 2, 1e-6);
  }
}
