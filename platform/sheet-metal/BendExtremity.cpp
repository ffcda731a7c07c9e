/*
 * Reads the sheet thickness from the parameters found for the feature.
 */
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/PartParameters.h"

HRESULT ZELSmFeatureAdaptor::GetThickness(double& millimetres)
{
  return ZELSmSMParameters(ZELISpecObject_var(this)).GetThickness(millimetres);
}
