// The parameters of a wall on several edges that formulas see.
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Publishers.h"

class ZELEJovNewWallOnEdgeParmPublisher : public ZELSmKFactorParmPublisher
{
public:
  HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var& children) override
  {
    // The base class fills the list first, and the children of the profile sketch are then taken
    // out of it. The status returned is that of the base class.
    const HRESULT status = ZELSmKFactorParmPublisher::GetDirectChildren(type, children);
    ZELISpecObject_var profile;
    if (const ZELIJovNewWallOnEdge_var wall{this}; wall && SUCCEEDED(wall->GetWallProfile(profile)))
      RemoveSketchChildren(profile, type, children);
    return status;
  }

  HRESULT ValidChildren(ZELListValZELISpecObject_var& parameters) override
  {
    if (const ZELIJovNewWallOnEdge_var wall{this}) {
      // The list starts with one empty entry, so that GetTypeParm can write straight into position
      // 1. The values that the bend ends do not use join it afterwards.
      ZELListValZELISpecObject_var hidden(1, {}), ends;
      wall->GetTypeParm(hidden[1]);
      wall->GetBendExtremities(ends);
      hidden.Append(ZELJovUnusedValuesOf(ends));
      for (const ZELISpecObject_var& parameter : hidden) parameters.RemoveValue(parameter);
    }
    // The base class comes last and so judges the shortened list.
    return ZELSmKFactorParmPublisher::ValidChildren(parameters);
  }
};
ZEL_FORWARDING(ZELIParmPublisher, ZELEJovNewWallOnEdgeParmPublisher, "ZELJov_NewWallOnEdge")
ZEL_FORWARDING(ZELIAllowUserInfo, ZELEJovNewWallOnEdgeParmPublisher, "ZELJov_NewWallOnEdge")
