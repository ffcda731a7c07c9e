#pragma once
#include "object-modeler/ZELHandle.h"
#include "runtime/ZELUnicodeString.h"
#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

// Gives the interface pointer with a reference. The context is unused.
using ZELCreationFunction = void* (*)(ZELBaseUnknown* extended, void* context);
using ZELInstanceFunction = ZELBaseUnknown* (*)();

// The dictionary of the object modeler: which class answers which interface on which late type. It only grows.
class ZEL_EXPORT ZELFillDictionary
{
public:
  // For registration lines. The query function and the flag are not used.
  static void Register(const ZELMetaClass* implementation, const ZELMetaClass* interface, ZELCreationFunction, void* query, int flag);
  static void Register(const ZELIID&, const ZELMetaClass* interface);
  static void RegisterFunctionCreation(const char* className, ZELInstanceFunction);

  // A new object of a class registered by name, null for an unknown name.
  static ZELHandle<ZELBaseUnknown> Create(std::string_view className);

  static void DeclareLateType(std::string_view name, const std::vector<ZELUnicodeString>& bases);

  // The creation function for the interface on the late type or, when it has none, on its bases: depth first, where a type that
  // comes more than once keeps its last place. Null when nothing is registered.
  static ZELCreationFunction Find(const ZELMetaClass* lateType, const ZELIID&);

  // Every (late type, interface) that has an implementation.
  static std::vector<std::pair<ZELUnicodeString, ZELUnicodeString>> Entries();
};
