#include "mechanical/ZELMfGNServices.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include <unordered_map>

namespace {

// Names share their components, so each is asked once.
bool ComesFrom(const ZELMfName* name, const ZELMfName* ancestor, std::unordered_map<const ZELMfName*, bool>& known)
{
  if (name == ancestor) return true;
  if (name->GetAge() < ancestor->GetAge()) return false;   // components are older
  const auto [answer, isNew] = known.try_emplace(name, false);
  if (!isNew) return answer->second;
  ZELListPtrZELMfName components;
  name->GetComponents(components);
  return known[name] = std::ranges::any_of(components, [&](ZELMfName* each) { return ComesFrom(each, ancestor, known); });
}

}

HRESULT ZELMfGNServices::GetScope(const ZELISpecObject_var& object, ZELMfScope*& scope)
{
  const ZELIGeometricalElement_var element = object;
  scope = element ? element->GetScope() : nullptr;
  return scope ? S_OK : E_FAIL;
}

HRESULT ZELMfGNServices::UnGroup(ZELMfName* name, ZELMfScope* in, int, ZELListPtrZELMfName& descendants)
{
  if (!name || !in) return E_FAIL;
  ZELListPtrZELMfName names;
  in->GetNames(names);
  std::unordered_map<const ZELMfName*, bool> known;
  for (ZELMfName* const each : names)
    if (ComesFrom(each, name, known)) descendants.Append(each);
  return S_OK;
}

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
