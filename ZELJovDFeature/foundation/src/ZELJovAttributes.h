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
  HRESULT Get(Key, ZELRawCollint& values) const;

  HRESULT GetSign(Key, int& value) const;                              // 1 or -1; of what is no feature 1

  // The stored value of the parameter that the attribute holds; fails without such a parameter.
  HRESULT GetStoredValue(Key, double& value) const;

  // For services that ask for the key; fails when the feature lacks the attribute.
  HRESULT GetKey(Key, ZELISpecAttrKey_var& key) const;

  // A null object takes the value away; a list gets the object at its end. Of a reference to a face or edge the feature has its own, which
  // may be a copy.
  HRESULT Set(Key, const ZELISpecObject_var& value) const;
  HRESULT Set(Key, int value) const;
  HRESULT Set(Key, bool value) const;
  HRESULT Set(Key, const ZELListValZELISpecObject_var& values) const;
  HRESULT Set(Key, const ZELRawCollint& values) const;
  HRESULT SetWithoutNulls(Key, const ZELListValZELISpecObject_var& values) const;        // fails when there are any; the others are set
  HRESULT Remove(Key, int position) const;                 // from a list of objects

  // The attribute of side 1 or 2; null for any other, which reads as unvalued and takes nothing.
  static Key OfSide(short side, Key first, Key second) { return side == 1 ? first : side == 2 ? second : nullptr; }

private:
  ZELISpecAttrKey* Find(Key key) const { return access && key ? key(access) : nullptr; }
  template <class T, class Reader> HRESULT GetList(Key, ZELList<T>& values, Reader) const;
  template <class T, class Writer> HRESULT SetList(Key, const ZELList<T>& values, Writer) const;

  ZELISpecAttrAccess_var access;
};
