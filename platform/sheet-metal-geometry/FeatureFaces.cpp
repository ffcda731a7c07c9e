#include "sheet-metal-geometry/FeatureFaces.h"
#include "mechanical/ZELMfGNServices.h"

namespace {

void AppendOnce(ZELListPtrZELFace& faces, ZELFace* face)
{
  if (!faces.Locate(face)) faces.Append(face);
}

}

template <class Action> HRESULT ZELSmRetrieveFeatureFaces::ForFaces(const Action& act) const
{
  ZELMfScope* scope = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(reference, scope); FAILED(status)) return status;
  ZELListPtrZELMfName names;
  scope->GetNamesBy(feature, names);
  for (const ZELMfName* const name : names) {
    if (name->GetDimension() != 2) continue;
    ZELListPtrZELCell cells;
    scope->GetCells(name, cells);
    for (ZELCell* const cell : cells) act(*name, ZELFace_var(cell).Get());
  }
  return S_OK;
}

HRESULT ZELSmRetrieveFeatureFaces::GetTopBottomFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first) const
{
  ZELListPtrZELFace sides;
  return GetAllFacesInReference(second, first, sides);
}

HRESULT ZELSmRetrieveFeatureFaces::GetAllFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first,
                                                          ZELListPtrZELFace& sides) const
{
  return ForFaces([&](const ZELMfName&, ZELFace* face) {
    const ZELSmFaceType kind = SheetSkins::GetKind(*face);
    AppendOnce(kind == ZELSmSecondSkin ? second : kind == ZELSmFirstSkin ? first : sides, face);
  });
}

// Tells of each face in the reference what kind it was in the feature's own result.
template <class Action> HRESULT ZELSmRetrieveFeatureFaces::ForSkinsAsMade(const ZELISpecObject_var& ownResult, const Action& act) const
{
  ZELMfScope* own = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(ownResult, own); FAILED(status)) return status;
  return ForFaces([&](const ZELMfName& name, ZELFace* face) {
    ZELListPtrZELCell made;
    own->GetCells(&name, made);
    const ZELSmFaceType kind = made.Size() ? SheetSkins::GetKind(made[1]) : ZELSmSideFace;
    if (kind != ZELSmSideFace) act(kind, face);
  });
}

HRESULT ZELSmRetrieveFeatureFaces::GetFacesWithTypeInFeatureLevel(const ZELISpecObject_var& ownResult, ZELSmFaceType type,
                                                                  ZELListPtrZELFace& ofType, ZELListPtrZELFace& facing) const
{
  return ForSkinsAsMade(ownResult, [&](ZELSmFaceType kind, ZELFace* face) { AppendOnce(kind == type ? ofType : facing, face); });
}

HRESULT ZELSmRetrieveFeatureFaces::IsTopBottomChange(const ZELISpecObject_var& ownResult, bool& changed) const
{
  changed = false;
  return ForSkinsAsMade(ownResult, [&](ZELSmFaceType kind, ZELFace* face) { changed = changed || SheetSkins::GetKind(*face) != kind; });
}
