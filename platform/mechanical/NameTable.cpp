/*
 * Keeps each combination of feature, number, dimension and components as one name, so within a
 * table names can be compared by address. Ages count up from 1 and give an order that does not
 * depend on addresses. Every new name is entered in the `made` list of its components, and
 * GetDescendants follows these lists from replaced names to what was built on them. GetList does
 * the same for lists of names as GetName does for single ones.
 */
#include "mechanical/NameTable.h"
#include "document/ZELSpecAlias.h"
#include "mechanical/CellNames.h"

// Reads just the fields that IsSame compares, so equal names have equal hashes. A component's age
// can stand for it, being unique in the table.
std::size_t NameTable::Hash::operator()(const ZELMfName* name) const
{
  std::size_t hash = reinterpret_cast<std::size_t>(name->feature.Get());
  const auto add = [&](std::size_t part) { hash = (hash ^ part) * 0x9E3779B97F4A7C15; };
  add(name->number);
  add(name->dimension);
  for (const ZELMfName* const component : name->components) add(component->age);
  return hash ^ hash >> 32;
}

bool NameTable::IsSame::operator()(const ZELMfName* a, const ZELMfName* b) const
{
  return a->feature.Get() == b->feature.Get() && a->number == b->number && a->dimension == b->dimension
         && a->components == b->components;
}

// A program may hold cells longer than their part.
NameTable::~NameTable()
{
  // The loop relies on the removal of the attribute to take the cell out of `cells`.
  for (const ZELMfName& name : names)
    while (!name.cells.empty()) name.cells.back()->RemoveAttribute(&CellNames::identifier);
}

ZELMfName* NameTable::GetName(const ZELISpecObject_var& feature, int number, int dimension, const ZELListPtrZELMfName& components)
{
  ZELMfName name;
  name.feature = feature;
  name.number = number;
  name.dimension = dimension;
  name.components = components;
  name.age = static_cast<int>(names.size()) + 1;
  // The local name serves as a probe; its age is neither hashed nor compared, and counts only if
  // the name is new.
  if (const auto found = known.find(&name); found != known.end()) return *found;
  // A deque does not move its elements when it grows at the end, so the pointers handed out stay
  // good.
  ZELMfName* const added = *known.insert(&names.emplace_back(name)).first;
  for (ZELMfName* const component : components) component->made.push_back(added);
  if (feature) byFeature[feature.Get()].push_back(added);
  return added;
}

// In order of age: what a name was made from has its successor before it, and the successors have the same order.
NameTable::Successors NameTable::GetDescendants(const Successors& parents, const ZELISpecObject_var& maker)
{
  const auto isOlder = [](const ZELMfName* name, const ZELMfName* other) { return name->age < other->age; };
  std::set<ZELMfName*, decltype(isOlder)> open;
  for (const auto& [parent, successor] : parents) open.insert(parent->made.begin(), parent->made.end());
  Successors descendants;
  while (!open.empty()) {
    // The oldest comes first. A name is younger than its components, so their successors are
    // settled by now.
    ZELMfName* const name = open.extract(open.begin()).value();
    ZELListPtrZELMfName components = name->components;
    for (ZELMfName*& component : components) {
      // With a maker, a parent is replaced only in names which that feature made; successors found
      // on the way are replaced in any name.
      const auto parent = !maker || name->feature == maker ? parents.find(component) : parents.end();
      const auto made = descendants.find(component);
      if (parent != parents.end()) component = parent->second;
      else if (made != descendants.end()) component = made->second;
    }
    // Without a replaced component there is no successor, and what was made from this name is not
    // followed.
    if (components == name->components) continue;
    // A successor can be younger than its neighbours, and two components can get the same one: 3
    // and 5 both replaced by 9 leave a single 9.
    std::ranges::sort(components, {}, &ZELMfName::GetAge);
    components.RemoveDuplicates();
    descendants.emplace(name, GetName(name->feature, name->number, name->dimension, components));
    open.insert(name->made.begin(), name->made.end());
  }
  return descendants;
}

const NameTable::Names& NameTable::GetList(Names list)
{
  static const Names none;                                 // no name knows these cells, and they may outlive the part as well
  if (list.empty()) return none;
  std::ranges::sort(list, {}, &ZELMfName::GetAge);
  const auto repeated = std::ranges::unique(list);
  list.erase(repeated.begin(), repeated.end());
  // Elements of a set stay in place, so the address is lasting and equal lists share it.
  return *lists.insert(std::move(list)).first;
}

void ZELMfName::GetComponents(ZELListPtrZELMfName& list) const
{
  list.Append(components);
}

HRESULT ZELMfName::GetLabel(ZELUnicodeString& label) const
{
  label = ZELSpecNameOf(GetFeature()) + "." + std::to_string(number);
  return S_OK;
}

ZELISpecObject_var ZELMfName::GetFeature() const
{
  if (feature || components.Size() == 0) return feature;
  // A border name has no feature of its own and answers with that of its youngest component: of
  // ages 3 and 8, that of 8.
  return (*std::ranges::max_element(components, {}, &ZELMfName::GetAge))->GetFeature();
}
