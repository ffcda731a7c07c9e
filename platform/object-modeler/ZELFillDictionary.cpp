/*
 * Remembers which creation function answers an interface on a late type, and which function makes
 * an object of a named class. Lookups first run the registrations, under the same recursive lock
 * that the registering methods take. Find keeps each answer in a second table, and whatever can
 * change an answer empties that table.
 */
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELModelerInternals.h"
#include <algorithm>
#include <map>
#include <unordered_map>

namespace {

struct Key
{
  const ZELMetaClass* lateType;
  ZELUuid interface;
  bool operator==(const Key&) const = default;
};

struct KeyHash
{
  std::size_t operator()(const Key& key) const noexcept
  {
    return std::hash<const void*>()(key.lateType) * 31 ^ std::hash<ZELUuid>()(key.interface);
  }
};

struct Entry
{
  ZELCreationFunction create;
  const ZELMetaClass* implementation;
  const ZELMetaClass* interface;
};

struct Dictionary
{
  std::unordered_map<Key, Entry, KeyHash> entries;
  std::unordered_map<Key, ZELCreationFunction, KeyHash> found;         // answers given, those of the bases and "none" included
  std::map<ZELUnicodeString, ZELInstanceFunction, std::less<>> byName;
};

Dictionary& All()
{
  // Never deleted, so a query made while statics are being destroyed still finds it.
  static Dictionary* const dictionary = new Dictionary;
  return *dictionary;
}

void RunRegistrations()
{
  if (const ZELUnicodeString refused = ZELRunRegistrations(); !refused.empty())
    ZELError::Throw(ZELMake<ZELInternalError>("Registration", "ZELObjectModelerError", std::vector{refused}));
}

// Depth first; a type that comes more than once keeps its last place.
void ListBases(const ZELMetaClass* lateType, std::vector<const ZELMetaClass*>& order)
{
  // If D has the bases B and C, and both have A, the order grows to D, B, A, C; then A moves to
  // the end, giving D, B, C, A. The bases must form no circle, or the recursion does not end.
  std::erase(order, lateType);
  order.push_back(lateType);
  for (const ZELMetaClass* base : lateType->lateTypes) ListBases(base, order);
}

ZELCreationFunction Search(const ZELMetaClass* lateType, const ZELUuid& interface)
{
  std::vector<const ZELMetaClass*> order;
  ListBases(lateType, order);
  for (const ZELMetaClass* type : order)
    if (const auto entry = All().entries.find({type, interface}); entry != All().entries.end()) return entry->second.create;
  return nullptr;
}

}

void ZELFillDictionary::Register(const ZELMetaClass* implementation, const ZELMetaClass* interface, ZELCreationFunction create,
                                 void*, int)
{
  const std::lock_guard guard(ZELModelerLock());
  // A remembered "none", or an answer taken from a base, may be overruled by the new entry.
  All().found.clear();
  // The implementation needs its late types before this call; without them nothing is entered.
  for (const ZELMetaClass* lateType : implementation->lateTypes) {
    const auto [entry, isNew] = All().entries.try_emplace({lateType, interface->interface->id}, create, implementation, interface);
    // The first entry stays, and a repeat is refused even when it comes from the same
    // implementation.
    if (!isNew)
      ZELRefuseRegistration(implementation->name + " cannot answer " + interface->name + " on \"" + lateType->name + "\": "
                            + entry->second.implementation->name + " does already.");
  }
}

void ZELFillDictionary::Register(const ZELIID& interface, const ZELMetaClass*)
{
  // Makes the interface known by name, so that ZELMetaClass::FindInterface can find it before
  // anything else asks for it.
  ZELMetaClass::OfInterface(interface);
}

void ZELFillDictionary::RegisterFunctionCreation(const char* className, ZELInstanceFunction make)
{
  const std::lock_guard guard(ZELModelerLock());
  if (!All().byName.emplace(className, make).second)
    ZELRefuseRegistration(ZELUnicodeString("The class name \"") + className + "\" is registered twice.");
}

ZELHandle<ZELBaseUnknown> ZELFillDictionary::Create(std::string_view className)
{
  const std::lock_guard guard(ZELModelerLock());
  RunRegistrations();
  const auto found = All().byName.find(className);
  if (found == All().byName.end()) return nullptr;
  // The new object brings its maker's reference, which Adopt takes over without adding one.
  return ZELHandle<ZELBaseUnknown>::Adopt(found->second());
}

void ZELFillDictionary::DeclareLateType(std::string_view name, const std::vector<ZELUnicodeString>& bases)
{
  const std::lock_guard guard(ZELModelerLock());
  All().found.clear();
  auto* const lateType = const_cast<ZELMetaClass*>(ZELMetaClass::OfLateType(name));
  // A base not yet known is created here, so declarations may come in either order. The order of
  // the bases decides which is searched first.
  for (const ZELUnicodeString& base : bases) lateType->SetExtensionOf(ZELMetaClass::OfLateType(base));
}

ZELCreationFunction ZELFillDictionary::Find(const ZELMetaClass* lateType, const ZELIID& interface)
{
  const std::lock_guard guard(ZELModelerLock());
  RunRegistrations();
  // Registrations must have run before this line, since Register clears the table and would
  // invalidate the entry. The null put in first stays when the search fails, so the bases are not
  // walked again.
  const auto [entry, isNew] = All().found.try_emplace({lateType, interface.id}, nullptr);
  if (isNew) entry->second = Search(lateType, interface.id);
  return entry->second;
}

std::vector<std::pair<ZELUnicodeString, ZELUnicodeString>> ZELFillDictionary::Entries()
{
  const std::lock_guard guard(ZELModelerLock());
  RunRegistrations();
  std::vector<std::pair<ZELUnicodeString, ZELUnicodeString>> list;
  // Lists what was registered directly, not what a late type gets from its bases; sorted because
  // the hash table has no stable order.
  for (const auto& [key, entry] : All().entries) list.emplace_back(key.lateType->name, entry.interface->name);
  std::ranges::sort(list);
  return list;
}
