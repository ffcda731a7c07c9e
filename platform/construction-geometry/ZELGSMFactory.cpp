/*
 * Creates plane features and fixed curves in the container that it extends. The plane methods
 * check their inputs and return null before anything is made, and the features then compute their
 * own place. CreateDatum first turns its curves into edges of one compound, then makes the feature
 * and attaches it to the current set, if there is one.
 */
#include "construction-geometry/ZELGSMDependentPlane.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "construction-geometry/ZELMfDatum.h"
#include "geometry/ZELCurve.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELRegistration.h"
#include "sketcher/ZELPlacement.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRep_Builder.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Edge.hxx>

namespace {

class ZELGSMFactory : public virtual ZELIGSMFactory, public virtual ZELIDatumFactory
{
public:
  ZELISpecObject_var CreatePlane(const double origin[3], const double first[3], const double second[3]) override
  {
    const auto place = ZELReadPlane(origin, first, second);
    // Both branches of the conditional need one type, so the refusal is written as an empty
    // handle.
    return place ? ZELMake<ZELGSMPlane>(GetContainer(), *place) : ZELHandle<ZELGSMPlane>();
  }

  ZELISpecObject_var CreatePlaneAngle(const ZELISpecObject_var& reference, const ZELISpecObject_var& axis, const ZELIPwuParm_var& angle,
                                      const ZELISpecObject_var& beside, double ratio) override
  {
    // A null beside is accepted: the feature then measures the ratio along the axis itself.
    if (!reference || !axis || !angle) return {};
    return ZELMake<ZELGSMPlaneAngle>(GetContainer(), reference, axis, angle, beside, ratio);
  }

  ZELISpecObject_var CreatePlaneOffset(const ZELISpecObject_var& reference, const ZELIPwuParm_var& length) override
  {
    if (!reference || !length) return {};
    return ZELMake<ZELGSMPlaneOffset>(GetContainer(), reference, length);
  }

  ZELISpecObject_var CreateDatum(const ZELListPtrZELGeometry& curves) override;

private:
  ZELIContainer_var GetContainer() const { return ZELIContainer_var(GetImpl()); }
};

ZELISpecObject_var ZELGSMFactory::CreateDatum(const ZELListPtrZELGeometry& curves)
{
  const BRep_Builder builder;
  TopoDS_Compound edges;
  builder.MakeCompound(edges);
  for (const ZELGeometry* const geometry : curves) {
    const ZELCurve_var curve(geometry);
    // One element that is no curve refuses the whole list. The same holds for a curve that gives
    // no edge.
    if (!curve) return {};
    BRepBuilderAPI_MakeEdge edge(curve->GetCurve(), curve->GetLimits().GetLow(), curve->GetLimits().GetHigh());
    if (!edge.IsDone()) return {};
    builder.Add(edges, edge.Edge());
  }
  // Made only after the last curve has become an edge, so a refusal leaves no half-filled feature
  // in the container. An empty list still gives a datum, with an empty compound.
  const ZELISpecObject_var datum = ZELMake<ZELMfDatum>(GetContainer(), edges);

  // While a set is current, what is created belongs to it.
  const ZELIPrtPart_var part = ZELIPrtContainer_var(GetContainer())->GetPart();
  // Without a part or a current feature, or when that feature is no set, the datum is returned
  // without being appended anywhere.
  const ZELISpecObject_var current = part ? part->GetCurrentFeature() : ZELISpecObject_var();
  if (current && current->IsOfLateType("ZELMfSet")) ZELIDescendants_var(current)->Append(datum);
  return datum;
}

}

ZEL_CHAINED(ZELIGSMFactory, ZELGSMFactory, "ZELFeatCont")
ZEL_CHAINED(ZELIDatumFactory, ZELGSMFactory, "ZELFeatCont")
