#pragma once
#include "object-modeler/ZELError.h"
#include <map>

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIUpdateError)
ZEL_DECLARE(ZELMfErrUpdate)

// Why a feature could not be built. The step that failed, such as a geometric operation, does not know for which feature it works: where
// its words do not name the feature, it is named before them.
class ZEL_EXPORT ZELMfErrUpdate : public ZELError
{
  ZEL_INTERFACE(ZELMfErrUpdate)
public:
  ZELMfErrUpdate();
  explicit ZELMfErrUpdate(const ZELError_var& reason);     // in the reason's words

  // The text of level 1 is what the user reads; others are only kept.
  void SetDiagnostic(int level, const ZELUnicodeString& text) { diagnostics[level] = text; }

  // The inputs that are to blame.
  void AddSickFeature(const ZELISpecObject_var&);
  bool IsSick(const ZELISpecObject_var&) const;

  // That failed, under the name that it has now: the error may be read after its document has ended. An object that fails because of
  // another one has the other's error.
  void SetAssociatedFeature(const ZELISpecObject_var& failed);
  const ZELISpecObject_var& GetAssociatedFeature() const { return feature; }

  ZELUnicodeString GetNLSRequest() const override;
  ZELUnicodeString GetNLSDiagnostic() const override;

private:
  bool NamesFeature(const ZELUnicodeString&) const;

  ZELError_var reason;
  std::map<int, ZELUnicodeString> diagnostics;
  ZELListValZELISpecObject_var sickFeatures;
  ZELISpecObject_var feature;
  ZELUnicodeString name;                                   // of the feature
};

// The update error that an object has; null while it has none. Answered by every object.
class ZEL_EXPORT ZELIUpdateError : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUpdateError)
public:
  virtual HRESULT SetUpdateError(ZELIn<ZELMfErrUpdate>) { return E_NOTIMPL; }
  virtual ZELMfErrUpdate_var GetUpdateError() { return {}; }
  virtual HRESULT ClearUpdateError() { return E_NOTIMPL; }
};
