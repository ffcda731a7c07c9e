#include "ZELJovDNewWallOnEdge/corners/SeparatedWalls.h"
#include "ZELJovDNewWallOnEdge/corners/BendCorners.h"
#include "ZELJovDNewWallOnEdge/corners/WallFoot.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"

namespace {

// Straight lines in a row. What stays lies in a direction from the first of them.
struct NewBorder
{
  std::vector<ZELMathPoint> corners;
  ZELMathVector keptSide;
};

HRESULT CutSkin(ZELJovWorkingBody& skin, std::vector<NewBorder> borders)
{
  if (borders.empty()) return S_OK;
  const std::optional<ZELMathPlane> plane = FindPlaneOf(skin);
  if (!plane) return E_FAIL;
  const ZELGeoFactory_var factory = skin->GetFactory();
  const ZELJovWorkingBody tool(factory->CreateBody());
  for (auto& [corners, keptSide] : borders) {
    if ((plane->GetNormal() ^ (corners[1] - corners[0])) * keptSide < 0) std::ranges::reverse(corners);
    for (std::size_t line = 1; line < corners.size(); ++line) {
      const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopLine(factory, {}, corners[line - 1], corners[line]));
      draw->Run();
      tool->AddDomain(ZELJovWorkingBody(draw->GetResult())->GetDomain(1));
    }
  }
  const std::unique_ptr<ZELTopOperator> cut(ZELCreateTopSplitShell(factory, {}, skin.Get(), tool.Get(), ZELSplitSide::Left, 0));
  cut->Run();
  skin = cut->GetResult();
  return skin ? S_OK : E_FAIL;
}

}

// A strip that lengthens the part ends where the bend begins. Where that meets the bend of a neighbour, the wall has no foot beside it.
HRESULT SeparateWalls(const WallInputs& inputs, std::vector<EdgeStrip>& strips)
{
  constexpr double far = ZELSurface::DefaultLimit, clearOfBend = 0.01;         // so far above a bend a single wall does not stand on it
  if (!inputs.feature->IsWithBend()) return S_OK;
  if (const HRESULT status = FindBendCorners(inputs, strips); FAILED(status)) return status;
  for (EdgeStrip& strip : strips) {
    const ZELJovNewWallOnEdgeDataMembers& values = *inputs.tools->GetData(strip.number);
    const ZELMathDirection along = strip.GetAlong();
    if (strip.extension) {
      const ZELMathPoint onSkin = strip.ends[0] - values.upwards * (strip.isOpposite ? inputs.thickness : 0);
      const ZELMathPoint begin = onSkin + values.outwards * (strip.length - values.GetSetback());
      const NewBorder border{{begin - along * far, begin + along * far}, -values.outwards};
      if (const HRESULT status = CutSkin(strip.extension, {border}); FAILED(status)) return status;
    }

    const std::optional<WallFoot> foot = WallFoot::Of(strip, values);
    if (!foot) continue;
    const ZELMathDirection& up = foot->GetWayUp();
    std::vector<NewBorder> borders;
    for (const int end : {0, 1}) {
      const ZELMathDirection out = strip.GetOutwards(end);
      std::optional<BendCrossing>& crossing = strip.crossings[end];
      if (crossing && !foot->GoesBeyond(crossing->place, out)) crossing.reset();         // only a long end gets there
      if (!crossing) continue;
      const ZELMathPoint place = foot->GetEndOfBend(crossing->place) + up * (strip.extension ? 0 : clearOfBend);
      borders.push_back({{place - up * far, place, place + out * far}, -out});
    }
    if (const HRESULT status = CutSkin(strip.wall, borders); FAILED(status)) return status;
  }
  return S_OK;
}
