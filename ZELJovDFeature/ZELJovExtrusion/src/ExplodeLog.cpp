#include "ZELJovExtrusion/src/ExplodeLog.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecObject.h"
#include "knowledge/ZELIPwuParm.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELError.h"

ExplodeLog::~ExplodeLog()
{
  try {
    if (part) Undo();
  }
  catch (const ZELError_var&) {                            // nothing may leave a destructor
  }
}

HRESULT ExplodeLog::Begin(const ZELISpecObject_var& exploded)
{
  extrusion = exploded;
  part = ZELIMechanicalFeature_var(extrusion)->GetPart();
  if (!part) return E_FAIL;
  current = part->GetCurrentFeature();
  ZELIPwuParm_var activity = ZELISpecAttrAccess_var(extrusion)->GetActivityParameter();
  wasActive = !activity || activity->GetValue()->AsBoolean();
  if (!activity) {
    activity = ZELIPwuParmFactory_var(extrusion->GetFeatContainer())->CreateBoolean("Activity", true);
    ownActivity = activity;
    if (const HRESULT status = ZELISpecAttrAccess_var(extrusion)->SetActivityParameter(ownActivity); FAILED(status)) return status;
  }
  activity->ValuateBoolean(false);
  return part->SetCurrentFeature(extrusion);
}

void ExplodeLog::Keep()
{
  if (current != extrusion) part->SetCurrentFeature(current);
  part = nullptr;
}

void ExplodeLog::Undo()
{
  for (int position = created.Size(); position > 0; --position)
    if (const LifeCycleObject_var object = created[position]) object->remove(1);
  ZELIPwuParm_var(ZELISpecAttrAccess_var(extrusion)->GetActivityParameter())->ValuateBoolean(wasActive);
  if (ownActivity) {
    ZELISpecAttrAccess_var(extrusion)->SetActivityParameter(nullptr);
    LifeCycleObject_var(ownActivity)->remove(1);
  }
  part->SetCurrentFeature(current);
}
