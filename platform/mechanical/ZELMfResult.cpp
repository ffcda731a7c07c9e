/*
 * Stores an object's result, a scope with a body and its names, and finds the way from a feature
 * to its extension, input and result in the folded or the flat view. StoredResult answers from its
 * own scope first; a shape feature without one answers with its folded result, found through
 * ZELMfResult. Scopes change hands in Take, which keeps each scope's list of holders right.
 */
#include "mechanical/ZELMfResult.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "document/ZELSpecObject.h"
#include "mechanical/StoredResult.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELRegistration.h"

namespace {

using Keys = ZELKeySetZELSmNewCatalogueStartUps;

// These three override nothing: what counts is that an object answers the interface at all.
class MonoDimResult : public virtual ZELIMfMonoDimResult {};
class BiDimResult : public virtual ZELIMfBiDimResult {};
class PlaneResult : public virtual ZELIMfPlane {};

}

ZEL_KEPT(ZELIGeometricalElement, StoredResult, "ZELSpecObject")
ZEL_DIRECT(ZELIMfMonoDimResult, MonoDimResult, "ZELSketch", "ZELMfDatum")
ZEL_DIRECT(ZELIMfBiDimResult, BiDimResult, "ZELGSMPlane")
ZEL_DIRECT(ZELIMfPlane, PlaneResult, "ZELGSMPlane")

StoredResult_var StoredResult::Of(const ZELISpecObject_var& object)
{
  // Gives null for a null object, and also when the element is implemented by another class.
  const ZELIGeometricalElement_var element = object;
  return StoredResult_var(dynamic_cast<StoredResult*>(element.Get()));
}

// Null for anything but a shape feature, which ends the search for objects that have neither a
// scope nor a folded view.
ZELIGeometricalElement_var StoredResult::Shown()
{
  const ZELISpecObject_var self(this);
  return ZELMechanicalTool::IsShapeFeature(self) ? ZELMfResult::ResultOf(self, ZELMfView::Folded) : nullptr;
}

ZELBody_var StoredResult::GetBodyResult()
{
  if (scope) return scope->GetBody();
  const ZELIGeometricalElement_var shown = Shown();
  return shown ? shown->GetBodyResult() : nullptr;
}

// The scope stays owned by its holders; the pointer is good only while one of them keeps it.
ZELMfScope* StoredResult::GetScope()
{
  if (scope) return scope.get();
  const ZELIGeometricalElement_var shown = Shown();
  return shown ? shown->GetScope() : nullptr;
}

// Clears just the scope held here. A shape feature goes on showing its folded result, which is
// stored at another object.
HRESULT StoredResult::ResetResult()
{
  Take(nullptr);
  return S_OK;
}

void StoredResult::Take(std::shared_ptr<ZELMfScope> other)
{
  // Must come before the assignment, which may destroy the old scope. Taking the same scope again
  // removes the entry and adds it back, so it is still listed once.
  if (scope) std::erase(scope->holders, this);
  scope = std::move(other);
  if (scope) scope->holders.push_back(this);
}

// The view is compared by its text, not by its pointer. Anything other than the flat view means
// the folded one.
ZELISpecObject_var ZELMfResult::ExtensionOf(const ZELISpecObject_var& feature, const char* view)
{
  const ZELSpecObject_var object = feature;
  ZELListValZELISpecObject_var extensions;
  if (object) object->GetExtensions(extensions);
  for (const ZELISpecObject_var& extension : extensions)
    if (extension->IsOfLateType(view == std::string_view(ZELMfView::Flat) ? "SHM_ExtensionFP" : "SHM_ExtensionFD")) return extension;
  return {};
}

// An object set as the extension's output shape goes before the extension itself.
ZELISpecObject_var ZELMfResult::ShapeOf(const ZELISpecObject_var& feature, const char* view)
{
  const ZELISpecObject_var extension = ExtensionOf(feature, view);
  if (!extension) return {};
  const ZELISpecAttrAccess_var access = extension;
  const ZELISpecObject_var other = access->GetSpecObject(Keys::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeOut(access));
  return other ? other : extension;
}

// An input that is set but has no body yet counts as none.
ZELISpecObject_var ZELMfResult::InputOf(const ZELISpecObject_var& feature, const char* view)
{
  const ZELISpecAttrAccess_var access = ExtensionOf(feature, view);
  if (!access) return {};
  const ZELISpecObject_var input = access->GetSpecObject(Keys::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeIn(access));
  const ZELIGeometricalElement_var element = input;
  return element && element->GetBodyResult() ? input : nullptr;
}

ZELISpecObject_var ZELMfResult::ResultOf(const ZELISpecObject_var& feature, const char* view)
{
  const ZELIDescendants_var extension = ExtensionOf(feature, view);
  ZELISpecObject_var result;
  for (int position = 1; extension && SUCCEEDED(extension->GetChild(position, result)); ++position)
    if (result->IsOfLateType("SHM_Result")) return result;
  // By now result may hold the last child looked at, which is no result, so an empty handle is
  // returned instead.
  return {};
}

// Decided by the father alone: a child of an extension counts, whatever its own type.
bool ZELMfResult::IsResult(const ZELISpecObject_var& object)
{
  const ZELISpecObject_var father = object->GetFather();
  return father && father->GetExtendedFeature();
}

HRESULT ZELMfDeleteScope(const ZELIContainer_var&, const ZELIGeometricalElement_var& element)
{
  return element ? element->ResetResult() : E_FAIL;
}
