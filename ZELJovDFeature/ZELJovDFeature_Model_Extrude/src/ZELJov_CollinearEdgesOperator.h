#pragma once
#include "geometry/ZELTopOperator.h"

// Makes one edge of neighbours that lie in one line, where no other edge meets them. Without such edges the result is the profile itself.
class ZELJov_CollinearEdgesOperator : public ZELTopOperator
{
public:
  ZELJov_CollinearEdgesOperator(ZELIn<ZELGeoFactory> factory, const ZELBody_var& drawn, const ZELTopData& topData) :
    ZELTopOperator(factory, topData), profile(drawn) {}

protected:
  int RunOperator() override;

private:
  bool IsInsideLine(ZELIn<ZELVertex>) const;

  ZELBody_var profile;
};
