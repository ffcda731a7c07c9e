#include "sheet-metal-geometry/BendJoint.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <ElCLib.hxx>
#include <GC_MakeArcOfCircle.hxx>
#include <numeric>
#include <optional>

namespace {

constexpr double kBeside = 0.01;                           // from an end of a wall, well inside nearly any hole there

// The end of a contact line in the plane of its wall.
struct Corner
{
  gp_Pnt origin;
  gp_Vec outwards, behind;                                 // along the line, away from the bend; across it, into the wall that stays

  gp_Pnt At(double outside, double depth) const { return origin.Translated(outwards * outside + behind * depth); }
};

// How much further out the first height is than the second one.
double Excess(BendJoint::Side side, double height, double other) { return side == BendJoint::High ? height - other : other - height; }

// How far the wall goes from a point in a direction, and back; none where there is no wall.
std::optional<BendWall::Span> Reach(const BendWall& wall, const gp_Pnt& point, const gp_Dir& direction, double resolution)
{
  for (const BendWall::Span& span : wall.GetSpans(gp_Lin(point, direction), resolution, {-resolution, resolution}))
    if (span.low < resolution && span.high > -resolution) return span;
  return {};
}

// The same across a bend. In front of it holes do not end the wall.
std::optional<BendWall::Span> ReachAcross(const BendWall& wall, const gp_Pnt& point, const gp_Dir& behind, double inFront, double resolution)
{
  const std::optional<BendWall::Span> reach = Reach(wall, point, behind, resolution);
  const std::vector<BendWall::Span> spans = wall.GetSpans(gp_Lin(point, behind), resolution, {resolution - inFront, -resolution});
  if (spans.empty()) return reach;
  return BendWall::Span{spans.front().low, reach ? reach->high : spans.back().high};
}

// On its way along what a wall loses beside the end of a bend.
class Contour
{
public:
  // The wall goes on beside the end of the bend, and in front of it.
  Contour(const BendWall& ofWall, const Corner& atBend, double lengthBeside, double lengthInFront, double usedResolution) :
    wall(ofWall), corner(atBend), beside(lengthBeside), inFront(lengthInFront), resolution(usedResolution)
  {
    // What lies outside of a line that goes behind the bend is on its left, or on its right.
    const bool isLeft = (gp_Vec(wall.GetPlane().Axis().Direction()) ^ corner.behind).Dot(corner.outwards) > 0;
    keepSide = isLeft ? -1 : 1;
  }

  void Draw(const gp_Pnt& from, const gp_Pnt& to)
  {
    if (from.Distance(to) > resolution) edges.push_back({BRepBuilderAPI_MakeEdge(from, to), keepSide});
  }

  void GoOnInLine(double from)                             // with the bend, up to the end of the wall
  {
    const std::optional<BendWall::Span> reach = Reach(wall, corner.origin, corner.outwards, resolution);
    const bool endsHere = reach && reach->high < from + resolution;            // at the bend of an earlier wall
    if (!endsHere && beside > from) Draw(corner.At(from, 0), corner.At(beside, 0));
  }

  // It may end in a hole or in another relief, but not beyond the wall.
  void GoIntoRelief(const ZELSmExtremity::Relief& relief)
  {
    const double depth = wall.GetSpans(gp_Lin(corner.origin, corner.behind), resolution).back().high;
    if (relief.radial >= depth) ThrowSheetError("DeepRelief", {relief.radial, depth});
    const gp_Pnt start = corner.At(0, GetStraight(relief)), finish = corner.At(relief.axial, GetStraight(relief));
    Draw(corner.origin, start);
    if (!relief.round) return Draw(start, finish);
    const GC_MakeArcOfCircle arc(start, corner.At(relief.axial / 2, relief.radial), finish);
    edges.push_back({BRepBuilderAPI_MakeEdge(arc.Value()), keepSide});
  }

  void LeaveReliefInLine(const ZELSmExtremity::Relief& relief)
  {
    Draw(corner.At(relief.axial, GetStraight(relief)), corner.At(relief.axial, 0));
    GoOnInLine(relief.axial);
  }

