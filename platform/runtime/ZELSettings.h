#pragma once
#include "runtime/ZELExport.h"

// Settings are environment variables.

// The value, null when undefined.
ZEL_EXPORT const char* ZELGetEnv(const char* name);

// 0 when defined, 1 when not; `value` may be null.
ZEL_EXPORT int ZELGetEnvValue(const char* name, const char** value);
