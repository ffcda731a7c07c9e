#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"

HRESULT ZELJovNewWallOnEdgeExplode::GetMinDistBetweenEdges(ZELEdge_var first, ZELEdge_var second, double& distance)
{
  if (!first || !second) return E_FAIL;
  ZELVertex_var start, end, point;
  if (FAILED(first->GetVertices(start, end)) || FAILED(second->GetVertices(&point, nullptr)) || !start || !end || !point) return E_FAIL;
  distance = ZELMathLine(start->GetPoint()->GetMathPoint(), end->GetPoint()->GetMathPoint()).DistanceTo(point->GetPoint()->GetMathPoint());
  return S_OK;
}
