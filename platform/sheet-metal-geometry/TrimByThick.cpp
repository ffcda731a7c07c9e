/*
 * Joins a thickened shape to the sheets of a part that its edges lie on. The edges are given
 * first, each with the shell it cuts; a run then groups them by sheet, takes away what the shape
 * covers, joins the rest with the thick shape and drops loose scraps. One such attempt is Trim,
 * which may be repeated with a finer tolerance, so it sets the shared tolerance and findings anew.
 * Finish puts the chosen attempt into the result together with the sheets that were not cut, and
 * the skins are named last, from the journal.
 */
#include "sheet-metal-geometry/TrimByThick.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include "geometry/Thicken.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SkinCut.h"
#include "sheet-metal-geometry/StackedSheets.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <ShapeUpgrade_UnifySameDomain.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

// What is cut and joined: a domain of the part, and the edges of the shape on the shells of its skin.
struct ZELSmTrimByThick::Sheet
{
  ZELDomain_var domain;
  // Each shell has one entry here, with all of its edges.
  std::vector<std::pair<ZELShell*, std::vector<SkinCut::Edge>>> cuts;
  TopoDS_Shape covered;                                    // solids that the shape replaces
  LocalBorder border;                                      // of what is left

  std::vector<ZELMathBox> GetBoxesIn(const ZELMathBox&) const;                 // of its faces
  ZELMathBox FindContacts(const Sheet& other) const;       // around where they may touch
  ZELCell* FindSkinAtBorder(const gp_Pnt&, double tolerance) const;            // null unless it had a narrow face there before it was cut
};

std::vector<ZELMathBox> ZELSmTrimByThick::Sheet::GetBoxesIn(const ZELMathBox& place) const
{
  // The border holds the faces near the shape as they are after the cut. Faces of the domain that
  // reach into that place are out of date and are left out, so that removed material makes no
  // contact.
  std::vector<ZELMathBox> boxes;
  for (const TopoDS_Shape& face : border.near)
    if (const ZELMathBox box = LooseBox(face); box.IsMeeting(place)) boxes.push_back(box);
  for (const ZELCell* const face : domain->GetIndex().GetNear(place, 2))
    if (!face->GetLooseBox().IsMeeting(border.place)) boxes.push_back(face->GetLooseBox());
  return boxes;
}

ZELMathBox ZELSmTrimByThick::Sheet::FindContacts(const Sheet& other) const
{
  // Stays empty when no two boxes meet, which the caller takes as no contact.
  ZELMathBox contacts;
  const std::vector<ZELMathBox> others = other.GetBoxesIn(domain->GetIndex().GetBox());
  for (const ZELMathBox& box : GetBoxesIn(other.domain->GetIndex().GetBox()))
    for (const ZELMathBox& otherBox : others)
      if (otherBox.IsMeeting(box)) contacts.Add(box.GetCommon(otherBox));
  return contacts;
}

// The edge nearby tells it. Measuring to whole skins takes longer with each bend at their border.
ZELCell* ZELSmTrimByThick::Sheet::FindSkinAtBorder(const gp_Pnt& point, double tolerance) const
{
  ZELMathBox place(point, point);
  place.Inflate(tolerance);
  const TopoDS_Vertex vertex = BRepBuilderAPI_MakeVertex(point);
  const auto getDistance = [&](const ZELCell* cell) { return BRepExtrema_DistShapeShape(vertex, cell->GetShape()).Value(); };
  ZELCell* nearest = nullptr;
  double distance = ZELMathInfinite;
  // The domain is still the uncut sheet, so a narrow face that came with the cuts is not found
  // here.
  for (ZELCell* const face : domain->GetIndex().GetNear(place, 2)) {
    if (SheetSkins::GetKind(face) != ZELSmSideFace || getDistance(face) >= tolerance) continue;
    for (const auto& edge : face->GetBorder()) {
      const double away = getDistance(edge.Get());
      if (away >= distance) continue;
      // The edge of a narrow face leads to the skin on its other side. A farther edge cannot
      // replace a nearer one, and of equally near ones the first stays.
      for (ZELCell* const skin : domain->GetIndex().GetBounded(*edge.Get())) {
        if (SheetSkins::GetKind(skin) == ZELSmSideFace) continue;
        nearest = skin;
        distance = away;
      }
    }
  }
  return nearest;
}

