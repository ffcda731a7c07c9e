/*
 * Checks how the input of a feature is exchanged for another: which attributes allow it, how a
 * picked face becomes an input, which elements would make a feature depend on itself, and which
 * inputs a user feature asks for. The tests share a plate and a pad added after it, and use the
 * pad's Profile as the input to replace.
 */
#include "MetalBlocks.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sketcher/ZELISketch.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

class ReplaceInput : public testing::Test
{
protected:
  // Both blocks are members and so exist before this body runs. The update gives them the results
  // from which TopOf picks a face.
  ReplaceInput() { EXPECT_EQ(part.Update(), 0); }

  static ZELBaseUnknown_var TopOf(const ZELISpecObject_var& feature)
  {
    // The point lies in the middle of the plate's upper side, 100 by 60 and 5 high. The caller
    // owns the list of cells, hence the unique_ptr.
    const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(PickFace(feature, {50, 30, 5}))->GetCells());
    return ZELBRepDecode((*cells)[1], ZELMfResult::ResultOf(feature, ZELMfView::Folded));
  }

  MetalBlocks part;
  // The order of the two blocks matters: the pad comes later, so it may use the plate but the
  // plate may not use the pad.
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 5);
  const ZELISpecObject_var pad = part.AddBlock(Rectangle(10, 10), 5, TestJoint::Apart, {.origin = {0, 0, 200}});
};

}

TEST_F(ReplaceInput, ByWhatTheFeatureAccepts)
{
  int answer = 0;
  EXPECT_EQ(ZELIReplacable_var(pad)->IsAttributeReplaceable("Profile", {}, answer), S_OK);
  EXPECT_EQ(answer, 1);
  ZELIReplacable_var(pad)->IsAttributeReplaceable("Height", {}, answer);
  EXPECT_EQ(answer, 0);

  const ZELUnicodeString attribute = "Profile", other = "Height";
  ZELListPtrZELListPV* alternatives = nullptr;
  ASSERT_EQ(ZELIAttrBehavior_var(pad)->GetRequestedBehavior(&attribute, &alternatives), S_OK);
  std::vector<ZELUnicodeString> accepted;
  // The caller owns each inner list as well as the outer one, so they are deleted here one by one
  // and the outer list after the loop.
  for (const ZELListPV* const alternative : *alternatives) {
    accepted.push_back((*alternative)[1]->name);
    delete alternative;
  }
  EXPECT_EQ(accepted, (std::vector<ZELUnicodeString>{"ZELISketch", "ZELIMfFsur"}));
  delete alternatives;
  // The pointer still has its old value after the delete, so the next check shows that a refused
  // attribute sets it to null.
  EXPECT_EQ(ZELIAttrBehavior_var(pad)->GetRequestedBehavior(&other, &alternatives), E_FAIL);
  EXPECT_FALSE(alternatives);
}

TEST_F(ReplaceInput, ByAPickedFaceThatTheFeatureThenOwns)
{
  const ZELBaseUnknown_var top = TopOf(plate);
  // The path runs from the part through the plate to the face, as a selection in the part would.
  const ZELPathElement path({part.GetPart(), plate, top});
  ZELBaseUnknown* found = nullptr;
  ASSERT_EQ(ZELIReplaceUI_var(pad)->FindValidElementForReplace("Profile", &path, nullptr, found), S_OK);

  const ZELISpecAttrAccess_var attributes = pad;
  ZELBaseUnknown_var face(found);
  ASSERT_EQ(ZELIReplace_var(pad)->Replace("Profile", face, attributes->GetSpecObject(Key("Profile"))), S_OK);
  EXPECT_EQ(attributes->GetSpecObject(Key("Profile")), ZELISpecObject_var(face));
  // The face was found on the plate, but after the replacement the pad is its father.
  EXPECT_EQ(ZELISpecObject_var(face)->GetFather(), pad);
  EXPECT_EQ(ZELIReplaceUI_var(pad)->FindValidElementForReplace("Profile", nullptr, nullptr, found), E_FAIL);
}

TEST_F(ReplaceInput, ButNotByWhatIsMadeFromTheFeature)
{
  // The call itself succeeds for a bad element too. The answer is in valid, and a message has to
  // be given exactly when that is not 1.
  const auto isValid = [&](const ZELISpecObject_var& feature, const ZELBaseUnknown_var& element) {
    ZELUnicodeString message;
    int valid = -1;
    EXPECT_EQ(ZELIReplace_var(feature)->IsElementValidForReplace("Profile", element, message, valid, {}), S_OK);
    EXPECT_EQ(message.empty(), valid == 1);
    return valid == 1;
  };
  EXPECT_TRUE(isValid(pad, plate));
  EXPECT_TRUE(isValid(pad, TopOf(plate)));
  // A feature cannot be its own input, and neither can a face of its own result, as the last check
  // shows.
  EXPECT_FALSE(isValid(plate, plate));
  EXPECT_FALSE(isValid(plate, pad));                       // it stands on the part after the plate
  EXPECT_FALSE(isValid(plate, TopOf(plate)));
}

TEST_F(ReplaceInput, UserFeatureDoesNotAskForExcludedInputs)
{
  ZELISpecObject_var kFactor, thickness;
  part.parameters->GetKFactorParm(kFactor);
  part.parameters->GetThicknessParm(thickness);
  const ZELISpecAttrAccess_var attributes = pad;
  attributes->SetSpecObject(Key("SHM_KFacteur"), kFactor);
  attributes->AddAttribute("Thickness", ZELAttrKind::Link);
  attributes->SetSpecObject(Key("Thickness"), thickness);

  // Just the pad is named as a component. Its profile has to be found and duplicated with it,
  // while the thickness, which lies outside, is asked for as a parent and the K factor is left
  // out.
  ZELListValZELISpecObject_var components{pad}, duplicates, parents;
  ZELListValZELISpecObject_var *duplicated = &duplicates, *asked = &parents;
  ZELListValZELBaseUnknown_var* extra = nullptr;
  EXPECT_EQ(ZELIUdfExternalView_var(pad)->GetDuplicateComponentsAndExtParent(&components, duplicated, asked, 0, 0, extra), S_OK);
  EXPECT_TRUE(duplicates.Locate(attributes->GetSpecObject(Key("Profile"))));
  EXPECT_TRUE(parents.Locate(thickness));
  EXPECT_FALSE(parents.Locate(kFactor));
}
