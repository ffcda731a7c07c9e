#include "runtime/ZELTrace.h"
#include "runtime/ZELSettings.h"
#include <cstdio>
#include <string>

void ZELTrace::Write(std::string_view text)
{
  const char* const setting = ZELGetEnv("ZEL_TRACE");
  if (!setting || std::string_view(setting) == "0") return;
  std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

void ZELTrace::Failure(std::string_view family, std::string_view method, std::string_view cause)
{
  std::string text = " << << << << ";
  text.append(family).append(" ERROR >> >> >> >>  Occurred in ").append(method);
  text.append("  Cause analysis: ").append(cause);
  Write(text);
}
