/*
 * Builds a part of planar walls in two views at once, folded and flat, and connects the walls by
 * bends. AddWall thickens an outline once for each view and records the two skin faces of the wall
 * in both. Join makes the bend strip on the folded view, unfolds it against the flat one and trims
 * both bodies with the result. Since trimming and moving replace faces, it then leads the recorded
 * faces through the journals, so that the next Join starts from faces that the bodies have now.
 */
#include "BentWalls.h"
#include "geometry/TopOffset.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TrimByThick.h"
#include "sheet-metal-geometry/UnfoldBody.h"
#include "support/Reports.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <Geom_Plane.hxx>
#include <TopoDS_Wire.hxx>

namespace {

// Puts a new body in the place of part, which is still null when the first wall arrives.
void Add(ZELBody_var& part, const ZELBody_var& sheet)
{
  ZELSHMBaseBody all(part);
  all.Append(sheet);
  part = all.GetBody();
}

// What became of a face; of one that was cut in two the first piece.
void Follow(ZELFace_var& face, ZELIn<ZELHVTJournalList> journal)
{
  // A face without an image in the journal keeps its value, so faces that an operation did not
  // touch can be passed as well.
  if (const ZELFace_var image(ZELMfJournalToolsBox::FindNewCell(journal, face, 2)); image) face = image;
}

// The sheets of the part with the bend, cut by the edges. Each edge cuts the shell that the list has for it.
ZELBody_var Trim(const ZELBody_var& part, const ZELBody_var& bend, const ZELBody_var& skin, const ZELListPtrZELSmCuttingEdge& edges,
                 const ZELTopData& topData)
{
  // The whole thickness lies on one side of the skin: 2 and 0 when it is the first skin, 0 and 2
  // otherwise. Only the first face is asked, so the faces of a skin have to be of one kind.
  const double first = SheetSkins::GetKind(skin->GetDomain(1)->GetCell(1)) == ZELSmFirstSkin ? BentWalls::kThickness : 0;
  const std::unique_ptr<ZELSmTrimByThick> trim(
    ZELSmCreateTrimByThick(part, topData, bend, 1, skin, {}, {}, first, BentWalls::kThickness - first));
  trim->SetReportTransformation(true);
  for (const ZELSmCuttingEdge* const edge : edges) trim->SetSideForSplittingEdge(edge->GetEdge(), edge->GetShell(), edge->GetSide());
  if (!trim->Run()) return nullptr;
  ExpectReported(*topData.GetJournal(), {part.Get(), bend.Get()}, trim->GetResult());
  return trim->GetResult();
}

}

int BentWalls::AddWall(const std::vector<ZELMathPoint>& outline)
{
  BRepBuilderAPI_MakePolygon wire;
  for (const ZELMathPoint& corner : outline) wire.Add(corner);
  wire.Close();
  // For (0, 0, 0), (100, 0, 0), (100, 60, 0) this is (0, 0, 6000), towards the viewer who sees the
  // outline counterclockwise. The first three points must not lie on one line, and the corner at
  // the second must be convex, or the normal vanishes or turns over.
  const gp_Vec normal = (outline[1] - outline[0]) ^ (outline[2] - outline[1]);
  const ZELBody_var plane = factory->CreateBody(BRepBuilderAPI_MakeFace(new Geom_Plane(outline[0], normal), wire));
  const ZELListPtrZELCell faces = CellsOf(plane, 2);

  std::array<Skin, 2> skins;
  // Each view gets a sheet of its own from the same plane, because Join changes the two in
  // different ways.
  for (ZELBody_var* const part : {&folded, &flat}) {
    const std::unique_ptr<ZELThickenOp> thicken(ZELCreateThickenOp(factory, {}, plane, 0, kThickness));
    thicken->Run();
    ZELCell_var outer, inner;
    thicken->GetImages(faces[1], outer, inner);
    // Join searches for the faces beside the bend by these kinds, and Trim reads from them on
    // which side the material lies.
    SheetSkins::SetKind(outer, ZELSmFirstSkin);
    SheetSkins::SetKind(inner, ZELSmSecondSkin);
    (part == &folded ? skins[0].folded : skins[0].flat) = outer;
    (part == &folded ? skins[1].folded : skins[1].flat) = inner;
    Add(*part, thicken->GetResult());
  }

  // Until a bend connects it, a wall lies flat where it stands.
  ZELIMapTransformation_var map;
  ZELMapContainer().CreateMap(ZELIMapRigid::ClassName(), map);
  ZELIMapGraph_var sheet;
  // Only the map of the first wall is put into the graph here; those of later walls just receive
  // their cells.
  if (walls.empty() && SUCCEEDED(ZELMapContainer().GetGraph(sheet))) sheet->Add(map);
  for (const Skin& skin : skins) map->AddCell(skin.flat);
  walls.push_back(skins);
  return static_cast<int>(walls.size()) - 1;
}

// The face has to be one of the present folded body, which is why Join updates the recorded faces.
ZELBody_var BentWalls::SkinOf(const ZELFace_var& face) const
{
  ZELBody_var skin;
  ZELSHMBaseBody(folded).CreateBody({face.Get()}, skin);
  return skin;
}

