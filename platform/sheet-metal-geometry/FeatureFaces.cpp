/*
 * Finds the faces of one feature in another's result through the names that both scopes share, and
 * sorts them by skin. One way judges each face as it is in the reference now; the other,
 * ForSkinsAsMade, takes the kind from the feature's own result and hands it to an action together
 * with the face in the reference. The lists are appended to, not cleared.
 */
#include "sheet-metal-geometry/FeatureFaces.h"
#include "mechanical/ZELMfGNServices.h"

namespace {

void AppendOnce(ZELListPtrZELFace& faces, ZELFace* face)
{
  // Several names may lead to the same face.
  if (!faces.Locate(face)) faces.Append(face);
}

}

HRESULT ZELSmRetrieveFeatureFaces::GetTopBottomFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first) const
{
  ZELListPtrZELFace sides;
  return GetAllFacesInReference(second, first, sides);
}

HRESULT ZELSmRetrieveFeatureFaces::GetAllFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first,
                                                          ZELListPtrZELFace& sides) const
{
  ZELMfScope* scope = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(reference, scope); FAILED(status)) return status;
  ZELListPtrZELMfName names;
  scope->GetNamesBy(feature, names);
  for (const ZELMfName* const name : names) {
    // Names of edges and vertices are passed over; only faces have a skin.
    if (name->GetDimension() != 2) continue;
    ZELListPtrZELCell faces;
    scope->GetCells(name, faces);
    for (ZELCell* const face : faces) {
      const ZELSmFaceType kind = SheetSkins::GetKind(face);
      AppendOnce(kind == ZELSmSecondSkin ? second : kind == ZELSmFirstSkin ? first : sides, ZELFace_var(face).Get());
    }
  }
  return S_OK;
}

// Tells of each face in the reference what kind it was in the feature's own result.
template <class Action> HRESULT ZELSmRetrieveFeatureFaces::ForSkinsAsMade(const ZELISpecObject_var& ownResult, const Action& act) const
{
  ZELMfScope *own = nullptr, *scope = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(ownResult, own); FAILED(status)) return status;
  if (const HRESULT status = ZELMfGNServices::GetScope(reference, scope); FAILED(status)) return status;
  ZELListPtrZELMfName names;
  scope->GetNamesBy(feature, names);
  for (const ZELMfName* const name : names) {
    if (name->GetDimension() != 2) continue;
    ZELListPtrZELCell made, faces;
    own->GetCells(name, made);
    // One skin face speaks for the whole name: its kind is told of all the faces that the name has
    // in the reference. A name with only side faces, or none, in the own result is left out.
    const auto skin = std::ranges::find_if(made, [](ZELCell* face) { return SheetSkins::GetKind(face) != ZELSmSideFace; });
    if (skin == made.end()) continue;
    scope->GetCells(name, faces);
    for (ZELCell* const face : faces) act(SheetSkins::GetKind(*skin), ZELFace_var(face).Get());
  }
  return S_OK;
}

HRESULT ZELSmRetrieveFeatureFaces::GetFacesWithTypeInFeatureLevel(const ZELISpecObject_var& ownResult, ZELSmFaceType type,
                                                                  ZELListPtrZELFace& ofType, ZELListPtrZELFace& facing) const
{
  // Side faces do not get here, so whatever is not of the asked skin belongs to the opposite one.
  return ForSkinsAsMade(ownResult, [&](ZELSmFaceType kind, ZELFace* face) { AppendOnce(kind == type ? ofType : facing, face); });
}

HRESULT ZELSmRetrieveFeatureFaces::IsTopBottomChange(const ZELISpecObject_var& ownResult, bool& changed) const
{
  changed = false;
  // One differing face is enough. If a face was made as first skin and is second skin now, the
  // answer is true, whatever follows.
  return ForSkinsAsMade(ownResult, [&](ZELSmFaceType kind, ZELFace* face) { changed = changed || SheetSkins::GetKind(*face) != kind; });
}
