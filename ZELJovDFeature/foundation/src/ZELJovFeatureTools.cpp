/*
 * Helpers shared by the module's features: creating parameters and bend ends, reporting errors,
 * copying flat length settings and tracing what a feature stands on. They keep no state and work
 * through interfaces asked of the objects passed in, where a null interface means that the object
 * is of another kind. Errors take two forms: ZELJovFail returns a status, while ZELJovFailBuild
 * records the error at the feature and throws.
 */
#include "foundation/src/ZELJovFeatureTools.h"
#include "document/ZELSpecAlias.h"
#include "geometry/ZELGeoFactory.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Settings.h"
#include <memory>

ZELGeoFactory_var GetFeatureGeoFactory(const ZELBaseUnknown* feature)
{
  // Null is passed through at each step: no feature, no part container, or no geometry container
  // in it.
  const ZELISpecObject_var specification(feature);
  if (!specification) return nullptr;
  const ZELIPrtContainer_var container = specification->GetFeatContainer();
  return container ? ZELGeoFactory_var(container->GetGeometricContainer()) : nullptr;
}

HRESULT ZELJovFail(const ZELISpecObject_var& feature, const char* key, const char* catalogue,
                   const std::vector<ZELUnicodeString>& details, std::source_location place)
{
  // The feature's name comes first, so the details fill the places of the message from the second
  // on.
  std::vector<ZELUnicodeString> parameters{ZELSpecNameOf(feature)};
  parameters.insert(parameters.end(), details.begin(), details.end());
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInternalError>(key, catalogue, parameters), nullptr, place);
}

ZELISpecObject_var ZELJovCreateLength(const ZELIContainer_var& container, const char* name, double metres, const ZELPwuRange& range)
{
  const ZELIPwuParmFactory_var factory = container;
  if (!factory) return nullptr;
  const ZELIPwuParm_var parameter = factory->CreateLength(name, metres);
  if (!parameter) return nullptr;

  // Bounds and step are scaled to the document of the container; the kinds of the bounds are
  // passed on unchanged.
  const auto scale = [&](double value) { return ZELExtremeScaleServices::ScaleTheValue(value, container); };
  double lower, upper;
  int lowerKind, upperKind;
  range.GetBounds(lower, lowerKind, upper, upperKind);
  parameter->SetRange({scale(lower), lowerKind, scale(upper), upperKind, scale(range.GetStep())});
  return parameter;
}

ZELPwuRange ZELJovRange(double lowest, int kindOfLowest, double highest, int kindOfHighest)
{
  // The step is 1 before scaling; ZELJovCreateLength scales it together with the bounds.
  return {lowest, kindOfLowest, highest, kindOfHighest, 1};
}

HRESULT ZELJovCreateExtremities(const ZELListValZELISpecObject_var& features, ZELListPtrZELSmExtremity& ends)
{
  ends.RemoveAll();
  // Holds the ends until all are made, so that a failure halfway frees them and leaves the caller
  // an empty list.
  std::vector<std::unique_ptr<ZELSmExtremity>> made;
  for (const ZELISpecObject_var& feature : features) {
    ZELSmExtremity* end = nullptr;
    if (const ZELISmBendExtremity_var extremity = feature) {
      const HRESULT status = extremity->CreateSmExtremity(end);
      if (FAILED(status) || !end) return FAILED(status) ? status : E_FAIL;
    }
    // A feature that is no bend end, or null, gets a minimal end, which keeps the results in step
    // with the features: the third end belongs to the third feature.
    made.emplace_back(end ? end : new ZELSmMinExtremity);
  }
  // From here on the caller owns the ends.
  for (std::unique_ptr<ZELSmExtremity>& end : made) ends.Append(end.release());
  return S_OK;
}

ZELListValZELISpecObject_var ZELJovUnusedValuesOf(const ZELListValZELISpecObject_var& ends)
{
  ZELListValZELISpecObject_var all;
  for (const ZELISmBendExtremityManageParam_var end : ends) {
    ZELListValZELISpecObject_var unused;
    // An object that is no bend end adds nothing.
    if (end) end->GetUnusedParms(unused);
    all.Append(unused);
  }
  return all;
}

