// The object in the tree of its document: fathers, children, extensions, and its end.
#include "document/ZELSpecObject.h"
#include "document/ZELFeatCont.h"
#include "document/ZELIBuild.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "geometry/ZELBody.h"
#include "object-modeler/ZELError.h"

namespace {

// Adds to the list in the given order and never empties it; a null or unknown interface name
// leaves it as it was.
void AppendAnswering(const std::vector<ZELSpecObject*>& objects, const char* interfaceName, ZELListValZELISpecObject_var& list)
{
  const ZELMetaClass* const interface = interfaceName ? ZELMetaClass::FindInterface(interfaceName) : nullptr;
  if (!interface) return;                                  // nobody has used it yet
  for (ZELSpecObject* object : objects)
    if (object->Answers(*interface->interface)) list.Append(ZELISpecObject_var(object));
}

}

const ZELUnicodeString& ZELISpecObject::GetLateType() const
{
  // Static because the caller gets a reference, which must outlive the call.
  static const ZELUnicodeString none;
  return none;
}

ZELListPtrZELGeometry* ZELISpecObject::ListGeometry(const char*)
{
  return new ZELListPtrZELGeometry;
}

ZELSpecObject::ZELSpecObject(const ZELIContainer_var& document, const ZELISpecObject_var& startUp) :
  ZELObject(startUp->GetLateType()), holdsGenerated(startUp->IsOfLateType("SHM_NewGenTool"))
{
  // Only the declarations are copied, not the values, so a new object starts unvalued whatever the
  // start-up holds.
  for (const Attribute& declared : Of(startUp)->attributes)
    attributes.push_back({declared.key, declared.kind, declared.itemKind, declared.direction, declared.isExtended});
  ZELFeatCont_var(document)->Add(*this);
}

ZELSpecObject::ZELSpecObject(std::string_view lateType) : ZELObject(lateType) {}

ZELSpecObject::~ZELSpecObject()
{
  Leave();                                                 // only when the constructor of a derived class has failed
}

// Null for a null handle and for an object of another implementation, so callers can test both at
// once.
ZELSpecObject* ZELSpecObject::Of(const ZELISpecObject_var& object)
{
  return dynamic_cast<ZELSpecObject*>(object.Get());
}

ZELIContainer_var ZELSpecObject::GetFeatContainer()
{
  return ZELIContainer_var(container);
}

ZELISpecObject_var ZELSpecObject::GetFather()
{
  return ZELISpecObject_var(father);
}

ZELISpecObject_var ZELSpecObject::GetExtendedFeature()
{
  return ZELISpecObject_var(extendedFeature);
}

// From here on `Owner` and `Node` lead to the feature, even if the object also has a father.
void ZELSpecObject::Extend(ZELSpecObject& feature)
{
  extendedFeature = &feature;
  feature.extensions.push_back(this);
  for (Attribute& attribute : attributes)
    if (attribute.isExtended) attribute.values = {&feature};
}

void ZELSpecObject::GetExtensions(ZELListValZELISpecObject_var& list)
{
  for (ZELSpecObject* extension : extensions) list.Append(extension->Self());
}

HRESULT ZELSpecObject::Update(ZELISpecObject_var* failed)
{
  // A start-up or a removed object has nothing to build, which counts as success.
  if (!container) return S_OK;
  const ZELIUpdateEngine_var engine = GetFeatContainer();
  return engine ? engine->Update(Self(), failed) : E_NOTIMPL;
}

ZELListPtrZELGeometry* ZELSpecObject::ListGeometry(const char* className)
{
  auto* const list = new ZELListPtrZELGeometry;
  const ZELIGeometricalElement_var element(this);
  const ZELBody_var body = element ? element->GetBodyResult() : nullptr;
  if (!body) return list;
  if (className == std::string_view("ZELBody")) {
    list->Append(body.Get());
    return list;
  }
  // Goes from faces to edges to vertices and stops at the first dimension that gives a match. A
  // box asked for "ZELGeometry" gives its six faces and no edges; a class of edges finds nothing
  // among the faces and is met one step later.
  for (int dimension = 2; dimension >= 0 && list->Size() == 0; --dimension) {
    for (ZELCell* cell : CellsOf(body, dimension))
      if (className == std::string_view(ZELGeometry::ClassName()) || cell->IsAKindOf(className)) list->Append(cell);
  }
  return list;
}

std::vector<ZELSpecObject*> ZELSpecObject::Subtree()
{
  // An explicit stack instead of recursion, filled in reverse so that the first child is on top.
  // With children A and B, and A1 and A2 below A, the result is A, A1, A2, B. The object itself is
  // not in it.
  std::vector<ZELSpecObject*> subtree, open(children.rbegin(), children.rend());
  while (!open.empty()) {
    ZELSpecObject* const next = open.back();
    open.pop_back();
    subtree.push_back(next);
    open.insert(open.end(), next->children.rbegin(), next->children.rend());
  }
  return subtree;
}

HRESULT ZELSpecObject::Append(const ZELISpecObject_var& child)
{
  return InsertChild(child, children.empty() ? nullptr : children.back()->Self());
}

