// The attributes of an object: values, links with their back references, connections.
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELError.h"

namespace {

const ZELUnicodeString kActivity = "Activity";

}

HRESULT ZELSpecObject::Refuse(const char* key, std::vector<ZELUnicodeString> parameters)
{
  parameters.insert(parameters.begin(), ZELSpecNameOf(Self()));
  return ZELError::GetReturn(0, ZELMake<ZELInputError>(key, "ZELSpecModelerError", std::move(parameters)));
}

HRESULT ZELSpecObject::RefuseKey(const ZELISpecAttrKey* key)
{
  return Refuse("NoAttribute", {key ? key->GetName() : ""});
}

HRESULT ZELSpecObject::RefusePlace(const Attribute& attribute, int index)
{
  return Refuse("NoPlace", {attribute.key->GetName(), std::to_string(index), std::to_string(attribute.values.size())});
}

HRESULT ZELSpecObject::RefuseCycle(ZELSpecObject& linked)
{
  return Refuse("Cycle", {ZELSpecNameOf(linked.Self())});
}

// Looks among the object's own attributes and does not go along connections; Read does that. A
// null key matches nothing.
ZELSpecObject::Attribute* ZELSpecObject::Find(const ZELISpecAttrKey* key)
{
  const auto found = std::ranges::find(attributes, key, &Attribute::key);
  return found == attributes.end() ? nullptr : &*found;
}

// Follows the connections from attribute to attribute until one that has none, whose values count
// for the whole chain. The loop would not end on a ring, which is why Connect refuses to close
// one.
const ZELSpecObject::Attribute* ZELSpecObject::Read(const ZELISpecAttrKey* key)
{
  const Attribute* attribute = Find(key);
  while (attribute && attribute->followed) attribute = attribute->followed->Find(attribute->followedKey);
  return attribute;
}

// Lists count from 1, while a single value sits at index 0. In a list of three, index 3 reads
// position 2, and index 0 gives position -1 and so the default. An unknown key, an empty place or
// a value of another type also gives the default: 0, false, an empty string or null.
template <class T> T ZELSpecObject::Get(const ZELISpecAttrKey* key, int index)
{
  const Attribute* const attribute = Read(key);
  if (!attribute) return {};
  const int position = attribute->kind == ZELAttrKind::List ? index - 1 : index;
  if (position < 0 || position >= static_cast<int>(attribute->values.size())) return {};
  const T* const value = std::get_if<T>(&attribute->values[position]);
  return value ? *value : T{};
}

ZELISpecAttrKey* ZELSpecObject::GetAttrKey(const ZELUnicodeString& attributeName)
{
  for (const Attribute& attribute : attributes)
    if (attribute.key->GetName() == attributeName) return attribute.key;
  return nullptr;
}

void ZELSpecObject::ListAttrKeys(ZELListPtrZELISpecAttrKey& keys)
{
  for (const Attribute& attribute : attributes) keys.Append(attribute.key);
}

int ZELSpecObject::GetKind(ZELIn<ZELISpecAttrKey> key)
{
  const Attribute* const attribute = Find(key);
  return attribute ? attribute->kind : 0;
}

int ZELSpecObject::GetItemKind(ZELIn<ZELISpecAttrKey> key)
{
  const Attribute* const attribute = Find(key);
  return attribute ? attribute->itemKind : 0;
}

ZELAttrInOut ZELSpecObject::GetDirection(ZELIn<ZELISpecAttrKey> key)
{
  const Attribute* const attribute = Find(key);
  return attribute ? attribute->direction : ZELAttrInOut::Neutral;
}

int ZELSpecObject::IsValuated(ZELIn<ZELISpecAttrKey> key)
{
  return GetListSize(key) > 0;
}

int ZELSpecObject::GetListSize(ZELIn<ZELISpecAttrKey> key)
{
  const Attribute* const attribute = Read(key);
  return attribute ? static_cast<int>(attribute->values.size()) : 0;
}

