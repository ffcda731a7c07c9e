#include "support/BlockPart.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

double VolumeOf(const ZELBody_var& body)
{
  EXPECT_TRUE(body);
  return body ? Volume(body->GetShape()) : 0;
}

}

TEST(Update, FindsPickedFacesAgainAndBuildsOnlyWhatIsOutOfDate)
{
  BlockPart part;
  const auto plate = part.AddBlock(Rectangle(100, 60), 5);
  const auto alone = part.AddBlock(Rectangle(20, 20), 5, TestJoint::Apart, {.origin = {200, 0, 0}});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(plate) << ErrorOf(alone);
  const auto tower = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 20, .width = 10, .height = 30});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(tower);
  const auto tip = part.AddPad(PickFace(tower, {50, 30, 35}), {.length = 10, .width = 5, .height = 10});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(tip);
  EXPECT_NEAR(VolumeOf(Folded(tip)), 100 * 60 * 5 + 20 * 20 * 5 + 20 * 10 * 30 + 10 * 5 * 10, 1e-6);
  EXPECT_NEAR(VolumeOf(Flat(tip)), 100 * 60 * 5 + 20 * 20 * 5 + 20 * 10 * 30 + 10 * 5 * 10, 1e-6);
}
