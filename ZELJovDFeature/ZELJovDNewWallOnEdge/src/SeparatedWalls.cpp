// The walls of a feature as single features draw them to give the same part: one after the other, each with a bend of its own.
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"

namespace {

constexpr double kClear = 0.01;                            // so far above a bend a wall does not stand on it

double Resolution() { return ZELGetDefaultTolerance().GetLength(); }

// Whether the skin has a part beyond a place in both directions.
bool GoesBeyond(const ZELBody_var& skin, const ZELMathPoint& place, const ZELMathDirection& along, const ZELMathDirection& onwards)
{
  ZELListPtrZELCell edges;
  skin->GetAllCells(edges, 1);
  return std::ranges::any_of(edges, [&](ZELCell* edge) {
    ZELVertex_var first, last;
    ZELEdge_var(edge)->GetVertices(first, last);
    const ZELMathVector start = first->GetPoint()->GetMathPoint() - place, end = last->GetPoint()->GetMathPoint() - place;
    double from = 0, to = 1;                               // the piece of the edge that lies there
    for (const ZELMathDirection& direction : {along, onwards}) {
      const double atStart = start * direction - Resolution(), atEnd = end * direction - Resolution();
      if (atStart <= 0 && atEnd <= 0) return false;
      if (atStart <= 0) from = std::max(from, atStart / (atStart - atEnd));
      if (atEnd <= 0) to = std::min(to, atStart / (atStart - atEnd));
    }
    return from < to;
  });
}

// Straight lines in a row. What stays lies in a direction from the first of them.
struct NewBorder
{
  std::vector<ZELMathPoint> corners;
  ZELMathVector keptSide;
};

HRESULT CutSkin(ZELJovWorkingBody& skin, std::vector<NewBorder> borders)
{
  if (borders.empty()) return S_OK;
  ZELListPtrZELCell faces;
  skin->GetAllCells(faces, 2);
  short orientation = 1;
  skin->GetOrientation(faces[1], orientation);
  const ZELMathVector normal = ZELPlane_var(ZELFace_var(faces[1])->GetSurface()->GetSupport())->GetMathPlane().GetNormal() * orientation;

  const ZELGeoFactory_var factory = skin->GetFactory();
  const ZELJovWorkingBody tool(factory->CreateBody());
  for (auto& [corners, keptSide] : borders) {
    if ((normal ^ (corners[1] - corners[0])) * keptSide < 0) std::ranges::reverse(corners);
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

std::vector<ZELMathPoint> ZELJovNewWallOnEdge::GetCornersOfEdge(int edge) const
{
  std::vector<ZELMathPoint> corners;
  for (const std::optional<ZELMathPoint>& corner : strips[edge - 1].corners)
    if (corner) corners.push_back(*corner);
  return corners;
}

// A strip that lengthens the part ends where the bend begins. Where that meets the bend of a neighbour, the wall has no foot beside it.
HRESULT ZELJovNewWallOnEdge::SeparateWalls()
{
  constexpr double far = ZELSurface::DefaultLimit;
  if (!feature->IsWithBend()) return S_OK;
  if (const HRESULT status = FindCorners(); FAILED(status)) return status;
  for (EdgeStrip& strip : strips) {
    const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
    const ZELMathDirection along = strip.GetAlong();
    if (strip.extension) {
      const ZELMathPoint onSkin = strip.ends[0] - values.upwards * (strip.isOpposite ? thickness : 0);
      const ZELMathPoint begin = onSkin + values.outwards * (strip.length - values.GetSetback());
      const NewBorder border{{begin - along * far, begin + along * far}, -values.outwards};
      if (const HRESULT status = CutSkin(strip.extension, {border}); FAILED(status)) return status;
    }

    ZELListPtrZELCell faces;
    strip.wall->GetAllCells(faces, 2);
    const ZELPlane_var surface = ZELFace_var(faces[1])->GetSurface()->GetSupport();
    if (!surface) continue;
    const ZELMathPlane plane = surface->GetMathPlane();
    const ZELMathVector across = plane.GetNormal() ^ along;
    const ZELMathDirection up = across * ((across * values.upwards) * (strip.isRisen ? 1 : -1));
    const double height = strip.radius * std::abs(plane.GetNormal() * values.outwards) + (strip.extension ? 0 : kClear);
    std::vector<NewBorder> borders;
    for (const int end : {0, 1}) {
      if (!strip.corners[end]) continue;
      const ZELMathPoint& corner = *strip.corners[end];
      const ZELMathDirection out = strip.GetOutwards(end);
      const ZELMathPoint place = corner - plane.GetNormal() * plane.DistanceTo(corner) + up * height;  // the bend ends there on the wall
      if (GoesBeyond(strip.wall, place, out, -up)) borders.push_back({{place - up * far, place, place + out * far}, -out});
    }
    if (const HRESULT status = CutSkin(strip.wall, borders); FAILED(status)) return status;
  }
  return S_OK;
}
