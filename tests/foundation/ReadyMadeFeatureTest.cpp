/*
 * Creates features that exist in the part but add no geometry, and checks their names, their place
 * in the tree, their warning and their removal. The fixture gives every test a fresh part with one
 * plate, which serves as input to most of the features. Creation goes through the part's own
 * factory and through the internal one, which must also withstand null arguments and a document
 * without sheet-metal parameters.
 */
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJovInternalFactory.h"
#include "interfaces/ZELIJov_Root.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

namespace {

using Spec = ZELISpecObject_var;

class ReadyMadeFeature : public testing::Test
{
protected:
  // Takes the creating method as a pointer to member, since several of them share this signature.
  // The plate is the input each time.
  Spec FromFactory(HRESULT (ZELIJov_Factory::*create)(const Spec&, Spec&))
  {
    Spec feature;
    EXPECT_EQ(((*part.GetFactory()).*create)(plate, feature), S_OK);
    return feature;
  }

  SheetPart part;
  // Members are built in the order of their declaration, so the part has to stand before the
  // plate.
  const Spec plate = part.AddWall(Rectangle(100, 60));
};

}

TEST_F(ReadyMadeFeature, KeepsItsPlaceAndSaysThatItHasNoGeometry)
{
  const std::pair<const char*, Spec> features[] = {
    {"Closed Corner.1", FromFactory(&ZELIJov_Factory::CreateClosedCorner)},
    {"Jog.1", FromFactory(&ZELIJov_Factory::CreateJog)},
    {"Corner Relief.1", FromFactory(&ZELIJov_Factory::CreateMultiCornerRelief)},
    {"Unfolded Faces.1", FromFactory(&ZELIJov_Factory::CreateUnfoldRemoveFaces)},
    {"Flange.1", part.GetFactory()->CreatePredefinedFlange(plate)},
    {"Unfolded Stamp.1", part.GetFactory()->CreateUnfoldStamp(plate)},
    {"Removed Face.1", part.GetFactory()->CreateRemoveFace(plate)},
    {"Protected Area.1", part.GetFactory()->CreateProtectedArea()},
  };
  EXPECT_EQ(part.Update(), 0);
  // The plate alone: 100 x 60 x 2 makes 12000, folded as well as flat.
  const Solid unchanged{.volume = 12000, .size = {100, 60, 2}};
  ExpectSolid(part.Folded(), unchanged);
  ExpectSolid(part.Flat(), unchanged);

  for (const auto& [name, feature] : features) {
    SCOPED_TRACE(name);
    EXPECT_EQ(ZELSpecNameOf(feature), name);
    EXPECT_TRUE(ZELIJov_Root_var(feature));
    EXPECT_TRUE(feature->GetFather());
    EXPECT_TRUE(ZELIMechanicalCCP_var(feature)->CanBeCopied());
    EXPECT_EQ(WarningsOf(feature), ZELListValZELUnicodeString{"This feature has no geometry of its own here."});

    // Each feature is removed in its own pass. A removed one has no container any more, and the
    // update after the loop shows that the plate does not miss them.
    LifeCycleObject_var(feature)->remove(0);
    EXPECT_FALSE(feature->GetFeatContainer());
  }
  EXPECT_EQ(part.Update(), 0);
  ExpectSolid(part.Flat(), unchanged);
}

TEST_F(ReadyMadeFeature, OrderProcessTellsOfItsOwnPartOnly)
{
  const Spec process = part.GetFactory()->CreateOrderProcess();
  Spec tool;
  ASSERT_EQ(ZELISHMOrderProcess_var(process)->GetToolSpec(tool), S_OK);
  // The order process names as its tool the object that holds the plate.
  EXPECT_EQ(plate->GetFather(), tool);
  EXPECT_FALSE(ZELIMechanicalCCP_var(process)->CanBeCopied());
}

TEST_F(ReadyMadeFeature, IsCreatedForOtherProductsToo)
{
  const ZELIJovInternalFactory_var factory = part.GetContainer();
  using Creation = HRESULT (ZELIJovInternalFactory::*)(const Spec&, ZELIMmiMechanicalFeature_var*);
  const auto create = [&](Creation creation, const Spec& input, ZELIMmiMechanicalFeature_var* created) {
    return ((*factory).*creation)(input, created);
  };
  // The plate of the fixture is the first wall, so the new one is "Wall.2". Both types of stamp
  // share one count. Failing calls come between the two, and the second is still "Stamp.2", so
  // they use up no number.
  const std::tuple<Creation, Spec, const char*> cases[] = {
    {&ZELIJovInternalFactory::CreateWall, part.GetPart(), "Wall.2"},
    {&ZELIJovInternalFactory::CreateClosedCorner, plate, "Closed Corner.1"},
    {&ZELIJovInternalFactory::CreateMultiCornerRelief, plate, "Corner Relief.1"},
    {&ZELIJovInternalFactory::CreateJog, plate, "Jog.1"},
    {&ZELIJovInternalFactory::CreateStampType16, plate, "Stamp.1"},
    {&ZELIJovInternalFactory::CreateStampType21, plate, "Stamp.2"},
  };
  for (const auto& [creation, input, name] : cases) {
    SCOPED_TRACE(name);
    ZELIMmiMechanicalFeature_var created;
    EXPECT_EQ(create(creation, input, &created), S_OK);
    EXPECT_EQ(ZELSpecNameOf(created), name);
    EXPECT_EQ(create(creation, nullptr, &created), E_FAIL);
    // The variable held the feature just created, and the failing call must empty it.
    EXPECT_FALSE(created);
    EXPECT_EQ(create(creation, input, nullptr), E_FAIL);
  }

  ZELPrtDocument empty;                                    // without sheet-metal parameters there is no sheet
  const ZELIJovInternalFactory_var sheets = empty.GetContainer();
  for (const Creation creation : {&ZELIJovInternalFactory::CreateWall, &ZELIJovInternalFactory::CreateExtrusion}) {
    ZELIMmiMechanicalFeature_var sheet;
    const HRESULT status = ((*sheets).*creation)(empty.GetPart(), &sheet);
    // The error is looked up by the returned status. The test stops here if there is none, since
    // the next line reads its key.
    ASSERT_TRUE(FAILED(status) && ZELError::ZELGetLastError(status));
    EXPECT_EQ(ZELError::ZELGetLastError(status)->GetKey(), "NoSheetMetalParameters");
    EXPECT_FALSE(sheet);
  }
}
