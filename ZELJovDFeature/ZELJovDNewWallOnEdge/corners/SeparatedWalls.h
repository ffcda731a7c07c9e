#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"

// Draws the walls of a feature as single features do to give the same part: one after the other, each with a bend of its own.
HRESULT SeparateWalls(const WallInputs&, std::vector<EdgeStrip>&);
