// What makes the blocks of ZELTestBlocks sheet-metal features, as a module would: bases with the names of their attributes.
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Publishers.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "sketcher/ZELISketch.h"

// Ties the sheet-metal adaptors to the test blocks by telling them which attributes hold their
// data. The small classes here mostly supply names or constants, and the inherited code does the
// work and calls back into them. Attributes are reached in two steps, from the object to its
// access interface and from there to a key or a linked object. The replace classes share one table
// of inputs, so a change to it reaches all four.
ZEL_MODULE(ZELTestSheetMetal)

ZEL_DIRECT(ZELISHM_NewGenerative, ZELSHM_NewGenerativeImpl, "TestRow")

static const ZELSmKFactorNames& BlockNames()
{
  // Built once, at the first call, and then handed out by reference. The defaults are copied
  // first, so that only the radius entry differs from them.
  static const ZELSmKFactorNames names = [] {
    ZELSmKFactorNames changed = ZELSmNewRootManageKFactorImpl::GetDefaultNames();
    changed.kFactorRadius = {"Radius", "Radius", "RadiusFormula", ""};
    return changed;
  }();
  return names;
}

class TestKFactor : public ZELSmNewRootManageKFactorImpl
{
public:
  TestKFactor() : ZELSmNewRootManageKFactorImpl(BlockNames()) {}
  // A fixed angle: the comma stores 90 in the caller's variable and then makes S_OK the value
  // returned.
  HRESULT GetAngle(double& degrees) override { return degrees = 90, S_OK; }
};
ZEL_CHAINED(ZELISmManageKFactor, TestKFactor, "TestBlock")
ZEL_CHAINED(ZELISmRootManageKFactor, TestKFactor, "TestBlock")

ZEL_DIRECT(ZELIStmInternalKFactor, ZELEStmInternalKFactorImplAdapter, "TestBlock")

class TestBendTable : public ZELSmManageDesignTableImpl
{
  ZELUnicodeString GetBendTableAttrName() override { return "BendTable"; }
};
ZEL_DIRECT(ZELISmManageDesignTable, TestBendTable, "TestBlock")

class TestAttributes : public ZELSmManageAttributesAdaptor
{
  // Passes the same local flag to the three updates. The status returned is that of the K factor
  // update, which runs last.
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    UpdateThicknessAttribute(local);
    UpdateDefaultRadiusAttribute(local);
    return UpdatekFactorAttribute(local);
  }
  HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var& key) override { return Give("Thickness", key); }
  HRESULT GetRadiusAttrKey(ZELISpecAttrKey_var& key) override { return Give("Radius", key); }
  HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var& key) override { return Give("SHM_KFacteur", key); }
  HRESULT GetDevelopLengthTypeAttrKey(ZELISpecAttrKey_var& key) override { return Give("SHM_DevelopType", key); }

  // Looks up a key by the attribute's name on this same object. The four getters above differ only
  // in the name they pass, and a name that gives no key ends in E_FAIL.
  HRESULT Give(const char* attribute, ZELISpecAttrKey_var& key)
  {
    key = ZELISpecAttrKey_var(ZELISpecAttrAccess_var(this)->GetAttrKey(attribute));
    return key ? S_OK : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmManageAttributes, TestAttributes, "TestBlock")

class TestUpgrade : public ZELSmUpgradeAdaptor
{
  HRESULT UpgradeFeatureSpecificConfig(ZELSoftwareConfiguration& configuration) override
  {
    // The step is added to the configuration before S_OK is returned; the comma keeps both in one
    // statement.
    return configuration.Add(ZELSmModifExtrusion1), S_OK;
  }
};
ZEL_DIRECT(ZELIUpgrade, TestUpgrade, "TestBlock")

ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELSmCutAndPastable, "TestBlock")
ZEL_DIRECT(ZELIMechanicalCCP, ZELSmMechanicalCCPAdapter, "TestBlock")
ZEL_DIRECT(ZELIParmPublisher, ZELSmKFactorParmPublisher, "TestBlock")
ZEL_DIRECT(ZELISmFeatureDiagnosisManager, ZELSmFeatureDiagnosisManagerAdapter, "TestBlock")

