#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELMathStream.h"

// Lists in records. Every place is kept, also that of a cell that is gone: cells and values belong together.
void WriteCells(ZELMathStream&, const ZELListPtrZELCell&);
void ReadCells(ZELMathStream&, ZELListPtrZELCell&);
void WriteDoubles(ZELMathStream&, const ZELRawColldouble&);
void ReadDoubles(ZELMathStream&, ZELRawColldouble&);
