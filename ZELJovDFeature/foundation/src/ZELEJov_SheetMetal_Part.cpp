// What other products ask of a part: whether it has a flat pattern, and the faces of that.
#include "document/ZELSpecObject.h"
#include "interfaces/ZELIJov_SheetMetal_Part.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ModelTools.h"

// Goes from the object to its part, on to the tool of the flat view and then to that tool's
// results. A part for which one of these steps yields nothing gives E_FAIL.
class ZELEJov_SheetMetal_Part : public virtual ZELIJov_SheetMetal_Part
{
public:
  HRESULT GetUnfoldedFaces(const ZELBaseUnknown_var&, ZELListPtrZELFace& faces) override
  {
    // Emptied before the first check, so a failing call hands over no faces from before.
    faces.RemoveAll();
    const ZELIPartRequest_var part = PartOf(ZELISpecObject_var(this));
    ZELISpecObject_var tool;
    ZELListValZELISpecObject_var results;
    if (!part || FAILED(part->GetTool(ZELMfView::Flat, tool))) return E_FAIL;
    if (FAILED(ZELIBodyRequest_var(tool)->GetResults(ZELMfView::Flat, results)) || results.Size() == 0) return E_FAIL;
    // Only the first result is read, and of it the second skin.
    return ZELSmExtractTools::GetFaces(results[1], ZELSmSecondSkin, faces);
  }
};

ZEL_DIRECT(ZELIJov_SheetMetal_Part, ZELEJov_SheetMetal_Part, "ShePart", "MechanicalPart")

int ZELJov_Is_A_SheetMetal_Part_SM2(const ZELBaseUnknown* feature)
{
  const ZELIPartRequest_var part = PartOf(ZELISpecObject_var(feature));
  // The answer has three values: 1, 0, or E_FAIL for what belongs to no part. E_FAIL is not zero,
  // so callers must not read it as a plain yes or no.
  if (!part) return E_FAIL;
  ZELISpecObject_var tool;
  if (FAILED(part->GetTool(ZELMfView::Flat, tool))) return 0;

  // A part of the older kind keeps its flat pattern at the tool itself.
  const ZELISpecAttrAccess_var attributes = tool;
  // Once this attribute exists it settles the answer: an empty or unreadable body gives 0 without
  // a look at the result feature.
  if (ZELISpecAttrKey* const stored = attributes->GetAttrKey("SHM_ExtensionFD_AttribShapeOut")) {
    ZELBody_var flat;
    return SUCCEEDED(ZELSmModelTools::GetBodyFromSpec(attributes->GetSpecObject(stored), flat)) && flat;
  }
  // Otherwise the tool's result feature decides, by being a sheet metal component or not.
  return static_cast<bool>(ZELISHMBaseComponent_var(ZELIMechanicalTool_var(tool)->GetResultFeature()));
}
