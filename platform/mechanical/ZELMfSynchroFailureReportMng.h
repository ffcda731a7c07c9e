#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIMfSynchroFailureReportMng)

// Warnings about features that were built all the same; answered by the part.
class ZEL_EXPORT ZELIMfSynchroFailureReportMng : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfSynchroFailureReportMng)
public:
  virtual HRESULT AddReport(const ZELISpecObject_var& feature, const ZELUnicodeString& message) { return E_NOTIMPL; }
  virtual HRESULT SetFeature(const ZELISpecObject_var&) { return E_NOTIMPL; }  // forgets the warnings about it
  virtual HRESULT GetReports(const ZELISpecObject_var& feature, ZELListValZELUnicodeString& messages) { return E_NOTIMPL; }
};
