#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIAlias)

// The name of an object as its user reads it.
class ZEL_EXPORT ZELIAlias : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAlias)
public:
  virtual HRESULT GetAlias(ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT SetAlias(const ZELUnicodeString&) { return E_NOTIMPL; }
};

// The name that was given, else the type's and the instance number: "Wall.2".
class ZEL_EXPORT ZELSpecAlias : public virtual ZELIAlias
{
public:
  HRESULT GetAlias(ZELUnicodeString&) override;
  HRESULT SetAlias(const ZELUnicodeString&) override;
};

// The instance number: 1 for the first wall, 2 for the second; 0 for null.
ZEL_EXPORT int ZELMfGetDiezele(const ZELISpecObject_var&);

// What a designer reads for a type of object: "Wall".
ZEL_EXPORT ZELUnicodeString ZELSpecNameOfType(std::string_view lateType);

// The alias for a message; empty for null.
ZEL_EXPORT ZELUnicodeString ZELSpecNameOf(const ZELISpecObject_var&);
