#include "document/ZELSpecExtensions.h"

namespace {

// Adds the objects that the in-links of an object hold.
void AppendLinked(const ZELISpecAttrAccess_var& object, ZELListValZELISpecObject_var& linked)
{
  ZELListPtrZELISpecAttrKey keys;
  object->ListAttrKeys(keys);
  for (ZELISpecAttrKey* const key : keys) {
    if (object->GetItemKind(key) != ZELAttrKind::Link || object->GetDirection(key) != ZELAttrInOut::In) continue;
    const int first = object->GetKind(key) == ZELAttrKind::List;
    for (int index = first; index < first + object->GetListSize(key); ++index) linked.Append(object->GetSpecObject(key, index));
  }
}

}

ZELBaseUnknown* ZELPathElement::SearchObject(const char* className) const
{
  const ZELMetaClass* const interface = ZELMetaClass::FindInterface(className);
  for (int position = path.Size(); interface && position > 0; --position)
    if (path[position] && path[position]->Answers(*interface->interface)) return path[position].Get();
  return nullptr;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponents(ZELListValZELISpecObject_var* components,
                                                             ZELListValZELISpecObject_var*& duplicates)
{
  if (!components) return E_FAIL;
  if (!duplicates) duplicates = new ZELListValZELISpecObject_var;
  for (const ZELIDescendants_var component : *components)
    if (component) component->GetAllChildren(ZELISpecObject::ClassName(), *duplicates);
  duplicates->RemoveDuplicates();
  return S_OK;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components,
  ZELListValZELISpecObject_var*& duplicates, ZELListValZELISpecObject_var*& parents, int, int, ZELListValZELBaseUnknown_var*& extra)
{
  extra = nullptr;
  if (const HRESULT status = GetDuplicateComponents(components, duplicates); FAILED(status)) return status;

  ZELListValZELISpecObject_var inside = *components, linked;
  inside.Append(*duplicates);
  for (const ZELISpecObject_var& object : inside)
    if (object) AppendLinked(object, linked);
  linked.RemoveNulls();
  linked.RemoveDuplicates();
  if (!parents) parents = new ZELListValZELISpecObject_var;
  for (const ZELISpecObject_var& object : linked)
    if (!inside.Locate(object)) parents->Append(object);
  return S_OK;
}
