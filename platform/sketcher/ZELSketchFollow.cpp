// How a drawing follows the part: edges to which its lines belong, and lengths.
#include "document/ZELSpecAlias.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sketcher/ZEL2DConstraint.h"
#include "sketcher/ZELPlacement.h"
#include "sketcher/ZELSketch.h"
#include <IntAna2d_AnaIntersection.hxx>
#include <IntAna2d_IntPoint.hxx>
#include <ProjLib.hxx>
#include <gp_Lin2d.hxx>

// The ends of the part's edge to which a line belongs, as they are seen in the sketch, in the line's direction.
std::optional<std::array<gp_Pnt2d, 2>> ZELSketch::FindEdgeEnds(const ZEL2DConstraint& constraint)
{
  // A count of 2 means that both elements are still there and were lines, one on or beside the
  // other, when they were constrained.
  const auto ends = constraint.CountTaken() == 2 && ZEL2DLine_var(constraint.first) ? ZELFindEnds(constraint.second) : std::nullopt;
  if (!ends) return {};
  std::array seen{ProjLib::Project(gp_Pln(axis), (*ends)[0]), ProjLib::Project(gp_Pln(axis), (*ends)[1])};
  // Afterwards the first end belongs to the start of the line. For a line along (1, 0, 0) and an
  // edge from x = 10 to x = 0 the product is -10, so the ends change places.
  if (((*ends)[1] - (*ends)[0]) * *FindDirection(constraint.first) < 0) std::swap(seen[0], seen[1]);
  return seen;
}

static bool EndsAt(const ZEL2DCurve_var& curve, const gp_Pnt2d& place)
{
  // A circle has no end points and so ends nowhere.
  const auto isHere = [&](const ZEL2DPoint_var& end) { return end && end->GetPlace().IsEqual(place, ZELGetDefaultTolerance().GetLength()); };
  return isHere(curve->GetStart()) || isHere(curve->GetEnd());
}

// The points with all to which curves lead from them, apart from these two curves.
std::vector<ZEL2DPoint_var> ZELSketch::FindJoined(std::vector<ZEL2DPoint_var> points, const std::array<ZEL2DCurve_var, 2>& apart)
{
  const ZELListValZELISpecObject_var curves = GetComponents(ZEL2DCurve::ClassName());
  // The list grows while it is walked, so it is read by index, and a point enters it once, which
  // lets the loop end. Curves are joined by place, since lines that meet have end points of their
  // own. In a chain A-B-C the start A brings B and C; a curve in apart is not crossed.
  for (std::size_t index = 0; index < points.size(); ++index)
    for (const ZEL2DCurve_var curve : curves)
      if (!curve->IsConstruction() && EndsAt(curve, points[index]->GetPlace()) && std::ranges::find(apart, curve) == apart.end())
        for (const ZEL2DPoint_var& end : {curve->GetStart(), curve->GetEnd()})
          if (std::ranges::find(points, end) == points.end()) points.push_back(end);
  return points;
}

// Two lines on edges meet where these cross, also when the part has lost its corner there.
std::optional<gp_Pnt2d> ZELSketch::FindCrossing(const gp_Pnt2d& place, const std::array<gp_Pnt2d, 2>& edge)
{
  const auto extend = [](const std::array<gp_Pnt2d, 2>& ends) { return gp_Lin2d(ends[0], gp_Vec2d(ends[0], ends[1])); };
  // The constraint of the line itself is met here too, but its edge does not cross itself at one
  // single point, so the search goes on. If a chamfer has cut the corner between the edges y = 0
  // and x = 10, their extended lines still give (10, 0).
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (const auto other = FindEdgeEnds(*constraint); other && EndsAt(constraint->first, place))
      if (const IntAna2d_AnaIntersection crossing(extend(edge), extend(*other)); crossing.NbPoints() == 1) return crossing.Point(1).Value();
  return {};
}

// What is drawn at a distance from the line.
ZEL2DCurve_var ZELSketch::FindOpposite(const ZEL2DCurve_var& line)
{
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (constraint->first == line && constraint->kind == ZELI2DWFFactory::Distance && constraint->CountTaken())
      if (const ZEL2DCurve_var opposite = constraint->second) return opposite;
  return {};
}

