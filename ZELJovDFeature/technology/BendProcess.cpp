/*
 * Turns the faces, supports and K factor of one bend into a process that the caller's list owns,
 * and looks for the reason along the generators when there are no faces.
 */
#include "technology/BendProcess.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"

HRESULT AddBendProcess(const ZELISpecObject_var& feature, const BendProcess& bend, ZELListPtrZELIStmTechnologicalProcess& created)
{
  if (!feature) return E_FAIL;
  if (bend.faces.Size() == 0) return FailWithoutProcess(feature);
  const auto process = ZELMake<ZELStmTechnologicalBend>(feature);
  process->SetCell(ZELMfView::Folded, bend.faces);
  process->SetSupports(ZELMfView::Folded, bend.firstSupports, bend.secondSupports);
  process->SetKFactor(bend.kFactor);
  process->SetProcessName(bend.name);
  // The list takes a plain pointer, so it needs a reference of its own before the handle gives up
  // its one at the end.
  process->AddRef();
  created.Append(process.Get());
  return S_OK;
}

HRESULT FailWithoutProcess(const ZELISpecObject_var& feature)
{
  ZELMfErrUpdate_var error;                                // of the bend, or of the wall on an edge that makes it
  // The nearest error counts: the feature is asked first, then what generated it.
  for (ZELSpecObject_var failed = feature; failed && !error; failed = failed->GetGenerator())
    if (const ZELIUpdateError_var errors = failed) error = errors->GetUpdateError();
  return ZELError::GetReturn(2, error);
}
