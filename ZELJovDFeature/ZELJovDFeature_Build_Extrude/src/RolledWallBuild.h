#pragma once
#include "sheet-metal-geometry/SheetBuild.h"

// What the folded and the flat build of a rolled wall have in common: how the sheet comes from the shape.
class RolledWallBuild : public ZELSHM_GenericThickenBuild
{
protected:
  // Thickens the shape to the side of the material and puts it beside the part's sheets.
  HRESULT BuildSheet(const char* view);
};