ZELISpecObject_var ZELSpecObject::GetSpecObject(ZELIn<ZELISpecAttrKey> key, int index)
{
  return ZELISpecObject_var(Get<ZELSpecObject*>(key, index));
}

int ZELSpecObject::GetInteger(ZELIn<ZELISpecAttrKey> key, int index)
{
  return Get<int>(key, index);
}

double ZELSpecObject::GetDouble(ZELIn<ZELISpecAttrKey> key, int index)
{
  return Get<double>(key, index);
}

bool ZELSpecObject::GetBoolean(ZELIn<ZELISpecAttrKey> key, int index)
{
  return Get<bool>(key, index);
}

ZELUnicodeString ZELSpecObject::GetString(ZELIn<ZELISpecAttrKey> key, int index)
{
  return Get<ZELUnicodeString>(key, index);
}

// A null link is stored as the empty value, not as a null pointer, because the code that takes a
// link out of a value dereferences it unchecked.
HRESULT ZELSpecObject::SetSpecObject(ZELIn<ZELISpecAttrKey> key, const ZELISpecObject_var& value, int index, int)
{
  ZELSpecObject* const object = Of(value);
  return Write(key, ZELAttrKind::Link, object ? Value(object) : Value(), index);
}

HRESULT ZELSpecObject::SetInteger(ZELIn<ZELISpecAttrKey> key, int value, int index, int)
{
  return Write(key, ZELAttrKind::Integer, value, index);
}

HRESULT ZELSpecObject::SetDouble(ZELIn<ZELISpecAttrKey> key, double value, int index, int)
{
  return Write(key, ZELAttrKind::Double, value, index);
}

HRESULT ZELSpecObject::SetBoolean(ZELIn<ZELISpecAttrKey> key, bool value, int index, int)
{
  return Write(key, ZELAttrKind::Boolean, value, index);
}

HRESULT ZELSpecObject::SetString(ZELIn<ZELISpecAttrKey> key, const ZELUnicodeString& value, int index, int)
{
  return Write(key, ZELAttrKind::String, value, index);
}

// The typed setters end here. What can be refused is checked before Assign, so a refused value
// leaves the attribute and the ties as they were.
HRESULT ZELSpecObject::Write(ZELISpecAttrKey* key, int kind, const Value& value, int index)
{
  Attribute* const attribute = Find(key);
  if (!attribute || attribute->itemKind != kind) return RefuseKey(key);
  // A connected attribute reads from its source, so a value written here would not show; it is
  // dropped and the call succeeds.
  if (attribute->followed || attribute->isExtended) return S_OK;

  const bool isList = attribute->kind == ZELAttrKind::List;
  const int size = static_cast<int>(attribute->values.size());
  if (index < 0 || index > (isList ? size : 0)) return RefusePlace(*attribute, index);
  // Index 0 appends to a list and is the only place of a single value. With three values in a
  // list, index 2 replaces position 1 and index 0 fills position 3; index 4 was refused above.
  const int position = index > 0 ? index - 1 : isList ? size : 0;
  if (position < size ? attribute->values[position] == value : !isList && value == Value()) return S_OK;

  ZELSpecObject* const* const linked = std::get_if<ZELSpecObject*>(&value);
  if (linked && !(*linked)->container) return Refuse("Deleted", {ZELSpecNameOf((*linked)->Self())});
  // An In link makes this object depend on the linked one. If that one already depends on this
  // object, neither could be built first.
  if (linked && attribute->direction == ZELAttrInOut::In && (*linked)->DependsOn(*this)) return RefuseCycle(**linked);
  Assign(*attribute, position, value);
  return S_OK;
}

