/*
 * Makes the type and the two relief lengths of a bend end follow the sheet-metal parameters that
 * apply. An update reads the three standard parameters first, then asks the feature for its own
 * attribute keys and passes each pair to the base class. GetParamTypeForSMP goes the other way and
 * tells which of the three a parameter is. Pasting prepares the part's parameter sets once the
 * base check has succeeded.
 */
#include "foundation/src/ZELJovManageAttributesAdaptor.h"
#include "foundation/src/ZELJovSMParameters.h"
#include "interfaces/ZELIJovParameter.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/BendExtremity.h"

ZELSmManageAttributesAdaptor::Type ZELJovManageAttributesAdaptor::GetParamTypeForSMP(const ZELISpecObject_var& feature,
                                                                                     const unsigned char& local,
                                                                                     const ZELISpecObject_var& parameter)
{
  const Type known = ZELSmManageAttributesAdaptor::GetParamTypeForSMP(feature, local, parameter);
  if (known != NoType || !feature || !parameter) return known;
  ZELISpecObject_var type, radialLength, axialLength;
  GetSMPBendExtremities(local, feature, type, radialLength, axialLength);
  // A standard that the part lacks is null and matches nothing, because the parameter itself is
  // not null here.
  return parameter == type ? ExtremityType : parameter == radialLength ? ReliefRadialLength : parameter == axialLength ? ReliefAxialLength : NoType;
}

HRESULT ZELJovManageAttributesAdaptor::GetSMPBendExtremities(const unsigned char& local, const ZELISpecObject_var& feature,
                                                             ZELISpecObject_var& type, ZELISpecObject_var& radialLength,
                                                             ZELISpecObject_var& axialLength)
{
  ZELJovSMParameters parameters(feature);
  // With the local flag, the feature from GetSHMFeature decides; if that call fails, the given one
  // still does.
  if (ZELISpecObject_var own; local && SUCCEEDED(GetSHMFeature(own))) parameters.SetFeature(own);
  return parameters.GetBendExtremities(type, radialLength, axialLength);
}

HRESULT ZELJovManageAttributesAdaptor::UpdateBendExtremityAttribute(const unsigned char& local)
{
  if (!ZELISpecAttrAccess_var(this)) return E_FAIL;
  ZELISpecObject_var part, type, radialLength, axialLength;
  GetShePart(part);
  GetSMPBendExtremities(local, part, type, radialLength, axialLength);
  ZELListValZELISpecObject_var relations;
  GetAggregateRelation(relations);

  using KeyQuery = HRESULT (ZELJovManageAttributesAdaptor::*)(ZELISpecAttrKey_var&);
  const auto update = [&](KeyQuery query, const ZELISpecObject_var& standard, Type kind) {
    ZELISpecAttrKey_var key;
    const HRESULT status = (this->*query)(key);
    // Without a key the query's own status counts, so a feature that does not override the query
    // gets E_FAIL.
    return key ? UpdateAttributeOnSMParameters(local, key, standard, kind, relations) : status;
  };
  HRESULT status = update(&ZELJovManageAttributesAdaptor::GetExtremityTypeAttrKey, type, ExtremityType);
  if (FAILED(status)) return status;
  status = update(&ZELJovManageAttributesAdaptor::GetRadialLengthAttrKey, radialLength, ReliefRadialLength);
  if (SUCCEEDED(status)) status = update(&ZELJovManageAttributesAdaptor::GetAxialLengthAttrKey, axialLength, ReliefAxialLength);
  // Reached also when a length failed, but not when the type did; its own result does not change
  // the status.
  if (const ZELISmBendExtremityManageParam_var end{this}) end->UpdateFromStandard(local);
  return status;
}

HRESULT ZELJovCutAndPastable::CheckSheetMetalParameters()
{
  if (const HRESULT status = ZELSmCutAndPastable::CheckSheetMetalParameters(); FAILED(status)) return status;
  const ZELIJovParameter_var sets = ZELIMechanicalFeature_var(this)->GetPart();
  return sets ? sets->InitParameterSets() : E_FAIL;
}