  void LeaveReliefBehind(const ZELSmExtremity::Relief& relief, double low)
  {
    const gp_Pnt finish = corner.At(relief.axial, GetStraight(relief));
    const std::optional<BendWall::Span> back = ReachAcross(wall, corner.At(relief.axial, 0), corner.behind, inFront, resolution);
    if (back && low - back->low > relief.axial) {          // in a cut-out the wall goes on beside the flange
      Draw(finish, corner.At(relief.axial, low));
      Draw(corner.At(relief.axial, low), corner.At(0, low));
    }
    else Draw(finish, corner.At(relief.axial, back ? back->low : low));        // there may be another relief in between
  }

  const std::vector<SkinCut::Edge>& GetEdges() const { return edges; }

private:
  static double GetStraight(const ZELSmExtremity::Relief& relief)
  {
    return relief.round ? std::max(0.0, relief.radial - relief.axial / 2) : relief.radial;
  }

  const BendWall& wall;
  const Corner& corner;
  double beside, inFront, resolution;
  int keepSide;
  std::vector<SkinCut::Edge> edges;
};

}

BendJoint BendJoint::Find(ZELIn<ZELBody> skin1, ZELIn<ZELBody> skin2, double highRadius, double lowRadius)
{
  const std::vector<BendWall> first = BendWall::FindIn(skin1), second = BendWall::FindIn(skin2);
  if (first.empty() || second.empty()) ThrowSheetError("NoPlanarWall");

  std::optional<BendJoint> best;
  bool allParallel = true;
  for (const BendWall& wall1 : first) {
    for (const BendWall& wall2 : second) {
      allParallel = allParallel && wall1.GetPlane().Axis().IsParallel(wall2.GetPlane().Axis(), skin1->GetFactory()->GetResolution(1));
      BendJoint joint(wall1, wall2, highRadius, lowRadius, skin1->GetFactory()->GetResolution());
      if (joint.Join() && (!best || joint.GetCommonHeights().GetLength() > best->GetCommonHeights().GetLength()))
        best = joint;
    }
  }
  if (allParallel) ThrowSheetError("ParallelWalls");
  if (!best) ThrowSheetError("BendMissesWall", {std::max(highRadius, lowRadius)});
  return *best;
}

// A cylinder of the mean radius finds the ends of a cone.
bool BendJoint::Join()
{
  const double mean = (highRadius + lowRadius) / 2;
  if (!Touch({mean, 0}, {mean, 1})) return false;
  const BendWall::Span common = GetCommonHeights();
  return !IsConical() || Touch({lowRadius, common.low}, {highRadius, common.high});
}

void BendJoint::SetEnds(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh)
{
  Limit(atLow, atHigh);
  if (!IsConical()) return;
  constexpr int kMostSteps = 20;
  BendWall::Span ends;                                     // beside a slanting side they move with the radii, and could swing to and fro
  for (int step = 0; step < kMostSteps; ++step) {
    const std::array<double, 2> low = GetEnd(Low, atLow).heights, high = GetEnd(High, atHigh).heights;
    const BendWall::Span found{std::min(low[0], low[1]), std::max(high[0], high[1])};
    if (step > 0 && std::abs(found.low - ends.low) < resolution && std::abs(found.high - ends.high) < resolution) return;
    ends = step % 2 == 0 ? found : BendWall::Span{std::midpoint(ends.low, found.low), std::midpoint(ends.high, found.high)};
    if (!Touch({lowRadius, ends.low}, {highRadius, ends.high})) break;
    Limit(atLow, atHigh);
  }
  ThrowSheetError("BendMissesWall", {std::max(highRadius, lowRadius)});        // the bend would leave a wall at its far side
}

// A bend that ends in a hole closes what it takes of that, as in front of any other hole.
void BendJoint::Limit(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh)
{
  const auto heightOf = [&](const ZELSmExtremity& end, double none) { return end.GetLimit() ? patch.HeightOf(*end.GetLimit()) : none; };
  const BendWall::Span limits{heightOf(atLow, -ZELMathInfinite), heightOf(atHigh, ZELMathInfinite)};
  for (const int wall : {0, 1}) {
    std::vector<BendWall::Span>& spans = heights[wall];
    const auto isInHole = [&](double height) {
      const auto holds = [&](const BendWall::Span& span) { return span.low - resolution < height && height < span.high + resolution; };
      return spans.front().low < height && height < spans.back().high && std::ranges::none_of(spans, holds) && IsHole(wall, height);
    };
    const bool startsInHole = isInHole(limits.low), endsInHole = isInHole(limits.high);
    for (BendWall::Span& span : spans) span = {std::max(span.low, limits.low), std::min(span.high, limits.high)};
    std::erase_if(spans, [&](const BendWall::Span& span) { return span.GetLength() < resolution; });
    if (spans.empty()) ThrowSheetError("BendMissesWall", {std::max(highRadius, lowRadius)});
    if (startsInHole) spans.insert(spans.begin(), {limits.low, limits.low});
    if (endsInHole) spans.push_back({limits.high, limits.high});
  }
}

