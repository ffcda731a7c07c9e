#include "sheet-metal-geometry/FeatureFaces.h"
#include "geometry/DomainIndex.h"
#include "mechanical/DomainNames.h"
#include "mechanical/ZELMfGNServices.h"
#include <map>

namespace {

void AppendOnce(ZELListPtrZELFace& faces, ZELFace* face)
{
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

// Tells of each face in the reference what kind it was in the feature's own result. A plate may have thousands of sides: only the names of its
// skins are looked up.
template <class Action> HRESULT ZELSmRetrieveFeatureFaces::ForSkinsAsMade(const ZELISpecObject_var& ownResult, const Action& act) const
{
  ZELMfScope *own = nullptr, *scope = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(ownResult, own); FAILED(status)) return status;
  if (const HRESULT status = ZELMfGNServices::GetScope(reference, scope); FAILED(status)) return status;
  std::map<int, std::pair<const ZELMfName*, ZELSmFaceType>> skins;             // by the name's age
  for (int position = 1; position <= own->GetBody()->GetNumberOfDomains(); ++position) {
    const ZELDomain_var sheet = own->GetBody()->GetDomain(position);
    const DomainNames& names = *DomainNames::Of(sheet);
    for (ZELCell* const face : sheet->GetIndex().GetCells(2))
      if (const ZELSmFaceType kind = SheetSkins::GetKind(face); kind != ZELSmSideFace)
        for (const ZELMfName* const name : names.GetOwn(*face))
          if (name->GetFeature() == feature) skins.try_emplace(name->GetAge(), name, kind);
  }
  for (const auto& [age, skin] : skins) {
    const auto& [name, kind] = skin;
    ZELListPtrZELCell faces;
    scope->GetCells(name, faces);
    for (ZELCell* const face : faces) act(kind, ZELFace_var(face).Get());
  }
  return S_OK;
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
