// What all features of the module have in common, and what several of them share.
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJov_RootImpl.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Settings.h"
#include "sheet-metal/TechnologyAdaptors.h"

ZEL_DIRECT(ZELIJov_Root, ZELJov_RootImpl, "ZELJov_Root")

class ZELEJovUpgrade : public ZELSmUpgradeAdaptor {};
ZEL_FORWARDING(ZELIUpgrade, ZELEJovUpgrade, "ZELJov_Root")

class ZELJovMechanicalCCPImpl : public ZELSmMechanicalCCPAdapter
{
protected:
  int CanFeatureBeCopied() const override
  {
    const ZELISpecObject_var feature(this);
    // This is asked before the profile, since such a feature would read as one without a profile
    // and get the answer meant for those.
    if (feature->IsOfLateType("ZELSHMOrderProcess")) return 0;                 // it tells of its own part only

    // Extrudes, extrusions and rolled walls have a profile; all others read as null.
    ZELISpecObject_var profile;
    ZELJovAttributes(feature).Get(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrudeExtrude_Profile, profile);
    // A null profile is passed on as well: what holds for features without one is also decided
    // there.
    return CheckProfileValidity(profile);
  }
};
ZEL_DIRECT(ZELIMechanicalCCP, ZELJovMechanicalCCPImpl, "ZELJov_Root")

class ZELEJovInternalKFactorImpl : public ZELEStmInternalKFactorImplAdapter {};
ZEL_CHAINED(ZELIStmInternalKFactor, ZELEJovInternalKFactorImpl, "ZELJov_Bend", "ZELJov_Extrusion", "ZELJov_RolledWall")

class ZELJovParmRestoreImpl : public ZELSmParmRestore {};
// One class answers both interfaces for the same four types. A type added to only one of the two
// lists would have only that interface from here.
ZEL_KEPT(ZELIParmRestore, ZELJovParmRestoreImpl, "ZELJov_Bend", "ZELJov_RolledWall", "ZELJov_NewWallOnEdge", "ZELJov_Extrusion")
ZEL_KEPT(ZELIPwuManageUndo, ZELJovParmRestoreImpl, "ZELJov_Bend", "ZELJov_RolledWall", "ZELJov_NewWallOnEdge", "ZELJov_Extrusion")

class ZELJov_ZELISHMContainerInitImpl : public virtual ZELISHMContainerInit
{
public:
  HRESULT InitContainer() override
  {
    // The container gets the warning only while it is active. The result is S_OK either way, so a
    // container is never refused on this account.
    if (ZELSmMapGraphWarning::IsMapGraphWarnActive()) ZELSmMapGraphWarning::SetWarn(ZELIContainer_var(this));
    return S_OK;
  }
};
ZEL_DIRECT(ZELISHMContainerInit, ZELJov_ZELISHMContainerInitImpl, "ZELJov_Nom_User_Container")
