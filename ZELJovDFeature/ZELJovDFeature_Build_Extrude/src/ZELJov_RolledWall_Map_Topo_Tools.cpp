/*
 * Rewrites journal entries after a shape is made, giving the cells numbers that tell them apart.
 * One method numbers faces and limit edges by their place along the profile, the other turns each
 * subdivision into numbered creations.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Map_Topo_Tools.h"
#include "geometry/ZELHVTJournal.h"

void ZELJov_RolledWall_Map_Topo_Tools::RattrapageJournalOfShape_Basic(ZELIn<ZELBody> shape, const RolledProfile& profile,
                                                                      ZELHVTJournalList& journal)
{
  ZELListPtrZELCell faces = CellsOf(shape, 2);
  std::ranges::sort(faces, {}, [&](ZELCell* face) { return profile.GetPlaceOf(PointOf(face)); });

  journal.Tass();
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item)) {
    const ZELCell_var made(item->GetLastObjs().Size() == 1 ? item->GetLastObjs()[1] : nullptr);
    if (const int number = faces.Locate(made.Get())) item->SetAssociatedInfo(new ZELHVTJournalInfo(number));
    else if (ZELHVTJournalInfo* const limit = item->GetAssociatedInfo(); limit && ZELEdge_var(made)) {
      ZELListPtrZELCell bounded;
      made->GetBoundedCells(shape, bounded);
      // Each face has a pair of numbers for its limits: a limit numbered 1 stays 1 on the first
      // face and becomes 1 + 2 * (2 - 1) = 3 on the second.
      limit->SetNumber(limit->GetNumber() + 2 * (faces.Locate(bounded[1]) - 1));
    }
  }
}

void ZELJov_RolledWall_Map_Topo_Tools::RattrapageJournalOfShape_CaseCircle(ZELHVTJournalList& journal)
{
  ZELListPtrZELHVTJournalItem divisions;
  journal.SearchReportsAbout(ZELHVTJournalItem::Subdivision, divisions);
  for (ZELHVTJournalItem* const division : divisions) {
    // The same parents are reported again below, once for each end, with numbers that start at 1
    // for each subdivision.
    division->SetActiveMode(0);
    int number = 0;
    for (ZELGeometry* const end : division->GetLastObjs())
      journal.ReportCreation(division->GetFirstObjs(), {end}, new ZELHVTJournalInfo(++number));
  }
}
