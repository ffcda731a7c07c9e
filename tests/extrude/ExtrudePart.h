#pragma once
#include "interfaces/ZELIJov_Extrude.h"
#include "support/Path.h"
#include "support/SheetPart.h"

// A part with extrudes, 60 mm long unless they are changed. The profiles lie in the plane of x and y.
class ExtrudePart : public SheetPart
{
public:
  using SheetPart::SheetPart;

  ZELISpecObject_var AddExtrude(const Drawing&, int type = ZELIJov_Extrude::Top, const SketchPlane& = {});
};

// The walls and bends, in their order.
ZELListValZELISpecObject_var GeneratedBy(const ZELISpecObject_var& extrude);
