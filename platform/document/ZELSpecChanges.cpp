// What is out of date after a change, and what has to be brought up to date before an object.
//
// The walks go over lists of their own: a part may be a chain of thousands of objects.
#include "document/ZELFeatCont.h"
#include <unordered_set>

ZELSpecObject* ZELSpecObject::Generator()
{
  const ZELSpecObject* const tool = Node()->father;
  return tool && tool->holdsGenerated ? tool->father : nullptr;
}

template <class Action> void ZELSpecObject::ForParts(const Action& act)
{
  ZELSpecObject* const node = Node();
  act(*node);
  for (ZELSpecObject* extension : node->extensions) {
    act(*extension);
    for (ZELSpecObject* result : extension->children) act(*result);
  }
}

void ZELSpecObject::AppendDependents(std::vector<ZELSpecObject*>& nodes)
{
  ForParts([&](ZELSpecObject& part) {
    auto self = ZELISpecObject_var::Adopt(&part);          // borrowed: no reference is counted
    for (const auto& [user, tie] : part.ties)
      if (tie.depends && user->Needs(self)) nodes.push_back(user->Node());
    self.Detach();
  });
  if (ZELSpecObject* const generator = Generator()) nodes.push_back(generator->Node());
}

void ZELSpecObject::AppendInputs(std::vector<ZELSpecObject*>& nodes)
{
  ForParts([&](ZELSpecObject& part) {
    for (const Attribute& attribute : part.attributes) {
      if (attribute.direction != ZELAttrInOut::In || attribute.itemKind != ZELAttrKind::Link) continue;
      for (const Value& value : part.Read(attribute.key)->values) {
        ZELSpecObject* const* const linked = std::get_if<ZELSpecObject*>(&value);
        if (linked && (*linked)->Node() != Node() && part.Needs((*linked)->Self())) nodes.push_back((*linked)->Node());
      }
    }
  });
}

bool ZELSpecObject::DependsOn(ZELSpecObject& user)
{
  ZELSpecObject* const searched = user.Node();
  if (Node() == searched) return this != searched || this == &user;    // an extension may hold its own feature

  std::vector<ZELSpecObject*> open;
  user.AppendDependents(open);
  if (open.empty()) return false;                          // what nobody uses closes no cycle

  open = {Node()};
  std::unordered_set<ZELSpecObject*> seen{Node()};
  while (!open.empty()) {
    ZELSpecObject* const node = open.back();
    open.pop_back();
    if (node == searched) return true;
    std::vector<ZELSpecObject*> inputs;
    node->AppendInputs(inputs);
    for (ZELSpecObject* input : inputs)
      if (seen.insert(input).second) open.push_back(input);
  }
  return false;
}

void ZELSpecObject::Mark()
{
  if (!container || Node()->reached == container->round) return;
  std::vector<ZELSpecObject*> open{Node()};
  while (!open.empty()) {
    ZELSpecObject* const node = open.back();
    open.pop_back();
    // A node that is only out of date does not end the walk: what depends on it may have been brought up to date alone.
    if (std::exchange(node->reached, node->container->round) == node->container->round) continue;
    node->outOfDate = true;
    node->AppendDependents(open);
  }
}

bool ZELSpecObject::IsBuilding()
{
  return container && container->inUpdate == Node();
}

void ZELSpecObject::Changed()
{
  if (!IsBuilding()) Mark();
}

void ZELSpecObject::Changed(const Attribute& attribute)
{
  if (attribute.direction == ZELAttrInOut::Neutral || IsBuilding()) return;
  Mark();
  if (attribute.direction != ZELAttrInOut::Out) return;
  for (const Value& value : attribute.values)              // a new one is not marked when the walk came by before
    if (ZELSpecObject* const* const made = std::get_if<ZELSpecObject*>(&value)) (*made)->Mark();
}

void ZELSpecObject::SetToBeUpdated(int withChildren)
{
  Changed();
  if (!withChildren) return;
  for (ZELSpecObject* object : Subtree()) object->Changed();
}

int ZELSpecObject::IsUpToDate()
{
  return !container || !Node()->outOfDate;
}

ZELISpecObject_var ZELSpecObject::GetNode()
{
  return Node()->Self();
}

ZELISpecObject_var ZELSpecObject::GetGenerator()
{
  return ZELISpecObject_var(Generator());
}

void ZELSpecObject::GetInputs(ZELListValZELISpecObject_var& list)
{
  std::vector<ZELSpecObject*> nodes;
  AppendInputs(nodes);
  for (ZELSpecObject* node : nodes) list.Append(node->Self());
}

bool ZELSpecObject::IsInUpdate()
{
  return Node()->inUpdate;
}

ZELSpecUpdate::ZELSpecUpdate(const ZELISpecObject_var& object) : node(ZELSpecObject::Of(object)->Node()), container(node->container)
{
  outer = std::exchange(container->inUpdate, node.Get());
  node->inUpdate = true;
}

ZELSpecUpdate::~ZELSpecUpdate()
{
  container->inUpdate = outer;
  node->inUpdate = node->outOfDate = false;
  ++container->round;
}
