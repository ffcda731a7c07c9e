#pragma once
#include "object-modeler/ZELError.h"

// Throws an input error in the words of this framework. The values are lengths in millimetres.
[[noreturn]] void ThrowSheetError(const char* key, const std::vector<double>& values = {});
