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

  // A later bend may exchange the skins of a wall, because both its walls get the same. These go by what the faces were in the
  // feature's own result: the faces that were of this kind, with those of the other skin, and whether the skins were exchanged.
  HRESULT GetFacesWithTypeInFeatureLevel(const ZELISpecObject_var& ownResult, ZELSmFaceType, ZELListPtrZELFace& ofType,
                                         ZELListPtrZELFace& facing) const;
  HRESULT IsTopBottomChange(const ZELISpecObject_var& ownResult, bool& changed) const;

private:
  template <class Action> HRESULT ForSkinsAsMade(const ZELISpecObject_var& ownResult, const Action&) const;

  ZELISpecObject_var feature, reference;
};
