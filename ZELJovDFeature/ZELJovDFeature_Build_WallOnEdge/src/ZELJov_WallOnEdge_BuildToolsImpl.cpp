/*
 * Checks the edge on which the wall stands, and creates or updates the generated wall there. The
 * constructor reads the edge once, and both the check and the placing work with it. PlaceWall
 * takes the frame from the feature, computes the corners in it, and then gives the wall a new
 * sketch or adapts the one it has. Failures with a message go through Fail, which attaches it to
 * the feature.
 */
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"

// From this level of the generated wall's configuration on, its edge has to be straight.
static constexpr short kChecksEdge = 111;

ZELJov_WallOnEdge_BuildToolsImpl::ZELJov_WallOnEdge_BuildToolsImpl(const ZELISpecObject_var& built) :
  feature(built), wallOnEdge(built), generator(built), factory(GetFeatureGeoFactory(built.Get()))
{
  wallOnEdge->GetEdge(edge);
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::Fail(const char* key, const std::vector<double>& values, std::source_location place) const
{
  return ZELJovFail(feature, key, kWallOnEdgeErrors, InWords(values), place);
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::CheckEdge() const
{
  const ZELIMfBRep_var reference = edge;
  if (!reference) return Fail("ZELJovD_WallOnEdge_Error_ERR_0003");
  if (!reference->IsSolvable()) return Fail("ZELJovD_WallOnEdge_Error_ERR_0004");

  ZELISpecObject_var wall;
  wallOnEdge->GetWall(wall);
  const ZELISHMSoftConfiguration_var configuration = wall;
  // A wall that exists with a lower level skips the test of the edge. Without a configuration, as
  // before the first wall is generated, the test applies.
  if (configuration && configuration->GetLevel() < kChecksEdge) return S_OK;
  const ZELListPtrZELCell edges = CellsOf(reference->GetBody(), 1);
  return edges.Size() == 1 && wallOnEdge->IsEdgeCurveOfType(ZELEdge_var(edges[1])) ? S_OK : Fail("ZELJovD_WallOnEdge_Error_ERR_0203");
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::PlaceWall() const
{
  ZELMathAxis frame;
  if (FAILED(wallOnEdge->ComputeWallAxis(feature, edge, frame))) return Fail("ZELJovD_WallOnEdge_Error_ERR_0005");
  Corners corners;
  // Frame and corners come before the wall is created, so a failure in them leaves no new wall
  // behind.
  if (const HRESULT status = ComputeProfilePoints(frame, corners); FAILED(status)) return status;

  ZELISpecObject_var generated, profile;
  wallOnEdge->GetWall(generated);
  if (!generated) generated = CreateGeneratedWall();
  const ZELIJov_Wall_var wall = generated;
  if (!wall) return E_FAIL;
  int position, material;
  wallOnEdge->GetPosition(position);
  wallOnEdge->GetMaterialDir(material);
  // The two factors combine as signs: -1 and -1 give 1, -1 and 1 give -1.
  wall->SetMaterialDir(position * material);
  wall->GetProfile(profile);
  const HRESULT status = profile ? UpdateWallSketch(profile, frame, corners) : wall->SetProfile(CreateWallSketch(frame, corners));
  return FAILED(status) ? status : generator->UpdateInsertedFeature(generated);
}

ZELISpecObject_var ZELJov_WallOnEdge_BuildToolsImpl::CreateGeneratedWall() const
{
  const ZELIJov_Factory_var features = feature->GetFeatContainer();
  const ZELISpecObject_var wall = features->CreateWall(ZELIMechanicalFeature_var(feature)->GetPart(), 1);
  if (wall) generator->InsertInGeneratedFeatures(wall, nullptr);
  return wall;
}
