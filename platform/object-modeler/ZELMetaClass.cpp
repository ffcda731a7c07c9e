/*
 * Hands out one ZELMetaClass for each name within each of four tables, made when first asked for
 * and not removed. Their addresses therefore stay valid and serve as identity, as in the keys of
 * the dictionary. The tables are reached under ZELModelerLock, but SetExtensionOf and IsOfLateType
 * take no lock themselves.
 */
#include "object-modeler/ZELMetaClass.h"
#include "object-modeler/ZELModelerInternals.h"
#include <algorithm>
#include <cxxabi.h>
#include <cstdlib>
#include <map>
#include <memory>

namespace {

using Records = std::map<std::string, std::unique_ptr<ZELMetaClass>, std::less<>>;

struct MetaClasses
{
  Records lateTypes, interfaces, forwardings, classes;
};

MetaClasses& All()
{
  static MetaClasses* const all = new MetaClasses;         // lives as long as the process: objects may end after the statics
  return *all;
}

ZELMetaClass* Get(Records& records, std::string_view name, ZELClassKind kind)
{
  auto found = records.find(name);
  if (found == records.end()) {
    found = records.emplace(name, std::make_unique<ZELMetaClass>()).first;
    found->second->name = name;
    // The kind is set only at creation; a later request with another kind gets the object as it
    // is.
    found->second->kind = kind;
  }
  return found->second.get();
}

}

std::string ZELReadableName(const char* className)
{
  // The demangler allocates with malloc, hence free. A name it cannot read comes back unchanged.
  const std::unique_ptr<char, decltype(&std::free)> readable(abi::__cxa_demangle(className, nullptr, nullptr, nullptr), &std::free);
  return readable ? readable.get() : className;
}

std::recursive_mutex& ZELModelerLock()
{
  // Recursive because DeclareLateType holds it while OfLateType takes it again.
  static std::recursive_mutex* const lock = new std::recursive_mutex;
  return *lock;
}

const ZELMetaClass* ZELMetaClass::OfLateType(std::string_view name)
{
  const std::lock_guard guard(ZELModelerLock());
  return Get(All().lateTypes, name, ZELClassKind::LateType);
}

const ZELMetaClass* ZELMetaClass::OfInterface(const ZELIID& interface)
{
  const std::lock_guard guard(ZELModelerLock());
  ZELMetaClass* const meta = Get(All().interfaces, interface.name, ZELClassKind::Interface);
  // The first identifier stays, and only its address is kept, so it must live on as the static one
  // in ClassId does.
  if (!meta->interface) meta->interface = &interface;
  return meta;
}

const ZELMetaClass* ZELMetaClass::OfForwarding(std::string_view name, ZELClassKind kind, const ZELMetaClass* interface)
{
  const std::lock_guard guard(ZELModelerLock());
  ZELMetaClass* const meta = Get(All().forwardings, name, kind);
  meta->base = interface;
  return meta;
}

const ZELMetaClass* ZELMetaClass::OfClass(const std::type_info& type)
{
  const std::lock_guard guard(ZELModelerLock());
  return Get(All().classes, ZELReadableName(type.name()), ZELClassKind::Component);
}

const ZELMetaClass* ZELMetaClass::FindInterface(std::string_view name)
{
  const std::lock_guard guard(ZELModelerLock());
  const auto found = All().interfaces.find(name);
  // Unlike OfInterface this creates nothing; an unknown name gives null.
  return found == All().interfaces.end() ? nullptr : found->second.get();
}

void ZELMetaClass::SetExtensionOf(const ZELMetaClass* lateType)
{
  // Keeps the order of the calls, which the dictionary's search follows.
  if (std::ranges::find(lateTypes, lateType) == lateTypes.end()) lateTypes.push_back(lateType);
}

bool ZELMetaClass::IsOfLateType(std::string_view lateType) const
{
  // Compares names, first its own and then those of its bases at any depth.
  return name == lateType
         || std::ranges::any_of(lateTypes, [&](const ZELMetaClass* type) { return type->IsOfLateType(lateType); });
}
