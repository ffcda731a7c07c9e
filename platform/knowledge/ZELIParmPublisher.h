#pragma once
#include "knowledge/ZELIPwuParmFactory.h"

ZEL_DECLARE(ZELIAllowUserInfo)
ZEL_DECLARE(ZELIParmPublisher)
ZEL_DECLARE(ZELIParmRestore)
ZEL_DECLARE(ZELIPwuManageUndo)

// Tells which parameters of a feature others see.
class ZEL_EXPORT ZELIParmPublisher : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIParmPublisher)
public:
  virtual HRESULT AppendElement(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT RemoveElement(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual int AllowUserAppend() { return 0; }
  virtual HRESULT GetFactory(ZELIPwuParmFactory_var&) { return E_NOTIMPL; }

  // Deep also visits what the publishers below publish.
  virtual HRESULT VisitChildren(const std::function<void(const ZELISpecObject_var&)>&, int deep) { return E_NOTIMPL; }
};

// A comment, and addresses with names. They are counted from 1.
class ZEL_EXPORT ZELIAllowUserInfo : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAllowUserInfo)
public:
  virtual HRESULT GetComment(ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT SetComment(const ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT GetURLs(ZELListValZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT GetNameOfURLs(ZELListValZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT GetNameOfURL(int, ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT GetURL(int, ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT SetURL(const ZELUnicodeString& address, const ZELUnicodeString& name) { return E_NOTIMPL; }
  virtual HRESULT RemoveURL(int) { return E_NOTIMPL; }
  virtual HRESULT RemoveURL(const ZELUnicodeString& address) { return E_NOTIMPL; }
  virtual HRESULT RemoveURLByName(const ZELUnicodeString&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIParmRestore : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIParmRestore)
public:
  virtual HRESULT Restore() { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIPwuManageUndo : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuManageUndo)
public:
  virtual HRESULT SuppressEvents() { return E_NOTIMPL; }
  virtual HRESULT RestoreEvents() { return E_NOTIMPL; }
};

// Answers both interfaces for a feature: what is published is a child of the feature.
class ZEL_EXPORT ZELPwuFeature : public virtual ZELIParmPublisher, public virtual ZELIAllowUserInfo
{
public:
  HRESULT AppendElement(const ZELISpecObject_var&) override;
  HRESULT RemoveElement(const ZELISpecObject_var&) override;
  int AllowUserAppend() override { return 1; }
  HRESULT GetFactory(ZELIPwuParmFactory_var&) override;

  HRESULT GetComment(ZELUnicodeString&) override;
  HRESULT SetComment(const ZELUnicodeString&) override;
  HRESULT GetURLs(ZELListValZELUnicodeString&) override;
  HRESULT GetNameOfURLs(ZELListValZELUnicodeString&) override;
  HRESULT GetNameOfURL(int, ZELUnicodeString&) override;
  HRESULT GetURL(int, ZELUnicodeString&) override;
  HRESULT SetURL(const ZELUnicodeString& address, const ZELUnicodeString& name) override;
  HRESULT RemoveURL(int) override;
  HRESULT RemoveURL(const ZELUnicodeString& address) override;
  HRESULT RemoveURLByName(const ZELUnicodeString&) override;

private:
  // What is stored on the feature, in attributes that it gets when they are first written.
  ZELListValZELUnicodeString Read(const char* attribute);
  HRESULT Write(const char* attribute, const ZELListValZELUnicodeString&);
};

class ZEL_EXPORT ZELPwuBasicAdapter : public ZELPwuFeature {};

class ZEL_EXPORT ZELMfOtherParmPublisherExt : public ZELPwuBasicAdapter
{
public:
  HRESULT VisitChildren(const std::function<void(const ZELISpecObject_var&)>&, int deep) override;

  // The published parameters: candidates, then a filter. The base takes out those that the user must not see.
  virtual HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var&) { return S_OK; }
  virtual HRESULT ValidChildren(ZELListValZELISpecObject_var&);
};

// The same for features that publish what a derived class lists.
using ZELParmPublisherAdapter = ZELMfOtherParmPublisherExt;
