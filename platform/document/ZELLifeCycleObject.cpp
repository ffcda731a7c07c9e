/*
 * Ends an object through Delete on the spec object behind it, whatever option comes in.
 */
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELRegistration.h"

ZEL_DIRECT(LifeCycleObject, ZELMfLifeCycleObjectAdapter, "ZELSpecObject")

void ZELMfLifeCycleObjectAdapter::remove(int)
{
  ZELSpecObject_var(this)->Delete();
}
