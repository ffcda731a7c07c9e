/*
 * Follows faces by their names between the skin a feature starts from and the sheet it makes,
 * backwards to the ancestors or forwards to the descendants. Each direction needs the scopes of
 * both objects and ends in AppendFaces, which turns names into faces.
 */
#include "foundation/src/SkinFaces.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfScope.h"

static void AppendFaces(const ZELListPtrZELMfName& names, ZELMfScope* scope, ZELListPtrZELCell& faces)
{
  ZELListPtrZELCell cells;
  for (ZELMfName* const name : names) ZELMfGNServices::GetAssociatedObject(name, scope, cells);
  // Names can lead to cells other than faces, and several names to one face. Keeping distinct
  // faces only lets ZELJovFindInSkin take a count of one as a unique answer.
  for (ZELCell* const cell : cells)
    if (cell->GetDimension() == 2 && !faces.Locate(cell)) faces.Append(cell);
}

ZELFace_var ZELJovFindInSkin(const ZELISpecObject_var& shape, const ZELISpecObject_var& context, ZELIn<ZELCell> face)
{
  ZELMfScope *skin = nullptr, *result = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(shape, skin)) || FAILED(ZELMfGNServices::GetScope(context, result))) return nullptr;
  ZELListPtrZELMfName names, ancestors;
  ZELListPtrZELCell faces;
  result->GetNames(face, names);
  for (ZELMfName* const name : names) ZELMfGNServices::GetAncestors(name, skin, 1, ancestors);
  AppendFaces(ancestors, skin, faces);
  return faces.Size() == 1 ? ZELFace_var(faces[1]) : nullptr;
}

void ZELJovAppendSides(const ZELISpecObject_var& shape, ZELIn<ZELCell> face, const ZELISpecObject_var& result, ZELListPtrZELCell& sides)
{
  // Without either scope the list stays as the caller gave it; otherwise faces are added to it.
  ZELMfScope *skin = nullptr, *sheet = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(shape, skin)) || FAILED(ZELMfGNServices::GetScope(result, sheet))) return;
  ZELListPtrZELMfName names, descendants;
  skin->GetNames(face, names);
  for (ZELMfName* const name : names) ZELMfGNServices::UnGroup(name, sheet, 0, descendants);
  AppendFaces(descendants, sheet, sides);
}