static const ZELSmReplaceTable kInputs{
  .rows = {{"Profile", true, {&ZELISketch::ClassId(), &ZELIMfFsur::ClassId()}, {&ZELIRSur::ClassId()}}},
  .excludedFromUserFeature = {"SHM_KFacteur"}};

// This class and the three after it pass on the address of the table, not a copy. The table must
// therefore stay a static object that outlives them.
struct TestReplaceAbility : ZELSHMReplaceAbility { TestReplaceAbility() : ZELSHMReplaceAbility(&kInputs) {} };
struct TestAttrBehavior : ZELSHMReplaceAttrBehavior { TestAttrBehavior() : ZELSHMReplaceAttrBehavior(&kInputs) {} };
struct TestReplaceUI : ZELSHMReplaceUI { TestReplaceUI() : ZELSHMReplaceUI(&kInputs) {} };
struct TestExternalView : ZELSHMUdfExternalView { TestExternalView() : ZELSHMUdfExternalView(&kInputs) {} };
ZEL_DIRECT(ZELIReplacable, TestReplaceAbility, "TestBlock")
ZEL_DIRECT(ZELIAttrBehavior, TestAttrBehavior, "TestBlock")
ZEL_DIRECT(ZELIReplaceUI, TestReplaceUI, "TestBlock")
ZEL_DIRECT(ZELIReplace, ZELSHMReplace, "TestBlock")
ZEL_DIRECT(ZELIUdfExternalView, TestExternalView, "TestBlock")

class TestSpecScan : public ZELSmSpecScanAdaptor
{
  // The profile is the one parent that gets a role here. It is found through its attribute, so the
  // role follows whatever object is linked there at the time of the scan.
  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    const ZELISpecAttrAccess_var access(this);
    parents.ModifyRoleOfGivenAttr(access->GetSpecObject(access->GetAttrKey("Profile")), "Outline", "");
    return S_OK;
  }
  HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut) override
  {
    // Takes the entry for Builds out of the list that the caller passed in; the other values stay
    // as they were.
    RemoveAttrFromPrimitiveAttrInfoList(values, {"Builds"});
    return S_OK;
  }
};
ZEL_DIRECT(ZELISmSpecScan, TestSpecScan, "TestBlock")

// Its supports are in the attributes Support1 and Support2; the number of an error is its text.
class TestTool : public ZELSmToolFeatureImpl
{
  HRESULT GetFirstToolSupport(ZELISpecObject_var& support) override { return Read("Support1", support); }
  HRESULT GetSecondToolSupport(ZELISpecObject_var& support) override { return Read("Support2", support); }
  // The five errors differ in their text alone, so a test can tell from the message which of them
  // the inherited code has asked for.
  ZELError_var CreateToolError1() override { return ZELMake<ZELInputError>("1", ""); }
  ZELError_var CreateToolError2() override { return ZELMake<ZELInputError>("2", ""); }
  ZELError_var CreateToolError3() override { return ZELMake<ZELInputError>("3", ""); }
  ZELError_var CreateToolError4() override { return ZELMake<ZELInputError>("4", ""); }
  ZELError_var CreateToolError5() override { return ZELMake<ZELInputError>("5", ""); }

  // Serves both supports. The result is stored before it is tested, so an attribute without an
  // object leaves the caller with a null support and E_FAIL.
  HRESULT Read(const char* attribute, ZELISpecObject_var& support)
  {
    const ZELISpecAttrAccess_var access(this);
    support = access->GetSpecObject(access->GetAttrKey(attribute));
    return support ? S_OK : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmPrtBooleanOperator, TestTool, "TestBlock")