bool BendJoint::Touch(const BendPatch::Ball& low, const BendPatch::Ball& high)
{
  patch = BendPatch(walls[0].GetPlane(), walls[1].GetPlane(), low, high);
  if (!patch.IsDone()) return false;
  const int small = walls[0].CountEdges() < walls[1].CountEdges() ? 0 : 1;
  for (const int wall : {small, 1 - small}) {
    const gp_Lin contact = patch.GetContactLine(wall);
    const auto heightOf = [&](double onLine) { return patch.HeightOf(ElCLib::Value(onLine, contact)); };
    const auto onLine = [&](double height) { return ElCLib::Parameter(contact, patch.PointAt(wall, height)); };
    // A line along a large wall may meet hundreds of edges: only what lies beside the small one counts.
    const BendWall::Span beside =
      wall == small ? BendWall::Everywhere() : BendWall::Span{onLine(heights[small].front().low), onLine(heights[small].back().high)};
    heights[wall] = walls[wall].GetBorders(contact, patch.GetWayBehind(wall), resolution, beside);
    if (heights[wall].empty()) return false;
    const double low = heights[wall].front().low, high = heights[wall].back().high;
    lengthsInFront[wall] = FindLengthInFront(wall, {heightOf(std::max(low, beside.low)), heightOf(std::min(high, beside.high))});
    if (wall != small && (IsHole(wall, heightOf(low - kBeside)) || IsHole(wall, heightOf(high + kBeside))))
      heights[wall] = walls[wall].GetBorders(contact, patch.GetWayBehind(wall), resolution);       // it goes on behind the hole
    for (BendWall::Span& span : heights[wall]) span = {heightOf(span.low), heightOf(span.high)};
  }
  LeaveStretchesOfOneWall();
  if (heights[0].empty()) return false;
  for (const int wall : {0, 1}) extents[wall] = {GetBorder(wall, Low), GetBorder(wall, High)};
  return true;
}

BendPatch BendJoint::GetCorner() const
{
  return BendPatch(walls[0].GetPlane(), walls[1].GetPlane(), {0, 0}, {0, 1});
}

double BendJoint::GetLengthToCorner(int wall, double height) const
{
  return patch.PointAt(wall, height).Distance(GetCorner().PointAt(wall, height));
}

gp_Dir BendJoint::GetWayAcross(int wall) const
{
  const gp_Vec behind = patch.GetWayBehind(wall), along = patch.Along();
  return behind - along * behind.Dot(along);
}

// It may end before the corner or beyond it, and holes may lie at some places.
double BendJoint::FindLengthInFront(int wall, const BendWall::Span& common) const
{
  double length = 0;
  for (const double place : {0.1, 0.45, 0.8}) {
    const double height = std::lerp(common.low, common.high, place);
    const gp_Lin across(patch.PointAt(wall, height), patch.GetWayBehind(wall));
    const std::vector<BendWall::Span> spans = walls[wall].GetSpans(across, resolution, {resolution - GetLengthToCorner(wall, height), -resolution});
    if (!spans.empty()) length = std::max(length, -spans.front().low);
  }
  return length;
}

// Where a wall does not lie at its contact line. In front of a cut-out there is nothing.
bool BendJoint::IsHole(int wall, double height) const
{
  const gp_Lin across(patch.PointAt(wall, height), patch.GetWayBehind(wall));
  return !walls[wall].GetSpans(across, resolution, {resolution - lengthsInFront[wall], -resolution}).empty();
}

bool BendJoint::IsHole(int wall, const BendWall::Span& before, const BendWall::Span& after) const
{
  return IsHole(wall, (before.high + after.low) / 2);
}

