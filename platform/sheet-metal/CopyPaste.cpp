/*
 * Handles what goes with a feature when it is copied, pasted or upgraded. A copy takes the
 * sketches found below the feature. A paste has the part create its parameters before the
 * feature's attributes are updated, and an upgrade runs its steps in a fixed order up to the first
 * that fails.
 */
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"

ZELListValZELISpecObject_var ZELSmMechanicalCCPAdapter::GiveMeYourFavoriteSpecifications()
{
  ZELListValZELISpecObject_var sketches;
  if (const ZELINewDescendants_var feature{this}) feature->GetDescendants(ZELISketch::ClassName(), sketches);
  return sketches;
}

int ZELSmMechanicalCCPAdapter::CheckProfileValidity(const ZELISpecObject_var& profile) const
{
  ZELBody_var body;
  // No profile at all counts as valid; only one that is given and yields no body is refused.
  return !profile || SUCCEEDED(ZELSmModelTools::GetBodyFromSpec(profile, body)) ? 1 : 0;
}

HRESULT ZELSmCutAndPastable::PostProcessPaste()
{
  const HRESULT status = CheckSheetMetalParameters();
  // The attributes are left alone when the part's parameters could not be created.
  return FAILED(status) ? status : UpdateAttributes();
}

HRESULT ZELSmCutAndPastable::UpdateAttributes()
{
  const ZELISmManageAttributes_var attributes(this);
  // A feature that manages no attributes has nothing to update, which is a success.
  return attributes ? attributes->UpdateAttributesWithSubs(1) : S_OK;
}

HRESULT ZELSmCutAndPastable::CheckSheetMetalParameters()
{
  const ZELISmParameter_var parameters = PartOf(ZELISpecObject_var(this));
  return parameters ? parameters->CreateParameters() : E_FAIL;
}

HRESULT ZELSmUpgradeAdaptor::Upgrade(const ZELUpgradeContext*)
{
  // Calls through these member pointers are still virtual, so a step overridden by a feature runs
  // in its place here.
  for (const auto step : {&ZELSmUpgradeAdaptor::PreUpgradeProcess, &ZELSmUpgradeAdaptor::UpgradeAlgorithmConfiguration,
                          &ZELSmUpgradeAdaptor::UpgradeInternalFeatures, &ZELSmUpgradeAdaptor::UpgradeAtOpen})
    if (const HRESULT status = (this->*step)(); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELSmUpgradeAdaptor::UpgradeAlgorithmConfiguration()
{
  const ZELISpecObject_var feature(this);
  ZELSoftwareConfiguration* stored = nullptr;
  int isNew = 0;
  if (const HRESULT status = ZELSmModelTools::GetConfiguration(feature, stored, isNew); FAILED(status)) return status;
  // Held by a handle before the first return that follows, so that no path has to release the raw
  // pointer.
  const auto configuration = ZELSoftwareConfiguration_var::Adopt(stored);
  if (isNew) return S_OK;                                  // its first build stores a current one
  ZELSHMSoftwareConfiguration::SetCurrentLevels(*configuration);
  // Runs after the current levels are set, so the feature can still change them; if it fails,
  // nothing is stored.
  if (const HRESULT status = UpgradeFeatureSpecificConfig(*configuration); FAILED(status)) return status;
  return ZELSmModelTools::StoreConfiguration(feature, configuration);
}

HRESULT ZELSmUpgradeAdaptor::UpgradeInternalFeatures()
{
  const ZELISmRootManageKFactor_var parameters(this);
  // Without K factor parameters there is nothing to complete.
  return parameters ? parameters->PostTreatmentUpgradeDevelopType() : S_OK;
}
