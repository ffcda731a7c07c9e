#pragma once
#include "geometry/ZELBody.h"
#include "runtime/ZELUnicodeString.h"
#include <map>
#include <vector>

// Runs the recorded operators whose names begin so again, each in a factory of its own, and measures their results by operator.
std::map<ZELUnicodeString, std::vector<ZELMeasure>> ReplayOperators(const ZELUnicodeString& record, const char* prefix, int success = 0);
