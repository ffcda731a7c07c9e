#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELGeometry)
ZEL_DECLARE(ZELIDatumFactory)
ZEL_DECLARE(ZELIGSMFactory)
ZEL_DECLARE(ZELIPwuParm)
ZEL_DECLARE(ZELISpecObject)

// Makes planes for features to stand on; answered by a part's feature container. The result is null when refused.
//
// A reference is a plane or an element with one planar face, whose normal is the one in its shell. The plane follows its inputs.
class ZEL_EXPORT ZELIGSMFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIGSMFactory)
public:
  // Fixed; the normal is first x second.
  virtual ZELISpecObject_var CreatePlane(const double origin[3], const double first[3], const double second[3]) { return {}; }

  // Through the axis, an element with one straight edge: the reference turned about it by the right-hand rule. It begins where the axis
  // does, or across from another such element that runs alike, at this part of its length.
  virtual ZELISpecObject_var CreatePlaneAngle(const ZELISpecObject_var& reference, const ZELISpecObject_var& axis, const ZELIPwuParm_var& angle,
                                              const ZELISpecObject_var& beside = {}, double ratio = 0) { return {}; }

  // Moved along the reference's normal; a negative length goes the other way.
  virtual ZELISpecObject_var CreatePlaneOffset(const ZELISpecObject_var& reference, const ZELIPwuParm_var& length) { return {}; }
};

class ZEL_EXPORT ZELIDatumFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIDatumFactory)
public:
  // A feature that holds the curves as they are, each within its limits. It needs them no longer.
  virtual ZELISpecObject_var CreateDatum(const ZELListPtrZELGeometry& curves) { return {}; }
};
