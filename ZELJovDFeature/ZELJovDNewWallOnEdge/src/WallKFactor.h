#pragma once
#include "interfaces/ZELIJovNewWallOnEdge.h"

// The K factor of a bend: from the feature's bend table, else by its own values. A bend of the feature's own radius is also found in a table
// that names the radius by its parameter. The angle is the open one, in degrees.
HRESULT GetKFactorOfWall(const ZELIJovNewWallOnEdge_var&, double radius, bool isOwnRadius, double thickness, double angle, double& kFactor);
