/*
 * Locks the inputs of features that a bend owns. Two classes turn replacement down at each step,
 * from the question whether an attribute can be replaced to the replacement itself, so a caller
 * that skips the questions is still refused. The third keeps the extra list out of what a
 * user-defined feature is told to duplicate.
 */
#pragma once
#include "sheet-metal/ReplaceFamily.h"

// What a bend owns takes its inputs from the bend: a designer replaces them there.
class FixedReplaceAbility : public ZELSHMReplaceAbility
{
public:
  HRESULT IsAttributeReplaceable(const ZELUnicodeString&, const ZELBaseUnknown_var&, int& replaceable) override
  {
    replaceable = 0;
    return E_FAIL;
  }
};

class FixedReplace : public ZELSHMReplace
{
public:
  // The question itself succeeds and the answer is no, hence S_OK with valid at 0. Replace, which
  // would have to act, fails.
  HRESULT IsElementValidForReplace(const ZELUnicodeString&, const ZELBaseUnknown_var&, ZELUnicodeString&, int& valid,
                                   const ZELBaseUnknown_var&) override
  {
    valid = 0;
    return S_OK;
  }
  HRESULT Replace(const ZELUnicodeString&, ZELBaseUnknown_var&, const ZELBaseUnknown_var&) override { return E_FAIL; }
};

// A user-defined feature does not ask for the table's excluded attributes.
class FixedExternalView : public ZELSHMUdfExternalView
{
public:
  using ZELSHMUdfExternalView::ZELSHMUdfExternalView;
  HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                             ZELListValZELISpecObject_var*& parents, int mode, int depth,
                                             ZELListValZELBaseUnknown_var*& extra) override
  {
    // The base class does the work and its status is returned unchanged; only the extra list is
    // withheld, even when the call failed.
    const HRESULT status = ZELSHMUdfExternalView::GetDuplicateComponentsAndExtParent(components, duplicates, parents, mode, depth, extra);
    extra = nullptr;
    return status;
  }
};
