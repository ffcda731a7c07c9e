/*
 * Asks a sheet-metal part and its features for what they know of themselves: the faces of the flat
 * pattern, the feature behind an extension, and generated shapes by index or name. The first test
 * asks before and after the update, because the answers depend on built geometry. The last one
 * uses plain blocks and a test module that has to be loaded first.
 */
#include "ZELKeySetZELJovCatalogueExtensions.h"
#include "automation/ZELBaseCollection.h"
#include "interfaces/ZELIJov_SheetMetal_Part.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELOMModule.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

TEST(FlatPattern, IsFoundInThePart)
{
  SheetPart part;
  const ZELIJov_SheetMetal_Part_var query = part.GetPart();
  ZELListPtrZELFace faces;
  // Without any wall there is no flat pattern to take faces from, and the query fails.
  EXPECT_EQ(query->GetUnfoldedFaces(nullptr, faces), E_FAIL);
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60)), sketch = part.AddSketch(Rectangle(10, 10));
  EXPECT_EQ(ZELJov_Is_A_SheetMetal_Part_SM2(wall.Get()), 0);                   // nothing is built yet

  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(ZELJov_Is_A_SheetMetal_Part_SM2(sketch.Get()), 1);                 // any object of the part will do
  EXPECT_EQ(ZELJov_Is_A_SheetMetal_Part_SM2(nullptr), E_FAIL);
  ASSERT_EQ(query->GetUnfoldedFaces(nullptr, faces), S_OK);
  ASSERT_EQ(faces.Size(), 1);
  EXPECT_NEAR(Area(faces[1]->GetShape()), 6000, 1e-6);
}

TEST(Extension, KnowsItsFeature)
{
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60));
  using Keys = ZELKeySetZELJovCatalogueExtensions;
  // The folded and the flat view have extensions of their own, each with its own key. Both must
  // lead back to the same wall.
  for (const auto& [view, key] : {std::pair(ZELMfView::Folded, &Keys::GetKeyZELJov_Wall_ExtFDWallExtFD_SpecIN),
                                  {ZELMfView::Flat, &Keys::GetKeyZELJov_Wall_ExtFPWallExtFP_SpecIN}}) {
    const ZELISpecAttrAccess_var extension = ZELMfResult::ExtensionOf(wall, view);
    EXPECT_EQ(extension->GetSpecObject(key(extension)), wall);
  }
}

// Blocks stand for the walls that an extrude generates.
TEST(ScriptedShapes, AreFoundByPlaceAndName)
{
  BlockPart part;
  ZELUnicodeString message;
  ASSERT_TRUE(ZELOMModule::Load("ZELTestSheetMetal", message)) << message;
  const ZELISpecObject_var first = part.AddBlock(Rectangle(10, 10), 5), second = part.AddBlock(Rectangle(10, 10), 5);
  const MORVAShapes_var shapes = part.AddRow({first, second});
  int count = 0;
  EXPECT_EQ(shapes->get_Count(count), S_OK);
  EXPECT_EQ(count, 2);

  MORVAShape_var shape;
  // Places count from 1, a real number will do if it is whole, and a text is taken as a name.
  for (const auto& [index, found] : {std::pair<ZELAutomationVariant, ZELISpecObject_var>{2, second}, {1.0, first}, {"TestBlock.2", second}}) {
    EXPECT_EQ(shapes->Item(index, shape), S_OK);
    EXPECT_EQ(shape, found);
  }
  // Refused are the places before the first and after the last of two shapes, a broken number and
  // an unknown name.
  for (const ZELAutomationVariant& index : {ZELAutomationVariant(0), {3}, {1.5}, {"TestBlock.3"}}) {
    EXPECT_TRUE(FAILED(shapes->Item(index, shape)));
    // The variable still held a shape from the loop above, so the failing call has to clear it.
    EXPECT_FALSE(shape);
  }

  IEnumVARIANT_var walk;
  ZELListValZELBaseUnknown_var given;
  EXPECT_EQ(shapes->get__NewEnum(walk), S_OK);
  EXPECT_EQ(walk->Skip(1), S_OK);
  // One of two shapes is skipped and five are asked for. One is left, and S_FALSE tells that there
  // were fewer than wanted.
  EXPECT_EQ(walk->Next(5, given, count), S_FALSE);
  EXPECT_EQ(given, (ZELListValZELBaseUnknown_var{second}));
}
