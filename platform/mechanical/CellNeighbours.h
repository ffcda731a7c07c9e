#pragma once
#include "document/ZELSpecObject.h"
#include "mechanical/ZELMfScope.h"

// Cells that have the same names, such as the pieces of an edge on which a wall stands, are told apart by what is around them.

// Of the faces around a cell, and of the corners of an edge.
ZELListPtrZELMfName NamesAround(ZELCell&, const ZELMfScope&);

// The cells that are most like the one that was chosen with these names around it. The maker is the feature that made it. None when only
// other pieces of its edge are left.
ZELListPtrZELCell KeepNearest(const ZELListPtrZELCell&, const ZELListPtrZELMfName& around, const ZELISpecObject_var& maker, const ZELMfScope&);
