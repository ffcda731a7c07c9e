/*
 * Gathers at the start of a build what its steps need from the extrude, and reports errors on that
 * extrude.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "ZELJovDFeature_Model_Extrude/src/ExtrudeErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"

ZELJov_Extrude_Data::ZELJov_Extrude_Data(const ZELISpecObject_var& built) :
  feature(built), extrude(built), generator(built), container(built->GetFeatContainer()), factory(GetFeatureGeoFactory(built.Get())),
  part(ZELIMechanicalFeature_var(built)->GetPart())
{
  extrude->GetProfile(profile);
  ZELSoftwareConfiguration* stored = nullptr;
  int isNew = 0;
  // The flag tells that the extrude has no stored configuration yet. Nothing is stored here; the
  // build does that once the sketch has passed its analysis.
  ZELSmModelTools::GetConfiguration(feature, stored, isNew);
  // Takes over the pointer that GetConfiguration filled in.
  configuration = ZELSoftwareConfiguration_var::Adopt(stored);
  isNewConfiguration = isNew != 0;
}

HRESULT ZELJov_Extrude_Data::Fail(const char* key, const std::vector<ZELUnicodeString>& details, std::source_location place) const
{
  return ZELJovFail(feature, key, kExtrudeErrors, details, place);
}
