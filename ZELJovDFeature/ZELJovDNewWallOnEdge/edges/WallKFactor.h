#pragma once
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"

// The inner radius of a bend in the feature's skin. This is the bend's outer side, but where a profile turns the other way its inner one.
double GetInnerRadius(const ZELBody_var& skin, const ZELFace_var& bend, double thickness);

// With it the K factor: from the feature's bend table, else by its own values. The angle is the open one, in degrees.
HRESULT GetKFactorOfBend(const ZELIJovNewWallOnEdge_var&, const ZELBody_var& skin, const ZELFace_var& bend, double thickness, double angle,
                         double& radius, double& kFactor);
