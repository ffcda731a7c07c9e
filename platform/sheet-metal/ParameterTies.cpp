/*
 * Ties a parameter to a standard through formulas, and switches, finds or removes those ties. No
 * list of ties is kept: each operation searches the relations on the parameter again, keeping
 * those that lie below a sheet-metal feature and take the standard as an argument. A tie can exist
 * and be inactive, which lets a parameter leave its standard and return to it without a new
 * formula. The remaining methods give a feature access to itself, its part, its parent feature,
 * its attribute keys and the parameter factory.
 */
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

// The search starts at the father, so the object itself is not taken for the feature above it.
ZELISpecObject_var FeatureAbove(const ZELISpecObject_var& object)
{
  return object ? SheetMetalFeatureOf(object->GetFather()) : nullptr;
}

// The relations by which the parameter follows the standard, or can.
ZELListValZELIPwuRelation_var TiesBetween(const ZELISpecObject_var& parameter, const ZELISpecObject_var& standard)
{
  // Both tests matter: a relation kept outside the sheet-metal features is not a tie even if it
  // uses the standard, so the methods below leave it alone. A null parameter or standard gives an
  // empty list.
  ZELListValZELIPwuRelation_var ties;
  for (const ZELIPwuRelation_var& relation : ZELSmPwuParm({}, parameter).GetInternalRelations())
    if (ZELSmPwuRelation(relation).IsRelationLinkToParm(standard)) ties.Append(relation);
  return ties;
}

}

// The first argument is not used, which is why callers here pass an empty one.
ZELSmPwuParm::ZELSmPwuParm(const ZELISpecObject_var&, const ZELISpecObject_var& object) : parameter(object) {}

ZELIPwuRelation_var ZELSmPwuParm::CreateFormula(const ZELUnicodeString& name, const ZELUnicodeString& comment,
                                                const ZELUnicodeString& body, const ZELListValZELISpecObject_var& arguments,
                                                const ZELISpecObject_var& feature, const unsigned char& hidden,
                                                const unsigned char& active) const
{
  const ZELIPwuRelationFactory_var factory = feature ? feature->GetFeatContainer() : nullptr;
  if (!factory) return nullptr;
  const ZELIPwuRelation_var formula =
    factory->CreateFormula(name, comment, body, parameter, arguments, body, feature, hidden, active);
  // The append puts the formula below the feature, where IsInternalRelation looks for it. A
  // formula found nowhere below a sheet-metal feature would not count as a tie, and
  // SetStandardParm would create another one.
  if (formula) ZELIDescendants_var(feature)->Append(formula);
  return formula;
}

HRESULT ZELSmPwuParm::GetRelationsOnParm(ZELListValZELISpecObject_var& relations, ZELISpecObject_var& driving) const
{
  relations.RemoveAll();
  driving = nullptr;
  const ZELIPwuParm_var driven = parameter;
  if (!driven) return E_FAIL;
  relations = driven->GetRelations(2);
  // An inactive driving relation is not reported as driving, though the call still succeeds;
  // success with a null driving relation means that nothing drives the parameter now.
  if (const ZELIPwuRelation_var relation = driven->GetDrivingRelation(); relation && relation->IsActive()) driving = relation;
  return S_OK;
}

ZELListValZELIPwuRelation_var ZELSmPwuParm::GetInternalRelations() const
{
  ZELListValZELISpecObject_var relations;
  ZELISpecObject_var driving;
  // The status can be ignored because the list is emptied before anything can fail; an object that
  // is no parameter simply has no internal relations.
  GetRelationsOnParm(relations, driving);
  ZELListValZELIPwuRelation_var internal;
  for (const ZELISpecObject_var& relation : relations)
    if (ZELSmPwuRelation(relation).IsInternalRelation()) internal.Append(relation);
  return internal;
}

unsigned char ZELSmPwuRelation::IsInternalRelation() const
{
  return FeatureAbove(relation) != nullptr;
}

unsigned char ZELSmPwuRelation::IsRelationLinkToParm(const ZELISpecObject_var& argument) const
{
  const ZELIPwuRelation_var formula = relation;
  return formula && argument && formula->GetArguments().Locate(argument);
}

HRESULT ZELSmPwuRelation::Remove() const
{
  const ZELSpecObject_var object = relation;
  if (!object) return E_FAIL;
  object->Delete();
  return S_OK;
}

HRESULT ZELSmManageParamRoot::GetSHMFeature(ZELISpecObject_var& feature)
{
  feature = ZELISpecObject_var(this);
  return feature ? S_OK : E_FAIL;
}

