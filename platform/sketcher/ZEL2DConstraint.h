#pragma once
#include "sketcher/ZEL2DElements.h"

ZEL_DECLARE(ZEL2DConstraint)

// Something that the drawing fulfils. It is recorded, not solved.
class ZEL2DConstraint : public ZELSketchElement
{
  ZEL_INTERFACE(ZEL2DConstraint)
public:
  enum Kind { Distance = 1, Angle = 2, Coincidence = 7 };

  ZEL2DConstraint(const ZELIContainer_var&, const ZELISpecObject_var& first, const ZELISpecObject_var& second, int taken);

  int CountTaken() const;                                  // degrees of freedom; none once an element is deleted

private:
  const ZELISpecObject_var first, second;
  const int taken;
};
