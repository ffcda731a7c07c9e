/*
 * Holds the part of registration that needs no templates: it builds an implementation's meta class
 * from its lines, and passes Find and Bind on to ZELObject, whose private members the factory
 * reaches as a friend.
 */
#include "object-modeler/ZELRegistration.h"
#include "object-modeler/ZELModelerInternals.h"

const ZELMetaClass* ZELExtensionFactory::Describe(ZELMetaClass*& meta, const char* name, ZELClassKind kind,
                                                  const ZELMetaClass* base, std::initializer_list<const char*> lateTypes,
                                                  std::size_t size, const ZELOMModule& module)
{
  const std::lock_guard guard(ZELModelerLock());
  std::vector<const ZELMetaClass*> extended;
  for (const char* lateType : lateTypes) extended.push_back(ZELMetaClass::OfLateType(lateType));
  // The first line of a class makes the record. Later lines must name the same late types in the
  // same order.
  if (!meta) meta = new ZELMetaClass{name, kind, base, extended, &module, size};
  else if (meta->lateTypes != extended)
    ZELRefuseRegistration(ZELUnicodeString(name) + " is registered with differing late types, first on \""
                          + meta->lateTypes.front()->name + "\", then on \"" + extended.front()->name + "\".");
  // The highest kind wins, whatever the order: a Kept (2) and a Stateless (3) line give Stateless.
  meta->kind = std::max(meta->kind, kind);
  return meta;
}

void* ZELExtensionFactory::Find(ZELObject* object, const ZELMetaClass* meta)
{
  return object->Find(meta);
}

void ZELExtensionFactory::Bind(ZELObject* object, ZELBaseUnknown* implementation, const ZELMetaClass* meta, void* asClass, bool kept)
{
  object->Bind(implementation, meta, asClass, kept);
}
