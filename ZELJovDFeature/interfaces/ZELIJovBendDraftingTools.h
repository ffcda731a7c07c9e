#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELIJovBendDraftingTools)
ZEL_DECLARE(ZELISpecObject)
class ZELMathPoint;

// What drawings show of a bend. It is looked up in the part as it is after the reference feature.
class ZEL_EXPORT ZELIJovBendDraftingTools : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovBendDraftingTools)
public:
  virtual HRESULT GetBendAxisFD(const ZELISpecObject_var& reference, ZELMathPoint& start, ZELMathPoint& end) { return E_NOTIMPL; }

  // The faces of the bend and of its two supports on one side of the sheet, folded and flat.
  virtual HRESULT GetFaces(const ZELISpecObject_var& reference, ZELListPtrZELCell& bendFD, ZELListPtrZELCell& support1FD,
                           ZELListPtrZELCell& support2FD, ZELListPtrZELCell& bendFP, ZELListPtrZELCell& support1FP,
                           ZELListPtrZELCell& support2FP) { return E_NOTIMPL; }

  // The same right after the bend.
  virtual HRESULT GetFaces(ZELListPtrZELCell& bendFD, ZELListPtrZELCell& support1FD, ZELListPtrZELCell& support2FD,
                           ZELListPtrZELCell& bendFP, ZELListPtrZELCell& support1FP, ZELListPtrZELCell& support2FP) { return E_NOTIMPL; }
};
