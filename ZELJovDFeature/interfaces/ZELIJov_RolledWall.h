#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJov_RolledWall)
ZEL_DECLARE(ZELISpecObject)

// What a rolled wall has besides its profile and limits (`ZELIJov_Extrude`): the line that stays in place when it is unrolled.
class ZEL_EXPORT ZELIJov_RolledWall : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_RolledWall, "C83EACFC-28FE-4665-A611-C7888FBD729C")
public:
  enum UnfoldReference { Start = 0, End = 1, Middle = 2, Point = 3 };

  virtual HRESULT GetUnfoldReference(int& reference) { return E_NOTIMPL; }               // -1 when it is not set
  virtual HRESULT SetUnfoldReference(const int& reference) { return E_NOTIMPL; }

  // Used by the reference `Point`. It must lie on the profile; the refusal is thrown unless it is asked `quietly`.
  virtual HRESULT GetFixedPoint(ZELISpecObject_var& point) { return E_NOTIMPL; }
  virtual HRESULT SetFixedPoint(const ZELISpecObject_var& point) { return E_NOTIMPL; }
  virtual HRESULT IsFixedPointAuthorized(const ZELISpecObject_var& point, const bool& quietly) { return E_NOTIMPL; }
};
