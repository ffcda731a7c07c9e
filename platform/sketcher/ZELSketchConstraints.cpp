/*
 * Accepts constraints between elements and tells whether a sketch still has freedom. Nothing is
 * solved here: a constraint is checked once when it is created, and the status is a plain count of
 * freedoms less those taken. What a constraint remembers of an edge of the part is the starting
 * point for FollowEdges.
 */
#include "object-modeler/ZELError.h"
#include "sketcher/ZEL2DConstraint.h"
#include "sketcher/ZELPlacement.h"
#include "sketcher/ZELSketch.h"

ZEL2DConstraint::ZEL2DConstraint(const ZELIContainer_var& container, const ZELISpecObject_var& one, const ZELISpecObject_var& other,
                                 int kindCode, int takenFreedom) :
  ZELSketchElement(container), first(one), second(other), kind(kindCode), taken(takenFreedom) {}

// An element without a container is gone from the part, and its constraint then neither takes
// freedom nor leads a line along an edge.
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
    // The drawn direction has two coordinates and is brought into space, so that it can be
    // compared with edges of the part. With horizontal along x and vertical along z, (0.6, 0.8)
    // becomes (0.6, 0, 0.8).
    return horizontal * direction[0] + vertical * direction[1];
  }
  const auto line = ZELFindLine(element);
  return line ? std::optional(line->GetDirection()) : std::nullopt;
}

ZELISpecObject_var ZELSketch::CreateConstraint(const ZELISpecObject_var& first, const ZELISpecObject_var& second, int kind)
{
  const auto direction = FindDirection(first), other = FindDirection(second);
  const bool areLines = direction && other;
  const bool isFulfilled = kind == Coincidence || (kind == Angle && areLines) ||
                           (kind == Distance && (!areLines || direction->IsParallel(*other)));
  if (first && second && isFulfilled) {
    // Two lines on or beside each other lose direction and offset, which makes 2; an angle, or a
    // pair that is not two lines, takes 1. FindEdgeEnds relies on the 2 to recognise such pairs.
    const ZEL2DConstraint_var constraint = Draw<ZEL2DConstraint>(first, second, kind, areLines && kind != Angle ? 2 : 1);
    // Without these first ends AddMoves would have nothing to measure from and pass the constraint
    // over.
    constraint->edgeEnds = FindEdgeEnds(*constraint);
    return constraint;
  }
  ZELError::GetReturn(0, ZELMake<ZELInputError>("Constraint", "ZELSketcherError"));
  return {};
}

HRESULT ZELSketch::Constrain(const ZELListValZELISpecObject_var& elements)
{
  for (const ZEL2DElement_var element : elements) {
    if (!element) continue;
    element->isConstrained = true;
    const ZEL2DCurve_var curve = element;
    // The ends are marked as well, since FollowEdges and GetStatus look at the points.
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
  // Constrained ends come first and put their places down without adding freedom, which is why
  // isNew is asked before the last condition. A free end at such a place is then no longer new.
  // Four free lines in a rectangle have 8 ends at 4 places, thus 8 freedoms.
  for (const bool isConstrained : {true, false})
    for (const ZEL2DCurve_var curve : curves)
      for (const ZEL2DPoint_var& end : {curve->GetStart(), curve->GetEnd()})
        if (end && end->isConstrained == isConstrained && isNew(end->GetPlace()) && !isConstrained) freedom += 2;

  // Between two given ends an arc has one freedom left; a circle has three, its centre and its
  // radius.
  for (const ZEL2DCurve_var curve : curves)
    if (!curve->isConstrained && !ZELI2DLine_var(curve)) freedom += curve->GetStart() ? 1 : 3;
  for (const ZEL2DConstraint_var constraint : GetComponents(ZEL2DConstraint::ClassName())) freedom -= constraint->CountTaken();
  status = freedom <= 0 ? 4 : 1;
  return S_OK;
}
