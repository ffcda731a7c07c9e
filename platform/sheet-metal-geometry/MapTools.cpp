/*
 * Copies flat bodies to a new place together with the maps bound to their faces. A move makes the
 * image of the body, then clones the maps of its faces and adds the moved faces to the clones. A
 * move replaces the journal kept in the object, so InsertJournal has to follow the move whose
 * report is wanted.
 */
#include "sheet-metal-geometry/MapTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/FoldMapObjects.h"
#include <map>

ZELIMapTransformation_var ZELMapManager::CreateClone(ZELIn<ZELIMapTransformation> map, const ZELMathTransformation& motion, bool)
{
  const auto* const fold = dynamic_cast<const FoldMap*>(map.Get());
  return fold ? fold->FollowedBy(motion) : nullptr;
}

ZELMapTopTools::ZELMapTopTools(ZELIn<ZELGeoFactory> usedFactory, const ZELTopData& usedData) :
  factory(usedFactory), topData(usedData), journal(std::make_unique<ZELHVTJournalList>(usedData.GetSoftwareConfiguration())) {}

ZELMapTopTools::~ZELMapTopTools() = default;

ZELBody_var ZELMapTopTools::MoveUnfoldBody(const ZELMathTransformation& motion, ZELIn<ZELIMapGraph> sheet, ZELIn<ZELBody> flat)
{
  if (!factory || !flat) return nullptr;
  ZELTransfoManager move(motion, factory, ZELTransfoManager::MovesBodies);
  move.Add(flat);
  move.Run();
  journal.reset(JournalMaker(flat, move));

  std::map<ZELIMapTransformation*, ZELIMapTransformation_var> clones;
  for (ZELCell* const face : CellsOf(flat, 2)) {
    const auto* const bound = static_cast<BoundMaps*>(face->GetAttribute(BoundMaps::Id));
    if (!bound) continue;
    const ZELCell_var moved(move.ReadImage(face));
    moved->RemoveAttribute(BoundMaps::Id);                 // the copied one still names the old maps
    for (const ZELIMapTransformation_var& map : bound->maps) {
      // Faces that share a map share its clone too: with two faces on one map, the first makes the
      // clone and gives it an owner, the second only adds its cell.
      ZELIMapTransformation_var& clone = clones[map.Get()];
      if (!clone) {
        clone = ZELMapManager(factory, topData).CreateClone(map, motion);
        // A given sheet wins; the graph of the original is asked only without one.
        ZELIMapGraph_var owner(sheet.Get());
        if (owner || SUCCEEDED(map->GetGraph(owner))) owner->Add(clone);
      }
      clone->AddCell(moved);
    }
  }
  return ZELBody_var(move.ReadImage(flat));
}

void ZELMapTopTools::InsertJournal()
{
  // After the release the object holds no journal, so GetJournal gives null until the next move.
  if (topData.GetJournal()) topData.GetJournal()->InsertJournal(journal.release());
}

ZELHVTJournalList* ZELMapTopTools::JournalMaker(ZELIn<ZELBody> body, const ZELTransfoManager& move, int)
{
  auto* const journal = new ZELHVTJournalList;
  move.WriteReport(body, journal);
  return journal;
}
