#pragma once
#include "object-modeler/ZELError.h"

// Failures of the extrusion in the words of its catalogue.

inline constexpr char kExtrusionErrors[] = "ZELJovExtrusionError";

HRESULT FailOnExtrusion(const char* key, const std::vector<ZELUnicodeString>& details = {},
                        std::source_location = std::source_location::current());
[[noreturn]] void ThrowExtrusionError(const char* key, const std::vector<ZELUnicodeString>& details = {},
                                      std::source_location = std::source_location::current());
