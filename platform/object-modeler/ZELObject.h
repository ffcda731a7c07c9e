#pragma once
#include "object-modeler/ZELHandle.h"
#include "runtime/ZELUnicodeString.h"
#include <string_view>
#include <vector>

// An object with a late type, the name under which libraries register implementations for it. Never on the stack.
class ZEL_EXPORT ZELObject : public virtual ZELBaseUnknown
{
public:
  explicit ZELObject(std::string_view lateType);

  virtual const ZELUnicodeString& GetLateType() const;
  virtual bool IsOfLateType(std::string_view) const;      // true also for a type derived from the given one

  // Gives up the implementations that belong to this object, while it still answers them.
  void ReleaseImplementations();

protected:
  void* FindExtension(const ZELIID&) override;
  void BeforeDestruction() override { ReleaseImplementations(); }

private:
  friend class ZELBaseUnknown;
  friend class ZELExtensionFactory;

  // The one implementation that all chained interfaces of a class share.
  struct Shared
  {
    const ZELMetaClass* meta;
    ZELBaseUnknown* implementation;
    void* asClass;
  };

  void* Find(const ZELMetaClass*) const;
  void Bind(ZELBaseUnknown* implementation, const ZELMetaClass*, void* asClass, bool kept);
  void Forget(const ZELBaseUnknown* implementation);

  const ZELMetaClass* lateType;
  std::vector<Shared> shared;
};
