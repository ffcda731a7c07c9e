#pragma once
#include "document/ZELSpecObject.h"

// The attributes of one feature, read and written by the keys of the start-up catalogue. Every operation fails when the object is
// no feature; an attribute that the feature lacks reads as unvalued and takes nothing.
class ZELJovAttributes
{
public:
  using Key = ZELISpecAttrKey* (*)(const ZELISpecAttrAccess_var&);

  explicit ZELJovAttributes(const ZELBaseUnknown* feature) : access(feature) {}
  explicit ZELJovAttributes(const ZELISpecObject_var& feature) : access(feature) {}

  bool IsValuated(Key) const;

  // Unvalued gives null, 0 and false.
  HRESULT Get(Key, ZELISpecObject_var& value) const;
  HRESULT Get(Key, int& value) const;
  HRESULT Get(Key, bool& value) const;
  HRESULT Get(Key, ZELListValZELISpecObject_var& values) const;        // every place, empty ones included

  // The stored value of the parameter that the attribute holds; fails without such a parameter.
  HRESULT GetStoredValue(Key, double& value) const;

  // For services that ask for the key; fails when the feature lacks the attribute.
  HRESULT GetKey(Key, ZELISpecAttrKey_var& key) const;

  // A null object takes the value away.
  HRESULT Set(Key, const ZELISpecObject_var& value) const;
  HRESULT Set(Key, int value) const;
  HRESULT Set(Key, bool value) const;

private:
  ZELISpecAttrAccess_var access;
};
