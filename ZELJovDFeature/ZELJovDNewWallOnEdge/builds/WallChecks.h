#pragma once
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"

// What a wall on edges asks of its inputs before it is built folded.
HRESULT CheckEdges(const WallInputs&);
HRESULT CheckAngle(const WallInputs&);
