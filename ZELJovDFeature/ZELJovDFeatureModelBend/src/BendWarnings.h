#pragma once
#include "document/ZELSpecObject.h"
#include "sheet-metal-geometry/TrimByThick.h"

// What a designer should know of a bend that was built all the same.
void WarnOfClosedHoles(const ZELISpecObject_var& bend, int holes);
void WarnOfClosedNotches(const ZELISpecObject_var& surface, int notches);      // by the surface of a bend, anew each time

// Of walls that cover each other, and of pieces that hang on nothing: folded, they may touch another wall that holds them. The journal leads
// from the flat part before the bend.
void WarnOfFlatPattern(const ZELISpecObject_var& bend, const ZELSmTrimByThick::Findings&, ZELHVTJournalList&,
                       const char* overlapMessage = "ZELJovD_Bend_Warning_Overlap");

// Also of what is cut off. The journal leads from the folded part before the bend.
void WarnOfCollisions(const ZELISpecObject_var& bend, const std::vector<ZELSmTrimByThick::Collision>&, ZELHVTJournalList&);

// A bend takes what its walls have beyond their common corner. A little is usual; more may be half a plate. The corners are those of the pieces
// that the walls have lost.
void WarnOfLosses(const ZELISpecObject_var& bend, ZELIn<ZELBody> skin, double thickness, const std::vector<ZELMathPoint>& corners);
