#include "sheet-metal-geometry/BendJoint.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/BendContour.h"
#include "sheet-metal-geometry/FaceHit.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <TopExp.hxx>
#include <TopoDS_Vertex.hxx>
#include <numeric>
#include <optional>

constexpr double kNarrow = 5;                              // times the resolution: no stretch of its own

// How much further out the first height is than the second one.
static double Excess(BendJoint::Side side, double height, double other) { return side == BendJoint::High ? height - other : other - height; }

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
  if (IsConical()) return Touch({lowRadius, common.low}, {highRadius, common.high});
  const double fitting = FitRadius(mean);
  return fitting == mean || Touch({fitting, 0}, {fitting, 1});
}

// When a hair of a wall is left behind the bend, or missing there, the bend takes the whole wall.
double BendJoint::FitRadius(double radius) const
{
  const double hair = 1.01 * resolution;
  const BendWall::Span common = GetCommonHeights();
  const double middle = std::midpoint(common.low, common.high);
  for (const int wall : {0, 1}) {
    const std::optional<BendWall::Span> reach = walls[wall].GetReachOverFaces({patch.PointAt(wall, middle), GetWayAcross(wall)}, resolution);
    if (reach && std::abs(reach->high) < hair) return radius * (1 + reach->high / GetLengthToCorner(wall, middle));
  }
  return radius;
}

bool BendJoint::Touch(const BendPatch::Ball& low, const BendPatch::Ball& high)
{
  patch = BendPatch(walls[0].GetPlane(), walls[1].GetPlane(), low, high);
  if (!patch.IsDone()) return false;
  for (const int wall : {0, 1}) {
    const gp_Lin contact = patch.GetContactLine(wall);
    heights[wall] = walls[wall].GetBorders(contact, patch.GetWayBehind(wall), resolution);
    for (BendWall::Span& span : heights[wall])
      span = {patch.HeightOf(ElCLib::Value(span.low, contact)), patch.HeightOf(ElCLib::Value(span.high, contact))};
  }
  return FindExtents();
}

// Beyond a cut-out a wall may lie beside the bend again, where the other one has ended. Behind a hole it goes on.
bool BendJoint::FindExtents()
{
  std::array<std::pair<std::size_t, std::size_t>, 2> chosen;
  for (const int wall : {0, 1}) {
    const std::vector<BendWall::Span>& spans = heights[wall];
    const auto isCommon = [&](const BendWall::Span& span) {
      return std::ranges::any_of(heights[1 - wall], [&](const BendWall::Span& other) {
        return std::min(span.high, other.high) - std::max(span.low, other.low) > resolution;
      });
    };
    const auto first = std::ranges::find_if(spans, isCommon);
    if (first == spans.end()) return false;
    const auto end = std::find_if(spans.rbegin(), spans.rend(), isCommon).base();
    chosen[wall] = {first - spans.begin(), end - spans.begin()};
    extents[wall] = {first->low, end[-1].high};
  }
  const BendWall::Span common = GetCommonHeights();
  for (const int wall : {0, 1}) stretches[wall] = FindStretches(wall, common);
  for (const int wall : {0, 1}) beyondCorner[wall] = FindEndBeyondCorner(wall);
  for (const int wall : {0, 1}) {
    std::vector<BendWall::Span>& spans = heights[wall];
    auto& [first, end] = chosen[wall];
    const auto isHole = [&](std::size_t before) { return !IsOpen(wall, std::midpoint(spans[before].high, spans[before + 1].low)); };
    while (first > 0 && isHole(first - 1)) --first;
    while (end < spans.size() && isHole(end - 1)) ++end;
    spans = std::vector(spans.begin() + first, spans.begin() + end);
    extents[wall] = {spans.front().low, spans.back().high};
  }
  if (GetCommonHeights().GetLength() > common.GetLength() + resolution)
    for (const int wall : {0, 1}) stretches[wall] = FindStretches(wall, GetCommonHeights());
  return true;
}

double BendJoint::GetLengthToCorner(int wall, double height) const
{
  return patch.PointAt(wall, height).Distance(corner.PointAt(wall, height));
}

double BendJoint::GetLengthInFront(int wall, double height) const
{
  return std::max(0., GetLengthToCorner(wall, height) + beyondCorner[wall]);
}

