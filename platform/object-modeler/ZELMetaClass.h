#pragma once
#include "object-modeler/ZELInterface.h"
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class ZELOMModule;

enum class ZELClassKind
{
  LateType = 0, Component = 1, Kept = 2, Stateless = 3, Direct = 4, Forwarding = 6, ChainedForwarding = 7, Interface = 8
};

// What is known of a late type, an interface or an implementation. There is one record for each, made once and never deleted.
class ZEL_EXPORT ZELMetaClass
{
public:
  static const ZELMetaClass* OfLateType(std::string_view name);
  static const ZELMetaClass* OfInterface(const ZELIID&);
  static const ZELMetaClass* OfForwarding(std::string_view name, ZELClassKind, const ZELMetaClass* interface);
  static const ZELMetaClass* OfClass(const std::type_info&);

  // Null when no such interface or class was used yet.
  static const ZELMetaClass* FindInterface(std::string_view name);

  // Declares that this implementation extends one more late type.
  void SetExtensionOf(const ZELMetaClass* lateType);

  // True for the late type itself and for those derived from it.
  bool IsOfLateType(std::string_view lateType) const;

  std::string name;
  ZELClassKind kind = ZELClassKind::LateType;
  const ZELMetaClass* base = nullptr;
  std::vector<const ZELMetaClass*> lateTypes;              // those that an implementation extends; of a late type: its bases
  const ZELOMModule* module = nullptr;
  std::size_t size = 0;
  const ZELIID* interface = nullptr;                       // of an interface
};
