/*
 * Adds to the extrude what a rolled wall needs: a profile of one circle, the end from which it is
 * unfolded and a point that stays fixed. The two authorization methods either throw a message that
 * names the wall or, when asked quietly, just return a status. The setters do not call them, so a
 * caller checks first and stores afterwards.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_RolledWallImpl.h"
#include "ZELJovDFeature_Model_Extrude/src/RolledWallErrors.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovAttributes.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

ZEL_DIRECT(ZELIJov_Extrude, ZELJov_RolledWallImpl, "ZELJov_RolledWall")
ZEL_FORWARDING(ZELIJov_RolledWall, ZELJov_RolledWallImpl, "ZELJov_RolledWall")

using Keys = ZELKeySetZELJovCatalogueStartUps;

namespace {

[[noreturn]] void Refuse(const ZELISpecObject_var& wall, const char* key)
{
  ZELError::Throw(ZELMake<ZELSmModelInternalError>(key, kRolledWallErrors, std::vector{ZELSpecNameOf(wall)}));
}

}

HRESULT ZELJov_RolledWallImpl::IsSketchAuthorized(const ZELISpecObject_var& candidate, bool quietly)
{
  int kind = 0;
  if (!ZELISketch_var(candidate)) return E_FAIL;
  // One arc passes, and so do two arcs of one circle. A candidate that is no sketch has already
  // returned E_FAIL, without a message even when quietly is false.
  if (SUCCEEDED(ComputeSketchType(candidate, kind)) && kind == ZELJov_ExtrudeProfileTools::OneCircle) return S_OK;
  if (!quietly) Refuse(ZELISpecObject_var(this), "ZELJovD_RolledWall_Error_ERR_0101");
  return 1;
}

HRESULT ZELJov_RolledWallImpl::GetUnfoldReference(int& reference)
{
  constexpr auto key = Keys::GetKeyZELJov_RolledWallRolledWall_UnfoldReference;
  const ZELJovAttributes attributes(this);
  const HRESULT status = attributes.Get(key, reference);
  // Tells an attribute that was never given a value from one that holds a real reference.
  if (SUCCEEDED(status) && !attributes.IsValuated(key)) reference = -1;
  return status;
}

HRESULT ZELJov_RolledWallImpl::SetUnfoldReference(const int& reference)
{
  if (IsMarker(reference)) return E_FAIL;
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_RolledWallRolledWall_UnfoldReference, reference);
}

HRESULT ZELJov_RolledWallImpl::GetFixedPoint(ZELISpecObject_var& point)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_RolledWallRolledWall_FixedPoint, point);
}

HRESULT ZELJov_RolledWallImpl::SetFixedPoint(const ZELISpecObject_var& point)
{
  ZELISpecObject_var old;
  // Setting the same point again stops here with success, so that the aggregated feature is not
  // replaced by itself.
  if (const HRESULT status = GetFixedPoint(old); FAILED(status) || old == point) return status;
  const HRESULT status = ZELJovAttributes(this).Set(Keys::GetKeyZELJov_RolledWallRolledWall_FixedPoint, point);
  return FAILED(status) ? status : ReplaceAggregatedFeature(old, point);
}

HRESULT ZELJov_RolledWallImpl::IsFixedPointAuthorized(const ZELISpecObject_var& point, const bool& quietly)
{
  if (!point) return E_FAIL;
  ZELISpecObject_var profile;
  ZELBody_var drawn, place;
  GetProfile(profile);
  ZELSmModelTools::GetBodyFromSpec(profile, drawn);
  ZELSmModelTools::GetBodyFromSpec(point, place);
  // Without a body for either the profile or the point nothing can be measured, and the point is
  // refused.
  if (drawn && place) {
    const ZELGeoFactory_var factory = drawn->GetFactory();
    const std::unique_ptr<ZELDistanceMinTopo> distance(ZELCreateDistanceMinTopo(factory, ZELTopData(), drawn, place));
    distance->Run();
    // The point must touch the profile within the factory's resolution. If that is 0.001, a
    // distance of 0.0004 is accepted and 0.02 is not.
    if (distance->GetDistance() <= factory->GetResolution()) return S_OK;
  }
  if (!quietly) Refuse(ZELISpecObject_var(this), "ZELJovD_RolledWall_Error_ERR_0102");
  // A refused point gives a failure code, whereas a refused sketch gives 1.
  return E_FAIL;
}
