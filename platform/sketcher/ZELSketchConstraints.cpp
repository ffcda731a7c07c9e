#include "object-modeler/ZELError.h"
#include "sketcher/ZEL2DConstraint.h"
#include "sketcher/ZELPlacement.h"
#include "sketcher/ZELSketch.h"
#include <IntAna2d_AnaIntersection.hxx>
#include <IntAna2d_IntPoint.hxx>
#include <ProjLib.hxx>
#include <gp_Lin2d.hxx>

ZEL2DConstraint::ZEL2DConstraint(const ZELIContainer_var& container, const ZELISpecObject_var& one, const ZELISpecObject_var& other,
                                 int kindCode, int takenFreedom) :
  ZELSketchElement(container), first(one), second(other), kind(kindCode), taken(takenFreedom) {}

int ZEL2DConstraint::CountTaken() const
{
  return first->GetFeatContainer() && second->GetFeatContainer() ? taken : 0;
}

std::optional<ZELMathVector> ZELSketch::FindDirection(const ZELISpecObject_var& element)
{
  if (const ZELI2DLine_var drawn = element) {
    double origin[2], direction[2];
    drawn->GetLine(origin, direction);
    ZELMathVector horizontal, vertical;
    axis.GetDirections(horizontal, vertical);
    return horizontal * direction[0] + vertical * direction[1];
  }
  const auto line = ZELFindLine(element);
  return line ? std::optional(line->GetDirection()) : std::nullopt;
}

ZELISpecObject_var ZELSketch::CreateConstraint(const ZELISpecObject_var& first, const ZELISpecObject_var& second, int kind)
{
  const auto direction = FindDirection(first), other = FindDirection(second);
  const bool areLines = direction && other;
  const bool isFulfilled = kind == ZEL2DConstraint::Coincidence || (kind == ZEL2DConstraint::Angle && areLines)
                           || (kind == ZEL2DConstraint::Distance && (!areLines || direction->IsParallel(*other)));
  if (first && second && isFulfilled) {
    const ZEL2DConstraint_var constraint = Draw<ZEL2DConstraint>(first, second, kind, areLines && kind != ZEL2DConstraint::Angle ? 2 : 1);
    constraint->edgeEnds = FindEdgeEnds(*constraint);
    return constraint;
  }
  ZELError::GetReturn(0, ZELMake<ZELInputError>("Constraint", "ZELSketcherError"));
  return {};
}

// The ends of the part's edge to which a line belongs, as they are seen in the sketch, in the line's direction.
std::optional<std::array<gp_Pnt2d, 2>> ZELSketch::FindEdgeEnds(const ZEL2DConstraint& constraint)
{
  const auto ends = constraint.CountTaken() == 2 && ZEL2DLine_var(constraint.first) ? ZELFindEnds(constraint.second) : std::nullopt;
  if (!ends) return {};
  std::array seen{ProjLib::Project(gp_Pln(axis), (*ends)[0]), ProjLib::Project(gp_Pln(axis), (*ends)[1])};
  if (((*ends)[1] - (*ends)[0]) * *FindDirection(constraint.first) < 0) std::swap(seen[0], seen[1]);
  return seen;
}

static bool EndsAt(const ZEL2DCurve_var& curve, const gp_Pnt2d& place)
{
  const auto isHere = [&](const ZEL2DPoint_var& end) { return end && end->GetPlace().IsEqual(place, ZELGetDefaultTolerance().GetLength()); };
  return isHere(curve->GetStart()) || isHere(curve->GetEnd());
}

// The points with all to which curves lead from them, apart from these two curves.
std::vector<ZEL2DPoint_var> ZELSketch::FindJoined(std::vector<ZEL2DPoint_var> points, const std::array<ZEL2DCurve_var, 2>& apart)
{
  const ZELListValZELISpecObject_var curves = GetComponents(ZEL2DCurve::ClassName());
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
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (const auto other = FindEdgeEnds(*constraint); other && EndsAt(constraint->first, place))
      if (const IntAna2d_AnaIntersection crossing(extend(edge), extend(*other)); crossing.NbPoints() == 1) return crossing.Point(1).Value();
  return {};
}

// What is drawn at a distance from the line.
ZEL2DCurve_var ZELSketch::FindOpposite(const ZEL2DCurve_var& line)
{
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (constraint->first == line && constraint->kind == ZEL2DConstraint::Distance && constraint->CountTaken())
      if (const ZEL2DCurve_var opposite = constraint->second) return opposite;
  return {};
}