namespace {

// In the flat pattern its map tells it.
bool IsBend(ZELCell* face)
{
  // A curved face is a bend at once. In the flat pattern all faces are planes, and a map that is
  // not rigid gives the bend away.
  ZELListValZELIMapTransformation_var maps;
  ZELMapContainer().GetMapObjects(face, maps);
  return !ZELPlane_var(ZELFace_var(face)->GetSurface()) ||
         std::ranges::any_of(maps, [](const ZELIMapTransformation_var& map) { return !ZELIMapRigid_var(map); });
}

// The pieces of a skin that the shape covers. Neighbouring ones of one surface become one face: solids that merely touch would lose the
// borders between them.
struct CoveredPieces
{
  CoveredPieces(const SkinCut& cut, const std::vector<SkinCut::Edge>& edges)
  {
    // Faces are merged but edges are not, so that the borders recorded below keep their own
    // pieces.
    ShapeUpgrade_UnifySameDomain unifier(CompoundOf(cut.GetCovered()), false, true, false);
    unifier.Build();
    for (TopExp_Explorer face(unifier.Shape(), TopAbs_FACE); face.More(); face.Next()) faces.Append(face.Current());
    // An edge of the shape is followed twice: into its pieces on the cut skin, then into what the
    // merging made of them.
    for (const SkinCut::Edge& edge : edges)
      for (const TopoDS_Shape& piece : cut.GetPieces(edge.shape))
        for (const TopoDS_Shape& border : PiecesOf(piece, *unifier.History())) borders.push_back({edge.shape, border});
  }

  TopTools_ListOfShape faces;
  std::vector<std::pair<TopoDS_Shape, TopoDS_Shape>> borders;                  // an edge of the shape and its piece
};

// The diagonal of its box, so a long thin strip counts as large: 3 by 4 gives about 5.
double SizeOf(const TopoDS_Shape& shape)
{
  ZELMathPoint low, high;
  LooseBox(shape).GetLowHigh(low, high);
  return low.DistanceTo(high);
}

// Small pieces that cuts have set free hang on nothing, and go. A larger one stays, so that the designer sees what he has cut off. What is
// smaller than the sheet is thick is no piece, but left over by the kernel where borders nearly touch.
TopoDS_Shape WithoutScraps(const LocalBorder& joined, const TopoDS_Shape& shape, double thickness, LocalBoolean& join, HistoryRecorder& recorder,
                           TopTools_ListOfShape& scraps)
{
  const TopoDS_Shape solids = joined.MakeSolids();
  // A single solid has nothing loose beside it.
  if (solids.NbChildren() < 2) return solids;
  // Edges of the shape's faces after the join. A solid that has one of them hangs on the shape.
  TopTools_IndexedMapOfShape edges;
  for (TopExp_Explorer face(shape, TopAbs_FACE); face.More(); face.Next())
    for (const TopoDS_Shape& piece : PiecesOf(face.Current(), join)) TopExp::MapShapes(piece, TopAbs_EDGE, edges);
  TopTools_ListOfShape kept;
  for (TopoDS_Iterator solid(solids); solid.More(); solid.Next()) {
    TopExp_Explorer edge(solid.Value(), TopAbs_EDGE);
    while (edge.More() && !edges.Contains(edge.Current())) edge.Next();
    const double size = SizeOf(solid.Value());
    // With a thickness of 2 and a shape of size 30, a loose solid of 20 goes and one of 40 stays.
    // A solid on the shape stays from just above 2.
    if ((edge.More() && size > thickness) || size > SizeOf(shape)) kept.Append(solid.Value());
    else {
      // The recorder has to know a face before it can be told that it is gone; those near the join
      // are known already.
      for (TopExp_Explorer face(solid.Value(), TopAbs_FACE); face.More(); face.Next())
        if (!joined.near.Contains(face.Current())) recorder.Input(face.Current());       // it was not reached until now
      TopTools_IndexedMapOfShape scrap;
      TopExp::MapShapes(solid.Value(), scrap);
      for (int cell = 1; cell <= scrap.Extent(); ++cell) recorder.Delete(scrap(cell));
      scraps.Append(solid.Value());
    }
  }
  return CompoundOf(kept);
}

// A strip beside two faces between which a border stays cannot become one with both: its seams stay too.
TopTools_ListOfShape WithoutSharedStrips(TopTools_ListOfShape seams, const TopoDS_Shape& faces)
{
  // The faces at each edge serve twice: to find what lies on both sides of a seam, and to tell
  // whether two faces are neighbours.
  TopTools_IndexedDataMapOfShapeListOfShape facesAt;
  TopExp::MapShapesAndAncestors(faces, TopAbs_EDGE, TopAbs_FACE, facesAt);
  const auto areNeighbours = [&](const TopoDS_Shape& face, const TopoDS_Shape& other) {
    TopExp_Explorer edge(face, TopAbs_EDGE);
    while (edge.More() && !facesAt.FindFromKey(edge.Current()).Contains(other)) edge.Next();
    return edge.More();
  };
  struct Side
  {
    TopoDS_Shape seam, face, beyond;
  };
  std::vector<Side> sides;
  for (const TopoDS_Shape& seam : seams) {
    const TopTools_ListOfShape* const found = facesAt.Seek(seam);
    // A seam at the rim, or where three faces meet, has no clear pair of sides and is left in the
    // list.
    if (!found || found->Extent() != 2) continue;
    // Entered from both sides, because either face may be the strip.
    sides.push_back({seam, found->First(), found->Last()});
    sides.push_back({seam, found->Last(), found->First()});
  }
  // Two seams of one strip lead to two different faces. If those share an edge, both seams are
  // taken out, each when it comes first in the pair. The sides are copies, so removing seams does
  // not disturb the loops.
  for (const Side& side : sides)
    for (const Side& other : sides)
      if (side.face.IsSame(other.face) && !side.beyond.IsSame(other.beyond) && areNeighbours(side.beyond, other.beyond)) seams.Remove(side.seam);
  return seams;
}

TopTools_ListOfShape FacesIn(const TopoDS_Shape& solids, const TopTools_ListOfShape& faces)
{
  TopTools_MapOfShape chosen;
  for (const TopoDS_Shape& face : faces) chosen.Add(face);
  TopTools_ListOfShape found;
  // Walking through the solids leaves out faces that went with the scraps, and gives the others
  // the orientation they have there.
  for (TopExp_Explorer face(solids, TopAbs_FACE); face.More(); face.Next())
    if (chosen.Contains(face.Current())) found.Append(face.Current());
  return found;
}

}

