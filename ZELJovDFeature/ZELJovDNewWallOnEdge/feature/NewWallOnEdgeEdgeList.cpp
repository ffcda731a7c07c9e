#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeEdgeList.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeKeys.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include <span>

using Keys = NewWallOnEdgeKeys;

namespace {

// From these a wall is made at an edge of the sheet: the edge itself and the narrow face beside it, by their oldest names. They are known also
// when the edge is gone.
struct Origin
{
  ZELMfName *edge = nullptr, *side = nullptr;
  bool operator==(const Origin&) const = default;
};

Origin OriginAt(const ZELISpecObject_var& edge)
{
  ZELListPtrZELMfName names, faces;
  ZELMfBRepServices::GetNames(edge, names);
  const auto border = std::ranges::find_if(names, &ZELMfName::IsBorder);
  if (border != names.end()) (*border)->GetComponents(faces);
  for (ZELMfName* const face : faces) {
    ZELListPtrZELMfName from;
    face->GetComponents(from);
    if (from.Size() && from[1]->GetDimension() == 1) return {names[1], face};      // a skin is made from a face
  }
  return {};
}

std::vector<Origin> OriginsAt(std::span<const NewWallOnEdgeEdgeList::Place> places)
{
  std::vector<Origin> origins;
  for (const NewWallOnEdgeEdgeList::Place& place : places) origins.push_back(OriginAt(place.edge));
  return origins;
}

// When one edge has come in place of another, what stands on the wall goes along: the wall is named after the narrow face beside its edge. Only
// when two edges of the feature share such a face it stays, or it could not be told from what stands on the other wall.
void TakeAlong(const ZELISpecObject_var& wall, std::vector<Origin> before, std::vector<Origin> after)
{
  std::vector<Origin> others;
  std::ranges::copy_if(before, std::back_inserter(others), [&](const Origin& origin) { return std::ranges::count(after, origin) > 0; });
  for (std::vector<Origin>* const origins : {&before, &after})
    std::erase_if(*origins, [&](const Origin& origin) { return std::ranges::count(others, origin) > 0; });
  if (before.size() != 1 || after.size() != 1) return;
  const auto [oldEdge, oldSide] = before[0];
  const auto [edge, side] = after[0];
  const auto isShared = [&](const Origin& other) { return other.side == oldSide || other.side == side; };
  if (!oldSide || !side || std::ranges::any_of(others, isShared)) return;
  const auto moved = ZELMfBRepServices::FollowSuccessors({{oldEdge, edge}, {oldSide, side}}, wall->GetFeatContainer(), wall);
  for (const ZELIMfBRep_var reference : moved) reference->StartAt({});         // the border of another sheet may run the other way
}

}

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
  const std::span kept = std::span(places).last(isSingle ? std::min<std::size_t>(places.size(), 1) : places.size());
  ZELListValZELISpecObject_var edges;
  ZELRawCollint signs;
  for (const Place& place : kept) {
    edges.Append(place.edge);
    signs.Append(place.sign);
  }
  const std::vector<Origin> before = OriginsAt(NewWallOnEdgeEdgeList(feature).places);
  const ZELJovAttributes attributes(feature);
  const HRESULT status = isSingle ? attributes.Set(Keys::Edge, edges.Size() ? edges[1] : nullptr) : attributes.Set(Keys::EdgeList, edges);
  if (FAILED(status)) return status;
  TakeAlong(ZELISpecObject_var(feature), before, OriginsAt(kept));
  return attributes.Set(Keys::SwapLimitsList, signs);
}

NewWallOnEdgeEdgeList::Place* NewWallOnEdgeEdgeList::Find(const ZELISpecObject_var& edge)
{
  auto found = std::ranges::find(places, edge, &Place::edge);
  if (found == places.end())
    found = std::ranges::find_if(places, [&](const Place& place) {
      const ZELIMfBRep_var reference = place.edge;
      return reference && reference->IsSame(edge);
    });
  return found == places.end() ? nullptr : &*found;
}

NewWallOnEdgeEdgeList::Place* NewWallOnEdgeEdgeList::At(int position)
{
  return position >= 1 && position <= static_cast<int>(places.size()) ? &places[position - 1] : nullptr;
}
