// Say whether the files that a company prepares can be used, one class for each kind of file.
#include "knowledge/ZELPwuSheet.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/ZELJovSetupDataManagementTools.h"
#include "setup-data/ZELISetupDataFormatChecker.h"

namespace {

using Tools = ZELJovSetupDataManagementTools;

// Asks the file for its content and checks that. No file is not wrong; one whose content cannot be read is.
template <auto GetContent, auto CheckContent, class Content> class Checker : public virtual ZELISetupDataFormatChecker
{
public:
  HRESULT CheckFormat(int, const ZELBaseUnknown_var& file, ZELUnicodeString& message, int& unused) override
  {
    // Both results are reset before the first return, so a caller never sees the text of an
    // earlier check.
    message.clear();
    unused = 0;
    if (!file) return S_OK;
    const ZELISetupDataResource_var resource = file;
    Content content;
    // An object that is no setup data resource fails without a message.
    if (!resource) return E_FAIL;
    if (const HRESULT status = (resource.Get()->*GetContent)(content); FAILED(status)) {
      // The reason is fetched right after the failure, while it is still the last error. If there
      // is none, the message stays empty and the status alone tells of the failure.
      if (const ZELError_var reason = ZELError::ZELGetLastError(status)) message = reason->GetNLSMessage();
      return status;
    }
    Tools tools;
    return (tools.*CheckContent)(content, message);
  }
};

// These leave open just the check itself; the query and the type of content belong together and
// must match the check's first parameter.
template <auto CheckContent> using CatalogChecker = Checker<&ZELISetupDataResource::GetCatalog, CheckContent, ZELBaseUnknown_var>;
template <auto CheckContent> using SheetChecker = Checker<&ZELISetupDataResource::GetSheet, CheckContent, ZELIPwuSheet_var>;

}

// The class name becomes part of the registered name: ZELJovRscCheckThicknessStd is registered as
// ZELJovResourcesZELJovRscCheckThicknessStd. Renaming a class therefore changes the name under
// which it is found.
#define CHECKER(CLASS, BASE)  \
  class CLASS : public BASE   \
  {                           \
  };                          \
  ZEL_DIRECT(ZELISetupDataFormatChecker, CLASS, "ZELJovResources" #CLASS)

CHECKER(ZELJovRscCheckCornerReliefProfilesCatalog, CatalogChecker<&Tools::CheckJovCornerReliefProfilesCatalog>)
CHECKER(ZELJovRscCheckCutoutProfilesCatalog, CatalogChecker<&Tools::CheckJovCutoutProfilesCatalog>)
CHECKER(ZELJovRscCheckJovStampProfilesCatalog, CatalogChecker<&Tools::CheckJovStampProfilesCatalog>)
CHECKER(ZELJovRscCheckUserStampShapesCatalog, CatalogChecker<&Tools::CheckJovUserStampShapesCatalog>)
CHECKER(ZELJovRscCheckDefaultValues, SheetChecker<&Tools::CheckJovDefaultValues>)
CHECKER(ZELJovRscCheckThicknessStd, SheetChecker<&Tools::CheckJovThicknessStd>)

class ZELJovRscCheckPLMRuleSet : public Checker<&ZELISetupDataResource::GetRuleSet, &Tools::CheckJovPLMRuleSet, ZELBaseUnknown_var>
{
};
// Written out by hand, because the commas between the template arguments of its base would split
// them into several macro arguments.
ZEL_DIRECT(ZELISetupDataFormatChecker, ZELJovRscCheckPLMRuleSet, "ZELJovResourcesZELJovRscCheckPLMRuleSet")