// A side of zero counts as positive.
ZELSmTrimByThick::ZELSmTrimByThick(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> sheets, ZELIn<ZELBody> added,
                                   short side, ZELIn<ZELBody> skinOfSheets, double sheetThickness) :
  ZELTopOperator(factory, topData), part(sheets.Get()), shape(added.Get()), skins(skinOfSheets.Get()), thickness(sheetThickness),
  orientation(side < 0 ? -1 : 1) {}

// To be called for each edge before the run. Without a shell the edge has to bound cells of
// exactly one; otherwise it is dropped and cuts nothing.
void ZELSmTrimByThick::SetSideForSplittingEdge(ZELIn<ZELCell> edge, ZELIn<ZELShell> shell, short side, int)
{
  if (!edge) return;
  if (ZELShell* const cut = shell ? shell.Get() : ShellUnder(*edge)) cuts.push_back({edge, cut, side});
}

// The cells that the edge bounds may belong to several shells, and then no choice is made: the
// result is null, as it is when there are none.
ZELShell* ZELSmTrimByThick::ShellUnder(const ZELCell& edge) const
{
  ZELListPtrZELCell touched;
  edge.GetBoundedCells(skins, touched);
  ZELListPtrZELDomain shells;
  for (ZELCell* const cell : touched) skins->GetDomainsOf(cell, shells);
  shells.RemoveDuplicates();
  return shells.Size() == 1 ? ZELShell_var(shells[1]).Get() : nullptr;
}

int ZELSmTrimByThick::Run()
{
  if (!ZELTopOperator::Run() || !GetResult()) return 0;
  // This needs the finished result, because kinds are set on its faces.
  NameSkins();
  return 1;
}

// All that one attempt brings about, with its own copy of the findings, so that a second attempt
// can be thrown away without harm to the first.
struct ZELSmTrimByThick::Trimmed
{
  std::vector<Sheet> sheets;
  HistoryRecorder recorder;
  Joined joined = {};
  Findings findings = {};

  bool HasCutOff() const { return std::ranges::find(findings.collisions, Collision::CutsOff, &Collision::kind) != findings.collisions.end(); }
};

// Faces that nearly touch, such as the end of a slightly conical bend and the wall beside it, can be too much for the kernel: it gives up, or
// parts the sheet there. It then succeeds with a finer tolerance.
int ZELSmTrimByThick::RunOperator()
{
  if (thickness <= 0) ThrowSheetError("NoThickness");
  // A resolution of 0.001 becomes 0.00001.
  const double fine = GetResolution() / 100;
  std::unique_ptr<Trimmed> trimmed;
  try {
    trimmed = Trim(GetResolution());
  }
  catch (const Standard_Failure&) {
    // A failure here is not caught: the operation fails with it.
    trimmed = Trim(fine);
  }
  if (trimmed->HasCutOff()) {
    try {
      // The finer attempt wins only if it cuts nothing off. If it does so too, the piece is really
      // loose, and the first attempt with its findings is used.
      if (std::unique_ptr<Trimmed> finer = Trim(fine); !finer->HasCutOff()) trimmed = std::move(finer);
    }
    catch (const Standard_Failure&) {                      // the first one stays
    }
  }
  Finish(*trimmed);
  return 1;
}

