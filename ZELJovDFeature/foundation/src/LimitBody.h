#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

// The body of an element at which a sheet ends; null when there is none. A round surface has several faces, of which a designer picks one:
// the sheet may end on all of them.
ZELBody_var ZELJovLimitBodyOf(const ZELISpecObject_var& element);
