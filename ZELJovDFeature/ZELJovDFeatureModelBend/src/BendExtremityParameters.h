#pragma once
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"

// The parameters of a bend end.
OwnParameter BendExtremityType(const ZELBaseUnknown* end);
OwnParameter BendExtremityRadialLength(const ZELBaseUnknown* end);
OwnParameter BendExtremityAxialLength(const ZELBaseUnknown* end);
