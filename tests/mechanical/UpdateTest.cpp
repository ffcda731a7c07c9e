/*
 * Checks what an update builds, in which order, and what is left when a feature fails. Features
 * follow one another and each takes over the result before it, so the last one's volume is that of
 * the whole part. The tests change an input, update the part or a single feature, and compare
 * volumes, error texts and build counts. Updating a part gives the number of failures; updating
 * one failed feature throws.
 */
#include "mechanical/ZELMfErrUpdate.h"
#include "sketcher/ZELISketch.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

double VolumeOf(const ZELBody_var& body)
{
  return body ? Volume(body->GetShape()) : 0;
}

// A plate, a tower on it, a tip on the tower, and a plate beside them.
class Tower : public testing::Test
{
protected:
  // A face can be picked only on a built shape, hence the updates in between. The tower ends at z
  // = 5 + 30 = 35, where the tip's face is picked.
  Tower()
  {
    part.Update();
    tower = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 20, .width = 10, .height = 30});
    part.Update();
    tip = part.AddPad(PickFace(tower, {50, 30, 35}), {.length = 10, .width = 5, .height = 10});
    beside = part.AddBlock(Rectangle(20, 20), 5, TestJoint::Apart, {.origin = {200, 0, 0}});
    EXPECT_EQ(part.Update(), 0);
  }

  static constexpr double kPlate = 100 * 60 * 5, kTower = 20 * 10 * 30, kTip = 10 * 5 * 10, kBeside = 20 * 20 * 5;

  // beside comes last, so its result holds everything: at first 30000 + 6000 + 500 + 2000 = 38500.
  void ExpectVolume(double volume)
  {
    EXPECT_NEAR(VolumeOf(Folded(beside)), volume, 1e-6);
    EXPECT_NEAR(VolumeOf(Flat(beside)), volume, 1e-6);
    EXPECT_TRUE(IsValid(Folded(beside)->GetShape()));
  }

  BlockPart part;
  // Members are initialized in the order of their declaration: part must stay above plate, which
  // is made from it.
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 5);
  ZELISpecObject_var tower, tip, beside;
};

}

TEST_F(Tower, FollowsWhatItStandsOn)
{
  ExpectVolume(kPlate + kTower + kTip + kBeside);
  SetHeight(tower, 50);
  EXPECT_EQ(part.Update(), 0);
  ExpectVolume(kPlate + 20 * 10 * 50 + kTip + kBeside);
  // The profile changes, not the plate itself: the change has to reach the plate through its link,
  // and then what stands on it.
  Rectangle(120, 60).Redraw(ZELISpecAttrAccess_var(plate)->GetSpecObject(Key("Profile")));
  EXPECT_EQ(part.Update(), 0);
  ExpectVolume(120 * 60 * 5 + 20 * 10 * 50 + kTip + kBeside);
}

TEST_F(Tower, IsBuiltOnlyWhereItIsOutOfDate)
{
  SetHeight(tip, 20);
  part.Update();
  EXPECT_EQ(CountBuilds(plate), 1);
  EXPECT_EQ(CountBuilds(tower), 1);
  EXPECT_EQ(CountBuilds(tip), 2);
  EXPECT_EQ(CountBuilds(beside), 2);                       // the part before it has changed

  ZELISpecAttrAccess_var(plate)->SetDouble(Key("Height"), 5);  // as it was
  part.Update();
  EXPECT_EQ(CountBuilds(plate), 1);

  SetHeight(plate, 6);
  tip->Update();                                           // alone: what it stands on goes first
  EXPECT_EQ(CountBuilds(tower), 2);
  EXPECT_FALSE(beside->IsUpToDate());
}

TEST_F(Tower, StandsWithoutAMiddlePartThatFails)
{
  // The tower fails by its height, the tip because its face went with the tower. Both pass on what
  // they got, which leaves 30000 + 2000 = 32000.
  SetHeight(tower, 0);
  EXPECT_EQ(part.Update(), 2);
  EXPECT_EQ(ErrorOf(tower), "TestBlock.2 cannot be built.\nIts height must be more than 0 mm.");
  EXPECT_EQ(ErrorOf(tip), "TestBlock.3 cannot be built.\nIts face is lost.");
  ExpectVolume(kPlate + kBeside);
  EXPECT_THROW(tip->Update(), ZELError_var);               // still up to date, still failed

  SetHeight(tower, 30);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(ErrorOf(tip), "");
  ExpectVolume(kPlate + kTower + kTip + kBeside);
}