// Goes round Write and its checks of kind, deletion and cycles, so the caller must hand over a
// suitable object. It also reaches extended attributes, which Write leaves alone.
void ZELSpecObject::SetInputResult(ZELIn<ZELISpecAttrKey> key, const ZELISpecObject_var& result)
{
  Attribute* const attribute = Find(key);
  ZELSpecObject* const object = Of(result);
  if (attribute && Get<ZELSpecObject*>(key, 0) != object) Assign(*attribute, 0, object ? Value(object) : Value());
}

// Empties the object's own values but keeps a connection; Connect with a null object ends that.
HRESULT ZELSpecObject::Unset(ZELIn<ZELISpecAttrKey> key)
{
  Attribute* const attribute = Find(key);
  if (!attribute) return RefuseKey(key);
  if (attribute->isExtended || attribute->values.empty()) return S_OK;
  Clear(*attribute);
  Changed(*attribute);
  return S_OK;
}

// Places count from 1 here, for a single value too, and the later values of a list move down by
// one.
HRESULT ZELSpecObject::RemoveValue(ZELIn<ZELISpecAttrKey> key, int index)
{
  Attribute* const attribute = Find(key);
  if (!attribute) return RefuseKey(key);
  if (attribute->followed || attribute->isExtended) return S_OK;
  if (index < 1 || index > static_cast<int>(attribute->values.size())) return RefusePlace(*attribute, index);
  const auto place = attribute->values.begin() + index - 1;
  CountTie(*attribute, *place, -1);
  attribute->values.erase(place);
  Changed(*attribute);
  return S_OK;
}

HRESULT ZELSpecObject::RemoveValue(ZELIn<ZELISpecAttrKey> key, const ZELISpecObject_var& object)
{
  Attribute* const attribute = Find(key);
  if (!attribute) return RefuseKey(key);
  const auto place = std::ranges::find(attribute->values, Value(Of(object)));
  return place == attribute->values.end() ? S_OK : RemoveValue(key, static_cast<int>(place - attribute->values.begin()) + 1);
}

HRESULT ZELSpecObject::AddAttribute(const ZELUnicodeString& attributeName, int kind, int itemKind, ZELAttrInOut direction)
{
  if (GetAttrKey(attributeName)) return S_OK;
  if (!container) return E_FAIL;
  attributes.push_back({ZELISpecAttrKey::Of(attributeName), kind, kind == ZELAttrKind::List ? itemKind : kind, direction});
  return S_OK;
}

// A null `other` ends the connection. The attribute is then empty: the values it had before it was
// connected were cleared and do not come back.
HRESULT ZELSpecObject::Connect(ZELIn<ZELISpecAttrKey> key, const ZELISpecObject_var& other, ZELIn<ZELISpecAttrKey> otherKey, int)
{
  Attribute* const attribute = Find(key);
  if (!attribute) return RefuseKey(key);
  if (attribute->isExtended) return S_OK;
  ZELSpecObject* const source = Of(other);
  if (source == attribute->followed && (!source || otherKey == attribute->followedKey)) return S_OK;
  if (source) {
    const Attribute* const followed = source->Find(otherKey);
    if (!followed || followed->kind != attribute->kind || followed->itemKind != attribute->itemKind)
      return source->RefuseKey(otherKey);
    // Goes along the chain behind the source; meeting this attribute there means a ring, on which
    // Read would never end.
    for (const Attribute* next = followed; next; next = next->followed ? next->followed->Find(next->followedKey) : nullptr)
      if (next == attribute) return RefuseCycle(*source);
    // The links that the source delivers now become this object's links, so each is checked for a
    // cycle as Write does for one value.
    for (const Value& value : source->Read(otherKey)->values)
      if (ZELSpecObject* const* const linked = std::get_if<ZELSpecObject*>(&value); linked && (*linked)->DependsOn(*this))
        return RefuseCycle(**linked);
  }
  Clear(*attribute);
  Follow(*attribute, source, otherKey);
  Changed(*attribute);
  return S_OK;
}

