#include "sheet-metal-geometry/TrimByThick.h"
#include "geometry/KernelTools.h"
#include "geometry/Thicken.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SkinCut.h"
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepAlgoAPI_Fuse.hxx>
#include <ShapeUpgrade_UnifySameDomain.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

// What is cut and joined: a domain of the part, with the shell of its skin and the shape's edges on that.
struct ZELSmTrimByThick::Sheet
{
  ZELDomain_var domain;
  ZELShell* shell;
  std::vector<ZELCell*> edges;
};

ZELSmTrimByThick::ZELSmTrimByThick(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> sheets, ZELIn<ZELBody> added,
                                   short side, ZELIn<ZELBody> skinOfSheets, double sheetThickness) :
  ZELTopOperator(factory, topData), part(sheets.Get()), shape(added.Get()), skins(skinOfSheets.Get()), thickness(sheetThickness),
  orientation(side < 0 ? -1 : 1) {}

void ZELSmTrimByThick::SetSideForSplittingEdge(ZELIn<ZELCell> edge, ZELIn<ZELShell> shell, short, int)
{
  if (!edge) return;
  if (ZELShell* const cut = shell ? shell.Get() : ShellUnder(*edge)) cuts.push_back({edge, cut});
}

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
  const int done = ZELTopOperator::Run();
  if (done) NameSkins();
  return done;
}

int ZELSmTrimByThick::RunOperator()
{
  if (thickness <= 0) ZELError::Throw(ZELMake<ZELInternalError>("NoThickness", "ZELSheetGeometryError"));
  HistoryRecorder recorder(GetFactory(), GetJournal());
  const std::vector<Sheet> sheets = FindSheets();
  const TopoDS_Shape added = shape->GetShape();
  recorder.Input(added);
  for (const Sheet& sheet : sheets) recorder.Input(sheet.domain->GetShape());

  TopTools_ListOfShape joined, lyingEdges;
  for (const Sheet& sheet : sheets) {
    const TopTools_ListOfShape pieces = FindPiecesUnderShape(sheet);
    for (ZELCell* const edge : sheet.edges) lyingEdges.Append(edge->GetShape());
    if (pieces.IsEmpty()) {
      joined.Append(sheet.domain->GetShape());
      continue;
    }
    // From this sheet alone: in the flat pattern others may lie in the same place.
    BRepAlgoAPI_Cut cut;
    RunBoolean(cut, ListOf(sheet.domain->GetShape()), ListOf(Thicken(CompoundOf(pieces), 0, thickness).shape), GetResolution());
    recorder.Record(cut);
    for (TopExp_Explorer solid(cut.Shape(), TopAbs_SOLID); solid.More(); solid.Next()) joined.Append(solid.Current());
  }

  const ThickSkin thick = Thicken(added, 0, orientation * thickness);
  for (const auto& [images, info] : {std::pair(&thick.first, 1), {&thick.second, 2}})
    for (TopTools_DataMapOfShapeShape::Iterator image(*images); image.More(); image.Next())
      recorder.Add(image.Key(), image.Value(), ZELHVTJournalItem::Creation, info);
  for (TopTools_DataMapOfShapeShape::Iterator side(thick.sides); side.More(); side.Next()) recorder.Add(side.Key(), side.Value());

  TopoDS_Shape result = thick.shape;
  if (!joined.IsEmpty()) {
    BRepAlgoAPI_Fuse fuse;
    RunBoolean(fuse, joined, ListOf(thick.shape), GetResolution());
    recorder.Record(fuse);
    result = fuse.Shape();
    if (simplifies) {
      TopTools_ListOfShape seams;
      for (const TopoDS_Shape& edge : lyingEdges)
        for (const auto* images : {&thick.first, &thick.second})
          if (const TopoDS_Shape* const image = images->Seek(edge))
            for (const TopoDS_Shape& seam : PiecesOf(*image, fuse)) seams.Append(seam);
      result = Simplify(result, seams, recorder);
    }
  }
  SetResult(result, recorder);

  const ZELBody_var whole = GetResult();
  for (int position = 1; position <= part->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = part->GetDomain(position);
    if (std::ranges::find(sheets, domain, &Sheet::domain) == sheets.end()) whole->AddDomain(domain);
  }
  return 1;
}

std::vector<ZELSmTrimByThick::Sheet> ZELSmTrimByThick::FindSheets() const
{
  std::vector<Sheet> sheets;
  for (const Cut& cut : cuts) {
    auto found = std::ranges::find(sheets, cut.shell, &Sheet::shell);
    if (found == sheets.end()) {
      ZELListPtrZELDomain owners;
      part->GetDomainsOf(cut.shell->GetCell(1), owners);
      if (owners.Size() == 0) continue;
      found = sheets.insert(sheets.end(), {ZELDomain_var(owners[1]), cut.shell, {}});
    }
    found->edges.push_back(cut.edge);
  }
  return sheets;
}

TopTools_ListOfShape ZELSmTrimByThick::FindPiecesUnderShape(const Sheet& sheet) const
{
  TopTools_ListOfShape edges, faces;
  for (ZELCell* const edge : sheet.edges) edges.Append(edge->GetShape());
  for (TopExp_Explorer face(sheet.shell->GetShape(), TopAbs_FACE); face.More(); face.Next()) faces.Append(face.Current());
  return SkinCut(faces, edges, shape->GetShape(), GetResolution()).GetCovered();
}

// Only the seams disappear: designers rely on all other edges.
TopoDS_Shape ZELSmTrimByThick::Simplify(const TopoDS_Shape& joined, const TopTools_ListOfShape& seams, HistoryRecorder& recorder) const
{
  TopTools_MapOfShape kept;
  TopExp::MapShapes(joined, kept);
  for (const TopoDS_Shape& seam : seams) kept.Remove(seam);
  ShapeUpgrade_UnifySameDomain unifier(joined, false, true, false);
  unifier.KeepShapes(kept);
  unifier.SetSafeInputMode(false);
  unifier.Build();
  struct
  {
    const TopTools_ListOfShape& Modified(const TopoDS_Shape& cell) { return history->Modified(cell); }
    const TopTools_ListOfShape& Generated(const TopoDS_Shape& cell) { return history->Generated(cell); }
    bool IsDeleted(const TopoDS_Shape& cell) { return history->IsRemoved(cell); }
    Handle(BRepTools_History) history;
  } unification{unifier.History()};
  recorder.Record(unification);
  return unifier.Shape();
}

// The shape's own side belongs to the skin on which it lies.
void ZELSmTrimByThick::NameSkins()
{
  ZELHVTJournalList& journal = *GetJournal();
  SheetSkins::Follow(&journal);
  if (reportsMaps) ZELMapContainer::Follow(&journal);

  ZELSmFaceType own = ZELSmFirstSkin;
  if (skins->GetNumberOfDomains()) own = SheetSkins::GetKind(skins->GetDomain(1)->GetCell(1));
  const ZELSmFaceType other = own == ZELSmFirstSkin ? ZELSmSecondSkin : ZELSmFirstSkin;
  ZELListPtrZELCell faces;
  shape->GetAllCells(faces, 2);
  for (ZELCell* const face : faces) {
    ZELListPtrZELHVTJournalItem reports;
    journal.SearchReportsAbout(face, reports);
    for (const ZELHVTJournalItem* const report : reports) {
      if (!report->GetAssociatedInfo()) continue;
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
  return part && shape && skins ? new ZELSmTrimByThick(part->GetFactory(), topData, part, shape, orientation, skins, first + second) : nullptr;
}
