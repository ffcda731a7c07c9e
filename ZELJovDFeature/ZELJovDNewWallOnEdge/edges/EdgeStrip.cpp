/*
 * Compares strips by the ends of their edges, to tell which ends meet and in what kind of corner,
 * and holds the two bend ends in the strip's order. Read must succeed before GetReliefDepth, which
 * dereferences both ends.
 */
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"

ZELListPtrZELBody EdgeStrip::GetLimitLines() const
{
  ZELListPtrZELBody lines;
  for (const ZELJovWorkingBody& line : limitLines) lines.Append(line.Get().Get());
  return lines;
}

std::vector<ZELMathPoint> EdgeStrip::GetCorners() const
{
  std::vector<ZELMathPoint> corners;
  for (const std::optional<BendCrossing>& crossing : crossings)
    if (crossing && !crossing->isInner) corners.push_back(crossing->place);
  return corners;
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
  // The neighbour's direction leads to the shared corner, so a negative product means that it runs
  // on outwards from there. With outwards (0, 1) and a neighbour from (10, 0) to (10, 5) it is -5:
  // an inner corner.
  return ends[end].DistanceTo(neighbour.ends[other]) < ZELGetDefaultTolerance().GetLength() && neighbour.GetOutwards(other) * outwards < 0;
}

HRESULT BendEnds::Read(const ZELIJovNewWallOnEdge_var& feature, const EdgeStrip& strip)
{
  ZELListPtrZELSmExtremity chosen;
  const HRESULT status = feature->GetSmExtremities(chosen);
  // Takes ownership first, so that the early return and a choice replaced below release their
  // objects.
  std::vector<std::unique_ptr<ZELSmExtremity>> owned(chosen.begin(), chosen.end());
  if (owned.size() != 2) return FAILED(status) ? status : E_FAIL;
  for (const int end : {0, 1}) {
    if (strip.goesOn[end]) ends[end] = std::make_unique<ZELSmMinExtremity>();
    else ends[end] = std::move(owned[end]);
  }
  return S_OK;
}

double BendEnds::GetReliefDepth() const { return std::max(ends[0]->GetRelief().radial, ends[1]->GetRelief().radial); }

ZELListPtrZELSmExtremity BendEnds::Arrange(const EdgeStrip& strip, const ZELMathVector& axis) const
{
  const int first = strip.GetEndTowards(axis);
  // The list only borrows the ends, so it must not outlive this object.
  return {ends[first].get(), ends[1 - first].get()};
}
