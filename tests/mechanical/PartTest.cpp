/*
 * Checks how a part keeps its features: their order, the tool they sit in, what an inactive one
 * passes on, and the warnings, show state and events that go with them. Each test makes its own
 * BlockPart and reaches the same objects through several interfaces. Volumes and results are read
 * after part.Update(), which gives 0 when nothing failed.
 */
#include "document/ZELLifeCycleObject.h"
#include "knowledge/ZELIPwuParm.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELModelEvents.h"
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELVisibility.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

const Drawing kSquare = Rectangle(10, 10);

ZELListValZELISpecObject_var FeaturesOf(const ZELISpecObject_var& tool)
{
  ZELListValZELISpecObject_var features;
  ZELIMechanicalTool_var(tool)->GetFeatures(features);
  return features;
}

}

TEST(Part, PutsNewFeaturesBehindTheCurrentOne)
{
  BlockPart part;
  const ZELIPrtPart_var root = part.GetPart();
  const auto first = part.AddBlock(kSquare, 1), last = part.AddBlock(kSquare, 1);
  EXPECT_EQ(root->GetCurrentFeature(), last);

  root->SetCurrentFeature(first);
  // The set becomes current without joining the tool's features: a sketch inserted with empty
  // arguments goes into it, while a new block still goes behind first.
  const auto set = ZELIMechanicalRootFactory_var(part.GetContainer())->CreateSet("Planes", part.GetPart());
  root->SetCurrentFeature(set);                            // the place among the features stays
  const auto sketch = kSquare.In(part.GetContainer());
  EXPECT_EQ(ZELIPrtProceduralView_var(sketch)->Insert({}, 0, {}), S_OK);
  EXPECT_EQ(sketch->GetFather(), set);
  const auto second = part.AddBlock(kSquare, 1);
  // second is made after last but stands before it. The body links run backwards along the same
  // order: last leads to second, and first to nothing.
  EXPECT_EQ(FeaturesOf(root->GetMainTool()), (ZELListValZELISpecObject_var{first, second, last}));
  EXPECT_EQ(ZELIShapeFeatureBody_var(last)->GetFeature(), second);
  EXPECT_FALSE(ZELIShapeFeatureBody_var(first)->GetFeature());
  EXPECT_FALSE(ZELIShapeFeatureBody_var(sketch));

  EXPECT_EQ(ZELIPrtProceduralView_var(sketch)->Insert({}, 0, last), S_OK);
  EXPECT_EQ(sketch->GetFather(), root->GetMainTool());
  EXPECT_EQ(ZELIMechanicalFeature_var(sketch)->GetPart(), part.GetPart());

  // With second gone the chain must close again: last gets its input from the result of first.
  LifeCycleObject_var(second)->remove(0);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(ZELMfResult::InputOf(last, ZELMfView::Folded), ZELMfResult::ResultOf(first, ZELMfView::Folded));
  EXPECT_TRUE(sketch->IsUpToDate());
}

TEST(Part, HasAFlatToolOnceAFeatureIsFlat)
{
  BlockPart part;
  const auto block = part.AddBlock(kSquare, 1);
  const ZELIPartRequest_var request = part.GetPart();
  ZELISpecObject_var tool;
  // Asking does not make the flat tool. The call fails until an update has given the block a flat
  // result.
  EXPECT_TRUE(FAILED(request->GetTool(ZELMfView::Flat, tool)));
  part.Update();
  EXPECT_EQ(request->GetTool(ZELMfView::Flat, tool), S_OK);
  ZELListValZELISpecObject_var results;
  ZELIBodyRequest_var(tool)->GetResults(ZELMfView::Flat, results);
  EXPECT_EQ(results, ZELListValZELISpecObject_var{ZELMfResult::ResultOf(block, ZELMfView::Flat)});
}

TEST(Part, PassesByWhatIsInactive)
{
  BlockPart part;
  const auto first = part.AddBlock(kSquare, 1), second = part.AddBlock(kSquare, 2, TestJoint::Apart, {.origin = {20, 0, 0}});
  const ZELIPwuParm_var activity = ZELIPwuParmFactory_var(part.GetContainer())->CreateBoolean("Activity", false);
  // While Activity is false, second shows the result of first, and the tool names first as its
  // result feature. Once it is true both blocks count: 10 * 10 * 1 + 10 * 10 * 2 = 300.
  ZELISpecAttrAccess_var(second)->SetActivityParameter(activity);
  const ZELIMechanicalTool_var tool = ZELIPrtPart_var(part.GetPart())->GetMainTool();
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(tool->GetResultFeature(), first);
  EXPECT_EQ(Folded(second), Folded(first));

  activity->ValuateBoolean(true);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(Volume(Folded(second)->GetShape()), 300, 1e-6);
}

TEST(Part, KeepsWarnings)
{
  BlockPart part;
  const auto block = part.AddBlock(kSquare, 1), other = part.AddBlock(kSquare, 1);
  const auto manager = ZELIPrtContainer_var(part.GetContainer())->GetFailureReportMng();
  for (const char* const message : {"narrow", "narrow", "long"}) manager->AddReport(block, message);
  manager->AddReport(other, "wide");
  ZELListValZELUnicodeString messages;
  manager->GetReports(block, messages);
  EXPECT_EQ(messages, (ZELListValZELUnicodeString{"narrow", "long"}));
  // SetFeature drops the reports of block and leaves those of other. The list is emptied by hand,
  // so that messages read before cannot be taken for new ones.
  manager->SetFeature(block);
  messages.RemoveAll();
  manager->GetReports(block, messages);
  manager->GetReports(other, messages);
  EXPECT_EQ(messages, ZELListValZELUnicodeString{"wide"});
}

TEST(Part, HasOneShowStateAndTellsOfEvents)
{
  BlockPart part;
  const auto sketch = kSquare.In(part.GetContainer());
  ZELVisPropertiesValues values;
  // The two interfaces count the other way round: show 1 reads as show mode 0, and show mode 1
  // reads back as show 0.
  values.SetShow(1);
  ZELIVisProperties_var(sketch)->SetPropertiesAtt(values, 7, 0, 0, 0);
  EXPECT_EQ(ZELIGraphicProperties_var(sketch)->GetShowMode(), 0);
  ZELIMechanicalVisu_var(sketch)->SetShowMode(1);
  ZELIVisProperties_var(sketch)->GetPropertiesAtt(values, 7, 0, 0, 0);
  EXPECT_EQ(values.GetShow(), 0);

  ZELListValZELBaseUnknown_var changed;
  // The listener sits on the container, but the event is dispatched on the sketch: it has to
  // travel up, still naming the sketch, and arrive once.
  ZELIModelEvents_var(part.GetContainer())->AddListener([&](const ZELEvent& event) { changed.Append(event.GetObject()); });
  ZELIModelEvents_var(sketch)->Dispatch(ZELModify(sketch, ZELBaseUnknown::ClassId(), 1));
  EXPECT_EQ(changed, ZELListValZELBaseUnknown_var{sketch});
}
