#pragma once
#include "geometry/ZELBody.h"
#include <source_location>

// Failures of the wall in the words of its catalogue, as a status.

inline constexpr char kWallErrors[] = "ZELJovD_Wall_Error";

HRESULT FailOnProfile(const char* key, std::source_location = std::source_location::current());

// Says between which points the wire is open.
HRESULT FailOnOpenWire(const ZELWire_var&, std::source_location = std::source_location::current());
