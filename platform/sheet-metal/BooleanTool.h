#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELError)
ZEL_DECLARE(ZELIMfAgregatedTool)
ZEL_DECLARE(ZELIMmiBooleanOperation)
ZEL_DECLARE(ZELIPrtBooleanOperation)
ZEL_DECLARE(ZELISmLightPrtBooleanOperator)
ZEL_DECLARE(ZELISmPrtBooleanOperator)

// A bend joins walls of one part, and a part has one tool: so a bend never joins two bodies. These interfaces say that to products
// which could expect it, and check the supports of a bend.
class ZEL_EXPORT ZELIPrtBooleanOperation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPrtBooleanOperation)
public:
  virtual HRESULT GetTool(ZELISpecObject_var& tool) { return tool = nullptr, E_FAIL; }
  virtual HRESULT GetFirstOperand(ZELBody_var& operand) { return operand = nullptr, E_FAIL; }
  virtual HRESULT GetSecondOperand(ZELBody_var& operand) { return operand = nullptr, E_FAIL; }
  virtual HRESULT GetSpecFirstOperand(ZELISpecObject_var& operand) { return operand = nullptr, E_FAIL; }
  virtual HRESULT GetSpecSecondOperand(ZELISpecObject_var& operand) { return operand = nullptr, E_FAIL; }
  virtual HRESULT GetFaces(const ZELUnicodeString& name, ZELListValZELISpecObject_var& faces) { return faces.RemoveAll(), S_OK; }
  virtual HRESULT GetListOfModifiedFeatures(ZELListValZELISpecObject_var& features) { return features.RemoveAll(), S_OK; }
  virtual HRESULT ModifyFirstOperatedVolume(const ZELISpecObject_var&) { return E_FAIL; }
  virtual HRESULT ModifyOperatedObject(const ZELISpecObject_var&) { return E_FAIL; }
  virtual HRESULT SwapOperatedVolume() { return E_FAIL; }
  virtual HRESULT GetBooleanContext(int& context) { return context = 0, S_OK; }
};

class ZEL_EXPORT ZELIMfAgregatedTool : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfAgregatedTool)
public:
  virtual HRESULT GetTool(ZELISpecObject_var& tool) { return tool = nullptr, E_FAIL; }
  virtual HRESULT GetToolChildren(ZELListValZELISpecObject_var& children) { return children.RemoveAll(), S_OK; }
  virtual HRESULT DecodeToolChildren() { return S_OK; }
};

class ZEL_EXPORT ZELIMmiBooleanOperation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMmiBooleanOperation)
public:
  virtual HRESULT GetTool(ZELISpecObject_var& tool) { return tool = nullptr, E_FAIL; }
  virtual HRESULT GetSpecFirstOperand(ZELISpecObject_var& operand) { return operand = nullptr, E_FAIL; }
  virtual HRESULT GetSpecSecondOperand(ZELISpecObject_var& operand) { return operand = nullptr, E_FAIL; }
};

class ZELSmMmiBooleanOperationAdapter : public virtual ZELIMmiBooleanOperation {};

// Answered by bends.
class ZEL_EXPORT ZELISmLightPrtBooleanOperator : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmLightPrtBooleanOperator)
public:
  virtual HRESULT GetBooleanOperator(ZELISpecObject_var&) { return E_NOTIMPL; }

  // The part's tool that holds the feature, or the feature that generated it.
  virtual HRESULT GetTool(const ZELISpecObject_var& feature, ZELISpecObject_var& tool) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmPrtBooleanOperator : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmPrtBooleanOperator)
public:
  virtual HRESULT SetToolSupport(int& diagnostic, ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT SetToolVisu(int) { return E_NOTIMPL; }
  virtual HRESULT SetShowHybridBody() { return E_NOTIMPL; }
  virtual HRESULT CheckTool() { return E_NOTIMPL; }        // of the supports; the error says what is wrong with them
  virtual HRESULT UpGrade() { return E_NOTIMPL; }
  virtual unsigned char IsAllowedSupport(const ZELISpecObject_var&) { return 0; }
};

// The bend says where its supports are, where its support tool is kept, and gives the errors in its own words.
class ZEL_EXPORT ZELSmToolFeatureImpl : public virtual ZELIPrtBooleanOperation, public virtual ZELIMfAgregatedTool,
                                        public virtual ZELISmPrtBooleanOperator
{
public:
  HRESULT SetToolSupport(int& diagnostic, ZELListValZELISpecObject_var&) override;
  HRESULT SetToolVisu(int) override { return S_OK; }
  HRESULT SetShowHybridBody() override { return S_OK; }
  HRESULT CheckTool() override;
  HRESULT UpGrade() override { return S_OK; }
  unsigned char IsAllowedSupport(const ZELISpecObject_var&) override;

protected:
  virtual HRESULT GetToolSupport(ZELISpecObject_var& tool);                    // that holds the first support
  virtual HRESULT GetFirstToolSupport(ZELISpecObject_var&) { return E_FAIL; }
  virtual HRESULT GetSecondToolSupport(ZELISpecObject_var&) { return E_FAIL; }
  virtual HRESULT SetSupportToolAttribute(const ZELISpecObject_var& tool) { return E_FAIL; }

  virtual ZELError_var CreateToolError1() { return {}; }  // the first support is lost
  virtual ZELError_var CreateToolError2() { return {}; }  // the second support is lost
  virtual ZELError_var CreateToolError3() { return {}; }  // they lie in different parts
  virtual ZELError_var CreateToolError4() { return {}; }  // a support comes after the bend
  virtual ZELError_var CreateToolError5() { return {}; }  // a support is the bend itself

  virtual bool IsSmProduct() { return true; }
};
