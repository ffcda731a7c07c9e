#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIMechanicalFeature)
ZEL_DECLARE(ZELIMechanicalProperties)
ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIShapeFeatureBody)

// The place of an object in its part; answered by every object.
class ZEL_EXPORT ZELIMechanicalFeature : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalFeature)
public:
  virtual ZELISpecObject_var GetPart() { return {}; }
  virtual ZELISpecObject_var GetFather() { return {}; }
  virtual ZELISpecObject_var GetTool() { return {}; }      // the nearest tool above
};

class ZEL_EXPORT ZELIMechanicalProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalProperties)
public:
  virtual int IsInactive() { return 0; }                   // 1 when its activity parameter is false: it is not built
};

// The same object for other products. Parameters and relations do not answer it.
class ZEL_EXPORT ZELIMmiMechanicalFeature : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMmiMechanicalFeature)
public:
  virtual ZELISpecObject_var GetSpecObject() { return {}; }
};

// Answered by shape features.
class ZEL_EXPORT ZELIShapeFeatureBody : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIShapeFeatureBody)
public:
  // The preceding feature of the same tool, active or not; null for the first.
  virtual ZELISpecObject_var GetFeature() { return {}; }
};
