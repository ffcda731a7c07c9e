/*
 * Collects the parameters and relations directly under a feature, and gives derived publishers the
 * means to thin such a list or to switch a parameter's access. GetDirectChildren starts a fresh
 * list, whereas ValidChildren takes objects out of the list it is given before the base class sees
 * it.
 */
#include "sheet-metal/Publishers.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

void TakeOut(ZELListValZELISpecObject_var& list, const ZELListValZELISpecObject_var& objects)
{
  for (const ZELISpecObject_var& object : objects) list.RemoveValue(object);
}

}

HRESULT ZELSmParmPublisher::GetDirectChildren(const char* type, ZELListValZELISpecObject_var& published)
{
  // Cleared first, so a feature without descendants gives an empty list instead of the caller's
  // old entries.
  published.RemoveAll();
  ZELListValZELISpecObject_var children;
  if (const ZELINewDescendants_var feature{this}) feature->GetDescendants(type, children);
  for (const ZELISpecObject_var& child : children)
    if (ZELIPwuParm_var(child) || ZELIPwuRelation_var(child)) published.Append(child);
  return S_OK;
}

void ZELSmParmPublisher::RemoveSketchChildren(const ZELISpecObject_var& sketch, const char* type,
                                              ZELListValZELISpecObject_var& children)
{
  ZELListValZELISpecObject_var below;
  if (const ZELIDescendants_var descendants = sketch) descendants->GetAllChildren(type, below);
  TakeOut(children, below);
}

void ZELSmParmPublisher::SetActivityNotSeen()
{
  SetVisibility(ZELISpecAttrAccess_var(this)->GetActivityParameter(), false);
}

void ZELSmParmPublisher::SetVisibility(const ZELISpecObject_var& object, bool on)
{
  const ZELIPwuParm_var parameter = object;
  // Only on and off are compared: with `on` true, access 0 becomes 3 but access 1 stays 1; with
  // `on` false, any other value than 0 becomes 0.
  if (parameter && on != (parameter->GetAccess() != 0)) parameter->SetAccess(on ? 3 : 0);       // what is only read stays so
}

void ZELSmParmPublisher::GetParamRelations(const ZELISpecObject_var& object, ZELListValZELISpecObject_var& relations)
{
  // An object that is no parameter thus leaves an empty list.
  relations.RemoveAll();
  if (const ZELIPwuParm_var parameter = object) relations = parameter->GetRelations(2);
}

HRESULT ZELSmKFactorParmPublisher::ValidChildren(ZELListValZELISpecObject_var& children)
{
  if (const ZELISmManageKFactor_var manager{this}) {
    ZELListValZELISpecObject_var unused, ties;
    manager->GetElementsToHide(unused, ties);
    TakeOut(children, unused);
    TakeOut(children, ties);
  }
  return ZELSmParmPublisher::ValidChildren(children);
}
