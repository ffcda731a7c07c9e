/*
 * Lays the folded walls into the flat pattern. Build reads the folded shape and has its faces and
 * then its lines laid, and the shape operator joins each folded body and its flat image with the
 * part. The shape journal is shared by all these steps: they record in it what each cell has
 * become, and later ones look up there which flat face came from which folded one. The check for
 * neighbours comes last, because it needs that record as well as the finished shape.
 */
#include "ZELJovDNewWallOnEdge/builds/FlatWalls.h"
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdgeFPShapeOperator.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "geometry/TopBoolean.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/MappingOperator.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

// The general message for walls that cannot be laid. Where a step brings a more exact error or
// status, that one is mostly passed on instead.
static constexpr char kNotLaid[] = "ZELJovNewWallOnEdgeError_ERR_0101";

// Gives the part as it comes into the feature, without the walls. The folded shape that Build
// reads holds the walls themselves.
ZELBody_var FlatWalls::GetFoldedPart() const
{
  ZELISpecObject_var before;
  ZELBody_var body;
  ZELISHMBaseComponent_var(specification)->GetResultIN(before, ZELMfView::Folded);
  ZELSmModelTools::GetBodyFromSpec(before, body);
  return body;
}

HRESULT FlatWalls::Build()
{
  ZELISpecObject_var holder;
  ZELBody_var folded;
  ZELISHMBaseComponent_var(specification)->GetShape(holder, ZELMfView::Folded);
  ZELSmModelTools::GetBodyFromSpec(holder, folded);
  if (!folded) return Fail(kNotLaid);
  // Whether the part was lengthened is not worked out again here. The folded shape carries it as
  // an attribute, and a missing attribute or mode 0 means no.
  const auto* const simplify = static_cast<ZELSHMSimplifyAttribute*>(folded->GetAttribute(ZELSHMSimplifyAttribute::GetId()));
  isLengthened = simplify && simplify->GetSimplifyMode() != 0;

  // LayFaces sets these maps up and WarnOfNeighbours reads them at the end, so they have to live
  // through the whole build.
  WallMaps maps(feature, folded, GetFoldedPart(), thickness);
  ZELJovWorkingBody foldedFaces, faces, foldedWires, wires;
  if (const HRESULT status = LayFaces(folded, maps, foldedFaces, faces); FAILED(status)) return status;
  if (const HRESULT status = LayWires(folded, foldedWires, wires); FAILED(status)) return status;
  shapeJournal->Tass();

  bool hasNoRadius = false, isMultiEdge = feature->IsMultiEdge();
  double radius = 0;
  // A radius below the resolution counts as none. If it cannot be read, the flag stays false.
  if (SUCCEEDED(feature->GetBendRadius(radius))) hasNoRadius = radius < resolution;
  const std::unique_ptr<ZELJovNewWallOnEdgeFPShapeOperator> join(ZELJovCreateNewWallOnEdgeFPShapeOperator(factory, ZELTopData(configuration)));
  join->SetWithBendAttribut(feature->IsWithBend());
  join->SetWallTangentAttribut(feature->IsTangentToSupport());
  join->SetFDShape(folded);
  // In each pair the folded body comes first and its laid image second. Both wire bodies stay
  // unset when the folded shape has no lines.
  join->SetFDandFPWireShapes(foldedWires, wires);
  join->SetFDandFPShellShapes(foldedFaces, faces);
  join->SetContainerBody(GetFoldedPart());
  join->SetTargetBody(part);
  join->SetMappingJournal(shapeJournal.get());
  if (isLengthened) join->SetSimplifyMode(kMergesFaces);
  join->SetNullRadiusOption(hasNoRadius);
  join->SetWOEPropagateAttribute(isMultiEdge);
  if (join->Run() != 0) return Fail(kNotLaid);
  // The shape has to be set before the check below, which asks it for the faces on both sides of
  // an edge.
  shape = join->GetResult();
  WarnOfNeighbours(folded, maps);
  return S_OK;
}

