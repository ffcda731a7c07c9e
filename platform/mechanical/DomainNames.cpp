/*
 * Answers two questions for one domain: which names a cell has, and which cells a name stands for.
 * A cell's own names come from the map `different` if it has an entry there, and otherwise from
 * the list attached to the cell itself. Names of edges and vertices between faces are not kept
 * here: GetBorderNames works them out from the faces' own names and takes them from the part's
 * table, and GetCells goes the opposite way. Lists are held by address, so they have to stay where
 * they are while the domain uses them.
 */
#include "mechanical/DomainNames.h"
#include "geometry/DomainIndex.h"
#include "mechanical/CellNames.h"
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

void DomainNames::Add(ZELCell& cell, const Names& names)
{
  const CellNames* const first = CellNames::Of(cell);
  // Comparing addresses is enough, since NameTable::GetList gives equal lists the same address. A
  // cell that got its first list in another domain keeps it, and the new one is noted here.
  if (!first) cell.PutAttribute(new CellNames(cell, names));                   // which takes it over
  else if (&first->names != &names) different.emplace(&cell, &names);
}

void DomainNames::AddOthers(const DomainNames& before, const CellNumbers& added)
{
  // Only differing lists need carrying over; a first list travels with its cell. An entry made
  // here earlier stays, because emplace does not replace it.
  for (const auto& [cell, names] : before.different)
    if (added.Find(cell) < 0 && domain.GetIndex().Contains(*cell)) different.emplace(cell, names);
}

const DomainNames::Names& DomainNames::GetOwn(const ZELCell& cell) const
{
  static const Names none;
  // The domain's entry has to win over the cell's list, which may hold what the cell was called in
  // another domain.
  if (const auto found = different.find(const_cast<ZELCell*>(&cell)); found != different.end()) return *found->second;
  const CellNames* const first = CellNames::Of(cell);
  return first ? first->names : none;
}

ZELMfName* DomainNames::GetOldest(const ZELCell& cell, NameTable& table) const
{
  if (const Names& own = GetOwn(cell); !own.empty()) return own.front();
  // Taking a border name may add it to the table, which is why even this query needs the table.
  // The first one is built from the oldest name of each face.
  const ZELListPtrZELMfName border = GetBorderNames(cell, table);
  return border.Size() ? border[1] : nullptr;
}

void DomainNames::GetAll(const ZELCell& cell, NameTable& table, ZELListPtrZELMfName& list) const
{
  for (ZELMfName* const name : GetOwn(cell)) list.Append(name);
  list.Append(GetBorderNames(cell, table));
}

std::vector<ZELCell*> DomainNames::GetFacesAt(const ZELCell& cell) const
{
  const DomainIndex& index = domain.GetIndex();
  std::vector<ZELCell*> faces;
  if (cell.GetDimension() == 1) std::ranges::copy(index.GetBounded(cell), std::back_inserter(faces));
  if (cell.GetDimension() > 0) return faces;
  // Two edges at a vertex can share a face, hence the search before adding. At the corner of a
  // box, three edges with two faces each give six hits but three faces.
  for (const ZELCell* const edge : index.GetBounded(cell))
    for (ZELCell* const face : index.GetBounded(*edge))
      if (std::ranges::find(faces, face) == faces.end()) faces.push_back(face);
  return faces;
}

void DomainNames::GetAround(const ZELCell& cell, ZELListPtrZELMfName& list) const
{
  ZELListPtrZELCell vertices;
  // For a vertex these are the ends of all edges that meet there, so the faces around its
  // neighbours count too.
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
  // Starts with one empty choice, which each named face multiplies by its number of names: faces
  // with 2 and 3 names give 1, then 2, then 6 choices.
  std::vector<Names> choices(1);
  int faceCount = 0;
  for (const ZELCell* const face : GetFacesAt(cell)) {
    const Names& own = GetOwn(*face);
    if (own.empty()) continue;
    ++faceCount;
    std::vector<Names> longer;
    for (const Names& choice : choices)
      for (ZELMfName* const name : own) {
        // Cuts off the later choices, so the one with the oldest names survives. Each choice that
        // is kept still has one name for every named face.
        if (longer.size() == kMostBorderNames) break;
        longer.push_back(choice);
        longer.back().push_back(name);
      }
    choices = std::move(longer);
  }

  ZELListPtrZELMfName border;
  if (faceCount < 2) return border;
  for (Names& choice : choices) {
    // The table compares components in order, so the same faces met in another order must not give
    // a second name.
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
    // Settles on a face that no earlier name has taken, if there is one. With the names a, a and
    // two pieces that both have a, the first takes one piece and the second the other; with one
    // piece alone, `found` stays at one and the answer is false.
    const ZELCell* named = nullptr;
    for (const ZELCell* const face : faces)                // the pieces of a cut face have the same names
      if (std::ranges::count(GetOwn(*face), name) && (!named || found.contains(named))) named = face;
    if (!named) return false;
    found.insert(named);
  }
  return found.size() > 1;
}

// In the domain's order.
std::vector<ZELCell*> DomainNames::FindCells(const ZELMfName* name) const
{
  const DomainIndex& index = domain.GetIndex();
  std::vector<ZELCell*> cells;
  // A name's list of cells reflects only first names and covers other domains too. Cells with an
  // entry in `different` are left to the next loop, which goes by their names here, so none comes
  // twice.
  for (ZELCell* const cell : name->GetCells())
    if (!different.contains(cell) && index.Contains(*cell)) cells.push_back(cell);
  for (const auto& [cell, names] : different)
    if (std::ranges::count(*names, name)) cells.push_back(cell);
  std::ranges::sort(cells, {}, [&](const ZELCell* cell) { return index.GetOrder(*cell); });
  return cells;
}

void DomainNames::GetCells(const ZELMfName* name, ZELListPtrZELCell& list) const
{
  if (!name->IsBorder()) {
    for (ZELCell* const cell : FindCells(name)) list.Append(cell);
    return;
  }

  ZELListPtrZELMfName faceNames;
  name->GetComponents(faceNames);
  ZELListPtrZELCell candidates;
  // A cell between the faces must bound one with the first name, so the others need no search. An
  // edge shared by two such faces is found twice until duplicates are removed.
  for (const ZELCell* const face : FindCells(faceNames[1])) face->GetAllCells(candidates, name->GetDimension());
  candidates.RemoveDuplicates();
  for (ZELCell* const cell : candidates)
    if (LiesBetween(*cell, faceNames)) list.Append(cell);
}
