/*
 * Finds the part that holds the parameters and reads those of bend ends through its parameter
 * interface.
 */
#include "foundation/src/ZELJovSMParameters.h"
#include "interfaces/ZELIJovParameter.h"

HRESULT ZELJovSMParameters::GetBendExtremities(ZELISpecObject_var& type, ZELISpecObject_var& radialLength,
                                               ZELISpecObject_var& axialLength) const
{
  // Cleared first, since the results of the three getters below are ignored and S_OK may come with
  // nulls.
  type = radialLength = axialLength = nullptr;
  ZELISpecObject_var holder;
  GetShePart(holder);
  const ZELIJovParameter_var parameters = holder;
  if (!parameters) return E_FAIL;
  parameters->GetBendExtremityTypeParm(type);
  parameters->GetReliefRadialLengthParm(radialLength);
  parameters->GetReliefAxialLengthParm(axialLength);
  return S_OK;
}