double BendJoint::GetOverhang(int wall) const
{
  constexpr double kClear = 1.1;                           // the edge of the sheet must not touch the other wall
  const gp_Vec upwards = GetWayAcross(1 - wall), inFront = -gp_Vec(GetWayAcross(wall)), across = walls[wall].GetPlane().Axis().Direction();
  return std::max(0., upwards.Dot(inFront)) / upwards.Dot(across) * surroundings.thickness * kClear;
}

gp_Dir BendJoint::GetWayAcross(int wall) const
{
  const gp_Vec behind = patch.GetWayBehind(wall), along = patch.Along();
  return behind - along * behind.Dot(along);
}

BendWall::Span BendJoint::GetCommonHeights() const
{
  return {std::max(GetBorder(0, Low), GetBorder(1, Low)), std::min(GetBorder(0, High), GetBorder(1, High))};
}

std::vector<BendJoint::Stretch> BendJoint::FindStretches(int wall, const BendWall::Span& where) const
{
  const gp_Dir across = GetWayAcross(wall);
  std::vector<double> breaks{where.low, where.high};
  const auto add = [&](double height) {
    if (where.low < height && height < where.high) breaks.push_back(height);
  };
  for (const BendWall::Span& span : heights[wall]) {
    add(span.low);
    add(span.high);
  }
  for (const gp_Pnt& turn : walls[wall].GetCorners(patch.Along())) {
    const double height = patch.HeightOf(turn);
    if (gp_Vec(patch.PointAt(wall, height), turn).Dot(across) < resolution) add(height);
  }
  std::ranges::sort(breaks);

  std::vector<Stretch> found;
  for (std::size_t next = 1; next < breaks.size(); ++next) {
    const BendWall::Span between{breaks[next - 1], breaks[next]};
    if (between.GetLength() < kNarrow * resolution) continue;
    Stretch& stretch = found.emplace_back(between);
    for (const double height : {between.low + 2 * resolution, between.high - 2 * resolution, std::midpoint(between.low, between.high)}) {
      const gp_Lin line(patch.PointAt(wall, height), across);
      const std::optional<BendWall::Span> reach = walls[wall].GetReachOverFaces(line, resolution);
      if (!reach) continue;
      stretch.behind = std::max(stretch.behind, reach->high);
      stretch.endInFront = ElCLib::Value(reach->low, line);
      if (reach->low < -resolution) stretch.beyondCorner = std::max(stretch.beyondCorner, -reach->low - GetLengthToCorner(wall, height));
    }
  }
  return found;
}

// As far beyond the corner as along most of the bend, else as near to it as anywhere. What lies behind a slit is no part of the wall.
double BendJoint::FindEndBeyondCorner(int wall) const
{
  double nearest = -ZELMathInfinite, widest = 0, ofWidest = -ZELMathInfinite;
  for (const Stretch& stretch : stretches[wall]) {
    nearest = std::max(nearest, std::min(0., stretch.beyondCorner));
    if (stretch.beyondCorner == -ZELMathInfinite || stretch.heights.GetLength() < widest) continue;
    widest = stretch.heights.GetLength();
    ofWidest = stretch.beyondCorner;
  }
  return std::max(nearest, ofWidest);
}

// Where it has nothing in front of the bend's beginning. In front of a hole there is something.
bool BendJoint::IsOpen(int wall, double height) const
{
  const double inFront = GetLengthInFront(wall, height);
  if (inFront < resolution)
    return std::ranges::none_of(heights[wall], [&](const BendWall::Span& span) { return span.low < height && height < span.high; });
  const gp_Lin across(patch.PointAt(wall, height), patch.GetWayBehind(wall));
  return walls[wall].GetSpans(across, resolution, {resolution - inFront, -resolution}).empty();
}

std::vector<BendWall::Span> BendJoint::FindOpenings(int wall) const
{
  std::vector<BendWall::Span> openings;
  for (const Stretch& stretch : stretches[wall]) {
    if (!IsOpen(wall, std::midpoint(stretch.heights.low, stretch.heights.high))) continue;
    if (openings.empty() || stretch.heights.low - openings.back().high > resolution) openings.push_back(stretch.heights);
    else openings.back().high = stretch.heights.high;
  }
  return openings;
}

