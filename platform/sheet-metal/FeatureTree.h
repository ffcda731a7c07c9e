#pragma once
#include "document/ZELSpecObject.h"

// Where an object stands. All are null when there is none.
ZELISpecObject_var SheetMetalFeatureOf(const ZELISpecObject_var&);             // the object itself, or the nearest one above
ZEL_EXPORT ZELISpecObject_var PartOf(const ZELISpecObject_var&);
