/*
 * Turns what goes wrong in a build into errors and warnings tied to the feature's specification.
 * Failures come back as an HRESULT that stands for an error object, which can also mark single
 * elements as sick. Warnings return nothing and are held back during a preview or an explosion.
 */
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/ModelTools.h"

HRESULT WallInputs::Fail(const char* key, const std::vector<double>& values, std::source_location place) const
{
  return ZELJovFail(specification, key, kNewWallOnEdgeErrors, InWords(values), place);
}

HRESULT WallInputs::FailOn(const ZELISpecObject_var& element, const char* key, const std::vector<double>& values, std::source_location place) const
{
  const HRESULT status = Fail(key, values, place);
  // Has to follow Fail, whose error is found by its status and wrapped here so that it can carry
  // the element.
  const auto error = ZELMake<ZELMfErrUpdate>(ZELError::ZELGetLastError(status));
  error->AddSickFeature(element);
  return ZELError::GetReturn(2, error, nullptr, place);
}

HRESULT WallInputs::AddSickFeature(const ZELListValZELISpecObject_var& withoutBody) const
{
  if (withoutBody.Size() == 0) return S_OK;
  const auto isLost = [](const ZELISpecObject_var& element) {
    const ZELIMfBRep_var reference = element;
    return reference && !reference->IsSolvable();
  };
  // Lost elements hide the rest: of three without a body, one of them unsolvable, just that one is
  // marked. With none lost, all three are.
  const bool hasLost = std::ranges::any_of(withoutBody, isLost);
  const auto reason = ZELMake<ZELSmModelInternalError>("ZELJovNewWallOnEdgeError_Lost", kNewWallOnEdgeErrors);
  const auto error = ZELMake<ZELMfErrUpdate>(ZELError_var(reason));
  error->SetAssociatedFeature(specification);
  for (const ZELISpecObject_var& element : withoutBody)
    if (!hasLost || isLost(element)) error->AddSickFeature(element);
  return ZELError::GetReturn(2, error);
}

void WallInputs::Warn(const ZELUnicodeString& warning, std::source_location place) const
{
  if (!isPreview && !isExploding) ZELMfWarn(specification, warning, {}, place);
}
