/*
 * Carries cells from one scope to another by their names, and changes which names the references
 * of a part stand for. It keeps no state: names come from the scopes, from the references and from
 * the part's name table.
 */
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/CellReference.h"
#include "mechanical/PartContainer.h"
#include "mechanical/ZELMfGNServices.h"

HRESULT ZELMfBRepServices::GetCellsOfSameLabel(ZELIn<ZELCell> cell, const ZELISpecObject_var& from, const ZELISpecObject_var& to,
                                               ZELListPtrZELCell& cells)
{
  ZELMfScope *first = nullptr, *second = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(from, first)) || FAILED(ZELMfGNServices::GetScope(to, second))) return E_FAIL;
  return GetCellsOfSameLabel(cell, first, second, cells);
}

// Adds to what the list already holds. Several names can lead to the same cell, hence the check
// before each is appended. Finding no cell is no failure; S_OK then comes with an unchanged list.
HRESULT ZELMfBRepServices::GetCellsOfSameLabel(ZELIn<ZELCell> cell, ZELMfScope* from, ZELMfScope* to, ZELListPtrZELCell& cells)
{
  ZELListPtrZELMfName names;
  if (!from || !to || FAILED(from->GetNames(cell, names))) return E_FAIL;
  for (const ZELMfName* const name : names) {
    ZELListPtrZELCell found;
    to->GetCells(name, found);
    for (ZELCell* const each : found)
      if (!cells.Locate(each)) cells.Append(each);
  }
  return S_OK;
}

void ZELMfBRepServices::GetNames(const ZELISpecObject_var& reference, ZELListPtrZELMfName& names)
{
  if (const auto* const cell = dynamic_cast<CellReference*>(reference.Get())) names.Append(cell->GetNames());
}

ZELListValZELISpecObject_var ZELMfBRepServices::FollowSuccessors(const std::unordered_map<ZELMfName*, ZELMfName*>& successors,
                                                                 const ZELIContainer_var& part, const ZELISpecObject_var& maker)
{
  NameTable::Successors all;
  // Without a maker the given names are replaced too; with one, just the descendants that the
  // table finds for it. On a clash merge keeps the entry already there, so a given successor wins
  // over a derived one.
  if (!maker) all = successors;
  all.merge(PartContainer::Of(part).names->GetDescendants(successors, maker));
  ZELListValZELBaseUnknown_var references;
  ZELListValZELISpecObject_var changed;
  part->ListMembers(ZELIMfBRep::ClassName(), references);
  // Replace tells whether the reference was affected, and those that were not stay out of the
  // answer.
  for (const ZELIMfBRep_var reference : references)
    if (auto* const cell = dynamic_cast<CellReference*>(reference.Get()); cell && cell->Replace(all)) changed.Append(reference);
  return changed;
}
