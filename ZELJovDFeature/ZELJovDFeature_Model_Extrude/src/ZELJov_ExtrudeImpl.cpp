/*
 * Stores the profile and sketch type of an extrude, and leaves the judgement of a sketch's curves
 * to ZELJov_ExtrudeProfileTools.
 */
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeImpl.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "object-modeler/ZELRegistration.h"
#include "sketcher/ZELISketch.h"

ZEL_DIRECT(ZELIJov_Extrude, ZELJov_ExtrudeImpl, "ZELJov_Extrude")

HRESULT ZELJov_ExtrudeImpl::SetProfile(const ZELISpecObject_var& sketch, bool, bool, bool aggregate)
{
  // The check flag is ignored: any sketch is stored, so callers ask IsSketchAuthorized first.
  return ZELISketch_var(sketch) ? ReplaceProfile(sketch, aggregate) : E_FAIL;
}

HRESULT ZELJov_ExtrudeImpl::IsSketchAuthorized(const ZELISpecObject_var& candidate, bool)
{
  if (!ZELISketch_var(candidate)) return E_FAIL;
  // A refused sketch gives 1, which SUCCEEDED takes for success; compare with S_OK.
  return ZELJov_ExtrudeProfileTools(candidate).FindFault().key ? 1 : S_OK;
}

HRESULT ZELJov_ExtrudeImpl::ComputeSketchType(const ZELISpecObject_var& candidate, int& kind)
{
  if (!ZELISketch_var(candidate)) return E_FAIL;
  // Set beforehand, because the tools leave kind alone when they fail.
  kind = kNotClassified;
  return ZELJov_ExtrudeProfileTools(candidate).ComputeSketchType(kind);
}

HRESULT ZELJov_ExtrudeImpl::SetSketchType(int kind)
{
  if (IsMarker(kind)) return E_FAIL;
  return ZELJovAttributes(this).Set(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrudeExtrude_SketchType, kind);
}
