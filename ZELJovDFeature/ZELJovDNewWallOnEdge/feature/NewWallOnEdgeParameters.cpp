/*
 * Builds the choice, length, angle and switch parameters of a wall with the factory of the
 * container that holds the wall's feature. Values arrive in millimetres, degrees or indexes from 0
 * and are converted here to what the factory takes. A parameter that was made goes through Adopt,
 * which appends it to the descendants of the wall, while a null one passes through and leaves the
 * wall unchanged.
 */
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeParameters.h"
#include "document/ZELSpecCatalogue.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELMath.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/FeatureFactory.h"

ZELISpecObject_var NewWallOnEdgeParameters::Choose(const Choice& choice, int value) const
{
  const ZELIEnumere_var type = ZELSHMStartUpServices::RetrieveSU(choice.enumeration, "ZELJovCatalogueStartUps.feat");
  const ZELIPwuParmFactory_var factory = feature->GetFeatContainer();
  const ZELIPwuParm_var parameter = type && factory ? factory->CreateEnumerated(type, choice.name, 1) : nullptr;
  if (!parameter) return nullptr;
  // Callers count from 0 and the parameter counts from 1, so a value of 2 picks the third name.
  parameter->ValuateIndex(value + 1);                      // one that does not exist leaves the first
  return Adopt(parameter);
}

bool NewWallOnEdgeParameters::IsChoice(const Choice& choice, const ZELIPwuParm_var& parameter)
{
  const ZELIEnumere_var type = ZELSHMStartUpServices::RetrieveSU(choice.enumeration, "ZELJovCatalogueStartUps.feat");
  ZELListValZELUnicodeString names;
  if (type) type->GetValues(names);
  // Compares the current text of the parameter with the names of the enumeration. A null parameter
  // or an enumeration that is not found gives false.
  return parameter && std::ranges::find(names, parameter->GetValue()->AsString()) != names.end();
}

ZELISpecObject_var NewWallOnEdgeParameters::CreateLength(const char* name, double millimetres, const ZELPwuRange& range) const
{
  // The value goes from millimetres to metres, so 25 becomes 0.025. The range is handed on as it
  // is, so the caller gives it in the unit of the stored value.
  return Adopt(ZELJovCreateLength(feature->GetFeatContainer(), name, millimetres / 1000, range));
}

ZELISpecObject_var NewWallOnEdgeParameters::CreateAngle(const char* name, double degrees, const ZELPwuRange& range) const
{
  const ZELIPwuParmFactory_var factory = feature->GetFeatContainer();
  // 90 degrees is stored as about 1.5708 radians, and the range below is not converted.
  const ZELIPwuParm_var angle = factory ? factory->CreateAngle(name, degrees * ZELDegreeToRadian) : nullptr;
  if (angle) angle->SetRange(range);
  return Adopt(angle);
}

ZELISpecObject_var NewWallOnEdgeParameters::CreateSwitch(const char* name, bool on) const
{
  const ZELIPwuParmFactory_var factory = feature->GetFeatContainer();
  return Adopt(factory ? factory->CreateBoolean(name, on) : nullptr);
}

double NewWallOnEdgeParameters::GetFirstAngle()
{
  return ZELJovPreset("Jov_NewWOEPanel_AngleValue", 90.);
}

ZELISpecObject_var NewWallOnEdgeParameters::Adopt(const ZELISpecObject_var& made) const
{
  if (made) ZELINewDescendants_var(feature)->Append(made);
  return made;
}
