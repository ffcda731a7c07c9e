/*
 * Sweeps a profile along a direction into a prism and cuts it where a limit is set. SetLimit has
 * to come before RunOperator, which chooses the side that lies low along the direction and hands
 * it to SweepUpwards. That makes a sweep long enough to pass the limits, records it in the history
 * and then lets the low and the high limit cut it in turn, with the same history.
 */
#include "geometry/Boxes.h"
#include "geometry/SweepLimit.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <TopExp.hxx>
#include <TopoDS_Iterator.hxx>
#include <optional>

namespace {

enum Side { Start, End };

struct Range
{
  double low, high;
};

// At least as far as the shape reaches along the direction.
Range ExtentAlong(const TopoDS_Shape& shape, const ZELMathDirection& direction)
{
  ZELMathPoint low, high;
  LooseBox(shape).GetLowHigh(low, high);
  const ZELMathVector half = (high - low) / 2;
  const double middle = (Middle(low, high) - ZELMathPoint()) * direction;
  // The half sizes count by the size of the direction's parts, so the box corner farthest along it
  // decides. A box from (0, 0, 0) to (2, 4, 6) along (0.6, 0.8, 0) has middle 2.2 and reach 2.2,
  // which gives 0 to 4.4.
  const double reach = std::abs(half.x * direction.x) + std::abs(half.y * direction.y) + std::abs(half.z * direction.z);
  return {middle - reach, middle + reach};
}

// A sweep without limits. It remembers its end shapes, at which a later limit must not leave anything.
class Sweep
{
public:
  Sweep(const TopoDS_Shape& profile, const ZELMathDirection& direction, const Range& range) :
    isMoved(range.low != 0), move(ZELMathTransformation(direction * range.low)),
    prism(MoveToLowEnd(profile), direction * (range.high - range.low), true) {}

  TopoDS_Shape GetShape() { return prism.Shape(); }
  TopoDS_Shape GetLowEnd() { return prism.FirstShape(); }
  TopoDS_Shape GetHighEnd() { return prism.LastShape(); }

  // An edge at an end has no parent, only the info of its side.
  void Record(const TopoDS_Shape& profile, int lowInfo, int highInfo, HistoryRecorder& history)
  {
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(profile, cells);
    for (int index = 1; index <= cells.Extent(); ++index) {
      const TopoDS_Shape& cell = cells(index);
      // Compounds, solids and shells come before faces in the kernel's order of types. They and
      // wires are no cells and get no history.
      if (cell.ShapeType() < TopAbs_FACE || cell.ShapeType() == TopAbs_WIRE) continue;
      const TopoDS_Shape source = LowEndOf(cell);
      for (const TopoDS_Shape& swept : prism.Generated(source)) history.Add(cell, swept);
      for (const auto& [end, info] : {std::pair(prism.FirstShape(source), lowInfo), {prism.LastShape(source), highInfo}}) {
        if (cell.ShapeType() == TopAbs_EDGE) history.Add(nullptr, end, info);
        else history.Add(cell, end, ZELHVTJournalItem::Creation, info);
      }
    }
  }

private:
  TopoDS_Shape MoveToLowEnd(const TopoDS_Shape& profile)
  {
    if (isMoved) move.Perform(profile, true);
    return LowEndOf(profile);
  }
  TopoDS_Shape LowEndOf(const TopoDS_Shape& cell) const { return isMoved ? move.ModifiedShape(cell) : cell; }

  // The order of these members matters: the prism is built through MoveToLowEnd, which already
  // uses the two before it.
  bool isMoved;
  BRepBuilderAPI_Transform move;
  BRepPrimAPI_MakePrism prism;
};

}

void ZELTopExtrude::SetLimit(int side, int, int, double, ZELIn<ZELGeometry> geometry, ZELIn<ZELBody> body, int, double)
{
  if (side == Start || side == End) limits[side] = {ZELGeometry_var(geometry.Get()), ZELBody_var(body.Get())};
}

ZELTopPrism::ZELTopPrism(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> sweptProfile,
                         const ZELMathDirection& sweepDirection, double startLength, double endLength) :
  ZELTopExtrude(factory, topData), profile(sweptProfile.Get()), direction(sweepDirection), start(startLength), end(endLength) {}

int ZELTopPrism::RunOperator()
{
  const bool hasLimit = limits[Start] || limits[End];
  // Without limits the smaller length is low: a start of 5 and an end of -2 sweep from -2 to 5,
  // with End as the low side.
  const bool isSwept = SweepUpwards(hasLimit || start <= end ? Start : End);
  if (!isSwept && hasLimit) SweepUpwards(End);             // where a limit lies is only known when it has cut
  return 0;
}

bool ZELTopPrism::SweepUpwards(int lowSide)
{
  const int highSide = 1 - lowSide;
  const TopoDS_Shape shape = profile->GetShape();
  std::optional<SweepLimit> low, high;
  if (const Limit& limit = limits[lowSide]) low.emplace(limit.geometry, limit.body, direction, true);
  if (const Limit& limit = limits[highSide]) high.emplace(limit.geometry, limit.body, direction, false);

  // Past each limit, whatever the length on that side.
  constexpr double margin = 1;
  Range range = lowSide == Start ? Range{start, end} : Range{end, start};
  const Range extent = ExtentAlong(shape, direction);
  // The profile must clear the limit with its foremost point too. A limit at 20 to 22 and a
  // profile at 0 to 3 give a low of 20 - 3 - 1 = 16 and a high of 22 - 0 + 1 = 23.
  if (low) range.low = ExtentAlong(low->GetShape(), direction).low - extent.high - margin;
  if (high) range.high = ExtentAlong(high->GetShape(), direction).high - extent.low + margin;
  // A negative range ends here too, as when the low limit lies beyond the high end.
  if (range.high - range.low < GetResolution()) return false;

  HistoryRecorder history(GetFactory(), GetJournal());
  history.Input(shape);
  Sweep sweep(shape, direction, range);
  sweep.Record(shape, lowSide + 1, highSide + 1, history);
  TopoDS_Shape swept = sweep.GetShape();
  if (low) swept = low->Cut(swept, sweep.GetLowEnd(), lowSide + 1, GetResolution(), history);
  if (high) swept = high->Cut(swept, sweep.GetHighEnd(), highSide + 1, GetResolution(), history);
  // Cuts that leave nothing must not set a result: with a limit, RunOperator may still try the
  // other side as the low one.
  if (!TopoDS_Iterator(swept).More()) return false;
  SetResult(swept, history);
  return true;
}

ZELTopPrism* ZELCreateTopPrism(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> profile,
                               const ZELMathDirection& direction, double start, double end)
{
  return factory && profile ? new ZELTopPrism(factory, topData, profile, direction, start, end) : nullptr;
}
