/*
 * Finds the place in the tree for a new object. `PrtProceduralView` handles a given set or
 * reference itself and otherwise turns to `PrtPart`, which goes by the state that was set before:
 * the current feature, the last shape feature and the parameters for the next one. Shape features
 * go into a tool, other objects next to or into the current feature. Inserting a shape feature
 * makes it current and uses up the parameters, so the order of calls matters.
 */
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELRegistration.h"

namespace {

bool IsInDocument(const ZELISpecObject_var& object)
{
  // A handle may keep an object that has left its document, so the kept ones are tested at each
  // use.
  return object && object->GetFeatContainer();
}

class PrtPart : public virtual ZELIPrtPart, public virtual ZELIPartRequest
{
public:
  ZELISpecObject_var GetCurrentFeature() override { return IsInDocument(current) ? current : nullptr; }
  HRESULT SetCurrentFeature(const ZELISpecObject_var&) override;
  ZELISpecObject_var GetMainTool() override { return FindTool(ZELISpecObject_var(this)); }
  HRESULT SetSheetMetalParameters(const ZELISpecObject_var&) override;
  HRESULT GetTool(const ZELUnicodeString& view, ZELISpecObject_var& tool) override;

  HRESULT InsertAtCurrent(const ZELISpecObject_var&);

private:
  static ZELMechanicalTool_var FindTool(const ZELISpecObject_var& father);
  HRESULT InsertShapeFeature(const ZELISpecObject_var&);

  ZELISpecObject_var current;
  ZELISpecObject_var place;                                // a shape feature; the next one comes behind it
  ZELISpecObject_var parameters;                           // of the next feature
};

class PrtProceduralView : public virtual ZELIPrtProceduralView
{
public:
  HRESULT Insert(const ZELIDescendants_var& set, int, const ZELISpecObject_var& reference) override;
};

}

ZEL_KEPT(ZELIPrtPart, PrtPart, "MechanicalPart")
ZEL_KEPT(ZELIPartRequest, PrtPart, "MechanicalPart")
ZEL_DIRECT(ZELIPrtProceduralView, PrtProceduralView, "ZELSpecObject")

ZELMechanicalTool_var PrtPart::FindTool(const ZELISpecObject_var& father)
{
  ZELISpecObject_var child;
  // Positions count from 1, and the first failure marks the end. Only direct children are
  // searched; the first tool wins.
  for (int position = 1; SUCCEEDED(ZELIDescendants_var(father)->GetChild(position, child)); ++position)
    if (const ZELMechanicalTool_var tool = child) return tool;
  return {};
}

HRESULT PrtPart::SetCurrentFeature(const ZELISpecObject_var& feature)
{
  current = feature;
  // Anything else leaves `place` alone: when a sketch becomes current after shape feature A, the
  // next shape feature still comes behind A.
  if (ZELMechanicalTool::IsShapeFeature(feature)) place = feature;
  return S_OK;
}

HRESULT PrtPart::SetSheetMetalParameters(const ZELISpecObject_var& feature)
{
  if (ZELMechanicalTool::IsShapeFeature(feature)) return E_FAIL;
  parameters = feature;
  return S_OK;
}

HRESULT PrtPart::GetTool(const ZELUnicodeString& view, ZELISpecObject_var& tool)
{
  tool = GetMainTool();
  ZELListValZELISpecObject_var results;
  // Only the flat view is checked for results; with another name the main tool is the answer.
  if (view == ZELMfView::Flat) {
    ZELIBodyRequest_var(tool)->GetResults(view, results);
    if (results.Size() == 0) tool = nullptr;
  }
  return tool ? S_OK : E_FAIL;
}

HRESULT PrtPart::InsertAtCurrent(const ZELISpecObject_var& object)
{
  // Comes first, because a shape feature belongs into a tool even when a set or sketch is current.
  if (ZELMechanicalTool::IsShapeFeature(object)) return InsertShapeFeature(object);
  const ZELISpecObject_var feature = GetCurrentFeature();
  if (feature && feature->IsOfLateType("ZELMfSet")) return ZELIDescendants_var(feature)->Append(object);
  // Any other current feature gets the object as its next neighbour; without a father the object
  // goes to the end of the part.
  if (const ZELSpecObject_var father = feature ? feature->GetFather() : nullptr) return father->InsertChild(object, feature);
  return ZELIDescendants_var(this)->Append(object);
}

HRESULT PrtPart::InsertShapeFeature(const ZELISpecObject_var& feature)
{
  // Parameters of their own have a tool under them.
  ZELMechanicalTool_var tool = IsInDocument(parameters) ? FindTool(parameters) : nullptr;
  if (!tool) tool = GetMainTool();
  // Given up before the insertion, so they serve one feature only, even if that fails.
  parameters = nullptr;

  while (IsInDocument(place) && ZELSpecObject_var(place)->GetGenerator()) place = ZELSpecObject_var(place)->GetGenerator();
  // By now `place` is no generated feature but the one that generated it. It may lie in another
  // tool than the chosen one, and then it gives no position here.
  ZELISpecObject_var after = tool->GetPlace(place) ? place : nullptr;
  // The last child instead: with three children, the new feature comes behind the third.
  if (!after) tool->GetChild(tool->GetChildCount(), after);
  const HRESULT status = tool->Insert(feature, after);
  // Making it current also moves `place`, so features inserted one after the other stand in that
  // order. After a failure the current feature is unchanged.
  return FAILED(status) ? status : SetCurrentFeature(feature);
}

HRESULT PrtProceduralView::Insert(const ZELIDescendants_var& set, int, const ZELISpecObject_var& reference)
{
  const ZELISpecObject_var self(this);
  ZELSpecObject_var father = set;
  if (!father && reference) father = reference->GetFather();
  if (!father) {
    const ZELIPrtPart_var part = ZELIPrtContainer_var(self->GetFeatContainer())->GetPart();
    return dynamic_cast<PrtPart&>(*part).InsertAtCurrent(self);
  }

  ZELISpecObject_var previous, child;
  // Looks for the neighbour before the reference and passes over the object itself, which may
  // already be a child. With children A, self, B and the reference B, `previous` is A. Without a
  // reference, or with one that is not here, the loop runs through and the object comes last.
  for (int position = 1; SUCCEEDED(father->GetChild(position, child)) && child != reference; ++position)
    if (child != self) previous = child;
  return father->InsertChild(self, previous);
}
