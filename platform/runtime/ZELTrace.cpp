#include "runtime/ZELTrace.h"
#include "runtime/ZELSettings.h"
#include <cstdio>

void ZELTrace::Write(std::string_view text)
{
  const char* const setting = ZELGetEnv("ZEL_TRACE");
  if (!setting || std::string_view(setting) == "0") return;
  std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}