static void Move(ZEL2DPoint& point, const gp_XY& by)
{
  const gp_XY moved = point.GetPlace().XY() + by;
  point.SetCoordinates(std::array{moved.X(), moved.Y()}.data());
}

// The ends of a line that belongs to an edge of the part go with those of the edge. Beside the edge, what lies between the line and the one
// opposite keeps its form.
void ZELSketch::AddMoves(const ZEL2DConstraint& constraint, std::vector<CornerMove>& moves)
{
  const double resolution = ZELGetDefaultTolerance().GetLength();
  const auto ends = FindEdgeEnds(constraint);
  // Without ends now and ends remembered there is no difference to follow.
  if (!ends || !constraint.edgeEnds) return;
  const bool isOnEdge = constraint.kind == ZELI2DWFFactory::Coincidence;
  const ZEL2DCurve_var line = constraint.first, opposite = isOnEdge ? nullptr : FindOpposite(line);
  // The line must have a length here, since a direction cannot be made from nothing.
  const gp_XY along = gp_Dir2d(gp_Vec2d(line->GetStart()->GetPlace(), line->GetEnd()->GetPlace())).XY();
  double growth = 0;
  for (const int number : {0, 1}) {
    const std::vector end{number ? line->GetEnd() : line->GetStart()};
    const auto crossing = isOnEdge ? FindCrossing(end[0]->GetPlace(), *ends) : std::nullopt;
    gp_XY move = (*ends)[number].XY() - (*constraint.edgeEnds)[number].XY();
    // On the edge the end is set onto the crossing itself, whatever distance that takes, so that
    // two lines on edges still meet.
    if (crossing) move = crossing->XY() - end[0]->GetPlace().XY();
    // Beside the edge just the part of the move along the line counts. If the edge y = 0 grows
    // from x = 10 to 13 and also shifts sideways, the end of a line at y = 5 moves by (3, 0).
    if (!isOnEdge) move = along * (move * along);
    // A start that goes back lengthens the line as well: start by -1 and end by 3 along the line
    // make a growth of 4.
    growth += (number ? 1 : -1) * (move * along);
    // The walk leaves out the line and its opposite, so what hangs on one end moves as a whole and
    // the two stretch between the ends. Places are noted and nothing is moved yet.
    for (const ZEL2DPoint_var& point : isOnEdge ? end : FindJoined(end, {line, opposite})) moves.emplace_back(point->GetPlace(), move);
  }
  // With no opposite to stretch along with it, the line can be shifted but not change its length.
  if (!isOnEdge && !opposite && std::abs(growth) > resolution) ZELError::Throw(ZELMake<ZELInputError>("NoOpposite", "ZELSketcherError"));
  for (const ZEL2DCurve_var& stretched : {line, opposite})
    if (stretched && stretched->GetStart()->GetPlace().Distance(stretched->GetEnd()->GetPlace()) + growth < resolution)
      ZELError::Throw(ZELMake<ZELInputError>("ShortEdge", "ZELSketcherError"));
}

// Other corners that are constrained go with the nearest one.
void ZELSketch::FollowEdges()
{
  std::vector<CornerMove> moves;
  // The moves are gathered before a point is moved, so that each constraint is measured on the
  // same drawing, and an error leaves that as it was.
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName())) AddMoves(*constraint, moves);
  if (moves.empty()) return;
  const auto findNearest = [&](const ZEL2DPoint_var& point) {
    return *std::ranges::min_element(moves, {}, [&](const auto& known) { return known.first.Distance(point->GetPlace()); });
  };
  std::vector<ZEL2DPoint_var> constrained;
  // Besides the constrained points, those that lie where a move begins are taken, since several
  // curves may end there.
  for (const ZEL2DPoint_var point : GetComponents(ZEL2DPoint::ClassName()))
    if (point->isConstrained || findNearest(point).first.IsEqual(point->GetPlace(), ZELGetDefaultTolerance().GetLength())) constrained.push_back(point);
  // FindJoined goes by place, so its list is complete before the first point moves. Each point
  // moves once, by the move that began nearest to it.
  for (const ZEL2DPoint_var& point : FindJoined(constrained, {})) Move(*point, findNearest(point).second);
  // Otherwise the next update would make the same moves again.
  SettleEdges();
}

