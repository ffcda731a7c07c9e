/*
 * Keeps one key for each attribute name, so that equal names give the same pointer and keys can be
 * compared by address.
 */
#include "document/ZELSpecAttrKey.h"
#include "document/ZELSpecObject.h"
#include <unordered_map>

ZELISpecAttrKey* ZELISpecAttrKey::Of(const ZELUnicodeString& name)
{
  static auto& keys = *new std::unordered_map<ZELUnicodeString, ZELISpecAttrKey*>;
  ZELISpecAttrKey*& key = keys[name];
  if (!key) key = new ZELISpecAttrKey(name);
  return key;
}

ZELISpecAttrKey* ZELSpecAttrKeyServices::Get(const ZELISpecAttrAccess_var& on)
{
  // A miss is not remembered; the next object is asked again.
  if (!key && on) key = on->GetAttrKey(attribute);
  return key;
}
