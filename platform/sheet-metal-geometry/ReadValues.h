#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELISmFeatureReadValues)

// What a feature tells of its bends; answered by features that have some.
class ZEL_EXPORT ZELISmFeatureReadValues : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmFeatureReadValues)
public:
  // The K factor that the flat pattern has at a face of the context's result. A bend knows its own without them.
  virtual HRESULT GetKFactor(double&, const ZELISpecObject_var& context = {}, ZELIn<ZELFace> = nullptr) { return E_NOTIMPL; }
};
