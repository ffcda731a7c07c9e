/*
 * Exchanges the references that a feature holds, in a fixed order: check all elements, copy
 * foreign references, store, then drop old children and adopt new ones. A refused element ends it
 * before anything has changed, and a failed store before any child is touched.
 */
#include "mechanical/GivenElements.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"

namespace {

ZELListValZELISpecObject_var ReferencesOf(const ZELSpecObject_var& feature)
{
  ZELListValZELISpecObject_var references;
  for (const ZELSpecLink& link : ZELSpecGetLinks(feature))
    if (ZELIMfBRep_var(link.object)) references.Append(link.object);
  return references;
}

}

HRESULT ZELMfGiveElements(const ZELSpecObject_var& feature, const ZELListValZELISpecObject_var& given,
                          const std::function<HRESULT(const ZELListValZELISpecObject_var& own)>& store)
{
  if (!feature) return E_FAIL;
  const ZELIContainer_var part = feature->GetFeatContainer();
  for (const ZELISpecObject_var& element : given)
    if (part && element && element->GetFeatContainer() && element->GetFeatContainer() != part)
      return ZELError::GetReturn(0, ZELMake<ZELInputError>("OtherPart", "ZELMechanicalError",
                                                           std::vector{ZELSpecNameOf(feature), ZELSpecNameOf(element)}));

  // Has to be read before the store, as the links to dropped references are gone afterwards.
  const ZELListValZELISpecObject_var before = ReferencesOf(feature);
  ZELListValZELISpecObject_var own;
  for (const ZELISpecObject_var& element : given) {
    const ZELIMfBRep_var reference = element;
    const ZELISpecObject_var owner = reference ? element->GetFather() : nullptr;
    // A reference without a father, or already below this feature, goes in as it is.
    own.Append(owner && owner != feature ? reference->Copy() : element);
  }
  if (const HRESULT status = store(own); FAILED(status)) {
    // Only copies differ from what was given, so the caller's own references survive a failure.
    for (int position = 1; position <= own.Size(); ++position)
      if (own[position] != given[position]) ZELMfDeleteUnused(own[position]);
    return status;
  }

  // Read back from the links, so that children follow what the attributes hold now.
  const ZELListValZELISpecObject_var held = ReferencesOf(feature);
  for (const ZELISpecObject_var& reference : before)
    if (!held.Locate(reference) && reference->GetFather() == feature) feature->Remove(reference);
  for (const ZELISpecObject_var& reference : held)
    if (!reference->GetFather()) feature->Append(reference);
  return S_OK;
}

void ZELMfDeleteUnused(const ZELISpecObject_var& reference)
{
  if (reference && !reference->GetFather()) ZELGmoUtilitiesServices::RemoveBRep(reference);
}
