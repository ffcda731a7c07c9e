/*
 * Finds what objects are tied to: the objects their attributes hold, the object on a picked path
 * that answers an interface, and what a composed feature duplicates or takes from outside. The
 * last builds on the link listing: it collects all below the components, then keeps the inputs
 * lying outside. Result lists are made here only when the caller passes null.
 */
#include "document/ZELSpecExtensions.h"

std::vector<ZELSpecLink> ZELSpecGetLinks(const ZELISpecAttrAccess_var& access, ZELAttrInOut direction)
{
  std::vector<ZELSpecLink> links;
  ZELListPtrZELISpecAttrKey keys;
  if (access) access->ListAttrKeys(keys);
  for (ZELISpecAttrKey* const key : keys) {
    if (access->GetItemKind(key) != ZELAttrKind::Link || access->GetDirection(key) != direction) continue;
    // A list has its places at 1 to n, a single value is at 0: a list of three is read at 1, 2 and
    // 3.
    const int first = access->GetKind(key) == ZELAttrKind::List;
    for (int index = first; index < first + access->GetListSize(key); ++index)
      if (const ZELISpecObject_var linked = access->GetSpecObject(key, index)) links.push_back({key->GetName(), linked});
  }
  return links;
}

ZELBaseUnknown* ZELPathElement::SearchObject(const char* className) const
{
  const ZELMetaClass* const interface = ZELMetaClass::FindInterface(className);
  return interface ? SearchObject({interface->interface}) : nullptr;
}

ZELBaseUnknown* ZELPathElement::SearchObject(const std::vector<const ZELIID*>& interfaces) const
{
  // Positions count from 1. Going backwards gives the deepest match: if both body and face answer,
  // the face is returned.
  for (int position = path.Size(); position > 0; --position)
    if (path[position] && std::ranges::any_of(interfaces, [&](const ZELIID* interface) { return path[position]->Answers(*interface); }))
      return path[position].Get();
  return nullptr;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponents(ZELListValZELISpecObject_var* components,
                                                             ZELListValZELISpecObject_var*& duplicates)
{
  if (!components) return E_FAIL;
  if (!duplicates) duplicates = new ZELListValZELISpecObject_var;
  for (const ZELIDescendants_var component : *components)
    if (component) component->GetAllChildren(ZELISpecObject::ClassName(), *duplicates);
  // A component lying below another one has its children collected twice.
  duplicates->RemoveDuplicates();
  return S_OK;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components,
  ZELListValZELISpecObject_var*& duplicates, ZELListValZELISpecObject_var*& parents, int, int, ZELListValZELBaseUnknown_var*& extra)
{
  extra = nullptr;
  if (const HRESULT status = GetDuplicateComponents(components, duplicates); FAILED(status)) return status;

  // The components count as inside too: if A has the child B, and B is made from A and C, only C
  // becomes a parent.
  ZELListValZELISpecObject_var inside = *components;
  inside.Append(*duplicates);
  if (!parents) parents = new ZELListValZELISpecObject_var;
  for (const ZELISpecObject_var& object : inside)
    for (const ZELSpecLink& input : ZELSpecGetLinks(object))
      if (!inside.Locate(input.object) && !parents->Locate(input.object)) parents->Append(input.object);
  return S_OK;
}
