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

  // Both leave alone what the designer or a relation has set already. What cannot be used of the files is left out, and the message or
  // the failure's reason says it. Default values are for the part, or for parameters of their own.
  HRESULT ImportRules(const ZELISpecObject_var& part, ZELUnicodeString& message);
  HRESULT SetDefaultValues(const ZELISpecObject_var& target);

private:
  HRESULT CheckRows(const ZELIPwuSheet_var& defaultValues, ZELUnicodeString& message);

  ZELSmSetupDataManagementTools host;
};
