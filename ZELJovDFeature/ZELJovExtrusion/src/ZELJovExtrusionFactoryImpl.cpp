/*
 * Makes extrusions in a feature container, either new from sheet-metal parameters or as a copy of
 * a model extrusion on another profile. A copy is made bare, then gets its profile, and only then
 * the model's limits, type, direction, flat length and bend values, because references to bends
 * are looked up in the geometry of the new profile. Where it can, the copy gets references of its
 * own instead of the model's. If the profile or the definition can't be set, the half-made copy is
 * removed again.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionFeatureFactory.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELLifeCycleObject.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovExtrusionFactory.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

namespace {

using Extrusion = const ZELIJov_Extrude_var&;

double StoredValue(const ZELIParmAsStored_var& parameter)
{
  return parameter ? parameter->GetStoredValue() : 0;
}

// The face on which a limit lies, of the part or of a plane, with a reference of its own: that of the model goes with it. Any other
// element serves both.
ZELISpecObject_var OwnLimit(Extrusion extrusion, const ZELISpecObject_var& limit)
{
  const ZELIMfBRep_var reference = limit;
  if (!reference) return limit;
  // The copy's own folded input is searched before the support of the model's reference, so that
  // the new reference lies, if possible, on the part as the copy receives it. A holder that is
  // null or has no face that can be decoded is passed over; if neither helps, the model's limit
  // itself is used.
  for (const ZELISpecObject_var& holder : {ZELMfResult::InputOf(ZELISpecObject_var(extrusion), ZELMfView::Folded), reference->GetSupport()}) {
    if (!holder) continue;
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(holder));
    for (ZELCell* const cell : *cells)
      if (cell->GetDimension() == 2)
        if (const ZELIFeaturize_var picked = ZELBRepDecode(cell, holder)) return picked->Featurize(MfPermanentBody);
  }
  return limit;
}

void CopyLimits(Extrusion model, Extrusion copy)
{
  int type, mode;
  for (const int side : {0, 1}) {
    model->GetLimitType(side, type);
    copy->SetLimitType(side, type);
  }
  for (const int side : {0, 1}) {
    ZELISpecObject_var limit, length;
    model->GetLimit(side, limit);
    if (limit) copy->SetLimit(side, OwnLimit(copy, limit));
    // The length is copied even for a side that ends at an element; a side without a length
    // parameter gets 0.
    model->GetLengthParm(side, length);
    copy->SetLength(side, StoredValue(length));
  }
  model->GetMirroredExtent(mode);
  copy->SetMirroredExtent(mode);
}

}

ZELISpecObject_var PickInSamePlace(const ZELISpecObject_var& other, const ZELBody_var& profile)
{
  const ZELIMfBRep_var reference = other;
  const std::unique_ptr<ZELListPtrZELCell> cells(reference ? reference->GetCells() : new ZELListPtrZELCell);
  ZELListPtrZELCell there;
  if (cells->Size() == 1) (*cells)[1]->GetBoundedCells(profile, there);        // a line may be longer there
  // Nothing is picked when the profile has no cell or several there, or one of another dimension.
  // The size is tested first: it can be 1 only if `cells` has its single entry, which the
  // comparison then reads.
  const bool isSame = there.Size() == 1 && there[1]->GetDimension() == (*cells)[1]->GetDimension();
  const ZELIFeaturize_var picked = isSame ? ZELBRepDecodeCellInBody(there[1], profile) : nullptr;
  return picked ? picked->Featurize(MfPermanentBody) : nullptr;
}

namespace {

// Each bend keeps all its values. Bends that the new profile does not have are left out.
void CopyBendValues(Extrusion model, Extrusion copy, const ZELBody_var& profile)
{
  for (const int kind : {1, 2, 3}) {
    ZELListValZELISpecObject_var bends, values;
    model->GetLocalParameters(bends, values, kind);
    for (int position = 1; position <= bends.Size(); ++position) {
      const ZELISpecObject_var bend = PickInSamePlace(bends[position], profile);
      if (!bend) continue;

      // The bend is listed with its first value, which makes the parameters of the others.
      ZELListValZELISpecObject_var ownBends, ownValues;
      ZELISpecObject_var parameter;
      // The lists are read anew for each bend, since `SetLocalKFactor` in an earlier round may
      // have added to them.
      copy->GetLocalParameters(ownBends, ownValues, kind);
      const int own = FindSame(ownBends, bend);
      const ZELIPwuParm_var value = values[position];
      if (!own) copy->SetLocalKFactor(bend, StoredValue(value), parameter, kind);
      else {
        // A value that was not set in the model is not set in the copy either. Here `bend` has
        // served only for the search, as the copy already has a reference to the same cell, so it
        // is removed; in the other branch `SetLocalKFactor` has received it and it must stay.
        if (value->HasBeenValuated()) ZELIPwuParm_var(ownValues[own])->Valuate(value->GetValue()->AsReal());
        ZELGmoUtilitiesServices::RemoveBRep(bend);
      }
    }
  }
}

HRESULT CopyDefinition(Extrusion model, Extrusion copy, const ZELBody_var& profile)
{
  int type = ZELIJov_Extrude::Top, sign = 1;
  bool hasBends = false;
  CopyLimits(model, copy);
  model->GetExtrudeType(type);
  copy->SetExtrudeType(type);
  // This precedes the bend values, because a sharp corner counts as a bend only with automatic
  // bends.
  model->GetAutomaticBend(hasBends);
  copy->SetAutomaticBend(hasBends);
  model->GetInvertDirection(sign);
  ZELJovAttributes(copy).Set(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrusionExtrude_InvertExtrusionDirection, sign);
  if (const HRESULT status = ZELJovCopyFlatLength(model, copy); FAILED(status)) return status;
  CopyBendValues(model, copy, profile);
  return S_OK;
}

}

class ZELJovExtrusionFactoryImpl : public ZELSHM_ForAllFactory, public virtual ZELIJovExtrusionFactory
{
public:
  ZELISpecObject_var CreateExtrusion(const ZELISpecObject_var& parameters, const ZELISpecObject_var& model, ZELISpecObject_var profile,
                                     bool insert) override
  {
    if (!parameters || !model || !profile) return nullptr;
    ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
    if (!drawn) {
      profile->Update();
      ZELSmModelTools::GetBodyFromSpec(profile, drawn);
    }
    const ZELISpecObject_var made = drawn ? CreateExtrusionFromParameters(parameters, insert) : nullptr;
    const ZELIJov_Extrude_var original = model, copy = made;
    // When the model is no extrusion, the new one is returned as it was made, without the profile.
    if (!made || !original) return made;
    try {
      if (SUCCEEDED(copy->SetProfile(profile, true, true, true)) && SUCCEEDED(CopyDefinition(original, copy, drawn))) return made;
    }
    catch (const ZELError_var&) {
      LifeCycleObject_var(made)->remove(0);
      throw;
    }
    LifeCycleObject_var(made)->remove(0);
    return nullptr;
  }

  ZELISpecObject_var CreateExtrusionFromParameters(const ZELISpecObject_var& parameters, bool insert) override
  {
    const ZELIContainer_var container(this);
    ZELISpecObject_var made;
    if (insert) {
      ZELIJov_Factory_var(container)->CreateExtrusion(parameters, made);
      return made;
    }
    if (const ZELIJovParameter_var sets = parameters) sets->InitParameterSets();
    // Only `CreateExtrusion` is called, so the feature comes without the literals and default
    // values that `CreateExtrusionSpecs` would add.
    if (SUCCEEDED(ZELJovExtrusionFeatureFactory(parameters, container).CreateExtrusion(made))) SetActivityBidouille(made);
    return made;
  }
};
ZEL_CHAINED(ZELIJovExtrusionFactory, ZELJovExtrusionFactoryImpl, "ZELFeatCont")
