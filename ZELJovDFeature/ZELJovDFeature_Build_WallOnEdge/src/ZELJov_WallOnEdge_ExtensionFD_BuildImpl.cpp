/*
 * Runs one build of the feature's generated wall and bend. Build finds the extended feature, and
 * Generate takes one tools object through the steps, stopping at the first that fails. A thrown
 * error is turned into a status, so both kinds of failure go on along the same path.
 */
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "document/ZELIBuild.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELModelEvents.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"

// Brings what the feature generates into its place. It has no shape of its own.
class ZELJov_WallOnEdge_ExtensionFD_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override;
};

ZEL_DIRECT(ZELIBuild, ZELJov_WallOnEdge_ExtensionFD_BuildImpl, "ZELJov_WallOnEdge_ExtFD")

static HRESULT Generate(const ZELISpecObject_var& feature)
{
  using Tools = ZELJov_WallOnEdge_BuildToolsImpl;
  const Tools tools(feature);
  for (const auto step : {&Tools::CheckEdge, &Tools::UpdateClearance, &Tools::PrepareBend, &Tools::PlaceWall, &Tools::PlaceBend})
    if (const HRESULT status = (tools.*step)(); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELJov_WallOnEdge_ExtensionFD_BuildImpl::Build()
{
  const ZELISpecObject_var feature = ZELISpecObject_var(this)->GetExtendedFeature();
  HRESULT status;
  try {
    status = Generate(feature);
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  // Sent before the status is looked at, because a step that fails may come after others that have
  // already changed the generated features.
  ZELIModelEvents_var(feature)->Dispatch(ZELModify(feature, ZELBaseUnknown::ClassId(), 1));
  if (SUCCEEDED(status)) return S_OK;

  ZELISpecObject_var edge;
  ZELIJov_WallOnEdge_var(feature)->GetEdge(edge);
  ZELJovFailBuild(feature, "ZELJovD_WallOnEdge_Error_ERR_0100", kWallOnEdgeErrors, {edge});
}
