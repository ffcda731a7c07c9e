// What the application reads of a bend surface: it belongs to its bend and shows only its angle and radius.
#include "ZELJovDFeatureModelBend/src/FixedInputs.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Publishers.h"

// Decides what the application shows of a bend surface and what it lets the user do with it. The
// publishers derive from one another, and an overriding ValidChildren first calls its base: the
// general one makes the opening angle visible, and the cylindrical one then adds the formulas of
// its radius. The other classes forbid renaming and connect the surface to the replace framework,
// mostly through bases for fixed inputs, with a table that has no rows.
class ZELJovBendSurfParmPublisher : public ZELSmParmPublisher
{
public:
  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    // Activity and visibility are set before the base class gathers the parameters, so that the
    // list is made with them in force.
    SetActivityNotSeen();
    ZELISpecObject_var angle;
    if (const ZELIJovBendSurf_var surface{this}) surface->GetOpenAngleParm(angle);
    SetVisibility(angle, true);
    return ZELSmParmPublisher::ValidChildren(parameters);
  }
};
ZEL_CHAINED(ZELIParmPublisher, ZELJovBendSurfParmPublisher, "ZELJov_BendSurf")
ZEL_CHAINED(ZELIAllowUserInfo, ZELJovBendSurfParmPublisher, "ZELJov_BendSurf")

class ZELJovCanonicalBendSurfParmPublisher : public ZELJovBendSurfParmPublisher {};
ZEL_CHAINED(ZELIParmPublisher, ZELJovCanonicalBendSurfParmPublisher, "ZELJov_CanonicalBendSurf")
ZEL_CHAINED(ZELIAllowUserInfo, ZELJovCanonicalBendSurfParmPublisher, "ZELJov_CanonicalBendSurf")

// With the formulas that drive the radius.
class ZELJovCylindricalBendSurfParmPublisher : public ZELJovCanonicalBendSurfParmPublisher
{
public:
  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    // The base class fills the list first, and its status is the one returned; a surface without
    // formulas for its radius is no failure.
    const HRESULT status = ZELJovCanonicalBendSurfParmPublisher::ValidChildren(parameters);
    ZELISpecObject_var radius;
    ZELListValZELISpecObject_var formulas;
    if (const ZELIJovCylindricalBendSurf_var surface{this}) surface->GetRadiusParm(radius);
    GetParamRelations(radius, formulas);
    // The list may already hold a formula from the base class, and it must not appear twice.
    for (const ZELISpecObject_var& formula : formulas)
      if (!parameters.Locate(formula)) parameters.Append(formula);
    return status;
  }
};
ZEL_CHAINED(ZELIParmPublisher, ZELJovCylindricalBendSurfParmPublisher, "ZELJov_CylindricalBendSurf")
ZEL_CHAINED(ZELIAllowUserInfo, ZELJovCylindricalBendSurfParmPublisher, "ZELJov_CylindricalBendSurf")

class ZELJovBendSurfWykCustomNamingImpl : public virtual ZELIWykCustomNaming
{
public:
  bool CanBeRenamed() override { return false; }
};
ZEL_DIRECT(ZELIWykCustomNaming, ZELJovBendSurfWykCustomNamingImpl, "ZELJov_BendSurf")

static const ZELSmReplaceTable kInputs{.rows = {}, .excludedFromUserFeature = {"CylindricalBendSurf_Radius"}};

struct ZELJovBendSurfReplaceAbilityImpl : FixedReplaceAbility {};
// Unlike its counterpart for the bend, this class passes no table to its base.
struct ZELJovBendSurfReplaceAttrBehaviorImpl : ZELSHMReplaceAttrBehavior {};
struct ZELJovBendSurfReplaceImpl : FixedReplace {};
struct ZELJovBendSurfReplaceUIImpl : ZELSHMReplaceUI {};
struct ZELJovBendSurfReplaceUdfExternalView : FixedExternalView
{
  // The table offers nothing to replace and serves to keep the radius out of user features. It is
  // static, so the pointer stays valid for as long as the view exists.
  ZELJovBendSurfReplaceUdfExternalView() : FixedExternalView(&kInputs) {}
};
ZEL_DIRECT(ZELIReplacable, ZELJovBendSurfReplaceAbilityImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELIAttrBehavior, ZELJovBendSurfReplaceAttrBehaviorImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELIReplace, ZELJovBendSurfReplaceImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELIReplaceUI, ZELJovBendSurfReplaceUIImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELIUdfExternalView, ZELJovBendSurfReplaceUdfExternalView, "ZELJov_BendSurf")
