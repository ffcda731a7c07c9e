#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>
#include <BRepTools.hxx>

TEST(WallOnEdge, First)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var feature = part.GetFactory()->CreateWallOnEdge(part.GetPart());
  ASSERT_TRUE(feature);
  const ZELIJov_WallOnEdge_var flange = feature;
  flange->SetEdge(PickEdge(plate, {100, 30, 2}));
  ZELISpecObject_var length;
  flange->GetLengthParm(length);
  ZELIPwuParm_var(length)->Valuate(0.02);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
  BRepTools::Write(part.Folded()->GetShape(), "/tmp/f.brep");
  ExpectSolid(part.Folded(), {.volume = 12000 + 60 * 18 * 2, .size = {102, 60, 20}, .solids = 2});
  ExpectSolid(part.Flat(), {.volume = 12000 + 60 * 18 * 2, .size = {102, 60, 20}, .solids = 2});
}
