#pragma once
#include "runtime/ZELExport.h"
#include <string_view>

// Diagnostic texts for developers. They are discarded unless the setting "ZEL_TRACE" is on; then they go to the error output.
class ZEL_EXPORT ZELTrace
{
public:
  static void Write(std::string_view text);

  // The family ("EXTRUDE") is the group of features that failed.
  static void Failure(std::string_view family, std::string_view method, std::string_view cause);
};
