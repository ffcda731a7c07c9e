#pragma once
#include "geometry/ZELGeometry.h"

// A simplify mode other than 0 merges the faces of a shape with those around them that lie on the same surface. All builds use this one.
inline constexpr short kMergesFaces = 3;

// On the shape of a feature: how its faces were merged.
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
