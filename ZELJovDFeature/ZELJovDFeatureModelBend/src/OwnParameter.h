#pragma once
#include "foundation/src/ZELJovAttributes.h"

ZEL_DECLARE(ZELIPwuParmFactory)

// A parameter that belongs to a feature and is held by one of its attributes. In millimetres and degrees.
class OwnParameter
{
public:
  // The name is that of the parameter once it is made.
  OwnParameter(const ZELBaseUnknown* feature, ZELJovAttributes::Key, const char* name);

  HRESULT Get(ZELISpecObject_var& parameter) const;        // fails when there is none
  HRESULT GetValue(double& value) const;                   // 0 when it fails

  // What the user gives; a missing parameter is made. An accepted value ends the relation that drives the parameter, a refused one
  // changes nothing.
  HRESULT SetLength(double millimetres) const;
  HRESULT SetAngle(double degrees) const;
  HRESULT SetInteger(int) const;                           // fails when it is missing

  HRESULT MakeInteger(int lowest, int highest) const;      // begins with the lowest

  // What a computation has found. The user can read it.
  HRESULT RecordLength(double millimetres) const;
  HRESULT RecordAngle(double degrees) const;

private:
  HRESULT Adopt(const ZELISpecObject_var& made) const;
  HRESULT MakeAngle(double degrees, int access) const;
  ZELIPwuParmFactory_var GetFactory() const;

  ZELISpecObject_var feature;
  ZELJovAttributes attributes;
  ZELJovAttributes::Key key;
  const char* name;
};