HRESULT ZELSpecObject::GetConnection(ZELIn<ZELISpecAttrKey> key, ZELISpecObject_var& other, ZELISpecAttrKey*& otherKey)
{
  const Attribute* const attribute = Find(key);
  other = ZELISpecObject_var(attribute ? attribute->followed : nullptr);
  otherKey = attribute ? attribute->followedKey : nullptr;
  return S_OK;
}

ZELISpecObject_var ZELSpecObject::GetActivityParameter()
{
  return GetSpecObject(GetAttrKey(kActivity));
}

HRESULT ZELSpecObject::SetActivityParameter(const ZELISpecObject_var& parameter)
{
  AddAttribute(kActivity, ZELAttrKind::Link);
  if (const HRESULT status = parameter ? Append(parameter) : S_OK; FAILED(status)) return status;
  return SetSpecObject(GetAttrKey(kActivity), parameter);
}

void ZELSpecObject::Assign(Attribute& attribute, std::size_t position, const Value& value)
{
  if (position == attribute.values.size()) attribute.values.emplace_back();
  Value& place = attribute.values[position];
  // The old link gives up its tie before it is overwritten, then the new one is counted; the other
  // way round the old object would keep its tie.
  CountTie(attribute, place, -1);
  place = value;
  CountTie(attribute, place, 1);
  // An emptied single value leaves no place behind, so IsValuated turns to 0. A list keeps the
  // empty place, and with it the indices of the others.
  if (attribute.kind != ZELAttrKind::List && value == Value()) attribute.values.clear();
  Changed(attribute);
}

void ZELSpecObject::Clear(Attribute& attribute)
{
  for (const Value& value : attribute.values) CountTie(attribute, value, -1);
  attribute.values.clear();
}

void ZELSpecObject::Follow(Attribute& attribute, ZELSpecObject* other, ZELISpecAttrKey* otherKey)
{
  if (attribute.followed) CountTie(attribute, attribute.followed, -1);
  if (other) CountTie(attribute, other, 1);
  attribute.followed = other;
  attribute.followedKey = otherKey;
}

// An In link from A to B adds a hold and a dependence of A to the ties of B. A neutral link adds
// the hold alone. An Out link adds the hold to the ties of B, and a dependence of B to the ties of
// A.
void ZELSpecObject::CountTie(const Attribute& attribute, const Value& value, int by)
{
  ZELSpecObject* const* const linked = std::get_if<ZELSpecObject*>(&value);
  if (!linked || attribute.isExtended) return;
  (*linked)->CountTie(*this, by, attribute.direction == ZELAttrInOut::In ? by : 0);
  if (attribute.direction == ZELAttrInOut::Out) CountTie(**linked, 0, by);
}

// The entry goes when both counts are back at zero, so ties names only objects that still matter.
// A count up without its count down would leave a pointer to an object that may be gone.
void ZELSpecObject::CountTie(ZELSpecObject& other, int holds, int depends)
{
  const auto place = ties.try_emplace(&other).first;
  place->second.holds += holds;
  place->second.depends += depends;
  if (place->second.holds == 0 && place->second.depends == 0) ties.erase(place);
}

// Takes the links and connections to `removed` out of this object without marking it out of date.
// The counting may erase this object's entry from the ties of `removed`, so a caller must not
// stand on that entry in a loop.
void ZELSpecObject::GiveUp(ZELSpecObject& removed)
{
  for (Attribute& attribute : attributes) {
    if (attribute.followed == &removed) Follow(attribute, nullptr, nullptr);
    for (Value& value : attribute.values) {
      if (value != Value(&removed)) continue;
      CountTie(attribute, value, -1);
      // In a list the place stays, but empty: of A, removed and C, the last is still read at index
      // 3.
      value = {};
    }
    if (attribute.kind != ZELAttrKind::List && !attribute.values.empty() && attribute.values[0] == Value()) attribute.values.clear();
  }
}
