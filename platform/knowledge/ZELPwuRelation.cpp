#include "knowledge/ZELPwuRelation.h"
#include "document/ZELSpecCatalogue.h"
#include "object-modeler/ZELError.h"
#include <algorithm>

namespace {

ZELListValZELISpecObject_var ListOf(const std::vector<ZELPwuParm*>& parameters)
{
  ZELListValZELISpecObject_var list;
  for (ZELPwuParm* const parameter : parameters) list.Append(ZELISpecObject_var(parameter));
  return list;
}

bool Contains(const std::vector<ZELPwuParm*>& parameters, const ZELPwuParm& wanted)
{
  return std::ranges::find(parameters, &wanted) != parameters.end();
}

}

ZELPwuRelation::ZELPwuRelation(const ZELIContainer_var& container, const char* startUp, const ZELUnicodeString& relation) :
  ZELSpecObject(container, ZELSpecCatalogue::FindByPath("`" + ZELUnicodeString(startUp) + "`@`ZELSmNewCatalogueStartUps.feat`"))
{
  name = relation;
}

HRESULT ZELPwuRelation::Activate()
{
  if (active) return Evaluate();
  if (!complete) return Refuse("LostParameter", {});
  for (ZELPwuParm* const argument : arguments)
    if (Drives(*argument)) return Refuse("Loop", {constrained.front()->name});
  for (ZELPwuParm* const parameter : constrained) DriveAlone(*parameter);
  active = true;
  return Evaluate();
}

HRESULT ZELPwuRelation::Deactivate()
{
  active = false;
  if (std::exchange(hasFailed, false)) ShowInUpdate();
  return S_OK;
}

HRESULT ZELPwuRelation::Evaluate()
{
  if (!active) return S_OK;
  const bool hadFailed = hasFailed;
  const HRESULT status = Run();
  if (hasFailed || hadFailed) ShowInUpdate();
  return status;
}

HRESULT ZELPwuRelation::Run()
{
  const HRESULT status = Compute();
  hasFailed = FAILED(status);
  return status;
}

// The next update shows what became of the relation. It comes by only when the feature that owns the relation is out of date too.
void ZELPwuRelation::ShowInUpdate()
{
  SetToBeUpdated();
  if (const ZELISpecObject_var owner = GetFather()) owner->SetToBeUpdated();
}

ZELListValZELISpecObject_var ZELPwuRelation::GetConstrained()
{
  return ListOf(constrained);
}

ZELListValZELISpecObject_var ZELPwuRelation::GetArguments()
{
  return ListOf(arguments);
}

ZELListValZELISpecObject_var ZELPwuRelation::GetParameters()
{
  ZELListValZELISpecObject_var all = GetConstrained();
  all.Append(GetArguments());
  return all;
}

HRESULT ZELPwuRelation::ReplaceArgument(const ZELISpecObject_var& old, const ZELISpecObject_var& other)
{
  const ZELPwuParm_var replaced = old, parameter = other;
  if (!replaced || !parameter || !Uses(*replaced)) return E_FAIL;
  std::ranges::replace(arguments, replaced.Get(), parameter.Get());
  Join(*parameter);
  if (!Constrains(*replaced)) std::erase(replaced->relations, this);
  return std::exchange(active, false) ? Activate() : S_OK;             // which looks for loops
}

bool ZELPwuRelation::Uses(const ZELPwuParm& parameter) const
{
  return Contains(arguments, parameter);
}

bool ZELPwuRelation::Constrains(const ZELPwuParm& parameter) const
{
  return Contains(constrained, parameter);
}

bool ZELPwuRelation::Drives(const ZELPwuParm& target) const
{
  std::vector<const ZELPwuParm*> reached(constrained.begin(), constrained.end());
  for (std::size_t index = 0; index < reached.size(); ++index) {
    if (reached[index] == &target) return true;
    for (const ZELPwuRelation* const relation : reached[index]->relations) {
      if (!relation->active || !relation->Uses(*reached[index])) continue;
      for (const ZELPwuParm* const next : relation->constrained)
        if (std::ranges::find(reached, next) == reached.end()) reached.push_back(next);
    }
  }
  return false;
}

void ZELPwuRelation::AddArgument(ZELPwuParm& parameter)
{
  arguments.push_back(&parameter);
  Join(parameter);
}

void ZELPwuRelation::AddConstrained(ZELPwuParm& parameter)
{
  constrained.push_back(&parameter);
  Join(parameter);
  if (active) DriveAlone(parameter);
}

void ZELPwuRelation::Join(ZELPwuParm& parameter)
{
  if (std::ranges::find(parameter.relations, this) == parameter.relations.end()) parameter.relations.push_back(this);
}

void ZELPwuRelation::DriveAlone(ZELPwuParm& parameter)
{
  for (ZELPwuRelation* const other : parameter.relations)
    if (other != this && other->Constrains(parameter)) other->Deactivate();
}

void ZELPwuRelation::Lose(ZELPwuParm& parameter)
{
  OnLost(parameter);
  std::erase(constrained, &parameter);
  std::erase(arguments, &parameter);
  std::erase(parameter.relations, this);
}

void ZELPwuRelation::OnRemoved()
{
  active = complete = false;
  while (!constrained.empty()) Lose(*constrained.back());
  while (!arguments.empty()) Lose(*arguments.back());
}

HRESULT ZELPwuRelation::Refuse(const char* key, std::vector<ZELUnicodeString> parameters)
{
  parameters.insert(parameters.begin(), name);
  return ZELError::GetReturn(0, ZELMake<ZELInputError>(key, "ZELPwuError", parameters));
}
