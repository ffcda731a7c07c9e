#include "foundation/src/ZELJovFeatureTools.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELGeoFactory.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/Settings.h"

ZELGeoFactory_var GetFeatureGeoFactory(const ZELBaseUnknown* feature)
{
  const ZELISpecObject_var specification(feature);
  if (!specification) return nullptr;
  const ZELIPrtContainer_var container = specification->GetFeatContainer();
  return container ? ZELGeoFactory_var(container->GetGeometricContainer()) : nullptr;
}

HRESULT ZELJovFail(const ZELISpecObject_var& feature, const char* key, const char* catalogue,
                   const std::vector<ZELUnicodeString>& details, std::source_location place)
{
  ZELUnicodeString name;
  if (const ZELIAlias_var alias = feature) alias->GetAlias(name);
  std::vector<ZELUnicodeString> parameters{name};
  parameters.insert(parameters.end(), details.begin(), details.end());
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInternalError>(key, catalogue, parameters), nullptr, place);
}

ZELISpecObject_var ZELJovCreateLength(const ZELIContainer_var& container, const char* name, double metres, const ZELPwuRange& range)
{
  const ZELIPwuParmFactory_var factory = container;
  if (!factory) return nullptr;
  const ZELIPwuParm_var parameter = factory->CreateLength(name, metres);
  if (!parameter) return nullptr;

  const auto scale = [&](double value) { return ZELExtremeScaleServices::ScaleTheValue(value, container); };
  double lower, upper;
  int lowerKind, upperKind;
  range.GetBounds(lower, lowerKind, upper, upperKind);
  ZELPwuRange scaled;
  scaled.SetBounds(scale(lower), lowerKind, scale(upper), upperKind);
  scaled.SetStep(scale(range.GetStep()));
  parameter->SetRange(scaled);
  return parameter;
}
