#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELUnicodeString.h"
#include <string_view>

class ZELOMModule;

// Registers one entry and answers its library's module object.
using ZELRegistration = ZELOMModule* (*)();

struct ZELOMModuleInfo
{
  ZELRegistration* begin;
  ZELRegistration* end;
};

// A library that registers classes. Making the object announces it; its registrations run when the dictionary is next asked.
class ZEL_EXPORT ZELOMModule
{
public:
  ZELOMModule(const char* name, const ZELOMModuleInfo&);
  ZELOMModule(const ZELOMModule&) = delete;
  ZELOMModule& operator=(const ZELOMModule&) = delete;

  const ZELUnicodeString& GetName() const { return name; }
  const ZELOMModuleInfo& Info() const { return info; }

  static const ZELOMModule* Find(std::string_view name);

  // Opens `lib<name>.so` beside the platform library and registers its lines. Null, with the reason, when it cannot be opened or
  // a line is refused. A name is letters, digits and `_`, never a path. Libraries are never unloaded.
  static const ZELOMModule* Load(std::string_view name, ZELUnicodeString& message);

private:
  ZELUnicodeString name;
  ZELOMModuleInfo info;
};