std::unique_ptr<ZELSmTrimByThick::Trimmed> ZELSmTrimByThick::Trim(double usedTolerance)
{
  // The cuts and joins below read this member, so it has to be set before any of them.
  tolerance = usedTolerance;
  findings = {};
  auto trimmed = std::make_unique<Trimmed>(FindSheets(), HistoryRecorder(GetFactory(), GetJournal()));
  std::vector<Sheet>& sheets = trimmed->sheets;
  HistoryRecorder& recorder = trimmed->recorder;
  recorder.Input(shape->GetShape());
  const ThickSkin thick = ThickenShape(recorder);
  // Measured with the normal resolution in both attempts, so that a finer tolerance does not
  // change what counts as touching.
  if (const auto place = reportsMaps ? std::nullopt : FindOwnCollision(thick.shape, GetResolution()))          // flat it cannot
    findings.collisions.push_back({*place, {}, Collision::RunsIntoItself});
  ZELMathBox place = LooseBox(thick.shape);
  // The sheets are searched a little beyond the shape, and the relieved faces cover a little more
  // still: one resolution here and three there.
  place.Inflate(GetResolution());
  RelievedFaces relieved{place};
  relieved.place.Inflate(2 * GetResolution());
  for (Sheet& sheet : sheets) {
    sheet.covered = FindCovered(sheet, place, relieved, recorder);
    // A covered solid can reach out of the shape's box, for instance on a thicker side or a
    // slanted border. The place grows with it for the sheets that follow.
    place.Add(LooseBox(sheet.covered));
  }
  place.Inflate(2 * GetResolution());
  // If no covered solid reached out, the place is now three resolutions larger than the shape's
  // box, just as the relieved one, and these faces can be used on. Otherwise they were gathered
  // for too small a place and start empty.
  if (!relieved.place.IsContaining(place)) relieved = {place};                 // the sheets lose more than lies under the shape
  // A second loop, because each sheet is cut within the final place, which is known only after all
  // covered solids are.
  for (Sheet& sheet : sheets) CutOut(sheet, place, relieved, recorder);
  trimmed->joined = Join(sheets, thick, relieved, recorder);
  // Thrown as a kernel failure, so that RunOperator tries the finer tolerance for this too.
  if (trimmed->joined.solids.NbChildren() == 0) throw Standard_Failure("the shape and its sheets have no closed border");
  trimmed->findings = findings;
  return trimmed;
}

void ZELSmTrimByThick::Finish(Trimmed& trimmed)
{
  auto& [sheets, recorder, joined, found] = trimmed;
  findings = found;
  // The result has to exist before the untouched sheets can be added to it.
  SetResult(joined.solids, recorder, joined.faces);
  const ZELBody_var whole = GetResult();
  for (int position = 1; position <= part->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = part->GetDomain(position);
    if (std::ranges::find(sheets, domain, &Sheet::domain) == sheets.end()) whole->AddDomain(domain);
  }
}

std::vector<ZELSmTrimByThick::Sheet> ZELSmTrimByThick::FindSheets() const
{
  std::vector<Sheet> sheets;
  for (const Cut& cut : cuts) {
    ZELListPtrZELDomain owners;
    // One cell is enough to find the sheet. A shell whose first cell is not in the part is passed
    // over.
    part->GetDomainsOf(cut.shell->GetCell(1), owners);
    if (owners.Size() == 0) continue;
    const ZELDomain_var domain(owners[1]);
    // Four edges on one shell become one sheet with one entry of four edges; a further shell of
    // that sheet adds an entry, not a sheet.
    auto sheet = std::ranges::find(sheets, domain, &Sheet::domain);
    if (sheet == sheets.end()) {
      // Growing the vector makes the old iterator invalid, so the new one is taken.
      sheet = sheets.emplace(sheet);
      sheet->domain = domain;
    }
    auto edges = std::ranges::find(sheet->cuts, cut.shell, &decltype(sheet->cuts)::value_type::first);
    if (edges == sheet->cuts.end()) edges = sheet->cuts.insert(edges, {cut.shell, {}});
    edges->second.push_back({cut.edge->GetShape(), cut.keepSide});
  }
  return sheets;
}

