#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class SynchroFailureReportMng : public virtual ZELIMfSynchroFailureReportMng
{
public:
  HRESULT AddReport(const ZELISpecObject_var& feature, const ZELUnicodeString& message) override
  {
    if (!feature) return E_FAIL;
    const Report report{feature, message};
    if (std::ranges::find(reports, report) == reports.end()) reports.push_back(report);
    return S_OK;
  }

  HRESULT SetFeature(const ZELISpecObject_var& feature) override
  {
    std::erase_if(reports, [&](const Report& report) { return report.feature == feature; });
    return S_OK;
  }

  HRESULT GetReports(const ZELISpecObject_var& feature, ZELListValZELUnicodeString& messages) override
  {
    for (const Report& report : reports)
      if (report.feature == feature) messages.Append(report.message);
    return S_OK;
  }

private:
  struct Report
  {
    ZELISpecObject_var feature;
    ZELUnicodeString message;
    bool operator==(const Report&) const = default;
  };
  std::vector<Report> reports;
};

}

ZEL_KEPT(ZELIMfSynchroFailureReportMng, SynchroFailureReportMng, "MechanicalPart")
