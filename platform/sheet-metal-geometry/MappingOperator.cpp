/*
 * Lays a folded body flat piece by piece. RunOperator asks FindMap for the map of each cell,
 * gathers the cells by map, runs each map once on a temporary body of its cells and assembles the
 * images into one result. The feature, the kind and, for wires, the reference body have to be set
 * before the run.
 */
#include "sheet-metal-geometry/MappingOperator.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetWrappers.h"

ZELSHMMappingOperator::ZELSHMMappingOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> folded) :
  ZELSmInternalTopoOperator(factory, topData), body(folded.Get()) {}

ZELIMapTransformation_var ZELSHMMappingOperator::FindMap(ZELCell& cell) const
{
  const ZELISHMTransformation_var maps = feature;
  ZELListPtrZELCell faces;
  if (kind == Shells) faces.Append(&cell);
  else ZELSHMEdge(cell).GetFaces(reference, ZELSmFirstSkin | ZELSmSecondSkin, faces);
  // The first face with a map decides, so an edge between two mapped faces follows the one listed
  // first.
  for (ZELCell* const face : faces) {
    ZELIMapTransformation_var map;
    if (maps && SUCCEEDED(maps->GetMap(face, map)) && map) return map;
  }
  return nullptr;
}

int ZELSHMMappingOperator::RunOperator()
{
  // The cells of one map are laid together, so that they stay connected.
  std::vector<std::pair<ZELIMapTransformation_var, ZELListPtrZELCell>> groups;
  ZELListPtrZELCell cells;
  body->GetAllCells(cells, kind == Shells ? 2 : 1);
  for (ZELCell* const cell : cells) {
    const ZELIMapTransformation_var map = FindMap(*cell);
    if (!map) continue;
    auto group = std::ranges::find(groups, map, &decltype(groups)::value_type::first);
    // Inserting may move the storage, so the iterator is taken anew from the return value.
    if (group == groups.end()) group = groups.insert(group, {map, {}});
    group->second.Append(cell);
  }

  ZELListValZELBody_var pieces;
  ZELListPtrZELBody images;
  for (const auto& [map, members] : groups) {
    ZELBody_var piece;
    ZELSHMBaseBody(body).CreateBody(members, piece);
    map->SetInput(piece);
    map->Run(GetTopData());
    const ZELBody_var image = map->GetImage(piece);
    GetFactory()->Remove(piece);
    if (!image) continue;
    // This list holds the references that keep the images alive, as the other one has only plain
    // pointers.
    pieces.Append(image);
    images.Append(image.Get());
  }
  if (images.Size() == 0) return 0;
  if (images.Size() == 1) {
    // A lone image is itself the result, so unlike those assembled below it must not be removed.
    SetResult(images[1]);
    return 0;
  }
  const std::unique_ptr<ZELHybAssemble> assemble(ZELCreateTopAssemble(GetFactory(), GetTopData(), images));
  assemble->Run();
  SetResult(assemble->GetResult());
  for (ZELBody* const image : images) GetFactory()->Remove(image);
  return 0;
}

ZELSHMMappingOperator* ZELCreateSHMMappingOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> folded)
{
  return factory && folded ? new ZELSHMMappingOperator(factory, topData, folded) : nullptr;
}
