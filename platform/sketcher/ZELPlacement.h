#pragma once
#include "geometry/ZELMath.h"
#include "object-modeler/ZELList.h"
#include <optional>

ZEL_DECLARE(ZELISpecObject)

// What sketches and planes see of the elements that they stand on. Nothing when the element is of another kind, or lost.

// The line of an element with one straight edge, from its first vertex to its last.
std::optional<ZELMathLine> ZELFindLine(const ZELISpecObject_var& element);

// The frame of a plane, or of an element with one planar face: that of its surface, with its normal in the body.
std::optional<ZELMathPlane> ZELFindPlane(const ZELISpecObject_var& element);

// Nothing, with the reason, when the directions are parallel.
std::optional<ZELMathPlane> ZELReadPlane(const double origin[3], const double first[3], const double second[3]);
