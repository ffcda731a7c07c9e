/*
 * Answers the platform's sheet-metal technology interfaces for a feature. Questions about
 * processes go from the internal factory adapter to the factory interface of the same object.
 * Questions about K-factor, allowance, deduction and the standard settings go to the manager that
 * GetManager returns. The adapters declare no data members, so nothing is cached here, and a
 * K-factor method defined inline asks the manager again at each call.
 */
#pragma once
#include "sheet-metal/ParameterManagers.h"
#include "technology/ZELIStmInternal.h"
#include "technology/ZELIStmTechnologicalFactory.h"

// The feature says which processes it has; it contains no other features, and makes bends.
class ZEL_EXPORT ZELEStmTechnologicalFactory : public virtual ZELIStmTechnologicalFactory
{
public:
  HRESULT CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess&,
                               ZELListPtrZELIStmTechnologicalProcess& created) override;
  // Reports success and leaves the list as it was, so the status alone does not tell a caller that
  // there is a result.
  HRESULT CreateTechResult(ZELListPtrZELIStmTechnologicalProcess&) override { return S_OK; }
  HRESULT ValidForRequiredTechProcess(const ZELIID& kind, unsigned char& valid) override;
};
// Adds no code: the overrides of the base serve it as they stand, so a change to them changes this
// class too.
class ZELEStmTechnologicalBendingFactory : public ZELEStmTechnologicalFactory {};

// Appends the processes of all features that are switched on. The first one that fails ends the list.
ZEL_EXPORT HRESULT ZELSmCollectTechProcesses(const ZELListValZELISpecObject_var& features,
                                             const ZELListPtrZELIStmTechnologicalProcess& known,
                                             ZELListPtrZELIStmTechnologicalProcess& created);

// Passes on the processes of the feature's own factory.
class ZEL_EXPORT ZELEStmInternalTechnologicalBendFactoryAdpt : public virtual ZELIStmInternalTechnologicalFactory
{
public:
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& processes) override
  {
    // The adapter does not derive from the factory interface. It asks its own object for it
    // through the handle, so that object has to answer ZELIStmTechnologicalFactory as well.
    return ZELIStmTechnologicalFactory_var(this)->CreateTechProcess(processes);
  }
  HRESULT CreateAllBendingTechProcess(ZELListPtrZELIStmTechnologicalProcess& processes) override
  {
    // The first list, of known processes, is passed empty. It is a temporary that lives until the
    // call returns, so the factory must not keep a reference to it.
    return ZELIStmTechnologicalFactory_var(this)->CreateAllTechProcess({}, processes);
  }
};

class ZELESmTRGeneratorBendAdapter : public virtual ZELBaseUnknown {};

// Passes all questions on to the feature's K-factor manager.
class ZEL_EXPORT ZELEStmInternalKFactorImplAdapter : public virtual ZELIStmInternalKFactor
{
public:
  HRESULT GetDevelopTypeParm(ZELIPwuParm_var&, int) override;
  HRESULT GetDevelopType(ZELStmInternal::ZELStmInternalDevelopType&, int) override;
  HRESULT SetDevelopType(ZELStmInternal::ZELStmInternalDevelopType, int) override;
  // No method with a body here reads the trailing int: whatever number is passed, the same manager
  // is asked.
  HRESULT GetKFactorParm(ZELIPwuParm_var& parameter, int) override
  {
    return GetParm(&ZELISmManageKFactor::GetKFactorParm, parameter);
  }
  HRESULT SetKFactor(double value, int) override { return GetManager()->SetKFactor(value); }
  // The manager has a getter for this value. Allowance and deduction are read by another path:
  // GetValue receives the query that finds their parameter.
  HRESULT GetKFactor(double& value, int) override { return GetManager()->GetKFactor(value); }
  HRESULT GetAllowanceParm(ZELIPwuParm_var& parameter, int) override
  {
    return GetParm(&ZELISmManageKFactor::GetAllowanceParm, parameter);
  }
  HRESULT SetAllowance(double value, int) override { return GetManager()->SetAllowance(value); }
  HRESULT GetAllowance(double& value, int) override { return GetValue(&ZELISmManageKFactor::GetAllowanceParm, value); }
  HRESULT GetDeductionParm(ZELIPwuParm_var& parameter, int) override
  {
    return GetParm(&ZELISmManageKFactor::GetDeductionParm, parameter);
  }
  HRESULT SetDeduction(double value, int) override { return GetManager()->SetDeduction(value); }
  HRESULT GetDeduction(double& value, int) override { return GetValue(&ZELISmManageKFactor::GetDeductionParm, value); }
  HRESULT GetRadiusParm(ZELIPwuParm_var&, int) override;
  HRESULT SetRadius(double, int) override;
  HRESULT GetRadius(double&, int) override;
  // Switching off does not pass 0 here but uses a separate call of the manager. Radius and develop
  // type have the same pairs.
  HRESULT ActivateStandardKFactor(int) override { return GetManager()->SetStandardKFactor(1); }
  unsigned char IsSetToStandard(int) override { return GetManager()->IsSetToStandard(); }
  HRESULT DeactivateStandardKFactor(int) override { return GetManager()->DeactivateStandardKFactor(); }
  HRESULT ActivateStandardDevelopType(int) override { return GetManager()->SetStandardDevelopType(1, 1); }
  unsigned char IsDevelopTypeSetToStandard(int) override { return GetManager()->IsDevelopTypeSetToStandard(); }
  HRESULT DeactivateStandardDevelopType(int) override { return GetManager()->DeactivateStandardDevelopType(); }
  HRESULT ActivateStandardRadius(int) override { return GetManager()->SetStandardRadius(1); }
  unsigned char IsRadiusSetToStandard(int) override { return GetManager()->IsRadiusSetToStandard(); }
  HRESULT DeactivateStandardRadius(int) override { return GetManager()->DeactivateStandardRadius(); }

private:
  using ParmQuery = HRESULT (ZELISmManageKFactor::*)(ZELISpecObject_var&);
  ZELISmManageKFactor_var GetManager() const;
  // The query hands out a ZELISpecObject_var while the interface wants a ZELIPwuParm_var, so the
  // getters share this step instead of passing their argument straight on.
  HRESULT GetParm(ParmQuery, ZELIPwuParm_var&);
  HRESULT GetValue(ParmQuery, double&);
};

class ZELSmInternalClosedCornerAdaptor : public virtual ZELIStmInternalClosedCorner {};

class ZEL_EXPORT ZELSmInternalJogAdaptor : public virtual ZELIStmInternalJog
{
protected:
  // Protected, so derived classes can call it and outside callers cannot.
  HRESULT GetExtremities(ZELListValZELISpecObject_var&);
};
