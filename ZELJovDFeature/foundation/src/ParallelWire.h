#pragma once
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELTopData.h"

// A wire of lines and arcs, moved inside its plane: each edge gives one edge. Seen against the plane's normal, side 1 is its left and -1 its
// right.
ZELJovWorkingBody ZELJovMoveInPlane(const ZELTopData&, const ZELBody_var& wire, const ZELPlane_var& plane, int side, double distance);
