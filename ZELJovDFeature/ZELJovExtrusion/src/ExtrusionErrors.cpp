#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include <cmath>
#include <sstream>

static ZELError_var MakeError(const char* key, const std::vector<ZELUnicodeString>& details)
{
  return ZELMake<ZELSmModelInternalError>(key, kExtrusionErrors, details);
}

HRESULT FailOnExtrusion(const char* key, const std::vector<ZELUnicodeString>& details, std::source_location place)
{
  return ZELError::GetReturn(2, MakeError(key, details), nullptr, place);
}

void ThrowExtrusionError(const char* key, const std::vector<ZELUnicodeString>& details, std::source_location place)
{
  ZELError::Throw(MakeError(key, details), place);
}

ZELUnicodeString TextOf(double value)
{
  std::ostringstream text;
  text << (std::abs(value) < 1e-6 ? 0 : value);
  return text.str();
}

ZELUnicodeString TextOf(const ZELMathPoint& point)
{
  return "(" + TextOf(point.x) + ", " + TextOf(point.y) + ", " + TextOf(point.z) + ")";
}
