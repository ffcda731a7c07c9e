#pragma once
#include "runtime/ZELExport.h"
#include <string_view>

// Diagnostic texts for developers. They are discarded unless the setting "ZEL_TRACE" is on; then they go to the error output.
class ZEL_EXPORT ZELTrace
{
public:
  static void Write(std::string_view text);
};
