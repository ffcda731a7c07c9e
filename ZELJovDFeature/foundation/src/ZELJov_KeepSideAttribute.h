#pragma once
#include "geometry/ZELGeometry.h"

// Which side of a cut the bend operators keep: one integer that travels with the geometry. It is stored in 16 bits.
class ZELJov_KeepSideAttribute : public ZELHVTStreamAttribute
{
public:
  static ZELHVTAttrId _UAID;
  static short Register();                                 // the identifier, once; gives its level

  const ZELHVTAttrId* GetHVTAttrId() const override { return &_UAID; }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

  void GetValue(int& side) const { side = value; }
  void SetValue(int side) { value = side; }

private:
  static short level;
  int value = 0;
};
