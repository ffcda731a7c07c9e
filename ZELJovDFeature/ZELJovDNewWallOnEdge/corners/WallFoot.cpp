/*
 * Tells how far the lower part of a wall reaches along its edge, and so whether it comes up
 * against a given point of a bend. WallFoot::Of takes the plane, the way up and the borders from a
 * strip. The queries carry a point where the bend begins over to the wall and compare it with the
 * borders below, with positions along the edge measured from the plane's origin.
 */
#include "ZELJovDNewWallOnEdge/corners/WallFoot.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include <algorithm>

std::optional<ZELMathPlane> FindPlaneOf(const ZELBody_var& skin)
{
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  // The first face stands for the whole skin; a skin without faces gives nothing.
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
  // The product turns `across` to the side of `upwards`, or away from it for a strip that is not
  // risen.
  foot.up = across * ((across * values.upwards) * (strip.isRisen ? 1 : -1));
  foot.edge = values.start;
  foot.outwards = values.outwards;
  // Radius 3, thickness 2 and angle 90 give 4 * 1.571, about 6.28.
  foot.lengthOfBend = (values.bendRadius + values.thickness / 2) * (180 - values.angle) * ZELDegreeToRadian;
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
  const double resolution = ZELGetDefaultTolerance().GetLength();
  const ZELMathPoint endOfBend = GetEndOfBend(begin);
  // With 10 from the beginning of the bend to the part's edge and a bend of 6.28, another 3.72 of
  // the wall lies beside the part and is looked at too.
  const double reach = GetReach(endOfBend, along), besidePart = (edge - begin) * outwards - lengthOfBend;
  // A wall that ends exactly at the point reaches it, but does not go beyond it in GoesBeyond.
  if (reach > (begin - plane.GetOrigin()) * along - resolution) return true;
  return besidePart > 0 && GetReach(endOfBend + up * besidePart, along) > reach + resolution;
}

bool WallFoot::GoesBeyond(const ZELMathPoint& begin, const ZELMathDirection& along) const
{
  return GetReach(GetEndOfBend(begin), along) > (begin - plane.GetOrigin()) * along + ZELGetDefaultTolerance().GetLength();
}

double WallFoot::GetReach(const ZELMathPoint& top, const ZELMathDirection& along) const
{
  double reach = -ZELMathInfinite;
  for (const auto& [start, end] : borders) {
    // Positive for an end that lies below the top by more than the resolution. With 3 at the start
    // and -1 at the end, the border crosses that height at 3/4 of its length.
    const double atStart = (top - start) * up - ZELGetDefaultTolerance().GetLength(), atEnd = atStart - (end - start) * up;
    if (atStart > 0) reach = std::max(reach, (start - plane.GetOrigin()) * along);
    if (atEnd > 0) reach = std::max(reach, (end - plane.GetOrigin()) * along);
    if (atStart * atEnd < 0) reach = std::max(reach, (start + (end - start) * (atStart / (atStart - atEnd)) - plane.GetOrigin()) * along);
  }
  return reach;
}
