/*
 * Keeps the shape features among a tool's children in order and links the input of each one, in
 * both views, to the result of the one before it. Insert and Extract change only the children;
 * OnChildrenChanged then brings the feature list and the map of places into line with them.
 * Truncate drops features from the end and LinkToPrevious sets inputs, so a change early in the
 * order relinks what comes behind it.
 */
#include "mechanical/ZELMechanicalTool.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "document/ZELSpecCatalogue.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfResult.h"

namespace {

ZELISpecAttrKey* InputKey(const ZELISpecAttrAccess_var& extension)
{
  return ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeIn(extension);
}

// A null result clears the input. A feature that has no extension for the view is left as it is.
void SetInput(const ZELISpecObject_var& feature, const char* view, const ZELISpecObject_var& result)
{
  if (const ZELSpecObject_var extension = ZELMfResult::ExtensionOf(feature, view))
    extension->SetInputResult(InputKey(extension), result);
}

ZELMechanicalTool_var FindGeneratedTool(const ZELISpecObject_var& feature)
{
  ZELListValZELISpecObject_var tools;
  ZELINewDescendants_var(feature)->GetDescendants(ZELMechanicalTool::ClassName(), tools);
  return tools.Size() ? tools[1] : nullptr;
}

}

ZELMechanicalTool::ZELMechanicalTool(const ZELIContainer_var& container, const char* startUp) :
  ZELSpecObject(container, ZELSpecCatalogue::FindInPlatform(startUp)) {}

bool ZELMechanicalTool::IsShapeFeature(const ZELISpecObject_var& object)
{
  ZELListValZELISpecObject_var extensions;
  if (const ZELSpecObject_var feature = object) feature->GetExtensions(extensions);
  return extensions.Size() > 0;
}

// A father that is no tool gives null, and so does a child without a place, such as a sketch.
ZELMechanicalTool_var ZELMechanicalTool::Of(const ZELISpecObject_var& feature)
{
  const ZELMechanicalTool_var tool = feature->GetFather();
  return tool && tool->GetPlace(feature) ? tool : nullptr;
}

HRESULT ZELMechanicalTool::Insert(const ZELISpecObject_var& feature, const ZELISpecObject_var& after)
{
  return InsertChild(feature, after);
}

HRESULT ZELMechanicalTool::Extract(const ZELISpecObject_var& feature)
{
  return ZELSpecObject::Remove(feature);
}

void ZELMechanicalTool::GetFeatures(ZELListValZELISpecObject_var& list)
{
  list.Append(features);
}

// Searches from the end, so inactive features at the end are passed over. GetResults differs: it
// takes the last feature whether active or not.
ZELISpecObject_var ZELMechanicalTool::GetResultFeature()
{
  for (int place = features.Size(); place > 0; --place)
    if (!ZELIMechanicalProperties_var(features[place])->IsInactive()) return features[place];
  return {};
}

HRESULT ZELMechanicalTool::GetResults(const ZELUnicodeString& view, ZELListValZELISpecObject_var& results)
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(GetLastFeature(), view.c_str());
  const ZELIGeometricalElement_var element = result;
  if (element && element->GetBodyResult()) results.Append(result);
  return S_OK;
}

int ZELMechanicalTool::GetPlace(const ZELISpecObject_var& feature) const
{
  const auto found = places.find(feature.Get());
  return found == places.end() ? 0 : found->second;
}

ZELISpecObject_var ZELMechanicalTool::GetFeature(int place) const
{
  return place >= 1 && place <= features.Size() ? features[place] : nullptr;
}

// Walks the children and the old list side by side. The part they share at the start keeps its
// links; from the first difference on, features are dropped and added again. With A, B, C and
// children now A, C, B, A stays at 1, C and B are dropped, then C gets place 2 and B place 3, each
// with a new input.
void ZELMechanicalTool::OnChildrenChanged()
{
  int place = 0;
  ZELISpecObject_var child;
  for (int position = 1; SUCCEEDED(GetChild(position, child)); ++position) {
    if (place < features.Size() && features[place + 1].Get() == child.Get()) {           // where it was
      ++place;
      continue;
    }
    if (!IsShapeFeature(child)) continue;
    // Truncate gets the old place, the number of features kept so far; after that, place is that
    // of the new feature. Once the first difference has cut the list, further calls find nothing
    // to drop.
    Truncate(place++);
    features.Append(child);
    places[child.Get()] = place;
    LinkToPrevious(place);
  }
  // Needed when children are missing at the end: with A, B, C and children A, B the loop stops at
  // place 2 without a cut, and C goes here.
  Truncate(place);
}

// The first generated feature stands on what its generator stands on.
void ZELMechanicalTool::LinkToPrevious(int place)
{
  const ZELISpecObject_var feature = features[place], generator = ZELSpecObject_var(feature)->GetGenerator();
  for (const char* const view : ZELMfView::Both) {
    const ZELISpecAttrAccess_var above = place > 1 ? nullptr : ZELMfResult::ExtensionOf(generator, view);
    // A first feature without a generator ends up with ResultOf(null), which clears its input.
    SetInput(feature, view, above ? above->GetSpecObject(InputKey(above)) : ZELMfResult::ResultOf(GetFeature(place - 1), view));
  }
  const ZELMechanicalTool_var generated = FindGeneratedTool(feature);
  // A new input also concerns the features that this one generates. Relinking the first of them is
  // enough, as the others stand on results within their own tool; the call goes on down through
  // nested tools.
  if (generated && generated->features.Size()) generated->LinkToPrevious(1);
}

void ZELMechanicalTool::Truncate(int size)
{
  while (features.Size() > size) {
    const ZELISpecObject_var last = features[features.Size()];
    features.RemovePosition(features.Size());
    places.erase(last.Get());
    // A feature still below the tool keeps its input for now, since the walk over the children
    // links it again. One that has left must not go on pointing at a result of this tool.
    if (IsDescendant(last)) continue;
    for (const char* const view : ZELMfView::Both) SetInput(last, view, {});
  }
}
