#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeEdgeList.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeKeys.h"

using Keys = NewWallOnEdgeKeys;

NewWallOnEdgeEdgeList::NewWallOnEdgeEdgeList(const ZELBaseUnknown* wall) : feature(wall)
{
  const ZELJovAttributes attributes(feature);
  ZELISpecObject_var single, gap;
  ZELListValZELISpecObject_var edges;
  ZELRawCollint signs;
  attributes.Get(Keys::Edge, single);
  attributes.Get(Keys::EdgeList, edges);
  attributes.Get(Keys::GapValue, gap);
  attributes.Get(Keys::SwapLimitsList, signs);
  attributes.Get(Keys::SwapLimits, commonSign);
  isSingle = !gap;
  if (single) edges = {single};
  if (!commonSign) commonSign = -1;                        // never set

  for (int position = 1; position <= edges.Size(); ++position)
    if (edges[position]) places.push_back({edges[position], position <= signs.Size() ? signs[position] : commonSign});
}

HRESULT NewWallOnEdgeEdgeList::Store() const
{
  ZELListValZELISpecObject_var edges;
  ZELRawCollint signs;
  for (const Place& place : places) {
    if (isSingle && &place != &places.back()) continue;
    edges.Append(place.edge);
    signs.Append(place.sign);
  }
  const ZELJovAttributes attributes(feature);
  const HRESULT status = isSingle ? attributes.Set(Keys::Edge, edges.Size() ? edges[1] : nullptr) : attributes.Set(Keys::EdgeList, edges);
  return FAILED(status) ? status : attributes.Set(Keys::SwapLimitsList, signs);
}

NewWallOnEdgeEdgeList::Place* NewWallOnEdgeEdgeList::Find(const ZELISpecObject_var& edge)
{
  const auto found = std::ranges::find(places, edge, &Place::edge);
  return found == places.end() ? nullptr : &*found;
}

NewWallOnEdgeEdgeList::Place* NewWallOnEdgeEdgeList::At(int position)
{
  return position >= 1 && position <= static_cast<int>(places.size()) ? &places[position - 1] : nullptr;
}
