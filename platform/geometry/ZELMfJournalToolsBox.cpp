/*
 * Answers which cells came from which by asking a journal of geometry reports, and also writes,
 * reads and prunes such reports. The searches pass the journal's lists through AppendCells, which
 * keeps the cells; the functions that remove infos share one walk, RemoveInfosIf, and differ in
 * the test they hand it. Lists given for results are added to, not emptied. A missing journal,
 * item or body gives E_FAIL, or null where an object is returned.
 */
#include "geometry/ZELHVTJournal.h"

// The cell in left is skipped; null skips none. Objects that are not cells fall out at the cast,
// and a cell already in the list, even from an earlier call, is not added twice.
static void AppendCells(const ZELListPtrZELGeometry& objects, const ZELCell* left, ZELListPtrZELCell& cells)
{
  for (ZELGeometry* const object : objects)
    if (const auto cell = dynamic_cast<ZELCell*>(object); cell && cell != left && !cells.Locate(cell)) cells.Append(cell);
}

HRESULT ZELMfJournalToolsBox::FindChildren(ZELIn<ZELHVTJournalList> journal, ZELIn<ZELCell> cell, ZELListPtrZELCell& children, int)
{
  if (!journal || !cell) return E_FAIL;
  ZELListPtrZELGeometry descendants;
  journal->FindDescendants(cell, descendants);
  AppendCells(descendants, nullptr, children);
  return S_OK;
}

HRESULT ZELMfJournalToolsBox::FindParents(ZELIn<ZELHVTJournalList> journal, ZELIn<ZELCell> cell, ZELListPtrZELCell& parents, int)
{
  if (!journal || !cell) return E_FAIL;
  ZELListPtrZELGeometry ancestors;
  journal->FindAncestors(cell, ancestors);
  // The cell itself is left out here; FindChildren would pass it on if the journal named it.
  AppendCells(ancestors, cell, parents);
  return S_OK;
}

ZELCell* ZELMfJournalToolsBox::FindNewCell(ZELIn<ZELHVTJournalList> journal, ZELIn<ZELCell> cell, int dimension)
{
  ZELListPtrZELCell newCells;
  FindNewCells(journal, {cell.Get()}, dimension, newCells);
  // Lists count from 1. Without a journal newCells stays empty, so the answer is null.
  return newCells.Size() > 0 ? newCells[1] : nullptr;
}

HRESULT ZELMfJournalToolsBox::FindNewCells(ZELIn<ZELHVTJournalList> journal, const ZELListPtrZELCell& cells, int dimension,
                                           ZELListPtrZELCell& newCells)
{
  if (!journal) return E_FAIL;
  ZELListPtrZELGeometry lasts;
  for (ZELCell* const cell : cells)
    if (cell) journal->FindLasts(cell, 0, lasts);
  // The lasts may differ in dimension from the cell: asked for dimension 2, an edge gives only the
  // faces among its lasts.
  ZELListPtrZELCell images;
  AppendCells(lasts, nullptr, images);
  for (ZELCell* const image : images)
    if (image->GetDimension() == dimension && !newCells.Locate(image)) newCells.Append(image);
  return S_OK;
}

HRESULT ZELMfJournalToolsBox::CreateOrder(ZELIn<ZELHVTJournalList> journal, const ZELListPtrZELGeometry& firsts,
                                          const ZELListPtrZELGeometry& lasts, int type, int hasInfo, int number)
{
  if (!journal) return E_FAIL;
  journal->Report(type, firsts, lasts, hasInfo ? new ZELHVTJournalInfo(number) : nullptr);
  return S_OK;
}

HRESULT ZELMfJournalToolsBox::ReadOrder(ZELIn<ZELHVTJournalItem> item, ZELListPtrZELGeometry& firsts, ZELListPtrZELGeometry& lasts,
                                        int& type, int, int)
{
  if (!item) return E_FAIL;
  firsts.Append(item->GetFirstObjs());
  lasts.Append(item->GetLastObjs());
  type = item->GetType();
  return S_OK;
}

HRESULT ZELMfJournalToolsBox::CleanUselessOrders(ZELIn<ZELHVTJournalList> journal, ZELIn<ZELBody> body)
{
  if (!journal || !body) return E_FAIL;
  journal->KeepLasts([body](ZELGeometry* last) {
    const auto cell = dynamic_cast<ZELCell*>(last);
    return cell && body->IsCellIn(cell);
  });
  return S_OK;
}

// An edge passes with at most one cell around it: a border edge has 1 and passes, an edge between
// two faces has 2 and does not. A vertex passes with none, or at the end of a single edge that
// itself has nothing around it.
static bool IsFollowed(const ZELCell& cell, ZELIn<ZELBody> body)
{
  if (cell.GetDimension() == 2) return true;
  const ZELListPtrZELCell around = CellsAround(cell, body);
  if (cell.GetDimension() == 1 || around.Size() != 1) return around.Size() < 2;
  return CellsAround(*around[1], body).Size() == 0;        // a hole has a vertex with only one edge
}

HRESULT ZELMfJournalToolsBox::GetFollowedCells(ZELIn<ZELBody> body, ZELListPtrZELCell& followed)
{
  if (!body) return E_FAIL;
  for (const int dimension : {2, 1, 0}) {
    for (ZELCell* const cell : CellsOf(body, dimension))
      if (IsFollowed(*cell, body)) followed.Append(cell);
  }
  return S_OK;
}

// The infos of the reports that pass are taken away.
static HRESULT RemoveInfosIf(ZELIn<ZELHVTJournalList> journal, const std::function<bool(const ZELHVTJournalItem&)>& passes)
{
  if (!journal) return E_FAIL;
  // Only the info goes; the report stays in the journal, so Next can go on from it.
  for (auto item = journal->Next(nullptr); item; item = journal->Next(item))
    if (passes(*item)) item->SetAssociatedInfo(nullptr);
  return S_OK;
}

HRESULT ZELMfJournalToolsBox::RemoveInfos(ZELIn<ZELHVTJournalList> journal)
{
  return RemoveInfosIf(journal, [](const ZELHVTJournalItem&) { return true; });
}

HRESULT ZELMfJournalToolsBox::RemoveInfosForSpecifiedCells(ZELIn<ZELHVTJournalList> journal, const ZELListPtrZELCell& cells)
{
  return RemoveInfosIf(journal, [&](const ZELHVTJournalItem& item) {
    // One matching last is enough; the firsts are not looked at.
    return std::ranges::any_of(item.GetLastObjs(), [&](ZELGeometry* last) { return cells.Locate(dynamic_cast<ZELCell*>(last)); });
  });
}

HRESULT ZELMfJournalToolsBox::RemoveInfosOnCreation(ZELIn<ZELHVTJournalList> journal)
{
  return RemoveInfosIf(journal, [](const ZELHVTJournalItem& item) { return item.GetType() == ZELHVTJournalItem::Creation; });
}

ZELHVTJournalList* ZELMfJournalToolsBox::DuplicateJournal(ZELIn<ZELHVTJournalList> journal)
{
  if (!journal) return nullptr;
  auto copy = std::make_unique<ZELHVTJournalList>();
  journal->Copy(*copy);
  // Up to here the unique_ptr frees the copy if Copy throws; from here on the caller holds it.
  return copy.release();
}
