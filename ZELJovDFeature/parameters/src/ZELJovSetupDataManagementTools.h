#pragma once
#include "sheet-metal/Settings.h"

// Checks the files that a company prepares, and gives new parts their default values. A message is for the user.
class ZEL_EXPORT ZELJovSetupDataManagementTools
{
public:
  virtual ~ZELJovSetupDataManagementTools() = default;

  HRESULT CheckJovCornerReliefProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message);
  HRESULT CheckJovCutoutProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message);
  HRESULT CheckJovStampProfilesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message);
  HRESULT CheckJovUserStampShapesCatalog(const ZELBaseUnknown_var& catalogue, ZELUnicodeString& message);
  HRESULT CheckJovDefaultValues(const ZELIPwuSheet_var&, ZELUnicodeString& message);
  HRESULT CheckJovThicknessStd(const ZELIPwuSheet_var&, ZELUnicodeString& message);
  HRESULT CheckJovPLMRuleSet(const ZELBaseUnknown_var& rules, ZELUnicodeString& message);

  // To the part, or to parameters of their own. A value that the designer or a relation has set already stays. One that cannot be read
  // is left out, and the failure says which.
  HRESULT SetDefaultValues(const ZELISpecObject_var& target);

private:
  ZELSmSetupDataManagementTools host;
};