// All refusals come before the first change, so a refused call leaves the tree as it was.
HRESULT ZELSpecObject::InsertChild(const ZELISpecObject_var& newChild, const ZELISpecObject_var& after)
{
  ZELSpecObject* const child = Of(newChild);
  ZELSpecObject* const previous = Of(after);
  if (!container || !child || child->container != container) return Refuse("NotInDocument", {ZELSpecNameOf(newChild)});
  if (previous && previous->father != this) return Refuse("NoChild", {ZELSpecNameOf(after)});
  // Must come before the child is taken out below, or the place to insert behind could no longer
  // be found. It also lets `Append` accept the child that is already last.
  if (child == previous) return S_OK;
  // Goes up through extended features as well as fathers, so a feature cannot end up below its own
  // extension.
  for (ZELSpecObject* ancestor = this; ancestor; ancestor = ancestor->Owner())
    if (ancestor == child) return Refuse("OwnAncestor", {ZELSpecNameOf(newChild)});

  ZELSpecObject* const oldFather = child->father;
  if (oldFather) std::erase(oldFather->children, child);
  // The place is looked up after the erase, which shifts positions: in A, B, C, moving A behind B
  // first leaves B, C and then gives B, A, C.
  children.insert(previous ? std::ranges::find(children, previous) + 1 : children.begin(), child);
  child->father = this;
  // A move within the same father changes only the order and does not mark the child.
  if (oldFather != this) {
    if (oldFather) oldFather->ChildrenChanged();
    child->SetToBeUpdated(1);                              // what a reference needs depends on its place in the tree
  }
  ChildrenChanged();
  return S_OK;
}

// The child only loses its father: it stays in the container, and is marked with all below it.
HRESULT ZELSpecObject::Remove(const ZELISpecObject_var& oldChild)
{
  ZELSpecObject* const child = Of(oldChild);
  if (!child || child->father != this) return Refuse("NoChild", {ZELSpecNameOf(oldChild)});
  std::erase(children, child);
  child->father = nullptr;
  child->SetToBeUpdated(1);
  ChildrenChanged();
  return S_OK;
}

void ZELSpecObject::ChildrenChanged()
{
  // During a removal the children go one by one, and a father that is going itself need not react
  // to each.
  if (isRemoving) return;
  // A change in the tool of generated features counts as a change of the feature that owns it.
  if (holdsGenerated && father) father->Changed();
  OnChildrenChanged();
}

int ZELSpecObject::IsDescendant(const ZELISpecObject_var& child)
{
  // Direct children only: a grandchild gives 0.
  return child && Of(child)->father == this;
}

int ZELSpecObject::GetChildCount()
{
  return static_cast<int>(children.size());
}

HRESULT ZELSpecObject::GetChild(int position, ZELISpecObject_var& child)
{
  child = position >= 1 && position <= GetChildCount() ? children[position - 1]->Self() : nullptr;
  return child ? S_OK : E_FAIL;
}

void ZELSpecObject::GetDescendants(const char* interfaceName, ZELListValZELISpecObject_var& list)
{
  AppendAnswering(children, interfaceName, list);
}

void ZELSpecObject::GetAllChildren(const char* interfaceName, ZELListValZELISpecObject_var& list)
{
  AppendAnswering(Subtree(), interfaceName, list);
}

HRESULT ZELSpecObject::RemoveChild(const ZELISpecObject_var& child, int option)
{
  if (!IsDescendant(child)) return Refuse("NoChild", {ZELSpecNameOf(child)});
  LifeCycleObject_var(child)->remove(option);
  return S_OK;
}

// Works from the leaves up without recursion. For a feature with a child and an extension, the
// child leaves first, then the extension, then the feature. Each `Leave` takes the object out of
// its owner's list, so `NextToRemove` finds another one on the next round.
void ZELSpecObject::Delete()
{
  if (!container || isRemoving) return;
  BeginRemoval();
  std::vector<ZELSpecObject_var> path{ZELSpecObject_var(this)};        // from this object down to the one that goes next
  while (!path.empty()) {
    // This handle keeps the object alive when the container and the path let go of it.
    const ZELSpecObject_var last = path.back();
    if (ZELSpecObject* const next = last->NextToRemove()) {
      path.emplace_back(next);
      next->BeginRemoval();
    }
    else {
      last->Leave();
      path.pop_back();
    }
  }
}

void ZELSpecObject::BeginRemoval()
{
  // Set before the hook runs, so a `Delete` called from within it returns at once and the hook
  // runs only once.
  if (std::exchange(isRemoving, true)) return;
  try {
    OnRemoved();
    ReleaseImplementations();
  }
  catch (const ZELError_var& error) {                      // no removal stops half-way: the reason is left, and it goes on
    ZELError::GetReturn(0, error);
  }
}

ZELSpecObject* ZELSpecObject::NextToRemove() const
{
  // Children go before extensions, and in both the last comes first.
  if (!children.empty()) return children.back();
  return extensions.empty() ? nullptr : extensions.back();
}

void ZELSpecObject::Leave()
{
  if (!container) return;
  // Marks first, while the ties still lead to the objects that depend on this one.
  Mark();
  // A copy, because the ties can change while the others give up their values.
  const auto tied = ties;
  for (const auto& [other, tie] : tied)
    if (tie.holds) other->GiveUp(*this);
  for (Attribute& attribute : attributes) {
    Follow(attribute, nullptr, nullptr);
    Clear(attribute);
  }
  attributes.clear();

  if (father) std::erase(father->children, this);
  if (extendedFeature) std::erase(extendedFeature->extensions, this);
  extendedFeature = nullptr;
  ZELSpecObject* const oldFather = std::exchange(father, nullptr);
  // The container may have held the last handle, so the father was moved to a local variable and
  // is told afterwards. If it is being removed too, it ignores the call.
  std::exchange(container, nullptr)->objects.erase(identifier);
  if (oldFather) oldFather->ChildrenChanged();
}
