// Where the bends of neighbouring walls would run into each other, both end.
#include "ZELJovDNewWallOnEdge/relimitation/WallCorner.h"
#include "ZELJovDNewWallOnEdge/src/WallCells.h"
#include "ZELJovDNewWallOnEdge/src/WallFoot.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "geometry/PlanarRegion.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

// A relief hole may have been drilled there.
bool IsWithin(const ZELBody_var& skin, const ZELMathPoint& point)
{
  const double resolution = skin->GetFactory()->GetResolution();
  const std::optional<ZELMathPlane> plane = FindPlaneOf(skin);
  if (!plane || std::abs(plane->DistanceTo(point)) > resolution) return false;
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  return std::any_of(faces.begin(), faces.end(), [&](const ZELCell* face) {
    return PlanarRegion::WithoutHoles(face->GetShape(), resolution).Find(point) != TopAbs_OUT;
  });
}

// One of several bends that may meet.
struct Bend
{
  Bend(EdgeStrip& ofStrip, std::optional<WallFoot>&& ofWall) : strip(ofStrip), foot(std::move(ofWall)) {}

  // Whether it gets as far as the bend of a neighbour: below its wall, or along its edge by the end that the designer chose.
  bool Reaches(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    const ZELMathDirection out = strip.GetOutwards(end);
    const bool isLong = chosen[end]->GetLine() != ZELSmExtremity::Line::Shorter && (crossing - strip.ends[end]) * out < 0;
    return foot->GoesBeyond(crossing, -out) && (isLong || foot->GoesBeyond(crossing, out)) && IsWithin(support, crossing);
  }

  void EndAt(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    std::optional<ZELMathPoint>& corner = strip.corners[end];
    if (!corner || (crossing - *corner) * strip.GetOutwards(end) < 0) corner = crossing;
  }

  // Above the bend a wall that leans over the part goes on, up to its neighbour.
  void EndInInnerCorner(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    const ZELMathDirection out = strip.GetOutwards(end);
    const ZELMathPoint place = crossing + out * ((strip.ends[end] - crossing) * out);
    if (foot->GoesBeyond(place, out)) strip.innerCorners[end] = place;
  }

  EdgeStrip& strip;
  std::optional<WallFoot> foot;
  BendEnds chosen;
  ZELJovWorkingBody support;                               // the skin on which it begins
};

}

// The part's skin ends where an earlier bend begins, and the new bend with it. What the wall has beside it would run into that bend. Elsewhere
// the foot of a wall that leans outwards may touch the part, where this is narrower.
void ZELJovNewWallOnEdge::FindEndsOfSkin(EdgeStrip& strip) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  const std::optional<WallFoot> foot = WallFoot::Of(strip, values);
  const ZELPlane_var support = strip.extension ? nullptr : PlaneOf(strip.support);
  ZELMathLine corner;
  if (!foot || !support || support->GetMathPlane().Intersect(foot->GetPlane(), corner) != 1) return;
  const ZELMathDirection along = strip.GetAlong();
  const ZELMathVector intoPart = values.upwards * (strip.isRisen ? 1 : -1);
  const double setback = strip.radius * std::tan(intoPart.GetAngleTo(foot->GetPlane().GetNormal()) / 2);
  const ZELMathLine contact(corner.GetOrigin() - values.outwards * setback, along);

  const bool liesBesidePart = foot->LiesBesidePart(contact.GetOrigin(), -values.outwards, thickness);
  for (const auto& border : strip.support->GetBorder()) {
    const auto& ends = border->GetBorder();
    double onBorder, onContact;
    if (ends.size() != 2) continue;
    const ZELMathPoint start = PointOf(ends[0].Get()), end = PointOf(ends[1].Get());
    if (along.IsParallel(end - start)) continue;           // the new bend follows that one directly
    const double beside = resolution / start.DistanceTo(end);
    if (!contact.Intersect(ZELMathLine(start, end), -ZELMathInfinite, ZELMathInfinite, -beside, 1 + beside, resolution, onBorder, onContact))
      continue;
    const ZELMathPoint crossing = contact.EvalPoint(onContact);
    if (!foot->Spans(crossing, along)) continue;
    const int wallEnd = (crossing - Middle(strip.ends[0], strip.ends[1])) * along > 0 ? 1 : 0;
    if (keepsClear || SheetSkins::IsAtBend(part, *border.Get())) strip.stops[wallEnd] = crossing;
    else if (liesBesidePart) strip.feet[wallEnd] = crossing;
  }
}

HRESULT ZELJovNewWallOnEdge::FindCorners()
{
  for (EdgeStrip& strip : strips) FindEndsOfSkin(strip);
  if (strips.size() < 2) return S_OK;

  std::vector<Bend> bends;
  for (EdgeStrip& strip : strips) {
    Bend& bend = bends.emplace_back(strip, WallFoot::Of(strip, *tools->GetData(strip.number)));
    if (const HRESULT status = bend.chosen.Read(feature, strip); FAILED(status)) return status;
    ZELBody_var support;
    if (strip.extension) support = ZELSHMBaseBody(strip.extension.Get()).GetBody();
    else ZELSHMBaseBody(part).CreateBody({strip.support.Get()}, support);
    bend.support = support;
  }
  for (auto first = bends.begin(); first != bends.end(); ++first) {
    for (auto second = std::next(first); second != bends.end(); ++second) {
      const std::optional<ZELMathPlane> support = FindPlaneOf(first->support);
      if (!support || !first->foot || !second->foot) continue;
      const std::optional<ZELMathPoint> crossing =
        FindBendCrossing(*support, first->foot->GetPlane(), second->foot->GetPlane(), first->strip.radius);
      if (!crossing) continue;
      if (first->strip.MeetsInInnerCorner(second->strip, tools->GetData(first->strip.number)->outwards)) {
        first->EndInInnerCorner(second->strip, *crossing);
        second->EndInInnerCorner(first->strip, *crossing);
      }
      else if (first->Reaches(second->strip, *crossing) && second->Reaches(first->strip, *crossing)) {
        first->EndAt(second->strip, *crossing);
        second->EndAt(first->strip, *crossing);
      }
    }
  }
  for (const EdgeStrip& strip : strips)
    if (strip.corners[0] && strip.corners[1] && (*strip.corners[1] - *strip.corners[0]) * strip.GetAlong() < resolution)
      return Fail("ZELJovNewWallOnEdgeError_NoRoomForBend", {strip.ends[0].DistanceTo(strip.ends[1]), strip.radius - thickness});
  return S_OK;
}