bool BendJoint::IsAtEndOfWalls() const
{
  for (const int wall : {0, 1}) {
    double towardsBend = 0, away = 0;
    for (const Stretch& stretch : stretches[wall]) {
      towardsBend += stretch.heights.GetLength() * (stretch.behind + GetLengthToCorner(wall, stretch.heights.low));
      away += stretch.heights.GetLength() * std::max(0., stretch.beyondCorner);
    }
    if (away > towardsBend) return false;
  }
  return true;
}

std::vector<TopoDS_Edge> BendJoint::FindBendsAt(int wall, const gp_Pnt& point) const
{
  const ZELBody_var& part = surroundings.part;
  if (!part) return {};
  std::vector<TopoDS_Edge> borders = walls[wall].GetBordersAt(point, resolution);
  std::erase_if(borders, [&](const TopoDS_Edge& edge) { return !SheetSkins::IsAtBend(part, *part->GetFactory()->GetCell(edge)); });
  return borders;
}

// How far an earlier bend goes on there in front of the new one. It would hang together with its end.
double BendJoint::GetBendInFront(int wall, double height) const
{
  const gp_Pnt place = patch.PointAt(wall, height);
  const gp_Dir inFront = -GetWayAcross(wall);
  double length = 0;
  for (const TopoDS_Edge& edge : FindBendsAt(wall, place))
    for (const TopoDS_Vertex& end : {TopExp::FirstVertex(edge), TopExp::LastVertex(edge)})
      length = std::max(length, gp_Vec(place, BRep_Tool::Pnt(end)).Dot(inFront));
  return length > resolution ? length : 0;
}

// How far the new wall lies beside the earlier bend in the flat pattern, when its own bend is shorter than what that takes of the part.
double BendJoint::GetFlatContact(double bendInFront) const
{
  constexpr double kLeastKFactor = 0.33;                   // with a larger one the contact is a little shorter
  const double neutralRadius = highRadius - (1 - kLeastKFactor) * surroundings.thickness;
  const double contact = bendInFront - neutralRadius * (ZELPI - GetWayAcross(0).Angle(GetWayAcross(1)));
  return contact > resolution ? contact : 0;
}

double BendJoint::BeforeBend(Side side, double height) const
{
  const double gap = kNarrow * resolution;
  return side == High ? height - gap : height + gap;
}

bool BendJoint::EndsAtBend(int wall, const Stretch& stretch) const
{
  return stretch.beyondCorner < 0 && stretch.endInFront && !FindBendsAt(wall, *stretch.endInFront).empty();
}

// In a wide corner an earlier bend begins in front of the new one, which would lie on it. Otherwise a wall ends there. In an acute corner the tip
// of the plate may lie beyond the earlier bend.
std::optional<double> BendJoint::FindEarlierBend(Side side) const
{
  for (const int wall : {0, 1}) {
    std::vector<Stretch> inwards = stretches[wall];
    if (side == High) std::ranges::reverse(inwards);
    const auto free = std::ranges::find_if(inwards, [&](const Stretch& stretch) { return stretch.endInFront && !EndsAtBend(wall, stretch); });
    if (free == inwards.end()) continue;
    const double border = GetBorder(wall, side), end = side == High ? free->heights.high : free->heights.low;
    const bool isFirst = free == inwards.begin();
    if (!isFirst && (EndsAtBend(wall, free[-1]) || GetBendInFront(wall, end) > 0)) return BeforeBend(side, end);
    const bool isAtBorder = !isFirst || std::abs(end - border) < kNarrow * resolution;
    if (surroundings.newWall && isAtBorder && !FindBendsAt(wall, patch.PointAt(wall, isFirst ? border : end)).empty()) return end;
  }
  return {};
}

// How far a longer bend may go there: up to a notch, but not at all where it would take a part of the wall beyond an inner corner, or an earlier
// flange.
double BendJoint::FindLongEnd(Side side, int wall, double shorter, double longer) const
{
  const auto [low, high] = std::minmax(shorter, longer);
  std::vector<Stretch> beside = FindStretches(wall, {low, high});
  if (side == Low) std::ranges::reverse(beside);
  double end = shorter;
  for (const Stretch& stretch : beside) {
    if (EndsAtBend(wall, stretch) || stretch.beyondCorner > beyondCorner[wall] + resolution) return shorter;
    if (IsOpen(wall, std::midpoint(stretch.heights.low, stretch.heights.high))) return end;
    end = side == High ? stretch.heights.high : stretch.heights.low;
  }
  return end;
}

