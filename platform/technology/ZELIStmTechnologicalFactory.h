#pragma once
#include "technology/ZELStmTechnologicalProcess.h"

ZEL_DECLARE(ZELIStmInternalTechnologicalFactory)
ZEL_DECLARE(ZELIStmTechnologicalFactory)
ZEL_DECLARE(ZELIStmTechnologicalModify)

// Makes the processes of a feature. The entries of the lists carry a reference; processes are appended.
class ZEL_EXPORT ZELIStmTechnologicalFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmTechnologicalFactory)
public:
  virtual HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& created) { return E_NOTIMPL; }

  // Also those of the features that it contains.
  virtual HRESULT CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess& known,
                                       ZELListPtrZELIStmTechnologicalProcess& created) { return E_NOTIMPL; }

  virtual HRESULT CreateTechResult(ZELListPtrZELIStmTechnologicalProcess&) { return E_NOTIMPL; }
  virtual HRESULT ValidForRequiredTechProcess(const ZELIID& kind, unsigned char& valid) { return E_NOTIMPL; }
};

// Answered by features that change the processes of others.
class ZEL_EXPORT ZELIStmTechnologicalModify : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmTechnologicalModify)
public:
  virtual HRESULT UpdateProcessCells(ZELIStmTechnologicalProcess*, bool& affected) { return E_NOTIMPL; }
  virtual HRESULT UpdateAfterModifier(ZELIStmTechnologicalProcess*, ZELIStmTechnologicalProcess*& modified,
                                      ZELListPtrZELIStmTechnologicalProcess& others) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIStmInternalTechnologicalFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmInternalTechnologicalFactory)
public:
  virtual HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess&) { return E_NOTIMPL; }
  virtual HRESULT CreateAllBendingTechProcess(ZELListPtrZELIStmTechnologicalProcess&) { return E_NOTIMPL; }
};
