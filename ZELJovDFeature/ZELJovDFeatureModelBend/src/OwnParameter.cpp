/*
 * Reads, changes and, where missing, makes a parameter that a feature holds in one attribute. The
 * Set methods write a user's value through ZELSmSetLocalValue, the Record methods write a computed
 * one as a stored value. Callers speak in millimetres and degrees; local values and the factory
 * take metres and radians, stored values do not. Whatever is made goes through Adopt, which ties
 * it to the feature.
 */
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELMath.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/UserValue.h"

OwnParameter::OwnParameter(const ZELBaseUnknown* object, ZELJovAttributes::Key attribute, const char* parameterName) :
  feature(object), attributes(object), key(attribute), name(parameterName) {}

HRESULT OwnParameter::Get(ZELISpecObject_var& parameter) const
{
  // An attribute that can be read but holds nothing is a failure too, so after success the
  // parameter is never null.
  if (const HRESULT status = attributes.Get(key, parameter); FAILED(status)) return status;
  return parameter ? S_OK : E_FAIL;
}

HRESULT OwnParameter::GetValue(double& value) const
{
  return attributes.GetStoredValue(key, value);
}

HRESULT OwnParameter::SetLength(double millimetres) const
{
  ZELISpecObject_var parameter;
  // 250 mm is passed as 0.25. Only a missing parameter leads on to the creation below, which gives
  // it a range from 0 upwards.
  if (SUCCEEDED(Get(parameter))) return ZELSmSetLocalValue(parameter, millimetres / 1000);
  if (!feature) return E_FAIL;
  return Adopt(ZELJovCreateLength(feature->GetFeatContainer(), name, millimetres / 1000,
                                  ZELJovRange(0, ZELPwuRange::Included, ZELJovLongestLength, ZELPwuRange::None)));
}

HRESULT OwnParameter::SetAngle(double degrees) const
{
  ZELISpecObject_var parameter;
  // 90 degrees are passed as about 1.5708. An angle made here gets access 0, one made by
  // RecordAngle access 1.
  return SUCCEEDED(Get(parameter)) ? ZELSmSetLocalValue(parameter, degrees * ZELDegreeToRadian) : MakeAngle(degrees, 0);
}

HRESULT OwnParameter::SetInteger(int value) const
{
  ZELISpecObject_var parameter;
  // A missing integer is not made, since its range is known only to the caller of MakeInteger.
  return SUCCEEDED(Get(parameter)) ? ZELSmSetLocalValue(parameter, value) : E_FAIL;
}

HRESULT OwnParameter::MakeInteger(int lowest, int highest) const
{
  const ZELIPwuParmFactory_var factory = GetFactory();
  if (!factory) return E_FAIL;
  const ZELIPwuParm_var integer = factory->CreateInteger(name, lowest);
  integer->SetRange(ZELJovRange(lowest, ZELPwuRange::Included, highest, ZELPwuRange::Included));
  return Adopt(integer);
}

HRESULT OwnParameter::RecordLength(double millimetres) const
{
  ZELISpecObject_var parameter;
  // The stored value takes millimetres as they are, while the factory needs metres: 5 stays 5 here
  // but becomes 0.005 in CreateLength.
  if (SUCCEEDED(Get(parameter))) return ZELIParmAsStored_var(parameter)->SetStoredValue(millimetres);
  const ZELIPwuParmFactory_var factory = GetFactory();
  if (!factory) return E_FAIL;
  const ZELIPwuParm_var length = factory->CreateLength(name, millimetres / 1000);
  length->SetAccess(1);
  return Adopt(length);
}

HRESULT OwnParameter::RecordAngle(double degrees) const
{
  ZELISpecObject_var parameter;
  return SUCCEEDED(Get(parameter)) ? ZELIParmAsStored_var(parameter)->SetStoredValue(degrees) : MakeAngle(degrees, 1);
}

HRESULT OwnParameter::MakeAngle(double degrees, int access) const
{
  const ZELIPwuParmFactory_var factory = GetFactory();
  if (!factory) return E_FAIL;
  const ZELIPwuParm_var angle = factory->CreateAngle(name, degrees * ZELDegreeToRadian);
  angle->SetAccess(access);
  return Adopt(angle);
}

ZELIPwuParmFactory_var OwnParameter::GetFactory() const
{
  // The feature's container serves as the factory. Without a feature there is none, and the
  // callers then give E_FAIL.
  return feature ? feature->GetFeatContainer() : nullptr;
}

// The feature must not be null; the callers have checked that before they make a parameter. It
// becomes a descendant of the feature first and is set in the attribute second, so a refused
// descendant leaves the attribute as it was.
HRESULT OwnParameter::Adopt(const ZELISpecObject_var& made) const
{
  if (!made) return E_FAIL;
  if (const HRESULT status = ZELINewDescendants_var(feature)->Append(made); FAILED(status)) return status;
  return attributes.Set(key, made);
}