BendWall::Span BendJoint::GetBeside(int wall, Side side, double height) const
{
  const auto [low, high] = std::minmax({height, GetBorder(wall, side)});
  return {low, high};
}

// What a new bend leaves beside its end, so narrow that it would nearly touch the bend when flat. Where the part goes on beside the whole bend, the
// designer has set the wall back for a gap.
bool BendJoint::IsTooth(int wall, Side side, double height) const
{
  const BendWall::Span beside = GetBeside(wall, side, height);
  if (surroundings.newWall == 0 || beside.GetLength() > surroundings.thickness / 10) return false;
  const auto isWhole = [&](const Stretch& stretch) { return stretch.beyondCorner > beyondCorner[wall] - resolution; };
  return surroundings.newWall == wall + 1 || std::ranges::none_of(FindStretches(wall, beside), isWhole);
}

// Whether the new wall loses the foot that it has beside the end of the bend: because it would lie in the part, or hang out of it with one edge.
bool BendJoint::MakesWay(Side side, double height) const
{
  if (surroundings.keepsClear) return true;
  const int wall = surroundings.newWall - 1;
  double beyond = -GetLengthToCorner(wall, height);
  for (const Stretch& stretch : FindStretches(wall, GetBeside(wall, side, height))) beyond = std::max(beyond, stretch.beyondCorner);

  const gp_Vec down = -gp_Vec(GetWayAcross(wall)), across = gp_Vec(walls[wall].GetPlane().Axis().Direction()) * surroundings.thickness;
  const gp_Vec intoPart = walls[1 - wall].GetPlane().Axis().Direction(), behind = GetWayAcross(1 - wall);
  const gp_Vec outer(patch.PointAt(1 - wall, height), corner.PointAt(wall, height).Translated(down * beyond)), inner = outer + across;
  const auto [lower, upper] = std::minmax({outer.Dot(intoPart), inner.Dot(intoPart)});
  return inner.Dot(behind) > resolution || (lower < -resolution && upper > -resolution);
}

// Whether the new wall would stand in an earlier one there, at a small corner of the plate. A wall that is wider than its edge stays as wide, and the
// designer is warned.
bool BendJoint::StandsInPart(Side side, double height) const
{
  const int wall = surroundings.newWall - 1;
  const double end = GetBorder(wall, side), length = std::abs(end - height), hair = kNarrow * resolution;        // sheets may touch
  if (length < hair || IsOpen(1 - wall, BeforeBend(side, end))) return false;
  const gp_Vec inwards = gp_Vec(patch.Along()) * (side == High ? -1 : 1), across = walls[wall].GetPlane().Axis().Direction();
  const gp_Pnt atBend = patch.PointAt(wall, end).Translated(gp_Vec(GetWayAcross(wall)) * hair);
  return std::ranges::any_of(std::array{hair, surroundings.thickness - hair}, [&](double depth) {
    const gp_Lin line(atBend.Translated(across * depth), inwards);
    return FacesToHit(FacesNear(surroundings.part, BRepBuilderAPI_MakeEdge(line, 0, length))).FindFirst(line, length).has_value();
  });
}

void BendJoint::FindEnds(const ZELSmExtremity& atHigh, const ZELSmExtremity& atLow, const BendSurroundings& around)
{
  surroundings = around;
  constexpr int kMostSteps = 20;
  BendWall::Span last;
  for (int step = 0; step < kMostSteps; ++step) {
    ends = {FindEnd(High, atHigh), FindEnd(Low, atLow)};
    const std::array<double, 2> &low = ends[Low].place.heights, &high = ends[High].place.heights;
    if (high[0] - low[0] < resolution || high[1] - low[1] < resolution) break;
    const BendWall::Span found{std::min(low[0], low[1]), std::max(high[0], high[1])};
    if (!IsConical() || (step > 0 && std::abs(found.low - last.low) < resolution && std::abs(found.high - last.high) < resolution)) return;
    last = found;
    if (!Touch({lowRadius, found.low}, {highRadius, found.high})) break;
  }
  ThrowSheetError("BendMissesWall", {std::max(highRadius, lowRadius)});        // a cone may leave a wall at its far side
}

