#pragma once
#include "document/ZELSpecExtensions.h"
#include <functional>

// What can take the place of an input of a feature.
struct ZELSmReplaceRow
{
  const char* attribute;
  bool replaceable;
  std::vector<const ZELIID*> accepted;                     // interfaces; the new element answers one of them
  std::vector<const ZELIID*> searched = {};                // the last object that the user picked answers one of them

  // What else the feature has to say of an element, and how it takes it. It refuses by `false`, or by throwing the reason. Without them
  // it takes what is accepted, into the attribute.
  std::function<bool(const ZELISpecObject_var& feature, const ZELISpecObject_var& element)> accepts = {};
  std::function<HRESULT(const ZELISpecObject_var& feature, const ZELISpecObject_var& element)> store = {};
};

// A feature gives one table to the classes below, which answer the questions of a replacement from it. Where a feature has no table
// or the table no row, the answers are the usual ones.
struct ZEL_EXPORT ZELSmReplaceTable
{
  std::vector<ZELSmReplaceRow> rows;
  std::vector<const char*> excludedFromUserFeature = {};   // attributes for which a user-defined feature does not ask

  const ZELSmReplaceRow* Find(const ZELUnicodeString& attribute) const;        // null when it has none
};

// Usually every attribute that holds features is replaceable; with a table, those that it names.
class ZEL_EXPORT ZELSHMReplaceAbility : public virtual ZELIReplacable
{
public:
  explicit ZELSHMReplaceAbility(const ZELSmReplaceTable* inputs = nullptr) : table(inputs) {}
  HRESULT IsAttributeReplaceable(const ZELUnicodeString& attribute, const ZELBaseUnknown_var&, int& replaceable) override;

private:
  const ZELSmReplaceTable* table;
};

class ZEL_EXPORT ZELSHMReplaceAttrBehavior : public virtual ZELIAttrBehavior
{
public:
  explicit ZELSHMReplaceAttrBehavior(const ZELSmReplaceTable* inputs = nullptr) : table(inputs) {}

  // Fails without a row.
  HRESULT GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** alternatives) override;

private:
  const ZELSmReplaceTable* table;
};

class ZEL_EXPORT ZELSHMReplaceUI : public virtual ZELIReplaceUI
{
public:
  explicit ZELSHMReplaceUI(const ZELSmReplaceTable* inputs = nullptr) : table(inputs) {}

  // The last object of the path that answers one of the searched interfaces; usually the last feature.
  HRESULT FindValidElementForReplace(const ZELUnicodeString& attribute, const ZELPathElement* path, const ZELBaseUnknown* picked,
                                     ZELBaseUnknown*& found) override;

protected:
  HRESULT FindValidElementForReplace(const ZELIID&, const ZELUnicodeString& attribute, const ZELPathElement* path,
                                     const ZELBaseUnknown* picked, ZELBaseUnknown*& found);

private:
  const ZELSmReplaceTable* table;
};

class ZEL_EXPORT ZELSHMReplace : public ZELSpecReplaceExt
{
public:
  explicit ZELSHMReplace(const ZELSmReplaceTable* inputs = nullptr) : table(inputs) {}

  // Everything is valid but the feature itself, what depends on it, and what it refuses.
  HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, ZELUnicodeString& message,
                                   int& valid, const ZELBaseUnknown_var& context) override;

  // Writes the element into the attribute, in a list at the place of the old one.
  HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& oldElement) override;

protected:
  // A feature as it is; a picked face or edge as a reference that lasts.
  ZELISpecObject_var FeaturizeElement(const ZELBaseUnknown_var&);

  HRESULT Remove_AdditionnalSolid_On_ResultOUTAttr_On_All_FeatForTopoStorage() { return S_OK; }        // results hold nothing else

private:
  const ZELSmReplaceTable* table;
};

class ZEL_EXPORT ZELSHMUdfExternalView : public ZELMmrUdfExternalViewAdapter
{
public:
  explicit ZELSHMUdfExternalView(const ZELSmReplaceTable* inputs = nullptr) : table(inputs) {}
  HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                             ZELListValZELISpecObject_var*& parents, int, int,
                                             ZELListValZELBaseUnknown_var*& extra) override;

protected:
  // Takes what the attribute holds out of the parents.
  HRESULT AddExclusion(const ZELUnicodeString& attribute, ZELListValZELISpecObject_var* parents,
                       ZELListValZELISpecObject_var* duplicates, int);

private:
  const ZELSmReplaceTable* table;
};