// Walls out of one opening can lie on each other in the pattern. There they have a face in common. Where they only touch, they have an edge in
// common and hang together there.
void FlatWalls::WarnOfNeighbours(const ZELBody_var& folded, const WallMaps& maps) const
{
  // From each flat face to the folded face it came from. The first one stays, so a second folded
  // face with the same image shows up as an overlap.
  std::map<ZELCell*, ZELCell*> laidFrom;
  std::map<std::pair<int, int>, ZELUnicodeString> warnings;                    // by the numbers of the edges
  const auto warn = [&](const char* message, ZELCell* face, ZELCell* other, const ZELMathPoint& place) {
    // The smaller number comes first, so edges 3 and 1 share a key with 1 and 3. The braces make
    // minmax return values; with two plain arguments it would return references to temporaries.
    const std::pair edges = std::minmax({FindEdgeUnder(feature, folded, other), FindEdgeUnder(feature, folded, face)});
    std::vector<ZELUnicodeString> details{std::to_string(edges.first), std::to_string(edges.second)};
    for (const double value : {place.x, place.y, place.z}) details.push_back(std::to_string(std::lround(value)));
    warnings.emplace(edges, ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, message, details));
  };
  for (const auto& [map, faces] : maps.GetLaidFaces())
    for (ZELCell* const face : faces) {
      ZELListPtrZELCell laid;
      ZELMfJournalToolsBox::FindNewCells(shapeJournal.get(), {face}, 2, laid);
      for (ZELCell* const image : laid) {
        const auto [other, isFirst] = laidFrom.emplace(image, face);
        // The same folded face may be met again with its own image, which is no overlap.
        if (!isFirst && other->second != face) warn("Cover_Warning_Message", face, other->second, PointOf(image));
      }
    }
  // Overlaps were noted first and a pair keeps its first message, so walls that lie on each other
  // are not reported again for a missing cut.
  for (const auto& [image, face] : laidFrom)
    for (ZELCell* const border : CellsOf(image, 1)) {
      ZELListPtrZELCell beside;
      const ZELMathPoint place = PointOf(border);
      // An edge no longer than the thickness leaves the list empty and gives no warning: at
      // thickness 2, one of 1.5 is passed over.
      if (ZELEdge_var(border)->GetLength() > thickness) border->GetBoundedCells(shape.Get(), beside);
      for (ZELCell* const other : beside)
        if (laidFrom.contains(other) && ZELMapContainer::NeedCut(image, other, place, thickness))
          warn("LacksCut_Warning_Message", face, laidFrom.at(other), place);
    }
  for (const auto& [edges, text] : warnings) Warn(text);
}

HRESULT FlatWalls::LayFaces(const ZELBody_var& folded, WallMaps& maps, ZELJovWorkingBody& faces, ZELJovWorkingBody& flat)
{
  // An error that the maps have set is kept. Only without one does the general message take its
  // place.
  if (const HRESULT status = maps.Create(); FAILED(status))
    return ZELError::ZELGetLastError(status) ? status : Fail(kNotLaid);
  ZELBody_var skins;
  ZELListPtrZELCell all = CellsOf(folded, 2);
  if (const HRESULT status = ZELSHMBaseBody(folded).CreateBody(all, skins); FAILED(status)) return status;
  faces = skins;

  const ZELTopData topData(configuration, shapeJournal.get());
  std::vector<ZELJovWorkingBody> pieces;
  ZELListPtrZELBody images;
  for (const auto& [map, cells] : maps.GetLaidFaces()) {
    ZELBody_var skin;
    if (FAILED(ZELSHMBaseBody(folded).CreateBody(cells, skin))) return Fail(kNotLaid);
    const ZELJovWorkingBody owned(skin);
    map->SetInput(skin);
    if (const HRESULT status = map->Run(topData); FAILED(status)) return status;
    pieces.emplace_back(map->GetImage(skin));
    if (!pieces.back()) return Fail(kNotLaid);
    // This list has mere pointers. The pieces hold the bodies until the join has run.
    images.Append(pieces.back().Get().Get());
  }
  if (images.Size() == 1) flat = std::move(pieces.front());
  else {
    const std::unique_ptr<ZELHybAssemble> join(ZELCreateTopAssemble(factory, topData, images));
    join->Run();
    flat = join->GetResult();
  }
  shapeJournal->Tass();
  // Each map learns its flat faces only now, since the join may have made the images anew. A
  // folded face without any image ends the build.
  for (const auto& [map, cells] : maps.GetLaidFaces())
    for (ZELCell* const face : cells) {
      ZELListPtrZELCell laid;
      ZELMfJournalToolsBox::FindNewCells(shapeJournal.get(), {face}, 2, laid);
      if (laid.Size() == 0) return Fail(kNotLaid);
      for (ZELCell* const image : laid) map->AddCell(image);
    }
  return S_OK;
}

// The lines that cut the part beside the bends go with the skin on which they lie.
HRESULT FlatWalls::LayWires(const ZELBody_var& folded, ZELJovWorkingBody& wires, ZELJovWorkingBody& flat)
{
  ZELListPtrZELCell lines, laid;
  // Domains count from 1, and those that are no wires give null and are passed over.
  for (int position = 1; position <= folded->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = folded->GetDomain(position)) wire->GetAllCells(lines, 1);
  ZELBody_var drawn;
  // Without lines there is nothing to lay, which is a success with both bodies unset.
  if (lines.Size() == 0) return S_OK;
  if (const HRESULT status = ZELSHMBaseBody(folded).CreateBody(lines, drawn); FAILED(status)) return status;
  wires = drawn;

  ZELSHMMappingOperator lay(factory, ZELTopData(configuration, shapeJournal.get()), drawn);
  lay.SetFeature(specification);
  lay.SetKind(ZELSHMMappingOperator::Wires);
  lay.SetReferenceBody(GetFoldedPart());
  lay.Run();
  flat = lay.GetResult();
  if (flat) flat->GetAllCells(laid, 1);
  // A line may be split when it is laid, so two lines may become three. Fewer images than lines
  // mean that one was lost, and a null result counts as none.
  return laid.Size() >= lines.Size() ? S_OK : Fail(kNotLaid);
}
