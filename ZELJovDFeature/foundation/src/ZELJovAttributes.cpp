/*
 * Reads and writes a feature's attributes through functions that look up the key on the attribute
 * access held by the object. Readers reset their output before anything can fail, so callers do
 * not see an old value. Objects are written through ZELMfGiveElements, which calls back with the
 * elements the feature is to hold; numbers and booleans are written directly. Lists of both sorts
 * end in SetList, which puts the old list back when a write is refused.
 */
#include "foundation/src/ZELJovAttributes.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/GivenElements.h"

bool ZELJovAttributes::IsValuated(Key key) const
{
  return access && access->IsValuated(key(access));
}

HRESULT ZELJovAttributes::Get(Key key, ZELISpecObject_var& value) const
{
  value = nullptr;
  if (!access) return E_FAIL;
  value = access->GetSpecObject(Find(key));
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, int& value) const
{
  value = 0;
  if (!access) return E_FAIL;
  value = access->GetInteger(Find(key));
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, bool& value) const
{
  value = false;
  if (!access) return E_FAIL;
  value = access->GetBoolean(Find(key)) != 0;
  return S_OK;
}

template <class T, class Reader> HRESULT ZELJovAttributes::GetList(Key key, ZELList<T>& values, Reader read) const
{
  // Places count from 1, and an empty one is appended too, so positions in the result match those
  // in the attribute.
  values.RemoveAll();
  if (!access) return E_FAIL;
  const int size = access->GetListSize(Find(key));
  for (int position = 1; position <= size; ++position) values.Append((access.Get()->*read)(Find(key), position));
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, ZELListValZELISpecObject_var& values) const
{
  return GetList(key, values, &ZELISpecAttrAccess::GetSpecObject);
}

HRESULT ZELJovAttributes::Get(Key key, ZELRawCollint& values) const
{
  return GetList(key, values, &ZELISpecAttrAccess::GetInteger);
}

HRESULT ZELJovAttributes::GetSign(Key key, int& value) const
{
  bool isPositive = true;
  const HRESULT status = Get(key, isPositive);
  // An unvalued attribute reads as false and gives -1. Only a failed read falls back to 1, and its
  // status is still returned.
  value = FAILED(status) || isPositive ? 1 : -1;
  return status;
}

HRESULT ZELJovAttributes::GetStoredValue(Key key, double& value) const
{
  value = 0;
  ZELISpecObject_var holder;
  // Two steps can fail: reading the object, and finding that it holds no stored value. The value
  // is 0 in both cases.
  if (const HRESULT status = Get(key, holder); FAILED(status)) return status;
  const ZELIParmAsStored_var parameter = holder;
  if (!parameter) return E_FAIL;
  value = parameter->GetStoredValue();
  return S_OK;
}

HRESULT ZELJovAttributes::GetKey(Key attribute, ZELISpecAttrKey_var& key) const
{
  key = ZELISpecAttrKey_var(Find(attribute));
  return key ? S_OK : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, const ZELISpecObject_var& value) const
{
  // The element handed back is stored, not the one passed in, since the feature may need a
  // reference of its own.
  const auto store = [&](const ZELListValZELISpecObject_var& own) { return access->SetSpecObject(Find(key), own[1]); };
  return ZELMfGiveElements(ZELISpecObject_var(access), {value}, store);
}

HRESULT ZELJovAttributes::Remove(Key key, int position) const
{
  // No elements are given here, but the removal still runs inside the same service as the writing
  // of objects.
  const auto remove = [&](const ZELListValZELISpecObject_var&) { return access->RemoveValue(Find(key), position); };
  return ZELMfGiveElements(ZELISpecObject_var(access), {}, remove);
}

HRESULT ZELJovAttributes::Set(Key key, int value) const
{
  return access ? access->SetInteger(Find(key), value) : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, bool value) const
{
  return access ? access->SetBoolean(Find(key), value) : E_FAIL;
}

// An equal list is no change, and a refused one leaves the old one.
template <class T, class Writer> HRESULT ZELJovAttributes::SetList(Key attribute, const ZELList<T>& values, Writer write) const
{
  ZELList<T> present;
  ZELISpecAttrKey_var key;
  if (const HRESULT status = GetKey(attribute, key); FAILED(status)) return status;
  // Returning before Unset keeps an equal list from being touched at all.
  if (Get(attribute, present); present == values) return S_OK;
  const auto store = [&](const ZELList<T>& list) {
    // The list is emptied and refilled in order; after the first failure the remaining values are
    // skipped.
    HRESULT status = access->Unset(key);
    for (const T& value : list)
      if (SUCCEEDED(status)) status = (access.Get()->*write)(key, value, 0, 0);
    return status;
  };
  const HRESULT status = store(values);
  // With 4, 5 stored and 6, 7 to be set, a refusal of 7 leaves only 6; this second run clears that
  // and writes 4, 5 again. Its own status is dropped, so the caller learns of the first failure.
  if (FAILED(status)) store(present);
  return status;
}

HRESULT ZELJovAttributes::Set(Key key, const ZELListValZELISpecObject_var& values) const
{
  // The comparison in SetList thus works on the feature's own elements.
  const auto store = [&](const ZELListValZELISpecObject_var& own) { return SetList(key, own, &ZELISpecAttrAccess::SetSpecObject); };
  return ZELMfGiveElements(ZELISpecObject_var(access), values, store);
}

HRESULT ZELJovAttributes::SetWithoutNulls(Key key, const ZELListValZELISpecObject_var& values) const
{
  ZELListValZELISpecObject_var objects = values;
  objects.RemoveNulls();
  const HRESULT status = Set(key, objects);
  // Of three objects with one null, two are stored and the sizes 2 and 3 differ, so the result is
  // E_FAIL although the list was written.
  return FAILED(status) || objects.Size() == values.Size() ? status : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, const ZELRawCollint& values) const
{
  return SetList(key, values, &ZELISpecAttrAccess::SetInteger);
}
