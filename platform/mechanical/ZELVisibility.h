#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIGraphicProperties)
ZEL_DECLARE(ZELIMechanicalVisu)
ZEL_DECLARE(ZELIVisProperties)

// An object is shown or hidden. The three interfaces see the same state, but do not speak of it alike.

// 1 shown, 0 hidden.
class ZEL_EXPORT ZELIGraphicProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIGraphicProperties)
public:
  virtual int GetShowMode() { return 1; }
  virtual void SetShowMode(int) {}
};

// 1 shown, 0 hidden.
class ZEL_EXPORT ZELIMechanicalVisu : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalVisu)
public:
  virtual int GetShowMode() { return 1; }
  virtual void SetShowMode(int) {}
};

// 0 shown, 1 hidden.
class ZELVisPropertiesValues
{
public:
  void SetShow(int value) { show = value; }
  int GetShow() const { return show; }

private:
  int show = 0;
};

// The numbers select nothing; callers pass 7, 0, 0, 0.
class ZEL_EXPORT ZELIVisProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIVisProperties)
public:
  virtual HRESULT GetPropertiesAtt(ZELVisPropertiesValues&, int, int, int, int) { return E_NOTIMPL; }
  virtual HRESULT SetPropertiesAtt(const ZELVisPropertiesValues&, int, int, int, int) { return E_NOTIMPL; }
};
