/*
 * Answers mechanical interfaces for document objects through small extension classes. They have no
 * fields of their own: each turns `this` into a handle to the object it extends and asks that. The
 * lines at the end bind every class to the types it serves.
 */
#include "mechanical/ZELMechanicalFeature.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class MechanicalFeature : public virtual ZELIMechanicalFeature
{
public:
  ZELISpecObject_var GetPart() override
  {
    const ZELIPrtContainer_var document = Self()->GetFeatContainer();
    return document ? document->GetPart() : nullptr;       // a deleted feature has none
  }
  ZELISpecObject_var GetFather() override { return Self()->GetFather(); }

  ZELISpecObject_var GetTool() override
  {
    // The search starts at the father, so a tool inside another answers with the outer one.
    // Without a tool above, the result is null.
    ZELISpecObject_var above = GetFather();
    while (above && !ZELIMechanicalTool_var(above)) above = above->GetFather();
    return above;
  }

private:
  ZELISpecObject_var Self() const { return ZELISpecObject_var(this); }
};

class MechanicalProperties : public virtual ZELIMechanicalProperties
{
public:
  int IsInactive() override
  {
    const ZELIPwuParm_var activity = ZELISpecAttrAccess_var(this)->GetActivityParameter();
    // An object without an activity parameter counts as active.
    return activity && !activity->GetValue()->AsBoolean();
  }
};

class MmiMechanicalFeature : public virtual ZELIMmiMechanicalFeature
{
public:
  ZELISpecObject_var GetSpecObject() override { return ZELISpecObject_var(this); }
};

class ShapeFeatureBody : public virtual ZELIShapeFeatureBody
{
public:
  // Needed because the class is bound to all of ZELSpecObject, while only shape features may
  // answer to it.
  static bool CanExtend(const ZELObject& object) { return ZELMechanicalTool::IsShapeFeature(ZELISpecObject_var(&object)); }

  ZELISpecObject_var GetFeature() override
  {
    const ZELISpecObject_var self(this);
    const ZELMechanicalTool_var tool = ZELMechanicalTool::Of(self);
    // The feature one place earlier in the same tool, whose body this one builds on.
    return tool ? tool->GetFeature(tool->GetPlace(self) - 1) : nullptr;
  }
};

}

ZEL_DIRECT(ZELIMechanicalFeature, MechanicalFeature, "ZELSpecObject")
ZEL_DIRECT(ZELIMechanicalProperties, MechanicalProperties, "ZELSpecObject")
ZEL_DIRECT(ZELIMmiMechanicalFeature, MmiMechanicalFeature, "SHM_NewRoot", "ZELSketch", "ZELGSMPlane", "ZELMfDatum", "MfRSUR", "MfREDGE",
           "MfRVERTEX", "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIShapeFeatureBody, ShapeFeatureBody, "ZELSpecObject")
