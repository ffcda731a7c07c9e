#pragma once
#include "runtime/ZELUnicodeString.h"
#include <mutex>

// What the files of the object modeler share; not for others.

// The one lock over the dictionary and the meta classes. The registrations that run inside it take it again.
std::recursive_mutex& ZELModelerLock();

// The compiler writes "7ZELBody" for ZELBody; any other name stays as it is.
std::string ZELReadableName(const char* className);

// Runs the registration lines of the libraries announced since the last time. The answer says which lines could not count and
// why, one a line; all others count.
ZELUnicodeString ZELRunRegistrations();

// Called by a registration line that cannot count.
void ZELRefuseRegistration(const ZELUnicodeString& reason);
