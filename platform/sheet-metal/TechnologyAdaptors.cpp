/*
 * Adapts sheet metal features to the interfaces for manufacturing processes, bend calculation and
 * jogs. Processes are collected feature by feature, and a feature that generates others passes the
 * request on to them, which may go several levels deep. The K factor methods keep no values: they
 * ask the feature's own manager for a parameter and then read or write that.
 */
#include "sheet-metal/TechnologyAdaptors.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/PartParameters.h"

// A feature that generates others is manufactured as these are.
class GenerativeTechFactory : public ZELEStmTechnologicalFactory
{
public:
  // No process of its own is a success; those of the generated features come through
  // CreateAllTechProcess.
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess&) override { return S_OK; }
  HRESULT CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess& known,
                               ZELListPtrZELIStmTechnologicalProcess& created) override
  {
    ZELListValZELISpecObject_var generated;
    ZELISHM_NewGenerative_var(this)->GetAllGeneratedFeatures(generated);
    return ZELSmCollectTechProcesses(generated, known, created);
  }
};
ZEL_DIRECT(ZELIStmTechnologicalFactory, GenerativeTechFactory, "SHM_NewGenerative")

HRESULT ZELSmCollectTechProcesses(const ZELListValZELISpecObject_var& features, const ZELListPtrZELIStmTechnologicalProcess& known,
                                  ZELListPtrZELIStmTechnologicalProcess& created)
{
  for (const ZELISpecObject_var& feature : features) {
    const ZELIStmTechnologicalFactory_var processes = feature;
    const ZELIMechanicalProperties_var properties = feature;
    // A feature that offers no processes or is inactive is passed over. One without mechanical
    // properties counts as active.
    if (!processes || (properties && properties->IsInactive())) continue;
    ZELListPtrZELIStmTechnologicalProcess own;
    const HRESULT status = processes->CreateAllTechProcess(known, own);
    // Appending before the status is tested hands over what a failing feature had already created.
    // The features after it are not asked.
    created.Append(own);
    if (FAILED(status)) return status;
  }
  return S_OK;
}

HRESULT ZELEStmTechnologicalFactory::CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess&,
                                                          ZELListPtrZELIStmTechnologicalProcess& created)
{
  // By default a feature has only its own processes, so the known ones are not looked at.
  return CreateTechProcess(created);
}

HRESULT ZELEStmTechnologicalFactory::ValidForRequiredTechProcess(const ZELIID& kind, unsigned char& valid)
{
  // Only bending and the general process kind are accepted; a feature with other processes has to
  // override this. The status is S_OK either way, so callers must look at valid.
  valid = kind == ZELIStmBending::ClassId() || kind == ZELIStmTechnologicalProcess::ClassId();
  return S_OK;
}

// A feature that answers these questions has a manager; without one the call throws.
ZELISmManageKFactor_var ZELEStmInternalKFactorImplAdapter::GetManager() const
{
  return ZELISmManageKFactor_var(this);
}

HRESULT ZELEStmInternalKFactorImplAdapter::GetParm(ParmQuery query, ZELIPwuParm_var& parameter)
{
  ZELISpecObject_var found;
  // The member pointer picks which of the manager's parameters is asked for, so one body serves
  // them all. The result is handed over even if the status is a failure.
  const HRESULT status = ((*GetManager()).*query)(found);
  parameter = found;
  return status;
}

HRESULT ZELEStmInternalKFactorImplAdapter::GetValue(ParmQuery query, double& value)
{
  ZELIPwuParm_var parameter;
  const HRESULT status = GetParm(query, parameter);
  return FAILED(status) ? status : ZELSmParameterTools::GetLengthValue(parameter, value);
}

HRESULT ZELEStmInternalKFactorImplAdapter::GetDevelopTypeParm(ZELIPwuParm_var& parameter, int)
{
  ZELISpecObject_var found;
  const HRESULT status = GetManager()->GetDevelopTypeParm(found);
  parameter = found;
  return status;
}

HRESULT ZELEStmInternalKFactorImplAdapter::GetDevelopType(ZELStmInternal::ZELStmInternalDevelopType& type, int)
{
  // The cast keeps the number, so both enumerations must give a type the same value;
  // SetDevelopType relies on this in the other direction.
  type = static_cast<ZELStmInternal::ZELStmInternalDevelopType>(GetManager()->GetDevelopType());
  return S_OK;
}

HRESULT ZELEStmInternalKFactorImplAdapter::SetDevelopType(ZELStmInternal::ZELStmInternalDevelopType type, int)
{
  return GetManager()->SetDevelopType(static_cast<ZELISmRootManageKFactor::DevelopType>(type));
}

// The radius for the K factor may only repeat the one of the bend's surface.
HRESULT ZELEStmInternalKFactorImplAdapter::GetRadiusParm(ZELIPwuParm_var& radius, int)
{
  if (const HRESULT status = GetParm(&ZELISmManageKFactor::GetKFactorRadiusParm, radius); FAILED(status)) return status;
  const ZELIPwuRelation_var repeating = radius->GetDrivingRelation();
  const ZELListValZELISpecObject_var sources = repeating ? repeating->GetArguments() : ZELListValZELISpecObject_var();
  // If the K factor radius is driven by a relation with one argument, and that argument belongs to
  // this same feature, the argument is returned, so reading and writing reach the source. A radius
  // driven from elsewhere, or by several arguments, is returned itself.
  if (sources.Size() == 1 && SheetMetalFeatureOf(sources[1]) == ZELISpecObject_var(this)) radius = sources[1];
  return S_OK;
}

HRESULT ZELEStmInternalKFactorImplAdapter::SetRadius(double millimetres, int bend)
{
  ZELIPwuParm_var radius;
  if (const HRESULT status = GetRadiusParm(radius, bend); FAILED(status)) return status;
  // The standard is switched off only once the radius has been found, so a failed lookup leaves it
  // in force, and before the new value is written.
  GetManager()->DeactivateStandardRadius();
  return ZELSmParameterTools::SetLengthValueInMM(radius, millimetres);
}

HRESULT ZELEStmInternalKFactorImplAdapter::GetRadius(double& millimetres, int bend)
{
  ZELIPwuParm_var radius;
  const HRESULT status = GetRadiusParm(radius, bend);
  return FAILED(status) ? status : ZELSmParameterTools::GetLengthValue(radius, millimetres);
}

HRESULT ZELSmInternalJogAdaptor::GetExtremities(ZELListValZELISpecObject_var& extremities)
{
  extremities.RemoveAll();
  const ZELISpecAttrAccess_var access(this);
  ZELISpecAttrKey* const key = access ? access->GetAttrKey("Extremities") : nullptr;
  // A missing attribute is a failure with an already emptied list, while an attribute without
  // entries gives an empty list and S_OK.
  if (!key) return E_FAIL;
  for (int place = 1; place <= access->GetListSize(key); ++place) extremities.Append(access->GetSpecObject(key, place));
  return S_OK;
}
