#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIGSMPlane)
ZEL_DECLARE(ZELIGSMPlaneAngle)
ZEL_DECLARE(ZELIPrtProceduralView)

// A plane that features stand on. It also answers `ZELPlane`; its body is one square face, large enough to limit any feature.
class ZEL_EXPORT ZELIGSMPlane : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIGSMPlane)
};

// A plane at an angle to another.
class ZEL_EXPORT ZELIGSMPlaneAngle : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIGSMPlaneAngle)
};

using ZELIGSMProceduralView = ZELIPrtProceduralView;

// Named in lists of accepted elements; nothing answers them.
class ZEL_EXPORT ZELIGSMCircle : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMCircle) };
class ZEL_EXPORT ZELIGSMExtractMulti : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMExtractMulti) };
class ZEL_EXPORT ZELIGSMOffset : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMOffset) };
class ZEL_EXPORT ZELIGSMPointOnPlane : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMPointOnPlane) };
class ZEL_EXPORT ZELIGSMProject : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMProject) };
class ZEL_EXPORT ZELIGSMTransfo : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMTransfo) };
class ZEL_EXPORT ZELIGSMTrim : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIGSMTrim) };
