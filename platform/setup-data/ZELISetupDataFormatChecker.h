#pragma once
#include "knowledge/ZELPwuSheet.h"

ZEL_DECLARE(ZELISetupDataFormatChecker)
ZEL_DECLARE(ZELISetupDataResource)

// A company's file, as a checker asks for it. Each kind of file has one of the three; all are its sheet.
class ZEL_EXPORT ZELISetupDataResource : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISetupDataResource)
public:
  virtual HRESULT GetSheet(ZELIPwuSheet_var&) { return E_NOTIMPL; }
  virtual HRESULT GetCatalog(ZELBaseUnknown_var&) { return E_NOTIMPL; }
  virtual HRESULT GetRuleSet(ZELBaseUnknown_var&) { return E_NOTIMPL; }
};

// Says whether a company's file can be used. There is one for each kind of file, on the late type "ZELJovResources" + its class name.
class ZEL_EXPORT ZELISetupDataFormatChecker : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISetupDataFormatChecker)
public:
  // The two numbers are not used.
  virtual HRESULT CheckFormat(int, const ZELBaseUnknown_var& resource, ZELUnicodeString& message, int&) { return E_NOTIMPL; }
};

struct ZEL_EXPORT ZELOmyOnlineOfflineSwitch
{
  static bool IsOnline();                                  // the company's files can be reached
};
