/*
 * Puts the part at a given feature and, unless Keep is called, deletes what was added and puts the
 * part back.
 */
#include "foundation/src/CreationLog.h"
#include "document/ZELLifeCycleObject.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELError.h"

HRESULT CreationLog::Begin(const ZELISpecObject_var& before)
{
  part = ZELIMechanicalFeature_var(before)->GetPart();
  if (!part) return E_FAIL;
  // Has to be read before the next line moves it.
  current = part->GetCurrentFeature();
  return part->SetCurrentFeature(before);
}

void CreationLog::Keep()
{
  created.RemoveAll();
  part = nullptr;
}

void CreationLog::Undo()
{
  try {
    for (int position = created.Size(); position > 0; --position)
      if (const LifeCycleObject_var object = created[position]) object->remove(1);
    if (part) part->SetCurrentFeature(current);
  }
  catch (const ZELError_var&) {                            // nothing may leave a destructor
  }
  // Forgets everything, so that a second Undo, such as the destructor's, does nothing.
  Keep();
}
