/*
 * Works on features made straight from the start-up catalogue or the factory, before they are
 * complete. It checks when they can be copied, that their input attributes have texts, and that
 * the ends of bends accept their types. The ends are reached through the internal interfaces of a
 * bend, an extrusion and walls on edges, and then set through an interface of the end itself.
 */
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "interfaces/ZELIJovInternalExtrusion.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELObject.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/FeatureFactory.h"
#include "support/SheetPart.h"
#include "support/SpecDocument.h"
#include "technology/ZELIStmInternal.h"
#include <gtest/gtest.h>

TEST(RootFeature, IsCopiedUnlessItsProfileIsEmpty)
{
  SheetPart part;
  for (const char* const type : {"ZELJov_Extrude", "ZELJov_RolledWall", "ZELJov_Extrusion"}) {
    const ZELISpecObject_var feature =
      ZELSHM_ForAllFactory().InstanciateSHMMiniStartUpByOsm("ZELJovCatalogueStartUps.feat", type, part.GetContainer());
    const ZELIMechanicalCCP_var copy = feature;
    EXPECT_TRUE(copy->CanBeCopied()) << type;              // it gets its profile later

    const ZELISpecObject_var sketch = part.AddSketch(Rectangle(100, 60));
    // The profile is written directly into the attribute, without the feature's own setter.
    ZELISpecAttrAccess_var(feature)->SetSpecObject(Key("Extrude_Profile"), sketch);
    EXPECT_FALSE(copy->CanBeCopied()) << type;             // not built yet
    // Updating the sketch alone is enough to make the feature copyable; the part is not updated.
    sketch->Update();
    EXPECT_TRUE(copy->CanBeCopied()) << type;
  }
}

TEST(RootFeature, HasAWordForEachOfItsAttributes)
{
  SheetPart part;
  for (const char* const type : {"ZELJov_Wall", "ZELJov_NewWallOnEdge", "ZELJov_Bend", "ZELJov_RolledWall", "ZELJov_Extrusion"}) {
    const ZELISpecObject_var feature =
      ZELSHM_ForAllFactory().InstanciateSHMMiniStartUpByOsm("ZELJovCatalogueStartUps.feat", type, part.GetContainer());
    ZELListPtrZELISpecAttrKey keys;
    ZELISpecAttrAccess_var(feature)->ListAttrKeys(keys);
    EXPECT_GT(keys.Size(), 5) << type;
    for (ZELISpecAttrKey* const key : keys) {
      // Attributes that are not inputs need no text.
      if (ZELISpecAttrAccess_var(feature)->GetDirection(key) != ZELAttrInOut::In) continue;
      // The question mark is the fallback, returned when the catalogue has no text for the key.
      EXPECT_NE(ZELMsgCatalog::BuildMessage("ZELJovSpecScan", key->GetName(), {}, "?"), "?") << key->GetName();
    }
  }
}

TEST(BendExtremity, RefusesTypesThatDoNotExist)
{
  const ZELIStmInternalBendExtremity_var extremity = ZELMake<ZELObject>("ZELJov_BendExtremity");
  for (const int type : {-1, 0, 9}) EXPECT_EQ(extremity->SetType(type), E_FAIL);
}

TEST(BendExtremity, IsSetByProductsThatOnlyKnowItsFeature)
{
  SheetPart part;
  ZELISpecObject_var bend, extrusion;
  part.GetFactory()->CreateCylindricalBend(part.GetPart(), bend);
  part.GetFactory()->CreateExtrusion(part.GetPart(), extrusion);
  // Two empty slots are made for the bend, which fills them one by one. The next two calls append
  // two ends each, so 2 + 2 + 2 gives the 6 expected below.
  ZELListValZELIMmiMechanicalFeature_var ends(2, nullptr);
  EXPECT_EQ(ZELIJovInternalBend_var(bend)->GetFirstExtremity(ends[1]), S_OK);
  EXPECT_EQ(ZELIJovInternalBend_var(bend)->GetSecondExtremity(ends[2]), S_OK);
  EXPECT_EQ(ZELIJovInternalExtrusion_var(extrusion)->GetBendExtremities(ends), S_OK);
  EXPECT_EQ(ZELIJovInternalWallOnEdge_var(part.GetFactory()->CreateNewWallOnEdge(part.GetPart()))->GetBendExtremities(ends), S_OK);
  ASSERT_EQ(ends.Size(), 6);
  for (const ZELIStmInternalBendExtremity_var end : ends) {
    ASSERT_TRUE(end);
    EXPECT_EQ(end->SetType(ZELSmBendEnd::RoundRelief), S_OK);
    // The type set through one interface is read back through another.
    EXPECT_EQ(ZELISmBendExtremityManageParam_var(end)->GetType(), ZELSmBendEnd::RoundRelief);
  }
}
