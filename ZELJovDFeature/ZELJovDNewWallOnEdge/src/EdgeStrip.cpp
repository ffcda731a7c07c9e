/*
 * Settles how the bend at an edge ends on either side. BendEnds first reads the two ends chosen in
 * the feature, then EndAtNeighbours replaces them where the strip has recorded a corner or a stop,
 * and Arrange hands them out in the order of the bend's axis. Read has to succeed first, as the
 * other methods use both ends untested.
 */
#include "ZELJovDNewWallOnEdge/src/EdgeStrip.h"

ZELListPtrZELBody EdgeStrip::GetLimitLines() const
{
  ZELListPtrZELBody lines;
  for (const ZELJovWorkingBody& line : limitLines) lines.Append(line.Get().Get());
  return lines;
}

int EdgeStrip::GetEndAt(const EdgeStrip& neighbour) const
{
  const auto getDistance = [&](const ZELMathPoint& end) {
    return std::min(end.DistanceTo(neighbour.ends[0]), end.DistanceTo(neighbour.ends[1]));
  };
  return getDistance(ends[1]) < getDistance(ends[0]) ? 1 : 0;
}

bool EdgeStrip::MeetsInInnerCorner(const EdgeStrip& neighbour, const ZELMathDirection& outwards) const
{
  const int end = GetEndAt(neighbour), other = neighbour.GetEndAt(*this);
  return ends[end].DistanceTo(neighbour.ends[other]) < ZELGetDefaultTolerance().GetLength() && neighbour.GetOutwards(other) * outwards < 0;
}

HRESULT BendEnds::Read(const ZELIJovNewWallOnEdge_var& feature, const EdgeStrip& strip)
{
  ZELListPtrZELSmExtremity chosen;
  const HRESULT status = feature->GetSmExtremities(chosen);
  // Takes ownership before the count is tested, so the ends are freed on failure too.
  std::vector<std::unique_ptr<ZELSmExtremity>> owned(chosen.begin(), chosen.end());
  if (owned.size() != 2) return FAILED(status) ? status : E_FAIL;
  for (const int end : {0, 1}) {
    if (strip.goesOn[end]) ends[end] = std::make_unique<ZELSmMinExtremity>();
    else ends[end] = std::move(owned[end]);
  }
  return S_OK;
}

void BendEnds::EndAtNeighbours(const EdgeStrip& strip)
{
  for (const int end : {0, 1}) {
    const bool hasRelief = ends[end]->GetRelief().axial > 0;
    // A corner with a neighbour comes first. A stop counts only without a relief, and inner
    // corners and feet only if neither applies.
    if (const std::optional<ZELMathPoint>& corner = strip.corners[end] || hasRelief ? strip.corners[end] : strip.stops[end])
      ends[end] = std::make_unique<ZELSmCornerExtremity>(*corner, ends[end]->GetLine());
    else if (strip.innerCorners[end])
      ends[end] = std::make_unique<ZELSmInnerCornerExtremity>(*strip.innerCorners[end], strip.isRisen ? 2 : 1, ends[end]->GetRelief());
    else if (strip.feet[end] && !hasRelief && ends[end]->GetLine() == ZELSmExtremity::Line::Shorter)
      ends[end] = std::make_unique<ZELSmCornerExtremity>(*strip.feet[end]);
  }
}

double BendEnds::GetReliefDepth() const { return std::max(ends[0]->GetRelief().radial, ends[1]->GetRelief().radial); }

bool BendEnds::MayBeLonger() const
{
  return std::ranges::any_of(ends, [](const auto& end) { return end->GetLine() != ZELSmExtremity::Line::Shorter; });
}

ZELListPtrZELSmExtremity BendEnds::Arrange(const EdgeStrip& strip, const ZELMathVector& axis) const
{
  const int first = axis * strip.GetAlong() > 0 ? 1 : 0;
  // The pointers still belong to this object, which must outlive their use.
  return {ends[first].get(), ends[1 - first].get()};
}
