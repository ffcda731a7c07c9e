#pragma once
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallShapeOperator.h"
#include <functional>

// How the wall shape operators are recorded, replayed and written as text.

template <class Cell> void WriteCells(ZELHVTStream& stream, const ZELList<Cell*>& cells)
{
  stream.WriteUShort(static_cast<unsigned short>(cells.Size()));
  for (Cell* const cell : cells) stream.StreamGeometry(cell);
}

// Cells that no longer exist are left out.
template <class Cell> void ReadCells(ZELHVTStream& stream, ZELList<Cell*>& cells)
{
  unsigned short count = 0;
  stream.ReadUShort(count);
  for (; count > 0; --count)
    if (const ZELHandle<Cell> cell{stream.UnStreamGeometry()}) cells.Append(cell.Get());
}

// Makes a recorded operator again; null when its input has another form than this version writes.
ZELTopOperator* LoadWallOperator(ZELHVTStream&, short version,
                                 const std::function<ZELSHMVirtualTopOperator*(const ZELGeoFactory_var&, const ZELTopData&)>& make);

void DumpTitle(ZELHVTOutput&, const char* title);
void DumpTag(ZELHVTOutput&, const char* label, ZELIn<ZELGeometry>);
void DumpTags(ZELHVTOutput&, const char* label, const ZELListPtrZELGeometry&);
void DumpSimplifyMode(ZELHVTOutput&, const ZELJovWallShapeOperator&);