ThickSkin ZELSmTrimByThick::ThickenShape(HistoryRecorder& recorder) const
{
  const ThickSkin thick = Thicken(shape->GetShape(), 0, orientation * thickness);
  // The numbers 1 and 2 tell the two skins apart in the journal. NameSkins reads them back, so
  // both places have to agree.
  for (const auto& [images, info] : {std::pair(&thick.first, 1), {&thick.second, 2}})
    for (TopTools_DataMapOfShapeShape::Iterator image(*images); image.More(); image.Next())
      recorder.Add(image.Key(), image.Value(), ZELHVTJournalItem::Creation, info);
  for (TopTools_DataMapOfShapeShape::Iterator side(thick.sides); side.More(); side.Next()) recorder.Add(side.Key(), side.Value());
  return thick;
}

// From this sheet alone: in the flat pattern others may lie in the same place.
TopoDS_Shape ZELSmTrimByThick::FindCovered(const Sheet& sheet, const ZELMathBox& place, RelievedFaces& relieved, HistoryRecorder& recorder)
{
  TopTools_ListOfShape pieces;
  std::vector<std::pair<TopoDS_Shape, TopoDS_Shape>> borders;
  const bool hasBend = std::ranges::any_of(CellsOf(shape, 2), IsBend);
  for (const auto& [shell, edges] : sheet.cuts) {
    TopTools_ListOfShape faces;
    // The index gives faces of the whole sheet; those of the other shells are sorted out.
    for (ZELCell* const face : sheet.domain->GetIndex().GetNear(place, 2))
      if (shell->IsCellIn(face)) faces.Append(ShapeIn(part, face));
    const SkinCut cut(faces, edges, shape->GetShape(), tolerance, hasBend, &relieved);
    if (cut.GetCovered().IsEmpty()) continue;
    findings.closedHoles += cut.GetClosedHoles();
    CoveredPieces covered(cut, edges);
    borders.insert(borders.end(), covered.borders.begin(), covered.borders.end());
    pieces.Append(covered.faces);
  }
  // No children means that nothing is covered, and CutOut relies on that.
  if (pieces.IsEmpty()) return CompoundOf({});
  const TopoDS_Shape lost = CompoundOf(pieces);
  // A corner is met once for each edge that ends there, so points can occur repeatedly in the
  // list.
  for (TopExp_Explorer corner(lost, TopAbs_VERTEX); corner.More(); corner.Next())
    findings.lostCorners.push_back(BRep_Tool::Pnt(TopoDS::Vertex(corner.Current())));
  const ThickSkin thick = Thicken(lost, 0, thickness);
  // The narrow face that thickening raises on a border is reported as coming from the shape's
  // edge, not from the piece, which is a mere helper.
  for (const auto& [edge, border] : borders)
    if (const TopoDS_Shape* const side = thick.sides.Seek(border)) recorder.Add(edge, *side);
  return thick.shape;
}

void ZELSmTrimByThick::CutOut(Sheet& sheet, const ZELMathBox& place, RelievedFaces& relieved, HistoryRecorder& recorder) const
{
  // The border is set even when nothing is covered, because Join needs it for each sheet.
  sheet.border = LocalBorder::Of(*sheet.domain, place);
  recorder.Input(*sheet.domain, place);
  if (sheet.covered.NbChildren() == 0) return;
  LocalBoolean cut(LocalBoolean::Cut, {sheet.border}, LocalBorder::Of(sheet.covered), tolerance, &relieved);
  recorder.Record(cut);
  sheet.border = cut.GetResult();
}

// Of the sheets and of the shape. None on a narrow face, or on a bend.
ZELListPtrZELCell ZELSmTrimByThick::FindSkinsAt(const std::vector<Sheet>& sheets, const LocalBoolean::BorderPiece& border) const
{
  const auto& [piece, point] = border;
  // This list hides the member of the same name.
  ZELListPtrZELCell skins;
  const BRepAdaptor_Surface surface(piece, false);
  if (surface.GetType() != GeomAbs_Plane) return skins;
  // A face counts when it is parallel to the piece, near enough to the point, and has the point
  // within its outline. The last test is needed since planes have no end.
  const auto add = [&](ZELCell* face, double distance) {
    const BRepAdaptor_Surface other(TopoDS::Face(face->GetShape()), false);
    if (other.GetType() == GeomAbs_Plane && other.Plane().Axis().IsParallel(surface.Plane().Axis(), 1e-5) &&
        other.Plane().Distance(point) < distance + GetResolution() && PlanarRegion(face->GetShape()).Contains(point))
      skins.Append(face);
  };
  ZELMathBox place(point, point);
  place.Inflate(GetResolution());
  for (const Sheet& sheet : sheets)
    for (ZELCell* const face : sheet.domain->GetIndex().GetNear(place, 2))
      if (SheetSkins::GetKind(face) != ZELSmSideFace) add(face, 0);
  if (skins.Size() == 0) return skins;                     // as at each joint: there narrow faces meet
  const ZELListPtrZELCell faces = CellsOf(shape, 2);
  // The shape is known as a skin without thickness, so its face may lie a whole thickness away
  // from the point.
  for (ZELCell* const face : faces) add(face, thickness);
  return skins;
}