// The ends of a line that belongs to an edge of the part go with those of the edge. Beside the edge, what lies between the line and the one
// opposite keeps its form. Other corners that are constrained go with the nearest one.
void ZELSketch::FollowEdges()
{
  const double resolution = ZELGetDefaultTolerance().GetLength();
  std::vector<std::pair<gp_Pnt2d, gp_XY>> moves;           // of corners
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName())) {
    const auto ends = FindEdgeEnds(*constraint);
    if (!ends || !constraint->edgeEnds) continue;
    const bool isOnEdge = constraint->kind == ZEL2DConstraint::Coincidence;
    const ZEL2DCurve_var line = constraint->first, opposite = isOnEdge ? nullptr : FindOpposite(line);
    const gp_XY along = gp_Dir2d(gp_Vec2d(line->GetStart()->GetPlace(), line->GetEnd()->GetPlace())).XY();
    double growth = 0;
    for (const int number : {0, 1}) {
      const std::vector end{number ? line->GetEnd() : line->GetStart()};
      const auto crossing = isOnEdge ? FindCrossing(end[0]->GetPlace(), *ends) : std::nullopt;
      gp_XY move = (*ends)[number].XY() - (*constraint->edgeEnds)[number].XY();
      if (crossing) move = crossing->XY() - end[0]->GetPlace().XY();
      if (!isOnEdge) move = along * (move * along);
      growth += (number ? 1 : -1) * (move * along);
      for (const ZEL2DPoint_var& point : isOnEdge ? end : FindJoined(end, {line, opposite})) moves.emplace_back(point->GetPlace(), move);
    }
    if (!isOnEdge && !opposite && std::abs(growth) > resolution) ZELError::Throw(ZELMake<ZELInputError>("NoOpposite", "ZELSketcherError"));
    for (const ZEL2DCurve_var& stretched : {line, opposite})
      if (stretched && stretched->GetStart()->GetPlace().Distance(stretched->GetEnd()->GetPlace()) + growth < resolution)
        ZELError::Throw(ZELMake<ZELInputError>("ShortEdge", "ZELSketcherError"));
  }
  if (moves.empty()) return;
  const auto findNearest = [&](const ZEL2DPoint_var& point) {
    return *std::ranges::min_element(moves, {}, [&](const auto& known) { return known.first.Distance(point->GetPlace()); });
  };
  std::vector<ZEL2DPoint_var> constrained;
  for (const ZEL2DPoint_var point : GetComponents(ZEL2DPoint::ClassName()))
    if (point->isConstrained || findNearest(point).first.IsEqual(point->GetPlace(), resolution)) constrained.push_back(point);
  for (const ZEL2DPoint_var& point : FindJoined(constrained, {})) {
    const gp_XY moved = point->GetPlace().XY() + findNearest(point).second;
    point->SetCoordinates(std::array{moved.X(), moved.Y()}.data());
  }
  SettleEdges();
}

void ZELSketch::SettleEdges()
{
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (const auto ends = FindEdgeEnds(*constraint)) constraint->edgeEnds = ends;
}

HRESULT ZELSketch::Constrain(const ZELListValZELISpecObject_var& elements)
{
  for (const ZEL2DElement_var element : elements) {
    if (!element) continue;
    element->isConstrained = true;
    const ZEL2DCurve_var curve = element;
    if (curve && curve->GetStart()) curve->GetStart()->isConstrained = curve->GetEnd()->isConstrained = true;
  }
  return S_OK;
}

HRESULT ZELSketch::GetStatus(int& status)
{
  int freedom = 0;
  std::vector<gp_Pnt2d> places;                            // where curves end; ends at one place count once
  const auto isNew = [&](const gp_Pnt2d& place) {
    const double resolution = ZELGetDefaultTolerance().GetLength();
    if (std::ranges::any_of(places, [&](const gp_Pnt2d& known) { return known.IsEqual(place, resolution); })) return false;
    places.push_back(place);
    return true;
  };
  const ZELListValZELISpecObject_var curves = GetComponents(ZEL2DCurve::ClassName());
  for (const bool isConstrained : {true, false})
    for (const ZEL2DCurve_var curve : curves)
      for (const ZEL2DPoint_var& end : {curve->GetStart(), curve->GetEnd()})
        if (end && end->isConstrained == isConstrained && isNew(end->GetPlace()) && !isConstrained) freedom += 2;

  for (const ZEL2DCurve_var curve : curves)
    if (!curve->isConstrained && !ZELI2DLine_var(curve)) freedom += curve->GetStart() ? 1 : 3;
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName())) freedom -= constraint->CountTaken();
  status = freedom <= 0 ? 4 : 1;
  return S_OK;
}
