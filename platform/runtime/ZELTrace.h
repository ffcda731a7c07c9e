#pragma once
#include "runtime/ZELExport.h"
#include <source_location>
#include <string_view>

// Diagnostic texts for developers. They are discarded unless the setting "ZEL_TRACE" is on; then they go to the error output.
class ZEL_EXPORT ZELTrace
{
public:
  static bool IsOn();
  static void Write(std::string_view text);
  static void Write(std::string_view text, const std::source_location& place); // with file and line before it
};
