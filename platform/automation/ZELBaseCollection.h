#pragma once
#include "automation/MORVAShapes.h"

// Base of the collections that scripts read.
class ZEL_EXPORT ZELBaseCollection : public virtual MORVAShapes
{
public:
  HRESULT get_Application(ZELBaseUnknown_var&) override;   // there is none

protected:
  // Where in the list the element is that a script means, from 1. Of several shapes with the same name the first counts.
  static HRESULT GetSpecObjectByVariantIndex(const ZELAutomationVariant&, const ZELListValZELBaseUnknown_var&, int& position);
};

// Walks over a collection as it was when the walk began.
class ZEL_EXPORT IEnumVARIANT : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(IEnumVARIANT)
public:
  virtual HRESULT Next(int wanted, ZELListValZELBaseUnknown_var& objects, int& fetched) { return E_NOTIMPL; }  // S_FALSE when fewer are left
  virtual HRESULT Skip(int count) { return E_NOTIMPL; }    // likewise
  virtual HRESULT Reset() { return E_NOTIMPL; }            // back to the first one
  virtual HRESULT Clone(IEnumVARIANT_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELEnumDisp : public virtual IEnumVARIANT
{
public:
  explicit ZELEnumDisp(const ZELListValZELBaseUnknown_var& collection, int start = 0) : objects(collection), passed(start) {}

  HRESULT Next(int wanted, ZELListValZELBaseUnknown_var& given, int& fetched) override;
  HRESULT Skip(int count) override;
  HRESULT Reset() override { return passed = 0, S_OK; }
  HRESULT Clone(IEnumVARIANT_var&) override;

private:
  const ZELListValZELBaseUnknown_var objects;
  int passed;
};
