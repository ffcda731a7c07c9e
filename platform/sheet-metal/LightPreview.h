#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIJovLightBend)
ZEL_DECLARE(ZELIJovLightBendSurf)

// The little that other products need to know of a bend: its surface and the faces that it joins.
class ZEL_EXPORT ZELIJovLightBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovLightBend)
public:
  virtual HRESULT GetSurface(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetRSurSupport1(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetRSurSupport2(ZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIJovLightBendSurf : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovLightBendSurf)
public:
  virtual unsigned char IsCylindrical() { return 0; }
  virtual unsigned char IsConical() { return 0; }
};

// Reads the bend's attributes; fails where there is none, and then gives null.
class ZEL_EXPORT ZELJovLightBendAdapter : public virtual ZELBaseUnknown
{
public:
  HRESULT GetSurface(ZELISpecObject_var&) const;
  HRESULT GetRSurSupport1(ZELISpecObject_var&) const;
  HRESULT GetRSurSupport2(ZELISpecObject_var&) const;
};

// The name of a kind of feature as its user reads it.
class ZEL_EXPORT ZELJov_FeatureDefs
{
public:
  explicit ZELJov_FeatureDefs(const ZELUnicodeString& kind) : name(kind) {}
  virtual ~ZELJov_FeatureDefs() = default;

  void SetName(const ZELUnicodeString& kind) { name = kind; }
  ZELUnicodeString GetNLSPublicName() const;               // the kind itself when it has no text

private:
  ZELUnicodeString name;
};
