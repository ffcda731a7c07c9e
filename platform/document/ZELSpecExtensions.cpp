#include "document/ZELSpecExtensions.h"

namespace {

void MakeEmpty(ZELListValZELISpecObject_var*& list)
{
  if (list) list->RemoveAll();
  else list = new ZELListValZELISpecObject_var;            // the caller deletes it
}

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

ZELBaseUnknown* ZELPathElement::SearchObject(const char* interfaceName) const
{
  const ZELMetaClass* const interface = ZELMetaClass::FindInterface(interfaceName);
  for (int position = objects.Size(); interface && position > 0; --position)
    if (objects[position] && objects[position]->Answers(*interface->interface)) return objects[position].Get();
  return nullptr;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponents(ZELListValZELISpecObject_var* components,
                                                             ZELListValZELISpecObject_var*& duplicates)
{
  if (!components) return E_FAIL;
  MakeEmpty(duplicates);
  for (const ZELIDescendants_var component : *components)
    if (component) component->GetAllChildren(ZELISpecObject::ClassName(), *duplicates);
  duplicates->RemoveDuplicates();
  return S_OK;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components,
  ZELListValZELISpecObject_var*& duplicates, ZELListValZELISpecObject_var*& parents, int, int, ZELListValZELBaseUnknown_var*& extra)
{
  if (extra) extra->RemoveAll();
  if (const HRESULT status = GetDuplicateComponents(components, duplicates); FAILED(status)) return status;

  ZELListValZELISpecObject_var inside = *components, linked;
  inside.Append(*duplicates);
  for (const ZELISpecObject_var& object : inside)
    if (object) AppendLinked(object, linked);
  linked.RemoveNulls();
  linked.RemoveDuplicates();
  MakeEmpty(parents);
  for (const ZELISpecObject_var& object : linked)
    if (!inside.Locate(object)) parents->Append(object);
  return S_OK;
}
