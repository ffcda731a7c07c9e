#include "document/ZELSpecExtensions.h"
#include "object-modeler/ZELObject.h"
#include "runtime/ZELMsgCatalog.h"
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
    ZELISpecAttrAccess_var(feature)->SetSpecObject(Key("Extrude_Profile"), sketch);
    EXPECT_FALSE(copy->CanBeCopied()) << type;             // not built yet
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
      if (ZELISpecAttrAccess_var(feature)->GetDirection(key) != ZELAttrInOut::In) continue;
      EXPECT_NE(ZELMsgCatalog::BuildMessage("ZELJovSpecScan", key->GetName(), {}, "?"), "?") << key->GetName();
    }
  }
}

TEST(BendExtremity, RefusesTypesThatDoNotExist)
{
  const ZELIStmInternalBendExtremity_var extremity = ZELMake<ZELObject>("ZELJov_BendExtremity");
  for (const int type : {-1, 0, 9}) EXPECT_EQ(extremity->SetType(type), E_FAIL);
}
