/*
 * Reads environment variables; a null name counts as undefined and never reaches getenv.
 */
#include "runtime/ZELSettings.h"
#include <cstdlib>

const char* ZELGetEnv(const char* name)
{
  return name ? std::getenv(name) : nullptr;
}

int ZELGetEnvValue(const char* name, const char** value)
{
  const char* const found = ZELGetEnv(name);
  if (value) *value = found;
  return found ? 0 : 1;
}
