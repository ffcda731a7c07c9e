#include "object-modeler/ZELBaseUnknown.h"
#include "object-modeler/ZELObject.h"
#include <array>
#include <cstddef>
#include <typeinfo>

namespace {

// While an object is destroyed, its destructors may still make and give up handles on it.
constexpr int kDying = 1 << 30;

// Where an interface lies in the objects of a class never changes. A cast searches the whole class each time, and queries are most of
// what features do: so the last answers are kept.
struct KnownCast
{
  const std::type_info* type = nullptr;
  const ZELIID* interface = nullptr;
  std::ptrdiff_t offset = 0;                               // -1 when the class does not have the interface
};

void* Cast(ZELBaseUnknown* object, const ZELIID& interface)
{
  thread_local std::array<KnownCast, 4096> known;
  const std::type_info& type = typeid(*object);
  const std::size_t hash = reinterpret_cast<std::size_t>(&type) / 8 * 31 + reinterpret_cast<std::size_t>(&interface) / 8;
  KnownCast& cast = known[hash % known.size()];
  char* const whole = static_cast<char*>(dynamic_cast<void*>(object));
  if (cast.type != &type || cast.interface != &interface) {
    const char* const found = static_cast<char*>(interface.cast(object));
    cast = {&type, &interface, found ? found - whole : -1};
  }
  return cast.offset < 0 ? nullptr : whole + cast.offset;
}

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
  *out = Cast(object, interface);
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
  return Cast(const_cast<ZELBaseUnknown*>(this), interface) != nullptr;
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
