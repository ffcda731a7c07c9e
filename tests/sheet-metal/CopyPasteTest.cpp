/*
 * Checks how a feature copes with being copied, pasted into another part and upgraded. The paste
 * test builds by hand the state that a copy leaves behind, with links into the source part, and
 * lets the post-processing move them to the new part. Later changes to both parts then show which
 * of them the feature follows.
 */
#include "MetalBlocks.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

TEST(Paste, LetsTheFeatureFollowItsNewPart)
{
  MetalBlocks source;
  source.parameters->SetThickness(5);
  source.parameters->SetDefaultBendRadius(8);
  BlockPart target;                                        // without sheet-metal parameters yet

  // What a copy brings along: the old part's thickness itself, and a radius that is tied to the old part's.
  const ZELISpecObject_var pasted = target.AddBlock(Rectangle(10, 10), 5);
  const ZELISpecAttrAccess_var attributes = pasted;
  ZELISpecObject_var thickness, radius, own;
  source.parameters->GetThicknessParm(thickness);
  source.parameters->GetDefaultBendRadiusParm(radius);
  attributes->AddAttribute("Thickness", ZELAttrKind::Link);
  // Links straight to the source part's own parameter; afterwards the link must lead to that of
  // the new part.
  attributes->SetSpecObject(Key("Thickness"), thickness);
  const ZELISmManageKFactor_var manager = pasted;
  ASSERT_EQ(manager->CreateKFactor(0.5, radius, {}, ZELISmRootManageKFactor::ByKFactor), S_OK);
  double value = 0;
  manager->GetKFactorRadius(value);
  // Makes sure that the tie to the source works; otherwise the final check would prove little.
  ASSERT_EQ(value, 8);

  // Also gives the target its sheet-metal parameters, which is why they are fetched only after
  // this call.
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(pasted)->PostProcessPaste(), S_OK);
  const ZELISmParameter_var parameters = target.GetPart();
  ASSERT_EQ(parameters->GetThicknessParm(own), S_OK);
  EXPECT_EQ(attributes->GetSpecObject(Key("Thickness")), own);
  // The two parts get different radii: 3 means that the feature follows the new part, 9 would mean
  // the old one.
  parameters->SetDefaultBendRadius(3);
  source.parameters->SetDefaultBendRadius(9);
  manager->GetKFactorRadius(value);
  EXPECT_EQ(value, 3);
}

TEST(Copy, TakesItsOwnSketchesAlong)
{
  MetalBlocks part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
  const ZELIMechanicalCCP_var copy = block;
  // The profile is the only thing the block asks to take along.
  EXPECT_EQ(copy->GiveMeYourFavoriteSpecifications(),
            (ZELListValZELISpecObject_var{ZELISpecAttrAccess_var(block)->GetSpecObject(Key("Profile"))}));
  EXPECT_TRUE(copy->CanBeCopied());
}

TEST(Upgrade, GivesAnOlderFeatureTheLevelsOfToday)
{
  MetalBlocks part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
  const auto older = ZELMake<ZELSoftwareConfiguration>();
  older->Add(ZELSHMSoftwareRelease, 98);
  // Puts the block back to an old level, so that the upgrade has something to raise.
  ZELSmModelTools::StoreConfiguration(block, older);

  EXPECT_EQ(ZELIUpgrade_var(block)->Upgrade(nullptr), S_OK);
  // Read after the upgrade, to see the new levels.
  const ZELSHMSoftwareConfiguration levels(block);
  EXPECT_EQ(levels.GetLevel(), kSheetMetalLevel);
  EXPECT_EQ(levels.GetLevelFrom(ZELSmModifExtrusion1), 1);
  ZELISpecObject_var kFactor;
  EXPECT_EQ(ZELISmManageKFactor_var(block)->GetKFactorParm(kFactor), S_OK);
  // The upgraded block owns a K factor parameter.
  EXPECT_EQ(kFactor->GetFather(), block);
}
