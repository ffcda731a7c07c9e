#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"

// Where the bends of neighbouring walls would run into each other, both end.
HRESULT FindBendCorners(const WallInputs&, std::vector<EdgeStrip>&);
