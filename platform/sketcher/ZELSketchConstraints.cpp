#include "object-modeler/ZELError.h"
#include "sketcher/ZEL2DConstraint.h"
#include "sketcher/ZELPlacement.h"
#include "sketcher/ZELSketch.h"
#include <ProjLib.hxx>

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

// The end points of all curves that are constrained, by themselves or by a line that belongs to an edge, and of those joined to them.
std::vector<ZEL2DPoint_var> ZELSketch::FindOutlines()
{
  const ZELListValZELISpecObject_var curves = GetComponents(ZEL2DCurve::ClassName());
  std::vector<ZEL2DPoint_var> points;
  const auto add = [&](const ZEL2DCurve_var& curve) {
    for (const ZEL2DPoint_var& end : {curve->GetStart(), curve->GetEnd()})
      if (end && std::ranges::find(points, end) == points.end()) points.push_back(end);
  };
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName()))
    if (constraint->edgeEnds) add(constraint->first);
  for (const ZEL2DCurve_var curve : curves)
    if (curve->isConstrained) add(curve);
  for (std::size_t index = 0; index < points.size(); ++index)
    for (const ZEL2DCurve_var curve : curves) {
      const gp_Pnt2d place = points[index]->GetPlace();
      const auto isHere = [&](const ZEL2DPoint_var& end) { return end && end->GetPlace().IsEqual(place, ZELGetDefaultTolerance().GetLength()); };
      if (isHere(curve->GetStart()) || isHere(curve->GetEnd())) add(curve);
    }
  return points;
}

// The ends of a line that belongs to an edge of the part go with those of the edge, and each corner of its outline with the nearest one.
void ZELSketch::FollowEdges()
{
  const double resolution = ZELGetDefaultTolerance().GetLength();
  std::vector<std::pair<gp_Pnt2d, gp_XY>> moves;           // of the ends of lines
  bool isMoved = false;
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName())) {
    const auto ends = FindEdgeEnds(*constraint);
    if (!ends || !constraint->edgeEnds) continue;
    const ZEL2DLine_var line = constraint->first;
    const gp_Pnt2d start = line->GetStart()->GetPlace(), end = line->GetEnd()->GetPlace();
    const gp_XY along = gp_Dir2d(gp_Vec2d(start, end)).XY();
    const auto findMove = [&](int number) {
      const gp_XY move = (*ends)[number].XY() - (*constraint->edgeEnds)[number].XY();
      isMoved = isMoved || move.Modulus() > resolution;
      return constraint->kind == ZEL2DConstraint::Coincidence ? move : along * (move * along);
    };
    moves.emplace_back(start, findMove(0));
    moves.emplace_back(end, findMove(1));
    if (start.Distance(end) + (findMove(1) - findMove(0)) * along < resolution)
      ZELError::Throw(ZELMake<ZELInputError>("ShortEdge", "ZELSketcherError"));
  }
  if (!isMoved) return;
  for (const ZEL2DPoint_var& point : FindOutlines()) {
    const gp_Pnt2d place = point->GetPlace();
    const auto move = std::ranges::min_element(moves, {}, [&](const auto& known) { return known.first.Distance(place); });
    const gp_XY moved = place.XY() + move->second;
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
