#include "foundation/src/ZELJovAttributes.h"
#include "knowledge/ZELIPwuParm.h"

bool ZELJovAttributes::IsValuated(Key key) const
{
  return access && access->IsValuated(key(access));
}

HRESULT ZELJovAttributes::Get(Key key, ZELISpecObject_var& value) const
{
  value = nullptr;
  if (!access) return E_FAIL;
  value = access->GetSpecObject(key(access));
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, int& value) const
{
  value = 0;
  if (!access) return E_FAIL;
  value = access->GetInteger(key(access));
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, bool& value) const
{
  value = false;
  if (!access) return E_FAIL;
  value = access->GetBoolean(key(access)) != 0;
  return S_OK;
}

HRESULT ZELJovAttributes::Get(Key key, ZELListValZELISpecObject_var& values) const
{
  values.RemoveAll();
  if (!access) return E_FAIL;
  const int size = access->GetListSize(key(access));
  for (int position = 1; position <= size; ++position) values.Append(access->GetSpecObject(key(access), position));
  return S_OK;
}

HRESULT ZELJovAttributes::GetStoredValue(Key key, double& value) const
{
  value = 0;
  ZELISpecObject_var holder;
  if (const HRESULT status = Get(key, holder); FAILED(status)) return status;
  const ZELIParmAsStored_var parameter = holder;
  if (!parameter) return E_FAIL;
  value = parameter->GetStoredValue();
  return S_OK;
}

HRESULT ZELJovAttributes::GetKey(Key find, ZELISpecAttrKey_var& key) const
{
  key = access ? ZELISpecAttrKey_var(find(access)) : nullptr;
  return key ? S_OK : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, const ZELISpecObject_var& value) const
{
  return access ? access->SetSpecObject(key(access), value) : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, int value) const
{
  return access ? access->SetInteger(key(access), value) : E_FAIL;
}

HRESULT ZELJovAttributes::Set(Key key, bool value) const
{
  return access ? access->SetBoolean(key(access), value) : E_FAIL;
}
