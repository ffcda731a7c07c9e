#pragma once
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeImpl.h"
#include "interfaces/ZELIJov_RolledWall.h"

// The rolled wall: an extrude of one arc or circle that is unrolled about a line of it.
class ZELJov_RolledWallImpl : public ZELJov_ExtrudeImpl, public virtual ZELIJov_RolledWall
{
public:
  HRESULT IsSketchAuthorized(const ZELISpecObject_var& candidate, bool quietly) override;

  HRESULT GetUnfoldReference(int& reference) override;
  HRESULT SetUnfoldReference(const int& reference) override;
  using ZELJov_ExtrudeImpl::SetFixedPoint;
  HRESULT GetFixedPoint(ZELISpecObject_var& point) override;
  HRESULT SetFixedPoint(const ZELISpecObject_var& point) override;
  HRESULT IsFixedPointAuthorized(const ZELISpecObject_var& point, const bool& quietly) override;
};
