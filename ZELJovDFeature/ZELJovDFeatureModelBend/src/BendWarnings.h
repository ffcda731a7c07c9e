#pragma once
#include "document/ZELSpecObject.h"
#include "sheet-metal-geometry/TrimByThick.h"

// What a designer should know of a bend that was built all the same.
void WarnOfClosedHoles(const ZELISpecObject_var& bend, int holes);

// The journal leads from the walls in the flat part before the bend to those that cover each other.
void WarnOfOverlaps(const ZELISpecObject_var& bend, const std::vector<ZELSmTrimByThick::Overlap>&, ZELHVTJournalList&,
                    const char* message = "ZELJovD_Bend_Warning_Overlap");

// Also of what is cut off. The journal leads from the folded part before the bend.
void WarnOfCollisions(const ZELISpecObject_var& bend, const std::vector<ZELSmTrimByThick::Collision>&, ZELHVTJournalList&);

// A bend takes what its walls have beyond their common corner. A little is usual; more may be half a plate. The corners are those of the pieces
// that the walls have lost.
void WarnOfLosses(const ZELISpecObject_var& bend, ZELIn<ZELBody> skin, double thickness, const std::vector<ZELMathPoint>& corners);
