/*
 * Records which software levels a feature was made with and answers questions about them. A
 * feature's configuration is read from its text attribute if that has a value, otherwise it is
 * built from the current levels. ZELSHMSoftwareConfiguration wraps the result, and GetLevel of the
 * feature goes through that wrapper, which calls back into GetConfiguration.
 */
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"

namespace {

ZELSoftwareConfiguration_var CurrentConfiguration()
{
  const auto configuration = ZELMake<ZELSoftwareConfiguration>();
  ZELSHMSoftwareConfiguration::SetCurrentLevels(*configuration);
  return configuration;
}

class FeatureConfiguration : public virtual ZELISHMSoftConfiguration, public virtual ZELIAlgorithmConfiguration
{
public:
  HRESULT GetConfiguration(ZELSoftwareConfiguration*& configuration, int& isNew) override
  {
    const ZELISpecAttrAccess_var access(this);
    isNew = access->IsValuated(Key(access)) ? 0 : 1;
    // Detach hands the reference to the caller, who must take it over, as the constructor below
    // does with Adopt. Current levels are only returned, not written to the feature, so isNew
    // stays 1 until the attribute gets a value.
    configuration = (isNew ? CurrentConfiguration() : ZELSoftwareConfiguration::FromText(access->GetString(Key(access)))).Detach();
    return S_OK;
  }

  short GetLevel() override { return ZELSHMSoftwareConfiguration(ZELISpecObject_var(this)).GetLevel(); }

  HRESULT Init() override
  {
    const ZELISpecAttrAccess_var access(this);
    // Once the attribute is unset, the feature counts as new again and reports the current levels.
    return access->Unset(Key(access));
  }

private:
  static ZELISpecAttrKey* Key(const ZELISpecAttrAccess_var& access)
  {
    return ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_NewRootSHM_Configuration(access);
  }
};

}

ZEL_DIRECT(ZELISHMSoftConfiguration, FeatureConfiguration, "SHM_NewRoot")
ZEL_DIRECT(ZELIAlgorithmConfiguration, FeatureConfiguration, "SHM_NewRoot")

ZELSHMSoftwareConfiguration::ZELSHMSoftwareConfiguration(const ZELISpecObject_var& feature)
{
  const ZELISHMSoftConfiguration_var levels = feature;
  // A feature without this interface leaves the configuration empty, which the level queries below
  // have to allow for.
  if (!levels) return;
  ZELSoftwareConfiguration* stored;
  int isNew;
  levels->GetConfiguration(stored, isNew);
  configuration = ZELSoftwareConfiguration_var::Adopt(stored);
}

ZELSHMSoftwareConfiguration ZELSHMSoftwareConfiguration::Of(ZELIn<ZELSoftwareConfiguration> given)
{
  ZELSHMSoftwareConfiguration levels;
  levels.configuration = ZELSoftwareConfiguration_var(given.Get());
  return levels;
}

void ZELSHMSoftwareConfiguration::SetCurrentLevels(ZELSoftwareConfiguration& changed)
{
  for (const auto& record : {ZELSHMSoftwareRelease, ZELSHMSoftwareModificationPx1, ZELSHMSoftwareModificationPx2})
    changed.Add(record);
}

short ZELSHMSoftwareConfiguration::GetLevel() const
{
  // Without a configuration the answer is -1 here but 0 in GetLevelFrom, so the two results can't
  // be compared to detect a missing one.
  return configuration ? configuration->GetModificationLevel(ZELSHMSoftwareRelease) : -1;
}

short ZELSHMSoftwareConfiguration::GetLevelFrom(const ZELSoftwareModification& record) const
{
  return configuration ? configuration->GetModificationLevel(record) : 0;
}