// Beyond a cut-out a wall may lie beside the bend again, where the other one has ended.
void BendJoint::LeaveStretchesOfOneWall()
{
  for (const int wall : {0, 1}) {
    std::vector<BendWall::Span>& spans = heights[wall];
    const auto isCommon = [&](const BendWall::Span& span) {
      return std::ranges::any_of(heights[1 - wall], [&](const BendWall::Span& other) {
        return std::min(span.high, other.high) - std::max(span.low, other.low) > resolution;
      });
    };
    auto first = std::ranges::find_if(spans, isCommon), end = std::find_if(spans.rbegin(), spans.rend(), isCommon).base();
    if (first == spans.end()) return spans.clear();
    while (first != spans.begin() && IsHole(wall, first[-1], *first)) --first;
    while (end != spans.end() && IsHole(wall, end[-1], *end)) ++end;
    spans = std::vector(first, end);
  }
}

BendWall::Span BendJoint::GetCommonHeights() const
{
  return {std::max(GetBorder(0, Low), GetBorder(1, Low)), std::min(GetBorder(0, High), GetBorder(1, High))};
}

bool BendJoint::IsAtEndOfWalls() const
{
  constexpr int kPlaces = 9;                               // holes may lie at some of them
  const BendWall::Span common = GetCommonHeights();
  for (const int wall : {0, 1}) {
    double towardsBend = 0, away = 0, behindBend = 0;
    for (int place = 1; place <= kPlaces; ++place) {
      const double height = common.low + common.GetLength() * place / (kPlaces + 1);
      const gp_Pnt contact = patch.PointAt(wall, height);
      const std::optional<BendWall::Span> reach = Reach(walls[wall], contact, patch.GetWayBehind(wall), resolution);
      if (!reach) continue;
      const double fromCorner = GetLengthToCorner(wall, height);
      towardsBend += reach->high + fromCorner;
      behindBend = std::max(behindBend, reach->high);
      away -= std::min(0., reach->low + fromCorner);
    }
    const bool isAtFarEnd = behindBend < resolution && away > kPlaces * resolution;       // of a wall that the bend would take whole
    if (away > towardsBend || isAtFarEnd) return false;
  }
  return true;
}

// Whether the wider wall has an inner corner there: it reaches further past the bend than where both walls stand.
bool BendJoint::GoesOnBeside(int wall, Side side) const
{
  constexpr double beside = 0.1;
  const gp_Dir across = GetWayAcross(wall);
  const double end = GetBorder(1 - wall, side);
  const gp_Pnt inside = patch.PointAt(wall, end - Excess(side, beside, 0));
  const std::optional<BendWall::Span> reach = ReachAcross(walls[wall], inside, across, lengthsInFront[wall], resolution);
  const gp_Lin past(inside.Translated(gp_Vec(across) * ((reach ? reach->low : 0) - beside)), patch.Along());
  const auto [from, to] = std::minmax({ElCLib::Parameter(past, patch.PointAt(wall, end)),
                                       ElCLib::Parameter(past, patch.PointAt(wall, GetBorder(wall, side)))});
  return !walls[wall].GetSpans(past, resolution, {from + resolution, to - resolution}).empty();
}

int BendJoint::GetWiderWall(Side side) const
{
  return Excess(side, GetBorder(0, side), GetBorder(1, side)) > 0 ? 0 : 1;
}

bool BendJoint::HasFlangeBeside(Side side, ZELIn<ZELBody> part) const
{
  const auto [low, high] = std::minmax({GetBorder(0, side), GetBorder(1, side)});
  const int wider = GetWiderWall(side);
  const ZELMathPoint begin = patch.PointAt(wider, low);
  const ZELMathVector behind = patch.GetWayBehind(wider);
  const auto isBehind = [&](ZELCell* corner) { return (PointOf(corner) - begin) * behind > resolution; };
  const auto carriesFlange = [&](const TopoDS_Edge& edge) {
    const ZELCell_var border = part->GetFactory()->GetCell(edge);
    const double height = patch.HeightOf(PointOf(border.Get()));
    return low <= height && height <= high && std::ranges::none_of(CellsOf(border, 0), isBehind) && SheetSkins::IsAtBend(part, *border);
  };
  bool isFound = false;
  for (const TopoDS_Shape& face : walls[wider].GetFaces())
    VisitEdges(face, [&](const TopoDS_Edge& edge) { isFound = isFound || carriesFlange(edge); });
  return isFound;
}

