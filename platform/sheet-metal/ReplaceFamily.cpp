/*
 * Answers whether an input of a feature can be replaced, by what, and carries the replacement out.
 * The classes share nothing but a pointer to the feature's table, which they neither copy nor
 * delete, so it must outlive them. A new element is first checked against the feature's
 * dependents, to keep the model free of cycles, and then against the table's row for the
 * attribute. Picked geometry is turned into a lasting reference, only for the moment while it is
 * judged, and for good when it is stored.
 */
#include "sheet-metal/ReplaceFamily.h"
#include "document/ZELSpecAlias.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/ModelTools.h"
#include <algorithm>
#include <set>

namespace {

// A feature without a table and a table without the row look the same to callers: both give null.
const ZELSmReplaceRow* FindRow(const ZELSmReplaceTable* table, const ZELUnicodeString& attribute)
{
  return table ? table->Find(attribute) : nullptr;
}

// The element must not be null. An empty list of interfaces accepts nothing.
bool AnswersAny(const ZELISpecObject_var& element, const std::vector<const ZELIID*>& interfaces)
{
  return std::ranges::any_of(interfaces, [&](const ZELIID* interface) { return element->Answers(*interface); });
}

// Walks from the object through its inputs, level by level, until it meets the feature. If a
// fillet has a pad as input, the fillet depends on the pad and cannot become the pad's input. An
// object also depends on itself, because the start is compared too.
bool DependsOn(const ZELISpecObject_var& object, const ZELISpecObject_var& feature)
{
  const ZELISpecObject_var wanted = ZELSpecObject_var(feature)->GetNode();
  // Each input enters the list once. Without this set, shared inputs would be walked repeatedly
  // and a loop in the links would never end.
  std::set<const ZELISpecObject*> reached;
  ZELListValZELISpecObject_var open{ZELSpecObject_var(object)->GetNode()};
  // The list grows inside the loop, so its size is read anew each round. Positions count from 1.
  for (int position = 1; position <= open.Size(); ++position) {
    const ZELSpecObject_var node = open[position];
    if (node == wanted) return true;
    ZELListValZELISpecObject_var inputs;
    node->GetInputs(inputs);
    for (const ZELISpecObject_var& input : inputs)
      if (reached.insert(input.Get()).second) open.Append(input);
  }
  return false;
}

}

const ZELSmReplaceRow* ZELSmReplaceTable::Find(const ZELUnicodeString& attribute) const
{
  // With two rows for one attribute the first wins. The pointer leads into `rows` and holds only
  // as long as that vector is unchanged.
  const auto row = std::ranges::find_if(rows, [&](const ZELSmReplaceRow& each) { return each.attribute == attribute; });
  return row == rows.end() ? nullptr : &*row;
}

HRESULT ZELSHMReplaceAbility::IsAttributeReplaceable(const ZELUnicodeString& attribute, const ZELBaseUnknown_var&, int& replaceable)
{
  // A table decides alone: an attribute it does not name is not replaceable, even if it holds a
  // feature.
  if (table) {
    const ZELSmReplaceRow* const row = table->Find(attribute);
    replaceable = row && row->replaceable;
    return S_OK;
  }
  const ZELISpecAttrAccess_var access(this);
  replaceable = access && access->GetItemKind(access->GetAttrKey(attribute)) == ZELAttrKind::Link;
  return S_OK;
}

HRESULT ZELSHMReplaceAttrBehavior::GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** alternatives)
{
  if (!alternatives) return E_FAIL;
  *alternatives = nullptr;
  const ZELSmReplaceRow* const row = attribute ? FindRow(table, *attribute) : nullptr;
  if (!row) return E_FAIL;
  *alternatives = new ZELListPtrZELListPV;                 // the caller's, with its lists
  // Each accepted interface gets a list of its own: two interfaces give two lists with one entry
  // each, not one list with two.
  for (const ZELIID* const interface : row->accepted) (*alternatives)->Append(new ZELListPV{interface});
  return S_OK;
}

HRESULT ZELSHMReplaceUI::FindValidElementForReplace(const ZELUnicodeString& attribute, const ZELPathElement* path,
                                                    const ZELBaseUnknown* picked, ZELBaseUnknown*& found)
{
  const ZELSmReplaceRow* const row = FindRow(table, attribute);
  // Without interfaces to search for, any feature on the path will do.
  if (!row || row->searched.empty()) return FindValidElementForReplace(ZELISpecObject::ClassId(), attribute, path, picked, found);
  found = path ? path->SearchObject(row->searched) : nullptr;
  return found ? S_OK : E_FAIL;
}

HRESULT ZELSHMReplaceUI::FindValidElementForReplace(const ZELIID& interface, const ZELUnicodeString&, const ZELPathElement* path,
                                                    const ZELBaseUnknown*, ZELBaseUnknown*& found)
{
  found = path ? path->SearchObject({&interface}) : nullptr;
  return found ? S_OK : E_FAIL;
}

