/*
 * Checks features that stand inside a generator, and sketches that are put under a feature. The
 * generator row follows a plate and starts empty; tests insert blocks into it and look at the
 * input the blocks get and the result the row shows. The last test moves a sketch between the part
 * and its features and needs no generator.
 */
#include "MetalBlocks.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

class Generated : public testing::Test
{
protected:
  // Far enough along x that the blocks do not touch the plate or each other.
  static SketchPlane At(double x) { return {.origin = {x, 0, 0}}; }

  MetalBlocks part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 2);
  const ZELISpecObject_var one = part.AddBlock(Rectangle(10, 10), 5, TestJoint::Apart, At(200));
  const ZELISpecObject_var two = part.AddBlock(Rectangle(10, 10), 7, TestJoint::Apart, At(300));
  const ZELISpecObject_var row = part.AddRow({});
  const ZELISHM_NewGenerative_var generator = row;
};

}

TEST_F(Generated, FeaturesStandOnTheInputOfTheirGeneratorWhichShowsTheLastOne)
{
  ASSERT_EQ(generator->InsertInGeneratedFeatures(two, nullptr), S_OK);
  // With no neighbour given, a feature goes to the front: the block inserted last comes first in
  // the list.
  ASSERT_EQ(generator->InsertInGeneratedFeatures(one, nullptr), S_OK);
  ZELListValZELISpecObject_var generated;
  EXPECT_EQ(generator->GetAllGeneratedFeatures(generated), S_OK);
  EXPECT_EQ(generated, (ZELListValZELISpecObject_var{one, two}));
  ASSERT_EQ(part.Update(), 0);

  const ZELISHM_InsideGenerative_var inside = one;
  ASSERT_TRUE(inside);
  // Only features inside a generator offer this interface; for others the conversion gives null.
  EXPECT_FALSE(ZELISHM_InsideGenerative_var(plate));
  ZELISpecObject_var input, before, made;
  for (const char* const view : {ZELMfView::Folded, ZELMfView::Flat}) {
    EXPECT_EQ(inside->GetInputSpecification(input, view), S_OK);
    EXPECT_EQ(ZELISHMBaseComponent_var(plate)->GetResultOUT(before, view), S_OK);
    // The first block in the row stands on what the plate before the row gives out.
    EXPECT_EQ(input, before);
    // The plate, 10 x 10 x 5 and 10 x 10 x 7 add up to 13200, so the row shows the result of its
    // last block in both views.
    EXPECT_NEAR(Volume((view == ZELMfView::Folded ? Folded(row) : Flat(row))->GetShape()), 12000 + 500 + 700, 1e-6);
  }
  EXPECT_EQ(inside->GetGenerativeFeature(made), S_OK);
  EXPECT_EQ(made, row);
}

TEST_F(Generated, FirstFeatureOfAPartHasNoInputWhichIsNoFailure)
{
  BlockPart other;
  const ZELISpecObject_var block = other.AddBlock(Rectangle(10, 10), 5);
  other.AddRow({block});
  // Filled beforehand, to show that the call clears it.
  ZELISpecObject_var input = block;
  EXPECT_EQ(ZELISHM_InsideGenerative_var(block)->GetInputSpecification(input), S_OK);
  EXPECT_FALSE(input);
}

TEST_F(Generated, ToolKeepsSketchesApartFromFeatures)
{
  const ZELISpecObject_var sketch = Rectangle(10, 10).In(part.GetContainer());
  generator->InsertInGeneratedFeatures(one, nullptr);
  // The sketch goes into the same tool as the blocks but is not counted among the generated
  // features.
  EXPECT_EQ(generator->AppendInTool(sketch), S_OK);
  ZELListValZELISpecObject_var generated;
  generator->GetAllGeneratedFeatures(generated);
  EXPECT_EQ(generated.Size(), 1);
  EXPECT_EQ(generator->RemoveFromTool(sketch), S_OK);
  // Removed from the tool, the sketch belongs to nobody until it is put somewhere else.
  EXPECT_FALSE(sketch->GetFather());

  EXPECT_EQ(generator->ExtractFromGeneratedFeatures(one), S_OK);
  // The interface goes away with the membership.
  EXPECT_FALSE(ZELISHM_InsideGenerative_var(one));
  EXPECT_TRUE(one->GetFeatContainer());                    // it still exists
}

TEST(Aggregation, PutsAFreeSketchUnderTheFeatureAndBack)
{
  BlockPart part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5), other = part.AddBlock(Rectangle(10, 10), 5);
  const ZELISpecObject_var sketch = Rectangle(30, 20).In(part.GetContainer());
  // Puts the sketch directly under the part, where it counts as free.
  ZELIDescendants_var(part.GetPart())->Append(sketch);

  EXPECT_EQ(ZELSmModelAggregationTools::AggregateSketch(sketch, block), S_OK);
  EXPECT_EQ(sketch->GetFather(), block);
  EXPECT_EQ(ZELSmModelAggregationTools::AggregateSketch(sketch, other), S_OK); // it has an owner: it stays
  // Only the owner can give a sketch back. For another feature the call changes nothing and still
  // succeeds, so the status does not tell whether the sketch has moved.
  EXPECT_EQ(ZELSmModelAggregationTools::DisaggregateSketch(sketch, other), S_OK);
  EXPECT_EQ(sketch->GetFather(), block);

  EXPECT_EQ(ZELSmModelAggregationTools::DisaggregateSketch(sketch, block), S_OK);
  // It goes back beside the feature, to the feature's own father.
  EXPECT_EQ(sketch->GetFather(), block->GetFather());
  EXPECT_EQ(ZELSmModelAggregationTools::AggregateSketch(block, other), S_OK);  // no sketch
  EXPECT_NE(block->GetFather(), other);
}