BendPatch::End BendJoint::GetEnd(Side side, const ZELSmExtremity& extremity) const
{
  using Line = ZELSmExtremity::Line;
  const double first = GetBorder(0, side), second = GetBorder(1, side);
  const int wider = GetWiderWall(side);
  Line line = extremity.GetLine();
  // A longer bend would cut off what lies beyond an inner corner.
  if (std::abs(first - second) < resolution || (line != Line::Shorter && GoesOnBeside(wider, side))) line = Line::Shorter;
  if (line == Line::Straight || line == Line::Curved) return {{first, second}, line == Line::Curved};
  const double height = (wider == 0) == (line == Line::Longer) ? first : second;
  return {{height, height}};
}

std::vector<BendPatch::Strip> BendJoint::GetStrips(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh) const
{
  std::vector<BendPatch::Strip> strips{{GetEnd(Low, atLow), {}, {}}};
  for (std::size_t first = 1; first < heights[0].size(); ++first) {
    for (std::size_t second = 1; second < heights[1].size(); ++second) {
      const BendWall::Span &before1 = heights[0][first - 1], &after1 = heights[0][first];
      const BendWall::Span &before2 = heights[1][second - 1], &after2 = heights[1][second];
      if (std::min(after1.low, after2.low) - std::max(before1.high, before2.high) < resolution) continue;
      if (IsHole(0, before1, after1) || IsHole(1, before2, after2)) continue;
      strips.back().high = {{before1.high, before2.high}};
      strips.push_back({{{after1.low, after2.low}}, {}, {}});
    }
  }
  strips.back().high = GetEnd(High, atHigh);

  // An edge lies on its wall or beside it, but not both. Two stretches may meet in one break.
  for (BendPatch::Strip& strip : strips)
    for (const int wall : {0, 1})
      for (const BendWall::Span& span : heights[wall])
        for (const double height : {span.low, span.high})
          if (height - (strip.breaks[wall].empty() ? strip.low.heights[wall] : strip.breaks[wall].back()) > resolution &&
              strip.high.heights[wall] - height > resolution)
            strip.breaks[wall].push_back(height);
  return strips;
}

std::vector<SkinCut::Edge> BendJoint::DrawContour(int wall, Side side, const BendPatch::End& end, const ZELSmExtremity& extremity,
                                                  bool endsAtBend) const
{
  const double beside = Excess(side, side == High ? extents[wall].high : extents[wall].low, end.heights[wall]);
  if (beside < resolution) return {};
  const gp_Vec upwards = patch.GetContactLine(wall).Direction();
  Corner corner{patch.PointAt(wall, end.heights[wall]), side == High ? upwards : -upwards, patch.GetWayBehind(wall)};
  const ZELSmExtremity::Relief relief = extremity.GetRelief();
  const double inFront = lengthsInFront[wall];
  std::optional<BendWall::Span> reach = ReachAcross(walls[wall], corner.origin, corner.behind, inFront, resolution);
  if (!reach && !extremity.CutsBeside(wall + 1)) return {};
  if (reach && IsConical()) {                              // its end is not quite straight across, and may miss the corner of a cut-out
    const gp_Dir across = GetWayAcross(wall);
    const std::optional<BendWall::Span> reachAcross = ReachAcross(walls[wall], corner.origin, across, inFront, resolution);
    const bool bulges = relief.axial <= 0 && (side == High) == (highRadius < lowRadius);      // the narrow end, over the wall beside it
    if (reachAcross && (bulges || reach->low < 2 * reachAcross->low)) {
      corner.behind = across;
      reach = reachAcross;
    }
  }

  Contour contour(walls[wall], corner, beside, inFront, resolution);
  if (extremity.CutsBeside(wall + 1) || (endsAtBend && relief.axial <= 0)) contour.GoOnInLine(0);
  else if (relief.axial <= 0) contour.Draw(corner.origin, corner.At(0, reach->low));
  else {
    contour.GoIntoRelief(relief);
    endsAtBend ? contour.LeaveReliefInLine(relief) : contour.LeaveReliefBehind(relief, reach->low);
  }
  return contour.GetEdges();
}