// A wall may get narrower behind the bend. Where it ends within a relief, nothing would hold what is left beyond that.
bool BendJoint::EndsWithin(int wall, Side side, double height, double width) const
{
  if (width <= 0) return false;
  const gp_Vec upwards = patch.GetContactLine(wall).Direction();
  const gp_Lin beside(patch.PointAt(wall, height), side == High ? upwards : -upwards);
  const std::vector<BendWall::Span> spans = walls[wall].GetSpans(beside, resolution, {-resolution, resolution});
  return !spans.empty() && spans.back().high < width + resolution;
}

BendJoint::End BendJoint::FindEnd(Side side, const ZELSmExtremity& chosen) const
{
  const Neighbour neighbour = FindNeighbour(side);
  End end{FindPlace(side, chosen.GetLine(), neighbour), {}};
  for (const int wall : {0, 1}) end.losses[wall] = FindLoss(side, wall, end.place.heights[wall], chosen.GetRelief(), neighbour);
  return end;
}

BendJoint::Neighbour BendJoint::FindNeighbour(Side side) const
{
  const std::optional<BendCrossing>& crossing = surroundings.crossings[side];
  Neighbour neighbour{crossing ? patch.HeightOf(crossing->place) : FindEarlierBend(side)};
  for (const int wall : {0, 1}) {
    const double border = GetBorder(wall, side), inFront = GetBendInFront(wall, border), end = BeforeBend(side, border);
    if (inFront > 0 && Excess(side, neighbour.beforeBend.value_or(end), end) >= 0) neighbour = {neighbour.stop, inFront, end};
  }
  return neighbour;
}

BendPatch::End BendJoint::FindPlace(Side side, ZELSmExtremity::Line line, const Neighbour& neighbour) const
{
  using Line = ZELSmExtremity::Line;
  std::array<double, 2> places{GetBorder(0, side), GetBorder(1, side)};
  for (double& place : places)
    for (const std::optional<double>& stop : {neighbour.stop, neighbour.beforeBend})
      if (stop && Excess(side, place, *stop) > 0) place = *stop;

  const int wider = Excess(side, places[0], places[1]) > 0 ? 0 : 1;
  const double shorter = places[1 - wider];
  places[wider] = line == Line::Shorter ? shorter : FindLongEnd(side, wider, shorter, places[wider]);
  if (line == Line::Longer) places[1 - wider] = places[wider];
  return {places, line == Line::Curved};
}

BendJoint::End::Loss BendJoint::FindLoss(Side side, int wall, double height, const ZELSmExtremity::Relief& relief, const Neighbour& neighbour) const
{
  const std::optional<BendCrossing>& crossing = surroundings.crossings[side];
  const bool isNew = surroundings.newWall == wall + 1, isAtEarlierBend = neighbour.stop && !crossing;
  const bool hasOnlyGap = neighbour.beforeBend && Excess(side, height, BeforeBend(side, GetBorder(wall, side))) > -resolution;
  if (hasOnlyGap) return {.isInLine = true, .behind = isNew ? GetFlatContact(neighbour.inFront) : 0};
  if (crossing && (isNew || !crossing->isInner)) return {.isInLine = true};
  if (isNew && isAtEarlierBend && StandsInPart(side, height)) {
    double behind = 0;
    for (const Stretch& stretch : FindStretches(wall, GetBeside(wall, side, height))) behind = std::max(behind, stretch.behind);
    return {.isInLine = true, .behind = behind + surroundings.thickness};      // all that the wall has there
  }

  const bool isInTheWay = IsTooth(wall, side, height) || isAtEarlierBend || (isNew && MakesWay(side, height));
  return {.relief = relief,                                // it keeps the wall clear of everything
          .isInLine = (isInTheWay && relief.axial <= 0) || (!isNew && surroundings.inPart.Size()) || EndsWithin(wall, side, height, relief.axial),
          .isParted = neighbour.beforeBend && std::abs(height - *neighbour.beforeBend) < resolution};
}

