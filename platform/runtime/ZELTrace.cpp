/*
 * Writes developer texts to the error output while the setting is on, asking for the setting anew
 * at each text.
 */
#include "runtime/ZELTrace.h"
#include "runtime/ZELSettings.h"
#include <cstdio>

bool ZELTrace::IsOn()
{
  const char* const setting = ZELGetEnv("ZEL_TRACE");
  // Any value except exactly "0" switches it on, even "off".
  return setting && std::string_view(setting) != "0";
}

void ZELTrace::Write(std::string_view text)
{
  // The length is passed along because a string_view need not end with a null character.
  if (IsOn()) std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

void ZELTrace::Write(std::string_view text, const std::source_location& place)
{
  if (IsOn()) std::fprintf(stderr, "%s:%u: %.*s\n", place.file_name(), place.line(), static_cast<int>(text.size()), text.data());
}
