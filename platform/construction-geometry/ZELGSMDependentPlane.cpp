/*
 * Rebuilds a plane from a reference plane and a parameter. Compute reads both inputs, gives the
 * reference a frame that agrees with its normal, and lets Follow turn or move it. The result must
 * go through SetPlace before the base's Compute, which builds the face from it.
 */
#include "construction-geometry/ZELGSMDependentPlane.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELError.h"
#include "sketcher/ZELPlacement.h"

namespace {

[[noreturn]] void Fail(const char* reason)
{
  ZELError::Throw(ZELMake<ZELInputError>(reason, "ZELConstructionGeometryError"));
}

}

ZELGSMDependentPlane::ZELGSMDependentPlane(const ZELIContainer_var& container, const ZELISpecObject_var& reference,
                                           const ZELIPwuParm_var& parameter) :
  ZELGSMPlane(container)
{
  SetInput("Reference", reference);
  SetInput("Parameter", parameter);
}

void ZELGSMDependentPlane::Compute()
{
  const auto reference = ZELFindPlane(GetInput("Reference"), firstReference);
  const ZELIParmAsStored_var parameter = GetInput("Parameter");
  if (!reference) Fail("NoReference");
  if (!parameter) Fail("NoParameter");
  // Set once, in the first build that finds both inputs; later builds hand this same frame to
  // ZELFindPlane.
  if (!firstReference) firstReference = reference->frame;

  ZELMathVector first, second;
  reference->frame.GetDirections(first, second);
  // With normal ^ first as second direction, first x second is the reference's normal, whichever
  // way the frame's own normal points. Follow turns and moves by that normal.
  const ZELMathPlane oriented(reference->frame.GetOrigin(), first, reference->normal ^ first);
  SetPlace(Follow(oriented, parameter->GetStoredValue()));
  ZELGSMPlane::Compute();
}

ZELGSMPlaneAngle::ZELGSMPlaneAngle(const ZELIContainer_var& container, const ZELISpecObject_var& reference,
                                   const ZELISpecObject_var& axis, const ZELIPwuParm_var& angle, const ZELISpecObject_var& beside,
                                   double place) :
  ZELGSMDependentPlane(container, reference, angle), ratio(place)
{
  SetInput("Axis", axis);
  SetInput("Beside", beside ? beside : axis);
}

ZELMathPlane ZELGSMPlaneAngle::Follow(const ZELMathPlane& reference, double degrees)
{
  const auto axis = ZELFindLine(GetInput("Axis"));
  const auto beside = ZELFindEnds(GetInput("Beside"));
  if (!axis || !beside) Fail("NoAxis");
  const ZELMathVector along = axis->GetDirection(), former = reference.GetNormal();
  // Turning about such an axis would leave the normal along it at any angle, and normal ^ along
  // below would be null.
  if (along.IsParallel(former)) Fail("AxisThroughReference");
  const ZELMathVector normal = ZELMathTransformation(degrees * ZELDegreeToRadian, *axis) * former;
  const auto [start, end] = *beside;
  const ZELMathPoint begin = start + (end - start) * ratio;
  // The origin is the chosen point dropped square onto the axis. With the X axis, an edge from
  // (0,5,0) to (10,5,0) and ratio 0.5, the point is (5,5,0) and the plane begins at (5,0,0).
  return {axis->GetOrigin() + along * ((begin - axis->GetOrigin()) * along), along, normal ^ along};
}

ZELMathPlane ZELGSMPlaneOffset::Follow(const ZELMathPlane& reference, double length)
{
  ZELMathVector first, second;
  reference.GetDirections(first, second);
  return {reference.GetOrigin() + reference.GetNormal() * length, first, second};
}
