#pragma once
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELObject.h"

// How classes are registered: one line per interface, under the class in its source file.
//
//   ZEL_DIRECT(ZELIJov_Wall, ZELJov_WallImpl, "ZELJov_Wall")       a new implementation at each query
//   ZEL_FORWARDING(...)                                            the same, with a forwarding class
//   ZEL_CHAINED(...)     the object's one implementation, shared by its chained interfaces as long as somebody holds it
//   ZEL_KEPT(...)        the same, but it belongs to the object and dies just before it
//   ZEL_COMPONENT(ZELIHVTStreamFactory, ZELJovStreamFactory)       an object made by class name answers itself
//   ZEL_BY_NAME(ZELJovStreamFactory, 1)                            creation by class name, with the constructor's arguments
//   ZEL_INTERFACE_IDENTIFIER(ZELITerTechResGenerator)              makes the interface known by its name
//
// Implementations have a default constructor that does not use the extended object. One that serves only some objects of its
// types has `static bool CanExtend(const ZELObject&)`. All lines of a class name the same late types.

// The module object of the library that is being compiled.
__attribute__((visibility("hidden"))) ZELOMModule& ZELThisModule();

// What is really made of an implementation class: gives it its meta class.
template <class C> class ZELImplementation final : public C
{
public:
  const ZELMetaClass* GetMetaObject() const override { return Meta; }
  static inline ZELMetaClass* Meta = nullptr;              // made by Describe, inside the modeler's lock
};

class ZEL_EXPORT ZELExtensionFactory
{
public:
  // Makes or finds the meta class of an implementation and adds what this line tells of it.
  static const ZELMetaClass* Describe(ZELMetaClass*& meta, const char* name, ZELClassKind, const ZELMetaClass* base,
                                      std::initializer_list<const char*> lateTypes, std::size_t size, const ZELOMModule&);

  // The interface pointer with a reference, null when the class does not serve the object.
  template <class I, class C, ZELClassKind Kind, bool Chained> static void* Create(ZELBaseUnknown* extended)
  {
    static_assert(std::is_convertible_v<C*, I*>, "the class must derive from the interface (always 'public virtual')");
    if constexpr (Kind == ZELClassKind::Component) {
      C* const component = dynamic_cast<C*>(extended);
      return component ? ZELHandle<I>(component).Detach() : nullptr;
    }
    else {
      ZELObject* const object = dynamic_cast<ZELObject*>(extended);
      if (!object) return nullptr;
      if constexpr (requires { C::CanExtend(*object); })
        if (!C::CanExtend(*object)) return nullptr;
      C* implementation = Chained ? static_cast<C*>(Find(object, ZELImplementation<C>::Meta)) : nullptr;
      if (implementation) implementation->AddRef();
      else {
        implementation = new ZELImplementation<C>;         // its first reference is the caller's
        Bind(object, implementation, ZELImplementation<C>::Meta, Chained ? implementation : nullptr, Kind == ZELClassKind::Kept);
      }
      return static_cast<I*>(implementation);
    }
  }

private:
  static void* Find(ZELObject*, const ZELMetaClass*);
  static void Bind(ZELObject*, ZELBaseUnknown* implementation, const ZELMetaClass*, void* asClass, bool kept);
};

#define ZEL_ENTRY_(NAME)                                                                                 \
  [[gnu::section("zel_registrations"), gnu::used, gnu::no_reorder]] static ZELRegistration Entry##NAME = &Register##NAME;

#define ZEL_REGISTER_(PREFIX, KIND, CHAINED, I, C, BASE, ...)                                            \
  extern "C" ZEL_EXPORT void* Create##PREFIX##I##C(ZELBaseUnknown* extended, void*)                      \
  { return ZELExtensionFactory::Create<I, C, ZELClassKind::KIND, CHAINED>(extended); }                   \
  static ZELOMModule* Register##I##C()                                                                   \
  {                                                                                                      \
    const ZELMetaClass* const meta = ZELExtensionFactory::Describe(ZELImplementation<C>::Meta, #C,       \
      ZELClassKind::KIND, BASE, {__VA_ARGS__}, sizeof(C), ZELThisModule());                              \
    ZELFillDictionary::Register(meta, I::MetaObject(), &Create##PREFIX##I##C, nullptr, 1);               \
    return &ZELThisModule();                                                                             \
  }                                                                                                      \
  ZEL_ENTRY_(I##C)

#define ZEL_TIE_(KIND, CHAINED, FORWARDING, I, C, ...)                                                   \
  struct ZEL_EXPORT TIE##I##C { static const ZELMetaClass* MetaObject(); };                              \
  const ZELMetaClass* TIE##I##C::MetaObject()                                                            \
  { return ZELMetaClass::OfForwarding("TIE" #I #C, ZELClassKind::FORWARDING, I::MetaObject()); }         \
  ZEL_REGISTER_(TIE, KIND, CHAINED, I, C, ZELBaseUnknown::MetaObject(), __VA_ARGS__)

#define ZEL_DIRECT(I, C, ...) ZEL_REGISTER_(BOA, Direct, false, I, C, I::MetaObject(), __VA_ARGS__)
#define ZEL_FORWARDING(I, C, ...) ZEL_TIE_(Stateless, false, Forwarding, I, C, __VA_ARGS__)
#define ZEL_CHAINED(I, C, ...) ZEL_TIE_(Stateless, true, ChainedForwarding, I, C, __VA_ARGS__)
#define ZEL_KEPT(I, C, ...) ZEL_TIE_(Kept, true, ChainedForwarding, I, C, __VA_ARGS__)
#define ZEL_COMPONENT(I, C) ZEL_TIE_(Component, false, Forwarding, I, C, "ZELNull")

#define ZEL_BY_NAME(C, ...)                                                                              \
  static ZELBaseUnknown* New##C() { return new C(__VA_ARGS__); }                                         \
  static ZELOMModule* Register##C()                                                                      \
  {                                                                                                      \
    ZELFillDictionary::RegisterFunctionCreation(#C, &New##C);                                            \
    return &ZELThisModule();                                                                             \
  }                                                                                                      \
  ZEL_ENTRY_(C)

#define ZEL_INTERFACE_IDENTIFIER(I)                                                                      \
  static ZELOMModule* Register##I()                                                                      \
  {                                                                                                      \
    ZELFillDictionary::Register(I::ClassId(), I::MetaObject());                                          \
    return &ZELThisModule();                                                                             \
  }                                                                                                      \
  ZEL_ENTRY_(I)

// Once per library, before its other load-time objects.
#define ZEL_MODULE(NAME)                                                                                 \
  extern "C" __attribute__((visibility("hidden"))) ZELRegistration zel_registrations_begin[];            \
  extern "C" __attribute__((visibility("hidden"))) ZELRegistration zel_registrations_end[];              \
  static ZELOMModule NAME##Module(#NAME, ZELOMModuleInfo{zel_registrations_begin, zel_registrations_end});\
  ZELOMModule& ZELThisModule() { return NAME##Module; }
