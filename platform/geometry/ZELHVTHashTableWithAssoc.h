#pragma once
#include "object-modeler/ZELList.h"
#include <unordered_map>

// Associates pointers with pointers and owns nothing. Its keys are counted from 1, in the order in which they came.
class ZELHVTHashTableWithAssoc
{
public:
  explicit ZELHVTHashTableWithAssoc(int = 0) {}

  int Size() const { return keys.Size(); }
  void* GetKey(int position) const { return keys[position]; }

  // Null when the key is absent.
  void* Locate(const void* key) const
  {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : found->second;
  }

  // Another value for a known key replaces the old one.
  void Insert(void* key, void* value)
  {
    if (values.insert_or_assign(key, value).second) keys.Append(key);
  }

  void Remove(void* key)
  {
    if (values.erase(key)) keys.RemoveValue(key);
  }

private:
  ZELRawCollPV keys;
  std::unordered_map<const void*, void*> values;
};
