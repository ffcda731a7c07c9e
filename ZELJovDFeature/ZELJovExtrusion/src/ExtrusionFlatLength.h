#pragma once
#include "document/ZELSpecObject.h"

// The K factor with which a bend of an extrusion is laid flat: the bend's own value if it has one (a K factor, allowance or deduction, as the
// extrusion counts), else that of the company's bend table or of the extrusion. The radius is the inner one; the angle, in radians, is that by
// which the sheet turns.
HRESULT GetKFactorOfExtrusion(const ZELISpecObject_var& extrusion, double thickness, double radius, double angle, const double* ownValue,
                              double& kFactor);
