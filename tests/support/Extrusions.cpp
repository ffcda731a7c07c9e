/*
 * Adds an extrusion of a drawing to a sheet part, with length 0 on one side and 60 on the other.
 */
#include "support/Extrusions.h"

ZELIJov_Extrude_var AddExtrusion(SheetPart& part, const Drawing& drawing, const SketchPlane& plane)
{
  ZELISpecObject_var made;
  part.GetFactory()->CreateExtrusion(part.GetPart(), made);
  const ZELIJov_Extrude_var extrusion = made;
  extrusion->SetProfile(part.AddSketch(drawing, plane), true, true, true);
  extrusion->SetLength(0, 0);
  extrusion->SetLength(1, 60);
  return extrusion;
}
