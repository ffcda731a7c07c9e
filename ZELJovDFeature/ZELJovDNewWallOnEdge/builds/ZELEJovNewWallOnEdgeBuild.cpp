/*
 * Runs the wall builder for one extension of the feature. BuildGeometry looks up the feature that
 * the extension belongs to, then calls Initialize, Build and SetProcReport in that order and
 * leaves at the first failure.
 */
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/SheetBuild.h"
#include "sheet-metal/BaseComponent.h"

// Builds the state of a wall on edges that it is asked for. The feature itself has nothing to compute.
class ZELEJovNewWallOnEdgeBuild : public ZELSHMBuild
{
protected:
  HRESULT BuildSpec() override { return S_OK; }
  HRESULT BuildGeometry() override;
};

ZEL_DIRECT(ZELIBuild, ZELEJovNewWallOnEdgeBuild, "ZELJov_NewWallOnEdge", "ZELJov_NewWallOnEdge_ExtFD", "ZELJov_NewWallOnEdge_ExtFP")

HRESULT ZELEJovNewWallOnEdgeBuild::BuildGeometry()
{
  const ZELSHMSpecObject built(ZELBaseUnknown_var(this));
  ZELString extension;
  // On an object that is no extension there is nothing to build, and that counts as success.
  if (!built.IsAExtension()) return S_OK;
  if (const HRESULT status = built.GetExtensionID(extension); FAILED(status)) return status;
  void* found = nullptr;
  built.QueryExtendedFeature(ZELISpecObject::ClassId(), &found);
  const ZELISpecObject_var feature = ZELISpecObject_var::Adopt(static_cast<ZELISpecObject*>(found));
  if (!feature || !feature->GetFeatContainer()) ZELFatalErrorSimple("0");

  const ZELIJovNewWallOnEdge_var wall = feature;
  // The identifier of the extension goes to the builder, so this one method serves both registered
  // extensions.
  ZELJovNewWallOnEdge builder(feature->GetFeatContainer(), wall.Get(), extension.c_str());
  if (const HRESULT status = builder.Initialize(); FAILED(status)) return status;
  if (const HRESULT status = builder.Build(); FAILED(status)) return status;
  return builder.SetProcReport();
}
