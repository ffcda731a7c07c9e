#include "sheet-metal-geometry/FeatureFaces.h"
#include "mechanical/ZELMfGNServices.h"

HRESULT ZELSmRetrieveFeatureFaces::GetTopBottomFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first) const
{
  ZELListPtrZELFace sides;
  return GetAllFacesInReference(second, first, sides);
}

HRESULT ZELSmRetrieveFeatureFaces::GetAllFacesInReference(ZELListPtrZELFace& second, ZELListPtrZELFace& first, ZELListPtrZELFace& sides) const
{
  ZELMfScope* scope = nullptr;
  if (const HRESULT status = ZELMfGNServices::GetScope(reference, scope); FAILED(status)) return status;
  ZELListPtrZELMfName names;
  scope->GetNames(names);
  for (const ZELMfName* const name : names) {
    if (name->GetDimension() != 2 || name->GetFeature() != feature) continue;
    ZELListPtrZELCell cells;
    scope->GetCells(name, cells);
    for (ZELCell* const cell : cells) {
      const ZELSmFaceType kind = SheetSkins::GetKind(cell);
      ZELListPtrZELFace& faces = kind == ZELSmSecondSkin ? second : kind == ZELSmFirstSkin ? first : sides;
      ZELFace* const face = ZELFace_var(cell).Get();
      if (!faces.Locate(face)) faces.Append(face);
    }
  }
  return S_OK;
}
