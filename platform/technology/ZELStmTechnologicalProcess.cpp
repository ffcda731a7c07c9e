/*
 * Keeps, under the name of a view, the cells of a process and the supports of a bend, and carries
 * them over from one feature's result to another's. Setters turn the caller's pointers into held
 * references through Hold, and getters turn them back through Show. LocalUpdate rewrites the
 * stored lists in place, so lists read before it do not show the new cells.
 */
#include "technology/ZELStmTechnologicalProcess.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"

namespace {

ZELListValZELCell_var Hold(const ZELListPtrZELCell& cells)
{
  ZELListValZELCell_var held;
  for (ZELCell* const cell : cells) held.Append(ZELCell_var(cell));
  return held;
}

ZELListPtrZELCell Show(const ZELListValZELCell_var& held)
{
  ZELListPtrZELCell cells;
  for (const ZELCell_var& cell : held) cells.Append(cell.Get());
  return cells;
}

}

HRESULT ZELStmTechnologicalProcess::SetCell(const ZELUnicodeString& view, const ZELListPtrZELCell& cells)
{
  // Creates the view if it is new. Supports already stored there stay.
  views[view].cells = Hold(cells);
  return S_OK;
}

HRESULT ZELStmTechnologicalProcess::SetCell(const ZELUnicodeString& view, ZELIn<ZELCell> cell)
{
  // A null cell fails before the view is touched, so earlier cells remain.
  return cell ? SetCell(view, ZELListPtrZELCell{cell}) : E_FAIL;
}

HRESULT ZELStmTechnologicalProcess::GetCells(const ZELUnicodeString& view, ZELListPtrZELCell& cells) const
{
  const auto found = views.find(view);
  // An unknown view empties the caller's list and fails; a known view without cells gives an empty
  // list and S_OK.
  cells = found == views.end() ? ZELListPtrZELCell() : Show(found->second.cells);
  return found == views.end() ? E_FAIL : S_OK;
}

HRESULT ZELStmTechnologicalProcess::LocalUpdate(const ZELISpecObject_var& target, const ZELISpecObject_var& modifier)
{
  bool hasCells = false;
  for (auto& [view, held] : views) {
    const ZELISpecObject_var from = ZELMfResult::ResultOf(modifier, view.c_str()), to = ZELMfResult::ResultOf(target, view.c_str());
    // Views before this one already have their new lists when this fails.
    if (!from || !to) return E_FAIL;
    for (ZELListValZELCell_var* const list : {&held.cells, &held.firstSupports, &held.secondSupports}) {
      ZELListPtrZELCell successors;
      for (const ZELCell_var& cell : *list) ZELMfBRepServices::GetCellsOfSameLabel(cell, from, to, successors);
      // Two old cells can lead to the same successor, which is to be held once.
      successors.RemoveDuplicates();
      *list = Hold(successors);
    }
    // Supports do not count: a process whose views keep supports but no cells fails.
    hasCells |= held.cells.Size() > 0;
  }
  return hasCells ? S_OK : E_FAIL;
}

HRESULT ZELStmTechnologicalBend::SetSupports(const ZELUnicodeString& view, const ZELListPtrZELCell& first,
                                             const ZELListPtrZELCell& second)
{
  views[view].firstSupports = Hold(first);
  views[view].secondSupports = Hold(second);
  return S_OK;
}

HRESULT ZELStmTechnologicalBend::GetSupports(const ZELUnicodeString& view, ZELListPtrZELCell& first,
                                             ZELListPtrZELCell& second) const
{
  const auto found = views.find(view);
  first = found == views.end() ? ZELListPtrZELCell() : Show(found->second.firstSupports);
  second = found == views.end() ? ZELListPtrZELCell() : Show(found->second.secondSupports);
  return found == views.end() ? E_FAIL : S_OK;
}

HRESULT ZELStmTechnologicalBend::Clone(const ZELISpecObject_var& feature, ZELStmTechnologicalProcess* process,
                                       ZELStmTechnologicalBend*& clone)
{
  // A null process also ends up here as null, and so fails.
  const auto* const bend = dynamic_cast<ZELStmTechnologicalBend*>(process);
  // The copy takes over views, name, K factor, feature and last modifier; the context alone is
  // changed below.
  clone = bend ? new ZELStmTechnologicalBend(*bend) : nullptr;
  if (!clone) return E_FAIL;
  clone->context = feature;
  return S_OK;
}
