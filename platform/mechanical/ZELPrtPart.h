#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIPartRequest)
ZEL_DECLARE(ZELIPrtPart)
ZEL_DECLARE(ZELIPrtProceduralView)

class ZEL_EXPORT ZELIPrtPart : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPrtPart)
public:
  // A new shape feature comes right behind the shape feature that was current last. Sets and sketches can be current too.
  virtual ZELISpecObject_var GetCurrentFeature() { return {}; }
  virtual HRESULT SetCurrentFeature(const ZELISpecObject_var&) { return E_NOTIMPL; }

  virtual ZELISpecObject_var GetMainTool() { return {}; }  // keeps the part's features in order

  // The sheet-metal parameters to which the next feature belongs that `ZELIPrtProceduralView` inserts.
  virtual HRESULT SetSheetMetalParameters(const ZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIPartRequest : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPartRequest)
public:
  // The tool that has results in the view. There is none in the flat view before a feature has a flat result.
  virtual HRESULT GetTool(const ZELUnicodeString& view, ZELISpecObject_var& tool) { return E_NOTIMPL; }
};

// Answered by every object of a part: puts it into the tree.
class ZEL_EXPORT ZELIPrtProceduralView : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPrtProceduralView)
public:
  // Into the set, or else the reference's father, right before the reference; without either at the current feature. The position
  // selects nothing.
  virtual HRESULT Insert(const ZELIDescendants_var& set, int position, const ZELISpecObject_var& reference) { return E_NOTIMPL; }
};
