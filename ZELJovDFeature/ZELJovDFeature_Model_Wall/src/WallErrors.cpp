/*
 * Turns a key of the wall's catalogue and its details into a failed status, keeping the place of
 * the caller and not that of the helper.
 */
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "object-modeler/ZELError.h"

static HRESULT Fail(const char* key, const std::vector<ZELUnicodeString>& details, const std::source_location& place)
{
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInternalError>(key, kWallErrors, details), nullptr, place);
}

HRESULT FailOnProfile(const char* key, std::source_location place)
{
  return Fail(key, {}, place);
}

HRESULT FailOnOpenWire(const ZELWire_var& wire, std::source_location place)
{
  ZELVertex_var first, last;
  wire->GetExtremities(first, last);
  // The end point is the first detail, the start point the second.
  return Fail("ZELJovD_Wall_Error_ERR_0012", {PointOf(last).GetText(), PointOf(first).GetText()}, place);
}
