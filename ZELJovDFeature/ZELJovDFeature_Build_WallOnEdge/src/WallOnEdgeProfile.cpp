// The corners of the wall's profile: a strip along the edge, between two limits.
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "ZELJovDFeature_Model_WallOnEdge/src/WallOnEdgeHeights.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELPlacement.h"
#include <algorithm>
#include <cmath>

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::ComputeProfilePoints(const ZELMathAxis& frame, Corners& corners) const
{
  ZELMathPoint start, end;
  if (const HRESULT status = wallOnEdge->GetEdgeExtremities(edge, start, end); FAILED(status)) return status;
  double height;
  if (const HRESULT status = ComputeHeight(height); FAILED(status)) return status;

  // The frame tells which end is which: the edge itself may be turned round by any change of the part.
  const auto [left, right] = std::minmax({(start - frame.GetOrigin()) * frame.GetFirstDirection(),
                                          (end - frame.GetOrigin()) * frame.GetFirstDirection()});
  const double foot = ComputeFoot();
  corners = {Corner{left, foot}, {right, foot}, {right, height}, {left, height}};
  if (const HRESULT status = LimitSide(1, frame, corners[0], corners[3]); FAILED(status)) return status;
  if (const HRESULT status = LimitSide(2, frame, corners[1], corners[2]); FAILED(status)) return status;
  if (std::min(corners[1][0] - corners[0][0], corners[2][0] - corners[3][0]) > factory->GetResolution(0)) return S_OK;

  double limits[2];
  for (const short side : {1, 2}) wallOnEdge->GetLimit(limits[side - 1], side);
  return Fail("ZELJovD_WallOnEdge_Error_ERR_0015", {limits[0], limits[1]});
}

// Puts a side on its plane, when it has one, and then inwards by its limit, which is measured across the side.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::LimitSide(short side, const ZELMathAxis& frame, Corner& low, Corner& high) const
{
  int mode = 0;
  wallOnEdge->GetRefLimit(mode, side);
  if (mode == ZELIJov_WallOnEdge::AtPlane) {
    ZELISpecObject_var plane;
    wallOnEdge->GetRefPlane(plane, side);
    if (const HRESULT status = LimitSideOnPlane(frame, plane, low, high); FAILED(status)) return status;
  }
  double limit = 0;
  wallOnEdge->GetLimit(limit, side);
  const double slope = (high[0] - low[0]) / (high[1] - low[1]), inwards = side == 1 ? 1 : -1;
  for (Corner* const corner : {&low, &high}) (*corner)[0] += inwards * limit * std::hypot(1, slope);
  return S_OK;
}

// The wall begins at the edge. When it leans outwards and its sheet lies on the other side of the profile, a bend touches it below the
// edge, down to the plane of the part's other skin.
double ZELJov_WallOnEdge_BuildToolsImpl::ComputeFoot() const
{
  const std::optional<Leaning> wall = FindLeaning();
  return wall && wall->position != wall->material ? -wall->GetDepth() : 0;
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::ComputeHeight(double& height) const
{
  double thickness, length;
  ZELSmModelTools::GetPartThickness(feature, thickness);
  if (const HRESULT status = wallOnEdge->GetLength(length); FAILED(status)) return status;
  int reference;
  bool hasClearance;
  wallOnEdge->GetReference(reference);
  wallOnEdge->GetClearance(hasClearance);

  const WallOnEdgeHeights heights(wallOnEdge, thickness);
  const bool isOfProfile = reference == ZELIJov_WallOnEdge::LengthOfProfile;
  height = isOfProfile ? length : heights.GetProfileLength(length);
  double radius, least = 0;
  const bool hasBend = GetBendRadius(radius);
  if (hasBend && !hasClearance) least = heights.GetProfileLength(heights.GetHeightOfBend(radius));
  if (height > least + factory->GetResolution(0)) return S_OK;

  if (!hasBend || !hasClearance) return Fail("ZELJovD_WallOnEdge_Error_ERR_0014", {length, isOfProfile ? least : heights.GetHeight(least)});
  height = -radius;                                        // only the bend is left
  return S_OK;
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::LimitSideOnPlane(const ZELMathAxis& frame, const ZELISpecObject_var& element, Corner& low,
                                                           Corner& high) const
{
  const std::optional<ZELSupportPlane> plane = element ? ZELFindPlane(element, {}) : std::nullopt;
  if (!plane) return Fail("ZELJovD_WallOnEdge_Error_ERR_0011");
  const double tolerance = ZELGetDefaultTolerance().GetToleranceValue();
  const ZELMathVector along = frame.GetFirstDirection(), upwards = frame.GetSecondDirection();
  for (Corner* const corner : {&low, &high}) {
    auto& [u, v] = *corner;
    if (plane->frame.Intersect({frame.GetOrigin() + v * upwards, along}, tolerance, u) != 1) return Fail("ZELJovD_WallOnEdge_Error_ERR_0012");
  }
  return S_OK;
}
