/*
 * Lays the strip of a bend flat against the wall that stays and shifts the sheet of the other wall
 * to the strip's far end. The transformation of the fixed wall's map is the strip's entry; the
 * strip's map turns it into an exit, which places the moved sheet and the wires on it. The walls
 * are placed first, then the strip and wires are laid, and last the cutting edges are looked up in
 * the journal and given a shell of the skin, so the steps cannot change places. What cannot be
 * placed ends in a thrown error.
 */
#include "sheet-metal-geometry/UnfoldBody.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/BendMaps.h"
#include "sheet-metal-geometry/MapTools.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <BRepClass_FaceClassifier.hxx>
#include <TopoDS.hxx>

namespace {

// The bend knows these errors by their keys and puts them into its own words.
enum class Failure
{
  NoPlace = 901,
  MissedWall = 902,
  NegativeRadius = 903
};

// The number becomes part of the message key, so NoPlace gives ZELSmModelInternalError_ERR_0901;
// renumbering a failure changes the key that the bend looks for.
[[noreturn]] void Throw(Failure failure, const std::vector<double>& millimetres = {})
{
  const ZELUnicodeString key = "ZELSmModelInternalError_ERR_0" + std::to_string(static_cast<int>(failure));
  ZELError::Throw(ZELMake<ZELSmModelInternalError>(key, "ZELSmModelInternalError", InWords(millimetres)));
}

// Measures to the surface and takes no heed of the face's borders. A failed projection counts as
// infinitely far, so such a face is not taken for the nearest.
double DistanceToSurface(const ZELFace& face, const ZELMathPoint& point)
{
  const ZELSurface_var surface = face.GetSurface();
  ZELSurParam place;
  ZELMathPoint nearest;
  if (FAILED(surface->ProjectParam(point, place))) return ZELMathInfinite;
  surface->Evaluate(place, nearest);
  return nearest.DistanceTo(point);
}

// Of the whole edge: one that runs along a wall may cross the plane of the other. A bend may also stand on another bend.
double DistanceToSurfaces(const ZELListPtrZELCell& faces, const ZELCell& edge)
{
  // Slot 0 is for the point of the edge itself, the slots from 1 on for its vertices. The farthest
  // point counts for each face, then the nearest face: ends at 0 and 5 from a wall give 5. Without
  // faces the answer is infinite.
  const ZELListPtrZELCell vertices = CellsOf(&edge, 0);
  std::vector<ZELMathPoint> points(1 + vertices.Size());
  edge.GetPoint(points[0]);
  for (int position = 1; position <= vertices.Size(); ++position) vertices[position]->GetPoint(points[position]);
  double least = ZELMathInfinite;
  for (ZELCell* const face : faces) {
    double farthest = 0;
    for (const ZELMathPoint& point : points) farthest = std::max(farthest, DistanceToSurface(*ZELFace_var(face), point));
    least = std::min(least, farthest);
  }
  return least;
}

// Unlike the distances above, this heeds the borders of the face. A point on the border counts as
// on it.
bool IsOn(const ZELListPtrZELCell& faces, const ZELCell& edge)
{
  ZELMathPoint middle;
  edge.GetPoint(middle);
  return std::ranges::any_of(faces, [&](const ZELCell* face) {
    return BRepClass_FaceClassifier(TopoDS::Face(face->GetShape()), middle, face->GetFactory()->GetResolution()).State() != TopAbs_OUT;
  });
}

// Looks at how far the vertices travel, not at the matrix: a turn by 0.0001 radians shifts a
// vertex 1000 from the axis by 0.1.
bool Moves(const ZELMathTransformation& motion, const ZELCell& cell)
{
  return std::ranges::any_of(CellsOf(&cell, 0), [&](ZELCell* vertex) {
    const ZELMathPoint point = PointOf(vertex);
    return point.DistanceTo(motion * point) > cell.GetFactory()->GetResolution();
  });
}

void ExchangeSkins(const ZELDomain_var& sheet)
{
  for (ZELCell* const face : CellsOf(sheet, 2)) SheetSkins::Exchange(face);
}

ZELMathTransformation GetExit(const ZELIMapTransformation_var& map)
{
  ZELMathTransformation exit;
  const ZELIMapAnalytic_var analytic = map;
  if (!analytic || FAILED(analytic->GetTransformation(exit))) Throw(Failure::NoPlace);
  return exit;
}

}

