#pragma once
#include "document/ZELSpecObject.h"
#include "sheet-metal-geometry/SheetSkins.h"

// The faces that a feature has made in the result of another one, found by their names.
class ZEL_EXPORT ZELSmRetrieveFeatureFaces
{
public:
  ZELSmRetrieveFeatureFaces(const ZELISpecObject_var& madeBy, const ZELISpecObject_var& inResult) : feature(madeBy), reference(inResult) {}

  // Of the second skin, then of the first.
  HRESULT GetTopBottomFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first) const;
  HRESULT GetAllFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first, ZELListPtrZELFace& sides) const;

private:
  ZELISpecObject_var feature, reference;
};
