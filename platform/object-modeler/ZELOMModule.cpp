/*
 * Keeps the list of announced libraries and runs their registration lines later than the
 * announcement. Constructing a module object only appends it to the list; ZELRunRegistrations
 * walks the part not yet run and hands out the reasons that refused lines left behind. Load joins
 * these steps for a library opened by name. The list, the count and the reasons are one shared
 * state, guarded by the modeler's lock.
 */
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELModelerInternals.h"
#include "runtime/ZELResources.h"
#include <algorithm>
#include <cctype>
#include <dlfcn.h>
#include <utility>
#include <vector>

namespace {

struct Modules
{
  std::vector<const ZELOMModule*> announced;
  std::size_t registered = 0;                              // how many of them have run their lines
  ZELUnicodeString refused;
};

Modules& All()
{
  // Made at first use and never deleted, so load-time objects can announce themselves whatever the
  // order of initialisation.
  static Modules* const modules = new Modules;
  return *modules;
}

bool IsLibraryName(std::string_view name)
{
  return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

}

// Takes no lock itself; Load holds the modeler's lock around it.
ZELUnicodeString ZELRunRegistrations()
{
  Modules& modules = All();
  while (modules.registered < modules.announced.size()) {
    // The count moves on before the lines run, so a nested call goes on with the next library
    // instead of running these lines again.
    const ZELOMModuleInfo& info = modules.announced[modules.registered++]->Info();
    for (ZELRegistration* line = info.begin; line != info.end; ++line)
      if (*line) (*line)();
  }
  return std::exchange(modules.refused, {});
}

void ZELRefuseRegistration(const ZELUnicodeString& reason)
{
  ZELUnicodeString& refused = All().refused;
  refused += (refused.empty() ? "" : "\n") + reason;
}

ZELOMModule::ZELOMModule(const char* moduleName, const ZELOMModuleInfo& moduleInfo) : name(moduleName), info(moduleInfo)
{
  const std::lock_guard guard(ZELModelerLock());
  All().announced.push_back(this);
}

const ZELOMModule* ZELOMModule::Find(std::string_view name)
{
  const std::lock_guard guard(ZELModelerLock());
  const auto found = std::ranges::find(All().announced, name, &ZELOMModule::name);
  return found == All().announced.end() ? nullptr : *found;
}

const ZELOMModule* ZELOMModule::Load(std::string_view name, ZELUnicodeString& message)
{
  if (!IsLibraryName(name)) {
    message = "\"" + ZELUnicodeString(name) + "\" is no library name: only letters, digits and _ are allowed.";
    return nullptr;
  }
  const ZELUnicodeString path = ZELResources::GetLibraryFolder() + "/lib" + ZELUnicodeString(name) + ".so";
  // Opening a library for the first time constructs its module object, which announces it. For one
  // that is already open nothing new is announced, and Find below answers the known module.
  if (!dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL)) {
    message = dlerror();
    return nullptr;
  }
  const std::lock_guard guard(ZELModelerLock());
  message = ZELRunRegistrations();
  if (!message.empty()) return nullptr;
  const ZELOMModule* const module = Find(name);
  if (!module) message = path + " announces no module of that name.";
  return module;
}
