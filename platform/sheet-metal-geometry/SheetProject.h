#pragma once
#include "geometry/ZELTopOperator.h"

// Lays a body on the faces beside which it runs: along their normals, or in one direction.
class ZEL_EXPORT ZELSmProject : public ZELTopOperator
{
public:
  ZELSmProject(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>, ZELIn<ZELBody> support, const ZELMathDirection* = nullptr);

  void SetMaxDistance(double distance) { maxDistance = distance; }             // faces further away do not count
  void KeepMinDistance(bool keep) { keepsNearest = keep; } // and no image but the nearest

  const ZELListPtrZELCell& GetSupportFaces() const { return supportFaces; }         // that bear an image

protected:
  int RunOperator() override;

private:
  ZELBody_var body, support;
  std::unique_ptr<ZELMathDirection> direction;
  double maxDistance = ZELMathInfinite;
  bool keepsNearest = false;
  ZELListPtrZELCell supportFaces;
};

// Null when a body is missing.
ZEL_EXPORT ZELSmProject* ZELSmCreateProject(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>, ZELIn<ZELBody> support,
                                            const ZELMathDirection* = nullptr);
