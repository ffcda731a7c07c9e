#pragma once
#include "interfaces/ZELIJov_Extrude.h"
#include "support/SheetPart.h"

// 60 wide, from the plane of the sketch.
ZELIJov_Extrude_var AddExtrusion(SheetPart&, const Drawing&, const SketchPlane& = {});
