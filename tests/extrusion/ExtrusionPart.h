#pragma once
#include "support/Extrusions.h"

// Line 40, arc of radius 5 and 90 degrees to the left, line 20, a corner to the left, line 30.
Drawing Hook();

// Line 40, a corner to the left, line 30, a corner to the right, line 40.
Drawing Zed();

// The end or the curve of the sketch that is nearest to the point.
ZELISpecObject_var PickInProfile(const ZELIJov_Extrude_var&, const ZELMathPoint&, int dimension);
