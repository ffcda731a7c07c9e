#include "document/ZELSpecExtensions.h"

std::vector<ZELSpecInput> ZELSpecGetInputs(const ZELISpecObject_var& object)
{
  std::vector<ZELSpecInput> inputs;
  const ZELISpecAttrAccess_var access = object;
  ZELListPtrZELISpecAttrKey keys;
  if (access) access->ListAttrKeys(keys);
  for (ZELISpecAttrKey* const key : keys) {
    if (access->GetItemKind(key) != ZELAttrKind::Link || access->GetDirection(key) != ZELAttrInOut::In) continue;
    const int first = access->GetKind(key) == ZELAttrKind::List;
    for (int index = first; index < first + access->GetListSize(key); ++index)
      if (const ZELISpecObject_var input = access->GetSpecObject(key, index)) inputs.push_back({key->GetName(), input});
  }
  return inputs;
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

  ZELListValZELISpecObject_var inside = *components;
  inside.Append(*duplicates);
  if (!parents) parents = new ZELListValZELISpecObject_var;
  for (const ZELISpecObject_var& object : inside)
    for (const ZELSpecInput& input : ZELSpecGetInputs(object))
      if (!inside.Locate(input.object) && !parents->Locate(input.object)) parents->Append(input.object);
  return S_OK;
}
