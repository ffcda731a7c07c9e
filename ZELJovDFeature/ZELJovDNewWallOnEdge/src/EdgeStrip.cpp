#include "ZELJovDNewWallOnEdge/src/EdgeStrip.h"

ZELListPtrZELBody EdgeStrip::GetLimitLines() const
{
  ZELListPtrZELBody lines;
  for (const ZELJovWorkingBody& line : limitLines) lines.Append(line.Get().Get());
  return lines;
}

HRESULT BendEnds::Read(const ZELIJovNewWallOnEdge_var& feature, const EdgeStrip& strip)
{
  ZELListPtrZELSmExtremity chosen;
  const HRESULT status = feature->GetSmExtremities(chosen);
  std::vector<std::unique_ptr<ZELSmExtremity>> owned(chosen.begin(), chosen.end());
  if (owned.size() != 2) return FAILED(status) ? status : E_FAIL;
  for (const int end : {0, 1}) {
    if (strip.goesOn[end]) ends[end] = std::make_unique<ZELSmMinExtremity>();
    else ends[end] = std::move(owned[end]);
  }
  return S_OK;
}

ZELListPtrZELSmExtremity BendEnds::Arrange(const EdgeStrip& strip, const ZELMathVector& axis) const
{
  const int first = axis * strip.GetAlong() > 0 ? 1 : 0;
  return {ends[first].get(), ends[1 - first].get()};
}
