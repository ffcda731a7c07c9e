/*
 * Builds test parts out of block features from the TestBlocks catalogue. MakeFeature sets up a
 * bare feature with its extensions and result objects, and AddBlock, AddPad and AddRow then give
 * it its inputs and attributes. The constructor has to load the module and the catalogue before a
 * feature can be made. Adding a feature or setting a height runs no update; the caller does that
 * through Update.
 */
#include "support/BlockPart.h"
#include "document/ZELSpecCatalogue.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELOMModule.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

ZELISpecObject_var Make(const char* catalogue, const char* startUp, const ZELIContainer_var& container,
                        const ZELISpecObject_var& extended = {})
{
  return ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::Get(catalogue)->Find(startUp), container, extended);
}

void Set(const ZELISpecAttrAccess_var& feature, const char* attribute, double value)
{
  feature->SetDouble(Key(attribute), value);
}

}

// EXPECT records a failed load but lets construction go on, so later errors in a test may stem
// from here.
BlockPart::BlockPart()
{
  ZELUnicodeString message;
  EXPECT_TRUE(ZELOMModule::Load("ZELTestBlocks", message)) << message;
  EXPECT_EQ(LoadCatalogue("TestBlocks", kTestBlocks), S_OK);
}

ZELISpecObject_var BlockPart::MakeFeature(const char* type)
{
  const ZELISpecObject_var feature = Make("TestBlocks", type, GetContainer());
  for (const char* const view : {"_ExtFD", "_ExtFP"}) {
    // The catalogue needs a start-up for each view, such as TestBlock_ExtFD and TestBlock_ExtFP
    // for TestBlock. The joined name is a temporary that lives until the whole statement ends, so
    // c_str() stays valid during the call.
    const ZELIDescendants_var extension = Make("TestBlocks", (type + ZELUnicodeString(view)).c_str(), GetContainer(), feature);
    extension->Append(Make("ZELSmNewCatalogueStartUps", "SHM_Result", GetContainer()));
  }
  ZELIPrtProceduralView_var(feature)->Insert({}, 0, {});
  return feature;
}

ZELISpecObject_var BlockPart::AddBlock(const Drawing& drawing, double height, TestJoint joint, const SketchPlane& plane)
{
  const ZELISpecObject_var block = MakeFeature("TestBlock"), sketch = drawing.In(GetContainer(), plane);
  const ZELISpecAttrAccess_var attributes = block;
  // The sketch becomes a child of the block and is also its Profile; the two links are set
  // separately.
  ZELIDescendants_var(block)->Append(sketch);
  attributes->SetSpecObject(Key("Profile"), sketch);
  attributes->SetInteger(Key("Joint"), static_cast<int>(joint));
  Set(block, "Height", height);
  return block;
}

// Takes an existing face as Profile where AddBlock draws a sketch. A face gives no outline for the
// pad, so Length and Width are set as well.
ZELISpecObject_var BlockPart::AddPad(const ZELISpecObject_var& face, const Pad& pad)
{
  const ZELISpecObject_var block = MakeFeature("TestBlock");
  const ZELISpecAttrAccess_var attributes = block;
  EXPECT_EQ(attributes->SetSpecObject(Key("Profile"), face), S_OK);
  ZELIDescendants_var(block)->Append(face);
  attributes->SetInteger(Key("Joint"), static_cast<int>(pad.joint));
  Set(block, "Length", pad.length);
  Set(block, "Width", pad.width);
  Set(block, "Height", pad.height);
  return block;
}

// The blocks go under a tool inside the row, in list order, and not directly under the row.
ZELISpecObject_var BlockPart::AddRow(const ZELListValZELISpecObject_var& blocks)
{
  const ZELISpecObject_var row = MakeFeature("TestRow");
  const auto tool = ZELMake<ZELMechanicalTool>(GetContainer(), "SHM_NewGenTool");
  ZELIDescendants_var(row)->Append(tool);
  for (const ZELISpecObject_var& block : blocks) tool->Append(block);
  return row;
}

void SetHeight(const ZELISpecObject_var& block, double height) { Set(block, "Height", height); }

int CountBuilds(const ZELISpecObject_var& block)
{
  return ZELISpecAttrAccess_var(block)->GetInteger(Key("Builds"));
}
