#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"
#include <source_location>

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIMfSynchroFailureReportMng)

// Whether a warning about the feature still holds. A later feature may answer a warning, and be switched off again.
using ZELMfQuestion = bool (*)(const ZELISpecObject_var& feature);

// Warnings about features that were built all the same; answered by the part. An update forgets those about a feature
// before it builds it anew. A warning that comes with a question is told only while that says yes: it is asked each time.
class ZEL_EXPORT ZELIMfSynchroFailureReportMng : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfSynchroFailureReportMng)
public:
  virtual HRESULT AddReport(const ZELISpecObject_var& feature, const ZELUnicodeString& message, ZELMfQuestion holds = {}) { return E_NOTIMPL; }
  virtual HRESULT SetFeature(const ZELISpecObject_var&) { return E_NOTIMPL; }  // forgets the warnings about it

  // Also those about what lies below it, such as what it generates. None while it is switched off or has failed. Of a part's parameters
  // also why one of their sets or tables has failed.
  virtual HRESULT GetReports(const ZELISpecObject_var& feature, ZELListValZELUnicodeString& messages) { return E_NOTIMPL; }
};

// Adds a warning to the part in which the feature is. Without a part, and with an empty message, nothing happens.
ZEL_EXPORT void ZELMfWarn(const ZELISpecObject_var& feature, const ZELUnicodeString& message, ZELMfQuestion holds = {},
                          std::source_location = std::source_location::current());
