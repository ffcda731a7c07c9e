#include "document/ZELSpecExtensions.h"

std::vector<ZELSpecInput> ZELSpecGetInputs(const ZELISpecObject_var& object)
{
  std::vector<ZELSpecInput> inputs;
  const ZELISpecAttrAccess_var access = object;
  if (!access) return inputs;
  ZELListPtrZELISpecAttrKey keys;
  access->ListAttrKeys(keys);
  for (ZELISpecAttrKey* const key : keys) {
    if (access->GetDirection(key) != ZELAttrInOut::In || access->GetItemKind(key) != ZELAttrKind::Link) continue;
    const bool isList = access->GetKind(key) == ZELAttrKind::List;
    for (int place = isList ? 1 : 0; place <= (isList ? access->GetListSize(key) : 0); ++place)
      if (const ZELISpecObject_var input = access->GetSpecObject(key, place)) inputs.push_back({key->GetName(), input});
  }
  return inputs;
}

ZELBaseUnknown* ZELPathElement::SearchObject(const char* interfaceName) const
{
  const ZELMetaClass* const meta = ZELMetaClass::FindInterface(interfaceName);
  for (int position = objects.Size(); meta && position > 0; --position)
    if (objects[position] && objects[position]->Answers(*meta->interface)) return objects[position].Get();
  return nullptr;
}

static void Prepare(ZELListValZELISpecObject_var*& list)
{
  if (!list) list = new ZELListValZELISpecObject_var;      // the caller's
  list->RemoveAll();
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponents(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates)
{
  Prepare(duplicates);
  if (!components) return E_FAIL;
  for (const ZELIDescendants_var component : *components)
    if (component) component->GetAllChildren(ZELISpecObject::ClassName(), *duplicates);
  return S_OK;
}

HRESULT ZELMmrUdfExternalViewAdapter::GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components,
                                                                         ZELListValZELISpecObject_var*& duplicates,
                                                                         ZELListValZELISpecObject_var*& parents, int, int,
                                                                         ZELListValZELBaseUnknown_var*& extra)
{
  extra = nullptr;
  Prepare(parents);
  if (const HRESULT status = GetDuplicateComponents(components, duplicates); FAILED(status)) return status;
  ZELListValZELISpecObject_var inside = *components;
  inside.Append(*duplicates);
  for (const ZELISpecObject_var& object : inside)
    for (const ZELSpecInput& input : ZELSpecGetInputs(object))
      if (!inside.Locate(input.object)) parents->Append(input.object);
  parents->RemoveDuplicates();
  return S_OK;
}
