#include "object-modeler/ZELObject.h"
#include "object-modeler/ZELFillDictionary.h"
#include <algorithm>

ZELObject::ZELObject(std::string_view type) : lateType(ZELMetaClass::OfLateType(type)) {}

const ZELUnicodeString& ZELObject::GetLateType() const
{
  return lateType->name;
}

bool ZELObject::IsOfLateType(std::string_view type) const
{
  return lateType->IsOfLateType(type);
}

void* ZELObject::FindExtension(const ZELIID& interface)
{
  const ZELCreationFunction create = ZELFillDictionary::Find(lateType, interface);
  return create ? create(this, nullptr) : nullptr;
}

void* ZELObject::Find(const ZELMetaClass* meta) const
{
  const auto found = std::ranges::find(shared, meta, &Shared::meta);
  return found == shared.end() ? nullptr : found->asClass;
}

void ZELObject::Bind(ZELBaseUnknown* implementation, const ZELMetaClass* meta, void* asClass, bool kept)
{
  implementation->extended = this;
  AddRef();
  if (asClass) shared.push_back({meta, implementation, asClass});
  if (!kept) return;
  ++implementation->references;                            // the object's own
  implementation->kept = true;
}

void ZELObject::Forget(const ZELBaseUnknown* implementation)
{
  std::erase_if(shared, [&](const Shared& entry) { return entry.implementation == implementation; });
}

void ZELObject::ReleaseImplementations()
{
  // The newest first: it may use the older ones. One that somebody else still holds lives on as if it were not kept.
  for (std::size_t position = shared.size(); position-- > 0;) {
    if (position >= shared.size()) continue;               // its end was also the end of others
    ZELBaseUnknown* const implementation = shared[position].implementation;
    if (!implementation->kept) continue;
    if (implementation->references == 1) AddRef();
    implementation->kept = false;
    implementation->Release();
  }
}
