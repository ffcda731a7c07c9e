/*
 * Checks that the supports of a bend lie in its container and do not come after it, and finds the
 * tool that holds a feature. Supports are first traced to the features that made them; PlaceOf and
 * ToolOf then climb from a generated feature to its generators. CheckTool answers with an error
 * that the bend supplies, IsAllowedSupport with 0 or 1 for a single candidate.
 */
#include "sheet-metal/BooleanTool.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"

namespace {

bool IsLost(const ZELISpecObject_var& support)
{
  // Only a support that is a reference to geometry has to be solvable as well.
  const ZELIMfBRep_var reference = support;
  return !support || !support->GetFeatContainer() || (reference && !reference->IsSolvable());
}

// Where a feature stands in its part: its place in the part's tool or, before that, those of the features that generated it.
std::vector<int> PlaceOf(ZELISpecObject_var feature)
{
  // Outermost generator first, as vectors compare from the front: place 1 below a generator at
  // place 3 gives {3, 1}, which comes after {3} and before {4}.
  std::vector<int> places;
  for (; feature; feature = ZELSpecObject_var(feature)->GetGenerator())
    if (const ZELMechanicalTool_var tool = ZELMechanicalTool::Of(feature)) places.insert(places.begin(), tool->GetPlace(feature));
  return places;
}

// The part's tool in which a feature lies, or the one that generated it.
ZELISpecObject_var ToolOf(ZELISpecObject_var feature)
{
  while (feature && ZELSpecObject_var(feature)->GetGenerator()) feature = ZELSpecObject_var(feature)->GetGenerator();
  return feature ? ZELMechanicalTool::Of(feature) : nullptr;
}

class BendBooleanOperator : public virtual ZELISmLightPrtBooleanOperator
{
public:
  HRESULT GetBooleanOperator(ZELISpecObject_var& none) override { return none = nullptr, E_FAIL; }
  HRESULT GetTool(const ZELISpecObject_var& feature, ZELISpecObject_var& tool) override
  {
    return tool = ToolOf(feature), tool ? S_OK : E_FAIL;
  }
};

}

ZEL_DIRECT(ZELISmLightPrtBooleanOperator, BendBooleanOperator, "ZELJov_Bend")

HRESULT ZELSmToolFeatureImpl::GetToolSupport(ZELISpecObject_var& tool)
{
  ZELISpecObject_var support;
  GetFirstToolSupport(support);
  tool = ToolOf(ZELMfMakerOf(support));
  return tool ? S_OK : E_FAIL;
}

HRESULT ZELSmToolFeatureImpl::SetToolSupport(int& diagnostic, ZELListValZELISpecObject_var&)
{
  diagnostic = 0;
  ZELISpecObject_var tool;
  if (const HRESULT status = GetToolSupport(tool); FAILED(status)) return status;
  // The attribute is written only when the first support lies in another tool than the bend.
  return tool == ToolOf(ZELISpecObject_var(this)) ? S_OK : SetSupportToolAttribute(tool);
}

HRESULT ZELSmToolFeatureImpl::CheckTool()
{
  ZELISpecObject_var first, second;
  GetFirstToolSupport(first);
  GetSecondToolSupport(second);
  if (IsLost(first)) return ZELError::GetReturn(0, CreateToolError1());
  // The second support may be absent, but not lost; the first is required.
  if (second && IsLost(second)) return ZELError::GetReturn(0, CreateToolError2());

  const ZELISpecObject_var self(this);
  for (const ZELISpecObject_var& support : {ZELMfMakerOf(first), ZELMfMakerOf(second)}) {
    if (!support) continue;
    // Tested before the places, which are compared only within one container.
    if (support->GetFeatContainer() != self->GetFeatContainer()) return ZELError::GetReturn(0, CreateToolError3());
    if (support == self) return ZELError::GetReturn(0, CreateToolError5());
    if (PlaceOf(support) > PlaceOf(self)) return ZELError::GetReturn(0, CreateToolError4());
  }
  return S_OK;
}

// Generated bends get their supports before they get their place.
unsigned char ZELSmToolFeatureImpl::IsAllowedSupport(const ZELISpecObject_var& support)
{
  const ZELISpecObject_var self(this), feature = ZELMfMakerOf(support);
  if (!feature || feature == self || feature->GetFeatContainer() != self->GetFeatContainer()) return 0;
  const std::vector<int> place = PlaceOf(self);
  // An empty place sorts before all others, so without this test a bend not yet placed would
  // refuse each support that has a place.
  return place.empty() || PlaceOf(feature) <= place;
}
