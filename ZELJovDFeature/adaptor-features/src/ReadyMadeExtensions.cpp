// What the features answer that keep their place in the part and leave its body as it is: nearly all of it is ready-made.
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/TechnologyAdaptors.h"

class ZELEJovInternalClosedCorner : public ZELSmInternalClosedCornerAdaptor {};
class ZELJovClosedCornerImpl : public ZELSmClosedCornerAdaptor {};
// One feature type answers two interfaces here, each through a class of its own.
ZEL_DIRECT(ZELIStmInternalClosedCorner, ZELEJovInternalClosedCorner, "ZELJovClosedCorner")
ZEL_DIRECT(ZELISmClosedCorner, ZELJovClosedCornerImpl, "ZELJovClosedCorner")

class ZELJovFlangeFDBuild : public ZELSmFlangeFDBuildAdaptor {};
class ZELJovFlangeFPBuild : public ZELSmFlangeFPBuildAdaptor {};
// The build hangs on the flange's two extensions, not on the flange itself. The names must match
// those that the flange factory passes when it creates them.
ZEL_DIRECT(ZELIBuild, ZELJovFlangeFDBuild, "ZELJov_PredefinedFlange_ExtFD")
ZEL_DIRECT(ZELIBuild, ZELJovFlangeFPBuild, "ZELJov_PredefinedFlange_ExtFP")

class ZELJovUnfoldRemoveFacesImpl : public ZELSmUnfoldRemoveFaceAdptImpl {};
class ZELJovUnfoldRemoveFacesBuildImpl : public ZELSmFoldUnfoldBuildImpl {};
class ZELJovUnfoldRemoveFacesExtensionFDBuildImpl : public ZELSmFoldUnfoldExtensionFDBuildImpl {};
class ZELJovUnfoldRemoveFacesExtensionFPBuildImpl : public ZELSmFoldUnfoldExtensionFPBuildImpl {};
// The feature itself answers both the fold interface and the build, while its two extensions have
// separate builds. A changed name here has to change in the factory too.
ZEL_DIRECT(ZELISmFoldUnfold, ZELJovUnfoldRemoveFacesImpl, "ZELJov_UnfoldRemoveFaces")
ZEL_DIRECT(ZELIBuild, ZELJovUnfoldRemoveFacesBuildImpl, "ZELJov_UnfoldRemoveFaces")
ZEL_DIRECT(ZELIBuild, ZELJovUnfoldRemoveFacesExtensionFDBuildImpl, "ZELJov_UnfoldRemoveFaces_ExtFD")
ZEL_DIRECT(ZELIBuild, ZELJovUnfoldRemoveFacesExtensionFPBuildImpl, "ZELJov_UnfoldRemoveFaces_ExtFP")

class ZELJovJogImpl : public ZELSmJogAdaptor
{
public:
  // A jog that is not told otherwise gets type 1.
  HRESULT CreateDefaultJogType() override { return CreateJogType(1); }
};
ZEL_DIRECT(ZELISmJog, ZELJovJogImpl, "ZELJovJog")

class ZELEJovInternalJog : public ZELSmInternalJogAdaptor
{
public:
  HRESULT CreateExtremityTypeFormulas() override
  {
    // Type 1 is also what the jog factory passes when it creates the extremities.
    return ForExtremities([](ZELISmBendExtremityManageParam& extremity) { extremity.CreateTypeFormula(1); });
  }
  HRESULT InitExtremityParameters() override
  {
    return ForExtremities([](ZELISmBendExtremityManageParam& extremity) { extremity.InitDefaultParms(); });
  }

private:
  // Runs one action on the jog's extremities. The action is a plain function pointer, so the
  // lambdas passed in cannot capture anything.
  HRESULT ForExtremities(void (*action)(ZELISmBendExtremityManageParam&))
  {
    ZELListValZELISpecObject_var extremities;
    const HRESULT status = GetExtremities(extremities);
    // Entries that do not answer the interface are skipped without an error. The status returned
    // is that of the query for the list, whatever the actions do.
    for (const ZELISmBendExtremityManageParam_var extremity : extremities)
      if (extremity) action(*extremity);
    return status;
  }
};
ZEL_DIRECT(ZELIStmInternalJog, ZELEJovInternalJog, "ZELJovJog")
