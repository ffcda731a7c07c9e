/*
 * Checks the edges and the angle of a wall and turns what is wrong into a message. The first
 * problem found ends a check: inputs.Fail or AddSickFeature reports it, and their status goes back
 * to the caller.
 */
#include "ZELJovDNewWallOnEdge/builds/WallChecks.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal/ModelTools.h"

HRESULT CheckEdges(const WallInputs& inputs)
{
  const ZELIJovNewWallOnEdge_var& feature = inputs.feature;
  const ZELListValZELISpecObject_var edges = inputs.tools->GetEdges();
  ZELISpecObject_var edge, plane;
  if (edges.Size() == 0) return inputs.Fail("ZELJovNewWallOnEdgeError_ERR_0170");

  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type = ZELIJovNewWallOnEdge::Automatic;
  feature->GetType(type);
  // The plane is filled for these two types only. For the others it stays null, and the comparison
  // of edge and plane below is skipped.
  if (type == ZELIJovNewWallOnEdge::Automatic) feature->GetPlaneSupport(plane);
  if (type == ZELIJovNewWallOnEdge::SketchBased) feature->GetWallProfile(plane);
  for (const ZELISpecObject_var& reference : edges) {
    ZELBody_var body;
    ZELListPtrZELCell cells;
    if (reference) ZELSmModelTools::GetBodyFromSpec(reference, body);
    if (reference && !body) return inputs.AddSickFeature({reference});
    if (body) body->GetAllCells(cells, 1);
    // Only a reference that is a ZELIMfRedge gets this message, with its place in the list. A null
    // reference has no cells and ends in ERR_0170 below.
    if (cells.Size() > 1 && ZELIMfRedge_var(reference))
      return inputs.Fail("ZELJovNewWallOnEdgeError_EdgeInPieces", {double(edges.Locate(reference))});
    if (cells.Size() != 1 || !feature->CheckEdgeCurveType(ZELEdge_var(cells[1]))) return inputs.Fail("ZELJovNewWallOnEdgeError_ERR_0170");
    int reason = 0;
    if (!plane || SUCCEEDED(feature->CheckEdgeAndPlaneSupport(reference, plane, reason))) continue;
    // For a sketch, reason 1 alone refuses the edge; with another reason the loop goes on to the
    // next edge.
    if (type == ZELIJovNewWallOnEdge::SketchBased && reason != 1) continue;
    // A reason still at 0 blames the plane itself, not the edge.
    if (reason == 0) return inputs.AddSickFeature({plane});
    return inputs.Fail(reason == 1 ? "ZELJovNewWallOnEdgeError_ERR_0220" : "ZELJovNewWallOnEdgeError_ERR_0300");
  }
  if (!feature->IsMultiEdge()) return S_OK;
  unsigned char duplicate = 0;
  if (SUCCEEDED(feature->CheckEdgeSupport(edge, duplicate))) return S_OK;
  return inputs.Fail(edges.Size() == 1 ? "ZELJovNewWallOnEdgeError_ERR_0170" : "ZELJovNewWallOnEdgeError_ERR_0350");
}

HRESULT CheckAngle(const WallInputs& inputs)
{
  const ZELIJovNewWallOnEdge_var& feature = inputs.feature;
  double angle = 0;
  const HRESULT status = feature->GetEffectiveAngle(angle);
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type = ZELIJovNewWallOnEdge::Automatic;
  feature->GetType(type);
  if (FAILED(status) && type == ZELIJovNewWallOnEdge::Automatic) return inputs.Fail("ZELJovNewWallOnEdgeError_ERR_0250");       // it is deleted
  if (FAILED(status) || type == ZELIJovNewWallOnEdge::Profile) return status;
  // The angle is in degrees, the resolution in radians. With a bend both limits are excluded: a
  // resolution of 0.01 gives about 0.57, so 0.5 and 179.5 are refused and 1 passes. Without a bend
  // 0 and 180 pass too.
  const double least = feature->IsWithBend() ? inputs.factory->GetResolution(1) * ZELRadianToDegree : 0;
  const bool isPossible = least > 0 ? angle > least && angle < 180 - least : angle >= 0 && angle <= 180;
  return isPossible ? status : inputs.Fail("ZELJovNewWallOnEdgeError_ERR_0230", {angle});
}