void ZELSmTrimByThick::FindOverlaps(const std::vector<Sheet>& sheets, const LocalBoolean& join)
{
  // One face alone is no overlap. Contacts are judged the same way but are reported as collisions,
  // with the point inside them.
  for (const LocalBoolean::BorderPiece& border : join.GetCommonBorders())
    if (const ZELListPtrZELCell faces = FindSkinsAt(sheets, border); faces.Size() > 1) findings.overlaps.push_back({faces, AreaOf(border.face)});
  for (const LocalBoolean::BorderPiece& contact : join.GetContacts())
    if (const ZELListPtrZELCell faces = FindSkinsAt(sheets, contact); faces.Size() > 1)
      findings.collisions.push_back({contact.inside, faces, Collision::LiesOn});
}

// Of the sheets, or of the shape when there are none.
ZELCell* ZELSmTrimByThick::FindNearestSkin(std::span<const Sheet> sheets, const gp_Pnt& point) const
{
  ZELMathBox place(point, point);
  place.Inflate(thickness);
  ZELListPtrZELCell faces;
  // No sheets stands for the shape itself, whose faces are all measured. Of sheets, those within a
  // thickness are, and none of them gives null.
  if (sheets.empty()) shape->GetAllCells(faces, 2);
  for (const Sheet& sheet : sheets)
    for (ZELCell* const face : sheet.domain->GetIndex().GetNear(place, 2))
      if (SheetSkins::GetKind(face) != ZELSmSideFace) faces.Append(face);
  const TopoDS_Vertex vertex = BRepBuilderAPI_MakeVertex(point);
  const auto nearest = std::ranges::min_element(faces, {}, [&](const ZELCell* face) { return BRepExtrema_DistShapeShape(vertex, face->GetShape()).Value(); });
  return nearest == faces.end() ? nullptr : *nearest;
}

void ZELSmTrimByThick::FindCollisions(std::span<const Sheet> sheets, std::span<const Sheet> others, const LocalBoolean& join)
{
  std::vector<LocalBoolean::BorderPiece> pieces = join.GetCollisions();
  // Common borders count as well: where two solids share a whole face area in one plane, they fill
  // the same place without crossing.
  std::ranges::copy(join.GetCommonBorders(), std::back_inserter(pieces));
  for (const auto& [face, place] : pieces) {
    if (AreaOf(face) < kLeastArea) continue;
    Collision collision{place, {}};
    // An empty second side makes the search use the shape. A side without a skin nearby adds no
    // face, but the collision is reported all the same.
    for (const auto& side : {sheets, others})
      if (ZELCell* const skin = FindNearestSkin(side, place)) collision.faces.Append(skin);
    findings.collisions.push_back(collision);
  }
}

// A border that a sheet has got only by the cuts for this shape touches it on purpose.
void ZELSmTrimByThick::FindMissingCuts(std::span<const Sheet> sheets, std::span<const Sheet> others, const LocalBoolean& join)
{
  if (!reportsMaps) return;                                // folded
  const auto findSkin = [&](std::span<const Sheet> touching, const gp_Pnt& place) {
    ZELCell* skin = nullptr;
    for (auto sheet = touching.begin(); !skin && sheet != touching.end(); ++sheet) skin = sheet->FindSkinAtBorder(place, 2 * GetResolution());
    return skin;
  };
  for (const auto& [face, place] : join.GetContacts()) {
    // With a thickness of 2, contacts below an area of 4 are too small to ask for a cut.
    if (AreaOf(face) < thickness * thickness) continue;
    // With no other sheets, the partner is a face of the shape, which has no narrow faces of its
    // own to search.
    ZELCell *const wall = findSkin(sheets, place), *const other = others.empty() ? FindNearestSkin({}, place) : findSkin(others, place);
    if (wall && other && ZELMapContainer::NeedCut(wall, other, place, thickness))
      findings.collisions.push_back({place, {wall, other}, Collision::LacksCut});
  }
}

