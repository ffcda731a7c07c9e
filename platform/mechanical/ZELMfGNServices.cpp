/*
 * Follows names along the way they were made and keeps those that have cells in a given scope.
 * UnGroup goes forward to what was made from a name, GetAncestors back to what it was made from.
 * Both add to the caller's list and succeed even when they find nothing.
 */
#include "mechanical/ZELMfGNServices.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include <unordered_set>

HRESULT ZELMfGNServices::GetScope(const ZELISpecObject_var& object, ZELMfScope*& scope)
{
  const ZELIGeometricalElement_var element = object;
  scope = element ? element->GetScope() : nullptr;
  return scope ? S_OK : E_FAIL;
}

HRESULT ZELMfGNServices::UnGroup(ZELMfName* name, ZELMfScope* in, int, ZELListPtrZELMfName& descendants)
{
  if (!name || !in) return E_FAIL;
  std::vector<ZELMfName*> made{name};
  std::unordered_set<const ZELMfName*> known{name};
  // The vector grows while it is walked, so it is indexed: push_back may move its elements. The
  // set lets a name in once, even when two others both made it.
  for (std::size_t next = 0; next < made.size(); ++next)
    for (ZELMfName* const each : made[next]->GetMade())
      if (known.insert(each).second) made.push_back(each);
  std::ranges::sort(made, {}, &ZELMfName::GetAge);
  for (ZELMfName* const each : made) {
    ZELListPtrZELCell cells;
    // Names without cells here are left out only now, since names made from them may still have
    // some.
    if (!each->IsBorder()) in->GetCells(each, cells);
    if (cells.Size() > 0) descendants.Append(each);
  }
  return S_OK;
}

// Each path back ends at the first name that has cells. With levels 1 and an absent name made from
// A and B, both are asked with levels 0: A is added if present, and an absent B adds nothing.
HRESULT ZELMfGNServices::GetAncestors(ZELMfName* name, ZELMfScope* in, int levels, ZELListPtrZELMfName& ancestors)
{
  if (!name || !in) return E_FAIL;
  ZELListPtrZELCell cells;
  in->GetCells(name, cells);
  if (cells.Size() > 0) {
    if (!ancestors.Locate(name)) ancestors.Append(name);
    return S_OK;
  }
  if (levels <= 0) return S_OK;
  ZELListPtrZELMfName components;
  name->GetComponents(components);
  for (ZELMfName* const component : components) GetAncestors(component, in, levels - 1, ancestors);
  return S_OK;
}

HRESULT ZELMfGNServices::GetAssociatedObject(ZELMfName* name, ZELMfScope* in, ZELListPtrZELCell& cells)
{
  return name && in ? in->GetCells(name, cells) : E_FAIL;
}
