#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELIJov_SheetMetal_Part)

// What other products ask of a part.
class ZEL_EXPORT ZELIJov_SheetMetal_Part : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_SheetMetal_Part, "6F8A8C08-E0A5-47CE-A29F-E073CC7F3B0C")
public:
  // One skin of the flat pattern.
  virtual HRESULT GetUnfoldedFaces(const ZELBaseUnknown_var& unread, ZELListPtrZELFace& faces) { return E_NOTIMPL; }
};

// 1 when the feature's part has a flat pattern, 0 when it has none, and 0x80004005 when the object belongs to no part.
extern "C" ZEL_EXPORT int ZELJov_Is_A_SheetMetal_Part_SM2(const ZELBaseUnknown* feature);
