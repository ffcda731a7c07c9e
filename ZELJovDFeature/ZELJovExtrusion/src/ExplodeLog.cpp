/*
 * Switches an extrusion off through its activity parameter while new features are logged, and can
 * turn all of that back. Begin notes the former state before it changes anything; the destructor,
 * while part is set, first undoes the new objects and then restores the activity.
 */
#include "ZELJovExtrusion/src/ExplodeLog.h"
#include "document/ZELLifeCycleObject.h"
#include "knowledge/ZELIPwuParm.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELError.h"

ExplodeLog::~ExplodeLog()
{
  if (!part) return;
  Undo();
  try {
    SwitchOn();
  }
  catch (const ZELError_var&) {                            // nothing may leave a destructor
  }
}

HRESULT ExplodeLog::Begin(const ZELISpecObject_var& exploded)
{
  extrusion = exploded;
  ZELIPwuParm_var activity = ZELISpecAttrAccess_var(extrusion)->GetActivityParameter();
  // An extrusion without an activity parameter counts as active.
  wasActive = !activity || activity->GetValue()->AsBoolean();
  if (const HRESULT status = CreationLog::Begin(extrusion); FAILED(status)) return status;
  if (!activity) {
    activity = ZELIPwuParmFactory_var(extrusion->GetFeatContainer())->CreateBoolean("Activity", true);
    // Noted before it is attached, so that SwitchOn removes the parameter even when attaching
    // fails.
    ownActivity = activity;
    if (const HRESULT status = ZELISpecAttrAccess_var(extrusion)->SetActivityParameter(ownActivity); FAILED(status)) return status;
  }
  activity->ValuateBoolean(false);
  return S_OK;
}

// The part goes on behind the new features, or where it stood when that was further on.
void ExplodeLog::Keep()
{
  if (current != extrusion) part->SetCurrentFeature(current);
  CreationLog::Keep();
}

void ExplodeLog::SwitchOn()
{
  const ZELISpecAttrAccess_var access = extrusion;
  if (const ZELIPwuParm_var activity = access->GetActivityParameter()) activity->ValuateBoolean(wasActive);
  if (!ownActivity) return;
  // Detached first, so that the extrusion does not refer to a removed parameter.
  access->SetActivityParameter(nullptr);
  LifeCycleObject_var(ownActivity)->remove(1);
}
