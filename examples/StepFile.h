#pragma once
#include "geometry/ZELBody.h"
#include <string>

// Writes the solids of a body for other programs. Throws when the file cannot be written.
void WriteStepFile(const ZELBody_var&, const std::string& path);
