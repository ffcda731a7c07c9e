// What a wall on edges asks of its inputs before it is built.
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "foundation/src/SheetEdge.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/ModelTools.h"

HRESULT ZELJovNewWallOnEdge::CheckInputs()
{
  if (const HRESULT status = CheckEdges(); FAILED(status)) return status;
  ZELISpecObject_var edge;
  if (isMultiEdge) globalData->UpdateData(feature);
  else if (SUCCEEDED(feature->GetEdge(edge))) data->Read(feature, edge);
  return CheckOnKnowledgeParameters();
}

HRESULT ZELJovNewWallOnEdge::CheckEdges()
{
  ZELListValZELISpecObject_var edges;
  ZELISpecObject_var edge, plane;
  if (isMultiEdge) feature->GetEdgeList(edges);
  else if (SUCCEEDED(feature->GetEdge(edge))) edges.Append(edge);
  if (edges.Size() == 0) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");

  if (feature->IsAutomaticType()) feature->GetPlaneSupport(plane);
  for (const ZELISpecObject_var& reference : edges) {
    ZELBody_var body;
    ZELListPtrZELCell cells;
    if (reference) ZELSmModelTools::GetBodyFromSpec(reference, body);
    if (reference && !body) return AddSickFeature({reference});
    if (body) body->GetAllCells(cells, 1);
    if (cells.Size() != 1 || !feature->CheckEdgeCurveType(ZELEdge_var(cells[1]))) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
    int reason = 0;
    if (!plane || SUCCEEDED(feature->CheckEdgeAndPlaneSupport(reference, plane, reason))) continue;
    return reason == 0 ? AddSickFeature({plane}) : Fail(reason == 1 ? "ZELJovNewWallOnEdgeError_ERR_0220" : "ZELJovNewWallOnEdgeError_ERR_0300");
  }
  if (!isMultiEdge) return S_OK;
  unsigned char duplicate = 0;
  edge = nullptr;
  if (SUCCEEDED(feature->CheckEdgeSupport(edge, duplicate))) return S_OK;
  return Fail(edges.Size() == 1 ? "ZELJovNewWallOnEdgeError_ERR_0170" : "ZELJovNewWallOnEdgeError_ERR_0350");
}

HRESULT ZELJovNewWallOnEdge::CheckOnKnowledgeParameters()
{
  double angle = 0;
  const HRESULT status = feature->GetEffectiveAngle(angle);
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type = ZELIJovNewWallOnEdge::Automatic;
  feature->GetType(type);
  if (FAILED(status) && type == ZELIJovNewWallOnEdge::Automatic) return Fail("ZELJovNewWallOnEdgeError_ERR_0250");       // it is deleted
  if (FAILED(status) || type == ZELIJovNewWallOnEdge::Profile) return status;
  const double least = feature->IsWithBend() ? factory->GetResolution(1) * ZELRadianToDegree : 0;
  const bool isPossible = least > 0 ? angle > least && angle < 180 - least : angle >= 0 && angle <= 180;
  return isPossible ? status : Fail("ZELJovNewWallOnEdgeError_ERR_0230", {angle});
}

// Limits that the designer chose are checked by the outline that they leave.
HRESULT ZELJovNewWallOnEdge::CheckLengths(const ZELJovNewWallOnEdgeDataMembers& values)
{
  int heightType = 0;
  feature->GetHeightLimitType(heightType);
  const double smallest = values.GetSmallestLength();
  if (heightType == ZELIJovNewWallOnEdge::AfterLength && !values.hasHeightLimit && values.length < smallest + resolution)
    return Fail("ZELJovNewWallOnEdgeError_TooShort", {values.length, smallest});
  const double width = values.start.DistanceTo(values.end);
  if (!values.hasWidthLimit1 && !values.hasWidthLimit2 && width + values.widthOffset1 + values.widthOffset2 < resolution)
    return Fail("ZELJovNewWallOnEdgeError_NothingLeft", {values.widthOffset1, values.widthOffset2, width});
  return S_OK;
}

// A bend takes the place of the sheet's end, also on the skin against which the other sheet lies.
HRESULT ZELJovNewWallOnEdge::CheckTouchingSheet(const EdgeStrip& strip)
{
  if (!feature->IsWithBend() || !strip.side) return S_OK;
  const SheetEdge::Covered covered = SheetEdge::IsCoveredBehind(part, strip.side, strip.ends[0], strip.ends[1]);
  if (covered == SheetEdge::Covered::Wholly) return Fail("ZELJovNewWallOnEdgeError_TouchingSheet", {double(strip.number)});
  if (covered == SheetEdge::Covered::Not) return S_OK;
  return ReportOverlaps({ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "Touching_Warning_Message", {std::to_string(strip.number)})});
}
