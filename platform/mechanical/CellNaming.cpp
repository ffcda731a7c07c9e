#include "mechanical/CellNaming.h"
#include "geometry/DomainIndex.h"
#include "geometry/LyingOn.h"
#include "geometry/ZELGeoFactory.h"

CellNaming::CellNaming(const ZELISpecObject_var& maker, NameTable& names, ZELHVTJournalList& reports) :
  feature(maker), table(names), journal(reports) {}

void CellNaming::AddCarried(ZELIn<ZELBody> body)
{
  if (body) carried.emplace_back(body.Get());
}

void CellNaming::AddSource(ZELIn<ZELBody> body, const ZELMfScope& scope)
{
  const ZELBody& whole = *scope.GetBody();
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = body->GetDomain(position);
    if (DomainNames::Of(domain)) sources.Append(domain.Get());
    else if (domain->GetNumberOfCells() > 0) whole.GetDomainsOf(domain->GetCell(1), sources);
  }
}

void CellNaming::Name(ZELBody& body)
{
  ZELListPtrZELDomain candidates;
  body.GetDomainsNotIn(carried.empty() ? nullptr : carried.front(), candidates);
  std::ranges::copy_if(candidates, std::back_inserter(newDomains), [](ZELDomain* domain) { return !DomainNames::Of(domain); });
  if (newDomains.empty()) return;
  for (const ZELBody_var& before : carried) before->GetDomainsNotIn(body, lost);

  journal.Tass();
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item)) {
    for (ZELGeometry* const last : item->GetLastObjs())
      if (auto* const cell = dynamic_cast<ZELCell*>(last)) reports.emplace(cell, item);
    if (item->GetType() != ZELHVTJournalItem::Creation && item->GetLastObjs().Size() > 0)
      continued.insert(item->GetFirstObjs().begin(), item->GetFirstObjs().end());
  }

  for (ZELDomain* const domain : newDomains) Name(*domain);
}

// Most cells are as in the largest domain that went into the new one, and so are their names. The others are named in their order: names
// have an age.
void CellNaming::Name(ZELDomain& domain) const
{
  const ZELDomain* largest = nullptr;
  for (const auto* const domains : {&sources, &lost})
    for (const ZELDomain* const before : *domains)
      if (DomainNames::Of(before) && (!largest || before->GetNumberOfCells() > largest->GetNumberOfCells())) largest = before;

  const DomainIndex& index = domain.GetIndex();
  CellNumbers cells = index.GetCellsNotIn(largest);        // in their order
  const int newCount = cells.GetCount();
  const auto add = [&](ZELCell* cell) {
    if (cells.Find(cell) < 0 && cell->GetDimension() < 3 && index.Contains(*cell)) cells.Add(cell);
  };
  for (const auto& [cell, report] : reports) add(cell);
  for (const auto* const domains : {&sources, &lost})      // these are asked for names too
    for (const ZELDomain* const before : *domains) {
      ZELListPtrZELCell others;
      if (before != largest) before->GetAllCells(others);
      for (ZELCell* const cell : others) add(cell);
    }
  std::vector<ZELCell*> ordered = cells.GetCells();
  if (cells.GetCount() > newCount)
    std::ranges::sort(ordered, {}, [&](const ZELCell* cell) { return std::pair(-cell->GetDimension(), index.GetOrder(*cell)); });

  DomainNames& names = DomainNames::PutOn(domain);
  for (ZELCell* const cell : ordered) {
    const auto report = reports.find(cell);
    if (report == reports.end()) names.Add(*cell, NameKept(*cell));
    else if (report->second->GetType() == ZELHVTJournalItem::Creation) names.Add(*cell, NameCreated(*cell, *report->second));
    else names.Add(*cell, NameChanged(*report->second));
  }
  if (largest) names.AddOthers(*DomainNames::Of(largest), cells);
}

// The names of a cell in what the new body was made from, and in the domains that went into it.
const DomainNames* CellNaming::FindGivenUp(ZELCell& cell) const
{
  for (const auto* const domains : {&sources, &lost})
    for (const ZELDomain* const domain : *domains)
      if (domain->IsCellIn(cell)) return DomainNames::Of(domain);
  return nullptr;
}

// A parent may also lie in a domain that is still there.
const DomainNames* CellNaming::FindNames(ZELCell& parent) const
{
  if (const DomainNames* const names = FindGivenUp(parent)) return names;
  for (const ZELBody_var& before : carried) {
    ZELListPtrZELDomain domains;
    before->GetDomainsOf(parent, domains);
    if (domains.Size() > 0) return DomainNames::Of(domains[1]);
  }
  return nullptr;
}

std::vector<CellNaming::Parent> CellNaming::GetParents(const ZELHVTJournalItem& report) const
{
  std::vector<Parent> parents;
  for (ZELGeometry* const first : report.GetFirstObjs())
    if (auto* const cell = dynamic_cast<ZELCell*>(first))
      if (const DomainNames* const names = FindNames(*cell)) parents.push_back({*cell, *names});
  return parents;
}

// A cell of the part before that lives on nowhere else has become the product, though only a creation is reported. A cell that is its own
// product has taken others in, or was there before; a line that becomes an edge of a wall is neither.
bool CellNaming::IsMergedInto(ZELCell& parent, const ZELCell& product, const ZELHVTJournalItem& report) const
{
  const auto hasParent = [&](const ZELDomain* domain) { return domain->IsCellIn(parent); };
  if (&parent == &product) return report.GetFirstObjs().Size() > 1 || std::ranges::any_of(lost, hasParent);
  if (parent.GetDimension() != product.GetDimension() || std::ranges::any_of(newDomains, hasParent) || std::ranges::none_of(lost, hasParent))
    return false;
  if (!continued.contains(&parent)) return true;
  return parent.GetDimension() == 1 && LiesOn(product.GetShape(), parent.GetShape(), product.GetFactory()->GetResolution());
}

const CellNaming::Names& CellNaming::NameCreated(const ZELCell& cell, const ZELHVTJournalItem& report) const
{
  Names names;
  ZELListPtrZELMfName components;
  for (const Parent& parent : GetParents(report)) {
    if (IsMergedInto(parent.cell, cell, report)) std::ranges::copy(parent.names.GetOwn(parent.cell), std::back_inserter(names));
    else if (ZELMfName* const oldest = parent.names.GetOldest(parent.cell, table)) components.Append(oldest);
  }
  // The order of the parents may change with the features before.
  std::ranges::sort(components, {}, &ZELMfName::GetAge);
  components.RemoveDuplicates();
  const ZELHVTJournalInfo* const info = report.GetAssociatedInfo();
  names.push_back(table.GetName(feature, info ? info->GetNumber() : 0, cell.GetDimension(), components));
  return table.GetList(std::move(names));
}

const CellNaming::Names& CellNaming::NameChanged(const ZELHVTJournalItem& report) const
{
  Names names;
  for (const Parent& parent : GetParents(report)) std::ranges::copy(parent.names.GetOwn(parent.cell), std::back_inserter(names));
  return table.GetList(std::move(names));
}

const CellNaming::Names& CellNaming::NameKept(ZELCell& cell) const
{
  const DomainNames* const known = FindGivenUp(cell);
  return known ? known->GetOwn(cell) : table.GetList({});
}
