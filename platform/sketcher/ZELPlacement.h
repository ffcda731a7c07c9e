#pragma once
#include "geometry/ZELMath.h"
#include "object-modeler/ZELList.h"
#include <array>
#include <optional>

ZEL_DECLARE(ZELISpecObject)

// What sketches and planes see of the elements that they stand on. Nothing when the element is of another kind, or lost.

// The vertices of an element with one straight edge, and the line from the first one to the last.
std::optional<std::array<ZELMathPoint, 2>> ZELFindEnds(const ZELISpecObject_var& element);
std::optional<ZELMathLine> ZELFindLine(const ZELISpecObject_var& element);

// A plane, or an element with one planar face.
struct ZELSupportPlane
{
  ZELMathPlane frame;
  ZELMathVector normal;                                    // of a face that in its body; the frame may have the opposite one
};

// Of a face only the plane counts, since its surface may be another one after each update: a former frame is brought onto it by the
// shortest way. What lies on the face keeps its place so.
ZEL_EXPORT std::optional<ZELSupportPlane> ZELFindPlane(const ZELISpecObject_var& element, const std::optional<ZELMathPlane>& former);

// Nothing, with the reason, when the directions are parallel.
std::optional<ZELMathPlane> ZELReadPlane(const double origin[3], const double first[3], const double second[3]);
