/*
 * Compares the bends of all walls in pairs and writes into the strips where a bend has to end
 * before its neighbour. For each pair a crossing is sought on the skin where the first bend
 * begins. In an inner corner the bend may end level with its edge; elsewhere both end at the
 * crossing, but only if both get that far. Each bend refers to its strip, so the vector of strips
 * must not change its size meanwhile.
 */
#include "ZELJovDNewWallOnEdge/corners/BendCorners.h"
#include "ZELJovDNewWallOnEdge/corners/WallCorner.h"
#include "ZELJovDNewWallOnEdge/corners/WallFoot.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

// One of several bends that may meet.
struct Bend
{
  Bend(EdgeStrip& ofStrip, std::optional<WallFoot>&& ofWall) : strip(ofStrip), foot(std::move(ofWall)) {}

  // Whether it gets as far as the bend of a neighbour: below its wall, or along its edge by the end that the designer chose.
  bool Reaches(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    const ZELMathDirection out = strip.GetOutwards(end);
    // The edge runs past the crossing if that lies inwards of its end: with the end at 100 and the
    // crossing at 98 the product is -2. A designer who chose the shorter line doesn't want the
    // bend that long.
    const bool isLong = chosen[end]->GetLine() != ZELSmExtremity::Line::Shorter && (crossing - strip.ends[end]) * out < 0;
    return foot->GoesBeyond(crossing, -out) && (isLong || foot->Reaches(crossing, out));
  }

  void EndAt(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    std::optional<BendCrossing>& corner = strip.crossings[end];
    // Of several crossings at one end the innermost counts: 95 replaces 98 where outwards is up.
    // An inner corner always gives way, so the order of the pairs doesn't matter between the two
    // kinds.
    if (!corner || corner->isInner || (crossing - corner->place) * strip.GetOutwards(end) < 0) corner = {crossing};
  }

  // Above the bend a wall that leans over the part goes on, up to its neighbour.
  void EndInInnerCorner(const EdgeStrip& neighbour, const ZELMathPoint& crossing)
  {
    const int end = strip.GetEndAt(neighbour);
    const ZELMathDirection out = strip.GetOutwards(end);
    // Moves the crossing along the edge until it is level with the edge's end: from 98 to 100 if
    // the edge ends there.
    const ZELMathPoint place = crossing + out * ((strip.ends[end] - crossing) * out);
    if (!strip.crossings[end] && foot->GoesBeyond(place, out)) strip.crossings[end] = {place, true};
  }

  EdgeStrip& strip;
  std::optional<WallFoot> foot;
  BendEnds chosen;
  std::optional<ZELMathPlane> support;                     // of the skin on which it begins
};

}

HRESULT FindBendCorners(const WallInputs& inputs, std::vector<EdgeStrip>& strips)
{
  if (strips.size() < 2) return S_OK;

  std::vector<Bend> bends;
  for (EdgeStrip& strip : strips) {
    const ZELJovNewWallOnEdgeDataMembers& values = *inputs.tools->GetData(strip.number);
    Bend& bend = bends.emplace_back(strip, WallFoot::Of(strip, values));
    if (const HRESULT status = bend.chosen.Read(inputs.feature, strip); FAILED(status)) return status;
    if (!PlaneOf(strip.support)) continue;
    // With a thickness of 2 and a start at height 5, a risen wall begins on the skin at height 3,
    // facing up, another one at height 5, facing down.
    if (strip.isRisen) bend.support = ZELMathPlane(values.start - values.upwards * inputs.thickness, values.upwards);
    else bend.support = ZELMathPlane(values.start, -values.upwards);
  }
  for (auto first = bends.begin(); first != bends.end(); ++first) {
    for (auto second = std::next(first); second != bends.end(); ++second) {
      if (!first->support || !first->foot || !second->foot) continue;
      const std::optional<ZELMathPoint> crossing =
        FindBendCrossing(*first->support, first->foot->GetPlane(), second->foot->GetPlane(), first->strip.radius);
      if (!crossing) continue;
      if (first->strip.MeetsInInnerCorner(second->strip, inputs.tools->GetData(first->strip.number)->outwards)) {
        first->EndInInnerCorner(second->strip, *crossing);
        second->EndInInnerCorner(first->strip, *crossing);
      }
      else if (first->Reaches(second->strip, *crossing) && second->Reaches(first->strip, *crossing)) {
        first->EndAt(second->strip, *crossing);
        second->EndAt(first->strip, *crossing);
      }
    }
  }
  // A bend cut at both ends needs some length between them. Crossings at 6 and 4 give -2, so
  // nothing would be left of it. The message names the length of the edge and the inner radius,
  // which is the strip's radius less the thickness.
  for (const EdgeStrip& strip : strips)
    if (strip.crossings[0] && strip.crossings[1] && (strip.crossings[1]->place - strip.crossings[0]->place) * strip.GetAlong() < inputs.resolution)
      return inputs.Fail("ZELJovNewWallOnEdgeError_NoRoomForBend", {strip.ends[0].DistanceTo(strip.ends[1]), strip.radius - inputs.thickness});
  return S_OK;
}
