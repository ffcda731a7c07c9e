#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELIPwuSheet)
ZEL_DECLARE(ZELISetupDataFormatChecker)
ZEL_DECLARE(ZELISetupDataResource)

// A file that a company has prepared, as its checker sees it: one sheet, which also serves as catalogue and as rule set. All are
// null when there is no such file, and fail with the reason when it cannot be read.
class ZEL_EXPORT ZELISetupDataResource : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISetupDataResource)
public:
  virtual HRESULT GetSheet(ZELIPwuSheet_var&) { return E_NOTIMPL; }
  virtual HRESULT GetCatalog(ZELBaseUnknown_var&) { return E_NOTIMPL; }
  virtual HRESULT GetRuleSet(ZELBaseUnknown_var&) { return E_NOTIMPL; }
};

// Registered on a late type for each kind of file: "ZELJovResources" and the checker's class name.
class ZEL_EXPORT ZELISetupDataFormatChecker : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISetupDataFormatChecker)
public:
  virtual HRESULT CheckFormat(int, const ZELBaseUnknown_var& resource, ZELUnicodeString& message, int&) { return E_NOTIMPL; }
};
