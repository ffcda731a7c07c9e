#pragma once
#include "geometry/ZELGeometry.h"

// Lists of objects in a stream, by their tags. What the factory no longer has is left out when they are read.
void StreamObjects(const ZELListPtrZELGeometry&, ZELMathStream&);
ZELListPtrZELGeometry UnStreamObjects(const ZELGeoFactory&, ZELMathStream&);
