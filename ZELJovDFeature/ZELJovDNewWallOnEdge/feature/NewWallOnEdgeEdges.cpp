// The edges on which the wall stands, and where each of them starts.
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeEdgeList.h"
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/GivenElements.h"

HRESULT ZELEJovNewWallOnEdge::SetEdge(const ZELISpecObject_var& edge)
{
  return ChangePlace([&] {
    NewWallOnEdgeEdgeList list(this);
    // The edge goes to the end because Store keeps the last place of a feature on a single edge.
    // There it replaces the old edge; on a feature with a list it is one more. A null edge empties
    // the list.
    if (edge) list.places.push_back({edge, list.commonSign});
    else list.places.clear();
    return list.Store();
  });
}

HRESULT ZELEJovNewWallOnEdge::GetEdge(ZELISpecObject_var& edge)
{
  NewWallOnEdgeEdgeList list(this);
  edge = list.At(1) ? list.At(1)->edge : nullptr;
  ZELSmNewWallOnEdgeType type = Automatic;
  GetType(type);
  // With several edges a Profile wall answers with edges[1] of the chain that FindChain yields,
  // not with the first stored edge. Without a chain the first stored one stays.
  if (type == Profile && list.places.size() > 1)
    if (const auto chain = ZELJovNewWallOnEdgeBuildTools(this).FindChain()) edge = chain->edges[1];
  return edge ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::GetEdgeList(ZELListValZELISpecObject_var& edges)
{
  ZELJovAttributes(this).Get(Keys::EdgeList, edges);
  edges.RemoveNulls();
  return edges.Size() ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::SetEdgeList(const ZELListValZELISpecObject_var& edges)
{
  // An empty list or one with a null in it is refused before anything changes. To clear the edges,
  // pass null to SetEdge.
  if (!edges.Size() || edges.Locate({})) return E_FAIL;
  return ChangePlace([&] {
    NewWallOnEdgeEdgeList old(this), list = old;
    list.places.clear();
    for (const ZELISpecObject_var& edge : edges) {
      // An edge that was there before keeps its sign wherever it now stands; a new one takes the
      // common sign. With A at 1, B at -1 and common sign 1, the list C, B gives C 1 and B -1.
      const NewWallOnEdgeEdgeList::Place* const known = old.Find(edge);
      list.places.push_back({edge, known ? known->sign : old.commonSign});
    }
    return list.Store();
  });
}

HRESULT ZELEJovNewWallOnEdge::RemoveEdge(const ZELISpecObject_var& edge)
{
  NewWallOnEdgeEdgeList list(this);
  const NewWallOnEdgeEdgeList::Place* const place = list.Find(edge);
  if (!place) return E_FAIL;
  // This must be a copy: place points into list.places, and erasing moves or destroys what it
  // points to.
  const ZELISpecObject_var own = place->edge;              // the caller may have that of another feature
  std::erase_if(list.places, [&](const NewWallOnEdgeEdgeList::Place& each) { return each.edge == own; });
  if (const HRESULT status = list.Store(); FAILED(status)) return status;
  // Only after Store has succeeded, since until then the wall's attributes still refer to this
  // edge.
  ZELMfDeleteUnused(own);
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetSheetMetalFeatureOfElement(const ZELISpecObject_var& element, ZELISpecObject_var& feature)
{
  feature = ZELJovOwnerOf(element);
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetSwapLimits(short& sign)
{
  // Never 0: the list turns a sign that was never set into -1, so such a wall counts as swapped.
  sign = static_cast<short>(NewWallOnEdgeEdgeList(this).commonSign);
  return ZELISpecObject_var(this) ? S_OK : E_FAIL;
}

bool ZELEJovNewWallOnEdge::AreLimitsSwapped()
{
  return ZELISpecObject_var(this) && NewWallOnEdgeEdgeList(this).commonSign == -1;
}

HRESULT ZELEJovNewWallOnEdge::InvertSwapLimits()
{
  NewWallOnEdgeEdgeList list(this);
  const short sign = list.commonSign == -1 ? 1 : -1;
  // The signs are not flipped one by one but all set to the opposite of the common sign. With
  // common sign -1 and edges at -1 and 1, both edges end at 1.
  for (NewWallOnEdgeEdgeList::Place& place : list.places) place.sign = sign;
  if (const HRESULT status = list.Store(); FAILED(status)) return status;
  SetOverrideSwapLimit(0);
  return SetSwapLimits(sign);
}

HRESULT ZELEJovNewWallOnEdge::SetSwapLimitsList(const int& edge, short sign)
{
  NewWallOnEdgeEdgeList list(this);
  if (!list.At(edge)) return E_FAIL;
  list.At(edge)->sign = sign;
  return list.Store();
}

HRESULT ZELEJovNewWallOnEdge::GetSwapLimitsList(const int& edge, short& sign)
{
  NewWallOnEdgeEdgeList list(this);
  if (!list.At(edge)) return E_FAIL;
  sign = static_cast<short>(list.At(edge)->sign);
  return S_OK;
}

bool ZELEJovNewWallOnEdge::AreEdgeLimitsSwapped(int edge)
{
  NewWallOnEdgeEdgeList list(this);
  return list.At(edge) && list.At(edge)->sign == -1;
}

// The other edges stay as they are.
HRESULT ZELEJovNewWallOnEdge::InvertSwapLimit(const int& edge)
{
  NewWallOnEdgeEdgeList list(this);
  if (!list.At(edge)) return E_FAIL;
  int isOverridden;
  GetOverrideSwapLimit(isOverridden);
  // While no single edge has been set apart, the common sign is what counts, so it is first
  // written to each edge. Otherwise older signs in the list would come to light.
  if (isOverridden != 1)
    for (NewWallOnEdgeEdgeList::Place& place : list.places) place.sign = list.commonSign;
  // With common sign -1 on three edges, inverting the second stores -1, 1, -1. The common sign can
  // then be set to 1 below, because the edges now have signs of their own.
  list.At(edge)->sign *= -1;
  if (const HRESULT status = list.Store(); FAILED(status)) return status;
  SetOverrideSwapLimit(1);
  return SetSwapLimits(1);
}
