#pragma once
#include "object-modeler/ZELError.h"

// Throws an input error in the words of this framework.
[[noreturn]] void ThrowSheetError(const char* key, const std::vector<double>& millimetres = {},
                                  std::source_location = std::source_location::current());
