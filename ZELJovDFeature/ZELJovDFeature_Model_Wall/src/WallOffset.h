#pragma once
#include "document/ZELSpecObject.h"

// Gives the wall its offset parameter "Wall_Offset": 0 at first, the wall's child. Null when the part makes no parameters.
ZELISpecObject_var CreateWallOffset(const ZELISpecObject_var& wall);