void ZELSmUnfoldBodyOperator::SetBodies(ZELIn<ZELBody> foldedBend, ZELIn<ZELBody>, ZELIn<ZELBody> flat)
{
  bend = ZELBody_var(foldedBend.Get());
  flatPart = ZELBody_var(flat.Get());
}

void ZELSmUnfoldBodyOperator::SetMultiTransfoFaceData(const ZELListPtrZELCell& faces, const ZELListValZELIMapTransformation_var& maps)
{
  facesOfSeveralMaps = faces;
  mapsOfThese = maps;
}

int ZELSmUnfoldBodyOperator::RunOperator()
{
  // A moved wall may be missing, but not the fixed one: its map gives the strip its place.
  if (!bend || !flatPart || fixed.flat.Size() == 0) Throw(Failure::NoPlace);
  const ZELIMapTransformation_var ofFixed = FindMap(fixed), strip = MakeMap();
  const ZELMathTransformation entry = GetExit(ofFixed);
  ZELIMapAnalytic_var(strip)->SetTransformation(entry);
  strip->SetDone(true);
  ZELIMapGraph_var sheet;
  // A fixed wall without a graph is no failure; the strip then joins none.
  if (SUCCEEDED(ofFixed->GetGraph(sheet))) sheet->Add(strip);

  // Can be read only now, since the exit depends on the entry set above.
  const ZELMathTransformation exit = GetExit(strip);
  PlaceWalls(exit, sheet);
  SetResult(LayBend(strip, entry, exit));
  LayEdges();
  return 1;
}

// The maps given for faces with several come first, as a search could find another one. The first
// flat face speaks for the whole wall.
ZELIMapTransformation_var ZELSmUnfoldBodyOperator::FindMap(const Wall& wall) const
{
  if (const int position = facesOfSeveralMaps.Locate(wall.flat[1])) return mapsOfThese[position];
  const ZELIMapTransformation_var map = ZELMapContainer::FindLaid(wall.folded[1], {wall.flat[1]}).map;
  if (!map) Throw(Failure::NoPlace);
  return map;
}

// Picks the border edge of the strip that lies closest to the wall's folded surfaces. If even that
// one is farther off than the resolution, the strip does not touch the wall, and the error names
// the gap.
ZELCell* ZELSmUnfoldBodyOperator::FindContact(const ZELFace& strip, const Wall& wall) const
{
  const ZELListPtrZELCell borders = CellsOf(&strip, 1);
  const auto distance = [&](ZELCell* edge) { return DistanceToSurfaces(wall.folded, *edge); };
  ZELCell* const nearest = *std::ranges::min_element(borders, {}, distance);
  if (distance(nearest) > GetResolution()) Throw(Failure::MissedWall, {distance(nearest)});
  return nearest;
}

ZELIMapTransformation_var ZELSmUnfoldBodyOperator::MakeMap() const
{
  const ZELSmRevolSurf strip(bend);
  ZELFace* const face = strip.GetFace();
  if (!face) Throw(Failure::NoPlace);
  ZELCell* const entry = FindContact(*face, fixed);
  // Only a check that the strip reaches the moved wall too; unrolling starts at the fixed one.
  if (moved.folded.Size()) FindContact(*face, moved);

  ZELMathPoint inside, centre;
  ZELMathVector intoMatter;
  face->GetPoint(inside);
  strip.GetProjectedPointOnAxis(inside, centre);
  ZELSmBody(bend).GetNormalFaceInShell(*face, intoMatter);
  // If the matter lies towards the axis, the strip is on the outer skin and the inner radius is
  // smaller by the thickness: radius 5 and thickness 2 give 3. Otherwise the radius is already the
  // inner one.
  const double toInnerSkin = intoMatter * (centre - inside) > 0 ? thickness : 0;
  double coneAngle = 0;
  strip.GetConeAngle(coneAngle);
  // The division turns a radius square to the axis into the length along the cone's normal, in
  // which the thickness is measured too. A cylinder has angle 0 and so divides by 1.
  const double innerRadius = strip.GetMinusRadius() / std::cos(coneAngle) - toInnerSkin;
  if (innerRadius < -GetResolution()) Throw(Failure::NegativeRadius);
  // Rounding may leave the inner radius just below zero, which counts as a sharp bend. Inner
  // radius 3, thickness 2 and factor 0.4 give 3.8; at 90 degrees the strip is then about 5.97
  // long.
  const double neutralRadius = std::max(innerRadius, 0.0) + kFactor * thickness;
  if (neutralRadius * strip.GetAngle() < GetResolution()) ThrowSheetError("NoFlatLength");
  return BendMap::Create(strip, entry, neutralRadius);
}

