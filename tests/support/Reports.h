#pragma once
#include "geometry/ZELTopOperator.h"

// After any operator: each face, edge and vertex of the result is an unchanged cell of the inputs, or exactly one report leads to
// it, from cells of the inputs. Bodies and single geometry (the surface of a limit) count as inputs.
void ExpectReported(const ZELHVTJournalList&, const ZELListPtrZELGeometry& inputs, ZELIn<ZELBody> result);

// Runs an operator and deletes it. A result is valid, and its cells are reported. Null when nothing came out.
ZELBody_var RunAndCheck(ZELTopOperator*, const ZELListPtrZELGeometry& inputs);
