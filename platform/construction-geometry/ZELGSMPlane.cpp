/*
 * Keeps one geometric plane for the feature and builds a square face on it, reaching equally far
 * to both sides of its origin. SetPlace must come before Compute, which uses the plane unchecked.
 */
#include "construction-geometry/ZELGSMPlane.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <Precision.hxx>

ZELGSMPlane::ZELGSMPlane(const ZELIContainer_var& container) : ZELConstructionFeature(container, "ZELGSMPlane") {}

ZELGSMPlane::ZELGSMPlane(const ZELIContainer_var& container, const ZELMathPlane& place) : ZELGSMPlane(container)
{
  SetPlace(place);
}

void ZELGSMPlane::SetPlace(const ZELMathPlane& place)
{
  plane = GetGeoFactory()->CreatePlane(place);
}

void* ZELGSMPlane::FindExtension(const ZELIID& interface)
{
  void* answer = ZELConstructionFeature::FindExtension(interface);
  // The feature's own answer comes first; the plane is asked only for what is lacking, and not
  // before it exists.
  if (!answer && plane) plane->QueryInterface(interface, &answer);
  return answer;
}

void ZELGSMPlane::Compute()
{
  constexpr double limit = ZELSurface::DefaultLimit;
  Store(BRepBuilderAPI_MakeFace(plane->GetSurface(), -limit, limit, -limit, limit, Precision::Confusion()));
}
