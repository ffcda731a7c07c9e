#include "object-modeler/ZELBaseUnknown.h"
#include "object-modeler/ZELObject.h"

namespace {

// While an object is destroyed, its destructors may still make and give up handles on it.
constexpr int kDying = 1 << 30;

}

ZELBaseUnknown::~ZELBaseUnknown()
{
  if (extended && !kept) extended->Release();
}

void ZELBaseUnknown::AddRef() const
{
  // A kept implementation holds its object only while somebody else than the object holds it.
  if (++references == 2 && kept) extended->AddRef();
}

void ZELBaseUnknown::Release() const
{
  if (--references == 1 && kept) {
    extended->Release();                                   // may destroy the object, and this with it
    return;
  }
  if (references != 0) return;
  references = kDying;
  const_cast<ZELBaseUnknown*>(this)->BeforeDestruction();
  if (extended) extended->Forget(this);
  delete this;
}

HRESULT ZELBaseUnknown::QueryInterface(const ZELIID& interface, void** out) const
{
  ZELBaseUnknown* const object = GetImpl();
  *out = interface.cast(object);
  if (*out) object->AddRef();
  else *out = object->FindExtension(interface);
  return *out ? S_OK : E_NOINTERFACE;
}

HRESULT ZELBaseUnknown::QueryInterface(const char* interfaceName, void** out) const
{
  const ZELMetaClass* const meta = ZELMetaClass::FindInterface(interfaceName);
  if (meta) return QueryInterface(*meta->interface, out);
  *out = nullptr;
  return E_NOINTERFACE;
}

bool ZELBaseUnknown::Answers(const ZELIID& interface) const
{
  void* answer = nullptr;
  if (FAILED(QueryInterface(interface, &answer))) return false;
  interface.back(answer)->Release();
  return true;
}

ZELBaseUnknown* ZELBaseUnknown::GetImpl(int) const
{
  return extended ? static_cast<ZELBaseUnknown*>(extended) : const_cast<ZELBaseUnknown*>(this);
}

bool ZELBaseUnknown::IsEqual(const ZELBaseUnknown* other) const
{
  return other && GetImpl() == other->GetImpl();
}

const ZELMetaClass* ZELBaseUnknown::GetMetaObject() const
{
  return ZELMetaClass::OfClass(typeid(*this));
}

const char* ZELBaseUnknown::IsA() const
{
  return GetMetaObject()->name.c_str();
}

bool ZELBaseUnknown::IsAKindOf(const ZELIID& interface) const
{
  return interface.cast(const_cast<ZELBaseUnknown*>(this)) != nullptr;
}

bool ZELBaseUnknown::IsAKindOf(const char* className) const
{
  const ZELMetaClass* const meta = ZELMetaClass::FindInterface(className);
  return meta ? IsAKindOf(*meta->interface) : std::string_view(IsA()) == className;
}

void* ZELBaseUnknown::FindExtension(const ZELIID&)
{
  return nullptr;
}
