#include "mechanical/DomainNames.h"
#include "geometry/DomainIndex.h"
#include <set>

namespace {

// A vertex between many merged faces could have any number of names.
constexpr std::size_t kMostBorderNames = 64;

}

ZELHVTAttrId DomainNames::identifier;

DomainNames* DomainNames::Of(ZELIn<const ZELDomain> domain)
{
  return static_cast<DomainNames*>(domain->GetAttribute(&identifier));
}

DomainNames& DomainNames::PutOn(ZELDomain& domain)
{
  auto* const names = new DomainNames(domain);
  domain.PutAttribute(names);                              // which takes it over
  return *names;
}

void DomainNames::Add(ZELCell& cell, Names own)
{
  std::ranges::sort(own, {}, &ZELMfName::GetAge);
  const auto repeated = std::ranges::unique(own);
  own.erase(repeated.begin(), repeated.end());
  for (const ZELMfName* const name : own) cells[name].push_back(&cell);
  if (!own.empty()) names.emplace(&cell, std::move(own));
}

const DomainNames::Names& DomainNames::GetOwn(const ZELCell& cell) const
{
  static const Names none;
  const auto found = names.find(&cell);
  return found == names.end() ? none : found->second;
}

ZELMfName* DomainNames::GetOldest(const ZELCell& cell, NameTable& table) const
{
  if (const Names& own = GetOwn(cell); !own.empty()) return own.front();
  const ZELListPtrZELMfName border = GetBorderNames(cell, table);
  return border.Size() ? border[1] : nullptr;
}

void DomainNames::GetAll(const ZELCell& cell, NameTable& table, ZELListPtrZELMfName& list) const
{
  for (ZELMfName* const name : GetOwn(cell)) list.Append(name);
  list.Append(GetBorderNames(cell, table));
}

void DomainNames::GetAll(ZELListPtrZELMfName& list) const
{
  for (const auto& [cell, own] : names)
    for (ZELMfName* const name : own) list.Append(name);
}

std::vector<ZELCell*> DomainNames::GetFacesAt(const ZELCell& cell) const
{
  const DomainIndex& index = domain.GetIndex();
  if (cell.GetDimension() == 1) return index.GetBounded(cell);
  std::vector<ZELCell*> faces;
  if (cell.GetDimension() > 0) return faces;
  for (const ZELCell* const edge : index.GetBounded(cell))
    for (ZELCell* const face : index.GetBounded(*edge))
      if (std::ranges::find(faces, face) == faces.end()) faces.push_back(face);
  return faces;
}

void DomainNames::GetAround(const ZELCell& cell, ZELListPtrZELMfName& list) const
{
  ZELListPtrZELCell vertices;
  if (cell.GetDimension() > 0) cell.GetAllCells(vertices, 0);
  else
    for (const ZELCell* const edge : domain.GetIndex().GetBounded(cell)) edge->GetAllCells(vertices, 0);
  for (const ZELCell* const vertex : vertices)
    for (const ZELCell* const face : GetFacesAt(*vertex))
      if (const Names& own = GetOwn(*face); !own.empty() && !list.Locate(own.front())) list.Append(own.front());
}

// One for every choice of one name per face, that of the oldest names first.
ZELListPtrZELMfName DomainNames::GetBorderNames(const ZELCell& cell, NameTable& table) const
{
  std::vector<Names> choices(1);
  int faceCount = 0;
  for (const ZELCell* const face : GetFacesAt(cell)) {
    const Names& own = GetOwn(*face);
    if (own.empty()) continue;
    ++faceCount;
    std::vector<Names> longer;
    for (const Names& choice : choices)
      for (ZELMfName* const name : own) {
        if (longer.size() == kMostBorderNames) break;
        longer.push_back(choice);
        longer.back().push_back(name);
      }
    choices = std::move(longer);
  }

  ZELListPtrZELMfName border;
  if (faceCount < 2) return border;
  for (Names& choice : choices) {
    std::ranges::sort(choice, {}, &ZELMfName::GetAge);
    ZELListPtrZELMfName faces;
    for (ZELMfName* const name : choice) faces.Append(name);
    border.Append(table.GetBorderName(cell.GetDimension(), faces));
  }
  return border;
}

// Two of its faces may have become one since; a single face has no edge between.
bool DomainNames::LiesBetween(const ZELCell& cell, const ZELListPtrZELMfName& faceNames) const
{
  const std::vector<ZELCell*> faces = GetFacesAt(cell);
  std::set<const ZELCell*> found;
  for (ZELMfName* const name : faceNames) {
    const ZELCell* named = nullptr;
    for (const ZELCell* const face : faces)                // the pieces of a cut face have the same names
      if (std::ranges::count(GetOwn(*face), name) && (!named || found.contains(named))) named = face;
    if (!named) return false;
    found.insert(named);
  }
  return found.size() > 1;
}

void DomainNames::GetCells(const ZELMfName* name, ZELListPtrZELCell& list) const
{
  if (!name->IsBorder()) {
    if (const auto found = cells.find(name); found != cells.end())
      for (ZELCell* const cell : found->second) list.Append(cell);
    return;
  }

  ZELListPtrZELMfName faceNames;
  name->GetComponents(faceNames);
  ZELListPtrZELCell candidates;
  const auto faces = cells.find(faceNames[1]);
  if (faces == cells.end()) return;
  for (const ZELCell* const face : faces->second) face->GetAllCells(candidates, name->GetDimension());
  candidates.RemoveDuplicates();
  for (ZELCell* const cell : candidates)
    if (LiesBetween(*cell, faceNames)) list.Append(cell);
}
