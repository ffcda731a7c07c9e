#pragma once
#include "sheet-metal-geometry/TrimByThick.h"
#include <optional>

// Where new sheets of a part have walls in the place of parallel walls of its other sheets. Walls that meet at an angle are left out: they
// may be drawn up to their common corner, where a bend will join them.
ZEL_EXPORT std::vector<ZELSmTrimByThick::Collision> FindStackedSheets(ZELIn<ZELBody> part, ZELIn<ZELBody> before, double thickness);

// Where one of these bent sheets runs into itself: the faces at its ends cover each other there. Touching is allowed, so a closed hem is drawn.
ZEL_EXPORT std::optional<ZELMathPoint> FindOwnCollision(const TopoDS_Shape& sheets, double resolution);
