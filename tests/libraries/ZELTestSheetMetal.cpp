// What makes the blocks of ZELTestBlocks sheet-metal features, as a module would: bases with the names of their attributes.
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ParameterManagers.h"

ZEL_MODULE(ZELTestSheetMetal)

ZEL_DIRECT(ZELISHM_NewGenerative, ZELSHM_NewGenerativeImpl, "TestRow")

static const ZELSmKFactorNames& BlockNames()
{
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
  HRESULT GetAngle(double& degrees) override { return degrees = 90, S_OK; }
};
ZEL_DIRECT(ZELISmManageKFactor, TestKFactor, "TestBlock")

class TestBendTable : public ZELSmManageDesignTableImpl
{
  ZELUnicodeString GetBendTableAttrName() override { return "BendTable"; }
};
ZEL_DIRECT(ZELISmManageDesignTable, TestBendTable, "TestBlock")

class TestAttributes : public ZELSmManageAttributesAdaptor
{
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

  HRESULT Give(const char* attribute, ZELISpecAttrKey_var& key)
  {
    key = ZELISpecAttrKey_var(ZELISpecAttrAccess_var(this)->GetAttrKey(attribute));
    return key ? S_OK : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmManageAttributes, TestAttributes, "TestBlock")
