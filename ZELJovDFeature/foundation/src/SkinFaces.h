#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

// The skin from which a feature makes its sheet, and the faces of the sheet. Shape and results are the objects that hold them.

// The one face of the skin from which a face of a result comes; null when there is none or several.
ZELFace_var ZELJovFindInSkin(const ZELISpecObject_var& shape, const ZELISpecObject_var& result, ZELIn<ZELCell> face);

// Both sides of the sheet at a face of the skin.
void ZELJovAppendSides(const ZELISpecObject_var& shape, ZELIn<ZELCell> face, const ZELISpecObject_var& result, ZELListPtrZELCell& sides);
