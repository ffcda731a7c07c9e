#include "ZELJovDNewWallOnEdge/corners/WallFoot.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include <algorithm>

std::optional<ZELMathPlane> FindPlaneOf(const ZELBody_var& skin)
{
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  const ZELPlane_var surface = faces.Size() ? PlaneOf(faces[1]) : nullptr;
  if (!surface) return {};
  short orientation = 1;
  skin->GetOrientation(faces[1], orientation);
  const ZELMathPlane plane = surface->GetMathPlane();
  return ZELMathPlane(plane.GetOrigin(), plane.GetNormal() * orientation);
}

std::optional<WallFoot> WallFoot::Of(const EdgeStrip& strip, const ZELJovNewWallOnEdgeDataMembers& values)
{
  const std::optional<ZELMathPlane> plane = FindPlaneOf(strip.wall);
  if (!plane) return {};
  WallFoot foot;
  foot.plane = *plane;
  const ZELMathVector across = plane->GetNormal() ^ strip.GetAlong();
  foot.up = across * ((across * values.upwards) * (strip.isRisen ? 1 : -1));
  foot.height = strip.radius * std::abs(plane->GetNormal() * values.outwards);
  for (ZELCell* const edge : CellsOf(strip.wall, 1)) {
    ZELVertex_var first, last;
    if (FAILED(ZELEdge_var(edge)->GetVertices(first, last)) || !first || !last) continue;        // a hole
    foot.borders.push_back({PointOf(first), PointOf(last)});
  }
  return foot;
}

ZELMathPoint WallFoot::GetEndOfBend(const ZELMathPoint& begin) const
{
  return begin - plane.GetNormal() * plane.DistanceTo(begin) + up * height;
}

bool WallFoot::Reaches(const ZELMathPoint& begin, const ZELMathDirection& along) const
{
  return GoesBeyond(begin - along * (2 * ZELGetDefaultTolerance().GetLength()), along);
}

bool WallFoot::GoesBeyond(const ZELMathPoint& begin, const ZELMathDirection& along) const
{
  const double resolution = ZELGetDefaultTolerance().GetLength();
  const ZELMathPoint place = GetEndOfBend(begin);
  return std::ranges::any_of(borders, [&](const auto& border) {
    double from = 0, to = 1;                               // the piece of the border that lies beyond, and below the bend's end
    for (const ZELMathDirection& direction : std::array<ZELMathDirection, 2>{along, -up}) {
      const double atStart = (border[0] - place) * direction - resolution, atEnd = (border[1] - place) * direction - resolution;
      if (atStart <= 0 && atEnd <= 0) return false;
      if (atStart <= 0) from = std::max(from, atStart / (atStart - atEnd));
      if (atEnd <= 0) to = std::min(to, atStart / (atStart - atEnd));
    }
    return from < to;
  });
}
