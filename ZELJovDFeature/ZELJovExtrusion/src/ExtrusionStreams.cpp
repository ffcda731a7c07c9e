/*
 * Writes lists of cells and numbers to a stream and reads them back, each as a count followed by
 * its entries. A cell is stored as its persistent tag, with 0 for null.
 */
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "geometry/ZELGeoFactory.h"

void WriteCells(ZELMathStream& stream, const ZELListPtrZELCell& cells)
{
  stream.WriteLong(cells.Size());
  for (const ZELCell* const cell : cells) stream.WriteULong(cell ? cell->GetPersistentTag() : 0);
}

void ReadCells(ZELMathStream& stream, ZELListPtrZELCell& cells)
{
  const ZELGeoFactory_var factory = stream.GetContainer();
  long count = 0;
  for (stream.ReadLong(count); count > 0 && !stream.HasFailed(); --count) {
    unsigned long tag = 0;
    stream.ReadULong(tag);
    // A cell that can't be found is added as null, not skipped, so the values read after the cells
    // still belong to the right positions.
    cells.Append(factory && tag ? ZELCell_var(factory->GetObjectFromTag(tag)).Get() : nullptr);
  }
}

void WriteDoubles(ZELMathStream& stream, const ZELRawColldouble& values)
{
  stream.WriteLong(values.Size());
  for (const double value : values) stream.WriteDouble(value);
}

void ReadDoubles(ZELMathStream& stream, ZELRawColldouble& values)
{
  long count = 0;
  for (stream.ReadLong(count); count > 0 && !stream.HasFailed(); --count) {
    double value = 0;
    stream.ReadDouble(value);
    values.Append(value);
  }
}
