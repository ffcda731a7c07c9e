#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIBuild)
ZEL_DECLARE(ZELIUpdateEngine)
ZEL_DECLARE(ZELIGeometricalElement)
class ZELMfScope;

// Computes what an object holds. It fails by a negative status or by a thrown error.
class ZEL_EXPORT ZELIBuild : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIBuild)
public:
  virtual HRESULT Build() { return E_NOTIMPL; }
};

// Brings an object up to date, with what it depends on; answered by the container of a document.
class ZEL_EXPORT ZELIUpdateEngine : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUpdateEngine)
public:
  // Throws the object's update error when its own build failed. `failed` gets the object that failed, when it is not null.
  virtual HRESULT Update(const ZELISpecObject_var& object, ZELISpecObject_var* failed) { return E_NOTIMPL; }
};

// An object with geometry of its own: body and names of its cells, null when it has none.
class ZEL_EXPORT ZELIGeometricalElement : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIGeometricalElement)
public:
  virtual ZELBody_var GetBodyResult() { return {}; }
  virtual ZELMfScope* GetScope() { return nullptr; }
  virtual HRESULT ResetResult() { return E_NOTIMPL; }      // forgets both
};