void ZELSketch::SettleEdges()
{
  // A constraint whose edge is not found now keeps its former ends, so the move is made up for
  // when the edge is found again.
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (const auto ends = FindEdgeEnds(*constraint)) constraint->edgeEnds = ends;
}

HRESULT ZELSketch::FollowLength(const ZELISpecObject_var& length, const ZELMathVector& whole,
                                const std::vector<std::pair<ZELMathPoint, std::array<ZELMathVector, 2>>>& corners, bool isExact)
{
  const ZELIParmAsStored_var value = length;
  LengthMoves added{"Length" + std::to_string(lengthMoves.size() + 1)};
  // The input is set before anything is recorded, so a failure leaves the known lengths as they
  // were.
  if (!value || FAILED(SetInput(added.input.c_str(), length))) return E_FAIL;
  added.first = added.followed = value->GetStoredValue();
  ZELMathVector horizontal, vertical;
  axis.GetDirections(horizontal, vertical);
  // Takes the part of a move that lies in the sketch. For a sketch in the xy plane a whole of (0,
  // 0, 1) gives (0, 0) here and 1 in away: the plane rises and the drawing stays.
  const auto see = [&](const ZELMathVector& move) { return gp_XY(move * horizontal, move * vertical); };
  added.isExact = isExact;
  added.away = whole * axis.GetNormal();
  added.whole = see(whole);
  // Corners are given in space and drawn points lie in the plane, so they are compared as
  // projected. Where several points lie at one corner, each gets an entry.
  for (const ZEL2DPoint_var point : GetComponents(ZEL2DPoint::ClassName()))
    for (const auto& [place, moves] : corners)
      if (point->GetPlace().IsEqual(ProjLib::Project(gp_Pln(axis), place), ZELGetDefaultTolerance().GetLength()))
        added.corners.emplace_back(point, std::array{see(moves[0]), see(moves[1])});
  lengthMoves.push_back(added);
  return S_OK;
}

// What was drawn from a corner later goes with it.
gp_XY ZELSketch::LengthMoves::Find(const ZEL2DPoint_var& point) const
{
  auto known = std::ranges::find(corners, point, &Corner::first);
  const auto isHere = [&](const Corner& corner) {
    // A point without a father was taken out of the drawing, so its place no longer counts.
    return corner.first->GetFather() && corner.first->GetPlace().IsEqual(point->GetPlace(), ZELGetDefaultTolerance().GetLength());
  };
  if (known == corners.end()) known = std::ranges::find_if(corners, isHere);
  return known == corners.end() ? whole : known->second[isCoarse];
}

void ZELSketch::MoveBy(const LengthMoves& moves, double growth)
{
  std::vector<std::pair<ZEL2DPoint_var, gp_XY>> all;
  // The moves are found before the first point is moved, since Find compares places and a half
  // moved drawing would give other answers.
  for (const ZEL2DPoint_var point : GetComponents(ZEL2DPoint::ClassName())) all.emplace_back(point, moves.Find(point) * growth);
  for (const auto& [point, move] : all) Move(*point, move);
}

