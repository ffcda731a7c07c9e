#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELUuid.h"

class ZELBaseUnknown;
class ZELMetaClass;

// Names an interface at run time, and knows how an object that implements it itself is turned into it, and back.
struct ZELIID
{
  using Cast = void* (*)(ZELBaseUnknown*);
  using Back = ZELBaseUnknown* (*)(void*);

  constexpr ZELIID(const char* interfaceName, Cast interfaceCast, Back interfaceBack) :
    id(ZELUuid::FromName(interfaceName)), name(interfaceName), cast(interfaceCast), back(interfaceBack) {}
  constexpr ZELIID(const char* interfaceName, Cast interfaceCast, Back interfaceBack, const char* identifier) :
    id(ZELUuid::FromText(identifier)), name(interfaceName), cast(interfaceCast), back(interfaceBack) {}

  constexpr bool operator==(const ZELIID& other) const { return id == other.id; }

  ZELUuid id;
  const char* name;
  Cast cast;
  Back back;
};

// Stands in each interface, and in each concrete class that is asked for by its type. A second argument is a given identifier;
// without it the identifier is made from the name.
#define ZEL_INTERFACE(I, ...)                                                                           \
public:                                                                                                 \
  using ZELOwnInterface = I;                                                                            \
  static const char* ClassName() { return MetaObject()->name.c_str(); }                                 \
  static const ZELIID& ClassId()                                                                        \
  {                                                                                                     \
    static constexpr ZELIID id{#I,                                                                      \
      +[](ZELBaseUnknown* object) -> void* { return dynamic_cast<I*>(object); },                        \
      +[](void* interface) -> ZELBaseUnknown* { return static_cast<I*>(interface); }                    \
      __VA_OPT__(,) __VA_ARGS__};                                                                       \
    return id;                                                                                          \
  }                                                                                                     \
  static const ZELMetaClass* MetaObject() { return ZELMetaClass::OfInterface(ClassId()); }
