#pragma once
#include "document/ZELSpecObject.h"

// Gives a feature's parameter the user's value, in metres or radians. An accepted value ends the relation that drives the parameter, a
// refused one changes nothing.
ZEL_EXPORT HRESULT ZELSmSetLocalValue(const ZELISpecObject_var& parameter, double value);

// Fails for a parameter that a relation drives, and names both.
ZEL_EXPORT HRESULT ZELSmRefuseDriven(const ZELISpecObject_var& parameter);

// Sets the value as above, but what the designer's own relation drives keeps its value.
ZEL_EXPORT HRESULT ZELSmSetUserValue(const ZELISpecObject_var& parameter, double value);