void ZELJovFailBuild(const ZELISpecObject_var& feature, const char* key, const char* catalogue,
                     const ZELListValZELISpecObject_var& inputs, std::source_location place)
{
  const ZELMfErrUpdate_var error = ZELSmModelErrorTools::GetLastInternalError(feature, key, catalogue);
  for (const ZELISpecObject_var& input : inputs) {
    const ZELIMfBRep_var reference = input;
    // Only references that can no longer be solved are marked as causes; other inputs are left out
    // of the error.
    if (reference && !reference->IsSolvable()) error->AddSickFeature(input);
  }
  // The error has to be stored before the throw, since nothing after that runs. Callers do not get
  // control back.
  if (const ZELIUpdateError_var holder = feature) holder->SetUpdateError(error);
  ZELError::Throw(error, place);
}

HRESULT ZELJovCopyFlatLength(const ZELISpecObject_var& from, const ZELISpecObject_var& to)
{
  const ZELISmManageKFactor_var model = from, copy = to;
  if (!model || !copy) return E_FAIL;
  ZELISpecObject_var type;
  HRESULT status = S_OK;
  // A model without a type parameter leaves the copy's type alone. A type that follows the
  // standard is copied as following it, not as its present value, so the copy goes on changing
  // with the standard.
  if (SUCCEEDED(model->GetDevelopTypeParm(type)) && type)
    status = model->IsDevelopTypeSetToStandard() ? copy->SetStandardDevelopType(1, 1) : copy->SetDevelopType(model->GetDevelopType());
  const auto copyValue = [&](const ZELISpecObject_var& parameter, HRESULT (ZELISmManageKFactor::*set)(const double&)) {
    // Does nothing for a missing parameter, and nothing after the first failure, so that failure
    // is the one returned.
    if (const ZELIParmAsStored_var value = parameter; value && SUCCEEDED(status)) status = ((*copy).*set)(value->GetStoredValue());
  };
  const auto isGiven = [](const ZELIPwuParm_var& length) { return length && length->HasBeenValuated(); };
  ZELISpecObject_var kFactor, allowance, deduction;
  model->GetKFactorParm(kFactor);
  model->GetAllowanceParm(allowance);
  model->GetDeductionParm(deduction);
  // The K factor is copied only where it departs from the standard, allowance and deduction only
  // where they were given a value. Copying the others would fix values that nobody set.
  if (!model->IsSetToStandard()) copyValue(kFactor, &ZELISmManageKFactor::SetKFactor);
  if (isGiven(allowance)) copyValue(allowance, &ZELISmManageKFactor::SetAllowance);
  if (isGiven(deduction)) copyValue(deduction, &ZELISmManageKFactor::SetDeduction);

  const ZELISmManageDesignTable_var table = from, other = to;
  ZELISpecAttrKey_var key, otherKey;
  // The bend table comes last and only when the model has one and both sides give a key for it.
  // Otherwise the status of the earlier steps is the result.
  if (FAILED(status) || !table || !other || !table->HasBendTableAttr() || FAILED(table->GetBendTableKey(key)) ||
      FAILED(other->GetBendTableKey(otherKey)))
    return status;
  return ZELISpecAttrAccess_var(to)->SetSpecObject(otherKey, ZELISpecAttrAccess_var(from)->GetSpecObject(key));
}

bool ZELJovStandsOnSheet(const ZELISpecObject_var& feature)
{
  // The feature itself is not tested, only what comes before it.
  ZELISpecObject_var current = feature;
  while (current) {
    const ZELIShapeFeatureBody_var body = current;
    ZELISpecObject_var before = body ? body->GetFeature() : nullptr;
    if (!before)                                           // the first generated feature stands on what its generator stands on
      if (const ZELISHM_InsideGenerative_var generated = current) {
        // With a wall W, a generator G on it and F as the first feature generated, F has nothing
        // before it, so the walk moves to G and from there finds W.
        generated->GetGenerativeFeature(current);
        continue;
      }
    const ZELIMechanicalProperties_var properties = before;
    // An inactive component does not count, but the search goes on behind it.
    if (ZELISHMBaseComponent_var(before) && !(properties && properties->IsInactive())) return true;
    current = before;
  }
  return false;
}

ZELISpecObject_var ZELJovOwnerOf(const ZELISpecObject_var& reference)
{
  const ZELIMfBRep_var element = reference;
  if (!element) return nullptr;
  ZELListValZELISpecObject_var makers;
  if (const ZELIMove_var history = reference) history->GetRelatedObjects(makers);
  // Searched from the end, so the last sheet metal component in the list wins: of wall, flange and
  // a feature of another kind it is the flange. Without one the reference's own feature is the
  // answer.
  for (int position = makers.Size(); position > 0; --position)
    if (ZELISHMBaseComponent_var(makers[position])) return makers[position];
  return element->GetFeature();
}
