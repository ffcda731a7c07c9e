// Checks of a bend's supports, and its deletion.
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELJovDFeature_Model_Wall/src/ZELJov_Wall_LifeCycle.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELFeatCont.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovAttributes.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/LightPreview.h"

// Answers the questions of the general tool code for a bend: which supports it has, where the
// support tool is kept and which errors to raise. It keeps no data of its own; everything is read
// from the feature behind this object.
class ZELJovBendToolFeatureImpl : public ZELSmToolFeatureImpl
{
protected:
  HRESULT GetFirstToolSupport(ZELISpecObject_var& support) override
  {
    // Cleared first, so that a feature that is no light bend gives E_FAIL and a null support, not
    // an old one.
    support = nullptr;
    const ZELIJovLightBend_var bend(this);
    return bend ? bend->GetRSurSupport1(support) : E_FAIL;
  }
  HRESULT GetSecondToolSupport(ZELISpecObject_var& support) override
  {
    support = nullptr;
    const ZELIJovLightBend_var bend(this);
    return bend ? bend->GetRSurSupport2(support) : E_FAIL;
  }
  HRESULT SetSupportToolAttribute(const ZELISpecObject_var& tool) override
  {
    return ZELJovAttributes(this).Set(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_BendBend_SupportTool, tool);
  }

  // The numbers of the keys do not follow those of the methods: the third error has 0022 and the
  // fifth 0021.
  ZELError_var CreateToolError1() override { return CreateError("ZELJovD_Bend_Error_ERR_0010"); }
  ZELError_var CreateToolError2() override { return CreateError("ZELJovD_Bend_Error_ERR_0011"); }
  ZELError_var CreateToolError3() override { return CreateError("ZELJovD_Bend_Error_ERR_0022"); }
  ZELError_var CreateToolError4() override { return CreateError("ZELJovD_Bend_Error_ERR_0012"); }
  ZELError_var CreateToolError5() override { return CreateError("ZELJovD_Bend_Error_ERR_0021"); }

private:
  // Each of the five errors carries the name of the bend as its only detail.
  ZELError_var CreateError(const char* key)
  {
    return ZELMake<ZELSmModelInputError>(key, kBendErrors, std::vector{ZELSpecNameOf(ZELISpecObject_var(this))});
  }
};
ZEL_CHAINED(ZELIPrtBooleanOperation, ZELJovBendToolFeatureImpl, "ZELJov_Bend")
ZEL_CHAINED(ZELIMfAgregatedTool, ZELJovBendToolFeatureImpl, "ZELJov_Bend")
ZEL_CHAINED(ZELISmPrtBooleanOperator, ZELJovBendToolFeatureImpl, "ZELJov_Bend")

class ZELEJovBendMmiBooleanOperation : public ZELSmMmiBooleanOperationAdapter {};
// The adapter is used unchanged; the empty class only gives the registration a type of its own.
ZEL_DIRECT(ZELIMmiBooleanOperation, ZELEJovBendMmiBooleanOperation, "ZELJov_Bend")

class ZELJovBendLifeCycle : public ZELJov_Wall_LifeCycle
{
public:
  // The tool's display is set before the base class removes the feature, because afterwards there
  // may be no bend left to ask. It happens only for option 0 and outside a clip source; the
  // removal itself takes place in each case.
  void remove(int option) override
  {
    const ZELISmPrtBooleanOperator_var tool(this);
    if (tool && option == 0 && !ZELSpecIsClipSource(ZELISpecObject_var(this)->GetFeatContainer())) tool->SetToolVisu(1);
    ZELJov_Wall_LifeCycle::remove(option);
  }
};
ZEL_DIRECT(LifeCycleObject, ZELJovBendLifeCycle, "ZELJov_Bend")
