/*
 * Lists the parents, outputs and simple attribute values of a feature, each with a role that
 * describes it. Each Retrieve method empties the caller's list, fills it from the feature's links
 * or attributes with roles from a message catalogue, then lets hooks of the concrete feature
 * filter or change it. Parents and values finally get their bend extremity roles. Places in these
 * lists count from 1, and 0 means not found.
 */
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/FeatureDescription.h"
#include <algorithm>

// An attribute has a role of its own unless the feature gives it another one.
static ZELUnicodeString RoleOf(const ZELUnicodeString& attribute)
{
  return ZELMsgCatalog::BuildMessage("ZELJovSpecScan", attribute, {}, attribute);
}

void ZELSmAttrWithRoleList::Append(const ZELISpecObject_var& element, const ZELUnicodeString& role)
{
  // Null elements are dropped here, so the list holds none from this path. An element linked
  // through two attributes gets two entries.
  if (element) entries.push_back({element, role, {}});
}

int ZELSmAttrWithRoleList::Locate(const ZELISpecObject_var& element, const ZELUnicodeString& text) const
{
  // An empty text matches any entry of the element. The iterator distance counts from 0, so the
  // third entry gives 2 + 1 = 3 and leaves 0 free for "none".
  const auto found = std::ranges::find_if(
    entries, [&](const Entry& entry) { return entry.element == element && (text.empty() || entry.text == text); });
  return found == entries.end() ? 0 : static_cast<int>(found - entries.begin()) + 1;
}

void ZELSmAttrWithRoleList::ModifyRoleOfGivenAttr(const ZELISpecObject_var& element, const ZELUnicodeString& role,
                                                  const ZELUnicodeString& text)
{
  // Only the first entry of the element changes, and its text is replaced along with its role. An
  // element that is not listed is ignored.
  if (const int place = Locate(element)) entries[static_cast<std::size_t>(place) - 1] = {element, role, text};
}

void ZELSmAttrWithRoleList::RemoveGivenAttrEntry(const ZELISpecObject_var& element)
{
  // Later entries of the same element stay; a caller that wants them all gone has to repeat the
  // call.
  if (const int place = Locate(element)) entries.erase(entries.begin() + place - 1);
}

HRESULT ZELSmSpecScanAdaptor::RetrieveRequiredParentsWithRoles(ZELSmAttrWithRoleList& parents)
{
  parents.RemoveAll();
  for (const ZELSpecLink& input : ZELSpecGetLinks(ZELISpecObject_var(this))) parents.Append(input.object, RoleOf(input.attribute));
  FilterOutParentListByFeature(parents);
  UpdateParentsWithRoles(parents);
  // This comes after both hooks, so for a bend extremity its role wins over one that they have
  // set.
  return UpadateBendExtremityRole(parents);
}

HRESULT ZELSmSpecScanAdaptor::RetrieveRequiredOutputsWithRoles(ZELSmAttrWithRoleList& outputs)
{
  outputs.RemoveAll();
  for (const ZELSpecLink& output : ZELSpecGetLinks(ZELISpecObject_var(this), ZELAttrInOut::Out))
    outputs.Append(output.object, RoleOf(output.attribute));
  return UpdateOutputsWithRoles(outputs);
}

HRESULT ZELSmSpecScanAdaptor::RetrievePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction)
{
  values.RemoveAll();
  // The feature itself comes first, and the hook may change the list before the attributes are
  // read.
  ZELListValZELISpecObject_var objects{ZELISpecObject_var(this)};
  GetChildSpecsToConsiderForMoreAttrInfo(objects);
  for (const ZELISpecAttrAccess_var access : objects) {
    ZELListPtrZELISpecAttrKey keys;
    // An object without attribute access leaves the keys empty, so the inner loop doesn't run for
    // it.
    if (access) access->ListAttrKeys(keys);
    for (ZELISpecAttrKey* const key : keys) {
      if (access->GetDirection(key) != direction) continue;
      const ZELUnicodeString& name = key->GetName();
      const auto append = [&](const ZELUnicodeString& value) { values.Append({name, value, RoleOf(name)}); };
      // Integers, booleans and strings are turned into text; attributes of other kinds give no
      // entry.
      if (access->GetKind(key) == ZELAttrKind::Integer) append(std::to_string(access->GetInteger(key)));
      if (access->GetKind(key) == ZELAttrKind::Boolean) append(access->GetBoolean(key) ? "true" : "false");
      if (access->GetKind(key) == ZELAttrKind::String) append(access->GetString(key));
    }
  }
  FilterOutPrimitiveAttrInfoByFeature(values, direction);
  UpdatePrimitiveAttrInfo(values, direction);
  return UpadateBendExtremityRole(values);
}

// The two ends of a bend are told apart by their names.
HRESULT ZELSmSpecScanAdaptor::UpadateBendExtremityRole(ZELSmAttrWithRoleList& parents)
{
  ZELListValZELISpecObject_var extremities;
  GetListOfBendExtremityToExport(extremities);
  for (const ZELISpecObject_var& extremity : extremities) {
    const ZELIWykCustomNaming_var naming = extremity;
    // A custom name is taken only if it differs from the usual one; otherwise the name of the spec
    // object serves. An extremity that was filtered out before is not added again.
    parents.ModifyRoleOfGivenAttr(extremity, naming && !naming->HasUsualName() ? naming->GetName() : ZELSpecNameOf(extremity), {});
  }
  return S_OK;
}

int ZELSmSpecScanAdaptor::LocateAttrInsidePrimitiveAttrInfoList(const ZELListPtrZELSmPrimitiveAttrInfo& values,
                                                                const ZELUnicodeString& name)
{
  for (int place = 1; place <= values.Size(); ++place)
    if (values[place].GetAttrName() == name) return place;
  return 0;
}

void ZELSmSpecScanAdaptor::RemoveAttrFromPrimitiveAttrInfoList(ZELListPtrZELSmPrimitiveAttrInfo& values,
                                                               const ZELListValZELUnicodeString& names)
{
  // Each removal may shift the places behind it, so the search starts afresh until it returns 0.
  // This also removes every duplicate of a name.
  for (const ZELUnicodeString& name : names)
    while (const int place = LocateAttrInsidePrimitiveAttrInfoList(values, name)) values.RemovePosition(place);
}

ZELUnicodeString ZELSmSpecScanAdaptor::GetResourceValueFromKey(const ZELUnicodeString& catalogue, const ZELUnicodeString& key)
{
  // The key is passed twice: to look up the text, and as the text to fall back on.
  return ZELMsgCatalog::BuildMessage(catalogue, key, {}, key);
}
