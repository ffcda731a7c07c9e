/*
 * Holds a container's objects by identifier and numbers them as they are added. Lookup by
 * interface goes through the stored objects, and destruction deletes them before the base class
 * does its part.
 */
#include "document/ZELFeatCont.h"
#include "document/ZELSpecAlias.h"
#include "object-modeler/ZELFillDictionary.h"

namespace {

const char* DeclaredType()
{
  // A static initialised by a call, so the type is declared once, before the first container's
  // base is constructed.
  static const char* const type = [] {
    ZELFillDictionary::DeclareLateType("ZELJov_Nom_User_Container", {"ZELFeatCont"});
    return "ZELJov_Nom_User_Container";
  }();
  return type;
}

}

ZELFeatCont::ZELFeatCont() : ZELObject(DeclaredType()) {}

HRESULT ZELFeatCont::ListMembers(const char* interfaceName, ZELListValZELBaseUnknown_var& members)
{
  const ZELMetaClass* const interface = ZELMetaClass::FindInterface(interfaceName);
  if (!interface) return S_OK;                             // nobody has used it yet
  for (const auto& [identifier, object] : objects)
    if (object->Answers(*interface->interface)) members.Append(object);
  return S_OK;
}

void ZELFeatCont::RemoveAll()
{
  // Deletion starts from the topmost owner. The map is read afresh each time, because no iterator
  // can be relied on after Delete.
  while (!objects.empty()) {
    ZELSpecObject_var top = objects.begin()->second;
    while (ZELSpecObject* const owner = top->Owner()) top = ZELSpecObject_var(owner);
    top->Delete();
  }
}

void ZELFeatCont::BeforeDestruction()
{
  RemoveAll();
  ZELObject::BeforeDestruction();
}

void ZELFeatCont::Add(ZELSpecObject& object)
{
  object.container = this;
  object.identifier = ++lastIdentifier;
  // Counted per type name, so the third object of a type gets 3 whatever its identifier.
  object.number = ++numbers[ZELSpecNameOfType(object.GetLateType())];
  objects.emplace(object.identifier, ZELSpecObject_var(&object));
}

int ZELSpecIsClipSource(const ZELIContainer_var& container)
{
  const ZELFeatCont_var features = container;
  return features && features->isClipSource;
}
