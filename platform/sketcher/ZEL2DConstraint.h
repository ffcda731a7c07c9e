#pragma once
#include "sketcher/ZEL2DElements.h"

ZEL_DECLARE(ZEL2DConstraint)

// Something that the drawing fulfils. It is recorded, not solved, except that a line which belongs to an edge of the part follows it.
class ZEL2DConstraint : public ZELSketchElement
{
  ZEL_INTERFACE(ZEL2DConstraint)
public:
  ZEL2DConstraint(const ZELIContainer_var&, const ZELISpecObject_var& first, const ZELISpecObject_var& second, int kind,
                  int taken);

  int CountTaken() const;                                  // degrees of freedom; none once an element is deleted

  const ZELISpecObject_var first, second;
  const int kind;
  std::optional<std::array<gp_Pnt2d, 2>> edgeEnds;         // of the part's edge that the drawn line has followed so far

private:
  const int taken;
};
