/*
 * Makes a bend feature in two calls, CreateBend and then Init, which fills it in a fixed order and
 * stops at the first required step that fails. The last step is the virtual CompleteBend, where
 * each kind of bend creates its surface. That order matters because the surface connects to the
 * ends and thickness of the bend and may set its K factor. Init does not remove the bend on
 * failure, so the caller still has it.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovOffsetBendSurf.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Factory.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

HRESULT ZELJovBendFactory::CreateBend(ZELISpecObject_var& bend)
{
  bend = InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_Bend", "`ZELJov_Bend_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                    "`ZELJov_Bend_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  return bend ? S_OK : E_FAIL;
}

HRESULT ZELJovBendFactory::Init(const ZELISpecObject_var& feature)
{
  const ZELIJovBend_var bend = feature;
  const ZELISmManageKFactor_var kFactor = feature;
  if (!bend || !kFactor) return E_FAIL;
  // Both sides start at orientation 1, before there are supports to compute it from.
  bend->SetFirstOrientation(1);
  bend->SetSecondOrientation(1);
  if (const ZELIJovParameter_var sets = parameters) sets->InitParameterSets();

  ZELSmSMParameters partParameters(parameters);
  partParameters.SetFeature(feature);
  ZELISpecObject_var thickness;
  if (const HRESULT status = partParameters.GetThicknessParm(thickness); FAILED(status)) return status;
  if (const HRESULT status = bend->SetThickness(thickness); FAILED(status)) return status;
  if (const HRESULT status = CreateExtremities(bend); FAILED(status)) return status;
  // Must come before CompleteBend: with the defaults in use, CreateSurface switches this K factor
  // to its standard form for cylindrical and conical bends.
  if (const HRESULT status = kFactor->CreateKFactor(0.25, 0.35, {}, ZELISmManageKFactor::ByKFactor); FAILED(status)) return status;
  if (const ZELIAlgorithmConfiguration_var algorithms = feature) algorithms->Init();
  return CompleteBend(bend);
}

HRESULT ZELJovBendFactory::CreateExtremities(const ZELIJovBend_var& bend)
{
  const ZELIJov_Factory_var factory = container;
  if (!factory) return E_FAIL;
  ZELISpecObject_var first, second;
  // Both ends or none: if the second cannot be made, the first is removed again and the status of
  // the second is returned. If the first fails, there is nothing to undo.
  if (const HRESULT status = factory->CreateBendExtremity(parameters, bend, first, useDefaults); FAILED(status)) return status;
  const HRESULT status = factory->CreateBendExtremity(parameters, bend, second, useDefaults);
  if (SUCCEEDED(status)) return bend->SetExtremities({first, second});
  LifeCycleObject_var(first)->remove(0);
  return status;
}

HRESULT ZELJovCylindricalBendFactory::CompleteBend(const ZELIJovBend_var& bend)
{
  // CreateSurface adjusts deduction and bend table only when it replaces a surface. A new bend has
  // none to replace, so both are made here, after the surface that the deduction formula reads.
  if (const HRESULT status = bend->CreateSurface(ZELJovCylindricalBend, useDefaults); FAILED(status)) return status;
  bend->CreateDeductionFormula(0);
  if (const ZELISmManageDesignTable_var table = bend) table->CreateBendTableAttr();
  return S_OK;
}

HRESULT ZELJovConicalBendFactory::CompleteBend(const ZELIJovBend_var& bend)
{
  return bend->CreateSurface(ZELJovConicalBend, useDefaults);
}

HRESULT ZELJovOffsetBendFactory::CompleteBend(const ZELIJovBend_var& bend)
{
  // Without a given surface the bend keeps the new offset surface as it is, and this returns
  // success before the bend table and SetSurface.
  if (const HRESULT status = bend->CreateSurface(ZELJovOffsetBend, useDefaults); FAILED(status) || !given) return status;
  ZELISpecObject_var surface;
  // Fetches the surface feature that CreateSurface has just attached, so that the given one can be
  // set on it.
  bend->GetSurface(surface);
  if (const ZELISmManageDesignTable_var table = bend) table->CreateBendTableAttr();
  return ZELIJovOffsetBendSurf_var(surface)->SetSurface(given, useDefaults);
}
