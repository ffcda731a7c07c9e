#pragma once
#include "object-modeler/ZELMetaClass.h"
#include "runtime/ZELStatus.h"

class ZELObject;

// Base of everything that is counted and asked for interfaces; always inherited `public virtual`.
//
// An implementation extends an object: it answers no query itself but passes each to that object. An object first tries the
// interfaces of its own class, then what libraries registered for it.
class ZEL_EXPORT ZELBaseUnknown
{
  ZEL_INTERFACE(ZELBaseUnknown)
public:
  ZELBaseUnknown() = default;
  ZELBaseUnknown(const ZELBaseUnknown&) {}                             // references belong to the object, not to its value
  ZELBaseUnknown& operator=(const ZELBaseUnknown&) { return *this; }
  virtual ~ZELBaseUnknown();

  // An object is born with one reference, its maker's. So what lies on the stack never reaches zero.
  void AddRef() const;
  void Release() const;
  int GetReferenceCount() const { return references; }

  // The result carries a reference; null and E_NOINTERFACE when the object does not answer.
  HRESULT QueryInterface(const ZELIID&, void** out) const;
  HRESULT QueryInterface(const char* interfaceName, void** out) const;
  bool Answers(const ZELIID&) const;                       // whether a query succeeds

  // The extended object; of an object that extends nothing, itself. No reference is added.
  ZELBaseUnknown* GetImpl(int = 0) const;

  // True when both mean the same object, whatever their interfaces.
  virtual bool IsEqual(const ZELBaseUnknown*) const;

  virtual const ZELMetaClass* GetMetaObject() const;
  const char* IsA() const;
  bool IsAKindOf(const ZELIID&) const;
  bool IsAKindOf(const char* className) const;

protected:
  // What the object answers beyond its own class, with a reference; null when nothing.
  virtual void* FindExtension(const ZELIID&);

  // The last reference is gone, but the object is still whole.
  virtual void BeforeDestruction() {}

private:
  friend class ZELObject;

  mutable int references = 1;
  ZELObject* extended = nullptr;
  bool kept = false;                                       // the extended object owns a reference
};
