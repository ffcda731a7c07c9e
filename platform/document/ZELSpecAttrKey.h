#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELISpecAttrAccess)
ZEL_DECLARE(ZELISpecAttrKey)

// The name of an attribute, made once and never deleted. It works on every object that has an attribute of that name.
class ZEL_EXPORT ZELISpecAttrKey : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecAttrKey)
public:
  static ZELISpecAttrKey* Of(const ZELUnicodeString& name);
  const ZELUnicodeString& GetName() const { return name; }

private:
  explicit ZELISpecAttrKey(const ZELUnicodeString& attribute) : name(attribute) {}

  const ZELUnicodeString name;
};

// Remembers the key of one attribute of a start-up.
class ZEL_EXPORT ZELSpecAttrKeyServices
{
public:
  ZELSpecAttrKeyServices(const char* catalogue, const char* startUp, const char* attributeName) : attribute(attributeName) {}

  // Null until an object was asked that has the attribute. No reference is handed over.
  ZELISpecAttrKey* Get(const ZELISpecAttrAccess_var& on);

private:
  const char* attribute;
  ZELISpecAttrKey* key = nullptr;
};

// A getter in a key set, which names its `Catalogue`.
#define ZEL_KEY(S, A)                                                                                   \
  static ZELISpecAttrKey* GetKey##S##A(const ZELISpecAttrAccess_var& on)                                \
  {                                                                                                     \
    static ZELSpecAttrKeyServices key{Catalogue, #S, #A};                                               \
    return key.Get(on);                                                                                 \
  }
