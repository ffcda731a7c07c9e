#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELISHMBaseComponent)
ZEL_DECLARE(ZELISHM_InsideGenerative)
ZEL_DECLARE(ZELISHM_NewGenerative)

// A feature that makes others: an extrusion its walls and bends. They lie in a tool of their own, in order, with the sketches and
// planes that serve them.
class ZEL_EXPORT ZELISHM_NewGenerative : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHM_NewGenerative)
public:
  virtual HRESULT GetAllGeneratedFeatures(ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetGeneratedFeatures(const char* interfaceName, ZELListValZELISpecObject_var&) { return E_NOTIMPL; }

  // Right behind the given feature; null means first.
  virtual HRESULT InsertInGeneratedFeatures(const ZELISHMBaseComponent_var& feature,
                                            const ZELISHMBaseComponent_var& after) { return E_NOTIMPL; }

  virtual HRESULT UpdateInsertedFeature(const ZELISHMBaseComponent_var&) { return E_NOTIMPL; }         // throws its error
  virtual HRESULT ExtractFromGeneratedFeatures(const ZELISHMBaseComponent_var&) { return E_NOTIMPL; }  // without deleting it

  virtual HRESULT AppendInTool(const ZELISpecObject_var& helper) { return E_NOTIMPL; }
  virtual HRESULT RemoveFromTool(const ZELISpecObject_var& helper) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSHM_NewGenerativeImpl : public virtual ZELISHM_NewGenerative
{
public:
  HRESULT GetAllGeneratedFeatures(ZELListValZELISpecObject_var&) override;
  HRESULT GetGeneratedFeatures(const char* interfaceName, ZELListValZELISpecObject_var&) override;
  HRESULT InsertInGeneratedFeatures(const ZELISHMBaseComponent_var& feature, const ZELISHMBaseComponent_var& after) override;
  HRESULT UpdateInsertedFeature(const ZELISHMBaseComponent_var&) override;
  HRESULT ExtractFromGeneratedFeatures(const ZELISHMBaseComponent_var&) override;
  HRESULT AppendInTool(const ZELISpecObject_var& helper) override;
  HRESULT RemoveFromTool(const ZELISpecObject_var& helper) override;
};

// Answered only by features that another one has generated.
class ZEL_EXPORT ZELISHM_InsideGenerative : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHM_InsideGenerative)
public:
  // Holds the part before the feature; null, with success, when that is empty.
  virtual HRESULT GetInputSpecification(ZELISpecObject_var& input,
                                        const ZELUnicodeString& view = "MfDefault3DView") { return E_NOTIMPL; }
  virtual HRESULT GetGenerativeFeature(ZELISpecObject_var&) { return E_NOTIMPL; }
};
