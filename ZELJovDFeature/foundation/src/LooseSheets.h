#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELISpecObject)

// For warnings of sheets that were joined to nothing when they were built. A later feature may join them, so these look at the end of the
// part, folded. What a feature generates belongs to it.
bool ZELJovLiesApart(const ZELISpecObject_var& feature);   // a sheet of it hangs together with none that was there before
bool ZELJovIsInPieces(const ZELISpecObject_var& feature);  // its sheets do not all hang together
