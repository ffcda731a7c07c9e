// A wall whose outline the designer draws.
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdgeOperator.h"
#include "sheet-metal/ModelTools.h"

HRESULT ZELJovNewWallOnEdge::SetSketch(ZELJovNewWallOnEdgeOperator& draw)
{
  if (FAILED(feature->GetWallProfile(profile.element)) || !profile.element) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(profile.element, profile.drawn);
  if (!profile.drawn) return AddSickFeature({profile.element});
  int reason = 0;
  if (FAILED(tools->SketchIsOnTheValidSide(strips.front().reference, profile.element, reason)))
    return FailOnProfile(reason == 2 ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  if (FAILED(tools->SketchHaveAutoIntersection(profile.element))) return FailOnProfile("ZELJovNewWallOnEdgeError_ERR_0280");
  ZELMathTransformation placement;
  if (const HRESULT status = tools->ComputeTransfoOfProfileToPlane(placement); FAILED(status)) return status;
  draw.SetWallProfile(profile.drawn, placement);
  return S_OK;
}
