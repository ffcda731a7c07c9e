/*
 * Turns a message key and its details into one internal error of the extrusion's catalogue, which
 * is either handed back as an HRESULT or thrown, with the caller's place in the source attached.
 */
#include "ZELJovExtrusion/src/ExtrusionErrors.h"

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
