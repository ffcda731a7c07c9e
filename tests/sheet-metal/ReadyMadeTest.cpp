/*
 * Checks ready-made features on real block parts: a closed corner that hands the part on
 * unchanged, a stamp that remembers its kind, and an order process that lists features. Each test
 * builds its own MetalBlocks, adds blocks, updates, and then compares volumes, warnings or
 * children.
 */
#include "MetalBlocks.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

TEST(ReadyMadeFeature, LeavesThePartAsItIsAndSaysSoOnce)
{
  MetalBlocks part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 2);
  ZELSmClosedCornerFactory factory(plate, part.GetContainer(), "ZELJovCatalogueStartUps.feat", "ZELJovClosedCorner",
                                   "`ZELJovClosedCornerExtFP`@`ZELJovCatalogueExtensions.feat`",
                                   "`ZELJovClosedCornerExtFD`@`ZELJovCatalogueExtensions.feat`");
  ZELISpecObject_var corner;
  ASSERT_EQ(factory.CreateClosedCorner(corner), S_OK);
  ASSERT_EQ(factory.InsertionFeature(part.GetContainer(), corner), S_OK);
  // Comes after the corner and stands clear of the plate, so its volume shows what the corner
  // passed on: the plate plus its own 10 * 10 * 5 = 500.
  const ZELISpecObject_var next = part.AddBlock(Rectangle(10, 10), 5, TestJoint::Apart, {.origin = {200, 0, 0}});

  // Two different heights force two real updates, giving 12000 and then 18000 for the plate. The
  // single warning expected below therefore means that it is not repeated with each update.
  for (const double height : {2, 3}) {
    SetHeight(plate, height);
    EXPECT_EQ(part.Update(), 0);
    EXPECT_NEAR(Volume(Folded(corner)->GetShape()), 6000 * height, 1e-6);
    EXPECT_NEAR(Volume(Flat(next)->GetShape()), 6000 * height + 500, 1e-6);
  }
  EXPECT_EQ(WarningsOf(corner), ZELListValZELUnicodeString{"This feature has no geometry of its own here."});
}

TEST(Stamp, KnowsItsKind)
{
  MetalBlocks part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 2);
  const auto tool = ZELMake<ZELObject>("ZELJovStampFactory");
  int kind = 16;
  ZELISpecObject_var stamp;
  ASSERT_EQ(ZELISmStampFactory_var(tool)->CreateStamp(plate, kind, stamp), S_OK);
  ZELISmPunch_var punch;
  EXPECT_EQ(ZELISmStamp_var(stamp)->GetPunch(punch), S_OK);
  EXPECT_EQ(punch->GetKind(), 16);
  EXPECT_EQ(part.Update(), 0);
  // The volume is still 100 * 60 * 2, so this stamp neither adds nor removes material.
  EXPECT_NEAR(Volume(Folded(plate)->GetShape()), 12000, 1e-6);
}

TEST(OrderProcess, ListsTheFeaturesOfThePart)
{
  MetalBlocks part;
  const ZELISpecObject_var first = part.AddBlock(Rectangle(100, 60), 2), second = part.AddBlock(Rectangle(10, 10), 5);
  ZELISpecObject_var process, tool, child;
  ASSERT_EQ(ZELSHMOrderProcessFactory(part.GetContainer()).CreateSHMOrderProcess(process), S_OK);
  ASSERT_EQ(ZELISHMOrderProcess_var(process)->GetToolSpec(tool), S_OK);
  // Children are counted from 1 and come in the order in which the blocks were added.
  for (const int place : {1, 2}) {
    ZELIDescendants_var(tool)->GetChild(place, child);
    EXPECT_EQ(child, place == 1 ? first : second);
  }
}