// The shape holds its sheets together: what is left beside them hangs on nothing. A scrap is usually a corner, but may be most of a wall, or an
// end of the part between two reliefs.
void ZELSmTrimByThick::FindCutOffs(const std::vector<Sheet>& sheets, const TopoDS_Shape& thick, const TopoDS_Shape& solids,
                                   const TopTools_ListOfShape& scraps)
{
  // For a thickness of 2 this is 36.
  const double corner = 9 * thickness * thickness;          // the designer would miss a larger piece
  const auto add = [&](const TopoDS_Shape& piece, double leastShare) {
    const TopTools_ListOfShape borders = LocalBorder::Of(piece).near;
    std::vector<TopoDS_Shape> faces(borders.begin(), borders.end());
    // The largest face comes first, as it is likely a skin. The first one with a sheet's skin
    // nearby decides for the whole piece, whether it is reported or not.
    std::ranges::sort(faces, std::greater(), AreaOf);
    for (const TopoDS_Shape& face : faces) {
      gp_Pnt inside;
      gp_Pnt2d parameters;
      ZELCell* const wall = FindInside(TopoDS::Face(face), inside, parameters) ? FindNearestSkin(sheets, inside) : nullptr;
      if (!wall) continue;                                 // it belongs to the shape
      // With a share of one half and a limit of 36, a scrap of a wall of 50 is reported above 25,
      // and one of a wall of 200 above 36. A share of zero reports any size.
      if (AreaOf(face) > std::min(corner, leastShare * AreaOf(wall->GetShape()))) findings.collisions.push_back({inside, {wall}, Collision::CutsOff});
      return;
    }
  };
  TopTools_IndexedMapOfShape added;
  TopExp::MapShapes(thick, TopAbs_SOLID, added);
  // As many solids as there are sheets or solids of the shape, whichever are fewer, may be left.
  // Two sheets and a shape of one solid make one; if three come out, the two smallest are
  // examined.
  const std::size_t whole = std::min<std::size_t>(sheets.size(), added.Extent());
  std::vector<TopoDS_Shape> pieces;
  for (TopoDS_Iterator solid(solids); solid.More(); solid.Next()) pieces.push_back(solid.Value());
  if (pieces.size() > whole) {
    std::ranges::sort(pieces, std::greater(), AreaOf);
    for (std::size_t piece = whole; piece < pieces.size(); ++piece) add(pieces[piece], 0);
  }
  for (const TopoDS_Shape& scrap : scraps) add(scrap, 0.5);
}

ZELSmTrimByThick::Joined ZELSmTrimByThick::Join(const std::vector<Sheet>& sheets, const ThickSkin& thick, RelievedFaces& relieved,
                                                HistoryRecorder& recorder)
{
  // Without sheets to cut, the thick shape is the whole result.
  if (sheets.empty()) return {thick.shape, LocalBorder::Of(thick.shape).near};
  std::vector<LocalBorder> borders;
  for (const Sheet& sheet : sheets) borders.push_back(sheet.border);

  // Walls may have been drawn over each other, away from the shape that joins them.
  if (const ZELMathBox contacts = sheets.size() == 2 ? sheets[0].FindContacts(sheets[1]) : ZELMathBox(); !contacts.IsEmpty()) {
    // Both borders have to reach the contacts before they are joined there, and the recorder has
    // to know the faces that this adds.
    for (std::size_t number = 0; number < borders.size(); ++number) {
      borders[number].Widen(contacts);
      recorder.Input(*sheets[number].domain, borders[number].place);
    }
    LocalBoolean overlap(LocalBoolean::Join, {borders[0]}, borders[1], tolerance);
    recorder.Record(overlap);
    FindOverlaps(sheets, overlap);
    FindCollisions({&sheets[0], 1}, {&sheets[1], 1}, overlap);
    FindMissingCuts({&sheets[0], 1}, {&sheets[1], 1}, overlap);
    // The two borders are one from here on, so the shape is joined to a single one.
    borders = {overlap.GetResult()};
  }
  LocalBoolean join(LocalBoolean::Join, borders, LocalBorder::Of(thick.shape), tolerance, &relieved);
  recorder.Record(join);
  FindOverlaps(sheets, join);
  FindCollisions(sheets, {}, join);
  FindMissingCuts(sheets, {}, join);
  const auto finish = [&](const LocalBorder& joined) {
    // The scraps are filled in by the next call and judged after it.
    TopTools_ListOfShape scraps;
    const TopoDS_Shape solids = WithoutScraps(joined, thick.shape, thickness, join, recorder, scraps);
    FindCutOffs(sheets, thick.shape, solids, scraps);
    return Joined{solids, FacesIn(solids, joined.near)};
  };
  if (!simplifies) return finish(join.GetResult());
  // A seam is followed from the edge to its image on either skin of the thick shape, and from
  // there to what the join left of it.
  TopTools_ListOfShape seams;
  for (const Cut& cut : cuts)
    for (const auto* const images : {&thick.first, &thick.second})
      if (const TopoDS_Shape* const image = images->Seek(cut.edge->GetShape()))
        for (const TopoDS_Shape& seam : PiecesOf(*image, join)) seams.Append(seam);
  return finish(Simplify(join.GetResult(), seams, recorder));
}