std::unique_ptr<ZELSmFilletOperator> BentWalls::MakeFillet(const Skin& first, const Skin& second, const Bend& bend,
                                                           const ZELTopData& topData) const
{
  // The fillet is built with the radius of the outer skin: an inner radius of 3 gives 5. The test
  // for a cone uses the second radius before the thickness is added, so 0 still means a cylinder.
  const double radius = bend.radius + kThickness;
  std::unique_ptr<ZELSmFilletOperator> fillet;
  if (bend.otherRadius == 0)
    fillet = std::make_unique<ZELSmCylindricalFilletOperator>(factory, topData, SkinOf(first.folded), SkinOf(second.folded), radius);
  else
    fillet = std::make_unique<ZELSmConicalFilletOperator>(factory, topData, SkinOf(first.folded), SkinOf(second.folded), radius,
                                                          bend.otherRadius + kThickness);
  if (bend.end) fillet->SetExtremities({bend.end, bend.end});
  return fillet;
}

ZELUnicodeString BentWalls::Join(int first, int second, const Bend& bend)
{
  ZELHVTJournalList moves, foldedTrim, flatTrim;
  const Skin *fixed = nullptr, *moved = nullptr;
  // Tries the four pairs of skins and keeps one whose orientation suits the fillet; if several do,
  // the last one counts.
  for (const Skin& one : walls[first])
    for (const Skin& other : walls[second])
      if (SUCCEEDED(MakeFillet(one, other, bend, {})->CheckOrientation())) std::tie(fixed, moved) = std::tuple(&one, &other);
  // Without a suitable pair the first skins are taken, and Run has to say what is wrong.
  if (!fixed) std::tie(fixed, moved) = std::tuple(&walls[first][0], &walls[second][0]);
  const std::unique_ptr<ZELSmFilletOperator> fillet = MakeFillet(*fixed, *moved, bend, {});
  if (!fillet->Run()) return fillet->GetError()->GetNLSMessage();
  const ZELBody_var strip = fillet->GetFilletBody();
  ExpectReported(*fillet->GetJournal(), {folded.Get()}, strip);

  ZELListPtrZELGeometry splitting;
  ZELRawCollint sides;
  fillet->GetSplittingElements(splitting, sides);
  // Owns the edge records, while the lists below hold plain pointers to them. It must therefore
  // live until both trims are done.
  std::vector<std::unique_ptr<ZELSmCuttingEdge>> records;
  ZELListPtrZELSmCuttingEdge foldedEdges;
  ZELListPtrZELSmRootTransfoEdge toFlat;
  ZELListPtrZELCell supports;
  for (ZELGeometry* const edge : splitting) ZELSHMEdge(ZELCell_var(edge)).GetFaces(folded, ZELSmFirstSkin | ZELSmSecondSkin, supports);
  // Several splitting edges can lie on one face, which should enter the skin once.
  supports.RemoveDuplicates();
  ZELBody_var skin;
  ZELSHMBaseBody(folded).CreateBody(supports, skin);
  for (int position = 1; position <= splitting.Size(); ++position) {
    const ZELCell_var edge(splitting[position]);
    ZELListPtrZELCell under;
    ZELSHMEdge(edge).GetFaces(folded, ZELSmFirstSkin | ZELSmSecondSkin, under);
    // The shell is looked up in the skin, not in the folded body, as Trim cuts the skin's shells.
    records.push_back(std::make_unique<ZELSmCuttingEdge>(edge, sides[position], ZELShell_var(ZELSHMBaseBody(skin).GetDomain(under[1]))));
    foldedEdges.Append(records.back().get());
    auto unfolded = std::make_unique<ZELSmRootTransfoEdge>(edge, nullptr, sides[position], nullptr);
    toFlat.Append(unfolded.get());
    records.push_back(std::move(unfolded));
  }

  ZELSmCylindricalUnfoldBodyOperator unfold(factory, {});
  unfold.SetMoveTopData({nullptr, moves});
  unfold.SetBodies(strip, folded, flat);
  unfold.SetEdges(toFlat);
  unfold.SetFixFacesFD({fixed->folded.Get()});
  unfold.SetFixFacesFP({fixed->flat.Get()});
  unfold.SetMoveFacesFD({moved->folded.Get()});
  unfold.SetMoveFacesFP({moved->flat.Get()});
  unfold.SetThickness(kThickness);
  unfold.SetKFactor(kFactor);
  if (!unfold.Run()) return unfold.GetError()->GetNLSMessage();
  ExpectReported(*unfold.GetJournal(), {strip.Get()}, unfold.GetResult());
  ZELBody_var flatWalls, flatSkin, others;
  ZELListPtrZELSmCuttingEdge flatEdges;
  unfold.GetBodiesResult(flatWalls, flatSkin, others);
  unfold.GetResultEdges(flatEdges);
  // The edges that the unfolding hands out are owned here from now on.
  for (ZELSmCuttingEdge* const edge : flatEdges) records.emplace_back(edge);

  // Both bodies are replaced only now, after the last return with an error, so a failed fillet or
  // unfolding leaves the recorded state as it was.
  folded = Trim(folded, strip, skin, foldedEdges, {nullptr, foldedTrim});
  flat = Trim(flatWalls, unfold.GetResult(), flatSkin, flatEdges, {nullptr, flatTrim});
  if (others) Add(flat, others);
  // All walls are followed, not just the two joined ones, since the operations work on whole
  // bodies.
  for (std::array<Skin, 2>& wall : walls) {
    for (Skin& face : wall) {
      Follow(face.folded, foldedTrim);
      // The order matters: the flat trim worked on faces that had already been moved, so its
      // journal knows the images and not the faces before the move.
      Follow(face.flat, moves);
      Follow(face.flat, flatTrim);
    }
  }
  return "";
}
