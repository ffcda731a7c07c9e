#pragma once
#include "object-modeler/ZELBaseUnknown.h"
#include <concepts>
#include <cstddef>
#include <type_traits>
#include <utility>

// Throws the internal error "a call through a null handle" that names the interface.
[[noreturn]] ZEL_EXPORT void ZELThrowNullHandle(const char* interfaceName);

// Counted handle, written `T_var`. It converts to any interface that its object answers, else to null. It holds the counted
// object beside the interface, so that a handle on a class that is only declared can be returned, kept and destroyed.
template <class T> class ZEL_EXPORT ZELHandle
{
public:
  ZELHandle() = default;
  ZELHandle(std::nullptr_t) {}
  ZELHandle(const ZELHandle& other) : interface(other.interface), counted(other.counted) { Hold(); }
  ZELHandle(ZELHandle&& other) noexcept :
    interface(std::exchange(other.interface, nullptr)), counted(std::exchange(other.counted, nullptr)) {}
  template <class U> ZELHandle(const ZELHandle<U>& other) { Ask(other.Get(), other.Counted()); }
  template <class U> explicit ZELHandle(U* pointer) { Ask(const_cast<std::remove_const_t<U>*>(pointer), pointer); }
  ~ZELHandle() { if (counted) counted->Release(); }

  ZELHandle& operator=(ZELHandle other) noexcept
  {
    std::swap(interface, other.interface);
    std::swap(counted, other.counted);
    return *this;
  }

  // Takes over a pointer that was handed out with its reference.
  static ZELHandle Adopt(T* pointer)
  {
    ZELHandle handle;
    handle.interface = pointer;
    handle.counted = pointer;
    return handle;
  }

  // Gives the reference away.
  T* Detach()
  {
    counted = nullptr;
    return std::exchange(interface, nullptr);
  }

  T* Get() const { return interface; }
  const ZELBaseUnknown* Counted() const { return counted; }
  explicit operator bool() const { return interface != nullptr; }

  T* operator->() const
  {
    if (!interface) ZELThrowNullHandle(NameOfInterface());
    return interface;
  }
  T& operator*() const { return *operator->(); }

  template <class U> bool operator==(const ZELHandle<U>& other) const
  {
    return counted ? counted->IsEqual(other.Counted()) : !other.Counted();
  }
  bool operator==(std::nullptr_t) const { return !interface; }

private:
  void Hold() { if (counted) counted->AddRef(); }

  template <class U> void Ask(U* pointer, const ZELBaseUnknown* object)
  {
    if (!pointer) return;
    if constexpr (std::is_convertible_v<U*, T*>) {
      interface = pointer;
      counted = object;
      Hold();
    }
    else {
      static_assert(std::is_same_v<typename T::ZELOwnInterface, T>, "the class needs its own ZEL_INTERFACE to be asked for");
      void* answer = nullptr;
      object->QueryInterface(T::ClassId(), &answer);
      *this = Adopt(static_cast<T*>(answer));
    }
  }

  static const char* NameOfInterface()
  {
    if constexpr (requires { T::ClassName(); }) return T::ClassName();
    else return typeid(T).name();
  }

  T* interface = nullptr;
  const ZELBaseUnknown* counted = nullptr;
};

// A new object in a handle.
template <class T, class... Arguments> ZELHandle<T> ZELMake(Arguments&&... arguments)
{
  return ZELHandle<T>::Adopt(new T(std::forward<Arguments>(arguments)...));
}

// An input object: made from null, a pointer, a reference or a handle to T or a class derived from it, and used like a pointer.
template <class T> class ZELIn
{
public:
  ZELIn(std::nullptr_t = nullptr) {}
  template <class U> requires std::convertible_to<U*, T*> ZELIn(U* object) : pointer(object) {}
  template <class U> requires std::convertible_to<U*, T*> ZELIn(U& object) : pointer(&object) {}
  template <class U> requires std::convertible_to<U*, T*> ZELIn(const ZELHandle<U>& handle) : pointer(handle.Get()) {}
  template <class U> requires std::convertible_to<U*, T*> ZELIn(const ZELIn<U>& other) : pointer(other.Get()) {}

  T* Get() const { return pointer; }
  operator T*() const { return pointer; }
  T* operator->() const
  {
    if (!pointer) ZELThrowNullHandle(typeid(T).name());
    return pointer;
  }

private:
  T* pointer = nullptr;
};
