#pragma once
#include "object-modeler/ZELError.h"

// Lengths as parameters of a message.
ZEL_EXPORT std::vector<ZELUnicodeString> InWords(const std::vector<double>& millimetres);

// Throws an input error in the words of this framework.
[[noreturn]] void ThrowSheetError(const char* key, const std::vector<double>& millimetres = {});
