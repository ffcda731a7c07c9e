/*
 * Checks how a feature describes itself to others: its inputs with their roles, its plain values,
 * the parameters it publishes and the cells kept for an error. All tests look at the same single
 * block through different interfaces.
 */
#include "MetalBlocks.h"
#include "knowledge/ZELIParmPublisher.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

class Description : public testing::Test
{
protected:
  MetalBlocks part;
  const ZELISpecObject_var block = part.AddBlock(Rectangle(10, 10), 5);
};

}

TEST_F(Description, ListsInputsAndValuesWithTheirRoles)
{
  const ZELISmSpecScan_var scan = block;
  ZELSmAttrWithRoleList parents;
  EXPECT_EQ(scan->RetrieveRequiredParentsWithRoles(parents), S_OK);
  ASSERT_EQ(parents.end() - parents.begin(), 1);
  EXPECT_EQ(parents.begin()->element, ZELISpecAttrAccess_var(block)->GetSpecObject(Key("Profile")));
  // The role is a name of its own and differs from that of the attribute, Profile.
  EXPECT_EQ(parents.begin()->role, "Outline");

  ZELListPtrZELSmPrimitiveAttrInfo values;
  EXPECT_EQ(scan->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In), S_OK);
  EXPECT_EQ(values, (ZELListPtrZELSmPrimitiveAttrInfo{{"Joint", "0", "Joint"}}));
  // The list still holds the input from the call before; it comes back empty, so the call replaces
  // the content.
  scan->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::Out);
  EXPECT_EQ(values.Size(), 0);
}

TEST_F(Description, PublishesWhatTheDevelopTypeUses)
{
  const ZELISmManageKFactor_var manager = block;
  manager->CreateKFactor(0.5, ZELISpecObject_var(), {}, ZELISmRootManageKFactor::ByAllowance);
  ZELISpecObject_var allowance, radius, type;
  manager->GetAllowanceParm(allowance);
  manager->GetKFactorRadiusParm(radius);
  manager->GetDevelopTypeParm(type);
  ZELListValZELISpecObject_var published;
  ZELIParmPublisher_var(block)->VisitChildren([&](const ZELISpecObject_var& parameter) { published.Append(parameter); }, 0);
  // Only the type, the length it works with and the radius appear, in this order. The K factor and
  // the deduction exist but stay out.
  EXPECT_EQ(published, (ZELListValZELISpecObject_var{type, allowance, radius}));
}

TEST_F(Description, KeepsTheCellsOfAnError)
{
  // The faces come from the folded result, which has to be built first.
  ASSERT_EQ(part.Update(), 0);
  ZELListPtrZELCell shown;
  ZELListPtrZELCell faces = CellsOf(Folded(block), 2);
  EXPECT_EQ(ZELISmFeatureDiagnosisManager_var(block)->SetDiagnosisData(faces), S_OK);
  EXPECT_EQ(ZELISmFeatureDiagnosisManager_var(block)->GetDiagnosisData(shown), S_OK);
  EXPECT_EQ(shown, faces);
  ZELISmFeatureDiagnosisManager_var(block)->CleanDiagnosisData();
  ZELISmFeatureDiagnosisManager_var(block)->GetDiagnosisData(shown);
  // Cleaning empties the store, and reading it then empties the caller's list too.
  EXPECT_EQ(shown.Size(), 0);
}
