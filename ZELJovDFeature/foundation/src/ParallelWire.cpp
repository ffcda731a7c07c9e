/*
 * Moves a wire sideways inside its plane by running the parallel operator on it, with a skin made
 * from the plane's limits as the support that it stays on.
 */
#include "foundation/src/ParallelWire.h"
#include "geometry/TopCreation.h"
#include "geometry/TopParallel.h"
#include "geometry/ZELGeoFactory.h"
#include <memory>

ZELJovWorkingBody ZELJovMoveInPlane(const ZELTopData& topData, const ZELBody_var& wire, const ZELPlane_var& plane, int side, double distance)
{
  const ZELGeoFactory_var factory = wire->GetFactory();
  const std::unique_ptr<ZELTopOperator> cover(ZELCreateTopSkin(factory, {}, plane, plane->GetLimits()));
  cover->Run();
  const ZELJovWorkingBody skin(cover->GetResult());

  const double everywhere[] = {-ZELMathInfinite, ZELMathInfinite};
  // The law has the single value `distance` from minus to plus infinity, so the wire moves equally
  // far along its whole length.
  const ZELLaw_var law = ZELLawUtilities(factory).CreatePiecewiseConstantLaw(2, everywhere, &distance);
  ZELTopEuclidianDistanceTool place(side, law);
  ZELExtrapParTangencyTool tool(factory, topData, place, skin.Get());
  const std::unique_ptr<ZELTopOperator> parallel(ZELCreateTopParallel(tool, wire));
  parallel->Run();
  return ZELJovWorkingBody(parallel->GetResult());
}
