#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"

// An open wire of lines and arcs, drawn anew: its curves end exactly in their common points, and arcs are exactly tangent where they turn
// away by less than the angle. A sheet can follow only such a profile, and rounded coordinates do not give one. Lines stay in place.
//
// A new body, the caller's.
ZEL_EXPORT ZELBody_var JoinExactly(const ZELTopData&, const ZELBody_var& wire, const ZELMathDirection& normal, double angle);