std::vector<BendPatch::Strip> BendJoint::GetStrips() const
{
  std::vector<BendPatch::Strip> strips{{ends[Low].place, {}, {}}};
  const std::vector<BendWall::Span> openings = FindOpenings(1);
  for (const BendWall::Span& first : FindOpenings(0)) {
    for (const BendWall::Span& second : openings) {
      const double low = std::max(first.low, second.low), high = std::min(first.high, second.high);
      if (high - low < resolution || low - strips.back().low.heights[0] < resolution || ends[High].place.heights[0] - high < resolution) continue;
      strips.back().high = {{first.low, second.low}};
      strips.push_back({{{first.high, second.high}}, {}, {}});
    }
  }
  strips.back().high = ends[High].place;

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

// A notch that ends in front of the line at which the bend begins leaves no trace there. Its wall goes on further at both sides, but not into arms
// beside the other wall. Where it ends early for a neighbour, it does not go on again.
bool BendJoint::ClosesNotch() const
{
  const std::vector<BendPatch::Strip> strips = GetStrips();
  const double depth = kNarrow * resolution;
  for (const int wall : {0, 1}) {
    double farthest = -ZELMathInfinite, inNotch = ZELMathInfinite;
    for (const Stretch& stretch : stretches[wall]) {
      const double middle = std::midpoint(stretch.heights.low, stretch.heights.high);
      const auto isInStrip = [&](const BendPatch::Strip& strip) { return strip.low.heights[wall] < middle && middle < strip.high.heights[wall]; };
      const bool isArm = stretch.beyondCorner > std::max(0., beyondCorner[wall]) + resolution;
      if (isArm || std::ranges::none_of(strips, isInStrip)) continue;
      const double end = std::min(0., stretch.beyondCorner);
      if (end > inNotch + depth) return true;
      if (end < farthest - depth) inNotch = std::min(inNotch, end);
      farthest = std::max(farthest, end);
    }
  }
  return false;
}

std::vector<SkinCut::Edge> BendJoint::DrawContour(int wall, Side side) const
{
  const double end = ends[side].place.heights[wall], beside = Excess(side, GetBorder(wall, side), end);
  const auto& [relief, isInLine, behind, isParted] = ends[side].losses[wall];
  if (beside < resolution) return {};
  const gp_Vec upwards = patch.GetContactLine(wall).Direction();
  ContactEnd contact{patch.PointAt(wall, end), side == High ? upwards : -upwards, patch.GetWayBehind(wall)};
  const double inFront = GetLengthInFront(wall, end);
  std::optional<BendWall::Span> reach = contact.GetReach(walls[wall], inFront, resolution);
  if (!reach && !isInLine) return {};
  if (reach && IsConical()) {                              // its end is not quite straight across, and may miss the corner of a cut-out
    const ContactEnd straight{contact.origin, contact.outwards, GetWayAcross(wall)};
    const std::optional<BendWall::Span> reachAcross = straight.GetReach(walls[wall], inFront, resolution);
    const bool bulges = relief.axial <= 0 && (side == High) == (highRadius < lowRadius);      // the narrow end, over the wall beside it
    if (reachAcross && (bulges || reach->low < 2 * reachAcross->low)) {
      contact = straight;
      reach = reachAcross;
    }
  }

  BendContour contour(walls[wall], contact, beside, inFront, resolution);
  if (relief.axial > 0) contour.GoIntoRelief(relief);
  if (isInLine) {
    relief.axial > 0 ? contour.LeaveReliefInLine(relief) : contour.GoOnInLine(0, behind);
    return contour.GetEdges();
  }
  if (isParted && relief.axial <= 0) contour.LeaveGap(kNarrow * resolution);
  const double farthest = std::max(inFront, GetLengthToCorner(wall, end) + GetOverhang(wall)) / contact.behind.Dot(GetWayAcross(wall));
  const bool isArm = reach->low < -farthest - 10 * resolution;                 // beside a notch: it stays beyond the bend
  const double low = isArm ? -farthest : reach->low;
  relief.axial > 0 ? contour.LeaveReliefBehind(relief, low) : contour.GoAcross(low);
  if (isArm) contour.GoBack(low);
  return contour.GetEdges();
}