void ZELSmUnfoldBodyOperator::PlaceWalls(const ZELMathTransformation& exit, const ZELIMapGraph_var& sheet)
{
  const ZELSHMBaseBody part(flatPart);
  const ZELDomain_var fixedSheet = part.GetDomain(fixed.flat[1]);
  // Without a moved wall, or with both walls in one sheet, the two are the same domain and nothing
  // is moved.
  const ZELDomain_var movedSheet = moved.flat.Size() ? part.GetDomain(moved.flat[1]) : fixedSheet;
  if (!fixedSheet || !movedSheet) Throw(Failure::NoPlace);
  walls = GetFactory()->CreateBody();
  walls->AddDomain(fixedSheet);
  const ZELSmFaceType kind = SheetSkins::GetKind(fixed.flat[1]);
  if (moved.flat.Size()) {
    // The right-hand factor acts first: it takes the wall back from its present flat place, then
    // the exit puts it at the strip's end. With plain shifts, an exit of 106 and a present place
    // of 40 move it by 66.
    const ZELMathTransformation motion = exit * GetExit(FindMap(moved)).Inverse();
    if (movedSheet != fixedSheet) {
      const ZELDomain_var image = Move(movedSheet, motion, sheet);
      if (SheetSkins::GetKind(moved.flat[1]) != kind) ExchangeSkins(image);    // one skin runs through both walls
      walls->AddDomain(image);
    }
    else if (Moves(motion, *moved.flat[1])) Throw(Failure::NoPlace);           // a closed run of walls that does not close flat
  }

  // Holds the domains in the order of the walls, the fixed one first and the moved one last.
  // LayEdges relies on this.
  skin = GetFactory()->CreateBody();
  for (int position = 1; position <= walls->GetNumberOfDomains(); ++position)
    skin->AddDomain(SheetSkins::GetSkin(walls->GetDomain(position), kind));
  // Every sheet has to yield a skin of this kind, or the positions would no longer match.
  if (skin->GetNumberOfDomains() != walls->GetNumberOfDomains()) Throw(Failure::NoPlace);

  notModified = nullptr;
  for (int position = 1; position <= flatPart->GetNumberOfDomains(); ++position) {
    const ZELDomain_var other = flatPart->GetDomain(position);
    if (other == fixedSheet || other == movedSheet) continue;
    if (!notModified) notModified = GetFactory()->CreateBody();
    notModified->AddDomain(other);
  }
}

// The tools move whole bodies, so the sheet gets one of its own for the while. The image's domain
// is taken out before both helper bodies are removed.
ZELDomain_var ZELSmUnfoldBodyOperator::Move(const ZELDomain_var& sheet, const ZELMathTransformation& motion, const ZELIMapGraph_var& owner)
{
  const ZELBody_var alone = GetFactory()->CreateBody();
  alone->AddDomain(sheet);
  ZELMapTopTools tools(GetFactory(), moveTopData);
  const ZELBody_var image = tools.MoveUnfoldBody(motion, owner, alone);
  tools.InsertJournal();
  const ZELDomain_var domain = image->GetDomain(1);
  GetFactory()->Remove(alone);
  GetFactory()->Remove(image);
  return domain;
}

