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
  process->AddRef();
  created.Append(process.Get());
  return S_OK;
}

HRESULT FailWithoutProcess(const ZELISpecObject_var& feature)
{
  const ZELIUpdateError_var errors = feature;
  const ZELMfErrUpdate_var error = errors ? errors->GetUpdateError() : nullptr;
  return ZELError::GetReturn(2, error);
}
