/*
 * Makes a wall feature from a catalogue's start-up object and then equips it with parameters that
 * start from presets or fixed values. CreateNewWallOnEdge comes first, since CreateLitterals
 * accepts only an object that is such a wall. Within CreateLitterals the order matters where a
 * setter writes into a parameter, which has to be attached by then. CreateExtremities is called on
 * the way and adds two bend ends if the container can make them.
 */
#include "ZELJovDNewWallOnEdge/feature/ZELJovNewWallOnEdgeFactory.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeParameters.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Factory.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

namespace {

// The preset value, 0 when nothing or more than the highest is preset.
int PresetChoice(const char* key, int highest)
{
  const int value = ZELJovPreset(key, 0);
  // Keeps an index outside the enumeration from reaching Choose: with a highest value of 2, both 3
  // and -1 give 0.
  return value >= 0 && value <= highest ? value : 0;
}

}

HRESULT ZELJovNewWallOnEdgeFactory::CreateNewWallOnEdge(ZELISpecObject_var& wall)
{
  if (!container || !parameters) return E_FAIL;
  wall = InstanciateSHMStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_NewWallOnEdge",
                                    "`ZELJov_NewWallOnEdge_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                    "`ZELJov_NewWallOnEdge_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  // The new object counts only if it offers the wall's interface, so callers should go by the
  // status and not by whether wall is set.
  if (!ZELIJovNewWallOnEdge_var(wall)) return E_FAIL;
  if (const ZELIAlgorithmConfiguration_var algorithms = wall) algorithms->Init();
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeFactory::CreateLitterals(const ZELISpecObject_var& wall)
{
  const ZELIJovNewWallOnEdge_var feature = wall;
  if (!feature || !container || !parameters) return E_FAIL;
  const NewWallOnEdgeParameters own(wall);
  using Own = NewWallOnEdgeParameters;
  using Wall = ZELIJovNewWallOnEdge;

  // Despite the name, 0 itself is allowed, and it is also what createLength takes when nothing is
  // preset.
  const ZELPwuRange positive = ZELJovRange(0, ZELPwuRange::Included, ZELJovLongestLength, ZELPwuRange::None);
  // Offsets may point either way, so negative values are in range.
  const ZELPwuRange free = ZELJovRange(-ZELJovLongestLength, ZELPwuRange::None, ZELJovLongestLength, ZELPwuRange::None);
  const auto createLength = [&](const char* name, const char* preset, const ZELPwuRange& range) {
    return own.CreateLength(name, ZELJovPreset(preset, 0.), range);
  };

  feature->SetTypeParm(own.Choose(Own::Type, PresetChoice("Jov_NewWOEPanel_WallOnEdgeType", Wall::Profile)));
  feature->SetLengthParm(createLength("Length", "Jov_NewWOEPanel_heightLenghtValue", positive));
  // AfterLength needs no mode parameter, so it can be set here. With UpToVertex the setter would
  // create that parameter itself, before the preset one is attached further down.
  feature->SetHeightLimitType(Wall::AfterLength);
  feature->SetWidthOffsetParm(createLength("Limit_Left", "Jov_NewWOEPanel_WidthLimitLeft", free), 1);
  feature->SetWidthOffsetParm(createLength("Limit_Right", "Jov_NewWOEPanel_WidthLimitRight", free), 2);
  feature->SetHeightLimitOffsetParm(createLength("Height_Offset", "Jov_NewWOEPanel_HeightOffsetValue", free));

  const bool withBend = ZELJovPreset("Jov_NewWOEPanel_WithBend", 1) == 1;
  // With a bend the angle runs from 0.5 to 179.5 degrees, without one from 0 to 180, so a bend is
  // never completely flat or completely folded.
  const double steepest = withBend ? 0.5 : 0;
  feature->SetAngleParm(own.CreateAngle("Angle", Own::GetFirstAngle(),
                                        ZELJovRange(steepest, ZELPwuRange::Included, 180 - steepest, ZELPwuRange::Included)));
  feature->SetWithBendParm(own.CreateSwitch("WithBend", withBend));

  ZELISpecObject_var radius;
  ZELSmSMParameters partParameters(parameters);
  partParameters.SetFeature(wall);
  // The part's own radius parameter is fetched, not a copy of its number, and passed to
  // CreateKFactor below.
  partParameters.GetDefaultRadiusParm(radius);
  const ZELISmManageKFactor_var lengths = wall;
  if (const HRESULT status = lengths->CreateKFactor(0.5, radius, {}, ZELISmRootManageKFactor::ByKFactor); FAILED(status)) return status;
  lengths->SetStandardKFactor(1);

  feature->SetClearanceParm(createLength("Clearance", "Jov_NewWOEPanel_ClearanceValue", positive));
  feature->SetGapValueParm(createLength("Gap_Value", "Jov_NewWOEPanel_GapValue", positive));
  // Attached with NoClearance at first, because SetClearanceType needs a parameter to write into.
  // The preset follows through that call, which is also told to follow the default radius.
  feature->SetClearanceTypeParm(own.Choose(Own::ClearanceType, Wall::NoClearance));
  const int clearance = PresetChoice("Jov_NewWOEPanel_ClearanceType", Wall::BiDir);
  if (const HRESULT status = feature->SetClearanceType(clearance, 1); FAILED(status)) return status;

  feature->SetUpToVertexModeParm(own.Choose(Own::UpToVertexMode, PresetChoice("Jov_NewWOEPanel_UpToVertexModeType", Wall::LevelWithVertex)));
  // Passed as signs, of which the feature keeps only whether they are above 0.
  feature->SetMaterialDir(Wall::OutsidePlane);
  feature->SetPosition(Wall::PickedSide);
  feature->SetLengthCotationParm(own.Choose(Own::LengthCotation, PresetChoice("Jov_NewWOEPanel_HeightLenghtType", Wall::NML)));
  if (const HRESULT status = CreateExtremities(wall); FAILED(status)) return status;
  feature->SetSwapLimits(1);
  feature->SetSupportExtrapolTypeParm(own.Choose(Own::SupportExtrapolType, PresetChoice("Jov_NewWOEPanel_ExtrapolationType", Wall::BelowWall)));
  // These positions are plain numbers on the feature, not parameters, so the preset goes straight
  // to the setter.
  feature->SetHeightLimitPosition(PresetChoice("Jov_NewWOEPanel_HeightLimitPosition", Wall::OuterSkin));
  feature->SetWidthLimit1Position(PresetChoice("Jov_NewWOEPanel_WidthLimit1Position", Wall::OuterSkin));
  feature->SetWidthLimit2Position(PresetChoice("Jov_NewWOEPanel_WidthLimit2Position", Wall::OuterSkin));
  // A wall that does not offer this interface simply goes without the bend table attribute.
  if (const ZELISmManageDesignTable_var table = wall) table->CreateBendTableAttr();
  return feature->SetOrientationType(PresetChoice("Jov_NewWOEPanel_OrientationType", Wall::ByPlane));
}

HRESULT ZELJovNewWallOnEdgeFactory::CreateExtremities(const ZELISpecObject_var& wall)
{
  const ZELIJov_Factory_var factory = container;
  if (!factory) return S_OK;                               // a host without bend ends
  // Two empty places, one for each end of the bend; the loop fills them by reference.
  ZELListValZELISpecObject_var ends(2, {});
  for (ZELISpecObject_var& end : ends)
    if (const HRESULT status = factory->CreateBendExtremity(parameters, wall, end, 1); FAILED(status)) return status;
  // Reached only when both ends were made, so the feature is not given a half-filled list.
  return ZELIJovNewWallOnEdge_var(wall)->SetBendExtremities(ends);
}
