#pragma once
#include "geometry/ZELGeometry.h"

// On the shape of a feature: with a mode other than 0 its faces were merged with those around them.
class ZEL_EXPORT ZELSHMSimplifyAttribute : public ZELHVTStreamAttribute
{
public:
  static const ZELHVTAttrId& GetId();

  const ZELHVTAttrId* GetHVTAttrId() const override { return &GetId(); }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

  void SetSimplifyMode(short other) { mode = other; }
  short GetSimplifyMode() const { return mode; }

private:
  short mode = 0;
};
