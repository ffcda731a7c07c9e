/*
 * Collects warnings about features and tells those that hold at the moment of asking. `ZELMfWarn`
 * finds the collection through the feature's container and adds to it; `SetFeature` drops what is
 * stored about one feature. `GetReports` removes nothing: it filters by the place in the tree, by
 * the state of the objects above and by the warning's own question, so a warning can fall silent
 * and come back.
 */
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELTrace.h"

namespace {

// Whether an object is the feature or lies below it, as what it generates does, and is part of what is built.
bool IsIn(ZELISpecObject_var object, const ZELISpecObject_var& feature)
{
  // Null is reached when the feature is not above the object, and also when the feature itself is
  // null: without a feature no warning is told.
  ZELISpecObject_var above = object;
  while (above && above != feature) above = above->GetFather();
  if (!above) return false;
  // Starts again at the object and climbs past the feature up to the root, so a switched-off or
  // failed father of the feature silences the warning too.
  for (; object; object = object->GetFather()) {
    const ZELIMechanicalProperties_var properties = object;
    const ZELIUpdateError_var errors = object;
    if ((properties && properties->IsInactive()) || (errors && errors->GetUpdateError())) return false;
  }
  return true;
}

// A part's parameters are there although one of their sets or tables has failed: nobody would look for the reason below them.
void AddFailuresBelow(const ZELISpecObject_var& parameters, ZELListValZELUnicodeString& messages)
{
  ZELListValZELISpecObject_var below;
  ZELIDescendants_var(parameters)->GetAllChildren(ZELIUpdateError::ClassName(), below);
  for (const ZELIUpdateError_var object : below)
    if (const ZELMfErrUpdate_var error = object->GetUpdateError()) messages.Append(error->GetNLSDiagnostic());
}

class SynchroFailureReportMng : public virtual ZELIMfSynchroFailureReportMng
{
public:
  HRESULT AddReport(const ZELISpecObject_var& feature, const ZELUnicodeString& message, ZELMfQuestion holds) override
  {
    if (!feature) return E_FAIL;
    const Report report{feature, message, holds};
    // The question counts in the comparison: the same text with another question is a second
    // report, since one may hold while the other does not.
    if (std::ranges::find(reports, report) == reports.end()) reports.push_back(report);
    return S_OK;
  }

  HRESULT SetFeature(const ZELISpecObject_var& feature) override
  {
    // Only reports about exactly this feature go; those about objects below it stay until they are
    // named themselves.
    std::erase_if(reports, [&](const Report& report) { return report.feature == feature; });
    return S_OK;
  }

  HRESULT GetReports(const ZELISpecObject_var& feature, ZELListValZELUnicodeString& messages) override
  {
    // A list of its own, so that a text is dropped only when this answer has it already, not when
    // the caller's list does. Two generated features with the same text below one feature give one
    // message.
    ZELListValZELUnicodeString found;
    for (const Report& report : reports)
      if (IsIn(report.feature, feature) && !found.Locate(report.message) && (!report.holds || report.holds(report.feature)))
        found.Append(report.message);
    if (feature && feature->IsOfLateType("SHM_PartParameters")) AddFailuresBelow(feature, found);
    messages.Append(found);
    return S_OK;
  }

private:
  struct Report
  {
    ZELISpecObject_var feature;
    ZELUnicodeString message;
    ZELMfQuestion holds;
    bool operator==(const Report&) const = default;
  };
  std::vector<Report> reports;
};

}

ZEL_KEPT(ZELIMfSynchroFailureReportMng, SynchroFailureReportMng, "MechanicalPart")

void ZELMfWarn(const ZELISpecObject_var& feature, const ZELUnicodeString& message, ZELMfQuestion holds, std::source_location place)
{
  // The feature is tested before it is asked for its container; an empty text ends here as well.
  const ZELIPrtContainer_var container = feature && !message.empty() ? feature->GetFeatContainer() : nullptr;
  const ZELIMfSynchroFailureReportMng_var reports = container ? container->GetFailureReportMng() : nullptr;
  if (!reports) return;
  reports->AddReport(feature, message, holds);
  ZELTrace::Write(message, place);
}
