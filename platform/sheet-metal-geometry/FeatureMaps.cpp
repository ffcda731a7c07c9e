/*
 * Gives a sheet metal feature access to the fold maps that are attached to the faces of its flat
 * body. GetMap goes from a face, flat or folded, to its map, and GetMapAndSide adds the skin.
 * Reset, GetGraph and Update work on the flat body that GetFlatFaces fetches anew each time, so
 * nothing is stored here.
 */
#include "geometry/ZELBody.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

namespace {

// The maps of a feature's faces are bound to the faces of its flat shape, and follow them into the flat part.
class FeatureMaps : public virtual ZELISHMTransformation
{
public:
  HRESULT CreateMap(const char* kind, ZELIMapTransformation_var& map) override { return ZELMapContainer().CreateMap(kind, map); }
  HRESULT GetMap(ZELIn<ZELCell>, ZELIMapTransformation_var&) override;
  HRESULT GetMapAndSide(ZELIn<ZELCell>, ZELIMapTransformation_var&, int& side) override;
  HRESULT Reset() override;
  // Makes a new sheet at each call, whereas GetGraph looks for the one that the maps already
  // belong to.
  HRESULT GetRoot(ZELIMapGraph_var& sheet) override { return ZELMapContainer().GetGraph(sheet); }
  HRESULT GetGraph(ZELIMapGraph_var&) override;
  HRESULT Update(const ZELListValZELIMapTransformation_var&) override;

private:
  HRESULT GetFlatFaces(ZELListPtrZELCell&);
};

}

ZEL_FORWARDING(ZELISHMTransformation, FeatureMaps, "SHM_NewRoot")

HRESULT FeatureMaps::GetMap(ZELIn<ZELCell> face, ZELIMapTransformation_var& map)
{
  map = nullptr;
  if (!face) return E_FAIL;
  ZELListValZELIMapTransformation_var own;
  ZELMapContainer().GetMapObjects(face, own);
  if (own.Size()) {
    // These lists count from 1, so this is the first map of the face.
    map = own[1];
    return S_OK;
  }

  // A folded face leads to its flat one: of the feature's own shape, else of the part before it.
  const ZELISHMBaseComponent_var feature(this);
  if (!feature) return E_FAIL;
  ZELISpecObject_var shape, flatShape, input, flatInput;
  feature->GetShape(shape, ZELMfView::Folded);
  feature->GetShape(flatShape, ZELMfView::Flat);
  feature->GetResultIN(input, ZELMfView::Folded);
  feature->GetResultIN(flatInput, ZELMfView::Flat);
  // The own shape goes first, because the part before the feature would only give the map of an
  // earlier one. A pair without either of its shapes leaves no counterparts and so no map.
  for (const auto& [folded, flat] : {std::pair(shape, flatShape), {input, flatInput}}) {
    ZELListPtrZELCell counterparts;
    if (folded && flat) ZELMfBRepServices::GetCellsOfSameLabel(face, folded, flat, counterparts);
    if ((map = ZELMapContainer::FindLaid(face, counterparts).map)) return S_OK;
  }
  // The face has no map of its own, as was seen above, but FindLaid also asks the faces linked
  // with it.
  map = ZELMapContainer::FindLaid(face, {face}).map;
  return map ? S_OK : E_FAIL;
}

HRESULT FeatureMaps::GetMapAndSide(ZELIn<ZELCell> face, ZELIMapTransformation_var& map, int& side)
{
  side = 0;
  if (const HRESULT status = GetMap(face, map); FAILED(status)) return status;
  const ZELSmFaceType kind = SheetSkins::GetKind(face);
  // 1 stands for the first skin, -1 for the second, and 0 for a side face.
  if (kind != ZELSmSideFace) side = kind == ZELSmFirstSkin ? 1 : -1;
  return S_OK;
}

HRESULT FeatureMaps::GetFlatFaces(ZELListPtrZELCell& faces)
{
  const ZELISHMBaseComponent_var feature(this);
  ZELISpecObject_var shape;
  ZELBody_var body;
  if (feature) feature->GetShape(shape, ZELMfView::Flat);
  ZELSmModelTools::GetBodyFromSpec(shape, body);
  return body ? body->GetAllCells(faces, 2) : E_FAIL;
}

HRESULT FeatureMaps::Reset()
{
  ZELListPtrZELCell faces;
  // The status may be ignored: without a body the list stays empty and the loop does nothing.
  GetFlatFaces(faces);
  for (ZELCell* const face : faces) ZELMapContainer::Unbind(face);
  return S_OK;
}

HRESULT FeatureMaps::GetGraph(ZELIMapGraph_var& sheet)
{
  sheet = nullptr;
  ZELListPtrZELCell faces;
  GetFlatFaces(faces);
  for (ZELCell* const face : faces) {
    const ZELIMapTransformation_var map = ZELMapContainer::FindLaid(face, {face}).map;
    // A map that belongs to no sheet is passed over, and the search goes on with the next face.
    if (map && SUCCEEDED(map->GetGraph(sheet))) return S_OK;
  }
  return E_FAIL;
}

HRESULT FeatureMaps::Update(const ZELListValZELIMapTransformation_var& maps)
{
  ZELIMapGraph_var sheet;
  // Without a sheet there is nothing to record into, and that is not a failure.
  return SUCCEEDED(GetGraph(sheet)) ? sheet->Record(maps) : S_OK;
}
