/*
 * Checks what a sheet-metal feature tells about its place in the part: the results before and
 * after it, the body behind an object, its stored software level and its last error. The fixture
 * has one plate, and the tests update the part themselves, because some need the state before the
 * first build.
 */
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include <gtest/gtest.h>

namespace {

class Component : public testing::Test
{
protected:
  // Gives 0 when there is no body, so a failed lookup shows up as a wrong volume.
  static double VolumeOf(const ZELISpecObject_var& specification)
  {
    ZELBody_var body;
    return SUCCEEDED(ZELSmModelTools::GetBodyFromSpec(specification, body)) && body ? Volume(body->GetShape()) : 0;
  }

  BlockPart part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 2);
};

}

TEST_F(Component, SeesTheResultOfTheFeatureBefore)
{
  const ZELISHMBaseComponent_var first = plate;
  // Starts at x = 200, clear of the plate, so the volumes simply add up: 12000 + 500.
  const ZELISHMBaseComponent_var second = part.AddBlock(Rectangle(10, 10), 5, TestJoint::Apart, {.origin = {200, 0, 0}});
  ASSERT_EQ(part.Update(), 0);
  for (const char* const view : {ZELMfView::Folded, ZELMfView::Flat}) {
    SCOPED_TRACE(view);
    ZELISpecObject_var before, after, shape;
    // Nothing comes before the first feature, which counts as a failure here.
    EXPECT_EQ(first->GetResultIN(before, view), E_FAIL);
    EXPECT_EQ(second->GetResultIN(before, view), S_OK);
    EXPECT_EQ(first->GetResultOUT(after, view), S_OK);
    EXPECT_EQ(before, after);
    EXPECT_NEAR(VolumeOf(before), 100 * 60 * 2, 1e-6);

    EXPECT_EQ(second->GetResultOUT(after, view), S_OK);
    EXPECT_NEAR(VolumeOf(after), 100 * 60 * 2 + 10 * 10 * 5, 1e-6);
    ZELBody_var skin;
    EXPECT_EQ(second->GetShape(skin, view), S_OK);
    // GetShape gives the feature's own skin of 10 x 10, not the part's result so far.
    EXPECT_NEAR(Area(skin->GetShape()), 10 * 10, 1e-6);
    EXPECT_EQ(second->CheckView(view), S_OK);
  }
  // A view name that is not known is refused.
  EXPECT_EQ(second->CheckView("Sideways"), E_FAIL);
}

TEST_F(Component, LeadsToABodyFromEverythingThatHasOne)
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(plate, ZELMfView::Folded);
  ZELBody_var body;
  // Before the update the lookup succeeds with an empty body, so callers have to check the body as
  // well as the status.
  EXPECT_EQ(ZELSmModelTools::GetBodyFromSpec(result, body), S_OK);             // a build asks for it in order to fill it
  EXPECT_FALSE(body);
  ASSERT_EQ(part.Update(), 0);

  const ZELISpecObject_var sketch = Rectangle(30, 20).In(part.GetContainer());
  // Made after the part was updated, so it has to be built by itself.
  sketch->Update();
  const struct
  {
    const char* name;
    // Areas in mm²: the feature and the result give the whole solid with 12640, the shape one skin
    // with 6000, the picked face a narrow side with 200. A sketch has only curves, hence 0.
    ZELISpecObject_var specification;
    double area;
  } cases[] = {{"feature", plate, 2 * (100 * 60 + 100 * 2 + 60 * 2)}, {"result", result, 2 * (100 * 60 + 100 * 2 + 60 * 2)},
               {"shape", ZELMfResult::ShapeOf(plate, ZELMfView::Folded), 100 * 60}, {"face", PickFace(plate, {50, 0, 1}), 100 * 2},
               {"sketch", sketch, 0}};
  for (const auto& [name, specification, area] : cases) {
    SCOPED_TRACE(name);
    ASSERT_EQ(ZELSmModelTools::GetBodyFromSpec(specification, body), S_OK);
    EXPECT_NEAR(Area(body->GetShape()), area, 1e-6);
  }
  EXPECT_EQ(ZELSmModelTools::GetBodyFromSpec(nullptr, body), E_FAIL);
  EXPECT_EQ(ZELSmModelTools::GetBodyFromSpec(part.GetPart(), body), E_FAIL);
  // The body found last in the loop is cleared when a lookup fails.
  EXPECT_FALSE(body);
}

TEST_F(Component, KeepsTheSoftwareLevelOfItsFirstBuild)
{
  ZELSoftwareConfiguration* current;
  int isNew = 0;
  // Nothing has been built or stored yet, so the plate gets a new configuration with today's
  // level.
  EXPECT_EQ(ZELSmModelTools::GetConfiguration(plate, current, isNew), S_OK);
  EXPECT_EQ(ZELSoftwareConfiguration_var::Adopt(current)->GetModificationLevel(ZELSHMSoftwareModificationPx2), 500);
  EXPECT_TRUE(isNew);

  const auto older = ZELMake<ZELSoftwareConfiguration>();
  older->Add(ZELSHMSoftwareRelease, 98);
  EXPECT_EQ(ZELSmModelTools::StoreConfiguration(plate, older), S_OK);
  EXPECT_EQ(ZELISHMSoftConfiguration_var(plate)->GetLevel(), 98);
  // A modification that the stored configuration does not list counts as 0, which keeps an older
  // feature on its old behaviour.
  EXPECT_EQ(ZELSHMSoftwareConfiguration(plate).GetLevelFrom(ZELSHMSoftwareModificationPx2), 0);

  // Replaces the stored levels by those of today.
  ZELIAlgorithmConfiguration_var(plate)->Init();
  EXPECT_EQ(ZELISHMSoftConfiguration_var(plate)->GetLevel(), 500);
  EXPECT_EQ(ZELSmModelTools::GetLevel(nullptr), -1);
}

TEST_F(Component, GivesItsErrorInTheNewestWords)
{
  const ZELErrorScope scope;
  // Records an error as the last one. The first call below prefers its text to the given key and
  // uses it up.
  ZELError::GetReturn(2, ZELMake<ZELInputError>("The profile is open.", ""));
  EXPECT_NE(ZELSmModelErrorTools::GetLastInternalError(plate, "None", "")->GetNLSMessage().find("The profile is open."),
            ZELUnicodeString::npos);

  // It is forgotten now, and the key counts.
  EXPECT_NE(
    ZELSmModelErrorTools::GetLastInternalError(plate, "It cannot be built.", "")->GetNLSMessage().find("It cannot be built."),
    ZELUnicodeString::npos);
}