HRESULT ZELSHMReplace::IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element,
                                                ZELUnicodeString& message, int& valid, const ZELBaseUnknown_var&)
{
  const ZELISpecObject_var feature(this);
  const ZELIBRepAccess_var picked = element;
  // Picked geometry is judged by the feature it belongs to, as that is where a dependency would
  // arise.
  const ZELISpecObject_var source = picked ? picked->GetFeature() : ZELISpecObject_var(element);
  valid = source && feature && !DependsOn(source, feature);
  // Written only when there is a source to name; an element without one is refused with the
  // message untouched.
  if (source && !valid)
    message =
      ZELMsgCatalog::BuildMessage("ZELSmModelInputError", "DependentInput", {ZELSpecNameOf(feature), ZELSpecNameOf(source)});
  const ZELSmReplaceRow* const row = FindRow(table, attribute);
  // Returns before anything is featurized, so an element that is already refused, or needs no
  // further check, creates no reference.
  if (!valid || !row) return S_OK;
  const ZELISpecObject_var judged = FeaturizeElement(element);
  try {
    // The row's own function replaces the interface check; the two are not combined.
    valid = judged && (row->accepts ? row->accepts(feature, judged) : AnswersAny(judged, row->accepted));
  }
  catch (const ZELError_var& reason) {
    valid = 0;
    message = reason->GetNLSDiagnostic();
  }
  // The reference was made only for this check. This stands after the catch, so it is removed
  // after a thrown refusal too.
  if (picked && judged) ZELGmoUtilitiesServices::RemoveBRep(judged);
  return S_OK;
}

HRESULT ZELSHMReplace::Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement,
                               const ZELBaseUnknown_var& oldElement)
{
  const ZELISpecObject_var feature(this), element = FeaturizeElement(newElement), old = oldElement;
  // A row with its own `store` takes over completely: nothing below runs, so aggregating the new
  // element and deleting the old one are up to that function.
  if (const ZELSmReplaceRow* const row = FindRow(table, attribute); row && row->store && element) {
    newElement = element;
    return row->store(feature, element);
  }
  const ZELISpecAttrAccess_var access = feature;
  ZELISpecAttrKey* const key = access ? access->GetAttrKey(attribute) : nullptr;
  if (!key || !element) return E_FAIL;

  // Searches a list from its end for the old element. In a list A, B, C with B as the old one,
  // place goes from 3 to 2 and stops. It is 0 for a single value, or when the old element is not
  // in the list.
  int place = access->GetKind(key) == ZELAttrKind::List ? access->GetListSize(key) : 0;
  while (place > 0 && access->GetSpecObject(key, place) != old) --place;
  ZELISpecObject_var held;
  // One element is given, so the first entry is the one to store. It is kept in `held`, as it need
  // not be the object passed in.
  const auto store = [&](const ZELListValZELISpecObject_var& own) { return access->SetSpecObject(key, held = own[1], place); };
  if (const HRESULT status = ZELMfGiveElements(feature, {element}, store); FAILED(status)) return status;
  ZELSmModelAggregationTools::AggregateFeatureOnFly(held, feature);
  // Follows the store, because until then the feature itself still refers to the old element.
  ZELMfDeleteUnused(old);
  newElement = held;
  return S_OK;
}

ZELISpecObject_var ZELSHMReplace::FeaturizeElement(const ZELBaseUnknown_var& element)
{
  // Tried first, so a feature comes back as itself and nothing is created. What is neither a
  // feature nor can be featurized gives null.
  if (const ZELISpecObject_var specification = element) return specification;
  const ZELIFeaturize_var picked = element;
  return picked ? picked->Featurize(MfPermanentBody) : nullptr;
}

HRESULT ZELSHMUdfExternalView::GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components,
                                                                  ZELListValZELISpecObject_var*& duplicates,
                                                                  ZELListValZELISpecObject_var*& parents, int mode, int depth,
                                                                  ZELListValZELBaseUnknown_var*& extra)
{
  const HRESULT status =
    ZELMmrUdfExternalViewAdapter::GetDuplicateComponentsAndExtParent(components, duplicates, parents, mode, depth, extra);
  // The base class fills the lists first; exclusions can only take away from what it found.
  if (FAILED(status) || !table) return status;
  for (const char* const attribute : table->excludedFromUserFeature) AddExclusion(attribute, parents, duplicates, 0);
  return status;
}

HRESULT ZELSHMUdfExternalView::AddExclusion(const ZELUnicodeString& attribute, ZELListValZELISpecObject_var* parents,
                                            ZELListValZELISpecObject_var*, int)
{
  if (!parents) return E_FAIL;
  // An attribute that holds a list has several links, and each one's object is taken out. The
  // duplicates stay as they are.
  for (const ZELSpecLink& input : ZELSpecGetLinks(ZELISpecObject_var(this)))
    if (input.attribute == attribute) parents->RemoveValue(input.object);
  return S_OK;
}
