/*
 * Keeps the attributes of a bend and swaps its surface when the kind changes. Questions about the
 * open angle pass through GetBendSurface to the current surface, while thickness, ends and
 * deduction are stored on the bend itself. CreateSurface drives a factory for the wanted kind,
 * rolls back if a step fails, and after a replacement lets FollowKind bring deduction and bend
 * table into line. The surface attribute is the shared state: these methods read it afresh on each
 * call.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendImpl.h"
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"
#include "ZELJovDFeatureModelBend/src/ZELJovConicalBendSurfFactory.h"
#include "ZELJovDFeatureModelBend/src/ZELJovCylindricalBendSurfFactory.h"
#include "ZELJovDFeatureModelBend/src/ZELJovOffsetBendSurfFactory.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <memory>

ZEL_CHAINED(ZELIJovBend, ZELJovBendImpl, "ZELJov_Bend")

namespace {

using Keys = ZELKeySetZELJovCatalogueStartUps;

OwnParameter DeductionOf(const ZELBaseUnknown* bend)
{
  return {bend, Keys::GetKeyZELJov_BendBend_Deduction, "Bend_Deduction"};
}

std::unique_ptr<ZELJovBendSurfFactory> MakeFactory(int kind, const ZELISpecObject_var& bend, unsigned char useDefaults)
{
  // The part and the container come from the bend, so the new surface is made in the same
  // container. If either is missing or the kind is unknown, the result is null and CreateSurface
  // fails before it changes anything.
  const ZELISpecObject_var part = ZELIMechanicalFeature_var(bend)->GetPart();
  const ZELIContainer_var container = bend->GetFeatContainer();
  if (!part || !container) return nullptr;
  switch (kind) {
  case ZELJovCylindricalBend: return std::make_unique<ZELJovCylindricalBendSurfFactory>(part, container, useDefaults);
  case ZELJovConicalBend: return std::make_unique<ZELJovConicalBendSurfFactory>(part, container, useDefaults);
  case ZELJovOffsetBend: return std::make_unique<ZELJovOffsetBendSurfFactory>(part, container, useDefaults);
  default: return nullptr;
  }
}

}

ZELIJovBendSurf_var ZELJovBendImpl::GetBendSurface()
{
  ZELISpecObject_var surface;
  GetSurface(surface);
  return surface;
}

HRESULT ZELJovBendImpl::SetExtremities(const ZELListValZELISpecObject_var& ends)
{
  // Null ends are dropped on writing, and GetExtremities drops them again on reading.
  return ZELJovAttributes(this).SetWithoutNulls(Keys::GetKeyZELJov_BendBend_Extremities, ends);
}

HRESULT ZELJovBendImpl::GetExtremities(ZELListValZELISpecObject_var& ends)
{
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_BendBend_Extremities, ends);
  ends.RemoveNulls();
  // An empty list counts as failure, also when it held nothing but nulls.
  return ends.Size() ? S_OK : E_FAIL;
}

HRESULT ZELJovBendImpl::SetThickness(const ZELISpecObject_var& parameter)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_BendBend_Thickness, parameter);
}

HRESULT ZELJovBendImpl::GetThickness(double& millimetres)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_BendBend_Thickness, millimetres);
}

// The bend loses its surface only to a complete one.
HRESULT ZELJovBendImpl::CreateSurface(const int& kind, const unsigned char& useDefaults)
{
  const ZELISpecObject_var bend(this);
  const std::unique_ptr<ZELJovBendSurfFactory> factory = bend ? MakeFactory(kind, bend, useDefaults) : nullptr;
  if (!factory) return E_FAIL;
  ZELISpecObject_var old, surface;
  // Read before SetSurface overwrites the attribute, since this is then the only hold on the old
  // surface for the rollback or the removal.
  GetSurface(old);
  HRESULT status = factory->InstanciateSurface(surface);
  if (SUCCEEDED(status)) status = SetSurface(surface);
  // SetSurface has to come first: it appends the new surface to the bend, and ConnectToBend finds
  // the bend as the father of the surface.
  if (SUCCEEDED(status)) status = factory->InitSurface();
  if (SUCCEEDED(status)) status = factory->ConnectToBend();
  if (const ZELISmManageKFactor_var kFactor = bend; kFactor && SUCCEEDED(status) && kind != ZELJovOffsetBend && useDefaults)
    status = kFactor->SetStandardKFactor(1);

  // Undoes a failure after the new surface was made. If connecting B fails on a bend that had A,
  // the attribute goes back to A, A updates its K factor radius, B is removed below and the error
  // is returned. Without an old surface the attribute becomes null again.
  if (FAILED(status) && surface) {
    ZELJovAttributes(this).Set(Keys::GetKeyZELJov_BendBend_Surface, old);
    if (old) ZELIJovBendSurf_var(old)->UpdateKFactorRadius();
  }
  // Removes the loser: the new surface after a failure, the old one after success. Either may be
  // null, and then nothing is removed.
  if (const LifeCycleObject_var replaced = FAILED(status) ? surface : old) replaced->remove(0);
  // Only a replacement can leave a deduction or table from another kind behind. For a first
  // surface the caller sets them up.
  if (old && SUCCEEDED(status)) FollowKind();
  return status;
}

// Only a cylindrical bend has a deduction, and a bend table that lists its radius.
void ZELJovBendImpl::FollowKind()
{
  ZELISpecObject_var deduction, driving;
  // The relations go before the parameter they act on. Clearing the attribute last makes
  // GetDeductionParm fail, so CreateDeductionFormula sees a new deduction and builds its formula
  // again. This happens even when one cylindrical surface replaces another.
  if (SUCCEEDED(GetDeductionParm(deduction))) {
    ZELListValZELISpecObject_var relations;
    ZELSmPwuParm({}, deduction).GetRelationsOnParm(relations, driving);
    for (const ZELISpecObject_var& relation : relations) ZELSmPwuRelation(relation).Remove();
    LifeCycleObject_var(deduction)->remove(0);
    ZELJovAttributes(this).Set(Keys::GetKeyZELJov_BendBend_Deduction, ZELISpecObject_var());
  }
  if (ZELIJovCylindricalBendSurf_var(GetBendSurface())) CreateDeductionFormula(0);

  const ZELISmManageDesignTable_var table(this);
  ZELISpecAttrKey_var key;
  if (!table || FAILED(table->GetBendTableKey(key))) return;
  // Asked of the bend with its new surface already in place. An existing table attribute is kept
  // where it is still allowed, and one is created only where it is missing.
  if (!table->IsBendTableAllowed()) ZELISpecAttrAccess_var(this)->Unset(key);
  else if (!table->HasBendTableAttr()) table->CreateBendTableAttr();
}

HRESULT ZELJovBendImpl::SetSurface(const ZELISpecObject_var& surface)
{
  // Does not remove the surface that was there before; CreateSurface does that once all steps have
  // succeeded.
  const HRESULT status = ZELJovAttributes(this).Set(Keys::GetKeyZELJov_BendBend_Surface, surface);
  return FAILED(status) ? status : ZELINewDescendants_var(this)->Append(surface);
}

HRESULT ZELJovBendImpl::GetOpenAngle(double& degrees)
{
  // A bend without a surface gives 0 together with the failure.
  degrees = 0;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  return surface ? surface->GetOpenAngle(degrees) : E_FAIL;
}

HRESULT ZELJovBendImpl::SetOpenAngle(const double& degrees)
{
  const ZELIJovBendSurf_var surface = GetBendSurface();
  return surface ? surface->SetOpenAngle(degrees) : E_FAIL;
}

HRESULT ZELJovBendImpl::GetDeductionParm(ZELISpecObject_var& parameter)
{
  return DeductionOf(this).Get(parameter);
}

// Between two updates the formula shows what a change will lead to. A bend table is asked when the bend is built.
HRESULT ZELJovBendImpl::CreateDeductionFormula(double millimetres)
{
  ZELISpecObject_var deduction, radius, thickness, kFactor, openAngle;
  // Must be asked before RecordLength, after which the deduction can be found. For an existing
  // deduction only the length is recorded, so repeated calls add no second formula. Without a
  // cylindrical surface there is no formula either.
  const bool isNew = FAILED(GetDeductionParm(deduction));
  const HRESULT status = DeductionOf(this).RecordLength(millimetres);
  const ZELIJovCylindricalBendSurf_var surface = GetBendSurface();
  if (FAILED(status) || !isNew || !surface) return status;

  const ZELISpecObject_var bend(this);
  GetDeductionParm(deduction);
  surface->GetRadiusParm(radius);
  surface->GetOpenAngleParm(openAngle);
  ZELSmSMParameters(bend).GetThicknessParm(thickness);
  if (const ZELISmManageKFactor_var manager = bend) manager->GetKFactorParm(kFactor);
  // The list fills a1 to a4 in order: radius, thickness, K factor, open angle. Radius 3, thickness
  // 2, K 0.35 and 90 degrees give 3.7 * PI/2 - 2 * 5 * tan(PI/4), about 5.81 - 10 = -4.19. The min
  // caps the turn at PI/2 inside the tangent, which would otherwise grow without limit as the bend
  // closes: at 30 degrees the turn is 150, yet the tangent stays 1 and the result is about -0.31.
  const auto formula = ZELSmPwuParm({}, deduction)
    .CreateFormula("BendDeductionFormula", "Bend Deduction computation formula",
                   "(a1+a2*a3)*(PI-abs(a4))-2*(a1+a2)*tan(min((PI-abs(a4)),(PI/2))/2)", {radius, thickness, kFactor, openAngle}, bend);
  return formula ? S_OK : E_FAIL;
}

HRESULT ZELJovBendImpl::GetBooleanOperator()
{
  const ZELISmPrtBooleanOperator_var tool(this);
  return tool ? tool->UpGrade() : E_FAIL;
}

HRESULT ZELJovBendImpl::IsOnSecondarySheetMetalParameters(const ZELISpecObject_var& parameters)
{
  const ZELIMechanicalFeature_var bend(this);
  const ZELIPrtPart_var part = bend ? bend->GetPart() : nullptr;
  if (!part) return E_FAIL;
  // The part gets the parameters before the bend is inserted, and a failure here leaves the bend
  // uninserted.
  if (const HRESULT status = part->SetSheetMetalParameters(parameters); FAILED(status)) return status;
  if (const HRESULT status = ZELIPrtProceduralView_var(bend)->Insert({}, 0, {}); FAILED(status)) return status;
  // Only secondary parameters call for an update of the attributes, including those of the
  // sub-elements. A bend without the attribute interface still succeeds.
  if (const ZELISmManageAttributes_var attributes = bend; attributes && ZELSmSMParameters().IsSecondarySheetMetalParameters(parameters))
    attributes->UpdateAttributesWithSubs(1);
  return S_OK;
}