unsigned char ZELSmManageParamRoot::IsParmStandard(const ZELISpecObject_var&, const unsigned char&,
                                                   const ZELISpecObject_var& parameter, const ZELISpecObject_var&,
                                                   const ZELISpecObject_var& standard, const ZELUnicodeString&)
{
  // One active tie is enough. A tie that is present but switched off does not make the parameter
  // standard.
  for (const ZELIPwuRelation_var& tie : TiesBetween(parameter, standard))
    if (tie->IsActive()) return 1;
  return 0;
}

// Reuses a tie if there is one and creates a formula only if there is none, so repeated calls do
// not pile up formulas. Switching on activates the first tie (lists count from 1), while switching
// off deactivates all of them.
HRESULT ZELSmManageParamRoot::SetStandardParm(const unsigned char&, const ZELISpecObject_var& parameter, const ZELISpecObject_var&,
                                              const ZELISpecObject_var& standard, const ZELUnicodeString& formulaName,
                                              const ZELUnicodeString& commentKey, const ZELUnicodeString&, const unsigned char& on)
{
  if (!parameter || !standard) return E_FAIL;
  const ZELListValZELIPwuRelation_var ties = TiesBetween(parameter, standard);
  if (ties.Size()) return on ? ties[1]->Activate() : DeactivateStandardParm(0, parameter, {}, standard);
  // A parameter without a father gets its formula placed below this feature instead.
  const ZELISpecObject_var owner = parameter->GetFather() ? parameter->GetFather() : ZELISpecObject_var(this);
  // The standard is the only argument, and the body "a1" refers to it, so the parameter takes over
  // the standard's value. The formula is created hidden, and active only if asked.
  return ZELSmPwuParm({}, parameter).CreateFormula(formulaName, commentKey, "a1", {standard}, owner, 1, on) ? S_OK : E_FAIL;
}

HRESULT ZELSmManageParamRoot::DeactivateStandardParm(const unsigned char&, const ZELISpecObject_var& parameter,
                                                     const ZELISpecObject_var&, const ZELISpecObject_var& standard,
                                                     const ZELUnicodeString&)
{
  // Having no tie is also success: the parameter does not follow the standard afterwards either
  // way.
  for (const ZELIPwuRelation_var& tie : TiesBetween(parameter, standard)) tie->Deactivate();
  return S_OK;
}

HRESULT ZELSmManageParamRoot::RemoveStandardRelation(const ZELISpecObject_var& parameter, const ZELISpecObject_var& standard)
{
  // TiesBetween returns a list of its own, so deleting relations does not disturb the loop.
  for (const ZELIPwuRelation_var& tie : TiesBetween(parameter, standard)) ZELSmPwuRelation(tie).Remove();
  return S_OK;
}

HRESULT ZELSmManageParamRoot::CreateDeactivateStandardLengthParm(const unsigned char&, const ZELISpecObject_var& parameter,
                                                                 const ZELUnicodeString& formulaName,
                                                                 const ZELUnicodeString& commentKey,
                                                                 const ZELISpecObject_var& standard)
{
  // The last argument, 0, prepares a tie without letting it drive: with no tie yet, an inactive
  // formula is created, which a later SetStandardParm with 1 activates. Ties that already exist
  // are switched off.
  return SetStandardParm(0, parameter, {}, standard, formulaName, commentKey, "", 0);
}

HRESULT ZELSmManageParamRoot::GetKeyWithAttrName(const ZELUnicodeString& attribute, ZELISpecAttrKey_var& key)
{
  key = nullptr;
  const ZELISpecAttrAccess_var access(this);
  if (!access || attribute.empty()) return E_FAIL;
  access->AddAttribute(attribute, ZELAttrKind::Link);      // some features get theirs only when it is needed
  key = ZELISpecAttrKey_var(access->GetAttrKey(attribute));
  return key ? S_OK : E_FAIL;
}

HRESULT ZELSmManageParamRoot::GetPart(ZELISpecObject_var& part)
{
  part = PartOf(ZELISpecObject_var(this));
  return part ? S_OK : E_FAIL;
}

HRESULT ZELSmManageParamRoot::GetParmFactory(ZELIPwuParmFactory_var& factory)
{
  const ZELISpecObject_var feature(this);
  factory = feature ? feature->GetFeatContainer() : nullptr;
  return factory ? S_OK : E_FAIL;
}

HRESULT ZELSmManageParamRoot::GetSHMFeatureByFather(ZELISpecObject_var& feature)
{
  feature = FeatureAbove(ZELISpecObject_var(this));
  return feature ? S_OK : E_FAIL;
}