// Only the seams disappear: designers rely on all other edges.
LocalBorder ZELSmTrimByThick::Simplify(LocalBorder joined, const TopTools_ListOfShape& seams, HistoryRecorder& recorder) const
{
  // Holes away from the seams are put aside before the merging, which then has less to look at.
  // Return has to come before whole faces are asked for.
  FarHoles holes(LooseBox(CompoundOf(seams)));
  const TopoDS_Shape near = CompoundOf(holes.Leave(joined.near));
  // All cells are protected first and the seams released after that, so no other edge can
  // disappear.
  TopTools_MapOfShape kept;
  TopExp::MapShapes(near, kept);
  for (const TopoDS_Shape& seam : WithoutSharedStrips(seams, near)) kept.Remove(seam);
  ShapeUpgrade_UnifySameDomain unifier(near, false, true, false);
  unifier.KeepShapes(kept);
  unifier.SetSafeInputMode(false);
  unifier.Build();
  TopoDS_Compound merged = CompoundOf({});
  // What is not among the kept cells was made by the merging, and only such faces get wider
  // tolerances.
  for (TopExp_Explorer face(unifier.Shape(), TopAbs_FACE); face.More(); face.Next())
    if (!kept.Contains(face.Current())) BRep_Builder().Add(merged, face.Current());
  WidenTolerancesOfMerged(merged);
  const Handle(BRepTools_History) history = unifier.History();
  holes.Return([&](const TopoDS_Shape& face) { return PiecesOf(face, *history); });
  struct
  {
    TopTools_ListOfShape Modified(const TopoDS_Shape& cell) { return holes.GetWhole(history->Modified(holes.GetStandIn(cell))); }
    TopTools_ListOfShape Generated(const TopoDS_Shape& cell) { return history->Generated(holes.GetStandIn(cell)); }
    bool IsDeleted(const TopoDS_Shape& cell) { return history->IsRemoved(holes.GetStandIn(cell)); }
    const Handle(BRepTools_History)& history;
    const FarHoles& holes;
  } unification{history, holes};
  recorder.Record(unification);
  joined.near = holes.GetWhole(LocalBorder::Of(unifier.Shape()).near);
  return joined;
}

// The shape's own side belongs to the skin on which it lies.
void ZELSmTrimByThick::NameSkins()
{
  ZELHVTJournalList& journal = *GetJournal();
  // Kinds are first carried over from the old faces to their images. What is still a side face
  // below has not got a skin's kind that way.
  SheetSkins::Follow(&journal);
  if (reportsMaps) ZELMapContainer::Follow(&journal);

  // Without a domain in the skins, the shape is taken to lie on the first skin.
  ZELSmFaceType own = ZELSmFirstSkin;
  if (skins->GetNumberOfDomains()) own = SheetSkins::GetKind(skins->GetDomain(1)->GetCell(1));
  const ZELSmFaceType other = own == ZELSmFirstSkin ? ZELSmSecondSkin : ZELSmFirstSkin;
  for (ZELCell* const face : CellsOf(shape, 2)) {
    ZELListPtrZELHVTJournalItem reports;
    journal.SearchReportsAbout(face, reports);
    for (const ZELHVTJournalItem* const report : reports) {
      if (!report->GetAssociatedInfo()) continue;
      // If the shape lies on the second skin, images with number 1 become second skin and those
      // with number 2 first skin.
      const ZELSmFaceType kind = report->GetAssociatedInfo()->GetNumber() == 1 ? own : other;
      for (ZELGeometry* const image : report->GetLastObjs())
        if (const ZELFace_var skin(image); skin && SheetSkins::GetKind(skin) == ZELSmSideFace) SheetSkins::SetKind(skin, kind);
    }
  }
}

ZELSmTrimByThick* ZELSmCreateTrimByThick(ZELIn<ZELBody> part, const ZELTopData& topData, ZELIn<ZELBody> shape, short orientation,
                                         ZELIn<ZELBody> skins, const ZELRawCollint&, const ZELListPtrZELShell&, double first, double second,
                                         bool)
{
  if (!part || !shape || !skins) return nullptr;
  // The sheet's thickness is the sum of both distances: 1.5 and 0.5 give 2.
  return new ZELSmTrimByThick(part->GetFactory(), topData, part, shape, orientation, skins, first + second);
}
