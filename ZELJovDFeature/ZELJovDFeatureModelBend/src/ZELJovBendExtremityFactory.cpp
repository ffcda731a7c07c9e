/*
 * Makes bend ends under a father feature and gives them their first parameters. A new end is
 * instantiated in the container, aggregated to the father and then initialised, and it is removed
 * again if one of the later steps fails, so the caller gets a complete end or null. The class made
 * by name stores the same three values through setters and passes them to a fresh factory on each
 * call, which is why SetContext has to come before CreateBendExtremity.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendExtremityFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "foundation/src/ZELJovSMParameters.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"

HRESULT ZELJovBendExtremityFactory::CreateBendExtremity(const ZELISpecObject_var& father, ZELISpecObject_var& extremity)
{
  extremity = nullptr;
  if (!container || !parameters) return E_FAIL;
  const ZELISpecObject_var made = InstanciateBasicSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_BendExtremity", container);
  if (!made) return E_FAIL;
  // Aggregation has to come before Init, because the manager finds the bend through the father
  // when it ties the type to the standard.
  HRESULT status = AggregateFeature(made, father);
  if (SUCCEEDED(status)) status = Init(made);
  if (SUCCEEDED(status)) extremity = made;
  else LifeCycleObject_var(made)->remove(0);
  return status;
}

HRESULT ZELJovBendExtremityFactory::Init(const ZELISpecObject_var& extremity) const
{
  const ZELISmBendExtremityManageParam_var manager = extremity;
  if (!manager) return E_FAIL;
  // A success may also be S_FALSE, when the end already had a type. It is passed on unchanged.
  const HRESULT status = manager->InitDefaultParms();
  ZELISpecObject_var type, radial, axial;
  if (FAILED(status) || !useDefaults) return status;
  ZELJovSMParameters(parameters).GetBendExtremities(type, radial, axial);
  return type ? manager->CreateTypeFormula(1) : status;    // a part may have nothing to follow
}

// The same for products that make the factory by its name.
class ZELJovBendExtremityFactoryImpl : public virtual ZELISmBendExtremityFactory
{
public:
  void SetContext(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features) override
  {
    parameters = partParameters;
    container = features;
  }
  HRESULT CreateBendExtremity(const ZELISpecObject_var& father, ZELISpecObject_var& extremity) override
  {
    // The factory keeps its inputs constant, so a new one is made with the values that are set at
    // this moment.
    return ZELMake<ZELJovBendExtremityFactory>(parameters, container, useDefaults)->CreateBendExtremity(father, extremity);
  }
  unsigned char SetUseSheetMetalDefaults(const unsigned char& use) override { return useDefaults = use; }
  unsigned char GetUseSheetMetalDefaults() override { return useDefaults; }

private:
  ZELISpecObject_var parameters;
  ZELIContainer_var container;
  unsigned char useDefaults = 1;
};

ZEL_BY_NAME(ZELJovBendExtremityFactoryImpl)
ZEL_COMPONENT(ZELISmBendExtremityFactory, ZELJovBendExtremityFactoryImpl)