// The wires of the bend lie on its walls and go with them.
ZELBody_var ZELSmUnfoldBodyOperator::LayBend(const ZELIMapTransformation_var& strip, const ZELMathTransformation& entry,
                                             const ZELMathTransformation& exit)
{
  ZELSHMBaseBody flat;
  ZELListValZELBody_var temporary;
  for (int position = 1; position <= bend->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = bend->GetDomain(position);
    const ZELBody_var alone = GetFactory()->CreateBody();
    alone->AddDomain(domain);
    ZELIMapTransformation_var map = strip;
    // Wires are not unrolled but carried rigidly, with the exit on the moved wall and the entry on
    // the fixed one.
    if (domain->GetDimension() < 2) {
      ZELMapContainer().CreateMap(ZELIMapRigid::ClassName(), map);
      ZELIMapRigid_var(map)->SetTransformation(IsOnMovedWall(*domain->GetCell(1)) ? exit : entry);
    }
    map->SetInput(alone);
    if (FAILED(map->Run(GetTopData()))) Throw(Failure::NoPlace);
    const ZELBody_var image = map->GetImage(alone);
    flat.Append(image);
    temporary.Append(alone);
    temporary.Append(image);
  }
  const ZELBody_var laid = flat.GetBody();
  // Only after the joined body is made, as it is built from these images.
  for (const ZELBody_var& body : temporary) GetFactory()->Remove(body);
  for (ZELCell* const face : CellsOf(laid, 2)) strip->AddCell(face);
  return laid;
}

// An edge along the common corner of both walls lies in the planes of both, but only on one of them.
bool ZELSmUnfoldBodyOperator::IsOnMovedWall(const ZELCell& edge) const
{
  // A clear difference decides: 0 from the moved wall and 12 from the fixed one means moved. On a
  // tie the borders of the fixed faces decide. Without a moved wall its distance is infinite, so
  // the edge belongs to the fixed one.
  const double fromMoved = DistanceToSurfaces(moved.folded, edge), fromFixed = DistanceToSurfaces(fixed.folded, edge);
  return std::abs(fromMoved - fromFixed) > GetResolution() ? fromMoved < fromFixed : !IsOn(fixed.folded, edge);
}

void ZELSmUnfoldBodyOperator::LayEdges()
{
  resultEdges.clear();
  for (const ZELSmRootTransfoEdge* const given : edges) {
    ZELCell* const edge = given->GetEdge();
    // The journal knows the image only once LayBend has run the maps.
    const ZELCell_var flat(ZELMfJournalToolsBox::FindNewCell(GetJournal(), edge, 1));
    if (!flat) Throw(Failure::NoPlace);
    const auto isThere = [&](const ZELSmCuttingEdge& other) {
      return ZELSmTopoTools::CompareExtremities(GetFactory(), other.GetEdge(), flat);
    };
    // Compares the flat images, so the first edge given keeps its side and shell and later ones in
    // its place are dropped.
    if (removesSimilarEdges && std::ranges::any_of(resultEdges, isThere)) continue;
    // With a single sheet the last domain is also the first, so both answers lead to the same
    // shell.
    const ZELShell_var shell = skin->GetDomain(IsOnMovedWall(*edge) ? skin->GetNumberOfDomains() : 1);
    resultEdges.emplace_back(flat, given->GetSide(), shell);
  }
}

// Fails until a run has placed the walls; missing other sheets are no failure.
HRESULT ZELSmUnfoldBodyOperator::GetBodiesResult(ZELBody_var& movedWalls, ZELBody_var& ofWalls, ZELBody_var& others) const
{
  movedWalls = walls;
  ofWalls = skin;
  others = notModified;
  return walls && skin ? S_OK : E_FAIL;
}

// Adds to what the list already holds. The copies stay valid when a later run clears the
// operator's own records.
HRESULT ZELSmUnfoldBodyOperator::GetResultEdges(ZELListPtrZELSmCuttingEdge& cutting) const
{
  for (const ZELSmCuttingEdge& edge : resultEdges) cutting.Append(new ZELSmCuttingEdge(edge));
  return S_OK;
}
