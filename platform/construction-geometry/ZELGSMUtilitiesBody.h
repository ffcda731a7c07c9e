#pragma once
#include "object-modeler/ZELList.h"

class ZELMathPlane;
class ZELSoftwareConfiguration;
ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELISpecObject)

// 1 and the plane when the body is one wire that lies in one plane within the resolution, else 0. A straight wire lies in no
// single plane. The plane starts where the wire does, with its tangent as first direction; the wire bends towards the second.
struct ZEL_EXPORT ZELGSMUtilitiesBody
{
  static int IsAPlanarWire(ZELIn<ZELGeoFactory>, ZELIn<ZELBody>, ZELMathPlane&, int = 0, int = 0, int = 0);
};

// The same for the result of a feature.
struct ZEL_EXPORT ZELGmoUtilitiesBody
{
  static int IsAPlanarWire(const ZELISpecObject_var&, ZELMathPlane&, int = 1, int = 0, ZELIn<ZELSoftwareConfiguration> = nullptr);
};
