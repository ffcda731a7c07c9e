// The surface that a profile sweeps between the limits of an extrude or a rolled wall.
#include "ZELJovDFeature_Model_Extrude/src/ExtrudeErrors.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeImpl.h"
#include "foundation/src/LimitBody.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "knowledge/ZELPwuParm.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BaseComponent.h"

namespace {

// Since then the surface has the same normal for all lengths.
constexpr short kLevelOfSteadyNormal = 112;

}

// Fills either the element or the length, depending on the type, and leaves the other field as it
// was.
HRESULT ZELJov_ExtrudeImpl::ReadLimit(int side, Limit& limit)
{
  if (const HRESULT status = GetLimitType(side, limit.type); FAILED(status)) return status;
  if (limit.type == UpToPlane || limit.type == UpToSurface) return GetLimit(side, limit.element);
  return GetLength(side, limit.length);
}

HRESULT ZELJov_ExtrudeImpl::CreateSkeletonBodyFromSpecifications(const ZELGeoFactory_var& factory, const ZELBody_var& profile,
                                                                 ZELTopData* topData, ZELBody_var& skeleton)
{
  skeleton = nullptr;
  Limit start, end;
  if (const HRESULT status = ReadLimit(0, start); FAILED(status)) return status;
  if (const HRESULT status = ReadLimit(1, end); FAILED(status)) return status;
  ZELMathVector normal;
  if (const HRESULT status = GetProfileNormal(normal); FAILED(status)) return status;
  return CreateSkeletonBody(factory, profile, topData, normal, start, end, skeleton);
}

// The surface's normal points to the right of the profile, seen against the profile's normal.
HRESULT ZELJov_ExtrudeImpl::CreateSkeletonBody(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELTopData& topData,
                                               const ZELMathDirection& normal, const Limit& start, const Limit& end, ZELBody_var& skeleton)
{
  // The result is set again only at the very end, so every failure returns with no skeleton.
  skeleton = nullptr;
  const ZELISpecObject_var feature(this);
  const auto fail = [&](const char* key, const std::vector<ZELUnicodeString>& details = {}) {
    return ZELJovFail(feature, key, kExtrudeErrors, details);
  };
  if (!factory || !profile) return fail("ZELJovD_Extrude_Error_ERR_0300");

  const short level = ZELSHMSoftwareConfiguration(feature).GetLevel();
  // Below level 112 the limits change places and the direction turns round when the two lengths
  // add up to zero or less. The extent stays the same: with start -30 and end 10 the prism runs
  // from 30 to 10 against the normal, or, exchanged, from -10 to -30 along it.
  const bool exchanged = level < kLevelOfSteadyNormal && start.length <= -end.length;
  const Limit& first = exchanged ? end : start;
  const Limit& second = exchanged ? start : end;
  const std::unique_ptr<ZELTopPrism> prism(
    ZELCreateTopPrism(factory, topData, profile, exchanged ? normal : ZELMathDirection(-normal), -first.length, second.length));

  // Stays null while both limits are plain lengths, so it also tells the error handling below
  // whether a body limits the prism.
  const char* missedLimit = nullptr;
  for (const auto& [side, limit] : {std::pair(0, &first), {1, &second}}) {
    if (limit->type != UpToPlane && limit->type != UpToSurface) continue;
    // The key follows the caller's start and end, while the side given to the prism follows the
    // exchanged order. Comparing addresses keeps the message on the right limit.
    const char* const key = limit == &start ? "ZELJovD_Extrude_Error_ERR_0300_L1" : "ZELJovD_Extrude_Error_ERR_0300_L2";
    const ZELBody_var place = ZELJovLimitBodyOf(limit->element);
    ZELListPtrZELCell faces;
    if (place) place->GetAllCells(faces, 2);
    if (faces.Size() == 0) return fail(key);
    prism->SetLimit(side, 1, 1 - side, 0, place, place);   // a body is no parent of the edges there: they are named as at a length
    missedLimit = missedLimit ? "ZELJovD_Extrude_Error_ERR_0204" : key;        // of two limits the prism does not tell which
  }

  try {
    prism->Run();
  }
  catch (const ZELError_var& error) {
    // Only a missed limit gets the message of that limit; any other error of the prism gets the
    // general one.
    return fail(missedLimit && error->GetKey() == "LimitMissed" ? missedLimit : "ZELJovD_Extrude_Error_ERR_0201");
  }
  ZELJovWorkingBody swept(prism->GetResult());
  ZELListPtrZELCell faces;
  if (swept) swept->GetAllCells(faces, 2);
  // A run without an error may still give no face. The lengths are put into the message only when
  // no body limits the prism, since otherwise they do not explain the result.
  if (faces.Size() == 0)
    return missedLimit ? fail("ZELJovD_Extrude_Error_ERR_0203")
                     : fail("ZELJovD_Extrude_Error_ERR_0202", {ZELPwuNumberText(start.length), ZELPwuNumberText(end.length)});
  skeleton = swept.HandOut();
  return S_OK;
}