TEST_F(Tower, IsNamedWhereAStepOfItsBuildFails)
{
  const std::vector<ZELUnicodeString> radius{"3"};
  // No build runs here. The inner error brings a key and the radius for its text, and the
  // feature's name comes in front.
  ZELIUpdateError_var(tower)->SetUpdateError(ZELMake<ZELMfErrUpdate>(ZELMake<ZELInputError>("NoFillet", "ZELGeometryError", radius)));
  EXPECT_EQ(ErrorOf(tower), "TestBlock.2 cannot be built.\nAn edge cannot be rounded. The faces beside it have no room for a radius of 3 mm: choose a smaller one.");
}

// A row generates two plates, and a pad stands on the second.
TEST(Update, BuildsAGeneratorBeforeWhatStandsOnItsFeatures)
{
  BlockPart part;
  const auto before = part.AddBlock(Rectangle(10, 10), 1);
  const auto first = part.AddBlock(Rectangle(10, 10), 1, TestJoint::Apart, {.origin = {20, 0, 0}});
  const auto second = part.AddBlock(Rectangle(10, 10), 1, TestJoint::Apart, {.origin = {40, 0, 0}});
  const auto row = part.AddRow({first, second});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(row);
  EXPECT_NEAR(VolumeOf(Folded(row)), 300, 1e-6);
  const auto pad = part.AddPad(PickFace(row, {45, 5, 1}), {.length = 2, .width = 2, .height = 5});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(pad);

  // The pad stands on the row, not on first, so the row must be built again on the way.
  SetHeight(first, 3);
  pad->Update();
  EXPECT_EQ(CountBuilds(row), 2);
  EXPECT_EQ(CountBuilds(before), 1);
  EXPECT_NEAR(VolumeOf(Folded(pad)), 100 + 300 + 100 + 20, 1e-6);

  // The row takes over the error of first, and this counts as one failure. second and the pad
  // remain.
  SetHeight(first, 0);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(ErrorOf(row), ErrorOf(first));
  EXPECT_NEAR(VolumeOf(Folded(pad)), 100 + 100 + 20, 1e-6);
  EXPECT_NEAR(VolumeOf(Flat(pad)), 100 + 100 + 20, 1e-6);

  SetHeight(first, 1);
  EXPECT_EQ(part.Update(), 0);
}

TEST(Update, FailsWithTheWordsOfTheSketch)
{
  BlockPart part;
  // Three lines leave one corner and close no outline. The sketch fails first, so the block is
  // never built.
  const auto block = part.AddBlock(Polyline({{0, 0}, {10, 0}}) + Polyline({{0, 0}, {0, 10}}) + Polyline({{0, 0}, {5, 5}}), 1);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_EQ(ErrorOf(block), ErrorOf(ZELISpecAttrAccess_var(block)->GetSpecObject(Key("Profile"))));
  EXPECT_NE(ErrorOf(block), "");
  EXPECT_EQ(CountBuilds(block), 0);
}

// The face is no input that a link leads to: the sketch looks for it in the part as its block gets it.
TEST(Update, MovesASketchWithItsFace)
{
  BlockPart part;
  const auto plate = part.AddBlock(Rectangle(100, 60), 5);
  part.Update();
  const auto face = PickFace(plate, {50, 30, 5});
  const auto block = part.AddBlock(Rectangle(10, 10), 3, TestJoint::Joined, {.origin = {40, 20, 5}});
  const ZELISpecObject_var sketch = ZELISpecAttrAccess_var(block)->GetSpecObject(Key("Profile"));
  EXPECT_EQ(ZELISketch_var(sketch)->SetSupport(face), S_OK);
  EXPECT_EQ(part.Update(), 0);
  // If the sketch stayed at z = 5, the joined block would lie inside the plate from 5 to 8 and add
  // nothing to 48000. The 300 more show that it moved.
  SetHeight(plate, 8);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(VolumeOf(Folded(block)), 100 * 60 * 8 + 10 * 10 * 3, 1e-6);
  EXPECT_TRUE(sketch->IsUpToDate());

  SetHeight(plate, 9);
  // No link brings the plate's change to the sketch, so it is marked by hand.
  sketch->SetToBeUpdated();
  sketch->Update();                                        // alone: it still sees the part before its block
  ZELMathBox box;
  ZELMathPoint low, high;
  ZELIGeometricalElement_var(sketch)->GetBodyResult()->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  EXPECT_NEAR(low.z, 9, 1e-6);
}

TEST(Update, FollowsLongChains)
{
  SpecDocument document;
  ZELSpecObject_var last = document.Make("TestItem");
  const ZELSpecObject_var first = last;
  for (int count = 0; count < 20000; ++count) {
    const auto next = document.Make("TestItem");
    // Each item links to the one before, so last needs them all. An update that called itself for
    // each link would nest 20000 deep and could exhaust the stack.
    next->SetSpecObject(Key("Link"), last);
    last = next;
  }
  EXPECT_EQ(last->Update(), S_OK);
  EXPECT_TRUE(first->IsUpToDate());
}