// The corners begin anew from where they were at first: whether a line would be lost depends on the lengths alone, not on the way to them.
void ZELSketch::FollowLengths()
{
  const auto read = [&](const LengthMoves& moves) {
    const ZELIParmAsStored_var length = GetInput(moves.input.c_str());
    // A length that is gone counts as unchanged, so the drawing stays at the last value that it
    // followed.
    return length ? length->GetStoredValue() : moves.followed;
  };
  if (std::ranges::all_of(lengthMoves, [&](const LengthMoves& moves) { return read(moves) == moves.followed; })) return;
  const double shortest = 10 * ZELGetDefaultTolerance().GetLength();
  double away = 0;
  for (const LengthMoves& moves : lengthMoves) {
    // Takes back the growth with the same choice of moves with which it was made, so isCoarse must
    // not change before this loop is done. The plane is not taken back, so away counts from the
    // followed value. With first 10, followed 12 and now 15, a point goes back by 2 and later
    // forward by 5, while the plane goes on by 3.
    MoveBy(moves, moves.first - moves.followed);
    away += moves.away * (read(moves) - moves.followed);
  }
  for (LengthMoves& moves : lengthMoves) {
    moves.followed = read(moves);
    // The test below must see the usual moves, which Find gives just while this is false.
    moves.isCoarse = false;
    const auto isLost = [&](const ZEL2DCurve_var& curve) {
      if (!curve->GetStart()) return false;
      const gp_XY now = curve->GetEnd()->GetPlace().XY() - curve->GetStart()->GetPlace().XY();
      const gp_XY then = now + (moves.Find(curve->GetEnd()) - moves.Find(curve->GetStart())) * (moves.followed - moves.first);
      // Compares the length that remains in the former direction, so a line that turns round is
      // lost too. With now = (5, 0), an end that moves by (-1, 0) and a growth of 6, then is (-1,
      // 0), and -5 is below the limit.
      return then * now < shortest * now.Modulus();
    };
    moves.isCoarse = std::ranges::any_of(GetComponents(ZEL2DCurve::ClassName()), isLost);
    MoveBy(moves, moves.followed - moves.first);
  }
  MoveTo(ZELMathPlane(gp_Ax3(axis).Translated(axis.GetNormal() * away)));
  // The plane has moved against its support on purpose; without this the next update would take
  // that back.
  Settle();
}

HRESULT ZELSketch::WarnUntilRedrawn(const ZELUnicodeString& warning)
{
  // Given out again at each update until NoticeNewOutline finds other corners.
  warnings.push_back(warning);
  SetToBeUpdated();
  return S_OK;
}

// Of the outlines: neither circles nor construction lines have any.
std::vector<gp_Pnt2d> ZELSketch::GetCorners()
{
  std::vector<gp_Pnt2d> corners;
  for (const ZEL2DCurve_var curve : GetComponents(ZEL2DCurve::ClassName()))
    if (curve->GetStart() && !curve->IsConstruction()) corners.insert(corners.end(), {curve->GetStart()->GetPlace(), curve->GetEnd()->GetPlace()});
  return corners;
}

// A designer who moves corners draws them for the lengths that he sees.
void ZELSketch::NoticeNewOutline()
{
  if (settledCorners.empty()) return;
  const std::vector<gp_Pnt2d> corners = GetCorners();
  const auto areIn = [](const std::vector<gp_Pnt2d>& places, const std::vector<gp_Pnt2d>& others) {
    return std::ranges::all_of(places, [&](const gp_Pnt2d& place) {
      return std::ranges::any_of(others, [&](const gp_Pnt2d& other) { return place.IsEqual(other, ZELGetDefaultTolerance().GetLength()); });
    });
  };
  // Asked both ways, so that a corner which was added and one which was removed are both noticed.
  // The order of the curves and how many meet at a corner do not matter.
  if (areIn(corners, settledCorners) && areIn(settledCorners, corners)) return;
  // The drawing now belongs to the present values: the growth that it contains is zero, and
  // FollowLengths will not take the new corners back behind where they were drawn.
  for (LengthMoves& moves : lengthMoves) moves.first = moves.followed;
  warnings.clear();
}

void ZELSketch::WarnOfOutline()
{
  if (lengthMoves.empty() && warnings.empty()) return;
  // Comes after the drawing has followed, so that its own moves do not look like a new outline at
  // the next update.
  settledCorners = GetCorners();
  const ZELISpecObject_var self(this);
  ZELIPrtContainer_var(GetFeatContainer())->GetFailureReportMng()->SetFeature(self);
  for (const ZELUnicodeString& warning : warnings) ZELMfWarn(self, warning);
  // A length gives a warning when it has left its first value and the moves cannot render that
  // exactly, or the coarse ones had to be taken.
  for (const LengthMoves& moves : lengthMoves)
    if (std::abs(moves.followed - moves.first) > ZELGetDefaultTolerance().GetLength() && (moves.isCoarse || !moves.isExact))
      ZELMfWarn(self, ZELMsgCatalog::BuildMessage("ZELSketcherError", "DrawnForOther", {ZELSpecNameOf(self), ZELSpecNameOf(GetInput(moves.input.c_str()))}));
}
